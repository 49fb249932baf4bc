// Gives back pictures, skeletons and sounds that nothing uses any longer: on request, once, at the end of the frame.
#pragma once
#include <functional>
#include <vector>

class mxMemMgr {
 public:
  void freeUnusedMem() { requested_ = true; }
  void testUnusedMem() { requested_ = true; }  // what large windows call when they are shown
  void update();
  // A cache that can let go of what it alone holds. They are asked in the order added.
  void addCache(std::function<void()> release) { caches_.push_back(std::move(release)); }

 private:
  bool requested_ = false;
  std::vector<std::function<void()>> caches_;
};

extern mxMemMgr& g_MemMgr;

int memoryInUseKb();
