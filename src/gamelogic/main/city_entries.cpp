/*
 * The city is described here as one constant table: a row names an entry in the layout and gives
 * plain functions for when it shows, what a press does, what marks it and how long it lasts. The
 * rows keep no state; their functions read the player's handlers, the version switches and the
 * server's data afresh at each call. The page asks isShown first and calls the marks and the
 * countdown only for an entry that shows. Several rows need that order, because they use a record
 * that isShown has just found to exist.
 */
#include "gamelogic/main/city_entries.h"

#include "engine/button.h"
#include "gamebase/native.h"
#include "gamebase/version.h"
#include "gamecore/goals/season_handler.h"
#include "gamecore/player/all_handlers.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/red_point_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/arena/screens.h"
#include "gamelogic/artifacts/screens.h"
#include "gamelogic/awakening/screens.h"
#include "gamelogic/bag/screens.h"
#include "gamelogic/chat/screens.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/events/msg_operate.h"
#include "gamelogic/events/screens.h"
#include "gamelogic/login/login.h"
#include "gamelogic/login/msg_login_server.h"
#include "gamelogic/main/main_page.h"
#include "gamelogic/main/screens.h"
#include "gamelogic/novice/msg_novice_task.h"
#include "gamelogic/novice/screens.h"
#include "gamelogic/settings/screens.h"
#include "gamelogic/vip/screens.h"
#include "gamelogic/world_map/msg_world_map.h"

// The order of the checks is the order of preference, so a player who could get both cards is
// offered the month card. The novice offer needs its data to have come as well as the purchase to
// be missing. The page uses the result as an index into its pictures and names, so the order of
// the enumerators matters there too.
CityOffer cityOffer() {
  const mxVipHandler& vip = *g_Self->kVipHandler;
  if (vip.getNoviceRechargeData() && !vip.isNoviceRecharge()) return CityOffer::Novice;
  if (vip.isVipCardExpire(1)) return CityOffer::MonthCard;
  return vip.isVipCardExpire(2) ? CityOffer::WeekCard : CityOffer::None;
}

namespace city {
namespace {
using Func = EFuncType;
using Tag = ENewTagType;
using Red = ERedPointType;

bool always() { return true; }
// A template, so that each function of the game gives a plain function whose address fits into the
// table. It asks without a tip, because the page polls it every second.
template <int Function>
bool unlocked() {
  return !mxFunHelper.isLockNoTip(Function);
}
// Behind the plus: it shows as soon as it leads anywhere.
bool isListOpen() {
  return unlocked<Func::Train>() || unlocked<Func::Formation>() || unlocked<Func::HeroSoul>() ||
         unlocked<Func::HeroFashion>() || unlocked<Func::Artifact>();
}
// True when at least one of the tags is new; tag<Tag::Arena, Tag::Grade> asks for Grade only if
// Arena is not new. The red points below work the same way.
template <auto... Tags>
bool tag() {
  return (g_Self->kNewTagHandler->isNewTag(Tags) || ...);
}
template <auto... Points>
bool red() {
  return (g_Self->kRedPointHandler->hasRedPoint(Points) || ...);
}
// Makes a lambda without captures, which turns into the plain pointer that CityEntry::press wants.
// It takes any number of arguments so that commas in the statement do not split it.
#define PRESS(...) []([[maybe_unused]] const Button& button) { __VA_ARGS__; }

constexpr double kSurveyEnd = 1'694'707'200;

void onVip(const Button& button) {
  // The window gets the place of the touch with 36 taken from y: a touch at (60, 700) gives (60,
  // 664).
  if (cityOffer() == CityOffer::Novice) return showNoviceRechargeWnd(1, false, button.touch().at - Vec2{0, 36});
  // Both cards lead to the same tab. The cast to void lets the two branches of the conditional
  // have one type.
  cityOffer() == CityOffer::None ? void(execLink("vip")) : showVipWnd(EVipTab::TwoCard);
}

// The press itself marks the tag as opened, before the window shows; this row and the plus both
// read that tag. A locked function ends here with its tip and leaves the tag alone.
void onTrain(const Button&) {
  if (mxFunHelper.isLockAndTip(Func::Train)) return;
  g_Self->kNewTagHandler->setStateValue(Tag::Train, NEWTAG_STATE_OPENED);
  showCombatTrainWnd();
}

// Reaching the level exactly is enough: with unlockVal 30 it is false at level 29 and true at 30.
// When nothing is left to unlock there is no next row, and the answer is false.
bool isFunctionDue() {
  const FunctionRow* const next = mxFunctionUnlockTable.getNextFunction();
  return next && g_Self->getLevel() >= next->unlockVal;
}
// While a special offer stands on the button, neither this mark nor the red point shows; both
// speak for the ordinary VIP page.
bool isVipNew() { return cityOffer() == CityOffer::None && g_Self->kVipHandler->bRechargeGiftUUID_NEqualS(); }
bool isVipRed() { return cityOffer() == CityOffer::None && red<Red::Vip>(); }
// Shared by the hero soul button and by the plus that hides it, so that the two agree. The same
// goes for the two red checks below.
bool isSoulNew() { return tag<Tag::HeroSoul>() || g_Self->kHeroSoulHandler->hasCountry(); }
bool isDomainRed() { return g_Self->kWorldMapHandler->hasRedPoint(); }
// The plus asks this too, and it can show while HeroFashion is still locked, for example when only
// Train is open. Without the lock check it would then carry a point for an entry that is not in
// the list.
bool isAwakeRed() { return red<Red::HeroFashion>() && unlocked<Func::HeroFashion>(); }

// The record may not have come yet, so it is tested before its times are read. The entry shows
// between StartTm and EndTm, while its countdown in the table runs to SettleTm.
bool isBloodyShown() {
  const Part<BloodyBaseInfo>& run = g_GameData->BloodyBaseInfo;
  return g_Self->getLevel() >= 25 && run && g_Self->kOperateHandler->isShowTime(run->StartTm, run->EndTm);
}

// The first holiday event that is showing, or null. The marks and the countdown of btnHoliday use
// the result without a test, which holds because that row shows only when it is not null.
const HolidayTask* holiday() {
  const auto showing = showingEvents(&OperateInfo::HolidayTaskList);
  return showing.empty() ? nullptr : showing.front();
}

// A house that opens with a function, and until then tells when that is.
template <int Function>
constexpr CityEntry house(CityEntry entry) {
  // A lock also makes the page look for a button named after the entry with "Locked" added, such
  // as btnBarLocked, so the layout must have one. A row with its own isShown keeps it and has to
  // ask for the function itself, as btnFriend does.
  entry.lock = Function;
  if (!entry.isShown) entry.isShown = unlocked<Function>;
  return entry;
}

// The values follow the order of the fields in CityEntry; a nullptr skips one and those left out
// at the end take their defaults. Each name must exist in the layout with the children "new",
// "point" and "button", and with a note if the row has a countdown. btnList has no press, because
// the page wires it to its own list. The growth gift's countdown takes element 0, which exists
// because the row shows only when the list is not empty.
constexpr CityEntry entries[] = {
    house<Func::SmeltHeroReset>(
        {"btnSmelt", nullptr, PRESS(execLink("smelt")), [] { return g_Self->kNewTagHandler->hasDecomposeNewTag(); }}),
    house<Func::Bar>({"btnBar", nullptr, PRESS(execLink("bar")), tag<Tag::Bar>, red<Red::Bar>}),
    house<Func::Legion>({"btnLegion", nullptr, PRESS(execLink("legion")), nullptr, red<Red::Legion>}),
    house<Func::Arena>(
        {"btnArena", nullptr,
         PRESS(g_VersionMgr.isOpen_CrossGradeRace() ? showArenaListWnd() : void(execLink("arena"))),
         tag<Tag::Arena, Tag::Grade>,
         [] { return g_Self->kArenaHandler->hasRedPoint() || g_Self->kGradeHandler->hasGradeNotify(); }}),
    house<Func::Shop1>({"btnShop", nullptr, PRESS(execLink("shop")), tag<Tag::Shop, Tag::Shop2, Tag::Shop3, Tag::Shop4>,
                        red<Red::Shop>}),
    house<Func::Friends>({"btnFriend", [] { return knowsHisWay() && unlocked<Func::Friends>(); },
                          PRESS(execLink("friend")), tag<Tag::Friend>, red<Red::Friend>}),
    house<Func::Rank>({"btnRank", [] { return knowsHisWay() && !g_TSCheck && unlocked<Func::Rank>(); },
                       PRESS(execLink("rank")), tag<Tag::Rank>, red<Red::Rank>}),
    {"btnMail", knowsHisWay, PRESS(execLink("mail")), nullptr, red<Red::Mail>},
    {"btnNotice", [] { return knowsHisWay() && !g_TSCheck; }, PRESS(AS_Notice_List_Req(true)),
     [] { return g_Login->hasNoticeNewTag(); }},

    // At the left
    {"btnEvent", always, PRESS(showOperateWnd()),
     [] { return g_Self->kNewTagHandler->hasActNewTag() || tag<Tag::Upgrade, Tag::ArtVote>(); }, red<Red::Operate>},
    {"btnVip", always, onVip, isVipNew, isVipRed},
    {"btnBag", always, PRESS(showBagWnd()), tag<Tag::BagBox>, red<Red::Bag>},
    {"btnNewFunc", [] { return mxFunctionUnlockTable.getNextFunction() != nullptr; }, PRESS(showNewFuncListWnd()),
     nullptr, isFunctionDue},
    {"btnMiji", always, PRESS(execLink("miji")), nullptr, red<Red::Miji>},

    // At the right, what lasts for a time
    {"btnWarning", [] { return g_Self->kVipHandler->hasChargebackWarning(); }, PRESS(showVipRefundWnd())},
    {"btnSeason", unlocked<Func::MonthSeason>, PRESS(execLink("season")), tag<Tag::Season>, red<Red::Season>,
     [] { return g_Self->kSeasonHandler->getSeasonLeftTime(ESeasonHeroType::First); }},
    {"btnNovice7", [] { return g_Self->kNoviceTaskHandler->isNoviceTask7Open(); }, PRESS(GS_NoviceTask7_Data_Req(true)),
     tag<Tag::NoviceTask7>, red<Red::NoviceTask7>, [] { return g_Self->kNoviceTaskHandler->getNoviceTask7LeftTime(); }},
    {"btnNovice14", [] { return g_Self->kNoviceTaskHandler->isNoviceTask14Open(); },
     PRESS(GS_NoviceTask14_Data_Req(true)), tag<Tag::NoviceTask14>, red<Red::NoviceTask14>,
     [] { return g_Self->kNoviceTaskHandler->getNoviceTask14LeftTime(); }},
    {"btnGrowthGift", [] { return !g_Self->kVipHandler->getGrowthGiftList().empty(); }, PRESS(showGrowthGiftWnd()),
     [] { return g_Self->kNewTagHandler->isAllGrowthNewTag(); }, nullptr,
     [] { return timeUntil(g_Self->kVipHandler->getGrowthGiftList().at(0).ExpireTm); }},
    {"btnBloody", isBloodyShown, PRESS(execLink("bloody")), [] { return g_Self->kNewTagHandler->hasBloodyNewTag(); },
     red<Red::Bloody>, [] { return timeUntil(g_GameData->BloodyBaseInfo->SettleTm); }},
    {"btnHoliday", [] { return holiday() != nullptr; }, PRESS(GS_Operate_HolidayTaskData_Req(true)),
     [] { return g_Self->kNewTagHandler->isActUnRead(holiday()->BaseInfo.UUID); }, [] { return hasGift(*holiday()); },
     [] { return timeUntil(holiday()->BaseInfo.EndTm); }},
    {"btnSurvey", [] { return g_Self->getLevel() >= 20 && timeUntil(kSurveyEnd) > 0; }, PRESS(showInvestigationWnd()),
     nullptr, nullptr, [] { return timeUntil(kSurveyEnd); }},
    {"btnPreview", [] { return !g_TSCheck; }, PRESS(showPreviewWnd())},

    // At the foot, and in the list that opens there
    {"btnChat", unlocked<Func::Chat>, PRESS(onChat()), nullptr, red<Red::Chat>},
    {"btnList", isListOpen, nullptr,
     [] { return isSoulNew() || tag<Tag::Tech, Tag::HeroFashion, Tag::Artifact, Tag::Train>(); },
     [] { return red<Red::HeroSoul, Red::Tech>() || isAwakeRed() || isDomainRed(); }},
    {"btnHeroSoul", always, PRESS(execLink("herosoul")), isSoulNew, red<Red::HeroSoul>},
    {"btnTech", unlocked<Func::Formation>, PRESS(execLink("tech")), tag<Tag::Tech>, red<Red::Tech>},
    {"btnAwake", [] { return unlocked<Func::HeroFashion>() && g_VersionMgr.isOpen_HeroAwake(); },
     PRESS(showHeroAwakeWnd()), tag<Tag::HeroFashion>, isAwakeRed},
    {"btnArtifact", [] { return unlocked<Func::Artifact>() && g_VersionMgr.isOpen_Artifact(); },
     PRESS(showArtifactFateWnd()), tag<Tag::Artifact>, red<Red::Artifact>},
    {"btnTrain", unlocked<Func::Train>, onTrain, tag<Tag::Train>},
    {"btnWorldMap", unlocked<Func::HeroSoul>, PRESS(GS_World_Data_Req(true)), nullptr, isDomainRed},
};
#undef PRESS
}  // namespace
}  // namespace city

// The span looks into a table that lives as long as the program, so the page may keep references
// to its rows.
std::span<const CityEntry> cityEntries() { return city::entries; }
