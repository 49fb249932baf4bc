// What of the game's content this build has opened. Data rows name the release that brings them ("v1.5").
#pragma once
#include <string>
#include <string_view>

class mxVersionMgr {
 public:
  explicit mxVersionMgr(std::string version = "v1.5");
  // Major parts compare as texts, minor parts as numbers; a text without a dot is never released.
  bool isReleased(std::string_view version) const;
  const std::string& getCurVersion() const { return curVersion_; }

  bool isOpen_CrossGradeRace() const { return isReleased("v1.4"); }
  bool isOpen_LegendStarUp() const { return isReleased("v1.4"); }
  bool isOpen_Tech6() const { return isReleased("v1.5"); }
  bool isOpen_HeroAwake() const { return isReleased("v1.1"); }
  bool isOpen_Artifact() const { return isReleased("v1.9"); }
  bool isOpen_Mirage() const { return isReleased("v3.0"); }
  bool isOpen_Talisman() const { return isReleased("v3.0"); }
  bool isOpen_EquipStar() const { return isReleased("v3.0"); }
  bool isOpen_Mowen() const { return true; }

  int getMaxRoleLevel() const { return maxRoleLevel_; }
  int getMaxGemsComposeLevel() const;

 private:
  std::string curVersion_, major_;  // every row of the data asks: what can be known is
  double minor_;
  int maxRoleLevel_;
};
// Only tests and the driver choose another version, before the data are loaded.
inline mxVersionMgr g_VersionMgr;
