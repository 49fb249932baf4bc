// The tower.
#pragma once

// goonFight stays in the client; the request carries no fields.
void GS_Pata_Forward_Req(bool goonFight);
void GS_Pata_Data_Req();
void GS_Pata_BuyCombat_Req(int count);
