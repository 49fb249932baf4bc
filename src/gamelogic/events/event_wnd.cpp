/*
 * Ties a window to one event by kind and id. open stores both before the first redraw, which asks
 * running for the current record and passes it to fillWith. No pointer to the record is kept
 * between redraws. When running gives null, the filling is skipped and the end time becomes 0.
 */
#include "gamelogic/events/event_wnd.h"

#include "engine/label.h"
#include "gamebase/time_text.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/events/event_head.h"

mxEventWnd::mxEventWnd(std::string winName, const WndTraits& traits) : mxBaseWnd(std::move(winName), traits) {
  whileShown({Event_Update_Operate, Event_Update_Data}, [this] { redraw(); });
}

void mxEventWnd::open(EOperateType kind, const std::string& uuid) {
  kind_ = kind;
  uuid_ = uuid;
  showEventHead(*this, kind);
  redraw();
}

void mxEventWnd::redraw() {
  if (const OperateEvent* const event = running()) {
    g_Self->kNewTagHandler->setActRead(uuid_);
    fillWith(*event);
  }
  // The qualified name bypasses overrides, so a derived window's own onSecond does not run from
  // here.
  mxEventWnd::onSecond();
}

double mxEventWnd::endTm() const {
  const OperateEvent* const event = running();
  return event ? event->BaseInfo.EndTm : 0;
}

void mxEventWnd::onSecond() {
  // endTm is virtual, so a derived window can count down to another moment.
  if (find("lbEventTime")) at<Label>("lbEventTime").setText(getPassTime1(timeUntil(endTm())));
}

bool mxEventWnd::stillRuns() const { return attempt({need(running() != nullptr, 10454)}); }
