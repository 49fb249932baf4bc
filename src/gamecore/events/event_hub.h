// The tabs of the event hub: one for each event that runs and for each activity that is on, in a fixed order of kinds.
#pragma once
#include <optional>

#include "gamecore/events/operate_events.h"
#include "gamecore/events/operate_types.h"

struct HubTab {
  EOperateType kind{};
  std::string uuid{};  // empty for what is no event of a list
  std::optional<double> endTm{};
  bool isHoliday = false;
  int siblings = 1, place = 0;  // several of a kind are told apart by a numeral
  bool isNew = false, hasGift = false;

  std::string title() const;
  bool isSameEvent(const HubTab& other) const {
    return kind == other.kind && (uuid == other.uuid || kind == EOperateType::SuperCard);  // which outlives its sale
  }
};
std::vector<HubTab> hubTabs();

EOperateType kindOfBarDraw(const TargetEvent& event);
EOperateType kindOfDoubleDrop(const DoubleDrop& event);
