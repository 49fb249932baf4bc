// Who another player is, his team, and what can be done with him where the card was asked for.
#include <algorithm>

#include "engine/log.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamecore/contests/arena_handler.h"
#include "gamecore/guild/legion_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/chat_handler.h"
#include "gamecore/social/friend_handler.h"
#include "gamecore/social/friends_tables.h"
#include "gamelogic/arena/msg_arena.h"
#include "gamelogic/arena/screens.h"
#include "gamelogic/chat/screens.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/hero_face.h"
#include "gamelogic/common/player_head.h"
#include "gamelogic/friends/friend_cells.h"
#include "gamelogic/friends/msg_friends.h"
#include "gamelogic/friends/screens.h"
#include "gamelogic/guild/msg_legion.h"
#include "gamelogic/guild/office.h"
#include "gamelogic/tips/screens.h"

// A single window serves several places, told apart by kind_. refresh stores the answer and fills
// everything; later events redo only the buttons, from the stored kind and the current state of
// the handlers.
class qnTipPlayerWnd : public Wnd<qnTipPlayerWnd> {
 public:
  static constexpr WndTraits traits{.layout = "tip_player"};

  qnTipPlayerWnd() {
    closeOutside(at("panel"));
    // RoleAuxInfo is optional, yet read here without a test: showWhereabouts shows this button
    // only if a guild name was found in it, and refreshLegion hides it.
    button("btnLegion", [this] { GS_Legion_TipsInfo_Req(playerInfo_.RoleAuxInfo->LegionId); });
    button("btnFormation", [this] { showChatFormationInfoWnd(playerInfo_); });
    button("btnArenaFight", [this] { onArenaFight(); });
    button("btnArenaSweep", [this] { onArenaSweep(); });
    button("btnChat", [this] { onFriendChat(); });
    button("btnChallenge", [this] {
      attempt({unlocked(EFuncType::FriendsCombat)}, [this] { GS_Friends_FightPreview_Req(role().RoleId); });
    });
    button("btnDelete", [this] { onFriendDelete(); });
    button("btnAdd", [this] { onAddFriend(); });
    button("btnShield", [this] { onShiled(); });
    // Either preview leads on to a fight, so the card gives way to what comes next.
    whileShown({Event_GS_Arena_FightPreview_Ack, Event_FightPreview_Ack}, [this] { hide(); });
    whileShown({Event_Update_ArenaInfo}, [this] { refreshArena(); });
    // A deletion confirmed while the card is open arrives this way and swaps the delete button for
    // the add button.
    whileShown({Event_FriendsReferesh}, [this] { showActions(); });
    whileShown({Event_FriendApply}, [this] { refreshAdd(); });
  }

  // The fields are set before anything is shown, because the functions below read them and take no
  // arguments of their own.
  void refresh(TipsInfo player, int kind, int param) {
    playerInfo_ = std::move(player);
    kind_ = kind;
    param_ = param;
    showRole();
    kind == EFormationTip::Legion ? refreshLegion() : showWhereabouts();
    showTeam();
    showActions();
  }

 private:
  const RoleBaseInfo& role() const { return playerInfo_.RoleBaseInfo; }

  void showRole() {
    showPlayerCard(at("card"), role());
    at<Label>("lbName").setText(role().RoleName);
    at<Label>("lbVip").setText("VIP" + numText(role().VipLevel));
    at<Label>("lbLevel").setText(text(10014, role().Level));
    at<Label>("lbServer").setText(setServerString(role().ServerId));
    at<Label>("lbFight").setText(foramatCurrency(role().FV));
  }

  // A player without RoleAuxInfo is treated like one with an empty guild name: both get the text
  // for no guild and no guild button. The presence label needs its own test, as RoleStateInfo may
  // be missing independently.
  void showWhereabouts() {
    const std::string guild = playerInfo_.RoleAuxInfo.value_or(RoleAuxInfo()).LegionName;
    showFacts(10607, guild.empty() ? text(10295) : guild, 11476);
    at("btnLegion").visible = !guild.empty();
    at("office").visible = false;
    at("lbLogin").visible = playerInfo_.RoleStateInfo.has_value();
    if (playerInfo_.RoleStateInfo) showPresence(at<Label>("lbLogin"), *playerInfo_.RoleStateInfo);
  }

  // Sets the same three nodes that showWhereabouts sets, the other way round. Both must cover them
  // all, or a card refreshed with another kind would keep leftovers of the last one.
  void refreshLegion() {
    showFacts(10397, numText(param_), 11477);
    at("btnLegion").visible = at("lbLogin").visible = false;
    at("office").visible = true;
    setLegionOffice(at<Label>("lbOffice"), g_Self->kLegionHandler->getOfficeById(role().RoleId));
  }

  void showFacts(int firstCaption, std::string first, int secondCaption) {
    at<Label>("lbCaption1").setText(text(firstCaption));
    at<Label>("lbLegion").setText(std::move(first));
    at<Label>("lbCaption2").setText(text(secondCaption));
  }

  // Works on a copy, so playerInfo_ keeps the full list. Heroes with an Index above 9 are left out
  // (9 stays, 10 goes), and so are those whose template the hero table lacks; the latter are
  // logged first.
  void showTeam() {
    std::vector<CardHero> team = playerInfo_.HeroList;
    std::erase_if(team, [](const CardHero& hero) {
      if (!mxHeroTable.getRecord(hero.TemplateId)) echoInfo("error hero template id: " + numText(hero.TemplateId));
      return hero.Index > 9 || !mxHeroTable.getRecord(hero.TemplateId);
    });
    fillSlots(at("heroes"), team, [](Node& cell, const CardHero& hero) {
      // The detail is captured by value, since the copied team is gone by the time of a tap.
      showFace(cell, faceOf(hero)).onTap([detail = hero.detail()] { showTipHeroWnd(detail, false); });
    });
  }

  // Friend or stranger is decided afresh for cards from the guild and from friends, in a local
  // variable, so kind_ still tells where the card was asked for when the next event comes. The
  // player's own card has its kind replaced by 0 before the panels are chosen.
  void showActions() {
    const mxFriendHandler& friends = *g_Self->kFriendHandler;
    int kind = kind_;
    if (kind == EFormationTip::Legion || kind == EFormationTip::Friend)
      kind = friends.isFriendByRoleId(role().RoleId) ? EFormationTip::Friend : EFormationTip::Stranger;
    if (role().RoleId == g_Self->getPlayerId()) kind = 0;
    at("arena").visible = kind == EFormationTip::Arena;
    at("company").visible = kind == EFormationTip::Friend || kind == EFormationTip::Stranger;
    at("btnDelete").visible = kind == EFormationTip::Friend;
    at("btnAdd").visible = at("btnShield").visible = kind == EFormationTip::Stranger;
    refreshAdd();
    refreshArena();
  }

  // Turned off for those already asked. The list grows only when the answer to an application
  // arrives, which is why Event_FriendApply calls this again.
  void refreshAdd() { at<Button>("btnAdd").setEnabled(!g_Self->kFriendHandler->bInAddFriendsList(role().RoleId)); }

  // ---- In the arena

  // Who stands below the player is beaten without a fight.
  void refreshArena() {
    // A larger number is a lower rank: with the player at 100, an opponent at 120 can be swept and
    // one at 80 cannot.
    at("btnArenaSweep").visible = param_ > g_GameData->ArenaInfo->Rank;
    for (const char* name : {"btnArenaFight", "btnArenaSweep"})
      at<Button>(name).setGray(!g_Self->kArenaHandler->hasArenaCanFight());
  }

  void onArenaFight() {
    if (canChanllenge()) GS_Arena_FightPreview_Req(role().RoleId, param_);
  }

  // The request names no opponent, unlike the one for a fight, which sends the role id and the
  // rank.
  void onArenaSweep() {
    if (!canChanllenge()) return;
    hide();
    GS_Arena_SaoDang_Req();
  }

  // ---- With a friend or a stranger

  void onFriendChat() {
    // If the private chat does not open, the card and the friend window stay where they are;
    // otherwise both make room for it.
    if (!showChatPrivate(role())) return;
    hide();
    g_MainScene->hideFriendWnd();
  }

  // With a daily limit of 10 and 4 deletions made, the question says 6 left; with 12 made the
  // difference is -2 and it says 0. Without FriendsInfo it also says 0. The id is copied into the
  // callback because the card is already hidden when the player confirms, and may show somebody
  // else by then.
  void onFriendDelete() {
    const int left = g_GameData->FriendsInfo ? kFriendsBaseTable->delDaily - g_GameData->FriendsInfo->DelCount : 0;
    hide();
    showMessageBoxWnd(text(10845, role().RoleName, std::max(0, left)),
                      [id = role().RoleId] { GS_Friends_Delete_Req(id); });
  }

  void onAddFriend() {
    if (mxFunHelper.isLockAndTip(EFuncType::Friends)) return;
    GS_Friends_Apply_Req(role().RoleId);
  }

  // A player who is shielded already is not saved a second time, but the bubble appears in both
  // cases.
  void onShiled() {
    mxChatHandler& chat = *g_Self->kChatHandler;
    if (!chat.bShield(role().RoleId)) chat.saveShielding(ShieldEntry::of(role()));
    g_Bubble.bubbleInfo(text(10686));
  }

  TipsInfo playerInfo_;
  int kind_ = 0, param_ = 1;
};

// Without a RoleBaseInfo object there is nobody to show, so a card still open is closed instead of
// being filled with blanks.
void showTipPlayerWnd(const Json& tipsInfo, int kind, int param) {
  if (!at(tipsInfo, "RoleBaseInfo").is_object()) return hideWnd<qnTipPlayerWnd>();
  openWnd<qnTipPlayerWnd>(fromJson<TipsInfo>(tipsInfo), kind, param);
}
