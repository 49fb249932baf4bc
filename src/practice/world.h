// All that the practice server keeps: accounts, players, and what they share. Whatever a rule changes through it,
// notices included, is written before the answer leaves, or goes back together when the rule refuses.
//
//   void challenge(World& world, Player& player, const ChallengeReq& request) {
//     const Player& rival = world.get(request.RoleId);                   // real or made up: all read alike
//     ArenaLadder& ladder = world.shared<ArenaLadder>(player.serverId);  // kept.h; empty at first
//     world.edit(rival.id()).data.ArenaInfo.edit().Rank = ...;           // also while he is away
//     world.sync(rival.id(), "GS_Arena_Data_Req");                       // if he is in the game, he asks for it anew
//   }
//
// References and pointers that it gives last until the rule is over. Beside it: fellows.h, boards.h, mail.h, fights.h.
#pragma once
#include <climits>
#include <functional>
#include <list>
#include <set>
#include <string>

#include "practice/accounts.h"
#include "practice/player.h"
#include "practice/store.h"

class World {
 public:
  // Throws a StoreFault. A ".json" file of the same name, as earlier versions have kept, is taken over once.
  explicit World(const std::string& path);
  World(const World&) = delete;

  std::string secret;  // shared with the clients
  Accounts accounts{[this] { return nextId("account"); }};

  // ---- Players, real and made up
  const Player* byRole(long long roleId);
  const Player& get(long long roleId);                            // refuses when there is none
  const Player* byName(int serverId, std::string_view roleName);  // among `everybody`
  std::vector<const Player*> players(int serverId) const;         // the real ones
  std::vector<const Player*> everybody(int serverId);             // those, then the regular fellows
  // A client that did not ask learns by itself of changed goods; of other parts by `sync`. A fellow forgets it all.
  Player& edit(long long roleId);
  // Refuses a name that is unfit or taken.
  void checkName(int serverId, const std::string& roleName) const;

  // ---- Shared records, by type and number: that of a server, of a guild, ... Each is written whole: keep it small.
  template <class T>
  T& shared(long long id) {
    return openShared(T::kName, id, KeptRecord::make<T>, true).template as<T>();
  }
  template <class T>
  const T& peek(long long id) {
    return openShared(T::kName, id, KeptRecord::make<T>, false).template as<T>();
  }
  long long nextId(const std::string& kind);  // 1, 2, 3, ... for each kind, never twice
  Day openingDay(int serverId);               // when its first player came; till then it is as old as the oldest

  // ---- Notices go out after the answer, to those who are in the game
  bool isOnline(long long roleId) const { return online_.contains(roleId); }
  std::vector<const Player*> online(int serverId) const;
  double awayFor(const Player& player) const;  // seconds, 0 while he is there; fellows come and go too
  void notify(long long roleId, std::string_view message, json::object record);
  void notifyServer(int serverId, std::string_view message, const json::object& record);
  // His client sends that request again, if it is one that `SyncMsg` knows.
  void sync(long long roleId, std::string_view request);

  // ---- For the gate, and for tests
  // All that `work` does, or nothing when it throws. Gives what the asker's answer is to tell of his changes. If there
  // are any, of whomever, the sign of the packet that asked for them is noted with them: Player::hasDone.
  json::object transact(const std::function<void()>& work, const Player* asker = nullptr, std::string_view sign = {});
  // Within a transaction: what is done so far stands, whatever follows.
  json::object keep(const Player* asker = nullptr, std::string_view sign = {});
  void takeBack();  // the same, but what is done so far is undone
  Player& addPlayer(const std::string& guid, int serverId, RoleBaseInfo role);  // all features begin for him
  Player* find(std::string_view guid, int serverId);
  void setOnline(long long roleId, bool isThere);
  std::set<int> busyServers() const;  // where somebody is in the game
  // Closes the days that have ended since it was last called, on every server that has opened; no more of them than
  // that. True when none is left.
  static constexpr int kAllDays = INT_MAX;
  bool catchUp(int closings = kAllDays);
  void copySoon();  // for a change that the copy must not lack until the next hour
  bool hasLostRecords() const { return hasLostRecords_; }  // a damaged one has begun anew since the start
  struct Notice {
    long long roleId{};
    std::string message;
    json::object record;
    bool operator==(const Notice&) const = default;
  };
  std::vector<Notice> takeNotices();
  RecordStore& store() { return store_; }

 private:
  struct Shared {
    std::unique_ptr<KeptRecord> record;
    std::string written;
  };
  using SharedKey = std::pair<std::string_view, long long>;

  KeptRecord& openShared(std::string_view name, long long id, MakeKept make, bool toChange);
  Json parsed(std::string_view kind, long long id, std::string_view text) const;
  void takeOver(const std::string& path);
  void setAside(std::string_view kind, long long id, const std::string& text, const std::string& fresh);
  void keepCopy();
  void catchUp(int serverId, int& closings);
  void passHour(int serverId, int hour);
  void closeDay(int serverId, int hour);
  static Player& remembered(Player& player);
  void tellDeeds();

  RecordStore store_;
  std::map<long long, Player> players_, fellows_;
  Day fellowsMadeFor_{};
  std::map<SharedKey, Shared> shared_;
  std::set<long long> online_;
  std::vector<Notice> outbox_;
  bool hasLostRecords_ = false;

  // Of the transaction under way.
  std::vector<Player*> touched_;
  std::vector<long long> added_;
  std::list<Player> editedFellows_;
  std::set<SharedKey> touchedShared_;
  std::vector<Notice> notices_;
};
