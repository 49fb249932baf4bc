/*
 * Decides from which side the tutorial's hand points at a control, and measures nodes in world
 * coordinates. `poseHand` collects the words of the topmost modal or full window, tries twelve
 * poses on the control's upper and lower edges, and scores each by how much of the hand lies over
 * words or outside the frame. Nothing is remembered here: the caller hands back the last pose to
 * keep the hand steady.
 */
#include "gamelogic/guide/hand.h"

#include <algorithm>
#include <limits>
#include <vector>

#include "engine/canvas.h"
#include "engine/label.h"
#include "gamebase/base_wnd.h"
#include "gamebase/screen_fit.h"

namespace {
constexpr Size kHand{105, 130};    // what it covers on its way, from the fingertip to the right and down
constexpr float kTooLittle = 150;  // of a word, to turn the hand for
// The middle comes first because a later pose must be clearly better to replace it.
constexpr float kAlong[] = {0.5f, 0.8f, 0.2f};

float sharedArea(const Rect& a, const Rect& b) {
  const float width = std::min(a.x + a.w, b.x + b.w) - std::max(a.x, b.x),
              height = std::min(a.y + a.h, b.y + b.h) - std::max(a.y, b.y);
  // Each side is clamped by itself; two negative ones would multiply to a positive area.
  return std::max(width, 0.f) * std::max(height, 0.f);
}

void collectWords(const Node& node, std::vector<Rect>& words) {
  // A hidden node hides its whole subtree, so none of its words count.
  if (!node.visible) return;
  if (const auto* label = dynamic_cast<const Label*>(&node); label && !label->text().empty())
    words.push_back(placeOf(node));
  for (const auto& child : node.children()) collectWords(*child, words);
}

std::vector<Rect> wordsOnTop() {
  std::vector<Rect> words;
  const auto& windows = g_Windows.shown();
  const auto top = std::find_if(windows.rbegin(), windows.rend(), [](const auto& window) {
    return window->winName() != "qnGuideWnd" && (window->wndTraits().modal || window->wndTraits().full);
  });
  if (top != windows.rend()) collectWords(**top, words);
  return words;
}

float hiddenBy(const HandPose& pose, const std::vector<Rect>& words) {
  const Size hand{kHand.w * g_Layout.SCALE_X, kHand.h * g_Layout.SCALE_Y};
  const Rect covered{pose.tip.x - (pose.scale.x < 0 ? hand.w : 0), pose.tip.y - (pose.scale.y > 0 ? hand.h : 0), hand.w,
                     hand.h};
  // This begins as the part outside the frame: an unscaled hand that sticks out 5 to the side
  // counts 5 * 130 = 650.
  float hidden = hand.w * hand.h - sharedArea(covered, {0, 0, frameSize().w, frameSize().h});
  for (const Rect& word : words) hidden += sharedArea(covered, word);
  return hidden;
}
}  // namespace

Rect placeOf(const Node& node) {
  const Vec2 one = node.worldOf({}), other = node.worldOf({node.size.w, node.size.h});
  // In a mirrored node the two corners change places, hence the minimum and the absolute value.
  return {std::min(one.x, other.x), std::min(one.y, other.y), std::abs(other.x - one.x), std::abs(other.y - one.y)};
}

HandPose poseHand(const Rect& control, std::optional<HandPose> now) {
  const std::vector<Rect> words = wordsOnTop();
  HandPose best = now.value_or(HandPose());
  float least = now ? hiddenBy(best, words) : std::numeric_limits<float>::max();
  for (const float fromBelow : {1.f, -1.f})
    for (const float along : kAlong)
      for (const float fromRight : {1.f, -1.f}) {
        const HandPose pose{{control.x + along * control.w, control.y + (fromBelow > 0 ? 0 : control.h)},
                            {fromRight, fromBelow}};
        const float hidden = hiddenBy(pose, words);
        // With 1000 hidden now, a pose that hides 900 is passed over, and one that hides 800 is
        // taken.
        if (hidden + kTooLittle >= least) continue;
        best = pose;
        least = hidden;
      }
  return best;
}
