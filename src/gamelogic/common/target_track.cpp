/*
 * Draws a row of chests along a bar that fills with points. `trackPercent` and the chests' widths
 * follow the same choice of scale, so the bar's end meets the right chest. Each chest gets its
 * claim state from the points and passes it on to its awards. A track may be shown again with new
 * points: the sum then sparkles and glows start or stop.
 */
#include "gamelogic/common/target_track.h"

#include <algorithm>

#include "engine/progress_bar.h"
#include "gamebase/claim_button.h"
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamebase/ui_animation.h"
#include "gamebase/ui_effect.h"
#include "gamelogic/common/item.h"

namespace {
void showChestAward(Node& place, const Award& award, Claim state, bool shines, const std::function<void()>& claim) {
  qnItem item(place.at("award"));
  item.refreshAward(award);
  if (shines && state != Claim::Taken) item.showShine();
  // In other states the item gets no claim, so a touch can't ask for an award that is locked or
  // taken.
  if (state == Claim::Open) item.onTap(claim);
  place.at("award").opacity = state == Claim::Taken ? 0.6f : 1;
  place.at("taken").visible = state == Claim::Taken;
  Node& glow = place.at("glow");
  glow.visible = place.at("point").visible = state == Claim::Open;
  if (!glow.visible) glow.stopActions();
  // A glow that already turns is left alone, or each refresh would start its turn anew.
  if (glow.visible && !glow.isRunning()) mxUIEffect::createRotationAction(glow, 5);
}

// A sum that differs from the last one sparkles.
void showTrackPoints(Node& track, double points) {
  auto& sum = track.at<Label>("lbPoints");
  const std::string now = formatMoney(points);
  // The first sum doesn't sparkle, as the label is still empty. The formatted texts are compared,
  // so a change too small to show doesn't either.
  if (!sum.text().empty() && sum.text() != now) track.at<mxUIAnimation>("sparkle").setAnimation("animation");
  sum.setText(now);
}
}  // namespace

float trackPercent(double points, const std::vector<TrackTarget>& targets, bool toScale) {
  if (targets.empty()) return 0;
  // To scale the bar stops at 99.9, even beyond the last target.
  if (toScale) return float(std::clamp(100 * points / std::max(targets.back().need, 1), 0.0, 99.9));
  const auto next = std::ranges::find_if(targets, [&](const TrackTarget& target) { return target.need > points; });
  if (next == targets.end()) return 100;
  const double from = next == targets.begin() ? 0 : next[-1].need;
  // `from` is the target reached last, or 0 before the first. Negative points count as no
  // progress.
  const double passed = double(next - targets.begin()) + std::max(0.0, (points - from) / (next->need - from));
  return float(100 * passed / double(targets.size()));
}

void showTrack(Node& track, double points, const std::vector<TrackTarget>& targets, std::function<void(int need)> claim,
               TrackLook look) {
  showTrackPoints(track, points);
  track.at<ProgressBar>("barTrack").setPercentage(trackPercent(points, targets, look.toScale));
  int before = 0;
  fillSlots(track.at("chests"), targets, [&](Node& chest, const TrackTarget& target) {
    // To scale a chest's share is its distance from the one before: needs 10, 30 and 60 give 10,
    // 20 and 30. This relies on the chests being filled in order, and the least share is 1.
    chest.place().grow = look.toScale ? float(std::max(1, target.need - std::exchange(before, target.need))) : 1;
    const Claim state = claimOf(points >= target.need, target.taken);
    chest.at<Label>("lbNeed").setText(formatMoney(target.need));
    chest.at<Box>("mark").setGround(state == Claim::Locked ? "parts/count" : "parts/count_own");
    // The last target is known by its address, so the callback must be given the elements of
    // `targets` themselves, not copies.
    const size_t shown = look.twoAtEnd && &target == &targets.back() ? 2 : 1;
    // A target with fewer awards than are to be shown gives just those it has.
    const auto awards = std::span(target.awards).first(std::min(shown, target.awards.size()));
    fillSlots(chest.at("awards"), awards, [&](Node& place, const Award& award) {
      showChestAward(place, award, state, target.shines, [claim, need = target.need] { claim(need); });
    });
  });
  // The shares were changed above, so the chests are laid out again once all are set.
  track.at<Box>("chests").rearrange();
}
