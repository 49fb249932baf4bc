// The three partners of an awakened hero, each of whom another may replace.
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/awakening/parts.h"
#include "gamelogic/awakening/screens.h"
#include "gamelogic/common/tip_head.h"
#include "gamelogic/hero/hero_panel.h"
#include "gamelogic/hero/msg_hero.h"

namespace {
// The order of FollowList is what gives a partner his slot, and the slot decides which attribute
// he raises and which place a replacement takes.
class qnHeroDetailWnd_Awake : public HeroPanel {
 public:
  using HeroPanel::HeroPanel;

 private:
  void draw() override {
    // Slots count from 1, and every entry uses up a number, even one whose row ends up hidden. A
    // missing partner therefore does not shift those after him to another attribute.
    int slot = 0;
    fillSlots(layer.at("partners"), hero_.FashionAwake.FollowList,
              [&](Node& row, int partnerTid) { refreshHero(row, ++slot, partnerTid); });
  }

  void refreshHero(Node& row, int slot, int partnerTid) const {
    const HeroInfo* const partner = ownHero(partnerTid);
    row.visible = partner != nullptr;
    if (!partner) return;
    qnItem(row).refreshHero(partner->HeroBaseInfo);
    row.at("facts").visible = false;
    const HeroName name = g_Self->kHeroHandler->getHeroName(partner->HeroBaseInfo);
    showName(row, name.name, name.quality);
    row.at<Label>("lbFight").setText(foramatCurrency(partner->HeroBaseInfo.FV));
    // The slot serves as the attribute's number too: the partner in slot 2 gets the icon and the
    // name of attribute 2.
    row.at<Sprite>("attrIcon").swapPicture(mxHeroAttrLangTable.getAttrIcon(slot));
    // The bonus is followed by the share it comes from, as a percentage: a factor of 0.15 is
    // handed to the text as 15.
    row.at<Label>("lbBonus").setText(mxHeroAttrLangTable.getItemPropStr(slot) + " +" +
                                     formatMoney(partnerBonus(hero_.key(), slot, *partner)) + " (" +
                                     text(11694, partnerFactor(hero_.key(), slot) * 100) + ")");
    auto& replace = row.at<Button>("btnReplace");
    replace.at("point").visible = g_Self->kHeroHandler->getHeroAwakeChange(&hero_, slot);
    // Hero and slot are copied, because the choice is made later in another window. That window
    // gives back the new partner, and only then is the request sent.
    replace.onTap([heroTid = hero_.key(), slot] {
      showHeroAwakeSelectWnd(heroTid, slot, [=](int next) { GS_Hero_FashionReplace_Req(heroTid, slot, next); });
    });
  }
};
}  // namespace

HeroPanelPtr createHeroDetailAwakePanel(Node& layer, HeroHost& host) {
  return std::make_unique<qnHeroDetailWnd_Awake>(layer, host);
}
