/*
 * Lets the player fill the slots of a team from the bench, and empty or swap them on the field.
 * Each change writes straight into rules_.team and then calls rules_.changed; the owner has to
 * answer with redraw before it can be seen. Slots count from 1, so 0 stands for no slot, and in a
 * slot for no hero. During a lesson, lifting and dropping are held to the places that it names.
 */
#include "gamelogic/team/team_board.h"

#include "engine/stage.h"
#include "gamebase/bubble.h"
#include "gamebase/count_text.h"
#include "gamebase/guide.h"
#include "gamebase/text.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/hero_face.h"
#include "gamelogic/team/guided_teams.h"
#include "gamelogic/tips/screens.h"

namespace {
constexpr int kFollowTheHand = 12109;
constexpr int kStrengthTips[] = {11651, 11652, 11653, 11654, 11655};

const GuidedTeam* lesson() { return guidedTeamOf(g_Guide->guidedStage()); }
void refuse(int why) { g_Bubble.bubbleInfo(getStringTable(why)); }
// Takes a pointer to member, so that one check serves both ends of a move: from when a hero is
// lifted, to when he is dropped. Without a lesson each slot passes.
bool asTaught(int GuidedTeam::*place, int slot) {
  const bool holds = !lesson() || lesson()->*place == slot;
  if (!holds) refuse(kFollowTheHand);
  return holds;
}
}  // namespace

std::vector<int> TeamRoster::seats() const {
  const mxHeroHandler& heroes = *g_Self->kHeroHandler;
  std::vector<int> seats;
  for (const auto& group : {heroes.getWorkHeros(), heroes.getNoUseHeros(), heroes.getPartnerHeros()})
    for (const HeroInfo* hero : group) seats.push_back(hero->HeroBaseInfo.TemplateId);
  return seats;
}

Button* TeamRoster::show(Node& cell, int heroTid, bool isInTeam) const {
  const HeroInfo* const hero = ownHero(heroTid);
  if (!hero) return nullptr;
  HeroFace face = faceOf(*hero);
  // The team on the board need not be the battle team.
  if (isInTeam)
    face.duty = HeroFace::Duty::InTeam;
  else if (face.duty == HeroFace::Duty::InTeam)
    face.duty = HeroFace::Duty::None;
  // Comes after the duty has been put right: a hero of the battle team who is not in this one
  // stays bright, and one with another duty is dimmed though he isn't on the board.
  face.dimmed = face.duty != HeroFace::Duty::None;

  return &showFace(cell, face);
}

TeamBoard::TeamBoard(Node& screen)
    : TeamBoard(screen, {g_Self->kFormation->slots, [] { g_Self->kFormation->save(); }}) {}

TeamBoard::TeamBoard(Node& screen, Rules rules)
    : screen_(screen),
      rules_(std::move(rules)),
      grid_(screen.at("own"), ForceType::Left),
      bench_(screen.at<ListView>("listHeroes")) {
  grid_.takeTouches(screen.at("hand"), {.mayLift = [](int slot) { return asTaught(&GuidedTeam::from, slot); },
                                        .tapped = [this](int slot) { takeOut(slot); },
                                        .dropped = [this](int from, int to) { return move(from, to); }});
  // attr1 to attr5 get the texts 11651 to 11655 in turn. The handler copies tip, since the loop
  // variable is gone by the time of the tap.
  for (int number = 1; const int tip : kStrengthTips) {
    auto& badge = screen.at<Button>("attr" + numText(number++));
    badge.onTap([&badge, tip] { showTextTip(getStringTable(tip), &badge); });
  }
}

// ---- What is seen ----

void TeamBoard::fillBench() {
  bench_.fill(rules_.roster.seats(), [this](Node& cell, int heroTid) { showOnBench(cell, heroTid); });
  bench_.scrollToCell(0);
  // A pick left from an earlier showing must not speak now. The touch and the time that follow are
  // what isMeant compares with.
  picked_ = 0;
  openedBy_ = stage().lastTouch();
  openedAt_ = getGlobalTime();
}

void TeamBoard::redraw(const Lineup& opponents) {
  grid_.refresh(rules_.roster.placed(rules_.team), opponents);
  // Comes after the grid's refresh, because say takes the hero from his place. exchange empties
  // picked_ while handing him over, so the next redraw is silent.
  if (picked_ != 0 && slotOf(picked_) != 0) grid_.say(slotOf(std::exchange(picked_, 0)), ETalkType::Click);
  for (int number = 1; const double strength : strengthsOf(rules_.team))
    screen_.at<Label>("attr" + numText(number++) + "/lbValue").setText(fixedText(strength, 1));
  bench_.refresh();
}

void TeamBoard::showOnBench(Node& cell, int heroTid) {
  Button* const seat = rules_.roster.show(cell, heroTid, slotOf(heroTid) != 0);
  if (!seat) return;
  cell.name = "hero" + numText(heroTid);
  Button& button = *seat;
  button.tapTolerance = MOVE_TEST_DELTA;
  button.onTap([this, heroTid] {
    if (stage().heldFor() <= kLongPress) return pick(heroTid);
    // Looked up again at the touch, since the hero may have gone after the cell was drawn.
    if (const HeroInfo* held = ownHero(heroTid)) showTipHeroWnd(*held, true);
  });
}

// ---- Changes ----

int TeamBoard::slotOf(int heroTid) const {
  // getFormationSlots counts from 0, so slot 1 looks at entry 0; slots it rules out are passed
  // over. Asked for hero 0, this finds the first free place, which is how pick uses it.
  for (int slot = 1; isGridSlot(slot); ++slot)
    if (rules_.team[slot] == heroTid && getFormationSlots[size_t(slot) - 1]) return slot;
  return 0;
}

// Who has touched "Fight" twice means no hero who has come to lie there.
bool TeamBoard::isMeant() const {
  // Half a second after opening, a touch 10 away from the first is ignored and one 80 away counts.
  // After a full second any touch does.
  return getGlobalTime() - openedAt_ > 1 || (stage().lastTouch() - openedBy_).length() > 60;
}

void TeamBoard::pick(int heroTid) {
  if (!isMeant()) return;
  if (rules_.mustFight && g_Self->kHeroHandler->isPartner(heroTid)) return refuse(11778);
  // Before whyNotPlaced, so that a hero who is already in the team can be taken out whatever the
  // roster says of him.
  if (const int slot = slotOf(heroTid)) return takeOut(slot);
  if (const int why = rules_.roster.whyNotPlaced(heroTid)) return refuse(why);
  const int free = slotOf(0);
  if (free == 0) return refuse(10704);
  // picked_ has to be set before changed, which may redraw at once and make him speak.
  rules_.team[free] = picked_ = heroTid;
  rules_.changed();
  // Compares addresses, not heroes: false for a saved team even if it holds the same ones.
  g_Self->kFormation->isSelfClick = &rules_.team == &g_Self->kFormation->slots;
}

void TeamBoard::takeOut(int slot) {
  if (!isMeant()) return;
  if (g_Guide->isGuiding()) return refuse(kFollowTheHand);
  // Counts the heroes whom the roster places, not the filled slots: of two one may go, a single
  // one stays.
  if (rules_.mustFight && rules_.roster.placed(rules_.team).size() <= 1) return refuse(10198);
  rules_.team[slot] = 0;
  rules_.changed();
}

bool TeamBoard::move(int from, int to) {
  if (!asTaught(&GuidedTeam::to, to)) return false;
  // Serves both cases: from an empty goal the 0 comes back to the old slot, and from a taken one
  // the other hero does.
  std::swap(rules_.team[from], rules_.team[to]);
  rules_.changed();
  return true;
}
