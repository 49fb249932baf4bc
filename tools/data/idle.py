"""Player levels, and the idle fight that pays by the hour: its levels, their teams, and what may drop.

By the hour an idle level gives what keeps a team growing slowly at the player level that opens its chapter."""
import random

from heroes import SR, SSR
from tables import curve, read_rows, write_rows

MONEY, ITEM, EQUIP, BOX = 1, 3, 4, 9
LEVELS = 5  # in a chapter

# In his first month a player gains the levels between two chapters of the campaign within three days. Then they take
# longer: the last ones that his heroes, skills and equipment wait for come late in the third month.
exp = curve({2: 10, 6: 50, 10: 130, 15: 260, 20: 450, 30: 900, 40: 1600, 50: 2100, 55: 2400, 60: 2900, 65: 5500, 70: 14000,
             75: 19000, 78: 19500, 80: 25000, 90: 60000, 100: 80000})
write_rows("config/qn_playerUpgradeCsv", [{"lvl": lvl, "exp": exp.get(lvl, 0), "tili": 0 if lvl == 1 else 20 if lvl < 20 else 30}
                                          for lvl in range(1, 101)])

# ---- Chapters: player level, quality, scene, damage shown, enemies ----
CHAPTERS = [
    (1, 3, 9, 11, [10, 13, 11, 8, 24]), (15, 3, 4, 21, [13, 12, 4, 5, 22]), (17, 3, 2, 30, [1, 20, 10, 25, 18]),
    (20, 3, 9, 41, [2, 16, 20, 4, 15]), (22, 4, 5, 52, [13, 12, 20, 1, 6]), (24, 4, 9, 87, [13, 20, 25, 19, 5]),
    (26, 4, 5, 93, [1, 12, 15, 25, 19]), (28, 4, 9, 99, [12, 6, 13, 22, 3]), (30, 4, 3, 104, [12, 17, 2, 8, 10]),
    (32, 4, 8, 110, [5, 12, 4, 24, 19]), (34, 4, 6, 116, [13, 2, 18, 6, 24]), (36, 4, 5, 122, [2, 20, 14, 10, 19]),
    (38, 4, 1, 128, [6, 13, 10, 14, 19]), (40, 4, 7, 133, [21, 2, 24, 15, 11]), (42, 5, 1, 138, [4, 12, 18, 1, 19]),
    (45, 5, 1, 143, [20, 12, 24, 3, 23]), (48, 5, 7, 148, [2012, 4011, 1017, 4017, 3011]),
    (51, 5, 4, 153, [1009, 2017, 4011, 4016, 4018]), (54, 5, 7, 158, [4101, 3010, 1023, 2020, 4014]),
    (58, 5, 8, 163, [3010, 3016, 4019, 1023, 2008]), (60, 5, 5, 168, [4011, 4013, 3016, 2019, 2020]),
    (62, 5, 9, 173, [2020, 2010, 4013, 1018, 2003]), (65, 5, 6, 178, [3016, 3017, 2006, 4101, 4017]),
    (67, 5, 1, 183, [3018, 2017, 4101, 1012, 4017]), (70, 6, 3, 188, [4011, 2017, 3011, 4019, 1012]),
    (72, 6, 4, 193, [2010, 1023, 2017, 4014, 3018]), (75, 6, 1, 198, [3017, 2017, 3013, 3011, 1012]),
    (76, 6, 2, 203, [3004, 3010, 4018, 2006, 1018]), (78, 6, 4, 208, [2017, 4004, 3012, 1012, 3007]),
    (80, 6, 7, 213, [3004, 2017, 3018, 1018, 3013]),
]
passing_gold = curve({1: 10000, 10: 40000, 20: 120000, 30: 320000})  # the gains of some hours
write_rows("config/idle/qn_idleChapterCsv", [{
    "id": chapter, "roleLvl": role_level, "quality": quality, "sceneId": scene, "damageShow": 1000 * damage,
    "idleEnemy": enemies,
    "awardList": [[MONEY, 2, 95 + 5 * chapter], [ITEM, 4010401, 90 + 10 * chapter], [MONEY, 1, passing_gold[chapter]]],
    "bigMapId": 8302 + (chapter - 1) * 32 // 29, "talkId": min(chapter, 19)}
    for chapter, (role_level, quality, scene, damage, enemies) in enumerate(CHAPTERS, 1)])

# ---- Levels and their teams ----
# By the running number of the idle level, a part of what five heroes need to keep up with the player, and their skills.
hero_exp = curve({11: 30, 41: 70, 66: 190, 81: 460, 101: 1500, 121: 1900, 131: 3000, 150: 9000})
skill_points = curve({11: 1, 41: 3, 66: 10, 81: 30, 101: 160, 121: 250, 131: 270, 150: 340})
TEAMS = {10011: [1008, 2013, 2010, 4005, 4014], 10051: [2019, 4011, 3004, 4013, 4018], 20011: [3012, 4018, 1008, 2003, 2006],
         40041: [1016, 4004, 1019, 1023, 3004]}
TEAM_LEVELS = {1: [2, 5, 6, 7, 8], 2: [10] * 5, 3: [13] * 5, 4: [16] * 5}


def group_of(chapter):
    """Chapters share what drops two by two, then by quality."""
    return 10000 + (1 if chapter <= 2 else 2 if chapter <= 4 else 3 if chapter <= 9 else 4 if chapter <= 14 else
                    5 if chapter <= 19 else 6 if chapter <= 24 else 7)


def role_exp(level, next_level, share):
    """By the hour, so that a level takes five days; it grows evenly on the way to the next level."""
    value = exp[level] * (exp[next_level] / exp[level]) ** share / (24 * 5)
    return max(1, int(round(value, min(0, 2 - len(str(int(value)))))))


draws = random.Random(7)
levels = [{"id": 0, "chapterId": 0, "index": 0, "gold": 100, "randomId": 10000, "heroSet": [], "awardList": []}]
teams, gold = [], 0
for chapter, (role_level, *_) in enumerate(CHAPTERS, 1):
    following = (CHAPTERS + [(83,)])[chapter][0]
    for index in range(1, LEVELS + 1):
        gold += 200 if chapter <= 10 else 400 if chapter <= 20 else 1000
        team = chapter * 10000 + index * 10 + 1
        number = (chapter - 1) * LEVELS + index
        grown = [0, 0, 0] if chapter <= 2 else [role_exp(role_level, following, (index - 1) / LEVELS), hero_exp[number],
                                                skill_points[number]]
        levels.append({
            "id": chapter * 1000 + index, "chapterId": chapter, "index": index, "sceneId": chapter, "gold": gold,
            "roleExp": grown[0], "heroExp": grown[1], "sp": grown[2],
            "randomId": group_of(chapter), "heroSet": [team],
            "awardList": [[MONEY, 4, 10], [MONEY, 11, 100 * (1 + chapter // 6)], [MONEY, 38, 1 + chapter // 10]]})
        pool = SR if chapter < 5 else [hero for hero in SR + SSR if hero != 2016]  # he outlasts any fight
        heroes = TEAMS.get(team) or draws.sample(pool, 5)
        teams.append({"id": team, **{f"p{place}": hero for place, hero in zip((1, 3, 5, 7, 9), heroes)}, "boss": 5,
                      "lv": TEAM_LEVELS[chapter][index - 1] if chapter in TEAM_LEVELS else role_level * 6 // 5,
                      # Newcomers meet the very first, and in the last levels a team grows for weeks.
                      "diff": 0.6 if team == 10011 else round(0.8 + index / 10 + max(chapter - 22, 0) ** 3 / 400, 2)})
write_rows("config/idle/qn_idleLevelCsv", levels)
write_rows("config/idle/qn_idleNpcCsv", teams)

# ---- What may drop: every row of a group is equally likely ----
equip = read_rows("config/resource/qn_equipCsv")
GREEN = [1020101, 1020102, 1020201, 1020202, 2020301, 2020401, 2020601, 2020501, 2020302, 2020402, 2020602, 2020502,
         2020303, 2020403, 2020603, 2020503]
BLUE = [row["id"] for row in equip if row["quality"] == 3]
equips = lambda ids: [[EQUIP, number, 1] for number in ids]
boxes = lambda *ids: [[BOX, number, 1] for number in ids]
PURPLE, GOLD = (3011001, 3012001), (3011002, 3012002)  # pieces of weapons and of armour
groups = [equips(GREEN), equips(GREEN + BLUE[:4]), equips(GREEN[::2] + BLUE), equips(BLUE) + boxes(*PURPLE, 1001003),
          equips(BLUE) + boxes(*PURPLE * 2, 1001004, 3010001), equips(BLUE[::2]) + boxes(*PURPLE * 2, *GOLD, 1001004, 3010001),
          equips(BLUE[::2]) + boxes(*PURPLE * 2, *GOLD, 1001005, 3010002),
          boxes(*PURPLE * 2, *GOLD * 2, 1001005, 3010002, 1001009)]
write_rows("config/idle/qn_idleRandomCsv", [{"id": 10000 + group, "awardType": kind, "templateId": number, "count": count,
                                             "weight": 60000}
                                            for group, rows in enumerate(groups) for kind, number, count in rows])
