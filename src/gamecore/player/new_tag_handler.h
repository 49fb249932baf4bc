// "New" badges on features and events that the player has not visited yet. The device remembers for each player what
// was seen: a badge appears once.
#pragma once
#include <array>
#include <map>

#include "gamebase/read_marks.h"
#include "gamebase/types.h"

ENUM(ENewTagType, Arena = 1, ArtVote, Artifact, BagBox, Bar, Bgz, DecomposeTalisman, Elite, Friend, Grade, Handbook,
     HeroFashion, HeroSoul, Idle, Legion, LegionBoss, Mowen, NoviceTask14, NoviceTask7, Overlord, Pata, Peerage, Rank,
     Season, Shop, Shop2, Shop3, Shop4, SmeltEquipInherit, SmeltEquipMelt, SmeltGemCast, SmeltGemCompose,
     SmeltHeroChuangong, SmeltHeroFrag, SmeltHeroReset, Subscribe, Task, Tech, Train, Trial, Trial2, Trial3, Trial4,
     TrialBoss, Upgrade, WorldBoss);

class mxNewTagHandler {
 public:
  void onAfterEnterGame();

  // ---- Features: NEWTAG_STATE_CLOSE until they open, _OPEN until they are visited, then _OPENED for good ----
  void setStateValue(ENewTagType tag, int state);
  bool isNewTag(ENewTagType tag) const { return states_[static_cast<size_t>(tag)] == NEWTAG_STATE_OPEN; }
  bool hasDecomposeNewTag() const;
  void checkNewTag();  // whenever something may have opened

  // ---- Growth gifts, by their goods ----
  void setGrowthStateValue(int goodsId, int state);
  bool isAllGrowthNewTag() const;  // any of them

  // ---- Live events, by their UUID ----
  void checkActListTag();
  bool isActUnRead(const std::string& uuid) const { return !events_.isRead(uuid); }
  void setActRead(const std::string& uuid) { events_.setRead(uuid); }
  bool hasActNewTag() const;

  // ---- Modes that come and go: the present period ----
  void setBloodyRead();
  void setEndlessMineRead();
  void setMirageRead();
  bool hasBloodyNewTag() const;
  bool hasEndlessMineNewTag() const;
  bool hasMirageNewTag() const;

 private:
  bool loaded_ = false;  // until then all badges look closed, also those that were seen
  std::array<int, ENewTagType::WorldBoss + 1> states_{};
  std::map<int, int> growthStates_;
  ReadMarks events_{"_normalActUUIDList"}, bloody_{"_bloodyUUIDList"}, endlessMine_{"_endlessMineUUIDList"},
      mirage_{"_mirageUUIDList"};
};
