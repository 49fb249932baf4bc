// What the players of a server say of each hero: stars, comments and the teams they field him in. Some fellows have had
// their say before anybody comes.
#include <cmath>

#include "engine/clock.h"
#include "engine/font.h"
#include "engine/lists.h"
#include "gamebase/player_text.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/intro_handler.h"
#include "gamecore/social/chat_record.h"
#include "practice/fellows.h"
#include "practice/owned.h"
#include "practice/readers.h"
#include "practice/rules.h"
#include "practice/social/chat.h"

namespace {
// Holds for stars on each hero apart, but for comments across all heroes, since only one last
// comment is kept.
constexpr double kSayingPause = 86'400;
// The third comment on hero 1203 gets 1203000003, and dividing by this number gives 1203 back.
constexpr long long kCommentsPerHero = 1'000'000;  // a comment's id tells its hero

// A player's id stands in one of the two lists at most; voteOnComment sees to that. Cheers are a
// bare number, without ids behind them.
struct HeroComment {
  long long id{}, author{};
  std::string said;  // a fellow's is the number of a text, so that he speaks the reader's language
  int cheers{};      // of fellows
  std::vector<long long> likers{}, dislikers{};
  FIELDS(id, author, said, cheers, likers, dislikers)
};
// Stars are a sum over all raters, not an average. The count in written includes comments since
// dropped, so an id is not given twice.
struct HeroTalk {
  static constexpr std::string_view kName = "heroTalk";
  int stars{}, raters{};
  int written{};
  std::vector<HeroComment> comments;
  FIELDS(stars, raters, written, comments)
};
struct OwnSay {
  static constexpr std::string_view kName = "heroSay";
  std::map<int, SelfIntroStar> ratings;  // by hero
  IntroComment lastComment;
  FIELDS(ratings, lastComment)
};

// A vote names only CommentId and State; its hero is worked out from the id.
struct TalkReq {
  int TemplateId{}, Star{};
  std::string Comment;
  long long CommentId{};
  int State{};
  FIELDS(TemplateId, Star, Comment, CommentId, State)
};

void addComment(HeroTalk& talk, int heroTid, HeroComment comment) {
  constexpr size_t most = 50;
  // The constant is a long long, so the product does not overflow an int.
  comment.id = heroTid * kCommentsPerHero + ++talk.written;
  talk.comments.push_back(std::move(comment));
  // New comments go to the back, so the one dropped when there are 51 is the oldest.
  if (talk.comments.size() > most) talk.comments.erase(talk.comments.begin());
}

// Gives a hero his first raters, stars and comments. All draws come from one generator in turn, so
// adding or moving a draw changes those after it.
void letFellowsTalk(HeroTalk& talk, int serverId, const HeroRow& hero) {
  constexpr int firstSaying = 12932, sayings = 8;
  const std::vector<long long> fellows = regularFellows(serverId);
  Random luck = fellowLuck(fellows.front(), "heroTalk", hero.id);
  talk.raters = luck.range(20, 60) * hero.rarity;
  // The bracket is the average mark in tenths: with 40 in it, 50 raters give 200 stars, 4 each.
  // Dividing last keeps the tenths in whole numbers. Rarity above SSR brings more raters but no
  // better average.
  talk.stars = talk.raters * (luck.range(26, 33) + 5 * std::min<int>(hero.rarity, ERarityType::SSR)) / 10;
  const int saying = luck.range(0, sayings - 1), fellow = luck.range(0, 100);
  // Steps of 3 round 8 sayings do not repeat within four comments: from 6 they go 6, 1, 4, 7.
  // Later comments get a smaller share of cheers.
  for (int number = 0, count = luck.range(2, 4); number < count; ++number)
    addComment(talk, hero.id,
               {.author = fellows.at(size_t(fellow + 11 * number) % fellows.size()),
                .said = numText(firstSaying + (saying + 3 * number) % sayings),
                .cheers = luck.range(4, 24) / (number + 1)});
}

HeroTalk& talkAbout(World& world, const Player& player, int heroTid) {
  constexpr long long heroesPerServer = 1'000'000;
  const HeroRow* const hero = mxHeroTable.getRecord(heroTid);
  refuseIf(!hero, ERefusal::NoSuchHero);
  // Each server has its own talk about a hero: server 3 and hero 1203 share the key 3001203. Hero
  // ids must stay below a million, or the keys of two servers would meet.
  HeroTalk& talk = world.shared<HeroTalk>(player.serverId * heroesPerServer + heroTid);
  // The fellows write at least two comments, so written is no longer 0 and this happens once. It
  // also sets raters, by which tellStars divides.
  if (talk.written == 0) letFellowsTalk(talk, player.serverId, *hero);
  return talk;
}

// Builds the view of one reader: SelfState depends on his own vote, and Like adds the fellows'
// cheers to the players' votes. An author who is not found gets an empty name. CommentTm is not
// filled in here.
IntroComment asSeenBy(World& world, const Player& reader, const HeroComment& comment) {
  const Player* const author = world.byRole(comment.author);
  const auto voted = [&reader](const std::vector<long long>& voters) { return contains(voters, reader.id()); };
  return {.CommentId = comment.id,
          .TemplateId = int(comment.id / kCommentsPerHero),
          .PlayerName = author ? author->name() : "",
          .Comment = isFellowId(comment.author) ? textMark(toInt(comment.said)) : comment.said,
          .Like = comment.cheers + int(comment.likers.size()),
          .Dislike = int(comment.dislikers.size()),
          .SelfState = voted(comment.likers)      ? ELikeState::Like
                       : voted(comment.dislikers) ? ELikeState::Dislike
                                                  : ELikeState::Empty};
}

// His own say, as far as it decides when he may have another.
OwnSay& ownSayOf(Player& player) {
  // rateHero and commentOnHero both take their moments from here, so mendMoment has gone over them
  // before a pause is measured.
  OwnSay& own = player.state<OwnSay>();
  for (auto& [hero, rating] : own.ratings) mendMoment(rating.StarTm, calendarTime());
  mendMoment(own.lastComment.CommentTm, calendarTime());
  return own;
}

// ---- Stars. The score is a mark out of ten.
json::object tellStars(World& world, Player& player, const TalkReq& request) {
  const HeroTalk& talk = talkAbout(world, player, request.TemplateId);
  const auto& ratings = ownSayOf(player).ratings;
  // A search rather than the index operator, so that asking does not create a rating.
  const auto own = ratings.find(request.TemplateId);
  // An average out of five becomes a mark out of ten with one decimal: 170 stars from 40 raters
  // give 85, then 8.5. The 20.0 keeps the division from rounding down.
  return {{"IntroHeroStar", toJson(IntroHeroStar{{std::round(20.0 * talk.stars / talk.raters) / 10, talk.raters},
                                                 own == ratings.end() ? SelfIntroStar{} : own->second})}};
}

json::object rateHero(World& world, Player& player, const TalkReq& request) {
  // Called for its refusal: only the owner of a hero may rate him.
  heroOf(player, request.TemplateId);
  refuseIf(request.Star < 0 || request.Star > 5, ERefusal::IllegalRequest);
  // The first time this creates an empty rating, whose StarTm of 0 marks it as new.
  SelfIntroStar& own = ownSayOf(player).ratings[request.TemplateId];
  refuseIf(calendarTime() - own.StarTm < kSayingPause, ERefusal::NoAttempts);
  HeroTalk& talk = talkAbout(world, player, request.TemplateId);
  // Both sums need the old rating, so they come before it is overwritten. A change from 3 to 5
  // adds two stars and no rater.
  talk.raters += own.StarTm == 0;
  talk.stars += request.Star - own.Star;
  own = {request.Star, calendarTime()};
  return tellStars(world, player, request);
}

// ---- Teams
json::object tellTeams(World& world, Player& player, const TalkReq& request) {
  constexpr size_t most = 5;
  std::vector<const Player*> fielding = world.everybody(player.serverId);
  // The one who asks is left out, as is anybody whose present team lacks the hero.
  std::erase_if(fielding, [&](const Player* other) {
    return other == &player || !contains(other->data.BattleLayout->Layout, request.TemplateId);
  });
  // The highest FV comes first, and equals keep the order of everybody().
  std::ranges::stable_sort(fielding, std::ranges::greater{},
                           [](const Player* other) { return other->data.RoleBaseInfo->FV; });
  std::vector<IntroTeam> teams;
  // The smaller of the two numbers keeps the span within the list when fewer than five remain.
  // Empty cells are taken out, so a layout of 0, 12, 0, 7 is told as 12, 7.
  for (const Player* other : std::span(fielding).first(std::min(most, fielding.size())))
    std::erase(teams.emplace_back(IntroTeam{other->id(), other->name(), other->data.BattleLayout->Layout}).Team, 0);
  return {{"TeamList", toJson(teams)}};
}

// ---- Comments, the best liked first
json::object tellComments(World& world, Player& player, const TalkReq& request) {
  std::vector<IntroComment> comments;
  for (const HeroComment& comment : talkAbout(world, player, request.TemplateId).comments)
    comments.push_back(asSeenBy(world, player, comment));
  // Ascending by dislikes less likes: 10 against 2 gives -8 and stands before 3 against 0 with -3.
  // Equal ones stay in the order of writing.
  std::ranges::stable_sort(comments, {}, [](const IntroComment& comment) { return comment.Dislike - comment.Like; });
  return {{"SelfComment", toJson(ownSayOf(player).lastComment)}, {"CommentList", toJson(comments)}};
}

json::object commentOnHero(World& world, Player& player, const TalkReq& request) {
  constexpr int starsNeeded = 5;
  const std::string& said = request.Comment;
  // Only an owner whose hero has five stars or more may comment.
  refuseIf(heroOf(player, request.TemplateId).HeroBaseInfo.Star < starsNeeded, ERefusal::NotReached);
  refuseIf(said.empty() || characterCount(said) > MAX_CHAT_LEN, ERefusal::IllegalRequest);
  refuseIf(!isFitText(said), ERefusal::BadWords);
  // A reference to the stored comment, so the assignments below both renew it and start the next
  // pause.
  IntroComment& last = ownSayOf(player).lastComment;
  refuseIf(calendarTime() - last.CommentTm < kSayingPause, ERefusal::NoAttempts);
  HeroTalk& talk = talkAbout(world, player, request.TemplateId);
  addComment(talk, request.TemplateId, {.author = player.id(), .said = said});
  // addComment puts the new one at the back even when it drops the oldest, so back() is his own.
  last = asSeenBy(world, player, talk.comments.back());
  // Has to follow the assignment above, which replaces the whole comment, its time included.
  last.CommentTm = calendarTime();
  const std::string& name = needRow(mxHeroTable.getRecord(request.TemplateId)).name.key;
  postInChat(world, player, {EChatId::HeroComment, 8, {name}, toJson(last), toJson(last)});
  return {{"SelfComment", toJson(last)}, {"CommentDetail", toJson(last)}};
}

json::object voteOnComment(World& world, Player& player, const TalkReq& request) {
  // The hero comes from the comment's id. A comment that has since been dropped is not found and
  // the vote is refused.
  auto& comments = talkAbout(world, player, int(request.CommentId / kCommentsPerHero)).comments;
  const auto comment = findIn(comments, request.CommentId, &HeroComment::id);
  refuseIf(!comment, ERefusal::IllegalRequest);
  // The old vote goes first, so voting twice counts once and a change of mind moves the vote. Any
  // State other than Like or Dislike just withdraws it.
  std::erase(comment->likers, player.id());
  std::erase(comment->dislikers, player.id());
  if (request.State == ELikeState::Like) comment->likers.push_back(player.id());
  if (request.State == ELikeState::Dislike) comment->dislikers.push_back(player.id());
  return {{"CommentDetail", toJson(asSeenBy(world, player, *comment))}};
}
}  // namespace

extern const Feature heroTalkFeature{.rules = {{"GS_Intro_HeroStar_Req", rule(tellStars)},
                                               {"GS_Intro_HeroStarSet_Req", rule(rateHero)},
                                               {"GS_Intro_HeroTeam_Req", rule(tellTeams)},
                                               {"GS_Intro_HeroComment_Req", rule(tellComments)},
                                               {"GS_Intro_HeroCommentSet_Req", rule(commentOnHero)},
                                               {"GS_Intro_HeroCommentLike_Req", rule(voteOnComment)}}};
