/*
 * Moves two bars and two labels from the pass state shown last to a new one. The state is
 * remembered in `shown_`, which tells a first showing, a repeat and a gained level apart. The
 * later steps run as one sequence on the place itself, and `arrive` brings every figure to its
 * final value.
 */
#include "gamelogic/common/pass_progress.h"

#include <algorithm>

#include "engine/label.h"
#include "engine/number_text.h"
#include "engine/progress_bar.h"
#include "gamebase/count_text.h"

void PassProgress::show(int level, const std::string& levelText, int exp, int levelExp) {
  constexpr float kNearlyFull = 99.99f, kStep = 0.2f;
  const auto before = std::exchange(shown_, std::pair{level, exp});
  // The same level and experience again must not restart a run that is still under way.
  if (before == shown_) return;
  auto &barLead = place_.at<ProgressBar>("barLead"), &barExp = place_.at<ProgressBar>("barPassExp");
  // 50 of 200 gives 25. A `levelExp` of 0 is divided by as 1, and a full level stops at 99.99.
  const float percent = std::min(100.f * float(exp) / float(std::max(levelExp, 1)), kNearlyFull);
  const auto lead = [&barLead](float to) { return call([&barLead, to] { barLead.setPercentage(to, kStep); }); };
  const auto arrive = [=, &barExp, &place = place_] {
    barExp.setPercentage(percent);
    place.at<Label>("lbExp").setText(outOf(exp, levelExp));
    place.at<Label>("lbPassLevel").setText(levelText);
  };
  // A run cut short loses its `arrive`, which does no harm: the new one sets the golden bar and
  // both labels itself.
  place_.stopActions();
  if (!before) {
    barLead.setPercentage(percent);
    return arrive();
  }
  std::vector<Ref<Action>> steps;
  // One run to the end stands for any number of levels gained: from 3 to 5 the bars fill once,
  // then go to the new percentage.
  if (before->first < level)
    steps = {lead(kNearlyFull), delay(kStep), call([&barExp] { barExp.setPercentage(kNearlyFull); })};
  steps.insert(steps.end(), {lead(percent), delay(kStep), call(arrive)});
  place_.run(sequence(std::move(steps)));
}
