/*
 * Puts up to five heroes on show, the best first, and lets that one speak. The refresh without
 * arguments ranks the left side of the current battle by score and hands the list to the other
 * one, which fills the figures.
 */
#include "gamelogic/combat/result/victors.h"

#include <algorithm>

#include "gamebase/ui_animation.h"
#include "gamecore/combat/result_info.h"
#include "gamecore/combat_system.h"
#include "gamelogic/common/tip_talk.h"

Victors::Victors(Node& row) : row_(row), talk_(createTipTalk(row.at("talk"), row.at("talk"), {46, 0})) {}

void Victors::refresh() {
  std::vector<const mxHero*> fought;
  if (const Battle* battle = g_CombatSystem->battle())
    fought.assign(battle->left.heros.begin(), battle->left.heros.end());
  // Highest score first; heroes with equal scores keep their order in the team.
  std::ranges::stable_sort(fought, std::greater(), [](const mxHero* hero) { return hurtOf(*hero).score(); });
  std::vector<Hero> best;
  for (const mxHero* hero : fought) best.push_back({hero->templateId(), hero->avatarId()});
  refresh(best);
}

void Victors::refresh(const std::vector<Hero>& bestFirst) {
  for (size_t i = 0; i < 5; ++i) {
    auto& figure = row_.at<mxUIAnimation>("hero" + numText(int(i) + 1));
    figure.visible = i < bestFirst.size();
    if (!figure.visible) continue;
    figure.refreshAvatarId(bestFirst[i].avatarId);
    figure.setAnimation(i == 0 ? ANIMATION_SEQUENCE_WIN : ANIMATION_SEQUENCE_IDLE, true);
  }
  // With no heroes the talk isn't refreshed.
  if (!bestFirst.empty()) talk_.refresh(bestFirst.front().heroTid, ETalkType::Win);
}
