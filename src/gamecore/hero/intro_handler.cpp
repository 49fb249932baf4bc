/*
 * Holds the answers about one hero's page and tells listeners when they change. ask sets the hero
 * and clears the old answers, so it has to come before the new ones are stored. Whole answers go
 * through store, while a single comment is merged into the list.
 */
#include "gamecore/hero/intro_handler.h"

#include <algorithm>
#include <utility>

#include "engine/lists.h"
#include "gamebase/events.h"

void mxIntroHandler::ask(int heroTid) {
  // exchange stores the new id and returns the old one, so asking again for the same hero keeps
  // what is there.
  if (std::exchange(heroTid_, heroTid) == heroTid) return;
  IntroHeroStar = {};
  TeamList.reset();
  CommentList.reset();
}

namespace {
template <class T>
void store(T& field, const Json& value, GameEvent changed) {
  if (!value.is_structured()) return;
  RecordCodec<T>::read(field, value);
  g_GameEventMgr.sendEvent(changed);
}
}  // namespace

void mxIntroHandler::updateIntroHeroStar(const Json& stars) { store(IntroHeroStar, stars, Event_Intro_HeroStar); }
void mxIntroHandler::updateTeamList(const Json& teams) { store(TeamList, teams, Event_Update_IntroHero); }
void mxIntroHandler::updateSelfComment(const Json& comment) { store(SelfComment, comment, Event_Update_IntroHero); }
void mxIntroHandler::updateCommentList(const Json& comments) { store(CommentList, comments, Event_Update_IntroHero); }

void mxIntroHandler::updateCommentDetail(const Json& record) {
  if (!record.is_structured()) return;
  IntroComment comment = fromJson<IntroComment>(record);
  const auto known = CommentList ? findIn(*CommentList, comment.CommentId, &IntroComment::CommentId) : nullptr;
  if (!known) {
    // A vote in the chat may be about any hero.
    if (comment.TemplateId == heroTid_)
      (CommentList ? *CommentList : CommentList.emplace()).push_back(std::move(comment));
  } else {
    // Only the votes are taken over; name and text stay as the list had them.
    known->Like = comment.Like;
    known->Dislike = comment.Dislike;
    known->SelfState = comment.SelfState;
  }
  g_GameEventMgr.sendEvent(Event_Update_IntroHero);
}

// The pointer leads into CommentList: a later push_back, a new list or ask for another hero can
// leave it dangling.
const IntroComment* mxIntroHandler::getCommentDetail(long long commentId) const {
  return CommentList ? findIn(*CommentList, commentId, &IntroComment::CommentId) : nullptr;
}
