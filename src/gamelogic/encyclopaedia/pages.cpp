/*
 * Fills three views of one hero: attributes, skills and fates from the tables, then squads and
 * comments from what kIntroHandler holds. Each view can be filled again at any time, because it
 * sets texts, visibility and tap handlers anew. The squad and comment lists may not have arrived
 * yet, and then the list stays empty without the sign that says so. Votes and new comments leave
 * as requests from the tap handlers and do not touch the stored lists.
 */
#include "gamelogic/encyclopaedia/pages.h"

#include "engine/button.h"
#include "engine/edit_box.h"
#include "engine/list_view.h"
#include "engine/strings.h"
#include "gamebase/known_row.h"
#include "gamebase/player_text.h"
#include "gamebase/slots.h"
#include "gamebase/time_text.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/intro_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/chat/translation.h"
#include "gamelogic/common/attr_row.h"
#include "gamelogic/common/item.h"
#include "gamelogic/friends/msg_friends.h"
#include "gamelogic/hero/msg_hero.h"

namespace {

void showOtherHero(Node& slot, int heroTid) {
  qnItem item(slot);
  item.refreshAward({EResourceType::Hero, heroTid});
  item.setGray(!ownHero(heroTid));
}

// Those of players, however many; then what is recommended, as far as there are fewer than ten.
std::vector<IntroTeam> squadsOf(int heroTid, std::vector<IntroTeam> squads) {
  // Eight squads of players leave room for two recommended ones; twelve leave none, and all twelve
  // stay.
  constexpr size_t enough = 10;
  // The leading 0 stands where a player's id would be, and showHeroSquads hides the card button
  // for it.
  for (const std::vector<int>& team : mxHeroIntroTable.getTeam(heroTid))
    if (squads.size() < enough) squads.push_back({0, text(11159), team});
  return squads;
}

void showVote(Button& vote, const IntroComment& comment, ELikeState state, int count) {
  // Tapping the vote already cast sends Empty and so takes it back; tapping the other button sends
  // its own state.
  const bool isOwn = comment.SelfState == state;
  vote.setSelected(isOwn);
  vote.setTitle(numText(count));
  vote.onTap(
      [id = comment.CommentId, next = isOwn ? ELikeState::Empty : state] { GS_Intro_HeroCommentLike_Req(id, next); });
}

void showComment(Node& row, const IntroComment& comment) {
  constexpr int hotAbove = 10;
  row.at<Label>("lbWho").setText(comment.PlayerName);
  row.at<Label>("lbComment").setText(comment.Comment);
  // The lead must exceed ten: 25 likes against 15 dislikes are not hot, 26 against 15 are.
  row.at("hot").visible = comment.Like - comment.Dislike > hotAbove;
  showVote(row.at<Button>("btnZan"), comment, ELikeState::Like, comment.Like);
  showVote(row.at<Button>("btnCai"), comment, ELikeState::Dislike, comment.Dislike);
  row.at<Button>("btnTranslate").onTap([said = comment.Comment] { translateLine(said); });
}

bool mayComment(int heroTid) {
  constexpr int starsNeeded = 5;
  // A hero not owned gives null, so ownership is tested before the stars are read.
  return ownHero(heroTid) && ownHero(heroTid)->HeroBaseInfo.Star >= starsNeeded;
}

void sendComment(int heroTid, std::string_view typed) {
  const std::string said(trim(typed));
  // The braces evaluate all the checks before attempt is called, so the filters also run on a text
  // that is empty.
  attempt({need(mayComment(heroTid), 11208), aDayHasPassed(g_Self->kIntroHandler->SelfComment->CommentTm),
           need(!said.empty(), 11160), need(!filter_spec_chars(said).changed, 10764),
           need(isValidText(filter_spec_chars_2(said)), 10758)},
          [&] { GS_Intro_HeroCommentSet_Req(heroTid, said); });
}
}  // namespace

void showHeroFacts(Node& page, int heroTid) {
  const HeroRow& hero = knownRow(mxHeroTable.getRecord(heroTid));
  // The type counts up by one per row, so the values must stand in the order that EAttrType has
  // from STR on.
  int type = EAttrType::STR;
  fillSlots(page.at("attrs"), std::array{hero.str, hero.intelligence, hero.vit},
            [&type](Node& row, int value) { showAttrRow(row, type++, numText(value)); });
  int index = 0;
  for (const auto& slot : page.at("skills").children()) {
    // Skills count from 1: the first slot asks for skill 1. An id of 0 means no skill, and the
    // slot is hidden.
    const int skillId = hero.skillId(++index);
    slot->visible = skillId != 0;
    if (skillId)
      qnItem(*slot).refreshSkill(skillId, g_Self->kHeroHandler->getSkillLevel(heroTid, skillId), index, true);
  }
  const auto fates = mxFateHeroTable.getHeroFateRecord(heroTid);
  page.at("ofFates").visible = !fates.empty();
  fillSlots(page.at("fates"), fates, [](Node& slot, const HeroFateRow* fate) {
    showOtherHero(slot, fate->tid);
    // An owned partner is drawn a second time from the player's own record, over the plain award
    // icon.
    if (const HeroInfo* const partner = ownHero(fate->tid)) qnItem(slot).refreshHero(partner->HeroBaseInfo);
  });
}

void showHeroSquads(Node& page, int heroTid) {
  auto& list = page.at<ListView>("listSquads");
  const auto& known = g_Self->kIntroHandler->TeamList;
  list.fill(known ? squadsOf(heroTid, *known) : std::vector<IntroTeam>(), [](Node& row, const IntroTeam& squad) {
    row.at<Label>("lbWho").setText(squad.PlayerName);
    fillSlots(row.at("team"), squad.Team, showOtherHero);
    auto& card = row.at<Button>("btnPlayer");
    card.visible = squad.PlayerId != 0;
    card.onTap([id = squad.PlayerId] { askForCard(id); });
  });
  // While the squads are still unknown the list is empty too, but the sign stays hidden.
  page.at("spriteEmpty").visible = known && list.count() == 0;
}

void showHeroComments(Node& page, int heroTid) {
  auto& list = page.at<ListView>("listComments");
  const auto& known = g_Self->kIntroHandler->CommentList;
  list.fill(known.value_or(std::vector<IntroComment>()), showComment);
  page.at("spriteEmpty").visible = known && known->empty();
  auto& send = page.at<Button>("btnSend");
  send.setGray(!mayComment(heroTid));
  // The box is captured by reference, so the text is read at the tap and not when the page is
  // filled.
  send.onTap([heroTid, &input = page.at<EditBox>("edComment")] { sendComment(heroTid, input.text()); });
}

Check aDayHasPassed(double since) {
  constexpr double day = 86'400;
  // After 30,000 seconds 56,400 are left and the check fails with that time in its text. Past a
  // full day the clamp gives exactly 0, which the comparison below relies on.
  const double left = std::max(day - timeSince(since), 0.0);
  return need(left == 0, text(11217, SprintfHHMMSSNo24(left)));
}
