// The wheel for VIPs: a light runs round fourteen prizes and stops on each that was won. The player gets them when it
// has come to rest, or as soon as anything cuts the show short.
#include "engine/lists.h"
#include "engine/progress_bar.h"
#include "engine/stage.h"
#include "gamebase/audio_system.h"
#include "gamebase/count_text.h"
#include "gamebase/language.h"
#include "gamebase/text.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/goods/batch_goods.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/common/target_track.h"
#include "gamelogic/events/event_wnd.h"
#include "gamelogic/events/msg_operate.h"
#include "gamelogic/festivals/light_run.h"
#include "gamelogic/festivals/screens.h"

namespace {
// Plays the VIP wheel and shows its prizes in a second window. Both windows send draws through
// drawAtWheel and read the same held answer from the player's operate handler. When the answer
// arrives, toTurn builds the light's way as one long sequence, handOver shows any heroes, and
// finish settles the answer and opens the award window. While isTurning_ is set, fill changes
// nothing, so stopTurning has to come before a redraw.
HeldAnswer& wheelAnswer() { return g_Self->kOperateHandler->vipHeroAckData; }
std::vector<Award> wheelAwards() { return fromJson<std::vector<Award>>(at(wheelAnswer().record(), "AwardList")); }
long long wheelTickets() { return g_Self->kMoneyHandler->count(EMoneyType::LimitVipHero); }
// Any number of draws other than 1 has the price of ten.
int wheelCost(const LimitVipHero& event, int draws) {
  return draws == 1 ? event.BaseData.OnceCost : event.BaseData.TenCost;
}

void showWheelCosts(Node& wnd, const LimitVipHero& event) {
  markPrice(wnd.at<Label>("drawOne/lbCost"), coins(EMoneyType::LimitVipHero, wheelCost(event, 1)));
  markPrice(wnd.at<Label>("drawTen/lbCost"), coins(EMoneyType::LimitVipHero, wheelCost(event, 10)));
}

// Tickets that he lacks are offered for diamonds.
bool drawAtWheel(const LimitVipHero& event, int draws) {
  // With a cost of 100 and 70 tickets, 30 are lacking: the shop window offers 30 and no draw is
  // sent. Zero or less lets the draw go.
  const auto lacking = int(wheelCost(event, draws) - wheelTickets());
  return attempt({need(lacking <= 0, [lacking] { showItemBatchWnd(EBatchType::E_LimitVipHero, lacking); })},
                 [&] { GS_Operate_LimitVipHeroDraw_Req(event.BaseInfo.UUID, draws); });
}
}  // namespace

class qnVipHeroWnd : public Wnd<qnVipHeroWnd, EventWnd<LimitVipHero>> {
 public:
  static constexpr WndTraits traits{.layout = "viphero", .full = true};

  qnVipHeroWnd() {
    button("drawOne/btnDraw", [this] { onTouch(1); });
    button("drawTen/btnDraw", [this] { onTouch(10); });
    button("btnClose", [this] { onBackspace(); });
    registerEvent(Event_VipHero_Ack, [this] { toTurn(); });
    // If a box is claimed while the light runs, the show ends and the prizes are shown; otherwise
    // the page is just drawn anew.
    whileShown({Event_VipHeroBox_Ack}, [this] { isTurning_ ? finish() : redraw(); });
  }

  void onBackspace() override {
    // Read before hide, because onHide clears the flag. Without it the prizes of a show cut short
    // would not be shown.
    const bool wasTurning = isTurning_;
    hide();
    if (wasTurning) showVipHeroAwardWnd(uuid());
  }

 private:
  static constexpr int kCells = 14;
  static constexpr std::string_view kTurnSound = "audio/sound/dw_ui_wawajikaishi.mp3";
  Node& cell(int number) { return at("cell" + numText(number)); }

  void onHide() override { stopTurning(); }

  // Prizes are laid out by their place in the list. Cells beyond its end show no award.
  void fill(const LimitVipHero& event) override {
    if (isTurning_) return;
    for (int number = 1; number <= kCells; ++number) {
      const VipHeroPrize* const prize =
          number <= std::ssize(event.RandList) ? &event.RandList[size_t(number) - 1] : nullptr;
      cell(number).at("award").visible = prize != nullptr;
      cell(number).at("rare").visible = prize && prize->Rare == 1;
      if (prize) qnItem(cell(number).at("award")).refreshAward(prize->AwardDetail);
    }
    qnItem(cell(1).at("award")).showShine();
    showWheelCosts(*this, event);
    refreshDetail(event);
  }

  void refreshDetail(const LimitVipHero& event) {
    const VipHeroData& data = event.BaseData;
    at<Label>("lbLucky").setText(text(11762) + numText(data.Lucky));
    at<Label>("lbLuckyOf").setText(outOf(data.Lucky, data.MaxLucky));
    // A lucky value of 30 out of 120 fills 25 percent; a maximum of 0 gives an empty bar instead
    // of a division by zero.
    at<ProgressBar>("barLucky")
        .setPercentage(data.MaxLucky > 0 ? 100.f * float(data.Lucky) / float(data.MaxLucky) : 0, 0.1f);
    at<Label>("lbDraws").setText(text(11760, data.Count));

    std::vector<TrackTarget> boxes;
    for (const TargetEntry& box : event.TargetList)
      boxes.push_back({int(box.Target), box.AwardList, box.State == ECommonState::END});
    // The track reports the number of draws a box needs, while the request wants its Index, so the
    // box is looked up again. The copied list is the one the track was built from, which is why a
    // match is expected.
    showTrack(at("track"), data.Count, boxes, [this, targets = event.TargetList](int need) {
      const auto box = findIn(targets, need, [](const TargetEntry& one) { return int(one.Target); });
      if (stillRuns()) GS_Operate_LimitVipHeroAward_Req(uuid(), box->Index);
    });
  }

  // The VIP level is checked before the tickets, so a player below it is not offered any to buy.
  void onTouch(int draws) {
    if (!stillRuns()) return;
    const int least = event()->BaseData.LimitVip;
    if (attempt({need(g_Self->getVipLevel() >= least, text(11761, least))})) drawAtWheel(*event(), draws);
  }

  // ---- The show
  static int getIndexByAward(const LimitVipHero& event, const Award& award) {
    const auto prize = findIn(event.RandList, award, &VipHeroPrize::AwardDetail);
    return prize && prize->Index >= 1 && prize->Index <= kCells ? prize->Index : 1;
  }

  void toTurn() {
    const std::vector<Award> awards = wheelAwards();
    // Without a visible wheel or any award there is nothing to play, and the answer goes straight
    // to finish. Below this line stops has at least one entry.
    if (!isShow() || !event() || awards.empty()) return finish();
    wheel_.stopActions();
    // Set before the tickets are spent, so a redraw from here on leaves the wheel as it is.
    isTurning_ = true;
    at("drawButtons").visible = false;
    for (const auto& slot : won_.children()) slot->visible = false;
    spendTickets(wheelCost(*event(), g_Self->kOperateHandler->vipHeroCount));
    g_Audio.playSound(kTurnSound);

    std::vector<int> stops;
    // One stop for each award in the same order, so that one index serves both lists below.
    for (const Award& award : awards) stops.push_back(getIndexByAward(*event(), award));
    std::vector<Ref<Action>> steps;
    // lightRuns gives one run for each stop. A single prize on 5, starting from 1, passes 14 + 14
    // + 5 = 33 cells, about one second, and rests 0.3 seconds.
    for (size_t i = 0; const std::vector<int>& run : lightRuns(std::exchange(preAngle_, stops.back()), kCells, stops)) {
      for (const int number : run) steps.insert(steps.end(), {call([this, number] { pass(number); }), delay(0.03f)});
      if (awards.size() > 1) steps.push_back(call([this, i, award = awards[i]] { showWon(i, award); }));
      // The index moves on here, after showWon has taken its copy of it.
      steps.insert(steps.end(), {call([this, number = stops[i++]] { stopAt(number); }), delay(0.3f)});
    }
    steps.push_back(call([this] { handOver(); }));
    wheel_.run(sequence(std::move(steps)));
  }

  // Takes the price off the shown tickets at once, not below zero: 5 tickets less 10 leave 0. The
  // event tells other displays of money.
  static void spendTickets(int cost) {
    g_Self->kMoneyHandler->moneyUpdate(
        {{.Id = EMoneyType::LimitVipHero, .Count = std::max(wheelTickets() - cost, 0LL)}});
    g_GameEventMgr.sendEvent(Event_Update_Money);
  }

  // The light may come back to a cell that is still fading, and stopAt follows pass on the same
  // one, so the old action is stopped and the light starts at full.
  void flashLight(int number, Ref<Action> action) {
    Node& light = cell(number).at("light");
    light.stopActions();
    light.opacity = 1;
    light.run(std::move(action));
  }
  // A light lasts 0.12 seconds and the next cell follows after 0.03, so about four cells shine at
  // a time, as a tail.
  void pass(int number) { flashLight(number, sequence({delay(0.03f), fadeTo(0.09f, 0)})); }
  // Three blinks of 0.1 seconds fill the pause that toTurn leaves after a stop.
  void stopAt(int number) {
    g_Audio.playSound(kTurnSound);
    flashLight(number, sequence({repeat(3, sequence({fadeTo(0.05f, 0.4f), fadeTo(0.05f, 1)})), fadeTo(0.05f, 0)}));
  }

  // The won prizes take the place of the details during the show. A prize beyond the last slot is
  // left out here and still appears in the award window.
  void showWon(size_t place, const Award& award) {
    at("detail").visible = false;
    won_.visible = true;
    if (place >= won_.children().size()) return;
    Node& slot = *won_.children()[place];
    slot.visible = true;
    qnItem(slot).refreshAward(award);
  }

  // Heroes get their own window first, and the wheel counts as turning until that is done. The
  // callback looks the wheel up afresh instead of keeping `this`, and does nothing if the show has
  // already ended.
  void handOver() {
    const std::vector<Award> heroes = mxDataChange::sortAwards(wheelAwards()).heroes;
    if (heroes.empty()) return finish();
    showBarGetHeroCardWnd(heroes, [] {
      if (auto* const wnd = findWnd<qnVipHeroWnd>(); wnd && wnd->isTurning_) wnd->finish();
    });
  }

  // Brings back the page as it was before the show and settles the answer. It also runs on closing
  // when nothing turns.
  void stopTurning() {
    wheel_.stopActions();
    isTurning_ = won_.visible = false;
    at("detail").visible = at("drawButtons").visible = true;
    wheelAnswer().settle(false);
  }

  // The award window reads its prizes from the answer's record, which can still be read after
  // settling.
  void finish() {
    stopTurning();
    redraw();
    showVipHeroAwardWnd(uuid());
    stage().announce(Arrival::Told);
  }

  int preAngle_ = 1;
  bool isTurning_ = false;
  // Carries the sequence of the whole show; stopping it drops the steps to come, while the lights
  // of the cells fade on their own.
  Node& wheel_ = at("wheel");
  Node& won_ = at("won");
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold, EMoneyType::LimitVipHero}};
};

// Shows the prizes of the last draw and offers another. It looks the event up by id each time, so
// the prizes can be shown even when the event is gone; just the draw buttons are hidden then.
class qnVipHeroAwardWnd : public Wnd<qnVipHeroAwardWnd> {
 public:
  static constexpr WndTraits traits{.layout = "viphero_award", .keep = ERetainLevel::Lv2, .popIn = true};

  qnVipHeroAwardWnd() {
    button("drawOne/btnDraw", [this] { onBuy(1); });
    button("drawTen/btnDraw", [this] { onBuy(10); });
  }

  void refresh(const std::string& uuid) {
    uuid_ = uuid;
    at("drawButtons").visible = event() != nullptr;
    if (event()) showWheelCosts(*this, *event());
    std::vector<Award> left = g_Self->kDataChange->received(wheelAwards());
    const bool isOne = left.size() == 1;
    at("single").visible = isOne;
    at("awards").visible = !isOne;
    // Each row takes from the front as many awards as it has places: with rows of five, ten awards
    // split into 1 to 5 and 6 to 10. The smaller of both sizes keeps the erase within the list on
    // the last row.
    for (const auto& row : at(isOne ? "single" : "awards").children()) {
      showAwards(*row, left, {.name = true, .shine = true});
      left.erase(left.begin(), left.begin() + std::min(std::ssize(left), std::ssize(row->children())));
    }
    g_Audio.playSound(AudioDefine::UI_ITEM_GET);
  }

 private:
  const LimitVipHero* event() const { return findEvent(&OperateInfo::LimitVipHeroList, uuid_); }

  void onBuy(int draws) {
    // The event is checked before it is used, and the window stays open unless drawAtWheel reports
    // success.
    if (attempt({need(event() != nullptr, 10454)}) && drawAtWheel(*event(), draws)) hide();
  }

  std::string uuid_;
};

void showOperateVipHeroWnd(const std::string& uuid) {
  openWnd<qnVipHeroWnd>(&OperateInfo::LimitVipHeroList, EOperateType::LimitVipHero, uuid);
}
void showVipHeroAwardWnd(const std::string& uuid) { openWnd<qnVipHeroAwardWnd>(uuid); }
