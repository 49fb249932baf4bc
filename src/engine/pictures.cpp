/*
 * Finds pictures by path, keeps them, and makes gray and sharp twins on request. picture looks in
 * the cache and otherwise goes through find, which tries a file, a packed drawing, the client's
 * rules and at last the neutral card. The twins hang on their picture, and `twinned` records when
 * they were last asked for. That record holds a reference, so twins have to be released before
 * their picture can count as unused.
 */
#include "engine/pictures.h"

#include <SDL_image.h>

#include <limits>
#include <unordered_map>
#include <utility>

#include "engine/atlas.h"
#include "engine/canvas.h"
#include "engine/clock.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/strings.h"

namespace {
constexpr double kUnseen = 30;  // seconds after which a twin may go
ByText<Ref<Picture>> shown;     // by the path asked for

// Pictures with twins, which take memory of their own, and when these were last shown.
struct Twinned {
  // Keeps the picture alive, so the pointer that serves as key stays valid as long as the entry.
  Ref<const Picture> picture;
  double shownAt = 0;
};
std::unordered_map<const Picture*, Twinned> twinned;

void noteTwinShown(const Picture& picture) {
  Twinned& known = twinned[&picture];
  if (!known.picture) known.picture = &picture;
  known.shownAt = getGlobalTime();
}

void releaseTwins(double shownBefore) {
  std::erase_if(twinned, [=](const auto& entry) {
    const auto& [picture, shownAt] = entry.second;
    if (shownAt >= shownBefore) return false;
    // Clearing both lets go of the twins; erasing the entry then drops the reference to the
    // picture itself.
    picture->gray = picture->sharp = nullptr;
    return true;
  });
}

// A file of its own. Its pixels can be lost, and are then read again.
class FileTexture : public Texture {
 public:
  // The size is read off the surface before the pixels are handed on, and it stays the same when
  // the file is read again.
  FileTexture(std::string file, SDL_Surface* pixels)
      : Texture(Size{float(pixels->w), float(pixels->h)}), file_(std::move(file)), pixels_(make<Texture>(pixels)) {}

  SDL_Texture* handle() const override {
    // Reads the file again only when there is a renderer and the size fits. If reading fails, the
    // old texture stays and answers for itself.
    if (!pixels_->isLoaded() && canvasRenderer() && fitsGraphics(size()))
      if (SDL_Surface* const pixels = readPixels(file_)) pixels_ = make<Texture>(pixels);
    return pixels_->handle();
  }
  bool isDrawing() const { return file_.ends_with(".svg"); }

 private:
  const std::string file_;
  mutable Ref<Texture> pixels_;
};

Ref<Picture> whole(Ref<Texture> texture) {
  auto result = make<Picture>();
  result->size = texture->size();
  result->area = {0, 0, result->size.w, result->size.h};
  result->texture = std::move(texture);
  return result;
}

Ref<Picture> fromFile(const std::string& file) {
  SDL_Surface* const pixels = readPixels(file);
  return pixels ? whole(make<FileTexture>(file, pixels)) : nullptr;
}

// Names joined by "+" lie over each other, the first at the bottom.
Ref<Picture> layered(std::string_view names) {
  const size_t plus = names.find('+');
  auto ground = packedPicture(names.substr(0, plus));
  // Each call takes one name and leaves the rest to the next: "a+b+c" gives a with b over it, and
  // c over b. Without a ground there is no picture; a name missing higher up ends the pile there.
  if (ground && plus != names.npos) ground->over = layered(names.substr(plus + 1));
  return ground;
}

Ref<Picture> find(std::string_view path) {
  const std::string file = resourcePath("res/" + std::string(path));
  if (auto found = file.empty() ? nullptr : fromFile(file)) return found;
  if (auto found = layered(path)) return found;
  if (const std::string name = pictureRule(path); !name.empty())
    if (auto found = layered(name)) return found;
  // Only a path without a file is reported here; a file that exists but gives no picture falls
  // through to the card without this line.
  if (file.empty()) warnOnce("no picture " + std::string(path));
  auto card = packedPicture(kUnknownPicture);
  if (!card) card = make<Picture>();
  // Set here so that picture does not fill in the path asked for, and the card can be told by its
  // own.
  card->path = kUnknownPicture;
  return card;
}
}  // namespace

Ref<Picture> picture(std::string_view path) {
  // The card is kept as well, so a missing path is not searched for again while its entry lasts.
  if (const auto known = shown.find(path); known != shown.end()) return known->second;
  Ref<Picture> found = find(path);
  if (found->path.empty()) found->path = path;
  return shown.emplace(path, std::move(found)).first->second;
}

Ref<Picture> packedPicture(std::string_view name) {
  // The first form that exists decides, a drawing before a PNG; if it cannot be read, the other is
  // not tried.
  const auto lyingIn = [name](auto where) -> Ref<Picture> {
    for (const char* form : {".svg", ".png"})
      if (const std::string file = where("res/" + std::string(name) + form); !file.empty()) return fromFile(file);
    return nullptr;
  };
  auto packed = atlasPicture(name);
  if (auto own = lyingIn(givenPath)) {
    // A file given in place of a packed picture has no slice of its own and takes over the packed
    // one's.
    if (packed) own->slice = packed->slice;
    return own;
  }
  // A build without atlases draws the files themselves.
  return packed ? packed : lyingIn(resourcePath);
}

void releaseUnusedPictures() {
  // Must come before the check below: a picture with twins has a second reference in `twinned` and
  // would never count as unused. One reference means that only `shown` still holds it.
  releaseTwins(getGlobalTime() - kUnseen);
  std::erase_if(shown, [](const auto& entry) { return entry.second->refCount() == 1; });
  releaseIdlePages();
}

void forgetPictures() {
  // Any finite time lies before infinity, so this releases every twin.
  releaseTwins(std::numeric_limits<double>::infinity());
  shown.clear();
  forgetPages();
}

Ref<Picture> grayTwin(const Picture& colored) {
  // Noted even when the twin already exists, since this is what keeps it from being released.
  noteTwinShown(colored);
  if (colored.gray) return colored.gray;
  auto twin = make<Picture>();
  twin->path = colored.path;
  twin->size = colored.size;
  twin->offset = colored.offset;
  twin->slice = colored.slice;
  twin->texture = canvas().grayCopy(*colored.texture, colored.area);
  // The copy holds nothing but the picture's own area, so it starts at 0,0 instead of the place in
  // the source texture.
  twin->area = {0, 0, colored.area.w, colored.area.h};
  return colored.gray = twin;
}

const Picture& sharpTwin(const Picture& plain) {
  static double sharpenedAt = -1;
  if (plain.drawing.empty() || !canvasRenderer()) return plain;  // a client without a screen needs none
  // A file of plain pixels has no drawing behind it that could be rendered larger.
  if (const auto* own = dynamic_cast<const FileTexture*>(plain.texture.get()); own && !own->isDrawing()) return plain;
  if (!plain.sharp) {
    // The exchange stores the present time and yields the former one. If they are equal, another
    // picture has had this moment's turn, and the plain one serves until the clock has moved on.
    if (sharpeningTakesTurns && std::exchange(sharpenedAt, getGlobalTime()) == getGlobalTime()) return plain;
    if (SDL_RWops* const file = SDL_RWFromFile(resourcePath(plain.drawing).c_str(), "rb")) {
      // The size is cut to whole pixels before doubling: a width of 33.5 gives 66.
      if (SDL_Surface* const pixels = IMG_LoadSizedSVG_RW(file, int(plain.size.w) * 2, int(plain.size.h) * 2))
        plain.sharp = whole(make<Texture>(pixels));
      // The SVG loader leaves the file open, whether it succeeds or not.
      SDL_RWclose(file);
    }
  }
  if (!plain.sharp) return plain;
  noteTwinShown(plain);
  return *plain.sharp;
}
