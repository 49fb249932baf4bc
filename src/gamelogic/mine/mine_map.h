// The board of the mine. A finger on it shows what the chosen tool would reach, and lifting it asks the server. The
// answer is played: the tool at work, the finds, then the way down.
//
// The pictures are a moment behind the answers; touches are judged by the newest map, so that he can dig on at once.
#pragma once
#include <functional>

#include "engine/node.h"
#include "gamelogic/mine/mine_view.h"

class mxUIAnimation;

class qnEndlessMineMap {
 public:
  qnEndlessMineMap(Node& wnd, std::function<void()> onToolUsed);

  void refresh();
  void setTool(int propsId);
  void showPropsUseEffect();  // of the answer that is held
  void showAwardList();       // applies it, if that is still to be done

 private:
  struct Hit {
    MineSpot spot;
    MineCell was;
  };
  struct Stroke {
    int tool;
    Hit aimedAt;
    std::vector<Hit> hits;  // all that it reaches and is not dug out yet
  };
  const MineCell* workableCell() const;
  void preview(const Touch& touch);
  void endPreview();
  void release();

  Ref<Action> drillSweep(const Stroke& stroke);
  void strike(const Stroke& stroke);
  void crumble(const Hit& hit, bool likeEarth);
  void playAt(mxUIAnimation& effect, MineSpot spot);
  void showGetProps(const Award& find);
  void descend();

  Node &shaft_, &effects_;
  MineView view_;
  class Button& touch_;
  class Sprite& cursor_;
  std::function<void()> onToolUsed_;
  int tool_ = kMinePickaxe;
  std::optional<MineSpot> curCell_;
  std::optional<Stroke> lastStroke_;
  MineSpot findsAt_;
  size_t clodCracks_ = 0, stoneCracks_ = 0, finds_ = 0;  // each takes the next of its five
};
