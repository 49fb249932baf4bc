// What the practice server lets players do with each other, and what it doesn't.
#include "engine/strings.h"
#include "gamecore/social/chat_record.h"
#include "gamecore/social/rank_tables.h"
#include "practice/fellows.h"
#include "practice/social/channels.h"
#include "practice/social/chat.h"
#include "practice/social/sayings.h"
#include "rules.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
// Every test starts with three real players at level 30, because world chat is refused as Locked
// to a newcomer who was not raised. The references other and third are members, so they are bound
// before the constructor body takes their addresses.
struct SocialRules : NewPlayerRules {
  SocialRules() {
    for (Player* one : {&player, &other, &third}) {
      one->data.RoleBaseInfo.edit().Level = 30;
      one->commit();
    }
    enterAnew();
  }

  // Builds the request from a JSON object rather than a pattern, so quotes or accents in the words
  // can't break it. The answer is 0 or the refusal; target matters to private lines alone.
  int say(Player& who, int channel, const std::string& words, long long target = 0) {
    return askAs(who, "CS_Chat_Send_Req",
                 toText(json::object{{"ChatType", channel}, {"Content", words}, {"TargetId", target}}));
  }
  int about(Player& who, std::string_view request, long long id) {
    return askAs(who, request, fillText(R"({"PlayerId": %d})", id));
  }
  // Returns the labels newest first, leaving out the first start of them. They are read from
  // answer_, which belongs to the latest request, so the raw ChatList can still be inspected there
  // afterwards.
  std::vector<std::string> history(Player& who, int channel, int start = 0) {
    EXPECT_EQ(askAs(who, "CS_Chat_Data_Req", fillText(R"({"ChatType": %d, "Start": %d})", channel, start)), 0);
    std::vector<std::string> said;
    for (const auto& line : fromJson<std::vector<ChatRecord>>(answer_["ChatList"])) said.push_back(line.Content.Label);
    return said;
  }
  // Some tests call this merely to make the player send a request, since that is when lines kept
  // for him are handed over.
  std::vector<FriendsDetail> friendsOf(Player& who) {
    askAs(who, "GS_Friends_List_Req");
    return fromJson<std::vector<FriendsDetail>>(answer_["FriendsList"]);
  }
  long long points(const Player& who) const { return who.count({EResourceType::Money, EMoneyType::Friendly}); }

  Player &other = addPlayer("Mengde"), &third = addPlayer("Zhongmou");
};
}  // namespace

TEST_F(SocialRules, NobodyWritesAsAnotherOrFasterThanAllowed) {
  // The request claims another sender and an attached action. The server has to put in the real
  // sender and drop the action, so what the other player hears carries the id of player and counts
  // as text.
  EXPECT_EQ(ask("CS_Chat_Send_Req",
                R"({"ChatType": 1, "Content": "one", "RoleBaseInfo": {"RoleId": 2}, "Action": {"Type": 4}})"),
            0);
  EXPECT_THAT(heardBy(player), IsEmpty());  // his client shows it by itself
  ASSERT_EQ(heardBy(other).size(), 1);
  EXPECT_EQ(heardBy(other)[0].RoleBaseInfo.RoleId, player.id());
  EXPECT_TRUE(heardBy(other)[0].isText());

  // One cooldown covers world chat and shared formations alike, and a refused line reaches nobody.
  // Advancing by exactly CD_CHAT_WORLD is enough to speak again.
  EXPECT_EQ(say(player, EChatType::EWorld, "too soon"), ERefusal::Muted);
  EXPECT_EQ(ask("CS_Chat_FormationShare_Req"), ERefusal::Muted);
  EXPECT_THAT(heardBy(other), IsEmpty());
  clock.advance(CD_CHAT_WORLD);
  // An overlong line is accepted but cut: of 5000 letters 600 remain.
  EXPECT_EQ(say(player, EChatType::EWorld, std::string(5000, 'a')), 0);
  EXPECT_THAT(history(other, EChatType::EWorld), ElementsAre(std::string(600, 'a'), "one"));
  EXPECT_THAT(history(other, EChatType::EWorld, 1), ElementsAre("one"));
  // A start beyond the end of the log is answered with success and an empty list, not with a
  // refusal.
  EXPECT_THAT(history(other, EChatType::EWorld, 99), IsEmpty());

  // The other player has said nothing so far, so no cooldown can hide the reason that is tested
  // here.
  EXPECT_EQ(say(other, EChatType::ESystem, "free diamonds"), ERefusal::IllegalRequest);
  EXPECT_EQ(say(other, EChatType::EWorld, ""), ERefusal::IllegalRequest);
  EXPECT_EQ(say(other, EChatType::EPrivate, "anybody?", 4711), ERefusal::NoSuchPlayer);
  EXPECT_EQ(say(addPlayer("Newcomer"), EChatType::EWorld, "hello"), ERefusal::Locked);
}

TEST_F(SocialRules, WhatWasSaidWhileAClockWasAheadGrowsOldLikeTheRest) {
  // The first line is stamped a year ahead, then the clock goes back. The later line must still be
  // listed first, and no stamp given out may lie in the future, or the old line would stay on top
  // for a year.
  clock.skipDays(365);
  EXPECT_EQ(say(player, EChatType::EWorld, "next year"), 0);
  clock.skipDays(-365);
  EXPECT_EQ(say(other, EChatType::EWorld, "now"), 0);
  EXPECT_THAT(history(third, EChatType::EWorld), ElementsAre("now", "next year"));
  // These are still the records that the history request above left in answer_.
  for (const Json& line : listOf(answer_["ChatList"])) EXPECT_LE(numberOf(at(line, "ChatTm")), calendarTime());
}

TEST_F(SocialRules, GuildAndPrivateLinesReachOnlyTheirReaders) {
  EXPECT_EQ(say(player, EChatType::ELegion, "anybody?"), ERefusal::NoLegion);
  // Both joins must succeed and lead to the same legion, otherwise the checks below would prove
  // nothing about who hears legion chat.
  for (Player* member : {&player, &other}) ASSERT_EQ(askAs(*member, "GS_Legion_JoinQuick_Req"), 0);
  ASSERT_EQ(player.data.LegionInfo->LegionId, other.data.LegionInfo->LegionId);
  EXPECT_EQ(say(player, EChatType::ELegion, "among us"), 0);
  EXPECT_EQ(heardBy(other).size(), 1);
  EXPECT_THAT(heardBy(third), IsEmpty());
  // Reading the legion channel without a legion succeeds with an empty list, whereas writing to it
  // is refused with NoLegion.
  EXPECT_THAT(history(third, EChatType::ELegion), IsEmpty());

  // A private line to somebody offline is accepted and kept without any notice. The first request
  // after the return delivers it, the second brings nothing more.
  world.setOnline(other.id(), false);
  EXPECT_EQ(say(player, EChatType::EPrivate, "for you", other.id()), 0);
  EXPECT_THAT(notices, IsEmpty());
  EXPECT_THAT(history(third, EChatType::EPrivate), IsEmpty());
  world.setOnline(other.id(), true);
  friendsOf(other);
  ASSERT_EQ(heardBy(other).size(), 1);
  EXPECT_EQ(heardBy(other)[0].Content.Label, "for you");
  friendsOf(other);
  EXPECT_THAT(heardBy(other), IsEmpty());
}

TEST_F(SocialRules, WhoIsAloneIsAnsweredToThePointAndNeverTheSame) {
  // Says one line and returns the single answer to it. The cooldown is waited out first, so that
  // questions can follow each other. The answer must not come at once but within live(10), and
  // lines on other channels are left out of the count.
  const auto answerTo = [&](int channel, const std::string& words, long long target = 0) {
    clock.advance(CD_CHAT_WORLD);
    EXPECT_EQ(say(player, channel, words, target), 0);
    EXPECT_THAT(heardBy(player), IsEmpty()) << "in the same instant";
    live(10);
    std::vector<ChatRecord> heard = heardBy(player);
    std::erase_if(heard, [&](const ChatRecord& line) { return line.ChatType != channel; });
    EXPECT_EQ(heard.size(), 1) << words;
    // A failed EXPECT does not stop the lambda, so an empty record is returned instead of calling
    // back() on an empty vector.
    return heard.empty() ? ChatRecord() : heard.back();
  };
  live(1);
  say(player, EChatType::EWorld, "Hello!");
  live(10);
  EXPECT_THAT(heardBy(player), IsEmpty()) << "others are there";
  // Fellows answer in the world channel only when no other real player is online, so both must
  // leave before the questions start.
  for (const Player* one : {&other, &third}) world.setOnline(one->id(), false);

  // Each line is paired with the start of the saying expected in return. Case and language must
  // not matter, "hi" inside "this" or "history" is no greeting, and being stuck counts for more
  // than the "hi" before it.
  const std::pair<const char*, const char*> questions[] = {
      {"How do I get more GOLD?", "gold"},    {"Où sont les gemmes ?", "gems"},
      {"怎麼強化裝備？", "equipment"},        {"Bonsoir à tous", "hello"},
      {"this is a history", "remark"},        {"what is that?", "question"},
      {"hi, I can't beat Zhang Fei", "stuck"}};
  for (const auto& [words, occasion] : questions) {
    answerTo(EChatType::EWorld, words);
    // The client hears finished text, so the key of the saying is taken from the log itself. There
    // the newest line stands last, the reverse of what history returns.
    const KeptLine& answer = world.peek<ChannelLog>(channelLogId(player, EChatType::EWorld)).lines.back();
    EXPECT_THAT(answer.saying, testing::StartsWith(occasion)) << words;
    EXPECT_TRUE(isFellowId(answer.RoleBaseInfo.RoleId));
  }
  // In the first pass the player has no legion and must get lines for outsiders. The join at the
  // end of that pass makes him a member for the second.
  for (const char* audience : {"outsiders", "members"}) {
    for (int i = 0; i < 3; ++i) {
      answerTo(EChatType::EWorld, "legion?");
      const KeptLine& answer = world.peek<ChannelLog>(channelLogId(player, EChatType::EWorld)).lines.back();
      EXPECT_EQ(audienceOf(answer.saying).to, audience) << answer.saying;
    }
    ask("GS_Legion_JoinQuick_Req");
  }

  std::set<std::string> answers;
  const long long fellow = fellowId(kServer, 7);
  for (int i = 0; i < 20; ++i) {
    const ChatRecord answer = answerTo(EChatType::EPrivate, "gold?", fellow);
    EXPECT_EQ(std::pair(answer.RoleBaseInfo.RoleId, answer.TargetId), std::pair(fellow, player.id()));
    // Asking the same fellow the same thing twenty times must bring twenty different texts, since
    // insert reports false for one already given.
    EXPECT_TRUE(answers.insert(answer.Content.Label).second) << answer.Content.Label;
  }
}

TEST_F(SocialRules, FellowsTalkOnAndNoLineStandsTwiceInTheLog) {
  // A reference, not a copy: the checks below follow the log as it grows.
  const std::vector<KeptLine>& lines = world.peek<ChannelLog>(channelLogId(player, EChatType::EWorld)).lines;
  size_t heard = 0;
  for (int hour = 0; hour < 8; ++hour) {
    live(3600, 50);
    heard += heardBy(player).size();
    // The set starts empty each hour, because a saying may return once its old line has dropped
    // out of the full log. Only lines standing there together must differ.
    std::set<std::string> said;
    for (const KeptLine& line : lines) EXPECT_TRUE(said.insert(line.saying).second) << line.saying;
    EXPECT_TRUE(std::ranges::is_sorted(lines, {}, &KeptLine::ChatTm));
  }
  EXPECT_EQ(lines.size(), CHAT_MAX_LINE);
  // Summed over all eight hours, which is a little over 31 lines an hour.
  EXPECT_GT(heard, 250);
}

TEST(Sayings, AreWholeInEveryLanguage) {
  const Json all = readJson("config/practice/sayings.json");
  // Declared outside the loops, so a Chinese text may appear only once in the whole file, not just
  // once per occasion.
  std::set<std::string> known;
  for (const auto& [occasion, talks] : recordOf(all))
    for (const Json& talk : listOf(talks))
      for (const Json& line : listOf(talk)) {
        const std::string chinese = textOf(at(line, "zh_cn"));
        EXPECT_TRUE(known.insert(chinese).second) << chinese;
        EXPECT_THAT(fromJson<Audience>(line).to, testing::AnyOf("", "members", "outsiders", "strangers")) << chinese;
        for (const char* language : {"en", "fr"}) {
          EXPECT_FALSE(textOf(at(line, language)).empty()) << chinese;
          // Splitting at "%s" compares the number of placeholders: "a %s b" gives two pieces in
          // any language. A translation with more or fewer would not fit the values filled in.
          EXPECT_EQ(split(textOf(at(line, language)), "%s").size(), split(chinese, "%s").size()) << chinese;
        }
      }
  const Json topics = readJson("config/practice/topics.json");
  // A topic has to point to an occasion with at least one talk, or a question about it would find
  // no answer.
  for (const Json& topic : listOf(topics))
    EXPECT_FALSE(listOf(at(all, textOf(at(topic, "about")))).empty()) << toText(topic);
}

TEST_F(SocialRules, OnlyWhatAPlayerHasIsShared) {
  // Each request names something the player does not have. Which refusal comes is left open, as
  // long as it isn't 0.
  const std::pair<const char*, const char*> lies[] = {
      {"CS_Chat_HeroShare_Req", R"({"TemplateId": 2014})"},
      {"CS_Chat_BarShare_Req", R"({"AwardList": [[6, 2014, 1]]})"},
      {"CS_Chat_BarShare_Req", R"({"AwardList": [[1, 2, 1000000]]})"},
      {"CS_Chat_EquipShare_Req", R"({"SrcSlot": {"SlotType": 2, "EquipId": "77"}})"},
      {"CS_Chat_BattleResult_Req", R"({"UUID": "none"})"},
      {"CS_Chat_ActionData_Req", R"({"Type": 4, "UUID": 1})"}};
  for (const auto& [request, record] : lies) EXPECT_NE(ask(request, record), 0) << request << record;

  const int heroTid = player.data.HeroList.at(0).key();
  ASSERT_EQ(ask("CS_Chat_HeroShare_Req", fillText(R"({"TemplateId": %d})", heroTid)), 0);
  // Unlike plain text, a share is also sent back to the one who shares.
  EXPECT_EQ(heardBy(player).size(), 1);
  const long long uuid = heardBy(other).at(0).Action->UUID;
  EXPECT_EQ(askAs(other, "CS_Chat_ActionData_Req", fillText(R"({"Type": 4, "UUID": %d})", uuid)), 0);
  EXPECT_EQ(fromJson<HeroInfo>(answer_["HeroDetail"]).key(), heroTid);
  // The UUID opens the details only together with the type it was shared under, here 4.
  EXPECT_NE(askAs(other, "CS_Chat_ActionData_Req", fillText(R"({"Type": 8, "UUID": %d})", uuid)), 0);
}

TEST_F(SocialRules, FriendshipTakesTwoAndAGiftADay) {
  EXPECT_EQ(about(player, "GS_Friends_Apply_Req", player.id()), ERefusal::IllegalRequest);
  // Without an application there is nothing to pass, and without friendship nobody to give to.
  // Both are refused as NoSuchPlayer although the player exists.
  EXPECT_EQ(about(player, "GS_Friends_ApplyPass_Req", other.id()), ERefusal::NoSuchPlayer);
  EXPECT_EQ(about(player, "GS_Friends_ActionGive_Req", other.id()), ERefusal::NoSuchPlayer);
  EXPECT_EQ(about(player, "GS_Friends_Apply_Req", other.id()), 0);
  EXPECT_TRUE(isSynced(other, "GS_Friends_ApplyList_Req"));
  EXPECT_THAT(friendsOf(player), IsEmpty());
  EXPECT_EQ(about(other, "GS_Friends_ApplyPass_Req", player.id()), 0);
  EXPECT_TRUE(isSynced(player, "GS_Friends_List_Req"));
  EXPECT_EQ(about(player, "GS_Friends_Apply_Req", other.id()), ERefusal::FriendsAlready);

  // Nothing has been given yet, but the refusal is the same as for a gift already taken.
  EXPECT_EQ(about(player, "GS_Friends_ActionGain_Req", other.id()), ERefusal::AlreadyTaken);
  EXPECT_EQ(about(other, "GS_Friends_ActionGive_Req", player.id()), 0);
  EXPECT_EQ(about(other, "GS_Friends_ActionGive_Req", player.id()), ERefusal::AlreadyTaken);
  const long long before = points(player);
  EXPECT_EQ(about(player, "GS_Friends_ActionGain_Req", other.id()), 0);
  EXPECT_GT(points(player), before);
  EXPECT_EQ(about(player, "GS_Friends_ActionGain_Req", other.id()), ERefusal::AlreadyTaken);
  passDays(1);
  EXPECT_EQ(about(other, "GS_Friends_ActionGive_Req", player.id()), 0);

  EXPECT_EQ(about(player, "GS_Friends_Delete_Req", other.id()), 0);
  // Deleting from one side ends the friendship on both.
  EXPECT_THAT(friendsOf(other), IsEmpty());
}

TEST_F(SocialRules, FellowsAskWhoLearnsOfFriendsAndNamesAreFoundHoweverTyped) {
  const auto applicants = [&](Player& who) {
    EXPECT_EQ(askAs(who, "GS_Friends_ApplyList_Req"), 0);
    return listOf(answer_["ApplyList"]).size();
  };
  // The fixture's player already has one or two applications from fellows, while somebody just
  // added has none.
  EXPECT_THAT(applicants(player), testing::AllOf(testing::Ge(1), testing::Le(2)));
  Player& newcomer = addPlayer("Élise");
  EXPECT_EQ(applicants(newcomer), 0);

  // Case, accents and a leading space are ignored, and the beginning of a name is enough: " MENG"
  // finds Mengde, "elise" finds Élise.
  for (const char* typed : {"mengde", " MENG", "elise", "ÉLI"}) {
    EXPECT_EQ(ask("GS_Friends_Search_Req", toText(json::object{{"Content", typed}})), 0);
    EXPECT_EQ(listOf(answer_["SearchList"]).size(), 1) << typed;
  }
}

TEST_F(SocialRules, WhoAsksAgainIsNotHeardAgain) {
  EXPECT_EQ(about(other, "GS_Friends_Apply_Req", player.id()), 0);
  EXPECT_TRUE(isSynced(player, "GS_Friends_ApplyList_Req"));
  // The repeated application is answered with 0, but the receiver gets no second notice.
  EXPECT_EQ(about(other, "GS_Friends_Apply_Req", player.id()), 0);
  EXPECT_THAT(notices, IsEmpty());
}

TEST_F(SocialRules, FellowsFillTheListUpToEveryLimit) {
  std::vector<long long> fellows = regularFellows(kServer);
  // Taken before the resize cuts the list, so that a fellow remains who isn't among the new
  // friends.
  const long long oneMore = fellows.back();
  fellows.resize(MAX_FRIENTS_NUM);
  EXPECT_EQ(ask("GS_Friends_ApplyBatch_Req", toText(json::object{{"IdList", toJson(fellows)}})), 0);
  // Fellows accept at once, so one batch fills the list. After that, refusals tell whose list is
  // full, the asker's or the other's.
  EXPECT_EQ(friendsOf(player).size(), MAX_FRIENTS_NUM);
  EXPECT_EQ(about(player, "GS_Friends_Apply_Req", oneMore), ERefusal::FriendsFull);
  EXPECT_EQ(about(other, "GS_Friends_Apply_Req", player.id()), ERefusal::TheirFriendsFull);

  // One request handles the gifts of all friends but stops taking at MAX_FRIENTS_ACTION. The last
  // friend is therefore shown as Full, and taking from him singly is refused until the next day.
  EXPECT_EQ(ask("GS_Friends_ActionAll_Req"), 0);
  EXPECT_EQ(player.data.FriendsInfo->GainCount, MAX_FRIENTS_ACTION);
  EXPECT_EQ(friendsOf(player).back().ActionMe, EFriendGift::Full);
  EXPECT_EQ(about(player, "GS_Friends_ActionGain_Req", fellows.back()), ERefusal::NoAttempts);
  // Five deletions a day are allowed and the sixth is refused. The last fellow isn't among them,
  // as his gift is needed below.
  for (size_t i = 0; i < 5; ++i) EXPECT_EQ(about(player, "GS_Friends_Delete_Req", fellows[i]), 0);
  EXPECT_EQ(about(player, "GS_Friends_Delete_Req", fellows[5]), ERefusal::NoAttempts);
  passDays(1);
  EXPECT_EQ(about(player, "GS_Friends_ActionGain_Req", fellows.back()), 0);
}

TEST_F(SocialRules, EveryBoardIsPeopledAndPaysEachAwardOnce) {
  for (const int kind : kRankBoards) {
    ASSERT_EQ(ask("GS_Rank_List_Req", fillText(R"({"RankType": %d})", kind)), 0) << kind;
    const auto board = fromJson<RankBoard>(answer_);
    ASSERT_GE(board.RankList.size(), 20) << kind;
    // Ranks count from 1, so index 19 must hold rank 20.
    EXPECT_EQ(board.RankList[19].RankData.Rank, 20) << kind;
  }
  EXPECT_EQ(ask("GS_Rank_List_Req", R"({"RankType": 99})"), ERefusal::IllegalRequest);

  const Award diamonds{EResourceType::Money, EMoneyType::Diamond};
  const long long before = player.count(diamonds);
  EXPECT_EQ(ask("GS_Rank_Award_Req", R"({"RankType": 1, "AwardId": 3})"), 0);
  EXPECT_EQ(player.count(diamonds), before + 50);
  EXPECT_EQ(ask("GS_Rank_Award_Req", R"({"RankType": 1, "AwardId": 3})"), ERefusal::AlreadyTaken);
  // Level 40: fellows are far beyond it, but their goals fall due one by one. A real player's count at once.
  EXPECT_EQ(ask("GS_Rank_Award_Req", R"({"RankType": 1, "AwardId": 4})"), ERefusal::NotReached);
  other.data.RoleBaseInfo.edit().Level = 40;
  // The goal counts as reached by anybody on the server: the other player gets to level 40, and
  // player may take the award.
  other.commit();
  EXPECT_EQ(ask("GS_Rank_Award_Req", R"({"RankType": 1, "AwardId": 4})"), 0);
  EXPECT_EQ(ask("GS_Rank_Award_Req", R"({"RankType": 1, "AwardId": 5})"), ERefusal::NotReached);
  EXPECT_EQ(ask("GS_Rank_Award_Req", R"({"RankType": 1, "AwardId": 77})"), ERefusal::IllegalRequest);
  passDays(18);
  EXPECT_EQ(ask("GS_Rank_Award_Req", R"({"RankType": 1, "AwardId": 5})"), 0);
  EXPECT_EQ(ask("GS_Rank_Award_Req", R"({"RankType": 1, "AwardId": 6})"), ERefusal::NotReached);
}
