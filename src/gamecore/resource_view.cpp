#include "gamebase/resource_view.h"

#include "gamecore/hero/hero_table.h"

ResourceView resourceView(int type, int id) {
  switch (type) {
    case EResourceType::Hero:
    case EResourceType::HeroFrag:
      return mxHeroTable.getAwardIconPath(id);
    default:
      return {};
  }
}
