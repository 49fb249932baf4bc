// A player who is new to a server says what he is to be called there.
#include "engine/edit_box.h"
#include "engine/strings.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/guide.h"
#include "gamebase/text.h"
#include "gamecore/combat_scene.h"
#include "gamecore/hero/hero_avatar.h"
#include "gamecore/main_scene.h"
#include "gamelogic/common/name_input.h"
#include "gamelogic/guide/screens.h"
#include "gamelogic/login/msg_login.h"
#include "gamelogic/login/reports.h"
#include "gamelogic/login/screens.h"

namespace {
constexpr int kAvatarId = 1, kHeadId = 2105, kScene = 101, kFirstTalk = 1001;
}  // namespace

// Creating a role takes two requests: one for the role, and, once Event_Update_RoleCreate has
// come, one that says the player is ready. The window stays until onRoleReadyAck hides it.
class qnRoleCreateWnd : public Wnd<qnRoleCreateWnd> {
 public:
  static constexpr WndTraits traits{.layout = "role_create", .keep = ERetainLevel::Lv1, .full = true, .back = false};

  qnRoleCreateWnd() {
    mxCombatScene::create(at("nodeScene")).load(kScene);
    at("nodeAvatar").add(createHeroAvatar()).refresh(kHeadId);
    name_.setMaxLength(MAX_ROLENAME_LEN);
    name_.setPlaceholder(text(11693, MAX_ROLENAME_LEN));
    name_.onDone([this] { onCreateReq(); });
    rollNamesWith(at<Button>("btnRandom"), name_);
    button("btnCreate", [this] { onCreateReq(); });
    registerEvent(Event_Update_RoleCreate, [this] { onRoleCreateAck(); });
  }

  void refresh() {
    name_.setText(proposeName());
    auto& eye = at<mxUIAnimation>("eye");
    eye.visible = true;
    eye.setAnimation("animation_1");
    // A hide still pending from an earlier refresh would cut the new run short, so it is dropped
    // first. The eye then shows for 40 / 30, about 1.33 seconds.
    eye.stopActions();
    eye.run(sequence({delay(40 / 30.f), ::hide()}));
  }

 private:
  void onCreateReq() {
    // The role exists by now, so a further press repeats only the second request and does not ask
    // for another role.
    if (isCreated_) return RS_Role_Ready_Req();  // only its answer is missing
    const std::string chosen(trim(name_.text()));
    // Zero means that the name will do; any other value is also the id of the text that explains
    // the refusal.
    const int fault = faultOfName(chosen, 10763);
    if (fault == kSensitiveName) name_.setText("");
    if (fault) return g_Bubble.bubbleInfo(text(fault));
    // The name is copied into the handler, which runs after this method has returned.
    showMessageBoxWnd(text(10767, chosen), [chosen] { RS_Role_Create_Req(kAvatarId, kHeadId, chosen); });
  }

  void onRoleCreateAck() {
    isCreated_ = true;
    g_Audio.playSound(AudioDefine::UI_NEWHERO);
    g_Audio.playSound(AudioDefine::UI_EQUIP_UPGRADE);
    submitAdjustEvent(ESubRoleInfoType::E_ADJ_CREATEROLE);
    RS_Role_Ready_Req();
  }

  EditBox& name_ = at<EditBox>("edName");
  bool isCreated_ = false;
};

void showRoleCreateWnd() { openWnd<qnRoleCreateWnd>(); }

void onRoleReadyAck() {
  // Has to be read before the window is hidden, as afterwards nothing tells a new role from an old
  // one.
  const bool isNewRole = isWndShown<qnRoleCreateWnd>();
  hideWnd<qnRoleCreateWnd>();
  if (isNewRole && g_Guide->isGuiding())
    showGuideTalkWnd(kFirstTalk, showFirstScreen);
  else
    showFirstScreen();
}
