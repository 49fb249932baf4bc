/*
 * Finds the occasion a player's words give, chooses a talk for it at random, and turns the name of
 * a line back into its text or audience. Names such as "gold.2.0" join these halves: chooseTalk
 * builds them from occasion, place of the talk and place of the line, and lineNamed takes them
 * apart. Both JSON files are read once, at first use, and kept.
 */
#include "practice/social/sayings.h"

#include <algorithm>

#include "engine/lists.h"
#include "engine/random.h"
#include "engine/strings.h"
#include "gamebase/record.h"
#include "gamebase/traditional.h"
#include "practice/accounts.h"
#include "practice/luck.h"
#include "practice/social/search_text.h"

namespace {
struct Topic {
  std::string about;
  std::vector<std::string> words;
  FIELDS(about, words)
};
std::vector<Topic> readTopics() {
  auto topics = fromJson<std::vector<Topic>>(readJson("config/practice/topics.json"));
  // The same form as the player's words get in occasionOf, with blanks at both ends, so a plain
  // find meets whole words only: " gem " is not in " gemini ".
  for (Topic& topic : topics)
    for (std::string& words : topic.words) words = searchWords(words);
  return topics;
}

const json::array& talksOn(std::string_view occasion) {
  static const Json all = readJson("config/practice/sayings.json");
  return listOf(at(all, occasion));
}

const Json& pick(const json::array& list, std::string_view number) {
  static const Json nothing;
  const auto place = size_t(toInt(number));
  // A negative number turns huge as size_t, so this one comparison guards both ends.
  return place < list.size() ? list[place] : nothing;
}

const Json& lineNamed(std::string_view saying) {
  std::vector<std::string_view> steps = split(saying, ".");
  steps.resize(3);  // earlier versions kept no number of the line
  return pick(listOf(pick(talksOn(steps[0]), steps[1])), steps[2]);
}
}  // namespace

std::string_view occasionOf(std::string_view words) {
  static const std::vector<Topic> topics = readTopics();
  const std::string said = searchWords(words);
  const auto isNamed = [&](const std::string& word) { return said.find(word) != said.npos; };
  const Topic* const topic = findIf(topics, [&](const Topic& one) { return std::ranges::any_of(one.words, isNamed); });
  // The view points into the static topics and so outlives this call.
  return topic ? std::string_view(topic->about) : "remark";
}

std::vector<std::string> chooseTalk(std::string_view occasion, const std::function<bool(std::string_view)>& isHeard,
                                    Random& luck) {
  std::vector<std::vector<std::string>> fresh;
  const json::array& talks = talksOn(occasion);
  for (int number = 0; number < std::ssize(talks); ++number) {
    std::vector<std::string> talk;
    for (int line = 0; line < std::ssize(listOf(talks[size_t(number)])); ++line)
      talk.push_back(std::string(occasion) + "." + numText(number) + "." + numText(line));
    // One heard line is enough to leave out the whole talk.
    if (std::ranges::none_of(talk, isHeard)) fresh.push_back(std::move(talk));
  }
  return fresh.empty() ? std::vector<std::string>() : oneOf(fresh, luck);
}

Audience audienceOf(std::string_view saying) { return fromJson<Audience>(lineNamed(saying)); }

std::string sayingIn(int language, std::string_view saying) {
  const std::string said = textOf(inLanguage(lineNamed(saying), language));
  return language == ELanguageType::zh_tw ? toTraditional(said) : said;
}
