// The evening of a player who has used some of everything that a day allows, and the night after it.
#pragma once
#include "engine/json.h"
#include "engine/lists.h"
#include "gamecore/player/game_data.h"
#include "practice/calendar.h"
#include "practice/player.h"

// What the file says, in each element of a list; what the player's state doesn't have is left out.
inline void use(Json& state, const Json& used) {
  if (state.is_array() && !used.is_array()) {
    for (Json& element : state.get_array()) use(element, used);
  } else if (used.is_object()) {
    if (!state.is_object()) return;
    for (const auto& [field, value] : used.get_object())
      if (Json* const known = state.get_object().if_contains(field)) use(*known, value);
  } else {
    state = used;
  }
}

inline void setMoney(Player& player, EMoneyType type, long long count) {
  player.give({coins(type, 1)});
  findIn(player.data.MoneyList, int(type), &ResourceStack::Id)->Count = count;
}

// He has no money left but gold. His day ends after so many seconds, though the calendar's goes on: events last, and
// nobody else has slept.
inline void spendTheDay(Player& player, double secondsLeft) {
  Json state = toJson(player.data);
  use(state, readJson("tests/players/evening.json"));
  player.data = fromJson<GameData>(state);
  for (ResourceStack& stack : player.data.MoneyList)
    if (stack.Id != EMoneyType::Gold) stack.Count = 0;
  player.data.RoleCommonInfo.edit().NextRefresh = calendarTime() + secondsLeft;
  player.commit();
}

// By the morning he has more of everything, and his VIP level allows more.
inline void rise(Player& player) {
  player.data.RoleBaseInfo.edit().VipLevel = 9;
  for (auto GameData::*goods : {&GameData::MoneyList, &GameData::PropsList, &GameData::ItemList, &GameData::BoxList,
                                &GameData::HeroFragList, &GameData::EquipFragList})
    for (ResourceStack& stack : player.data.*goods) stack.Count += 9000;
  setMoney(player, EMoneyType::Diamond, 24000);
  setMoney(player, EMoneyType::Tili, 120);
  player.commit();
}
