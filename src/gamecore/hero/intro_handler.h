// What players say of a hero: ratings, teams and comments, for the one hero whose page was last asked for.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "gamebase/enum.h"
#include "gamebase/part.h"

ENUM(ELikeState, Empty, Like, Dislike);

struct IntroStar {
  double Score{};
  int StarNum{};  // how many have rated
  FIELDS(Score, StarNum)
};
struct SelfIntroStar {
  int Star{};
  double StarTm{};  // when the player rated
  FIELDS(Star, StarTm)
};
struct IntroHeroStar {
  IntroStar HeroIntroStar;
  ::SelfIntroStar SelfIntroStar;
  FIELDS(HeroIntroStar, SelfIntroStar)
};
struct IntroTeam {
  long long PlayerId{};
  std::string PlayerName;
  std::vector<int> Team;  // hero template ids
  FIELDS(PlayerId, PlayerName, Team)
};
struct IntroComment {
  long long CommentId{};
  int TemplateId{};  // the hero
  std::string PlayerName, Comment;
  int Like{}, Dislike{};
  int SelfState{};     // ELikeState
  double CommentTm{};  // of the player's own
  FIELDS(CommentId, TemplateId, PlayerName, Comment, Like, Dislike, SelfState, CommentTm)
};

class mxIntroHandler {
 public:
  // Each is there once its answer has come.
  Part<::IntroHeroStar> IntroHeroStar;
  std::optional<std::vector<IntroTeam>> TeamList;
  std::optional<std::vector<IntroComment>> CommentList;
  Part<IntroComment> SelfComment;

  // Every request for a hero's page says so: what was known of another hero goes, but for the player's
  // last comment: it bars the next one for a day, whoever that is about.
  void ask(int heroTid);
  // As the answers hold them; what is no record leaves everything as it is.
  void updateIntroHeroStar(const Json& stars);
  void updateTeamList(const Json& teams);
  void updateSelfComment(const Json& comment);
  void updateCommentList(const Json& comments);
  void updateCommentDetail(const Json& comment);  // one of the list
  const IntroComment* getCommentDetail(long long commentId) const;

 private:
  int heroTid_ = 0;
};
