/*
 * Keeps one flag for each kind of dot and fills the flags by asking the handlers of the player's
 * features. The role calls update in every frame; when its conditions hold, refresh walks
 * redPointRules from top to bottom and stores each answer with setStateValue. The last rule also
 * reads flags stored earlier in the same walk, so the order of the rows is part of the logic.
 */
#include "gamecore/player/red_point_handler.h"

#include "gamebase/game_state_machine.h"
#include "gamebase/version.h"
#include "gamecore/player/all_handlers.h"
#include "gamecore/player/self_role.h"

namespace {
struct RedPointRule {
  ERedPointType kind;
  // A lambda without captures converts to this plain pointer, which lets the whole table be
  // constexpr. A rule must therefore get all it needs from self.
  bool (*waits)(const mxSelfRole& self);
};

// Reads the stored flags and does not ask the handlers again. A kind whose row has not run yet in
// this pass still shows the result of the pass before.
bool isOpen(const mxSelfRole& self, std::initializer_list<ERedPointType> kinds) {
  return std::ranges::any_of(kinds, [&](ERedPointType kind) { return self.kRedPointHandler->hasRedPoint(kind); });
}

// A row may rest on those above it.
constexpr RedPointRule redPointRules[] = {
    {ERedPointType::Hero,
     [](const mxSelfRole& self) { return self.kHeroHandler->hasRedPoint() || self.kHeroFragHandler->hasRedPoint(); }},
    {ERedPointType::Bag,
     [](const mxSelfRole& self) { return self.kItemHandler->hasRedPoint() || self.kEquipFragHandler->hasRedPoint(); }},
    {ERedPointType::Chat, [](const mxSelfRole& self) { return self.kChatHandler->hasRedPoint(); }},
    {ERedPointType::Task,
     [](const mxSelfRole& self) {
       // Overlord gifts have no kind of their own and light the dot of the tasks.
       return self.kTaskHandler->hasRedPoint() || self.kOverlordHandler->hasOverlordGift();
     }},
    {ERedPointType::Friend, [](const mxSelfRole& self) { return self.kFriendHandler->hasRedPoint(); }},
    {ERedPointType::Bar, [](const mxSelfRole& self) { return self.kBarHandler->hasRedPoint(); }},
    {ERedPointType::Mail, [](const mxSelfRole& self) { return self.kMailHandler->hasRedPoint(); }},
    {ERedPointType::Rank, [](const mxSelfRole& self) { return self.kRankHandler->hasRedPoint(); }},
    {ERedPointType::Legion, [](const mxSelfRole& self) { return self.kLegionHandler->hasRedPoint(); }},
    {ERedPointType::Shop, [](const mxSelfRole& self) { return self.kShopHandler->hasRedPoint(); }},
    {ERedPointType::HeroSoul, [](const mxSelfRole& self) { return self.kHeroSoulHandler->hasRedPoint(); }},
    {ERedPointType::Tech, [](const mxSelfRole& self) { return self.kTechHandler->hasRedPoint(); }},
    {ERedPointType::Force, [](const mxSelfRole& self) { return self.kForceHandler->hasRedPoint(); }},
    {ERedPointType::HeadFrame,
     [](const mxSelfRole& self) {
       // Three reasons share one dot, and || stops at the first that holds: the later calls do not
       // run in every pass.
       return self.kActivityHandler->hasAccountBindNotify() || self.kItemHandler->hasStyleFirstNotify() ||
              self.kItemHandler->hasHeadFrameFirstNotify();
     }},
    {ERedPointType::Vip, [](const mxSelfRole& self) { return self.kVipHandler->hasVipNotify(); }},
    {ERedPointType::Miji, [](const mxSelfRole& self) { return self.kTaskHandler->hasMijiNotify(); }},
    {ERedPointType::Season, [](const mxSelfRole& self) { return self.kSeasonHandler->hasRedPoint(); }},
    {ERedPointType::NoviceTask7,
     [](const mxSelfRole& self) { return self.kNoviceTaskHandler->hasNoviceTask7Notify(); }},
    {ERedPointType::NoviceTask14,
     [](const mxSelfRole& self) { return self.kNoviceTaskHandler->hasNoviceTask14Notify(); }},
    {ERedPointType::Artifact, [](const mxSelfRole& self) { return self.kArtifactHandler->hasRedPoint(); }},
    {ERedPointType::Bloody, [](const mxSelfRole& self) { return self.kBloodyHandler->hasRedPoint(); }},
    {ERedPointType::Operate, [](const mxSelfRole& self) { return self.kOperateHandler->hasOperateGift(); }},
    {ERedPointType::World,
     [](const mxSelfRole& self) {
       // None of these modes has a row of its own, so their handlers are asked directly.
       return self.kBgzHandler->hasRedPoint() || self.kTrialHandler->hasRedPoint() ||
              self.kMirageHandler->hasRedPoint() || self.kIdleHandler->hasRedPoint() ||
              self.kForceEliteHandler->hasRedPoint() || self.kPataHandler->hasRedPoint() ||
              self.kWorldHandler->hasRedPoint();
     }},
    {ERedPointType::City,
     [](const mxSelfRole& self) {
       // The kinds listed here all have rows further up. If only Mail waits, its row stores true
       // first and City lights in the same pass; above Mail, City would follow one pass late. The
       // handlers after the list are asked directly: arena, grade and world map have no row, and
       // the flag of Bag would also light for equipment fragments.
       return isOpen(self, {ERedPointType::Bar, ERedPointType::Legion, ERedPointType::Shop, ERedPointType::Operate,
                            ERedPointType::HeadFrame, ERedPointType::Vip, ERedPointType::Miji, ERedPointType::Rank,
                            ERedPointType::Mail, ERedPointType::Friend, ERedPointType::NoviceTask7,
                            ERedPointType::NoviceTask14, ERedPointType::Tech, ERedPointType::HeroSoul,
                            ERedPointType::Artifact, ERedPointType::Bloody}) ||
              self.kArenaHandler->hasRedPoint() || self.kGradeHandler->hasGradeNotify() ||
              self.kWorldMapHandler->hasRedPoint() || self.kItemHandler->hasRedPoint();
     }},
};
}  // namespace

// HeroFashion has no rule, so refresh never overwrites what is set here or by a later
// setStateValue.
mxRedPointHandler::mxRedPointHandler() {
  // Closed by its own window, until the game is entered again.
  setStateValue(ERedPointType::HeroFashion, g_VersionMgr.isOpen_HeroAwake());
}

void mxRedPointHandler::update() {
  // The snapshot is tested first, since the handlers answer from it. During a fight the flags keep
  // their last values.
  if (g_GameData && g_GameStateMachine->isOneSecondPassed() && !g_GameStateMachine->isFighting()) refresh();
}

void mxRedPointHandler::refresh() {
  // Stores false as well as true, so a dot goes out in the first pass after its reason has ended.
  // A kind that has a rule keeps a value set from elsewhere only until the next pass. Needs
  // g_Self.
  for (const RedPointRule& rule : redPointRules) setStateValue(rule.kind, rule.waits(*g_Self));
}
