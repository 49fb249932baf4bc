// The places of the mirage that help: the spring, the altar and the barrack.
#include "engine/label.h"
#include "engine/sprite.h"
#include "gamebase/base_wnd.h"
#include "gamebase/slots.h"
#include "gamecore/modes/mirage_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/encyclopaedia/screens.h"
#include "gamelogic/mirage/hero_card.h"
#include "gamelogic/mirage/msg_mirage.h"
#include "gamelogic/mirage/screens.h"

// It asks before the player goes to a spring or an altar, and shows whom the altar has called back.
class qnMirageAltarWnd : public Wnd<qnMirageAltarWnd> {
 public:
  static constexpr WndTraits traits{.layout = "mirage_altar", .keep = ERetainLevel::Lv2, .popIn = true};

  // Both parts of the layout are wired once here. What btnGo does depends on go_, which the
  // question overload of refresh() has to set first.
  qnMirageAltarWnd() {
    for (const char* leave : {"btnCancel", "btnOk"}) button(leave, [this] { hide(); });
    button("btnGo", [this] {
      // Hidden before go_ runs, so that this hide() can't close a window that go_ opens, which may
      // be this one again.
      hide();
      go_();
    });
  }

  // The arguments given to openWnd pick the overload: an event with a way to go asks the question,
  // a hero shows the result. An event other than Spring is treated as an altar.
  void refresh(int event, std::function<void()> go) {
    go_ = std::move(go);
    const bool isSpring = event == EMirageEventType::Spring;
    turnTo("question", isSpring ? 11885 : 11884);
    at<Sprite>("site").swapPicture(isSpring ? "kit/map/mirage/spring" : "kit/map/site_altar");
    at<Label>("lbText").setText(text(isSpring ? 11883 : 11882));
  }

  void refresh(const MirageHero& recovered) {
    turnTo("result", 11884);
    showMirageHero(at("hero"), recovered);
    at<Label>("lbHero").setText(mirageHeroName(recovered));
  }

 private:
  // Shows the named part and hides the other. Each refresh() calls it, because one window serves
  // both and may still show the part of its last use.
  void turnTo(std::string_view part, int title) {
    for (const char* other : {"question", "result"}) at(other).visible = other == part;
    at<Label>("lbTitle").setText(text(title));
  }

  std::function<void()> go_;
};

class qnMirageBarrackWnd : public Wnd<qnMirageBarrackWnd> {
 public:
  static constexpr WndTraits traits{.layout = "mirage_barrack", .keep = ERetainLevel::Lv2, .popIn = true};

  qnMirageBarrackWnd() {
    // btnOk only sends the request. The window closes when the mirage's data is updated, whatever
    // caused the update.
    whileShown({Event_Update_MirageInfo}, [this] { hide(); });
  }

  void refresh(int cell, const std::vector<MirageHero>& offered) {
    cell_ = cell;
    // Kept as a copy, since each tap on a face draws the slots again long after the caller's list
    // may be gone.
    offered_ = offered;
    // Forgets the choice of an earlier visit and, as 0 stands for no hero, leaves btnOk disabled
    // until a face is tapped.
    choose(0);
  }

 private:
  // Redraws the whole row, so the mark moves with the choice: after a tap on hero 7, only faces
  // with TemplateId 7 are selected.
  void choose(int heroTid) {
    chosen_ = heroTid;
    btnOk_.setEnabled(chosen_ != 0);
    fillSlots(at("heroes"), offered_, [this](Node& slot, const MirageHero& hero) {
      // The taps capture this number by value and so don't depend on the hero reference, which is
      // valid only during the call.
      const int id = hero.TemplateId;
      HeroFace face = faceOf(hero);
      face.selected = id == chosen_;
      showFace(slot, face).onTap([this, id] { choose(id); });
      slot.at<Button>("btnIntroduce").onTap([id] { showHeroIntroduceWnd(id); });
    });
  }

  Button& btnOk_ = button("btnOk", [this] { GS_Mirage_ChooseBarrackHero_Req(cell_, chosen_); });
  std::vector<MirageHero> offered_;
  int cell_ = 0, chosen_ = 0;
};

void showMirageConfirmWnd(int event, std::function<void()> go) { openWnd<qnMirageAltarWnd>(event, std::move(go)); }
void showMirageAltarWnd(int recoveredHeroTid) {
  // An id that the handler doesn't know opens nothing.
  if (const MirageHero* const hero = g_Self->kMirageHandler->getHeroData(recoveredHeroTid))
    openWnd<qnMirageAltarWnd>(*hero);
}
void showMirageBarrackWnd(int cell, const std::vector<MirageHero>& offered) {
  openWnd<qnMirageBarrackWnd>(cell, offered);
}
