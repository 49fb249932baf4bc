/*
 * Stages the entrance of a piece of equipment: texts and picture are set at once, then the icon is
 * blackened and the words are made transparent until a delayed call lights both. Running actions
 * on the window and the words are stopped first, so a second reveal starts from the beginning.
 */
#include "gamelogic/common/equip_reveal.h"

#include "engine/label.h"
#include "gamebase/audio_system.h"
#include "gamebase/color.h"
#include "gamebase/resource_view.h"
#include "gamebase/ui_animation.h"
#include "gamebase/ui_effect.h"
#include "gamecore/equip/equip_tables.h"

namespace {
void describeRevealed(Node& wnd, int equipTid, int quality) {
  const ResourceView view = resourceView(EResourceType::Equip, equipTid);
  wnd.at<Sprite>("spriteIcon").swapPicture(view.icon);
  wnd.at<Label>("lbName").setText(view.name);
  setColorName(wnd.at<Label>("lbName"), quality);
  wnd.at<Label>("lbDesc").setText(view.desc);
  std::string limit = text(10050);
  if (const EquipRow* const equip = mxEquipTable.getRecord(equipTid))
    for (const int type : equip->heroType) limit += " " + text(10900 + type - EHeroType::STR);
  wnd.at<Label>("lbLimit").setText(limit);
}
}  // namespace

void revealEquipment(Node& wnd, int equipTid, int quality) {
  constexpr const char* glows[] = {"purple", "yellow", "red", "orange", "colorful"};
  constexpr float inShadow = 25 / 30.f;
  describeRevealed(wnd, equipTid, quality);
  auto& glow = wnd.at<mxUIAnimation>("effectBg");
  glow.visible = quality >= EQuality::Purple && quality <= EQuality::Colour;
  // The names begin at Purple, so Purple is index 0; the range check above keeps the index inside
  // the array.
  if (glow.visible) glow.setAnimation(glows[quality - EQuality::Purple], true);
  g_Audio.playSound(AudioDefine::UI_NEWHERO);

  Node &icon = wnd.at("spriteIcon"), &words = wnd.at("words");
  icon.color = rgb(0);
  words.stopActions();
  words.opacity = 0;
  const auto light = [&icon, &words] {
    g_Audio.playSound(AudioDefine::UI_AWARD);
    icon.color = FONT_COLOR_WHITE;
    words.run(fadeTo(0.5f, 1));
  };
  wnd.stopActions();
  // The last delay keeps the block on while the words take their half second to fade in.
  wnd.run(blocking(sequence({delay(inShadow), call(light), delay(25 / 30.f)})));
}
