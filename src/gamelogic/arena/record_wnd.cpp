// The player's last fights in the arena: those that he began, and those against him.
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/color.h"
#include "gamebase/text.h"
#include "gamebase/time_text.h"
#include "gamecore/contests/arena_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/arena/msg_arena.h"
#include "gamelogic/arena/screens.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/player_line.h"
#include "gamelogic/friends/msg_friends.h"

namespace {
// Fills one row of the list. The outcome comes from Result alone: zero is a defeat, anything else
// a victory.
void showArenaRecord(Node& line, const ArenaRecord& record) {
  const bool won = record.Result != 0;
  showPlayerLine(line, record.RoleBaseInfo);
  auto& result = line.at<Label>("lbResult");
  // Type and outcome choose one of four texts: a won Fight gives 10039 and a lost one 10038; for
  // any other type it is 10041 or 10040.
  result.setText(text(record.FightType == EFightType::Fight ? (won ? 10039 : 10038) : (won ? 10041 : 10040)));
  result.setFill(won ? FONT_COLOR_GREEN : FONT_COLOR_RED);

  // The arrow's direction follows the outcome, not the sign of ChangeRank, so the label below
  // drops the sign: -3 and 3 both read 3. At 0 the arrow is hidden and a dash stands for the
  // number.
  line.at("arrow").visible = record.ChangeRank != 0;
  line.at<Sprite>("arrow").swapPicture(won ? "kit/mark/better" : "kit/mark/worse");
  line.at<Label>("lbChange").setText(record.ChangeRank != 0 ? numText(std::abs(record.ChangeRank)) : "—");
  line.at<Label>("lbTime").setText(getPassTime(timeSince(record.RecordTm)));
  // Taps come after this call has ended, so both handlers keep copies of the ids instead of the
  // reference to the record.
  line.at<Button>("btnPlayer").onTap([id = record.RoleBaseInfo.RoleId] { askForCard(id); });
  line.at<Button>("btnReplay").onTap([battle = record.UUID] { GS_Arena_BattleResult_Req(battle); });
}
}  // namespace

class qnArenaRecordWnd : public Wnd<qnArenaRecordWnd> {
 public:
  static constexpr WndTraits traits{.layout = "arena_record", .full = true};

  // Records that come while it is hidden have not been seen.
  qnArenaRecordWnd() {
    whileShown({Event_GS_Arena_RecordList_Ack}, [this] { confirmCreateView(); });
  }

  // Only asks for the records. The rows are drawn by confirmCreateView once the answer has come.
  void refresh() { GS_Arena_RecordList_Req(); }

 private:
  void confirmCreateView() {
    mxArenaHandler& arena = *g_Self->kArenaHandler;
    arena.recordNotify = false;
    at("empty").visible = arena.RecordList.empty();
    at<ListView>("list").fill(arena.RecordList, showArenaRecord);
    at<ListView>("list").scrollToStart();
  }

  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
};

void showArenaRecordWnd() { openWnd<qnArenaRecordWnd>(); }
