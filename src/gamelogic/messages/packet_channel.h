// The packets of one connection: requests are numbered and signed, what comes is checked before anybody reads it.
#pragma once
#include <optional>
#include <string_view>

#include "gamebase/packet.h"
#include "gamebase/record.h"

struct Message {
  int MsgID{};
  Json Msg;
  FIELDS(MsgID, Msg)
};

class PacketChannel {
 public:
  // The name is for the log.
  explicit PacketChannel(std::string_view name) : name_(name) {}
  Json pack(int message, json::object record, PacketFor target = PacketFor::Socket);
  // Any text may come here; nothing when it is no message of our servers. Sets the server's clock.
  std::optional<Message> unpack(std::string_view text) const;

 private:
  const std::string_view name_;
  long long sequenceId_ = 1;
};
