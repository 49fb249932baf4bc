// Guilds on the practice server. Ten of made-up fellows are there from the start, and players found more. A guild's
// record holds who is in it; a real member's `LegionInfo` names it too, and only the functions here change either.
#pragma once
#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/guild/legion_records.h"
#include "gamecore/guild/legion_tables.h"
#include "practice/readers.h"
#include "practice/world.h"

struct Guild {
  static constexpr std::string_view kName = "guild";
  struct Member {
    long long id{};
    int active{};
    double hurt{}, hurtAt{};  // dealt to the boss today
    FIELDS(id, active, hurt, hurtAt)
  };
  struct Application {
    long long id{};
    double time{};
    FIELDS(id, time)
  };
  struct Event {
    double time{};
    int temp{};  // of mxLogTempTable; its first gap is for the name of `who`
    long long who{};
    std::vector<std::string> params{};
    FIELDS(time, temp, who, params)
  };
  struct Strike {
    long long who{};
    double hurt{}, time{};
    std::string report{};  // the UUID of the fight
    FIELDS(who, hurt, time, report)
  };

  long long id{};
  int serverId{};
  std::string name;
  int nameText{};  // the made-up ones have a name in every language
  int level{1}, icon{}, joinLevel{}, confirm{};
  LegionSetInfo set;
  std::vector<Member> members;
  std::vector<Application> applications;
  std::vector<Event> log;       // the latest first
  std::vector<Strike> strikes;  // the same
  int bossId{1};
  double bossHurt{};
  int givenToday{}, givenThisWeek{};  // experience
  double livedUntil{}, nextApplicantAt{};
  FIELDS(id, serverId, name, nameText, level, icon, joinLevel, confirm, set, members, applications, log, strikes,
         bossId, bossHurt, givenToday, givenThisWeek, livedUntil, nextApplicantAt)

  std::string shownName() const { return nameText ? textMark(nameText) : name; }
  LegionSetInfo shownSet() const;  // with a notice of their own where the name is made up
  const LegionLevelRow& levelRow() const { return needRow(mxLegionLevelTable.getRecord(level)); }
  int room() const { return levelRow().member - static_cast<int>(members.size()); }
  bool has(long long roleId) const { return contains(members, roleId, &Member::id); }
  bool isOpen(ElegionFuncType func) const;
  bool isBossFelled() const { return bossHurt >= needRow(mxLegionBossTable.getRecord(bossId)).passHurt(); }
  Member& member(long long roleId);  // refuses who is none
  void note(Event event);
};

// The rows of mxLogTempTable.
enum GuildLogTemp {
  GuildLog_Founded = 1,
  GuildLog_Leader,
  GuildLog_Adviser,
  GuildLog_Joined,
  GuildLog_Left,
  GuildLog_Renamed,
  GuildLog_GaveGold,
  GuildLog_GaveDiamonds,
  GuildLog_GaveGoldInVain,
  GuildLog_GaveDiamondsInVain,
  GuildLog_DinedInHonor,
  GuildLog_Dined,
  GuildLog_Fought,
  GuildLog_Swept
};

// ---- Finding them ----
struct GuildRegister {
  static constexpr std::string_view kName = "guilds";
  std::vector<long long> ids;
  FIELDS(ids)
};
std::vector<const Guild*> guildsOf(World& world, int serverId);
const Guild* guildOf(World& world, const Player& who);  // real or made up
// These refuse: one that is gone; who is in none, and his client then finds that out.
Guild& guildById(World& world, const Player& asker, long long legionId);
Guild& ownGuild(World& world, const Player& player);
Guild& ownGuild(World& world, const Player& player, ElegionFuncType open);

// ---- Changing them ----
Guild& foundGuild(World& world, int serverId, long long leaderId);
void admit(World& world, Guild& guild, long long roleId, double time);  // refuses when it is full
// With its last member it is gone.
void dismiss(World& world, Guild& guild, long long roleId, double time = calendarTime());
// The members who are in the game ask for it anew, but for the one whose answer tells it.
void syncGuild(World& world, const Guild& guild, long long except = 0);
void syncApplications(World& world, const Guild& guild);

// What members and fellows do alike.
int takeDonation(World& world, Guild& guild, long long roleId, EMoneyType money, double time);  // gives the experience
void takeMeal(Guild& guild, long long roleId, bool inHonor, double time);
void takeStrike(Guild& guild, const Guild::Strike& strike, bool swept);
// His battle is fought out here, and kept with its statistics.
Guild::Strike fightBossAsFellow(World& world, const Guild& guild, long long fellowId, double time);

// ---- As clients are told of them ----
LegionBaseInfo baseInfoOf(const Guild& guild);
LegionBossInfo bossInfoOf(const Guild& guild);
Json detailOf(const Guild& guild);
LegionTipsInfo cardOf(World& world, const Guild& guild);
