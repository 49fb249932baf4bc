// The chat and the marquee, by touch.
#include <SDL.h>
#include <spawn.h>
#include <sys/wait.h>

#include <chrono>

#include "company.h"
#include "engine/app.h"
#include "engine/net/network.h"
#include "engine/scroll_view.h"
#include "gamebase/text.h"
#include "gamecore/hero/intro_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/social/chat_handler.h"
#include "gamecore/social/chat_record.h"
#include "gamelogic/chat/broadcast.h"
#include "gamelogic/chat/chat_button.h"
#include "gamelogic/chat/screens.h"
#include "gamelogic/friends/msg_friends.h"
#include "gamelogic/guild/msg_legion.h"
#include "gamelogic/login/login.h"
#include "gamelogic/main/screens.h"
#include "gamelogic/tavern/screens.h"
#include "in_game.h"
#include "practice/owned.h"
#include "practice/social/channels.h"
#include "practice/social/chat.h"

using testing::HasSubstr;

namespace {
// Drives the chat window by touch and supplies the other side of a talk in two ways. otherDoes()
// lets a second player act on the server, whose notices are then fetched, while receive() hands a
// line straight to the client's handler. The static helpers look at the list of lines, whose cells
// are reused, so they search by visibility or by text and not by a fixed place.
struct Chat : InGame {
  static mxChatHandler& chat() { return *g_Self->kChatHandler; }
  void open() { follow("chat", "qnChatWnd"); }
  // The words go into the play script between quotes without escaping, so they should hold no
  // quote themselves. The wait leaves time for the server's answer.
  void say(const std::string& words) { play("type edText \"" + words + "\"\ntap btnSend\nwait 0.2"); }
  void close(const std::string& window) {
    until(window);
    play("key back\nuntil closed " + window);
  }

  // The companion is created at the first call and kept, so a test talks to the same player
  // throughout, and tests without him pay nothing.
  Player& other() {
    if (!other_) other_ = &addCompanion(driver.world(), driver.player().serverId, "Mengde");
    return *other_;
  }
  void otherDoes(std::string_view request, const json::object& record = {}) {
    // The wait comes first so that the cool-down of his previous line cannot refuse this one. Each
    // call therefore moves the game's time on.
    wait(CD_CHAT_WORLD);
    actAs(driver.world(), other(), request, record);
    letNoticesCome();
  }
  void letNoticesCome() {
    // The heartbeat gives the server an occasion to answer; ten frames with short network waits
    // then let the client take in what came.
    g_SendRequest("HB_HeartBeat_Req", json::object());
    for (int i = 0; i < 10; ++i) driver.frame(), waitForNetwork(0.002);
  }
  static void receive(std::string words) {
    const double now = serverTime();
    chat().onNewChatNtf({textLine(EChatType::EWorld, {.RoleId = 9, .RoleName = "Ann"}, std::move(words), now)});
  }

  static ScrollView& view() { return control<ScrollView>("lines"); }
  static Node& newest() {
    const auto& cells = view().content().children();
    // Searched from the end, since hidden cells may follow the last one in use. The result is
    // dereferenced unchecked, so at least one line must be showing.
    return **std::find_if(cells.rbegin(), cells.rend(), [](const auto& cell) { return cell->visible; });
  }
  static bool isInView(const std::string& words) {
    // The leading "=" looks a label up by its text. It may exist and still be scrolled away, so
    // its middle must also lie within the list.
    const Node* const label = findControl("=" + words);
    return label && view().covers(label->middle());
  }
  // On the bubble's upper edge, beside whatever it shows.
  void tapNewest(const std::string& part) {
    // A window that is still opening or closing blocks touches, and a tap sent then would be lost.
    driver.awaitTouches();
    const Node& node = newest().at(part);
    // Twelve units below the top edge of the part; y grows upwards here.
    touchAt(node.worldOf({node.size.w / 2, node.size.h - 12}));
    wait(0.2);
  }

 private:
  Player* other_ = nullptr;
};
}  // namespace

TEST_F(Chat, APlayerAloneHearsFellowsWritesAndTranslates) {
  setLanguageConfig(ELanguageType::fr);
  enter(kVeteran);
  open();
  const ChatLines& lines = chat().getChatDatasByType(EChatType::EWorld);
  ASSERT_GT(lines.size(), 0);
  const Json sayings = readJson("config/practice/sayings.json");
  // The oldest line must be the opening line of one of the practice talks, in the language set
  // before entering.
  EXPECT_TRUE(std::ranges::any_of(listOf(at(sayings, "world")), [&](const Json& talk) {
    return textOf(at(listOf(talk).front(), "fr")) == lines[lines.first()].Content.Label;
  }));

  tap("btnSend");
  EXPECT_EQ(toast(), text(10708));
  // "#1" is no face and stays text, while "#007" becomes a picture and splits the line into two
  // labels, "we are #1 now " and " été". The translation later shows two spaces where the face
  // stood.
  say("we are #1 now #007 été");
  EXPECT_TRUE(isInView(" été"));
  EXPECT_THAT(textOf(newest().at("bubble")), HasSubstr("we are #1 now "));
  EXPECT_EQ(read("edText"), "");
  say("too soon");
  // A second may pass between sending and the toast, so 15 or 14 seconds left are both right. The
  // refused words stay in the field.
  EXPECT_THAT(toast(), testing::AnyOf(text(11314, 15), text(11314, 14)));
  EXPECT_EQ(read("edText"), "too soon");

  tapNewest("btnTranslate");
  until("qnCommonTransWnd");
  EXPECT_EQ(read("result/lbText"), "we are #1 now  été");
  play("tap btnLanguage\ntap language10");
  // The first translation is in the log too; clearing it makes the check prove that closing the
  // language list asks for another.
  log.lines.clear();
  play("tap btnClose\nwait 0.5");
  EXPECT_TRUE(log.contains("AS_Translate_Baidu_Ack"));
  EXPECT_EQ(chat().defaultTransLan, "de");
  close("qnCommonTransWnd");

  wait(CD_CHAT_WORLD);
  // A tapped face is sent at once as a line of its own, without btnSend, so the cool-down must be
  // over first.
  play("tap btnFace\ntap face7\nwait 0.2");
  EXPECT_EQ(textOf(at(sent("CS_Chat_Send_Req"), "Content")), "#007");
  tap("tab3");
  say("guild?");
  EXPECT_EQ(toast(), text(10710));

  const int heard = lines.end();
  // Each try moves the game five seconds on and then fetches notices, until a practice fellow has
  // said something new.
  driver.waitFor("a fellow", [&] { return wait(5), letNoticesCome(), lines.end() > heard; });
}

TEST_F(Chat, WhoTypesOnAKeyboardWritesLineAfterLine) {
  SDL_InitSubSystem(SDL_INIT_EVENTS);
  // The event goes through SDL's own queue and is read by the client's input code, so the test
  // covers the same path as a real keyboard.
  const auto hear = [this](SDL_Event event) {
    SDL_PushEvent(&event);
    pumpInput(client.hooks());
  };
  const auto strike = [&](SDL_Keycode key) {
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym.sym = key;
    hear(event);
    // A held Return repeats. The first press has sent the line, and the repeat must not send the
    // now empty field; the toast for empty lines would give it away.
    event.key.repeat = 1;
    if (key == SDLK_RETURN) hear(event);  // held a moment too long
    wait(0.2);
  };
  const auto write = [&](const char* words) {
    SDL_Event event{};
    event.type = SDL_TEXTINPUT;
    // Copies no more than the event's fixed text buffer holds and ends it with a zero; longer
    // words would be cut.
    SDL_strlcpy(event.text.text, words, sizeof event.text.text);
    hear(event);
    strike(SDLK_RETURN);
  };
  enter(kVeteran);
  open();
  tap("edText");
  write("one");
  EXPECT_TRUE(isInView("one"));
  write("two");
  EXPECT_EQ(read("edText"), "two") << "too soon";
  wait(CD_CHAT_WORLD);
  // "two" was refused and is still in the field, so the "!" is added to it and "two!" goes out as
  // one line.
  write("!");
  EXPECT_TRUE(isInView("two!"));
  EXPECT_NE(toast(), text(10708));
  EXPECT_TRUE(SDL_IsTextInputActive());

  // A touch outside the field ends text input, and what is typed after it reaches no field.
  touchAt(middleOf("lines"));
  EXPECT_FALSE(SDL_IsTextInputActive());
  write("to nobody");
  EXPECT_EQ(read("edText"), "");
  tap("edText");
  strike(SDLK_ESCAPE);
  EXPECT_FALSE(isShown("qnChatWnd") || SDL_IsTextInputActive());
  SDL_QuitSubSystem(SDL_INIT_EVENTS);
}

TEST_F(Chat, TheListFollowsOnlyAtItsEndAndNoLineMovesUnderTheEyes) {
  enter(kVeteran);
  driver.world().transact([&] {
    ChannelLog& kept = driver.world().shared<ChannelLog>(channelLogId(driver.player(), EChatType::EWorld));
    // The channel may hold lines already; they go, so that the 35 made here are the whole history
    // and can be counted.
    kept.lines.clear();
    for (int i = 0; i < 35; ++i)
      kept.lines.push_back({textLine(EChatType::EWorld, {.RoleName = "Ann"}, "old " + numText(i), calendarTime())});
  });
  open();
  EXPECT_TRUE(isInView("old 34"));
  EXPECT_FALSE(sees("=old 24"));

  // Older lines come page by page, above what he reads, until there are no more.
  for (int pull = 0; pull < 30 && !chat().isNoMoreData(EChatType::EWorld); ++pull) play("drag lines 0 -500\nwait 2");
  EXPECT_EQ(chat().getChatDatasByType(EChatType::EWorld).size(), 35);
  ASSERT_TRUE(isInView("old 0"));
  log.lines.clear();
  play("drag lines 0 -500\nwait 2");
  EXPECT_FALSE(hasSent("CS_Chat_Data_Req"));

  const Vec2 before = middleOf("=old 3");
  // The reader is far from the end, so 30 arrivals may not shift what he reads, not even by a
  // fraction.
  for (int i = 0; i < 30; ++i) receive("new " + numText(i));
  wait(0.2);
  EXPECT_EQ(middleOf("=old 3"), before);

  // The run of cells slides, and the lines move just as far as he turns the wheel.
  for (int line = 5; line < 34; ++line) {
    const std::string watched = "=old " + numText(line);
    const float from = middleOf(watched).y;
    stage().wheel(middleOf("lines"), -1);
    wait(0.1);
    // One step of the wheel is 110 units. If cells were reassigned at a wrong offset, the watched
    // line would jump by more or less than that.
    EXPECT_NEAR(middleOf(watched).y - from, 110, 0.5) << line;
  }

  // His own line brings the list to its end, and from there it follows new lines again.
  say("mine");
  EXPECT_TRUE(isInView("mine"));
  receive("after mine");
  EXPECT_TRUE(isInView("after mine"));
}

TEST_F(Chat, WhatOthersWriteFormatsNothingAndStaysInItsBubble) {
  enter(kVeteran);
  open();
  // In turn: a word too long for a line, colour tags with a face and printf marks, broken UTF-8
  // around a face, many line breaks, and faces between spaces and a run of "#".
  const std::string lines[] = {std::string(600, 'W'), "[color=0xFF0000]red[/color]#001 %s%n", "\xff\xe4\xb8#002\xf0",
                               "a\n\n\n\n\n\n\n\nb", std::string(40, ' ') + "#003#004" + std::string(200, '#')};
  for (const std::string& line : lines) {
    receive(line);
    Node &cell = newest(), &bubble = cell.at("bubble");
    for (const auto& part : bubble.children().back()->children()) {
      // Two opposite corners, one unit inside the part, are enough to show that the whole
      // rectangle lies within both the bubble and its cell.
      for (const Vec2 corner : {Vec2{1, 1}, Vec2{part->size.w - 1, part->size.h - 1}})
        EXPECT_TRUE(bubble.covers(part->worldOf(corner)) && cell.covers(part->worldOf(corner))) << line;
      // A colour tag written by a player must not take effect, so each label keeps the default
      // fill.
      if (const auto* label = dynamic_cast<Label*>(part.get())) { EXPECT_EQ(label->style().fill, TextStyle().fill); }
    }
  }

  // Of things that nobody knows the title is all, also in a cell that has shown another.
  const auto share = [](int kind, std::string_view data) {
    chat().onNewChatNtf({{EChatType::EWorld, {}, {"5", {"x"}}, ChatAction{kind, 1, parsed(data)}}});
  };
  // Thirty good shares fill the cells first. The bad ones then land in cells that have shown an
  // item, and remains of it would be visible.
  for (int i = 0; i < 30; ++i) share(EChatId::EquipShare, R"({"TemplateId": 1050101})");
  // The three texts are an object with unknown ids, an array and a bare number, so each kind meets
  // data of a wrong shape as well as wrong values.
  for (const int kind : {EChatId::EquipShare, EChatId::Hole5Share, EChatId::BarShare, EChatId::FormationShare})
    for (const char* data : {R"({"TemplateId": 42, "GemList": [{"Index": 99}]})", R"([{"Type": 6, "Id": -1}])", "7"}) {
      share(kind, data);
      for (const auto& body : newest().at("share").children()) EXPECT_EQ(body->visible, body->name == "lbShare");
      tapNewest("bubble");
      EXPECT_EQ(top(), "qnChatWnd");
    }
  // A kind outside the known ones shows no share at all, not even a title.
  share(77, "{}");
  EXPECT_FALSE(newest().at("share").visible);
}

TEST_F(Chat, SharesOfAnotherPlayerOpen) {
  enter(kVeteran);
  open();
  const json::object worn{
      {"SlotType", 1}, {"HeroTid", 2014}, {"EquipId", heroOf(other(), 2014).EquipList.at(0).Equip.EquipId}};
  const json::array drawn{Json(json::array{int(EResourceType::Hero), 2014, 1})};
  // BarShare must stay last: after the loop its bubble is still the newest, and the steps below
  // tap it once more to reach the tavern through btnAgain.
  const std::tuple<const char*, json::object, const char*> shares[] = {
      {"CS_Chat_HeroShare_Req", {{"TemplateId", 2014}}, "qnTipHeroWnd"},
      {"CS_Chat_EquipShare_Req", {{"SrcSlot", worn}}, "qnTipEquipWnd"},
      {"CS_Chat_FormationShare_Req", {}, "qnChatFormationInfoWnd"},
      {"CS_Chat_BarShare_Req", {{"AwardList", drawn}}, "qnChatBarInfoWnd"}};
  for (const auto& [request, record, window] : shares) {
    otherDoes(request, record);
    tapNewest("bubble");
    close(window);
  }
  tapNewest("bubble");
  tap("btnAgain");
  until("qnBarWnd");
  EXPECT_FALSE(isShown("qnChatWnd"));
}

TEST_F(Chat, WhatTheServerSharesOpensAndACommentIsVotedOn) {
  enter(kVeteran);
  open();
  const auto post = [&](const SharedInChat& share) {
    // Creates the companion before the transaction opens, since adding a player changes the world
    // as well.
    other();
    driver.world().transact([&] { postInChat(driver.world(), other(), share); });
    letNoticesCome();
    tapNewest("bubble");
  };
  post({.kind = EChatId::Hole5Share, .temp = 7, .data = toJson(heroOf(other(), 2014).EquipList.at(0).Equip)});
  EXPECT_TRUE(isShown("qnChatHole5InfoWnd") && !stage().isTouchEnabled());
  tap("btnTouchTest");

  const Json comment = parsed(R"({"CommentId": 5, "TemplateId": 2014, "Comment": "Fine", "Like": 14, "Dislike": 4})");
  // 14 likes against 4 dislikes do not make a comment hot yet; the update to 15 below does.
  post({EChatId::HeroComment, 8, {"hero.name.2014"}, comment, comment});
  until("qnChatHeroCommentInfoWnd");
  EXPECT_FALSE(sees("hot"));
  const auto vote = [&](const char* button) {
    play("tap " + std::string(button) + "\nwait 0.2");
    return fromJson<int>(at(sent("GS_Intro_HeroCommentLike_Req"), "State"));
  };
  EXPECT_EQ(vote("btnZan"), ELikeState::Like);
  // The server's answer is given by hand. With SelfState 1 the same button now takes the vote
  // back, so the next request carries Empty.
  g_Self->kIntroHandler->updateCommentDetail(
      json::object{{"CommentId", 5}, {"Like", 15}, {"Dislike", 4}, {"SelfState", 1}});
  EXPECT_TRUE(sees("hot"));
  EXPECT_EQ(vote("btnZan"), ELikeState::Empty);
  EXPECT_EQ(vote("btnCai"), ELikeState::Dislike);
}

TEST_F(Chat, AConversationIsMarkedReadKeptAndBlocked) {
  enter(kVeteran);
  const auto whisper = [&](const char* words) {
    otherDoes("CS_Chat_Send_Req", {{"ChatType", 4}, {"Content", words}, {"TargetId", driver.player().id()}});
  };
  open();
  whisper("psst");
  EXPECT_TRUE(g_Windows.top()->at("tab4/point").visible);
  tap("tab4");
  EXPECT_EQ(read("lbLast"), "psst");
  // Tab 4 opens on the list of partners, where there is nobody to write to yet; the field comes
  // with a conversation.
  EXPECT_FALSE(sees("edText"));
  tap("btnPartner");
  EXPECT_EQ(read("lbTitle"), "Mengde");
  EXPECT_FALSE(g_Windows.top()->at("tab4/point").visible);
  say("one");
  say("two");  // no cool-down here
  EXPECT_TRUE(isInView("psst") && isInView("two"));

  play("key back");
  // The window is closed when this arrives, so it counts as unread. Opening the chat returns to
  // the conversation and clears the point.
  whisper("still there?");
  EXPECT_TRUE(chat().hasRedPoint());
  open();
  EXPECT_TRUE(isInView("still there?"));
  EXPECT_FALSE(chat().hasRedPoint());

  tapNewest("btnHead");
  until("qnTipPlayerWnd");
  tap("btnShield");
  close("qnTipPlayerWnd");
  // The companion is shielded now, so his words may not reach the list.
  whisper("hello?");
  EXPECT_FALSE(sees("=hello?"));

  play("tap btnClose\ntap btnDelete");
  EXPECT_TRUE(sees("empty"));
  showChatPrivate(*other().data.RoleBaseInfo);
  wait(0.1);
  EXPECT_TRUE(isInView("psst"));  // from the device's file
}

TEST_F(Chat, AGuildsTalkIsReadByItsMembersAndEndsWithTheGuild) {
  enter(kVeteran);
  const long long guilds[] = {1001, 1003};
  driver.world().transact([&] {
    // Both guilds get 30 lines before he joins, so he has to fetch their history from the server.
    for (const long long guild : guilds)
      for (int i = 0; i < 30; ++i)
        driver.world()
            .shared<ChannelLog>(channelLogId(guild, EChatType::ELegion))
            .lines.push_back(
                {textLine(EChatType::ELegion, {.RoleName = "Ann"}, numText(guild) + " " + numText(i), calendarTime())});
  });
  open();
  tap("tab3");
  play("drag lines 0 -500\nwait 2");
  // Without a guild there is no channel to read, and pulling must bring nothing.
  EXPECT_EQ(chat().getChatDatasByType(EChatType::ELegion).size(), 0);

  for (const long long guild : guilds) {
    GS_Legion_Apply_Req(guild);
    wait(1);
    showChat(EChatType::ELegion);
    for (int pull = 0; pull < 30 && !chat().isNoMoreData(EChatType::ELegion); ++pull) play("drag lines 0 -500\nwait 2");
    const ChatLines& lines = chat().getChatDatasByType(EChatType::ELegion);
    std::map<std::string, int> heard;
    for (int line = lines.first(); line < lines.end(); ++line)
      if (lines[line].RoleBaseInfo.RoleId == 0) ++heard[lines[line].Content.Label.substr(0, 4)];
    // One key with 30 lines means that nothing is missing or doubled and that nothing of the
    // earlier guild is left.
    EXPECT_THAT(heard, testing::ElementsAre(std::pair(numText(guild), 30)));
    GS_Legion_Quit_Req();
    // Leaving starts a wait before the next application; it is cleared so that the second guild
    // can be joined at once.
    GS_Legion_ClearJoinCD_Req();
    wait(1);
  }
}

TEST_F(Chat, OneStoreShowsTheRulesOnceAndTheButtonTheLastLines) {
  enter(kVeteran);
  g_Login->channel = EChannelType::onestore;
  const auto button = make<qnChatBtnCommon>();
  // Of the last lines "#002" is a face alone and gives the button no text, so below "three" comes
  // "two".
  for (const char* words : {"one", "two #001", "#002", "three"}) receive(words);
  EXPECT_EQ(textOf(button->at("lbLine1")), "[" + text(11184) + "] three");
  EXPECT_THAT(textOf(button->at("lbLine2")), HasSubstr("two"));

  onChat();
  until("qnChatRuleWnd");
  tap("btnOk");
  close("qnChatWnd");
  onChat();
  EXPECT_TRUE(isShown("qnChatWnd"));
}

TEST_F(Chat, TheMarqueeWaitsForTheTavernAndGoesToTheSystemChannel) {
  enter(kVeteran);
  const auto shown = [](const char* name) {
    Node* const node = stage().scene().find(name);
    return node && node->isShown() ? textOf(*node) : "";
  };
  showBarWnd();
  driver.world().transact([&] { announce(driver.world(), driver.player().serverId, 44, {"Ann", "40"}); });
  letNoticesCome();
  // An empty announcement has nothing to show; the count of two system lines at the end proves
  // that it left none.
  g_Broadcast.refreshBrocast({});
  g_Broadcast.refreshBrocastStr("second");
  for (int i = 0; i < 2; ++i) g_Broadcast.refreshTurnInfoStr("done", true);
  wait(1.2);
  EXPECT_EQ(shown("lbMarquee"), "");
  EXPECT_EQ(shown("lbBanner"), "done");
  wait(3.5);
  // The same banner text was given twice, yet after 4.7 seconds in all nothing is left of it.
  EXPECT_EQ(shown("lbBanner"), "");

  std::string notice = "[color=0xFF0000]Maintenance[/color]";
  // Twelve additions make the notice far wider than the screen, so the banner has to keep both its
  // edges inside the scene.
  for (int hour = 1; hour <= 12; ++hour) notice += " at " + numText(hour) + " o'clock";
  g_Broadcast.refreshTurnInfoStr(notice, false);
  wait(1.6);
  const Node& banner = stage().scene().at("banner");
  EXPECT_THAT(shown("lbBanner"), testing::StartsWith("Maintenance at"));
  EXPECT_GE(banner.worldOf({}).x, 0);
  EXPECT_LE(banner.worldOf({banner.size.w, 0}).x, stage().scene().size.w);
  wait(3);

  // Leaving the tavern releases the marquee, which then shows the waiting lines in the order they
  // came.
  play("key back\nwait 1.2");
  const std::string news = shown("lbMarquee");
  EXPECT_TRUE(news.find("Ann") != news.npos && news.find("[color") == news.npos) << news;
  driver.waitFor("the next", [&] { return shown("lbMarquee") == "second"; });
  const ChatLines& system = chat().getChatDatasByType(EChatType::ESystem);
  ASSERT_EQ(system.size(), 2);
  EXPECT_EQ(system[system.first()].Content.Label, news);
}

// ---- Two clients: a process has only one, so this program is started once more for the other. ----

namespace {
struct TwoClients : Chat {
  // The other one lives by the real clock.
  bool waitForPeer(const std::function<bool()>& test) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(120);
    while (!test() && std::chrono::steady_clock::now() < end) driver.frame(), waitForNetwork(0.02);
    // Asks once more after the loop, so the test must bear being repeated after it has come true.
    return test();
  }
};
}  // namespace

TEST_F(TwoClients, DISABLED_TheOtherSide) {
  // The variable is set by TalkOverSockets when it starts this program again; a run without it has
  // no server to join and skips.
  const char* const services = std::getenv("SERVICES");
  if (!services) GTEST_SKIP();
  g_Services = fromJson<Services>(parsed(services));
  // The server is another process: the game's time must not run away from it.
  g_GameStateMachine->addService([](float) { waitForNetwork(0.02); });
  enter();
  fakeState();  // the server that knows him is the other one's
  // The level is the signal to go on: the other process raises it to 5 once it has found this
  // player.
  ASSERT_TRUE(waitForPeer([] { return g_Self->getLevel() == 5; }));
  showMain();
  open();
  say("anybody?");
  ASSERT_TRUE(waitForPeer([] { return chat().hasRedPoint(); }));
  play("tap tab4\ntap btnPartner");
  EXPECT_TRUE(isInView("Ça va ? "));
  say("很好 #049");
}

TEST_F(TwoClients, TalkOverSockets) {
  enter(kVeteran);
  change(R"({"data": {"RoleBaseInfo": {"RoleName": "Xuande"}}})");
  // The link names the running program itself. The texts are kept in variables because the
  // argument array needs writable characters that live until the start.
  std::string program = "/proc/self/exe", filter = "--gtest_filter=TwoClients.DISABLED_TheOtherSide",
              disabled = "--gtest_also_run_disabled_tests";
  char* const arguments[] = {program.data(), filter.data(), disabled.data(), nullptr};
  // The new process copies the environment when it starts, so the services must be set before it
  // and can be removed right after.
  setenv("SERVICES", toText(toJson(g_Services)).c_str(), 1);
  pid_t peer = 0;
  ASSERT_EQ(posix_spawn(&peer, program.c_str(), nullptr, nullptr, arguments, environ), 0);
  unsetenv("SERVICES");

  // His first line in the world channel tells that he is in.
  World& world = driver.world();
  const auto arrived = [&] { return world.byName(driver.player().serverId, "Wanderer"); };
  ASSERT_TRUE(waitForPeer(arrived));
  world.transact([&] {
    world.edit(arrived()->id()).data.RoleBaseInfo.edit().Level = 5;
    world.sync(arrived()->id(), "GS_Game_Data_Req");  // he may have been told of himself already
  });
  ASSERT_TRUE(waitForPeer([] { return chat().getChatDatasByType(EChatType::EWorld).size() > 0; }));
  open();
  askForCard(arrived()->id());
  until("qnTipPlayerWnd");
  tap("btnChat");
  say("Ça va ? #052");

  EXPECT_TRUE(waitForPeer([] { return isInView("很好 "); }));
  int status = -1;
  // Once the child has been collected, a second waitpid would fail; the changed status answers
  // instead when the test is repeated.
  ASSERT_TRUE(waitForPeer([&] { return status != -1 || waitpid(peer, &status, WNOHANG) == peer; }));
  EXPECT_EQ(status, 0);
}
