// The battlefield: it shows what happens, all of it, and changes nothing.
#include <gmock/gmock.h>

#include <array>
#include <set>

#include "engine/atlas.h"
#include "engine/lists.h"
#include "engine/pictures.h"
#include "engine/settings.h"
#include "engine/stage.h"
#include "game_tables.h"
#include "gamebase/figures.h"
#include "gamecore/combat/battle_file.h"
#include "gamecore/combat/battle_log.h"
#include "gamecore/combat/game_rows.h"
#include "gamecore/combat/skill.h"
#include "gamecore/hero/skill_tables.h"
#include "gamelogic/login/login.h"
#include "headless_canvas.h"
#include "own_files.h"
#include "watched_battle.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
// What is seen of a kind below a node.
template <class T>
std::vector<T*> shown(Node& node) {
  // A hidden or fully transparent node ends the search for its whole subtree, so a node below it
  // counts as unseen even if it is visible itself. A parent comes before its children and siblings
  // keep the tree's order, on which the lists compared with ElementsAre further down depend.
  std::vector<T*> found;
  if (!node.visible || node.opacity <= 0) return found;
  if (T* match = dynamic_cast<T*>(&node)) found.push_back(match);
  for (const auto& child : node.children()) append(found, shown<T>(*child));
  return found;
}

// The set drops repeated texts and sorts the rest by character, not by time or place: "+0" comes
// before "-250", and two labels with the same text count as one.
std::set<std::string> textsOn(Node& node) {
  std::set<std::string> texts;
  for (const Label* label : shown<Label>(node)) texts.insert(label->text());
  return texts;
}

// The field, and the log of what the rules tell it.
class LoggedField : public CombatField {
 public:
  BattleLog log;
// The field acts first, then the log gets the same arguments. The parameters stand in brackets so
// that their commas stay within one macro argument. The override makes the build fail when a row
// no longer fits the base class.
#define BOTH(event, parameters, ...) \
  void event parameters override {   \
    CombatField::event(__VA_ARGS__); \
    log.event(__VA_ARGS__);          \
  }
  // An event without a row here still reaches the field by inheritance but not this log, so an
  // event that BattleLog writes down needs its row, or the comparison with the unwatched battle
  // fails.
  BOTH(begins, (const Battle& b), b)
  BOTH(combatState, (CombatState s), s)
  BOTH(round, (int n), n)
  BOTH(wave, (ForceType s, int n), s, n)
  BOTH(ring, (const mxHero* h, Ticks t), h, t)
  BOTH(ringGraded, (EQTEEval e), e)
  BOTH(energyBall, (int n, ForceType s, Vec2 at), n, s, at)
  BOTH(energyBallGathered, (int n, double e), n, e)
  BOTH(legendStarted, (ForceType s, int f), s, f)
  BOTH(rebornOffered, ())
  BOTH(heroState, (const mxHero& h, HeroState s), h, s)
  BOTH(skillStarted, (const mxHero& h, const Skill& s), h, s)
  BOTH(hpChanged, (const mxHero& h, const mxHero* by, double v, ECombatBubble k, Floating f), h, by, v, k, f)
  BOTH(mpChanged, (const mxHero& h, double v, bool s), h, v, s)
  BOTH(bubble, (const mxHero& h, ECombatBubble k, Ticks t), h, k, t)
  BOTH(buff, (const mxHero& h, const Buff& b, bool on), h, b, on)
  BOTH(mowen, (const mxHero& h, int id), h, id)
  BOTH(missile, (const mxHero& a, const mxHero& b, int id, EPathType p, Ticks t), a, b, id, p, t)
#undef BOTH
};

// The canvas belongs to the base class, so it stands before Battlefield builds its watched battle
// and goes after it.
class WatchedBattle : public GameTables {
  HeadlessCanvas canvas_;
};

// Ten heroes who stand and wait for what the test does to them.
class Battlefield : public WatchedBattle {
 protected:
  // The battle itself runs just up to the fight. From then on the tests let time pass with wait(),
  // which steps the scheduler without watched.frame(), and call the field's methods themselves.
  Battlefield() {
    while (battle.state != CombatState::Fight) watched.frame();
    wait(3);
  }
  // Time passes in whole frames of 1/60 s, rounded: wait(0.2) makes 12 steps, wait(0.04) makes 2.
  // The number of steps does not depend on the time scale, so these are the viewer's seconds and
  // not the battle's.
  void wait(double realSeconds) {
    for (int i = 0; i < std::lround(realSeconds * 60); ++i) scheduler().step(1 / 60.f);
  }
  HeroFigure& figure(const mxHero& hero) { return *field.figureOf(hero); }
  size_t drawings() { return shown<Skeleton>(field).size(); }

  // This has to stay the first member, because the references below are bound to what it owns, in
  // the order of declaration.
  Watched<> watched{fiveAgainstFive(), gameRows()};
  CombatField& field = *watched.field;
  Battle& battle = *watched.battle;
  mxHero &hero = *battle.left.heros[2], &enemy = *battle.right.heros[0], &bystander = *battle.right.heros[1];
};
}  // namespace

TEST_F(WatchedBattle, IsTheSameAsUnwatchedAtBothSpeeds) {
  for (const std::string name : {"arena", "waves"}) {
    const BattleFile file = readBattleFile("tests/battles/" + name + ".json").value();
    BattleLog unwatched;
    // The yardstick: the record fought to its end in one go with nothing but a log listening. If
    // the field altered the battle or lost an event at some speed, the two texts would differ.
    Battle(file.record, file.tables, &unwatched).fight();
    for (const double speed : COMBAT_SPEED) {
      Watched<LoggedField> watched(file.record, file.tables, speed);
      while (!watched.battle->isFinished()) watched.frame();
      EXPECT_EQ(watched.field->log.text(), unwatched.text()) << name << " at " << speed;
    }
  }
}

TEST_F(WatchedBattle, LoadsNoTextureAfterItsFirstFrameNotEvenForALaterWave) {
  const auto isLoaded = [](std::string_view name) { return atlasPicture(name)->texture->isLoaded(); };
  BattleRecord record = fiveAgainstFive();
  // The new wave goes in front, so the five who were the first wave now come second. Theirs are
  // the pictures that might be loaded late.
  record.Info.Enemy.insert(record.Info.Enemy.begin(), teamOf({21}));
  forgetPictures();
  Watched watched(record, gameRows(), COMBAT_SPEED[1]);
  watched.draw();
  // Names still unloaded after the first drawing are the suspects. At the end those that stayed
  // unloaded are struck off, so a failure lists exactly the pictures loaded in mid battle.
  std::vector<std::string_view> unloaded = packedNames("");
  std::erase_if(unloaded, isLoaded);
  for (int frame = 0; !watched.battle->isFinished(); ++frame) {
    watched.frame();
    if (frame % 20 == 0) watched.draw();
  }
  // Without this check a battle that ended in the first wave would pass, though the later wave had
  // not come.
  EXPECT_EQ(watched.battle->right.curSection, 2);
  std::erase_if(unloaded, std::not_fn(isLoaded));
  EXPECT_THAT(unloaded, IsEmpty());
}

TEST_F(WatchedBattle, EveryEffectAndEveryLookOfABuffHasItsDrawing) {
  for (const HeroEffectRow& row : mxHeroEffectTable.records) {
    const auto drawing = figureData(row.effectPath);
    EXPECT_TRUE(drawing && drawing->find(row.sequenceName)) << row.id;
  }
  // An id of 0 means that the skill has no such effect. Other ids need a row in the effect table,
  // whose drawings the loop above has checked.
  for (const HeroSkillRow& skill : mxHeroSkillTable.records)
    for (int id : {skill.riseEffectId, skill.flyEffectId, skill.hitEffectId, skill.targetEffectId})
      EXPECT_TRUE(id == 0 || mxHeroEffectTable.getRecord(id)) << skill.id << " names " << id;
  for (const BuffLook& look : buffLooks()) {
    const auto drawing = figureData(look.path());
    EXPECT_TRUE(drawing && drawing->find("animation")) << look.effect;
  }
}

TEST_F(Battlefield, NothingOfABattleOutlivesIt) {
  // One skeleton is taken off for each hero figure; the rest belongs to the ground and may outlast
  // the battle.
  const size_t ofTheGround = drawings() - shown<HeroFigure>(field).size();
  field.bubble(hero, ECombatBubble::Unhit, 0);
  field.hpChanged(enemy, &hero, -5, ECombatBubble::NormalViolentDecHp, {});
  field.effect(enemy, 3002, 1_s);
  field.missile(hero, enemy, 6001, EPathType::Line, 1_s);
  field.stone(ForceType::Right, 2, EQiziType::Hei, true);
  field.skillStarted(hero, *hero.bigSkill);
  field.dim(&hero);
  // Shorter than the second given to the effect and the missile, so both are still under way when
  // the battle goes.
  wait(0.2);
  // From here on battle, hero, enemy and bystander refer to objects that are gone, so the rest of
  // the test reads the field alone.
  watched.battle.reset();
  wait(0.1);
  EXPECT_THAT(textsOn(field), IsEmpty());
  EXPECT_LE(drawings(), ofTheGround);
  EXPECT_THAT(shown<ColorLayer>(field), IsEmpty());
}

TEST_F(Battlefield, NumbersLastAsLongAtEitherSpeedAndStandStillInAPause) {
  for (const double speed : COMBAT_SPEED) {
    // The waits below are the same at both speeds. A number is still up after 0.7 s and gone after
    // 0.9 s, and the two seconds with pace at 0 in between do not count.
    scheduler().setTimeScale(float(speed));
    wait(0.1);
    field.hpChanged(enemy, nullptr, -250, ECombatBubble::NormalDecHp, {.delay = 0});
    field.hpChanged(hero, nullptr, 0, ECombatBubble::AddHp, {.delay = 0});
    // A count of 0 puts up no number at all, whereas the amount of 0 in the line before shows as
    // "+0".
    field.hpChanged(bystander, nullptr, 77, ECombatBubble::AddHp, {.count = 0});
    wait(0.7);
    field.pace = 0;
    wait(2);
    field.pace = 1;
    EXPECT_THAT(textsOn(field), ElementsAre("+0", "-250"));
    wait(0.2);
    EXPECT_THAT(textsOn(field), IsEmpty());
  }
}

TEST_F(Battlefield, NumbersOverOneHeroMakeWayForEachOtherAndStayOnTheScreen) {
  for (const double value : {-1111111, -2222222, -3333333})
    field.hpChanged(*battle.right.heros[4], nullptr, value, ECombatBubble::NormalDecHp, {.delay = 0});
  wait(0.3);
  // Equal heights fall together in the set, so three entries mean that no two numbers share a
  // height.
  std::set<float> heights;
  for (const Label* label : shown<Label>(field)) {
    heights.insert(label->worldOf({}).y);
    EXPECT_LE(label->worldOf({label->size.w, 0}).x, 720);
  }
  ASSERT_EQ(heights.size(), 3u);
  // The set is sorted, so comparing neighbours is enough: heights of 100, 136 and 171 would pass,
  // 100 and 134 would not.
  EXPECT_EQ(std::ranges::adjacent_find(heights, [](float low, float high) { return high - low < 35; }), heights.end());
}

TEST_F(Battlefield, OfAHailOfNumbersTheLatestStayAndCriticalOnesKeepTheBattlesPace) {
  for (int hit = 1; hit <= 15; ++hit) field.hpChanged(enemy, nullptr, -hit, ECombatBubble::NormalDecHp, {.delay = 0});
  wait(0.3);
  EXPECT_THAT(textsOn(field), ElementsAre("-13", "-14", "-15"));
  wait(1);
  // A critical number runs on the battle's time. At 2.5 it is still there after 0.35 s, which is
  // 0.875 s of battle, and gone after 0.55 s, which is 1.375 s. An ordinary one would last more
  // than 0.7 s here.
  scheduler().setTimeScale(2.5f);
  field.hpChanged(enemy, nullptr, -9, ECombatBubble::NormalViolentDecHp, {.delay = 0});
  wait(0.35);
  EXPECT_THAT(textsOn(field), ElementsAre("-9"));
  wait(0.2);
  EXPECT_THAT(textsOn(field), IsEmpty());
}

TEST(Bubbles, ThePartsOfANumberAddUpToIt) {
  // Neither 1000 nor -997 divides by three, and 2 is less than the number of parts, so the
  // remainder must go somewhere without being lost. A part may be 0 but may not have the opposite
  // sign.
  for (const double value : {1000., -997., 2.}) {
    const std::vector<double> parts = splitAmount(value, 3);
    EXPECT_EQ(parts.at(0) + parts.at(1) + parts.at(2), value);
    for (const double part : parts) EXPECT_GE(part * value, 0);
  }
}

TEST_F(Battlefield, AHeroHasOneWordAtATimeAndItFollowsHim) {
  field.bubble(hero, ECombatBubble::Unhit, 0);
  field.bubble(hero, ECombatBubble::Immune, 0);
  wait(0.3);
  // Stops the test unless a single text is left, because the next line takes the first label
  // without asking whether there is one.
  ASSERT_THAT(textsOn(field), ElementsAre(getStringTable(10347)));
  const float before = shown<Label>(field)[0]->worldOf({}).x;
  field.heroMoves(hero, hero.position + Vec2{100, 0}, 0);
  wait(0.1);
  EXPECT_NEAR(shown<Label>(field)[0]->worldOf({}).x, before + 100, 1);
}

TEST_F(Battlefield, BuffsOfOneSlotTakeTurnsAndTheNextShowsAtOnceWhenOneEnds) {
  const mxHeroBuff& head = figure(hero).buffHead;
  battle.buffs.give(EBuff::Hunmi, &enemy, hero);
  wait(0.5);
  battle.buffs.give(EBuff::Chenmo, &enemy, hero);
  std::vector<std::string_view> turns;
  // Read 0.1, 0.9, 1.1 and 2.1 s after the second buff came. It takes the slot at once, gives way
  // to the first after about a second, and has its turn again by the last reading.
  for (const double time : {0.1, 0.8, 0.2, 1.0}) {
    wait(time);
    turns.push_back(head.shownEffect());
  }
  EXPECT_THAT(turns, ElementsAre("buff_chenmo", "buff_chenmo", "buff_hunmi", "buff_chenmo"));
  // The buff on show is the one removed, so the other has to appear in the very next frame instead
  // of waiting for its turn.
  battle.buffs.removeHeroBuffById(hero, EBuff::Chenmo);
  wait(1 / 60.);
  EXPECT_EQ(head.shownEffect(), "buff_hunmi");
  battle.buffs.removeHeroBuffById(hero, EBuff::Hunmi);
  wait(1 / 60.);
  EXPECT_EQ(head.shownEffect(), "");
}

TEST_F(Battlefield, AnInscriptionShowsOnceASecondAtMost) {
  mxHeroMowenBuff queue;
  queue.insertBuffData(EBuff::Mowen40001);
  const int effect = queue.step(0);
  EXPECT_NE(effect, 0);
  // The first effect came at time 0. After 0.9 s it is too early for the next, after 1.1 s the
  // inscription shows again, and five seconds later nothing is left: neither its duplicate nor 123
  // brings another effect. A braced list is evaluated from left to right, so the steps happen in
  // this order.
  for (const int buff : {40001, 40001, 123}) queue.insertBuffData(buff);
  EXPECT_THAT((std::vector{queue.step(0.9f), queue.step(0.2f), queue.step(5)}), ElementsAre(0, effect, 0));
}

TEST_F(Battlefield, OnlyTheAttackerAndHisTargetsStandBeforeTheDark) {
  const Node& dark = field.at("dark");
  // Lets the field settle for 0.2 s, then gathers the heroes whose figures have a higher z than
  // the dark. They come in the order of the tree, not in that of the calls.
  const auto inTheLight = [&] {
    wait(0.2);
    std::vector<const mxHero*> lit;
    for (const HeroFigure* figure : shown<HeroFigure>(field))
      if (figure->z() > dark.z()) lit.push_back(&figure->hero);
    return lit;
  };
  field.dim(&hero);
  field.lifted(enemy);
  EXPECT_THAT(inTheLight(), ElementsAre(&enemy, &hero));
  // A new attacker starts afresh: the former one and the target lifted for him both fall back
  // behind the dark.
  field.dim(&bystander);
  EXPECT_THAT(inTheLight(), ElementsAre(&bystander));
  field.dim(nullptr);
  // The legend's dark lies behind all ten figures. The heroes' own dark is ended first, so that
  // what is seen here comes from this call.
  field.dimLegend(true);
  EXPECT_EQ(inTheLight().size(), 10u);
  EXPECT_EQ(dark.opacity, 1);
  field.dimLegend(false);
  wait(0.3);
  EXPECT_EQ(dark.opacity, 0);
}

// The ground's table counts the orders of its layers with those of the fighters: 1 to 23 on the left, 101 to 123 on the
// right, from the upper row to the lower one.
TEST_F(Battlefield, LayersOfAGroundStandBetweenTheRowsAndStayAfterTheBattle) {
  // Replaces the whole scene table for this test. The third layer has no order and is not expected
  // among the fighters; load() at the end puts the real table back for the tests that follow.
  kSceneTable.read(*parseJson(R"([{"id": 4, "bg": "battle/pass", "layerList": [
    {"sprite": "kit/point", "zorder": 10}, {"sprite": "kit/point", "zorder": 110}, {"sprite": "kit/point"}]}])"));
  field.load(4);
  wait(0.1);
  std::string seen;
  std::vector<Ref<Node>> layers;
  // Reads the order off the tree: a digit for the row of a figure, a dash for a layer. On either
  // side 10 or 110 falls between the first and the second row, which gives "11-233" twice.
  for (const Ref<Node>& node : figure(hero).parent()->children()) {
    if (const auto* figure = dynamic_cast<const HeroFigure*>(node.get()))
      seen += numText(getTargetFormationRow(figure->hero.slot()));
    if (!dynamic_cast<const Sprite*>(node.get())) continue;
    seen += '-';
    // Holding references keeps the layers alive for the check after hideHeros().
    layers.push_back(node);
  }
  EXPECT_EQ(seen,
            "11-233"
            "11-233");
  field.hideHeros();
  for (const Ref<Node>& layer : layers) EXPECT_TRUE(layer->isShown());
  kSceneTable.load();
}

TEST_F(Battlefield, ItComesBackToRestAfterAShake) {
  const Vec2 rest = figure(hero).worldOf({});
  field.shake();
  wait(0.05);
  EXPECT_GT((figure(hero).worldOf({}) - rest).length(), 5);
  scheduler().step(1);  // a long frame in the middle of it
  wait(1 / 60.);
  // Compared exactly: the place at rest must be restored as it was, even when one step of a second
  // jumps over the end of the shake.
  EXPECT_EQ(figure(hero).worldOf({}), rest);
}

TEST_F(Battlefield, ShakingIsSwitchedOffForOneAccountOnOneServer) {
  g_Login = std::make_unique<mxLogin>();
  g_Login->account = "ann";
  setConfigValue("ann_3_shake", 1);
  const Vec2 rest = figure(hero).worldOf({});
  // The setting's key is made of account, server and name, so "ann_3_shake" must not count on
  // server 4. Server 3 comes first because there is no shake yet that could disturb its check.
  for (const int server : {3, 4}) {
    g_Login->lastServerId = server;
    field.shake();
    wait(0.05);
    EXPECT_EQ(figure(hero).worldOf({}) == rest, server == 3);
  }
  g_Login.reset();
}

TEST_F(Battlefield, AStrokeComesDownWithEveryBlowOfASkill) {
  scheduler().setTimeScale(1);
  std::vector<int> strokes;
  int frame = 0;
  figure(hero).anim.skeleton()->onEvent = [&](const std::string& event) {
    if (event == "hit") strokes.push_back(frame);
  };
  field.sequence(hero, "skill1", "idle", 0);
  // At a time scale of 1 there are 60 frames to the second, so blows at 0.5, 0.9 and 2 s must meet
  // the strokes at frames 30, 54 and 120, give or take two. The drawn motion has to be fitted to
  // these times.
  field.blows(hero, std::vector{0.5_s, 0.9_s, 2_s});
  for (; frame < 240; ++frame) wait(1 / 60.);
  const auto about = [](int wanted) { return testing::AllOf(testing::Ge(wanted - 2), testing::Le(wanted + 2)); };
  EXPECT_THAT(strokes, ElementsAre(about(30), about(54), about(120)));
  EXPECT_EQ(figure(hero).anim.skeleton()->current()->name, "idle");
}

// Also where his blow comes late, or the next one does.
TEST_F(Battlefield, NobodyStandsStillBeforeHisBlow) {
  scheduler().setTimeScale(1);
  const std::pair<const char*, std::vector<Ticks>> casts[] = {
      {"phyattack", {1.6_s}}, {"skill2", {1.3_s}}, {"skill2", {0.8_s, 1.9_s}}, {"skill1", {1.3_s, 3_s}}};
  for (const auto& [motion, times] : casts) {
    field.sequence(hero, motion, "idle", 0);
    field.blows(hero, times);
    std::array<Vec2, 4> before;
    // Counts frames in a row in which the four bones together move less than 2. Twenty of them, a
    // third of a second, would be seen as standing still.
    int still = 0, longest = 0;
    for (Ticks time = 0; time < times.back(); time += 1_s / 60, wait(1 / 60.)) {
      float moved = 0;
      for (size_t i = 0; const char* bone : {"weapon", "head", "fore_back", "leg_front"}) {
        const Vec2 place = figure(hero).anim.findBonePosition(bone);
        moved += (place - std::exchange(before[i++], place)).length();
      }
      still = moved < 2 ? still + 1 : 0;
      longest = std::max(longest, still);
    }
    EXPECT_LT(longest, 20) << motion << " " << times.back();
  }
}

TEST_F(Battlefield, EffectsEndByThemselvesButForLoopsWhichComeOnlyOnce) {
  const size_t before = drawings();
  // These six calls and the two below add four drawings between them. After three seconds one is
  // left, the loop, so the id given twice has not doubled it.
  for (const int id : {0, 999, 1003, 5002, 3002, 3002}) field.effect(enemy, id, 0);
  field.bomb(hero, ForceType::Right, {540, 525}, 5007, 1_s);
  field.missile(hero, enemy, 6001, EPathType::Bezier, 0.5_s);
  EXPECT_EQ(drawings(), before + 4);
  wait(3);
  EXPECT_EQ(drawings(), before + 1);
}

// Exported figures look to the left in their files.
TEST(OwnFigures, FightLikeTheGamesOwn) {
  testWithOwnFiles([](const OwnFiles& files) {
    const HeadlessCanvas canvas;
    // Writes the smallest figure that can fight: a lance 300 wide with its middle at -150, which
    // reaches from the root at 0 to the tip at -300, so it points left. The page lies in the
    // folder of the atlas.
    const auto write = [&](const std::string& path, const std::string& animations) {
      files.write("res/" + path + ".json",
                  R"({"bones": [{"name": "root"}, {"name": "tip", "parent": "root", "x": -300}],
        "slots": [{"name": "lance", "bone": "root", "attachment": "lance"}], "skins": [{"name": "default", "attachments":
        {"lance": {"lance": {"x": -150, "width": 300}}}}], "animations": {)" +
                      animations + "}}");
      files.write("res/" + path + ".atlas", "page.png\nlance\nbounds: 0, 0, 64, 8");
      files.paint("res/" + path.substr(0, path.rfind('/')) + "/page.png", 64, 64);
    };
    // An event without a time falls at 0, and the one at 1 gives the motion its length of a
    // second.
    const std::string hit = R"({"events": [{"name": "hit"}, {"time": 1, "name": "end"}]})";
    write("animation/hero/zhaoyun/zhaoyun", R"("idle": {}, "skill1": )" + hit);
    write("kit/fx/missile_arrow", R"("loop": )" + hit);
    g_DataConfig.init();
    Watched<> watched(fiveAgainstFive(), gameRows());
    CombatField& field = *watched.field;
    while (watched.battle->state != CombatState::Fight) watched.frame();
    const mxHero &left = *watched.battle->left.heros[0], &right = *watched.battle->right.heros[0];
    HeroFigure& figure = *field.figureOf(left);
    EXPECT_FLOAT_EQ(figure.anim.scale.y, 0.65f) << "he is as tall as others, however long his weapon";

    // A stroke in the first frame.
    field.sequence(left, "skill1", "idle", 0);
    // The stroke is at the very start of the motion and the blow a second later, so there is no
    // run-up to stretch. He must still get back to idle within three seconds.
    field.blows(left, std::vector{1_s});
    for (int i = 0; i < 180; ++i) scheduler().step(1 / 60.f);
    EXPECT_EQ(figure.anim.skeleton()->current()->name, "idle");

    for (const auto& [from, to] : {std::pair(&left, &right), std::pair(&right, &left)}) {
      const auto before = shown<Skeleton>(field);
      field.missile(*from, *to, 6001, EPathType::Line, 1_s);
      auto missiles = shown<Skeleton>(field);
      // What was there before is taken away, which leaves the new missile alone.
      std::erase_if(missiles, [&before](const Skeleton* one) { return contains(before, one); });
      ASSERT_EQ(missiles.size(), 1u);
      // The tip's place in the parent's space less the missile's own is the way the missile
      // points. Multiplied by the side's direction it has to be positive for both sides.
      const Vec2 tip = missiles[0]->toParent() * missiles[0]->findBone("tip")->position - missiles[0]->position;
      EXPECT_GT(tip.x * towardsEnemy(from->forceType), 200) << "it flies with its tip ahead";
    }
  });
}

// By the rules he is there at once; the eye follows him on his way.
TEST_F(Battlefield, WhatHappensToAHeroWhoLeapsShowsWhereHeLands) {
  const auto before = shown<Skeleton>(field);
  field.heroMoves(hero, {enemy.position.x - 100, enemy.position.y}, FIGHT_CHARGE_TIME);
  // Two frames, so that he is still on his way when the effect comes. Its place is compared both
  // with where he is now, which must be over 20 away, and with where he lands, which must be
  // within 10.
  wait(0.04);
  field.effect(hero, 5006, 0);
  auto effects = shown<Skeleton>(field);
  std::erase_if(effects, [&before](const Skeleton* one) { return contains(before, one); });
  ASSERT_EQ(effects.size(), 1u);
  const float place = effects.front()->position.x, underway = figure(hero).position.x;
  wait(0.2);
  EXPECT_NEAR(place, figure(hero).position.x, 10);
  EXPECT_GT(std::abs(place - underway), 20);
}

TEST(Missiles, AnArcRisesAQuarterOfItsWidthAndStraightUpIsALine) {
  // From x 600 to x 0 the width is 600, so the middle lies 150 up. Straight up the width is 0, the
  // arc has no rise, and the middle is half of 280.
  EXPECT_EQ((MissilePath{{600, 0}, {0, 0}, EPathType::Bezier}.at(0.5f)), (Vec2{300, 150}));
  EXPECT_EQ((MissilePath{{90, 0}, {90, 280}, EPathType::Bezier}.at(0.5f)), (Vec2{90, 140}));
}

TEST_F(Battlefield, TheFallenFadeAndTheRevivedAreBack) {
  enemy.addHp(&hero, -enemy.maxHp);
  enemy.setCurrState(HeroState::Die);
  wait(3.5);
  EXPECT_EQ(shown<HeroFigure>(field).size(), 9u);
  EXPECT_EQ(shown<mxHeroHud>(field).size(), 9u);
  // Health given to a fallen hero brings him back: his figure is opaque again after half a second
  // and his bar stands at a quarter.
  enemy.addHp(nullptr, enemy.maxHp / 4);
  wait(0.5);
  EXPECT_EQ(figure(enemy).opacity, 1);
  EXPECT_EQ(shown<mxHeroHud>(field).size(), 10u);
  field.settle();
  const auto& bar = figure(enemy).hud.at<ProgressBar>("hpFg");
  EXPECT_NEAR(bar.percentage(), 25, 1);
  EXPECT_GT(bar.size.w, 60);
}
