// The campaign as a globe: the chapters stand on its rim, and it turns under the feet of the player's hero.
#pragma once
#include <array>
#include <functional>

#include "engine/node.h"

class mxHeroAvatar;

class ChapterGlobe : public Node {
 public:
  explicit ChapterGlobe(std::function<void(int chapter)> onChapter);

  // The chapter stands at the top, and the hero before it.
  void show(int chapter);
  // He runs so many chapters on, or back, a second for each. `show` ends his way.
  void travel(int chapters);
  void performSometimes();  // once a second, while he stands

  bool onTouchBegan(const Touch&) override { return true; }
  bool takesOver(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch&) override { springBack(); }
  void onTouchCancelled() override { springBack(); }

 private:
  void showMarker(Node& marker, int chapter);
  void turn(float degrees);  // from where the chapter stands at the top
  void springBack();

  const std::function<void(int)> onChapter_;
  Node &ground_, &ring_, &stand_;
  mxHeroAvatar& hero_;
  std::array<Node*, 7> markers_{};
  int chapter_ = 1, secondsIdle_ = 0;
};
