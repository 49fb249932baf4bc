// Who the player is and how far he has come.
#include "engine/button.h"
#include "engine/progress_bar.h"
#include "gamebase/count_text.h"
#include "gamebase/language.h"
#include "gamebase/native.h"
#include "gamebase/services.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/goals/task_tables.h"
#include "gamecore/guild/legion_handler.h"
#include "gamecore/icons.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/look_tables.h"
#include "gamecore/player/player_levels.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/common/player_head.h"
#include "gamelogic/common/web_link.h"
#include "gamelogic/guild/msg_legion.h"
#include "gamelogic/login/login.h"
#include "gamelogic/login/msg_login.h"
#include "gamelogic/settings/screens.h"
#include "gamelogic/settings/set_tab.h"

namespace {
// What support asks for; it reads the same in every language.
std::string versionText() {
  // With channel 7 and current version 1.2 the line ends in "-7-1.2"; outside the two Chinese
  // languages a dash and the language key follow.
  const bool isChinese = g_eLanguage == ELanguageType::zh_cn || g_eLanguage == ELanguageType::zh_tw;
  return "Game Version: " + g_Login->readResVersion() + " " + getSystemName() + "-" + numText(g_Login->channel) + "-" +
         g_VersionMgr.getCurVersion() + (isChinese ? "" : "-" + std::string(getLanguageKey()));
}

// Taps are wired once, in the constructor. Everything shown is written anew by refresh(), which
// also serves as the answer to changed data, because onDataUpdate() is not overridden here.
class qnSetWnd_Info : public SetTab {
 public:
  qnSetWnd_Info(Node& layer, const std::function<void(int)>& selectTab) : layer_(layer) {
    // The lambda holds its own copy of selectTab, because the reference is good only while the
    // constructor runs and the tap comes much later.
    on("btnHead", [selectTab] { selectTab(ESetTab::Head); });
    on("btnHeadFrame", [selectTab] { selectTab(ESetTab::HeadFrame); });
    on("btnStyle", [] { showPlayerStyleWnd(); });
    on("btnName", [] { showChangeNameWnd(); });
    // The legion's id is read at the tap and not when the button is wired, so a player who has
    // changed his legion asks about the present one.
    on("btnLegion", [] { GS_Legion_TipsInfo_Req(g_GameData->LegionInfo->LegionId); });
    on("btnCall", [] { LinkToURL(g_Services.communityUrl); });
    on("btnReturn", GL_Game_LoginOut_Req);
  }

  void refresh() override {
    const RoleBaseInfo& role = *g_GameData->RoleBaseInfo;
    showLooks(role);
    write("lbName", role.RoleName);
    write("lbVip", "VIP" + numText(role.VipLevel));
    write("lbFight", foramatCurrency(role.FV));
    showLevel(role.Level, g_GameData->RoleCommonInfo->RoleExp);
    write("id/value", numText(role.RoleId));
    write("server/value", setServerString(role.ServerId));
    // The level comes first in the pair but is written last. Only its remainder by 1000 is shown:
    // level 3012 in chapter 3 reads "3-12".
    const auto [level, chapter] = g_Self->kForceHandler->getCurForceLevelId();
    write("stage/value", numText(chapter) + "-" + numText(level % 1000));
    showPeerage(g_GameData->PeerageInfo->BaseInfo.PeerageId);
    showLegion();
    // Writes the countdown at once, so that the label does not wait for the next second to be
    // right.
    onSecond();
    // The row needs both an address to open and a build where g_TSCheck is off.
    layer_.at("btnCall").visible = !g_TSCheck && !g_Services.communityUrl.empty();
    write("lbVersion", versionText());
  }

  void onSecond() override { write("refresh/value", g_Self->kTimeHandler->getRefreshLeftTime().text); }

 private:
  void showLooks(const RoleBaseInfo& role) {
    showPlayerCard(layer_.at("card"), role);
    layer_.at<Sprite>("btnHead/icon").swapPicture(getPlayerHeadIconPath(role.HeadId));
    layer_.at<Sprite>("btnHeadFrame/icon").swapPicture(getHeadFramePath(role.HeadFrameId));
    layer_.at("btnHeadFrame/point").visible = g_Self->kItemHandler->hasHeadFrameFirstNotify();
    layer_.at("btnStyle/point").visible = g_Self->kItemHandler->hasStyleFirstNotify();
  }

  // At the top level the experience stands alone behind "exp:", and "MAX " goes before the level.
  // Below it the text sets the experience against what the level needs.
  void showLevel(int level, long long exp) {
    const bool isTop = level >= MAX_ROLE_LEVEL;
    write("lbLevel", (isTop ? "MAX " : "") + text(10014, level));
    write("lbExp", isTop
                       ? "exp:" + foramatCurrency(double(exp))
                       : outOf(foramatCurrency(double(exp)), foramatCurrency(mxPlayerUpgradeTable.getExpNeed(level))));
    // The bar stops at 99.9, so even experience worth 120 percent of the need does not draw it as
    // full.
    layer_.at<ProgressBar>("barExp").setPercentage(std::min(mxPlayerUpgradeTable.getExpPercent(level, exp), 99.9f));
  }

  void showPeerage(int peerageId) {
    // A peerage without a name in the table gets text 10296 instead, while the colour is still
    // asked for by the same id.
    const std::string name = mxPeerageTable.getPeerageName(peerageId);
    write("peerage/value", name.empty() ? text(10296) : name);
    layer_.at<Label>("peerage/value").setFill(mxPeerageTable.getPeerageColor(peerageId));
  }

  void showLegion() {
    const Part<LegionDetail>& detail = g_Self->kLegionHandler->legionDetail;
    // An id alone is not enough: the name sits in detail, which is read only when it is there. The
    // order in the condition leaves detail untested for a player without a legion.
    const bool isKnown = g_GameData->LegionInfo->LegionId > 0 && detail;
    write("legion/value", isKnown ? detail->LegionBaseInfo->LegionName : text(10295));
    // The button goes together with the name, so its request is offered only with a legion id
    // above 0.
    layer_.at("btnLegion").visible = isKnown;
  }

  void on(std::string_view button, std::function<void()> tap) { layer_.at<Button>(button).onTap(std::move(tap)); }
  void write(std::string_view label, const std::string& words) { layer_.at<Label>(label).setText(words); }

  Node& layer_;
};
}  // namespace

std::unique_ptr<SetTab> createInfo(Node& layer, std::function<void(int)> selectTab) {
  return std::make_unique<qnSetWnd_Info>(layer, selectTab);
}
