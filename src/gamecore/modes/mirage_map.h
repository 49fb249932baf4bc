// The mirage as the server tells it: a map of events, crossed row by row with heroes who keep their wounds.
#pragma once
#include <algorithm>

#include "engine/lists.h"
#include "gamecore/modes/mirage_tables.h"
#include "gamecore/player/goods.h"

struct MirageBaseInfo {
  int Layer{}, Pass{};
  double RestTm{};  // server time of the next reset
  std::vector<int> LayerAward;
  FIELDS(Layer, Pass, RestTm, LayerAward)

  bool isLayerDone(int layer) const { return Layer > layer || Pass == ETrueORFalse::True; }
  bool layerAwardGet(int layer) const { return contains(LayerAward, layer); }
};

struct MirageCell {
  int Index{};
  std::vector<int> XY;  // the row first. Odd rows have the columns 1, 3 and 5, even ones 2 and 4.
  int Event{};          // EMirageEventType
  Json Extra{};         // of a pouch: the abilities on offer, and how often others were bought
  FIELDS(Index, XY, Event, Extra)

  int row() const { return XY.size() < 2 ? 0 : XY[0]; }
  int column() const { return XY.size() < 2 ? 0 : XY[1]; }
  bool isEnemy() const { return Event >= EMirageEventType::Enemy1 && Event <= EMirageEventType::Boss; }
  bool isPouch() const { return Event == EMirageEventType::Buff1 || Event == EMirageEventType::Buff2; }
  std::vector<int> offer() const { return fromJson<std::vector<int>>(extra(0)); }
  bool isRefreshed() const { return fromJson<int>(extra(1)) != 0; }

 private:
  Json extra(size_t place) const { return place < listOf(Extra).size() ? listOf(Extra)[place] : Json(); }
};

struct MirageMapInfo {
  std::vector<MirageCell> MapInfo;
  int RoleSite{};  // the cell on which the player stands
  FIELDS(MapInfo, RoleSite)

  const MirageCell* getDataByIndex(int index) const { return findIn(MapInfo, index, &MirageCell::Index); }
  // One row up, and one column aside.
  bool isEnterable(const MirageCell& cell) const {
    const MirageCell* const site = getDataByIndex(RoleSite);
    return site && cell.row() == site->row() + 1 && std::abs(cell.column() - site->column()) == 1;
  }
};

struct MirageHero : HeroBaseInfo {
  int Index{};                    // his slot, in a team
  double HPPct{100}, MagicPct{};  // he has fallen at 0
  std::vector<HeroSkillInfo> SkillList{};
  FIELDS_OF(HeroBaseInfo, Index, HPPct, MagicPct, SkillList)
};
