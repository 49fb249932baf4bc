// Whether the player can do something with his formations now.
#pragma once

class mxTechHandler {
 public:
  bool getTechCanActive(int formationId) const;
  bool getTechCanUpgrade(int formationId) const;  // its level or its grade
  bool getTechCanActSkill(int formationId) const;
  bool getHeroNotify(int formationId) const;  // any of them
  bool hasRedPoint() const;                   // for any formation, once formations are open
};
