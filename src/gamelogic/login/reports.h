// What the operators and the stores are told about starts and milestones. Nothing here waits for an answer.
#pragma once
#include <string>

#include "gamebase/packet.h"
#include "gamebase/types.h"

// ---- To the operators
void reportStart();  // the first one on this device, or a later one
void reportLogin();  // only the first one on this device
std::string getReportPostData(const FormFields& fields);

// ---- To the store's statistics, and to whoever counts where players come from
void submitRoleInfoByChannel(ESubRoleInfoType kind);
void submitAdjustEvent(ESubRoleInfoType kind, const std::string& extra = {});
