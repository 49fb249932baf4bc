/*
 * Plays sequences on a skeleton and draws its slots. update moves the time of the first entry in
 * the queue on, and advance passes to the next entry when one waits. The pose is only marked as
 * old by this; pose() works it out when something needs it: drawing, a search for a bone, or a
 * change of sequence. It starts from the rest pose, applies the curves, blends with the pose
 * before the change and then places the bones.
 */
#include "engine/skeleton.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/canvas.h"
#include "engine/pictures.h"
#include "engine/skeleton_mesh.h"

namespace {
constexpr float kBlurredFrom = 1.12f;  // the scale at which the eye sees that pictures are enlarged

// Sequences may end on whole turns: the shorter way is the way meant.
float turnBetween(float from, float to, float share) { return from + std::remainder(to - from, 360.f) * share; }

void drawUpright(Canvas& canvas, const Paint& paint, const Picture& plain, Vec2 corner, const Corners& color,
                 bool enlarged) {
  const Picture& fitting = enlarged ? sharpTwin(plain) : plain;
  const Picture& picture = paint.gray ? *grayTwin(fitting) : fitting;
  // Fitted to the plain picture's size, so that a twin with other measures covers the same place.
  Rect box = picture.placeIn(plain.size);
  box.x += corner.x;
  box.y += corner.y;
  canvas.quad(*picture.texture, picture.area, paint.space, box, color, paint.opacity);
}

// Curves hold changes to the rest pose: places and angles are added, scales multiplied.
void move(BonePose& bone, Curve::Channel channel, float value) {
  switch (channel) {
    case Curve::X:
      bone.position.x += value;
      break;
    case Curve::Y:
      bone.position.y += value;
      break;
    case Curve::Rotate:
      bone.rotation += value;
      break;
    case Curve::ScaleX:
      bone.scale.x *= value;
      break;
    case Curve::ScaleY:
      bone.scale.y *= value;
      break;
    case Curve::ShearX:
      bone.shear.x += value;
      break;
    default:
      bone.shear.y += value;
  }
}
}  // namespace

// `mix` must be declared before data_: members are set up in that order, and `data` is empty once
// it has been moved from.
Skeleton::Skeleton(Ref<const SkeletonData> data) : mix(data->mix), data_(std::move(data)) {
  for (const auto& bone : data_->motions->bones) rest_.bones.push_back(bone.rest);
  // Points into data_, which the skeleton holds as long as it lives.
  for (const auto& slot : data_->slots) rest_.slots.push_back({&slot.image, slot.opacity, slot.color});
  for (const Ik& ik : data_->motions->iks) rest_.iks.push_back({ik.mix, ik.bend});
  reset();
  startUpdates();
}

void Skeleton::reset() {
  queue_.clear();
  pose_ = rest_;
  place();
  timeScale = 1;
  mix = data_->mix;
  posed_ = true;
  // Nothing is drawn until a sequence begins, and that one begins without a blend.
  seen_ = false;
}

Ref<Skeleton::Entry> Skeleton::entryOf(std::string_view name, bool loop) const {
  const Sequence* sequence = data_->find(name);
  if (!sequence) return nullptr;
  auto entry = make<Entry>();
  entry->name = name;
  entry->sequence = sequence;
  entry->loop = loop;
  return entry;
}

Ref<Skeleton::Entry> Skeleton::setAnimation(std::string_view name, bool loop) {
  auto entry = entryOf(name, loop);
  // An unknown name changes nothing: what runs goes on, and the caller gets null.
  if (entry) begin({entry});
  return entry;
}

Ref<Skeleton::Entry> Skeleton::addAnimation(std::string_view name, bool loop) {
  if (queue_.empty()) return setAnimation(name, loop);
  auto entry = entryOf(name, loop);
  if (entry) queue_.push_back(entry);
  return entry;
}

void Skeleton::clearTracks() {
  // While the queue is still there: the skeleton then stays in the pose of this moment, not in the
  // one last drawn.
  pose();
  queue_.clear();
}

void Skeleton::begin(std::vector<Ref<Entry>> queue) {
  // Brings the old sequence up to its present time before it goes. If a blend is still running,
  // the mixed pose is kept as the start, so nothing jumps.
  pose();
  before_ = pose_;
  queue_ = std::move(queue);
  // The first sequence counts as fully mixed, since there is nothing on screen to come from.
  mixed_ = seen_ ? 0 : mix;
  seen_ = true;
  posed_ = false;
}

void Skeleton::update(float seconds) {
  if (queue_.empty() || seconds <= 0) return;
  for (const std::string& event : advance(seconds * timeScale))
    if (onEvent) onEvent(event);
}

// Gives the events on the way: what they call may set other sequences.
std::vector<std::string> Skeleton::advance(float seconds) {
  std::vector<std::string> events;
  while (true) {
    // Its own reference: begin() below takes the entry out of the queue while it is still in use.
    const Ref<Entry> entry = queue_.front();
    const Sequence& sequence = *entry->sequence;
    // eventsRaised is the place of the next event, so each comes once in a round. This relies on
    // the events being sorted by time.
    const auto raise = [&] {
      while (entry->eventsRaised < sequence.events.size() && sequence.events[entry->eventsRaised].time <= entry->time)
        events.push_back(sequence.events[entry->eventsRaised++].name);
    };
    mixed_ += seconds;
    posed_ = false;
    entry->time += seconds * entry->timeScale;
    raise();
    if (entry->time < sequence.length) return events;

    const float over = entry->time - sequence.length;
    entry->complete = true;
    // The sequence's own successor is used only when nobody has queued another. It loops, and the
    // queue then has two entries, so the change follows at once.
    if (queue_.size() == 1 && !entry->loop && !sequence.next.empty()) addAnimation(sequence.next, true);
    if (queue_.size() > 1) {
      // begin() poses this entry once more, and the blend should start from its last moment. A
      // looping entry also ends here when another waits.
      entry->time = sequence.length;
      begin({queue_.begin() + 1, queue_.end()});
      // What is left over goes to the next entry, turned back into unscaled time: 0.3 too far at a
      // time scale of 2 leaves 0.15 seconds.
      seconds = entry->timeScale > 0 ? over / entry->timeScale : 0;
      continue;
    }
    entry->time = entry->loop && sequence.length > 0 ? std::fmod(over, sequence.length) : sequence.length;
    if (entry->loop) {
      // A new round: its events count again, including those in the part already played.
      entry->eventsRaised = 0;
      raise();
    }
    return events;
  }
}

void Skeleton::pose() {
  if (std::exchange(posed_, true) || queue_.empty()) return;
  // Starting afresh keeps the curves from adding up from frame to frame, and empties the list of
  // bends.
  pose_ = rest_;
  const Entry& entry = *queue_.front();
  for (const Curve& curve : entry.sequence->curves) {
    const float value = curve.at(entry.time);
    // Relies on the order of the channels: those of bones come up to ShearY, those of slots from
    // Opacity on.
    if (curve.channel <= Curve::ShearY)
      move(pose_.bones[size_t(curve.target)], curve.channel, value);
    else
      apply(curve, value);
  }
  // With a mix of 0.2 and 0.05 seconds gone, the share of the new pose is 0.25. Bones are placed
  // only after this, since blending changes them.
  if (mixed_ < mix) blend(mixed_ / mix);
  place();
}

void Skeleton::apply(const Curve& curve, float value) {
  if (curve.channel >= Curve::Opacity) return applyToSlot(curve, value);
  switch (curve.channel) {
    case Curve::IkMix:
      pose_.iks[size_t(curve.target)].mix = value;
      break;
    case Curve::IkBend:
      pose_.iks[size_t(curve.target)].bend = value;
      break;
    case Curve::Order:
      pose_.order = size_t(value);
      break;
    default:
      pose_.bends.push_back(value);
  }
}

void Skeleton::applyToSlot(const Curve& curve, float value) {
  const int slot = data_->slotOf[size_t(curve.target)];
  // This target has no slot in the skeleton's data, so its curve is passed over.
  if (slot < 0) return;
  SlotPose& pose = pose_.slots[size_t(slot)];
  // Clamped first, since turning a float outside the range into a byte is undefined.
  const auto light = [value] { return std::uint8_t(std::clamp(value, 0.f, 255.f)); };
  switch (curve.channel) {
    case Curve::Opacity:
      pose.opacity = std::min(value, 1.f);
      break;
    case Curve::Red:
      pose.color.r = light();
      break;
    case Curve::Green:
      pose.color.g = light();
      break;
    case Curve::Blue:
      pose.color.b = light();
      break;
    default:
      pose.image = &data_->images[size_t(value)];
  }
}

// Bones and opacities glide over. Images, colors, order, bends and iks are the new sequence's from
// the start.
void Skeleton::blend(float share) {
  for (size_t i = 0; i < pose_.bones.size(); ++i) {
    const BonePose& from = before_.bones[i];
    BonePose& to = pose_.bones[i];
    // From 350 to 10 degrees the way is 20, not -340, so the half of it is 360.
    to = {between(from.position, to.position, share), turnBetween(from.rotation, to.rotation, share),
          between(from.scale, to.scale, share), between(from.shear, to.shear, share)};
  }
  for (size_t i = 0; i < pose_.slots.size(); ++i)
    pose_.slots[i].opacity = std::lerp(before_.slots[i].opacity, pose_.slots[i].opacity, share);
}

void Skeleton::place() { placeBones(*data_->motions, pose_.bones, pose_.iks, places_); }

std::optional<Skeleton::Place> Skeleton::findBone(std::string_view name) {
  const int bone = data_->motions->findBone(name);
  if (bone < 0) return std::nullopt;
  // The time may have moved on since the last drawing, and places_ would still be old.
  pose();
  const Affine& place = places_[size_t(bone)];
  return Place{{place.tx, place.ty},
               std::atan2(-place.b, place.a) * 180 / std::numbers::pi_v<float>,
               {std::hypot(place.a, place.b), std::hypot(place.c, place.d)}};
}

// Empty while the slots stand as they are listed.
std::vector<int> Skeleton::drawingOrder() const {
  std::vector<int> order;
  if (pose_.order == 0) return order;
  const int count = int(data_->slots.size());
  // -1 marks a free place. With four slots and slot 0 moved up by 2, the others fill the gaps in
  // their old order: 1, 2, 0, 3.
  order.assign(size_t(count), -1);
  std::vector<bool> moved(size_t(count), false);
  for (const auto& [slot, up] : data_->motions->orders[pose_.order]) {
    const int place = slot + up;
    // Passes over places outside the list, places already taken and slots already moved, so that
    // each slot is drawn exactly once.
    if (place < 0 || place >= count || order[size_t(place)] >= 0 || moved[size_t(slot)]) continue;
    order[size_t(place)] = slot;
    moved[size_t(slot)] = true;
  }
  // There are as many free places as slots not moved, so the search below stays within the list.
  int next = 0;
  for (int& slot : order) {
    if (slot >= 0) continue;
    while (moved[size_t(next)]) ++next;
    slot = next++;
  }
  return order;
}

void Skeleton::draw(Canvas& canvas, const Paint& paint) {
  if (!seen_) return;
  // Before the painter is made, which is handed the places and bends worked out here.
  pose();
  MeshPainter meshes(canvas, paint, *data_->motions, places_, pose_.bends);
  const std::vector<int> order = drawingOrder();
  const bool enlarged = std::hypot(paint.space.c, paint.space.d) > kBlurredFrom;
  const Corners upright = color;  // no slot tints those
  for (size_t i = 0; i < data_->slots.size(); ++i) {
    const size_t number = order.empty() ? i : size_t(order[i]);
    const SkeletonData::Slot& slot = data_->slots[number];
    const SlotPose& shown = pose_.slots[number];
    if (shown.image->mesh)
      meshes.draw(*shown.image, tinted(color, shown.color), paint.opacity * shown.opacity, slot.blend);
    else if (shown.image->picture && shown.opacity > 0)
      drawUpright(canvas, {paint.space * places_[size_t(slot.bone)], paint.opacity * shown.opacity, paint.gray},
                  *shown.image->picture, slot.corner, upright, enlarged);
    // Told of every slot in drawing order, also of those that drew nothing.
    meshes.passed(int(number));
  }
}
