// What a player owns of one kind: a list of the snapshot, and the event that says it has changed.
#pragma once
#include "gamebase/events.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/owned_list.h"

template <class T>
class OwnedGoods {
 public:
  using List = std::vector<T>;

  const List& list() const { return (*g_GameData).*list_; }
  const T* find(const KeyOf<T>& key) const { return findByKey(list(), key); }
  void apply(ListChange<T> change) {
    applyChange(g_GameData.edit().*list_, std::move(change));
    g_GameEventMgr.sendEvent(changed_);
  }

 protected:
  OwnedGoods(List GameData::*list, GameEvent changed) : list_(list), changed_(changed) {}

 private:
  List GameData::*const list_;
  const GameEvent changed_;
};

// Goods that are only counted: for each id at most one stack.
class CountedGoods : public OwnedGoods<ResourceStack> {
 public:
  long long count(int id) const {
    const ResourceStack* stack = find(id);
    return stack ? stack->Count : 0;
  }
  // Without a stack nothing is enough, not even for 0.
  bool has(int id, double n) const {
    const ResourceStack* stack = find(id);
    return stack && static_cast<double>(stack->Count) >= n;
  }

 protected:
  using OwnedGoods::OwnedGoods;
};
