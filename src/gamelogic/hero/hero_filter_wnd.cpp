// Narrows a list of heroes. The list hears of it only when the player confirms.
#include "gamebase/base_wnd.h"
#include "gamecore/hero/hero_filter.h"
#include "gamelogic/hero/screens.h"

namespace {
// Each row ties a group of boxes to one set of the filter through a member pointer, so tick() and
// ticked() can run the same loop. The row "country" with count 4 covers country1 to country4 and
// fills HeroFilter::countries. A new group needs a row here and its boxes in the layout.
constexpr struct {
  const char* name;  // of its ticks, which are numbered as the values are
  int count;
  std::set<int> HeroFilter::*chosen;
} kGroups[] = {{"country", 4, &HeroFilter::countries},
               {"rarity", 3, &HeroFilter::rarities},
               {"arms", 5, &HeroFilter::arms},
               {"type", 3, &HeroFilter::types},
               {"other", 1, &HeroFilter::others}};
}  // namespace

class qnHeroFilterWnd : public Wnd<qnHeroFilterWnd> {
 public:
  static constexpr WndTraits traits{.layout = "hero_filter", .keep = ERetainLevel::Lv2, .popIn = true};

  qnHeroFilterWnd() {
    button("btnReset", [this] { tick({}); });
    button("btnSure", [this] {
      confirmed_(ticked());
      hide();
    });
  }

  void refresh(const HeroFilter& filter, std::function<void(const HeroFilter&)> confirmed, bool hideOther) {
    confirmed_ = std::move(confirmed);
    // Only the layer is hidden. Its box is still set from `filter` and still read by ticked(), so
    // a value already chosen there comes back unchanged.
    at("layerOther").visible = !hideOther;
    tick(filter);
  }

 private:
  CheckBox& box(const char* group, int value) { return at<CheckBox>(group + numText(value)); }

  void tick(const HeroFilter& filter) {
    // Sets every box on or off, so no tick of an earlier opening remains.
    for (const auto& [name, count, chosen] : kGroups)
      for (int value = 1; value <= count; ++value) box(name, value).set((filter.*chosen).contains(value));
  }

  HeroFilter ticked() {
    HeroFilter filter;
    for (const auto& [name, count, chosen] : kGroups)
      for (int value = 1; value <= count; ++value)
        if (box(name, value).isOn()) (filter.*chosen).insert(value);
    return filter;
  }

  std::function<void(const HeroFilter&)> confirmed_;
};

void showHeroFilterWnd(const HeroFilter& filter, std::function<void(const HeroFilter&)> confirmed, bool hideOther) {
  openWnd<qnHeroFilterWnd>(filter, std::move(confirmed), hideOther);
}
