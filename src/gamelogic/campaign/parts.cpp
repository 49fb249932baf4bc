/*
 * Turns stage and chapter numbers into the texts and pictures that the campaign windows show, and
 * checks the stamina before a preview or a sweep is requested. Both checks take their price from
 * staminaFor, so what is afforded grows with the number of fights.
 */
#include "gamelogic/campaign/parts.h"

#include "engine/sprite.h"
#include "gamebase/award.h"
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamebase/text.h"
#include "gamebase/ui_effect.h"
#include "gamecore/combat_scene.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/item.h"

mxForceHandler& force() { return *g_Self->kForceHandler; }

std::string chapterTitle(int chapter) { return text(10172, getNumberBig(chapter)); }
const std::string& chapterName(int chapter) { return getConfigTable("force.name." + numText(chapter)); }
std::string chapterPicture(int chapter) { return "image/qn_icon/force/fl_forcetag_" + numText(chapter) + ".png"; }
// A levelId holds the chapter above 10,000 and the stage in its last three digits: 20003 gives
// "2-3".
std::string stageNumber(int levelId) { return numText(levelId / 10'000) + "-" + numText(levelId % 1000); }

const std::string& stageName(const ForceLevelRow& level) {
  if (const HeroRow* const general = generalOf(level)) return general->name.str();
  const std::string_view scenery = sceneryOf(level.sceneId).bg;
  // Without a slash, find gives npos, and npos + 1 wraps to 0, so the whole of bg goes into the
  // key.
  const std::string key = "force.place." + std::string(scenery.substr(scenery.find('/') + 1));
  const std::string& place = getConfigTable(key);
  return place == key ? chapterName(level.id / 10'000) : place;  // a picture has no name
}

Award staminaFor(int fights) { return coins(EMoneyType::Tili, FORCE_TILI * fights); }

void previewStage(int levelId) {
  attempt({afford({staminaFor(1)})}, [=] { GS_Force_FightPreview_Req(levelId); });
}
void sweepStage(int levelId, int times, bool fromGetWay) {
  // The price covers all the fights at once, so a sweep of ten is not begun with stamina for nine.
  attempt({afford({staminaFor(times)})}, [=] { GS_Force_SaoDang_Req(levelId, times, fromGetWay); });
}

bool isDoubled(const Award& drop, int mode) {
  return canDropDouble(drop) && g_Self->kOperateHandler->isOperateDoubleDrop(mode);
}

void showDrops(Node& row, const std::vector<Award>& drops) {
  fillSlots(row, drops, [](Node& icon, const Award& drop) { qnItem(icon).refreshAward(drop); });
}

void showStars(Node& row, int stars) {
  // With two stars, pictures 1 and 2 are lit and 3 is dark; both cases are set because a row may
  // be shown again.
  for (int star = 1; star <= 3; ++star)
    row.at<Sprite>("star" + numText(star)).swapPicture(star <= stars ? "kit/star_on" : "kit/star_off");
}

void setGlowing(Node& rays, bool glowing) {
  rays.visible = glowing;
  glowing ? mxUIEffect::createRotationAction(rays, 5) : rays.stopActions();
}
