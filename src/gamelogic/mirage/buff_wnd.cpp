// A pouch of the mirage: one of the abilities on offer goes to one of the heroes.
#include "engine/label.h"
#include "engine/list_view.h"
#include "engine/sprite.h"
#include "gamebase/base_wnd.h"
#include "gamebase/slots.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/modes/mirage_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/mirage/hero_card.h"
#include "gamelogic/mirage/msg_mirage.h"
#include "gamelogic/mirage/screens.h"

// The player picks one ability and one hero in either order, and btnChange stays grey until both
// are set. Nothing is sent for the choice here: the pair goes to the callback that the opener
// handed over.
class qnMirageBuffWnd : public Wnd<qnMirageBuffWnd> {
 public:
  static constexpr WndTraits traits{.layout = "mirage_buff", .keep = ERetainLevel::Lv2, .popIn = true, .stays = true};

  qnMirageBuffWnd() {
    button("btnRefresh", [this] { askForOthers(); });
    // The answer has already replaced the map, so the pouch is read again by its cell. go_ is
    // passed by value; the copy is what gets moved back into the member.
    whileShown({Event_MirageRefreshBuff_Ack}, [this] { refresh(cell_, go_); });
    whileShown({Event_Update_Data}, [this] { showPriceOfOthers(); });
  }

  void refresh(int cell, std::function<void(int, int)> go) {
    const MirageCell* const pouch = g_Self->kMirageHandler->MirageMapInfo.getDataByIndex(cell);
    // A cell that is no longer on the map leaves nothing to offer, so the window closes before any
    // member changes.
    if (!pouch) return hide();
    cell_ = cell;
    go_ = std::move(go);
    offer_ = pouch->offer();
    at("btnRefresh").visible = !pouch->isRefreshed();
    showPriceOfOthers();
    // Cleared before chooseBuff and the list fill, since both look at it: the first for the grey
    // button, the second to mark a selected card.
    selHeroTid_ = 0;
    chooseBuff(0);
    heroes_.fill(g_Self->kMirageHandler->MirageHeroList, [this](Node& card, const MirageHero& hero) {
      card.name = "hero" + numText(hero.TemplateId);
      showMirageHero(card, hero, hero.TemplateId == selHeroTid_).onTap([this, id = hero.TemplateId] {
        chooseHero(id);
      });
    });
    chooseHero(0);
  }

 private:
  static const TalismanAbilityRow& abilityOf(int id) {
    // An id without a row falls back to the first ability, so the callers can use the reference
    // unchecked. The table must not be empty.
    const TalismanAbilityRow* const ability = mxTalismanAbilityTable.getRecord(id);
    return ability ? *ability : mxTalismanAbilityTable.records.front();
  }

  // From 1; 0 is none.
  void chooseBuff(int number) {
    selBuff_ = number;
    int shown = 0;
    // Each slot's tap keeps its own copy of the running number. Tapping slot 2 while 2 is selected
    // calls chooseBuff(0), which clears the choice; any other tap moves it.
    fillSlots(at("buffs"), offer_, [&](Node& slot, int id) {
      slot.at<Sprite>("icon").swapPicture(abilityOf(id).icon);
      slot.at("pick").visible = ++shown == number;
      slot.at<Button>("btnBuff").onTap([this, shown] { chooseBuff(shown == selBuff_ ? 0 : shown); });
    });
    at("buffDetail").visible = number != 0;
    at("lbBuffHint").visible = number == 0;
    btnChange_.setGray(!isChosen());
    if (number == 0) return;
    // The selection counts from 1 and the offer from 0: number 2 reads offer_[1].
    const TalismanAbilityRow& ability = abilityOf(offer_[size_t(number) - 1]);
    at<Label>("lbBuffName").setText(ability.name.str());
    at<Label>("lbBuffDesc").setText(ability.desc.str());
  }

  void chooseHero(int heroTid) {
    selHeroTid_ = heroTid;
    // The cards compare themselves with selHeroTid_ when they are redrawn, so it has to be set
    // first. An id of 0 serves as no choice.
    heroes_.refresh();
    const MirageHero* const hero = g_Self->kMirageHandler->getHeroData(heroTid);
    at("heroDetail").visible = hero != nullptr;
    at("lbHeroHint").visible = !hero;
    btnChange_.setGray(!isChosen());
    if (!hero) return;
    at<Label>("lbHero").setText(mirageHeroName(*hero));
    fillSlots(at("skills"), hero->SkillList, [](Node& icon, const HeroSkillInfo& skill) {
      qnItem(icon).refreshSkill(skill.SkillId, skill.Level, skill.Index);
    });
  }

  void showPriceOfOthers() { markPrice(at<Label>("lbPrice"), diamonds(kMirageBaseTable->refreshAbilityDiamond)); }

  bool isChosen() const { return selBuff_ != 0 && selHeroTid_ != 0; }

  void askForOthers() {
    // The cell is copied into both callbacks, so the request names the pouch for which the
    // question was asked.
    showMessageNewBoxWnd(text(11877), {}, [cell = cell_] {
      attempt({affordDiamonds(kMirageBaseTable->refreshAbilityDiamond)}, [cell] { GS_Mirage_RefreshBuff_Req(cell); });
    });
  }

  void onChange() {
    if (!attempt({need(isChosen(), 11878)})) return;
    hide();
    // The ability goes out as its number from 1, not as its table id, which is also how
    // GS_Mirage_EventBuff_Req passes it on.
    go_(selBuff_, selHeroTid_);
  }

  ListView& heroes_ = at<ListView>("listHeroes");
  Button& btnChange_ = button("btnChange", [this] { onChange(); });
  std::function<void(int, int)> go_;
  std::vector<int> offer_;
  int cell_ = 0, selBuff_ = 0, selHeroTid_ = 0;
};

void showMirageBuffWnd(int cell, std::function<void(int, int)> go) { openWnd<qnMirageBuffWnd>(cell, std::move(go)); }
