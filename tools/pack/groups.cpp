/*
 * Sorts the drawings below a folder into groups that will share texture pages. It walks the tree,
 * names each SVG by its path without the extension, and picks the group from that name. Insets for
 * nine-slices come from two JSON lists, read beforehand and looked up by the same names. Portraits
 * yield two further drawings from the same file, and the shared edges are added last, once for
 * each figure that wears them.
 */
#include "groups.h"

#include <algorithm>
#include <boost/json.hpp>
#include <fstream>
#include <iterator>
#include <set>

namespace fs = std::filesystem;
namespace json = boost::json;

namespace {
constexpr int kFaceSide = 128;  // a hero's face in lists; his portrait is twice as large

// Throws when the file is missing or holds no JSON, which ends the whole search.
json::value readJson(const fs::path& file) {
  std::ifstream stream(file);
  return json::parse(std::string(std::istreambuf_iterator<char>(stream), {}));
}

std::map<std::string, std::vector<int>> nineSlices(const fs::path& res) {
  std::map<std::string, std::vector<int>> slices;
  for (const auto& [folder, list] : {std::pair("kit/", "kit/kit.json"), std::pair("parts/", "parts/parts.json")}) {
    const json::value parts = readJson(res / list);
    for (const auto& [name, part] : parts.as_object())
      if (const auto* insets = part.as_object().if_contains("slice"))
        slices[folder + std::string(name)] = json::value_to<std::vector<int>>(*insets);
  }
  return slices;
}

// A figure by itself; then, folder by folder, what is shown together. Icons and marks go with the pieces of all
// windows.
std::string groupOf(const std::string& name) {
  for (const char* everywhere : {"kit/icon/", "kit/mark/", "kit/money/"})
    if (name.starts_with(everywhere)) return "interface";
  // "heroes/401/body" has two slashes and goes to "heroes/401"; "kit/button" has one and goes to
  // "interface".
  return std::ranges::count(name, '/') > 1 ? name.substr(0, name.rfind('/')) : "interface";
}

// The cream edges are shared by many figures; each figure's page holds those that it wears.
void addEdges(Groups& groups, const fs::path& res) {
  const json::value rig = readJson(res / "heroes/rig.json");
  for (const auto& [unit, figure] : rig.at("heroes").as_object()) {
    // A set, because several slots of a figure may use the same edge, which needs only one place
    // on its page.
    std::set<std::string> edges;
    for (const auto& slot : figure.at("slots").as_array())
      if (const std::string image(slot.at("image").as_string()); image.starts_with("edge/")) edges.insert(image);
    const std::string folder = "heroes/" + std::string(unit);
    // For unit 401, "edge/arm.svg" becomes "heroes/401/edge/arm", so each figure has its own name
    // for the shared file.
    for (const std::string& edge : edges)
      groups[folder].push_back({.name = folder + "/" + fs::path(edge).replace_extension().string(),
                                .file = res / "heroes" / edge,
                                .isLimb = true});
  }
}
}  // namespace

Groups findGroups(const fs::path& res) {
  std::map<std::string, std::vector<int>> slices = nineSlices(res);
  Groups groups;
  for (const auto& entry : fs::recursive_directory_iterator(res)) {
    if (entry.path().extension() != ".svg") continue;
    const std::string name = fs::relative(entry.path(), res).replace_extension().string();
    if (name.starts_with("heroes/edge/")) continue;
    std::vector<Drawing>& group = groups[groupOf(name)];
    const size_t portrait = name.find("/portrait");
    const bool isLimb = name.starts_with("heroes/") && portrait == name.npos;
    // A name that has no slice gets empty insets from the map, which marks an ordinary drawing.
    group.push_back({.name = name, .file = entry.path(), .insets = slices[name], .isLimb = isLimb});
    if (portrait == name.npos) continue;
    const std::string hero = name.substr(0, portrait);
    group.push_back({.name = hero + "/face", .file = entry.path(), .side = kFaceSide});
    group.push_back({.name = hero + "/bust", .file = entry.path(), .bust = true});
  }
  addEdges(groups, res);
  // Directories are listed in no fixed order. Sorting gives the same sequence in each run, on
  // which the packer's key for the group depends.
  for (auto& [name, drawings] : groups) std::ranges::sort(drawings, {}, &Drawing::name);
  return groups;
}
