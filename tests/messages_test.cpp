// Packets, answers as rows of steps, and the connection that carries them.
#include "messages.h"

#include <filesystem>
#include <regex>

#include "engine/encoding.h"
#include "engine/files.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/msg_comm.h"
#include "gamelogic/messages/msg_login.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// ---- Packets ----
TEST(Packet, IsSignedOverTheTextThatArrives) {
  // The data value is text with spaces of its own, so a sign taken over JSON written anew would
  // not match.
  const Json packet =
      parseJson(R"({"cmd": "x", "seq": 2, "ver": 1, "tm": 12.25, "data": "{ \"MsgID\" : 1 }"})").value();
  // The signed text joins cmd, seq, ver, tm and data with # and ends with the bare key, which has
  // no name before it.
  EXPECT_EQ(packetSign(packet, "key"), getMd5(R"(cmd=x#seq=2#ver=1#tm=12.25#data={ "MsgID" : 1 }#key)"));
}

TEST(Packet, IsRefusedUnlessItIsWholeAndTrue) {
  const Json good = makePacket(1, json::object(), 2, 1'700'000'000.25, testSecret);
  EXPECT_TRUE(packetSignCheck(good, testSecret));
  EXPECT_FALSE(packetSignCheck(good, "another key"));
  // Each entry spoils one thing: a signed value, a field that is gone, data as an object instead
  // of text, a null, no sign at all, and a sign in capitals.
  const std::function<void(json::object&)> changes[] = {
      [](json::object& packet) { packet["seq"] = 3; },
      [](json::object& packet) { packet.erase("tm"); },
      [](json::object& packet) { packet["data"] = json::object(); },
      [](json::object& packet) { packet["ver"] = nullptr; },
      [](json::object& packet) { packet.erase("sign"); },
      [](json::object& packet) {
        // The sign is compared letter by letter, so the same hash in upper case is refused.
        for (char& c : packet["sign"].get_string()) c = static_cast<char>(std::toupper(c));
      },
  };
  for (const auto& change : changes) {
    // A fresh copy for each change, or a refusal could stem from an earlier one.
    Json bad = good;
    change(bad.get_object());
    EXPECT_FALSE(packetSignCheck(bad, testSecret)) << toText(bad);
  }
}

TEST(Packet, SignsFormsFieldByField) {
  // The fields go in unsorted and come out sorted by name. Values are encoded before they are
  // signed, so the space is %20 in the form and in the hashed text alike; the form joins fields
  // with &, the hashed text with #.
  EXPECT_EQ(getPostData({{"appid", "7"}, {"account", "a b"}}, "key"),
            "account=a%20b&appid=7&sign=" + getMd5("account=a%20b#appid=7#key"));
}

TEST(Packet, ShowsNoSecretsInTheLog) {
  // Masking has to work on raw text, since some cases are no whole JSON. In the second case the
  // quotes of the inner packet carry backslashes, and the doubly escaped quote inside the value
  // must not end it early. A value that is cut off is masked up to the end.
  const std::pair<std::string, std::string> cases[] = {
      {R"({"Ticket":"abc","Guid":"g"})", R"({"Ticket":"***","Guid":"g"})"},
      {R"({"data":"{\"VisitorToken\":\"a\\\"b\",\"Lang\":1}"})", R"({"data":"{\"VisitorToken\":\"***\",\"Lang\":1}"})"},
      {R"({"token" : 5})", R"({"token" : 5})"},
      {R"({"token":5,"password":"x"})", R"({"token":***,"password":"***"})"},
      {R"({"Ticket":"cut off)", R"({"Ticket":"***)"},
      {R"("Ticket":)", R"("Ticket":***)"},
  };
  for (const auto& [text, masked] : cases) EXPECT_EQ(maskSecrets(text), masked);
}

TEST(MessageTable, HasEachNameThatTheSourcesUse) {
  // The quotes belong to the pattern, so a name counts only as a whole string literal; group 1 is
  // the name without them.
  const std::regex name("\"((GS|CS|GL|RS|HB|PS|US|AS)_\\w+_(Req|Ack|Ntf))\"");
  for (const char* room : {"src/gamelogic", "src/practice"})
    for (const auto& entry : std::filesystem::recursive_directory_iterator(room)) {
      if (!entry.is_regular_file()) continue;
      const std::string source = readFile(entry.path()).value_or("");
      // The iterator points into source, which must therefore outlive the loop. The default-made
      // one marks the end.
      for (std::sregex_iterator found(source.begin(), source.end(), name), end; found != end; ++found)
        EXPECT_GT(MSG_ID(found->str(1)), 0) << entry.path() << ": " << found->str(1);
    }
}

// ---- Requests and answers ----
TEST_F(MessagesTest, NumbersAndSignsWhatGoesOut) {
  GS_Game_Data_Req();
  GS_Reset_HeadId_Req(2105);
  for (size_t i = 0; i < 2; ++i) {
    const Json sent = parsed(socket->sent[i]);
    // The two requests carry 2 and 3: the number rises by one with each packet.
    EXPECT_EQ(numberOf(at(sent, "seq")), 2.0 + static_cast<double>(i));
    EXPECT_TRUE(packetSignCheck(sent, testSecret));
  }
  EXPECT_THAT(requests(), ElementsAre("GS_Game_Data_Req {}", R"(GS_Reset_HeadId_Req {"HeadId":2105})"));
}

TEST_F(MessagesTest, RunsTheStepsOfAnAnswerInTheOrderWritten) {
  enter(R"({"MoneyList": [{"Id": 1, "Count": 5}], "ActivityInfo": {"DailySign": {"Month": 1}}})");
  bool flag = false;
  // Writes down the state at the moment it runs, so the log shows which steps came before it.
  const auto note = [this, &flag](const Answer&) {
    effects.log.push_back("gold " + numText(g_Self->kMoneyHandler->count(1)) + (flag ? " flag" : "") + " month " +
                          numText(g_GameData->ActivityInfo->DailySign->Month));
  };
  const EventToken token = g_GameEventMgr.registerEvent(Event_Activity_Ack, [this](const EventParams& params) {
    effects.log.push_back("event " + numText(params.param1) + " " + numText(params.param2));
  });
  // Change brings the gold from 5 to 9, and during holds the flag up only for the steps inside its
  // braces. Store then brings the month from 1 to 2, which the third note sees.
  const AnswerRow row{"GS_Activity_Sign_Ack",
                      {note, toast(10672), during(flag, {change, note}), store("ActivityInfo.DailySign"), note,
                       post(Event_Activity_Ack, "Day", "Count"), OPEN(showLegionBossRank, answer["RankList"]),
                       hide({"qnActiveWnd"}), sound("audio/sound/ui_toubi.mp3"), ifKept("open", {OPEN(showMailWnd)}),
                       unlessFighting, ifKept("closed", {OPEN(showBagWnd)})}};
  runAnswer(
      row,
      parsed(R"({"Day": 3, "DailySign": {"Month": 2}, "DataChange": {"Money": {"Update": [{"Id": 1, "Count": 9}]}}})"),
      json::object{{"open", true}});
  // The event's second number is 0 because the answer has no Count at its top level. The bag stays
  // shut, as only "open" was kept with the request.
  EXPECT_THAT(noted(), ElementsAre("gold 5 month 1", "toast " + text(10672), "gold 9 flag month 1", "gold 9 month 2",
                                   "event 3 0", "showLegionBossRank", "hide qnActiveWnd",
                                   "sound audio/sound/ui_toubi.mp3", "showMailWnd"));
  EXPECT_FALSE(flag);
}
