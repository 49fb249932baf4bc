#include "gamelogic/main/city_heroes.h"

#include <algorithm>
#include <cmath>

#include "engine/button.h"
#include "engine/clock.h"
#include "engine/lists.h"
#include "engine/random.h"
#include "gamebase/guide.h"
#include "gamecore/hero/hero_avatar.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/tip_talk.h"

namespace {
constexpr size_t CityHeroMax = 5;
constexpr float kScale = 0.45f, kSpeed = 100;
constexpr double kTalkEvery = 20;
// The road winds up from the gate to the door of the guild.
constexpr int kNearest = 250, kFarthest = 800, kDoor = 950;

float between(int least, int most) { return float(commonRandom().range(least, most)); }
Vec2 onRoad(float y) { return {352 + 26 * std::sin((y - 380) / 85) + between(-35, 35), y}; }
}  // namespace

class qnCityHero : public Node {
 public:
  // Beside the road stand houses that can be touched, too: who touches a hero means him.
  explicit qnCityHero(Node& words) : touch_(words.add(make<Button>())), tipTalk_(createTipTalk(words, {})) {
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
  void carryWords() {
    tipTalk_.position = position + Vec2{25, 110};
    touch_.position = position;
    touch_.visible = position.y <= kFarthest;  // the door behind is the guild's
  }
  bool isIndoors() const { return opacity == 0; }

  // To some place on the road, and a rest there; now and then he goes in.
  void walkOn() {
    const bool leaves = commonRandom().range(1, 200) <= 5;
    const Vec2 to = onRoad(leaves ? kDoor : between(kNearest, kFarthest));
    avatar_.scale.x = to.x < position.x ? -kScale : kScale;
    avatar_.playMoveAnimation();
    run(sequence({parallel({fadeTo(0.1f, 1), moveTo(std::max(0.1f, (to - position).length() / kSpeed), to)}),
                  call([this] { avatar_.playIdleAnimation(); }), fadeTo(0.3f, leaves ? 0 : 1), delay(between(3, 10))}));
  }

  void introduce() {
    stopActions();
    opacity = 1;
    avatar_.playIdleAnimation();
    tipTalk_.refresh(heroTid_, ETalkType::Introduce);
    run(delay(10));
  }

 private:
  mxHeroAvatar& avatar_ = add(createHeroAvatar());
  Button& touch_;
  qnTipTalk& tipTalk_;
  int heroTid_ = 0;
};

CityHeroes::CityHeroes(Node& road, Node& words) : road_(road), words_(words), lastShowTalkTm_(getGlobalTime()) {}

std::vector<int> CityHeroes::atHome() const {
  std::vector<int> heroes;
  for (const HeroInfo& hero : g_GameData->HeroList)
    if (!contains(heroes_, hero.key(), &qnCityHero::heroTid)) heroes.push_back(hero.key());
  return heroes;
}

void CityHeroes::refreshCityHero() {
  while (heroes_.size() < CityHeroMax) {
    const std::vector<int> home = atHome();
    if (home.empty()) return;
    auto& hero = road_.add(make<qnCityHero>(words_));
    hero.refresh(oneOf(home));
    hero.position = onRoad(float(kNearest + (kFarthest - kNearest) * heroes_.size() / (CityHeroMax - 1)));
    hero.run(delay(between(0, 5)));
    heroes_.push_back(&hero);
  }
}

void CityHeroes::update() {
  for (qnCityHero* hero : heroes_) {
    hero->setZ(kDoor - int(hero->position.y));
    hero->carryWords();
    if (hero->isRunning()) continue;
    if (hero->isIndoors())
      if (const std::vector<int> home = atHome(); !home.empty()) hero->refresh(oneOf(home));
    hero->walkOn();
  }
  if (heroes_.empty() || g_Guide->isGuiding() || getGlobalTime() - lastShowTalkTm_ <= kTalkEvery) return;
  lastShowTalkTm_ = getGlobalTime();
  oneOf(heroes_)->introduce();
}
