#include "gamelogic/main/city_heroes.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/button.h"
#include "engine/clock.h"
#include "engine/lists.h"
#include "engine/random.h"
#include "gamebase/guide.h"
#include "gamebase/screen_fit.h"
#include "gamecore/hero/hero_avatar.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/tip_talk.h"

namespace {
constexpr size_t CityHeroMax = 5;
constexpr float kScale = 0.45f, kSpeed = 100;
constexpr double kTalkEvery = 20;
// Where they rest, out of each other's way: along the road, and at the ends of the yards, beside the signs.
constexpr std::array<Vec2, 9> kPlaces{
    {{298, 285}, {388, 395}, {345, 505}, {392, 620}, {305, 735}, {62, 300}, {658, 300}, {62, 525}, {658, 525}}};
constexpr Vec2 kGate{365, -40};  // at the foot of the road, below the edge
constexpr float kMiddle = mxLayout::DESIGN_WIDTH / 2, kRoadside = 80;
constexpr float kOutside = 80;  // beyond the sides of the city

float between(int least, int most) { return float(commonRandom().range(least, most)); }
bool isOnRoad(Vec2 at) { return std::abs(at.x - kMiddle) < kRoadside; }
Vec2 wayOut(Vec2 from) {
  if (isOnRoad(from)) return kGate;
  return {from.x < kMiddle ? -kOutside : mxLayout::DESIGN_WIDTH + kOutside, from.y};
}
}  // namespace

class qnCityHero : public Node {
 public:
  // Beside the road stand houses that can be touched, too: who touches a hero means him.
  qnCityHero(Node& touches, Node& words)
      : touch_(touches.add(make<Button>())), tipTalk_(createTipTalk(words, *this, {25, 110})) {
    touch_.name = "btnCityHero";
    touch_.place().width = 70;
    touch_.place().height = 130;
    touch_.anchor = {0.5f, 0};
    touch_.onTap([this] { tipTalk_.refresh(heroTid_, ETalkType::Click); });
    avatar_.scale = {kScale, kScale};
  }

  void refresh(int heroTid) {
    heroTid_ = heroTid;
    const int look = ownHero(heroTid)->HeroBaseInfo.AvatarId;
    avatar_.refresh(look != 0 ? look : heroTid);
  }
  int heroTid() const { return heroTid_; }
  Vec2 goal() const { return goal_; }
  bool isAway() const { return opacity == 0; }
  bool isResting() const { return position == goal_ && contains(kPlaces, goal_); }

  void carryTouch() {
    touch_.position = position;
    // At the gate he walks behind the task and the tabs.
    touch_.visible = position.y >= kPlaces.front().y && std::abs(position.x - kMiddle) < kMiddle;
  }

  void appear(Vec2 at) {
    position = goal_ = at;
    run(delay(between(0, 5)));
  }

  // A rest there. Houses stand between the road and the yards: he leaves the city, to come back another way.
  void walk(Vec2 to) {
    const bool leaves = !isAway() && !(isOnRoad(position) && isOnRoad(to));
    if (isAway()) position = wayOut(to);
    goal_ = leaves ? wayOut(position) : to;
    avatar_.scale.x = goal_.x < position.x ? -kScale : kScale;
    avatar_.playMoveAnimation();
    const float time = std::max(0.1f, (goal_ - position).length() / kSpeed);
    run(sequence({parallel({fadeTo(0.3f, 1), moveTo(time, goal_)}), call([this] { avatar_.playIdleAnimation(); }),
                  leaves ? fadeTo(0.3f, 0) : delay(between(3, 10))}));
  }

  void introduce() {
    stopActions();
    tipTalk_.refresh(heroTid_, ETalkType::Introduce);
    run(delay(10));
  }

 private:
  mxHeroAvatar& avatar_ = add(createHeroAvatar());
  Button& touch_;
  qnTipTalk& tipTalk_;
  int heroTid_ = 0;
  Vec2 goal_;
};

CityHeroes::CityHeroes(Node& city) : city_(city), lastShowTalkTm_(getGlobalTime()) {}

std::vector<int> CityHeroes::atHome() const {
  std::vector<int> heroes;
  for (const HeroInfo& hero : g_GameData->HeroList)
    if (!contains(heroes_, hero.key(), &qnCityHero::heroTid)) heroes.push_back(hero.key());
  return heroes;
}

Vec2 CityHeroes::freePlace() const {
  std::vector<Vec2> free;
  for (const Vec2 place : kPlaces)
    if (!contains(heroes_, place, &qnCityHero::goal)) free.push_back(place);
  return oneOf(free);
}

void CityHeroes::refreshCityHero() {
  while (heroes_.size() < CityHeroMax) {
    const std::vector<int> home = atHome();
    if (home.empty()) return;
    auto& hero = city_.at("heroes").add(make<qnCityHero>(city_.at("passers"), city_.at("words")));
    hero.refresh(oneOf(home));
    hero.appear(freePlace());
    heroes_.push_back(&hero);
  }
}

void CityHeroes::update() {
  for (qnCityHero* hero : heroes_) {
    hero->setZ(-int(hero->position.y));
    hero->carryTouch();
    if (hero->isRunning()) continue;
    // Mostly he comes back himself: each other one is a figure more in memory.
    if (hero->isAway() && commonRandom().range(1, 8) == 1)
      if (const std::vector<int> home = atHome(); !home.empty()) hero->refresh(oneOf(home));
    hero->walk(freePlace());
  }
  if (heroes_.empty() || g_Guide->isGuiding() || getGlobalTime() - lastShowTalkTm_ <= kTalkEvery) return;
  qnCityHero& speaker = *oneOf(heroes_);
  if (!speaker.isResting()) return;  // on his way he would stop before another one
  lastShowTalkTm_ = getGlobalTime();
  speaker.introduce();
}
