/*
 * Throws coins about and leaves stars behind some of them. Both emitters append coins through
 * launch, mostly with an age below zero so that they set off one after another. From then on
 * update only adds to the ages, and place works out from a coin's age where it is. The trail turns
 * such places into stars, which live by their own age. Nothing moves unless update is called,
 * while draw changes nothing.
 */
#include "gamecore/idle/batch_gold.h"

#include <algorithm>
#include <numbers>

#include "engine/sprite.h"
#include "gamebase/audio_system.h"

namespace {
constexpr int kClaimCoins = 100, kTrailStars = 6;
constexpr float kCoinSize = 44, kStarSize = 34;
constexpr float kDrop = 0.45f, kBounce = 0.2f, kCollect = 1, kClaimFlight = 1.5f;
constexpr float kStarEvery = 0.08f, kStarIn = 0.25f, kStarDrift = 0.75f, kStarOut = 0.2f;

struct HaulLook {
  int least, most;
  float height;  // of the throw
  std::string_view sound;
};
constexpr std::string_view kFewCoins = "audio/sound/dw_ui_gold_fall_3_1.mp3",
                           kManyCoins = "audio/sound/dw_ui_gold_fall_5_1.mp3";
// In the order of Haul, whose value is the index. The first two numbers bound the random count of
// coins.
constexpr HaulLook kHauls[] = {
    {1, 1, 70, {}}, {5, 8, 70, kFewCoins}, {8, 15, 70, kManyCoins}, {15, 30, 130, kManyCoins}};

// The factor 4t(1 - t) is 0 at both ends and 1 at t = 0.5, so the throw rises by exactly `height`
// at its middle.
Vec2 thrown(Vec2 from, Vec2 to, float height, float t) {
  return from + (to - from) * t + Vec2{0, 4 * height * t * (1 - t)};
}

Vec2 bounceOf(float side) { return {22.5f * side, 0}; }
}  // namespace

qnBatchGold::qnBatchGold()
    : coinPicture_(picture("kit/money/gold")), starPicture_(picture("image/qn_common/gold_star.png")) {}

// ---- A coin ----

float qnBatchGold::Coin::takeOff() const { return fall ? kDrop + kBounce + fall->rest : 0; }
// A fallen coin that rests for 1.2 seconds takes off at 1.85 and is gone at 2.85; a claimed one is
// gone at 1.5.
float qnBatchGold::Coin::lifetime() const { return takeOff() + (fall ? kCollect : kClaimFlight); }

// A claimed coin must not be asked while its age is below 0: it would count as not yet taken off,
// and it has no fall to read.
Vec2 qnBatchGold::Coin::place() const {
  if (age < takeOff()) {
    const Vec2 landing = start - bounceOf(fall->side);
    if (age < kDrop) return thrown(fall->top, landing, fall->height, age / kDrop);
    // Held at 1 after the hop, which keeps the coin lying at `start` until it takes off.
    return thrown(landing, start, 10, std::min(1.f, (age - kDrop) / kBounce));
  }
  // A cubic Bézier curve; halfway, the four points weigh 1/8, 3/8, 3/8 and 1/8.
  const float t = easeIn((age - takeOff()) / (lifetime() - takeOff())), u = 1 - t;
  return start * (u * u * u) + control1 * (3 * u * u * t) + control2 * (3 * u * t * t) + end * (t * t * t);
}

// ---- Showers ----

qnBatchGold::Coin& qnBatchGold::launch(int number, Vec2 start, Vec2 end, int swerve, int lowest, int highest) {
  // One side for both control points, so the path bows one way instead of winding.
  const float side = float(getRandomDir(random_));
  // Each number adds 0.02 or 0.03 seconds of waiting: coin 10 starts 0.2 or 0.3 seconds late. The
  // reference holds only until the next launch.
  return coins_.emplace_back(Coin{.age = -float(number) * between(2, 3) / 100,
                                  .turn = between(0, 360),
                                  .start = start,
                                  .control1 = start + Vec2{side * between(0, swerve), between(0, swerve)},
                                  .control2 = end + Vec2{side * between(0, swerve), between(lowest, highest)},
                                  .end = end});
}

void qnBatchGold::emitGold(Vec2 chest, Vec2 icon, std::function<void()> onArrival) {
  onArrival_ = std::move(onArrival);
  for (int i = 0; i < kClaimCoins; ++i)
    launch(i, chest + Vec2{between(-150, 150), between(-65, 65)}, icon, 300, -300, 70);
}

void qnBatchGold::emitFallGold(Haul haul, Vec2 top, Vec2 ground, Vec2 goal) {
  const HaulLook& look = kHauls[size_t(haul)];
  if (!look.sound.empty()) g_Audio.playSound(look.sound);
  for (int i = 0, count = random_.range(look.least, look.most); i < count; ++i) {
    const float offset = landingOffset(), side = std::copysign(1.f, offset);
    // Where it lies after the hop; place takes the hop off again to find the first landing. An
    // offset of 30 lands at 30 and lies at 52.5.
    const Vec2 lying = ground + Vec2{offset, between(-10, 10)} + bounceOf(side);
    const Vec2 end = goal + Vec2{between(-20, 20), between(-15, 15)};
    launch(i, lying, end, 80, -50, 100).fall = Fall{top, look.height, side, 1 + between(0, 3) / 10};
  }
}

// Right and left in turns, and seldom onto the last one there.
float qnBatchGold::landingOffset() {
  const size_t right = ++falls_ % 2;
  float offset = between(10, 50);
  // Drawn again only once, so a close landing stays possible but rare.
  if (std::abs(lastOffsets_[right] - offset) < 10) offset = between(10, 50);
  lastOffsets_[right] = offset;
  return right ? offset : -offset;
}

// ---- Frames ----

void qnBatchGold::trail(Coin& coin) {
  // Star n is due at n times 0.08 seconds. One call leaves one star at most, so after a long frame
  // the rest follow in the next ones.
  if (coin.fall || coin.stars >= kTrailStars || coin.age <= kStarEvery * float(coin.stars + 1)) return;
  ++coin.stars;
  stars_.push_back({coin.place(), {std::copysign(between(5, 15), coin.control1.x - coin.start.x), -between(5, 15)}});
}

void qnBatchGold::update(float seconds) {
  for (Star& star : stars_) star.age += seconds;
  std::erase_if(stars_, [](const Star& star) { return star.age >= kStarIn + kStarDrift + kStarOut; });

  bool hasArrived = false;
  for (Coin& coin : coins_) {
    coin.age += seconds;
    const bool lies = coin.age > kDrop + kBounce && coin.age < coin.takeOff();
    if (!lies) coin.turn += 360 * seconds;
    if (coin.age < coin.lifetime())
      trail(coin);
    else
      hasArrived |= !coin.fall;
  }
  std::erase_if(coins_, [](const Coin& coin) { return coin.age >= coin.lifetime(); });
  // Called after the loop, since a callback that emits more coins would change the vector being
  // walked. It runs once for each frame with arrivals, not once for each coin.
  if (hasArrived && onArrival_) onArrival_();
}

void qnBatchGold::draw(Canvas& canvas, const Paint& paint) {
  for (const Star& star : stars_) {
    const Vec2 at = star.start + star.drift * std::clamp((star.age - kStarIn) / kStarDrift, 0.f, 1.f);
    // The smallest of full light, fading in and fading out: at an age of 1.05 seconds it is 0.1 /
    // 0.2, or half.
    const float light = std::min({1.f, star.age / kStarIn, (kStarIn + kStarDrift + kStarOut - star.age) / kStarOut});
    drawPicture(canvas, {paint.space, paint.opacity * light}, *starPicture_,
                {at.x - kStarSize / 2, at.y - kStarSize / 2, kStarSize, kStarSize});
  }
  for (const Coin& coin : coins_) {
    if (coin.age < 0) continue;
    const Vec2 at = coin.place();
    const float angle = coin.turn * std::numbers::pi_v<float> / 180, cos = std::cos(angle), sin = std::sin(angle);
    drawPicture(canvas, {paint.space * Affine{cos, -sin, sin, cos, at.x, at.y}, paint.opacity}, *coinPicture_,
                {-kCoinSize / 2, -kCoinSize / 2, kCoinSize, kCoinSize});
  }
}
