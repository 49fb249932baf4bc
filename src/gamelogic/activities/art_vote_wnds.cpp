// The vote on portraits: three rounds of three, and those that have won in earlier seasons.
#include "engine/list_view.h"
#include "engine/sprite.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/color.h"
#include "gamebase/count_text.h"
#include "gamebase/known_row.h"
#include "gamebase/slots.h"
#include "gamebase/time_text.h"
#include "gamebase/ui_effect.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/rule_types.h"
#include "gamelogic/activities/msg_activity.h"
#include "gamelogic/activities/screens.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/encyclopaedia/screens.h"
#include "gamelogic/events/event_head.h"

namespace {
// <tb_operate_artvote/>. False when there is no such hero.
bool showVotedArt(Node& cell, int heroTid, bool isSecret = false) {
  // Visibility is set both ways because the same cell is filled again on later refreshes. On false
  // the callers leave the rest of the cell alone.
  const HeroRow* const hero = mxHeroTable.getRecord(heroTid);
  cell.visible = hero != nullptr;
  if (!hero) return false;
  // The bust has no ground behind it: in black it is his shadow.
  const std::string folder = isSecret ? "image/qn_icon/herobust/" : "image/qn_icon/herohandbook/";
  cell.at<Sprite>("art").swapPicture(folder + numText(hero->avatarId) + ".png");
  // Colour and opacity are written in both cases, since a slot turns from shadow to portrait when
  // its round starts while the window is open.
  cell.at("art").color = isSecret ? Color{0, 0, 0} : Color{};
  cell.at("art").opacity = isSecret ? 0.78f : 1;
  cell.at<Label>("lbName").setText(hero->name.str());
  return true;
}
}  // namespace

// Draws everything anew from the handler's ArtVote data, on each onSecond and each
// Event_Activity_ArtVote_Ack, so rounds open and close before the player's eyes. Taps change
// nothing here: they send requests, and the next refresh shows what has become of the data.
class qnOperateWnd_ArtVote : public Wnd<qnOperateWnd_ArtVote> {
 public:
  static constexpr WndTraits traits{.layout = "operate_artvote", .full = true};

  qnOperateWnd_ArtVote() {
    showEventHead(*this, EOperateType::ArtVote);
    button("btnHelp", [] { showRuleWnd(RuleType_OperateArtVote); });
    button("btnReview", [] {
      // The review window redraws on the same Ack event, so it can open at once with the history
      // already held.
      GS_Activity_ArtVoteData_Req();
      showOperateArtVoteReviewWnd();
    });
    // The glow turns from the start and showChest only switches its visibility; starting the
    // rotation in refresh would add another one every second.
    for (const auto& panel : at("rounds").children()) mxUIEffect::createRotationAction(panel->at("glow"), 5);
    whileShown({Event_Activity_ArtVote_Ack}, [this] { refresh(); });
  }

  void refresh() {
    // As onSecond comes through here too, the window closes by itself once the vote is no longer
    // on.
    if (!activity().isArtVoteShow()) return hide();
    at("empty").visible = activity().ArtVote.RoundList.empty();
    at("vote").visible = !at("empty").visible;
    // Panels are matched to rounds by position, counting from 1; a panel without a round is
    // hidden.
    for (int number = 1; const auto& panel : at("rounds").children()) {
      const VoteRound* const round = activity().getArtVoteRound(number++);
      panel->visible = round != nullptr;
      if (round) refreshRoundDetail(*panel, *round);
    }
    const double left = activity().getArtVoteLeftTime();
    at("left").visible = left > 0;
    at<Label>("lbTime").setText(getPassTime1(left));
  }
  void onSecond() override { refresh(); }

 private:
  void onShow() override { g_Self->kNewTagHandler->setStateValue(ENewTagType::ArtVote, NEWTAG_STATE_OPENED); }

  static std::string dateOf(double moment) {
    std::string date = SprintfMMDD(moment, g_Self->kTimeHandler->getTimeZoneDelt());
    std::ranges::replace(date, '-', '.');
    return date;
  }

  static void refreshRoundDetail(Node& panel, const VoteRound& round) {
    // At the very moment of StartTm the round still counts as coming.
    const bool isComing = serverTime() <= round.StartTm, isRunning = round.isRunning(serverTime());
    panel.at<Box>("card").setGround(rowGround(false, isRunning));
    // The end is shown a day earlier, as the last day that still belongs to the round: with an
    // EndTm of 8 May 00:00 the label ends in "05.07".
    panel.at<Label>("lbDates").setText(dateOf(round.StartTm) + " - " + dateOf(round.EndTm - 24 * 3600));
    panel.at<Label>("lbDates").setFill(isRunning ? FONT_COLOR_GREEN : FONT_COLOR_WHITE);
    // A coming round shows its countdown, and one that has ended without the player's vote shows
    // text 11907. While it runs, or once he has voted, the line is empty.
    panel.at<Label>("lbOpens").setText(isComing ? text(13001, getPassTime1(timeUntil(round.StartTm)), round.Round)
                                       : !isRunning && round.VoteId <= 0 ? text(11907)
                                                                         : "");
    fillSlots(panel.at("arts"), round.ArtList, [&](Node& slot, const VotedArt& art) {
      // AvatarId of a VotedArt is used as a hero's id in mxHeroTable, not as the avatarId of a
      // HeroRow. VoteId below is compared with it and is also what onVotes sends.
      if (!showVotedArt(slot, art.AvatarId, isComing)) return;
      slot.at("cover").visible = isComing;
      slot.at("lbName").visible = slot.at("votes").visible = !isComing;
      slot.at<Label>("lbVotes").setText(text(13000, foramatCurrency(art.VoteCount)));
      slot.at("voted").visible = !isComing && round.VoteId == art.AvatarId;
      // One vote a round: as soon as VoteId is set, the button goes from all slots of the panel.
      slot.at("btnVote").visible = isRunning && round.VoteId <= 0;
      // The tap comes long after this call, so it keeps copies of the numbers, not references to
      // round and art.
      slot.at<Button>("btnVote").onTap([number = round.Round, hero = art.AvatarId] { onVotes(number, hero); });
    });
    showChest(panel, round);
  }

  // YES means that the award waits, and a tap asks for it. END greys the chest, and a tap then
  // only shows a bubble, as it does in the remaining state with another text. The state is the one
  // of the last refresh.
  static void showChest(Node& panel, const VoteRound& round) {
    panel.at("glow").visible = panel.at("btnChest/point").visible = round.AwardState == ECommonState::YES;
    panel.at("btnChest").gray = round.AwardState == ECommonState::END;
    panel.at<Button>("btnChest").onTap([number = round.Round, state = round.AwardState] {
      if (state == ECommonState::YES)
        GS_Activity_ArtVoteAward_Req(number);
      else
        g_Bubble.bubbleInfo(text(state == ECommonState::END ? 10265 : 12965));
    });
  }

  // The request leaves from the callback of the message box, not from the tap itself. It captures
  // by value because this call has returned by then.
  static void onVotes(int round, int hero) {
    showMessageNewBoxWnd(
        text(11909, knownRow(mxHeroTable.getRecord(hero)).name.str()), {},
        [=] { GS_Activity_ArtVoteVote_Req(round, hero); }, text(10442), {}, text(10443));
  }

  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold, EMoneyType::Tili}};
};

// Shows the VoteHistory of the handler as a list within a list: a row for each season, and in it a
// cell for each hero. ArtList holds bare hero ids here, without vote counts.
class qnOperateWnd_ArtVoteReview : public Wnd<qnOperateWnd_ArtVoteReview> {
 public:
  static constexpr WndTraits traits{.layout = "operate_artvote_review", .keep = ERetainLevel::Lv2, .full = true};

  qnOperateWnd_ArtVoteReview() {
    whileShown({Event_Activity_ArtVote_Ack}, [this] { refresh(); });
  }

  void refresh() {
    const std::vector<VoteSeason>& seasons = g_Self->kActivityHandler->ArtVote.VoteHistory;
    at("empty").visible = seasons.empty();
    at("listSeasons").visible = !seasons.empty();
    at<ListView>("listSeasons").fill(seasons, [](Node& row, const VoteSeason& season) {
      row.at<Label>("lbSeason").setText(text(11895, season.Index));
      row.at<ListView>("listArts").fill(season.ArtList, [](Node& cell, int hero) {
        // Only a cell with a known hero gets a tap.
        if (showVotedArt(cell, hero)) cell.at<Button>("btnArt").onTap([hero] { showHeroArtWnd(hero); });
      });
    });
  }
};

void showOperateArtVoteWnd() { openWnd<qnOperateWnd_ArtVote>(); }
void showOperateArtVoteReviewWnd() { openWnd<qnOperateWnd_ArtVoteReview>(); }
