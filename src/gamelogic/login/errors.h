// What a server refuses, and what follows from it.
#pragma once
#include "gamebase/record.h"

struct ErrorAck {
  int RetCode{};  // EErrorCode
  int SyncId{};   // the request whose data are out of date, 0 for none
  FIELDS(RetCode, SyncId)
};
void onError(const ErrorAck& error);
