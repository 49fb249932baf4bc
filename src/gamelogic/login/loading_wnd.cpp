// Between the login and the game: pictures and sounds are loaded, the player's state is asked for, and he is taken to
// where he left off.
#include "engine/pictures.h"
#include "engine/progress_bar.h"
#include "engine/settings.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/guide.h"
#include "gamebase/mem_mgr.h"
#include "gamebase/native.h"
#include "gamebase/text.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamecore/social/player_card.h"
#include "gamecore/trade/vip_handler.h"
#include "gamelogic/chat/broadcast.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/login/msg_login.h"
#include "gamelogic/login/screens.h"
#include "gamelogic/main/screens.h"
#include "gamelogic/messages/msg_comm.h"
#include "gamelogic/messages/ws_handler.h"
#include "gamelogic/notices/screens.h"
#include "gamelogic/novice/screens.h"
#include "gamelogic/vip/screens.h"

namespace {
// The large ones of the city; with the point comes the page of all small pieces.
constexpr std::string_view images[] = {"kit/city/sky", "kit/city/town", "parts/main_shelf", "kit/point"};
constexpr std::string_view sounds[] = {AudioDefine::UI_CLICK, AudioDefine::UI_AWARD, AudioDefine::UI_NEWHERO};
constexpr size_t kFiles = std::size(images) + std::size(sounds);

constexpr int kAskEvery = 5, kMostTries = 3;
constexpr int kFirstStage = 10'001, kLastGuidedStage = 10'006, kSecondChapter = 20'001;

void preloadPicture(std::string_view path) {
  if (const Ref<Texture> page = picture(path)->texture) page->handle();
}

// The tutorial of the stage that the player has reached, or else one offer.
void refreshSkip(int stage) {
  const mxVipHandler& vip = *g_Self->kVipHandler;
  const DailyMark& offerOfTheDay = g_Self->kSetHandler->NoviceOffer;
  if (stage == kFirstStage) return void(g_Guide->execGuide(GUIDE_STEP_FRISTIN));
  if (stage > kFirstStage && stage <= kLastGuidedStage)
    return void(g_Guide->execGuide(GUIDE_STEP_FRISTIN + stage - kFirstStage, 1));
  if (vip.hasChargebackWarning()) return showVipRefundWnd();
  if (g_IOSTSCheck) return;
  if (!vip.getNoviceRechargeData() || vip.isNoviceRecharge() || !offerOfTheDay.isDue()) return showSubjectWnd();
  offerOfTheDay.setSeen();
  showNoviceRechargeWnd(1, true);
}

void skipGuide() {
  GS_Game_SkipGuide_Req();
  g_Guide->stopCurGuideStep();
}
}  // namespace

class qnLoadingWnd : public Wnd<qnLoadingWnd> {
 public:
  static constexpr WndTraits traits{.layout = "loading", .keep = ERetainLevel::Lv1, .full = true, .back = false};

  void onFrameUpdate(float) override {
    if (curCount_ == kFiles) return;
    if (curCount_ < std::size(images))
      preloadPicture(images[curCount_]);
    else
      g_Audio.preloadSound(sounds[curCount_ - std::size(images)]);
    bar_.setPercentage(float(++curCount_ * 100 / kFiles));
    glow_.position.x = bar_.size.w * float(curCount_) / kFiles;
    if (curCount_ == kFiles) onFinishLoad();
  }

  void onSecond() override {
    if (curCount_ < kFiles || !g_WsMsgHandler->isConnected() || ++readySendTm_ % kAskEvery != 0) return;
    // No heartbeat watches the connection yet: one that stays silent is dropped, and so made anew.
    if (readySendTm_ % (kAskEvery * kMostTries) == 0)
      g_WsMsgHandler->dropConnection();
    else
      RS_Role_Ready_Req();
  }

 private:
  void onShow() override { g_Broadcast.pause(); }
  void onHide() override { g_Broadcast.resume(); }

  void onFinishLoad() {
    if (g_GameRole.State != ERoleState::Init) return RS_Role_Ready_Req();
    hide();
    // The opening story ends where the role is made.
    if (!g_Guide->execGuide(GUIDE_STEP_STORY)) showRoleCreateWnd();
  }

  ProgressBar& bar_ = at<ProgressBar>("barProgress");
  Node& glow_ = at("glow");
  size_t curCount_ = 0;
  int readySendTm_ = 0;  // seconds since the player's state was first asked for
};

void showLoadingWnd() { showWnd<qnLoadingWnd>(); }

void showFirstScreen() {
  hideWnd<qnLoadingWnd>();
  g_Windows.scene()->after(6, [] { g_MemMgr.freeUnusedMem(); });  // by then the pictures of the login count as unused
  g_Self->onAfterEnterGame();
  const int stage = g_Self->kForceHandler->getCurForceLevelId().level;
  showMain(stage >= kSecondChapter ? EMainTab::City : EMainTab::Force);
  if (stage != kFirstStage || toInt(getConfigValue("set_skip_guide")) != 1) return refreshSkip(stage);
  // However the offer goes away, who has not taken it goes on.
  const auto skips = std::make_shared<bool>();
  auto& offer = showMessageNewBoxWnd(
      text(11317), {}, [skips] { *skips = true; }, text(10442), [] {}, text(10443));
  offer.setHideCallback([skips, stage] {
    g_Windows.scene()->after(0, [skips, stage] {
      if (g_Self) *skips ? skipGuide() : refreshSkip(stage);
    });
  });
}
