// Chat, friends, mail and rankings in the player's model, and their messages.
#include <filesystem>

#include "engine/files.h"
#include "gamecore/social/chat_record.h"
#include "gamecore/social/chat_text.h"
#include "gamecore/social/rank_tables.h"
#include "gamelogic/chat/broadcast.h"
#include "gamelogic/mail/msg_mail.h"
#include "messages.h"

using testing::ElementsAre;
using testing::IsEmpty;

TEST(ChatText, IsCutIntoFacesRunsAndPlainText) {
  // Writes the pieces as one text that can be compared: a face as <7>, a coloured run as {r,g,b
  // text} and plain text as it is.
  const auto told = [](std::string_view text) {
    std::string all;
    for (const ChatPiece& piece : filtContent(text)) {
      const Color color = piece.color.value_or(Color());
      all += piece.face    ? fillText("<%d>", piece.face)
             : piece.color ? fillText("{%d,%d,%d %s}", color.r, color.g, color.b, piece.text)
                           : std::string(piece.text);
    }
    return all;
  };
  // A face takes exactly three digits: "#0011" is face 1 and a "1", and "#12" stays text. Numbers
  // without a face, such as 999 and 000, vanish. Colours are read in pairs from the left: 0xFF80
  // gives 255, 128 and a missing blue of 0, and pairs that can't be read give 0 as well. A tag
  // that isn't closed, or names no colour, stays as written.
  const std::pair<const char*, const char*> cases[] = {
      {"été#007Привет#054", "été<7>Привет<54>"},
      {"we are #1 now #12", "we are #1 now #12"},
      {"#0011##002#999#000", "<1>1#<2>"},
      {"[color=0x3CB317]a#001b[/color]c", "{60,179,23 a}<1>{60,179,23 b}c"},
      {"[color=0xFF80]a[/color][color=red]b[/color][color=0xZZ10ZZ]c[/color]", "{255,128,0 a}{0,0,0 b}{0,16,0 c}"},
      {"[color=0xFF0000]open [face=3] %s", "[color=0xFF0000]open [face=3] %s"},
      {"[/color][color=]a[/color]", "[/color][color=]a[/color]"}};
  for (const auto& [text, pieces] : cases) EXPECT_EQ(told(text), pieces) << text;

  // Faces and colour tags are taken out and a line break of either kind becomes one space. The two
  // spaces after "a" are those that stood around the face.
  EXPECT_EQ(chatStringFilter("a #001 [color=0xFF0000]b[/color]\r\nc\n#1"), "a  b c #1");
  // An empty text counts as only faces, but a single space after a face is already text.
  EXPECT_TRUE(isOnlyFaces("#001#054") && isOnlyFaces(""));
  EXPECT_FALSE(isOnlyFaces("#001 "));
}

namespace {
// A player with role id 7. The chat keeps its files under names that begin with this id, so they
// are removed before and after each test; otherwise one test would start with the partners and
// blocks of another.
struct Social : MessagesTest {
  Social() {
    enter(R"({"RoleBaseInfo": {"RoleId": 7, "Level": 60}, "ForceInfo": {"LevelId": 200001}})");
    forgetFiles();
  }
  ~Social() override {
    forgetFiles();
    g_Broadcast.free();
  }
  static void forgetFiles() {
    // Writes still under way have to end first, or they could put a file back after it was
    // removed.
    finishWriting();
    for (const auto& file : std::filesystem::directory_iterator(writableFolder()))
      if (file.path().filename().string().starts_with("7_")) std::filesystem::remove(file);
  }

  static mxChatHandler& chat() { return *g_Self->kChatHandler; }
  // Makes a line as the server would send it. The target matters for private lines, where it names
  // the receiver; 0 stands for none.
  static ChatRecord line(int channel, long long sender, std::string words, long long target = 0) {
    ChatRecord made = textLine(channel, {.RoleId = sender, .RoleName = "P" + numText(sender)}, std::move(words), 100);
    made.TargetId = target;
    return made;
  }
  static std::string said(int channel) {
    std::string all;
    const ChatLines& lines = chat().getChatDatasByType(channel);
    // Lines keep their numbers when older ones fall out, so the walk goes from first() to end()
    // and not from 0 to size().
    for (int number = lines.first(); number < lines.end(); ++number) all += lines[number].Content.Label;
    return all;
  }
};
constexpr int kWorld = EChatType::EWorld, kPrivate = EChatType::EPrivate;
}  // namespace

TEST_F(Social, BlockedPlayersStayOutOfNewAndOlderLinesAndOverARestart) {
  // The block is saved, forgotten in memory and read back from its file, as after a restart. What
  // follows works only if it has survived that.
  chat().saveShielding(ShieldEntry::of({.RoleId = 9, .RoleName = "P9"}));
  chat().shielding.clear();
  chat().onAfterEnterGame();
  // Player 9 is dropped on both channels, which leaves "de" in the world channel.
  chat().onNewChatNtf({line(kWorld, 8, "d"), line(kWorld, 9, "x"), line(kWorld, 8, "e"), line(kPrivate, 9, "x", 7)});
  // A page of history comes newest first: c, x, b is put before the rest as "bc".
  chat().onHistroyChatNtf(kWorld, {line(kWorld, 8, "c"), line(kWorld, 9, "x"), line(kWorld, 8, "b")});
  EXPECT_EQ(said(kWorld), "bcde");
  // Four lines are visible, and two from player 9 were dropped on this channel. The server counts
  // those too, so 4 + 2 = 6.
  EXPECT_EQ(chat().askBehind(kWorld), 6);                             // or the next page would repeat two
  chat().onNewChatNtf({line(kWorld, 8, "f"), line(kWorld, 7, "g")});  // his own comes after the question
  // The page overlaps what is known: b is recognised and left out, and only a is added in front.
  chat().onHistroyChatNtf(kWorld, {line(kWorld, 8, "b"), line(kWorld, 8, "a")});
  EXPECT_EQ(said(kWorld), "abcdefg");
  // The blocked player's private line must not open a conversation either.
  EXPECT_THAT(chat().getChatObjectList(), IsEmpty());
  EXPECT_FALSE(chat().isNoMoreData(kWorld));
  // An empty page marks the end of the history, and a page that comes after it doesn't take the
  // mark back.
  chat().onHistroyChatNtf(kWorld, {});
  chat().onHistroyChatNtf(kWorld, {line(kWorld, 8, "a")});
  EXPECT_TRUE(chat().isNoMoreData(kWorld));
}

TEST_F(Social, LinesAndPartnersKeepWithinTheirLimits) {
  // The lines run from 0 to 9999, and the oldest one left is 9900: the last hundred are kept.
  for (int i = 0; i < 10'000; ++i) chat().onNewChatNtf({line(kWorld, 8, numText(i))});
  const ChatLines& world = chat().getChatDatasByType(kWorld);
  EXPECT_EQ(world.size(), CHAT_MAX_LINE);
  EXPECT_EQ(world[world.first()].Content.Label, "9900");

  // One line more than the limit, so that just the first, "0", falls out.
  for (size_t i = 0; i <= CHAT_MAX_LINE_PRI; ++i) chat().onNewChatNtf({line(kPrivate, 9, numText(int(i)), 7)});
  EXPECT_EQ(chat().getPrivateChatData(9).size(), CHAT_MAX_LINE_PRI);
  EXPECT_EQ(chat().getPrivateChatData(9).front().Content.Label, "1");

  // As many new partners as the list can hold push out partner 9, who was there before them. His
  // unread mark has to go with him.
  for (size_t i = 0; i < CHAT_MAX_OBJECT; ++i) chat().onNewChatNtf({line(kPrivate, 20 + long(i), "hi", 7)});
  EXPECT_EQ(chat().getChatObjectList().size(), CHAT_MAX_OBJECT);
  EXPECT_FALSE(chat().isInPrivateRecord(9));  // nobody could put that mark out
}

TEST_F(Social, APrivateLineIsUnreadUnlessItsConversationIsOnTheScreen) {
  // A conversation is on the screen when both are set: the partner and isPrivateChat. The test
  // then takes away one condition at a time.
  chat().curPrivateChatPlayerInfo = RoleBaseInfo{.RoleId = 9, .RoleName = "P9"};
  chat().isPrivateChat = true;
  // The line from 9 is read as it arrives, and his own line to 10 needs no reading.
  chat().onNewChatNtf({line(kPrivate, 9, "seen", 7), line(kPrivate, 7, "own", 10)});
  EXPECT_FALSE(chat().hasRedPoint());
  // An open conversation with 9 doesn't make a line from 8 read.
  chat().onNewChatNtf({line(kPrivate, 8, "another", 7)});
  // Player 9 is still the chosen partner, but the screen is closed, so his lines become unread.
  // Two of them leave one mark.
  chat().isPrivateChat = false;
  chat().onNewChatNtf({line(kPrivate, 9, "missed", 7), line(kPrivate, 9, "again", 7)});
  EXPECT_THAT(chat().notifyChat_private, ElementsAre(8, 9));
  EXPECT_TRUE(chat().hasRedPoint());

  // A second handler has nothing but the files. It finds partners 8 and 9, not 10, who has said
  // nothing, and the three lines of 9.
  mxChatHandler afterRestart;
  afterRestart.onAfterEnterGame();
  EXPECT_EQ(afterRestart.getChatObjectList().size(), 2);
  EXPECT_EQ(afterRestart.getPrivateChatData(9).size(), 3);
}

TEST_F(Social, APartnersNewNameAndFaceArriveWithWhatIsHeardOfHim) {
  chat().onNewChatNtf({line(kPrivate, 9, "hi", 7)});
  chat().curPrivateChatPlayerInfo = RoleBaseInfo{.RoleId = 9, .RoleName = "P9"};
  ChatRecord later = line(kPrivate, 9, "me again", 7);
  later.RoleBaseInfo.RoleName = "Renamed";
  later.RoleBaseInfo.HeadId = 1001;
  // His own line to 9 comes last in the batch and carries his own name. It must not be taken for
  // the partner's.
  chat().onNewChatNtf({later, line(kPrivate, 7, "own", 9)});
  EXPECT_EQ(chat().getChatObjectList().at(0).RoleName, "Renamed");
  EXPECT_EQ(chat().getChatObjectList().at(0).HeadId, 1001);
  EXPECT_EQ(chat().curPrivateChatPlayerInfo->RoleName, "Renamed");
  // A list of friends brings names too, and the partner in the chat follows it.
  receive("GS_Friends_List_Ack", R"({"FriendsList": [{"RoleBaseInfo": {"RoleId": 9, "RoleName": "Once more"}}]})");
  EXPECT_EQ(chat().getChatObjectList().at(0).RoleName, "Once more");
}

TEST_F(Social, HostileLinesAndDamagedFilesTouchNothing) {
  // Private lines go to files named after the partner's id, as in 7_9.txt. An id that is a path or
  // negative, or a channel that doesn't exist, must leave no file behind.
  receive("CS_Chat_Receive_Ntf", R"({"ReceiveList": [
      {"ChatType": 4, "RoleBaseInfo": {"RoleId": "../../evil"}, "Content": {"Label": "x"}, "Action": {"Type": 0}},
      {"ChatType": 4, "RoleBaseInfo": {"RoleId": -3}}, {"ChatType": 77}, {"ChatType": -1}, 5]})");
  finishWriting();
  for (const auto& file : std::filesystem::directory_iterator(writableFolder()))
    EXPECT_FALSE(file.path().filename().string().starts_with("7_")) << file.path();

  // The files are empty, cut off, not UTF-8, of wrong elements, or an object in place of a list.
  for (const char* damage : {"", "[{\"ChatType\":4,", "\xff\xfe", "[1, \"two\"]", "{\"a\": {}}"}) {
    for (const char* name : {"7_9.txt", "7_chatobjlist.txt", "7_shielding.txt"})
      writeFile(writableFolder() + name, damage);
    // Each round reads the damaged files anew and adds one line. Exactly one line and one partner
    // mean that nothing came out of the damage and nothing stayed from the round before.
    chat().onAfterEnterGame();
    chat().onNewChatNtf({line(kPrivate, 9, "anew", 7)});
    EXPECT_EQ(chat().getPrivateChatData(9).size(), 1) << damage;
    EXPECT_EQ(chat().getChatObjectList().size(), 1) << damage;
  }

  ChatRecord share = line(kWorld, 9, "5");
  EXPECT_EQ(chat().chatMsgOption(share), "5");
  share.Action->Type = EChatId::HeroShare;
  // The parameter is put into the text as an argument. Its own "%s%d" has to come out unchanged
  // and not be filled in again.
  share.Content.Params = {"%s%d"};
  EXPECT_THAT(chat().chatMsgOption(share), testing::HasSubstr("%s%d"));
}

// A read answer doesn't say which mail it is for, so answers are matched to the questions in the
// order in which those were asked: 3, 1, 2.
TEST_F(Social, EachReadAnswerGoesToItsOwnMail) {
  receive("GS_Mail_GetList_Ack", R"({"MailList": [{"MailId": 1}, {"MailId": 2}, {"MailId": 3}]})");
  for (const int mail : {3, 1, 2}) GS_Mail_Read_Req(mail);
  // The error is the answer for mail 3 and uses up its place. The chat message after it answers no
  // question and must not use up one, so "first" goes to mail 1.
  receive("ErrorCode_Ack", R"({"RetCode": 30031})");
  receive("CS_Chat_Receive_Ntf");
  receive("GS_Mail_Read_Ack", R"({"Content": {"Content": {"Label": "first"}}})");
  receive("GS_Mail_Read_Ack", R"({"Content": {"Content": {"Label": "second"}, "Link": "https://x"}})");
  mxMailHandler& mails = *g_Self->kMailHandler;
  EXPECT_FALSE(mails.find(3)->Content);
  EXPECT_EQ(mails.find(1)->Content.value().Label, "first");
  EXPECT_EQ(mails.find(2)->Content.value().Label, "second");

  // A list without the texts leaves those that are known.
  receive("GS_Mail_GetList_Ack", R"({"MailList": [{"MailId": 2, "ReadState": 1}]})");
  EXPECT_EQ(mails.find(2)->Link, "https://x");
}

TEST_F(Social, MailThatWaitsComesFirstAndCannotBeDeleted) {
  receive("GS_Mail_GetList_Ack", R"({"MailList": [
      {"MailId": 9, "MailLevel": 2, "ReadState": 1, "AwardState": 1, "AwardList": [[1, 2, 5]]},
      {"MailId": 3, "MailLevel": 1, "ReadState": 1, "AwardList": [[1, 2, 5]]},
      {"MailId": 5, "MailLevel": 1}, {"MailId": 1, "MailLevel": 2}, {"MailId": 11, "MailLevel": 1, "ReadState": 1}]})");
  mxMailHandler& mails = *g_Self->kMailHandler;
  std::vector<long long> order;
  for (const MailRecord& mail : mails.getMailList()) order.push_back(mail.MailId);
  // Unread mails come first, 1 and 5, then 3, which is read but has an award waiting, then those
  // that are done with, 9 and 11.
  EXPECT_THAT(order, ElementsAre(1, 5, 3, 9, 11));
  // Mail 9 had an award, but it is taken. Mail 3 may not go while its award waits.
  EXPECT_THAT(mails.canDeleteIdList(), ElementsAre(9, 11));
  EXPECT_EQ(mails.getUnReadCount(), 2);
  // With both unread mails gone, the award of mail 3 alone keeps the point lit.
  receive("GS_Mail_Delete_Ack", R"({"IdList": [1, 5]})");
  EXPECT_TRUE(mails.hasRedPoint());
  receive("GS_Mail_GetAward_Ack", R"({"Mail": {"MailId": 3, "ReadState": 1, "AwardState": 1}})");
  EXPECT_FALSE(mails.hasRedPoint());
}

TEST_F(Social, FriendsAreOrderedAndMarked) {
  mxFriendHandler& friends = *g_Self->kFriendHandler;
  // An application alone makes no mark: the list of friends hasn't come yet. Once it has, the same
  // application counts.
  receive("GS_Friends_ApplyList_Ack", R"({"ApplyList": [{"RoleBaseInfo": {"RoleId": 4}}]})");
  EXPECT_FALSE(friends.hasRedPoint());
  receive("GS_Friends_List_Ack", R"({"FriendsList": [
      {"RoleBaseInfo": {"RoleId": 1}, "RoleStateInfo": {"State": 2, "LoginTm": 100}, "ActionHim": 1},
      {"RoleBaseInfo": {"RoleId": 2}, "RoleStateInfo": {"State": 2, "LoginTm": 200}, "ActionHim": 1},
      {"RoleBaseInfo": {"RoleId": 3}, "RoleStateInfo": {"State": 1, "LoginTm": 50}, "ActionHim": 1}]})");
  EXPECT_TRUE(friends.hasFriendsApply() && !friends.hasFriendsAction());
  // Passing the application removes it and makes player 4 a friend. His record has no ActionHim,
  // unlike the other three, so there is something to do for him.
  receive("GS_Friends_ApplyPass_Ack", R"({"FriendsDetail": {"RoleBaseInfo": {"RoleId": 4}}})");
  EXPECT_TRUE(!friends.hasFriendsApply() && friends.hasFriendsAction());
  // With the day's gains used up, the friend who waits no longer lights the point.
  g_GameData.edit().FriendsInfo.edit().GainCount = MAX_FRIENTS_ACTION;
  EXPECT_FALSE(friends.hasRedPoint());

  mxFriendHandler::sortFriendList(*friends.friendsDetailList);
  std::vector<long long> order;
  for (const FriendsDetail& one : *friends.friendsDetailList) order.push_back(one.id());
  // State 1 comes first, then those of state 2 by their last login, 200 before 100. Player 4 came
  // without any state and stands last.
  EXPECT_THAT(order, ElementsAre(3, 2, 1, 4));
}

TEST_F(Social, AReachAwardIsMarkedFromWhenSomebodyReachesItUntilItIsTaken) {
  const auto isMarked = [] { return g_Self->kRankHandler->hasRankAwardNotifyByType(ERankType::Pata); };
  // Rank type 5 is Pata. A value of 9 falls one short of the first award, and 10 reaches it.
  receive("GS_Rank_Top_Ack", R"({"RankTopList": [{"RankType": 5, "PassValue": 9}, {"RankType": 1}]})");
  EXPECT_FALSE(g_Self->kRankHandler->hasRedPoint());
  receive("GS_Rank_Top_Ack", R"({"RankTopList": [{"RankType": 5, "PassValue": 10}]})");
  EXPECT_TRUE(isMarked());
  // GainList names the awards that are taken; with 1 in it nothing that was reached is left.
  receive("GS_Rank_Award_Ack", R"({"RankAwardInfo": {"RankAward": [{"RankType": 5, "GainList": [1]}]}})");
  EXPECT_FALSE(isMarked());
  enter(R"({"RoleBaseInfo": {"RoleId": 7, "Level": 8}})");  // the tower is locked
  EXPECT_FALSE(isMarked());
}
