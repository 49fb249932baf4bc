// The VIP levels: what each allows, the pack that it sells once, and its gift of every day.
#include "engine/list_view.h"
#include "gamebase/count_text.h"
#include "gamebase/events.h"
#include "gamebase/rich_label.h"
#include "gamebase/tab_row.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/vip_handler.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/vip/msg_vip.h"
#include "gamelogic/vip/offer.h"
#include "gamelogic/vip/vip_page.h"

namespace {
// One level is on show at a time, and curLv_ holds it from one refresh to the next. Changes of tab
// or level end in refresh(), which fills only the part that belongs to the current sub-tab.
class qnVipShop_Vip final : public VipPage {
 public:
  explicit qnVipShop_Vip(Node& layer) : layer_(layer) {
    layer.at<Button>("btnLeft").onTap([this] { onPageChange(-1); });
    layer.at<Button>("btnRight").onTap([this] { onPageChange(1); });
    tabs_.select(Privileges);
  }

  void doSelectTab(int subTab) override { tabs_.select(subTab); }
  void refresh() override {
    layer_.at("privileges").visible = tabs_.current() == Privileges;
    layer_.at("listDaily").visible = tabs_.current() == DailyGifts;
    tabs_.current() == Privileges ? refreshPrivileges() : refreshDailyGifts();
    // Set on both sub-tabs, so that the point on the daily gifts can be seen from the privileges
    // too.
    tabs_.showPoint(DailyGifts, vip().hasDailyAwardNotify());
  }

 private:
  enum SubTab { Privileges = 1, DailyGifts };
  static const mxVipHandler& vip() { return *g_Self->kVipHandler; }

  void onPageChange(int step) {
    // Level 0 counts as well, hence the +1. Adding levels before the remainder keeps the result
    // from going negative: with a top level of 15, one step back from 0 gives (0 - 1 + 16) % 16 =
    // 15.
    const int levels = mxViptequandescTable.MaxVipLevel() + 1;
    curLv_ = (curLv_ + step + levels) % levels;
    refresh();
    layer_.at<ListView>("listPrivileges").scrollToCell(0);
  }

  void refreshPrivileges() {
    layer_.at<Label>("lbLevel").setText("VIP" + numText(curLv_));
    std::vector<std::string> lines;
    // An empty row keeps its place and its number: the rows A, empty, C become "1. A", a blank
    // line and "3. C".
    for (const VipDescRow& row : mxViptequandescTable.getVipLevelDesc(curLv_))
      lines.push_back(row.desc.empty() ? "" : numText(int(lines.size()) + 1) + ". " + row.desc.str());
    layer_.at<ListView>("listPrivileges").fill(std::move(lines), [](Node& cell, const std::string& line) {
      cell.at<RichLabel>("lbLine").setRichString(line);
    });
    const VipLevelPackRow* const pack = mxVipLevelPackTable.getRecord(curLv_);
    // A level may have no record in the table; the card is then hidden and left unfilled.
    layer_.at("pack").visible = pack != nullptr;
    if (pack) showPack(layer_.at("pack"), *pack);
  }

  // The tap keeps a reference to the table's row, so the row has to outlive the button's handler.
  // The level reached is copied as it was at this refresh.
  static void showPack(Node& card, const VipLevelPackRow& pack) {
    const bool isBought = vip().isLevelPackBuy(pack.lvl), isReached = g_Self->getVipLevel() >= pack.lvl;
    card.at<Label>("lbPack").setText(text(10948, pack.lvl));
    card.at<Label>("lbListPrice").setText(foramatCurrency(pack.showDiamond));
    showAwards(card.at("awards"), pack.awardList, {.shine = !isBought});
    card.at("bought").visible = isBought;
    auto& buy = card.at<Button>("btnPack");
    buy.visible = !isBought;
    buy.setGray(!isReached);
    markPrice(buy, diamonds(pack.saleDiamond));
    buy.onTap([&pack, isReached] {
      if (isReached) return GS_Vip_LevelPack_Req(pack.lvl);
      attempt({affordDiamonds(pack.saleDiamond)});
    });
  }

  void refreshDailyGifts() {
    layer_.at<ListView>("listDaily").fill(mxVipLevelPackTable.getHasDailyAwardRecord(), showDailyGift);
  }

  static void showDailyGift(Node& cell, const VipLevelPackRow* pack) {
    const int level = pack->lvl;
    // A level not yet reached counts as not taken, without asking the handler. For a player at
    // VIP3 the gift of level 5 reads 1/1 and has words in place of a button, while a taken gift of
    // level 2 reads 0/1 with a tick.
    const bool isReached = level <= g_Self->getVipLevel(), isTaken = isReached && vip().vipLevelDailyAwardGet(level);
    showOffer(cell, {.name = "VIP" + numText(level),
                     .awards = pack->dailyAward,
                     .limit = oncePer(11577, isTaken),
                     .button = !isReached ? OfferButton{OfferButton::Kind::Later, text(10612, level)}
                               : isTaken  ? claimedButton()
                                          : claimButton([level] { GS_Vip_DailyAward_Req(level); })});
  }

  // This has to stay declared before tabs_, whose initialiser looks up its node in it.
  Node& layer_;
  int curLv_ = vip().getLevelPackFirstInVip();
  TabRow tabs_{layer_.at("subTabs"), [this](int) { refresh(); }};
  // A pack that is bought makes way for the next.
  const EventToken bought_ = g_GameEventMgr.registerEvent(Event_Vip_LevelPack_Ack, [this] { onPageChange(1); });
};
}  // namespace

std::unique_ptr<VipPage> createVipShop_Vip(Node& layer) { return std::make_unique<qnVipShop_Vip>(layer); }
