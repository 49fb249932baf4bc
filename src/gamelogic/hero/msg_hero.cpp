/*
 * Sends the player's requests about heroes, their gear, their souls and what is said of them, and
 * lists what follows on each answer. A request packs its fields under the message's name and hands
 * them to send. What will be needed after that is left behind first, on a handler of g_Self, or
 * goes along as a third argument of send. The answers are listed by name in heroAnswers, where
 * their steps change the data, raise flags for the windows, and post events.
 */
#include "gamelogic/hero/msg_hero.h"

#include <algorithm>

#include "gamebase/audio_system.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_soul_handler.h"
#include "gamecore/hero/intro_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"

// The place is written alike for all gear; only the name of the id field differs, as "EquipId",
// "UUID" or "MowenId".
json::object slotOf(const GearSlot& slot, std::string_view idField) {
  return {{"SlotType", slot.SlotType}, {"HeroTid", slot.HeroTid}, {idField, slot.id}};
}

namespace {
// For the requests that carry nothing but the hero.
void sendHero(std::string_view message, int heroTid) { send(message, {{"TemplateId", heroTid}}); }
// One idField serves both ends, so source and target must be places for the same sort of gear.
void sendWear(std::string_view message, const GearSlot& from, const GearSlot& to, std::string_view idField) {
  send(message, {{"SrcSlot", slotOf(from, idField)}, {"DstSlot", slotOf(to, idField)}});
}
}  // namespace

void GS_Hero_Data_Req() { send("GS_Hero_Data_Req"); }
void GS_Hero_LevelUpgrade_Req(int heroTid, int count) {
  send("GS_Hero_LevelUpgrade_Req", {{"TemplateId", heroTid}, {"Count", count}});
}
void GS_Hero_QualityUpgrade_Req(int heroTid) { sendHero("GS_Hero_QualityUpgrade_Req", heroTid); }
// The kind is not part of the message. It stays in lastType on the hero handler, written before
// sending, and the next request of either sort overwrites it.
void GS_Hero_StarUpgrade_Req(int heroTid, int kind) {
  g_Self->kHeroHandler->lastType = kind;
  sendHero("GS_Hero_StarUpgrade_Req", heroTid);
}
// Shares lastType with the request above and marks itself there with 3.
void GS_Hero_FastStarUpgrade_Req(int heroTid) {
  g_Self->kHeroHandler->lastType = 3;
  sendHero("GS_Hero_FastStarUpgrade_Req", heroTid);
}
// The index is the skill's own Index, which the skill panel counts from 1, not its place in
// SkillList. The count is how many levels to add.
void GS_Hero_SkillUpgrade_Req(int heroTid, int index, int count) {
  send("GS_Hero_SkillUpgrade_Req", {{"TemplateId", heroTid}, {"Index", index}, {"Count", count}});
}
void GS_Hero_SkillFastUpgrade_Req(int heroTid) { sendHero("GS_Hero_SkillFastUpgrade_Req", heroTid); }
void GS_Hero_XiulianUpgrade_Req(int heroTid, int count, bool useDiamond) {
  // The choice travels as a number of ETrueORFalse, not as a JSON boolean.
  const int paid = useDiamond ? ETrueORFalse::True : ETrueORFalse::False;
  send("GS_Hero_XiulianUpgrade_Req", {{"TemplateId", heroTid}, {"Count", count}, {"UseDiamond", paid}});
}
void GS_Hero_XiulianTupo_Req(int heroTid) { sendHero("GS_Hero_XiulianTupo_Req", heroTid); }
void GS_Hero_Compose_Req(int heroTid) { sendHero("GS_Hero_Compose_Req", heroTid); }
void GS_Hero_FateActive_Req(int heroTid, int fateId) {
  // FateId is given twice: once for the message, and once to be kept with the request, from where
  // the answer's step reads it back by asked("FateId") to open the window.
  send("GS_Hero_FateActive_Req", {{"TemplateId", heroTid}, {"FateId", fateId}}, {{"FateId", fateId}});
}
void GS_Hero_EquipWear_Req(const GearSlot& from, const GearSlot& to) {
  sendWear("GS_Hero_EquipWear_Req", from, to, "EquipId");
}
// Names two heroes and no slots, unlike the requests for wearing, which name single places.
void GS_Hero_EquipSwap_Req(int heroTid, int otherTid) {
  send("GS_Hero_EquipSwap_Req", {{"SrcHero", heroTid}, {"DstHero", otherTid}});
}
void GS_Hero_EquipUpgrade_Req(int heroTid) { sendHero("GS_Hero_EquipUpgrade_Req", heroTid); }
void GS_Hero_EquipTakeoff_Req(int heroTid) { sendHero("GS_Hero_EquipTakeoff_Req", heroTid); }
void GS_Hero_EquipTakeon_Req(int heroTid) { sendHero("GS_Hero_EquipTakeon_Req", heroTid); }
void GS_Hero_TalismanWear_Req(const GearSlot& from, const GearSlot& to) {
  sendWear("GS_Hero_TalismanWear_Req", from, to, "UUID");
}
void GS_Hero_ArmsCast_Req(int heroTid) { sendHero("GS_Hero_ArmsCast_Req", heroTid); }
void GS_Hero_ArmsCastConfirm_Req(int heroTid) { sendHero("GS_Hero_ArmsCastConfirm_Req", heroTid); }
// The message names the fashion, not the hero, unlike the two requests after it. The partners keep
// their order, and an empty list goes out as an empty array.
void GS_Hero_FashionAwake_Req(int fashionId, const std::vector<int>& partners) {
  send("GS_Hero_FashionAwake_Req",
       {{"FashionId", fashionId}, {"FollowList", json::array(partners.begin(), partners.end())}});
}
void GS_Hero_FashionReset_Req(int heroTid) { sendHero("GS_Hero_FashionReset_Req", heroTid); }
void GS_Hero_FashionReplace_Req(int heroTid, int index, int partner) {
  send("GS_Hero_FashionReplace_Req", {{"TemplateId", heroTid}, {"Index", index}, {"Follow", partner}});
}
void GS_Hero_MowenWear_Req(const GearSlot& from, const GearSlot& to) {
  sendWear("GS_Hero_MowenWear_Req", from, to, "MowenId");
}
void GS_Hero_MowenTakeoff_Req(int heroTid) { sendHero("GS_Hero_MowenTakeoff_Req", heroTid); }

void GS_HeroSoul_Data_Req() { send("GS_HeroSoul_Data_Req"); }
void GS_HeroSoul_Activate_Req(int heroTid) {
  // Noted at the asking, not at the answer, so from here on the handler already names this hero.
  g_Self->kHeroSoulHandler->activeHeroId = heroTid;
  sendHero("GS_HeroSoul_Activate_Req", heroTid);
}
void GS_HeroSoul_LevelUpgrade_Req(int heroTid) { sendHero("GS_HeroSoul_LevelUpgrade_Req", heroTid); }

void GS_Intro_HeroStar_Req(int heroTid) {
  // The handler is told the hero before the message leaves, because the steps that store the
  // answer hand over only its value and no hero. The other requests here that name a hero do the
  // same, so a new one must too.
  g_Self->kIntroHandler->ask(heroTid);
  sendHero("GS_Intro_HeroStar_Req", heroTid);
}
void GS_Intro_HeroStarSet_Req(int heroTid, int star) {
  g_Self->kIntroHandler->ask(heroTid);
  send("GS_Intro_HeroStarSet_Req", {{"TemplateId", heroTid}, {"Star", star}});
}
void GS_Intro_HeroTeam_Req(int heroTid) {
  g_Self->kIntroHandler->ask(heroTid);
  sendHero("GS_Intro_HeroTeam_Req", heroTid);
}
void GS_Intro_HeroComment_Req(int heroTid) {
  g_Self->kIntroHandler->ask(heroTid);
  sendHero("GS_Intro_HeroComment_Req", heroTid);
}
void GS_Intro_HeroCommentSet_Req(int heroTid, const std::string& comment) {
  g_Self->kIntroHandler->ask(heroTid);
  send("GS_Intro_HeroCommentSet_Req", {{"TemplateId", heroTid}, {"Comment", comment}});
}
// Names a comment and no hero, and so leaves the handler's last asked hero as it is.
void GS_Intro_HeroCommentLike_Req(long long commentId, int state) {
  // long long and std::int64_t may be different types of the same width; the cast settles on one
  // for the JSON value.
  send("GS_Intro_HeroCommentLike_Req", {{"CommentId", std::int64_t(commentId)}, {"State", state}});
}

namespace {
// The hero handler's own flags: it lives only while the game runs.
Step duringHero(bool mxHeroHandler::*flag) {
  // Only the pointer to the member is bound when the table is built. The handler itself is looked
  // up through g_Self when an answer comes.
  return [flag](const Answer& answer) {
    // The flag is up just while change runs. What redraws within it sees the flag, as the quality
    // panel must to celebrate; what redraws later finds it down.
    g_Self->kHeroHandler->*flag = true;
    change(answer);
    g_Self->kHeroHandler->*flag = false;
  };
}
// Listed before change, so that whatever redraws within change already sees the flag. Unlike the
// flags set by during and duringHero, it is not lowered when the step ends.
void raiseSoulFlag() { g_HeroSoulUpgradeFlag = true; }

// This step and those after it each take one named field out of the answer and pass it whole to
// the intro handler.
void updateIntroStar(const Answer& answer) {
  g_Self->kIntroHandler->updateIntroHeroStar(answer["IntroHeroStar"].value);
}
void updateIntroTeams(const Answer& answer) { g_Self->kIntroHandler->updateTeamList(answer["TeamList"].value); }
void updateOwnComment(const Answer& answer) { g_Self->kIntroHandler->updateSelfComment(answer["SelfComment"].value); }
void updateComments(const Answer& answer) { g_Self->kIntroHandler->updateCommentList(answer["CommentList"].value); }
void updateComment(const Answer& answer) { g_Self->kIntroHandler->updateCommentDetail(answer["CommentDetail"].value); }
}  // namespace

// A const at namespace scope is private to its file unless declared extern, so without that word
// no other file could link to the table. The order within a row matters: post stands last, after
// change and store, so that listeners find the new data, and the fate window opens after the
// change for the same reason. An answer with an empty list has no steps of its own. A new request
// needs its row here under the name ending in _Ack.
extern const Answers heroAnswers{
    {"GS_Hero_Data_Ack", {change}},
    {"GS_Hero_LevelUpgrade_Ack", {during(g_HeroUpgradeFlag, {change})}},
    {"GS_Hero_QualityUpgrade_Ack", {duringHero(&mxHeroHandler::heroQualityFlag)}},
    {"GS_Hero_StarUpgrade_Ack", {duringHero(&mxHeroHandler::heroStarUpFlag)}},
    {"GS_Hero_FastStarUpgrade_Ack", {duringHero(&mxHeroHandler::heroStarUpFlag)}},
    {"GS_Hero_SkillUpgrade_Ack", {during(g_HeroUpgradeFlag, {change})}},
    {"GS_Hero_SkillFastUpgrade_Ack", {during(g_HeroUpgradeFlag, {change})}},
    {"GS_Hero_XiulianUpgrade_Ack", {during(g_HeroUpgradeFlag, {change})}},
    {"GS_Hero_XiulianTupo_Ack", {during(g_HeroUpgradeFlag, {change})}},
    {"GS_Hero_Compose_Ack", {changeAwarding({.withRepeats = false}), post(Event_WS_HeroFrag_Compose_Ack)}},
    {"GS_Hero_FateActive_Ack", {change, OPEN(showShowHeroFateWnd, answer.asked("FateId"))}},
    {"GS_Hero_EquipWear_Ack", {changeQuietly}},
    {"GS_Hero_EquipSwap_Ack", {changeQuietly}},
    {"GS_Hero_EquipUpgrade_Ack", {toast(10676), change, sound(AudioDefine::UI_HERO_UPGRADE)}},
    {"GS_Hero_EquipTakeoff_Ack", {change}},
    {"GS_Hero_EquipTakeon_Ack", {change}},
    {"GS_Hero_TalismanWear_Ack", {change}},
    {"GS_Hero_ArmsCast_Ack", {change, store("ArmsCast"), post(Event_HeroArmsCastAck)}},
    {"GS_Hero_ArmsCastConfirm_Ack", {change, store("ArmsCast"), post(Event_ArmsCastConfirmAck)}},
    {"GS_Hero_FashionAwake_Ack", {change, post(Event_FashionAwakeAck)}},
    {"GS_Hero_FashionReset_Ack", {change, post(Event_FashionResetAck)}},
    {"GS_Hero_FashionReplace_Ack", {change}},
    {"GS_Hero_MowenWear_Ack", {change, toast(11333)}},
    {"GS_Hero_MowenTakeoff_Ack", {change}},

    {"GS_HeroSoul_Data_Ack", {}},
    {"GS_HeroSoul_Activate_Ack", {call(raiseSoulFlag), change, store("HeroSoulInfo"), post(Event_Active_HeroSoul)}},
    {"GS_HeroSoul_LevelUpgrade_Ack", {call(raiseSoulFlag), change, store("HeroSoulInfo"), post(Event_Update_HeroSoul)}},

    {"GS_Intro_HeroStar_Ack", {updateIntroStar}},
    {"GS_Intro_HeroStarSet_Ack", {updateIntroStar, post(Event_Intro_HeroStarSet)}},
    {"GS_Intro_HeroTeam_Ack", {updateIntroTeams}},
    {"GS_Intro_HeroComment_Ack", {updateOwnComment, updateComments}},
    {"GS_Intro_HeroCommentSet_Ack", {updateOwnComment, updateComment}},
    {"GS_Intro_HeroCommentLike_Ack", {updateComment}},
};
