/*
 * Draws the layer's map from the mirage handler and turns taps on its leaves into requests.
 * gotoForce rebuilds the leaves around the hero's cell, and onCell decides what a tapped one leads
 * to: a window, a fight preview or a walk. Events that need the hero on the spot send their
 * request only at the end of the walk. The panel never changes the map itself; it shows a new
 * state when gotoForce is called again.
 */
#include "gamelogic/mirage/mirage_panel.h"

#include "engine/button.h"
#include "engine/sprite.h"
#include "gamebase/layout.h"
#include "gamebase/ui_effect.h"
#include "gamecore/hero/hero_avatar.h"
#include "gamecore/modes/mirage_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/mirage/msg_mirage.h"
#include "gamelogic/mirage/screens.h"

namespace {
constexpr float kColumnsApart = 110, kRowsApart = 150, kPondMargin = 110;
constexpr float kWalkerScale = 0.5f;
constexpr int kEnemySight = 2;  // rows: further on a leaf hides them

// Without a request the kind is either dealt with by onCell itself, as enemies and pouches are, or
// does nothing when tapped.
struct MirageEvent {
  EMirageEventType kind;
  const char* picture;
  void (*request)(int cell) = nullptr;  // once the hero stands there
};
constexpr MirageEvent kMirageEvents[] = {
    {EMirageEventType::Empty, "kit/item/lotus"},
    {EMirageEventType::Buff1, "kit/item/bag_lucky"},
    {EMirageEventType::Buff2, "kit/item/talisman_scent_pouch"},
    {EMirageEventType::Box1, "kit/item/chest_bronze", GS_Mirage_EventBox_Req},
    {EMirageEventType::Box2, "kit/item/chest_silver", GS_Mirage_EventBox_Req},
    {EMirageEventType::Box3, "kit/item/chest_dragon", GS_Mirage_EventBox_Req},
    {EMirageEventType::Portal, "kit/map/mirage/portal", GS_Mirage_EventPortal_Req},
    {EMirageEventType::Enemy1, "kit/icon/war"},
    {EMirageEventType::Enemy2, "kit/item/war_banner"},
    {EMirageEventType::Boss, "kit/fx/img/mask_boss"},
    {EMirageEventType::Spring, "kit/map/mirage/spring", GS_Mirage_EventSpring_Req},
    {EMirageEventType::Altar, "kit/map/site_altar", GS_Mirage_EventAltar_Req},
    {EMirageEventType::Barrack, "kit/map/site_camp", GS_Mirage_EventBarrack_Req},
};

// Null for a kind outside the table, such as Born. Callers have to check, since both the picture
// and the request hang on it.
const MirageEvent* eventOf(const MirageCell& cell) {
  const MirageEvent* const found =
      std::ranges::find(kMirageEvents, cell.Event, [](const auto& e) { return int(e.kind); });
  return found == std::end(kMirageEvents) ? nullptr : found;
}

// Column 3 is the middle line and row 1 the lowest. Column 5 in row 2 gives x = 2 * 110 = 220 and
// y = 150 + 110 = 260.
Vec2 placeOfCell(const MirageCell& cell) {
  return {float(cell.column() - 3) * kColumnsApart, float(cell.row() - 1) * kRowsApart + kPondMargin};
}

const MirageMapInfo& mirageMap() { return g_Self->kMirageHandler->MirageMapInfo; }
}  // namespace

qnMiragePanel::qnMiragePanel(Node& window)
    : window_(window),
      view_(window.at<ScrollView>("map")),
      pond_(window.at("pond")),
      cells_(window.at("cells").add(make<Node>())),
      avatar_(window.at("cells").add(createHeroAvatar(), 1)) {}

void qnMiragePanel::gotoForce() {
  const MirageCell* const site = mirageMap().getDataByIndex(mirageMap().RoleSite);
  // The avatar is a sibling of this node, not a child, so it outlives the clearing of the leaves.
  cells_.removeChildren();
  float top = 0;
  for (const MirageCell& cell : mirageMap().MapInfo) {
    addCell(cell, cell.row() - (site ? site->row() : 0));
    top = std::max(top, placeOfCell(cell).y);
  }
  pond_.place().height = top + 3 * kRowsApart;
  pond_.place().changed();

  // A walk still under way would go on moving the figure away from the place set below.
  avatar_.stopActions();
  avatar_.visible = site != nullptr;
  if (!site) return;
  avatar_.refresh(g_Self->getHeadId());
  avatar_.scale = {kWalkerScale, kWalkerScale};
  avatar_.position = placeOfCell(*site);
  // The pond has just been given a new height, so the layout is settled before the view is
  // scrolled over it.
  window_.settle();
  // Row 2 is the resting position: the hero stands at 260 there and the offset is 110 + 150 - 260
  // = 0. In row 3 he stands at 410, which scrolls the map by -150.
  view_.setOffset({0, kPondMargin + kRowsApart - avatar_.position.y});
}

// Behind the player only the flowers stay that have grown where he has been.
void qnMiragePanel::addCell(const MirageCell& cell, int rowsAhead) {
  const bool isStart = cell.Event == EMirageEventType::Born, isSite = cell.Index == mirageMap().RoleSite;
  const bool isTrail = rowsAhead < 0 && cell.Event == EMirageEventType::Empty;
  // The hero's own row is thinned out like those behind him: its other leaves go too, unless one
  // is the start.
  if (rowsAhead <= 0 && !isStart && !isSite && !isTrail) return;

  Node& leaf = cells_.add(loadLayoutNode("mirage_cell"), -cell.row());
  leaf.name = "cell" + numText(cell.Index);
  leaf.anchor = {0.5f, 0.25f};
  leaf.position = placeOfCell(cell);
  // The last cell is known by its address, so the argument has to be an element of MapInfo itself
  // and not a copy.
  if (isStart || (cell.column() == 3 && &cell == &mirageMap().MapInfo.back()))
    leaf.at<Sprite>("leaf").swapPicture("kit/map/mirage/seat");

  const MirageEvent* const event = eventOf(cell);
  const bool isEnterable = mirageMap().isEnterable(cell);
  auto& thing = leaf.at<Sprite>("thing");
  // From row 3 an enemy in row 5 can be seen and one in row 6 cannot. The hero's own cell shows no
  // picture, as he stands on it.
  thing.visible = event && !isSite && !(cell.isEnemy() && rowsAhead > kEnemySight);
  if (thing.visible) thing.swapPicture(event->picture);
  leaf.at("ring").visible = isEnterable;
  leaf.at("leaf").color = thing.color = rowsAhead > 0 && !isEnterable ? rgb(0xc4d2dc) : Color{};
  auto& touch = leaf.at<Button>("btnCell");
  touch.visible = isEnterable;
  // The cell is captured by value, because the map may be replaced while the leaf is still waiting
  // for a tap.
  touch.onTap([this, cell] { onCell(cell); });
}

void qnMiragePanel::onCell(const MirageCell& cell) {
  if (g_Self->kMirageHandler->MirageHeroList.empty()) return showMirageFormationWnd();
  if (cell.isEnemy()) {
    attempt({need(!g_Self->kMirageHandler->haveAllFallen(), 13060)}, [&] { GS_Mirage_FightPreview_Req(cell.Index); });
    return;
  }
  // Choosing comes before walking: the hero sets off only when the window hands back the ability
  // and the hero. The callback keeps its own copy of the cell until then.
  if (cell.isPouch())
    return showMirageBuffWnd(cell.Index, [this, cell](int buff, int hero) {
      avatarMove(cell, std::bind_front(GS_Mirage_EventBuff_Req, cell.Index, buff, hero));
    });
  const MirageEvent* const event = eventOf(cell);
  if (!event || !event->request) return;
  const auto go = [this, cell, event] { avatarMove(cell, std::bind_front(event->request, cell.Index)); };
  // These two ask for confirmation before the hero sets off; the others start the walk at once.
  const bool asksFirst = cell.Event == EMirageEventType::Spring || cell.Event == EMirageEventType::Altar;
  asksFirst ? showMirageConfirmWnd(cell.Event, go) : go();
}

void qnMiragePanel::avatarMove(const MirageCell& cell, std::function<void()> onArrival) {
  const Vec2 goal = placeOfCell(cell);
  // The sign turns the figure towards its goal: a leaf to the left gives -0.5, which mirrors it.
  // Straight ahead the difference is 0 and the scale +0.5.
  avatar_.scale.x = std::copysign(kWalkerScale, goal.x - avatar_.position.x);
  avatar_.playMoveAnimation();
  avatar_.stopActions();
  // onArrival comes last, so the request leaves after the one-second walk and its answer cannot
  // redraw the map in the middle of it.
  avatar_.run(sequence({blocking(moveTo(1, goal)), call([this] { avatar_.playIdleAnimation(); }), call(onArrival)}));
}
