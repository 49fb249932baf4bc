/*
 * Shows health, energy, a special bar, a shield and buff icons for one hero. The constructor lays
 * out grooves and fills once; after that step reads the hero's percentages, moves the bars towards
 * them and rebuilds the row of icons from the buffs it is handed. Icon sprites are kept and used
 * again, and iconCount_ tells how many of them count now, which top needs to find the upper edge.
 */
#include "gamelogic/combat/field/hero_hud.h"

#include <numbers>

#include "gamecore/combat/battle.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/icons.h"

namespace {
constexpr float kMpTime = 0.2f;
constexpr Rect kHp{-39, 8, 78, 17}, kMp{-35, 0, 70, 12}, kSpecial{-35, -8, 70, 12};
constexpr float kRim = 3.5f;
constexpr size_t kIcons = 8, kIconsInRow = 4;
constexpr float kIcon = 24, kIconPitch = 22, kIconsFrom = 24, kPulse = 1.7f;
constexpr int kDongzhuo = 401;  // the boss: his bar goes on filling while he lies
// From here on the table holds what heroes bring along for the whole fight: tactics, talismans, inscriptions.
constexpr int kFirstGift = 7000;

// The health box {-39, 8, 78, 17} leaves {-35.5, 11.5, 71, 10} for its fill.
constexpr Rect inside(Rect box) { return {box.x + kRim, box.y + kRim, box.w - 2 * kRim, box.h - 2 * kRim}; }

template <class T>
T& placed(T& node, Rect box) {
  // With the anchor at zero the position means the corner of the box, not its middle.
  node.anchor = {};
  node.position = {box.x, box.y};
  node.size = {box.w, box.h};
  return node;
}

// Drawn in its own height and shrunk, so that its ends stay round.
Sprite& addGroove(Node& parent, Rect box) {
  Sprite& groove = parent.add(make<Sprite>("kit/bar_back"), -1);
  const float shrunk = box.h / groove.size.h;
  groove.scale = {shrunk, shrunk};
  // The width is divided by the scale that will shrink it again: at a scale of 0.5 a box 78 wide
  // needs a groove of 156.
  return placed(groove, {box.x, box.y, box.w / shrunk, groove.size.h});
}
}  // namespace

mxHeroHud::mxHeroHud(const mxHero& hero)
    : hero_(hero),
      special_(addGroove(*this, kSpecial)),
      lowerHp_{addBar("kit/bar_fill_gold", kHp)},
      hp_{addBar(hero.forceType == ForceType::Left ? "kit/bar_fill_green" : "kit/bar_fill_red", kHp)},
      mp_{addBar("kit/bar_fill_blue", kMp), kMpTime},
      zc_{addBar("kit/bar_fill_gold", kSpecial), kMpTime},
      shield_(add(make<ColorLayer>(Size{kHp.w - 12, 4}, Color()))) {
  hp_.bar.name = "hpFg";
  // Added after the fills, yet behind them, since addGroove puts its sprite at depth -1.
  addGroove(*this, kMp);
  addGroove(*this, kHp);
  const float towards = towardsEnemy(hero.forceType);
  // Anchored at the end away from the enemy, so that scaling x in step shortens the shield towards
  // that end.
  shield_.anchor = {towards > 0 ? 0.f : 1.f, 0};
  shield_.position = {-towards * shield_.size.w / 2, kHp.y + kHp.h - 6};
  if (const auto& arms = hero.detail.Arms)
    add(make<Sprite>(getHeroArmsIconPath(arms->Type, arms->Level), Size{28, 28})).position = {towards * (kHp.x - 6),
                                                                                              13};
}

ProgressBar& mxHeroHud::addBar(std::string_view fill, Rect box) {
  auto& bar = add(make<ProgressBar>(fill, hero_.forceType == ForceType::Left ? FillFrom::Left : FillFrom::Right));
  bar.setPercentage(0);
  bar.place().width = inside(box).w;
  bar.place().height = inside(box).h;
  return placed(bar, inside(box));
}

void mxHeroHud::step(std::span<const Buff* const> held, float seconds) {
  const HpSections hp = hpSections(hero_.getHpPercent(), hero_.battle.isPvP() || hero_.hasBossState());
  hp_.to(hp.upper);
  lowerHp_.to(hp.lower);
  mp_.to(float(hero_.getMpPercent()));
  zc_.to(float(hero_.getZcPercent()));
  // The living show the special bar while it holds something; of the dead, just the one hero keeps
  // it.
  special_.visible = zc_.bar.visible = hero_.isDie() ? hero_.templateId() == kDongzhuo : hero_.getZcPercent() > 0;
  shield_.scale.x = float(hero_.getMsPercent()) / 100;
  shield_.visible = shield_.scale.x > 0;
  // Wraps within one pulse, so the value stays small however long the fight lasts.
  pulse_ = std::fmod(pulse_ + seconds, kPulse);
  showIcons(held);
}

// The icon of a buff that ends with this round pulses.
void mxHeroHud::showIcons(std::span<const Buff* const> held) {
  iconCount_ = 0;
  for (const Buff* buff : held) {
    // Past eight icons the rest of the buffs are passed over.
    if (buff->def.id >= kFirstGift || iconCount_ == kIcons) continue;
    const std::string& path = mxHeroBuffTable.getBuffShowIconPath(buff->def.id);
    const auto shows = [&path](const Ref<Sprite>& icon) { return icon->name == path; };
    // Buffs with the same picture share one icon, and the first of them decides whether it pulses.
    if (path.empty() || std::ranges::any_of(std::span(icons_).first(iconCount_), shows)) continue;
    if (iconCount_ == icons_.size()) {
      addChild(icons_.emplace_back(make<Sprite>()));
      // A sprite keeps its place for good, as that depends on its index alone: index 5 is column 1
      // of row 1, at x = 22 - 45 = -23 and y = 24 + 22 = 46.
      placed(*icons_.back(), {float(iconCount_ % kIconsInRow) * kIconPitch - 45,
                              kIconsFrom + float(iconCount_ / kIconsInRow) * kIconPitch, kIcon, kIcon});
    }
    const Ref<Sprite>& icon = icons_[iconCount_++];
    // The name remembers the path, so a picture is swapped just when it changes.
    if (!shows(icon)) icon->swapPicture(icon->name = path);
    icon->opacity =
        buff->isOneRoundEnd() ? 0.62f + 0.38f * std::cos(pulse_ / kPulse * 2 * std::numbers::pi_v<float>) : 1;
  }
  // Sprites left over from a fuller row are hidden and wait for the next buff.
  for (size_t i = 0; i < icons_.size(); ++i) icons_[i]->visible = i < iconCount_;
}

// Rounds up to whole rows: 5 icons give (5 + 3) / 4 = 2 rows and 24 + 44 = 68, none give 24.
float mxHeroHud::top() const { return kIconsFrom + float((iconCount_ + kIconsInRow - 1) / kIconsInRow) * kIconPitch; }
