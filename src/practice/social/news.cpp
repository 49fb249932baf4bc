// What the marquee tells of players: great luck in the tavern, and round levels.
#include <utility>

#include "gamecore/hero/hero_table.h"
#include "practice/rules.h"
#include "practice/social/chat.h"

void announce(World& world, int serverId, int temp, std::vector<std::string> params) {
  world.notifyServer(serverId, "CS_Chat_Scroll_Ntf",
                     {{"ScrollType", int(EScrollType::EScroll)},
                      {"Content", toJson(ContentRecord{numText(temp), std::move(params)})}});
}

namespace {
void announceDraw(World& world, Player& player, const Deed& deed) {
  // One hero takes template 21, two take 22, and so on to 30 for ten.
  constexpr int kOneGreatHero = 21;  // the templates behind it name one more each
  if (deed.type != ETaskType::BarDraw) return;
  std::vector<std::string> params;
  for (const Award& award : player.awards())
    if (award.type == EResourceType::Hero && mxHeroTable.getHeroRarity(award.id) >= ERarityType::SSR)
      params.push_back(needRow(mxHeroTable.getRecord(award.id)).name.key);
  // More than ten have no template, so nothing is announced.
  const int count = int(params.size());
  if (count == 0 || count > 10) return;
  // The gaps differ: for one hero they are the player and the hero, for more the server, the
  // player, the count and then each hero. Three heroes make six params for template 23.
  if (count == 1)
    params.insert(params.begin(), player.name());
  else
    params.insert(params.begin(), {numText(player.serverId), player.name(), numText(count)});
  announce(world, player.serverId, kOneGreatHero + count - 1, std::move(params));
}

struct AnnouncedLevel {
  static constexpr std::string_view kName = "announcedLevel";
  int level{};
  FIELDS(level)
};
void announceLevel(World& world, Player& player) {
  // The new level is stored whether or not it is announced, so each is looked at once. The step
  // must be of exactly one: 29 to 30 is announced, 28 to 30 isn't, nor is a level 30 met for the
  // first time with 0 stored.
  const int level = player.level(), before = std::exchange(player.state<AnnouncedLevel>().level, level);
  if (level == before + 1 && level >= 30 && level % 10 == 0)
    announce(world, player.serverId, 44, {player.name(), numText(level)});
}

// The whole server reads it, each time a player arrives while records are lost.
void tellOfLoss(World& world, Player& player) {
  if (world.hasLostRecords()) announce(world, player.serverId, 70, {});
}
void tellOfOldCopy(World& world, int serverId) {
  if (world.store().takeCopyFault()) announce(world, serverId, 71, {});
}
}  // namespace

extern const Feature newsFeature{
    .arrive = tellOfLoss, .did = announceDraw, .review = announceLevel, .live = tellOfOldCopy};
