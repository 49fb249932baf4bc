// All titles with what they bring, and the celebration of a new one.
#include "engine/list_view.h"
#include "gamebase/audio_system.h"
#include "gamebase/slots.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/goals/task_tables.h"
#include "gamecore/player/game_data.h"
#include "gamelogic/common/celebration.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/tasks/screens.h"
#include "gamelogic/tasks/title.h"

// Lists the rows of mxPeerageTable and marks those up to the held id as received: with id 3 held,
// rows 1 to 3 are dimmed and row 4 is the next to reach.
class qnPeerageAwardWnd : public Wnd<qnPeerageAwardWnd> {
 public:
  static constexpr WndTraits traits{.layout = "peerage_award", .keep = ERetainLevel::Lv2, .popIn = true};

  void refresh() {
    const int held = g_GameData->PeerageInfo->BaseInfo.PeerageId;
    auto& list = at<ListView>("list");
    list.fill(mxPeerageTable.records,
              [held](Node& cell, const PeerageRow& row) { fillRow(cell, row, row.id <= held); });
    list.scrollToStart();
    // Cells count from 0 and ids from 1, so the held id is also the index of the next title's
    // cell. At the last title that index would lie one past the end, and min brings it back to the
    // last cell.
    list.scrollToCell(std::min(held, list.count() - 1));  // the next one
  }

 private:
  static void fillRow(Node& cell, const PeerageRow& row, bool isReceived) {
    cell.at<Box>("card").setGround(rowGround(isReceived));
    setPeerageIconName(cell, row.id);
    fillSlots(cell.at("awards"), row.upgradeAwardList, [isReceived](Node& slot, const Award& award) {
      qnItem(slot.at("award")).refreshAward(award);
      slot.at("award").opacity = isReceived ? 0.6f : 1;
      slot.at("taken").visible = isReceived;
    });
  }
};

// Reads the title from the player's data, not from a parameter, so the new id has to be stored
// before this opens. The title before it is taken to be id - 1.
class qnPeerageUpShowWnd : public Wnd<qnPeerageUpShowWnd, mxCelebrationWnd> {
 public:
  static constexpr WndTraits traits{.layout = "peerageupshow", .keep = ERetainLevel::Lv2};

  qnPeerageUpShowWnd() { closeOutside(at("effectBg")); }

  void refresh() {
    const int id = g_GameData->PeerageInfo->BaseInfo.PeerageId;
    setPeerageIconName(at("before"), id - 1);
    setPeerageIconName(at("after"), id);
    play({.fanfare = AudioDefine::UI_NEWHERO});
  }
};

void showPeerageAwardWnd() { openWnd<qnPeerageAwardWnd>(); }
void showPeerageUpShowWnd() { openWnd<qnPeerageUpShowWnd>(); }
