// What somebody has shared, in full: a draw, a team, a comment on a hero, a piece with five like holes.
#include <algorithm>

#include "engine/log.h"
#include "engine/stage.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/known_row.h"
#include "gamebase/slots.h"
#include "gamebase/ui_animation.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/intro_handler.h"
#include "gamecore/icons.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/player_card.h"
#include "gamelogic/chat/screens.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/equip_detail.h"
#include "gamelogic/common/equip_reveal.h"
#include "gamelogic/common/hero_face.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/encyclopaedia/screens.h"
#include "gamelogic/friends/msg_friends.h"
#include "gamelogic/hero/msg_hero.h"
#include "gamelogic/tips/screens.h"

class qnChatBarInfoWnd : public Wnd<qnChatBarInfoWnd> {
 public:
  static constexpr WndTraits traits{.layout = "chat_barinfo", .keep = ERetainLevel::Lv2, .full = true};

  qnChatBarInfoWnd() {
    at("price").visible = false;
    for (const char* effect : {"effectRays", "effectLight"}) at<mxUIAnimation>(effect).setAnimation("yellow");
    at<mxUIAnimation>("effectTitle").setAnimation("loop", true);
    button("btnSure", [this] { hide(); });
    button("btnAgain", [this] { onTry(); });
  }

  // `drawn` is a copy because it is filtered here. Heroes without a table row must go before the
  // cards are filled, since each card looks its row up as a known one.
  void refresh(std::vector<Award> drawn, bool isSeasonDraw) {
    isSeasonDraw_ = isSeasonDraw;
    std::erase_if(drawn, [](const Award& award) { return !mxHeroTable.getRecord(award.id); });
    fillSlots(at("cards"), drawn, [](Node& card, const Award& award) {
      const HeroRow& hero = knownRow(mxHeroTable.getRecord(award.id));
      // The numbers of the card pictures run two ahead of the rarity: rarity 3 takes card_5.
      card.at<Sprite>("frame").swapPicture("parts/card_" + numText(hero.rarity + 2));
      card.at<Sprite>("art").swapPicture(getHeroHandbookPath(hero.avatarId));
      card.at<Sprite>("rarity").swapPicture(getRarityIconPath(hero.rarity));
      card.at<Label>("lbName").setText(hero.name);
      card.at("new").visible = card.at("count").visible = false;
    });
    g_Audio.playSound("audio/sound/dw_rise_normal.mp3");
  }

 private:
  // Leads to the place where the player can draw for himself, the season's or the ordinary one,
  // whichever the shared draw came from. This window and the chat are closed first.
  void onTry() {
    hide();
    g_Windows.hide("qnChatWnd");
    execLink(isSeasonDraw_ ? "season" : "bar");
    stage().announce(Arrival::Told);  // "Recruit ×10" lies there
  }

  // Kept from refresh for onTry, which runs only when the button is tapped.
  bool isSeasonDraw_ = false;
};

class qnChatFormationInfoWnd : public Wnd<qnChatFormationInfoWnd> {
 public:
  static constexpr WndTraits traits{.layout = "chat_formationinfo", .keep = ERetainLevel::Lv2};

  qnChatFormationInfoWnd() { closeOutside(at("panel")); }

  void refresh(const TipsInfo& player) {
    const long long playerId = player.RoleBaseInfo.RoleId;
    at<Label>("lbPlayer").setText(player.RoleBaseInfo.RoleName);
    // The button is bound again at each refresh, so that it holds the id of the player now shown.
    // It is hidden for id 0 and for the player's own team.
    button("btnFight", [this, playerId] { onGo(playerId); }).visible = playerId && playerId != g_Self->getPlayerId();
    for (int position = 1; position <= 5; ++position) {
      // Heroes are found by their Index, not by their order in the list. The five positions have
      // the odd ones: position 1 is Index 1, position 3 is Index 5, position 5 is Index 9.
      const auto hero = std::ranges::find(player.HeroList, 2 * position - 1, &CardHero::Index);
      Node& cell = at("position" + numText(position) + "/hero");
      // An empty place and a hero that the table doesn't know look the same: the cell is hidden.
      // Only after this test may `hero` be dereferenced.
      cell.visible = hero != player.HeroList.end() && mxHeroTable.getRecord(hero->TemplateId);
      if (!cell.visible) continue;
      // The detail is copied into the tap, because `player` need not outlive this call.
      showFace(cell, faceOf(*hero)).onTap([detail = hero->detail()] { showTipHeroWnd(detail, false); });
    }
  }

 private:
  void onGo(long long playerId) {
    // While the function is locked both windows stay open.
    if (!attempt({unlocked(EFuncType::FriendsCombat)})) return;
    hide();
    g_Windows.hide("qnChatWnd");
    GS_Friends_FightPreview_Req(playerId);
  }
};

// Shows one comment and lets the player vote on it. A vote only sends a request; numbers and
// selected buttons change when Event_Update_IntroHero arrives and the handler still knows the
// comment.
class qnChatHeroCommentInfoWnd : public Wnd<qnChatHeroCommentInfoWnd> {
 public:
  static constexpr WndTraits traits{.layout = "chat_herocommentinfo", .keep = ERetainLevel::Lv2};

  qnChatHeroCommentInfoWnd() {
    closeOutside(at("panel"));
    button("btnZan", [this] { vote(ELikeState::Like); });
    button("btnCai", [this] { vote(ELikeState::Dislike); });
    button("btnGo", [this] { showHeroIntroduceWnd(heroTid_, kCommentsTab); });
    whileShown({Event_Update_IntroHero}, [this] {
      if (const IntroComment* const voted = g_Self->kIntroHandler->getCommentDetail(comment_.CommentId))
        showVotes(*voted);
    });
  }

  // The hero must be in the table, as his name is read without a check; showChatHeroCommentInfoWnd
  // makes sure of that before it opens the window.
  void refresh(int heroTid, const IntroComment& comment) {
    heroTid_ = heroTid;
    qnItem hero(at("hero"));
    hero.refreshAward({EResourceType::Hero, heroTid}, {.count = false});
    hero.setNeedTip(false);
    mxHeroHelper::setAvatarDescPath(at("caption"), heroTid, true);
    at<Label>("lbTitle").setText(knownRow(mxHeroTable.getRecord(heroTid)).name);
    at<Label>("lbComment").setText(comment.Comment);
    showVotes(comment);
  }

 private:
  static constexpr int kCommentsTab = 3, kHot = 10;

  void showVotes(const IntroComment& comment) {
    // The copy gives vote() the comment's id and the player's present vote, so it has to be
    // renewed with every change of the votes.
    comment_ = comment;
    // Subtracting as double keeps large counts from overflowing and more dislikes than likes from
    // wrapping. The lead must exceed 10: 25 to 14 is hot, 24 to 14 is not.
    at("hot").visible = double(comment.Like) - comment.Dislike > kHot;
    at<Button>("btnZan").setTitle(numText(comment.Like));
    at<Button>("btnCai").setTitle(numText(comment.Dislike));
    at<Button>("btnZan").setSelected(comment.SelfState == ELikeState::Like);
    at<Button>("btnCai").setSelected(comment.SelfState == ELikeState::Dislike);
  }

  // The same vote again takes it back.
  void vote(ELikeState state) {
    // From Like, a tap on Like sends Empty and a tap on Dislike sends Dislike, so changing sides
    // takes one request.
    GS_Intro_HeroCommentLike_Req(comment_.CommentId, comment_.SelfState == state ? ELikeState::Empty : state);
  }

  int heroTid_ = 0;
  IntroComment comment_;
};

class qnChatHole5InfoWnd : public Wnd<qnChatHole5InfoWnd> {
 public:
  static constexpr WndTraits traits{.layout = "chat_hole5info", .keep = ERetainLevel::Lv2, .full = true};

  qnChatHole5InfoWnd() {
    button("btnTouchTest", [this] { hide(); });
  }
  void refresh(const EquipInfo& equip) {
    showGemHoles(*this, equip);
    revealEquipment(*this, equip.TemplateId, equip.Quality);
  }

 private:
  // The reveal started in refresh must not run on in a window that is no longer seen.
  void onHide() override { stopActions(); }
};

void showChatBarInfoWnd(const std::vector<Award>& drawn, bool isSeasonDraw) {
  openWnd<qnChatBarInfoWnd>(drawn, isSeasonDraw);
}
void showChatFormationInfoWnd(const TipsInfo& player) { openWnd<qnChatFormationInfoWnd>(player); }
void showChatHole5InfoWnd(const EquipInfo& equip) { openWnd<qnChatHole5InfoWnd>(equip); }

// One JSON object holds both the hero's TemplateId and the fields of the comment, so it is read
// twice. An unknown hero is logged and opens nothing.
void showChatHeroCommentInfoWnd(const Json& commentDetail) {
  const int heroTid = fromJson<int>(at(commentDetail, "TemplateId"));
  if (!mxHeroTable.getRecord(heroTid)) return echoInfo("error hero template id: " + numText(heroTid));
  openWnd<qnChatHeroCommentInfoWnd>(heroTid, fromJson<IntroComment>(commentDetail));
}
