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
void makeWayForTips(
    mxBaseWnd& wnd, Node& row, const std::function<void()>& seen = [] {}) {
  for (const auto& slot : row.children())
    slot->at<Button>("btnItem").on(ControlEvent::Down, [&wnd, seen] {
      g_Windows.scene()->addChild(wnd.detach(), 0);
      seen();
    });
}
}  // namespace

// Up to five awards float up and fade away, above all else; the player goes on meanwhile.
class qnAwardWnd : public Wnd<qnAwardWnd> {
 public:
  static constexpr WndTraits traits{.layout = "awardshow", .modal = false, .back = false};

  qnAwardWnd() {
    for (const auto& slot : awards_.children()) qnItem(*slot).setNeedTip(false);
  }
  void refresh(const std::vector<Award>& awards, float after) {
    setZ(ZORDER_TOP);
    stopActions();
    unseen_ = awards;
    wait_ = std::max(wait_, after);
    awards_.visible = false;
    opacity = 1;
    position = {};
    run(sequence({delay(wait_), call([this] { reveal(); }), delay(0.9f), call([this] { unseen_.clear(); }),
                  parallel({fadeTo(1.5f, 0), moveBy(1.5f, {0, 60})}), call([this] { hide(); })}));
  }
  // What still waits, or has only just come up.
  const std::vector<Award>& unseen() const { return unseen_; }

 private:
  void reveal() {
    wait_ = 0;
    showAwards(awards_, unseen_, {.name = isLanguageZh()});
    awards_.visible = !unseen_.empty();
    g_Audio.playSound(AudioDefine::UI_AWARD);
  }
  void onHide() override {
    unseen_.clear();
    wait_ = 0;
  }

  Node& awards_ = at("awards");
  std::vector<Award> unseen_;
  float wait_ = 0;
};

class qnAwardMuchWnd : public Wnd<qnAwardMuchWnd> {
 public:
  static constexpr WndTraits traits{.layout = "awardmuchshow", .back = false, .popIn = true};

  void refresh(const std::vector<Award>& awards) {
    setZ(ZORDER_TOP);
    awards_ = awards;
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
      // From there he may go on and earn more: what he has seen is not counted again.
      makeWayForTips(*this, cell, [this] { awards_.clear(); });
    });
    list_.scrollToCell(0);
    g_Audio.playSound(AudioDefine::UI_AWARD);
  }
  const std::vector<Award>& unseen() const { return awards_; }

 private:
  void onHide() override { awards_.clear(); }

  ListView& list_ = at<ListView>("list");
  std::vector<Award> awards_;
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

namespace {
// Two answers may come at once: what the first has brought is shown with the second, as their sum.
template <class W>
std::vector<Award> withUnseen(std::vector<Award> awards) {
  const W* const wnd = findWnd<W>();
  if (!wnd || wnd->unseen().empty()) return awards;
  awards.insert(awards.begin(), wnd->unseen().begin(), wnd->unseen().end());
  return mergeAwards(awards);
}
}  // namespace

void showAwardWnd(const std::vector<Award>& awards, float after) {
  constexpr size_t kInPassing = 5;
  const std::vector<Award> all = withUnseen<qnAwardWnd>(awards);
  if (all.size() > kInPassing) return showAwardMuchWnd(awards);
  openWnd<qnAwardWnd>(all, after);
}
void showAwardMuchWnd(const std::vector<Award>& awards) {
  const std::vector<Award> all = withUnseen<qnAwardMuchWnd>(withUnseen<qnAwardWnd>(awards));
  hideWnd<qnAwardWnd>();
  openWnd<qnAwardMuchWnd>(all);
}
void showAwardFoldWnd(const std::vector<Award>& awards) {
  if (awards.empty()) return showAwardWnd(awards);
  if (awards.size() > std::size(qnAwardFoldWnd::kRows)) return showAwardMuchWnd(awards);
  openWnd<qnAwardFoldWnd>(awards);
}
void showOnlineAwardWnd(const std::vector<Award>& awards, const std::string& title) {
  openWnd<qnOnlineAwardWnd>(awards, title);
}

void afterAwards(std::function<void()> then) {
  constexpr const char* shows[] = {"qnAwardWnd",          "qnAwardMuchWnd",      "qnAwardFoldWnd",
                                   "qnShowVipLevelUpWnd", "qnBarGetHeroCardWnd", "qnBarGetNewHeroWnd",
                                   "qnShowNewEquipWnd",   "qnShowLevelUpWnd"};
  Node* const scene = g_Windows.scene();
  if (!scene || std::ranges::none_of(shows, [](const char* wnd) { return g_Windows.isShown(wnd); })) return then();
  scene->after(0.1f, [then = std::move(then)] { afterAwards(then); });
}
