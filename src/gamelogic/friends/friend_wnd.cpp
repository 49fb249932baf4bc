// Friends and their gifts; players to ask; those who have asked; those who are blocked.
#include <algorithm>

#include "engine/clock.h"
#include "engine/edit_box.h"
#include "engine/list_view.h"
#include "engine/strings.h"
#include "gamebase/count_text.h"
#include "gamebase/tab_wnd.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/chat_handler.h"
#include "gamecore/social/friend_handler.h"
#include "gamecore/trade/bar_handler.h"
#include "gamecore/trade/bar_tables.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/friends/friend_cells.h"
#include "gamelogic/friends/msg_friends.h"
#include "gamelogic/friends/screens.h"
#include "gamelogic/tavern/screens.h"

// Choosing a tab sends its request, and the answer arrives as an event that fills the list again.
// Friends, applications and search results are kept by the friend handler, blocked players by the
// chat handler; the window itself holds only the found players last shown. refreshMarks() sets the
// red points and most of the button states from those lists, after changes and once a second.
class qnFriendWnd : public Wnd<qnFriendWnd, mxTabWnd> {
 public:
  static constexpr WndTraits traits{.layout = "friend", .full = true};

  qnFriendWnd() {
    initTab({"tab1", "tab2", "tab3", "tab4"}, {"page1", "page2", "page3", "page4"}, 0);
    button("btnGiveAll", [] { attempt({need(friends().hasOpenGift(), 11690)}, GS_Friends_ActionAll_Req); });
    button("btnBar", [] { showBarWnd(EBarTab::Friend); });
    button("btnSearch", [this] { onSearch(); });
    button("btnApplyAll", [this] { onApplyAll(); });
    button("btnPassAll", GS_Friends_ApplyPassAll_Req);
    button("btnRefuseAll", GS_Friends_ApplyRefuseAll_Req);
    edName_.setMaxLength(MAX_ROLENAME_LEN);
    edName_.onDone([this] { onSearch(); });

    whileShown({Event_FriendsReferesh, Event_Update_Data}, [this] { showFriends(); });
    whileShown({Event_FriendRecommend}, [this] { showFound(friends().RecommendList, 10207); });
    whileShown({Event_FriendSearch}, [this] { showFound(friends().SearchList, 10208); });
    whileShown({Event_FriendApply}, [this] {
      showList(kApplications, friends().ApplyList, showFriendApplyItem);
      // The found players' buttons depend on the add list, so they are drawn again along with the
      // applications.
      refreshFound();
      refreshMarks();
    });
  }

  // Draws what is already known, then lets the chosen tab ask for its own data. What other tabs
  // need is asked for only if the chosen one hasn't just done so, which saves a second request.
  void refresh(int tab) {
    showFriends();
    selectTab(tab);
    // For the red point of their tab.
    if (std::exchange(firstOpen_, false) && tab != kApplications) askApplications();
    // The list matters on the other tabs too: a tap to add a player does nothing until it is
    // there.
    if (!friends().friendsDetailList && tab != kFriends) GS_Friends_List_Req();
  }

  // No event tells that the wait of the refresh button is over, so it is checked each second.
  void onSecond() override { refreshMarks(); }

 private:
  // Starts at 1 because page() builds the names "page1" to "page4" from these numbers.
  enum Tab { kFriends = 1, kSearch, kApplications, kBlocked };
  static constexpr double kRefreshEvery = 10;

  static mxFriendHandler& friends() { return *g_Self->kFriendHandler; }
  Node& page(Tab tab) { return at("page" + numText(int(tab))); }

  void onShow() override { g_Self->kNewTagHandler->setStateValue(ENewTagType::Friend, NEWTAG_STATE_OPENED); }

  void doSelectTab() override {
    if (currTab() == kFriends) GS_Friends_List_Req();
    if (currTab() == kSearch) GS_Friends_Recommend_Req();
    if (currTab() == kApplications) askApplications();
    if (currTab() == kBlocked) showBlocked();
  }

  // Until the answer is there, nobody knows that there is none.
  template <class Entry, class Fill>
  void showList(Tab tab, const std::optional<std::vector<Entry>>& entries, Fill fill) {
    page(tab).at("empty").visible = entries && entries->empty();
    // A list that is still unknown is filled with no rows, so that old ones don't stay in sight.
    page(tab).template at<ListView>("list").fill(entries.value_or(std::vector<Entry>()), fill);
  }

  void refreshMarks() {
    tabButton(kFriends).at("point").visible = at("btnGiveAll/point").visible = friends().hasFriendsAction();
    tabButton(kApplications).at("point").visible = friends().hasFriendsApply();
    at("btnBar/point").visible = g_Self->kBarHandler->hasFriendGift();
    // Only grey, not disabled: its handler checks the same condition and tells the player why
    // nothing can be given.
    at<Button>("btnGiveAll").setGray(!friends().hasOpenGift());
    for (const char* answer : {"btnPassAll", "btnRefuseAll"})
      at<Button>(answer).setEnabled(friends().ApplyList && !friends().ApplyList->empty());
    // On until the first press. After a press at time 100 it stays off up to and including 110,
    // and comes back with the next beat after that.
    btnRefresh_.setEnabled(!lastRefreshTime_ || getGlobalTime() - *lastRefreshTime_ > kRefreshEvery);
    money_.item(1).refreshOtherItem("image/qn_friend/friend_corner.png",
                                    outOf(friends().friendCount(), MAX_FRIENTS_NUM));
  }

  void showFriends() {
    // A copy, since sorting must not reorder the handler's own list.
    std::optional<std::vector<FriendsDetail>> all = friends().friendsDetailList;
    if (all) mxFriendHandler::sortFriendList(*all);
    showList(kFriends, all, showFriendItem);
    at<Label>("lbGained").setText(outOf(g_GameData->FriendsInfo->GainCount, MAX_FRIENTS_ACTION));
    refreshMarks();
  }

  // ---- Players to ask

  void showFound(const std::vector<Acquaintance>& players, int title) {
    curList_ = players;
    at<Label>("lbFound").setText(text(title));
    refreshFound();
    page(kSearch).at<ListView>("list").scrollToStart();
  }

  void refreshFound() {
    showList(kSearch, curList_, showFriendRecommendItem);
    // One player who isn't in the add list yet is enough: with ten found and nine of them asked,
    // the button stays on. Without a list it is off.
    at<Button>("btnApplyAll").setEnabled(curList_ && std::ranges::any_of(*curList_, [](const Acquaintance& player) {
                                           return !friends().bInAddFriendsList(player.id());
                                         }));
  }

  void onSearch() {
    // A name of nothing but blanks is not searched for.
    if (const std::string name(trim(edName_.text())); !name.empty()) GS_Friends_Search_Req(name);
  }

  void onRefresh() {
    // The time is noted before the marks are drawn, so the button goes off at once and not at the
    // next second.
    lastRefreshTime_ = getGlobalTime();
    refreshMarks();
    GS_Friends_Recommend_Req();
  }

  // Reads curList_ without a test, so it relies on a list having been shown. The ids of all found
  // players go out in one request.
  void onApplyAll() {
    if (!attempt({need(!friends().isFull(), 10739)})) return;
    std::vector<long long> ids;
    for (const Acquaintance& player : *curList_) ids.push_back(player.id());
    GS_Friends_ApplyBatch_Req(ids);
  }

  // ---- Applications, and the block list

  static void askApplications() {
    // Forgets the old answer, so that an outdated list isn't taken for the new one. Until the
    // answer comes, refreshMarks() keeps the buttons for passing and refusing all switched off.
    friends().ApplyList.reset();
    GS_Friends_ApplyList_Req();
  }

  void showBlocked() {
    // The block list is at hand without a request, so it is wrapped as a known one and the sign
    // for an empty list can show at once. Unblocking someone calls this again to redraw.
    showList(kBlocked, std::optional(g_Self->kChatHandler->shielding), [this](Node& cell, const ShieldEntry& entry) {
      showFriendShieldItem(cell, entry, [this] { showBlocked(); });
    });
  }

  mxMoneyPanel money_{at("moneybar"), {-1, EMoneyType::Friendly}};
  EditBox& edName_ = at<EditBox>("edName");
  // A reference must be bound before the constructor's body runs; the base window is already built
  // by then, so its button can be looked up here.
  Button& btnRefresh_ = button("btnRefresh", [this] { onRefresh(); });
  std::optional<std::vector<Acquaintance>> curList_;
  // Set only by the refresh button: the request sent on choosing the tab doesn't start the wait.
  std::optional<double> lastRefreshTime_;
  // Turns false at the first refresh() and stays so as long as this window object lives.
  bool firstOpen_ = true;
};

void showFriendWnd(int tab) { openWnd<qnFriendWnd>(tab); }
