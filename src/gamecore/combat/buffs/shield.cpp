// Shields: pools of points, shares of damage kept off, and layers that grow.
#include "gamecore/combat/buff_kit.h"

namespace {
// Measured on the giver, not on the hero who receives the shield: a giver with 5000 maxHp yields
// 500.
double tenthOfGiver(const mxHero& attacker) { return attacker.maxHp * 0.1; }
double none(const mxHero&) { return 0; }

// A row backed by points names its pool in three places, .pool, the pool term and .topsUp, and the
// three must agree. Rows without a pool work by marks, layers or shares of damage. ZhaoyunShield
// and XuchuShield keep off a share as DingfengShield does, yet leave .shield unset. Fields must
// stay in the order in which BuffDef declares them, as designated initializers demand.
constexpr BuffDef rows[] = {
    {.id = ValueShield,
     .shield = true,
     .pool = Pool::Value,
     .terms = {pool(Pool::Value, P1)},
     .topsUp = Pool::Value,
     .turns = 10000},
    {.id = RoundShield, .shield = true, .terms = {mark(RoundShield)}},
    {.id = JingangShield,
     .shield = true,
     .pool = Pool::Jingang,
     .terms = {pool(Pool::Jingang, P1)},
     .topsUp = Pool::Jingang,
     .usual = tenthOfGiver},
    {.id = DingfengShield, .shield = true, .terms = {mark(DingfengShield), taken(Scope::Physic, 0.5)}},
    {.id = SunquanShield,
     .shield = true,
     .pool = Pool::Sunquan,
     .terms = {mark(SunquanShield), pool(Pool::Sunquan, P1)},
     .topsUp = Pool::Sunquan},
    {.id = ZhaoyunShield, .terms = {mark(ZhaoyunShield), taken(0.25), dealt(0.25), shows(ECombatBubble::PropertyUp)}},
    {.id = DaqiaoShield,
     .shield = true,
     .pool = Pool::Daqiao,
     .terms = {mark(DaqiaoShield), pool(Pool::Daqiao, P1)},
     .topsUp = Pool::Daqiao},
    {.id = XuchuShield, .terms = {mark(XuchuShield), taken(0.25), shows(ECombatBubble::PhysicMagicDefendUp)}},
    {.id = RendeShield, .shield = true, .terms = {mark(RendeShield), layers(RendeShield)}, .maxLayers = 5},
    {.id = YunlvShield,
     .shield = true,
     .terms = {mark(YunlvShield), layers(YunlvShield)},
     .restarts = true,
     .usual = none},
};
}  // namespace

BuffRows shieldBuffs() { return rows; }
