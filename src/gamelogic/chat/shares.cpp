/*
 * Draws shared things into their chat lines and decides what a touch on them does. A table has one
 * entry for each kind of share, with a layout, a function that fills it from the JSON of the line,
 * and one that answers the touch; chatShareOf finds the entry. Fillers return false when nothing
 * known is left to show. Touches either open a window from the data in the line or ask the server
 * for the rest, whose answer then opens it. Line and window filter through the same helpers, so
 * they agree on what counts as known.
 */
#include "gamelogic/chat/shares.h"

#include <algorithm>

#include "engine/label.h"
#include "engine/log.h"
#include "engine/sprite.h"
#include "gamebase/color.h"
#include "gamebase/count_text.h"
#include "gamebase/known_row.h"
#include "gamebase/slots.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/guild/legion_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/icons.h"
#include "gamecore/social/chat_record.h"
#include "gamecore/social/player_card.h"
#include "gamelogic/chat/msg_chat.h"
#include "gamelogic/chat/screens.h"
#include "gamelogic/common/equip_detail.h"
#include "gamelogic/common/hero_face.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/player_head.h"
#include "gamelogic/tips/screens.h"

namespace {
// Logs each unknown id as a side effect, so a bad share leaves a trace every time it is filled or
// touched.
bool isKnownHero(int heroTid) {
  if (!mxHeroTable.getRecord(heroTid)) echoInfo("error hero template id: " + numText(heroTid));
  return mxHeroTable.getRecord(heroTid) != nullptr;
}

bool isKnownEquip(int equipTid) {
  if (!mxEquipTable.getRecord(equipTid)) echoInfo("error equip template id: " + numText(equipTid));
  return mxEquipTable.getRecord(equipTid) != nullptr;
}

// Keeps heroes and hero fragments with a row in the table. The type is tested first, so other
// awards drop out without their ids being looked up as heroes and logged.
std::vector<Award> drawnHeroes(const Json& data) {
  auto drawn = fromJson<std::vector<Award>>(data);
  std::erase_if(drawn, [](const Award& award) {
    return (award.type != EResourceType::Hero && award.type != EResourceType::HeroFrag) || !isKnownHero(award.id);
  });
  return drawn;
}

std::vector<CardHero> sharedTeam(const Json& data) {
  auto team = fromJson<std::vector<CardHero>>(data);
  std::erase_if(team, [](const CardHero& hero) { return !isKnownHero(hero.TemplateId); });
  return team;
}

// ---- In the line ----

void showSharedName(Node& body, const std::string& name, int quality) {
  body.at<Label>("lbName").setText(name);
  setColorName(body.at<Label>("lbName"), quality);
}

// There is room for his level alone. A touch on him is one on the line.
void showSharedHero(Node& icon, HeroBaseInfo hero) {
  hero.Star = 0;
  qnItem(icon).refreshHero(hero);
  qnItem(icon).setItemNumber(numText(hero.Level));
  qnItem(icon).setNeedTip(false);
}

bool fillDraw(Node& body, const Json& data) {
  const std::vector<Award> drawn = drawnHeroes(data);
  showAwards(body, drawn, {.count = false, .rarity = true});
  return !drawn.empty();
}

bool fillBattle(Node& body, const Json& data) {
  for (const char* side : {"Self", "Enemy"}) {
    const auto player = fromJson<RoleBaseInfo>(at(data, side));
    Node& place = body.at(side);
    showPlayerHead(place, player);
    // Enemies of the game's own have no name but that of the hero who leads them.
    const HeroRow* const hero = player.RoleName.empty() ? mxHeroTable.getRecord(player.HeadId) : nullptr;
    // With an empty name and a HeadId from the hero table the hero's name is shown; if the table
    // doesn't know the HeadId either, the label stays empty.
    place.at<Label>("lbName").setText(hero ? hero->name.str() : player.RoleName);
    place.at<Label>("lbLevel").setText(text(10014, player.Level));
  }
  return true;
}

bool fillEquip(Node& body, const Json& data) {
  const auto equip = fromJson<EquipInfo>(data);
  // This test must precede knownRow, which expects the row to exist.
  if (!isKnownEquip(equip.TemplateId)) return false;
  qnItem(body.at("thing")).refreshEquip(equip);
  showSharedName(body, knownRow(mxEquipTable.getRecord(equip.TemplateId)).name, equip.Quality);
  return true;
}

// Adds the holes to what fillEquip draws, and leaves it to fillEquip to say whether the piece is
// known.
bool fillHoles(Node& body, const Json& data) {
  showGemHoles(body, fromJson<EquipInfo>(data));
  return fillEquip(body, data);
}

// Slots are filled from the filtered team, so an unknown hero leaves no gap; a team of unknown
// heroes alone gives false.
bool fillTeam(Node& body, const Json& data) {
  const std::vector<CardHero> team = sharedTeam(data);
  fillSlots(body, team, showSharedHero);
  return !team.empty();
}

bool fillComment(Node& body, const Json& data) {
  const int heroTid = fromJson<int>(at(data, "TemplateId"));
  if (!isKnownHero(heroTid)) return false;
  qnItem(body.at("thing")).refreshAward({EResourceType::Hero, heroTid}, {.count = false});
  body.at<Label>("lbComment").setText(textOf(at(data, "Comment")));
  return true;
}

bool fillHero(Node& body, const Json& data) {
  const auto hero = fromJson<HeroBaseInfo>(data);
  if (!isKnownHero(hero.TemplateId)) return false;
  showSharedHero(body.at("thing"), hero);
  const HeroFace face = faceOf(hero);
  showSharedName(body, face.name, face.quality);
  body.at<Label>("lbFight").setText(foramatCurrency(hero.FV));
  return true;
}

bool fillInvitation(Node& body, const Json& data) {
  const auto guild = fromJson<LegionBaseInfo>(data);
  body.at<Sprite>("emblem").swapPicture(getLegionIconPath(guild.Icon));
  body.at<Label>("lbName").setText(guild.LegionName);
  body.at<Label>("lbLevel").setText(text(10014, guild.Level));
  body.at<Label>("lbMembers").setText(outOf(guild.MemberCount, guild.MemberMax));
  return true;
}

// ---- At a touch ----

void askForShared(const ChatRecord& line) { CS_Chat_ActionData_Req(line.Action->Type, line.Action->UUID); }

// Both kinds of draw come here, and the kind in the line tells the window where its button should
// lead. Like the other functions for a touch, this takes for granted that the line has an Action.
void openDraw(const ChatRecord& line) {
  if (const auto drawn = drawnHeroes(line.Action->Data); !drawn.empty())
    showChatBarInfoWnd(drawn, line.Action->Type == EChatId::SeasonHero);
}

// The line holds only the heroes; whose team it is comes from the sender of the line.
void openTeam(const ChatRecord& line) {
  if (const auto team = sharedTeam(line.Action->Data); !team.empty())
    showChatFormationInfoWnd({line.RoleBaseInfo, team});
}

void openEquip(const ChatRecord& line) {
  const auto equip = fromJson<EquipInfo>(line.Action->Data);
  if (!isKnownEquip(equip.TemplateId)) return;
  // The kind alone chooses the window: the data of both kinds has the same form.
  line.Action->Type == EChatId::Hole5Share ? showChatHole5InfoWnd(equip) : showEquipTipsWnd(equip);
}

// Kinds must be unique, since the search stops at the first match. askForShared stands where the
// line holds too little for the full view. A new kind needs its layout and both functions here,
// and with askForShared also an entry among the answers.
constexpr ChatShare kChatShares[] = {
    {EChatId::BarShare, "chatline_barshare", fillDraw, openDraw},
    {EChatId::SeasonHero, "chatline_barshare", fillDraw, openDraw},
    {EChatId::BattleResult, "chatline_battleresult", fillBattle, askForShared},
    {EChatId::EquipShare, "chatline_equipshare", fillEquip, openEquip},
    {EChatId::Hole5Share, "chatline_hole5share", fillHoles, openEquip},
    {EChatId::FormationShare, "chatline_formationshare", fillTeam, openTeam},
    {EChatId::HeroComment, "chatline_herocomment", fillComment, askForShared},
    {EChatId::HeroShare, "chatline_heroshare", fillHero, askForShared},
    {EChatId::LegionInvite, "chatline_legioninvite", fillInvitation, askForShared},
};
}  // namespace

// Gives null for a kind without an entry, which the caller has to check. The pointer leads into a
// constant table and stays valid for the whole run.
const ChatShare* chatShareOf(int kind) {
  const ChatShare* const share = std::ranges::find(kChatShares, kind, &ChatShare::kind);
  return share == std::end(kChatShares) ? nullptr : share;
}
