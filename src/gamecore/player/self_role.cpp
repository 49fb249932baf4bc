/*
 * Builds and ends the feature handlers of one player, and passes on to them the entry into the
 * game, each frame and each new base record. The getters read g_GameData at every call, so they
 * follow the record that updateBaseInfo puts there. A level gained only sets a flag; update looks
 * at it in later frames and shows it once nothing stands in the way.
 */
#include "gamecore/player/self_role.h"

#include <algorithm>

#include "engine/lists.h"
#include "engine/settings.h"
#include "gamebase/base_wnd.h"
#include "gamebase/events.h"
#include "gamebase/game_state_machine.h"
#include "gamebase/guide.h"
#include "gamebase/item_ways.h"
#include "gamecore/events/activity_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/all_handlers.h"
#include "gamecore/requests.h"

std::unique_ptr<mxSelfRole> g_Self;

namespace {
// Who has played this far may skip the opening story with his next role.
void offerToSkipGuide(int level) {
  if (level >= 5) setConfigValue("set_skip_guide", 1);
}

void addSources(const std::vector<Award>& awards, EItemGetWayType way) {
  for (const Award& award : awards) mxGetWayItemTable.addPlayerItem(award.id, way, award.type);
}
}  // namespace

#define HANDLER(Type, name) , name(new Type())
// Each entry of the list expands to a comma and an initializer, which is why a plain member has to
// come first.
mxSelfRole::mxSelfRole() : initFightPower(0) PLAYER_HANDLERS(HANDLER) {}
#undef HANDLER

mxSelfRole::~mxSelfRole() {
  // The sources added in onAfterEnterGame stand in a global table that does not end with this
  // object.
  mxGetWayItemTable.dropPlayerItems();
  // Locals end in the reverse of their order, as members would.
#define HANDLER(Type, name) const std::unique_ptr<Type> owner_##name(name);
  // The handlers are deleted at the closing brace, last made first, so a destructor can still
  // reach the handlers above its own in the list.
  PLAYER_HANDLERS(HANDLER)
#undef HANDLER
}

void mxSelfRole::onAfterEnterGame() {
  // The value at entry counts as shown already, instead of the 0 from the constructor.
  initFightPower = getFightValue();
  kFormation->updateServerFormation(*g_GameData->BattleLayout);
  kChatHandler->onAfterEnterGame();

  // What only this player can get.
  const OperateInfo& events = *g_GameData->OperateInfo;
  for (const RechargeGift& gift : events.RechargeGiftList)
    for (const RechargeGoods& goods : gift.GoodsList) addSources(goods.AwardList, EItemGetWayType::GetWay_DirectBuy);
  addSources(events.RechargeGiftFreeAward->AwardList, EItemGetWayType::GetWay_DirectBuy);
  // A row with no award for the month, or one with id 0, adds no source.
  for (const SignTargetRow& target : mxSignTargetTable.records)
    if (const Award* award = target.ofMonth(g_GameData->ActivityInfo->DailySign->Month); award && award->id != 0)
      addSources({*award}, EItemGetWayType::GetWay_Sign);

  offerToSkipGuide(getLevel());
  kNewTagHandler->onAfterEnterGame();
  kActivityHandler->refreshSetState();
  kLegionHandler->refreshSetState();
  if (const int hero = kOverlordHandler->getThemeHeroId())
    mxGetWayItemTable.addPlayerItem(hero, EItemGetWayType::GetWay_Overlord, EResourceType::Hero);
}

void mxSelfRole::update() {
  kRedPointHandler->update();
  kActivityHandler->update();
  kLegionHandler->update();
  // While a fight or the result window holds this back the flag stays set, so the level is shown
  // afterwards.
  if (!g_GameStateMachine->isFighting() && !g_Windows.isShown("qnBalanceWinWnd")) checkShowLevelUp();
}

void mxSelfRole::updateBaseInfo(Part<::RoleBaseInfo> info) {
  if (!info) return;
  // Both levels must be read before the record is replaced, because the getters would then give
  // the new ones. From 4 to 5, oldLevel stays 4 and the rise is noticed.
  const int oldLevel = getLevel(), oldVipLevel = getVipLevel();
  g_GameData.edit().RoleBaseInfo = std::move(info);
  showFightPowerUpWnd();
  // Sent after the replacement, so listeners that ask the getters see the new values.
  g_GameEventMgr.sendEvent(Event_Update_BaseInfo);
  if (getLevel() > oldLevel) {
    needShowLevelUp_ = true;
    g_ReportRole(ESubRoleInfoType::E_LVX);
    offerToSkipGuide(getLevel());
  }
  // Runs for every record that comes, not just after a rise in level.
  kNewTagHandler->checkNewTag();
  if (getVipLevel() > oldVipLevel) {
    showVipLevelUpWnd();
    g_ReportRole(ESubRoleInfoType::E_VIPX);
  }
}

void mxSelfRole::checkShowLevelUp() {
  if (!needShowLevelUp_ || g_Guide->isGuiding()) return;
  // Cleared before the window is asked for, so the next frame does not ask again. Several levels
  // gained while waiting lead to one call.
  needShowLevelUp_ = false;
  checkShowLevelUpWnd();
}

// The reference points into the present record; copy the name to keep it beyond updateBaseInfo.
const std::string& mxSelfRole::getName() const { return g_GameData->RoleBaseInfo->RoleName; }
long long mxSelfRole::getPlayerId() const { return g_GameData->RoleBaseInfo->RoleId; }
int mxSelfRole::getLevel() const { return g_GameData->RoleBaseInfo->Level; }
int mxSelfRole::getVipLevel() const { return g_GameData->RoleBaseInfo->VipLevel; }
double mxSelfRole::getFightValue() const { return g_GameData->RoleBaseInfo->FV; }
int mxSelfRole::getAvatarId() const { return g_GameData->RoleBaseInfo->AvatarId; }
int mxSelfRole::getHeadId() const { return g_GameData->RoleBaseInfo->HeadId; }
int mxSelfRole::getHeadFrameId() const { return g_GameData->RoleBaseInfo->HeadFrameId; }

// The first frame and the first style are everybody's.
bool mxSelfRole::isHeadFrameUnLocker(int headFrameId) const {
  return headFrameId == 0 || contains(g_GameData->HeadFrameList, headFrameId);
}
bool mxSelfRole::isStyleUnLocker(int styleId) const {
  return styleId == 1 || contains(g_GameData->PlayerStyleList, styleId);
}
bool mxSelfRole::isFuncAwardGetted(int func) const { return contains(g_GameData->FuncAwardInfo.FuncList, func); }
