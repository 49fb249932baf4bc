// What moving figures and effects are made of: bones, pictures that hang on them, and sequences that move both. Two
// forms of files tell it: our own, read here, and what the artists' tool writes (skeleton_export.h).
//
//   {"bones": [{"name", "parent", "x", "y"}], "slots": [{"name", "bone", "image", "x", "y", "opacity"}],
//    "sequences": {NAME: {"length", "loop", "keys": {"BONE.rotate": [[time, value, easing]]}, "events": [[time,
//    name]]}}}
//
// Slots stand in drawing order, their pictures' upper left corners at x, y. Bones have x, y, rotate, sx and sy, slots
// have opacity and image. In these files y runs downwards; here, as everywhere, upwards.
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

enum class Blend : std::uint8_t;  // engine/canvas.h

struct Curve {
  // Of a bone: added to how it rests, scales multiplied with it. Of a slot: in place of what it has. Of the figure: the
  // number of one of `bends` or `orders`; between two bends it stands between them.
  enum Channel : std::uint8_t {
    X,
    Y,
    Rotate,
    ScaleX,
    ScaleY,
    ShearX,
    ShearY,
    IkMix,
    IkBend,
    Order,
    Bend,
    Opacity,
    Red,
    Green,
    Blue,
    Image
  };
  struct Key {
    float time, value;
    Ease ease;  // on the way here; none: the value before holds until then
  };
  int target;  // a bone or one of `iks`; from Opacity on one of `slotNames`
  Channel channel;
  std::vector<Key> keys;
  float at(float time) const;
};

struct Sequence : RefCounted {
  explicit Sequence(std::string_view name) : next(name == "enter" ? "loop" : "") {}
  struct Event {
    float time;
    std::string name;
  };
  float length = 0;
  std::vector<Curve> curves;
  std::vector<Event> events;
  std::string next;  // loops by itself once this one has ended: after "enter", "loop" where there is one
};

// How a bone stands on its parent.
struct BonePose {
  Vec2 position{};
  float rotation = 0;  // clockwise
  Vec2 scale{1, 1};
  Vec2 shear{};  // by how much more the x axis turns, and the y axis
};

// What a bone takes over from its parent beside the place.
enum class Inherits : std::uint8_t { All, Nothing, Scale, RotationAndMirroring, Rotation };

// Bones that reach for another one: one turns to it, two bend like an arm.
struct Ik {
  int upper, lower;  // no lower one: -1
  int target;
  float reach;  // of the lower one
  float mix = 1;
  float bend = 1;  // anticlockwise; -1: clockwise
};

// Points that a picture is bent over, each held by one bone or by several.
struct MeshShape : RefCounted {
  struct Hold {
    Vec2 at;  // in the bone's space
    int bone;
    float weight;
  };
  struct Point {
    Vec2 within;      // the picture: 0,0 its upper left corner, 1,1 its lower right one
    size_t holdsEnd;  // its holds go from those of the point before up to here
  };
  std::vector<Hold> holds;
  std::vector<Point> points;
  std::vector<int> triangles;  // three points each
};

struct Mesh : RefCounted {
  Ref<const MeshShape> shape;
  Affine cut;           // from a point's `within` to the pixels of the picture's area
  Color color;          // tints it
  int bendsAs = -1;     // it follows the bends of this number
  int clipsUntil = -1;  // a slot: up to there nothing shows outside these triangles, which aren't drawn themselves
};

// How far holds are moved, from the given one on.
struct MeshBend {
  int mesh;
  size_t first;
  std::vector<Vec2> moved;
};

// Bones and their sequences. Figures of one build share them.
struct Motions : RefCounted {
  struct Bone {
    std::string name;
    int parent;  // one of the bones before; -1 for the first
    BonePose rest;
    Inherits inherits = Inherits::All;
  };
  std::vector<Bone> bones;
  std::vector<Ik> iks;                             // in their order
  std::vector<std::string> slotNames, imageNames;  // those that the sequences speak of
  ByText<Ref<const Sequence>> sequences;
  std::vector<MeshBend> bends;
  // Other orders to draw in: slots, and how many places up they move.
  using Order = std::vector<std::pair<int, int>>;
  std::vector<Order> orders;
  bool mirrored = false;  // the whole figure

  int findBone(std::string_view name) const;  // -1 when there is none
};

struct SkeletonData : RefCounted {
  struct Image {
    Ref<Picture> picture;
    Ref<const Mesh> mesh;  // none: the picture stands upright at its slot's corner
  };
  struct Slot {
    std::string name;
    int bone;
    Image image;
    Vec2 corner;  // lower left
    float opacity = 1;
    Color color{};
    Blend blend{};
  };
  Ref<const Motions> motions;
  std::vector<Slot> slots;
  std::vector<int> slotOf;    // by `slotNames`; -1 where this figure has no such slot
  std::vector<Image> images;  // by `imageNames`
  float left = 0, right = 0;  // how far it reaches at rest
  float mix = 0;              // seconds over which one sequence passes into the next
  bool looksLeft = false;     // as the artists' tool draws all; our own look to the right
  // Drawings that stand in for others know their sequences by other names: the first whose part is in the wanted name.
  struct StandIn {
    std::string_view part, sequence;
  };
  std::span<const StandIn> standIns;

  const Sequence* find(std::string_view sequence) const;
  float duration(std::string_view sequence) const;  // 0 when there is none of that name
};

// Places, angles and times: whatever a file says, numbers that can be reckoned with.
float figureNumber(const Json& value);
float floatAt(const Json& record, std::string_view key, float fallback = 0);

// `more` are sequences that go before those of the file.
Ref<Motions> readMotions(const Json& file, const Json& more = {});
using PictureNamer = std::function<Ref<Picture>(std::string_view image)>;
// What has no picture is left out.
Ref<SkeletonData> readSkeleton(Ref<const Motions> motions, const Json& slots, const PictureNamer& picture);
