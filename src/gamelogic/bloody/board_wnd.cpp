// The board of a run: the player buys his team from the shop, places it against the next enemies, and fights.
#include <algorithm>

#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamebase/time_text.h"
#include "gamecore/combat_scene.h"
#include "gamecore/combat_system.h"
#include "gamecore/contests/bloody_tables.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/bloody/field.h"
#include "gamelogic/bloody/msg_bloody.h"
#include "gamelogic/bloody/parts.h"
#include "gamelogic/bloody/screens.h"
#include "gamelogic/bloody/shop.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/tips/screens.h"

// Draws the run from the data that bloody() and bloodyRun() give and sends the player's acts as
// requests. Two things are the window's own: picked_, the good or hero selected, and moved_, a
// formation that the server has not yet answered. refresh() starts over without a selection, while
// redraw() keeps it. Drawing and checks should read the formation through team(), or a pending
// move would be missed.
class qnBloodyMainWnd : public Wnd<qnBloodyMainWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bloody_main", .full = true};

  qnBloodyMainWnd() {
    button("btnClose", [this] { leave(); });
    button("btnHelp", showBloodyRuleWnd);
    button("btnArms", [] { showArmsRelationWnd(); });
    button("btnFight", [this] {
      // Without attacks left the player is offered more instead of being told a text; an empty
      // team is turned down with 10198.
      attempt({need(bloodyRun().AttackNum > 0, offerAttacks), need(!team().HeroList.empty(), 10198)},
              [this] { askToFight(); });
    });
    // An empty Selection means that nothing is picked.
    button("btnTestTouch", [this] { select({}); });
    button("btnRefresh", GS_Bloody_ShopRefresh_Req);
    // The badges attr1 to attr5 take the texts 11651 to 11655. kind is copied, since the loop is
    // long over when a badge is tapped.
    for (int kind = 1; kind <= 5; ++kind) {
      auto& badge = at<Button>("attr" + numText(kind));
      badge.onTap([&badge, kind] { showTextTip(text(11650 + kind), &badge); });
    }
    // While a good is picked, the slots serve to say who gets it, so heroes cannot be lifted until
    // the selection is gone.
    field_.takeTouches(*this, {.tapped =
                                   [this](int teamType, int slot) {
                                     select({0, teamType, slot});
                                   },
                               .chosen = [this](int slot) { buyFor(slot); },
                               .mayLift = [this] { return !pickedGood(); },
                               .dropped = [this](int from, int to) { move(from, to); }});
    whileShown({Event_BloodyMain__Ack}, [this] { refresh(); });
    // Only a redraw, so the good just locked or unlocked stays picked and its button changes over.
    whileShown({Event_BloodyShopItemLock__Ack}, [this] { redraw(); });
    whileShown({Event_Bloody_FightLayout_Ack}, [this] { onFormationChanged(); });
    // The answer comes for other kinds of fights as well; the board gives way only to its own.
    whileShown({Event_CommFight_Ack}, [this] {
      if (isBloodyFight()) hide();
    });
    // A new round takes the run away.
    whileShown({Event_Update_Data}, [this] { bloodyRun().AttackLevelId == 0 ? leave() : showShop(); });
  }

  void refresh() {
    const BloodyBaseInfo& base = bloodyRun();
    at<Label>("lbWins").setText(bloodyWinsText(base.WinCount, base.AttackLevelId));
    at<Label>("lbShields").setText(numText(base.Shiel));
    at<Label>("lbDesc").setText(text(11749, mxBloodySettleTable.getSettleLose(base.WinCount)));
    at<Label>("lbRefresh").setText(numText(bloody().BloodyShopInfo.RefeshFood));
    at<Button>("btnRefresh").setGray(bloodyRun().Food < bloody().BloodyShopInfo.RefeshFood);
    showFood(money_);
    // select() also redraws the field, the shop and the strengths, so they need no calls of their
    // own here.
    select({});
    // Fills in the time at once instead of leaving the old text until the next second.
    onSecond();
  }

  void onSecond() override {
    const double now = serverTime();
    // The run is on after StartTm and up to and including SettleTm; outside of that a fixed text
    // stands in for the countdown.
    const bool isOn = bloodyRun().StartTm < now && now <= bloodyRun().SettleTm;
    at<Label>("lbTime").setText(isOn ? SprintfDayHHMMSS(bloodyRun().SettleTm - now) : text(10240));
    showAttacks(at("attacks"));
  }

  // A move that is refused or lost leaves everybody where he stood.
  void onFrameUpdate(float) override {
    // While the request is under way the move stays on show. Once it is no longer in flight,
    // whatever became of it, moved_ is dropped and the server's formation is seen again.
    if (moved_ && !isInFlight("GS_Bloody_SetLayout_Req")) onFormationChanged();
  }

 private:
  // A good by its index, or a hero by his side and slot.
  struct Selection {
    // 0 stands for none. The struct is replaced as a whole, so picking a good lets go of the hero
    // and the other way round.
    int good = 0, teamType = 0, slot = 0;
  };
  // A move shows at once.
  const BloodyTeamInfo& team() const { return moved_ ? *moved_ : bloody().BloodyTeamInfo; }

  // Looked up by index each time, because the shop's list can change with an answer. A good that
  // has left the list gives null, as if nothing were picked. The pointer should not be kept beyond
  // the current call.
  const BloodyGood* pickedGood() const {
    const auto& goods = bloody().BloodyShopInfo.SlotList;
    const auto good = std::ranges::find(goods, picked_.good, &BloodyGood::Index);
    return picked_.good == 0 || good == goods.end() ? nullptr : &*good;
  }

  void onShow() override {
    // Kept in sceneId_, because askToFight() passes the same scene on to the battle.
    sceneId_ = mxRandomSceneTable.getRandomScene(COMBAT_TYPE_BLOODY, g_CombatSystem->combatSceneId);
    at<Scenery>("scenery").show(sceneryOf(sceneId_));
    moved_.reset();
    // Clears what an earlier showing left pending. It has to come before after(), or it would stop
    // the rules that are about to be scheduled.
    stopActions();
    if (g_Self->kSetHandler->BloodyFirstIn.isOn()) after(0.2f, showBloodyRuleWnd);
  }
  // Without this the rules could still pop up after a board that was closed within 0.2 seconds.
  void onHide() override { stopActions(); }

  // ---- What is seen

  void select(Selection picked) {
    picked_ = picked;
    redraw();
  }

  // Hides the panels of the selection and then reveals those of the current one, so nothing of the
  // last selection remains. It must run after every change of picked_ or moved_.
  void redraw() {
    field_.refresh(team(), bloody().EnemyTeamInfo);
    field_.pick(picked_.teamType, picked_.slot);
    showShop();
    showStrengths();
    for (const char* part : {"skills", "abilityTip", "btnLock", "btnSale", "btnInfo"}) at(part).visible = false;
    // A good counts as on sale when it is active and has a Tid. With none left, the sold-out text
    // takes the place of the hint, which otherwise shows while no good is picked.
    const bool isSoldOut = std::ranges::none_of(bloody().BloodyShopInfo.SlotList, [](const BloodyGood& good) {
      return good.Active == ETrueORFalse::True && good.Tid != 0;
    });
    at("lbHint").visible = !isSoldOut && !pickedGood();
    at("lbSoldOut").visible = isSoldOut;
    if (const BloodyGood* const good = pickedGood())
      showPickedGood(*good);
    else if (picked_.slot != 0)
      showPickedHero();
  }

  void showShop() {
    showBloodyShop(at("shop"), bloody().BloodyShopInfo.SlotList,
                   {team(), bloodyRun().Food, picked_.good, [this](const BloodyGood& good) { select({good.Index}); }});
  }

  void showStrengths() {
    FormationSlots slots;
    // Heroes whose index is not a place on the grid do not count towards the strengths, and the
    // test also keeps the index within the slots.
    for (const BloodyHero& hero : team().HeroList)
      if (isGridSlot(hero.Index)) slots[hero.Index] = hero.TemplateId;
    // strengthsOf() must give its values in the order of the badges: the first goes to attr1, the
    // next to attr2 and so on.
    for (int kind = 1; const double strength : strengthsOf(slots))
      at<Label>("attr" + numText(kind++) + "/lbValue").setText(fixedText(strength, 1));
  }

  // Brings back a button that redraw() has hidden, and gives it a handler for the current
  // selection.
  Button& offer(std::string_view name, std::function<void()> onTap) {
    Button& shown = button(name, std::move(onTap));
    shown.visible = true;
    return shown;
  }

  void showPickedGood(const BloodyGood& good) {
    const int index = good.Index;
    const bool isLocked = good.Lock == ETrueORFalse::True;
    field_.markFor(good, team());
    // The handler copies the index and the lock state, not the good, whose entry may be replaced
    // before the tap. The picture tells what the tap will do: a locked good shows the unlock
    // picture.
    offer("btnLock", [=] { isLocked ? GS_Bloody_ShopItemUnlock_Req(index) : GS_Bloody_ShopItemLock_Req(index); })
        .at<Sprite>("icon")
        .swapPicture(isLocked ? "image/qn_button/button_unlock.png" : "image/qn_button/button_lock.png");
    // Anything that is not a hero is looked up as a talisman ability. If it has no row there, only
    // the lock button is offered.
    if (good.Type == EBloodyShopSlotType::Hero) {
      offer("btnInfo", [index] { GS_Bloody_ShopHeroTips_Req(index); });
      showSkills(good.Tid);
    } else if (const TalismanAbilityRow* const ability = mxTalismanAbilityTable.getRecord(good.Tid)) {
      offer("btnInfo", [ability] { showTalismanSkillTipWnd(*ability); });
      showAbilityTip(*ability);
    }
  }

  void showSkills(int heroTid) {
    std::vector<int> skills;
    // Slots without a skill give 0 and are skipped, so the icons close up: a hero without a second
    // skill shows four icons in a row, not a gap.
    for (int slot = 1; slot <= 5; ++slot)
      if (const int skill = mxHeroTable.getHeroSkillId(heroTid, slot)) skills.push_back(skill);
    at("skills").visible = true;
    fillSlots(at("skills"), skills, [](Node& icon, int skill) {
      qnItem(icon).refreshSkill(skill, kBloodyHeroLevel);
      icon.at("facts").visible = false;
    });
  }

  void showAbilityTip(const TalismanAbilityRow& ability) {
    at("abilityTip").visible = true;
    at<Label>("lbAbility").setText(ability.desc);
    auto& buff = button("btnBuff", [&ability] { showTalismanSkillTipWnd(ability, true); });
    // The buff button is there only for an ability that names a buff. If that buff has no icon
    // path, the ability's own icon is used.
    buff.visible = ability.showbuff != 0;
    if (!buff.visible) return;
    const std::string& icon = mxHeroBuffTable.getBuffShowIconPath(ability.showbuff);
    buff.setPicture(icon.empty() ? ability.icon : icon);
  }

  void showPickedHero() {
    offer("btnInfo", [picked = picked_] { GS_Bloody_TeamHeroTips_Req(picked.teamType, picked.slot); });
    // Enemies can be looked at but not sold, so for them only the info button is offered. An empty
    // slot of the player's own gives null and ends here too.
    const BloodyHero* const own = picked_.teamType == ETeamType::Self ? team().at(picked_.slot) : nullptr;
    if (!own) return;
    const BloodyHeroStarRow* const star = mxBloodyHeroStarTable.getRecord(own->Star);
    // The price goes by the hero's stars; stars without a row show 0.
    at<Label>("lbSale").setText(numText(star ? star->sellFood : 0));
    // The question remembers the hero and not his slot, so the answer still means him if he has
    // been moved in the meantime.
    offer("btnSale",
          [hero = own->TemplateId] { showMessageBoxWnd(text(11724), [hero] { GS_Bloody_HeroSale_Req(hero); }); });
  }

  // ---- What is done

  void leave() {
    hide();
    showBloodyEnterWnd();
  }

  // The picked good goes to the tapped slot. A hero is bought at once, while an ability needs a
  // hero standing there and asks first, with another question if he already has one. On an empty
  // slot an ability does nothing.
  void buyFor(int slot) {
    const BloodyGood* const good = pickedGood();
    if (!good || !attempt({need(good->Food <= bloodyRun().Food, 11553)})) return;
    if (good->Type == EBloodyShopSlotType::Hero) return GS_Bloody_ShopHeroBuy_Req(good->Index, slot);
    if (const BloodyHero* const hero = team().at(slot))
      showMessageBoxWnd(
          hero->AbilityId != 0 ? text(12970) : text(11722),
          [index = good->Index, heroTid = hero->TemplateId] { GS_Bloody_ShopAbilityBuy_Req(index, heroTid); });
  }

  void move(int from, int to) {
    // The move is shown first and then sent, and the request takes its formation from moved_,
    // which stand() has just set.
    stand(bloody().exchange(from, to));
    GS_Bloody_SetLayout_Req(*moved_);
  }
  // An empty optional drops the pending move, so team() falls back to the server's formation.
  void onFormationChanged() { stand({}); }

  // A hero who was picked stays picked, wherever he stands now.
  void stand(std::optional<BloodyTeamInfo> moved) {
    // The hero must be read before moved_ changes, as the old slot means someone else afterwards.
    // If he is picked on slot 2 and moves to 5, he is found again by his TemplateId and
    // picked_.slot becomes 5.
    const BloodyHero* const picked = picked_.teamType == ETeamType::Self ? team().at(picked_.slot) : nullptr;
    const int heroTid = picked ? picked->TemplateId : 0;
    moved_ = std::move(moved);
    if (const BloodyHero* const hero = team().find(heroTid)) picked_.slot = hero->Index;
    redraw();
  }

  // The battle takes place on the ground that the board shows.
  void askToFight() const {
    // Set before either question, because both lead straight to the request that starts the fight.
    g_CombatSystem->plan = {COMBAT_TYPE_BLOODY, sceneId_};
    // With food left the player must decide what becomes of it; with none, a plain question is
    // enough.
    if (bloodyRun().Food > 0) return showBloodyConfirmWnd();
    showMessageBoxWnd(
        text(11747), [] { GS_Bloody_FightStart_Req(false); }, text(11748));
  }

  BloodyField field_{at("field")};
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, -1}};
  Selection picked_;
  int sceneId_ = 0;
  std::optional<BloodyTeamInfo> moved_;  // until the server has said what becomes of it
};

void showBloodyMainWnd() { openWnd<qnBloodyMainWnd>(); }

// Food that is left is gone with the fight, unless diamonds keep it.
class qnBloodyConfirmWnd : public Wnd<qnBloodyConfirmWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bloody_confirm", .keep = ERetainLevel::Lv2, .popIn = true};

  qnBloodyConfirmWnd() {
    // The flag tells the server to keep the food, and it is sent only if the diamonds suffice. The
    // other button sends false and costs nothing.
    button("btnDiamond", [] {
      attempt({affordDiamonds(kBloodyBaseTable->attack.foodRetain)}, [] { GS_Bloody_FightStart_Req(true); });
    });
    button("btnFood", [] { GS_Bloody_FightStart_Req(false); });
    // The window waits for the answer instead of closing at the tap, so the choice is still there
    // if the fight does not start.
    whileShown({Event_CommFight_Ack}, [this] { hide(); });
    whileShown({Event_Update_Data}, [this] { refresh(); });
  }

  // Also runs on each data update, so the mark on the price follows the diamonds that the player
  // has by then.
  void refresh() {
    markPrice(at<Label>("lbDiamond"), diamonds(kBloodyBaseTable->attack.foodRetain));
    at<Label>("lbFood").setText(formatMoney(bloodyRun().Food));
  }
};

void showBloodyConfirmWnd() { openWnd<qnBloodyConfirmWnd>(); }
