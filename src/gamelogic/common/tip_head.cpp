#include "gamelogic/common/tip_head.h"

#include "engine/scroll_view.h"
#include "engine/sprite.h"
#include "gamebase/color.h"
#include "gamebase/resource_view.h"
#include "gamecore/hero/look_tables.h"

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
  thingOf(head).refreshAward({EResourceType(resourceType), id}, {.name = false});
  showName(head, view.name, view.quality);
}

void showBuff(Node& panel, int buffId) {
  const HeroBuffRow* const buff = mxHeroBuffTable.getRecord(buffId);
  panel.visible = buff != nullptr;
  if (!buff) return;
  auto& icon = panel.at<Sprite>("buffIcon");
  icon.visible = !buff->showIcon.empty();
  if (icon.visible) icon.swapPicture(buff->showIcon);
  panel.at<Label>("lbBuffName").setText(buff->name);
  panel.at<Label>("lbBuffDesc").setText(buff->description);
}

void fitScroll(Node& wnd, ScrollView& view) {
  constexpr float kMargins = 200, kLeast = 200;
  wnd.settle();
  const float room = wnd.size.h - kMargins - (wnd.at("panel").size.h - view.size.h);
  view.place().height = std::min(view.content().size.h, std::max(room, kLeast));
  view.place().changed();
  wnd.settle();
}
