// The home city: every house is a feature.
#include "gamebase/doudong_effect.h"
#include "gamebase/layout.h"
#include "gamebase/native.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/red_point_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/arena/screens.h"
#include "gamelogic/chat/screens.h"
#include "gamelogic/events/screens.h"
#include "gamelogic/friends/screens.h"
#include "gamelogic/guild/screens.h"
#include "gamelogic/mail/screens.h"
#include "gamelogic/main/city_heroes.h"
#include "gamelogic/main/main_page.h"
#include "gamelogic/novice/screens.h"
#include "gamelogic/ranks/screens.h"
#include "gamelogic/season/screens.h"
#include "gamelogic/shop/screens.h"
#include "gamelogic/smelting/screens.h"

namespace {
void onTrain() {
  g_Self->kNewTagHandler->setStateValue(ENewTagType::Train, NEWTAG_STATE_OPENED);
  g_MainScene->showCombatTrainWnd();
}

struct House {
  const char* button;
  int func;  // 0: always open
  void (*open)();
};
constexpr House houses[] = {
    {"btnRank", EFuncType::Rank, [] { showRankWnd(); }},
    {"btnLegion", EFuncType::Legion, [] { showLegionSceneWnd(); }},
    {"btnArena", EFuncType::Arena, [] { showArenaListWnd(); }},
    {"btnBar", EFuncType::Bar, [] { g_MainScene->showBarWnd(); }},
    {"btnSmelt", EFuncType::SmeltHeroFrag, [] { showDecomposeList(); }},
    {"btnShop", EFuncType::Shop1, [] { showShopWnd(); }},
    {"btnFriend", EFuncType::Friends, [] { showFriendWnd(); }},
    {"btnTrain", EFuncType::Train, onTrain},
    {"btnBag", 0, [] { g_MainScene->showBagWnd(); }},
    {"btnMail", 0, [] { showMailWnd(); }},
    {"btnGift", 0, [] { showActivityTiliWnd(); }},
    {"btnSign", 0, [] { showActivitySignWnd(); }},
    {"btnSeason", 0, [] { showSeasonWnd(); }},
    {"btnFirst", 0, [] { showNoviceRechargeWnd(); }},
    {"btnEvent", 0, [] { showOperateWnd(); }},
    {"btnNewFunc", 0, [] { g_MainScene->showNewFuncListWnd(); }},
    {"btnPreview", 0, [] { g_MainScene->showPreviewWnd(); }},
    {"btnChat", EFuncType::Chat, [] { showChat(); }},
};

class CityPage : public MainPage {
 public:
  CityPage() {
    for (const House& house : houses) {
      Node& place = layout_.at(house.button);
      auto* button = dynamic_cast<Button*>(&place);
      (button ? *button : place.at<Button>("button")).onTap([&house] {
        if (house.func == 0 || !mxFunHelper.isLockAndTip(house.func)) house.open();
      });
    }
    layout_.at("btnPreview").visible = !g_TSCheck;
  }

  void refresh(int) override {
    btnNewFunc_.visible = mxFunctionUnlockTable.getNextFunction() != nullptr;
    refreshCityHero();
  }
  void onFrameUpdate(float) override {
    heroes_.update();
    bagIsNew_.visible = g_Self->kNewTagHandler->isNewTag(ENewTagType::BagBox);
    bagPoint_.visible = !bagIsNew_.visible && g_Self->kRedPointHandler->hasRedPoint(ERedPointType::Bag);
  }
  void drawAttention() override { effectDoudong_.playOnceAnimation(); }
  void refreshCityHero() override { heroes_.refreshCityHero(); }

 private:
  Node& layout_ = add(LayoutReaderLoad("city"));
  Node& btnNewFunc_ = layout_.at("btnNewFunc");
  Node& bagIsNew_ = layout_.at("btnBag/new");
  Node& bagPoint_ = layout_.at("btnBag/point");
  qnDoudongEffect& effectDoudong_ = createDoudongEffect(btnNewFunc_.at("button"));
  CityHeroes heroes_{layout_.at("heroes")};
};
}  // namespace

Ref<MainPage> createCityWnd() { return make<CityPage>(); }
