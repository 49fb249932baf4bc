// A player on the practice server who is ready for every mode, and reports of his fights without the battles.
#pragma once
#include "gamecore/combat/battle_result.h"
#include "gamecore/modes/force_handler.h"
#include "practice/fellows.h"
#include "rules.h"

class FightRules : public NewPlayerRules {
 protected:
  FightRules() { train(player); }

  // He has come as far as the thirtieth fellow, and has his team.
  void train(Player& who) {
    const GameData& model = world.get(fellowId(kServer, 30)).data;
    who.data.HeroList = fromJson<std::vector<HeroInfo>>(toJson(model.HeroList));
    who.data.BattleLayout.edit().Layout = model.BattleLayout->Layout;
    who.data.RoleBaseInfo.edit().Level = 60;
    who.data.ForceInfo.edit().LevelId = 240004;
    who.give({{EResourceType::Money, EMoneyType::Diamond, 1000}});
    world.transact([&] { world.edit(who.id()); });
    enterAnew();
  }

  // The report of the battle that the last answer has let start.
  std::string report(int result) const {
    json::object request = answer_;
    const auto info = fromJson<BattleInfo>(request["BattleInfo"]);
    const bool won = result != EBattleResult::Fail;
    BattleResult told{
        .UUID = info.UUID, .BattleType = info.BattleType, .RandomSeed = info.RandomSeed, .Result = result};
    for (const BattleHeroDetail& hero : info.Self.at(0).HeroList)
      told.Self.push_back(json::array{hero.HeroId, 1, 0, 0, 0, 0, int(!won)});
    for (const BattleHeroDetail& hero : info.Enemy.back().HeroList)
      told.Enemy.push_back(json::array{hero.HeroId, 2, 0, 0, 0, 0, int(won)});
    request["BattleResult"] = toJson(told);
    return toText(request);
  }
};
