// The quiz and the dice of the domain, one of each a day.
#include "engine/lists.h"
#include "engine/random.h"
#include "gamebase/award.h"
#include "gamecore/domain/world_tables.h"
#include "gamecore/modes/idle_handler.h"
#include "gamecore/modes/idle_tables.h"
#include "practice/domain/domain.h"

namespace {
// Runs two small games in a player's domain, each in a record of its own: AskInfo for the quiz and
// RollingInfo for the dice. dealWorldEvents lays out both afresh and overwrites what was left of
// the former ones. The quiz pays at its end, once no question is open; the dice pay at each roll,
// so their end only closes the game.
constexpr int kQuestions = 3, kFreeRolls = 3, kRollPrice = 10;
constexpr double kHoursForAnswer = 1, kHoursForGem = 0.5;

// The people pay by his standing: what the idle road brings him in so many hours.
Award goldOfHours(const Player& player, double hours) {
  // The gold of a row is a rate per hour: 500 for half an hour makes 250. Without a row for his
  // level the first row counts.
  const IdleLevelRow* const reached = mxIdleLevelTable.getRecord(player.data.IdleInfo->LevelId);
  return coins(EMoneyType::Gold, std::floor((reached ? *reached : mxIdleLevelTable.records.front()).gold * hours));
}

struct AskReq {
  int QuestionId{}, Answer{};
  FIELDS(QuestionId, Answer)
};
json::object answerQuestion(Player& player, const AskReq& request) {
  auto& questions = domainOf(player).AskInfo.QuestionList;
  const auto question = findIn(questions, request.QuestionId, &WorldQuestion::QuestionId);
  refuseIf(!question || request.Answer < 1 || request.Answer > 4, ERefusal::IllegalRequest);
  refuseIf(question->Select != -1, ERefusal::AlreadyTaken);
  question->Select = request.Answer;
  // The right answer enters the record only now that his choice is fixed; earlier it would reach
  // the client with AskInfo.
  question->Right = needRow(mxWorldEventAskTable.getRecord(request.QuestionId)).answer;
  return tellOfDomain(player, {"AskInfo"});
}

// Who knows everything is also taught the smithy's next recipe.
json::object endQuiz(Player& player) {
  WorldInfo& domain = domainOf(player);
  // The emptied list marks the quiz as over, so a second end is refused.
  const auto questions = std::exchange(domain.AskInfo.QuestionList, {});
  refuseIf(questions.empty(), ERefusal::AlreadyTaken);
  refuseIf(contains(questions, -1, &WorldQuestion::Select), ERefusal::NotReached);
  const auto right = std::ranges::count_if(questions, [](const auto& each) { return each.Select == each.Right; });
  if (right > 0) player.award({goldOfHours(player, kHoursForAnswer * double(right))});
  const auto& recipes = mxWorldSmithyCastTable.records;
  // The first recipe in table order that is neither unlocked nor lying unused among his props, so
  // none is given twice.
  const auto unknown = findIf(recipes, [&](const WorldSmithyCastRow& recipe) {
    return !domain.bWorldSmithyCraftIdUnlock(recipe.id) && player.count({EResourceType::Props, recipe.propsId}) == 0;
  });
  if (right == std::ssize(questions) && unknown) player.award({{EResourceType::Props, unknown->propsId, 1}});
  return tellOfDomain(player, {"AskInfo"});
}

json::object rollDice(Player& player) {
  WorldRollingInfo& game = domainOf(player).RollingInfo;
  refuseIf(!game.OpenState, ERefusal::NoAttempts);
  refuseIf(std::ranges::count(game.RollingState, game.kLucky) == game.kReels, ERefusal::AtTheTop);
  if (game.Cost > 0) player.pay({diamonds(game.Cost)});
  int gems = 0;
  // A lucky reel stays and pays nothing more. The others are thrown again, and gems counts those
  // that turn lucky in this roll.
  for (int& reel : game.RollingState)
    if (reel != game.kLucky) gems += (reel = commonRandom().range(1, game.kLucky)) == game.kLucky;
  if (gems > 0) player.give({goldOfHours(player, kHoursForGem * gems)});
  // The price of the next roll: after the second 10 * max(2 + 1 - 3, 0) = 0, after the third 10,
  // after the fourth 20.
  game.Cost = kRollPrice * std::max(++game.RollingCount + 1 - kFreeRolls, 0);
  return tellOfDomain(player, {"RollingInfo"});
}

json::object endDice(Player& player) {
  WorldRollingInfo& game = domainOf(player).RollingInfo;
  refuseIf(game.RollingCount == 0, ERefusal::NotReached);
  // With OpenState zero, rollDice refuses until the dice are dealt again.
  game = {.NodeId = game.NodeId, .OpenState{}, .RollingState = game.RollingState};
  return tellOfDomain(player, {"RollingInfo"});
}

// They go from place to place among those where there is nothing else to do.
int placeOfEvent(const WorldInfo& domain, int number) {
  std::vector<int> places = domain.NodeList;
  std::erase_if(places, [](int id) {
    const WorldMapRow* const place = mxWorldMapTable.getRecord(id);
    return !place || (place->type != EWorldNodeType::City && place->type < EWorldNodeType::Market);
  });
  // Quiz and dice pass 0 and 1 and so stand at neighbouring entries: on day 100 with 7 places, at
  // indices 2 and 3. A single place is shared.
  return places.empty() ? 0 : places[size_t(today() + number) % places.size()];
}
}  // namespace

void dealWorldEvents(WorldInfo& domain) {
  domain.AskInfo = {placeOfEvent(domain, 0), {}};
  const auto& questions = mxWorldEventAskTable.records;
  // Each day takes the next three rows and wraps round: with 10 questions, day 100 gets rows 0 to
  // 2 and day 101 rows 3 to 5. A shorter table gives fewer questions, none twice.
  for (int n = 0; n < std::min(kQuestions, int(questions.size())); ++n)
    domain.AskInfo.QuestionList.push_back({questions[size_t(today() * kQuestions + n) % questions.size()].id});
  domain.RollingInfo = {placeOfEvent(domain, 1), 1, std::vector(WorldRollingInfo::kReels, 6)};
}

extern const Feature worldEventFeature{.rules = {{"GS_WorldEvent_Ask_Req", rule(answerQuestion)},
                                                 {"GS_WorldEvent_AskEnd_Req", rule(endQuiz)},
                                                 {"GS_WorldEvent_Rolling_Req", rule(rollDice)},
                                                 {"GS_WorldEvent_RollingEnd_Req", rule(endDice)}}};
