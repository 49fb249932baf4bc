// Around the overlord pass: its ranking, what its score buys, and the word that none is running.
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamebase/slots.h"
#include "gamecore/goals/overlord_handler.h"
#include "gamecore/goals/overlord_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/player_head.h"
#include "gamelogic/common/player_line.h"
#include "gamelogic/friends/msg_friends.h"
#include "gamelogic/passes/screens.h"
#include "gamelogic/tasks/msg_task.h"

// ---- The ranking. Places that nobody holds show their awards too. ----

class qnOverlordRankWnd : public Wnd<qnOverlordRankWnd> {
 public:
  static constexpr WndTraits traits{.layout = "overlord_rank", .keep = ERetainLevel::Lv2, .popIn = true};

  void refresh() {
    constexpr int leastPlaces = 50;
    // A copy, so that the empty places added below do not get into the handler's list.
    std::vector<RankDetail> places = g_Self->kOverlordHandler->OverlordRankList;
    // With 12 entries, places 13 to 50 are added; with 50 or more, none. This counts on the ranks
    // running from 1 without a gap, as the next place is taken from the size.
    for (int place = int(places.size()) + 1; place <= leastPlaces; ++place) places.emplace_back().RankData.Rank = place;
    auto& list = at<ListView>("listRank");
    list.fill(std::move(places), [](Node& cell, const RankDetail& entry) { fillRow(cell, entry); });
    list.scrollToCell(0);
  }

 private:
  // RoleId 0 marks a place that nobody holds, which is what the entries added in refresh() are
  // expected to carry. Such a row shows its place and awards and stops before the details of a
  // player.
  static void fillRow(Node& cell, const RankDetail& entry) {
    const RoleBaseInfo& who = entry.RoleBaseInfo;
    const std::span<const Award> awards = mxOverlordRankAwardTable.getAwardByRank(entry.RankData.Rank);
    showPlace(cell, entry.RankData.Rank);
    showAwards(cell.at("awards"), {awards.begin(), awards.end()});
    cell.at<Box>("card").setGround(who.RoleId == g_Self->getPlayerId() ? "parts/row_own" : "kit/row");
    cell.at("btnPlayer").visible = who.RoleId != 0;
    cell.at("nobody").visible = who.RoleId == 0;
    if (who.RoleId == 0) return;
    showPlayerHead(cell.at("head"), who);
    cell.at<Label>("lbName").setText(who.RoleName);
    cell.at<Label>("lbLevel").setText(text(10014, who.Level));
    cell.at<Label>("lbValue").setText(text(10014, entry.RankData.Value));
    // The id is copied into the handler, which may be called long after `entry` has gone.
    cell.at<Button>("btnPlayer").onTap([id = who.RoleId] { askForCard(id); });
  }
};

// ---- What the score buys ----

class qnOverlordScoreWnd : public Wnd<qnOverlordScoreWnd> {
 public:
  static constexpr WndTraits traits{.layout = "overlord_score", .keep = ERetainLevel::Lv2, .popIn = true};

  // Score, counts and the state of the pass can all change with these events, so the whole window
  // is drawn again.
  qnOverlordScoreWnd() {
    whileShown({Event_Update_Overlord, Event_Update_Data}, [this] { refresh(); });
  }

  void refresh() {
    at<Label>("lbScore").setText(text(11571) + numText(score().Score));
    fillSlots(at("offers"), mxOverlordExchangeTable.records, [](Node& card, const OverlordExchangeRow& row) {
      showGoods(card, row);
      showExchange(card, row);
    });
  }

 private:
  static const mxOverlordHandler& overlord() { return *g_Self->kOverlordHandler; }
  static const OverlordScoreInfo& score() { return *g_GameData->OverlordInfo->ScoreInfo; }

  static void showGoods(Node& card, const OverlordExchangeRow& row) {
    // Worked out for the hero of the current pass, so the same row can give different goods in
    // another one.
    const Award goods = row.goods(overlord().getThemeHeroId());
    qnItem(card.at("award")).refreshAward(goods);
    card.at<Label>("lbName").setText(resourceView(goods.type, goods.id).name);
    // A limit of 0 means that there is none, and the label stays empty. With a limit of 5 and 2
    // exchanges made, 3 are left.
    const int left = row.numLimit - score().getExchangeCount(row.index);
    card.at<Label>("lbLeft").setText(row.numLimit != 0 ? text(10464) + outOf(left, row.numLimit) : "");
    auto& reminder = card.at<CheckBox>("remind");
    reminder.set(g_Self->kSetHandler->OverlordScore.isOn(row.index));
    reminder.onChange([index = row.index](bool on) {
      g_Self->kSetHandler->OverlordScore.set(on, index);
      // Sent after the setting is stored, so that those who listen, this window among them, draw
      // from the new value.
      g_GameEventMgr.sendEvent(Event_Update_Overlord);
    });
  }

  static void showExchange(Node& card, const OverlordExchangeRow& row) {
    auto& exchange = card.at<Button>("btnExchange");
    // Reaching the level is enough: a row with unlockLvl 20 opens at level 20. Until then the
    // button gives way to the lock.
    exchange.visible = g_GameData->OverlordInfo->LevelInfo->Level >= row.unlockLvl;
    card.at("locked").visible = !exchange.visible;
    card.at<Label>("lbUnlock").setText(text(10462, row.unlockLvl));
    exchange.setTitle(text(10463, row.score));
    // Grey does not stop the tap here: without the pass, the handler below answers with text
    // 10465.
    exchange.setGray(!overlord().isOverlordActive());
    exchange.at("point").visible = overlord().hasOverlordExchangeGiftByIndex(row.index);
    // Keeps a reference to the row, so the rows must outlive the cards. They come from the table's
    // own records and must not be passed in as temporaries. The score and the exchanges made are
    // read at the tap, not when the card was drawn.
    exchange.onTap([&row] {
      attempt({need(overlord().isOverlordActive(), 10465), need(!overlord().isExchangeUsedUp(row), 10466),
               need(score().Score >= row.score, 10467)},
              [&] { GS_Overlord_Exchange_Req(row.index); });
    });
  }
};

// ---- Between two passes ----

class qnOverlordSubjectWnd : public Wnd<qnOverlordSubjectWnd> {
 public:
  static constexpr WndTraits traits{.layout = "overlord_subject", .keep = ERetainLevel::Lv2, .popIn = true};

  qnOverlordSubjectWnd() { at<Label>("lbTime").setText(text(10820)); }

 private:
  // Marked as opened as soon as it is shown, without any press by the player.
  void onShow() override { g_Self->kNewTagHandler->setStateValue(ENewTagType::Overlord, NEWTAG_STATE_OPENED); }
};

void showOverlordRankWnd() { openWnd<qnOverlordRankWnd>(); }
void showOverlordScoreWnd() { openWnd<qnOverlordScoreWnd>(); }
void showOverlordSubjectWnd() { openWnd<qnOverlordSubjectWnd>(); }
