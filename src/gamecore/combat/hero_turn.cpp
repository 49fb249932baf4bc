// A hero's turns: their start and end, the skill it runs, and when its passives and its big skill may act.
#include "engine/lists.h"
#include "gamecore/combat/battle.h"
#include "gamecore/combat/formula.h"
#include "gamecore/combat/skill.h"

// Leaves the turn open but without a skill, so updateRoundEndFlag() has nothing to close until one
// is set.
void mxHero::clearRoundFlag() {
  curSkill = nullptr;
  roundEnded = false;
}

// A turn that finds no skill to run closes within this call. Any other stays open until
// updateRoundEndFlag() sees its skill end.
void mxHero::roundBegin() {
  if (isWorldBoss() || isLegionBoss()) addHp(nullptr, maxHp, false, {.count = 0});
  // The two states cancel each other. This has to come before the test of Hunmi below, or the hero
  // would lose the turn all the same.
  if (is(EBuff::Hunmi) && is(EBuff::Qingxing)) {
    battle.buffs.removeHeroBuffById(*this, EBuff::Hunmi);
    battle.buffs.removeHeroBuffById(*this, EBuff::Qingxing);
    battle.view.effect(*this, 4002, 0);
  }
  yunlv_ = 0;
  ++accumRoundCount;
  battle.buffs.newHeroRoundBegin(*this);
  newMyRound();

  curSkill = nullptr;
  if (isDie()) {
    execPassiveSkill(Trigger::DeathAttack);
    // execPassiveSkill() does not set curSkill, so a death skill that is still acting is looked up
    // here. Otherwise the turn would close while it runs.
    for (const auto& skill : skillList)
      if (skill->trigger == Trigger::DeathAttack && skill->isActioning()) curSkill = skill.get();
  } else if (!isMirrored() && !is(EBuff::Hunmi) && !(is(EBuff::Jiaoxie) && isPhysicHero())) {
    // A hero kept out by the conditions above also keeps its place in the rotation.
    execSequenceSkill();
  }
  if (curSkill) {
    roundEnded = false;
    qteEval = EQTEEval::Bad;
    qteComboCount = 0;
    qteTarget = nullptr;
  } else {
    roundEnded = true;
    roundEnd();
  }
}

void mxHero::newMyRound() {
  const Floating scattered{.scattered = true};
  if (!isDie()) {
    if (buffRoundHpAdd > 0)
      addHp(nullptr, buffRoundHpAdd, false, scattered);
    else if (buffRoundHpAdd < 0)
      calcHitValue(nullptr, *this, -buffRoundHpAdd, 0, scattered);
    // A share of curHp as the change above has left it: at -0.1 a hero with 1000 HP gets a blow of
    // 100. Bosses are spared the loss, not the gain.
    if (formationRoundHpPoint > 0)
      addHp(nullptr, formationRoundHpPoint * curHp, false, scattered);
    else if (formationRoundHpPoint < 0 && !isLegionBoss() && !isWorldBoss())
      calcHitValue(nullptr, *this, -formationRoundHpPoint * curHp, 0, scattered);
    if (!is(EBuff::Canfei) && !is(EBuff::ZuociSoul) && !is(EBuff::Yikong)) {
      addMp(buffRoundMpAdd);
      const bool adviser = isType(EHeroType::INT);
      addMp(adviser ? 30 : 20, adviser);
    }
  }
  updateFightProperty();
}

// The rotation goes on only in turns that reach it unsealed.
void mxHero::execSequenceSkill() {
  Skill* next = skill(0);
  if (!is(EBuff::Fengyin)) {
    const int length = static_cast<int>(mySkillSequence_.size());
    // The index moves on before it is read: with three skills 1 becomes 2, and 2 goes back to 0.
    curSkillSequenceIndex_ = curSkillSequenceIndex_ + 1 < length ? curSkillSequenceIndex_ + 1 : 0;
    const int id = length ? mySkillSequence_[static_cast<size_t>(curSkillSequenceIndex_)] : 0;
    const auto found = findIn(skillList, id, [](const auto& skill) { return skill->skillId; });
    next = found ? found->get() : nullptr;
  }
  if (!next) return;
  curSkill = next;
  // Neither 0 nor 1, so that updateRoundEndFlag() does not take a big skill from the rotation for
  // one fired ahead of the turn.
  next->contextIsActioning = -1;
  next->exec();
}

// The repeat that a reaction ring grants reopens the turn for one normal attack.
void mxHero::roundBeginQteNormal() {
  curSkill = skill(0);
  roundEnded = !curSkill;
  if (curSkill)
    curSkill->exec(true);
  else
    exitQte();
}

void mxHero::updateRoundEndFlag() {
  if (roundEnded || !curSkill || curSkill->isActioning()) return;
  Skill& ended = *curSkill;
  ended.checkHitedTargetPassiveSkill();
  // If the reactions have put another skill in its place, closing the turn is left to that one.
  if (curSkill != &ended) return;
  curSkill = nullptr;
  // A big skill fired before the hero's own turn leaves that turn to come.
  if (ended.index == 1 && ended.contextIsActioning == 0) return;
  roundEnded = true;
  roundEnd();
}

void mxHero::roundEnd() {
  // Per mille, so one time in two. The chance is drawn only for a hero in Hunluan.
  if (is(EBuff::Hunluan) && battle.isSucceedRate(500)) battle.buffs.give(EBuff::Hunmi, this, *this);
  if (is(EBuff::Zhanli)) addMp(-10);
  if (is(EBuff::Yegui) && !isDie()) addHp(nullptr, yeguiHp);
  battle.buffs.newHeroRoundEnd(*this);
}

// ---- Passives ----

void mxHero::execPassiveSkill(Trigger trigger) {
  if (isExecBigSkilling()) return;
  // With 2000 maxHp the cure starts from 100. The trigger stays DeathAttack, so the passives below
  // still run in spite of the Hunmi given here.
  if (trigger == Trigger::DeathAttack && is(EBuff::Busi)) {
    battle.buffs.removeHeroBuffById(*this, EBuff::Busi);
    calcCure(battle, this, *this, nullptr, maxHp * 0.05);
    battle.view.effect(*this, CURE_EFFECT, 0);
    battle.buffs.give(EBuff::Hunmi, this, *this);
  }
  if ((is(EBuff::Hunmi) && trigger != Trigger::DeathAttack) || isMirrored()) return;
  // The limit is asked after the trigger has matched, because asking it already counts an attack.
  for (size_t i = 0; i < skillList.size(); ++i)
    if (Skill& skill = *skillList[i]; skill.trigger == trigger && !skill.isBeattackMaxLimit()) skill.exec();
}

// Asking can itself end a run that has passed its timeout, see Skill::isActioning().
bool mxHero::isExecing(Trigger trigger) const {
  return std::ranges::any_of(
      skillList, [trigger](const auto& skill) { return skill->trigger == trigger && skill->isActioning(); });
}
bool mxHero::hasSkillExecing() const { return curSkill && curSkill->isActioning(); }
bool mxHero::isExecBigSkilling() const { return bigSkill && bigSkill->isActioning(); }

// ---- The big skill ----

bool mxHero::isCanExecBigSkill() const {
  return battle.inFight() && !isDie() && !isMirrored() && !battle.left.legend.isExecBigSkilling() &&
         !battle.right.legend.isExecBigSkilling() && curMp >= maxMp &&
         battle.player(getFlipForceType(forceType)).getCurTotalHp() > 0 && !is(EBuff::Chenmo) && !is(EBuff::Hunmi) &&
         !is(EBuff::Fengyin) && !is(EBuff::ZuociSoul) && !battle.qte.isVisible() && !battle.qte.getQteTarget();
}

bool mxHero::checkAndExecBigSkill() {
  if (!bigSkill || !isCanExecBigSkill()) return false;
  // Has to be read before curSkill is dropped. During a normal attack it is true, and the end of
  // the big skill closes the turn; with no skill running it is false, and the turn is still to
  // come.
  const bool inOwnTurn = curSkill && !roundEnded && (curSkill->index != 1 || curSkill->contextIsActioning != 0);
  if (curSkill) std::exchange(curSkill, nullptr)->immediatelyEnd();
  for (size_t i = 0; i < skillList.size(); ++i)
    if (skillList[i]->isActioning()) skillList[i]->immediatelyEnd();
  // Spent before exec(), so that energy gained as the run starts, such as that of RendeShield, is
  // kept.
  curMp = 0;
  curSkill = bigSkill;
  bigSkill->contextIsActioning = inOwnTurn;
  bigSkill->exec();
  return true;
}

// A killing blow is turned into a shield, once for each save that the hero holds.
bool mxHero::triggerFirstDeathAttack(double value) {
  // The value is a signed change: at 300 HP, -300 is a killing blow and -299 is not.
  if (curHp + value > 0) return false;
  static constexpr EBuff shields[] = {EBuff::DingfengShield, EBuff::RoundShield, EBuff::JingangShield};
  // The places in firstDeathSaves match those in shields, and one blow uses up one save at most.
  for (size_t i = 0; i < 3; ++i) {
    if (!std::exchange(firstDeathSaves[i], false)) continue;
    battle.buffs.give(shields[i], this, *this);
    return true;
  }
  return false;
}
