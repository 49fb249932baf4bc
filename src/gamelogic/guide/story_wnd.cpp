// The opening story: five scenes on the stage, three lines in the dark, and an eye opens on the player. In the theatre
// its lids are the curtain, which closes here and opens there.
#include "engine/text_layout.h"
#include "gamebase/base_wnd.h"
#include "gamebase/ui_animation.h"
#include "gamelogic/guide/screens.h"
#include "gamelogic/login/screens.h"

namespace {
constexpr int kStoryActs = 5, kStoryLines = 3;
constexpr float kStoryLength = 670.f / 30, kEyeWaits = 100.f / 30, kEyeTakes = 100.f / 30;

std::string_view getSubWords(std::string_view text, size_t count) {
  std::string_view rest = text;
  for (; count > 0 && !rest.empty(); --count) nextCharacter(rest);
  return text.substr(0, text.size() - rest.size());
}

// Types what the label says. Languages that need many letters are typed faster: the eye does not wait.
Ref<Action> typing(Label& label) {
  constexpr float perCharacter = 0.065f, longest = 0.9f;
  const std::string content = label.text();
  const size_t count = characterCount(content);
  return tween(std::min(float(count) * perCharacter, longest), [&label, content, count](Node&, float t) {
    label.visible = true;
    label.setText(std::string(getSubWords(content, std::max<size_t>(size_t(t * float(count)), 1))));
  });
}
}  // namespace

class qnGuideLabelWnd : public Wnd<qnGuideLabelWnd> {
 public:
  static constexpr WndTraits traits{.layout = "guide_label", .keep = ERetainLevel::Lv1, .full = true, .back = false};

  void refresh() {
    for (int act = 1; act <= kStoryActs; ++act)
      after(kStoryLength / kStoryActs * float(act - 1), [this, act] { playAct(act); });
    at("layerBlack").run(sequence({delay(kStoryLength), fadeTo(7.f / 30, 1), delay(1), call([this] { tell(); })}));
  }

 private:
  // Each scene is pushed in from the wings, over the one before.
  void playAct(int number) {
    Node& act = at("act" + numText(number));
    act.visible = true;
    at<mxUIAnimation>("story" + numText(number)).setAnimation("animation");
    if (number == 1) return;
    settle();
    const Vec2 home = act.position;
    act.position.x += size.w;
    act.run(sequence(
        {moveTo(0.5f, home, easeOut), call([this, number] { at("act" + numText(number - 1)).visible = false; })}));
  }

  void tell() {
    at("layerStory").visible = false;
    std::vector<Ref<Action>> lines;
    for (int line = 1; line <= kStoryLines; ++line) {
      lines.push_back(typing(at<Label>("line" + numText(line))));
      lines.push_back(delay(1));
    }
    run(sequence(std::move(lines)));
    after(kEyeWaits, [this] {
      auto& eye = at<mxUIAnimation>("nodeEye");
      eye.visible = true;
      eye.setAnimation("animation_2");
      after(kEyeTakes, [this] {
        hide();
        showRoleCreateWnd();
      });
    });
  }
};

void showGuideLabelWnd() { openWnd<qnGuideLabelWnd>(); }
