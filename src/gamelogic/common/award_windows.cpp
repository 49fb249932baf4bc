// What the player has just been given, and what a goal will give.
#include "engine/list_view.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/language.h"
#include "gamebase/text.h"
#include "gamecore/main_scene.h"
#include "gamelogic/common/item.h"

namespace {
// The first awards in the slots item1, item2 …; the slots that are left over hide.
void showAwards(Node& slots, const std::vector<Award>& awards, int count, qnItem::AwardLook look) {
  for (int i = 0; i < count; ++i) {
    Node& slot = slots.at("item" + numText(i + 1));
    slot.visible = size_t(i) < awards.size();
    if (slot.visible) qnItem(slot).refreshAward(awards[size_t(i)], look);
  }
}
}  // namespace

// Up to five awards float up and fade away; the player goes on meanwhile.
class qnAwardWnd : public Wnd<qnAwardWnd> {
 public:
  static constexpr WndTraits traits{.layout = "awardshow", .modal = false, .back = false};

  void refresh(const std::vector<Award>& awards) {
    panel_.stopActions();
    panel_.visible = false;
    panel_.opacity = 1;
    panel_.position = home_;
    panel_.run(sequence({delay(g_AwardShowDelayTime), call([this, awards] { reveal(awards); }), delay(0.9f),
                         parallel({fadeTo(1.5f, 0), moveBy(1.5f, {0, 60})}), call([this] { hide(); })}));
  }

 private:
  void reveal(const std::vector<Award>& awards) {
    showAwards(panel_, awards, 5, {.name = isLanguageZh()});
    panel_.visible = true;
    g_Audio.playSound(AudioDefine::UI_AWARD);
  }

  Node& panel_ = at("panel");
  const Vec2 home_ = panel_.position;
};

class qnAwardMuchWnd : public Wnd<qnAwardMuchWnd> {
 public:
  static constexpr WndTraits traits{.layout = "awardmuchshow", .back = false, .popIn = true};

  qnAwardMuchWnd() { closeOutside(at("panel")); }
  void refresh(const std::vector<Award>& awards) {
    at<ListView>("list").fill(awards, [](Node& cell, const Award& award) { qnItem(cell).refreshAward(award); });
    g_Audio.playSound(AudioDefine::UI_AWARD);
  }
};

// What came out of a box: uncovered one after another, each on a glow of its own.
class qnAwardFoldWnd : public Wnd<qnAwardFoldWnd> {
 public:
  static constexpr WndTraits traits{.layout = "awardfoldshow", .keep = ERetainLevel::Lv2, .back = false};

  qnAwardFoldWnd() {
    closeOutside(at("awards"), [this] {
      if (!busy_) hide();
    });
  }
  void refresh(const std::vector<Award>& awards) {
    constexpr int slots = 10;
    showAwards(*this, awards, slots, {.name = false});
    // Two rows at most: the second begins where the first is full.
    at("row2").visible = awards.size() > slots / 2;
    const float uncovered = 0.125f * float(awards.size());
    for (int i = 0; i < int(awards.size()); ++i) {
      Node& slot = at("item" + numText(i + 1));
      slot.stopActions();
      slot.opacity = 0;
      slot.run(sequence({delay(0.15f + 0.125f * float(i)), fadeTo(0.1f, 1)}));
    }
    busy_ = true;
    stopActions();
    after(uncovered, [this] { busy_ = false; });
    g_Audio.playSound(AudioDefine::UI_AWARD);
  }

 private:
  bool busy_ = false;
};

class qnOnlineAwardWnd : public Wnd<qnOnlineAwardWnd> {
 public:
  static constexpr WndTraits traits{.layout = "online_award", .keep = ERetainLevel::Lv2, .popIn = true};

  qnOnlineAwardWnd() { closeOutside(at("panel")); }
  void refresh(const std::vector<Award>& awards, const std::string& title) {
    at<Label>("lbTitle").setText(title.empty() ? getStringTable(11057) : title);
    showAwards(*this, awards, 5, {.name = isLanguageZh()});
  }
};

void mxMainScene::showAwardWnd(const std::vector<Award>& awards) { openWnd<qnAwardWnd>(awards); }
void mxMainScene::showAwardMuchWnd(const std::vector<Award>& awards) { openWnd<qnAwardMuchWnd>(awards); }
void mxMainScene::showAwardFoldWnd(const std::vector<Award>& awards) {
  if (awards.empty()) return showAwardWnd(awards);
  if (awards.size() > 10) return showAwardMuchWnd(awards);
  openWnd<qnAwardFoldWnd>(awards);
}
void mxMainScene::showOnlineAwardWnd(const std::vector<Award>& awards, const std::string& title) {
  openWnd<qnOnlineAwardWnd>(awards, title);
}
