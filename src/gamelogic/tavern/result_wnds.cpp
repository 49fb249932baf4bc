// What a draw has brought, turned over card by card.
#include <algorithm>

#include "engine/stage.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/known_row.h"
#include "gamebase/ui_animation.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/icons.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/chat_handler.h"
#include "gamecore/social/chat_record.h"
#include "gamecore/trade/bar_handler.h"
#include "gamecore/trade/bar_tables.h"
#include "gamecore/trade/vip_handler.h"
#include "gamelogic/chat/broadcast.h"
#include "gamelogic/chat/msg_chat.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/tavern/parts.h"
#include "gamelogic/tavern/screens.h"
#include "gamelogic/vip/screens.h"

namespace {
// Awards other than heroes count as 0, so fragments do not raise the colour of the light in
// beginReveal.
int rarityOf(const Award& award) { return award.type == EResourceType::Hero ? mxHeroTable.getHeroRarity(award.id) : 0; }
std::string gradeOf(int rarity) {
  return rarity >= ERarityType::SSR ? "yellow" : rarity == ERarityType::SR ? "purple" : "blue";
}
// A new hero is shown off from SR upwards, one the player has already only from SSR: an SR hero
// gets his own window the first time and not again.
bool earnsHeroCard(const Award& award) { return rarityOf(award) >= (award.bHave ? ERarityType::SSR : ERarityType::SR); }

// ---- A card: <tb_bar/> ----

// A hero whom the player has already shows the fragments that came in his place.
void fillCard(Node& card, const Award& award) {
  // The id is looked up among the heroes whatever the award's type, so even fragments must carry
  // the id of their hero.
  const HeroRow& hero = knownRow(mxHeroTable.getRecord(award.id));
  const bool isHero = award.type == EResourceType::Hero;
  // The frames are numbered two above the rarity: rarity 3 takes card_5.
  card.at<Sprite>("frame").swapPicture("parts/card_" + numText(hero.rarity + 2));
  card.at<Sprite>("art").swapPicture(getHeroHandbookPath(hero.avatarId));
  card.at<Sprite>("rarity").swapPicture(getRarityIconPath(hero.rarity));
  card.at<Label>("lbName").setText(hero.name);
  card.at("new").visible = isHero && !award.bHave;
  card.at("fragment").visible = !isHero;
  card.at("count").visible = !isHero || award.bHave;
  // For a hero the number is what composing him takes, and it is seen only if the player has him
  // already; for fragments it is the count of the award.
  const double count = isHero ? mxHeroStarUpgradeTable.getHeroComposeNeed(hero.id).frag : award.count;
  card.at<Label>("lbCount").setText("×" + numText(count));
  card.at<mxUIAnimation>("flip").refreshBone("effect/spine/ui_chouka/ui_chouka_" + gradeOf(hero.rarity));
}

void showSide(Node& card, bool faceUp) {
  card.at("face").visible = faceUp;
  card.at("cover").visible = !faceUp;
}

// Called each frame: the spine animation moves only its bone, and this carries the bone's scale
// and height over to the card's body. Without skeleton or bone the body stays as it is. On a card
// 200 high, a bone at 15 puts the body at 115.
void followFlip(Node& card) {
  Skeleton* const flip = card.at<mxUIAnimation>("flip").skeleton();
  const auto bone = flip ? flip->findBone("kapai") : std::nullopt;
  if (!bone) return;
  Node& body = card.at("body");
  body.scale = bone->scale;
  body.position.y = card.size.h / 2 + bone->position.y;
}

// ---- The window, for one card or ten ----

class DrawResult : public mxBaseWnd {
 public:
  DrawResult(std::string name, const WndTraits& traits) : mxBaseWnd(std::move(name), traits) {
    button("btnSure", [this] { hide(); });
    button("btnAgain", [this] {
      // Draws as many as the window has cards, whatever came last time. It closes only if the
      // request went out; otherwise the player keeps his result before him.
      if (onBar(barType_, int(cards_.children().size()), true)) hide();
    });
    registerEvent(Event_Update_Data, [this] { refreshPrice(); });
    // Cards lean, grow and turn over about their middles.
    for (const auto& card : cards_.children()) card->anchor = card->at("body").anchor = {0.5f, 0.5f};
  }

  void refresh(int barType, std::vector<Award> heroes, std::vector<Award> money) {
    barType_ = barType;
    drawn_ = std::move(heroes);
    money_ = std::move(money);
    // turnOver takes the card of the same index, so there must never be more awards than cards.
    drawn_.resize(std::min(drawn_.size(), cards_.children().size()));
    for (const auto& card : cards_.children()) card->visible = false;
    // nodeRight_ is also the sign that the reveal is over: isRevealed reads its visibility, so it
    // must be hidden before each new one.
    nodeRight_.visible = title_.visible = false;
    refreshPrice();
    beginReveal();
  }

  void onFrameUpdate(float) override {
    for (const auto& card : cards_.children())
      if (card->visible) followFlip(*card);
  }

 protected:
  int barType() const { return barType_; }
  const std::vector<Award>& drawn() const { return drawn_; }
  bool isRevealed() const { return nodeRight_.visible; }

 private:
  // In seconds: from one card to the next, and from a card's entry to the moment it stands
  // edge-on.
  static constexpr float kApart = 1 / 6.f, kEdgeOn = 4 / 30.f;

  void refreshPrice() { showPrice(at("price"), barDrawCost(barType_, int(cards_.children().size()))); }

  // Pauses the broadcast, lights the stage in the colour of the rarest hero and starts the chain
  // of turnOver. Either endReveal or onHide lets the broadcast go on.
  void beginReveal() {
    g_Broadcast.pause();  // it would tell the player what he is about to see
    int best = 0;
    for (const Award& award : drawn_) best = std::max(best, rarityOf(award));
    for (const char* effect : {"effectRays", "effectLight"}) at<mxUIAnimation>(effect).setAnimation(gradeOf(best));
    // Drops the timers of an earlier reveal, which would otherwise turn cards along with this one.
    stopActions();
    after(1, [] { g_Audio.playSound("audio/sound/dw_rise_normal.mp3"); });
    after(5 / 3.f, [this] {
      title_.visible = true;
      at<mxUIAnimation>("effectTitle").playAnimationOnce("enter", "loop");
      turnOver(0);
    });
  }

  // That card, and after it the others.
  void turnOver(size_t index) {
    // The chain ends here, at once if nothing was drawn. Ten cards without a showcase take 10/6,
    // about 1.67 seconds, from the first to the end.
    if (index >= drawn_.size()) return endReveal();
    const Award& award = drawn_[index];
    Node& card = *cards_.children()[index];
    fillCard(card, award);
    showSide(card, false);
    card.visible = true;
    card.at<mxUIAnimation>("flip").playAnimationOnce("enter", "loop");
    // The cover gives way to the face after about 0.13 seconds, while the card is too thin for the
    // change to be seen.
    after(kEdgeOn, [&card] {
      showSide(card, true);
      g_Audio.playSound(AudioDefine::UI_AWARD);
    });
    const auto goOn = [this, index] { after(kApart, [this, index] { turnOver(index + 1); }); };
    if (!earnsHeroCard(award)) return goOn();
    // The next card waits until the player has closed the hero's window, which gets goOn as its
    // follower. It opens after about 0.67 seconds, so that the card is seen first.
    after(kApart + 0.5f, [award, goOn] { showBarGetHeroCardWnd({award}, goOn); });
  }

  void endReveal() {
    g_Broadcast.resume();
    nodeRight_.visible = true;
    stage().announce(Arrival::Told);
    if (!money_.empty()) showAwardWnd(money_, 1);
  }

  void onHide() override {
    // Needed for a window closed in the middle of the reveal, which never reaches endReveal;
    // without it the broadcast would stay paused.
    g_Broadcast.resume();
    stopActions();
    g_MainScene->refreshCityHero();
  }

  Node &cards_ = at("cards"), &nodeRight_ = at("nodeRight"), &title_ = at("title");
  int barType_ = EBarType::Normal;
  std::vector<Award> drawn_, money_;
};
}  // namespace

class qnBarGetItemWnd : public Wnd<qnBarGetItemWnd, DrawResult> {
 public:
  static constexpr WndTraits traits{.layout = "bar_item", .full = true};
};

class qnBarGetTenWnd : public Wnd<qnBarGetTenWnd, DrawResult> {
 public:
  static constexpr WndTraits traits{.layout = "bar_ten", .full = true};

  qnBarGetTenWnd() {
    button("btnShare", [this] { onBarShare(); });
    button("btnSure", [this] {
      hide();
      // The exchange empties the gift as it reads it, so one gift is offered once. None, or 0,
      // opens nothing.
      if (const int gift = std::exchange(g_Self->kVipHandler->bnewGrowGift, {}).value_or(0); gift > 0)
        showGrowthGiftWnd(gift);
    });
  }
  // Going back is ignored until all cards are turned.
  void onBackspace() override {
    if (isRevealed()) hide();
  }

 private:
  void onBarShare() {
    if (!g_Self->kChatHandler->isCdEnd(EChatType::EWorld)) return;
    // Request and awards are fixed when the question opens, so the answer does not depend on what
    // the window holds by then.
    showMessageBoxWnd(text(11312), [request = barType() == kSeasonBar ? CS_Chat_SeasonHero_Req : CS_Chat_BarShare_Req,
                                    awards = drawn()] {
      request(EChatType::EWorld, awards);
      g_Bubble.bubbleInfo(text(11313));
    });
  }
};

void showBarGetItemWnd(int barType, const Award& drawn, const std::vector<Award>& money) {
  openWnd<qnBarGetItemWnd>(barType, std::vector{drawn}, money);
}
void showBarGetTenWnd(int barType, const std::vector<Award>& drawn, const std::vector<Award>& money) {
  // The window of a single draw may still be open beneath; it is closed so that one result shows
  // at a time.
  hideWnd<qnBarGetItemWnd>();
  openWnd<qnBarGetTenWnd>(barType, drawn, money);
}
