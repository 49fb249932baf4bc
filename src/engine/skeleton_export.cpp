/*
 * Turns an exported figure file and the regions of its atlas into the same SkeletonData that the
 * game's own files give. readExport() turns away what is too large or of another version;
 * ExportReader then goes through bones, slots, skins, Iks and sequences in that order, since each
 * step looks up by name what earlier ones have numbered. What can't be resolved is left out, and
 * pictures that are lacking are noted in the caller's list, so a damaged file can still give a
 * figure.
 */
#include "engine/skeleton_export.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <tuple>

#include "engine/lists.h"
#include "engine/skeleton_bones.h"
#include "engine/skeleton_keys.h"
#include "engine/skeleton_mesh.h"
#include "engine/skeleton_shapes.h"

namespace {
constexpr const char* kDefaultSkin = "default";

bool boolAt(const Json& record, std::string_view key) {  // true where it isn't told
  const bool* const value = at(record, key).if_bool();
  return !value || *value;
}
// The fallback stands in for a missing value only; an empty text in the file counts as told.
std::string textAt(const Json& record, std::string_view key, std::string fallback = {}) {
  const Json& value = at(record, key);
  return value.is_null() ? std::move(fallback) : textOf(value);
}

// RRGGBBAA
Color colorAt(const Json& record) {
  const std::string text = textAt(record, "color");
  // Opaque white, which stays when the text isn't 8 digits long. "ff8000cc" gives red 255, green
  // 128, blue 0 and opacity 204.
  std::uint32_t hex = 0xffffffff;
  if (text.size() == 8) std::from_chars(text.data(), text.data() + 8, hex, 16);
  return {std::uint8_t(hex >> 24), std::uint8_t(hex >> 16), std::uint8_t(hex >> 8), std::uint8_t(hex)};
}

Blend blendOf(std::string_view name) {
  return name == "additive"   ? Blend::Add
         : name == "multiply" ? Blend::Multiply
         : name == "screen"   ? Blend::Screen
                              : Blend::Cover;
}

// "normal", a missing name and an unknown one all take over everything.
Inherits inheritsOf(std::string_view transform) {
  return transform == "onlyTranslation"          ? Inherits::Nothing
         : transform == "noRotationOrReflection" ? Inherits::Scale
         : transform == "noScale"                ? Inherits::RotationAndMirroring
         : transform == "noScaleOrReflection"    ? Inherits::Rotation
                                                 : Inherits::All;
}

class ExportReader {
 public:
  ExportReader(const Json& file, const ByText<Region>& regions, std::vector<std::string>& faults)
      : file_(file), regions_(regions), faults_(faults) {}

  // To be called once for each reader, as the result is built up in its fields. The order matters:
  // attachments need slots and bones, the slots' rest needs images, and curves need the numbers of
  // everything before them.
  Ref<SkeletonData> read(bool mirrored) {
    motions_->mirrored = mirrored;
    data_->looksLeft = !mirrored;
    for (const Json& bone : listOf(at(file_, "bones"))) addBone(bone);
    // Slots whose bone isn't found hang on number 0, so that one must exist.
    if (motions_->bones.empty()) motions_->bones.push_back({"root", -1, {}});
    for (const Json& slot : listOf(at(file_, "slots"))) addSlot(slot);
    readSkins();
    showRest();
    readIks();
    // This must be the first order, as addOrders() gives 0 for a key that moves nothing.
    motions_->orders.emplace_back();  // as the slots stand
    for (const auto& [name, animation] : recordOf(at(file_, "animations"))) addSequence(name, animation);
    data_->motions = motions_;
    std::tie(data_->left, data_->right) = widthAtRest(*data_);
    return data_;
  }

 private:
  using Name = std::tuple<std::string, std::string, std::string>;  // skin, slot, and the name there
  // What a skin puts into a slot. `file` points into the Json that is being read, which has to
  // outlive the reader. `number` identifies the attachment for shared shapes and for bends, in
  // whatever skin it is; `image` stays 0 for what isn't drawn or couldn't be read.
  struct Attachment {
    const Json* file;
    int number;     // in the order of all
    int image = 0;  // of the figure's; 0: nothing
  };

  // ---- What it is made of
  void addBone(const Json& bone) {
    // The file turns anticlockwise, bones here clockwise, so rotation and shear change sign: 30
    // becomes -30. Positions don't, as y runs upwards in both. The parent is looked up among the
    // bones before this one.
    motions_->bones.push_back({textAt(bone, "name"),
                               motions_->findBone(textAt(bone, "parent")),
                               {{floatAt(bone, "x"), floatAt(bone, "y")},
                                -floatAt(bone, "rotation"),
                                {floatAt(bone, "scaleX", 1), floatAt(bone, "scaleY", 1)},
                                {-floatAt(bone, "shearX"), -floatAt(bone, "shearY")}},
                               inheritsOf(textAt(bone, "transform"))});
  }

  void addSlot(const Json& slot) {
    const Color color = colorAt(slot);
    // All slots are kept, even empty ones, so a slot has the same number in the file, in the
    // figure and in slotOf. showRest() and addSlotCurves() count on that when they go back to the
    // file's list.
    data_->slotOf.push_back(int(data_->slots.size()));
    data_->slots.push_back({textAt(slot, "name"),
                            std::max(0, motions_->findBone(textAt(slot, "bone"))),
                            {},
                            {},
                            float(color.a) / 255,
                            {color.r, color.g, color.b},
                            blendOf(textAt(slot, "blend"))});
  }

  int findSlot(std::string_view name) const {
    const auto* const slot = findIn(data_->slots, name, &SkeletonData::Slot::name);
    return slot ? int(slot - data_->slots.data()) : -1;
  }

  void readSkins() {
    // Skins come either as a list of records with a name and attachments, or as one record by skin
    // name; both end in noteSkin(). All of them are noted before the first image is made, as a
    // linked mesh may have its parent in another skin.
    const Json& skins = at(file_, "skins");
    for (const Json& skin : listOf(skins)) noteSkin(textAt(skin, "name"), at(skin, "attachments"));
    for (const auto& [name, slots] : recordOf(skins)) noteSkin(name, slots);
    data_->images.emplace_back();  // nothing
    // Only the default skin is shown. The attachments of other skins get no image, but can lend
    // their shape to linked meshes.
    for (auto& [name, attachment] : attachments_)
      if (std::get<0>(name) == kDefaultSkin) addImage(name, attachment);
  }

  void noteSkin(const std::string& skin, const Json& slots) {
    for (const auto& [slot, attachments] : recordOf(slots))
      for (const auto& [name, file] : recordOf(attachments))
        attachments_.try_emplace(Name(skin, slot, name), Attachment{&file, int(attachments_.size())});
  }

  // Makes an image from an attachment and stores its number there. Each early return leaves that
  // number at 0, so the slot shows nothing whenever the attachment is asked for.
  void addImage(const Name& name, Attachment& attachment) {
    const auto& [skin, slotName, key] = name;
    const Json& file = *attachment.file;
    const std::string type = textAt(file, "type", "region");
    const int slot = findSlot(slotName);
    if (slot < 0) return;
    auto mesh = make<Mesh>();
    // linkedShape() may replace this with the parent's number.
    mesh->bendsAs = attachment.number;
    mesh->color = colorAt(file);
    Ref<Picture> picture;
    if (type == "clipping") {
      mesh->shape = readOutline(file, boneOf(slot));
      if (!mesh->shape) return;
      mesh->clipsUntil = findSlot(textAt(file, "end"));
      // When the end isn't found, the clipping goes on to the last slot.
      if (mesh->clipsUntil < 0) mesh->clipsUntil = int(data_->slots.size()) - 1;
    } else if (type == "region" || type == "mesh" || type == "linkedmesh") {
      // The path goes before the name, and the name before the key in the skin: "hand" with the
      // name "arm/hand" and no path looks for the region "arm/hand".
      const std::string wanted = textAt(file, "path", textAt(file, "name", key));
      const auto region = regions_.find(wanted);
      if (region == regions_.end()) return note("no picture " + wanted);
      if (!region->second.picture) return note(region->second.fault);
      picture = region->second.picture;
      mesh->cut = cutOf(region->second);
      // A region gets its own shape; a mesh reads its shape or shares one. Each can come back as
      // nothing, which ends in the note below.
      mesh->shape = type == "region" ? readRegion(file, region->second, boneOf(slot))
                    : type == "mesh" ? shapeOf(attachment, slot)
                                     : linkedShape(file, slot, slotName, *mesh);
      if (!mesh->shape) return note("broken mesh " + key);
    } else {
      return;  // nothing to draw
    }
    // The count before the entry goes in is its number. It is at least 1, since readSkins() put
    // the empty image first.
    attachment.image = int(data_->images.size());
    data_->images.push_back({std::move(picture), std::move(mesh)});
  }

  void note(const std::string& fault) {
    // Many attachments may lack the same picture, but it is noted once.
    if (!contains(faults_, fault)) faults_.push_back(fault);
  }

  int boneOf(int slot) const { return data_->slots[size_t(slot)].bone; }

  // Meshes share the points of those that they are linked to.
  Ref<const MeshShape> shapeOf(const Attachment& attachment, int slot) {
    // The entry is made before the shape is read, so one that can't be read stays there as nothing
    // and isn't tried again by the meshes linked to it.
    const auto [known, isNew] = shapes_.try_emplace(attachment.number);
    if (isNew) known->second = readShape(*attachment.file, boneOf(slot), motions_->bones.size());
    return known->second;
  }

  Ref<const MeshShape> linkedShape(const Json& file, int slot, const std::string& slotName, Mesh& mesh) {
    // The parent is looked for in the same slot, so the slot's bone is the right one for the
    // shared shape too, whichever of them is read first.
    const auto parent = attachments_.find(Name(textAt(file, "skin", kDefaultSkin), slotName, textAt(file, "parent")));
    // The parent must be a mesh with points of its own; a link to another linked mesh isn't
    // followed.
    if (parent == attachments_.end() || textAt(*parent->second.file, "type") != "mesh") return nullptr;
    // Unless the file says no, the mesh moves with its parent's bends. Otherwise it keeps its own
    // number, and follows those told under its own name.
    if (boolAt(file, "deform")) mesh.bendsAs = parent->second.number;
    return shapeOf(parent->second, slot);
  }

  void showRest() {
    const json::array& slots = listOf(at(file_, "slots"));
    for (size_t i = 0; i < slots.size(); ++i) {
      const Json& name = at(slots[i], "attachment");
      // An unknown attachment gives image 0 and a note. One that is known but has no image isn't
      // noted here, as addImage() has dealt with it.
      data_->slots[i].image = data_->images[size_t(imageOf(int(i), name))];
      if (!name.is_null() && !attachments_.contains(Name(kDefaultSkin, data_->slots[i].name, textOf(name))))
        note("no " + textOf(name) + " in the skin " + kDefaultSkin);
    }
  }

  int imageOf(int slot, const Json& name) const {
    // Names in sequences are looked up here as well, and so in the default skin only.
    const auto found = attachments_.find(Name(kDefaultSkin, data_->slots[size_t(slot)].name, textOf(name)));
    return name.is_null() || found == attachments_.end() ? 0 : found->second.image;
  }

  // ---- Bones that reach for others
  void readIks() {
    std::vector<const Json*> list;
    for (const Json& ik : listOf(at(file_, "ik"))) list.push_back(&ik);
    // Pointers are sorted, not records. Where the order is equal or isn't told, which counts as 0,
    // the file's order stays, and that matters because a later Ik builds on the result of an
    // earlier one.
    std::ranges::stable_sort(list, {}, [](const Json* ik) { return floatAt(*ik, "order"); });
    // Lengths are measured between these places; mirroring is in both ends of a measurement and
    // cancels out.
    const std::vector<Affine> places = placesAtRest(*motions_);
    for (const Json* ik : list) {
      const json::array& bones = listOf(at(*ik, "bones"));
      if (bones.empty() || bones.size() > 2) continue;
      const int upper = motions_->findBone(textOf(bones[0])), target = motions_->findBone(textAt(*ik, "target"));
      const int lower = bones.size() == 2 ? motions_->findBone(textOf(bones[1])) : -1;
      if (upper < 0 || target < 0) continue;
      // The lower bone has to be a child of the upper one, as its position is taken as the arm
      // that the upper one turns.
      if (bones.size() == 2 && (lower < 0 || motions_->bones[size_t(lower)].parent != upper)) continue;
      motions_->iks.push_back({upper, lower, target, lower < 0 ? 0 : reachOf(lower, target, places),
                               floatAt(*ik, "mix", 1), boolAt(*ik, "bendPositive") ? 1.f : -1.f});
      // Names go in only together with their Ik, so that both lists have the same numbers even
      // after some were skipped.
      ikNames_.push_back(textAt(*ik, "name"));
    }
  }

  // A bone ends where the next one begins; the last one reaches, at rest, to its target.
  float reachOf(int bone, int target, const std::vector<Affine>& places) const {
    // The first bone that hangs on this one tells the length: at 30,40 it gives 50. The scale
    // isn't in it, and is multiplied in when the pose is made.
    if (const auto* const next = findIn(motions_->bones, bone, &Motions::Bone::parent))
      return next->rest.position.length();
    // The target is seen from the bone's own space, which takes the scale out here as well.
    const Affine &from = places[size_t(bone)], &to = places[size_t(target)];
    return (from.inverse() * Vec2{to.tx, to.ty}).length();
  }

  // ---- Sequences
  void addSequence(std::string_view name, const Json& file) {
    auto sequence = make<Sequence>(name);
    // The add functions below write to this sequence and stretch its length, so it must be set
    // before any of them is called. The file tells no length: it is the time of the latest key or
    // event.
    sequence_ = sequence.get();
    for (const auto& [bone, timelines] : recordOf(at(file, "bones")))
      if (const int index = motions_->findBone(bone); index >= 0) addBoneCurves(index, timelines);
    for (const auto& [slot, timelines] : recordOf(at(file, "slots")))
      if (const int index = findSlot(slot); index >= 0) addSlotCurves(index, timelines);
    for (const auto& [ik, keys] : recordOf(at(file, "ik"))) addIkCurves(ik, listOf(keys));
    addOrders(listOf(at(file, "drawOrder")));
    for (const auto& [skin, slots] : recordOf(at(file, "deform")))
      for (const auto& [slot, meshes] : recordOf(slots))
        for (const auto& [mesh, keys] : recordOf(meshes)) addBends(Name(skin, slot, mesh), listOf(keys));
    for (const Json& event : listOf(at(file, "events")))
      sequence->events.push_back({timeOf(event), textAt(event, "name")});
    std::ranges::stable_sort(sequence->events, {}, &Sequence::Event::time);
    // After the sorting the last event is the latest. A sequence must not end before it, even when
    // all curves do.
    if (!sequence->events.empty()) lasts(sequence->events.back().time);
    motions_->sequences.try_emplace(std::string(name), std::move(sequence));
  }

  void lasts(float time) { sequence_->length = std::max(sequence_->length, time); }

  // `valueOf` gets a key, and the value before it.
  void addCurve(Curve::Channel channel, int target, const json::array& list, float rest, const ValueOf& valueOf,
                Way way = Way::Swings) {
    // Without this, back() below would read from an empty list.
    if (list.empty()) return;
    std::vector<Curve::Key> keys = readKeys(list, rest, way, valueOf);
    // This comes before curves are dropped: a bone that is held still until 2 s makes the sequence
    // last 2 s.
    lasts(keys.back().time);
    // A curve that stays at rest would change nothing and only cost time. Bends are the exception:
    // their value is just a number, and the first one may equal `rest` and still move points.
    if (std::ranges::all_of(keys, [rest](const Curve::Key& key) { return key.value == rest; }) &&
        channel != Curve::Bend)
      return;  // nothing moves
    sequence_->curves.push_back({target, channel, std::move(keys)});
  }

  void addBoneCurves(int bone, const Json& timelines) {
    // The shorter way round.
    addCurve(Curve::Rotate, bone, listOf(at(timelines, "rotate")), 0, [](const Json& key, float before) {
      // The result may leave the range of a full turn. File angles of 170 and then -170 become
      // -170 and -190, so the bone goes on by 20 degrees and doesn't swing back by 340.
      return before + std::remainder(-floatAt(key, "angle") - before, 360.f);
    });
    // One timeline gives two curves, each dropped by itself when it rests. A coordinate that a key
    // leaves out counts as `rest`, so 1 for a scale and 0 for the others; `sign` turns the shear
    // as addBone() does.
    const auto add = [&](const char* name, Curve::Channel x, Curve::Channel y, float rest, float sign) {
      const json::array& keys = listOf(at(timelines, name));
      addCurve(x, bone, keys, rest, [=](const Json& key, float) { return sign * floatAt(key, "x", rest); });
      addCurve(y, bone, keys, rest, [=](const Json& key, float) { return sign * floatAt(key, "y", rest); });
    };
    add("translate", Curve::X, Curve::Y, 0, 1);
    add("scale", Curve::ScaleX, Curve::ScaleY, 1, 1);
    add("shear", Curve::ShearX, Curve::ShearY, 0, -1);
  }

  void addSlotCurves(int slot, const Json& timelines) {
    const SkeletonData::Slot& rest = data_->slots[size_t(slot)];
    const json::array& colors = listOf(at(timelines, "color"));
    // The colours are compared with the slot's own, so fading a slot out leaves one curve, that of
    // the opacity, when its tint stays the same. Colours run from 0 to 255 and the opacity from 0
    // to 1, as in the slot.
    const auto part = [&](Curve::Channel channel, std::uint8_t Color::*value) {
      addCurve(channel, slot, colors, float(rest.color.*value),
               [=](const Json& key, float) { return float(colorAt(key).*value); });
    };
    addCurve(Curve::Opacity, slot, colors, rest.opacity,
             [](const Json& key, float) { return float(colorAt(key).a) / 255; });
    part(Curve::Red, &Color::r);
    part(Curve::Green, &Color::g);
    part(Curve::Blue, &Color::b);
    // The slot has forgotten the number of its image, so the rest is looked up again from the
    // file, just as showRest() did.
    const json::array& slots = listOf(at(file_, "slots"));
    addCurve(
        Curve::Image, slot, listOf(at(timelines, "attachment")),
        float(imageOf(slot, at(slots[size_t(slot)], "attachment"))),
        [=, this](const Json& key, float) { return float(imageOf(slot, at(key, "name"))); }, Way::Steps);
  }

  void addIkCurves(std::string_view name, const json::array& keys) {
    // Iks that readIks() skipped have no name here, and their keys are ignored.
    const auto found = std::ranges::find(ikNames_, name);
    if (found == ikNames_.end()) return;
    const int index = int(found - ikNames_.begin());
    const Ik& rest = motions_->iks[size_t(index)];
    // The share of reaching passes smoothly from key to key; the side below jumps, as there is
    // nothing sensible between 1 and -1.
    addCurve(Curve::IkMix, index, keys, rest.mix, [](const Json& key, float) { return floatAt(key, "mix", 1); });
    addCurve(
        Curve::IkBend, index, keys, rest.bend,
        [](const Json& key, float) { return boolAt(key, "bendPositive") ? 1.f : -1.f; }, Way::Steps);
  }

  // Each key that moves slots adds an order to the figure's list, and the curve holds its number.
  // The curve belongs to no bone or slot, so its target is 0.
  void addOrders(const json::array& keys) {
    const auto number = [this](const Json& key, float) {
      Motions::Order order;
      for (const Json& move : listOf(at(key, "offsets")))
        if (const int slot = findSlot(textAt(move, "slot")); slot >= 0)
          order.emplace_back(slot, int(floatAt(move, "offset")));
      // No moves, or none for a known slot, means the order in which the slots stand.
      if (order.empty()) return 0.f;
      motions_->orders.push_back(std::move(order));
      return float(motions_->orders.size() - 1);
    };
    addCurve(Curve::Order, 0, keys, 0, number, Way::Steps);
  }

  // Adds the bends of one mesh in this sequence with numbers in a row, because a value between two
  // numbers blends these two bends. An interruption by another mesh's bend would blend the wrong
  // ones.
  void addBends(const Name& name, const json::array& keys) {
    const auto found = attachments_.find(name);
    if (found == attachments_.end() || keys.empty()) return;
    const int mesh = found->second.number;
    const float rest = float(motions_->bends.size());
    // When the first key comes later than the start, an unmoved bend takes the number `rest`. With
    // 4 bends there already it becomes 4 and the first key 5, and halfway to that key 4.5 moves
    // the points by half. With a key at the start, that key's own bend has the number `rest`.
    if (timeOf(keys[0]) > 0) motions_->bends.push_back({mesh, 0, {}});
    const auto number = [&](const Json& key, float) {
      // The offset counts single numbers, x and y in turn, while MeshBend::first counts holds,
      // hence the halving further down. A negative one counts as 0.
      const size_t first = size_t(std::max(0.f, floatAt(key, "offset")));
      // An odd number begins with the second one of a pair.
      std::vector<Vec2> moved;
      const json::array& numbers = listOf(at(key, "vertices"));
      for (size_t i = 0; i < numbers.size(); ++i) {
        // With offset 3 the numbers 5, 7, 9 go to places 1, 2 and 3: the first pair is 0,5, the
        // second 7,9, and the bend begins at hold 1.
        const size_t place = i + first % 2;
        if (place / 2 == moved.size()) moved.emplace_back();
        (place % 2 ? moved.back().y : moved.back().x) = figureNumber(numbers[i]);
      }
      motions_->bends.push_back({mesh, first / 2, std::move(moved)});
      return float(motions_->bends.size() - 1);
    };
    addCurve(Curve::Bend, 0, keys, rest, number, Way::Between);
  }

  const Json& file_;
  const ByText<Region>& regions_;
  Ref<Motions> motions_ = make<Motions>();
  Ref<SkeletonData> data_ = make<SkeletonData>();
  // Sorted by skin, slot and name, so images are numbered in that order and not in the file's.
  std::map<Name, Attachment> attachments_;
  // By the number of the attachment that has the points; nothing where they couldn't be read.
  std::map<int, Ref<const MeshShape>> shapes_;
  std::vector<std::string> ikNames_;
  // Set by addSequence() and of use only while that runs.
  Sequence* sequence_ = nullptr;
  std::vector<std::string>& faults_;
};
}  // namespace

// The game's own files have "sequences" in place of "animations", so one of these records is
// enough to tell the two forms apart.
bool isExported(const Json& file) { return at(file, "skeleton").is_object() || at(file, "animations").is_object(); }

// Gives nothing when the file as a whole is turned away, with the reason in `faults`. Notes can
// also come along with a figure, so the list being filled doesn't mean that there is none.
Ref<SkeletonData> readExport(const Json& file, const ByText<Region>& regions, bool mirrored,
                             std::vector<std::string>& faults) {
  constexpr size_t most = 5000;  // what is more isn't a figure, and would hold up the game
  if (listOf(at(file, "bones")).size() > most || listOf(at(file, "slots")).size() > most) {
    faults.push_back("too many bones or slots");
    return nullptr;
  }
  // A file that tells no version is read as well; "3.8" passes and "4.0" doesn't.
  const std::string version = textAt(at(file, "skeleton"), "spine");
  if (!version.empty() && !version.starts_with("3.")) {
    faults.push_back("version " + version + " in place of 3");
    return nullptr;
  }
  return ExportReader(file, regions, faults).read(mirrored);
}
