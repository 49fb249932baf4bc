// The servers in groups of ten, the newest first, and those on which the account has a role.
#include <algorithm>

#include "engine/lists.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/layout.h"
#include "gamebase/text.h"
#include "gamecore/icons.h"
#include "gamecore/player/look_tables.h"
#include "gamelogic/login/login.h"
#include "gamelogic/login/login_scene.h"

namespace {
constexpr int kGroupSize = 10, kRolesTab = 0;

// The result points into the given vector and is null when the server is not there. It must not be
// kept once that vector changes.
template <class Entry>
const Entry* onServer(const std::vector<Entry>& entries, int serverId) {
  return findIn(entries, serverId, &Entry::ServerId);
}

void showRole(Node& view, const RoleEntry& role) {
  view.at<Sprite>("icon").swapPicture(getPlayerHeadIconPath(role.HeadId));
  const HeadFrameRow* const frame = mxHeadFrameTable.getRecord(role.HeadFrameId);
  // A frame that the table lacks, or one without an icon, is shown as the plain frame.
  view.at<Sprite>("frame").swapPicture(frame && !frame->icon.empty() ? frame->icon : "kit/frame_1");
  view.at<Label>("lbName").setText(role.RoleName);
  view.at<Label>("lbLevel").setText(text(10014, role.Level));
  view.at<Label>("lbFight").setText(foramatCurrency(role.FV));
}
}  // namespace

const ServerEntry* AreaInfo::server(int serverId) const { return onServer(ServerList, serverId); }
const RoleEntry* AreaInfo::role(int serverId) const { return onServer(RoleList, serverId); }

void showServer(Node& view, const ServerEntry& server) {
  constexpr std::uint32_t colors[] = {0x2c7a3f, 0xc8402c, 0x85735a};
  // The state serves twice: as the number in the picture's name and, less one, as the place in
  // colors. Status 0 gives picture 3 and the third colour; an unknown status counts as 2.
  const int state = server.Status == 2 ? 1 : server.Status == 0 ? 3 : 2;  // quiet, crowded, closed
  view.at<Sprite>("state").swapPicture("ui/image/qn_login/serverlist/serverlist_state" + numText(state) + ".png");
  auto& label = view.at<Label>("lbServer");
  label.setText("S-" + numText(server.SortId));
  label.setFill(rgb(colors[state - 1]));
}

// Showing the window only asks for the list; its contents are filled when Event_Refresh_ServerList
// comes. From then on it works on its own copy in area_, which the tabs and cells read until the
// next event.
class qnServerListWnd : public Wnd<qnServerListWnd> {
 public:
  static constexpr WndTraits traits{.layout = "serverlist", .popIn = true};

  qnServerListWnd() {
    registerEvent(Event_Refresh_ServerList, [this] { onServers(); });
  }

 private:
  void onShow() override {
    // Both are hidden until the answer comes, so that neither old servers nor the empty message
    // show meanwhile.
    servers_.visible = at("noRole").visible = false;
    g_Login->reqAreaList();
  }

  // Rounds up, so that a last group that is not full counts too: 21 servers make (21 + 9) / 10 = 3
  // groups.
  int groups() const { return (int(area_.ServerList.size()) + kGroupSize - 1) / kGroupSize; }

  void onServers() {
    // The event can also come while this window is closed or before there is a list to show.
    if (!isShow() || !g_Login->areaInfo || g_Login->areaInfo->ServerList.empty()) return;
    area_ = *g_Login->areaInfo;
    // Opens the group of the last server used, else that of the default one, else the newest.
    // SortId 20 gives 19 / 10 + 1 = 2, and 21 gives 3. A group outside the range falls back to the
    // first.
    const ServerEntry* known = area_.server(g_Login->lastServerId);
    if (!known) known = area_.server(area_.DefaultSid);
    const int group = known ? (known->SortId - 1) / kGroupSize + 1 : groups();
    openTab(group >= 1 && group <= groups() ? group : 1);
  }

  void openTab(int open) {
    // Three groups give the tabs 0, 3, 2, 1: the roles first, then the newest servers.
    std::vector<int> tabs{kRolesTab};
    for (int group = groups(); group > 0; --group) tabs.push_back(group);
    tabs_.fill(std::move(tabs), [this, open](Button& tab, int group) {
      // The last group ends at the number of servers: with 23, group 3 reads S21--S23.
      const int last = std::min(group * kGroupSize, int(area_.ServerList.size()));
      tab.setTitle(group == kRolesTab ? text(10434) : fillText("S%d--S%d", (group - 1) * kGroupSize + 1, last));
      tab.setSelected(group == open);
      tab.onTap([this, group] { openTab(group); });
    });
    std::vector<ServerEntry> servers = serversOf(open);
    at("noRole").visible = servers.empty();
    servers_.visible = !servers.empty();
    servers_.fill(std::move(servers), [this](Button& cell, const ServerEntry& server) { fillCell(cell, server); });
    servers_.scrollToStart();
  }

  std::vector<ServerEntry> serversOf(int tab) const {
    std::vector<ServerEntry> servers;
    // Groups go by place in the list, counted from zero: places 0 to 9 belong to tab 1, place 10
    // to tab 2. The roles tab takes a server from any place and keeps the list's order.
    for (int place = 0; const ServerEntry& server : area_.ServerList)
      if (tab == kRolesTab ? area_.role(server.ServerId) != nullptr : place++ / kGroupSize + 1 == tab)
        servers.push_back(server);
    if (tab != kRolesTab) std::ranges::sort(servers, std::greater{}, &ServerEntry::SortId);
    return servers;
  }

  void fillCell(Button& cell, const ServerEntry& server) {
    showServer(cell, server);
    cell.setSelected(server.ServerId == g_Login->selectServerId);
    const RoleEntry* const role = area_.role(server.ServerId);
    cell.at("role").visible = role != nullptr;
    if (role) showRole(cell, *role);
    cell.onTap([this, chosen = server.ServerId] {
      // Stored before the event goes out, so that whoever handles it reads the new choice.
      g_Login->selectServerId = chosen;
      hide();
      g_GameEventMgr.sendEvent(Event_Select_Server);
    });
  }

  AreaInfo area_;
  ListView &tabs_ = at<ListView>("listTabs"), &servers_ = at<ListView>("listServers");
};

void mxLoginScene::showServerList() { showWnd<qnServerListWnd>(); }
