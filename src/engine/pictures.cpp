#include "engine/pictures.h"

#include <SDL_image.h>

#include <unordered_map>

#include "engine/canvas.h"
#include "engine/files.h"
#include "engine/log.h"

namespace {
struct PathHash {
  using is_transparent = void;
  size_t operator()(std::string_view path) const { return std::hash<std::string_view>()(path); }
};
template <class T>
using ByPath = std::unordered_map<std::string, T, PathHash, std::equal_to<>>;

std::function<std::string(std::string_view)> rules;
ByPath<Ref<Picture>> shown;  // by the path asked for
std::unordered_map<const Texture*, std::vector<std::pair<Rect, Ref<Picture>>>> grays;

Ref<Picture> fromFile(const std::string& file) {
  SDL_Surface* pixels = IMG_Load(file.c_str());
  if (!pixels) {
    warnOnce("broken picture " + file);
    return nullptr;
  }
  auto result = make<Picture>();
  result->size = {float(pixels->w), float(pixels->h)};
  result->area = {0, 0, result->size.w, result->size.h};
  result->texture = make<Texture>(pixels);
  return result;
}

Ref<Picture> find(std::string_view path) {
  if (const std::string file = resourcePath("res/" + std::string(path)); !file.empty())
    if (auto found = fromFile(file)) return found;
  if (auto found = packedPicture(path)) return found;
  if (const std::string name = rules ? rules(path) : ""; !name.empty())
    if (auto found = packedPicture(name)) return found;
  warnOnce("no picture " + std::string(path));
  auto card = packedPicture("unknown");
  return card ? card : make<Picture>();
}
}  // namespace

Ref<Picture> picture(std::string_view path) {
  if (const auto known = shown.find(path); known != shown.end()) return known->second;
  Ref<Picture> found = find(path);
  if (found->path.empty()) found->path = path;
  return shown.emplace(path, std::move(found)).first->second;
}

Ref<Picture> packedPicture(std::string_view name) {
  const std::string file = resourcePath("res/" + std::string(name) + ".svg");
  return file.empty() ? nullptr : fromFile(file);
}

void setPictureRules(std::function<std::string(std::string_view)> next) {
  rules = std::move(next);
  shown.clear();
}

void releaseUnusedPictures() {
  std::erase_if(shown, [](const auto& entry) { return entry.second->refCount() == 1; });
  std::erase_if(grays, [](const auto& entry) { return entry.first->refCount() <= 1; });
}

Ref<Picture> grayTwin(const Picture& colored) {
  auto& twins = grays[colored.texture.get()];
  for (const auto& [area, twin] : twins)
    if (area == colored.area) return twin;
  auto twin = make<Picture>();
  twin->path = colored.path;
  twin->size = colored.size;
  twin->slice = colored.slice;
  twin->texture = canvas().grayCopy(*colored.texture, colored.area);
  twin->area = {0, 0, colored.area.w, colored.area.h};
  return twins.emplace_back(colored.area, twin).second;
}
