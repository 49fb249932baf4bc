// A player on the practice server and the same player in the client, with no wire between them.
#pragma once
#include "engine/files.h"
#include "player.h"
#include "practice/rules.h"

class NewPlayerRules : public PlayerTest {
 protected:
  NewPlayerRules() {
    player.data.RoleBaseInfo.edit().Level = 1;
    for (const Feature* feature : features)
      if (feature->begin) feature->begin(player);
    enterAnew();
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
  void learn(const json::object& news) { g_Self->kDataChange->update(news, "GS_Test_Ack"); }

  // The refusal, or 0.
  int ask(std::string_view request, std::string_view record) {
    for (const Feature* feature : features)
      for (const Rule& rule : feature->rules)
        if (rule.request == request) try {
            answer_ = rule.work(world, player, parsed(record));
            for (auto& [field, value] : player.commit()) answer_[field] = value;
            learn(answer_);
            expectSame();
            return 0;
          } catch (const Refusal& refusal) {
            player.takeBack();
            return refusal.why;
          }
    ADD_FAILURE() << request;
    return -1;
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

  World world{writableFolder() + "rules_test.json"};
  Player player;
  json::object answer_;
};
