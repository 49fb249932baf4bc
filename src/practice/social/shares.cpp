// What players show each other in the world channel. A line holds what the server knows of the thing, not what a client
// says of it.
#include <algorithm>
#include <cmath>

#include "engine/lists.h"
#include "gamecore/combat/result_info.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/social/chat_record.h"
#include "practice/fights.h"
#include "practice/owned.h"
#include "practice/rules.h"
#include "practice/social/cards.h"
#include "practice/social/channels.h"
#include "practice/social/chat.h"

namespace {
// In a ring of records, which outlasts the lines of the channels.
struct SharedDetail {
  static constexpr std::string_view kName = "chatShare";
  // The remainder of the uuid is the place in the ring: share 1203 lies at 203 and takes the place
  // of share 703.
  static constexpr long long kKept = 500;
  long long uuid{};
  int kind{};
  Json detail;
  FIELDS(uuid, kind, detail)
};
}  // namespace

// Posts without taking a chat turn; shareInChat does that for what players send. The line carries
// the kind, the uuid and the short data, while the detail waits in the ring until tellShared is
// asked for it.
void postInChat(World& world, const Player& sender, const SharedInChat& share) {
  const long long uuid = world.nextId("chatShare");
  // A share without detail leaves its place in the ring as it was, so it pushes out nothing that
  // can still be asked for.
  if (!share.detail.is_null())
    world.shared<SharedDetail>(uuid % SharedDetail::kKept) = {uuid, share.kind, share.detail};
  postLine(world, channelLogId(sender, EChatType::EWorld),
           {{.ChatType = EChatType::EWorld,
             .RoleBaseInfo = *sender.data.RoleBaseInfo,
             .Content = {numText(share.temp), share.params},
             .Action = ChatAction{share.kind, uuid, share.data},
             .ChatTm = std::floor(calendarTime())}});
}

json::object shareInChat(World& world, Player& player, const SharedInChat& share) {
  // The turn comes first: if it is refused by a throw, neither a line nor a detail is left behind.
  json::object answer = takeChatTurn(player, EChatType::EWorld);
  postInChat(world, player, share);
  return answer;
}

namespace {
// One shape for several requests, of which each rule reads its own part: shareDrawn the AwardList,
// shareHero the TemplateId, shareEquip the SrcSlot, shareBattle the UUID.
struct ShareReq {
  std::vector<Award> AwardList;
  int TemplateId{};
  GearPlace SrcSlot;
  std::string UUID;
  FIELDS(AwardList, TemplateId, SrcSlot, UUID)
};

// Serves two messages that differ only in the kind and the number of the text, both fixed in the
// table of rules at the end. One to ten awards pass, and they must be heroes or fragments of
// heroes.
template <EChatId kind, int temp>
json::object shareDrawn(World& world, Player& player, const ShareReq& request) {
  refuseIf(request.AwardList.empty() || request.AwardList.size() > 10, ERefusal::IllegalRequest);
  std::vector<Award> drawn;
  for (const Award& award : request.AwardList) {
    if (award.type == EResourceType::Hero)
      heroOf(player, award.id);
    else
      refuseIf(award.type != EResourceType::HeroFrag || !mxHeroTable.getRecord(award.id), ERefusal::IllegalRequest);
    // The client's count is not passed on: an award of 50 fragments is shown as 1.
    drawn.push_back({award.type, award.id, 1});
  }
  return shareInChat(world, player, {.kind = kind, .temp = temp, .data = toJson(drawn)});
}

// Takes the team from the player's own data and reads nothing of the request. All of it travels in
// the line, without a detail for the ring.
json::object shareTeam(World& world, Player& player) {
  std::vector<CardHero> team = placedHeroesOf(player);
  refuseIf(team.empty(), ERefusal::NoTeam);
  for (CardHero& hero : team) hero.EquipList.clear();  // lines are kept by the hundred
  return shareInChat(world, player, {.kind = EChatId::FormationShare, .temp = 4, .data = toJson(team)});
}

// The line gets only the base info; the whole hero goes into the ring as the detail.
json::object shareHero(World& world, Player& player, const ShareReq& request) {
  const HeroInfo& hero = heroOf(player, request.TemplateId);
  const std::string& name = needRow(mxHeroTable.getRecord(hero.key())).name.key;
  return shareInChat(world, player, {EChatId::HeroShare, 5, {name}, toJson(hero.HeroBaseInfo), toJson(hero)});
}

// The line holds the whole piece, so there is no detail, and EquipShare has no entry in
// kDetailAnswers.
json::object shareEquip(World& world, Player& player, const ShareReq& request) {
  const EquipInfo& equip = equipOf(player, request.SrcSlot);
  const std::string& name = needRow(mxEquipTable.getRecord(equip.TemplateId)).name.key;
  return shareInChat(world, player, {EChatId::EquipShare, 6, {name}, toJson(equip)});
}

// Enemies of the game's own go by the first of their heroes.
RoleBaseInfo leaderOf(const ResultTeam& team) {
  // A team with neither a player nor heroes keeps its own info, which also spares front() an empty
  // list.
  if (team.RoleBaseInfo.RoleId != 0 || team.HeroList.empty()) return team.RoleBaseInfo;
  const BattleHeroDetail& first = team.HeroList.front().HeroDetail;
  return {.RoleName = {}, .Level = first.Level, .HeadId = first.TemplateId};
}

json::object shareBattle(World& world, Player& player, const ShareReq& request) {
  // Passed on as it was kept. The parsed result serves only for the checks and for the two sides.
  const Json report = keptReport(world, request.UUID);
  const auto result = fromJson<ResultInfo>(report);
  // Must stand before front() and back() below, which need a team on each side.
  refuseIf(result.Self.empty() || result.Enemy.empty(), ERefusal::BadBattle);
  refuseIf(result.Self.front().RoleBaseInfo.RoleId != player.id(), ERefusal::NotAllowed);
  // The line names the last enemy team: after three waves, the leader of the third.
  const json::object sides{{"Self", toJson(*player.data.RoleBaseInfo)},
                           {"Enemy", toJson(leaderOf(result.Enemy.back()))}};
  return shareInChat(world, player, {EChatId::BattleResult, 9, {}, sides, report});
}

struct DetailAnswer {
  int kind;
  std::string_view message, field;
};
// The kinds whose detail can be asked for, with the message and the field that carry it.
// tellShared refuses a kind that is not here, so a new share with a detail needs an entry.
constexpr DetailAnswer kDetailAnswers[] = {{EChatId::LegionInvite, "CS_Chat_ActionLegion_Ack", "LegionTipsInfo"},
                                           {EChatId::HeroShare, "CS_Chat_ActionHero_Ack", "HeroDetail"},
                                           {EChatId::HeroComment, "CS_Chat_ActionHeroComment_Ack", "CommentDetail"},
                                           {EChatId::BattleResult, "CS_Chat_ActionBattleResult_Ack", "ResultInfo"}};

struct ActionDataReq {
  int Type{};
  long long UUID{};
  FIELDS(Type, UUID)
};
json::object tellShared(World& world, Player&, const ActionDataReq& request) {
  const auto answer = findIn(kDetailAnswers, request.Type, &DetailAnswer::kind);
  // A number below zero would give a negative place, and 0 is the uuid of a record that was never
  // filled.
  refuseIf(!answer || request.UUID <= 0, ERefusal::IllegalRequest);
  const SharedDetail& kept = world.peek<SharedDetail>(request.UUID % SharedDetail::kKept);
  // The place may have gone to a later share: once 1203 lies there, asking for 703 finds another
  // uuid and is refused. The kind must agree too, since it has chosen the message and the field.
  refuseIf(kept.uuid != request.UUID || kept.kind != request.Type, ERefusal::IllegalRequest);
  return answerAs(answer->message, {{answer->field, kept.detail}});
}
}  // namespace

extern const Feature chatShareFeature{.rules = {{"CS_Chat_BarShare_Req", rule(shareDrawn<EChatId::BarShare, 3>)},
                                                {"CS_Chat_SeasonHero_Req", rule(shareDrawn<EChatId::SeasonHero, 10>)},
                                                {"CS_Chat_FormationShare_Req", rule(shareTeam)},
                                                {"CS_Chat_HeroShare_Req", rule(shareHero)},
                                                {"CS_Chat_EquipShare_Req", rule(shareEquip)},
                                                {"CS_Chat_BattleResult_Req", rule(shareBattle)},
                                                {"CS_Chat_ActionData_Req", rule(tellShared)}}};
