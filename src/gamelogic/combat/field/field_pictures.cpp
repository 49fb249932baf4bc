/*
 * Gathers, once in the constructor, the textures of the pictures and skeletons that a battle may
 * show, and asks each for its handle whenever the node is drawn. Pictures reach the list through
 * keepPicture(), directly, by way of the size limit in keepSmall(), or slot by slot from a
 * skeleton in keepFigure().
 */
#include "gamelogic/combat/field/field_pictures.h"

#include "engine/atlas.h"
#include "engine/lists.h"
#include "engine/pictures.h"
#include "gamebase/figures.h"
#include "gamecore/combat/battle.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/icons.h"
#include "gamelogic/combat/field/skill_ribbon.h"

FieldPictures::FieldPictures(const Battle& battle) {
  // With the point comes the page of all small pieces.
  for (const char* name : {"kit/point", "kit/mark/better", "kit/mark/worse", "kit/mark/dead", "kit/mark/star_off",
                           "parts/gauge", "kit/fx/img/band"})
    keepPicture(picture(name).get());
  for (const char* folder : {"kit/fx/img/", "kit/buff/", "kit/skill/"})
    for (const std::string_view name : packedNames(folder)) keepSmall(*packedPicture(name));
  keepFigure("effect/role/caopi/qizi/caopi_qizi");
  for (const auto* teams : {&battle.record.Info.Self, &battle.record.Info.Enemy})
    for (const BattleTeam& team : *teams) {
      if (team.RoleBaseInfo && team.RoleBaseInfo->HeadId != 0)
        keepPicture(picture(getPlayerHeadIconPath(team.RoleBaseInfo->HeadId)).get());
      for (const BattleHeroDetail& detail : team.HeroList) {
        const BattleTables::Hero* hero = BattleTables::find(battle.tables.heroes, detail.TemplateId);
        // An avatar set for this battle goes before the hero's usual one. Heroes without a table
        // entry or an avatar row are passed over.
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
  // Many pictures can share one texture, which is listed once; null and pictures without a texture
  // are skipped.
  if (picture && picture->texture && !contains(textures_, picture->texture)) textures_.push_back(picture->texture);
}

// Effects that fill the screen are few, and so large that they come when they are shown.
void FieldPictures::keepSmall(const Picture& picture) {
  constexpr float largest = 400 * 400;
  // The area counts, not the sides: 500 by 300 is kept, while exactly 400 by 400 is not.
  if (picture.area.w * picture.area.h < largest) keepPicture(&picture);
}

void FieldPictures::keepFigure(std::string_view path) {
  const Ref<const SkeletonData> figure = figureData(path);
  if (!figure) return;
  // The reference keeps the skeleton's data in memory along with its textures.
  figures_.push_back(figure);
  for (const SkeletonData::Slot& slot : figure->slots) keepPicture(slot.image.picture.get());
}

void FieldPictures::draw(Canvas&, const Paint&) {
  // Nothing is painted here; the call is made for its effect on the texture, and its result is not
  // needed.
  for (const Ref<Texture>& texture : textures_) texture->handle();
}
