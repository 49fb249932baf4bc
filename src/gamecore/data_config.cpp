/*
 * Keeps one ordered list of the game's data files and brings them all into memory through their
 * common DataFile base. mxDataConfig::init() walks that list, then makes sure that the tables the
 * game and its open features depend on have rows, and last adds a few ways to get money by hand.
 * Afterwards hasResourceRecord() can tell whether a type and id name something that exists, by
 * asking the table that belongs to the type. The tables are globals shared with the rest of the
 * game, so nothing here owns them, and lookups made before init() find them unfilled.
 */
#include "gamecore/data_config.h"

#include <stdexcept>

#include "gamecore/combat_scene.h"
#include "gamecore/contests/arena_tables.h"
#include "gamecore/contests/bgz_tables.h"
#include "gamecore/contests/bloody_tables.h"
#include "gamecore/contests/grade_tables.h"
#include "gamecore/domain/world_tables.h"
#include "gamecore/equip/artifact_tables.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/gem_tables.h"
#include "gamecore/equip/mowen_tables.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/events/activity_tables.h"
#include "gamecore/events/holiday_task_tables.h"
#include "gamecore/events/operate_tables.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/game_common.h"
#include "gamecore/games/endless_mine_tables.h"
#include "gamecore/games/fusion_tables.h"
#include "gamecore/goals/overlord_tables.h"
#include "gamecore/goals/season_tables.h"
#include "gamecore/goals/task_tables.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/goods/money_tables.h"
#include "gamecore/goods/way_icons.h"
#include "gamecore/guild/legion_tables.h"
#include "gamecore/hero/arms_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/hero/skill_tables.h"
#include "gamecore/local_battle.h"
#include "gamecore/modes/first_combat_table.h"
#include "gamecore/modes/force_elite_tables.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/modes/idle_tables.h"
#include "gamecore/modes/mirage_tables.h"
#include "gamecore/modes/pata_tables.h"
#include "gamecore/modes/trial_boss_tables.h"
#include "gamecore/modes/trial_tables.h"
#include "gamecore/modes/world_boss_tables.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/guide_talk_table.h"
#include "gamecore/player/look_tables.h"
#include "gamecore/player/player_levels.h"
#include "gamecore/process_table.h"
#include "gamecore/social/friends_tables.h"
#include "gamecore/social/message_tables.h"
#include "gamecore/social/rank_tables.h"
#include "gamecore/trade/bar_tables.h"
#include "gamecore/trade/shop_tables.h"
#include "gamecore/trade/vip_tables.h"

// Each area adds its lines under its own heading. A table that reads another one while it loads stands below it.
static constexpr DataFile* kLoadOrder[] = {
    // The player: what is open to him, and how he shows himself
    &gameCommonTable, &mxFunctionUnlockTable, &mxLegionUnlockTable, &mxHeadFrameTable, &mxPlayerStyleTable,

    // Equipment, inscriptions, talismans
    &mxEquipTable, &mxEquipLevelUpgradeTable, &mxEquipQualityTable, &mxEquipStarUpgradeTable, &mxEquipHoleTable,
    &mxEquipSuitTable, &mxEquipCastTable, &mxMowenTable, &mxMowenLevelTable, &mxMowenSuitTable, &kTalismanBaseTable,
    &mxTalismanTable, &mxTalismanAbilityTable, &mxTalismanQualityTable, &mxTalismanUpgradeTable,

    // Heroes
    &kHeroBaseTable, &mxHeroIntroTable, &mxHeroFashionTable, &mxHeroFashionUnlockTable, &mxHeroTable, &mxFateHeroTable,
    &mxHeroBuffTable, &mxHeroEffectTable, &mxHeroAvatarTable, &mxHeroAvatarSoundTable, &mxHeroLevelUpgradeTable,
    &mxHeroQualityTable, &mxHeroRarityTable, &mxHeroSkillTable, &mxHeroSkillUpgradeTable, &mxHeroSoulTable,
    &mxHeroSoulUpgradeTable, &mxHeroStarUpgradeTable, &mxHeroXiulianUpgradeTable,

    // Troops, formations, artifacts
    &mxArmsLevelTable, &mxArmsRelationTable, &mxNpcShowRecords, &mxNpcAttr1Table, &mxNpcAttr2Table, &mxNpcAttr3Table,
    &mxFormationCsvTable, &mxFormationActSkillUpgradeTable, &mxFormationAttrCsvTable, &mxFormationGradeCsvTable,
    &mxFormationSkillCsvTable, &mxFormationUpgradeCsvTable, &mxArtifactTable, &mxArtifactFateTable,
    &mxArtifactQualityTable, &mxArtifactStarTable, &mxArtifactUpgradeTable,

    // Money, items, boxes, gems
    &mxMoneyTable, &mxMoneyExchangeTable, &mxMoneyDiscountTable, &mxQualityTable, &mxPropsTable, &mxItemTable,
    &mxBoxTable, &mxRandBoxTable, &mxGemTable,

    // Campaign, elite stages, idle fights
    &mxForceTable, &mxForceLevelTable, &mxForceTalkTable, &mxForceNpcTable, &mxForceTargetTable, &kForceEliteBaseTable,
    &mxForceEliteTable, &mxForceEliteLevelTable, &mxForceEliteNpcTable, &kIdleBaseTable, &mxIdleChapterTable,
    &mxIdleSceneTable, &mxIdleLevelTable, &mxIdleNpcTable, &mxIdleRandomTable, &mxIdleTalkTable,

    // Shops, tavern, VIP
    &mxShop1Table, &mxShop2Table, &mxShop3Table, &mxShop4Table, &mxShopTargetTable, &kVipBaseTable, &mxVipTable,
    &mxVipLevelPackTable, &mxViptequandescTable, &mxVipShopTable, &mxVipGoodsPriceTable, &mxVipChanenlGoodsTable,
    &mxPlayerUpgradeTable, &mxBarHopeHeroTable, &mxBarPoolNormalTable, &mxBarPoolFriendTable, &mxBarPoolCountryTable,
    &mxBarProbabilityTable,

    // Battlefields
    &kSceneTable, &mxRandomSceneTable, &mxCombatTest,

    // Modes and events
    &mxProcessTable, &kAccountAwardTable, &mxNoviceLoginTable, &mxSignTable, &mxSignTargetTable, &kZhlBaseTable,
    &mxZhlLevelTable, &kArenaBaseTable, &mxArenaBestRankAwardTable, &mxArenaDailyAwardTable, &kBgzBaseTable,
    &mxBgzBoxTable, &kBloodyBaseTable, &mxBloodyHeroStarTable, &mxBloodyLevelTable, &mxBloodySettleTable,
    &mxBloodyRankAwardTable, &kGradeBaseTable, &mxGradeTable, &mxGradeTargetAwardTable, &kEndlessMineBaseTable,
    &kFriendsBaseTable, &kFusionBaseTable, &mxFusionTable, &kHolidayTaskBaseTable, &mxHolidayTaskLevelTable,
    &mxHolidayTaskTaskTable, &kPataBaseTable, &mxPataPassAwardTable, &mxPataUnlockTable, &kTrialBaseTable,
    &mxTrailCsvTable, &mxTrailUnlockCsvTable, &mxTrialBossTable, &mxTrialBossLayerTable, &mxTrialBossAwardTable,
    &kMirageBaseTable, &mxMirageEventAwardTable, &kWorldBossBaseTable, &mxWorldBossTable, &mxWorldBossHurtAwardTable,
    &mxWorldBossRankAwardTable, &kLegionBaseTable, &mxLegionAuthorityTable, &mxLegionLevelTable, &mxLegionBossTable,
    &mxLegionBossHurtAwardTable, &mxLegionDonateTargetTable, &kSeasonBaseTable, &mxSeasonHeroListTable,
    &mxSeasonHeroPoolTable, &mxSeasonShopTable, &kOverlordBaseTable, &mxOverlordLevelAwardTable,
    &mxOverlordExchangeTable, &mxOverlordRankAwardTable, &mxOverlordThemeTable, &mxOperateClientTable,
    &mxPrayLanternAwardTable, &subjectTable, &mxWorldMapTable, &mxWorldFogTable, &mxWorldFarmTable,
    &mxWorldWoodlandTable, &mxWorldSmithyTable, &mxWorldSmithyCastTable, &mxWorldEventAskTable, &mxWorldMainCityTable,
    &mxWorldTechTable,

    // Tasks, titles, ranks, messages
    &mxTaskTypeTable, &mxDailyTaskTable, &mxDailyTaskTargetTable, &mxMonthTaskTable, &mxMonthTaskTargetTable,
    &mxMijiTaskTable, &mxPeerageTable, &mxPeerageUpgradeTaskTable, &mxNoviceTask7Table, &mxNoviceTask7TargetTable,
    &mxNoviceTask14Table, &mxNoviceTask14TargetTable, &mxNoviceDiscount7Table, &mxRankAwardTable, &mxChatTempTable,
    &mxLogTempTable, &mxScrollTempTable, &mxGuideTalkTable, &mxFirstCombatTable, &mxGetwayClientTable};

// The span views a static array, so it stays valid for the whole run and callers needn't copy it.
// It gives the files in load order. The array holds addresses only, which are known before the
// tables themselves are constructed; what lies behind them may be used only once static
// initialization is over.
std::span<DataFile* const> dataFiles() { return kLoadOrder; }

namespace {
// What a feature that players can open can't be shown without. The tables of closed ones may be empty.
struct NeededRows {
  // Decides whether an empty table matters: it is looked up as an id in mxFunctionUnlockTable, and
  // 0 skips that lookup, so the rows are then needed in any case.
  int func;  // EFuncType; 0: the game itself
  const char* path;
  // A plain function pointer, because the tables have different row types and share no typed view
  // of their records. It lets all of them stand in one array.
  bool (*areMissing)();
};
// The table is a template argument and not a parameter, so the lambda below can name it without
// capturing anything. A lambda with a capture wouldn't convert to the function pointer in
// NeededRows. It follows that only tables with static storage can be passed.
template <auto& Table>
NeededRows rowsOf(int func) {
  // The records are counted when areMissing() is called, not when this entry is built.
  return {func, Table.path, [] { return Table.records.empty(); }};
}

// Stops the start with an exception at the first needed table that is empty; later ones in the
// list aren't reported in the same run. To make another table compulsory, add a line with the
// feature that can't do without it, or with 0 if the game itself can't.
void checkNeededRows() {
  // The unlock table has to be needed unconditionally. If it were empty, no feature would have a
  // record in it, each would pass for closed, and their empty tables would go unnoticed.
  const NeededRows needed[] = {rowsOf<mxFunctionUnlockTable>(0),
                               rowsOf<mxHeroTable>(0),
                               rowsOf<mxHeroAvatarTable>(0),
                               rowsOf<mxMoneyTable>(0),
                               rowsOf<mxForceTable>(0),
                               rowsOf<mxForceLevelTable>(0),
                               rowsOf<mxFormationCsvTable>(EFuncType::Formation),
                               rowsOf<mxIdleChapterTable>(EFuncType::Idle),
                               rowsOf<mxIdleSceneTable>(EFuncType::Idle),
                               rowsOf<mxIdleLevelTable>(EFuncType::Idle),
                               rowsOf<mxForceEliteTable>(EFuncType::ForceElite),
                               rowsOf<mxForceEliteLevelTable>(EFuncType::ForceElite),
                               rowsOf<mxPataPassAwardTable>(EFuncType::Pata),
                               rowsOf<mxBloodyLevelTable>(EFuncType::Bloody),
                               rowsOf<mxBloodySettleTable>(EFuncType::Bloody),
                               rowsOf<mxWorldBossTable>(EFuncType::WorldBoss),
                               rowsOf<mxTrialBossTable>(EFuncType::TrialBoss),
                               rowsOf<mxLegionLevelTable>(EFuncType::Legion),
                               rowsOf<mxLegionBossTable>(EFuncType::Legion),
                               rowsOf<mxTalismanAbilityTable>(EFuncType::Mirage)};
  // Two things must come together for a throw: no rows, and a feature that is in use. An empty
  // mxPataPassAwardTable is accepted while mxFunctionUnlockTable has no record for
  // EFuncType::Pata, and stops the start as soon as it has one. An empty mxHeroTable stops it
  // either way, since its func is 0.
  for (const NeededRows& rows : needed)
    if (rows.areMissing() && (rows.func == 0 || mxFunctionUnlockTable.getRecord(rows.func)))
      throw std::runtime_error("The file " + std::string(rows.path) + ".json is empty.");
}
}  // namespace

// The three steps depend on their order. An exception from loading or from the check leaves this
// method at once, so the additions at the end are made only when both have passed.
void mxDataConfig::init() {
  // Goes strictly from front to back, which is what lets a table read those above it during its
  // own load(). Moving an entry up in the list can therefore leave it reading rows that aren't
  // there yet.
  for (DataFile* file : kLoadOrder) file->load();
  // Only after the whole loop: the check reads both the tables in question and the unlock table,
  // and any of them not yet loaded would look empty.
  checkNeededRows();
  // What no table awards.
  mxGetWayItemTable.addComonItem(EMoneyType::Diamond, EItemGetWayType::GetWay_VipShop, EResourceType::Money);
  // The same money under a second way: each call names one way, so diamonds take two calls.
  mxGetWayItemTable.addComonItem(EMoneyType::Diamond, EItemGetWayType::GetWay_Upgrade, EResourceType::Money);
  mxGetWayItemTable.addComonItem(EMoneyType::SeasonHeroScore, EItemGetWayType::GetWay_SeasonHero, EResourceType::Money);
}

// An id means something only together with its type, as each type has its own table: Gem 5 and Box
// 5 are looked up in different places. Nothing is created or changed.
bool mxDataConfig::hasResourceRecord(int type, int id) const {
  switch (type) {
    case EResourceType::Money:  // its table answers with gold for what it lacks
      // Searches the rows directly, because getRecord() would give a record for any id and so
      // couldn't tell a missing one. With ids 1, 2 and 5, asking for 3 gives false here. A binary
      // search needs the rows sorted by ascending id; out of order, it could miss an id that is
      // present.
      return std::ranges::binary_search(mxMoneyTable.records, id, {}, &MoneyRow::id);
    case EResourceType::Props:
      return mxPropsTable.getRecord(id) != nullptr;
    case EResourceType::Item:
      return mxItemTable.getRecord(id) != nullptr;
    case EResourceType::Box:
      return mxBoxTable.getRecord(id) != nullptr;
    case EResourceType::Gem:
      return mxGemTable.getRecord(id) != nullptr;
    // Equipment and its fragments share their ids, so both cases run into one lookup: EquipFrag 12
    // exists exactly when Equip 12 does.
    case EResourceType::Equip:
    case EResourceType::EquipFrag:
      return mxEquipTable.getRecord(id) != nullptr;
    // Heroes and their fragments share ids in the same way.
    case EResourceType::Hero:
    case EResourceType::HeroFrag:
      return mxHeroTable.getRecord(id) != nullptr;
    case EResourceType::Mowen:
      return mxMowenTable.getRecord(id) != nullptr;
    case EResourceType::Talisman:
      return mxTalismanTable.getRecord(id) != nullptr;
    // A resource type without a case above counts as having no record, whatever the id. A new type
    // with a table of its own needs a case here, or its resources will all be reported as unknown.
    default:
      return false;
  }
}
