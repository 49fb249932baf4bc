// The fight to the end.
#pragma once

void GS_Bloody_Data_Req();
void GS_Bloody_AttackBuy_Req(int count);
