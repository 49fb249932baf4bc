// What made-up fellows have to say, in every language: talks of one line or more for each occasion, in
// config/practice/sayings.json. By which words of a player an occasion is known stands in topics.json beside it.
// Some answers don't suit everybody: `to` names those whom they suit, `needs` what must be open for them (EFuncType).
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "gamebase/record.h"

class Random;

// The occasion that a player's words give. The first topic that they name counts: "question" and "remark" come last.
std::string_view occasionOf(std::string_view words);
// The lines of one talk, by the names under which they are kept; nothing when somebody has heard each of them.
std::vector<std::string> chooseTalk(std::string_view occasion, const std::function<bool(std::string_view)>& isHeard,
                                    Random& luck);
struct Audience {
  std::string to{};  // "members" of a guild, "outsiders", "strangers": not the speaker's friends
  int needs{};
  FIELDS(to, needs)
};
Audience audienceOf(std::string_view saying);
std::string sayingIn(int language, std::string_view saying);  // ELanguageType, "gold.2.0"
