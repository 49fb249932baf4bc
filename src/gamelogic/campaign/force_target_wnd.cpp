// Every few perfect chapters earn a hero or his fragments: the three targets around the next one.
#include "engine/progress_bar.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/text.h"
#include "gamecore/hero/hero_avatar.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/player/game_data.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/campaign/parts.h"
#include "gamelogic/campaign/screens.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/common/item.h"

namespace {
// The targets stand at 32, 64 and 96 per cent of the bar.
float percentOf(std::span<const ForceTargetRow> page, int perfect) {
  // The page must be sorted by target. With targets 3, 6 and 9 and 4 perfect chapters, next is 6
  // and from is 3, which gives 32 * (1 + 1/3), about 42.7.
  const auto next = std::ranges::upper_bound(page, perfect, {}, &ForceTargetRow::target);
  if (next == page.end()) return 99.9f;
  // Before the first target the bar starts one below the present count, so it shows some progress
  // as soon as there is one perfect chapter. The divisor stays positive, since next lies above
  // perfect and from does not.
  const int from = next == page.begin() ? std::max(perfect - 1, 0) : next[-1].target;
  return 32 * (float(next - page.begin()) + float(perfect - from) / float(next->target - from));
}
}  // namespace

class qnForceTargetWnd : public Wnd<qnForceTargetWnd> {
 public:
  static constexpr WndTraits traits{.layout = "force_target", .keep = ERetainLevel::Lv2, .popIn = true};

  qnForceTargetWnd() {
    whileShown({Event_Update_TargetAward, Event_Update_Data}, [this] { refresh(); });
    auto& hero = at("hero").add(createHeroAvatar());
    hero.scale = {0.9f, 0.9f};
    hero.refresh(FORCE_TARGET_HERO);
    mxHeroHelper::setAvatarDescPath(at("caption"), FORCE_TARGET_HERO, true);
  }

  void refresh() {
    // The names are bound by position, so the order of the fields in ForceTarget matters. The
    // claimed value is itself a target, a number of perfect chapters, and not a count of awards.
    const auto [claimed, perfect] = g_GameData->ForceInfo->ForceTarget;
    const auto page = mxForceTargetTable.getListByTarget(claimed);
    at<Label>("lbPerfect").setText(numText(perfect));
    at<ProgressBar>("barPerfect").setPercentage(percentOf(page, perfect));
    bool anyClaimable = false;
    for (size_t i = 0; i < 3; ++i) {
      auto& target = at<Button>("target" + numText(int(i) + 1));
      // A target without awards is hidden as well, because showTarget reads the first award
      // unchecked.
      target.visible = i < page.size() && !page[i].awardList.empty();
      if (!target.visible) continue;
      const bool taken = page[i].target <= claimed, reached = page[i].target <= perfect;
      showTarget(target, page[i], taken, reached);
      // The request names no target, so only the first claimable one may send it; later ones show
      // a hint. With 3 claimed, 10 perfect and targets 3, 6 and 9, target 6 sends and 9 hints. The
      // flag is captured before the line below updates it.
      target.onTap(
          [inOrder = !anyClaimable] { inOrder ? GS_Force_TargetAward_Req() : g_Bubble.bubbleInfo(text(11614)); });
      anyClaimable |= reached && !taken;
    }
    btnGet_.setEnabled(anyClaimable);
  }

 private:
  static void showTarget(Button& target, const ForceTargetRow& row, bool taken, bool reached) {
    const Award& award = row.awardList.front();
    const bool claimable = reached && !taken, rare = mxHeroTable.getHeroRarity(award.id) >= ERarityType::SSR;
    qnItem item(target.at("award"));
    item.refreshAward(award, {.rarity = true, .shine = rare && !taken});
    item.setGray(taken);
    item.setNeedTip(!claimable);
    // Only a claimable target takes the tap itself; in the other states its item offers a tip
    // instead.
    target.touchable = claimable;
    target.at<Label>("lbTarget").setText(numText(row.target));
    target.at("claimed").visible = taken;
    target.at("reached").gray = !reached;
    setGlowing(target.at("glow"), claimable);
  }

  Button& btnGet_ = button("btnGet", GS_Force_TargetAward_Req);
};

void showForceTargetWnd() { openWnd<qnForceTargetWnd>(); }
