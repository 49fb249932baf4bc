// One server has readers of several languages. Names and texts that it makes up itself are marks while it works with
// them; the gate puts the words of whoever reads them in their place.
#pragma once
#include <string>
#include <string_view>

#include "engine/json.h"

class Player;
class World;

std::string fellowMark(long long roleId);  // for the name of a made-up fellow
std::string textMark(int id);              // for a text of the string table
bool hasMark(std::string_view text);

int languageOf(const World& world, std::string_view guid);  // ELanguageType, as that player last came
std::string inWordsFor(const World& world, const Player& reader, std::string_view marked);
void putIntoWords(const World& world, int language, Json& record);
void dropMarks(Json& record);  // from what a client sends: only the server makes them
// Whether anybody reads the mark so, in whatever language.
bool isReadAs(const World& world, std::string_view marked, std::string_view words);
