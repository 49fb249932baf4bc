// The home city: every house is a feature. What shows when, and where it leads: city_entries.cpp.
#include "engine/button.h"
#include "engine/random.h"
#include "gamebase/game_state_machine.h"
#include "gamebase/layout.h"
#include "gamebase/time_text.h"
#include "gamebase/ui_effect.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/trade/vip_handler.h"
#include "gamelogic/login/msg_login.h"
#include "gamelogic/main/city_entries.h"
#include "gamelogic/main/city_heroes.h"
#include "gamelogic/main/main_page.h"
#include "gamelogic/main/peerage_bar.h"
#include "gamelogic/shop/pay.h"

// Looks up the nodes of each table row once, then polls the table at every turn to the page and
// once a second after that. Handlers for taps are set only in the constructor.
class qnCityWnd : public MainPage {
 public:
  qnCityWnd() {
    // Comes before hangSkies, which settles the layout and so needs the final margins.
    reachSides();
    for (const char* part : {"sky", "sky1", "sky2", "sky3", "land"}) land_.emplace_back(&layout_.at(part));
    for (const CityEntry& entry : cityEntries()) {
      Node& place = layout_.at(entry.name);
      places_.push_back({entry, place, place.at("new"), place.at("point")});
      Button& button = place.at<Button>("button");
      // Capturing by reference is sound here: entry refers to a row of the static table, and
      // button to a node of the layout.
      if (entry.press) button.onTap([&entry, &button] { entry.press(button); });
      if (entry.lock)
        layout_.at<Button>(entry.name + std::string("Locked")).onTap([&entry] {
          // Called for its tip alone; the result does not matter.
          mxFunHelper.isLockAndTip(entry.lock);
        });
    }
    layout_.at<Button>("btnList/button").onTap([this] { onList(); });
    layout_.at<Button>("btnUp").onTap([this] { setLeftOpen(false); });
    layout_.at<Button>("btnDown").onTap([this] { setLeftOpen(true); });
    hangSkies();
  }

  void refresh(int) override {
    endNoviceTags();
    const int sky = commonRandom().range(1, kSkies);
    // Also hides the skies that hangSkies had to leave visible.
    for (int variant = 1; variant <= kSkies; ++variant) layout_.at("sky" + numText(variant)).visible = variant == sky;
    peerage_.refreshPeerage();
    refreshEntries();
    refreshCityHero();
    slideIn(layout_.at("leftSlide"), -100);
    slideIn(layout_.at("rightSlide"), 100);
  }
  void onFrameUpdate(float) override {
    // The countdowns and marks need no more than this, while the heroes move with every frame.
    if (g_GameStateMachine->isOneSecondPassed()) refreshEntries();
    heroes_.update();
  }
  bool closeList() override {
    const bool wasOpen = list_.visible;
    // onList toggles, so calling it on a closed list would open it.
    if (wasOpen) onList();
    return wasOpen;
  }
  void drawAttention() override { peerage_.shake(); }
  void refreshCityHero() override { heroes_.refreshCityHero(); }

 private:
  // Where the city is drawn smaller, its landscape still reaches the edges, and so do the entries at the sides, below
  // the player's board, which has kept its size.
  void reachSides() {
    // How much larger the layout's own units must count to fill the same screen. Drawn at 0.8 of
    // the usual scale, zoom is 1.25: each side gains a quarter of middle, and the side columns
    // start 0.25 * 200 = 50 lower.
    const float zoom = g_Layout.SCALE_X / layout_.scale.x;
    constexpr float middle = mxLayout::DESIGN_WIDTH / 2, board = 200;
    aside_ = (zoom - 1) * middle;
    for (const char* part : {"sky", "town", "leftSlide", "rightSlide"}) {
      Place& place = layout_.at(part).place();
      place.left = place.right = -aside_;
      place.top = place.bottom = 0;
    }
    // Has to follow the loop, which sets the top of these two to 0.
    for (const char* side : {"leftSlide", "rightSlide"}) layout_.at(side).place().top = (zoom - 1) * board;
    Node& notice = layout_.at("btnNotice");
    // Moves the notice away from the middle by as much as the drawing pulls it in: 100 beside the
    // middle becomes 125, which at 0.8 is 100 again. The layout must give it both middleX and
    // middleY.
    notice.place().middleX = middle + (*notice.place().middleX - middle) * zoom;
    notice.place().middleY = *notice.place().middleY * zoom;
  }

  // What hangs there sways about its place, and has one only when it has settled; what is hidden does not.
  void hangSkies() {
    for (int variant = 1; variant <= kSkies; ++variant) layout_.at("sky" + numText(variant)).visible = true;
    layout_.settle();
    for (int variant = 1; variant <= kSkies; ++variant)
      for (float way = 6; const auto& hung : layout_.at("sky" + numText(variant)).children())
        mxUIEffect::createRowMoveAction(*hung, way += 3, 4);
  }

  static constexpr int kSkies = 3;
  struct EntryPlace {
    const CityEntry& entry;
    Node &node, &newTag, &point;
  };

  // The newcomers' offers are no news once they are over.
  static void endNoviceTags() {
    // Day 8 still leaves the first tag as it is and day 9 ends it; for the second these are days
    // 15 and 16.
    const int day = g_Self->kActivityHandler->getCreateDay();
    if (day > 8) g_Self->kNewTagHandler->setStateValue(ENewTagType::NoviceTask7, NEWTAG_STATE_OPENED);
    if (day > 15) g_Self->kNewTagHandler->setStateValue(ENewTagType::NoviceTask14, NEWTAG_STATE_OPENED);
  }

  // Both columns span the whole width with the same margin, so one home serves both. The position
  // is that of the anchor: with size 200, anchor 0.5, aside_ 50 and from -100 it runs from -50 to
  // 50. An earlier slide is stopped first, or two would set the same x.
  void slideIn(Node& side, float from) const {
    side.stopActions();
    side.run(tween(0.2f, [from, home = -aside_](Node& node, float t) {
      node.position.x = home + node.size.w * node.anchor.x + from * (1 - t);
    }));
  }

  void refreshEntries() {
    for (const auto& [entry, node, newTag, point] : places_) {
      node.visible = entry.isShown();
      // The other functions of a row may count on isShown having been true, so a hidden entry must
      // not reach them.
      if (!node.visible) continue;
      newTag.visible = entry.isNew && entry.isNew();
      point.visible = !newTag.visible && entry.isRed && entry.isRed();
      if (entry.timeLeft) showNote(node, TimeMainBtn(entry.timeLeft()));
    }
    layout_.at("right").visible = knowsHisWay();
    // These two come after the loop because they read what it has set: the points of btnVip,
    // btnBag and btnMiji, and whether btnWarning shows.
    refreshLeftUp();
    refreshRefund();
  }

  static void showNote(Node& entry, const std::string& note) {
    entry.at("note").visible = !note.empty();
    entry.at<Label>("lbNote").setText(note);
  }

  void refreshLeftUp() {
    constexpr const char* offers[] = {"image/qn_main/main_l_vip1.png", "image/qn_main/main_l_vip2.png",
                                      "image/qn_main/main_l_vip3.png", "image/qn_main/main_l_vip.png"};
    Node& left = layout_.at("left");
    left.visible = g_Self->getLevel() >= 5;
    // Novice is 0 and None is 3, so the pictures and the text numbers must stand in the order of
    // CityOffer.
    const int offer = int(cityOffer());
    left.at<Sprite>("btnVip/icon").swapPicture(offers[offer]);
    left.at<Label>("btnVip/lbName").setText(text(std::array{11903, 11904, 11905, 11906}[size_t(offer)]));
    // With no next function the old note stays, but the button is hidden then.
    if (const FunctionRow* next = mxFunctionUnlockTable.getNextFunction())
      showNote(left.at("btnNewFunc"), text(10014, next->unlockVal));
    // The folded column's button stands in for the points of the entries it hides.
    left.at("btnDown/point").visible =
        left.at("btnVip/point").visible || left.at("btnBag/point").visible || left.at("btnMiji/point").visible;
  }

  // Who has not repaid in time what a store took back is sent out; not while he does.
  void refreshRefund() {
    const Part<ChargebackInfo>& debt = g_GameData->VipShopInfo->ChargebackInfo;
    const bool isDanger = debt->State == EChargebackState::Danger;
    if (Node& warning = layout_.at("btnWarning"); warning.visible)
      warning.at<Sprite>("icon").swapPicture(isDanger ? "image/qn_main/main_warning2.png"
                                                      : "image/qn_main/main_warning1.png");
    // Asked every second whether or not the warning shows, so a purchase under way only puts the
    // logout off until it ends.
    if (isDanger && debt->ExpireTm < serverTime() && !isBuying()) GL_Game_LoginOut_Req();
  }

  void setLeftOpen(bool isOpen) {
    layout_.at("leftColumn").visible = isOpen;
    layout_.at("btnDown").visible = !isOpen;
  }

  void onList() {
    list_.visible = !list_.visible;
    layout_.at("peeragePlace").visible = !list_.visible;
    layout_.at<Sprite>("btnList/icon").swapPicture(list_.visible ? "kit/mark/minus" : "kit/mark/plus");
    peerage_.refreshPeerage();
  }

  // Must stay the first of these members: list_, peerage_ and heroes_ are built from it, and
  // members are built in the order of declaration.
  Node& layout_ = addLandscape("city");
  Node& list_ = layout_.at("list");
  std::vector<EntryPlace> places_;
  float aside_ = 0;  // how far it goes on at each side
  PeerageBar peerage_{layout_.at("peerage")};
  CityHeroes heroes_{layout_};
};

Ref<MainPage> createCityWnd() { return make<qnCityWnd>(); }
