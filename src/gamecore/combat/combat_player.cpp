/*
 * Leads one side through its waves, from putting heroes on the field to telling when the side is
 * beaten. initHeros fills heros from one team of teamList, and initServerBuff must follow it,
 * since it gives the buffs to the heroes standing there; gotoNextSection does both. The battle
 * owns the heroes, and heros only points to them. The teams are held by reference as well, so they
 * must outlive this object. Sections count from 1, and 0 means that no wave has been set up.
 */
#include "gamecore/combat/combat_player.h"

#include "engine/log.h"
#include "gamecore/combat/battle.h"
#include "gamecore/combat/skill.h"

namespace {
// The left side is led by the player's own formation where several players fight together.
const BattleFormation* formationOf(const Battle& battle, ForceType side, const std::vector<BattleTeam>& teams) {
  if (teams.empty()) return nullptr;
  const BattleTeam* leader = &teams.front();
  // Without a team of that player, and on the right side in general, the first team leads.
  if (side == ForceType::Left)
    for (const BattleTeam& team : teams)
      if (team.RoleBaseInfo && team.RoleBaseInfo->RoleId == battle.record.PlayerId) {
        leader = &team;
        break;
      }
  // Points into teams; the legend keeps this pointer for its passive skills.
  return leader->Formation ? &*leader->Formation : nullptr;
}
}  // namespace

// Members are built in the order of the class, so battle_ is not yet set when legend is built;
// legend therefore takes the parameter.
mxCombatPlayer::mxCombatPlayer(Battle& battle, ForceType side, const std::vector<BattleTeam>& teams)
    : forceType(side),
      teamList(teams),
      maxSection(static_cast<int>(teams.size())),
      legend(battle, side, formationOf(battle, side, teams)),
      battle_(battle) {}
// Defined here because the header only declares GoBoard, and deleting board_ needs the full type.
mxCombatPlayer::~mxCombatPlayer() = default;

// Whoever cannot stand on the field is left out: slots outside the grid or taken, heroes that no table knows, and those
// that only a boss brings in.
void mxCombatPlayer::initHeros(int section) {
  // The list is emptied first, so code run by leave no longer finds the departing heroes in it.
  for (mxHero* hero : std::exchange(heros, {})) hero->leave();
  // Raised even for a refused section: a side without teams then counts as being in its last
  // section, and with no heroes it can be over.
  curSection = std::max(curSection, 1);
  if (section < 1 || section > maxSection) return;
  curSection = section;
  battle_.view.wave(forceType, section);
  const BattleTeam& wave = teamList[static_cast<size_t>(section - 1)];
  for (const BattleHeroDetail& detail : wave.HeroList) {
    if (!isGridSlot(detail.Index) || unitOf(detail.TemplateId).waits) continue;
    if (!BattleTables::find(battle_.tables.heroes, detail.TemplateId)) {
      warnOnce("no such hero: templateId=" + numText(detail.TemplateId));
      continue;
    }
    // The first entry for a slot wins. Entries refused above do not take up their slot.
    if (std::ranges::any_of(heros, [&detail](const mxHero* hero) { return hero->slot() == detail.Index; })) continue;
    mxHero& hero = battle_.own(std::make_unique<mxHero>(battle_, forceType, detail, wave.Factor));
    if (wave.RoleBaseInfo) {
      hero.fv = wave.RoleBaseInfo->FV;
      hero.vip = wave.RoleBaseInfo->VipLevel;
    }
    heros.push_back(&hero);
  }
  sortHeros();
  // Told after sorting, so the view hears of the heroes in slot order and with the whole wave in
  // place.
  for (const mxHero* hero : heros) battle_.view.heroJoined(*hero);
}

void mxCombatPlayer::sortHeros() {
  std::ranges::stable_sort(heros, {}, [](const mxHero* hero) { return hero->slot(); });
}

const BattleTeam* mxCombatPlayer::team() const {
  const bool known = curSection >= 1 && curSection <= maxSection;
  return known ? &teamList[static_cast<size_t>(curSection - 1)] : nullptr;
}

std::vector<const BattleHeroDetail*> mxCombatPlayer::reserves(int templateId) const {
  std::vector<const BattleHeroDetail*> entries;
  if (teamList.empty()) return entries;
  for (const BattleHeroDetail& entry : teamList.front().HeroList)
    if (entry.TemplateId == templateId) entries.push_back(&entry);
  return entries;
}

const BattleRole* mxCombatPlayer::getCurPlayerBaseInfo() const {
  // The current wave comes first; the first team stands in when that wave has no role data.
  for (const BattleTeam* wave : {team(), teamList.empty() ? nullptr : &teamList.front()})
    if (wave && wave->RoleBaseInfo) return &*wave->RoleBaseInfo;
  return nullptr;
}

// ---- Buffs that the record brings ----

void mxCombatPlayer::initServerBuff() {
  const BattleTeam* wave = team();
  if (!wave || !wave->BuffList) return;
  // Goes by index, so that a change to heros while buffs are created does not leave an invalid
  // iterator.
  for (size_t i = 0; i < heros.size(); ++i) createBuffs(*heros[i], *wave);
}

void mxCombatPlayer::createBuffs(mxHero& hero, const BattleTeam& wave) {
  const BattleTables& tables = battle_.tables;
  // The hero is his own source of the buff, and the table gives the number of rounds.
  const auto create = [&](int id, double param1, double param2) {
    if (const auto* row = BattleTables::find(tables.buffs, id))
      battle_.buffs.createBuff(&hero, hero, id, param1, param2, row->round);
    else
      warnOnce("invalid buffId: " + numText(id));
  };
  // A factor of zero or less counts as 1, which also keeps the divisions below from dividing by
  // zero.
  const double factor = wave.Factor > 0 ? wave.Factor : 1;
  for (const BattleTriple& entry : *wave.BuffList) {
    const int id = entry.Type;
    const auto* row = BattleTables::find(tables.buffs, id);
    // The id decides whose numbers count. Here both come from the record: A = 300 with a factor of
    // 1.5 gives 200. In the next range only the first does, and otherwise the table supplies both.
    if (id >= 2011 && id <= 2015)
      create(id, entry.A / factor, entry.B / factor);
    else if (id >= 30000 && id <= 40000)
      create(id, entry.A / factor, row ? row->param2 : 0);
    else
      create(id, row ? row->param1 : 0, row ? row->param2 : 0);
  }
  if (hero.detail.Arms)
    for (int ability : hero.detail.Arms->AbilityList)
      if (const auto* row = BattleTables::find(tables.talismanAbilities, ability))
        create(row->buffId, row->param * hero.maxHp, row->param);
  for (const BattleTriple& entry : hero.detail.BuffList) create(entry.Type, entry.A, entry.B);
}

// ---- How it stands ----

void mxCombatPlayer::update() {
  for (size_t i = 0; i < heros.size(); ++i) heros[i]->update();
}

bool mxCombatPlayer::isAllDied() const {
  // True for an empty side as well, as all_of is for an empty range.
  return std::ranges::all_of(heros, [](const mxHero* hero) { return hero->isDie(); });
}
bool mxCombatPlayer::isAllRealDied() const {
  return std::ranges::all_of(heros, [](const mxHero* hero) { return hero->isRealDied; });
}
int mxCombatPlayer::getLivedHeroCount() const {
  return static_cast<int>(std::ranges::count_if(heros, [](const mxHero* hero) { return !hero->isDie(); }));
}
double mxCombatPlayer::getCurTotalHp() const {
  double sum = 0;
  for (const mxHero* hero : heros) sum += hero->curHp;
  return sum;
}
double mxCombatPlayer::getTotalFightValue() const {
  return !teamList.empty() && teamList.front().RoleBaseInfo ? teamList.front().RoleBaseInfo->FV : 0;
}

// ---- Waves ----

bool mxCombatPlayer::isLastSection() const {
  // The right side of such a trial starts its waves over, so it has no last section and cannot be
  // over by losing them.
  const bool repeats = forceType == ForceType::Right && battle_.trialType() == ETrialType::RoundLive;
  return !repeats && curSection >= maxSection;
}
// A wave does not end while the round still waits for a skill or a reaction.
bool mxCombatPlayer::curSectionIsOver() { return !battle_.round.isNeedWait() && isAllRealDied(); }
bool mxCombatPlayer::needNextSection() { return !isLastSection() && curSectionIsOver(); }
bool mxCombatPlayer::isOver() { return isLastSection() && curSectionIsOver(); }

void mxCombatPlayer::gotoNextSection() {
  battle_.focus.clearTarget();
  // After the last wave of a repeating side, 0 makes the call below set up section 1 again.
  if (curSection >= maxSection && !isLastSection()) curSection = 0;
  // Must come before initHeros, which drops the heroes whose damage is summed here.
  lastBossStatAccum_ += getCurSectionBigBossHitHpStat();
  initHeros(curSection + 1);
  initServerBuff();
}

void mxCombatPlayer::reborn() {
  for (size_t i = 0; i < heros.size(); ++i) {
    mxHero& hero = *heros[i];
    hero.standDown();
    // Comes before the new buff is given, which would otherwise be removed with the old ones.
    battle_.buffs.removeHeroAllBuff(hero);
    hero.addHp(&hero, hero.maxHp);
    battle_.view.effect(hero, 2001, 0);
    battle_.buffs.give(EBuff::ImmuneReborn, &hero, hero);
    hero.addMp(90);
    for (const auto& skill : hero.skillList) skill->triggered = false;
  }
  battle_.view.sound("audio/sound/dw_cure.mp3");
  // Comes last: the new round does not begin while a side has nobody alive, so the heroes need
  // their HP back first.
  battle_.round.reborn();
}

// ---- Damage against bosses ----

double mxCombatPlayer::getCurSectionBigBossHitHpStat() const {
  double sum = 0;
  for (const mxHero* hero : heros) sum += hero->damageStat;
  // Rounds the sum and not its parts: 10.4 and 10.4 give 21, not 22.
  return std::ceil(sum);
}
double mxCombatPlayer::getBigBossHitHpStat() const {
  return lastBossStatAccum_ + getCurSectionBigBossHitHpStat() + legend.damageStat;
}

GoBoard& mxCombatPlayer::getCaopiQipan() {
  // Made at the first request, so sides that never ask for a board have none.
  if (!board_) board_ = std::make_unique<GoBoard>(battle_, forceType);
  return *board_;
}
