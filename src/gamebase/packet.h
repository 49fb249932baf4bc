// The signed form in which everything travels between the client and its servers.
//
//   {"cmd": 2, "seq": 3, "ver": 1, "tm": 1700000000.25, "data": "{\"MsgID\":2005,\"Msg\":{}}", "sign": "0f3a..."}
//
// `data` is a text: it is signed as it arrives, never written anew. Account forms are signed alike.
#pragma once
#include <map>
#include <string>
#include <string_view>

#include "engine/json.h"

enum class PacketFor { Socket, Query };  // a query cannot carry all characters as they are

Json makePacket(int message, Json record, long long seq, double time, std::string_view key,
                PacketFor target = PacketFor::Socket);

std::string packetSign(const Json& packet, std::string_view key);
bool packetSignCheck(const Json& packet, std::string_view key);

// The body of a form post.
using FormFields = std::map<std::string, std::string>;
std::string getPostData(const FormFields& fields, std::string_view key);

// For the log: what stands for tickets, tokens and passwords is replaced by asterisks, also in JSON inside JSON.
std::string maskSecrets(std::string_view text);
