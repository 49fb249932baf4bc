/*
 * Holds what the tavern's windows share: the checks before a draw, the heroes of each pool, the
 * faces and wishes, and the countdowns. A draw passes through onBar, which first applies the
 * waiting time and then the conditions of its pool, and only then sends the request. The rest
 * reads the player's data and the tables afresh at each call and keeps nothing of its own.
 */
#include "gamelogic/tavern/parts.h"

#include "engine/button.h"
#include "gamebase/known_row.h"
#include "gamebase/time_text.h"
#include "gamecore/goals/season_handler.h"
#include "gamecore/goals/season_tables.h"
#include "gamecore/goods/batch_goods.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/icons.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/trade/bar_handler.h"
#include "gamecore/trade/bar_tables.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/season/msg_season.h"
#include "gamelogic/tavern/msg_bar.h"
#include "gamelogic/tavern/screens.h"
#include "gamelogic/tavern/season_page.h"

static bool drawInSeason(int count, bool again) {
  const Award cost = barDrawCost(kSeasonBar, count);
  const auto offerMissing = [&] {
    const int owned = int(g_Self->kDataChange->getResourceByType(cost.type, cost.id));
    // Offers just the missing number, counting one item for each draw: ten draws with 3 owned
    // offer 7.
    showItemBatchWnd(EBatchType::E_SeasonHeroJade, count - owned);
  };
  // With the season's draws closed nothing more is tried, neither the offer nor the request.
  return areSeasonDrawsOpen() && attempt({need(afford({cost}).holds, offerMissing)},
                                         [&] { GS_Season_HeroDraw_Req(ESeasonHeroType::First, count, again); });
}

bool onBar(int barType, int count, bool again) {
  mxBarHandler& bar = *g_Self->kBarHandler;
  if (bar.barTmCool > 0) return false;
  // Set before any condition is checked, so an attempt that fails for want of money also has to
  // wait. The normal pool waits 1 count, the others 3; the tavern's onSecond counts it down.
  bar.barTmCool = barType == EBarType::Normal ? 1 : 3;
  if (barType == kSeasonBar) return drawInSeason(count, again);
  const Award cost = barDrawCost(barType, count);
  const auto ask = [&] { GS_Bar_Draw_Req(barType, count, again); };
  // The friend pool has no offer to buy what is missing, only a message.
  if (barType == EBarType::Friend) return attempt({afford({cost}, 10699)}, ask);
  if (!g_GameData->BarInfo->pool(barType)) return false;
  const auto offerMoney = [&] { showBarMoneyWnd(cost.id); };
  // A free draw passes without looking at the cost; otherwise a missing amount opens the window
  // that sells this money.
  return attempt({need(bar.isFreeDraw(barType, count) || afford({cost}).holds, offerMoney)}, ask);
}

std::vector<int> seasonHeroes() {
  const SeasonDraw* const draw = g_Self->kSeasonHandler->getSeasonHeroDrawInfo();
  return draw ? mxSeasonHeroListTable.getHeroIdList(draw->Id) : std::vector<int>();
}

std::vector<int> poolHeroes(int barTab, int rarity) {
  if (barTab == EBarTab::Season) return mxSeasonHeroPoolTable.getIdListByRarity(rarity);
  if (barTab == EBarTab::Normal) return mxBarPoolNormalTable.getIdListByRarity(rarity);
  if (barTab == EBarTab::Friend) return mxBarPoolFriendTable.getIdListByRarity(rarity);
  const Part<BarPool>& country = g_GameData->BarInfo->Country;
  // The country pool changes with the country in force, so its list is empty until that pool is
  // known.
  if (barTab == EBarTab::Country && country) return mxBarPoolCountryTable.getIdListByRarity(rarity, country->Country);
  return {};
}

HeroFace tavernFace(int heroTid, const HeroBaseInfo* held) {
  const HeroRow& hero = knownRow(mxHeroTable.getRecord(heroTid));
  // A held hero is shown as the player has him, another as the table gives him. Name and quality
  // come from the table in both cases.
  HeroFace face = held ? faceOf(*held) : faceOf(hero);
  face.name = hero.name.str();
  face.quality = hero.rarity + 2;
  return face;
}

// Returns the slot's button so that each caller sets its own tap. With hero 0 the face is hidden
// and its pictures are not looked up.
Button& showWish(Node& slot, int heroTid, bool isObtained) {
  Node& face = slot.at("face");
  face.visible = heroTid != 0;
  face.gray = isObtained;
  slot.at("obtained").visible = isObtained;
  if (face.visible) {
    face.at<Sprite>("portrait").swapPicture(getHeroIconPath(heroTid));
    // The frames are numbered two above the rarity: rarity 3 takes kit/frame_5.
    face.at<Sprite>("frame").swapPicture("kit/frame_" + numText(mxHeroTable.getHeroRarity(heroTid) + 2));
  }
  return slot.at<Button>("btnWish");
}

std::string countDownWishes() {
  const double left = timeUntil(g_GameData->BarInfo->HopeInfo->NextRefresh);
  // An empty text means that the time has passed, and askForResetWishes relies on that.
  return left > 0 ? getPassTime2(left) : "";
}

void askForResetWishes() {
  const Unasked unasked;
  // A NextRefresh of 0 means no reset is set, so nothing is asked. Once a set time has passed,
  // each call asks again until the stored time is replaced.
  if (g_GameData->BarInfo->HopeInfo->NextRefresh != 0 && countDownWishes().empty()) GS_Bar_Data_Req();
}

double countryTimeLeft() { return timeUntil(g_GameData->BarInfo->Country->NextTm); }
