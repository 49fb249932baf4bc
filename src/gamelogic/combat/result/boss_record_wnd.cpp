// Who has fought the boss of the guild or of the world lately, and how hard.
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/text.h"
#include "gamebase/time_text.h"
#include "gamecore/combat/result_info.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/common/player_head.h"

namespace {
// The leading :: reaches the global types, because inside the struct the members of the same names
// hide them.
struct BossRecord {
  ::RoleBaseInfo RoleBaseInfo;
  double Hurt{}, Time{};
  ::ResultInfo ResultInfo;
  FIELDS(RoleBaseInfo, Hurt, Time, ResultInfo)
};

void fillRow(Node& row, const BossRecord& record) {
  const RoleBaseInfo& role = record.RoleBaseInfo;
  showPlayerHead(row.at("head"), role);
  row.at<Label>("lbName").setText(role.RoleName);
  // A level of 0 or less leaves the label blank.
  row.at<Label>("lbLevel").setText(role.Level > 0 ? text(10014, role.Level) : "");
  row.at<Label>("lbHurt").setText(foramatCurrency(record.Hurt));
  row.at<Label>("lbTime").setText(getPassTimeShort(timeSince(record.Time)));
  // The button keeps its own copy of the result: the records live in a temporary list that is gone
  // by the time anyone taps.
  row.at<Button>("btnRecord").onTap([result = record.ResultInfo] { showComBalanceDataWnd(result); });
}
}  // namespace

class qnBossRecordWnd : public Wnd<qnBossRecordWnd> {
 public:
  static constexpr WndTraits traits{.layout = "boss_record", .keep = ERetainLevel::Lv2, .full = true};

  void refresh(const Json& recordList) {
    // Anything but a JSON array or object, null for one, leaves the window as it stands.
    if (!recordList.is_structured()) return;
    auto& list = at<ListView>("list");
    list.fill(fromJson<std::vector<BossRecord>>(recordList), fillRow);
    // Asked after the fill, so it reflects the new rows.
    at("empty").visible = list.count() == 0;
  }
};

void showBossRecordWnd(const Json& recordList) { openWnd<qnBossRecordWnd>(recordList); }
