/*
 * Fills the player's social life and then visits its windows: chat, friends, mail and rankings.
 * Chat lines go straight into the client's chat handler, while friends and mail are made in the
 * practice world through requests and transactions. Each test prepares its data before its visit,
 * as the windows only show what has already arrived. One made-up fellow, kAnn, speaks in the chat,
 * leads the shared team and is the one blocked among the friends.
 */
#include "company.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/chat_handler.h"
#include "gamecore/social/chat_record.h"
#include "gamecore/social/player_card.h"
#include "gamecore/social/rank_tables.h"
#include "gamelogic/chat/broadcast.h"
#include "gamelogic/chat/screens.h"
#include "gamelogic/chat/translation.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/friends/msg_friends.h"
#include "gamelogic/friends/screens.h"
#include "gamelogic/ranks/msg_rank.h"
#include "gamelogic/team/msg_formation.h"
#include "practice/fellows.h"
#include "practice/social/cards.h"
#include "practice/social/mail.h"
#include "tour.h"

namespace {
// Fellows keep the names and the words that they had in the first language.
const std::vector<std::string> kOfOthers{"is not translated"};

const RoleBaseInfo kAnn{.RoleId = 9, .RoleName = "Xiao Qiao", .Level = 45, .HeadId = 3008, .StyleId = 1};
// Two of the five holes, 1 and 3, have a gem and the others are empty, so one piece shows both
// kinds.
constexpr const char* kPiece = R"({"TemplateId": 1050101, "Quality": 5, "Level": 12, "Star": 3, "GemList": [
    {"Index": 1, "Shape": 1, "GemTid": 3012101}, {"Index": 2, "Shape": 1}, {"Index": 3, "Shape": 1, "GemTid": 3012101},
    {"Index": 4, "Shape": 1}, {"Index": 5, "Shape": 1}]})";

// Brings in a plain line as if it had just been received, though dated 400 seconds back. The
// target is kAnn even when the player himself is speaking, so both sides of the private talk carry
// the same target.
void hear(int channel, const RoleBaseInfo& sender, const char* words) {
  ChatRecord line = textLine(channel, sender, words, calendarTime() - 400);
  line.TargetId = kAnn.RoleId;
  g_Self->kChatHandler->onNewChatNtf({line});
}
// Like hear, but the line is dated now and carries an action, whose data is what the shared
// thing's own window would show. The title is a text id with its arguments, not finished words.
void hearShare(int channel, int kind, ContentRecord title, const Json& data) {
  g_Self->kChatHandler->onNewChatNtf({{channel, kAnn, std::move(title), ChatAction{kind, 1, data}, calendarTime()}});
}
}  // namespace

TEST_F(Tour, Chat) {
  // A copy, so the lines below have a sender of their own.
  const RoleBaseInfo me = *g_GameData->RoleBaseInfo;
  // The team shows kAnn as its owner but uses the heroes that the player has placed.
  const TipsInfo team{kAnn, placedHeroesOf(driver.player())};
  std::vector<Award> ten;
  for (const int hero : {4104, 2103, 1008, 1101, 2014, 1009, 1103, 2105, 1104, 1102})
    ten.push_back({EResourceType::Hero, hero, 1});

  // Two rounds of three lines in two channels make twelve lines, enough for a longer talk with
  // both speakers in it.
  for (int i = 0; i < 2; ++i)
    for (const int channel : {EChatType::EWorld, EChatType::EPrivate}) {
      hear(channel, kAnn, "Put Zhuge Liang in: his fire #018 is just the thing against rattan armour #054#049");
      hear(channel, me, "Count me in!");
      hear(channel, kAnn, "#051");
    }
  // One share of each kind follows, split between the world and guild channels. The data must have
  // the shape that its kind expects: a list of awards here, a list of heroes next, then a single
  // hero.
  hearShare(EChatType::EWorld, EChatId::BarShare, {"3", {}}, toJson(ten));
  hearShare(EChatType::EWorld, EChatId::FormationShare, {"4", {}}, toJson(team.HeroList));
  hearShare(EChatType::EWorld, EChatId::HeroShare, {"5", {"hero.name.1002"}}, toJson(team.HeroList[0]));
  hear(EChatType::EWorld, me, "Well done #049");
  hearShare(EChatType::ELegion, EChatId::Hole5Share, {"7", {}}, parsed(kPiece));
  hearShare(EChatType::ELegion, EChatId::BattleResult, {"9", {}},
            json::object{{"Self", toJson(kAnn)}, {"Enemy", json::object{{"HeadId", 4001}, {"Level", 50}}}});
  const Json comment = parsed(R"({"TemplateId": 2014, "Comment": "Seven times in, seven times out.", "Like": 15,
                                  "Dislike": 4, "SelfState": 1})");
  hearShare(EChatType::ELegion, EChatId::HeroComment, {"8", {"hero.name.2014"}}, comment);
  hearShare(EChatType::ELegion, EChatId::LegionInvite, {"1", {"Peach Garden"}},
            parsed(R"({"Icon": 3, "LegionName": "Peach Garden", "Level": 5, "MemberCount": 18, "MemberMax": 30})"));

  // Returns a closure that opens the chat and taps a tab by its control's name.
  const auto tab = [this](const char* name) {
    return [this, name] {
      showChat();
      tap(name);
    };
  };
  visit({
      {"qnChatWnd", tab("tab1")},
      {"qnChatWnd guild", tab("tab3")},
      {"qnChatWnd partners", tab("tab4")},
      {"qnChatWnd private", [] { showChatPrivate(kAnn); }},
      {"qnChatFaceWnd", [&] { tab("tab1")(), tap("btnFace"); }},
      {"qnChatRuleWnd", showChatRuleWnd},
      {"qnCommonTransWnd", [] { translateLine("Put Zhuge Liang in: his fire is just the thing against rattan."); }},
      {"qnTranSelWnd", showTransSelWnd, {.excused = kOfOthers}},
      {"qnChatBarInfoWnd", [&] { showChatBarInfoWnd(ten); }},
      {"qnChatFormationInfoWnd", [&] { showChatFormationInfoWnd(team); }},
      {"qnChatHeroCommentInfoWnd", [&] { showChatHeroCommentInfoWnd(comment); }},
      {"qnChatHole5InfoWnd", [] { showChatHole5InfoWnd(fromJson<EquipInfo>(parsed(kPiece))); }, {.seconds = 1.8}},
      {"qnChatWnd system",
       [&] {
         // Both broadcasts are sent before the tab is opened, so they are there to be seen on it.
         g_Broadcast.refreshBrocast({"44", {"Xiao Qiao", "40"}});
         g_Broadcast.refreshTurnInfoStr(text(11209), true);
         tab("tab5")();
       },
       {.seconds = 1.9, .excused = kOfOthers}},
  });
}

TEST_F(Tour, Friends) {
  const int server = driver.player().serverId;
  // The four numbers are far apart, so the list gets different fellows; one of them, number 20, is
  // also sent a gift.
  GS_Friends_ApplyBatch_Req({fellowId(server, 1), fellowId(server, 20), fellowId(server, 300), fellowId(server, 4000)});
  GS_Friends_ActionGive_Req(fellowId(server, 20));
  // A second player is added to the same world and applies to this one, which gives the
  // applications page an entry. His card is opened later by his id.
  Player& other = addCompanion(driver.world(), server, "Mengde");
  actAs(driver.world(), other, "GS_Friends_Apply_Req", {{"PlayerId", driver.player().id()}});
  // kAnn is put on the blocked list directly, through the chat handler.
  g_Self->kChatHandler->saveShielding(ShieldEntry::of(kAnn));
  // The requests above need time to be answered before the windows open.
  wait(3);
  visit({
      {"qnFriendWnd", [] { showFriendWnd(); }},
      {"qnFriendWnd search", [] { showFriendWnd(2); }},
      {"qnFriendWnd applications", [] { showFriendWnd(3); }},
      {"qnFriendWnd blocked", [] { showFriendWnd(4); }},
      {"qnTipPlayerWnd", [&] { askForCard(other.id()); }},
      {"qnTipPlayerWnd arena", [&] { GS_Formation_TipsInfo_Req(other.id(), EFormationTip::Arena, 9999); }},
      {"qnTipPlayerWnd guild", [&] { GS_Formation_TipsInfo_Req(fellowId(server, 1), EFormationTip::Legion, 340); }},
  });
}

TEST_F(Tour, MailAndRankings) {
  // Both mails are sent in one transaction: one names only its template, the other brings its own
  // argument, two awards and a link.
  driver.world().transact([&] {
    const long long me = driver.player().id();
    sendMail(driver.world(), me, {.temp = 13});
    sendMail(
        driver.world(), me,
        {3, {"12"}, {{EResourceType::Money, 2, 150}, {EResourceType::Money, 16, 600}}, true, "https://example.org"});
  });
  visit({
      {"qnMailWnd", [] { execLink("mail"); }},
      {"qnMailDetailWnd", [this] { execLink("mail"), until("qnMailWnd"), tap("btnMail"); }},
      {"qnRankWnd", [] { execLink("rank"); }},
      {"qnRankListWnd", [] { GS_Rank_List_Req(ERankType::FV); }},
      {"qnRankListWnd tower", [] { GS_Rank_List_Req(ERankType::Pata); }},
      {"qnRankListWnd arena", [] { GS_Rank_List_Req(ERankType::Arena); }},
      {"qnRankAwardWnd", [] { GS_Rank_ReachAward_Req(ERankType::FV); }},
  });
}
