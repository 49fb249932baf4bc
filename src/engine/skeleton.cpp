#include "engine/skeleton.h"

#include <cmath>
#include <numbers>

#include "engine/canvas.h"
#include "engine/pictures.h"

namespace {
constexpr float kDegrees = 180 / std::numbers::pi_v<float>;
constexpr float kBlurredFrom = 1.12f;  // the scale at which the eye sees that pictures are enlarged

// Sequences may end on whole turns: the shorter way is the way meant.
float turnBetween(float from, float to, float share) { return from + std::remainder(to - from, 360.f) * share; }
}  // namespace

Skeleton::Skeleton(Ref<const SkeletonData> data) : mix(data->mix), data_(std::move(data)) {
  for (const auto& bone : data_->motions->bones) rest_.bones.push_back({bone.rest});
  for (const auto& slot : data_->slots) {
    rest_.opacities.push_back(slot.opacity);
    rest_.pictures.push_back(slot.picture.get());
  }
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
  pose();
  queue_.clear();
}

void Skeleton::begin(std::vector<Ref<Entry>> queue) {
  pose();
  before_ = pose_;
  queue_ = std::move(queue);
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
    const Ref<Entry> entry = queue_.front();
    const Sequence& sequence = *entry->sequence;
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
    if (queue_.size() == 1 && !entry->loop && !sequence.next.empty()) addAnimation(sequence.next, true);
    if (queue_.size() > 1) {
      entry->time = sequence.length;
      begin({queue_.begin() + 1, queue_.end()});
      seconds = entry->timeScale > 0 ? over / entry->timeScale : 0;
      continue;
    }
    entry->time = entry->loop && sequence.length > 0 ? std::fmod(over, sequence.length) : sequence.length;
    if (entry->loop) {
      entry->eventsRaised = 0;
      raise();
    }
    return events;
  }
}

void Skeleton::pose() {
  if (std::exchange(posed_, true) || queue_.empty()) return;
  pose_ = rest_;
  const Entry& entry = *queue_.front();
  for (const Curve& curve : entry.sequence->curves) {
    const float value = curve.at(entry.time);
    if (curve.channel >= Curve::Opacity) {
      const int slot = data_->slotOf[size_t(curve.target)];
      if (slot < 0) continue;
      if (curve.channel == Curve::Opacity)
        pose_.opacities[size_t(slot)] = value;
      else
        pose_.pictures[size_t(slot)] = data_->images[size_t(value)].get();
      continue;
    }
    BonePose& bone = pose_.bones[size_t(curve.target)];
    switch (curve.channel) {
      case Curve::X:
        bone.position.x += value;
        break;
      case Curve::Y:
        bone.position.y += value;
        break;
      case Curve::Rotate:
        bone.rotation = value;
        break;
      case Curve::ScaleX:
        bone.scale.x = value;
        break;
      default:
        bone.scale.y = value;
    }
  }
  if (mixed_ < mix) blend(mixed_ / mix);
  place();
}

void Skeleton::blend(float share) {
  for (size_t i = 0; i < pose_.bones.size(); ++i) {
    const BonePose& from = before_.bones[i];
    BonePose& to = pose_.bones[i];
    to = {between(from.position, to.position, share), turnBetween(from.rotation, to.rotation, share),
          between(from.scale, to.scale, share)};
  }
  for (size_t i = 0; i < pose_.opacities.size(); ++i)
    pose_.opacities[i] = std::lerp(before_.opacities[i], pose_.opacities[i], share);
}

void Skeleton::place() {
  places_.resize(pose_.bones.size());
  for (size_t i = 0; i < places_.size(); ++i) {
    const auto& [position, rotation, scale] = pose_.bones[i];
    const float c = std::cos(rotation / kDegrees), s = std::sin(rotation / kDegrees);
    const Affine own{c * scale.x, -s * scale.x, s * scale.y, c * scale.y, position.x, position.y};
    const int parent = data_->motions->bones[i].parent;
    places_[i] = parent < 0 ? own : places_[size_t(parent)] * own;
  }
}

std::optional<Skeleton::Place> Skeleton::findBone(std::string_view name) {
  const int bone = data_->motions->findBone(name);
  if (bone < 0) return std::nullopt;
  pose();
  const Affine& place = places_[size_t(bone)];
  return Place{{place.tx, place.ty},
               std::atan2(-place.b, place.a) * kDegrees,
               {std::hypot(place.a, place.b), std::hypot(place.c, place.d)}};
}

void Skeleton::draw(Canvas& canvas, const Paint& paint) {
  if (!seen_) return;
  pose();
  const bool enlarged = std::hypot(paint.space.c, paint.space.d) > kBlurredFrom;
  for (size_t i = 0; i < data_->slots.size(); ++i) {
    if (pose_.opacities[i] <= 0 || !pose_.pictures[i]) continue;
    const auto& slot = data_->slots[i];
    const Picture& plain = *pose_.pictures[i];
    const Picture& fitting = enlarged ? sharpTwin(plain) : plain;
    const Picture& picture = paint.gray ? *grayTwin(fitting) : fitting;
    Rect box = picture.placeIn(plain.size);
    box.x += slot.corner.x;
    box.y += slot.corner.y;
    canvas.quad(*picture.texture, picture.area, paint.space * places_[size_t(slot.bone)], box, color,
                paint.opacity * pose_.opacities[i]);
  }
}
