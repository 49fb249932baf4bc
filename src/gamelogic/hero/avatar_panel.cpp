/*
 * Draws the hero on the stage and sets each draw against the one before. draw() keeps the last
 * hero, look and attributes, so it can tell a new hero from the same one grown stronger: a new
 * hero clears the stage, while growth sends coloured lines floating up. The figure is reloaded
 * only when the look changes. Touches make the hero speak and move, and sharing goes through a
 * question first.
 */
#include "gamelogic/hero/avatar_panel.h"

#include <algorithm>
#include <cmath>

#include "engine/random.h"
#include "gamebase/audio_system.h"
#include "gamebase/bubble.h"
#include "gamebase/color.h"
#include "gamebase/count_text.h"
#include "gamebase/screen_fit.h"
#include "gamebase/text_style.h"
#include "gamebase/ui_effect.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/hero/hero_avatar.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/chat_handler.h"
#include "gamecore/social/chat_record.h"
#include "gamelogic/chat/msg_chat.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/common/tip_talk.h"
#include "gamelogic/encyclopaedia/screens.h"
#include "gamelogic/hero/msg_hero.h"

namespace {
// A rise in level, quality or star each has its own flag, and any one of them is enough for the
// effect. The flags are only read here, not cleared.
bool isBeingRaised() {
  const mxHeroHandler& heroes = *g_Self->kHeroHandler;
  return g_HeroUpgradeFlag || heroes.heroQualityFlag || heroes.heroStarUpFlag;
}
}  // namespace

qnHeroDetailWnd_Avatar::qnHeroDetailWnd_Avatar(Node& layer, HeroHost& host)
    : HeroPanel(layer, host),
      figure_(layer.at("nodeFigure").add(createHeroAvatar())),
      effectUpgrade_(layer.at<mxUIAnimation>("effectUpgrade")),
      changes_(layer.at("nodeChanges")),
      tipTalk_(createTipTalk(layer.at("words"), layer.at("nodeTalk"), {40, 0})) {
  // On a short screen it is the stage that gives way.
  constexpr float stageHeight = 460;
  // A screen 115 short of the design height gives a scale of 0.75. From 322 on the figure stays at
  // 0.3, and a taller screen leaves it at 1.
  const float lacking = std::max(0.f, mxLayout::DESIGN_HEIGHT - g_Layout.area().h);
  const float share = std::max(0.3f, 1 - lacking / stageHeight);
  figure_.scale = {share, share};
  button("btnFigure", [this] { onAvatarTouch(); });
  button("btnShare", [this] { onShareHero(); });
  button("btnIntroduce", [this] { showHeroIntroduceWnd(hero_.key()); });
  button("btnArt", [this] { showHeroArtWnd(hero_.key()); });
}

void qnHeroDetailWnd_Avatar::speak(int talkType) { tipTalk_.refresh(hero_.key(), talkType); }

void qnHeroDetailWnd_Avatar::draw() {
  showChanges();
  if (isBeingRaised()) {
    g_Audio.playSound(AudioDefine::UI_HERO_UPGRADE);
    effectUpgrade_.visible = true;
    effectUpgrade_.setAnimation("animation");
  }
  showCaption();
  // An AvatarId of 0 means no look of its own, and the hero's key serves instead.
  const int avatarId = base().AvatarId != 0 ? base().AvatarId : hero_.key();
  // Draws come often, and only a changed look may reload the figure, or its animation would be
  // broken off each time.
  if (std::exchange(lastAvatarId_, avatarId) != avatarId) figure_.refresh(avatarId);
  layer.at("btnArt").visible = g_Self->kActivityHandler->getHeroArtSceneId(hero_.key()) > 0;
}

void qnHeroDetailWnd_Avatar::showCaption() {
  Node& caption = layer.at("caption");
  mxHeroHelper::setAvatarDescPath(caption, hero_.key());
  const HeroName name = g_Self->kHeroHandler->getHeroName(base());
  caption.at<Label>("lbName").setText(name.name);
  // The style was read from the layout when the panel was made, and each draw puts it back.
  caption.at<Label>("lbName").setStyle(nameStyle_);  // white on the ribbon; the gem beside it tells the quality
  caption.at<Sprite>("quality").swapPicture("kit/slot_" + numText(std::clamp(name.quality, 1, int(EQuality::Max))));
  layer.at<Label>("lbHeroLevel").setText(text(10014, base().Level));
  layer.at<Label>("lbHeroFight").setText(foramatCurrency(base().FV));
  mxUIEffect::centerHeroStar(layer.at("heroStars"), base().Star);
}

void qnHeroDetailWnd_Avatar::showChanges() {
  // The new attributes are stored before the hero is compared. The early return below thus still
  // leaves the right basis for the next draw.
  auto before = std::exchange(lastAttrs_, mxHeroHelper::getHeroAttributeTable(hero_.AttrList));
  // Two heroes' attributes must not be subtracted from each other. The first draw ends here too,
  // since the last hero is still 0; otherwise every attribute would float up as a gain from
  // nothing.
  if (std::exchange(lastHeroTemplateId_, hero_.key()) != hero_.key()) {
    changes_.removeChildren();
    tipTalk_.hush();
    return;
  }
  int line = 0;
  for (int type = EAttrType::STR; type <= EAttrType::VIT; ++type) {
    // Rounded to the nearest whole: 0.2 becomes 0 and is passed over, 2.6 becomes 3 and -2.6
    // becomes -3.
    const double change = std::floor(lastAttrs_[type] - before[type] + 0.5);
    if (change == 0) continue;
    // Old lines are cleared by the first real change only, so a draw that changes nothing lets
    // them finish their flight.
    if (++line == 1) changes_.removeChildren();
    floatUp(line, mxHeroAttrLangTable.getItemPropStr(type) + (change > 0 ? " +" : " ") + foramatCurrency(change),
            change > 0 ? FONT_COLOR_GREEN : FONT_COLOR_RED);
  }
}

void qnHeroDetailWnd_Avatar::floatUp(int line, const std::string& change, Color color) {
  auto& label = changes_.add(make<Label>(change, textStyle("button")));
  label.setFill(color);
  label.anchor = {0.5f, 0.5f};
  label.position = {0, -52.f * float(line)};
  label.opacity = 0;
  // Lower lines start later and last longer: the third begins at -156, waits 0.45 seconds and
  // fades over 1.6. Each label removes itself at the end, so nobody has to keep track of it.
  const float seconds = 1 + 0.2f * float(line), rise = float(commonRandom().range(60, 80));
  label.run(sequence({delay(0.15f * float(line)), fadeTo(0.02f, 1),
                      parallel({fadeTo(seconds, 0, easeIn), moveBy(seconds, {0, rise}, easeOut)}), removeSelf()}));
}

void qnHeroDetailWnd_Avatar::onAvatarTouch() {
  speak(getRandomDir() > 0 ? ETalkType::Introduce : ETalkType::Click);
  // A touch during a running animation still brings words, but does not break into the movement.
  if (!figure_.isRunning()) figure_.playRandomAnimation();
}

void qnHeroDetailWnd_Avatar::onShareHero() {
  if (!g_Self->kChatHandler->isCdEnd(EChatType::EWorld)) return;
  // The key is copied when the question is asked, so the hero shared is the one shown then, even
  // if the panel has moved on to another.
  showMessageBoxWnd(text(11312), [heroTid = hero_.key()] {
    CS_Chat_HeroShare_Req(EChatType::EWorld, heroTid);
    g_Bubble.bubbleInfo(text(11313));
  });
}
