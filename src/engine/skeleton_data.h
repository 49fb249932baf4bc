// What moving figures and effects are made of, as their files tell it: bones, pictures that hang on them, and sequences
// that move both.
//
//   {"bones": [{"name", "parent", "x", "y"}], "slots": [{"name", "bone", "image", "x", "y", "opacity"}],
//    "sequences": {NAME: {"length", "loop", "keys": {"BONE.rotate": [[time, value, easing]]}, "events": [[time,
//    name]]}}}
//
// Slots stand in drawing order, their pictures' upper left corners at x, y. Bones have x, y, rotate, sx and sy, slots
// have opacity and image. In the files y runs downwards; here, as everywhere, upwards.
#pragma once
#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/action.h"
#include "engine/json.h"
#include "engine/strings.h"
#include "engine/texture.h"

struct Curve {
  enum Channel : std::uint8_t { X, Y, Rotate, ScaleX, ScaleY, Opacity, Image };
  struct Key {
    float time, value;
    Ease ease;  // on the way here; none: the value before holds until then
  };
  int target;  // a bone; for Opacity and Image one of `slotNames`
  Channel channel;
  std::vector<Key> keys;
  float at(float time) const;
};

struct Sequence : RefCounted {
  struct Event {
    float time;
    std::string name;
  };
  float length = 0;
  std::vector<Curve> curves;
  std::vector<Event> events;
  std::string next;  // loops by itself once this one has ended: after "enter", "loop" where there is one
};

// Bones and their sequences. Figures of one build share them.
struct Motions : RefCounted {
  struct Bone {
    std::string name;
    int parent;  // one of the bones before; -1 for the first
    Vec2 rest;
  };
  std::vector<Bone> bones;
  std::vector<std::string> slotNames, imageNames;  // those that the sequences speak of
  ByText<Ref<const Sequence>> sequences;

  int findBone(std::string_view name) const;  // -1 when there is none
};

struct SkeletonData : RefCounted {
  struct Slot {
    std::string name;
    int bone;
    Ref<Picture> picture;
    Vec2 corner;  // lower left
    float opacity;
  };
  Ref<const Motions> motions;
  std::vector<Slot> slots;
  std::vector<int> slotOf;           // by `slotNames`; -1 where this figure has no such slot
  std::vector<Ref<Picture>> images;  // by `imageNames`
  float mix = 0;                     // seconds over which one sequence passes into the next
  // Drawings that stand in for others know their sequences by other names: the first whose part is in the wanted name.
  struct StandIn {
    std::string_view part, sequence;
  };
  std::span<const StandIn> standIns;

  const Sequence* find(std::string_view sequence) const;
  float duration(std::string_view sequence) const;  // 0 when there is none of that name
};

// `more` are sequences that go before those of the file.
Ref<Motions> readMotions(const Json& file, const Json& more = {});
using PictureNamer = std::function<Ref<Picture>(std::string_view image)>;
Ref<SkeletonData> readSkeleton(Ref<const Motions> motions, const Json& slots, const PictureNamer& picture);
