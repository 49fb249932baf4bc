// The mirage. `cell` is the index of a cell of its map.
#pragma once

class FormationSlots;

void GS_Mirage_Data_Req();  // its answer opens the window
void refreshMirage();       // the same, for a window that is open
void GS_Mirage_ChooseHero_Req(const FormationSlots& team);
void GS_Mirage_Revive_Req();
void GS_Mirage_LayerAward_Req(int layer);

void GS_Mirage_EventBuff_Req(int cell, int buffIndex, int heroTid);  // the buff from 1
void GS_Mirage_RefreshBuff_Req(int cell);
void GS_Mirage_EventBox_Req(int cell);
void GS_Mirage_EventPortal_Req(int cell);
void GS_Mirage_EventSpring_Req(int cell);
void GS_Mirage_EventAltar_Req(int cell);
void GS_Mirage_EventBarrack_Req(int cell);
void GS_Mirage_ChooseBarrackHero_Req(int cell, int heroTid);
void GS_Mirage_FightPreview_Req(int cell);
void GS_Mirage_FightStart_Req(int cell);
