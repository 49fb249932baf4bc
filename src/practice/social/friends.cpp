// Friends, their daily gifts, and battles for nothing but the fun of it. A made-up fellow accepts whoever asks, and
// returns every gift.
#include "practice/social/friends.h"

#include <algorithm>
#include <cmath>

#include "engine/lists.h"
#include "engine/strings.h"
#include "gamebase/award.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/social/chat_record.h"
#include "gamecore/social/friend_handler.h"
#include "gamecore/social/friends_tables.h"
#include "practice/fellows.h"
#include "practice/fights.h"
#include "practice/luck.h"
#include "practice/owned.h"
#include "practice/readers.h"
#include "practice/rules.h"
#include "practice/social/cards.h"
#include "practice/social/search_text.h"
#include "practice/teams.h"

namespace {
// When the applicants reach kMostApplicants, the oldest makes way for the next. kMostFound cuts
// both the recommendations and the search results.
constexpr size_t kMostApplicants = 30, kMostFound = 8;
// In coins of EMoneyType::Friendly, for each gift taken; giving earns none here.
constexpr double kPointsOfGift = 2;

// One side of a friendship, as it lies with the player whose friend is `id`. The friend has a row
// of his own that points back; befriend adds the two together and partWithFriend removes them
// together. `gaveOn` is the day of this player's last gift to the friend, `tookOn` the day he last
// took one, and `giftWaits` says that a gift from the friend is still to be taken.
struct Friendship {
  long long id{};
  Day gaveOn{}, tookOn{};
  bool giftWaits{};
  FIELDS(id, gaveOn, tookOn, giftWaits)
};
struct FriendApplicant {
  long long id{};
  double time{};
  FIELDS(id, time)
};
// What is kept with each player about his friends. An id should stand at most once in either list:
// obstacleTo sees to that for friends, fileApplication for applicants.
struct Company {
  static constexpr std::string_view kName = "friends";
  std::vector<Friendship> friends;
  std::vector<FriendApplicant> applicants;  // the oldest first
  Day askedOn{};                            // by fellows
  FIELDS(friends, applicants, askedOn)

  bool isFriend(long long id) const { return contains(friends, id, &Friendship::id); }
  bool isFull() const { return std::ssize(friends) >= MAX_FRIENTS_NUM; }
  // Says whether he was among them; acceptOne refuses on a false, while turnDownOne doesn't mind
  // it.
  bool dropApplicant(long long id) {
    return std::erase_if(applicants, [id](const FriendApplicant& one) { return one.id == id; }) > 0;
  }
};

struct FriendReq {
  long long PlayerId{};
  FIELDS(PlayerId)
};

// Refuses where the two aren't friends. The reference points into the vector, so it holds only
// until a friend is added or removed.
Friendship& friendshipWith(Player& player, long long id) {
  return needRow(findIn(player.state<Company>().friends, id, &Friendship::id), ERefusal::NoSuchPlayer);
}

// GainCount covers the gifts of all friends together and starts again from zero in
// beginFriendsDay.
bool mayTakeGifts(const Player& player) { return player.data.FriendsInfo->GainCount < MAX_FRIENTS_ACTION; }

// ---- As the client is told ----

Acquaintance acquaintanceOf(const World& world, const Player& who) {
  return {*who.data.RoleBaseInfo, roleStateOf(world, who)};
}

// A waiting gift goes before one taken today, so a friend whose gift was taken this morning and
// who has given again shows as Waiting. Once the day's limit is reached, the same gift shows as
// Full, and it stays in its row until it can be taken.
Json friendDetail(World& world, const Player& player, const Friendship& with) {
  const EFriendGift waiting = mayTakeGifts(player) ? EFriendGift::Waiting : EFriendGift::Full;
  const EFriendGift gift = with.giftWaits ? waiting : with.tookOn == today() ? EFriendGift::Taken : EFriendGift::None;
  return toJson(FriendsDetail{acquaintanceOf(world, world.get(with.id)), gift, with.gaveOn == today()});
}

json::object listFriends(World& world, Player& player) {
  json::array friends;
  for (const Friendship& with : player.state<Company>().friends) friends.push_back(friendDetail(world, player, with));
  return {{"FriendsList", std::move(friends)}};
}

json::object listApplicants(World& world, Player& player) {
  std::vector<FriendApply> applies;
  // Each goes in at the front, which turns the stored order round: the client gets the newest
  // first.
  for (const FriendApplicant& one : player.state<Company>().applicants)
    applies.insert(applies.begin(), {*world.get(one.id).data.RoleBaseInfo, one.time});
  return {{"ApplyList", toJson(applies)}};
}

// ---- Finding somebody ----

template <class Fits>
std::vector<const Player*> othersWho(World& world, const Player& player, Fits fits) {
  // The list holds pointers to players, so erasing here takes nobody out of the world; it only
  // drops the player himself and those who don't fit.
  std::vector<const Player*> others = world.everybody(player.serverId);
  std::erase_if(others, [&](const Player* who) { return who->id() == player.id() || !fits(*who); });
  return others;
}

// Keeps the first kMostFound in the order given, so the callers sort before they come here.
Json firstFound(const World& world, const std::vector<const Player*>& players) {
  std::vector<Acquaintance> found;
  for (const Player* who : players)
    if (found.size() < kMostFound) found.push_back(acquaintanceOf(world, *who));
  return toJson(found);
}

// Real players first, then some of about his level.
json::object recommend(World& world, Player& player) {
  const Company& company = player.state<Company>();
  auto others = othersWho(world, player, [&](const Player& who) { return !company.isFriend(who.id()); });
  // The key is a pair, and false sorts before true, so fellows come after all real players however
  // near their level is. A fellow two levels away who draws 5 has the distance 7. The key is
  // worked out again for each comparison, so `now` is taken once: were the clock to pass a
  // ten-second step in the middle of a sort, the keys would contradict each other.
  std::ranges::stable_sort(others, {}, [&, now = int(calendarTime() / 10)](const Player* who) {
    const int distance = std::abs(who->level() - player.level()) + fellowLuck(who->id(), "met", now).range(0, 25);
    return std::pair(who->isFellow(), distance);
  });
  return {{"RecommendList", firstFound(world, others)}};
}

struct FriendSearchReq {
  std::string Content;
  FIELDS(Content)
};
// Looks through the names as this player reads them, on his own server, and leaves friends among
// the results. The text is trimmed first, since an empty part would be contained in every name.
json::object searchPlayers(World& world, Player& player, const FriendSearchReq& request) {
  const std::string_view part = trim(request.Content);
  refuseIf(part.empty(), ERefusal::IllegalRequest);
  const auto nameOf = [&](const Player& who) { return inWordsFor(world, player, who.name()); };
  auto found = othersWho(world, player, [&](const Player& who) { return holdsText(nameOf(who), part); });
  // Every name here contains the part, so the shortest has the least besides it and is the closest
  // match. Those of equal length keep their order.
  std::ranges::stable_sort(found, {}, [&](const Player* who) { return nameOf(*who).size(); });
  return {{"SearchList", firstFound(world, found)}};
}

// ---- Becoming friends, and parting ----

std::optional<ERefusal> obstacleTo(const Player& player, const Player& other) {
  // Nothing is changed here, so it can be asked before each step. The first obstacle found is the
  // one told: someone who is a friend already gets that answer even when the lists are full. An
  // empty result means that nothing stands in the way.
  if (other.id() == player.id() || other.serverId != player.serverId) return ERefusal::IllegalRequest;
  if (player.state<Company>().isFriend(other.id())) return ERefusal::FriendsAlready;
  if (player.state<Company>().isFull()) return ERefusal::FriendsFull;
  if (other.state<Company>().isFull()) return ERefusal::TheirFriendsFull;
  return {};
}

// Writes both sides and checks nothing, so obstacleTo has to come first, or rows would double or a
// list outgrow its limit. Only `other` is synced; acceptOne and acceptAll tell `one` in their own
// answers.
void befriend(World& world, long long one, long long other) {
  for (const auto& [id, friendId] : {std::pair(one, other), std::pair(other, one)}) {
    Company& company = world.edit(id).state<Company>();
    company.friends.push_back({friendId});
    // Each may have applied to the other, so the application is dropped on both sides. The drop
    // has to stand before the && for that: the other way round it would be skipped for `one`.
    if (company.dropApplicant(friendId) && id == other) world.sync(id, "GS_Friends_ApplyList_Req");
  }
  world.sync(other, "GS_Friends_List_Req");
}

// Puts the applicant at the end of the list, which keeps it sorted by age. Whoever is on it
// already keeps his place and gets no second row.
void fileApplication(World& world, long long applicantId, long long id) {
  Company& company = world.edit(id).state<Company>();
  if (const auto known = findIn(company.applicants, applicantId, &FriendApplicant::id)) {
    mendMoment(known->time, calendarTime());
    return;  // he has been told
  }
  // With 30 waiting, the first in the list goes before the new one is added, so there are 30
  // again.
  if (company.applicants.size() >= kMostApplicants) company.applicants.erase(company.applicants.begin());
  company.applicants.push_back({applicantId, std::floor(calendarTime())});
  // The red point needs both.
  world.sync(id, "GS_Friends_List_Req");
  world.sync(id, "GS_Friends_ApplyList_Req");
}

void askForFriendship(World& world, Player& player, const Player& other) {
  // This looks into the player's own applicants: if the other has already asked him, both want it,
  // and they become friends at once without a second application.
  const bool hasAsked = contains(player.state<Company>().applicants, other.id(), &FriendApplicant::id);
  if (other.isFellow() || hasAsked)
    befriend(world, other.id(), player.id());
  else
    fileApplication(world, player.id(), other.id());
}

// Unlike applyToMany, this tells the player what stands in the way.
void applyToOne(World& world, Player& player, const FriendReq& request) {
  needOpen(player, EFuncType::Friends);
  const Player& other = world.get(request.PlayerId);
  if (const auto obstacle = obstacleTo(player, other)) throw Refusal{*obstacle};
  askForFriendship(world, player, other);
}

struct ApplyBatchReq {
  std::vector<long long> IdList;
  FIELDS(IdList)
};
// Ids that are unknown or meet an obstacle are passed over, and the rest still go through. The
// obstacle is looked for afresh at each id, because befriending a fellow on the way can fill the
// list. An id given twice does no harm: the second time he is a friend already or has his
// application in.
void applyToMany(World& world, Player& player, const ApplyBatchReq& request) {
  needOpen(player, EFuncType::Friends);
  refuseIf(std::ssize(request.IdList) > MAX_FRIENTS_NUM, ERefusal::IllegalRequest);
  for (const long long id : request.IdList)
    if (const Player* other = world.byRole(id); other && !obstacleTo(player, *other))
      askForFriendship(world, player, *other);
}

// Only somebody who has applied can be accepted. The obstacles are looked at again, since either
// list may have filled up after he asked.
json::object acceptOne(World& world, Player& player, const FriendReq& request) {
  refuseIf(!player.state<Company>().dropApplicant(request.PlayerId), ERefusal::NoSuchPlayer);
  if (const auto obstacle = obstacleTo(player, world.get(request.PlayerId))) throw Refusal{*obstacle};
  befriend(world, player.id(), request.PlayerId);
  // The row is looked up after befriend, which has just added it.
  return {{"FriendsDetail", friendDetail(world, player, friendshipWith(player, request.PlayerId))}};
}

// Accepts from the oldest on, as long as there is room. With one place left and three applicants,
// the first becomes a friend and the other two stay on the list.
json::object acceptAll(World& world, Player& player) {
  refuseIf(player.state<Company>().isFull(), ERefusal::FriendsFull);
  // The loop runs over a copy, because befriend erases from the very list of applicants.
  for (const FriendApplicant& one : std::vector(player.state<Company>().applicants))
    if (!obstacleTo(player, world.get(one.id))) befriend(world, player.id(), one.id);
  // Both lists have changed, and befriend tells only the applicants, so the player gets both in
  // this answer.
  json::object answer = listFriends(world, player);
  answer["ApplyList"] = listApplicants(world, player).at("ApplyList");
  return answer;
}

// Whether he was still on the list makes no difference: the request is echoed either way.
json::object turnDownOne(Player& player, const FriendReq& request) {
  player.state<Company>().dropApplicant(request.PlayerId);
  return recordOf(toJson(request));
}

json::object turnDownAll(World& world, Player& player) {
  player.state<Company>().applicants.clear();
  return listApplicants(world, player);
}

json::object partWithFriend(World& world, Player& player, const FriendReq& request) {
  // Called for its refusal alone: who isn't a friend is turned away before the day's count rises.
  friendshipWith(player, request.PlayerId);
  // The count rises first and is compared then, so with a delDaily of 5 the fifth parting goes
  // through and the sixth is refused.
  refuseIf(++player.data.FriendsInfo.edit().DelCount > kFriendsBaseTable->delDaily, ERefusal::NoAttempts);
  // Takes the row out on both sides. A gift that still waited in either goes with it.
  for (const auto& ids : {std::pair(player.id(), request.PlayerId), std::pair(request.PlayerId, player.id())})
    std::erase_if(world.edit(ids.first).state<Company>().friends,
                  [&](const Friendship& with) { return with.id == ids.second; });
  world.sync(request.PlayerId, "GS_Friends_List_Req");
  return recordOf(toJson(request));
}

// ---- Gifts ----

void giveGift(World& world, Player& player, Friendship& with) {
  with.gaveOn = today();
  player.did(ETaskType::FriendGift);
  // A real friend finds the gift in his own row for this player. For a fellow the player's own row
  // is marked instead, which is the gift coming straight back: it can be taken at once.
  Friendship& receiving = isFellowId(with.id) ? with : friendshipWith(world.edit(with.id), player.id());
  receiving.giftWaits = true;
  world.sync(with.id, "GS_Friends_List_Req");
}

// Does the bookkeeping only. The callers make sure beforehand that a gift waits and that the day's
// limit isn't reached, and hand out the coins afterwards with awardGifts.
void takeGift(Player& player, Friendship& with) {
  with.giftWaits = false;
  with.tookOn = today();
  ++player.data.FriendsInfo.edit().GainCount;
}

// Three gifts make 6 coins. With none taken there is no award at all, not one of zero.
void awardGifts(Player& player, int count) {
  if (count > 0) player.award({coins(EMoneyType::Friendly, count * kPointsOfGift)});
}

// One gift a day to each friend. The detail is built after the giving, so that a fellow's returned
// gift shows in it as waiting.
json::object giveToOne(World& world, Player& player, const FriendReq& request) {
  Friendship& with = friendshipWith(player, request.PlayerId);
  refuseIf(with.gaveOn == today(), ERefusal::AlreadyTaken);
  giveGift(world, player, with);
  return {{"FriendsDetail", friendDetail(world, player, with)}};
}

// The order of the two checks decides what the player is told: that no gift is there, or that he
// has had his number for today. In the second case the gift stays for another day.
json::object takeFromOne(World& world, Player& player, const FriendReq& request) {
  Friendship& with = friendshipWith(player, request.PlayerId);
  refuseIf(!with.giftWaits, ERefusal::AlreadyTaken);
  refuseIf(!mayTakeGifts(player), ERefusal::NoAttempts);
  takeGift(player, with);
  awardGifts(player, 1);
  return {{"FriendsDetail", friendDetail(world, player, with)}};
}

// Goes through all friends once and awards the sum at the end. If GainCount goes from 5 to 8 on
// the way, three gifts were taken.
json::object giveAndTakeAll(World& world, Player& player) {
  const int takenBefore = player.data.FriendsInfo->GainCount;
  for (Friendship& with : player.state<Company>().friends) {
    // Giving comes before taking, so that a fellow's returned gift is collected in the same round.
    if (with.gaveOn != today()) giveGift(world, player, with);
    if (with.giftWaits && mayTakeGifts(player)) takeGift(player, with);
  }
  awardGifts(player, player.data.FriendsInfo->GainCount - takenBefore);
  return listFriends(world, player);
}

// ---- A friendly battle, with strangers too ----

BattleTeam sparringTeam(World& world, const Player& player, long long rivalId) {
  // Builds the rival's team afresh from his present data, for the preview and again for the start,
  // so it may have changed in between. The rival needn't be a friend, but he must be somebody else
  // and have at least one hero in the team.
  needOpen(player, EFuncType::FriendsCombat);
  refuseIf(rivalId == player.id(), ERefusal::IllegalRequest);
  BattleTeam team = makePlayerTeam(world.get(rivalId).data);
  refuseIf(team.HeroList.empty(), ERefusal::NoTeam);
  return team;
}

json::object previewSparring(World& world, Player& player, const FriendReq& request) {
  previewFight(player, sparringTeam(world, player, request.PlayerId));
  return recordOf(toJson(request));
}

json::object startSparring(World& world, Player& player, const FriendReq& request) {
  return openFight(player, EFuncType::FriendsCombat, recordOf(toJson(request)),
                   {sparringTeam(world, player, request.PlayerId)});
}

// The task is counted in the callback, which pays no heed to the number it is handed.
json::object endSparring(Player& player, const Json& report) {
  return closeFight(player, EFuncType::FriendsCombat, report, [&](int) { player.did(ETaskType::FriendFight); });
}

// ---- Days and visits ----

void beginFriendsDay(World& world, Player& player) {
  // Puts the day's counts of gifts taken and friends parted with back to zero.
  player.data.FriendsInfo.set({});
  // What the client shows of gifts depends on today(), so the list it has is out of date with the
  // new day.
  if (!player.state<Company>().friends.empty()) world.sync(player.id(), "GS_Friends_List_Req");
}

// Who has few friends is asked by a fellow or two each day, from the one on which he learns of friends.
bool letFellowsAsk(World& world, Player& player) {
  constexpr size_t kFewFriends = 10;
  Company& company = player.state<Company>();
  // The day is marked only once friends are open to him. Until then each call comes to this line
  // again, so the first fellows ask on the very day of the unlocking.
  if (company.askedOn == today() || !isOpenFor(player, EFuncType::Friends)) return false;
  company.askedOn = today();
  Random luck = fellowLuck(player.id(), "asked", today());
  const std::vector<long long> regulars = regularFellows(player.serverId);
  for (int fellows = luck.range(1, 2); fellows > 0; --fellows) {
    const long long fellow = oneOf(regulars, luck);
    // The sizes are read anew for each fellow, as the application before may have brought the sum
    // to ten. Should the same fellow be drawn twice, fileApplication leaves it at one.
    if (company.friends.size() + company.applicants.size() < kFewFriends && !company.isFriend(fellow))
      fileApplication(world, fellow, player.id());
  }
  return false;
}

// Sends the friends even where there are only applicants, because the red point needs both lists.
// Each friend is then told by a line with the player's name that he has come.
void greetFriends(World& world, Player& player) {
  const Company& company = player.state<Company>();
  if (!company.friends.empty() || !company.applicants.empty()) world.sync(player.id(), "GS_Friends_List_Req");
  if (!company.applicants.empty()) world.sync(player.id(), "GS_Friends_ApplyList_Req");
  for (const Friendship& with : company.friends)
    world.notify(with.id, "CS_Chat_Scroll_Ntf",
                 {{"ScrollType", int(EScrollType::ETurn)}, {"Content", toJson(ContentRecord{"201", {player.name()}})}});
}
}  // namespace

// In the order in which they became friends, fellows among them. The ids are a copy, so the caller
// may change friendships while going through them.
std::vector<long long> friendIdsOf(const Player& player) {
  std::vector<long long> ids;
  for (const Friendship& with : player.state<Company>().friends) ids.push_back(with.id);
  return ids;
}

// The three rules that name FriendsInfo are those whose methods change its counts; giving to one
// friend leaves them alone.
extern const Feature friendsFeature{.rules = {{"GS_Friends_List_Req", rule(listFriends)},
                                              {"GS_Friends_ApplyList_Req", rule(listApplicants)},
                                              {"GS_Friends_Recommend_Req", rule(recommend)},
                                              {"GS_Friends_Search_Req", rule(searchPlayers)},
                                              {"GS_Friends_Apply_Req", rule(applyToOne)},
                                              {"GS_Friends_ApplyBatch_Req", rule(applyToMany)},
                                              {"GS_Friends_ApplyPass_Req", rule(acceptOne)},
                                              {"GS_Friends_ApplyPassAll_Req", rule(acceptAll)},
                                              {"GS_Friends_ApplyRefuse_Req", rule(turnDownOne)},
                                              {"GS_Friends_ApplyRefuseAll_Req", rule(turnDownAll)},
                                              {"GS_Friends_Delete_Req", rule(partWithFriend), {"FriendsInfo"}},
                                              {"GS_Friends_ActionGive_Req", rule(giveToOne)},
                                              {"GS_Friends_ActionGain_Req", rule(takeFromOne), {"FriendsInfo"}},
                                              {"GS_Friends_ActionAll_Req", rule(giveAndTakeAll), {"FriendsInfo"}},
                                              {"GS_Friends_FightPreview_Req", rule(previewSparring), {"EnemyTeam"}},
                                              {"GS_Friends_FightStart_Req", rule(startSparring)},
                                              {"GS_Friends_FightResult_Req", rule(endSparring)}},
                                    .newDay = beginFriendsDay,
                                    .passTime = letFellowsAsk,
                                    .arrive = greetFriends};
