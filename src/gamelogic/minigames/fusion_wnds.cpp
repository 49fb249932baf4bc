// The merge puzzle: its front page, and the game.
#include "engine/label.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/count_text.h"
#include "gamebase/text.h"
#include "gamebase/time_text.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/games/fusion_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/events/event_head.h"
#include "gamelogic/events/msg_operate.h"
#include "gamelogic/minigames/fusion_view.h"
#include "gamelogic/minigames/screens.h"

namespace {
const FusionInfo& fusionEvent() { return *operateInfo().FusionInfo; }
// A reference to the save itself: clearing it here is what starts a new game.
FusionBoard::Saved& savedFusionBoard() { return g_Self->kOperateHandler->fusionData; }

void showFusionTime(Node& wnd) {
  wnd.at<Label>("lbEventTime").setText(getPassTime1(timeUntil(fusionEvent().BaseInfo.EndTm)));
}
}  // namespace

// Offers a start when no board is saved, otherwise a choice between going on and starting over.
class qnFusionEnterWnd : public Wnd<qnFusionEnterWnd> {
 public:
  static constexpr WndTraits traits{.layout = "fusion_enter", .full = true};

  qnFusionEnterWnd() {
    button("btnContinue", showFusionWnd);
    button("btnStart", onStart);
    // Starting over throws the saved board away, so the player is asked first; btnStart is shown
    // only when there is nothing to lose.
    button("btnRetry", [] { showMessageBoxWnd(text(11561), onStart); });
    button("btnAward", showFusionAwardWnd);
    button("btnRank", GS_Operate_FusionFriendsRank_Req);
    whileShown({Event_Update_FusionAwardList, Event_Update_Operate, Event_Update_Data}, [this] { refresh(); });
  }

  void refresh() {
    const FusionInfo& event = fusionEvent();
    g_Self->kSetHandler->Fusion.setSeen();
    if (operateInfo().FusionInfo) g_Self->kNewTagHandler->setActRead(event.BaseInfo.UUID);
    showEventHead(*this, EOperateType::Fusion);
    at("btnStart").visible = savedFusionBoard().empty();
    at("btnRetry").visible = at("btnContinue").visible = !savedFusionBoard().empty();
    at("btnAward/point").visible = hasGift(event);
    at<Label>("lbHistory").setText(foramatCurrency(event.FusionBase.HistoryScore));
    at<Label>("lbActScore").setText(foramatCurrency(event.FusionBase.ActScore));
    // Fills in the time left at once, without waiting for the next second.
    onSecond();
  }

  void onSecond() override { showFusionTime(*this); }

 private:
  static void onStart() {
    savedFusionBoard().clear();
    showFusionWnd();
  }

  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
};

// Plays on its own copies of the board, the scores and the luck, and writes them back in
// commitData. A tap goes through caclNodeExp to play, and half a second after the last move
// refreshRowCol shows links and scores and looks whether the game can go on.
class qnFusionWnd : public Wnd<qnFusionWnd> {
 public:
  static constexpr WndTraits traits{.layout = "fusion", .full = true};

  qnFusionWnd() {
    button("btnClose", [this] { onBackspace(); });
  }

  void refresh() {
    // A save whose first part is empty counts as no save at all.
    const bool isNew = savedFusionBoard().empty() || savedFusionBoard().front().empty();
    uuid_ = fusionEvent().BaseInfo.UUID;
    scores_ = fusionEvent().FusionBase;
    if (isNew) {
      // The event's other scores, such as HistoryScore, and the luck are carried into the new
      // game.
      scores_.Clean = kFusionBaseTable->cleanBase;
      scores_.BestScore = scores_.Score = 0;
    }
    board_ = isNew ? FusionBoard() : FusionBoard(savedFusionBoard());
    // The seed must be set before fillGaps, so that the pieces it deals follow from the current
    // luck.
    beginMoves();
    board_.fillGaps(scores_.Score, random_);
    isOver_ = false;
    commitTime_ = 0;
    // A new game is saved right away, so the event's kept scores do not stay those of the last
    // one.
    if (isNew) commitData();

    showEventHead(*this, EOperateType::Fusion);
    showFusionTime(*this);
    view_.dropAll();
    at("scores").opacity = 0;
    checkSoon();
  }

  void onSecond() override {
    constexpr int kSaveEvery = 60;
    showFusionTime(*this);
    if (!isSameEvent()) {
      g_Bubble.bubbleInfo(text(10454));
      // The event has ended or been replaced, so the commitData on hiding returns without writing.
      return onBackspace();
    }
    // The count is raised first, so the first regular save comes with the 60th second, not at the
    // opening.
    if (++commitTime_ % kSaveEvery == 0) commitData();
  }

  void onBackspace() override {
    hide();
    showFusionEnterWnd();
  }

 private:
  // However the board goes, the game is not lost.
  void onHide() override {
    // Drops a refreshRowCol still waiting, which could otherwise ask its question after the window
    // has closed.
    layer_.stopActions();
    commitData();
  }

  bool isSameEvent() const { return operateInfo().FusionInfo && uuid_ == fusionEvent().BaseInfo.UUID; }

  // A tap merges if it can. Otherwise it offers to clean the cell, which costs one Clean, and with
  // none left the tap does nothing.
  void caclNodeExp(FusionSpot spot) {
    if (const auto move = board_.caclNodeExp(spot, scores_.Score, random_)) {
      moves_.note(spot, scores_.Score, false);
      return play(*move, spot, "audio/sound/dw_fusion_compose.mp3");
    }
    if (scores_.Clean <= 0) return;
    showMessageBoxWnd(text(11784), [this, spot] {
      // The answer may come after the window has closed, and must not then change a board already
      // saved.
      if (!isShow()) return;
      --scores_.Clean;
      moves_.note(spot, scores_.Score, true);
      play(board_.clean(spot, scores_.Score, random_), spot, "audio/sound/dw_fusion.mp3");
    });
  }

  void play(const FusionMove& move, FusionSpot tapped, std::string_view sound) {
    view_.play(move, tapped);
    g_Audio.playSound(sound);
    checkSoon();
  }

  void checkSoon() {
    // Each move restarts the wait, so links and scores come once after a quick run of taps. Half a
    // second is also what the top row needs to drop.
    layer_.stopActions();
    layer_.after(0.5f, [this] { refreshRowCol(); });
  }

  void refreshRowCol() {
    view_.showLinks();
    // The scores are worked out before they are shown, and also before the final score goes into
    // the closing question.
    board_.caclScore(scores_);
    at("scores").opacity = 1;
    showScore("lbClean", scores_.Clean);
    showScore("lbScore", scores_.Score);
    showScore("lbHistory", scores_.HistoryScore);
    if (board_.canMerge()) return;
    if (scores_.Clean > 0) {
      // He may be answering the question about a clean already.
      if (g_Windows.top() == this) showMessageBoxWnd(text(11781));
      return;
    }
    // No merge and no Clean left: the game is over, and the player can start another or leave.
    showMessageNewBoxWnd(
        text(11782) + foramatCurrency(scores_.Score), {}, [this] { playAgain(); }, text(11783), [this] { leave(); },
        text(10458));
  }

  void showScore(std::string_view name, int score) {
    auto& label = at<Label>(name);
    // A label that already shows this number is left alone, so only real changes make it jump.
    if (label.text() == foramatCurrency(score)) return;
    label.setText(foramatCurrency(score));
    label.run(sequence({scaleTo(0.08f, 1.3f), scaleTo(0.16f, 1)}));
  }

  void playAgain() {
    // isOver_ makes commitData store an empty board, which refresh then takes for a new game. The
    // save has to come first, as refresh resets the scores.
    isOver_ = true;
    commitData();  // its score counts, too
    refresh();
  }

  void leave() {
    // The board is given up here as well, but the saving is left to onHide.
    isOver_ = true;
    onBackspace();
  }

  // The window's own scores count: the answer to a save may come after the next move.
  void commitData() {
    // Scores of an event that is gone must not be written into the one that took its place.
    if (!isSameEvent()) return;
    board_.caclScore(scores_);
    FusionScores& kept = g_GameData.edit().OperateInfo.edit().FusionInfo.edit().FusionBase;
    kept.Score = scores_.Score;
    kept.BestScore = scores_.BestScore;
    kept.Clean = scores_.Clean;
    kept.HistoryScore = scores_.HistoryScore;
    // The server's luck counts for the next game, if a save of this one was lost on the way.
    const int luck = FusionMoves::drawLuck(random_);
    // The kept luck is replaced only if it is still the one this stretch was played with; a
    // different one has come from elsewhere and stays for the next refresh.
    if (kept.Luck == scores_.Luck) kept.Luck = luck;
    // The running game goes on with the drawn luck in either case, and beginMoves seeds from it.
    scores_.Luck = luck;
    savedFusionBoard() = isOver_ ? FusionBoard::Saved() : board_.saved();
    GS_Operate_FusionUpdate_Req(moves_);
    // Must follow the request, as it empties the moves that were just sent.
    beginMoves();
  }

  // The server believes a score that the moves explain. One that has no luck to give leaves that to chance.
  void beginMoves() {
    moves_ = {};
    if (scores_.Luck == 0) scores_.Luck = FusionMoves::drawLuck(commonRandom());
    // The same luck gives the same sequence of draws, so the pieces dealt after a save follow from
    // its luck and the moves.
    random_.seed(std::uint64_t(scores_.Luck));
  }

  // The event this game belongs to, taken in refresh and compared by isSameEvent.
  std::string uuid_;
  FusionBoard board_;
  FusionScores scores_;
  FusionMoves moves_;  // since the last save
  Random random_;
  bool isOver_ = false;
  int commitTime_ = 0;
  Node& layer_ = at("board");
  // Has to stand below layer_ and board_, since members are built in this order and the view keeps
  // a reference to the board. refresh therefore assigns to board_ and never replaces the object.
  FusionView view_{layer_, board_, [this](FusionSpot spot) { caclNodeExp(spot); }};
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
};

void showFusionEnterWnd() { openWnd<qnFusionEnterWnd>(); }
void showFusionWnd() { openWnd<qnFusionWnd>(); }
