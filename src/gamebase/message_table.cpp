/*
 * Answers questions about messages from a table that is read from config/messages.json at the
 * first lookup and kept for the rest of the run. Two indexes, by name and by number, lead to the
 * same entries.
 */
#include "gamebase/message_table.h"

#include <unordered_map>

#include "engine/log.h"
#include "engine/vital_files.h"
#include "gamebase/record.h"

namespace {
struct Message {
  std::string name;
  int id{};
  Json cmd = 0;        // answers have none of their own
  std::string answer;  // of a request whose answer has another name
  FIELDS(name, id, cmd, answer)
};
struct File {
  Json PROTO_VERSION;
  std::vector<Message> messages;
  FIELDS(PROTO_VERSION, messages)
};

// Both maps point into file.messages, and the keys of byName are views of its names, so the list
// must not change once they are filled. Of two entries with the same name or number the first one
// counts.
struct Table {
  Table() : file(fromJson<File>(needJson("config/messages.json"))) {
    for (const Message& message : file.messages) {
      byName.emplace(message.name, &message);
      byId.emplace(message.id, &message);
    }
  }
  const File file;
  std::unordered_map<std::string_view, const Message*> byName;
  std::unordered_map<int, const Message*> byId;
};
const Table& table() {
  static const Table all;
  return all;
}

const Message& messageOf(int id) {
  static const Message unknown;
  const auto found = table().byId.find(id);
  return found == table().byId.end() ? unknown : *found->second;
}
}  // namespace

int MSG_ID(std::string_view name) {
  const auto found = table().byName.find(name);
  if (found != table().byName.end()) return found->second->id;
  warn("no such message: " + std::string(name));
  return 0;
}

// Without an answer in the table the last part of the name is exchanged: "GS_Bag_Sell_Req" gives
// "GS_Bag_Sell_Ack".
std::string answerTo(std::string_view request) {
  const auto found = table().byName.find(request);
  if (found != table().byName.end() && !found->second->answer.empty()) return found->second->answer;
  return std::string(request.substr(0, request.rfind('_'))) + "_Ack";
}

const std::string& messageName(int id) { return messageOf(id).name; }
const Json& MESSAGE_CMD(int id) { return messageOf(id).cmd; }
const Json& PROTO_VERSION() { return table().file.PROTO_VERSION; }
