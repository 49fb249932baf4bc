// Which inscriptions a list is to show or to choose. The ticks belong to the popup: they stay, whoever opens it next.
#include "gamebase/base_wnd.h"
#include "gamebase/color.h"
#include "gamebase/count_text.h"
#include "gamecore/equip/mowen_tables.h"
#include "gamelogic/inscriptions/parts.h"
#include "gamelogic/inscriptions/screens.h"

// The ticks live only in the check boxes of the layout. refresh() swaps the callback and leaves
// the boxes alone, and the callback gets lists read at the moment of confirming. A subclass
// dresses the choices under "kinds" in its constructor; the qualities are the same for both.
class MowenTicksWnd : public mxBaseWnd {
 public:
  static constexpr WndTraits traits{.layout = "mowen_filter", .keep = ERetainLevel::Lv2};

  void refresh(OnMowenTicks confirmed) { confirmed_ = std::move(confirmed); }

 protected:
  MowenTicksWnd(std::string winName, const WndTraits& own) : mxBaseWnd(std::move(winName), own) {
    closeOutside(at("panel"));
    // Numbers 1, 2 and 3 become Purple, Purple + 1 and Purple + 2. btnSure counts the group from
    // Purple as well, so the two must change together.
    for (int number = 1; number <= 3; ++number) {
      const int quality = EQuality::Purple + number - 1;
      offer(at("quality" + numText(number)), "kit/slot_" + numText(quality), getItemColorDesc(quality));
    }
    button("btnReset", [this] {
      for (const char* group : {"kinds", "qualities"})
        for (const auto& choice : at(group).children()) static_cast<CheckBox&>(*choice).set(false);
    });
    button("btnSure", [this] {
      hide();
      confirmed_({ticked("kinds", 1), ticked("qualities", EQuality::Purple)});
    });
  }

  static void offer(Node& choice, std::string_view picture, std::string title) {
    choice.visible = true;
    choice.at<Sprite>("sign").swapPicture(picture);
    choice.at<Label>("lbChoice").setText(std::move(title));
  }

 private:
  // A choice's value comes from its position, not its name: the first child stands for value and
  // each later one for one more, ticked or not. With qualities counted from Purple, ticks on the
  // first and third children give Purple and Purple + 2. Removing or reordering children therefore
  // changes what a tick means.
  std::vector<int> ticked(std::string_view group, int value) {
    std::vector<int> values;
    for (const auto& choice : at(group).children()) {
      if (static_cast<CheckBox&>(*choice).isOn()) values.push_back(value);
      ++value;
    }
    return values;
  }

  OnMowenTicks confirmed_;
};

class qnMowenFilterWnd : public Wnd<qnMowenFilterWnd, MowenTicksWnd> {
 public:
  qnMowenFilterWnd() {
    // Boxes are found by suit id but read back by position from 1, so "kind3" has to be the third
    // child.
    for (const MowenSuitRow& suit : mxMowenSuitTable.records)
      offer(at("kind" + numText(suit.id)), suit.icon_big, suit.name);
  }
};

class qnMowenSuitFilterWnd : public Wnd<qnMowenSuitFilterWnd, MowenTicksWnd> {
 public:
  qnMowenSuitFilterWnd() {
    at("ofSuits").visible = false;
    at("ofPlaces").visible = true;
    for (int type = EMowenType::Type1; type <= EMowenType::Type6; ++type)
      offer(at("kind" + numText(type)), "kit/forge/place_" + numText(type), changeRoman(type));
  }
};

void showMowenFilterWnd(OnMowenTicks confirmed) { openWnd<qnMowenFilterWnd>(std::move(confirmed)); }
void showMowenSuitFilterWnd(OnMowenTicks confirmed) { openWnd<qnMowenSuitFilterWnd>(std::move(confirmed)); }
