/*
 * Reads the game's own form of figure files in two steps. readMotions() takes the bones and then
 * the sequences, whose curves refer to slots and images by numbers in lists of names that grow
 * while reading. readSkeleton() comes second: it hangs pictures on those bones and resolves the
 * collected names for one figure, so several figures can share the same motions. Curve::at() and
 * SkeletonData::find() are what playing a sequence asks for later.
 */
#include "engine/skeleton_data.h"

#include <algorithm>

#include "engine/skeleton_mesh.h"

float figureNumber(const Json& value) { return float(std::clamp(numberOf(value), -1e6, 1e6)); }
float floatAt(const Json& record, std::string_view key, float fallback) {
  const Json& value = at(record, key);
  return value.is_null() ? fallback : figureNumber(value);
}

namespace {
Ease easeOf(std::string_view name) {
  if (name == "step") return nullptr;
  if (name == "in") return easeIn;
  if (name == "out") return easeOut;
  if (name == "inout") return easeInOut;
  if (name == "back") return easeBack;
  return linear;
}

// New names go to the end, so numbers given out before stay valid. Curves keep these numbers in
// place of the names.
int indexIn(std::vector<std::string>& names, std::string_view name) {
  const auto found = std::ranges::find(names, name);
  if (found != names.end()) return int(found - names.begin());
  names.emplace_back(name);
  return int(names.size()) - 1;
}

class SequenceReader {
 public:
  explicit SequenceReader(Motions& motions) : motions_(motions) {}

  void readAll(const Json& list) {
    // The first sequence of a name stays, which is why readMotions() reads `more` ahead of the
    // file's own.
    for (const auto& [name, sequence] : recordOf(list)) motions_.sequences.try_emplace(name, read(name, sequence));
  }

 private:
  Ref<const Sequence> read(std::string_view name, const Json& file) {
    auto sequence = make<Sequence>(name);
    sequence->length = floatAt(file, "length");
    for (const auto& [name, keys] : recordOf(at(file, "keys"))) addCurve(*sequence, name, listOf(keys));
    for (const Json& event : listOf(at(file, "events")))
      if (const auto& pair = listOf(event); pair.size() == 2)
        sequence->events.push_back({float(numberOf(pair[0])), textOf(pair[1])});
    // Events at the same time keep the order of the file.
    std::ranges::stable_sort(sequence->events, {}, &Sequence::Event::time);
    return sequence;
  }

  void addCurve(Sequence& sequence, std::string_view name, const json::array& keys) {
    // The dot belongs to the ending: without it "arm.sx" would also pass for x.
    static const std::pair<std::string_view, Curve::Channel> channels[] = {
        {".x", Curve::X},        {".y", Curve::Y},       {".rotate", Curve::Rotate},
        {".sx", Curve::ScaleX},  {".sy", Curve::ScaleY}, {".opacity", Curve::Opacity},
        {".image", Curve::Image}};
    const auto channel =
        std::ranges::find_if(channels, [&](const auto& candidate) { return name.ends_with(candidate.first); });
    // A curve without keys must not get through, as Curve::at() reads the first key unasked.
    if (channel == std::end(channels) || keys.empty()) return;
    const std::string_view target = name.substr(0, name.size() - channel->first.size());
    // This rests on the slots' channels standing last in Curve::Channel, from Opacity on.
    const bool ofSlot = channel->second >= Curve::Opacity;
    // A slot's name is entered even if no figure has it, and readSkeleton() settles that later; an
    // unknown bone gives -1.
    Curve curve{ofSlot ? indexIn(motions_.slotNames, target) : motions_.findBone(target), channel->second, {}};
    if (curve.target < 0) return;  // sequences are made for every build: not each has all the bones
    for (const Json& key : keys) curve.keys.push_back(readKey(listOf(key), curve.channel));
    sequence.curves.push_back(std::move(curve));
  }

  Curve::Key readKey(const json::array& key, Curve::Channel channel) {
    if (key.size() < 2) return {0, 0, linear};
    const float time = float(numberOf(key[0]));
    // There is nothing between two image numbers, so no easing: the picture changes at the key.
    if (channel == Curve::Image) return {time, float(indexIn(motions_.imageNames, textOf(key[1]))), nullptr};
    const float value = float(numberOf(key[1]));
    return {time, channel == Curve::Y ? -value : value, easeOf(key.size() > 2 ? textOf(key[2]) : "")};
  }

  Motions& motions_;
};
}  // namespace

float Curve::at(float time) const {
  // `next` is the first key later than `time`, so the keys must be in order of time. Before the
  // first key its value holds, after the last one that of the last. Between 10 at 0 s and 20 at 2
  // s, a linear ease gives 12.5 at 0.5 s. The divisor can't be 0, since `next` is later than
  // `time` and `last` isn't.
  const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
  if (next == keys.begin()) return next->value;
  const Key& last = next[-1];
  if (next == keys.end() || !next->ease) return last.value;
  return last.value + (next->value - last.value) * next->ease((time - last.time) / (next->time - last.time));
}

int Motions::findBone(std::string_view name) const {
  const auto found = std::ranges::find(bones, name, &Bone::name);
  return found == bones.end() ? -1 : int(found - bones.begin());
}

const Sequence* SkeletonData::find(std::string_view sequence) const {
  if (const auto found = motions->sequences.find(sequence); found != motions->sequences.end())
    return found->second.get();
  for (const auto& [part, other] : standIns)
    if (sequence.find(part) != sequence.npos) {
      const auto found = motions->sequences.find(other);
      // The first part that fits decides: if its sequence is missing, the later ones aren't tried.
      return found == motions->sequences.end() ? nullptr : found->second.get();
    }
  return nullptr;
}

float SkeletonData::duration(std::string_view name) const {
  const Sequence* sequence = find(name);
  return sequence ? sequence->length : 0;
}

Ref<Motions> readMotions(const Json& file, const Json& more) {
  auto motions = make<Motions>();
  // The parent is looked up among the bones read so far, so its number is lower than the bone's
  // own, as placing them in one pass needs. A parent that comes later or is unknown gives -1.
  for (const Json& bone : listOf(at(file, "bones")))
    motions->bones.push_back({textOf(at(bone, "name")),
                              motions->findBone(textOf(at(bone, "parent"))),
                              {.position = {floatAt(bone, "x"), -floatAt(bone, "y")}}});
  // There is at least one bone, as slots with an unknown bone hang on number 0.
  if (motions->bones.empty()) motions->bones.push_back({"root", -1, {}});
  SequenceReader reader(*motions);
  reader.readAll(more);
  reader.readAll(at(file, "sequences"));
  return motions;
}

Ref<SkeletonData> readSkeleton(Ref<const Motions> motions, const Json& slots, const PictureNamer& picture) {
  auto data = make<SkeletonData>();
  for (const Json& slot : listOf(slots)) {
    const std::string image = textOf(at(slot, "image"));
    Ref<Picture> shown = picture(image);
    // From here on a slot's number may differ from its place in the file, so slotOf is filled by
    // name once all slots are in.
    if (!shown) continue;
    // The file gives the upper left corner with y downwards: at y 10, a picture 40 high has its
    // lower edge at -50.
    const Vec2 corner{floatAt(slot, "x"), -floatAt(slot, "y") - shown->size.h};
    data->slots.push_back({textOf(at(slot, "name")),
                           std::max(0, motions->findBone(textOf(at(slot, "bone")))),
                           {std::move(shown), nullptr},
                           corner,
                           std::min(floatAt(slot, "opacity", 1), 1.f)});
  }
  for (const std::string& name : motions->slotNames) {
    const auto found = std::ranges::find(data->slots, name, &SkeletonData::Slot::name);
    data->slotOf.push_back(found == data->slots.end() ? -1 : int(found - data->slots.begin()));
  }
  // An image without a picture keeps its entry, or the numbers in the curves would point to the
  // wrong ones.
  for (const std::string& image : motions->imageNames) data->images.push_back({picture(image), nullptr});
  // The loops above still read `motions`, and widthAtRest() below needs it in `data`, so it moves
  // just here.
  data->motions = std::move(motions);
  std::tie(data->left, data->right) = widthAtRest(*data);
  return data;
}
