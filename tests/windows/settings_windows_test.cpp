// The settings in the running game: names, looks, sound, and the way out.
#include "gamebase/audio_system.h"
#include "gamebase/native.h"
#include "gamebase/text.h"
#include "gamebase/ui_animation.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamelogic/login/channel_sdk.h"
#include "gamelogic/login/login.h"
#include "gamelogic/settings/screens.h"
#include "in_game.h"

using testing::EndsWith;
using testing::StartsWith;

namespace {
// Starts each test as the veteran with the settings open and the texts in English. The language is
// set before entering, so the windows are built with it.
class InSettings : public InGame {
 protected:
  InSettings() {
    setLanguageConfig(ELanguageType::en);
    enter(kVeteran);
    press("btnSet");
  }
  ~InSettings() override {
    // Single tests change these globals, and the next test would inherit them.
    g_TSCheck = false;
    g_ChannelSdk = &g_NoChannelSdk;
  }

  void rename(const std::string& name) {
    type("edName", name);
    press("btnOk");
  }
  static const RoleBaseInfo& role() { return *g_GameData->RoleBaseInfo; }
};

TEST_F(InSettings, TheProfileTellsWhoThePlayerIs) {
  EXPECT_EQ(read("lbName"), role().RoleName);
  EXPECT_EQ(read("lbLevel"), "Lv.70");
  EXPECT_EQ(read("stage/value"), "24-5");
  EXPECT_EQ(read("legion/value"), text(10295));
  EXPECT_FALSE(sees("legion/btnLegion"));
  // The time left runs down; the two readings are compared as text, not as numbers.
  const std::string left = read("refresh/value");
  wait(2.1);
  EXPECT_LT(read("refresh/value"), left);

  EXPECT_FALSE(sees("btnAccount/point"));
  // 100 is the highest level, so MAX is shown, with the bare experience.
  change(R"({"data": {"RoleBaseInfo": {"Level": 100}, "RoleCommonInfo": {"RoleExp": 7},
                      "AccountAwardInfo": {"BindState": 0}}})");
  g_Login->loginChannel = EChannelType::mx;
  // Fifty digits long, yet the version must keep its beginning and its end.
  setConfigValue("current-version-code", std::string(50, '7'));
  g_TSCheck = true;
  showSetWnd();
  EXPECT_EQ(read("lbLevel"), "MAX Lv.100");
  EXPECT_EQ(read("lbExp"), "exp:7");
  EXPECT_THAT(read("lbVersion"), testing::AllOf(StartsWith("Game Version: 1.1"), EndsWith("-v1.5-en")));
  EXPECT_TRUE(sees("btnAccount/point"));
  EXPECT_FALSE(sees("btnCode"));
}

TEST_F(InSettings, ClosingGoesBackOneStepAndTheBackKeyAllTheWay) {
  press("btnSound");
  EXPECT_EQ(read("lbTitle"), text(11603));
  EXPECT_FALSE(sees("btnAccount"));
  // From the sound page the first close leads back to the profile, the second out.
  press("btnClose");
  EXPECT_TRUE(sees("btnReturn"));
  press("btnClose");
  EXPECT_FALSE(isShown("qnSetWnd"));

  showSetWnd(ESetTab::Head);
  EXPECT_TRUE(sees("btnChange"));
  play("key back\nuntil closed qnSetWnd");
}

TEST_F(InSettings, VolumesAndHintsAreKeptAtOnce) {
  press("btnSound");
  // The middle of the slider is 50, give or take 1. No button confirms it, and the effects stay at
  // 100.
  touchAt(middleOf("music/slider"));
  EXPECT_NEAR(toInt(getConfigValue(CONFIG_KEY_MUSIC_VALUE)), 50, 1);
  EXPECT_EQ(getConfigValue(CONFIG_KEY_EFFECT_VALUE), "100");
  press("tipTalk/toggle");
  EXPECT_FALSE(g_Self->kSetHandler->TipTalkNotify.isOn());
  EXPECT_TRUE(g_Self->kSetHandler->XilianNotify.isOn());
}

TEST_F(InSettings, ThePlayerLogsOutAndComesBackAsHeLeft) {
  press("btnName");
  rename("Lu Xun");
  // Types nothing: the login window must still know him. Whatever opens on entering is closed to
  // reach the settings.
  const auto comeBack = [this] {
    play("until window mxLoginWnd\nwait 2\ntap btnLogin\nuntil window qnMainWnd\nwait 2");
    closeAllBut("qnMainWnd");
    press("btnSet");
    EXPECT_EQ(read("lbName"), "Lu Xun");
  };
  tap("btnReturn");
  comeBack();

  // Another language takes the same way.
  press("btnSound");
  tap("=Français");
  comeBack();
  EXPECT_THAT(read("lbVersion"), EndsWith("-fr"));
}

TEST_F(InSettings, ARenameIsFreeThenTakesACardThenDiamonds) {
  const long long before = owned(EMoneyType::Diamond);
  press("btnName");
  EXPECT_TRUE(sees("free"));
  // Blank, a single letter, and one with a hyphen: each has its own message, and none may reach
  // the server.
  for (const auto& [name, why] : {std::pair("  ", 10762), {"云", 11586}, {"Lu-Xun", 10764}}) {
    rename(name);
    EXPECT_EQ(toast(), text(why)) << name;
  }
  EXPECT_FALSE(hasSent("GS_Reset_RoleName_Req"));
  rename(" 白鹤 ");
  EXPECT_EQ(read("lbName"), "白鹤");

  press("btnName");
  // The free rename is used up, so this one takes the single card and leaves the diamonds.
  EXPECT_EQ(read("price"), "1 /1");
  press("btnRandom");
  const std::string drawn = read("edName");
  press("btnOk");
  EXPECT_EQ(role().RoleName, drawn);
  EXPECT_EQ(owned(EMoneyType::Diamond), before);

  press("btnName");
  rename("Lu Xun");
  // With no card left the price is 100 diamonds.
  EXPECT_EQ(owned(EMoneyType::Diamond), before - 100);

  change(R"({"data": {"MoneyList": []}})");
  // The earlier renames have sent this request, too, and would hide that the last one doesn't.
  log.lines.clear();
  press("btnName");
  rename("Lu Meng");
  EXPECT_FALSE(hasSent("GS_Reset_RoleName_Req"));
}

TEST_F(InSettings, AnotherWindowGetsOnlyAGoodText) {
  std::string taken;
  // Adds instead of assigning, so a call for the refused "a" would show as "aVanguard".
  showChangeTextWnd("Team", [&](const std::string& name) { taken += name; });
  wait(0.4);
  rename("a");
  rename(" Vanguard ");
  EXPECT_EQ(taken, "Vanguard");
  EXPECT_FALSE(isShown("qnChangeTextWnd"));
}

TEST_F(InSettings, HeroesGiveTheirHeadsTheirArtAndTheirLooks) {
  change(R"({"data": {"HeroList": [
    {"HeroBaseInfo": {"TemplateId": 1002, "Level": 1, "QualityLevel": 1, "Star": 2}},
    {"HeroBaseInfo": {"TemplateId": 2006, "Level": 1, "QualityLevel": 2, "Star": 2}, "FashionAwake": {"FashionList": [1, 999]}},
    {"HeroBaseInfo": {"TemplateId": 2014, "Level": 1, "QualityLevel": 1, "Star": 6}}]}})");
  press("btnHead");
  press("btnChange");
  EXPECT_EQ(toast(), text(10794));
  // Places 2 to 5 hold the heads checked below, and look 999 gives none.
  EXPECT_FALSE(sees("btnLook#6"));
  // 2014 has six stars and is listed as 201400, and look 1 of 2006 adds 20061 beside the plain
  // 2006.
  for (int place = 2; const int head : {201400, 2006, 20061, 1002}) {
    press("btnLook#" + numText(place++));
    press("btnChange");
    EXPECT_EQ(role().HeadId, head);
    EXPECT_TRUE(make<mxUIAnimation>()->refreshHeroTemplateId(head)) << "a figure stands for the player";
  }
}

TEST_F(InSettings, AFrameIsActivatedFromItsItemAndStrengthensWhoWearsIt) {
  change(R"({"give": [[2, 3000003, 1]]})");
  showSetWnd();
  EXPECT_TRUE(sees("btnHeadFrame/point"));
  press("btnHeadFrame");
  press("btnChange");
  EXPECT_EQ(toast(), text(10536));
  // Without an item for it, this frame can be neither worn nor activated.
  press("btnLook#2");
  EXPECT_FALSE(sees("btnChange") || sees("btnActive"));

  // Copied before the frame is worn, for both numbers must rise.
  const double before = role().FV, ofHero = g_GameData->HeroList.front().HeroBaseInfo.FV;
  press("btnLook#3");
  EXPECT_EQ(read("bonus/value"), "+1%");
  press("btnActive");
  ASSERT_TRUE(isShown("qnActiveWnd"));
  press("btnClose");
  press("btnChange");
  EXPECT_EQ(role().HeadFrameId, 2);
  EXPECT_GT(role().FV, before);
  EXPECT_GT(g_GameData->HeroList.front().HeroBaseInfo.FV, ofHero);
  press("btnClose");
  EXPECT_FALSE(sees("btnHeadFrame/point"));
}

TEST_F(InSettings, AStyleIsActivatedAndWornFromThePopup) {
  change(R"({"give": [[2, 4000005, 1]]})");
  press("btnStyle");
  EXPECT_EQ(read("lbName"), text(11462));
  EXPECT_FALSE(sees("btnUse"));
  press("btnLook#3");
  EXPECT_FALSE(sees("btnUse"));
  press("btnLook#2");
  EXPECT_EQ(read("btnUse"), text(10166));
  // The same button twice: the first press activates the style and opens the popup, the second
  // wears it and closes the popup.
  press("btnUse");
  press("btnUse");
  EXPECT_FALSE(isShown("qnActiveWnd"));
  EXPECT_EQ(role().StyleId, 4);

  press("btnLook#1");
  EXPECT_EQ(read("btnUse"), text(11459));
  press("btnUse");
  EXPECT_EQ(role().StyleId, 1);
}

TEST_F(InSettings, ThePreviewIsReadPageByPage) {
  press("btnClose");
  press("btnPreview");
  // The pages come in this sequence, not by number; the third press closes the window.
  for (const int line : {11890, 11888, 11892}) {
    EXPECT_EQ(read("lbDesc1"), text(line));
    press("btnKnow");
  }
  EXPECT_FALSE(isShown("qnPreviewWnd"));
}

TEST_F(InSettings, EveryAnswerToTheCallForARatingIsCounted) {
  struct Store : ChannelSdk {
    void appReview() override { ++reviews; }
    int reviews = 0;
  } store;
  g_ChannelSdk = &store;
  for (const char* answer : {"btnClose", "btnComment"}) {
    showAppCommentWnd();
    // The back key must not close this window, so the answer can still be pressed.
    play("wait 0.4\nkey back");
    press(answer);
    EXPECT_FALSE(isShown("qnAppCommment"));
  }
  // Both answers count, but only btnComment leads to the review.
  EXPECT_EQ(getConfigValue("first_appcomment"), "2");
  EXPECT_EQ(store.reviews, 1);
}
}  // namespace
