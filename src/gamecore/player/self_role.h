// The player who is in the game: who he is, and one handler for each feature.
//
//   g_Self->getLevel()
//   g_Self->kHeroHandler->getHeroByTemplateId(1001)     // with gamecore/hero/hero_handler.h
//
// It lives as long as the Main state. Handlers answer from g_GameData, and find nothing until that has come.
#pragma once
#include <memory>
#include <string>

#include "gamebase/award.h"
#include "gamebase/part.h"
#include "gamecore/player/role_info.h"

// In the order in which they are made.
#define PLAYER_HANDLERS(HANDLER)                   \
  HANDLER(mxTimeHandler, kTimeHandler)             \
  HANDLER(mxDataChange, kDataChange)               \
  HANDLER(mxFormationHandler, kFormation)          \
  HANDLER(mxHeroHandler, kHeroHandler)             \
  HANDLER(mxHeroFragHandler, kHeroFragHandler)     \
  HANDLER(mxPropsHandler, kPropsHandler)           \
  HANDLER(mxItemHandler, kItemHandler)             \
  HANDLER(mxBoxHandler, kBoxHandler)               \
  HANDLER(mxGemHandler, kGemHandler)               \
  HANDLER(mxEquipFragHandler, kEquipFragHandler)   \
  HANDLER(mxMoneyHandler, kMoneyHandler)           \
  HANDLER(mxEquipHandler, kEquipHandler)           \
  HANDLER(mxMowenHandler, kMowenHandler)           \
  HANDLER(mxTalismanHandler, kTalismanHandler)     \
  HANDLER(mxMailHandler, kMailHandler)             \
  HANDLER(mxShopHandler, kShopHandler)             \
  HANDLER(mxRedPointHandler, kRedPointHandler)     \
  HANDLER(mxGetWayHandler, kGetWayHandler)         \
  HANDLER(mxBarHandler, kBarHandler)               \
  HANDLER(mxSetHandler, kSetHandler)               \
  HANDLER(mxArenaHandler, kArenaHandler)           \
  HANDLER(mxTrialHandler, kTrialHandler)           \
  HANDLER(mxTrialBossHandler, kTrialBossHandler)   \
  HANDLER(mxPataHandler, kPataHandler)             \
  HANDLER(mxBgzHandler, kBgzHandler)               \
  HANDLER(mxIdleHandler, kIdleHandler)             \
  HANDLER(mxFriendHandler, kFriendHandler)         \
  HANDLER(mxHeroSoulHandler, kHeroSoulHandler)     \
  HANDLER(mxForceHandler, kForceHandler)           \
  HANDLER(mxForceEliteHandler, kForceEliteHandler) \
  HANDLER(mxRankHandler, kRankHandler)             \
  HANDLER(mxLegionHandler, kLegionHandler)         \
  HANDLER(mxChatHandler, kChatHandler)             \
  HANDLER(mxWorldHandler, kWorldHandler)           \
  HANDLER(mxWorldMapHandler, kWorldMapHandler)     \
  HANDLER(mxTaskHandler, kTaskHandler)             \
  HANDLER(mxTechHandler, kTechHandler)             \
  HANDLER(mxActivityHandler, kActivityHandler)     \
  HANDLER(mxOverlordHandler, kOverlordHandler)     \
  HANDLER(mxVipHandler, kVipHandler)               \
  HANDLER(mxNoviceTaskHandler, kNoviceTaskHandler) \
  HANDLER(mxGiftHandler, kGiftHandler)             \
  HANDLER(mxOperateHandler, kOperateHandler)       \
  HANDLER(mxGradeHandler, kGradeHandler)           \
  HANDLER(mxSeasonHandler, kSeasonHandler)         \
  HANDLER(mxIntroHandler, kIntroHandler)           \
  HANDLER(mxNewTagHandler, kNewTagHandler)         \
  HANDLER(mxBloodyHandler, kBloodyHandler)         \
  HANDLER(mxMirageHandler, kMirageHandler)         \
  HANDLER(qnArtifactHandler, kArtifactHandler)     \
  HANDLER(qnEndlessMineHandler, kEndlessMineHandler)

#define HANDLER(Type, name) class Type;
PLAYER_HANDLERS(HANDLER)
#undef HANDLER

// What diamonds were exchanged for. Only single exchanges can strike: they bring that many times as much.
struct MoneyExchange {
  std::optional<int> Strike;
  std::vector<Award> AwardList;
  FIELDS(Strike, AwardList)
};

class mxSelfRole {
 public:
  mxSelfRole();
  mxSelfRole(const mxSelfRole&) = delete;
  ~mxSelfRole();

  double initFightPower = 0;    // the fight value that the player has last been shown
  MoneyExchange ExchangeMoney;  // the last one, until a window has shown it
  double lastTouchTm = -1;      // server time of the city's last idle effect

  // Owned. Plain pointers, since a std::unique_ptr for each costs every file that includes this one a second.
#define HANDLER(Type, name) Type* const name;
  PLAYER_HANDLERS(HANDLER)
#undef HANDLER

  // Once for each entry, when the whole snapshot has come.
  void onAfterEnterGame();
  void update();                                   // every frame
  void updateBaseInfo(Part<::RoleBaseInfo> info);  // nothing happens without one

  // A level was reached and not shown yet. It waits for the end of the fight and of the tutorial.
  bool isNeedShowLevelUp() const { return needShowLevelUp_; }
  void checkShowLevelUp();

  const std::string& getName() const;
  long long getPlayerId() const;
  int getLevel() const;
  int getVipLevel() const;
  double getFightValue() const;
  int getAvatarId() const;
  int getHeadId() const;
  int getHeadFrameId() const;

  bool isHeadFrameUnLocker(int headFrameId) const;
  bool isStyleUnLocker(int styleId) const;
  bool isFuncAwardGetted(int func) const;

 private:
  bool needShowLevelUp_ = false;
};

// Nothing outside the Main state.
extern std::unique_ptr<mxSelfRole> g_Self;
