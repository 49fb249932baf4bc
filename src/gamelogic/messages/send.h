// Requests are one-liners, named as their messages:
//
//   void GS_Hero_LevelUpgrade_Req(int hero, int count) {
//     send("GS_Hero_LevelUpgrade_Req", {{"TemplateId", hero}, {"Count", count}});
//   }
//
// What the answer needs to know of its request is kept for it (Answer::kept): send("GS_Arena_Data_Req", {}, {{"open",
// open}}).
#pragma once
#include <string_view>

#include "engine/json.h"

void send(std::string_view message, json::object record = {}, json::object kept = {});
// The player goes on meanwhile: no waiting circle.
void sendQuietly(std::string_view message, json::object record = {});
// While one lives, all requests go out quietly: what the player has not asked for never takes his finger away. So it is
// with whatever a notice of the server or the answer to a quiet request sets off.
class Unasked {
 public:
  explicit Unasked(bool holds = true);
  ~Unasked();
  Unasked(const Unasked&) = delete;
  Unasked& operator=(const Unasked&) = delete;

 private:
  const bool before_;
};
bool isUnasked();
// It has been sent, and neither answered nor refused, and its time is not up; or it will be asked again.
bool isInFlight(std::string_view request);
// To the account service; without `waits` as quietly.
void sendToAccountService(std::string_view message, json::object record = {}, json::object kept = {},
                          bool waits = true);
