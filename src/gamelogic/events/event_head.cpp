/*
 * Fills whichever of the known controls a node has with the texts and pictures of an event kind,
 * so windows and hub banners can share it. Each control is looked up with find before it is
 * touched, and a missing one is skipped. The scrolling line runs by itself as an endless action on
 * its label.
 */
#include "gamelogic/events/event_head.h"

#include <algorithm>

#include "engine/label.h"
#include "engine/sprite.h"
#include "gamebase/ui_animation.h"
#include "gamecore/events/operate_tables.h"
#include "gamecore/events/operate_types.h"

void showEventHead(Node& wnd, EOperateType kind) {
  const OperateClientRow* const row = mxOperateClientTable.getRecord(kind);
  if (wnd.find("lbTitle")) wnd.at<Label>("lbTitle").setText(mxOperateClientTable.getName(kind));
  if (wnd.find("lbEventDesc")) wnd.at<Label>("lbEventDesc").setText(mxOperateClientTable.getDesc(kind));
  if (wnd.find("marquee")) showScrollMsg(wnd.at("marquee"), mxOperateClientTable.getDesc(kind));
  if (wnd.find("banner")) wnd.at<Sprite>("banner").swapPicture(mxOperateClientTable.getBannerPath(kind));
  if (wnd.find("emblem") && row) wnd.at<Sprite>("emblem").swapPicture(row->icon);
  // The cast gives null for a missing node as well as for one of another type. The idle animation
  // starts only once the figure has been loaded.
  if (auto* const host = dynamic_cast<mxUIAnimation*>(wnd.find("host"));
      host && row && host->refreshHeroTemplateId(row->host)) {
    host->setAnimation("idle", true);
    host->setRandomStartTime();
  }
}

void showScrollMsg(Node& marquee, const std::string& line) {
  auto& label = marquee.at<Label>("lbScroll");
  marquee.visible = !line.empty();
  // A line already running is left alone; otherwise repeated refreshes would keep throwing it back
  // to the start.
  if (label.isRunning() && label.text() == line) return;
  label.stopActions();
  label.wrap(0);
  label.setText(line);
  if (line.empty()) return;

  constexpr float kBand = 640, kMiddle = 24, kStart = 750, kLongRest = 40, kSpeed = 55;
  const float width = label.textSize().w;
  const bool fits = width <= kBand;
  const auto place = [](float x) { return Vec2{x, kMiddle}; };
  label.anchor = {0, 0.5f};
  label.position = place(kStart);
  label.run(forever(sequence({moveTo(0.6f, place(fits ? (kBand - width) / 2 : kLongRest)), delay(1.5f),
                              moveTo(fits ? 3 : std::clamp((width - kBand) / kSpeed, 5.f, 10.f), place(-width)),
                              moveTo(0, place(kStart))})));
}
