// The screens of the mirage. `cell` is the index of a cell of its map.
#pragma once
#include <functional>
#include <vector>

struct MirageHero;

void showMirageWnd();
void showMirageFormationWnd();  // who is to enter it
void showMirageHeroWnd();

// `go` takes the player there.
void showMirageConfirmWnd(int event, std::function<void()> go);  // a spring or an altar
void showMirageAltarWnd(int recoveredHeroTid);
void showMirageBuffWnd(int cell, std::function<void(int buffIndex, int heroTid)> go);
void showMirageBarrackWnd(int cell, const std::vector<MirageHero>& offered);

void showMirageEmbattleWnd(int cell, const std::vector<MirageHero>& enemies);
void showMirageWinWnd();
void showMirageLoseWnd();
