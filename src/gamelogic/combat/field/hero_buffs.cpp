/*
 * Chooses which lasting effect a hero shows in one slot, and hands out inscription effects one by
 * one. mxHeroBuff::step() compares the held buffs with the looks of its slot, keeps the matching
 * ones in a queue and lets showBuffEffect() swap the drawing. The queue's front is next in turn,
 * and whatever is shown moves to its back. mxHeroMowenBuff has a plain queue of its own, with the
 * same beat.
 */
#include "gamelogic/combat/field/hero_buffs.h"

#include "engine/lists.h"
#include "gamecore/combat/buff.h"
#include "gamecore/hero/look_tables.h"

namespace {
using enum BuffSlot;
// Both are seconds of the time passed to step(); kTurn also spaces the inscription effects.
constexpr float kTurn = 1, kFadeIn = 0.2f;
constexpr float kSeeThrough = 0.65f;  // a shield must not hide whom it guards
constexpr BuffLook::Spot kFeet{0}, kChest{0.45f}, kAround{0.45f, {0.88f, 0.88f}}, kCrown{1.2f, {0.72f, 0.72f}};
constexpr BuffLook::Spot kCircle{0, {0.62f, 0.62f}}, kRing{0, {0.85f, 0.36f}};  // rings are drawn upright
constexpr std::string_view kWudiDun = "buff_wudidun";

// Buffs may share an effect, and then count as one look in the queue. Such rows need the same slot
// and spot, because whichever came first stays in use. The queues point into this table.
constexpr BuffLook kLooks[] = {
    {EBuff::Hunmi, Head, "buff_hunmi", kCrown},
    {EBuff::Chenmo, Head, "buff_chenmo", kChest},
    {EBuff::Tiaoxin, Head, "buff_tiaoxin", {kCrown.height, {0.5f, 0.5f}}},
    {EBuff::Canfei, Head, "buff_zhongshang", kCrown},
    {EBuff::Dianran, Head, "buff_dianran", kFeet},
    {EBuff::Hunluan, Head, "buff_hunluan", kCrown},
    {EBuff::Jiaoxie, Head, "buff_jiaoxie", kCrown},
    {EBuff::Qingxing, Head, "buff_qingxing2", kCrown},
    {EBuff::Yinghun, Head, "buff_yinghun", kCrown},
    {EBuff::Kanpo, Head, "buff_kanpo", kCrown},

    {EBuff::ImmunePhysic, Front, "dun_mianyiwuli", kAround},
    {EBuff::ImmuneMagic, Front, "dun_mianyifashu", kAround},
    {EBuff::ImmuneAll, Front, kWudiDun, kAround},
    {EBuff::ImmuneReborn, Front, kWudiDun, kAround},
    {EBuff::LegionBossImmune, Front, kWudiDun, kAround},
    {EBuff::ValueShield, Front, "buff_falidun", kAround},
    {EBuff::RoundShield, Front, "buff_jianshangdun", kAround},
    {EBuff::JingangShield, Front, "buff_jingangdun", kAround},
    {EBuff::DingfengShield, Front, "dingfeng_skill2_2", kAround},
    {EBuff::SunquanShield, Front, "dun_gudingzhi1", kAround},
    {EBuff::ZhaoyunShield, Front, "zhaoyun_skill3_2", kAround},
    {EBuff::DaqiaoShield, Front, "buff_mudandun", kAround},
    {EBuff::RendeShield, Front, "buff_rendedun", kAround},
    {EBuff::YunlvShield, Front, "buff_yunlvdun", kAround},
    {EBuff::Yegui, Front, "xiandengsishi_skill1_1", kAround},
    {EBuff::Huoyanlongzhao, Front, "lvbu_skill3_3", kAround},

    {EBuff::Guwu, Ground, "zhurong_sp_skill2_2", kRing},
    {EBuff::Xuesha, Ground, "buff_xuesha", kFeet},
    {EBuff::XuchuShield, Ground, "buff_huchi", kCircle},
    {EBuff::Yikong, Ground, "yuji_skill1_1", kCircle},
    {EBuff::Wusheng, Ground, "buff_wushengzhinu", kFeet},
    {EBuff::Bawang, Ground, "buff_xiaobawang", kCircle},
    {EBuff::ZhangchunhuaDark, Ground, "zhangchunhua_skill1_2", kCircle},
    {EBuff::Longyan, Ground, "huanrao_blue", kRing},
    {EBuff::Heihua, Ground, "dongbai_skill2_2", kCircle},
    {EBuff::JingxiangL, Ground, "zhangjiao_skill5_3", kCircle},
    {EBuff::JingxiangR, Ground, "zhangjiao_skill5_3", kCircle},
};

auto findEffect(std::vector<const BuffLook*>& looks, std::string_view effect) {
  return std::ranges::find(looks, effect, &BuffLook::effect);
}
}  // namespace

std::span<const BuffLook> buffLooks() { return kLooks; }

std::string BuffLook::path() const { return "effect/buff/" + std::string(effect) + "/" + std::string(effect); }

void mxHeroBuff::step(std::span<const Buff* const> held, float realSeconds) {
  std::vector<const BuffLook*> now;
  // A buff that is held but does not act at the moment shows nothing.
  for (const Buff* buff : held)
    for (const BuffLook& look : kLooks)
      if (buff->is(look.buff) && look.slot == slot_ && buff->acts) now.push_back(&look);
  std::erase_if(looks_, [&now](const BuffLook* look) { return findEffect(now, look->effect) == now.end(); });
  // A new look is shown at once, without waiting its turn. If C joins A and B, the queue becomes
  // A, B, C with C on show; a second later A follows and the queue is B, C, A.
  for (const BuffLook* look : now)
    if (findEffect(looks_, look->effect) == looks_.end()) showBuffEffect(looks_.emplace_back(look));

  shownFor_ += realSeconds;
  if (looks_.empty())
    showBuffEffect(nullptr);
  else if (shownFor_ >= kTurn || findEffect(looks_, shownEffect()) == looks_.end())
    showBuffEffect(looks_.front());
}

void mxHeroBuff::showBuffEffect(const BuffLook* look) {
  shownFor_ = 0;
  // The time is reset before this return, so a look that is alone gets turn after turn without its
  // motion or fade starting again.
  if (std::exchange(shown_, look) == look) return;
  if (!look) return free();
  std::erase(looks_, look);
  looks_.push_back(look);
  refreshBone(look->path());
  setAnimation("animation", true);
  position.y = heroHeight_ * look->spot.height;
  if (skeleton()) skeleton()->scale = look->spot.scale;
  opacity = 0;
  // A fade still running from the previous look would otherwise go on changing the opacity against
  // the new one.
  stopActions();
  run(fadeTo(kFadeIn, slot_ == Front ? kSeeThrough : 1));
}

void mxHeroBuff::playWudiDunHit() {
  const auto shield = findEffect(looks_, kWudiDun);
  if (shield == looks_.end()) return;
  // The shield is brought forward even if another look has its turn, and has a full second from
  // the blow. Without it in the queue nothing happens.
  showBuffEffect(*shield);
  playAnimationOnce("animation2", "animation");
}

void mxHeroMowenBuff::insertBuffData(int buffId) {
  const HeroBuffRow* row = mxHeroBuffTable.getRecord(buffId);
  // The effect's id is in param1. One that is already waiting is not queued twice, but may come
  // again once it has been handed out.
  if (row && !contains(waiting_, int(row->param1))) waiting_.push_back(int(row->param1));
}

int mxHeroMowenBuff::step(float realSeconds) {
  // The beat runs on below 0 while nothing waits, so the first effect after a quiet time comes at
  // once. It is then set to a full second, not added to, so that the quiet time can't let several
  // out in a burst.
  beat_ -= realSeconds;
  if (beat_ > 0 || waiting_.empty()) return 0;
  beat_ = kTurn;
  const int effectId = waiting_.front();
  waiting_.pop_front();
  return effectId;
}
