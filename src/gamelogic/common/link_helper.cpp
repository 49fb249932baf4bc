/*
 * Turns a text key, or the number of a function, into opening a feature. Every link is a row of
 * one table: its key, up to two functions that must be unlocked, and a plain function that opens a
 * window or sends a request for data. execLink finds the row, runs the checks and calls the
 * opener; openFunction only looks up a key and hands it to execLink, so both ways pass the same
 * checks.
 */
#include "gamelogic/common/link_helper.h"

#include <algorithm>

#include "gamebase/bubble.h"
#include "gamebase/time_text.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/events/activity_tables.h"
#include "gamecore/goals/season_handler.h"
#include "gamecore/guild/legion_handler.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/arena/msg_arena.h"
#include "gamelogic/bag/bag_entry.h"
#include "gamelogic/bag/screens.h"
#include "gamelogic/bloody/msg_bloody.h"
#include "gamelogic/bosses/msg_world.h"
#include "gamelogic/chat/screens.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/doors/msg_bgz.h"
#include "gamelogic/friends/screens.h"
#include "gamelogic/grade/msg_grade.h"
#include "gamelogic/guild/msg_legion.h"
#include "gamelogic/guild/screens.h"
#include "gamelogic/guild_activities/screens.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/idle/screens.h"
#include "gamelogic/mail/msg_mail.h"
#include "gamelogic/main/screens.h"
#include "gamelogic/mirage/msg_mirage.h"
#include "gamelogic/passes/screens.h"
#include "gamelogic/ranks/msg_rank.h"
#include "gamelogic/season/msg_season.h"
#include "gamelogic/season/screens.h"
#include "gamelogic/settings/screens.h"
#include "gamelogic/shop/screens.h"
#include "gamelogic/smelting/screens.h"
#include "gamelogic/souls/screens.h"
#include "gamelogic/tasks/msg_task.h"
#include "gamelogic/tasks/screens.h"
#include "gamelogic/tavern/screens.h"
#include "gamelogic/team/screens.h"
#include "gamelogic/trials/msg_pata.h"
#include "gamelogic/trials/msg_trial.h"
#include "gamelogic/trials/screens.h"
#include "gamelogic/vip/screens.h"

namespace {
// Before this moment the `grade` link only shows a countdown.
constexpr double kGradeRaceBegins = 1'696'644'000;

// The tabs are template arguments because a row holds a bare function pointer, which can't carry
// values of its own.
template <int tab, int subTab = 0>
void openMain() {
  leaveFor(tab, subTab);
}

// With trial data at hand the window opens directly; otherwise the data is requested, and the type
// goes along in the request.
template <int type = 0>
void openTrial() {
  g_GameData->TrialInfo ? showTrialWnd(type) : GS_Trial_Data_Req(true, type);
}

bool isInLegion() { return g_GameData->LegionInfo->LegionId > 0; }

// Members send a request with the wanted part of the legion. For others the wish is left in
// kLegionHandler before the window for those without a legion opens; with func 0 an earlier wish
// stays as it was.
template <int func = 0>
void openLegion() {
  if (isInLegion()) return GS_Legion_Data_Req(true, func);
  if (func) g_Self->kLegionHandler->wantedActivity = func;
  showLegionNoWnd();
}

void openLegionDonate() { isInLegion() ? showLegionDonateWnd() : showLegionNoWnd(); }

// Of the strongest in the team.
template <int tab = 0>
void openHeroDetail() {
  // The hero is the first that getWorkHeros returns, so the choice rests on its order. The test
  // for an empty team must stay, since front() needs an element.
  const auto team = g_Self->kHeroHandler->getWorkHeros();
  if (!team.empty()) showHeroDetailWnd(*team.front(), tab);
}

template <int tab = 0>
void openSeason() {
  // The gift window needs season data that is already loaded and a MonthAward of 0; without data
  // the null test sends him on to the request.
  const bool hasGift = g_GameData->SeasonInfo && g_GameData->SeasonInfo->MonthAward == 0;
  hasGift ? showSeasonGiftWnd(tab) : GS_Season_Data_Req(true, tab);
}

// Three outcomes, tested in this order: the upgrade window if there is a Zhanling, the tip with
// the needed level if he is below it, and otherwise only a bubble.
void openUpgrade() {
  if (g_GameData->ActivityInfo->Zhanling) return showUpgradeWnd();
  if (g_Self->getLevel() < kZhlBaseTable->roleLevel.openLevel) return showUpgradeLockTipWnd();
  g_Bubble.bubbleInfo(text(10751));
}

// One row of the table. It is constexpr, so `open` takes only functions and lambdas without
// captures.
struct Link {
  std::string_view key;
  // Slots left out are 0, which execLink skips; `{}` therefore means that no function is needed.
  std::array<int, 2> needs;  // functions that must be open, in the order in which they are tested
  void (*open)();
};
using F = EFuncType;
// The order of rows matters to openFunction, which takes the first whose first need fits:
// TrialRoundKill leads to `trial`, not to `trial_1`, and Legion to `legion`. A new row with the
// same first need belongs below the general one.
constexpr Link links[]{
    // Fights
    {"force", {F::Force}, openMain<EMainTab::Force>},
    {"forceelite", {F::ForceElite}, [] { showForceEliteWnd(); }},
    {"idle", {F::Idle}, [] { showIdleForceWnd(true); }},
    {"arena", {F::Arena}, [] { GS_Arena_Data_Req(true); }},
    {"pata", {F::Pata}, GS_Pata_Data_Req},
    {"bgz", {F::Bgz}, GS_Bgz_Data_Req},
    {"bloody", {F::Bloody}, GS_Bloody_Data_Req},
    {"mirage", {F::Mirage}, GS_Mirage_Data_Req},
    {"grade", {F::CrossGradeRace}, GS_GradeRace_Data_Req},
    {"trial", {F::TrialRoundKill}, openTrial<>},
    {"trial_1", {F::TrialRoundKill}, openTrial<ETrialType::RoundKill>},
    {"trial_2", {F::TrialRoundLive, F::TrialRoundKill}, openTrial<ETrialType::RoundLive>},
    {"trial_3", {F::TrialImageFight, F::TrialRoundKill}, openTrial<ETrialType::ImageFight>},
    {"trial_5", {F::TrialGoldFarming, F::TrialRoundKill}, openTrial<ETrialType::GoldFarming>},
    {"trialboss", {F::TrialBoss}, [] { GS_TrialBoss_Data_Req(true); }},
    {"worldboss", {F::WorldBoss}, [] { GS_WorldBoss_Data_Req(true); }},
    {"world_boss", {F::WorldBoss}, [] { GS_WorldBoss_Data_Req(true); }},
    // Heroes and what they own
    {"hero_fate", {}, openHeroDetail<>},
    {"hero_levelup", {}, openHeroDetail<>},
    {"hero_starup", {}, openHeroDetail<>},
    {"hero_skill", {}, openHeroDetail<>},
    {"hero_xiulian", {F::HeroXiulian}, openHeroDetail<>},
    {"hero_qualityup", {}, openHeroDetail<EHeroDetailTab::Grow>},
    {"hero_equip", {}, openHeroDetail<EHeroDetailTab::Equip>},
    {"herosoul", {F::HeroSoul}, [] { showHeroSoulList(); }},
    {"tech", {F::Formation}, [] { showTechWnd(); }},
    {"equip_levelup", {}, [] { showBagWnd(kEquipTab); }},
    {"equip_qualityup", {}, [] { showBagWnd(kEquipTab); }},
    {"equip_compose", {}, [] { showBagWnd(kEquipTab); }},
    {"bag", {}, [] { showBagWnd(); }},
    {"smelt", {}, [] { showDecomposeList(); }},
    {"smelt_hero", {F::SmeltHeroFrag}, [] { showHeroSmeltWnd(); }},
    {"smelt_equip", {F::SmeltEquipMelt}, [] { showEuipSmeltWnd(); }},
    // Shops
    {"shop", {F::Shop1}, [] { showShopWnd(); }},
    {"bar", {}, [] { showBarWnd(); }},
    {"vip", {}, [] { showVipWnd(); }},
    {"exchangeGold", {}, [] { showGoldenTouch(EMoneyType::Gold); }},
    {"exchangeTili", {}, [] { showGoldenTouch(EMoneyType::Tili); }},
    // Tasks, passes and seasons
    {"peerage", {F::Peerage}, openMain<EMainTab::Task>},
    {"task", {F::DailyTask, F::Peerage}, openMain<EMainTab::Task, ETaskTab::Daily>},
    {"overlord", {F::Overlord, F::Peerage}, openMain<EMainTab::Task, ETaskTab::Overlord>},
    {"miji", {F::Miji}, [] { GS_MijiTask_Data_Req(true); }},
    {"upgrade", {}, openUpgrade},
    {"season", {F::MonthSeason}, openSeason<>},
    {"season_task", {F::MonthSeason}, openSeason<ESeasonTab::Task>},
    {"season_shop", {F::MonthSeason}, openSeason<ESeasonTab::Shop>},
    {"season_score", {F::MonthSeason}, [] { showSeasonScoreWnd(); }},
    // Company
    {"legion", {F::Legion}, openLegion<>},
    {"legion_task", {F::Legion}, openLegion<ElegionFuncType::Task>},
    {"legion_dinner", {F::Legion}, openLegion<ElegionFuncType::Dinner>},
    {"legion_rolling", {F::Legion}, openLegion<ElegionFuncType::Rolling>},
    {"legion_boss", {F::Legion}, openLegion<ElegionFuncType::Boss>},
    {"legion_donate", {F::Legion}, openLegionDonate},
    {"friend", {F::Friends}, [] { showFriendWnd(); }},
    {"chat", {F::Chat}, [] { showChat(); }},
    {"mail", {}, [] { GS_Mail_GetList_Req(true); }},
    {"rank", {F::Rank}, [] { GS_Rank_Top_Req(true); }},
    {"head", {}, [] { showSetWnd(ESetTab::Head); }},
};

// More than a test: while time is left it also tells the player how long, so call it only when he
// really asks for the race.
bool hasGradeRaceBegun() {
  const double left = timeUntil(kGradeRaceBegins);
  if (left > 0) g_Bubble.bubbleInfo(text(10160) + TimeMainBtn(left));
  return left <= 0;
}
}  // namespace

bool openFunction(int func) {
  // Only the first need counts, as the second is merely a further condition. Without the test for
  // 0, func 0 would match the rows that need nothing and open `hero_fate`.
  const auto* const link =
      std::ranges::find_if(links, [func](const Link& each) { return func != 0 && each.needs[0] == func; });
  return link != std::end(links) && execLink(link->key);
}

bool execLink(std::string_view key) {
  const Link* const link = std::ranges::find(links, key, &Link::key);
  // The end of the table is tested first, since `link` may be dereferenced only after it. The
  // countdown comes before the lock test, so until the race begins a locked player sees it too.
  if (link == std::end(links) || (key == "grade" && !hasGradeRaceBegun())) return false;
  // any_of stops at the first locked function, so the later one isn't asked. For `trial_2` that is
  // TrialRoundLive before TrialRoundKill.
  if (std::ranges::any_of(link->needs, [](int func) { return func && mxFunHelper.isLockAndTip(func); })) return false;
  link->open();
  return true;
}
