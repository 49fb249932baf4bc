/*
 * Fills the parts that explaining popups share: the head with thing and name, the limits of an
 * equip, the preview of a box, and buffs. showHead is built from thingOf and showName, which also
 * serve alone. The preview and the buff parts hide themselves when they have nothing to show.
 * fitScroll measures what the view holds, so it belongs after the filling.
 */
#include "gamelogic/common/tip_head.h"

#include <algorithm>
#include <cmath>

#include "engine/button.h"
#include "engine/list_view.h"
#include "engine/sprite.h"
#include "gamebase/color.h"
#include "gamebase/resource_view.h"
#include "gamebase/slots.h"
#include "gamebase/ui_effect.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/icons.h"

// The item is wrapped anew at each call, and its tip is switched off before the caller fills it.
qnItem thingOf(Node& head) {
  qnItem thing(head.at("thing"));
  thing.setNeedTip(false);
  return thing;
}

void showName(Node& head, const std::string& name, int quality) {
  auto& label = head.at<Label>("lbName");
  label.setText(name);
  setColorName(label, quality);
}

void showHead(Node& head, int resourceType, int id) {
  const ResourceView view = resourceView(resourceType, id);
  thingOf(head).refreshAward({EResourceType(resourceType), id});
  showName(head, view.name, view.quality);
}

void showEquipLimit(Node& line, const EquipRow& row, int stars) {
  // An empty heroType list gets words in place of badges: text 10296 follows the label.
  line.at<Label>("lbLimit").setText(text(10050) + (row.heroType.empty() ? text(10296) : ""));
  fillSlots(line.at("heroTypes"), row.heroType,
            [](Node& badge, int type) { static_cast<Sprite&>(badge).swapPicture(getHeroTypeIconPath(type)); });
  line.at("equipStars").visible = stars > 0;
  mxUIEffect::refreshStar(line.at("equipStars"), stars);
}

void showBoxPreview(Node& preview, const BoxRow& box) {
  constexpr float kRowPitch = 120;
  std::vector<Award> contents;
  for (const RandBoxRow& entry : mxRandBoxTable.getRecord(box.box))
    if (entry.preview == 1) contents.push_back({EResourceType(entry.type), entry.id, double(entry.count)});
  // Heroes and their fragments move to the front; within both groups the table's order stays.
  std::ranges::stable_partition(contents, [](const Award& award) {
    return award.type == EResourceType::Hero || award.type == EResourceType::HeroFrag;
  });
  preview.visible = !contents.empty();
  auto& list = preview.at<ListView>("contents");
  // Half a row more shows that the list goes on.
  const float rows = std::min(std::ceil(float(contents.size()) / float(list.columns)), 3.5f);
  // With 5 columns, 7 awards need 2 rows and a height of 2 * 120 + 8 = 248; 20 awards need 4 rows,
  // are cut to 3.5 and get 428.
  list.place().height = rows * kRowPitch + 8;
  list.place().changed();
  list.fill(contents, [](Node& icon, const Award& award) { qnItem(icon).refreshAward(award); });
}

void showBuff(Node& panel, int buffId) {
  const HeroBuffRow* const buff = mxHeroBuffTable.getRecord(buffId);
  panel.visible = buff != nullptr;
  // The panel is hidden by now, and its children keep what they last showed.
  if (!buff) return;
  auto& icon = panel.at<Sprite>("buffIcon");
  icon.visible = !buff->showIcon.empty();
  if (icon.visible) icon.swapPicture(buff->showIcon);
  panel.at<Label>("lbBuffName").setText(buff->name);
  panel.at<Label>("lbBuffDesc").setText(buff->description);
}

void showBuffs(Node& row, std::vector<int> buffs, const std::function<void(int buffId)>& touched) {
  // Buffs without a picture go first, so that a row of nothing but those is hidden too. The list
  // is a copy; the caller's stays whole.
  std::erase_if(buffs, [](int buff) { return mxHeroBuffTable.getBuffShowIconPath(buff).empty(); });
  row.visible = !buffs.empty();
  fillSlots(row, buffs, [&touched](Node& slot, int buff) {
    slot.at<Sprite>("picture").swapPicture(mxHeroBuffTable.getBuffShowIconPath(buff));
    // The tap comes after showBuffs has returned, so it holds its own copy of `touched`.
    static_cast<Button&>(slot).onTap([touched, buff] { touched(buff); });
  });
}

void fitScroll(Node& wnd, ScrollView& view) {
  constexpr float kMargins = 200, kLeast = 200;
  // The sizes read below are right only once the layout has settled. In a window 1280 high, with a
  // panel of 700 around a view of 300, the room is 1280 - 200 - 400 = 680: content of 900 gets
  // 680, content of 250 gets 250. However small the window, the view may take up to 200.
  wnd.settle();
  const float room = wnd.size.h - kMargins - (wnd.at("panel").size.h - view.size.h);
  view.place().height = std::min(view.content().size.h, std::max(room, kLeast));
  view.place().changed();
  // Settles again, so that the panel has its new size when the caller goes on.
  wnd.settle();
}
