#include "gamelogic/combat/field/field_pictures.h"

#include "engine/pictures.h"
#include "gamebase/figures.h"
#include "gamecore/combat/battle.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/icons.h"
#include "gamelogic/combat/field/skill_ribbon.h"

FieldPictures::FieldPictures(const Battle& battle) {
  // One of each page: effects, icons of buffs and of skills, marks, frames of heads, the band of signs.
  for (const char* name : {"kit/fx/img/flash", "kit/buff/stun", "kit/skill/coin_none", "kit/mark/dead",
                           "kit/mark/frame_wood", "kit/fx/img/band"})
    keepPicture(picture(name).get());
  keepFigure("effect/role/caopi/qizi/caopi_qizi");
  for (const auto* teams : {&battle.record.Info.Self, &battle.record.Info.Enemy})
    for (const BattleTeam& team : *teams) {
      if (team.RoleBaseInfo && team.RoleBaseInfo->HeadId != 0)
        keepPicture(picture(getPlayerHeadIconPath(team.RoleBaseInfo->HeadId)).get());
      for (const BattleHeroDetail& detail : team.HeroList) {
        const BattleTables::Hero* hero = BattleTables::find(battle.tables.heroes, detail.TemplateId);
        const HeroAvatarRow* avatar =
            hero ? mxHeroAvatarTable.getRecord(detail.AvatarId > 0 ? detail.AvatarId : hero->avatarId) : nullptr;
        if (!avatar) continue;
        keepFigure(avatar->bone);
        keepFigure(SkillRibbon::clothOf(hero->country));
        keepPicture(picture(SkillRibbon::bustOf(avatar->avatarId)).get());
        keepPicture(picture(avatar->heroIcon).get());
      }
    }
}

void FieldPictures::keepPicture(const Picture* picture) {
  if (picture && picture->texture && std::ranges::count(textures_, picture->texture) == 0)
    textures_.push_back(picture->texture);
}

void FieldPictures::keepFigure(std::string_view path) {
  const Ref<const SkeletonData> figure = figureData(path);
  if (!figure) return;
  figures_.push_back(figure);
  for (const SkeletonData::Slot& slot : figure->slots) keepPicture(slot.picture.get());
}

void FieldPictures::draw(Canvas&, const Paint&) {
  for (const Ref<Texture>& texture : textures_) texture->handle();
}
