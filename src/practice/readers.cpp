/*
 * Puts words in place of marks, for one language at a time. `inWords` splits a string at the mark
 * character and looks up each marked piece, while `changeMarked` takes a change of strings through
 * a whole JSON record. `putIntoWords` and `dropMarks` are that same walk with different changes,
 * and `isReadAs` tries the words of one language after another.
 */
#include "practice/readers.h"

#include "engine/lists.h"
#include "engine/strings.h"
#include "gamebase/foreign_text.h"
#include "gamebase/player_text.h"
#include "practice/fellows.h"
#include "practice/world.h"

namespace {
// A character that no text has, the kind, the number, and the character again.
constexpr std::string_view kMark = "\uE000";
constexpr char kFellow = 'f', kText = 't';

std::string markOf(char kind, long long number) {
  return std::string(kMark) + kind + numText(number) + std::string(kMark);
}

// Who has the name of a player gives way to him.
std::string nameOfFellow(const World& world, long long roleId, ELanguageType language) {
  const std::vector<const Player*> players = world.players(serverOfFellow(roleId));
  // No name is stored: it is drawn again at every reading, from luck made of the fellow's id.
  Random luck = fellowLuck(roleId, "name");
  std::string name = randomName(luck, language);
  // After ten more draws the last name stays, even if a player has it.
  for (int tries = 0; tries < 10 && findIn(players, name, &Player::name); ++tries) name = randomName(luck, language);
  return name;
}

std::string wordsOf(const World& world, ELanguageType language, std::string_view mark) {
  // Two mark characters side by side leave an empty piece, which has no kind to read.
  if (mark.empty()) return {};
  const std::string_view number = mark.substr(1);
  return mark[0] == kFellow ? nameOfFellow(world, static_cast<long long>(toNumber(number)), language)
                            : textIn(language, toInt(number));
}

std::string inWords(const World& world, int language, std::string_view marked) {
  // A text "Hi ", a mark of kind f and number 12, and "!" splits into "Hi ", "f12" and "!", so the
  // marks stand at odd places.
  const std::vector<std::string_view> pieces = split(marked, kMark);
  std::string words;
  for (size_t i = 0; i < pieces.size(); ++i)  // every other one is a mark
    words += i % 2 == 0 ? std::string(pieces[i]) : wordsOf(world, static_cast<ELanguageType>(language), pieces[i]);
  return words;
}

template <class Change>
void changeMarked(Json& record, const Change& change) {
  if (json::string* const text = record.if_string()) {
    if (hasMark(*text)) *text = change(std::string_view(*text));
  } else if (json::array* const list = record.if_array()) {
    for (Json& item : *list) changeMarked(item, change);
  } else if (json::object* const members = record.if_object()) {
    // Only values are changed; the names of members stay as they are.
    for (auto& member : *members) changeMarked(member.value(), change);
  }
}
}  // namespace

std::string fellowMark(long long roleId) { return markOf(kFellow, roleId); }
std::string textMark(int id) { return markOf(kText, id); }
bool hasMark(std::string_view text) { return text.find(kMark) != text.npos; }

int languageOf(const World& world, std::string_view guid) {
  const Account* const account = findIn(world.accounts.all, guid, &Account::guid);
  // Without an account, or with language 0, the server's own language serves.
  return account && account->language != 0 ? account->language : int(g_eLanguage);
}

std::string inWordsFor(const World& world, const Player& reader, std::string_view marked) {
  return inWords(world, languageOf(world, reader.guid), marked);
}

void putIntoWords(const World& world, int language, Json& record) {
  changeMarked(record, [&](std::string_view marked) { return inWords(world, language, marked); });
}

void dropMarks(Json& record) {
  changeMarked(record, [](std::string_view marked) {
    std::string text;
    // Only the mark characters go: what stood between them stays as plain text, such as "f12", and
    // is no longer looked up.
    for (const std::string_view piece : split(marked, kMark)) text += piece;
    return text;
  });
}

bool isReadAs(const World& world, std::string_view marked, std::string_view words) {
  // Ends at the first number without a name, so the languages must be numbered without gaps from
  // zh_cn on.
  for (int language = ELanguageType::zh_cn; !enumName<ELanguageType>(language).empty(); ++language)
    if (isLanguageShipped(static_cast<ELanguageType>(language)) && inWords(world, language, marked) == words)
      return true;
  return false;
}
