/*
 * After a battle this runs through talk, report and result window, with `stage_` as the guard
 * between them. `talkOver` starts the reporting, and `update` repeats the report until an answer
 * event has put a function into `resultWindow_`, then opens that window. `kEnds` ties each combat
 * type to its request, the fields copied from the start answer, the answer event and the window. A
 * report that stays unanswered leads first to a new connection and then to giving up.
 */
#include "gamecore/combat_finish.h"

#include <algorithm>
#include <array>

#include "engine/lists.h"
#include "engine/log.h"
#include "engine/stage.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/game_state_machine.h"
#include "gamebase/text.h"
#include "gamecore/combat/battle.h"
#include "gamecore/combat_system.h"
#include "gamecore/hero_ids.h"
#include "gamecore/main_scene.h"
#include "gamecore/modes/world_boss_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/requests.h"

namespace {
constexpr float RESULT_WINDOW_DELAY = 2, RESEND_INTERVAL = 4;
// Counts the repeats after the first report, so four go out in one round.
constexpr int RESEND_LIMIT = 3;
constexpr int kNone = -1;  // no battle that begins here: a server's own answer shows its window all the same

// How each kind of battle ends: what its report tells besides the result, fields of the answer that let it start; then
// the answer, and the window that shows what it brought.
struct BattleEnd {
  // Both ends are included, which lets one row cover neighbouring types such as the four trials.
  int first, last;  // combat types
  std::string_view report;
  std::array<std::string_view, 3> fields;
  GameEvent answered;
  void (*show)() = showBalance;
};
// clang-format off
constexpr BattleEnd kEnds[] = {
    {COMBAT_TYPE_FORCE,            COMBAT_TYPE_FORCE,            "GS_Force_FightResult_Req",             {"LevelId"},              Event_Force_FightResult_Ack},
    {COMBAT_TYPE_FORCEELITE,       COMBAT_TYPE_FORCEELITE,       "GS_ForceElite_FightResult_Req",        {"LevelId", "FightList"}, Event_ForceElite_FightResult_Ack},
    {COMBAT_TYPE_IDLE,             COMBAT_TYPE_IDLE,             "GS_Idle_FightResult_Req",              {"LevelId"},              Event_Idle_FightResult_Ack},
    {COMBAT_TYPE_ARENA,            COMBAT_TYPE_ARENA,            "GS_Arena_FightResult_Req",             {"PlayerId", "Rank"},     Event_Arena_FightResult_Ack},
    {COMBAT_TYPE_FRIEND,           COMBAT_TYPE_FRIEND,           "GS_Friends_FightResult_Req",           {"PlayerId"},             Event_Friends_FightResult_Ack},
    {COMBAT_TYPE_BGZ,              COMBAT_TYPE_BGZ,              "GS_Bgz_FightResult_Req",               {"Level", "Step", "Road"}, Event_Bgz_FightResult_Ack},
    {COMBAT_TYPE_PATA,             COMBAT_TYPE_PATA,             "GS_Pata_FightResult_Req",              {"Level"},                Event_GS_Pata_FightResult_Ack},
    {COMBAT_TYPE_TRIAL1,           COMBAT_TYPE_TRIAL4,           "GS_Trial_FightResult_Req",             {"TrialType", "Level"},   Event_Trial_FightResult_Ack},
    {COMBAT_TYPE_TRIALBOSS1,       COMBAT_TYPE_TRIALBOSS3,       "GS_TrialBoss_FightResult_Req",         {"BossId", "Level"},      Event_Trial_FightResult_Ack},
    {COMBAT_TYPE_WORLDBOSS,        COMBAT_TYPE_WORLDBOSS,        "GS_WorldBoss_FightResult_Req",         {"Bid"},                  Event_WorldBoss_FightResult_Ack, showWorldBossBalance},
    {COMBAT_TYPE_LEGIONBOSS,       COMBAT_TYPE_LEGIONBOSS,       "GS_LegionBoss_FightResult_Req",        {"BossId", "BuffList"},   Event_LegionBossResult_Ack,      showWorldBossBalance},
    {COMBAT_TYPE_GRADERACERANDOM,  COMBAT_TYPE_GRADERACERANDOM,  "GS_GradeRace_RandomFightResult_Req",   {"PlayerId"},             Event_RandomFightResult_Ack,     showGradeResult},
    {COMBAT_TYPE_GRADERACESELECT,  COMBAT_TYPE_GRADERACESELECT,  "GS_GradeRace_SelectFightResult_Req",   {"PlayerId"},             Event_SelectFightResult_Ack,     showGradeResult},
    {COMBAT_TYPE_GRADERACEUPGRADE, COMBAT_TYPE_GRADERACEUPGRADE, "GS_GradeRace_UpgradeFightResult_Req",  {"PlayerId"},             Event_UpgradeFightResult_Ack,    showGradeResult},
    {COMBAT_TYPE_BLOODY,           COMBAT_TYPE_BLOODY,           "GS_Bloody_FightResult_Req",            {"PlayerId"},             Event_BloodyFightResult_Ack,     showBloodyBalance},
    {COMBAT_TYPE_MIRAGE,           COMBAT_TYPE_MIRAGE,           "GS_Mirage_FightResult_Req",            {"Index"},                Event_MirageFightResult_Ack,     showMirageBalance},
    {COMBAT_TYPE_LOCALTEST,        COMBAT_TYPE_LOCALTEST,        {},                                     {},                       Event_LocalTest_FightResult_Ack},
    {kNone,                        kNone,                        {},                                     {},                       Event_FriendsBoss_FightResult_Ack, showWorldBossBalance},
    {kNone,                        kNone,                        {},                                     {},                       Event_WallFightResult_Ack},
};
// clang-format on

// Matched opponents are described in the answer, not numbered.
const Json& fieldOf(const Json& answer, std::string_view field) {
  // Only "PlayerId" has a second source, the RoleId inside EnemyInfo; any other missing field
  // comes back as null and the caller leaves it out.
  const Json& given = at(answer, field);
  return field == "PlayerId" && given.is_null() ? at(at(at(answer, "EnemyInfo"), "RoleBaseInfo"), "RoleId") : given;
}

// However the box is closed, the battle ends: not every battle has a pause window to leave it by.
void giveUp() {
  mxBaseWnd& box = showMessageBoxWnd(text(10800));
  stage().announce(Arrival::Unasked);
  box.setHideCallback([] {
    // The system is looked up when the box closes, as it may be gone by then.
    if (g_CombatSystem) g_CombatSystem->finish();
  });
}
}  // namespace

mxCombatFinish::mxCombatFinish(mxCombatSystem& system) : system_(system) {
  // The answer only notes which window to open; `update` opens it, so an early answer still waits
  // out the delay. The tokens are kept in a member beside the `this` that the handlers capture.
  for (const BattleEnd& end : kEnds)
    tokens_.push_back(g_GameEventMgr.registerEvent(end.answered, [this, show = end.show] { resultWindow_ = show; }));
}

void mxCombatFinish::enter() {
  g_GameStateMachine->setTimeScale(1);
  // Must be set before either branch, since `talkOver` does nothing in any other stage.
  stage_ = Stage::Talking;
  if (system_.battle()->result().Result >= EBattleResult::Win1)
    finishTalk();
  else
    talkOver();
}

void mxCombatFinish::talkOver() {
  // A second call would otherwise reset the counters and start the reports over.
  if (stage_ != Stage::Talking) return;
  stage_ = Stage::Reporting;
  // An answer left from an earlier battle would open its window here. It is cleared before
  // `report`, because a local test sends its own answer from there.
  resultWindow_ = nullptr;
  accumTime_ = untilReport_ = 0;
  reports_ = 0;
  hasRenewed_ = false;
  Battle& battle = *system_.battle();
  battle.celebrate();
  const bool won = battle.result().Result >= EBattleResult::Win1;
  g_Audio.playMusic(won ? AudioDefine::BGM_FIGHT_CHEER_WIN : AudioDefine::BGM_FIGHT_CHEER_LOSE);
  // The wait was just set to 0, so the first report goes out now if the line is up.
  report();
}

void mxCombatFinish::update(float dt) {
  if (stage_ != Stage::Reporting) return;
  accumTime_ += dt;
  untilReport_ -= dt;
  if (resultWindow_) {
    // Counted from the end of the battle and not from the answer: one that comes after 0.5 seconds
    // waits 1.5 more, one after 3 seconds is shown at the next update.
    if (accumTime_ < RESULT_WINDOW_DELAY) return;
    // The stage changes before the window opens, so no later update opens it a second time.
    stage_ = Stage::Over;
    return resultWindow_();
  }
  report();
}

// A connection may be dead though nobody has said so: a new one is tried before the player is asked to leave.
void mxCombatFinish::onSilence() {
  // The first silence renews the connection, the second gives up. `talkOver` clears the flag for
  // each battle.
  if (std::exchange(hasRenewed_, true)) return giveUp();
  reports_ = 0;
  g_RenewConnection();
}

// What is said while nobody hears it doesn't count: with the line the reports begin anew.
void mxCombatFinish::report() {
  // A local test answers itself and so goes on without a connection. For the others the wait is
  // set to 0, so that the first update after the line returns reports at once.
  if (system_.combatData.combatType != COMBAT_TYPE_LOCALTEST && !g_IsOnline()) {
    untilReport_ = 0;
    reports_ = 0;
    return;
  }
  if (untilReport_ > 0) return;
  untilReport_ = RESEND_INTERVAL;
  // With an unbroken line reports go out at about 0, 4, 8 and 12 seconds, while `reports_` goes
  // from 0 to 4. The fifth turn, at 16, makes it 5 and calls `onSilence`. After giving up the
  // count is left to run past 5, so neither branch is taken again while the line holds.
  if (reports_++ <= RESEND_LIMIT)
    sendServerResult();
  else if (reports_ == RESEND_LIMIT + 2)
    onSilence();
}

void mxCombatFinish::sendServerResult() {
  Battle& battle = *system_.battle();
  // A copy, because the hero numbers in it are replaced below; a repeated report must start from
  // the battle's own numbers again.
  BattleResult result = battle.result();
  CombatData& data = system_.combatData;
  const auto end =
      findIf(kEnds, [&](const BattleEnd& one) { return data.combatType >= one.first && data.combatType <= one.last; });
  if (!end) return warnOnce("nobody is told how battles of type " + numText(data.combatType) + " end");
  // With no request to send, the result is stored without awards and the answer event is raised
  // here, which picks the window just as a server's answer would.
  if (end->report.empty()) {
    data.setBalanceAwards({}, result.Result);
    return g_GameEventMgr.sendEvent(end->answered);
  }
  json::object record;
  for (const std::string_view field : end->fields)
    if (const Json& given = fieldOf(data.fightReadyAckData, field); !given.is_null()) record[field] = given;
  if (data.combatType == COMBAT_TYPE_LEGIONBOSS || data.combatType == COMBAT_TYPE_WORLDBOSS)
    record["Hurt"] = battle.left.getBigBossHitHpStat();
  // The world boss report carries this besides the damage dealt, which it shares with the legion
  // boss.
  if (data.combatType == COMBAT_TYPE_WORLDBOSS) record["Reborn"] = g_Self->kWorldHandler->reborn;
  const std::vector<Json> ids = heroIdsByNumber(at(data.fightReadyAckData, "BattleInfo"));
  // The first element of each row is a hero's number in this battle, exchanged for the id at that
  // index: with six ids, 2 becomes `ids[2]` and 7 stays as it is. A negative number turns into a
  // huge `size_t` and stays too. Each row must be an array with at least one element.
  for (std::vector<Json>* const rows : {&result.Self, &result.Enemy})
    for (Json& row : *rows)
      if (Json& hero = row.get_array().front(); size_t(fromJson<int>(hero)) < ids.size())
        hero = ids[size_t(fromJson<int>(hero))];
  // Written only after the exchange, so the record holds the ids.
  record["BattleResult"] = toJson(result);
  g_SendRequest(end->report, std::move(record));
}
