// The world map: the player's domain with its buildings, its stock and its fog.
#pragma once
#include <vector>

#include "gamebase/enum.h"
#include "gamebase/part.h"

ENUM(EWorldTechType, Fog = 1, Farming, Forestry, Census);
enum class WorldYield { Food, Wood, People };

struct WorldResource {
  int Food{}, FoodMax{}, Wood{}, WoodMax{}, People{};
  double FoodTm{}, WoodTm{}, PeopleTm{};  // when each was last collected
  FIELDS(Food, FoodMax, Wood, WoodMax, People, FoodTm, WoodTm, PeopleTm)
};
struct WorldBuilding {
  int NodeId{}, Level{};
  FIELDS(NodeId, Level)
};
struct WorldTech {
  int TechId{}, Level{};
  FIELDS(TechId, Level)
};
struct WorldMainCity : WorldBuilding {
  std::vector<WorldTech> TechList;
  FIELDS_OF(WorldBuilding, TechList)
};
struct WorldCast {
  int Index{}, CraftId{}, Count{};
  double EndTm{};
  FIELDS(Index, CraftId, Count, EndTm)

  double priceOfHurry(double now) const;  // in diamonds, to end it at once
};
struct WorldSmithyInfo : WorldBuilding {
  int exp{}, maxLevel{};
  std::vector<WorldCast> CastList;
  std::vector<int> CraftList;  // the recipes that he knows
  FIELDS_OF(WorldBuilding, exp, maxLevel, CastList, CraftList)
};

struct WorldQuestion {
  int QuestionId{}, Select = -1, Right{};  // the right answer is told once one has been selected
  FIELDS(QuestionId, Select, Right)
};
struct WorldAskInfo {
  int NodeId{};
  std::vector<WorldQuestion> QuestionList;
  FIELDS(NodeId, QuestionList)
};
struct WorldRollingInfo {
  static constexpr int kReels = 5, kLucky = 7;  // a reel that shows the lucky face is held
  int NodeId{};
  std::optional<int> OpenState;
  std::vector<int> RollingState;
  int RollingCount{}, Cost{};  // diamonds for the next roll
  FIELDS(NodeId, OpenState, RollingState, RollingCount, Cost)
};

struct WorldInfo {
  WorldResource Resource;
  WorldMainCity MainCity;
  WorldSmithyInfo SmithyInfo;
  std::vector<WorldBuilding> FarmlandList, WoodlandList, MarketList, MineList, VillageList;
  std::vector<int> FogList, NodeList;  // the regions that are open, and the places to show
  WorldAskInfo AskInfo;
  WorldRollingInfo RollingInfo;
  FIELDS(Resource, MainCity, SmithyInfo, FarmlandList, WoodlandList, MarketList, MineList, VillageList, FogList,
         NodeList, AskInfo, RollingInfo)

  // 0, or nothing, for what he doesn't have.
  int getLevelByNodeId(int node) const;
  int getLevelByTechId(int tech) const;
  const WorldCast* getWorldSmithyCastInfo(int index) const;
  bool bWorldSmithyCraftIdUnlock(int craft) const;
  // What waits for him there today.
  bool hasQuizAt(int node) const { return node == AskInfo.NodeId && !AskInfo.QuestionList.empty(); }
  bool hasDiceAt(int node) const { return node == RollingInfo.NodeId && RollingInfo.OpenState; }

  int perHour(WorldYield yield) const;
  int waiting(WorldYield yield, double now) const;  // what has grown since he last collected, of a day at most
  // The smithy has finished something, or a whole day's yield lies ready and there is room for it.
  bool hasGoods(double now) const;
  int roomFor(WorldYield yield) const;
};

class mxWorldMapHandler {
 public:
  bool hasRedPoint() const;

  Part<::WorldInfo> WorldInfo;
  bool showTestPos = false;  // for developers: the map tells the numbers of its places and tiles
};
