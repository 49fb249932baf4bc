/*
 * Draws the chapters as seven markers on a turning ring, with a patterned ground beneath and the
 * hero on a stand of his own. All three turn about one centre far below the visible area. show
 * puts a chapter at the top and resets every angle; travel turns ring and ground under the hero,
 * and the owner must call show afterwards to settle on the new chapter. A drag rocks all three
 * together and springs back on release.
 */
#include "gamelogic/campaign/globe.h"

#include <algorithm>
#include <cmath>

#include "engine/random.h"
#include "gamebase/layout.h"
#include "gamebase/text.h"
#include "gamecore/hero/hero_avatar.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/parts.h"

namespace {
constexpr float kChapterTurn = 15;  // degrees from one chapter to the next
constexpr float kPattern = 10;      // the ground is only a cap, whose drawing repeats after so many degrees
constexpr float kRim = 1128, kRoad = 1040, kCapTop = 1170;  // from the centre
constexpr Size kArea{720, 800};                             // where a finger turns it
// The centre lies at y -758, so the top of the rim comes to y 370 within the area.
constexpr Vec2 kCentre{360, 370 - kRim};
constexpr float kHeroScale = 0.7f;
constexpr int kMiddle = 3;  // the marker of the chapter at the top

// Something that turns about the centre of the globe.
Node& addAxle(Node& parent, Vec2 centre) {
  Node& axle = parent.add(make<Node>());
  axle.position = centre;
  return axle;
}
}  // namespace

ChapterGlobe::ChapterGlobe(std::function<void(int)> onChapter)
    : Node(kArea),
      onChapter_(std::move(onChapter)),
      ground_(addAxle(*this, kCentre)),
      ring_(addAxle(*this, kCentre)),
      stand_(addAxle(*this, kCentre)),
      hero_(stand_.add(createHeroAvatar())) {
  touchable = true;
  auto& cap = ground_.add(make<Sprite>("kit/map/globe"));
  cap.anchor = {0.5f, 1};
  cap.position.y = kCapTop;
  hero_.position = {-125, kRoad};
  hero_.scale.y = kHeroScale;
  for (size_t i = 0; i < markers_.size(); ++i) {
    Node& spoke = addAxle(ring_, {});
    // The seven spokes run from -45 to 45 degrees, with the fourth upright.
    spoke.rotation = kChapterTurn * float(int(i) - kMiddle);
    Node& marker = *(markers_[i] = &spoke.add(loadLayoutNode("tb_forceitem")));
    marker.name = "marker" + numText(int(i) + 1);
    marker.anchor = {0.5f, 0};
    marker.position = {0, kRim - 186};
  }
}

void ChapterGlobe::show(int chapter) {
  stopActions();
  chapter_ = chapter;
  secondsIdle_ = 0;
  // chapter_ must be set before this, since the angle of the ground depends on it.
  turn(stand_.rotation = 0);
  for (size_t i = 0; i < markers_.size(); ++i) showMarker(*markers_[i], chapter + int(i) - kMiddle);
  hero_.refresh(g_Self->getHeadId());
  hero_.scale.x = kHeroScale;
}

void ChapterGlobe::showMarker(Node& marker, int chapter) {
  const ForceRow* const row = mxForceTable.getRecord(chapter);
  marker.visible = row != nullptr;
  if (!row) return;
  const mxForceHandler& force = *g_Self->kForceHandler;
  marker.at<Label>("lbNumber").setText(force.isForceUnLock(chapter) ? numText(chapter) : text(10014, row->roleLvl));
  auto& picture = marker.at<Sprite>("picture");
  picture.swapPicture(chapterPicture(chapter));
  picture.gray = chapter > force.getCurForceLevelId().chapter;
  auto& chest = marker.at<mxUIAnimation>("chest");
  // The chapter at the top shows no chest here; the others do if they have one.
  chest.visible = chapter != chapter_ && force.hasChest(chapter);
  chest.gray = !force.hasForceAwardNotify(chapter);
  chest.setAnimation(chest.gray ? "idle" : "award", true, chest.gray ? 0 : 1);
  static_cast<Button&>(marker).onTap([this, chapter] { onChapter_(chapter); });
}

void ChapterGlobe::turn(float degrees) {
  ring_.rotation = degrees;
  // The remainder keeps the small cap within 5 degrees of upright. Going from chapter 2 to 3 ends
  // at -15 - 15 = -30, which leaves 0, and show(3) gives 0 too, so the drawing doesn't jump on
  // arrival.
  ground_.rotation = std::remainder(degrees - kChapterTurn * float(chapter_ - 1), kPattern);
}

void ChapterGlobe::travel(int chapters) {
  hero_.scale.x = chapters > 0 ? kHeroScale : -kHeroScale;
  hero_.playMoveAnimation();
  stopActions();
  run(tween(float(std::abs(chapters)), [=, this](Node&, float t) { turn(-kChapterTurn * float(chapters) * t); }));
}

void ChapterGlobe::performSometimes() {
  // The limit is drawn anew each second, so the pauses vary; show starts the count again.
  if (++secondsIdle_ < commonRandom().range(5, 7)) return;
  secondsIdle_ = 0;
  hero_.playShowOrWinAnimation();
}

// ---- A finger may rock the globe, but it never chooses a chapter that way ----
bool ChapterGlobe::takesOver(const Touch& touch) { return std::abs(touch.moved().x) > MOVE_TEST_DELTA; }

void ChapterGlobe::onTouchMoved(const Touch& touch) {
  stopActions();
  // A drag of 120 turns 12 degrees, and 200 or more stops at 20. The stand turns as well, so the
  // hero rocks with the ground.
  turn(stand_.rotation = std::clamp(touch.moved().x, -200.f, 200.f) / 10);
}

void ChapterGlobe::springBack() {
  run(tween(0.15f, [this, from = stand_.rotation](Node&, float t) { turn(stand_.rotation = from * (1 - t)); }));
}
