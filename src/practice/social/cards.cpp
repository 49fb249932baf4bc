/*
 * Answers a request for another player's card with his base info, placed heroes, guild and
 * presence, all read from his state at that moment; nothing is changed.
 */
#include "practice/social/cards.h"

#include <cmath>

#include "gamecore/formation/formation_handler.h"
#include "gamecore/player/owned_list.h"
#include "gamecore/social/player_card.h"
#include "practice/guild/guilds.h"
#include "practice/rules.h"

RoleStateInfo roleStateOf(const World& world, const Player& who) {
  // Exactly 0 away means he is here, and the time told is then the present second; away for 300 at
  // 1000.7, it is 1000 - 300 = 700.
  const double away = world.awayFor(who);
  return {away == 0 ? ERoleState::Online : ERoleState::Offline, std::floor(calendarTime()) - away};
}

std::vector<CardHero> placedHeroesOf(const Player& who) {
  std::vector<CardHero> team;
  int slot = 0;
  for (const int heroTid : who.data.BattleLayout->Layout) {
    // Counted before the look-up, so that a slot without a hero of his keeps its number: heroes in
    // the first and third get 1 and 3.
    ++slot;
    if (const HeroInfo* const hero = findByKey(who.data.HeroList, heroTid))
      team.push_back({hero->HeroBaseInfo, slot, hero->SkillList, hero->EquipList, hero->AttrList});
  }
  return team;
}

namespace {
// The guild that his card names; none without a name.
RoleAuxInfo guildOnCard(World& world, const Player& who) {
  const Guild* guild = guildOf(world, who);
  return guild ? RoleAuxInfo{guild->id, guild->shownName()} : RoleAuxInfo{};
}

struct CardReq {
  long long PlayerId{};
  FIELDS(PlayerId)
};
json::object tellCard(World& world, Player&, const CardReq& request) {
  const Player& who = world.get(request.PlayerId);
  const TipsInfo card{*who.data.RoleBaseInfo, placedHeroesOf(who), guildOnCard(world, who), roleStateOf(world, who)};
  return {{"TipsInfo", toJson(card)}};
}
}  // namespace

extern const Feature cardFeature{.rules = {{"GS_Formation_TipsInfo_Req", rule(tellCard)}}};
