/*
 * Turns the paths under which the game asks for pictures and figures into the names of the
 * drawings that stand for them. Both kinds of path are held against a table of patterns from the
 * top, and the first pattern that fits the whole text decides. What its wildcards caught is
 * written into a picture's drawing, while a figure's drawing is taken as it stands and comes with
 * its list of sequences. Hero figures skip the table. The only state is a map from avatars to
 * figure names, filled at first use and kept. An empty answer means that nothing was found.
 */
#include "gamebase/art_rules.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

#include "engine/atlas.h"
#include "engine/number_text.h"
#include "engine/pictures.h"
#include "engine/strings.h"
#include "gamebase/record.h"

namespace {
// ---- Pictures ----
// Paths stand here without "ui/", "image/" and their ending. In a path, # is a whole number and ~ is any text; in a
// drawing they stand for what was found there, ## with two digits at least. {a,b,c} is word 1, 2 or 3 by the number,
// round and round (0 is the last); * in the same way one of all drawings that begin so; @ the figure of that avatar.
struct PictureRule {
  // A + joins several drawings in one answer, and the one number found serves every placeholder:
  // other_frame_3 turns kit/slot_#+kit/frame_# into kit/slot_3+kit/frame_3.
  std::string_view path, drawing;
};

// The first fitting row wins, so a special case has to stand above the general one: stylelong/4
// gives the river plate only because it comes before stylelong/#. In the same way 10# and 9# stand
// above the plain # of headborder. There 103 leaves 3 and gives frame_lotus, and 91 leaves 1 and
// gives frame_waves. A bare 10 fits neither, since # wants a digit of its own, and falls through
// to the plain # as number 10, frame_wood.
constexpr PictureRule kPictures[] = {
    // Frames and grounds by quality
    {"qn_frame/other_frame_#", "kit/slot_#+kit/frame_#"},
    {"frame/other_frame_#", "kit/slot_#+kit/frame_#"},
    {"qn_frame/heroframe_#", "kit/frame_#"},
    {"qn_frame/frame_mask", "kit/slot_1"},
    {"qn_bag/bag_frame#", "parts/card_#"},
    {"qn_common/dw_tip#", "parts/card_#"},
    {"qn_show/show_zhuangbei_huode#", "parts/card_#"},

    // Heroes
    {"qn_icon/hero/#", "heroes/@/face"},
    {"qn_icon/headicon/#", "heroes/@/face"},
    {"qn_icon/heroavatar/#", "heroes/@/face"},
    {"qn_icon/herohandbook/#", "heroes/@/portrait"},
    {"qn_icon/herobust/#", "heroes/@/bust"},
    {"qn_icon/headborder/10#", "kit/mark/frame_{fortune,plum,lotus,moon,snow,maple}"},
    {"qn_icon/headborder/9#", "kit/mark/frame_{waves,thunder,champion,sun,lanterns,fire,swords}"},
    {"qn_icon/headborder/#", "kit/mark/frame_{bamboo,bronze,silver,gold,clouds,tiger,peacock,phoenix,dragon,wood}"},
    {"qn_icon/stylelong/1", "kit/nameplate/plain"},
    {"qn_icon/stylelong/4", "kit/nameplate/river"},
    {"qn_icon/stylelong/5", "kit/nameplate/forest"},
    {"qn_icon/stylelong/4001", "kit/nameplate/desert"},
    {"qn_icon/stylelong/2014", "kit/nameplate/mountain"},
    {"qn_icon/stylelong/#", "kit/nameplate/*"},
    {"qn_icon/style/1", "kit/banner/plain"},
    {"qn_icon/style/4", "kit/banner/river"},
    {"qn_icon/style/5", "kit/banner/forest"},
    {"qn_icon/style/4001", "kit/banner/desert"},
    {"qn_icon/style/2014", "kit/banner/mountain"},
    {"qn_icon/style/#", "kit/banner/*"},
    {"qn_icon/herotag/rarity#", "kit/mark/rarity_{r,sr,ssr,ur}"},
    {"qn_icon/herotag/type_li", "kit/mark/type_strength"},
    {"qn_icon/herotag/type_zhi", "kit/mark/type_intelligence"},
    {"qn_icon/herotag/type_ti", "kit/mark/type_stamina"},
    {"qn_icon/herotag/type_arms21", "kit/mark/arms_horse"},
    {"qn_icon/herotag/type_arms31", "kit/mark/arms_spear"},
    {"qn_icon/herotag/type_arms41", "kit/mark/arms_foot"},
    {"qn_icon/herotag/type_arms51", "kit/mark/arms_adviser"},
    {"qn_icon/herotag/type_arms#", "kit/mark/arms_{bow,horse,spear,foot,adviser}"},
    {"qn_icon/herotag/type_arms#_#", "kit/mark/arms_{bow,horse,spear,foot,adviser}"},
    {"qn_hero/hero_#", "kit/mark/country_{wei,shu,wu,qun}"},
    {"qn_title/title_~", "kit/mark/country_~"},
    {"qn_background/bg_weiguo~", "kit/scene/page/hero_wei_sky"},
    {"qn_background/bg_shuguo~", "kit/scene/page/hero_shu_sky"},
    {"qn_background/bg_wuguo~", "kit/scene/page/hero_wu_sky"},
    {"qn_background/bg_qunxiong~", "kit/scene/page/hero_qun_sky"},
    {"qn_star/star_#", "kit/mark/star_{gold,blue,purple,red}"},
    {"qn_star/star_herodetailhalf", "kit/mark/star_half"},
    {"qn_star/star~", "kit/mark/star_gold"},
    {"qn_herointroduce/herointroduce_star", "kit/mark/star_gold"},
    {"qn_herointroduce/herointroduce_star_gray", "kit/mark/star_off"},
    {"qn_herointroduce/herointroduce_zan~", "kit/emoticon/thumbs_up"},
    {"qn_herointroduce/herointroduce_cai~", "kit/emoticon/thumbs_down"},
    {"qn_herodetail/starpoint", "kit/mark/star_gold"},

    // Things
    {"qn_icon/money/diamond_big", "kit/money/diamond"},
    {"qn_icon/money/~", "kit/money/~"},
    {"qn_icon/item/#", "kit/item/*"},
    {"qn_icon/props/#", "kit/item/*"},
    // The three tokens of the claw machine.
    {"qn_icon/box/item_1001001", "kit/item/key_silver"},
    {"qn_icon/box/item_1001003", "kit/item/key_jade"},
    {"qn_icon/box/item_1001005", "kit/item/key_gold"},
    {"qn_icon/box/item_#", "kit/item/*"},
    {"qn_icon/box/#", "kit/item/*"},
    {"qn_icon/equip/#", "kit/equip/*"},
    {"qn_icon/gem/#", "kit/gem/*"},
    {"qn_icon/mowen/suit#", "kit/gem/inscription_round_{thunder,cloud,leaf,sun,moon,star,hail,flame,eclipse}"},
    {"qn_icon/mowen/#", "kit/gem/*"},
    {"qn_icon/talisman~", "kit/item/talisman_paper_charm"},
    {"qn_icon/invalid/invald", "unknown"},
    {"qn_icon/legion/#", "kit/guild/emblem_*"},
    {"qn_icon/getway/#", "kit/event/*"},
    {"qn_icon/grade/#", "kit/mark/grade_##"},
    {"qn_icon/season/~", "kit/event/go_season"},
    {"qn_icon/force/fl_forcetag_#", "kit/map/chapter_##"},
    {"qn_force/force_tag#", "kit/map/stage_{dot,general,boss,chest}"},
    {"qn_force/forcedetail/force_city#", "kit/map/chapter_##"},
    {"qn_equip/equip_type#", "kit/equip/{sword,armour,mount,belt,helmet,ring}_1"},
    {"qn_equip/equip_gemactivate~", "kit/gem/ruby_1"},
    {"equip/equip_holestate~", "kit/mark/lock"},
    {"qn_equip/equip_holestate~", "kit/mark/lock"},
    {"qn_equip/plus", "kit/mark/plus"},
    {"qn_icon/gemstone/gemstone_frame#", "kit/forge/socket_#"},
    {"qn_icon/gemstone/gemstone_nail#", "kit/pin"},
    {"qn_mowen/exsub", "kit/mark/better"},

    // Skills, states, formations
    {"qn_icon/heroskill/#",
     "kit/skill/coin_{wei,shu,wu,qun}+kit/skill/ring_{2,3,4,5,1}+kit/skill/{slash,thrust,fire,heal,whirl,arrow_rain,"
     "lightning,shield,charge,wave,command,tiger,poison,wind,dragon,music,twin_blades,ice,plan,phoenix,meteor,drum}"},
    // A formation's own skill shows its emblem.
    {"qn_icon/techskill/101", "kit/skill/coin_none+kit/skill/command"},
    {"qn_icon/techskill/201", "kit/skill/coin_none+kit/skill/mirror"},
    {"qn_icon/techskill/301", "kit/skill/coin_none+kit/skill/dragon"},
    {"qn_icon/techskill/401", "kit/skill/coin_none+kit/skill/fire"},
    {"qn_icon/techskill/501", "kit/skill/coin_none+kit/skill/wall"},
    {"qn_icon/techskill/601", "kit/skill/coin_none+kit/skill/slash"},
    {"qn_icon/techskill/#", "kit/skill/coin_none+kit/skill/{command,shield,charge,volley,plan,fire,wall,drum,roar}"},
    {"qn_icon/herobuffB/#", "kit/buff/*"},
    {"qn_tech/tech_attr#",
     "kit/{mark/type_strength,mark/type_intelligence,mark/type_stamina,buff/health_up,buff/attack_up,buff/defence_up,"
     "buff/strategy_up,buff/resistance_up,buff/critical_up,buff/toughness_up,buff/accuracy_up,buff/dodge_up,"
     "buff/damage_up,buff/block_up,buff/speed_up}"},
    {"qn_tech/tech_cell#", "parts/{well,pick}"},
    {"qn_tech/tech_#", "kit/skill/coin_none+kit/skill/{command,mirror,dragon,fire,wall,slash}"},

    // Battle
    {"qn_combat/yingzi", "kit/shadow"},
    {"qn_combat/auto_#", "kit/{round_jade,round_gold}"},
    {"qn_combat/focus/focus_#", "parts/count"},
    {"qn_combat/progress_x1", "kit/round_gold"},
    {"qn_combat/progress_zc0", "kit/bar_back"},
    {"qn_combat/progress_zc1", "kit/bar_fill_gold"},
    {"qn_combat/bubble/died", "kit/mark/dead"},
    {"qn_combat/bubble/relived", "kit/buff/revive"},
    {"qn_combat/bubble/arrowUp", "kit/mark/better"},
    {"qn_combat/bubble/arrowDown", "kit/mark/worse"},
    {"qn_combat/console/~_halo", "kit/fx/img/glow_gold"},
    {"qn_combat/console/energy_caopihei", "kit/map/go_black"},
    {"qn_combat/console/energy_caopibai", "kit/map/go_white"},
    {"qn_combat/console/energy_caopiempty", "kit/pin"},
    {"qn_combat/console/energy_sunhao_red", "kit/map/ball_red"},
    {"qn_combat/console/energy_sunhao_green", "kit/map/ball_jade"},
    {"qn_combat/console/~", "kit/fx/img/orb_energy"},
    {"qn_balance/~win", "kit/fx/img/crest_win"},
    {"qn_balance/~lose", "kit/fx/img/flag_torn"},
    {"qn_balance/balance_mvp", "kit/mark/crown"},
    {"qn_balance/balance_result", "kit/event/go_arena"},
    {"qn_formation/formation_attr#", "kit/buff/{attack_up,defence_up,healing_up,stun,command}"},
    {"qn_formation/partner", "kit/buff/protect"},
    {"qn_formation/worker", "kit/mark/in_team"},
    {"qn_formation/hero_on_#", "kit/stand_{wei,shu,wu,qun}"},
    {"qn_formation/hero_on", "parts/spot"},
    {"qn_formation/mult_editcell#", "kit/{row,panel_plain}"},

    // Buttons, rows, marks
    {"face/#", "kit/emoticon/*"},
    {"qn_common/btn_10_green", "kit/button_secondary"},
    {"qn_common/btn_10_yellow", "kit/button_primary"},
    {"qn_common/btn_4_green", "parts/small_secondary"},
    {"qn_common/btn_4_yellow", "parts/small_primary"},
    {"qn_common/btn_4_red", "parts/small_danger"},
    {"qn_common/button_transparent", "parts/edit"},
    {"qn_common/s9_gray2", "parts/toast"},
    {"qn_common/talk_bubble", "parts/bubble_left"},
    {"qn_common/tab_new226", "parts/chip_off"},
    {"qn_common/tab_new226_sel", "parts/chip_on"},
    {"qn_common/tab_arrow", "kit/mark/arrow_up"},
    {"qn_common/arrow_up_3", "kit/mark/better"},
    {"qn_common/notifytag_i", "kit/point"},
    {"qn_common/new", "kit/mark/new"},
    {"qn_common/double_tag", "kit/mark/double"},
    {"qn_common/off50_money", "kit/mark/sale"},
    {"qn_common/gold_star", "kit/fx/img/spark_gold"},
    {"qn_common/failed", "kit/mark/cross"},
    {"qn_common/aixin_0", "kit/buff/health_down"},
    {"qn_common/aixin_1", "kit/icon/heart"},
    {"qn_common/1st", "kit/mark/rank_1"},
    {"qn_common/2nd", "kit/mark/rank_2"},
    {"qn_common/3rd", "kit/mark/rank_3"},
    {"qn_common/bg_~", "kit/strip"},
    {"qn_button/button_add", "kit/mark/plus"},
    {"qn_button/button_des", "kit/mark/minus"},
    {"qn_button/button_all", "kit/mark/tick"},
    {"qn_button/button_lock", "kit/mark/lock"},
    {"qn_button/button_unlock", "kit/mark/unlock"},
    {"qn_button/button_buzhen", "kit/event/go_formation"},
    {"qn_button/btn_edit#", "kit/{mark/list,icon/heroes}"},
    {"qn_progress/~_0", "kit/bar_back"},
    {"qn_progress/~_#", "kit/bar_fill_{green,red,blue,gold}"},
    {"qn_rank/rank_cell1", "parts/row_own"},
    {"qn_rank/rank_cell#", "kit/row"},
    {"qn_task/task_cell1", "kit/row"},
    {"qn_task/task_cell#", "parts/row_ribbon_#"},
    {"qn_task/task_cell~", "kit/row"},
    {"qn_task/task_point#", "kit/point"},
    {"qn_task/task_progress", "kit/bar_fill_gold"},
    {"qn_friend/friend_cell_self", "parts/bubble_right"},
    {"qn_friend/friend_cell", "parts/bubble_left"},
    {"qn_friend/friend_corner", "kit/icon/heroes"},
    {"qn_friend/friend_option#", "kit/{mark/view,mark/tick,icon/heart,item/gift_red}"},
    {"qn_main/main_tab1#", "kit/{tab_off,tab_on}"},
    {"qn_main/main_tab2#", "kit/{tab_off,tab_on}"},
    {"qn_main/main_l_vip", "kit/event/go_shop"},
    {"qn_main/main_l_vip#", "kit/event/{first_recharge,month_card,growth_fund}"},
    {"qn_main/main_warning#", "kit/mark/warning"},
    {"qn_set/set_random#", "kit/map/dice_{1,6}"},
    {"qn_set/set_progress", "kit/bar_fill_gold"},
    {"qn_set/set_progressbg", "kit/bar_back"},
    {"qn_titleicon/~", "kit/event/go_tavern"},

    // Modes and events
    {"qn_grade/grade_arrow_up", "kit/mark/better"},
    {"qn_grade/grade_arrow_down", "kit/mark/worse"},
    {"qn_grade/grade_~win", "kit/mark/series_won"},
    {"qn_grade/grade_lose", "kit/mark/series_lost"},
    {"qn_grade/grade_fightfail", "kit/mark/series_lost"},
    {"qn_grade/~", "kit/mark/series_open"},
    {"qn_bgz/bgz_num#", "kit/map/door_{fight,elite,chest,event}"},
    {"qn_bloody/level#", "kit/map/door_{fight,elite,event,chest,boss}"},
    {"qn_bloody/addbuff", "parts/add"},
    {"qn_bloody/exchangebuff", "kit/mark/refresh"},
    {"qn_bloody/addstar", "kit/mark/level_up"},
    {"qn_bloody/bloody_lock", "kit/mark/lock"},
    {"qn_bloody/food", "kit/item/bun"},
    {"qn_worldboss/worldboss_iconlock#", "kit/map/stage_locked"},
    {"qn_worldboss/worldboss_icon#", "kit/map/stage_boss"},
    {"qn_worldboss/worldboss_iconsel#", "kit/map/stage_current"},
    {"qn_idle/background/fd_bg_#_front", "kit/scene/idle/{plain,forest,river,mountain,snow,desert,bamboo,city}_ground"},
    {"qn_idle/background/fd_bg_#", "kit/banner/{plain,forest,river,mountain,snow,desert,bamboo,city}"},
    {"qn_idle/detail/stageid", "kit/pill"},
    {"qn_overlord/overlord_levelbg", "kit/round_off"},
    {"qn_overlord/overlord_levelbg#", "kit/round_gold"},
    {"qn_overlord/overlord_lock#", "kit/mark/lock"},
    {"qn_overlord/overlord_progress", "kit/bar_fill_gold"},
    {"qn_overlord/overlord_progressbg", "kit/bar_back"},
    {"qn_season/season_sale", "parts/sale"},
    {"qn_season/~", "kit/event/go_season"},
    {"qn_bar/bar_tab#", "parts/chip_on"},
    {"qn_vip/vip_bg#", "kit/banner/{city,mountain,river}"},
    {"qn_vip/vip_diamond#", "kit/vip/diamonds_#"},
    {"qn_vip/~", "kit/item/ingot"},
    {"qn_activity/tili/tili_#", "kit/item/{noodles,dumplings,drumstick,tea}"},
    {"qn_activity/loginaward/~", "kit/banner/city"},
    {"qn_operate/banner/operate_banner#", "kit/banner/*"},
    {"qn_operate/cipherbox/cipherbox_0", "kit/round_wood+kit/mark/question"},
    {"qn_operate/cipherbox/cipherbox_#", "kit/map/reel_{coin,cup,gem,horse,lantern}"},
    {"qn_operate/scratch/scratch_card0", "kit/games/scratch_cover"},
    {"qn_operate/scratch/scratch_card#", "kit/map/reel_{gem,ingot,horse,lantern,cup,coin,bun}"},
    {"qn_operate/endlessmine/endless_plot21", "kit/map/dig_stone+kit/map/dig_crack_2"},
    {"qn_operate/endlessmine/endless_plot#",
     "kit/{map/dig_earth,map/dig_stone,map/dig_copper,map/dig_iron,map/dig_gold,map/dig_gem,map/dig_chest,games/"
     "dig_drill,"
     "games/dig_bomb,games/dig_pickaxe}"},
    {"qn_operate/endlessmine/endless_box#", "kit/item/{chest_wood,chest_open}"},
    {"qn_operate/endlessmine/endless_greenbg", "kit/games/dig_reach"},
    {"qn_operate/endlessmine/endless_redbg", "kit/games/dig_refused"},
    {"qn_operate/fusion/city/city#", "kit/map/merge_##"},
    {"qn_operate/fusion/city/~", "kit/map/site_village"},
    {"qn_operate/fusion/colcolor_#", "kit/games/tile_across_#"},
    {"qn_operate/fusion/rowcolor_#", "kit/games/tile_up_#"},
    {"qn_operate/fusion/color_#", "kit/games/tile_#"},
    {"qn_legion/dinner/dinner_food#", "kit/item/{rice,noodles,drumstick,wine_jar}"},
    {"qn_legion/dinner/dinner_#", "kit/banner/*"},
    {"qn_subject/preview_bg#", "kit/banner/{mountain,desert,city}"},
    {"qn_subject/~", "kit/banner/city"},
    {"qn_login/loading/~", "kit/scene/page/loading_sky"},
    {"qn_login/login/lg_eye", "kit/mark/view"},
    {"qn_login/login/lg_eye1", "kit/mark/cross"},
    {"qn_login/login/style/~", "kit/scene/page/login_sky"},
    {"qn_login/servernotic/serverlist_hot", "kit/mark/hot"},
    {"qn_login/serverlist/serverlist_state#", "kit/mark/{online,hot,offline}"},
    {"qn_login/serverlist/server_bg~", "kit/row"},
    {"qn_login/logo_s~", "kit/scene/emblem"},
    {"qn_world/icon_food", "kit/item/grain"},
    {"qn_world/icon_wood", "kit/item/wood"},
    {"qn_world/icon_people", "kit/icon/heroes"},
    {"qn_world/world_fog", "kit/map/puff"},
    {"qn_world/world_map#", "kit/map/ground/world_{1,2,3,4}"},
    {"qn_world/world_progress", "kit/bar_fill_green"},
};

// ---- Figures and effects ----
using StandIns = std::span<const SkeletonData::StandIn>;
// Drawings that stay (enter, loop, exit), and those that happen once (animation).
constexpr SkeletonData::StandIn kStay[] = {
    {"exit", "exit"}, {"hide", "exit"}, {"out", "exit"}, {"enter", "enter"}, {"", "loop"}};
constexpr SkeletonData::StandIn kOnce[] = {{"", "animation"}};
// What comes and stays, asked for as one.
constexpr SkeletonData::StandIn kResult[] = {{"", "enter"}};
// The second half of a skill goes on as the first.
constexpr SkeletonData::StandIn kHero[] = {
    {"skill1", "skill1"}, {"skill2", "skill2"}, {"skill3", "skill3"}, {"skill4", "skill4"}};

// By the last word of the path; # and ~ as above.
struct FigureName {
  // Only the name is a pattern. The drawing is put behind kit/fx/ as it stands, without going
  // through fillIn, so a # or ~ in it would stay in the result.
  std::string_view name, drawing;
  // A span owns no rows. It may be handed on with the rule because the lists above last as long as
  // the program; a list built inside a function would not do.
  StandIns sequences;
};

// Here too the first fitting row wins. ui_jiesuan3 is a defeat and must stand above ui_jiesuan#,
// which would make it a victory. The broad rows, such as buff_~dun, ui_chouka_~ and scene_~, come
// after the names they would otherwise swallow, so a new row for a single scene belongs above
// scene_~.
constexpr FigureName kFigures[] = {
    // Battle: states of heroes
    {"buff_hunmi", "stun", kStay},
    {"buff_chenmo", "silence", kStay},
    {"buff_tiaoxin", "taunt", kStay},
    {"buff_zhongshang", "weak", kStay},
    {"buff_dianran", "burning", kStay},
    {"buff_hunluan", "chaos", kStay},
    {"buff_jiaoxie", "weak", kStay},
    {"buff_qingxing2", "sparkle", kOnce},
    {"buff_yinghun", "curse", kStay},
    {"buff_kanpo", "sparkle", kOnce},
    {"buff_xuesha", "burning", kStay},
    {"buff_huchi", "boss_halo", kOnce},
    {"buff_wushengzhinu", "burning", kStay},
    {"buff_xiaobawang", "boss_halo", kOnce},
    {"zhurong_sp_skill2_2", "ready_ring", kStay},
    {"yuji_skill1_1", "boss_halo", kOnce},
    {"zhangchunhua_skill1_2", "boss_halo", kOnce},
    {"huanrao_blue", "ready_ring", kStay},
    {"dongbai_skill2_2", "boss_halo", kOnce},
    {"zhangjiao_skill5_3", "boss_halo", kOnce},
    {"zhugeliang_skill3_2", "lightning", kOnce},
    {"dun_~", "shield", kStay},
    {"buff_~dun", "shield", kStay},
    {"~_skill#_#", "shield", kStay},
    // Battle: the screen's own
    {"battle_energy_babble", "energy_ball", kStay},
    {"bosscycle", "boss_halo", kOnce},
    {"doudong", "camera_shake", kOnce},
    {"ui_kaishizhandou", "battle_start", kOnce},
    {"ui_bosscoming", "boss_coming", kOnce},
    {"qte1", "reaction_ring", kOnce},
    {"pingjia1", "grade", kOnce},
    {"ui_battle_zhenfa~", "ready_ring", kStay},
    {"ui_dazhao_~", "card_turn", kOnce},
    {"ui_jihuoguangquan", "target_ring", kOnce},
    {"caopi_qizi", "go_stone", kOnce},
    // Results
    {"ui_jiesuan3", "defeat", kResult},
    {"ui_jiesuan#", "victory", kResult},
    {"ui_jiesuan", "celebrate", kOnce},
    {"ui_tongguo", "victory", kResult},
    {"ui_vs", "versus", kStay},
    // Celebrations
    {"ui_up_#", "celebrate", kOnce},
    {"ui_tishi1", "celebrate", kOnce},
    {"ui_shengji_shengxing1_star", "star_up", kOnce},
    {"ui_shengji_~", "celebrate", kOnce},
    {"ui_xinzhangjie1", "celebrate", kOnce},
    {"scene_duanweisai1_shengjiangji1", "celebrate", kOnce},
    {"ui_wujiangjuexing_#", "awaken", kOnce},
    {"ui_wujiangshengji", "upgrade", kOnce},
    {"ui_zhuangbei_huode", "quality_glow", kOnce},
    {"ui_zhuangbei_qianghua#", "quality_glow", kOnce},
    {"ui_zhuangbeishengji_#", "sparkle", kOnce},
    {"ui_icon_zhuangbei~", "upgrade", kOnce},
    {"ui_mowen_light", "upgrade", kOnce},
    {"ui_baoshihecheng", "upgrade", kOnce},
    {"scene_ronglian_chufa#", "explosion", kOnce},
    {"scene_ronglian_~", "ready_ring", kStay},
    {"qiehuan", "summon", kOnce},
    {"zhanhun", "step_gem", kOnce},
    {"scene_jueseshuxing3_3", "step_gem", kOnce},
    // Drawing heroes
    {"ui_chouka_bg_1", "draw_light", kOnce},
    {"ui_chouka_bg_2", "draw_rays", kOnce},
    {"ui_chouka_jumpef", "summon", kOnce},
    {"ui_chouka_~", "card_turn", kOnce},
    {"ui_titlebg", "celebrate", kOnce},
    // Marks on things
    {"ui_doudong", "wobble", kOnce},
    {"ui_gaojizhuangbei", "item_glow", kOnce},
    {"ui_button2", "quality_glow", kOnce},
    {"ui_select_~", "item_glow", kOnce},
    {"ui_shop_cell", "item_glow", kOnce},
    {"ui_guaguaka", "item_glow", kOnce},
    {"ui_tianxia_xunfang", "item_glow", kOnce},
    {"ui_huobiguangxiao", "glint", kOnce},
    {"ui_zuanshi", "sparkle", kOnce},
    {"ui_light#", "item_glow", kOnce},
    {"ui_light", "sparkle", kOnce},
    {"ui_mowen", "sparkle", kOnce},
    {"ui_yuanjindutiao", "glint", kOnce},
    {"ui_loading", "sparkle", kOnce},
    {"ui_duanwei#_1", "tier_glow", kStay},
    {"ui_duanwei1_2", "tier_1", kStay},
    {"ui_duanwei2_2", "tier_2", kStay},
    {"ui_duanwei3_2", "tier_3", kStay},
    {"ui_duanwei4_2", "tier_4", kStay},
    {"ui_duanwei5_2", "tier_5", kStay},
    {"ui_duanwei6_2", "tier_6", kStay},
    {"ui_duanwei7_2", "tier_7", kStay},
    {"ui_shenbing_~", "ready_ring", kStay},
    {"ui_jiantou1", "guide_hand", kStay},
    {"ui_box", "chest_wait", kOnce},
    {"ui_tuitu_baozang", "chest_wait", kOnce},
    {"ui_wakuang_baoxiang", "chest_wait", kOnce},
    {"scene_jinghuashuiyue2_baoxiang", "chest_wait", kOnce},
    {"ui_tuitu_chongfeng~", "command", kOnce},
    {"ui_tuitu_jian1", "slash_sword", kOnce},
    {"scene_jinghuashuiyue2_island_all", "island_door", kOnce},
    {"scene_jinghuashuiyue_xiansuo", "upgrade", kOnce},
    // Games
    {"ui_wakuang_gaozi", "strike_pickaxe", kOnce},
    {"ui_wakuang_zuantou", "strike_drill", kOnce},
    {"ui_wakuang_zhadan", "strike_bomb", kOnce},
    {"ui_wakuang_zhakai", "explosion", kOnce},
    {"ui_wakuang_~suilie", "crumble", kOnce},
    {"zhua", "claw", kOnce},
    {"yaogan", "claw_stick", kOnce},
    {"anniu", "claw_button", kOnce},
    {"toubi", "coin_slot", kOnce},
    // Everywhere
    {"ui_dianji~", "touch", kOnce},
    {"ui_loading_~", "loading", kStay},
    {"ui_xinshouyindao~", "guide_hand", kStay},
    {"ui_zhanwei", "drag_hint", kOnce},
    {"ui_yanjing", "eye", {}},
    {"kaichang_#", "spotlight", kStay},
    // What moves a little behind pages and panels
    {"ui_bg_~", "drift", kOnce},
    {"ui_tankuang~", "drift", kOnce},
    {"ui_shouchong", "drift", kOnce},
    {"ui_wawaji_bg", "drift", kOnce},
    {"ui_zhuawawaji_bg2", "drift", kOnce},
    {"ui_tianxia_yijierukou", "ready_ring", kStay},
    {"scene_~", "drift", kOnce},
};
// The slash at the end belongs to the test: a folder whose name merely begins alike is not taken
// for this one.
constexpr std::string_view kHeroes = "animation/hero/";
constexpr std::string_view kEffects = "effect/role/";  // named like their drawings

// Without a slash rfind gives npos, and npos + 1 is 0, so the whole path is the word. An ending is
// not cut off as bare does it: a figure's path has to come without one, or ui_vs.json would miss
// the row ui_vs.
std::string_view lastWord(std::string_view path) { return path.substr(path.rfind('/') + 1); }

// Both the paths of hero figures and the bones of the avatars' file go through here, so a hero's
// face and his moving figure come from the same folder under heroes/.
std::string heroFigure(std::string_view path) {
  const std::string_view name = lastWord(path);
  // The one figure whose folder has another name than the game uses. Since the comparison is with
  // the whole last word, longer names that begin so are left alone.
  return name == "tousc" ? "toushiche" : std::string(name);
}

// Faces are wanted before any table is loaded, so this reads the avatars' file by itself.
struct AvatarFigure {
  int avatarId{};
  std::string bone;
  FIELDS(avatarId, bone)
};
// Gives the folder name for the @ of a drawing, and an empty string for an avatar that the file
// doesn't list. fillIn takes that as a reason to give no picture at all.
std::string figureOfAvatar(int avatarId) {
  // Filled by the first call and never again, so the file is read once however many faces are
  // shown, and later changes to it go unseen until the next start. The language lets only one
  // thread fill it while others wait.
  static const std::unordered_map<int, std::string> figures = [] {
    std::unordered_map<int, std::string> found;
    // When an avatar is listed twice, emplace keeps the first entry and ignores the later one.
    for (const auto& [avatarId, bone] :
         fromJson<std::vector<AvatarFigure>>(readJson("config/hero/qn_heroAvatarCsv.json")))
      found.emplace(avatarId, heroFigure(bone));
    return found;
  }();
  const auto found = figures.find(avatarId);
  return found == figures.end() ? std::string() : found->second;
}

// What stands for # and ~ in a path.
struct Found {
  // Both are views into the path that was asked for, not copies: they hold only while the caller's
  // text does. What a pattern has no sign for stays empty.
  std::string_view number, word;
};

// Works from the front: each call settles one sign of the pattern and leaves the rest to the next
// call, so the depth is the pattern's length at most. `found` is written on the way back, after
// the whole rest has fitted, and so a failed try leaves no trace in it. It also means that with
// two # the first one is written last and stays: type_arms3_2 on type_arms#_# gives 3.
bool matches(std::string_view pattern, std::string_view path, Found& found) {
  // A pattern that is used up fits only if the path is too. Therefore main_l_vip doesn't catch
  // main_l_vip2, which goes on to the row with #.
  if (pattern.empty()) return path.empty();
  const std::string_view rest = pattern.substr(1);
  if (pattern[0] == '~') {
    // Tries the shortest text first, beginning with none, and goes up to all that is left, hence
    // <=. For hp_bar_2 on ~_# the try "hp" fails, as no digit follows its underscore; "hp_bar"
    // fits and leaves 2 as the number. A slash is text like any other, so ~ reaches into deeper
    // folders.
    for (size_t end = 0; end <= path.size(); ++end)
      if (matches(rest, path.substr(end), found)) return found.word = path.substr(0, end), true;
    return false;
  }
  if (pattern[0] == '#') {
    // Takes all digits in a row. When the path ends with them, find_first_not_of gives npos, which
    // min brings down to the path's length.
    const size_t end = std::min(path.find_first_not_of("0123456789"), path.size());
    // At least one digit is needed: rank_cell# doesn't fit rank_cell. Digits once taken are never
    // given back, so a pattern with a digit right behind # could not fit anything. The comma and
    // true are there because the assignment itself gives no truth value.
    return end > 0 && matches(rest, path.substr(end), found) && (found.number = path.substr(0, end), true);
  }
  // Any other sign stands for itself, capitals and small letters apart. The test for an empty path
  // must come first, since there is no path[0] then.
  return !path.empty() && path[0] == pattern[0] && matches(rest, path.substr(1), found);
}

// The list must not be empty: the remainder by 0 is undefined. What comes back is a reference into
// the list, good only as long as the list lives.
template <class T>
const T& roundAndRound(const std::vector<T>& list, int number) {
  const int size = int(list.size());
  // Numbers count from 1, places from 0. Of four words, 1 gives (1 + 3) % 4 = 0, the first; 4
  // gives (0 + 3) % 4 = 3, the last; 5 is back at the first, and 0 gives 3, the last. Adding size
  // before taking 1 off keeps 0 from leading to place -1.
  return list[size_t((number % size + size - 1) % size)];
}

// Empty when it comes to nothing: no such avatar, no such folder.
std::string fillIn(std::string_view drawing, const Found& found) {
  // From here on the number is a value and no longer the digits of the path, so leading zeros
  // don't reach the name: frame_03 asks for the same drawing as frame_3.
  const int number = toInt(found.number);
  std::string name;
  for (size_t i = 0; i < drawing.size(); ++i) {
    switch (drawing[i]) {
      case '#':
        if (drawing.substr(i).starts_with("##")) {
          // Steps over the second #, which would otherwise write the number once more. With ##
          // chapter 7 becomes chapter_07, 12 stays chapter_12, and three digits are not cut.
          ++i;
          if (number < 10) name += '0';
        }
        name += numText(number);
        break;
      case '~':
        name += found.word;
        break;
      case '@': {
        const std::string figure = figureOfAvatar(number);
        // Half a path such as heroes//face would name no drawing, so the whole answer is dropped,
        // with any layers already written.
        if (figure.empty()) return {};
        name += figure;
        break;
      }
      case '{': {
        // Each { in the table needs its }. Without one, end would be npos, and the ++i of the loop
        // would turn it into 0 and start the drawing over without end.
        const size_t end = drawing.find('}', i);
        // The words are copied as they are, so placeholders between braces would not be filled.
        // The list made by split lives until the end of this statement, long enough for the
        // reference into it. For hero skill 7 the three lists of 4, 5 and 22 words give the third,
        // second and seventh: coin_wu, ring_3 and lightning.
        name += roundAndRound(split(drawing.substr(i + 1, end - i - 1), ","), number);
        // Leaves i on the closing brace; the loop then goes on behind it.
        i = end;
        break;
      }
      case '*': {
        // Only the layer after the last + is the beginning to look for. The layers before it are
        // finished and have to stay.
        const size_t begin = name.rfind('+') + 1;  // 0 when there is none
        const auto all = packedNames(std::string_view(name).substr(begin));
        // Must come before the choice, as roundAndRound can't take an empty list.
        if (all.empty()) return {};
        // The list gives whole names, so the choice replaces the beginning instead of being added
        // to it. Which drawing a number gets hangs on how many there are: 12 takes the second of
        // ten, but the first of eleven. Adding a drawing to such a folder can therefore change the
        // pictures of things that already had one.
        name.replace(begin, name.npos, roundAndRound(all, number));
        break;
      }
      default:
        name += drawing[i];
    }
  }
  return name;
}

// Brings a path into the form of the table: ui/image/qn_icon/hero/12.png becomes qn_icon/hero/12.
// The result is a view into the given path and makes no copy, so pictureRule can call it anew for
// each rule at little cost.
std::string_view bare(std::string_view path) {
  // The order counts: ui/ goes first, so that an image/ behind it is found at the front in its
  // turn. Each is taken off once at most, and a path with only one of them, or neither, is fine.
  for (const std::string_view begin : {"ui/", "image/"})
    if (path.starts_with(begin)) path.remove_prefix(begin.size());
  // Cuts at the last dot. Without a dot rfind gives npos, and the path stays whole.
  return path.substr(0, path.rfind('.'));
}
}  // namespace

std::string pictureRule(std::string_view path) {
  // The first fit is final: when fillIn comes back empty, for an unknown avatar or a folder
  // without drawings, the rows below are not tried. `found` points into the caller's path, not
  // into a temporary copy, and so is still good when fillIn reads it.
  for (const PictureRule& rule : kPictures)
    if (Found found; matches(rule.path, bare(path), found)) return fillIn(rule.drawing, found);
  // The same empty text as from a rule that came to nothing; a caller can't tell the two apart.
  return {};
}

bool isHeroPath(std::string_view path) { return path.starts_with(kHeroes); }

// Asks in three steps: the folder of the heroes, then the table by the last word alone, whatever
// the folder, and at last the folder of effects. animation/hero/tousc gives heroes/toushiche with
// the skills of kHero.
FigureRule figureRule(std::string_view path) {
  // Has to come before the table, or a hero whose name fits one of its patterns would turn into an
  // effect.
  if (isHeroPath(path)) return {"heroes/" + heroFigure(path), kHero};
  const std::string_view name = lastWord(path);
  // Only whether the name fits matters here. `found` is there because matches asks for one, and
  // what it caught is not used.
  for (const FigureName& figure : kFigures)
    if (Found found; matches(figure.name, name, found))
      return {"kit/fx/" + std::string(figure.drawing), figure.sequences};
  // Reached only when no row fits, so the table can give an effect of this folder another drawing:
  // effect/role/buff_hunmi becomes kit/fx/stun. The others keep their own name and sequences,
  // hence the empty list.
  if (path.starts_with(kEffects)) return {"kit/fx/" + std::string(name), {}};
  return {};
}
