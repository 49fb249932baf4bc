// Every buff that code names. The number is the row of the hero-buff table; a buff that marks its holder leaves a mark
// of the same name, which `hero.is(...)` asks for.
#pragma once
#include "gamebase/enum.h"

ENUM(EBuff, None = 0,
     // Control: stunned, silenced, taunted, maimed, inspired, burning, weakened
     Hunmi = 1001, Chenmo, Tiaoxin, Canfei, Guwu, Dianran, Xuruo,
     // trembling, locked, in chaos, disarmed, heaven's mandate, sure hit, sealed, cursed
     Zhanli = 1009, Suoding = 1012, Hunluan, Jiaoxie, Tianming, Xuesha, Fengyin, Zuzhou,
     // Property
     PhysicDamageUp = 2001, MagicDamageUp, PhysicMagicDamageUp, PhysicDefendUp, MagicDefendUp, PhysicMagicDefendUp,
     MaxHpUp, PhysicDamageDown, MagicDamageDown, PhysicMagicDamageDown, PhysicDefendDown, MagicDefendDown,
     PhysicMagicDefendDown, MaxHpDown, ViolentDamage, ViolentRate,
     // Immunity; that to debuffs is a mark only
     ImmunePhysic = 3001, ImmuneMagic, ImmuneAll, ImmuneDebuff, ImmuneReborn,
     // Shields
     ValueShield = 4002, RoundShield, JingangShield, DingfengShield, SunquanShield = 4007, ZhaoyunShield, DaqiaoShield,
     XuchuShield = 4011, RendeShield = 4013, YunlvShield,
     // States of single heroes
     Yikong = 5004, ZuociSoul, Wusheng, Bawang, Qinyin, ZhangchunhuaDark = 5010, Longyan = 5013, Qingxing,
     Heihua = 5016, Yinghun, Yegui = 5022, Zhongyi, Baonu, Busi, XushengGuard, Kanpo, JingxiangL, Huoyanlongzhao,
     JingxiangR, Suijia,
     // The guild's boss
     LegionBossImmune = 6001, LegionBossDamage,
     // Inscriptions
     Mowen40001 = 40001, Mowen40002, Mowen40003, Mowen40004, Mowen40005, Mowen40006, Mowen40007, Mowen40008, Mowen40009,
     Mowen40010, Mowen40011, Mowen40012, Mowen40013, Mowen40014, Mowen40015);

// Where a mark sits among a hero's marks.
inline constexpr size_t BUFF_MARKS = 132;
constexpr size_t markOf(EBuff buff) {
  const auto id = static_cast<size_t>(buff);
  constexpr size_t starts[] = {0, 0, 112, 32, 40, 56, 88};  // by the thousand
  return id < 7000 ? starts[id / 1000] + id % 1000 : 96 + id % 1000;
}
