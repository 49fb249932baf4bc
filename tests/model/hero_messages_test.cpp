// What the messages of heroes and formations send, and in which order their answers act.
#include "gamecore/hero/intro_handler.h"
#include "gamelogic/hero/msg_hero.h"
#include "gamelogic/team/msg_formation.h"
#include "messages.h"

using testing::ElementsAre;

TEST_F(MessagesTest, HeroRequestsSpeakTheServersRecords) {
  enter("{}");
  GS_Hero_EquipWear_Req({EEquipSlotType::Hero, 2105, "e7"}, {EEquipSlotType::Bag, 0, ""});
  // This comment id does not fit into 32 bits, so the request must carry it in a wider type to
  // keep it whole.
  GS_Intro_HeroCommentLike_Req(5'000'000'001, ELikeState::Dislike);
  // Five places go in and twelve come out: the third id lands at index 4 and the fifth at index 8,
  // with zeros between and after them.
  GS_Layout_SetBattle_Req(2, {1001, 0, 1003, 0, 1005});
  EXPECT_THAT(requests(),
              ElementsAre(R"(GS_Hero_EquipWear_Req {"SrcSlot":{"SlotType":1,"HeroTid":2105,"EquipId":"e7"},)"
                          R"("DstSlot":{"SlotType":2,"HeroTid":0,"EquipId":""}})",
                          R"(GS_Intro_HeroCommentLike_Req {"CommentId":5000000001,"State":2})",
                          R"(GS_Layout_SetBattle_Req {"FormationId":2,"Layout":[1001,0,0,0,1003,0,0,0,1005,0,0,0]})"));
}

TEST_F(MessagesTest, WindowsSeeWhyAHeroHasChangedOnlyWhileHeDoes) {
  enter("{}");
  mxHeroHandler& heroes = *g_Self->kHeroHandler;
  const std::pair<const char*, const bool*> causes[] = {{"GS_Hero_LevelUpgrade_Ack", &g_HeroUpgradeFlag},
                                                        {"GS_Hero_QualityUpgrade_Ack", &heroes.heroQualityFlag},
                                                        {"GS_Hero_FastStarUpgrade_Ack", &heroes.heroStarUpFlag},
                                                        {"GS_Hero_XiulianTupo_Ack", &g_HeroUpgradeFlag}};
  for (const auto& cause : causes) {
    bool seen = false;
    // The listener runs inside receive and samples the flag at the moment the data changes. A flag
    // raised too late leaves seen false, and one not lowered afterwards fails the second half of
    // the check.
    const auto token = g_GameEventMgr.registerEvent(Event_Update_Data, [&] { seen = *cause.second; });
    // The change touches nothing but the player's experience, so the flag must come from the kind
    // of message and not from hero data.
    receive(cause.first, R"({"DataChange": {"RoleCommonInfo": {"RoleExp": 1}}})");
    EXPECT_TRUE(seen && !*cause.second) << cause.first;
  }
}
