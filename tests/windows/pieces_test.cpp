// The pieces that windows are put together from.
#include "engine/canvas.h"
#include "engine/scheduler.h"
#include "gamebase/claim_button.h"
#include "gamebase/color.h"
#include "gamebase/count_stepper.h"
#include "gamebase/layout.h"
#include "gamebase/layout_source.h"
#include "gamebase/services.h"
#include "gamebase/ui_effect.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/hero_face.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/common/tip_talk.h"
#include "gamelogic/common/web_link.h"
#include "gamelogic/login/login.h"
#include "tour.h"

namespace {
// The veteran owns 120 of the pills, one too few, and enough gold for this sum once but not twice.
const Award gold{EResourceType::Money, EMoneyType::Gold, 5'000'000}, pills{EResourceType::Item, 4020501, 121};

// One window with every shared piece in it, so that they can be looked at together and their nodes
// asked for by name.
class AllPieces : public Wnd<AllPieces> {
 public:
  static constexpr WndTraits traits{.layout = "all_pieces"};
  AllPieces() {
    whileShown({Event_Update_Data}, [this] { refresh(); });
  }
  static void open() {
    // The layout has to be known under the name in traits before openWnd() builds the window. The
    // repeated claim becomes claim1 to claim4, which refresh() fills one by one.
    addLayoutSource("all_pieces", R"(
      <popup>
        <row gap="30" level="top"><hero_face name="own" fight="yes"/><hero_face name="wanted" type="yes"/><hero_face name="small" size="112" rarity=""/></row>
        <hero_caption name="caption"/><hero_ratings name="ratings"/>
        <row gap="20"><stars name="hero" size="22"/><stars name="halves" size="22"/></row><stars name="tiers"/>
        <costs name="costs"/><price name="price"/><stepper name="stepper"/>
        <grid columns="2" gap="8"><claim repeat="4" name="claim{n}"/></grid>
      </popup>)");
    openWnd<AllPieces>();
  }

  // Runs again with each update of the data while the window is shown, so it sets every piece from
  // the start; the stepper goes back to 1 as well.
  void refresh() {
    HeroFace own = faceOf(*ownHero(3014)), wanted = faceOf(*mxHeroTable.getRecord(1023));
    own.selected = wanted.dimmed = true;
    own.mark = HeroFace::Mark::Point;
    wanted.fragments = {32, 80};
    showFace(at("own"), own);
    showFace(at("wanted"), wanted);
    showFace(at("small"), faceOf(*ownHero(2014)));
    mxHeroHelper::setAvatarDescPath(at("caption"), 3014);
    mxHeroHelper::setAvatarTagPath(at("ratings"), 3014);
    mxUIEffect::centerHeroStar(at("hero"), 3);
    mxUIEffect::centerEquipStar(at("halves"), 5);
    mxUIEffect::refreshStar(at("tiers"), 7);
    showCosts(at("costs"), {gold, pills});
    showPrice(at("price"), gold);
    stepper.start(1, 100);
    showClaim(at("claim1"), Claim::Open, {[] {}});
    showClaim(at("claim2"), Claim::Locked, {[] {}, [] {}});
    showClaim(at("claim3"), Claim::Locked, {[] {}});
    showClaim(at("claim4"), Claim::Taken, {[] {}});
  }
  // Members are made before the constructor's body runs, so the base class must already have the
  // layout's nodes when at() is called here.
  CountStepper stepper{at("stepper"), {}};
};
}  // namespace

TEST_F(Tour, SharedPieces) { visit({{"AllPieces", AllPieces::open}}); }

TEST_F(InGame, CostsAreJudgedByWhatThePlayerHas) {
  enter(kVeteran);
  AllPieces::open();
  const auto& slots = findWnd<AllPieces>()->at("costs").children();
  EXPECT_EQ(slots[0]->at<Label>("judged").style().fill, FONT_COLOR_GREEN);
  EXPECT_EQ(slots[1]->at<Label>("judged").style().fill, FONT_COLOR_RED);
  EXPECT_EQ(slots[1]->at<Label>("judged").text() + slots[1]->at<Label>("needed").text(), "120/121");
  // Two costs were given, so the slot left over must be hidden.
  EXPECT_FALSE(slots[2]->visible);

  std::string heard;
  // Makes a step that writes down its word, so that the string tells afterwards which steps ran
  // and in what order.
  const auto say = [&heard](const char* word) { return [&heard, word] { heard += word; }; };
  EXPECT_TRUE(attempt({need(true, say("a")), afford({gold})}, say("sent ")));
  // The first need that fails speaks and ends the attempt: "b" is heard, but neither "c" nor "sent
  // ".
  EXPECT_FALSE(attempt({need(false, say("b")), need(false, say("c"))}, say("sent ")));
  EXPECT_FALSE(attempt({afford({gold, gold})}, say("sent "))) << "each alone is owned, both together are not";
  EXPECT_EQ(heard, "sent b");
  attempt({affordDiamonds(1e6)});
  EXPECT_TRUE(isShown("qnMessageNewBoxWnd"));
}

TEST(CountStepper, ComesToRestOnTens) {
  using enum CountStepper::Kind;
  // The ends count as much as the tens. From 10 down it goes to 1 and not to 0, from 30 of 37 up
  // to 37 and not to 40, and from 1 up to 10 and not to 11. The two kinds differ at 25 of 37,
  // where Many goes to 35 and Few to 30. With nothing to be had the count stays as it was, 0 or 1.
  const struct {
    CountStepper::Kind kind;
    int from, most;
    const char* button;
    int to;
  } cases[]{{Many, 25, 99, "btnMin", 20}, {Many, 20, 99, "btnMin", 10}, {Many, 13, 99, "btnMin", 3},
            {Many, 10, 99, "btnMin", 1},  {Many, 1, 100, "btnMax", 10}, {Many, 15, 100, "btnMax", 20},
            {Many, 25, 37, "btnMax", 35}, {Many, 30, 37, "btnMax", 37}, {Few, 25, 37, "btnMax", 30},
            {Few, 35, 37, "btnMax", 37},  {Few, 3, 3, "btnAdd", 3},     {Many, 0, 0, "btnDec", 0},
            {Many, 1, 0, "btnMax", 1},    {Few, 1, 5, "btnDec", 1}};
  addLayoutSource("a_stepper", "<stepper/>");
  for (const auto& [kind, from, most, button, to] : cases) {
    const Ref<Node> node = loadLayoutNode("a_stepper");
    CountStepper stepper(*node, {}, kind);
    stepper.start(from, most);
    // Places the buttons; the touch below is worked out from where they lie.
    node->settle();
    Node& pressed = node->at(button);
    const Vec2 at = pressed.worldOf({5, 5});
    pressed.onTouchBegan({at, at, at});
    pressed.onTouchEnded({at, at, at});
    EXPECT_EQ(stepper.count(), to) << from << " of " << most << ", " << button;
  }
}

TEST(Blocking, EndsWithItsActionHoweverThatEnds) {
  const Ref<Node> node = make<Node>();
  // Only the first delay blocks. At 0.5 seconds touch is off, at 1.1 it is back although the
  // second delay is still running.
  node->run(sequence({blocking(delay(1)), delay(1)}));
  scheduler().step(0.5f);
  EXPECT_FALSE(stage().isTouchEnabled());
  scheduler().step(0.6f);
  EXPECT_TRUE(stage().isTouchEnabled());
  node->run(blocking(delay(1)));
  // Taken away before its second is over, the action never finishes, and must still give touch
  // back.
  node->remove();
  EXPECT_TRUE(stage().isTouchEnabled());
}

TEST(HeroHelper, RoundsFlatValuesAndRoundsRatesUp) {
  const std::vector<Attr> attrs{{EAttrType::HP, EAttrAdditionType::Fixed, 1234.5},
                                {EAttrType::Violent, EAttrAdditionType::Percent, 0.15}};
  using Table = std::map<int, double>;
  // 1234.5 becomes 1235, and the rate of 0.15 is raised to a whole 1.
  EXPECT_EQ(mxHeroHelper::getHeroAttributeTable(attrs), (Table{{EAttrType::HP, 1235}, {EAttrType::Violent, 1}}));
  // Scaled down by 100 it is 12.345, which rounds to 12.
  EXPECT_EQ(mxHeroHelper::getHeroAttributeTable(attrs, 100).at(EAttrType::HP), 12);
  // As words the rate is not rounded up: 0.15 reads as 15%.
  EXPECT_THAT(mxHeroHelper::getAttributeString(attrs[1]), testing::EndsWith(" +15%"));
}

TEST_F(InGame, ABubbleHasRoomForWhateverIsSaidNext) {
  enter();
  setLanguageConfig(ELanguageType::fr);
  const auto place = make<Node>(frameSize());
  // One bubble serves for all the heroes, so a room measured for an earlier, shorter line would be
  // found out by a longer one.
  qnTipTalk& talk = createTipTalk(*place, *place, {360, 700});
  for (const HeroRow& hero : mxHeroTable.records) {
    talk.refresh(hero.id, ETalkType::Click);
    // The bubble's own actions are stopped and it is made fully visible by hand, so that it cannot
    // be hidden or half faded while it is read.
    talk.stopActions();
    talk.visible = true;
    talk.opacity = 1;
    EXPECT_THAT(proofread(talk), testing::IsEmpty());
  }
}

TEST_F(InGame, ABubbleStaysOnTheScreenWhereverItsSpeakerGoes) {
  enter();
  const auto window = make<Node>(frameSize());
  Node& speaker = window->add(make<Node>());
  qnTipTalk& talk = createTipTalk(*window, speaker, {30, 150});
  // The longest talk needs the most room and is the hardest to keep on the screen.
  const HeroRow& longest = *std::ranges::max_element(mxHeroTable.records, {}, [](const HeroRow& hero) {
    return mxHeroTable.getTalkString(hero.id, ETalkType::Click).size();
  });
  talk.refresh(longest.id, ETalkType::Click);
  for (const float x : {10, 200, 350, 370, 500, 710}) {
    speaker.position = {x, 400};
    // Gives the bubble a few frames to follow its speaker before it is measured.
    wait(0.05);
    window->settle();
    const Node& paper = talk.at("paper");
    const float left = paper.worldOf({}).x, right = paper.worldOf({paper.size.w, 0}).x;
    EXPECT_TRUE(left >= 0 && right <= frameSize().w) << x << ": " << left << " to " << right;
    // Left of 360 the paper begins 30 to the right of him, and from there on it ends 30 to his
    // left: at 200 its left edge is at 230, at 500 its right edge is at 470.
    EXPECT_NEAR(x < 360 ? left : right, x < 360 ? x + 30 : x - 30, 1) << "it has left his mouth";
  }
}

TEST_F(InGame, OnlyTheOperatorsPagesLearnWhoComes) {
  g_Services.ownHosts = {"home.example"};
  // The ampersand and the space must arrive encoded, or the value would break into two parameters.
  g_Login->device_uuid = "d&e v";
  g_Login->guid = "7";
  EXPECT_THAT(
      addressForPlayer("https://home.example/news"),
      testing::MatchesRegex(R"(https://home.example/news/\?imei=d%26e%20v&guid=7&channel=.+&version=.+&lang=.+)"));
  // The host has to match as a whole. Here the operator's name is missing, is only the beginning
  // of a longer host, stands before the @ where a user's name goes, or is part of the query, and
  // each address must come back unchanged.
  for (const char* other : {"https://chat.example/invite", "https://home.example.evil.example/",
                            "https://home.example@evil.example/", "https://evil.example/?to=https://home.example/"})
    EXPECT_EQ(addressForPlayer(other), other);
}
