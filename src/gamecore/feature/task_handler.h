// Daily tasks, titles and the heroes' secret manuals.
#pragma once
#include <vector>

#include "gamecore/feature/feature_handler.h"
#include "gamecore/feature/progress.h"

// A type of its own with the fields of TaskProgress, so daily tasks and manuals can't be passed
// for each other.
struct DailyTaskInfo : TaskProgress {};
struct MijiTaskInfo : TaskProgress {};

struct PeerageBaseInfo {
  int PeerageId{};
  FIELDS(PeerageId)
};
// Holds the current title together with the tasks for the next one.
struct PeerageInfo {
  PeerageBaseInfo BaseInfo;
  std::vector<TaskEntry> UpgradeTask;
  FIELDS(BaseInfo, UpgradeTask)
};

class mxTaskHandler : public FeatureHandler {
 public:
  // Fixed to false, so manuals give no notice through this call.
  bool hasMijiNotify() const { return false; }
};
