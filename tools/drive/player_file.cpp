/*
 * Lays a JSON description of progress over an existing player. Heroes are given first, then
 * awards, then the campaign, and the raw data goes last, so it has the final word over what the
 * earlier steps wrote; one commit closes the whole.
 */
#include "player_file.h"

#include "gamecore/equip/equip_tables.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/force_tables.h"
#include "practice/hero_value.h"
#include "practice/owned.h"

namespace {
struct HeroEntry {
  int id{}, level{1};
  std::vector<int> wears;
  FIELDS(id, level, wears)
};
struct PlayerFile {
  std::vector<HeroEntry> heroes;
  std::vector<Award> give;
  int passed{};
  Json data;
  FIELDS(heroes, give, passed, data)
};

void giveHero(Player& player, const HeroEntry& entry) {
  if (!findByKey(player.data.HeroList, entry.id)) player.give({{EResourceType::Hero, entry.id, 1}});
  // Only hero is a reference into the player; usual is a separate unit that lends base info and
  // skills. It takes over the owned HeroId first, or the copy below would overwrite that.
  HeroInfo &hero = heroOf(player, entry.id), usual = makeUnit(entry.id, entry.level);
  usual.HeroBaseInfo.HeroId = hero.HeroBaseInfo.HeroId;
  hero.HeroBaseInfo = usual.HeroBaseInfo;
  hero.SkillList = usual.SkillList;
  for (const int equip : entry.wears) {
    player.give({{EResourceType::Equip, equip, 1}});
    // Counts on give() having put the new piece last in EquipList; it moves from there to the
    // hero, so it is not held twice.
    hero.EquipList.push_back({mxEquipTable.getRecord(equip)->type, player.data.EquipList.back()});
    player.data.EquipList.pop_back();
  }
}

ForceInfo campaignUpTo(int lastStage) {
  ForceInfo info;
  for (const auto& stage : mxForceLevelTable.records) {
    // Stops at the first higher id, so the records must be in ascending order.
    if (stage.id > lastStage) break;
    if (info.ForceList.empty() || info.ForceList.back().ForceId != stage.fid)
      info.ForceList.emplace_back().ForceId = stage.fid;
    ForceChapterState& chapter = info.ForceList.back();
    chapter.LevelList.push_back({stage.id, stage.symbol > 0 ? 3 : 0});
    chapter.StarCount += chapter.LevelList.back().Star;
    if (stage.id == mxForceLevelTable.getLastId(stage.fid)) {
      chapter.StarAward = ECommonState::YES;
      ++info.ForceTarget.PerfectCount;
    }
    info.LevelId = stage.id;
  }
  return info;
}

void merge(Json& into, const Json& news) {
  // Only two objects are merged field by field: {"a": 1, "b": 2} with {"b": 5} gives {"a": 1, "b":
  // 5}.
  if (!into.is_object() || !news.is_object()) return void(into = news);
  for (const auto& [field, value] : news.get_object()) merge(into.get_object()[field], value);
}
}  // namespace

void layOver(Player& player, const Json& json) {
  const auto file = fromJson<PlayerFile>(json);
  for (const HeroEntry& hero : file.heroes) giveHero(player, hero);
  player.give(file.give);
  if (file.passed) player.data.ForceInfo.set(campaignUpTo(file.passed));
  if (file.data.is_object()) {
    Json state = toJson(player.data);
    merge(state, file.data);
    player.data = fromJson<GameData>(state);
  }
  player.commit();
}
