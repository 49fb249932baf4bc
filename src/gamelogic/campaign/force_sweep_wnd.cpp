// What sweeps have brought, a row for each, uncovered one after the other.
#include "engine/scroll_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamebase/text.h"
#include "gamecore/feature/force_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/parts.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"

namespace {
constexpr size_t kRows = 10, kIcons = 10, kRowsInView = 4, kIconsInView = 6;
constexpr float kStep = 0.05f, kRowPitch = 162;

void fillRow(Node& row, const std::string& title, const std::vector<Award>& awards) {
  row.at<Label>("lbTitle").setText(title);
  auto& icons = row.at<ScrollView>("awards");
  fillSlots(icons.content(), awards, [](Node& icon, const Award& award) {
    qnItem(icon.at("item")).refreshAward(award, {.name = false});
    icon.at("double").visible = isDoubled(award, EFuncType::Force);
  });
  icons.draggable = awards.size() > kIconsInView;
  icons.scrollToStart();
}

void pop(Node& node, float after, float swell) {
  node.opacity = 0;
  node.stopActions();
  node.run(sequence({delay(after), fadeTo(0, 1), scaleTo(kStep / 2, swell), scaleTo(kStep / 2, 1)}));
}
}  // namespace

class qnForceSweepWnd : public Wnd<qnForceSweepWnd> {
 public:
  static constexpr WndTraits traits{.layout = "force_sweep", .keep = ERetainLevel::Lv2};

  qnForceSweepWnd() {
    closeOutside(at("panel"));
    button("btnOnce", [this] { sweep(1); });
    button("btnTen", [this] { sweep(10); });
    registerEvent(Event_Update_Data, [this] { showCosts(); });
  }

  void refresh(const std::vector<std::vector<Award>>& sweeps) {
    levelId_ = g_Self->kForceHandler->curSaoDangLevelId;
    showCosts();
    setRevealing(true);
    list_.place().height = kRowPitch * float(std::clamp<size_t>(sweeps.size(), 1, kRowsInView));
    list_.place().changed();
    list_.scrollToStart();

    std::vector<Ref<Action>> steps;
    for (size_t i = 0; i < kRows; ++i) {
      Node& row = at("sweep" + numText(int(i) + 1));
      row.visible = i < sweeps.size();
      if (!row.visible) continue;
      row.opacity = 0;
      fillRow(row, sweeps.size() == 1 ? text(10143) : text(10144, int(i) + 1), sweeps[i]);
      const size_t icons = std::min(sweeps[i].size(), kIcons);
      if (i > 0) steps.push_back(delay(kStep));
      steps.push_back(call([this, &row, icons] { reveal(row, icons); }));
      steps.push_back(delay(kStep * float(1 + icons)));
    }
    steps.push_back(call([this] { setRevealing(false); }));
    stopActions();
    run(sequence(std::move(steps)));
  }

 private:
  void onHide() override {
    if (g_Self) g_Self->kForceHandler->fromGetWay = false;
  }

  void reveal(Node& row, size_t icons) {
    row.opacity = 1;
    list_.scrollTo(row, kStep);
    pop(row.at("lbTitle"), 0, 1.2f);
    for (size_t icon = 1; icon <= icons; ++icon) pop(row.at("award" + numText(int(icon))), kStep * float(icon), 1.38f);
  }
  // The buttons keep their room, so that the popup does not jump.
  void setRevealing(bool revealing) {
    list_.draggable = list_.bounces = at("btnClose").visible = !revealing;
    for (const char* control : {"btnOnce", "btnTen", "priceOnce", "priceTen"}) at(control).touchable = !revealing;
    at("buttons").opacity = revealing ? 0 : 1;
  }
  void showCosts() {
    const auto owned = g_Self->kDataChange->getResourceByType(EResourceType::Money, EMoneyType::Tili);
    for (const auto& [price, times] : {std::pair("priceOnce", 1), {"priceTen", 10}}) {
      showPrice(at(price), staminaFor(times));
      at(price).at<Label>("needed").setText("/" + foramatCurrency(owned));
    }
  }
  void sweep(int times) { sweepStage(levelId_, times, g_Self->kForceHandler->fromGetWay); }

  ScrollView& list_ = at<ScrollView>("sweeps");
  int levelId_ = 0;
};

void mxMainScene::showLevelSweepWnd(const std::vector<std::vector<Award>>& sweeps) { openWnd<qnForceSweepWnd>(sweeps); }
