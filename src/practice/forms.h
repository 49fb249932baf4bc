// The forms of accounts: registration, login, passwords, phones.
#pragma once
#include "gamebase/packet.h"
#include "gamebase/services.h"
#include "practice/world.h"

// What a success brings. Throws a Refusal.
json::object answerForm(World& world, std::string_view name, FormFields fields);
// Where each form is to be sent: `base` and its name.
void addFormAddresses(Services& services, const std::string& base);
