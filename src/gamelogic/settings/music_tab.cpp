// What the device keeps: volumes, hints and the language.
#include "gamebase/native.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamecore/rule_types.h"
#include "gamelogic/login/language_panel.h"
#include "gamelogic/settings/set_tab.h"
#include "gamelogic/settings/volume_panel.h"

namespace {
// Keeps nothing of its own: each visit reads the switches and volumes again from where they are
// stored.
class qnSetWnd_Music : public SetTab {
 public:
  qnSetWnd_Music(Node& layer, mxBaseWnd& owner) : layer_(layer), owner_(owner) {
    layer.at<Button>("btnCancellation").onTap([] { showRuleWnd(RuleType_AccountCancle); });
  }

  void refresh() override {
    // The language panel works on the whole window, the volume panel only on this tab's layer.
    refreshLanguagePanel(owner_);
    refreshVolumePanel(layer_);
    showSwitch("xilian/toggle", g_Self->kSetHandler->XilianNotify);
    showSwitch("tipTalk/toggle", g_Self->kSetHandler->TipTalkNotify);
    layer_.at("cancellation").visible = g_IOSTSCheck;
  }

 private:
  // Shows a stored switch and ties the box to it, so that a change is kept at once without a
  // button to confirm it.
  void showSwitch(std::string_view control, const DeviceSwitch& kept) {
    auto& toggle = layer_.at<CheckBox>(control);
    toggle.set(kept.isOn());
    // The handler holds a copy of the switch, as it runs long after this call has returned.
    toggle.onChange([kept](bool on) { kept.set(on); });
  }

  Node& layer_;
  mxBaseWnd& owner_;
};
}  // namespace

std::unique_ptr<SetTab> createSetMusic(Node& layer, mxBaseWnd& owner) {
  return std::make_unique<qnSetWnd_Music>(layer, owner);
}
