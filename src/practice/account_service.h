// The account service: messages in signed packets, and signed forms.
#pragma once
#include <string>

#include "engine/net/server.h"
#include "gamebase/services.h"
#include "practice/world.h"

class AccountService {
 public:
  explicit AccountService(World& world) : world_(world) {}
  std::string answer(const HttpRequest& request, int port);

 private:
  std::string answerMessage(const HttpRequest& request, int port);
  std::string answerForm(const HttpRequest& request);

  World& world_;
  long long sequence_ = 0;
};

// What a client needs to know of a practice server on this port.
Services practiceServices(int port, const std::string& secret);
