// What is melted down or made of other things: fragments, equipment, a hero's levels, gems, inscriptions.
#pragma once
#include <string>
#include <vector>

#include "gamebase/award.h"

class Step;

// What the last preview has promised. It holds for the window that hears the event of its answer, and no longer.
inline std::vector<Award> SmeltHeroResetCalcAck, SmeltEquipMeltCalcAck;

void GS_Smelt_HeroFrag_Req(const std::vector<Award>& fragments);
void GS_Smelt_HeroResetCalc_Req(int heroTid);
void GS_Smelt_HeroResetConfirm_Req(int heroTid);
void GS_Smelt_EquipMeltCalc_Req(const std::vector<std::string>& equipIds);
void GS_Smelt_EquipMeltConfirm_Req(const std::vector<std::string>& equipIds);
void GS_Smelt_EquipFragMelt_Req(const std::vector<Award>& fragments);
void GS_Smelt_EquipInherit_Req(json::object record);

// `composeIndex` is the place among the materials of another gem for which this one is made; 0: for its own sake.
// Event_GemCompose_Ack tells the gem that was made, and that place.
void GS_Bag_GemCompose_Req(const std::vector<Award>& gems, int composeIndex = 0);
void GS_Bag_GemComposeCalc_Req(int level, int shape, int composeIndex);

void GS_Bag_MowenDecompose_Req(const std::vector<std::string>& mowenIds);
