/*
 * Turns a pose into one affine place for each bone. All bones are placed first, parents before
 * children; then each Ik with a share above 0 changes rotations in a copy of the pose and places
 * the bones again from its upper one on, so that a later Ik sees what an earlier one did.
 * Mirroring comes last, over the finished places. Angles are degrees clockwise while y runs
 * upwards, hence the minus signs.
 */
#include "engine/skeleton_bones.h"

#include <algorithm>
#include <numbers>

namespace {
constexpr float kDegrees = 180 / std::numbers::pi_v<float>;

float angleOf(Vec2 way) { return -std::atan2(way.y, way.x) * kDegrees; }
Vec2 towards(float angle) { return {std::cos(angle / kDegrees), -std::sin(angle / kDegrees)}; }
Vec2 originOf(const Affine& place) { return {place.tx, place.ty}; }

Affine placeOf(const BonePose& bone) {
  const auto& [position, rotation, scale, shear] = bone;
  const Vec2 x = towards(rotation + shear.x);
  const Vec2 y = shear.x == shear.y ? x : towards(rotation + shear.y);
  // The y axis stands a quarter turn anticlockwise from its angle: at rotation 90 without shear, x
  // points to 0,-1 and y to 1,0.
  return {x.x * scale.x, x.y * scale.x, -y.y * scale.y, y.x * scale.y, position.x, position.y};
}

// What a bone's own axes stand on.
Affine groundOf(const Affine& parent, Inherits how) {
  const auto& [a, b, c, d, tx, ty] = parent;
  // The lower limit keeps the divisions below finite when a parent is scaled to 0.
  const float width = std::max(std::hypot(a, b), 1e-6f), height = std::max(std::hypot(c, d), 1e-6f);
  switch (how) {
    case Inherits::All:
      return parent;
    case Inherits::Nothing:
      return {};
    case Inherits::Scale:
      return {width, 0, 0, height};
    case Inherits::RotationAndMirroring:
      return {a / width, b / width, c / height, d / height};
    case Inherits::Rotation:
      // The y axis is made from the x axis, so a flip is lost: a parent of 1,0,0,-1 gives 1,0,0,1.
      return {a / width, b / width, -b / width, a / width};
  }
  return parent;
}

class Bones {
 public:
  Bones(const Motions& motions, std::vector<Affine>& places) : motions_(motions), places_(places) {
    places_.resize(motions.bones.size());
  }

  void place(const std::vector<BonePose>& bones, size_t first = 0) {
    // A parent has a lower number than its children, so its place is ready here. Starting at
    // `first` needs the places before it to be up to date.
    for (size_t i = first; i < places_.size(); ++i) {
      const auto& [name, parent, rest, inherits] = motions_.bones[i];
      const Affine own = placeOf(bones[i]);
      if (parent < 0) {
        places_[i] = own;
        continue;
      }
      const Affine& under = places_[size_t(parent)];
      if (inherits == Inherits::All) {
        places_[i] = under * own;
        continue;
      }
      places_[i] = groundOf(under, inherits) * own;
      // The origin still goes through the whole parent, whatever the axes leave out.
      const Vec2 origin = under * bones[i].position;
      places_[i].tx = origin.x;
      places_[i].ty = origin.y;
    }
  }

  void reach(const Ik& ik, IkPose how, std::vector<BonePose>& bones) {
    const int parent = motions_.bones[size_t(ik.upper)].parent;
    const Affine ground = parent < 0 ? Affine() : places_[size_t(parent)];
    BonePose& upper = bones[size_t(ik.upper)];
    // The target is brought into the parent's space, because that is where the bone's position and
    // rotation are told.
    const Vec2 way = ground.inverse() * originOf(places_[size_t(ik.target)]) - upper.position;
    if (ik.lower < 0)
      turn(upper, angleOf(way) - upper.shear.x, how.mix);
    else
      bendTwo(upper, bones[size_t(ik.lower)], way, ik.reach, how);
    place(bones, size_t(ik.upper));
  }

 private:
  static void turn(BonePose& bone, float to, float share) {
    // From 170 to -170 the way is 20 degrees, not -340: with half a share the bone comes to stand
    // at 180.
    bone.rotation += std::remainder(to - bone.rotation, 360.f) * share;
  }

  // The triangle of both bones and the way to the target; out of reach they are stretched towards it.
  static void bendTwo(BonePose& upper, BonePose& lower, Vec2 way, float reach, IkPose how) {
    const Vec2 arm{lower.position.x * upper.scale.x, lower.position.y * upper.scale.y};
    const float first = arm.length(), second = reach * std::abs(upper.scale.x * lower.scale.x), whole = way.length();
    if (first * whole == 0) return;
    // The law of cosines gives the corner at the upper bone: lengths 3 and 5 with the target 4
    // away give cosine 0, a right angle. For a target too far or too near, the clamp makes it 0 or
    // 180 degrees.
    const float cosine = (first * first + whole * whole - second * second) / (2 * first * whole);
    const float corner = std::acos(std::clamp(cosine, -1.f, 1.f)) * kDegrees;
    const float along = angleOf(way) + corner * how.bend, turned = along - angleOf(arm);
    // The lower bone's rotation counts from the upper one, so the upper one's new angle is taken
    // off.
    turn(lower, angleOf(way - towards(along) * first) - turned, how.mix);
    turn(upper, turned, how.mix);
  }

  const Motions& motions_;
  std::vector<Affine>& places_;
};
}  // namespace

void placeBones(const Motions& motions, const std::vector<BonePose>& bones, const std::vector<IkPose>& iks,
                std::vector<Affine>& places) {
  Bones placed(motions, places);
  placed.place(bones);
  if (!iks.empty()) {
    std::vector<BonePose> reaching = bones;  // the pose itself stays: the next sequence may set out from it
    for (size_t i = 0; i < iks.size(); ++i)
      if (iks[i].mix > 0) placed.reach(motions.iks[i], iks[i], reaching);
  }
  // Multiplied from the left, this flips the figure about x = 0: a bone at 30,50 goes to -30,50.
  if (motions.mirrored)
    for (Affine& place : places) place = Affine{-1, 0, 0, 1} * place;
}

std::vector<Affine> placesAtRest(const Motions& motions) {
  std::vector<BonePose> bones;
  for (const Motions::Bone& bone : motions.bones) bones.push_back(bone.rest);
  std::vector<Affine> places;
  placeBones(motions, bones, {}, places);
  return places;
}
