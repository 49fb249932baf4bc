// What a guild's levels bring, and what its offices may do.
#include "engine/label.h"
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamecore/guild/legion_records.h"
#include "gamecore/guild/legion_tables.h"
#include "gamecore/player/function_unlock.h"
#include "gamelogic/guild/office.h"
#include "gamelogic/guild/screens.h"

namespace {
// Each name is followed by two spaces, the last one too. A level that opens nothing gives an empty
// string.
std::string getUnlockFuncDesc(int level) {
  std::string names;
  // The guild's tasks have no screen.
  for (const LegionUnlockRow& row : mxLegionUnlockTable.records)
    if (row.legionLvl == level && row.id != ElegionFuncType::Task) names += row.name.str() + "  ";
  return names;
}

void fillLevelRow(Node& row, const LegionLevelRow& level) {
  const LegionUnlockRow* const rolling = mxLegionUnlockTable.getRecord(ElegionFuncType::Rolling);
  // Every second row is shaded, beginning with level 2.
  row.at("shade").visible = level.level % 2 == 0;
  row.at<Label>("lbLevel").setText(numText(level.level));
  row.at<Label>("lbMembers").setText(numText(level.member));
  // Rolls are shown only from the level that opens rolling: if that is level 3, rows 1 and 2 stay
  // blank even where the table gives a number. Without a record for rolling, the whole column is
  // blank.
  row.at<Label>("lbRolls").setText(rolling && level.level >= rolling->legionLvl ? numText(level.rollingNum) : "");
  row.at<Label>("lbDonations").setText(foramatCurrency(level.donateMax));
  row.at<Label>("lbOpens").setText(getUnlockFuncDesc(level.level));
}
}  // namespace

class qnLegionTipWnd : public Wnd<qnLegionTipWnd> {
 public:
  static constexpr WndTraits traits{.layout = "legion_tip", .keep = ERetainLevel::Lv2, .popIn = true};

  // Filled once on construction, as the rows depend on the tables alone and not on the state of
  // the player's guild.
  qnLegionTipWnd() { at<ListView>("listLevels").fill(mxLegionLevelTable.records, fillLevelRow); }
};

class qnLegionAuthorityWnd : public Wnd<qnLegionAuthorityWnd> {
 public:
  static constexpr WndTraits traits{
      .layout = "legion_authority", .keep = ERetainLevel::Lv2, .popIn = true, .stays = true};

  qnLegionAuthorityWnd() {
    button("btnAnywhere", [this] { hide(); });
  }

  void refresh() {
    // The offices must be consecutive numbers, as they drive the loop and also complete the node
    // names, both here and for the ticks below.
    for (int office = ELegionOfficial::Member; office <= ELegionOfficial::Leader; ++office)
      setLegionOffice(at<Label>("office" + numText(office) + "/lbOffice"), office);
    // One row for each right, with a tick under each office that holds it. The ticks are set both
    // ways, so a row that is used again keeps none from before.
    fillSlots(at("rights"), mxLegionAuthorityTable.records, [](Node& row, const LegionAuthorityRow& right) {
      row.at<Label>("lbRight").setText(right.desc.str());
      for (int office = ELegionOfficial::Member; office <= ELegionOfficial::Leader; ++office)
        row.at("tick" + numText(office)).visible = right.isHeldBy(office);
    });
  }
};

void showLegionTipWnd() { openWnd<qnLegionTipWnd>(); }
void showLegionAuthorityWnd() { openWnd<qnLegionAuthorityWnd>(); }
