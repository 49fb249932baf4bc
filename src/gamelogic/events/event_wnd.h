// The base of a live event's window. It finds the event anew whenever answers may have replaced it, marks it as read,
// shows its kind (event_head.h) and counts down in "lbEventTime". Once the event is over, the window keeps what it
// shows.
//
//   class qnOperateWnd_Scratch : public Wnd<qnOperateWnd_Scratch, EventWnd<ScratchCard>> {
//     void fill(const ScratchCard& event) override { … }
//     void onReset() { if (stillRuns()) GS_Operate_ScratchCardReset_Req(uuid()); }
//   };
//   openWnd<qnOperateWnd_Scratch>(&OperateInfo::ScratchCardList, EOperateType::ScratchCard, uuid);
#pragma once
#include "gamebase/base_wnd.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/events/operate_types.h"

class mxEventWnd : public mxBaseWnd {
 public:
  void onSecond() override;

 protected:
  mxEventWnd(std::string winName, const WndTraits& traits);
  void open(EOperateType kind, const std::string& uuid);
  const std::string& uuid() const { return uuid_; }
  EOperateType kind() const { return kind_; }
  void redraw();           // by itself on Event_Update_Operate and Event_Update_Data
  bool stillRuns() const;  // else the player is told
  virtual double endTm() const;

 private:
  virtual const OperateEvent* running() const = 0;
  virtual void fillWith(const OperateEvent& event) = 0;

  EOperateType kind_{};
  std::string uuid_;
};

template <class Event>
class EventWnd : public mxEventWnd {
 public:
  void refresh(EventList<Event> list, EOperateType kind, const std::string& uuid) {
    list_ = list;
    open(kind, uuid);
  }

 protected:
  using mxEventWnd::mxEventWnd;
  // Nothing once it is over. The record lasts until the next answer.
  const Event* event() const { return list_ ? findEvent(list_, uuid()) : nullptr; }
  virtual void fill(const Event& event) = 0;

 private:
  const OperateEvent* running() const final { return event(); }
  void fillWith(const OperateEvent& event) final { fill(static_cast<const Event&>(event)); }

  EventList<Event> list_ = nullptr;
};
