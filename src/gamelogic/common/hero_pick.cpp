/*
 * Shows heroes as cards and hands the picked one's key to the caller. offer makes each face
 * beforehand, so that painting a cell needs no HeroInfo pointer any more.
 */
#include "gamelogic/common/hero_pick.h"

#include "engine/list_view.h"
#include "gamelogic/common/hero_face.h"

HeroPickWnd::HeroPickWnd(std::string winName, const WndTraits& own) : mxBaseWnd(std::move(winName), own) {
  whileShown({Event_Update_Hero}, [this] { hide(); });
}

void HeroPickWnd::offer(const std::vector<const HeroInfo*>& heroes, OnHero chosen) {
  std::vector<std::pair<int, HeroFace>> cards;
  for (const HeroInfo* hero : heroes) cards.emplace_back(hero->key(), faceOf(*hero));
  at("spriteEmpty").visible = cards.empty();
  auto& list = at<ListView>("list");
  list.fill(std::move(cards), [this, chosen](Node& cell, const std::pair<int, HeroFace>& card) {
    cell.name = "hero" + numText(card.first);
    showFace(cell, card.second).onTap([this, chosen, heroTid = card.first] {
      // Hidden first, so the callback runs with the popup already closed.
      hide();
      chosen(heroTid);
    });
  });
  list.scrollToStart();
}
