/*
 * Lets a player activate, level and feed artifacts and raise the fates that join them, and works
 * out what they are worth in battle. The handlers reach the record through artifactsOf, which
 * refuses while the feature is closed, and both activating and levelling are charged by
 * payArtifactLevel. A fate is held back by the levels of the artifacts in its set. The three
 * functions at the end only read the game data, and they skip an entry that has no values or no
 * row in its table.
 */
#include "practice/growth/artifacts.h"

#include <cmath>

#include "engine/lists.h"
#include "engine/random.h"
#include "gamecore/equip/artifact_handler.h"
#include "gamecore/equip/artifact_tables.h"
#include "gamecore/goods/item_tables.h"
#include "practice/owned.h"
#include "practice/rules.h"

namespace {
struct ArtifactReq {
  int TemplateId{};  // an artifact, or its props
  int Id{}, FateId{};
  int Count{};
  FIELDS(TemplateId, Id, FateId, Count)
};

ArtifactInfo& artifactsOf(Player& player) {
  needOpen(player, EFuncType::Artifact);
  return player.data.ArtifactInfo.edit();
}

ArtifactState& activeArtifact(Player& player, int artifactId) {
  return needRow(findIn(artifactsOf(player).ArtifactList, artifactId, &ArtifactState::Id), ERefusal::NotReached);
}

// The price stands in the row of the level to be reached, so going from 4 to 5 reads row 5. It has
// two parts, the artifact's own props and a common list, and the level rises only after both are
// paid.
void payArtifactLevel(Player& player, ArtifactState& artifact) {
  const ArtifactLevelRow* const next = mxArtifactUpgradeTable.getRecord(artifact.Level + 1);
  refuseIf(!next, ERefusal::AtTheTop);
  player.pay({{EResourceType::Props, needRow(mxArtifactTable.getRecord(artifact.Id)).propsId, double(next->costSelf)}});
  player.pay(next->costList);
  ++artifact.Level;
}

// The request may name the artifact or its props, so both ids are compared. What is stored is the
// artifact's own id.
void activateArtifact(Player& player, const ArtifactReq& request) {
  const auto row = findIf(mxArtifactTable.records, [&](const ArtifactRow& artifact) {
    return artifact.id == request.TemplateId || artifact.propsId == request.TemplateId;
  });
  refuseIf(!row, ERefusal::IllegalRequest);
  auto& active = artifactsOf(player).ArtifactList;
  refuseIf(contains(active, row->id, &ArtifactState::Id), ERefusal::AlreadyTaken);
  // The new entry goes straight to payArtifactLevel, so activating is paid for like any other
  // level.
  payArtifactLevel(player, active.emplace_back(ArtifactState{row->id}));
}

void raiseArtifact(Player& player, const ArtifactReq& request) {
  payArtifactLevel(player, activeArtifact(player, request.Id));
}

// Each item brings it some way towards the next star, a shorter one the more it has.
void feedArtifact(Player& player, const ArtifactReq& request) {
  ArtifactState& artifact = activeArtifact(player, request.Id);
  refuseIf(artifact.Star >= mxArtifactStarTable.maxStar(), ERefusal::AtTheTop);
  raise(
      player, request.Count, ERefusal::LevelTooLow,
      [&] {
        // The level needed is read from the row of the present star, and it is asked again after
        // each item, since a star won on the way may need a higher level.
        return artifact.Star < mxArtifactStarTable.maxStar() &&
               artifact.Level >= needRow(mxArtifactStarTable.getRecord(artifact.Star)).unlockLvl;
      },
      [] {
        return std::vector<Award>{
            {EResourceType::Item, needRow(mxItemTable.getItemRecordByType(EItemType::ArtifactStar)).id, 1}};
      },
      [&] {
        // StarExp is a fraction, so 0.37 becomes 37 before the gain is added, and rounding keeps a
        // value just below 37 from losing a point. The roll is divided by the stars plus one: a
        // roll of 24 brings 24 points at star 0 but 8 at star 2.
        const int percent =
            int(std::lround(artifact.StarExp * 100)) + commonRandom().range(16, 32) / (artifact.Star + 1);
        artifact.Star += percent >= 100;
        // What goes beyond 100 is not carried over: 95 and a gain of 12 give the star and start
        // again at 0, not at 7.
        artifact.StarExp = percent >= 100 ? 0 : percent / 100.0;
      });
}

void raiseFate(Player& player, int fateId, bool isActive) {
  const ArtifactFateRow* const row = mxArtifactFateTable.getRecord(fateId);
  auto& fates = artifactsOf(player).FateList;
  // One test serves both requests: activating is refused when he has the fate already, raising
  // when he doesn't have it yet.
  refuseIf(!row || contains(fates, fateId, &ArtifactFateState::FateId) != isActive, ERefusal::IllegalRequest);
  // A new fate starts at level 0 and is lifted to 1 below, so activating and raising share the
  // same steps.
  ArtifactFateState& fate = findOrAdd(fates, {fateId, 0}, &ArtifactFateState::FateId);
  // Each artifact of the set must be above the fate's present level: to go from 2 to 3, all of
  // them need level 3 or more. One that he doesn't have is refused by activeArtifact.
  for (const int artifact : row->setList)
    refuseIf(activeArtifact(player, artifact).Level <= fate.Level, ERefusal::NotReached);
  ++fate.Level;
}
void activateArtifactFate(Player& player, const ArtifactReq& request) { raiseFate(player, request.FateId, false); }
void raiseArtifactFate(Player& player, const ArtifactReq& request) { raiseFate(player, request.FateId, true); }
}  // namespace

std::vector<Attr> artifactAttrs(const GameData& data) {
  // Values are not added up here, so two artifacts with the same attribute give two entries.
  std::vector<Attr> attrs;
  for (const ArtifactState& artifact : data.ArtifactInfo->ArtifactList)
    if (const auto values = artifactValues(artifact))
      for (size_t attr = 0; attr < values->size(); ++attr)
        attrs.push_back({ArtifactAttrType[attr], EAttrAdditionType::Fixed, (*values)[attr]});
  return attrs;
}

std::vector<BattleTriple> artifactEffects(const GameData& data) {
  // Artifacts and fates with the same buff are added together under its id. Level 1 gives the base
  // alone: a base of 10 and a growth of 2 make 16 at level 4.
  std::map<int, double> strengths;
  for (const ArtifactState& artifact : data.ArtifactInfo->ArtifactList)
    if (const ArtifactRow* const row = mxArtifactTable.getRecord(artifact.Id))
      strengths[row->buffId] += row->phaseBase + row->phaseGrowth * (artifact.Level - 1);
  for (const ArtifactFateState& fate : data.ArtifactInfo->FateList)
    if (const ArtifactFateRow* const row = mxArtifactFateTable.getRecord(fate.FateId))
      strengths[row->buffId] += row->phaseBase + row->phaseGrowth * (fate.Level - 1);
  std::vector<BattleTriple> effects;
  for (const auto& [buff, strength] : strengths) effects.push_back({buff, strength, 0});
  return effects;
}

// Artifacts are worth a share of the hero; fates a sum for the team of five.
double artifactPower(const GameData& data, double heroPower) {
  // With a hero power of 1000, an artifact of base 0.02 and growth 0.01 brings 40 at level 3. A
  // fate of base 50 and growth 5 makes 60 at level 3, of which one hero gets 12. The sum of 52 is
  // rounded down once, at the end.
  double power = 0;
  for (const ArtifactState& artifact : data.ArtifactInfo->ArtifactList)
    if (const ArtifactRow* const row = mxArtifactTable.getRecord(artifact.Id))
      power += heroPower * (row->fvBase + row->fvGrowth * (artifact.Level - 1));
  for (const ArtifactFateState& fate : data.ArtifactInfo->FateList)
    if (const ArtifactFateRow* const row = mxArtifactFateTable.getRecord(fate.FateId))
      power += (row->fvBase + row->fvGrowth * (fate.Level - 1)) / 5.0;
  return std::floor(power);
}

extern const Feature artifactFeature{
    .rules = {{"GS_Artifact_Data_Req", {}, {"ArtifactInfo"}},
              {"GS_Bag_ArtifactActive_Req", rule(activateArtifact), {"ArtifactInfo"}},
              {"GS_Artifact_LevelUpgrade_Req", rule(raiseArtifact), {"ArtifactInfo"}},
              {"GS_Artifact_StarUpgrade_Req", rule(feedArtifact), {"ArtifactInfo"}},
              {"GS_Artifact_FateActive_Req", rule(activateArtifactFate), {"ArtifactInfo"}},
              {"GS_Artifact_FateUpgrade_Req", rule(raiseArtifactFate), {"ArtifactInfo"}}}};
