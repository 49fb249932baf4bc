// What only the practice server says. Others don't send it, and in tests the client does without.
#pragma once
#include "engine/json.h"

// Takes that out of a message, or out of another record of this name. True when there was any.
bool leaveOutOwnFields(std::string_view name, Json& record);
