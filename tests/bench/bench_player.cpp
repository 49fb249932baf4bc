/*
 * Measures one refresh of the red points for a made-up player with up to 120 heroes and 500 pieces
 * of gear in the bag. richPlayer builds him from the game's own tables, so g_DataConfig.init has
 * to come first; the formation is then taken from his layout before the clock starts.
 */
#include "bench.h"
#include "engine/log.h"
#include "gamecore/data_config.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/all_handlers.h"
#include "gamecore/player/self_role.h"

namespace {
EquipInfo piece(const EquipRow& row, int quality, int number) {
  return {.EquipId = numText(number), .TemplateId = row.id, .Quality = quality, .Level = 79, .Star = 0, .FV = 1};
}

// Who has everything and can do nothing with it, so that every test runs to its end.
GameData richPlayer(size_t heroes, int equips) {
  GameData data;
  data.RoleBaseInfo.edit().Level = 79;
  data.ForceInfo.edit().LevelId = 200009;
  for (const HeroRow& row : mxHeroTable.records) {
    if (data.HeroList.size() == heroes) break;
    HeroInfo hero;
    hero.HeroBaseInfo.TemplateId = row.id;
    hero.HeroBaseInfo.Level = 79;
    hero.HeroBaseInfo.QualityLevel = 20;
    hero.HeroBaseInfo.Star = 4;
    for (const HeroFateRow* fate : mxFateHeroTable.getHeroFateRecord(row.id))
      hero.FateHeroList.push_back({fate->id, 8});
    // For each slot the first Red row that fits is taken, but worn at Colour quality. A slot that
    // no such row fits stays empty. The id is minus the slot, so all heroes share the ids of what
    // they wear.
    for (int slot = EEquipType::Weapon; slot <= EEquipType::Magic; ++slot)
      for (const EquipRow& equip : mxEquipTable.records)
        if (fits(&equip, slot, row.heroType) && equip.quality == EQuality::Red) {
          hero.EquipList.push_back({slot, piece(equip, EQuality::Colour, -slot)});
          break;
        }
    data.HeroList.push_back(std::move(hero));
  }
  const auto& pieces = mxEquipTable.records;
  // The rows are used in turn and start over: with 300 rows, piece 300 is row 0 again. The table
  // must not be empty here.
  for (int i = 0; i < equips; ++i)
    data.EquipList.push_back(piece(pieces[static_cast<size_t>(i) % pieces.size()], EQuality::White, i));
  for (const EquipRow& row : pieces) data.EquipFragList.push_back({row.id, 0, 0});
  for (const ItemRow& row : mxItemTable.records) data.ItemList.push_back({row.id, 0, 0});
  // The last five heroes fight, each as a key followed by a 0, ten entries in all. With fewer than
  // five heroes the unsigned difference wraps to a huge number and nobody is added.
  for (size_t i = data.HeroList.size() - 5; i < data.HeroList.size(); ++i) {
    data.BattleLayout.edit().Layout.push_back(data.HeroList[i].key());
    data.BattleLayout.edit().Layout.push_back(0);
  }
  return data;
}
}  // namespace

FIGURE(red_points_ms, "ms") {
  setLogEnabled(false);
  g_DataConfig.init();
  g_Self = std::make_unique<mxSelfRole>();
  g_GameData.set(richPlayer(120, 500));
  g_Self->kFormation->updateServerFormation(*g_GameData->BattleLayout);
  const double spent = millisecondsPer([] { g_Self->kRedPointHandler->refresh(); });
  g_GameData.reset();
  g_Self.reset();
  return spent;
}
