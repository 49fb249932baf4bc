/*
 * Finds the drawing for a path and keeps it until nobody else holds it. `figureData` looks in its
 * store first, then `load` tries a file of that path, and after it the drawing that the rules
 * name, which is either another file or a hero put together from shared parts. Whatever a player
 * could not see counts as not found, so the search goes on. Faults are gathered along the way and
 * logged together for each figure.
 */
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

// Failed searches are kept too, as null, so a missing figure isn't looked for on each call.
ByText<Ref<const SkeletonData>> known;  // by the path asked for

// Where blows land and effects belong: the middle of the chest.
constexpr const char* kHitBone = "fxdummy_behit";

// Adds the bone at the end, which leaves the numbers of the others as they are. `motions` must not
// be null.
Ref<Motions> withHitBone(Ref<Motions> motions) {
  int body = -1;
  // There is no early exit: the last name that is found wins, so "torso" goes before "body", and
  // "body" before "base". With none of them the new bone hangs on the first one.
  for (const char* name : {"base", "body", "torso"})
    if (const int bone = motions->findBone(name); bone >= 0) body = bone;
  const int head = motions->findBone("head");
  // Half of the head's rest position stands for the chest. Without a head, it is the parent's own
  // origin.
  const Vec2 chest = head >= 0 ? motions->bones[size_t(head)].rest.position * 0.5f : Vec2();
  motions->bones.push_back({kHitBone, std::max(body, 0), {.position = chest}});
  return motions;
}

// Files name their pictures as they lie beside them, such as "../item/bomb.svg".
Ref<Picture> pictureIn(const std::filesystem::path& folder, std::string_view image) {
  // Resolves the dots before any lookup: "../item/bomb.svg" beside "effect/box/" becomes
  // "effect/item/bomb.svg", and is then asked for as "effect/item/bomb". A PNG is tried as a page
  // of its own first and falls back on the packed picture of that name.
  std::filesystem::path path = (folder / image).lexically_normal();
  if (path.extension() == ".png")
    if (auto own = pagePicture("res/" + path.string())) return own;
  return packedPicture(path.replace_extension().string());
}

// What is wrong in a figure's files is told in one line, however much it is.
using Faults = std::vector<std::string>;

void tell(const std::string& figure, const Faults& faults) {
  if (faults.empty()) return;
  constexpr size_t most = 5;
  std::string line = figure + ": " + faults.front();
  for (size_t i = 1; i < std::min(most, faults.size()); ++i) line += ", " + faults[i];
  // Seven faults show as five and "and 2 more".
  if (faults.size() > most) line += " and " + numText(int(faults.size() - most)) + " more";
  warnOnce(line);
}

// Sequences may also show no picture at all.
Ref<Picture> noted(Ref<Picture> found, std::string_view image, Faults& faults) {
  // A missing picture is only noted here. The slot stays empty and the rest of the figure is still
  // built.
  if (!found && !image.empty()) faults.push_back("no picture " + std::string(image));
  return found;
}

// Heroes share their builds: a body, and what it fights with.
class Heroes {
 public:
  // Gives null only when the body has no motions. Missing pictures leave a usable figure and a
  // line in the log.
  Ref<SkeletonData> figure(std::string_view unit) {
    const Json& hero = at(at(rig_, "heroes"), unit);
    const Ref<const Motions> motions = motionsOf(textOf(at(hero, "skeleton")), textOf(at(hero, "weapon")));
    if (!motions) return nullptr;
    Faults faults;
    auto data = readSkeleton(motions, at(hero, "slots"), [&](std::string_view image) {
      // The packer puts the shared edges beside each figure's own pictures.
      auto own = image.starts_with("edge/") ? pictureIn("heroes/" + std::string(unit) + "/", image) : nullptr;
      // The figure's own edge goes first, the shared picture second. `drawing` names the shared
      // path in both cases.
      auto limb = own ? own : pictureIn("heroes/", image);
      if (limb) limb->drawing = "res/heroes/" + std::string(image);
      return noted(std::move(limb), image, faults);
    });
    tell("heroes/" + std::string(unit), faults);
    data->mix = kFigureMix;
    return data;
  }

 private:
  // Reads a body with all its weapons at the first request. A weapon without sequences of its own
  // falls back on the bare body, which is null if its file can't be read.
  Ref<const Motions> motionsOf(const std::string& body, const std::string& weapon) {
    if (!motions_.contains(body)) readBody(body);
    const auto armed = motions_.find(body + "/" + weapon);
    return armed == motions_.end() ? motions_[body] : armed->second;
  }
  void readBody(const std::string& body) {
    const Json skeleton = readJson("res/heroes/skeletons/" + body + ".json");
    // The null is stored as well, so `contains` is true afterwards and a missing file is read only
    // once.
    motions_[body] = skeleton.is_null() ? nullptr : withHitBone(readMotions(skeleton));
    // Each weapon gets motions of its own, made from the same skeleton with that weapon's
    // sequences, and needs the added bone again.
    for (const auto& [weapon, sequences] : recordOf(at(skeleton, "weapons")))
      motions_[body + "/" + std::string(weapon)] = withHitBone(readMotions(skeleton, sequences));
  }

  const Json rig_ = readJson("res/heroes/rig.json");
  ByText<Ref<const Motions>> motions_;  // by BODY and BODY/WEAPON
};

// What the artists' tool has written: heroes look to the left there, and to the right here.
Ref<SkeletonData> fromExport(const std::string& path, const Json& file, Faults& faults) {
  // The pages are named relative to the figure's file, so they are looked up from its folder.
  const std::filesystem::path folder = std::filesystem::path(path).parent_path();
  const auto page = [&](std::string_view name, bool premultiplied) {
    return pagePicture("res/" + (folder / name).lexically_normal().string(), premultiplied);
  };
  // The atlas lies beside the figure under the same name. If it is missing, an empty text goes on
  // to the reader in its place.
  const std::string atlas = readResource("res/" + path + ".atlas").value_or("");
  return readExport(file, readRegions(atlas, page), isHeroPath(path), faults);
}

Ref<SkeletonData> fromOwnForm(const std::string& path, const Json& file, Faults& faults) {
  // Keeps the slash at the end: "effect/box/box" gives "effect/box/". Without any slash, `rfind`
  // plus one wraps round to 0 and the folder is empty.
  const std::string folder = path.substr(0, path.rfind('/') + 1);
  return readSkeleton(readMotions(file), at(file, "slots"),
                      [&](std::string_view image) { return noted(pictureIn(folder, image), image, faults); });
}

// Why nobody would see it. Effects may be bones alone, which move something else.
std::string_view whyUnseen(const SkeletonData& figure, bool isHero, bool isWhole) {
  const auto hasPicture = [](const SkeletonData::Image& image) { return bool(image.picture); };
  // The order of the checks decides which reason is told. An empty answer means that the figure
  // can be used.
  if (figure.motions->sequences.empty()) return "no sequence";
  if (isHero && !figure.find("idle")) return "no idle";
  const bool isSeen = std::ranges::any_of(figure.slots, hasPicture, &SkeletonData::Slot::image) ||
                      std::ranges::any_of(figure.images, hasPicture);
  // An effect without pictures passes only if reading it brought no faults, as otherwise the
  // pictures may just be missing. A hero without pictures never passes.
  return isSeen || (!isHero && isWhole) ? "" : "nothing to see";
}

Ref<SkeletonData> readFigure(const std::string& path, const Json& file) {
  // A missing file is no fault and stays out of the log, since `load` has other places to try.
  if (file.is_null()) return nullptr;
  Faults faults;
  auto data = isExported(file) ? fromExport(path, file, faults) : fromOwnForm(path, file, faults);
  const std::string_view unseen = data ? whyUnseen(*data, isHeroPath(path), faults.empty()) : "it can't be read";
  if (!unseen.empty()) {
    // The reason for turning a figure down goes to the front, because `tell` shows only the first
    // five faults.
    faults.emplace(faults.begin(), unseen);
    data = nullptr;
  }
  tell("res/" + path + ".json", faults);
  return data;
}

Ref<SkeletonData> fromFile(const std::string& path) {
  const std::string file = "res/" + path + ".json";
  // `readJson` comes first here; the second attempt is made only if `givenPath` knows a file for
  // this path. Without one, it would just read the same file again.
  if (auto data = readFigure(path, readJson(file))) return data;
  // One of the player's own may lie over one of ours.
  const auto ours = givenPath(file).empty() ? std::nullopt : parseJson(readFile(ownPath(file)).value_or(""));
  return ours ? readFigure(path, *ours) : nullptr;
}

Ref<SkeletonData> drawn(const std::string& name) {
  if (!name.starts_with("heroes/")) return fromFile(name);
  // Built when the first hero is drawn and kept to the end of the run, with the motions of every
  // body read so far. `releaseUnusedFigures` doesn't touch them.
  static Heroes heroes;
  // Skips the seven characters of "heroes/", which leaves the name of the unit.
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
  // With and without the ending, a path shares one entry and is loaded once.
  if (path.ends_with(".json")) path.remove_suffix(5);
  const auto found = known.find(path);
  return found != known.end() ? found->second : known.emplace(path, load(std::string(path))).first->second;
}

void releaseUnusedFigures() {
  // A count of 1 means that only this store still holds the figure. Nulls go too, so a figure that
  // was missing is looked for again at the next request.
  std::erase_if(known, [](const auto& entry) { return !entry.second || entry.second->refCount() == 1; });
}
