/*
 * Sorts incoming chat lines into channels held in memory and private conversations kept on the
 * device. Each line passes takeLine, which turns blocked senders down, before observers hear of
 * it. Older lines take two steps: askBehind gives the offset for the request and starts a count,
 * and onHistroyChatNtf uses that count to skip what is known already. Adding or removing a partner
 * or a block also saves that list, while unread marks live only in memory. onAfterEnterGame loads
 * both lists and has to run first, or a save would write over them.
 */
#include "gamecore/social/chat_handler.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "engine/lists.h"
#include "gamebase/bubble.h"
#include "gamebase/language.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/social/chat_files.h"
#include "gamecore/social/chat_record.h"
#include "gamecore/social/message_tables.h"

namespace {
// Our fonts have no Thai letters.
constexpr TransLanguage kTransLanguages[] = {
    {"简体中文", ELanguageType::zh_cn, "zh"}, {"繁體中文", ELanguageType::zh_tw, "cht"},
    {"English", ELanguageType::en, "en"},     {"日本語", ELanguageType::ja, "jp"},
    {"한국인", ELanguageType::ko, "kor"},     {"Việt", ELanguageType::vi, "vie"},
    {"Thai", ELanguageType::th, "th"},        {"русский язык", ELanguageType::ru, "ru"},
    {"Français", ELanguageType::fr, "fra"},   {"Deutsch", ELanguageType::de, "de"},
    {"Português", ELanguageType::pt, "pt"},   {"español", ELanguageType::spa, "spa"}};

bool isOwnLine(const ChatRecord& line) { return line.RoleBaseInfo.RoleId == g_Self->getPlayerId(); }
}  // namespace

const std::span<const TransLanguage> mxChatHandler::transList = kTransLanguages;

mxChatHandler::mxChatHandler() {
  const auto own = findIn(transList, g_eLanguage, &TransLanguage::lan);
  // A game language that isn't in the table falls back to English.
  defaultTransLan = own ? own->t_lan : "en";
}

void mxChatHandler::onAfterEnterGame() {
  chatobjList = mxChatHelp::getChatPlayerList();
  shielding = mxChatHelp::getShieldList();
}

bool mxChatHandler::hasRedPoint() const {
  return (notifyChat_legion || !notifyChat_private.empty()) && !mxFunHelper.isLockNoTip(EFuncType::Chat);
}

bool mxChatHandler::isCdEnd(EChatType channel) const {
  if (mxFunHelper.isLockAndTip(EFuncType::Chat)) return false;
  // Rounded up, so that the player is told whole seconds: 10.5 left is shown as 11.
  const double left = std::ceil(timeUntil(ChatState.freeAt(channel)));
  // Longer than the pause itself it can only be after a clock that was ahead.
  const double longest = ::ChatState().freeAt(channel) + 1;
  // A fresh ChatState has times of 0, so its freeAt is the bare pause: 15 for the world channel,
  // which makes the longest believable wait 16. The extra second leaves room for the rounding.
  if (left <= 0 || left > longest) return true;
  g_Bubble.bubbleInfo(text(11314, left));
  return false;
}

// ---- Lines ----

const mxChatHandler::Channel& mxChatHandler::channelOf(int channel) const {
  // A negative number becomes a huge size_t, so it lands on channel 0 like one that is too large.
  // That channel stays empty, and callers get no lines instead of a bad index.
  return channels_[size_t(channel) < channels_.size() ? size_t(channel) : 0];
}

// Null for the private channel and for numbers outside 1 to 5, so callers have to test the result.
mxChatHandler::Channel* mxChatHandler::publicChannel(int channel) {
  const bool isPublic = channel >= EChatType::EWorld && channel <= EChatType::ESystem && channel != EChatType::EPrivate;
  return isPublic ? &channels_[size_t(channel)] : nullptr;
}

int mxChatHandler::askBehind(int channel) {
  // Zero is not the same as none: it starts the count of lines that come in before the answer.
  if (Channel* const asked = publicChannel(channel)) asked->saidSinceAsked = 0;
  // With 30 lines kept and 2 blocked, the older ones begin behind 32.
  return channelOf(channel).lines.size() + channelOf(channel).blocked;
}

void mxChatHandler::forgetLegion() {
  // A new Channel also clears the blocked count, the pending question and the mark that no more
  // data exist.
  channels_[EChatType::ELegion] = {};
  notifyChat_legion = false;
  refreshObservers();
}

bool mxChatHandler::takeLine(const ChatRecord& line, bool isHistory) {
  Channel* const channel = publicChannel(line.ChatType);
  if (bShield(line.RoleBaseInfo.RoleId)) {
    // The server still counts a blocked line, so it has to enter the offset that askBehind
    // returns.
    if (channel) ++channel->blocked;
    return false;
  }
  // Private lines are taken only when they are new; their past comes from the device.
  if (!channel) return line.ChatType == EChatType::EPrivate && !isHistory && newPrivateChat(line);
  // History comes newest first, so putting each line in front leaves the oldest first. Only append
  // keeps to the limit and drops the oldest line; prepend lets the channel grow.
  isHistory ? channel->lines.prepend(line) : channel->lines.append(line, CHAT_MAX_LINE);
  notifyChat_legion |= line.ChatType == EChatType::ELegion && !isOwnLine(line);
  return true;
}

void mxChatHandler::onNewChatNtf(const std::vector<ChatRecord>& lines) {
  for (const ChatRecord& line : lines) {
    // What he writes himself the server hears after the question.
    Channel* const channel = publicChannel(line.ChatType);
    // Counted before takeLine can turn the line down, because blocked lines push the answer on as
    // well.
    if (channel && channel->saidSinceAsked && !(isOwnLine(line) && line.isText())) ++*channel->saidSinceAsked;
    if (takeLine(line, false))
      for (const auto& observer : observers()) observer->OnChatNtf(line);
  }
}

void mxChatHandler::onHistroyChatNtf(int channel, const std::vector<ChatRecord>& lines) {
  Channel* const asked = publicChannel(channel);
  // An empty answer marks the end of the history, and later answers don't take the mark back.
  if (asked) asked->isNoMoreData |= lines.empty();
  // Takes the count and sets it back to none, so that lines are no longer counted until the next
  // askBehind. If 3 lines came in during the wait, the first 3 of the answer are skipped.
  const size_t known = asked ? std::exchange(asked->saidSinceAsked, {}).value_or(0) : 0;
  for (const ChatRecord& line : lines | std::views::drop(known)) takeLine(line, true);
  refreshObservers();
}

void mxChatHandler::refreshObservers() {
  // The list is a copy that holds its observers, so a callback may register another or let go of a
  // token without breaking the loop.
  for (const auto& observer : observers())
    if (observer->refreshChatData) observer->refreshChatData();
}

std::string mxChatHandler::chatMsgOption(const ChatRecord& line) {
  if (!line.Action) return "";
  if (line.isText()) return line.Content.Label;
  // Apart from plain text, the label is the number of a template, which the parameters fill.
  return getContentString({mxChatTempTable.getTemp(toInt(line.Content.Label)), line.Content.Params});
}

std::string mxChatHandler::getChatTypeStr(int channel) {
  constexpr int EChatDesc[] = {11184, 11185, 10118, 11186, 11187};
  // For channel 0 the subtraction wraps round to a huge number, which fails the test like one past
  // the end. Channel 4 reads index 3, text 11186.
  return size_t(channel) - 1 < std::size(EChatDesc) ? text(EChatDesc[channel - 1]) : "";
}

std::shared_ptr<void> mxChatHandler::observe(Observer observer) {
  const auto token = std::make_shared<Observer>(std::move(observer));
  // Only a weak pointer is stored here, so the token alone keeps the observer alive.
  observers_.push_back(token);
  return token;
}

std::vector<std::shared_ptr<mxChatHandler::Observer>> mxChatHandler::observers() {
  // Observers whose token is gone are swept out here, whenever somebody is to be told.
  std::erase_if(observers_, [](const auto& observer) { return observer.expired(); });
  return {observers_.begin(), observers_.end()};
}

// ---- Conversations ----

long long mxChatHandler::partnerOf(const ChatRecord& line) {
  return isOwnLine(line) ? line.TargetId : line.RoleBaseInfo.RoleId;
}

std::vector<ChatRecord> mxChatHandler::getPrivateChatData(long long roleId) {
  return mxChatHelp::getPlayerChatInfo(roleId);
}

bool mxChatHandler::newPrivateChat(const ChatRecord& line) {
  const long long partner = partnerOf(line);
  if (partner <= 0) return false;
  std::vector<ChatRecord> lines = getPrivateChatData(partner);
  lines.push_back(line);
  // The oldest lines go first: of 101 the first is dropped.
  if (lines.size() > CHAT_MAX_LINE_PRI) lines.erase(lines.begin(), lines.end() - CHAT_MAX_LINE_PRI);
  mxChatHelp::saveChatInfoTofile(lines, partner);
  updateChatObjTm(line);

  const bool isSeen = isPrivateChat && curPrivateChatPlayerInfo && curPrivateChatPlayerInfo->RoleId == partner;
  // A partner is marked once, however many lines wait, and not while his conversation is on the
  // screen.
  if (!isOwnLine(line) && !isSeen && !isInPrivateRecord(partner)) notifyChat_private.push_back(partner);
  return true;
}

bool mxChatHandler::isInPrivateRecord(long long roleId) const { return contains(notifyChat_private, roleId); }

void mxChatHandler::updateChatObjTm(const ChatRecord& line) {
  const auto known = findIn(chatobjList, partnerOf(line), &ContactEntry::RoleId);
  // An own line carries the player's data and not the partner's, so addChatObjList turns it away
  // and no row appears for an unknown partner.
  if (!known) return addChatObjList(line.RoleBaseInfo);
  // This may overwrite rows but neither adds nor removes any, so the row found above can still be
  // used below.
  learnOf(line.RoleBaseInfo);
  known->lastTm = line.ChatTm;
  mxChatHelp::saveChatPlayerList(chatobjList);
}

void mxChatHandler::learnOf(const RoleBaseInfo& role) {
  if (curPrivateChatPlayerInfo && curPrivateChatPlayerInfo->RoleId == role.RoleId) curPrivateChatPlayerInfo = role;
  const auto known = findIn(chatobjList, role.RoleId, &ContactEntry::RoleId);
  const auto looks = [](const RoleBaseInfo& one) { return std::tie(one.RoleName, one.HeadId, one.HeadFrameId); };
  // Saves only when name, head or frame differ; a change in level alone is not written.
  if (!known || looks(*known) == looks(role)) return;
  // Assigning just the base part leaves lastTm as it was.
  static_cast<RoleBaseInfo&>(*known) = role;
  mxChatHelp::saveChatPlayerList(chatobjList);
}

void mxChatHandler::addChatObjList(const RoleBaseInfo& partner) {
  if (partner.RoleId == g_Self->getPlayerId()) return;
  // The old row goes before the size is tested, so a partner who is already listed pushes nobody
  // out of a full list.
  std::erase_if(chatobjList, [&](const ContactEntry& known) { return known.RoleId == partner.RoleId; });
  if (chatobjList.size() >= CHAT_MAX_OBJECT) {
    // Without his row nothing could put his mark out.
    delPrivateRecord(chatobjList.back().RoleId);
    chatobjList.pop_back();
  }
  chatobjList.insert(chatobjList.begin(), {partner, serverTime()});
  mxChatHelp::saveChatPlayerList(chatobjList);
}

void mxChatHandler::delChatObjList(long long roleId) {
  std::erase_if(chatobjList, [&](const ContactEntry& known) { return known.RoleId == roleId; });
  mxChatHelp::saveChatPlayerList(chatobjList);
}

const std::vector<ContactEntry>& mxChatHandler::getChatObjectList() {
  std::erase_if(chatobjList, [](const ContactEntry& known) { return known.RoleId == g_Self->getPlayerId(); });
  // A clock that was ahead must not keep one at the top.
  for (ContactEntry& known : chatobjList) known.lastTm = std::min(known.lastTm, serverTime());
  // Partners with equal times keep their order. The caller gets a reference to the list itself, so
  // later additions or removals show in it.
  std::ranges::stable_sort(chatobjList, std::greater(), &ContactEntry::lastTm);
  return chatobjList;
}

// ---- The block list ----

ShieldEntry ShieldEntry::of(const RoleBaseInfo& role) {
  // The values are matched by position and must follow the order in which ShieldEntry declares its
  // fields.
  return {role.ServerId, role.RoleId,      role.Level,     role.RoleName, role.StyleId,
          role.HeadId,   role.HeadFrameId, role.PeerageId, role.FV};
}

RoleBaseInfo ShieldEntry::role() const {
  return {.RoleId = roleId,
          .RoleName = name,
          .Level = level,
          .FV = fV,
          .HeadId = headId,
          .HeadFrameId = headFrameId,
          .StyleId = styleId,
          .PeerageId = peerageId,
          .ServerId = serverId};
}

// Lines of the system have no sender.
bool mxChatHandler::bShield(long long roleId) const {
  return roleId != 0 && contains(shielding, roleId, &ShieldEntry::roleId);
}

void mxChatHandler::saveShielding(const ShieldEntry& entry) {
  shielding.insert(shielding.begin(), entry);
  mxChatHelp::saveShieldList(shielding);
}

void mxChatHandler::delShielding(long long roleId) {
  // Lines turned down earlier stay in the channel's blocked count, since the server's history
  // still holds them.
  std::erase_if(shielding, [&](const ShieldEntry& entry) { return entry.roleId == roleId; });
  mxChatHelp::saveShieldList(shielding);
}
