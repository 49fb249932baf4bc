// The digging event.
#pragma once

// Declares the requests of the mine, one function each; a data request sends open as false unless
// told otherwise.
void GS_EndlessMine_Data_Req(bool open = false);
void GS_EndlessMine_Dig_Req(int index);
void GS_EndlessMine_Drill_Req(int index);
void GS_EndlessMine_Bomb_Req(int index);
void GS_EndlessMine_ExchangeAward_Req(int index, int count);
void GS_EndlessMine_TargetAward_Req(int index);
void GS_EndlessMine_PropsBuy_Req(int propsId);
