// The digging event.
#pragma once

void GS_EndlessMine_ExchangeAward_Req(int index, int count);
