/*
 * Keeps the marks that point the player to something new: features, growth gifts, live events and
 * the periods of some modes. Entering the game loads the stored states first, then compares them
 * with what is open now; later calls of checkNewTag repeat that comparison for the features. A
 * feature or gift moves between closed, open and opened, and changes made through the setters are
 * written to the settings. Events and mode periods instead go by identifiers marked as read, so a
 * new identifier brings the mark back.
 */
#include "gamecore/player/new_tag_handler.h"

#include <algorithm>

#include "engine/settings.h"
#include "gamebase/version.h"
#include "gamecore/contests/bloody_handler.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/games/endless_mine_handler.h"
#include "gamecore/goals/novice_task_handler.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/modes/mirage_handler.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/player_key.h"
#include "gamecore/trade/bar_handler.h"
#include "gamecore/trade/vip_handler.h"

namespace {
std::string tagKey(int tag) { return playerKey("_ENewTag_", tag); }
std::string growthKey(int goodsId) { return playerKey("_EGrowthNewTag_", goodsId); }

// Turns a function id into a plain function without parameters, the form that the rules table
// stores.
template <EFuncType Func>
bool unlocked() {
  return !mxFunHelper.isLockNoTip(Func);
}
bool always() { return true; }

// Ties a tag to the test that tells whether its feature is available now.
struct NewTagRule {
  ENewTagType tag;
  bool (*opens)();
};
// The lambdas capture nothing and so convert to function pointers; they read the player's state
// when called, not when the table is built. A tag without a row, such as BagBox, is left alone by
// checkNewTag.
constexpr NewTagRule rules[] = {
    {ENewTagType::Bar, [] { return static_cast<bool>(g_GameData->BarInfo->Country); }},
    {ENewTagType::Legion, unlocked<EFuncType::Legion>},
    {ENewTagType::Artifact, unlocked<EFuncType::Artifact>},
    {ENewTagType::Elite, unlocked<EFuncType::ForceElite>},
    {ENewTagType::Idle, unlocked<EFuncType::Idle>},
    {ENewTagType::LegionBoss, [] { return !mxFunHelper.isLegionLockNoTip(ElegionFuncType::Boss); }},
    {ENewTagType::Trial, unlocked<EFuncType::TrialRoundKill>},
    {ENewTagType::Pata, unlocked<EFuncType::Pata>},
    {ENewTagType::WorldBoss, unlocked<EFuncType::WorldBoss>},
    {ENewTagType::Bgz, unlocked<EFuncType::Bgz>},
    {ENewTagType::Arena, unlocked<EFuncType::Arena>},
    {ENewTagType::Grade, unlocked<EFuncType::CrossGradeRace>},
    {ENewTagType::Tech, unlocked<EFuncType::Formation>},
    {ENewTagType::HeroSoul, unlocked<EFuncType::HeroSoul>},
    {ENewTagType::HeroFashion, [] { return g_VersionMgr.isOpen_HeroAwake() && unlocked<EFuncType::HeroFashion>(); }},
    {ENewTagType::Train, unlocked<EFuncType::Train>},
    {ENewTagType::SmeltHeroFrag, unlocked<EFuncType::SmeltHeroFrag>},
    {ENewTagType::SmeltHeroReset, unlocked<EFuncType::SmeltHeroReset>},
    {ENewTagType::SmeltHeroChuangong, unlocked<EFuncType::SmeltHeroChuangong>},
    {ENewTagType::SmeltEquipMelt, unlocked<EFuncType::SmeltEquipMelt>},
    {ENewTagType::SmeltEquipInherit, unlocked<EFuncType::SmeltEquipInherit>},
    {ENewTagType::SmeltGemCompose, unlocked<EFuncType::SmeltGemCompose>},
    {ENewTagType::SmeltGemCast, unlocked<EFuncType::SmeltGemCast>},
    {ENewTagType::DecomposeTalisman, unlocked<EFuncType::TalismanCast>},
    {ENewTagType::Peerage, unlocked<EFuncType::Peerage>},
    {ENewTagType::Season, always},
    {ENewTagType::Upgrade, [] { return static_cast<bool>(g_GameData->ActivityInfo->Zhanling); }},
    {ENewTagType::Overlord, unlocked<EFuncType::Overlord>},
    {ENewTagType::Shop, unlocked<EFuncType::Shop1>},
    {ENewTagType::Shop2, unlocked<EFuncType::Shop2>},
    {ENewTagType::Shop3, unlocked<EFuncType::Shop3>},
    {ENewTagType::Shop4, unlocked<EFuncType::Shop4>},
    {ENewTagType::Subscribe, always},
    {ENewTagType::Handbook, always},
    {ENewTagType::Rank, unlocked<EFuncType::Rank>},
    {ENewTagType::Friend, unlocked<EFuncType::Friends>},
    {ENewTagType::NoviceTask7, [] { return g_Self->kNoviceTaskHandler->isNoviceTask7Open(); }},
    {ENewTagType::NoviceTask14, [] { return g_Self->kNoviceTaskHandler->isNoviceTask14Open(); }},
    {ENewTagType::Trial2, unlocked<EFuncType::TrialRoundLive>},
    {ENewTagType::Trial3, unlocked<EFuncType::TrialImageFight>},
    {ENewTagType::Trial4, unlocked<EFuncType::TrialGoldFarming>},
    {ENewTagType::TrialBoss, unlocked<EFuncType::TrialBoss>},
    {ENewTagType::ArtVote, [] { return g_Self->kActivityHandler->isArtVoteShow(); }},
};

// The present period of a mode; empty when there is none.
std::string periodOf(double startTm, double endTm) {
  // The start time serves as the period's identity: one from 5000 to 9000 is known by 5000
  // throughout, and the next start counts as unread.
  return g_Self->kOperateHandler->isShowTime(startTm, endTm) ? numText(startTm) : "";
}
std::string bloodyPeriod() { return periodOf(g_GameData->BloodyBaseInfo->StartTm, g_GameData->BloodyBaseInfo->EndTm); }
std::string minePeriod() {
  return periodOf(g_GameData->EndlessMineBaseInfo->StartTm, g_GameData->EndlessMineBaseInfo->EndTm);
}
// Here RestTm identifies the period and no time window is checked; only missing data gives an
// empty text.
std::string miragePeriod() { return g_GameData->MirageBaseInfo ? numText(g_GameData->MirageBaseInfo->RestTm) : ""; }

// These have a button and a mark of their own.
bool isShownElsewhere(const std::string& uuid) {
  // Used by hasActNewTag to keep such events from raising the common mark as well.
  const mxOperateHandler& events = *g_Self->kOperateHandler;
  return events.getRechargeGiftByActId(uuid) || events.getFashionGiftByActId(uuid) ||
         events.getFashionShopByActId(uuid);
}
}  // namespace

void mxNewTagHandler::onAfterEnterGame() {
  // The position in states_ is the tag's number, which is also part of its settings key, so
  // renumbering the tags would attach stored states to the wrong ones.
  for (size_t tag = 0; tag < states_.size(); ++tag) {
    const int stored = toInt(getConfigValue(tagKey(static_cast<int>(tag))));
    // Whatever is stored beyond the two known states counts as closed.
    states_[tag] = stored == NEWTAG_STATE_OPEN || stored == NEWTAG_STATE_OPENED ? stored : NEWTAG_STATE_CLOSE;
  }
  // Must be set before the next call, which does nothing until the stored states are in; otherwise
  // opened tags could be announced again.
  loaded_ = true;
  checkNewTag();

  // Only these two box types raise the mark of the bag; other boxes in the list do not.
  const bool hasBox = std::ranges::any_of(g_GameData->BoxList, [](const ResourceStack& box) {
    const int type = mxBoxTable.getBoxType(box.Id);
    return type == EBoxType::RandBox || type == EBoxType::SelectBox;
  });
  int& bag = states_[ENewTagType::BagBox];
  // Not stored: it shows again at every entry until the bag was opened.
  if (hasBox && bag != NEWTAG_STATE_OPENED) bag = NEWTAG_STATE_OPEN;

  // Gifts from an earlier entry must not linger, as the map is filled only from the present shop
  // list.
  growthStates_.clear();
  for (const GrowthGift& gift : g_GameData->VipShopInfo->GiftShop) {
    // A gift already opened keeps that state without another write. Otherwise it becomes open only
    // if the VIP handler finds it; one that it does not find gets no entry.
    if (toInt(getConfigValue(growthKey(gift.GoodsId))) == NEWTAG_STATE_OPENED)
      growthStates_[gift.GoodsId] = NEWTAG_STATE_OPENED;
    else if (g_Self->kVipHandler->getGrowthGiftById(gift.GoodsId))
      setGrowthStateValue(gift.GoodsId, NEWTAG_STATE_OPEN);
  }

  checkActListTag();
  // Each mode gets the player's id and its present period, which may be empty when none is
  // running.
  bloody_.load(numText(g_Self->getPlayerId()), {bloodyPeriod()});
  endlessMine_.load(numText(g_Self->getPlayerId()), {minePeriod()});
  mirage_.load(numText(g_Self->getPlayerId()), {miragePeriod()});
}

void mxNewTagHandler::setStateValue(ENewTagType tag, int state) {
  int& current = states_[static_cast<size_t>(tag)];
  // An unchanged state is not written again, which matters because checkNewTag calls this for each
  // rule whose tag is not opened.
  if (current == state) return;
  current = state;
  setConfigValue(tagKey(tag), state);
}

void mxNewTagHandler::setGrowthStateValue(int goodsId, int state) {
  // A gift not yet in the map is entered here with 0 before the comparison.
  int& current = growthStates_[goodsId];
  if (current == state) return;
  current = state;
  setConfigValue(growthKey(goodsId), state);
}

// True as soon as one gift is open and can still be found by the VIP handler; a gift that has gone
// since entry no longer counts.
bool mxNewTagHandler::isAllGrowthNewTag() const {
  return std::ranges::any_of(growthStates_, [](const auto& gift) {
    return gift.second == NEWTAG_STATE_OPEN && g_Self->kVipHandler->getGrowthGiftById(gift.first);
  });
}

// Covers the hero and equipment tags of smelting; the gem and talisman tags are not part of this
// sum.
bool mxNewTagHandler::hasDecomposeNewTag() const {
  return isNewTag(ENewTagType::SmeltHeroFrag) || isNewTag(ENewTagType::SmeltHeroReset) ||
         isNewTag(ENewTagType::SmeltHeroChuangong) || isNewTag(ENewTagType::SmeltEquipMelt) ||
         isNewTag(ENewTagType::SmeltEquipInherit);
}

void mxNewTagHandler::checkNewTag() {
  // Before the stored states are loaded, a check would compare against initial values and write
  // over what the player has already seen.
  if (!loaded_) return;
  // What has closed unseen, such as a vote that is over, is no news any more.
  for (const NewTagRule& rule : rules)
    if (states_[static_cast<size_t>(rule.tag)] != NEWTAG_STATE_OPENED)
      setStateValue(rule.tag, rule.opens() ? NEWTAG_STATE_OPEN : NEWTAG_STATE_CLOSE);
}

// ---- Live events ----
void mxNewTagHandler::checkActListTag() {
  // Collects the identifiers of all events that eachEvent visits, plus the fusion event, which is
  // held in a field of its own.
  std::vector<std::string> events;
  g_GameData->OperateInfo->eachEvent([&](const OperateEvent& event) { events.push_back(event.BaseInfo.UUID); });
  events.push_back(g_GameData->OperateInfo->FusionInfo->BaseInfo.UUID);
  events_.load(numText(g_Self->getPlayerId()), events);
}

bool mxNewTagHandler::hasActNewTag() const {
  // The other events need not be looked at once this one is new.
  if (hasEndlessMineNewTag()) return true;  // the Last Stand has a button and a mark of its own
  bool isNew = false;
  g_GameData->OperateInfo->eachEvent([&](const OperateEvent& event) {
    const std::string& uuid = event.BaseInfo.UUID;
    // Once true, the flag stays true for the remaining events. An event counts only with an
    // identifier, unread, and without a button elsewhere.
    isNew = isNew || (!uuid.empty() && isActUnRead(uuid) && !isShownElsewhere(uuid));
  });
  // The fusion event is asked separately, as in checkActListTag, but without the test for a button
  // elsewhere.
  const std::string& fusion = g_GameData->OperateInfo->FusionInfo->BaseInfo.UUID;
  return isNew || (!fusion.empty() && isActUnRead(fusion));
}

// ---- Modes ----
void mxNewTagHandler::setBloodyRead() { bloody_.setRead(bloodyPeriod()); }
void mxNewTagHandler::setEndlessMineRead() { endlessMine_.setRead(minePeriod()); }
void mxNewTagHandler::setMirageRead() { mirage_.setRead(miragePeriod()); }

bool mxNewTagHandler::hasBloodyNewTag() const {
  const std::string period = bloodyPeriod();
  // The unlock alone is not enough: the player must also be at level 25 or above.
  return !period.empty() && !bloody_.isRead(period) && unlocked<EFuncType::Bloody>() && g_Self->getLevel() >= 25;
}
bool mxNewTagHandler::hasEndlessMineNewTag() const {
  const std::string period = minePeriod();
  // Unlike the other two modes, this one asks for no unlocked function.
  return !period.empty() && !endlessMine_.isRead(period);
}
bool mxNewTagHandler::hasMirageNewTag() const {
  // An empty period means that no data has come, and then there is no mark.
  const std::string period = miragePeriod();
  return !period.empty() && !mirage_.isRead(period) && unlocked<EFuncType::Mirage>();
}
