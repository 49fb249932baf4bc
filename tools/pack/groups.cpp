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

std::string upTo(const std::string& name, size_t end) { return name.substr(0, end); }

// The first rule whose beginning fits gives the group; its last part tells which of the drawings belong together.
std::string groupOf(const std::string& name) {
  enum Together { All, SameFolder, SameFirstWord, SameButLastWord, Alone };
  struct Rule {
    const char* begin;
    Together together;
    const char* group = "";
  };
  static constexpr Rule rules[] = {
      {"heroes/", SameFolder},
      {"parts/", All, "interface"},
      {"kit/icon/", All, "interface"},
      {"kit/money/", All, "interface"},
      {"kit/mark/frame_", All, "kit/mark/frame"},
      {"kit/mark/grade_", All, "kit/mark/grade"},
      {"kit/mark/peer_", All, "kit/mark/grade"},
      {"kit/mark/", All, "interface"},
      {"kit/stage/cloth", All, "interface"},
      {"kit/stage/", Alone},
      {"kit/scene/", SameButLastWord},
      {"kit/map/ground/", Alone},
      {"kit/map/land/", Alone},
      {"kit/map/mirage/", SameFolder},
      {"kit/map/", SameFirstWord},
      {"kit/games/", SameFirstWord},
      // The touch, the glint of money, the pointing hand, the waiting wheel and a golden glow show anywhere.
      {"kit/fx/img/glow_gold", All, "interface"},
      {"kit/fx/img/hand", All, "interface"},
      {"kit/fx/img/ring_gold", All, "interface"},
      {"kit/fx/img/ring_white", All, "interface"},
      {"kit/fx/img/spark_gold", All, "interface"},
      {"kit/fx/img/spark_white", All, "interface"},
      {"kit/fx/img/wheel", All, "interface"},
      // Effects that fill the screen would crowd out the small ones.
      {"kit/fx/img/band", Alone},
      {"kit/fx/img/board_", All, "kit/fx/boards"},
      {"kit/fx/img/drape_", All, "kit/fx/drapes"},
      {"kit/fx/img/rays_", Alone},
      {"kit/fx/img/ribbon_", Alone},
      {"kit/fx/img/spot", Alone},
      {"kit/fx/img/sweep", Alone},
  };
  const size_t slash = name.rfind('/');
  for (const Rule& rule : rules) {
    if (!name.starts_with(rule.begin)) continue;
    switch (rule.together) {
      case All:
        return rule.group;
      case SameFolder:
        return upTo(name, slash);
      case SameFirstWord:
        return upTo(name, name.find('_', slash));
      case SameButLastWord:
        return upTo(name, name.rfind('_'));
      case Alone:
        return name;
    }
  }
  return std::ranges::count(name, '/') > 1 ? upTo(name, slash) : "interface";
}

// Lists show faces of one country or a few at a time.
std::map<std::string, std::string> countries(const fs::path& res) {
  std::map<std::string, std::string> result;
  const json::value roster = readJson(res / "heroes/roster.json");
  for (const json::value& hero : roster.as_array())
    result["heroes/" + std::string(hero.at("unit").as_string())] = hero.at("country").as_string();
  return result;
}

// The cream edges are shared by many figures; each figure's page holds those that it wears.
void addEdges(Groups& groups, const fs::path& res) {
  const json::value rig = readJson(res / "heroes/rig.json");
  for (const auto& [unit, figure] : rig.at("heroes").as_object()) {
    std::set<std::string> edges;
    for (const auto& slot : figure.at("slots").as_array())
      if (const std::string image(slot.at("image").as_string()); image.starts_with("edge/")) edges.insert(image);
    const std::string folder = "heroes/" + std::string(unit);
    for (const std::string& edge : edges)
      groups[folder].push_back(
          {.name = folder + "/" + fs::path(edge).replace_extension().string(), .file = res / "heroes" / edge});
  }
}
}  // namespace

Groups findGroups(const fs::path& res) {
  std::map<std::string, std::vector<int>> slices = nineSlices(res);
  std::map<std::string, std::string> country = countries(res);
  Groups groups;
  for (const auto& entry : fs::recursive_directory_iterator(res)) {
    if (entry.path().extension() != ".svg") continue;
    const std::string name = fs::relative(entry.path(), res).replace_extension().string();
    if (name.starts_with("heroes/edge/")) continue;
    groups[groupOf(name)].push_back({.name = name, .file = entry.path(), .insets = slices[name]});
    if (const size_t end = name.find("/portrait"); end != name.npos) {
      const std::string hero = upTo(name, end);
      groups["face/" + country[hero]].push_back({.name = hero + "/face", .file = entry.path(), .side = kFaceSide});
      groups[hero + "/bust"].push_back({.name = hero + "/bust", .file = entry.path(), .bust = true});
    }
  }
  addEdges(groups, res);
  for (auto& [name, drawings] : groups) std::ranges::sort(drawings, {}, &Drawing::name);
  return groups;
}
