// A figure or an effect in the tree, playing its sequences. Its origin is where its file has 0, 0: a figure's feet, the
// middle of most effects.
#pragma once
#include <optional>

#include "engine/node.h"
#include "engine/skeleton_bones.h"
#include "engine/skeleton_data.h"

class Skeleton : public Node {
 public:
  explicit Skeleton(Ref<const SkeletonData> data);

  // A sequence being played, or waiting for its turn.
  struct Entry : RefCounted {
    std::string name;
    Ref<const Sequence> sequence;
    bool loop = false;
    float time = 0, timeScale = 1;
    bool complete = false;  // has come to its end, a loop at least once
    size_t eventsRaised = 0;
    float endTime() const { return sequence->length; }
  };

  // Plays a sequence now; nothing happens, and nothing is given, when there is none of that name.
  Ref<Entry> setAnimation(std::string_view name, bool loop);
  // Plays it once all that is set has ended, or a loop has come round.
  Ref<Entry> addAnimation(std::string_view name, bool loop);
  // The figure stays as it stands.
  void clearTracks();
  const Entry* current() const { return queue_.empty() ? nullptr : queue_.front().get(); }
  // As new: nothing is seen before a sequence begins.
  void reset();

  float timeScale = 1;
  float mix;  // seconds over which one sequence passes into the next
  void update(float seconds) override;
  std::function<void(const std::string& event)> onEvent;

  const SkeletonData& data() const { return *data_; }

  struct Place {
    Vec2 position;
    float rotation;  // degrees, clockwise
    Vec2 scale;
  };
  // Where a bone is now, in this node's space.
  std::optional<Place> findBone(std::string_view name);

 protected:
  void draw(Canvas& canvas, const Paint& paint) override;

 private:
  struct SlotPose {
    const SkeletonData::Image* image;
    float opacity;
    Color color;
  };
  struct Pose {
    std::vector<BonePose> bones;
    std::vector<SlotPose> slots;
    std::vector<IkPose> iks;
    std::vector<float> bends;  // places in those of the motions
    size_t order = 0;          // the same
  };

  Ref<Entry> entryOf(std::string_view name, bool loop) const;
  void begin(std::vector<Ref<Entry>> queue);
  std::vector<std::string> advance(float seconds);
  void pose();
  void apply(const Curve& curve, float value);
  void applyToSlot(const Curve& curve, float value);
  void blend(float share);
  void place();
  std::vector<int> drawingOrder() const;

  Ref<const SkeletonData> data_;
  std::vector<Ref<Entry>> queue_;  // the first one plays
  Pose rest_, pose_, before_;      // `before_`: what was shown when the sequence began
  std::vector<Affine> places_;     // of the bones
  float mixed_ = 0;                // seconds since the sequence began
  bool seen_ = false, posed_ = false;
};
