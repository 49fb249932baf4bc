// A player as the practice server keeps him. Rules change `data` as they like: what has changed reaches the client by
// itself, and a rule that refuses has changed nothing.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "gamebase/award.h"
#include "gamecore/goals/task_tables.h"
#include "gamecore/player/game_data.h"
#include "practice/calendar.h"
#include "practice/kept.h"
#include "practice/refusal.h"

// Something that tasks, passes and events count.
struct Deed {
  ETaskType type{};
  double count{};
  int detail{};  // which trial, pool of the tavern or goods
};

struct PlayerFacts {
  std::string guid;  // his account; a made-up fellow has none
  int serverId{};
  Day firstDay{};
  double seenAt{};  // when he last came or went
  FIELDS(guid, serverId, firstDay, seenAt)
};

class Player : public PlayerFacts {
 public:
  GameData data;
  std::map<std::string, Json> own;  // what only the server knows, by feature
  FIELDS_OF(PlayerFacts, data, own)

  long long id() const { return data.RoleBaseInfo->RoleId; }
  const std::string& name() const { return data.RoleBaseInfo->RoleName; }
  int level() const { return data.RoleBaseInfo->Level; }
  bool isFellow() const { return guid.empty(); }

  // A member of `own` as a record (kept.h), empty at first: ++player.state<ArenaRun>().wins.
  template <class T>
  T& state() {
    return open(T::kName, KeptRecord::make<T>).template as<T>();
  }
  template <class T>
  const T& state() const {
    return open(T::kName, KeptRecord::make<T>).template as<T>();
  }

  // ---- Goods
  long long count(const Award& what) const;
  void give(const std::vector<Award>& awards);
  void award(const std::vector<Award>& awards);                 // the same, listed in the answer
  void pay(const std::vector<Award>& costs);                    // all of it, or he is refused
  const std::vector<Award>& awards() const { return awards_; }  // of this rule, so far
  bool canPay(const std::vector<Award>& costs) const;
  bool canHold(const Award& what) const;  // not what the tables no longer have: lists that were saved may name it
  // Refuses gear while its bag is full. Ask before he pays or fights for it: what he has won is always given.
  void needRoomFor(const std::vector<Award>& awards) const;

  // ---- Deeds: the features hear of them when the rule is over. Money spent and earned counts itself.
  void did(ETaskType type, double count = 1, int detail = 0);
  std::vector<Deed> takeDeeds() { return std::exchange(deeds_, {}); }

  // ---- Packets: one that comes again, because its answer was lost, does nothing more
  static constexpr size_t kRequestsKept = 20;  // more than are under way when a line breaks
  bool hasDone(std::string_view sign) const;

  // ---- Around a rule
  const Json& saved() const { return at(saved_, "data"); }  // his state as the client knows it
  void takeBack();                                          // to what it was before the rule
  // What the client is to learn after the rule: the change record and the awards. Nothing when there is none.
  json::object commit();

 private:
  // The world commits in two steps, with the store's write between them.
  friend class World;
  bool record();                         // `saved_` is brought up to date, and has changed
  json::object accept();                 // which stays
  void noteDone(std::string_view sign);  // after `record`
  KeptRecord& open(std::string_view name, MakeKept make) const;
  void replace(const char* group, std::string_view name, Json value);

  Json saved_;
  // The members of `saved_` that `record` has written anew, as they were; null stands for none.
  struct Replaced {
    const char* group;  // "data", "own" or, for his facts, ""
    std::string name;
    Json before;
  };
  std::vector<Replaced> replaced_;
  bool isWritten_ = false;  // the store has `saved_`
  mutable std::map<std::string_view, std::unique_ptr<KeptRecord>> states_;
  std::vector<Award> awards_;
  std::vector<Deed> deeds_;
};
