/*
 * Wraps outgoing records into numbered, signed packets and unwraps incoming text into a Message,
 * giving nothing if a check fails.
 */
#include "gamelogic/messages/packet_channel.h"

#include "engine/clock.h"
#include "engine/log.h"
#include "gamebase/services.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"

// The number is raised before use: the counter starts at 1, so the first packet of a channel
// carries 2.
Json PacketChannel::pack(int message, json::object record, PacketFor target) {
  return makePacket(message, std::move(record), ++sequenceId_, getGlobalTime(), g_Services.appsecret, target);
}

std::optional<Message> PacketChannel::unpack(std::string_view text) const {
  const auto packet = parseJson(text);
  if (!packet || !packet->is_object()) {
    echo(std::string(name_) + " faild return value");
    return std::nullopt;
  }
  if (!packetSignCheck(*packet, g_Services.appsecret)) {
    echo("==================" + std::string(name_) + " sign error====================");
    return std::nullopt;
  }
  // Only after the signature check, so a packet that fails it can't move the clock. Without a
  // player there is no clock to set.
  if (g_Self) g_Self->kTimeHandler->setServerTime(numberOf(at(*packet, "tm")));
  // data is itself JSON text within the packet, hence the second parse.
  const auto data = parseJson(at(*packet, "data").get_string());
  if (!data || !data->is_object()) return std::nullopt;
  return fromJson<Message>(*data);
}
