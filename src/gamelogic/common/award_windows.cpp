// What the player has just been given, and what a goal will give.
#include <algorithm>

#include "engine/list_view.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/language.h"
#include "gamebase/slots.h"
#include "gamebase/text.h"
#include "gamebase/ui_effect.h"
#include "gamecore/main_scene.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/screens.h"

namespace {
// Awards stand above whatever opens after them, but for the tip of one of them: for that they step down to the top of
// the ordinary windows.
void makeWayForTips(mxBaseWnd& wnd, Node& row) {
  for (const auto& slot : row.children())
    slot->at<Button>("btnItem").on(ControlEvent::Down, [&wnd] { g_Windows.scene()->addChild(wnd.detach(), 0); });
}
}  // namespace

// Up to five awards float up and fade away; the player goes on meanwhile.
class qnAwardWnd : public Wnd<qnAwardWnd> {
 public:
  static constexpr WndTraits traits{.layout = "awardshow", .modal = false, .back = false};

  qnAwardWnd() {
    for (const auto& slot : awards_.children()) qnItem(*slot).setNeedTip(false);
  }
  void refresh(const std::vector<Award>& awards, float after) {
    stopActions();
    awards_.visible = false;
    opacity = 1;
    position = {};
    run(sequence({delay(after), call([this, awards] { reveal(awards); }), delay(0.9f),
                  parallel({fadeTo(1.5f, 0), moveBy(1.5f, {0, 60})}), call([this] { hide(); })}));
  }

 private:
  void reveal(const std::vector<Award>& awards) {
    showAwards(awards_, awards, {.name = isLanguageZh()});
    awards_.visible = !awards.empty();
    g_Audio.playSound(AudioDefine::UI_AWARD);
  }

  Node& awards_ = at("awards");
};

class qnAwardMuchWnd : public Wnd<qnAwardMuchWnd> {
 public:
  static constexpr WndTraits traits{.layout = "awardmuchshow", .back = false, .popIn = true};

  void refresh(const std::vector<Award>& awards) {
    setZ(ZORDER_TOP);
    // Up to nine make the best picture in threes.
    const size_t inRow = awards.size() <= 6 || awards.size() == 9 ? 3 : 4;
    std::vector<std::vector<Award>> rows;
    for (size_t i = 0; i < awards.size(); ++i) (i % inRow ? rows.back() : rows.emplace_back()).push_back(awards[i]);
    // As high as its rows; of more than four, half a row shows that there are more.
    constexpr float rowHeight = 154;
    list_.place().height = 4 + rowHeight * std::min(4.5f, float(rows.size()));
    list_.place().changed();
    list_.fill(std::move(rows), [this](Node& cell, const std::vector<Award>& row) {
      showAwards(cell, row, {.shine = true});
      makeWayForTips(*this, cell);
    });
    list_.scrollToCell(0);
    g_Audio.playSound(AudioDefine::UI_AWARD);
  }

 private:
  ListView& list_ = at<ListView>("list");
};

// What came out of a box: uncovered one after another, each on a glow of its own.
class qnAwardFoldWnd : public Wnd<qnAwardFoldWnd> {
 public:
  static constexpr WndTraits traits{.layout = "awardfoldshow", .keep = ERetainLevel::Lv2, .back = false};
  // How many stand in each row, by the number of awards from 1.
  static constexpr std::array<size_t, 3> kRows[]{{1},    {2},    {3},       {4},       {2, 3},
                                                 {3, 3}, {3, 4}, {3, 2, 3}, {2, 4, 3}, {3, 4, 3}};

  qnAwardFoldWnd() {
    for (const auto& row : at("rows").children()) makeWayForTips(*this, *row);
  }
  void refresh(std::span<const Award> awards) {
    constexpr float apart = 0.125f;
    setZ(ZORDER_TOP);
    stopActions();
    run(blocking(delay(apart * float(awards.size()))));
    float wait = 0.15f;
    fillSlots(at("rows"), kRows[awards.size() - 1], [&](Node& row, size_t count) {
      row.visible = count > 0;
      fillSlots(row, awards.first(count), [&](Node& slot, const Award& award) {
        qnItem(slot).refreshAward(award);
        slot.stopActions();
        slot.opacity = 0;
        slot.run(sequence({delay(std::exchange(wait, wait + apart)), fadeTo(0.1f, 1)}));
      });
      awards = awards.subspan(count);
    });
    g_Audio.playSound(AudioDefine::UI_AWARD);
  }
};

class qnOnlineAwardWnd : public Wnd<qnOnlineAwardWnd> {
 public:
  static constexpr WndTraits traits{.layout = "online_award", .keep = ERetainLevel::Lv2, .popIn = true};

  void refresh(const std::vector<Award>& awards, const std::string& title) {
    at<Label>("lbTitle").setText(title.empty() ? getStringTable(11057) : title);
    showAwards(at("awards"), awards, {.name = isLanguageZh()});
  }
};

void showAwardWnd(const std::vector<Award>& awards, float after) { openWnd<qnAwardWnd>(awards, after); }
void showAwardMuchWnd(const std::vector<Award>& awards) { openWnd<qnAwardMuchWnd>(awards); }
void showAwardFoldWnd(const std::vector<Award>& awards) {
  if (awards.empty()) return showAwardWnd(awards);
  if (awards.size() > std::size(qnAwardFoldWnd::kRows)) return showAwardMuchWnd(awards);
  openWnd<qnAwardFoldWnd>(awards);
}
void showOnlineAwardWnd(const std::vector<Award>& awards, const std::string& title) {
  openWnd<qnOnlineAwardWnd>(awards, title);
}
