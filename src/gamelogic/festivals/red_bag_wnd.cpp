// Good wishes fly across the screen in all languages; who sends his own gets a red bag.
#include "engine/lists.h"
#include "engine/random.h"
#include "gamebase/language.h"
#include "gamebase/text.h"
#include "gamebase/ui_effect.h"
#include "gamecore/events/operate_types.h"
#include "gamelogic/common/item.h"
#include "gamelogic/events/event_wnd.h"
#include "gamelogic/events/msg_operate.h"
#include "gamelogic/festivals/screens.h"

// Sends wishes across the screen on a timer and asks the server to take the player's own. onGoto
// remembers the count of wishes before the request, and fill compares it with the new count to
// learn that the wish was accepted. The next tick then launches the player's own line in place of
// a random one.
class qnOperateWnd_RedBag : public Wnd<qnOperateWnd_RedBag, EventWnd<BarrageCmd>> {
 public:
  static constexpr WndTraits traits{.layout = "operate_redbag", .popIn = true};

  qnOperateWnd_RedBag() {
    mxUIEffect::createNotifyTagScaleAction(button("btnSend", [this] { onGoto(); }));
    button("btnSendMore", [this] { onGoto(); });
  }

  void onFrameUpdate(float seconds) override {
    showTime_ += seconds;
    // The time is not reset while there is nothing to show, so the first wish starts as soon as
    // slogans arrive. Past this line the list is not empty, which refreshSelf and oneOf rely on.
    if (showTime_ < 1.5f || !event() || event()->LangList.empty()) return;
    showTime_ = 0;
    if (std::exchange(selfAction_, false))
      refreshSelf(event()->LangList);
    else
      refreshBarrage(event()->LangList);
  }

 private:
  using Slogans = std::vector<BarrageSlogan>;

  void fill(const BarrageCmd& event) override {
    // With 2 sent before and 3 now, the wish has arrived and is due to fly. An update that leaves
    // the count at 2 keeps it pending.
    if (countBefore_ && event.Count > *countBefore_) {
      selfAction_ = true;
      countBefore_.reset();
    }
    at<Label>("lbLeft").setText(text(10279) + numText(event.LimitNum - event.Count));
    at("btnSend").visible = event.Count < event.LimitNum;
    at("btnSendMore").visible = event.Count >= event.LimitNum;
    showAwards(at("award"), event.AwardList);
  }

  void onGoto() {
    if (!stillRuns()) return;
    countBefore_ = event()->Count;
    GS_Operate_BarrageCmd_Req(uuid(), g_eLanguage);
  }

  // Picks one of three lanes and gives up for this tick if its entry is blocked or all its lines
  // are in flight.
  void refreshBarrage(const Slogans& slogans) {
    const auto& lane = at("lane" + numText(commonRandom().range(1, 3))).children();
    // A long wish needs more than one tick to get out of the next one's way.
    const auto isInTheWay = [](const Ref<Node>& line) { return line->isRunning() && line->position.x > 450; };
    if (std::ranges::any_of(lane, isInTheWay)) return;
    const auto free = findIf(lane, [](const Ref<Node>& line) { return !line->isRunning(); });
    if (free) launch(**free, oneOf(slogans));
  }

  // Looks for the wish in the player's language and takes the first slogan if there is none.
  void refreshSelf(const Slogans& slogans) {
    const auto own = findIn(slogans, int(g_eLanguage), &BarrageSlogan::Lang);
    launch(at("ownLine"), own ? *own : slogans.front());
  }

  // Goes from 900 to -500 in ten seconds. Old actions are stopped first, because the own line may
  // still be flying when it is sent again.
  static void launch(Node& line, const BarrageSlogan& slogan) {
    line.at<Label>("lbSlogan").setText(slogan.Content);
    line.anchor = {0.5f, 0};
    line.position.x = 900;
    line.stopActions();
    line.run(sequence({::show(), moveBy(10, {-1400, 0}), ::hide()}));
  }

  // Begins above 1.5, so the first frame with slogans already launches one.
  float showTime_ = 2;
  std::optional<int> countBefore_;  // a wish of his own was sent: it flies once the server has taken it
  bool selfAction_ = false;
};

void showOperateRedBagWnd(const std::string& uuid) {
  openWnd<qnOperateWnd_RedBag>(&OperateInfo::BarrageCmdList, EOperateType::BarrageCmd, uuid);
}
