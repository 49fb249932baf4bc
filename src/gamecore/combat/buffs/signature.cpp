// States that belong to the skills of single heroes.
#include "gamecore/combat/buff_kit.h"

namespace {
// Changes the one buff that is beginning, not its row, so other buffs of the same hero keep their
// own rule. It has the shape of .begin and can be named there directly; a row with more to do
// calls it from its lambda, as Yegui does.
void staysOnTheFallen(Buff& b) { b.removeWhenDied = false; }
double half(const mxHero&) { return 0.5; }

// A row that writes a number on b.hero in .begin sets it back in .end, as Qinyin and Yegui do;
// without the second half the value would outlast the buff. Qinyin reads its giver once, at the
// beginning, and stores 0 when there is none. Baonu's condition looks at b.hero, the holder, not
// at the giver. XushengGuard uses P1 as a share and P2 as a fixed amount, the same for both kinds
// of damage.
constexpr BuffDef rows[] = {
    {.id = Yikong, .terms = {mark(Yikong), mark(ImmuneDebuff)}},
    {.id = ZuociSoul, .terms = {mark(ZuociSoul), mark(ImmuneDebuff)}, .turns = 1000},
    {.id = Wusheng, .terms = {mark(Wusheng)}},
    {.id = Bawang, .terms = {mark(Bawang), dealt(0.25), shows(ECombatBubble::PhysicDamageUp)}},
    // Heals as much as its giver's magic attack of this moment.
    {.id = Qinyin,
     .terms = {mark(Qinyin)},
     .begin = [](Buff& b) { b.hero.qinyinCureValue = b.attacker ? b.attacker->attr(EAttrType::MagicAttack) : 0; },
     .end = [](Buff& b) { b.hero.qinyinCureValue = 0; }},
    {.id = ZhangchunhuaDark, .terms = {mark(ZhangchunhuaDark)}},
    {.id = Longyan, .terms = {mark(Longyan)}, .begin = staysOnTheFallen},  // who may rise by it
    {.id = Qingxing, .terms = {mark(Qingxing)}},
    {.id = Heihua, .terms = {mark(Heihua)}},
    {.id = Yinghun,
     .terms = {dealt(P1), maxHp(P1), shows(ECombatBubble::PhysicMagicDamageUp)},
     .usual = half,
     .begin = staysOnTheFallen},
    {.id = Yegui,
     .terms = {taken(0.25), shows(ECombatBubble::PhysicMagicDefendUp), mark(Yegui)},
     .begin = [](Buff& b) { staysOnTheFallen(b), b.hero.yeguiHp = b.param1; },
     .end = [](Buff& b) { b.hero.yeguiHp = 0; }},
    {.id = Zhongyi, .terms = {mark(Zhongyi)}},
    {.id = Baonu,
     .terms = {mark(Baonu), layers(Baonu)},
     .maxLayers = 5,
     .when = [](Buff& b) { return b.hero.isPhysicHero(); }},
    {.id = Busi, .terms = {mark(Busi)}, .begin = staysOnTheFallen},
    {.id = XushengGuard, .terms = {taken(P1), takenAbs(Physic, P2), takenAbs(Magic, P2)}},
    {.id = Kanpo, .terms = {mark(Kanpo)}},
    {.id = Huoyanlongzhao,
     .pool = Pool::Huoyanlongzhao,
     .terms = {pool(Pool::Huoyanlongzhao, P1)},
     .begin = [](Buff& b) { b.battle.view.effect(b.hero, 4030033, 0); }},
    {.id = Suijia, .nature = Nature::Debuff, .terms = {mark(Suijia)}},
};
}  // namespace

BuffRows signatureBuffs() { return rows; }
