// A player who is new to a server says what he is to be called there.
#include "engine/edit_box.h"
#include "engine/stage.h"
#include "engine/strings.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/guide.h"
#include "gamebase/player_text.h"
#include "gamebase/text.h"
#include "gamecore/combat_scene.h"
#include "gamecore/hero/hero_avatar.h"
#include "gamecore/main_scene.h"
#include "gamelogic/login/reports.h"
#include "gamelogic/messages/msg_login.h"

namespace {
constexpr int kAvatarId = 1, kHeadId = 2105, kScene = 101, kFirstTalk = 1001;
constexpr int kSensitive = 10758;

// The text that says what is wrong with a name; 0 for a good one.
int faultOf(const std::string& name) {
  if (name.empty()) return 10763;
  if (name.size() < 4) return 11586;
  if (filter_spec_chars(name).changed) return 10764;
  return isValidText(filter_spec_chars_2(name)) ? 0 : kSensitive;
}

std::string proposeName() {
  for (int draws = 0; draws < 100; ++draws)
    if (std::string name = randomName(); name.size() <= MAX_ROLENAME_LEN && faultOf(name) == 0) return name;
  return {};
}
}  // namespace

class qnRoleCreateWnd : public Wnd<qnRoleCreateWnd> {
 public:
  static constexpr WndTraits traits{.layout = "role_create", .keep = ERetainLevel::Lv1, .full = true, .back = false};

  qnRoleCreateWnd() {
    mxCombatScene::create(at("nodeScene")).load(kScene);
    at("nodeAvatar").add(createHeroAvatar()).refresh(kAvatarId);
    name_.setMaxLength(MAX_ROLENAME_LEN);
    name_.setPlaceholder(text(11693, MAX_ROLENAME_LEN));
    name_.onDone([this] { onCreateReq(); });
    button("btnRandom", [this] { onRandomNameCall(); });
    button("btnCreate", [this] { onCreateReq(); });
    registerEvent(Event_Update_RoleCreate, [this] { onRoleCreateAck(); });
  }

  void refresh() {
    name_.setText(proposeName());
    auto& eye = at<mxUIAnimation>("eye");
    eye.visible = true;
    eye.setAnimation("animation_1");
    eye.stopActions();
    eye.run(sequence({delay(40 / 30.f), ::hide()}));
  }

 private:
  void onRandomNameCall() {
    name_.setText(proposeName());
    dice_.stopActions();
    dice_.rotation = 0;
    dice_.run(sequence({rotateBy(0.4f, 1440, easeSine), call([this] {
                          dice_.swapPicture(++rolls_ % 2 ? "image/qn_set/set_random2.png"
                                                         : "image/qn_set/set_random1.png");
                        })}));
  }

  void onCreateReq() {
    stage().setFocus(nullptr);
    if (isCreated_) return RS_Role_Ready_Req();  // only its answer is missing
    const std::string chosen(trim(name_.text()));
    const int fault = faultOf(chosen);
    if (fault == kSensitive) name_.setText("");
    if (fault) return g_Bubble.bubbleInfo(text(fault));
    g_MainScene->showMessageBoxWnd(text(10767, chosen), [chosen] { RS_Role_Create_Req(kAvatarId, kHeadId, chosen); });
  }

  void onRoleCreateAck() {
    isCreated_ = true;
    g_Audio.playSound(AudioDefine::UI_NEWHERO);
    g_Audio.playSound(AudioDefine::UI_EQUIP_UPGRADE);
    submitAdjustEvent(ESubRoleInfoType::E_ADJ_CREATEROLE);
    RS_Role_Ready_Req();
  }

  EditBox& name_ = at<EditBox>("edName");
  Sprite& dice_ = at<Sprite>("dice");
  int rolls_ = 0;
  bool isCreated_ = false;
};

void mxMainScene::showRoleCreateWnd() { openWnd<qnRoleCreateWnd>(); }

void mxMainScene::onRoleReadyAck() {
  const bool isNewRole = isWndShown<qnRoleCreateWnd>();
  hideWnd<qnRoleCreateWnd>();
  if (isNewRole && g_Guide->isGuiding())
    showGuideTalkWnd(kFirstTalk, [this] { showFirstScreen(); });
  else
    showFirstScreen();
}
