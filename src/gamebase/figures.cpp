#include "gamebase/figures.h"

#include <filesystem>

#include "engine/atlas.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/pictures.h"
#include "engine/skeleton_export.h"
#include "gamebase/art_rules.h"

namespace {
constexpr float kFigureMix = 0.125f;

ByText<Ref<const SkeletonData>> known;  // by the path asked for

// Where blows land and effects belong: the middle of the chest.
constexpr const char* kHitBone = "fxdummy_behit";

Ref<Motions> withHitBone(Ref<Motions> motions) {
  int body = -1;
  for (const char* name : {"base", "body", "torso"})
    if (const int bone = motions->findBone(name); bone >= 0) body = bone;
  const int head = motions->findBone("head");
  const Vec2 chest = head >= 0 ? motions->bones[size_t(head)].rest.position * 0.5f : Vec2();
  motions->bones.push_back({kHitBone, std::max(body, 0), {.position = chest}});
  return motions;
}

// Files name their pictures as they lie beside them, such as "../item/bomb.svg".
Ref<Picture> pictureIn(const std::filesystem::path& folder, std::string_view image) {
  std::filesystem::path path = (folder / image).lexically_normal();
  if (path.extension() == ".png")
    if (auto own = pagePicture("res/" + path.string())) return own;
  return packedPicture(path.replace_extension().string());
}

// Heroes share their builds: a body, and what it fights with.
class Heroes {
 public:
  Ref<SkeletonData> figure(std::string_view unit) {
    const Json& hero = at(at(rig_, "heroes"), unit);
    const Ref<const Motions> motions = motionsOf(textOf(at(hero, "skeleton")), textOf(at(hero, "weapon")));
    if (!motions) return nullptr;
    auto data = readSkeleton(motions, at(hero, "slots"), [&](std::string_view image) {
      // The packer puts the shared edges beside each figure's own pictures.
      auto own = image.starts_with("edge/") ? pictureIn("heroes/" + std::string(unit) + "/", image) : nullptr;
      auto limb = own ? own : pictureIn("heroes/", image);
      if (limb) limb->drawing = "res/heroes/" + std::string(image);
      return limb;
    });
    data->mix = kFigureMix;
    return data;
  }

 private:
  Ref<const Motions> motionsOf(const std::string& body, const std::string& weapon) {
    if (!motions_.contains(body)) readBody(body);
    const auto armed = motions_.find(body + "/" + weapon);
    return armed == motions_.end() ? motions_[body] : armed->second;
  }
  void readBody(const std::string& body) {
    const Json skeleton = readJson("res/heroes/skeletons/" + body + ".json");
    motions_[body] = skeleton.is_null() ? nullptr : withHitBone(readMotions(skeleton));
    for (const auto& [weapon, sequences] : recordOf(at(skeleton, "weapons")))
      motions_[body + "/" + std::string(weapon)] = withHitBone(readMotions(skeleton, sequences));
  }

  const Json rig_ = readJson("res/heroes/rig.json");
  ByText<Ref<const Motions>> motions_;  // by BODY and BODY/WEAPON
};

// What the artists' tool has written: heroes look to the left there, and to the right here.
Ref<SkeletonData> fromExport(const std::string& path, const Json& file) {
  const std::filesystem::path folder = std::filesystem::path(path).parent_path();
  const auto page = [&](std::string_view name, bool premultiplied) {
    return pagePicture("res/" + (folder / name).lexically_normal().string(), premultiplied);
  };
  const std::string atlas = readResource("res/" + path + ".atlas").value_or("");
  return readExport(file, readRegions(atlas, page), isHeroPath(path));
}

Ref<SkeletonData> fromFile(const std::string& path) {
  const Json file = readJson("res/" + path + ".json");
  if (file.is_null()) return nullptr;
  const std::string folder = path.substr(0, path.rfind('/') + 1);
  auto data = isExported(file) ? fromExport(path, file)
                               : readSkeleton(readMotions(file), at(file, "slots"),
                                              [&](std::string_view image) { return pictureIn(folder, image); });
  if (data && !data->motions->sequences.empty()) return data;
  warnOnce("nothing to show in res/" + path + ".json");
  return nullptr;
}

Ref<SkeletonData> drawn(const std::string& name) {
  if (!name.starts_with("heroes/")) return fromFile(name);
  static Heroes heroes;
  return heroes.figure(std::string_view(name).substr(7));
}

Ref<SkeletonData> load(const std::string& path) {
  if (auto own = fromFile(path)) return own;
  const FigureRule rule = figureRule(path);
  auto data = rule.drawing.empty() ? nullptr : drawn(rule.drawing);
  if (!data)
    warnOnce("no figure " + path);
  else
    data->standIns = rule.sequences;
  return data;
}
}  // namespace

Ref<const SkeletonData> figureData(std::string_view path) {
  if (path.ends_with(".json")) path.remove_suffix(5);
  const auto found = known.find(path);
  return found != known.end() ? found->second : known.emplace(path, load(std::string(path))).first->second;
}

void releaseUnusedFigures() {
  std::erase_if(known, [](const auto& entry) { return !entry.second || entry.second->refCount() == 1; });
}
