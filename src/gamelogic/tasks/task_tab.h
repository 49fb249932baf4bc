// The three tabs of the main window's task page. Each is given its layer of the layout.
#pragma once
#include <memory>

class Node;

class TaskTab {
 public:
  virtual ~TaskTab() = default;
  virtual void open() { refresh(); }
  virtual void refresh() = 0;
  virtual void onFrame() {}  // while it is seen
};

std::unique_ptr<TaskTab> createTaskPeerage(Node& layer);
std::unique_ptr<TaskTab> createTaskDaily(Node& layer);
std::unique_ptr<TaskTab> createTaskOverlord(Node& layer);
