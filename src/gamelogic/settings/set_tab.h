// The tabs of the settings window. Each fills its own layer of the window's layout.
#pragma once
#include <functional>
#include <memory>

class Node;
class mxBaseWnd;

class SetTab {
 public:
  virtual ~SetTab() = default;
  virtual void refresh() = 0;                 // the player has come to it
  virtual void onDataUpdate() { refresh(); }  // his state has changed while he looks at it
  virtual void onSecond() {}
};

std::unique_ptr<SetTab> createInfo(Node& layer, std::function<void(int tab)> selectTab);
std::unique_ptr<SetTab> createHead(Node& layer);
std::unique_ptr<SetTab> createHeadFrame(Node& layer);
std::unique_ptr<SetTab> createSetMusic(Node& layer, mxBaseWnd& owner);
