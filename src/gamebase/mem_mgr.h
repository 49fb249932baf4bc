// Gives back pictures, skeletons and sounds that nothing uses any longer: on request, once, at the end of the frame.
#pragma once

class mxMemMgr {
 public:
  // Between two states and in quiet moments: it takes some milliseconds to hand memory back to the system.
  void freeUnusedMem() { requested_ = handsBack_ = true; }
  void testUnusedMem() { requested_ = true; }  // when a full window is shown
  void update();

 private:
  bool requested_ = false, handsBack_ = false;
};

extern mxMemMgr& g_MemMgr;

int memoryInUseKb();
