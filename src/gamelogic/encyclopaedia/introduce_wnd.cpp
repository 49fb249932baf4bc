// Any hero of the game, owned or not: who he is, whom he fights well with, and what players think of him.
#include "engine/edit_box.h"
#include "engine/list_view.h"
#include "gamebase/bubble.h"
#include "gamebase/count_text.h"
#include "gamebase/known_row.h"
#include "gamebase/services.h"
#include "gamebase/tab_wnd.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/intro_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/common/hero_face.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/common/hero_stage.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/web_link.h"
#include "gamelogic/encyclopaedia/pages.h"
#include "gamelogic/encyclopaedia/screens.h"
#include "gamelogic/hero/msg_hero.h"
#include "gamelogic/sources/screens.h"

// Everything shown hangs on heroTid_, and refreshDetail is the one way to change it, both on
// opening and from the strip. It asks for the score and selects a tab; doSelectTab then asks for
// the tab's data if it is due and draws what is already known. When an answer comes, its event
// redraws the score or the page.
class qnHeroIntroduceWnd : public Wnd<qnHeroIntroduceWnd, mxTabWnd> {
 public:
  static constexpr WndTraits traits{.layout = "herointroduce", .full = true};

  qnHeroIntroduceWnd() {
    // The order of the tabs must match the enum Tab, which counts from 1.
    initTab({"tabInfo", "tabSquad", "tabComment"}, {"pageInfo", "pageSquad", "pageComment"}, 0);
    button("btnEdit", [this] { attempt({need(isOwned(), 11207)}, [this] { showHeroIntroduceScoreWnd(heroTid_); }); });
    button("btnGetway", [this] { showHeroGetWay(heroTid_); });
    button("btnCommunity", [] { LinkToURL(g_Services.communityUrl); });
    at("community").visible = !g_Services.communityUrl.empty();
    input_.setMaxLength(MAX_CHAT_LEN);
    whileShown({Event_Intro_HeroStar}, [this] { refreshScore(); });
    whileShown({Event_Update_IntroHero}, [this] { showPage(); });
  }

  void refresh(int heroTid, int tab) {
    std::vector<const HeroRow*> heroes = mxHeroTable.getNeedShowList();
    // The highest index comes first; equal ones keep the table's order.
    std::ranges::stable_sort(heroes, std::ranges::greater{}, &HeroRow::index);
    // For a hero who isn't in the strip this is the size of the list, and the strip is then not
    // scrolled.
    const size_t place = size_t(std::ranges::find(heroes, heroTid, &HeroRow::id) - heroes.begin());
    strip_.fill(heroes, [this](Node& cell, const HeroRow* hero) { showInStrip(cell, *hero); });
    // A tab out of range is brought to the nearest: 0 opens the facts, 9 the comments.
    refreshDetail(heroTid, std::clamp<int>(tab, kInfo, kComment));
    // The cells must have their places before the strip can scroll to one.
    settle();
    if (place < heroes.size()) strip_.scrollToCell(int(place));
  }

 private:
  enum Tab { kInfo = 1, kSquad, kComment };

  bool isOwned() const { return ownHero(heroTid_) != nullptr; }

  void showInStrip(Node& cell, const HeroRow& hero) {
    HeroFace face = faceOf(hero);
    face.quality = hero.rarity + 2;
    face.selected = hero.id == heroTid_;
    cell.name = "hero" + numText(hero.id);
    // `hero` is a row of the hero table, not of the list local to refresh, so the tap may hold a
    // reference. The tab is read at the touch: another hero opens on the page in view.
    showFace(cell, face).onTap([this, &hero] { refreshDetail(hero.id, currTab()); });
  }

  void refreshDetail(int heroTid, int tab) {
    // exchange gives back the former hero. What was typed for him is dropped; for the same hero it
    // stays.
    if (std::exchange(heroTid_, heroTid) != heroTid) input_.setText("");
    // -1 makes both requests due at once, as what was fetched belongs to the former hero.
    lastTeamTime_ = lastCommentTime_ = -1;
    GS_Intro_HeroStar_Req(heroTid);
    const HeroRow& hero = knownRow(mxHeroTable.getRecord(heroTid));
    stage_.show(hero.country, hero.avatarId);
    mxHeroHelper::setAvatarDescPath(at("caption"), heroTid, true);
    mxHeroHelper::setAvatarTagPath(at("ratings"), heroTid);
    at("rate").gray = !isOwned();
    refreshScore();
    // The strip marks the cell of heroTid_, so it is redrawn after that has changed.
    strip_.refresh();
    // Comes last: it leads to doSelectTab, which uses the hero and the times set above.
    selectTab(tab);
  }

  // A mark out of ten, to the nearest half star.
  void refreshScore() {
    const auto& known = g_Self->kIntroHandler->IntroHeroStar;
    const IntroStar& stars = known->HeroIntroStar;
    at<Label>("lbScore").setText(known ? fixedText(stars.Score, 1) : "");
    at<Label>("lbRaters").setText(known ? text(11161, stars.StarNum) : "");
    // Each point is half a star. A score of 7.4 gives 7 halves: three gold stars, a half one, and
    // the next one off. Below 1 the count goes on into negative numbers, which also mean off.
    int halves = int(stars.Score + 0.5);
    for (const auto& star : at("scoreStars").children()) {
      static_cast<Sprite&>(*star).swapPicture(halves >= 2   ? "kit/mark/star_gold"
                                              : halves == 1 ? "kit/mark/star_half"
                                                            : "kit/mark/star_off");
      halves -= 2;
    }
  }

  void doSelectTab() override {
    // The tab is asked first, since isDue notes the time as soon as it says yes. The page of facts
    // needs no request here.
    if (currTab() == kSquad && isDue(lastTeamTime_)) GS_Intro_HeroTeam_Req(heroTid_);
    if (currTab() == kComment && isDue(lastCommentTime_)) GS_Intro_HeroComment_Req(heroTid_);
    showPage();
    // Only choosing a tab or a hero scrolls back to the start; a redraw by an answer leaves the
    // lists where they are.
    for (const char* list : {"pageInfo", "listSquads", "listComments"}) at<ScrollView>(list).scrollToStart();
  }

  static bool isDue(double& lastAsked) {
    constexpr double fresh = 10;
    // Answers yes at most once in ten seconds for each time it is given, and notes the moment of
    // asking, not that of the answer. So call it only where the request follows.
    if (!isOlderThan(fresh, lastAsked)) return false;
    lastAsked = serverTime();
    return true;
  }

  void showPage() {
    // The first two pages leave here; what follows the comments concerns the input box alone.
    if (currTab() == kInfo) return showHeroFacts(at("pageInfo"), heroTid_);
    if (currTab() == kSquad) return showHeroSquads(at("pageSquad"), heroTid_);
    showHeroComments(at("pageComment"), heroTid_);
    // What the player types stays until it is the comment that has been accepted.
    const IntroComment& own = *g_Self->kIntroHandler->SelfComment;
    // exchange notes the time even when the comment belongs to another hero. With 500 noted, a
    // comment of 500 is old news and the input stays; one of 620 on this hero goes on to the check
    // below.
    if (own.CommentTm <= std::exchange(ownCommentTm_, own.CommentTm) || own.TemplateId != heroTid_) return;
    // It is enough that the input contains the accepted comment, so blanks around it, say, do not
    // keep it there.
    if (input_.text().find(own.Comment) != std::string::npos) input_.setText("");
  }

  int heroTid_ = 0;
  double lastTeamTime_ = -1, lastCommentTime_ = -1, ownCommentTm_ = 0;
  HeroStage stage_{at("stage")};
  ListView& strip_ = at<ListView>("listStrip");
  EditBox& input_ = at<EditBox>("edComment");
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
};

// Holds the mark in stars_ until it is confirmed; until then nothing is sent. The window closes by
// itself when the answer to the new mark arrives.
class qnHeroIntroduceScoreWnd : public Wnd<qnHeroIntroduceScoreWnd> {
 public:
  static constexpr WndTraits traits{.layout = "herointroduce_score", .keep = ERetainLevel::Lv2};

  qnHeroIntroduceScoreWnd() {
    closeOutside(at("panel"));
    // The last one that is lit can be taken back.
    for (int star = 1; star <= kMost; ++star)
      button("star" + numText(star), [this, star] { light(stars_ == star ? star - 1 : star); });
    // The day since the last mark is checked at the touch, with the time known then.
    button("btnConfirm",
           [this] { attempt({aDayHasPassed(own().StarTm)}, [this] { GS_Intro_HeroStarSet_Req(heroTid_, stars_); }); });
    whileShown({Event_Intro_HeroStarSet}, [this] {
      g_Bubble.bubbleInfo(text(11195));
      hide();
    });
  }

  void refresh(int heroTid) {
    heroTid_ = heroTid;
    mxHeroHelper::setAvatarDescPath(at("caption"), heroTid, true);
    // A StarTm of 0 means that no mark has been given yet; the window then suggests all five.
    light(own().StarTm != 0 ? own().Star : kMost);
  }

 private:
  static constexpr int kMost = 5;

  // Takes no hero: it is the player's mark from the score stored last, which the introduction asks
  // for whenever it shows a hero.
  static const SelfIntroStar& own() { return g_Self->kIntroHandler->IntroHeroStar->SelfIntroStar; }

  // Sets the mark and draws it, so that stars_ and the picture can't differ. With 3 lit, touching
  // the third leaves 2 and touching the fourth gives 4; touching the first when it alone is lit
  // leaves 0.
  void light(int stars) {
    stars_ = stars;
    for (int star = 1; star <= kMost; ++star)
      at<Sprite>(fillText("star%d/picture", star))
          .swapPicture(star <= stars ? "kit/mark/star_gold" : "kit/mark/star_off");
  }

  int heroTid_ = 0, stars_ = 0;
};

void showHeroIntroduceWnd(int heroTid, int tab) {
  if (mxHeroTable.getRecord(heroTid)) openWnd<qnHeroIntroduceWnd>(heroTid, tab);
}
void showHeroIntroduceScoreWnd(int heroTid) { openWnd<qnHeroIntroduceScoreWnd>(heroTid); }
