// A hero of the mirage, with what is left of his health and energy and the pouch that he carries: <tb_mirage_hero/>.
#pragma once
#include "gamelogic/common/hero_face.h"

struct MirageHero;

// The fallen are dimmed.
Button& showMirageHero(Node& card, const MirageHero& hero, bool selected = false,
                       HeroFace::Duty duty = HeroFace::Duty::None);
void showVitals(Node& vitals, const MirageHero& hero);  // <mirage_vitals/> alone
std::string mirageHeroName(const MirageHero& hero);
