// The tower.
#pragma once

void GS_Pata_Forward_Req(bool goonFight);
