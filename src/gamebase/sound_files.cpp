/*
 * Turns the path that names a sound into a file to play and its loudness. A real file at that path
 * wins; otherwise the bare name, swapped through kNames where it stands there, is looked up among
 * recordings that are read from JSON at the first need and then kept. The last choice is
 * remembered beside each recording, so asking for a sound changes what the next call gives.
 */
#include "gamebase/sound_files.h"

#include <algorithm>
#include <vector>

#include "engine/audio.h"
#include "engine/files.h"
#include "engine/json.h"
#include "engine/lists.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/strings.h"

namespace {
struct Name {
  std::string_view game, recorded;
};
constexpr Name kNames[] = {
    // Tunes
    {"main1", "battle1"},
    {"main2", "battle2"},
    {"main3", "battle3"},
    {"combat1", "boss"},
    {"victory", "cheered"},  // most results soon have a tune of their own
    {"defeat", "sighed"},
    // The interface
    {"ui_click", "click"},
    {"ui_award", "award"},
    {"ui_fight", "drum_roll"},
    {"equip_upgrade", "level_up"},  // what is celebrated, whatever has risen
    {"gem_set", "equip_upgrade"},   // work on gear
    {"ui_herostar", "hero_star"},
    {"ui_newhero", "new_hero"},
    {"ui_gold_fall_3_1", "coins3"},
    {"ui_gold_fall_5_1", "coins5"},
    {"ui_laohuji", "slot_reel"},
    {"ui_wawajikaishi", "claw_start"},
    {"ui_toubi", "coin_insert"},
    {"fusion_compose", "compose"},
    // Battle
    {"ui_readygo", "ready_go"},
    {"ui_bosscoming", "boss_coming"},
    {"ui_bigskill", "big_skill_start"},
    {"vs2", "versus"},
    {"move", "run"},
    {"rise_normal", "rise"},
    {"attack_lxh_rx", "sword_hit"},
    {"attack_quantou", "fist_hit"},
    {"behit_wudidun", "shield_block"},
    {"behit_biaohannan", "strong_hurt"},
    {"behit_nianlaonan", "old_hurt"},
    {"die_nianlaonan", "old_fall"},
    {"vo_female", "woman_attack"},
    {"vo_male", "young_attack"},
    {"cure", "heal"},
    {"cure2", "heal_big"},
    {"bomb_2", "explosion_small"},
    {"skill_buff1", "buff_up"},
    {"skill_fly", "whoosh_heavy"},
    {"skill_jian2", "sword_hit"},
    {"skill_dongzhuo", "fire"},
    {"sunquan_skill1", "whoosh_middle"},
};

// How loud each kind is beside the others.
float levelOf(std::string_view name, std::string_view folder) {
  // Tested before the folder, so such a sound stays at 0.3 even in "music" or "voice".
  if (name.starts_with("rise")) return 0.3f;
  if (folder == "music") return 0.45f;
  return folder == "voice" ? 0.4f : 0.5f;  // many sound together in a battle: louder, they would drown it and crackle
}

struct Recording {
  std::vector<std::string> files;
  float level = 1;
  // An index into files. It starts at 0, so the first pick among several is one of the others.
  size_t last = 0;
};

// A file that the player brings takes over, unless it is broken.
std::string heardFile(const std::string& path) {
  const std::string given = givenPath(path);
  // With no given file, or one that plays, resourcePath() decides; only a broken one leads to
  // ownPath().
  return given.empty() || canPlay(given) ? resourcePath(path) : ownPath(path);
}

// By name; "click_1" stands under "click" as well.
ByText<Recording> readList(const Json& list, bool isGiven) {
  ByText<Recording> found;
  for (const Json& sound : listOf(list)) {
    const std::string name = textOf(at(sound, "name")), file = textOf(at(sound, "file"));
    if (isGiven && !resourceExists("res/audio/" + file)) {
      warnOnce("no sound res/audio/" + file);
      continue;
    }
    // Trailing digits and underscores fall away: "coins3" gives "coins", "click_1" gives "click".
    // A name of nothing else gives npos + 1, which is 0, and so an empty family.
    const std::string_view family = std::string_view(name).substr(0, name.find_last_not_of("0123456789_") + 1);
    for (const std::string_view under : {std::string_view(name), family}) {
      Recording& recording = found[std::string(under)];
      recording.level = levelOf(name, std::string_view(file).substr(0, file.find('/')));
      // A name without a number is its own family, so both rounds reach the same recording. A file
      // entered twice would let pick() play it twice running.
      if (!contains(recording.files, file)) recording.files.push_back(file);
    }
  }
  return found;
}

ByText<Recording>& recordings() {
  static ByText<Recording> all = [] {
    const std::string path = "res/audio/sounds.json";
    const bool isGiven = !givenPath(path).empty();
    ByText<Recording> found = readList(readJson(path), isGiven);
    // merge() adds only names that are still absent: a name in the given list keeps its own files
    // and gets none from this one.
    if (isGiven)  // what it lacks sounds as ever
      if (const auto own = parseJson(readFile(ownPath(path)).value_or(""))) found.merge(readList(*own, false));
    return found;
  }();
  return all;
}

// The game says "dw_" where the files say "qn_".
std::string renamed(std::string_view path) {
  std::string file(path);
  // "dw" and "qn" are equally long and the "_" stays, so the search can go on from the same place
  // without finding the replaced part again.
  for (size_t at = 0; (at = file.find("dw_", at)) != file.npos;) file.replace(at, 2, "qn");
  return file;
}

const std::string& pick(Recording& recording) {
  const int others = int(recording.files.size()) - 1;
  // A step of 1 to others never comes full circle: with three files and last 2 it leads to 0 or 1.
  // A single file stays at index 0. There must be at least one, which readList() sees to.
  if (others > 0) recording.last = (recording.last + size_t(commonRandom().range(1, others))) % recording.files.size();
  return recording.files[recording.last];
}
}  // namespace

SoundFile soundFile(std::string_view path) {
  const std::string asked = renamed(path);
  if (std::string own = heardFile("res/" + asked); !own.empty()) return {std::move(own)};
  // "audio/sound/dw_ui_award.mp3" becomes "qn_ui_award", then "ui_award", and the table makes
  // "award" of it. The views point into asked, which has to outlive them.
  std::string_view name = std::string_view(asked).substr(asked.rfind('/') + 1);
  name = name.substr(0, name.rfind('.'));
  if (name.starts_with("qn_")) name.remove_prefix(3);
  // Looked up once, not in a chain: "gem_set" ends at "equip_upgrade" and does not go on to
  // "level_up".
  if (const auto* known = std::ranges::find(kNames, name, &Name::game); known != std::end(kNames))
    name = known->recorded;
  const auto found = recordings().find(name);
  if (found != recordings().end()) return {heardFile("res/audio/" + pick(found->second)), found->second.level};
  warnOnce("no sound " + std::string(path));
  return {};
}
