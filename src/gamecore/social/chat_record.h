// A line of the chat, and what players share in one.
#pragma once
#include <deque>
#include <optional>
#include <vector>

#include "gamebase/text.h"
#include "gamebase/types.h"
#include "gamecore/player/role_info.h"

ENUM(EChatType, EWorld = 1, EServer, ELegion, EPrivate, ESystem);
ENUM(EChatId, Text, LegionInvite, BarShare, FormationShare, HeroShare, EquipShare, Hole5Share, HeroComment,
     BattleResult, SeasonHero);

inline constexpr size_t CHAT_MAX_CHARACTERS = 600;
inline constexpr size_t CHAT_MAX_LINE = 100, CHAT_MAX_LINE_PRI = 100;                 // of a channel, of a conversation
inline constexpr size_t CHAT_MAX_OBJECT = 20;                                         // partners
inline constexpr double CD_CHAT_WORLD = 15, CD_CHAT_SERVER = 10, CD_CHAT_LEGION = 3;  // seconds between two lines

// Where news of the server show: in the marquee, on the banner, nowhere.
ENUM(EScrollType, EScroll = 1, ETurn, EBarrage);

struct ChatAction {
  int Type{};        // EChatId
  long long UUID{};  // what the server calls the shared thing
  Json Data{};       // as much of it as the line shows
  FIELDS(Type, UUID, Data)
};

struct ChatRecord {
  int ChatType{};  // EChatType
  ::RoleBaseInfo RoleBaseInfo{};
  ContentRecord Content{};  // the text as typed; of a share the number of its template, and what fills it
  std::optional<ChatAction> Action{};
  double ChatTm{};
  long long TargetId{};  // of a private line
  int scroll{};          // 1: it can't be translated
  bool isText() const { return Action && Action->Type == EChatId::Text; }
  FIELDS(ChatType, RoleBaseInfo, Content, Action, ChatTm, TargetId, scroll)
};

inline ChatRecord textLine(int channel, const RoleBaseInfo& sender, std::string text, double time) {
  return {channel, sender, {std::move(text), {}}, ChatAction{EChatId::Text}, time};
}

// Oldest first. A line keeps its number, whatever is put before it or dropped.
class ChatLines {
 public:
  int first() const { return first_; }
  int end() const { return first_ + size(); }
  int size() const { return int(lines_.size()); }
  const ChatRecord& operator[](int number) const { return lines_[size_t(number - first_)]; }

  void append(ChatRecord line, size_t most) {
    if (lines_.size() >= most) lines_.pop_front(), ++first_;
    lines_.push_back(std::move(line));
  }
  void prepend(ChatRecord line) {
    lines_.push_front(std::move(line));
    --first_;
  }

 private:
  std::deque<ChatRecord> lines_;
  int first_ = 0;
};

// Server times of a player's last lines.
struct ChatState {
  double WorldCD{}, LegionCD{}, ServerCD{};
  // From when on he may write in that channel again.
  double freeAt(int channel) const {
    return channel == EChatType::EWorld    ? WorldCD + CD_CHAT_WORLD
           : channel == EChatType::EServer ? ServerCD + CD_CHAT_SERVER
           : channel == EChatType::ELegion ? LegionCD + CD_CHAT_LEGION
                                           : 0;
  }
  FIELDS(WorldCD, LegionCD, ServerCD)
};

// Somebody with whom the player has a conversation.
struct ContactEntry : RoleBaseInfo {
  double lastTm{};
  FIELDS_OF(RoleBaseInfo, lastTm)
};

// Somebody whose lines he doesn't want to see.
struct ShieldEntry {
  int serverId{};
  long long roleId{};
  int level{};
  std::string name;
  int styleId{}, headId{}, headFrameId{}, peerageId{};
  double fV{};
  FIELDS(serverId, roleId, level, name, styleId, headId, headFrameId, peerageId, fV)

  static ShieldEntry of(const RoleBaseInfo& role);
  RoleBaseInfo role() const;
};
