// The lines of the channels, private conversations with their partners, and the block list.
#pragma once
#include <array>
#include <functional>
#include <memory>
#include <span>

#include "gamebase/enum.h"
#include "gamecore/social/chat_record.h"

ENUM(E_TRAN_TYPE, CHAT = 1, MAIL);

// A language that texts can be translated into.
struct TransLanguage {
  std::string_view str;  // as its speakers write it
  ELanguageType lan;
  std::string_view t_lan;  // what the translation service calls it
};

class mxChatHandler {
 public:
  mxChatHandler();
  void onAfterEnterGame();
  bool hasRedPoint() const;

  // ---- Writing. Shares count as lines of the world channel.
  ::ChatState ChatState;
  bool isCdEnd(EChatType channel) const;  // the player may write there now; if not, he is told why

  // ---- Lines
  void onNewChatNtf(const std::vector<ChatRecord>& lines);
  void onHistroyChatNtf(int channel, const std::vector<ChatRecord>& lines);  // the newest first
  const ChatLines& getChatDatasByType(int channel) const { return channelOf(channel).lines; }
  // For the request of older lines, which begin behind those that are known, the blocked ones too. What is said until
  // the answer comes moves them on: so many of its lines are known already.
  int askBehind(int channel);
  bool isNoMoreData(int channel) const { return channelOf(channel).isNoMoreData; }
  void forgetLegion();             // he has another guild now, or none
  bool notifyChat_legion = false;  // somebody of the guild has written

  static std::string chatMsgOption(const ChatRecord& line);  // what it says, with its markup
  static std::string getChatTypeStr(int channel);

  struct Observer {
    std::function<void(const ChatRecord&)> OnChatNtf;
    std::function<void()> refreshChatData{};  // older lines have come, or lines have gone
  };
  // It lasts as long as its token.
  [[nodiscard]] std::shared_ptr<void> observe(Observer observer);

  // ---- Conversations
  std::optional<RoleBaseInfo> curPrivateChatPlayerInfo;
  bool isPrivateChat = false;                 // that conversation is on the screen
  std::vector<long long> notifyChat_private;  // partners with unread lines
  bool isInPrivateRecord(long long roleId) const;
  void delPrivateRecord(long long roleId) { std::erase(notifyChat_private, roleId); }

  static long long partnerOf(const ChatRecord& line);
  static std::vector<ChatRecord> getPrivateChatData(long long roleId);
  const std::vector<ContactEntry>& getChatObjectList();  // the last one spoken with first
  void addChatObjList(const RoleBaseInfo& partner);
  void learnOf(const RoleBaseInfo& role);  // partners may have another name and face by now
  void delChatObjList(long long roleId);

  // ---- The block list, newest first
  std::vector<ShieldEntry> shielding;
  bool bShield(long long roleId) const;
  void saveShielding(const ShieldEntry& entry);
  void delShielding(long long roleId);

  // ---- Translation
  static const std::span<const TransLanguage> transList;
  std::string_view defaultTransLan;
  std::string preTransStr, endTransStr;  // the last text sent, and what came back
  std::string transMailCache;            // the mail shown last
  int transType = 0;                     // E_TRAN_TYPE: who asked, 0 for nobody
  double lastTransTime = 0;

 private:
  struct Channel {
    ChatLines lines;
    int blocked = 0;
    std::optional<size_t> saidSinceAsked{};  // none when no answer is awaited
    bool isNoMoreData = false;
  };
  const Channel& channelOf(int channel) const;
  Channel* publicChannel(int channel);
  bool takeLine(const ChatRecord& line, bool isHistory);
  bool newPrivateChat(const ChatRecord& line);
  void updateChatObjTm(const ChatRecord& line);
  std::vector<std::shared_ptr<Observer>> observers();
  void refreshObservers();

  std::array<Channel, EChatType::ESystem + 1> channels_;  // that of 0 and the private one stay empty
  std::vector<ContactEntry> chatobjList;
  std::vector<std::weak_ptr<Observer>> observers_;
};
