// The mirage.
#pragma once

void GS_Mirage_Data_Req();
