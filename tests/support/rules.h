// A player on the practice server and the same player in the client, with no wire between them.
#pragma once
#include "company.h"
#include "engine/lists.h"
#include "gamebase/message_table.h"
#include "gamebase/version.h"
#include "gamecore/social/chat_record.h"
#include "player.h"
#include "practice/rules.h"

class NewPlayerRules : public PlayerTest {
 protected:
  NewPlayerRules() {
    world.takeNotices();
    enterAnew();
  }
  // Back to mxVersionMgr() before the test ends.
  static void useContent(const mxVersionMgr& content) {
    g_VersionMgr = content;
    g_DataConfig.init();
  }
  // Somebody in the game, on the same server.
  Player& addPlayer(const std::string& name) { return ::addPlayer(world, kServer, name); }
  // The days are closed, and the player is back.
  void passDays(double days) {
    clock.skipDays(days);
    world.catchUp();
    world.transact([&] { passPlayerTime(world, world.edit(player.id())); });
    enterAnew();
  }
  // What the server does about once a second while somebody is there; `notices` has what it told them.
  void live(double seconds, double step = 1) {
    for (; seconds > 0; seconds -= step) {
      clock.advance(step);
      for (const Feature* feature : features)
        if (feature->live) world.transact([&] { feature->live(world, kServer); });
    }
    notices = world.takeNotices();
  }
  // The lines of the chat that the last request, or the last seconds, have sent him.
  std::vector<ChatRecord> heardBy(const Player& who) const {
    std::vector<ChatRecord> lines;
    for (const World::Notice& notice : notices)
      if (notice.roleId == who.id() && notice.message == "CS_Chat_Receive_Ntf")
        for (const Json& line : listOf(notice.record.at("ReceiveList"))) lines.push_back(fromJson<ChatRecord>(line));
    return lines;
  }

  // After the test has set something that no change record tells.
  void enterAnew() {
    player.commit();
    g_GameData.set(fromJson<GameData>(player.saved()));
    g_Self->kFormation->updateServerFormation(*g_GameData->BattleLayout);
  }

  void give(int type, int id, double count) {
    player.give({{static_cast<EResourceType>(type), id, count}});
    learn(player.commit());
  }
  void learn(const json::object& news) { g_Self->kDataChange->update(news); }

  // The refusal, or 0. The answer is left in `answer_`, what was pushed to anybody in `notices`.
  int askAs(Player& asker, std::string_view request, std::string_view record = "{}") {
    int refused = 0;
    try {
      answer_ = followRule(world, &asker, request, parsed(record)).record;
      if (&asker == &player) learn(answer_);
    } catch (const Refusal& refusal) { refused = refusal.why; }
    EXPECT_NE(refused, ERefusal::NotSupported) << request;
    notices = world.takeNotices();
    if (isSynced(player, "GS_Game_Data_Req")) enterAnew();
    if (!refused && &asker == &player) expectSame();
    return refused;
  }
  int ask(std::string_view request, std::string_view record = "{}") { return askAs(player, request, record); }
  // Has the last request made his client send that one again?
  bool isSynced(const Player& who, std::string_view request) const {
    const World::Notice sync{who.id(), "GS_Game_SyncMsg_Ntf", {{"IdList", json::array{MSG_ID(request)}}}};
    return contains(notices, sync);
  }
  // The client's lists stand in another order.
  void expectSame() {
    const auto sorted = [](const Json& list) {
      std::vector<std::string> records;
      for (const Json& record : list.as_array()) records.push_back(toText(record));
      std::ranges::sort(records);
      return records;
    };
    const Json known = toJson(*g_GameData);
    for (const char* list : {"MoneyList", "ItemList", "HeroList", "HeroFragList", "EquipList", "GemList", "MowenList"})
      EXPECT_EQ(sorted(at(known, list)), sorted(at(player.saved(), list))) << list;
    EXPECT_EQ(g_Self->getFightValue(), player.data.RoleBaseInfo->FV);
  }
  const HeroInfo& hero(int id) { return *findByKey(player.data.HeroList, id); }

  static constexpr int kServer = 12;
  World world{RecordStore::kInMemory};
  Player& player = addPlayer("Xuande");
  std::vector<World::Notice> notices;
  json::object answer_;
};
