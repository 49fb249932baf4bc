// The mirage: its map, the heroes who have entered it, and the team that is made of them.
#pragma once
#include "gamecore/formation/formation_handler.h"
#include "gamecore/modes/mirage_map.h"

class mxMirageHandler {
 public:
  ::MirageMapInfo MirageMapInfo;
  std::vector<MirageHero> MirageHeroList;
  FormationSlots slots;                     // windows edit it in place, then save
  std::optional<FormationSlots> lastSlots;  // as the server has confirmed it, unless another is under way
  bool haveRedPoint = true;                 // until the window has been seen

  void updateMirageInfoData(const Json& mirageInfo);  // posts nothing
  void updateMirageHeroList(std::vector<MirageHero> heroes);
  const MirageHero* getHeroData(int heroTid) const;
  bool haveAllFallen() const;

  void updateServerFormation(const std::vector<MirageHero>& team);
  void save();             // the team shows at once
  void onAutoFormation();  // of the living
  bool hasRedPoint() const;
};
