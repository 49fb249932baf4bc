/*
 * Shows the awards of up to ten sweeps by first filling every row while it is transparent and then
 * running one sequence that uncovers them in order. While it runs, the controls are locked; its
 * last step unlocks them. The Mode handed to reveal stays in mode_ and supplies the prices, the
 * title and the call for sweeping again, so a derived window only has to call reveal with new
 * results.
 */
#include "gamelogic/campaign/sweep_wnd.h"

#include "engine/stage.h"
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamebase/text.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/parts.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"

namespace {
constexpr size_t kRows = 10, kIcons = 10, kRowsInView = 4, kIconsInView = 6;
constexpr float kStep = 0.05f, kRowPitch = 162;

void fillRow(Node& row, const std::string& title, const std::vector<Award>& awards, int doubledAs) {
  row.at<Label>("lbTitle").setText(title);
  auto& icons = row.at<ScrollView>("awards");
  fillSlots(icons.content(), awards, [doubledAs](Node& icon, const Award& award) {
    qnItem(icon.at("item")).refreshAward(award);
    icon.at("double").visible = doubledAs != 0 && isDoubled(award, doubledAs);
  });
  // Six icons fit into the view; from the seventh on the row can be dragged.
  icons.draggable = awards.size() > kIconsInView;
  icons.scrollToStart();
}

// Hides the node at once and shows it after the delay, swelling and settling within one kStep.
// Stopping the old actions keeps an earlier pop from meddling with this one.
void pop(Node& node, float after, float swell) {
  node.opacity = 0;
  node.stopActions();
  node.run(sequence({delay(after), fadeTo(0, 1), scaleTo(kStep / 2, swell), scaleTo(kStep / 2, 1)}));
}
}  // namespace

qnSweepWnd::qnSweepWnd(std::string winName, const WndTraits& own) : mxBaseWnd(std::move(winName), own) {
  closeOutside(at("panel"));
  button("btnOnce", [this] { sweep(1); });
  button("btnTen", [this] { sweep(mode_.batch); });
  // The owned stamina stands beside the prices, so it is written anew when data changes while the
  // window is shown.
  whileShown({Event_Update_Data}, [this] { showCosts(); });
}

void qnSweepWnd::reveal(const std::vector<std::vector<Award>>& sweeps, Mode mode) {
  // Must come before showCosts, which reads the batch size and the vigor from mode_.
  mode_ = std::move(mode);
  at<Button>("btnTen").setTitle(mode_.batchTitle);
  showCosts();
  setRevealing(true);
  // Room for one to four rows: no sweeps still give 162, two give 324, ten give 648 and scroll.
  list_.place().height = kRowPitch * float(std::clamp<size_t>(sweeps.size(), 1, kRowsInView));
  list_.place().changed();
  list_.scrollToStart();

  std::vector<Ref<Action>> steps;
  for (size_t i = 0; i < kRows; ++i) {
    Node& row = at("sweep" + numText(int(i) + 1));
    row.visible = i < sweeps.size();
    if (!row.visible) continue;
    row.opacity = 0;
    fillRow(row, sweeps.size() == 1 ? text(10143) : text(10144, int(i) + 1), sweeps[i], mode_.doubledAs);
    const size_t icons = std::min(sweeps[i].size(), kIcons);
    if (i > 0) steps.push_back(delay(kStep));
    steps.push_back(call([this, &row, icons] { revealRow(row, icons); }));
    // Waits for the title and each icon: three icons take 0.05 * 4 = 0.2 seconds, then the next
    // row adds its own 0.05.
    steps.push_back(delay(kStep * float(1 + icons)));
  }
  // This runs after reveal has returned, so it keeps isBatch by value and does not look at sweeps
  // again.
  steps.push_back(call([this, isBatch = sweeps.size() > 1] {
    setRevealing(false);
    if (isBatch) stage().announce(Arrival::Told);  // a single one is told at once: who touches on means it
  }));
  // Steps left from an earlier reveal would uncover rows of this one too soon.
  stopActions();
  run(sequence(std::move(steps)));
}

void qnSweepWnd::revealRow(Node& row, size_t icons) {
  row.opacity = 1;
  list_.scrollTo(row, kStep);
  pop(row.at("lbTitle"), 0, 1.2f);
  // Each icon is hidden by pop until its turn, so making the row opaque does not give them away.
  for (size_t icon = 1; icon <= icons; ++icon) pop(row.at("award" + numText(int(icon))), kStep * float(icon), 1.38f);
}
// The buttons keep their room, so that the popup does not jump.
void qnSweepWnd::setRevealing(bool revealing) {
  list_.draggable = list_.bounces = at("btnClose").visible = !revealing;
  for (const char* control : {"btnOnce", "btnTen", "priceOnce", "priceTen"}) at(control).touchable = !revealing;
  at("buttons").opacity = revealing ? 0 : 1;
}
void qnSweepWnd::showCosts() {
  const auto owned = g_Self->kDataChange->getResourceByType(EResourceType::Money, EMoneyType::Tili);
  for (const auto& [price, times] : {std::pair("priceOnce", 1), {"priceTen", mode_.batch}}) {
    showPrice(at(price), cost(times));
    at(price).at<Label>("needed").setText("/" + foramatCurrency(owned));
  }
}

void qnSweepWnd::sweep(int times) {
  attempt({afford({cost(times)})}, [&] { mode_.sweep(times); });
}
