// Awakened heroes: an outfit with skills of its own, and three partners who lend their strength.
#include <algorithm>

#include "engine/lists.h"
#include "gamebase/version.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "practice/owned.h"
#include "practice/rules.h"

namespace {
struct AwakeReq {
  int FashionId{};
  std::vector<int> FollowList;          // heroes by slot, which is their type
  int TemplateId{}, Index{}, Follow{};  // an awakened hero; a slot, and who is to take it
  FIELDS(FashionId, FollowList, TemplateId, Index, Follow)
};

void bindPartner(Player& player, int slot, int partnerTid, int masterTid) {
  // A hero can play one part at a time: a partner must not be awakened, serve another, be his own
  // master or stand in the layout.
  HeroInfo& partner = heroOf(player, partnerTid);
  refuseIf(needRow(mxHeroTable.getRecord(partnerTid)).heroType != slot || partner.HeroBaseInfo.FashionId != 0 ||
               partner.FashionAwake.MasterId != 0 || partnerTid == masterTid ||
               contains(player.data.BattleLayout->Layout, partnerTid),
           ERefusal::NotAllowed);
  // This is one half of the bond, the master's FollowList is the other. Whoever changes one must
  // change the other.
  partner.FashionAwake.MasterId = masterTid;
}
void release(Player& player, int partnerTid) {
  if (partnerTid != 0) heroOf(player, partnerTid).FashionAwake.MasterId = 0;
}

// Skills keep their levels; the form says which they are.
template <class Form>
void takeForm(HeroInfo& hero, const Form& form) {
  // A skill's Index runs from 1 to 5 and its place here from 0 to 4. A 0 in the form leaves the
  // skill as it is.
  const int skills[] = {form.skillId0, form.skillId1, form.skillId2, form.skillId3, form.skillId4};
  hero.HeroBaseInfo.AvatarId = form.avatarId;
  for (HeroSkillInfo& skill : hero.SkillList)
    if (skill.Index >= 1 && skill.Index <= 5 && skills[skill.Index - 1] != 0) skill.SkillId = skills[skill.Index - 1];
}

void awake(Player& player, const AwakeReq& request) {
  needOpen(player, EFuncType::HeroFashion);
  const HeroFashionRow* form = mxHeroFashionTable.getRecord(request.FashionId);
  refuseIf(!form || !g_VersionMgr.isReleased(form->preShow) || request.FollowList.size() != 3,
           ERefusal::IllegalRequest);
  HeroInfo& hero = heroOf(player, form->heroTid);
  // Heroes already awakened are counted over the whole list, so with two allowed and two awakened
  // a third is refused.
  const auto awakened = std::ranges::count_if(player.data.HeroList,
                                              [](const HeroInfo& other) { return other.HeroBaseInfo.FashionId != 0; });
  refuseIf(awakened >= mxHeroFashionUnlockTable.getLockNum(player.data.RoleBaseInfo->Level).allowed,
           ERefusal::LevelTooLow);
  refuseIf(hero.HeroBaseInfo.Star < kHeroBaseTable->fashionAwake.unlockStar, ERefusal::NotReached);
  refuseIf(hero.HeroBaseInfo.FashionId != 0 || hero.FashionAwake.MasterId != 0, ERefusal::NotAllowed);

  // A form is paid for once. It stays in this list when the hero is reset, so taking it again
  // later skips the payment.
  std::vector<int>& known = hero.FashionAwake.FashionList;
  if (!contains(known, form->id)) {
    player.pay({form->costList.front()});
    known.push_back(form->id);
  }
  // Each bond is written before the next is tested. A hero named twice fails at his second slot,
  // as his type can't match both.
  for (int slot = 1; slot <= 3; ++slot)
    bindPartner(player, slot, request.FollowList[static_cast<size_t>(slot - 1)], hero.key());
  hero.FashionAwake.FollowList = request.FollowList;
  hero.HeroBaseInfo.FashionId = form->id;
  takeForm(hero, *form);
}

HeroInfo& awakenedHero(Player& player, int heroTid) {
  HeroInfo& hero = heroOf(player, heroTid);
  refuseIf(hero.HeroBaseInfo.FashionId == 0, ERefusal::IllegalRequest);
  return hero;
}

void reset(Player& player, const AwakeReq& request) {
  HeroInfo& hero = awakenedHero(player, request.TemplateId);
  player.pay({kHeroBaseTable->fashionAwake.resetCost});
  // The partners are freed while the list still names them; once it is cleared, nothing here would
  // lead back to them.
  for (const int partner : hero.FashionAwake.FollowList) release(player, partner);
  hero.FashionAwake.FollowList.clear();
  hero.HeroBaseInfo.FashionId = 0;
  // The hero's own row has the same avatar and skill fields as a form, so takeForm also brings
  // back his first look.
  takeForm(hero, needRow(mxHeroTable.getRecord(hero.key())));
}

void replacePartner(Player& player, const AwakeReq& request) {
  HeroInfo& hero = awakenedHero(player, request.TemplateId);
  refuseIf(request.Index < 1 || request.Index > 3, ERefusal::IllegalRequest);
  // awake accepts exactly three partners and reset clears the form along with them, so an awakened
  // hero has an entry for each of the slots 1 to 3.
  int& partner = hero.FashionAwake.FollowList[static_cast<size_t>(request.Index - 1)];
  // The new partner is tested and bound before the old one is freed. Naming the present partner
  // again is therefore refused, since he still has a master.
  bindPartner(player, request.Index, request.Follow, hero.key());
  release(player, partner);
  partner = request.Follow;
}
}  // namespace

extern const Feature awakeFeature{.rules = {{"GS_Hero_FashionAwake_Req", rule(awake)},
                                            {"GS_Hero_FashionReset_Req", rule(reset)},
                                            {"GS_Hero_FashionReplace_Req", rule(replacePartner)}}};
