#include "gamelogic/campaign/parts.h"

#include "engine/sprite.h"
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamebase/text.h"
#include "gamebase/ui_effect.h"
#include "gamecore/feature/force_handler.h"
#include "gamecore/feature/operate_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/item.h"
#include "gamelogic/messages/msg_force.h"

mxForceHandler& force() { return *g_Self->kForceHandler; }

std::string chapterTitle(int chapter) { return text(10172, getNumberBig(chapter)); }
std::string chapterPicture(int chapter) { return "image/qn_icon/force/fl_forcetag_" + numText(chapter) + ".png"; }
std::string stageNumber(int levelId) { return numText(levelId / 10'000) + "-" + numText(levelId % 1000); }

Award staminaFor(int fights) { return {EResourceType::Money, EMoneyType::Tili, double(FORCE_TILI * fights)}; }

void previewStage(int levelId) {
  attempt({afford({staminaFor(1)})}, [=] { GS_Force_FightPreview_Req(levelId); });
}
void sweepStage(int levelId, int times, bool fromGetWay) {
  attempt({afford({staminaFor(times)})}, [=] { GS_Force_SaoDang_Req(levelId, times, fromGetWay); });
}

bool isDoubled(const Award& drop, int mode) {
  const bool isExperience = drop.type == EResourceType::Money && drop.id == EMoneyType::RoleExp;
  return drop.type != EResourceType::Props && !isExperience && g_Self->kOperateHandler->isOperateDoubleDrop(mode);
}

void showDrops(Node& row, const std::vector<Award>& drops) {
  fillSlots(row, drops, [](Node& icon, const Award& drop) { qnItem(icon).refreshAward(drop, {.name = false}); });
}

void showStars(Node& row, int stars) {
  for (int star = 1; star <= 3; ++star)
    row.at<Sprite>("star" + numText(star)).swapPicture(star <= stars ? "kit/star_on" : "kit/star_off");
}

void setGlowing(Node& rays, bool glowing) {
  rays.visible = glowing;
  glowing ? mxUIEffect::createRotationAction(rays, 5) : rays.stopActions();
}
