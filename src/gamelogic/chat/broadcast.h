// News above whatever the player looks at: the marquee, whose lines run through a strip and go to the system channel,
// and the banner, which opens for a moment. Both wait until he is in the game.
#pragma once
#include <deque>

#include "engine/node.h"
#include "gamebase/text.h"

class mxBroadcast {
 public:
  // Of a server: the number of a template and what fills it, or a text.
  void refreshBrocast(ContentRecord entry);
  void refreshTurnInfo(ContentRecord entry);
  // The client's own texts. On the banner they go before all others; `completed` puts a tick behind.
  void refreshBrocastStr(std::string text);
  void refreshTurnInfoStr(std::string text, bool completed);

  static std::string getBrocastMsg(const ContentRecord& entry);

  // For screens that must not be disturbed. What is on its way finishes.
  bool stopScrolling = false;  // the marquee alone
  void pause() { isPause_ = true; }
  void resume() { isPause_ = false; }
  void resetState() { scrolling_ = turning_ = stopScrolling = false; }

  void update();  // every frame
  void free() { *this = {}; }

 private:
  struct Entry {
    ContentRecord content;
    bool isStr = false, isCompleted = false;
    std::string text() const { return isStr ? content.Label : getBrocastMsg(content); }
  };
  static void makeRoom(std::deque<Entry>& queue);
  Node& layer(std::string_view name);
  void updateScroll();
  void updateTurn();

  std::deque<Entry> scrollDataList_, turnDataList_;
  bool scrolling_ = false, turning_ = false, isPause_ = false;
  Ref<Node> root_;
};

extern mxBroadcast& g_Broadcast;
