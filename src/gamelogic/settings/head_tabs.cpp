// The choice of a head and of the frame around it. The card shows what is chosen before it is worn.
#include "engine/button.h"
#include "engine/list_view.h"
#include "gamebase/color.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/icons.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/look_tables.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/common/player_head.h"
#include "gamelogic/messages/msg_comm.h"
#include "gamelogic/settings/cosmetic.h"
#include "gamelogic/settings/set_tab.h"

namespace {
// The art head needs three things at once: an art scene (-1 stands for none), stars that reach
// art.star, and an icon in the table.
bool hasArtHead(const HeroBaseInfo& hero) {
  const HeroArt art = mxHeroTable.getHeroArtStarAndIcon(hero.TemplateId);
  return g_Self->kActivityHandler->getHeroArtSceneId(hero.TemplateId) != -1 && art.star <= hero.Star &&
         !art.icon.empty();
}

// The best heroes first, each with all the heads that he gives.
std::vector<int> getHeadIconList() {
  std::vector<const HeroInfo*> heroes;
  for (const HeroInfo& hero : g_GameData->HeroList) heroes.push_back(&hero);
  // Pairs compare by star first and by quality second: star 5 with quality 2 comes before star 4
  // with quality 6. Equal heroes keep their order from HeroList.
  std::ranges::stable_sort(heroes, std::greater{}, [](const HeroInfo* hero) {
    return std::pair(hero->HeroBaseInfo.Star, hero->HeroBaseInfo.QualityLevel);
  });
  std::vector<int> heads;
  for (const HeroInfo* hero : heroes) {
    heads.push_back(hero->key());
    // The art head takes the hero's key times 100 as its id, so key 1203 gives 1203 and then
    // 120300.
    if (hasArtHead(hero->HeroBaseInfo)) heads.push_back(hero->key() * 100);
    for (const int fashion : hero->FashionAwake.FashionList)
      if (const HeroFashionRow* look = mxHeroFashionTable.getRecord(fashion)) heads.push_back(look->avatarId);
  }
  return heads;
}

// A tap in the list changes only headId_ and what is drawn. The server hears of it when btnChange
// is tapped, and the head counts as worn once the game data says so.
class qnSetWnd_Head : public SetTab {
 public:
  explicit qnSetWnd_Head(Node& layer) : layer_(layer) {
    btnChange_.onTap(
        [this] { attempt({need(headId_ != g_Self->getHeadId(), 10794)}, [this] { GS_Reset_HeadId_Req(headId_); }); });
  }
  void refresh() override { onHeadSel(g_Self->getHeadId()); }
  // Keeps the player's choice when data changes, where refresh() would throw him back to the head
  // he wears.
  void onDataUpdate() override { onHeadSel(headId_); }

 private:
  void onHeadSel(int headId) {
    // A copy, so that the card can show the chosen head while the game data still holds the worn
    // one.
    RoleBaseInfo role = *g_GameData->RoleBaseInfo;
    role.HeadId = headId_ = headId;
    showPlayerCard(layer_.at("card"), role);
    btnChange_.setGray(headId == g_Self->getHeadId());
    // The whole list is filled again after each choice, since the selected mark has to leave one
    // cell and appear on another.
    layer_.at<ListView>("list").fill(getHeadIconList(), [this](Node& cell, int id) {
      cell.at<Sprite>("icon").swapPicture(getPlayerHeadIconPath(id));
      // The list holds only heads that his heroes give, so Locked and Activatable cannot occur
      // here.
      const Cosmetic state = id == g_Self->getHeadId() ? Cosmetic::Worn : Cosmetic::Unlocked;
      showLookMarks(cell, state, id == headId_).onTap([this, id] { onHeadSel(id); });
    });
  }

  Node& layer_;
  // Must stay below layer_: members are set up in the order of declaration, and this one looks its
  // button up through layer_.
  Button& btnChange_ = layer_.at<Button>("btnChange");
  int headId_ = -1;
};

class qnSetWnd_HeadFrame : public SetTab {
 public:
  explicit qnSetWnd_HeadFrame(Node& layer) : layer_(layer) {
    btnActive_.onTap([this] {
      // Activation goes by the item that unlocks the frame (propsId), wearing by the frame's own
      // id.
      if (const HeadFrameRow* frame = mxHeadFrameTable.getRecord(frameId_)) GS_Bag_HeadFrameActive_Req(frame->propsId);
    });
    btnChange_.onTap([this] {
      attempt({need(frameState(frameId_) != Cosmetic::Worn, 10536)}, [this] { GS_Reset_HeadFrameId_Req(frameId_); });
    });
  }
  void refresh() override { onHeadFrameSel(g_Self->getHeadFrameId()); }
  void onDataUpdate() override { onHeadFrameSel(frameId_); }

 private:
  void onHeadFrameSel(int frameId) {
    RoleBaseInfo role = *g_GameData->RoleBaseInfo;
    role.HeadFrameId = frameId_ = frameId;
    showPlayerCard(layer_.at("card"), role);
    // A frame without a row skips this, and the name, text and bonuses drawn before stay as they
    // were.
    if (const HeadFrameRow* frame = mxHeadFrameTable.getRecord(frameId)) describe(*frame);
    const Cosmetic state = frameState(frameId);
    // Activatable shows only btnActive, Worn and Unlocked only btnChange, and Locked neither of
    // them.
    btnActive_.visible = state == Cosmetic::Activatable;
    btnChange_.visible = state == Cosmetic::Worn || state == Cosmetic::Unlocked;
    btnChange_.setGray(state == Cosmetic::Worn);
    layer_.at<ListView>("list").fill(mxHeadFrameTable.getList(), [this](Node& cell, int id) {
      cell.at<Sprite>("icon").swapPicture(getHeadFramePath(id));
      showLookMarks(cell, frameState(id), id == frameId_).onTap([this, id] { onHeadFrameSel(id); });
    });
  }

  void describe(const HeadFrameRow& frame) {
    auto& name = layer_.at<Label>("lbName");
    name.setText(frame.name);
    setColorName(name, frame.quality);
    layer_.at<Label>("lbDesc").setText(frame.desc);
    // The layout decides how many bonuses appear: the first child takes HP and each further one
    // the next attribute type. All show the same rate, where 0.05 stands for 5 percent.
    for (int type = EAttrType::HP; const auto& row : layer_.at("bonus").children()) {
      mxHeroHelper::setHeroAttrTip(&row->at<Button>("icon"), &row->at<Label>("label"), type++);
      row->at<Label>("value").setText(fillText("+%s%%", frame.rate * 100));
    }
  }

  Node& layer_;
  Button &btnActive_ = layer_.at<Button>("btnActive"), &btnChange_ = layer_.at<Button>("btnChange");
  int frameId_ = -1;
};
}  // namespace

std::unique_ptr<SetTab> createHead(Node& layer) { return std::make_unique<qnSetWnd_Head>(layer); }
std::unique_ptr<SetTab> createHeadFrame(Node& layer) { return std::make_unique<qnSetWnd_HeadFrame>(layer); }
