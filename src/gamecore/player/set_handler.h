// What the device remembers for its players, and the server does not know: switches, and what was seen today.
//
//   g_Self->kSetHandler->JiZi.isOn(eventUUID, index)
//   g_Self->kSetHandler->TiliRequire.setSeen(meal)
//
// A mark whose name begins with "_" is kept for each player apart; the others hold for the whole device.
#pragma once
#include <initializer_list>
#include <string>

#include "engine/number_text.h"

class DeviceMark {
 public:
  explicit DeviceMark(const char* name) : name_(name) {}

 protected:
  static const std::string& piece(const std::string& part) { return part; }
  static std::string piece(int part) { return numText(part); }
  std::string key(std::initializer_list<std::string> parts) const;

 private:
  const char* const name_;
};

// On until it is switched off.
class DeviceSwitch : public DeviceMark {
 public:
  using DeviceMark::DeviceMark;
  template <class... Parts>
  bool isOn(const Parts&... parts) const {
    return read(key({piece(parts)...}));
  }
  template <class... Parts>
  void set(bool on, const Parts&... parts) const {
    write(key({piece(parts)...}), on);
  }

 private:
  static bool read(const std::string& key);
  static void write(const std::string& key, bool on);
};

// Due once each day of the server's.
class DailyMark : public DeviceMark {
 public:
  using DeviceMark::DeviceMark;
  template <class... Parts>
  bool isDue(const Parts&... parts) const {
    return read(key({piece(parts)...}));
  }
  template <class... Parts>
  void setSeen(const Parts&... parts) const {
    write(key({piece(parts)...}));
  }

 private:
  static bool read(const std::string& key);
  static void write(const std::string& key);
};

class mxSetHandler {
 public:
  const DeviceSwitch XilianNotify{"xilian_notify"};
  const DeviceSwitch TipTalkNotify{"tiptalk_notify"};  // heroes talk in bubbles
  // Modes whose first visit is still to come.
  const DeviceSwitch BloodyFirstIn{"bloody_firstin"};
  const DeviceSwitch GradeFirstIn{"_GradeFirstIn"};
  // Reminders that goods can be had, by goods or by event and place.
  const DeviceSwitch SeasonHeroScore{"_SeasonScore_"};
  const DeviceSwitch PropsExchange{"_PropsExchange_"};
  const DeviceSwitch JiZi{"_JiZi_"};
  const DeviceSwitch HolidayTaskScore{"_HolidayTaskScore_"};
  const DeviceSwitch ResourceExchange{"_ResourceExchange_"};
  const DeviceSwitch OverlordScore{"_OverlordScore_"};

  const DailyMark TiliRequire{"_TiliRequire_"};  // a missed meal, 1 to 3
  const DailyMark LegionParty{"_LegionParty_"};  // a missed feast of the guild, 1 to 3
  const DailyMark Fusion{"_Fusion"};
  // Offers that come by themselves when he enters the game.
  const DailyMark NoviceOffer{"_NoviceOffer"}, GrowthOffer{"_GrowthOffer"};
  const DailyMark Greeting{"_Greeting_"};  // a banner, by its text
};
