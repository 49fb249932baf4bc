#include "gamelogic/common/tip_talk.h"

#include "gamebase/layout.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"

qnTipTalk::qnTipTalk() : bubble_(add(loadLayoutNode("tip_talk"))) {
  visible = false;
  bubble_.anchor = {0, 0.6f};
  bubble_.position = {};
}

void qnTipTalk::refresh(int heroTid, int talkType) {
  if (isRunning() || !g_Self->kSetHandler->TipTalkNotify.isOn()) return;
  const std::string line = mxHeroTable.getTalkString(heroTid, talkType);
  if (line.empty()) return;
  bubble_.at<Label>("lbText").setText(line);
  opacity = 0;
  run(sequence({show(), fadeTo(0.125f, 1), delay(1.5f), fadeTo(0.3f, 0), hide()}));
}

void qnTipTalk::hush() {
  stopActions();
  visible = false;
}

qnTipTalk& createTipTalk(Node& parent, Vec2 position) {
  auto& talk = parent.add(make<qnTipTalk>(), ZORDER_TOP + 100'000);
  talk.position = position;
  return talk;
}
