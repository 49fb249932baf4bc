#include "gamelogic/combat/field/hero_buffs.h"

#include "gamecore/combat/buff.h"
#include "gamecore/hero/look_tables.h"

namespace {
using enum BuffSlot;
constexpr float kTurn = 1, kFadeIn = 0.2f;
constexpr float kSeeThrough = 0.65f;  // a shield must not hide whom it guards
constexpr float kFeet = 0, kChest = 0.45f, kCrown = 0.95f;
constexpr std::string_view kWudiDun = "buff_wudidun";

constexpr BuffLook kLooks[] = {
    {EBuff::Hunmi, Head, "buff_hunmi", kCrown},
    {EBuff::Chenmo, Head, "buff_chenmo", kChest},
    {EBuff::Tiaoxin, Head, "buff_tiaoxin", kCrown},
    {EBuff::Canfei, Head, "buff_zhongshang", kCrown},
    {EBuff::Dianran, Head, "buff_dianran", kFeet},
    {EBuff::Hunluan, Head, "buff_hunluan", kCrown},
    {EBuff::Jiaoxie, Head, "buff_jiaoxie", kCrown},
    {EBuff::Qingxing, Head, "buff_qingxing2", kCrown},
    {EBuff::Yinghun, Head, "buff_yinghun", kCrown},
    {EBuff::Kanpo, Head, "buff_kanpo", kCrown},

    {EBuff::ImmunePhysic, Front, "dun_mianyiwuli", kChest},
    {EBuff::ImmuneMagic, Front, "dun_mianyifashu", kChest},
    {EBuff::ImmuneAll, Front, kWudiDun, kChest},
    {EBuff::ImmuneReborn, Front, kWudiDun, kChest},
    {EBuff::LegionBossImmune, Front, kWudiDun, kChest},
    {EBuff::ValueShield, Front, "buff_falidun", kChest},
    {EBuff::RoundShield, Front, "buff_jianshangdun", kChest},
    {EBuff::JingangShield, Front, "buff_jingangdun", kChest},
    {EBuff::DingfengShield, Front, "dingfeng_skill2_2", kChest},
    {EBuff::SunquanShield, Front, "dun_gudingzhi1", kChest},
    {EBuff::ZhaoyunShield, Front, "zhaoyun_skill3_2", kChest},
    {EBuff::DaqiaoShield, Front, "buff_mudandun", kChest},
    {EBuff::RendeShield, Front, "buff_rendedun", kChest},
    {EBuff::YunlvShield, Front, "buff_yunlvdun", kChest},
    {EBuff::Yegui, Front, "xiandengsishi_skill1_1", kChest},
    {EBuff::Huoyanlongzhao, Front, "lvbu_skill3_3", kChest},

    {EBuff::Guwu, Ground, "zhurong_sp_skill2_2", kFeet},
    {EBuff::Xuesha, Ground, "buff_xuesha", kFeet},
    {EBuff::XuchuShield, Ground, "buff_huchi", kFeet},
    {EBuff::Yikong, Ground, "yuji_skill1_1", kFeet},
    {EBuff::Wusheng, Ground, "buff_wushengzhinu", kFeet},
    {EBuff::Bawang, Ground, "buff_xiaobawang", kFeet},
    {EBuff::ZhangchunhuaDark, Ground, "zhangchunhua_skill1_2", kFeet},
    {EBuff::Longyan, Ground, "huanrao_blue", kFeet},
    {EBuff::Heihua, Ground, "dongbai_skill2_2", kFeet},
    {EBuff::JingxiangL, Ground, "zhangjiao_skill5_3", kFeet},
    {EBuff::JingxiangR, Ground, "zhangjiao_skill5_3", kFeet},
};

auto findEffect(std::vector<const BuffLook*>& looks, std::string_view effect) {
  return std::ranges::find(looks, effect, &BuffLook::effect);
}
}  // namespace

std::span<const BuffLook> buffLooks() { return kLooks; }

std::string BuffLook::path() const { return "effect/buff/" + std::string(effect) + "/" + std::string(effect); }

void mxHeroBuff::step(std::span<const Buff* const> held, float realSeconds) {
  std::vector<const BuffLook*> now;
  for (const Buff* buff : held)
    for (const BuffLook& look : kLooks)
      if (buff->is(look.buff) && look.slot == slot_ && buff->acts) now.push_back(&look);
  std::erase_if(looks_, [&now](const BuffLook* look) { return findEffect(now, look->effect) == now.end(); });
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
  if (std::exchange(shown_, look) == look) return;
  if (!look) return free();
  std::erase(looks_, look);
  looks_.push_back(look);
  refreshBone(look->path());
  setAnimation("animation", true);
  position.y = heroHeight_ * look->height;
  opacity = 0;
  stopActions();
  run(fadeTo(kFadeIn, slot_ == Front ? kSeeThrough : 1));
}

void mxHeroBuff::playWudiDunHit() {
  const auto shield = findEffect(looks_, kWudiDun);
  if (shield == looks_.end()) return;
  showBuffEffect(*shield);
  playAnimationOnce("animation2", "animation");
}

void mxHeroMowenBuff::insertBuffData(int buffId) {
  const HeroBuffRow* row = mxHeroBuffTable.getRecord(buffId);
  if (row && std::ranges::count(waiting_, int(row->param1)) == 0) waiting_.push_back(int(row->param1));
}

int mxHeroMowenBuff::step(float realSeconds) {
  beat_ -= realSeconds;
  if (beat_ > 0 || waiting_.empty()) return 0;
  beat_ = kTurn;
  const int effectId = waiting_.front();
  waiting_.pop_front();
  return effectId;
}
