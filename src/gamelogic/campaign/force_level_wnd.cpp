// One chapter: its stages along a road, the hero at the chosen one, and the chest that its stars open.
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/scenery.h"
#include "gamebase/slots.h"
#include "gamebase/ui_effect.h"
#include "gamecore/hero/hero_avatar.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/campaign/parts.h"
#include "gamelogic/campaign/screens.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/messages/until_answered.h"

namespace {
// The road has nodes place1 to place9, and placeOf spreads a chapter's stages over them from end
// to end. Six stages take places 1, 3, 4, 6, 7 and 9; nine take one each. A single stage gets
// place 1 without reaching the division, whose divisor would be zero.
constexpr int kPlaces = 9;

// A short chapter goes the whole road, too.
int placeOf(int stage, int stages) { return stages < 2 ? 1 : 1 + ((stage - 1) * (kPlaces - 1) + 2) / (stages - 1); }

// The land that each chapter tells of, six in a line; later ones begin anew.
std::string groundOf(int chapter) {
  constexpr const char* grounds[] = {"green",    "desert",   "mountain", "mountain", "fire",  "green",     //
                                     "river",    "river",    "mountain", "river",    "green", "desert",    //
                                     "snow",     "green",    "desert",   "river",    "green", "mountain",  //
                                     "mountain", "river",    "mountain", "river",    "river", "fire",      //
                                     "green",    "green",    "mountain", "desert",   "green", "snow",      //
                                     "desert",   "mountain", "river",    "mountain", "snow",  "green"};
  // Adding 35 steps back by one without going below zero: chapter 1 gives 36 % 36 = 0, the first
  // ground, and chapter 37 gives 0 again.
  return std::string("map_ground/") + grounds[size_t(chapter + 35) % std::size(grounds)];
}

// A positive symbol decides the mark alone, won or not: 2 is a boss, any other a general. Only
// ordinary stages change their mark once passed.
const char* markOf(const ForceLevelRow& level, ForceSweep rights) {
  if (level.symbol > 0) return level.symbol == 2 ? "kit/map/stage_boss" : "kit/map/stage_general";
  return rights.passed ? "kit/map/stage_done" : "kit/map/stage_flag";
}
}  // namespace

// Everything shown follows from forceId_ and level_, which refresh sets. A tap on a stage calls
// refresh again with that stage, and btnFight plays the strike over the chosen one before onBoss
// opens what comes next.
class qnForceLevelWnd : public Wnd<qnForceLevelWnd> {
 public:
  static constexpr WndTraits traits{.layout = "force_level", .full = true};

  qnForceLevelWnd() {
    button("btnFight", [this] { onFight(); });
    button("btnStarAward", [this] {
      if (force().hasForceAwardNotify(forceId_)) GS_Force_StarAward_Req(forceId_);
    });
    // standAt takes the hero's size from scale.y and sets only the sign of scale.x, so both must
    // start with the same magnitude.
    hero_.scale = {0.5f, 0.5f};
    // No stage is passed here, so after these events the choice moves to the first stage still to
    // be won.
    registerEvents({Event_Update_Force, Event_StarAward_Ack}, [this] { refresh(forceId_); });
    // Here the chosen stage is kept: the last three digits of its id are its number, so an id
    // ending in 007 gives 7. Before a stage is chosen, 0 lets refresh pick one.
    whileShown({Event_Update_Data}, [this] { refresh(forceId_, level_ ? level_->id % 1000 : 0); });
  }

  // Without a stage: the first one that is still to be won.
  void refresh(int chapter, int stage = 0) {
    const ForceRow* const row = mxForceTable.getRecord(chapter);
    const auto levels = mxForceLevelTable.getRecordsByFid(chapter);
    if (!row || levels.empty()) return hide();
    const int stages = int(levels.size());
    // With four of nine stages passed this picks stage 5; with all nine passed, the limit keeps it
    // at 9 instead of 10.
    if (stage < 1 || stage > stages) stage = std::min(stages, force().getPassLevelsByForceId(chapter) + 1);
    if (std::exchange(forceId_, chapter) != chapter) at<Scenery>("scenery").show(groundOf(chapter));
    // Kept after this call and compared by address in showStage, so it must point into the very
    // rows that are shown below.
    level_ = &levels[size_t(stage) - 1];

    at<Label>("lbTitle").setText(numText(chapter) + " " + chapterName(chapter));
    at<Label>("lbLevel").setText(stageNumber(level_->id));
    at<Label>("lbPlace").setText(stageName(*level_));
    const bool opensMore = chapter > 1 && !force().isForcePass(chapter);
    at<Label>("lbHint").setText(opensMore ? row->desc.str() : "");
    showDrops(at("drops"), level_->awardList);
    // All places are hidden first, because the chapter shown before may have used places that this
    // one leaves empty; showStage brings back those in use.
    for (int place = 1; place <= kPlaces; ++place) placeNode(place).visible = false;
    for (int i = 1; i <= stages; ++i) showStage(placeNode(placeOf(i, stages)), levels[size_t(i) - 1]);
    standAt(placeNode(placeOf(stage, stages)));
    refreshStarAward(*row);
  }

  void onFight() {
    // The visible dark layer doubles as the sign that a strike is under way, so a second tap can't
    // start another fight.
    if (!level_ || dark_.visible) return;
    dark_.visible = true;
    auto& strike = dark_.add(make<mxUIAnimation>("kit/fx/versus"));
    // middle_ is measured on the road, but the strike hangs on the dark layer, so the point goes
    // through world coordinates.
    strike.position = dark_.localOf(road_.worldOf(middle_));
    strike.scale = {0.5f, 0.5f};
    strike.setAnimation("enter");
    const auto sound = [] { g_Audio.playSound(AudioDefine::UI_FORCE_STRIKE); };
    dark_.run(sequence({blocking(sequence({delay(1.f / 6), call(sound), delay(0.6f)})), call([this] { onBoss(); }),
                        untilAnswered("GS_Force_FightPreview_Req"), call([this] { endStrike(); })}));
  }

 private:
  void onHide() override { endStrike(); }
  // Runs at the end of the strike and also when the window hides. Were the layer left visible,
  // onFight would return at once the next time.
  void endStrike() {
    dark_.visible = false;
    dark_.stopActions();
    dark_.removeChildren();
  }
  void onBoss() {
    if (level_->symbol > 0)
      showLevelWnd(level_->id);
    else
      previewStage(level_->id);
  }

  Node& placeNode(int place) { return road_.at("place" + numText(place)); }
  void showStage(Node& place, const ForceLevelRow& level) {
    const ForceSweep rights = force().getForceCanFightSweep(level.id);
    place.visible = true;
    auto& mark = place.at<Sprite>("mark");
    mark.setPicture(markOf(level, rights));
    mark.gray = !rights.canFight;
    place.at("chosen").visible = &level == level_;
    place.at<Label>("lbNumber").setText(stageNumber(level.id));
    place.at<Box>("plate").setGround(&level == level_ ? "parts/count_own" : "parts/count");
    place.at("stars").visible = level.symbol > 0 && rights.passed;
    showStars(place, force().getStarsByLevelId(level.id));
    // A stage with a general or a boss can be chosen again after a win, an ordinary one only until
    // it is passed.
    const bool canChoose = rights.canFight && (level.symbol > 0 || !rights.passed);
    static_cast<Button&>(place).onTap([this, canChoose, &level] {
      if (canChoose) refresh(level.fid, level.id % 1000);
    });
  }

  // The hero waits beside the road, and faces the stage.
  void standAt(Node& place) {
    // The layout has to be settled before the box is read, or the hero would be placed by old
    // measures.
    settle();
    const Rect box = place.box();
    middle_ = {box.x + box.w / 2, box.y + box.h / 2};
    // On a road 640 wide, a stage with its middle at x 200 gives side -1: the hero stands at x 105
    // with a positive scale.x. In the right half he stands 95 to the right and is mirrored.
    const float side = middle_.x < road_.size.w / 2 ? -1 : 1;
    hero_.refresh(g_Self->getHeadId());
    hero_.position = middle_ + Vec2{side * 95, -40};
    hero_.scale.x = -side * hero_.scale.y;
  }

  void refreshStarAward(const ForceRow& row) {
    Node& chest = at("btnStarAward");
    const bool claimable = force().hasForceAwardNotify(row.id);
    chest.visible = force().hasChest(row.id);
    chest.at("point").visible = claimable;
    chest.at<Label>("lbStars").setText(numText(force().getStarsByForceId(row.id)) + " / " + numText(row.awardStar));
    fillSlots(chest.at("chest"), row.awardList, [claimable](Node& cell, const Award& award) {
      qnItem item(cell.at("award"));
      item.refreshAward(award);
      // While the chest can be claimed its items give no tips; otherwise they do.
      item.setNeedTip(!claimable);
      setGlowing(cell.at("glow"), claimable);
    });
  }

  Node &road_ = at("road"), &dark_ = at("dark");
  mxHeroAvatar& hero_ = at("hero").add(createHeroAvatar());
  mxMoneyPanel money_{at("money"), {EMoneyType::Diamond, EMoneyType::Gold, EMoneyType::Tili}};
  // No chapter has this number, so the first refresh sees a change and shows the scenery.
  int forceId_ = -1;
  const ForceLevelRow* level_ = nullptr;
  Vec2 middle_;  // of the chosen stage, on the road
};

void showForceLevelWnd(int chapter, int stage) { openWnd<qnForceLevelWnd>(chapter, stage); }
// Without a stage, refresh chooses the first one still to be won, and onFight then strikes there
// at once.
void fightNextForceLevel() {
  // A battle that began elsewhere has not left this window at its chapter.
  openWnd<qnForceLevelWnd>(force().getCurForceLevelId().chapter).onFight();
}
