/*
 * Picks the counter a hero has and draws it on his card as up to five pips, or as one pip with a
 * number. refresh() comes first: it decides what is visible and sets the halos. update() then
 * compares the count with the last one drawn, flashes what was gained and redraws.
 */
#include "gamelogic/combat/energy_pips.h"

#include "gamecore/combat/skill.h"
#include "gamelogic/combat/console_kit.h"

namespace {
constexpr int kPips = 5;

// A hero has at most one of these counters.
struct Counter {
  std::string_view name;  // of its pictures
  int count = 0, max = 0;
};
// The first visible counter wins. With none, max stays 0 and refresh() hides the pips.
Counter counterOf(const mxHero& hero) {
  if (hero.energyCaopi.visible) return {"energy_caopi", hero.energyCaopi.count(), kPips};
  if (hero.energySunhao.visible) return {"energy_sunhao", hero.energySunhao.baoli, kPips};
  if (!hero.energy.visible) return {};
  return {pipsOf(hero.avatarId()).picture, hero.energy.count, hero.energy.maxCount};
}

// Go stones and tempers have a picture for each state.
std::string_view stateOf(const mxHero& hero, int pip) {
  static constexpr std::string_view stones[] = {"empty", "hei", "bai"};
  // Pips count from 1, slots from 0. The slot's value is the index into `stones`.
  if (hero.energyCaopi.visible) return stones[size_t(hero.energyCaopi.slots[size_t(pip) - 1])];
  if (hero.energySunhao.visible) return pip <= hero.energySunhao.baoli ? "_red" : "_green";
  return {};
}

std::string pictureOf(const Counter& counter, std::string_view state) {
  return "image/qn_combat/console/" + std::string(counter.name) + std::string(state) + ".png";
}

void flash(Node& halo) {
  // A second gain during a flash starts it over instead of running two fades at once.
  halo.stopActions();
  halo.run(sequence({fadeTo(realSeconds(0.5f), 1), fadeTo(realSeconds(0.5f), 0)}));
}
}  // namespace

EnergyPips::EnergyPips(Node& card) : pips_(card.at("nodeEnergy")), lbEnergy_(card.at<Label>("lbEnergy")) {}

Node& EnergyPips::pip(int number) { return pips_.at("pip" + numText(number)); }

void EnergyPips::refresh(const mxHero& hero) {
  const Counter counter = counterOf(hero);
  pips_.visible = counter.max > 0;
  lbEnergy_.visible = counter.max > kPips;
  if (!pips_.visible) return;
  for (int i = 1; i <= kPips; ++i) {
    // A max of 3 shows pips 1 to 3; a max of 8 shows pip 1 and the number.
    pip(i).visible = i <= (lbEnergy_.visible ? 1 : counter.max);
    pip(i).at<Sprite>("halo").swapPicture(pictureOf(counter, "_halo"));
  }
  draw(hero, counter.count);
}

void EnergyPips::update(const mxHero& hero) {
  if (!pips_.visible) return;
  const int count = counterOf(hero).count;
  if (count == lastEnergy_) return;
  // From 2 to 4, pips 3 and 4 flash. Counts above five flash the last pip, and a loss flashes
  // none.
  for (int i = lastEnergy_ + 1; i <= count; ++i) flash(pip(lbEnergy_.visible ? 1 : std::min(i, kPips)).at("halo"));
  draw(hero, count);
}

void EnergyPips::draw(const mxHero& hero, int count) {
  lastEnergy_ = count;
  lbEnergy_.setText("X" + numText(count));
  for (int i = 1; i <= kPips; ++i) {
    auto& icon = pip(i).at<Sprite>("pip");
    icon.swapPicture(pictureOf(counterOf(hero), stateOf(hero, i)));
    icon.gray = count < i && !lbEnergy_.visible && !hero.energySunhao.visible;
  }
}
