// What screens ask of the tutorial. Without one, nobody is guided.
#pragma once

// The opening story, and the first stage of the campaign; the next five stages follow it by number.
enum EGuideStep {
  GUIDE_STEP_STORY = 1000,
  GUIDE_STEP_FRISTIN,
  // The modes that explain themselves at the first visit.
  GUIDE_STEP_IDLE = 2002,
  GUIDE_STEP_ARENA,
  GUIDE_STEP_PATA,
  GUIDE_STEP_BGZ,
  GUIDE_STEP_TRIAL = 2012,
  GUIDE_STEP_FORCEELITE = 2024
};

class mxGuide {
 public:
  virtual ~mxGuide() = default;
  virtual bool isGuiding() const { return false; }
  virtual int guidedStage() const { return 0; }  // of the campaign, while its lesson runs
  virtual void update(float /*dt*/) {}
  virtual bool execGuide(int /*step*/, int /*from*/ = 0) { return false; }  // false: there is no such step
  virtual bool execFirstEntry(int /*func*/) { return false; }               // explains a mode that has just opened
  virtual void stopCurGuideStep() {}
};

inline mxGuide g_NoGuide;
inline mxGuide* g_Guide = &g_NoGuide;
