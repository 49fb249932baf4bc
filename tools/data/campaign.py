"""The campaign and the elite stages: their maps, awards and enemy teams.

A chapter is a line of CHAPTERS: its boss, who fights for him, his troops and where it happens. How strong a team is for
its level says `strength`: the first two chapters are won by playing, later ones ask for heroes who were raised."""
from heroes import SR, SSR
from scenes import scene
from tables import curve, read_rows, write_base, write_rows

ROLE_LEVELS = [1, 1, 3, 3, 5, 5, 10, 10, 15, 15, 20, 20, 25, 25, 30, 30, 33, 35, 38, 40, 43, 45, 48, 50, 53, 55, 58, 60, 63,
               65, 68, 70, 73, 75, 78, 80]
MONEY, ITEM, EQUIP, HERO, HERO_FRAG, BOX = 1, 3, 4, 5, 7, 9

# Troops: rebels, regulars, elite and special ones, machines.
REBELS, REGULARS, ELITE, MACHINES, SPECIAL = [1, 2, 3, 4, 5], [6, 7, 8, 9, 10], [11, 12, 13, 14, 10], [15, 16, 17, 18, 19], \
    [20, 21, 22, 23, 24, 25]

# Boss, his people, his troops, and where it happens.
CHAPTERS = [
    (4102, [4103], REBELS, []),
    (4017, [4104, 4103], REBELS, ["bamboo", "village", "ruins"]),
    (4018, [4101, 4102], REGULARS, ["forest", "city_wall", "pass"]),
    (4001, [4104, 4018], REGULARS, ["steppe", "pass", "city_wall"]),
    (4011, [3104, 4002], REGULARS, ["village", "burning_city", "palace"]),
    (4009, [4001, 4104], REGULARS, ["maple", "lotus_garden", "palace"]),
    (3002, [3104, 3012], REGULARS, ["river", "harbour", "cave"]),
    (4013, [4016, 4102], ELITE, ["steppe", "plain", "snow_camp"]),
    (3007, [3101, 3102], ELITE, ["forest", "river", "swamp"]),
    (4001, [4005, 4008], ELITE, ["village", "river", "city_wall"]),
    (4019, [4018, 4104], ELITE, ["swamp", "harbour", "palace"]),
    (4016, [4103, 4102], ELITE, ["plain", "pass", "snow_camp"]),
    (4004, [4103, 4016], ELITE, ["snow_camp", "steppe", "city_wall"]),
    (2009, [2003, 2104], ELITE, ["bamboo", "cloud_peak", "lotus_garden"]),
    (2014, [2004, 2101], ELITE, ["plain", "river", "pass"]),
    (3008, [3012, 3010], ELITE, ["river", "harbour", "fire_ships"]),
    (1016, [1008, 1014], ELITE, ["swamp", "city_wall", "burning_city"]),
    (2004, [4101, 4004], ELITE, ["desert", "steppe", "pass"]),
    (2005, [2012, 2104], ELITE, ["bamboo", "forest", "city_wall"]),
    (1011, [1008, 1014], ELITE, ["harbour", "plain", "pass"]),
    (2011, [2012, 2106], SPECIAL, ["steppe", "bamboo", "snow_camp"]),
    (2002, [2104, 2020], SPECIAL, ["river", "swamp", "city_wall"]),
    (3001, [3017, 3018], SPECIAL, ["harbour", "river", "palace"]),
    (3016, [3010, 3105], SPECIAL, ["maple", "forest", "fire_ships"]),
    (2013, [2106, 2010], SPECIAL, ["jungle", "swamp", "cave"]),
    (2010, [2013, 2106], SPECIAL, ["jungle", "cave", "boss_altar"]),
    (1012, [1103, 1018], MACHINES, ["steppe", "plain", "pass"]),
    (1004, [1012, 1102], MACHINES, ["snow_camp", "ruins", "city_wall"]),
    (2009, [2017, 2020], MACHINES, ["cloud_peak", "steppe", "bamboo"]),
    (1023, [1102, 1104], MACHINES, ["village", "maple", "palace"]),
    (2017, [2102, 2104], SPECIAL, ["snow_camp", "pass", "cloud_peak"]),
    (1017, [1103, 1105], SPECIAL, ["plain", "ruins", "city_wall"]),
    (3014, [3018, 3013], MACHINES, ["harbour", "river", "fire_ships"]),
    (4003, [4007, 4015], SPECIAL, ["cave", "jungle", "cloud_peak"]),
    (1001, [1002, 1007], MACHINES, ["plain", "burning_city", "palace"]),
    (4001, [4009, 4002], SPECIAL, ["ruins", "tower", "boss_altar"]),
]
FIRST_SCENES = [54, 50, 44, 49, 48, 47]
# A hero joins after the second stage of the first chapters, so that a team of five stands by the fourth. None of them,
# nor the player's first one (2105), fights for the enemy from then on.
JOINING = {1: 2103, 2: 1101, 3: 3103, 4: 4105}


# What a stage gives the heroes: some sixty a day are a third of what keeps five of them at the player's level.
HERO_EXP = curve({3: 20, 10: 20, 16: 35, 20: 150, 24: 500, 30: 700, 33: 1000, 36: 2500})
# What a general leaves for their skills.
SKILL_POINTS = curve({2: 1, 12: 4, 20: 30, 28: 120, 36: 200})


def stages_of(chapter):
    return 6 if chapter % 2 else 9


# By chapter from the third on, the strength of its troops, then of its generals and its boss. From the eighth on
# `build/balance --strengths` has measured them, against the team that a sensible player has by the day on which he should
# be through; some are eased since, where he was held for longer. He beats the troops, loses to some generals and to most
# of the late bosses, and comes back stronger.
STRENGTHS = [
    (1.08, 1.63, 1.36), (1.3, 1.45, 1.5, 1.2), (2.05, 2.16, 1.85), (2.46, 3.47, 2.18, 1.83), (2.8, 3.6, 2.9),
    (3.66, 3.94, 3.36, 2.84), (4.13, 3.49, 4.44), (4.35, 4.44, 4.68, 4.27), (6.33, 6.81, 5.28),
    (6.27, 6.74, 5.81, 5.84), (5.69, 6.12, 4.41), (5.86, 6.3, 5, 4.93), (4.92, 5.29, 3.81), (4.74, 5.1, 4.96, 3.67),
    (4.98, 5.35, 4.03), (4.37, 4.7, 4.59, 3.72), (5.56, 5.98, 4.61), (3.71, 3.99, 3.83, 3.08), (4.58, 4.92, 4.46),
    (3.83, 3.91, 4.12, 3.81), (4.35, 4.67, 3.75), (4.65, 4.99, 3.5, 3.45), (4.92, 5.29, 5.28), (5.07, 5.28, 5.46, 5.19),
    (5.77, 6.15, 6.2), (4.4, 4.9, 4.6, 3.8), (4.4, 4.5, 4.3), (5.1, 5.8, 5.5, 5), (5.2, 5.5, 4.9),
    (6.8, 7.4, 8.3, 6.7), (5.2, 5.4, 6.5), (4.7, 6, 5, 5.4), (5, 4.8, 5.6), (4.4, 5, 5.2, 5.5),
]


def strength(chapter, place, kind, is_last_wave):
    """Against bare heroes of the same level."""
    if (chapter, place) == (1, 2):  # here the formation's first strike sweeps the field
        return 0.04
    if chapter == 1:
        return 0.3 if kind == 2 else 0.2
    if chapter == 2:  # it goes on where the first one has ended, and only big skills beat its boss
        return round([0.485 + place * 0.058, 0.76 + place / 20, 1.13][kind] * (1 if is_last_wave else 0.6), 2)
    if chapter == 3:
        return [0.7, 0.72, 0.9, 0.92, 1, 1.15][place - 1]
    troops, *leaders = STRENGTHS[chapter - 3]
    troops = max(troops, round(max(leaders) / 1.45, 2))  # no general is a cliff
    if not is_last_wave:  # a vanguard only wears the heroes down; where two come, they leave time for the boss
        return round(troops * (0.45 if kind == 2 and chapter >= 12 else 0.6), 2)
    return leaders[place // 3 - 1] if kind else troops


UNITS = {unit["id"]: unit for unit in read_rows("config/resource/qn_heroCsv")}
GUARDIANS = {unit for unit, row in UNITS.items() if row["heroType"] == 3}


def patience(chapter, kind, units):
    """A team full of guardians would outlast the rounds of a fight, so it is weaker for each. Later leaders are measured
    with theirs."""
    return 1 if chapter <= 3 or (chapter >= 8 and kind) else 1 - 0.08 * sum(unit in GUARDIANS for unit in units)


def level_of(chapter, place):
    if chapter <= 2:
        return 1 + (place - 1) // 2 if chapter == 1 else 3 + (place - 1) // 5
    here = max(ROLE_LEVELS[chapter - 1], (chapter - 3) * 2 + 5)
    after = max(ROLE_LEVELS[min(chapter, 35)], (chapter - 2) * 2 + 5)
    return here + (after - here) * (place - 1) // stages_of(chapter)


# Teams that the first steps of a new player count on.
TEAMS = {
    101011: {5: 3}, 101021: {1: 2, 3: 2, 5: 2103, 7: 2, 9: 2}, 101031: {3: 2, 5: 4101, 7: 8}, 101041: {1: 2, 3: 2, 5: 8, 7: 8, 9: 8},
    101051: {1: 3, 3: 3, 5: 8, 7: 5, 9: 5}, 101061: {1: 2, 3: 2, 5: 4102, 7: 22, 9: 22},
    102091: {1: 8, 3: 8, 5: 2, 7: 22, 9: 22}, 102092: {1: 13, 3: 13, 5: 4017, 7: 5, 9: 24},
    103031: {1: 8, 3: 8, 5: 17, 7: 7, 9: 7},
}


def team_of(chapter, place, wave, waves, kind):
    boss, people, troops, _ = CHAPTERS[chapter - 1]
    front, centre, back = (troops[(place * 2 + wave * 3 + shift) % len(troops)] for shift in (0, 1, 3))
    last = wave == waves
    if kind == 2 and last:
        centre = boss
    elif (kind == 1 and last) or (chapter >= 13 and last):
        centre = people[place % len(people)]
    if chapter in JOINING and place == 2:
        centre = JOINING[chapter]
    team = {1: front, 3: front, 5: centre, 7: back, 9: back}
    if last and kind == 2 and chapter >= 4:
        team[7], team[9] = people
    elif last and chapter >= 20:
        team[9] = people[(place + 1) % len(people)]
    return team


def spirit(chapter, place):
    """One spirit for every three stages, of better quality every few chapters."""
    group = sum(stages_of(earlier) // 3 for earlier in range(1, chapter)) + (place - 1) // 3
    quality = 2 + sum(chapter >= first for first in (5, 11, 18, 25, 31))
    return 5030000 + quality * 1000 + group % 5 + 1


def spoils(chapter, place, kind):
    """Beside spirit and experience. Gear comes from plain stages: they can't be swept until the bag is full."""
    if chapter == 1 or (chapter == 2 and place <= 3):  # the first steps keep to what the tutorial explains
        return []
    if kind == 1:
        return [[MONEY, 34, SKILL_POINTS[chapter]]]
    if kind == 2 or place % 3 == 1:
        carbide = [[MONEY, 36, 1]] if kind and ROLE_LEVELS[chapter - 1] >= 35 else []  # it opens holes for gems
        return [[MONEY, 1, 100 * chapter * (1 if kind else 10)], *carbide]
    turn = chapter * 3 + place // 3
    if chapter > 14:
        return [[BOX, (3011001, 3012001)[turn % 2] + (chapter > 24), 10]]
    quality, slot = 2 + (chapter > 7), turn % 6 + 1
    return [[EQUIP, (1 if slot <= 2 else 2) * 1000000 + quality * 10000 + slot * 100 + 1 + turn // 6 % (2 if slot <= 2 else 3), 1]]


chapters, levels, teams = [], [], []
met = set()  # the generals who have been introduced
CHESTS = {1: 1020102, 2: 1020201, 3: 2020302, 4: 2020402, 5: 2020602, 6: 2020502, 7: 1030101, 8: 1030201, 9: 2030301,
          10: 2030401, 11: 2030501, 12: 2030601}
for chapter in range(1, 37):
    first = [BOX, 1001004, 1] if chapter >= 17 else [BOX, 4007003, 3] if chapter >= 15 else [ITEM, 4010401, 300] \
        if chapter >= 13 else {5: [BOX, 4008002, 1], 6: [BOX, 4008002, 1], 7: [BOX, 3011001, 20], 8: [BOX, 3012001, 20],
                               9: [MONEY, 38, 5], 10: [MONEY, 38, 5], 11: [ITEM, 4020501, 3], 12: [MONEY, 38, 5]}.get(
                                   chapter, [MONEY, 13, 1])
    third = [EQUIP, CHESTS[chapter], 1] if chapter in CHESTS else [BOX, 3010002, 10]
    chapters.append({"id": chapter, "roleLvl": ROLE_LEVELS[chapter - 1], "awardStar": stages_of(chapter),
                     "bgId": (601 if chapter % 2 else 901) + (chapter - 1) // 2 % 6, "desc": f"force.desc.{chapter}",
                     "awardList": [first, [MONEY, 2, 100], third]})
    scenes = [scene(name) for name in CHAPTERS[chapter - 1][3]] or FIRST_SCENES
    for place in range(1, stages_of(chapter) + 1):
        kind = 0 if place % 3 else 2 if place == stages_of(chapter) else 1
        number = chapter * 10000 + place
        waves = 1 if chapter == 1 or not kind else 2 if chapter < 12 else 3
        waves -= kind == 1 and waves > 1
        role_exp = 10 if chapter <= 2 else 5 * ((chapter + 3) // 2)
        hero_exp = 20 if chapter <= 2 else HERO_EXP[chapter]
        joins = [HERO, JOINING[chapter], 1] if chapter in JOINING and place == 2 else [ITEM, spirit(chapter, place), 1]
        npcs = [100000 + chapter * 1000 + place * 10 + wave for wave in range(1, waves + 1)]
        leader = (TEAMS.get(npcs[-1]) or team_of(chapter, place, waves, waves, kind))[5]
        levels.append({"id": number, "fid": chapter, "sceneId": scenes[(place - 1) % len(scenes)], "symbol": kind,
                       "bossShow": int(kind > 0 and leader > 1000 and (kind == 2 or leader not in met)),
                       "awardList": [joins, [MONEY, 32, role_exp], [MONEY, 33, hero_exp], *spoils(chapter, place, kind)],
                       "npcList": npcs, "talkId": [chapter * 10000 + place * 10 + turn for turn in (1, 2)]})
        met.add(leader)
        lv = level_of(chapter, place)
        for wave, npc in enumerate(npcs, 1):
            places = TEAMS.get(npc) or team_of(chapter, place, wave, waves, kind)
            teams.append({"id": npc, **{f"p{slot}": unit for slot, unit in places.items()}, "boss": 5,
                          "bossLvl": lv + (kind > 0 and chapter > 2), "lv": lv,
                          "diff": round(strength(chapter, place, kind, wave == waves) * patience(chapter, kind, places.values()), 2)})
write_rows("config/force/qn_forceCsv", chapters)
write_rows("config/force/qn_forceLevelCsv", levels)
write_rows("config/force/qn_forceNpcCsv", teams)

# ---- Elite stages: five of one hero each ----
MAIN_CHAPTERS = [1, 10, 12, 13, 14, 15, 16, 17, *range(19, 37)]
HEROES = [2017, 3018, 1018, 3007, 2008, 4019, 4011, 1008, 4017, 4004, 3004, 4005, 1012, 4018, 2020, 3011, 2013, 1017, 2012]
HEROES += [hero for hero in SR + SSR if hero not in [*HEROES, 4020, 2016]]  # five of these would never fall


def drops(chapter, place):
    """A weapon, pieces of each suit, armour; odd and even chapters share the slots."""
    quality = 3 + sum(chapter >= first for first in (7, 15, 23))
    even = 1 - chapter % 2
    if place == 1:
        weapon = {4: (chapter - 7) * 2 + 1, 5: (chapter - 15) % 4 + 1}.get(quality, 1 + even)
        return [1000000 + quality * 10000 + 100 + weapon]
    if place == 5:
        return [1000000 + quality * 10000 + 200 + 1 + even]
    return [2000000 + quality * 10000 + slot * 100 + place - 1 for slot in ((4, 5) if even else (3, 6))]


write_base("config/forceElite/qn_forceEliteBaseJson", {"constTili": 20})
write_rows("config/forceElite/qn_forceEliteCsv", [
    {"id": chapter, "mainId": main, "passNum": 5, "awardList": [[MONEY, 2, 100], [MONEY, 13, 1], [BOX, 3010002, 30]]}
    for chapter, main in enumerate(MAIN_CHAPTERS, 1)])
# Of the power that a daily player has by then (`usualPower` of the practice server). Five of one hero may win far more
# than his fight value tells, or less. `build/balance --fives` measures what share of his own power is a fair fight for
# him; the lowest of three seeds stands here, and none counts for more than 1, so that no team is held for long.
SHARES = [1.4, 1.5, 1.6, 1.7, 1.75]
WORTH = {
    1001: 0.67, 1002: 0.59, 1003: 0.59, 1004: 0.64, 1005: 0.81, 1006: 0.76, 1007: 0.9, 1008: 0.98, 1009: 0.77,
    1010: 0.84, 1011: 0.61, 1012: 0.81, 1014: 0.76, 1016: 0.67, 1017: 0.86, 1018: 0.87, 1019: 0.71, 1020: 0.48,
    1023: 0.66, 2001: 0.47, 2002: 0.93, 2003: 0.87, 2004: 0.68, 2005: 0.75, 2006: 0.93, 2007: 0.57, 2008: 0.89,
    2009: 0.46, 2010: 0.89, 2011: 0.91, 2012: 1.04, 2013: 0.92, 2014: 0.73, 2015: 0.76, 2017: 0.7, 2019: 0.96,
    2020: 1.02, 3001: 0.45, 3002: 0.57, 3003: 0.97, 3004: 1.07, 3005: 0.86, 3006: 0.5, 3007: 1.14, 3008: 0.65,
    3009: 0.67, 3010: 0.7, 3011: 0.86, 3012: 0.3, 3013: 0.75, 3014: 0.9, 3015: 0.45, 3016: 0.73, 3017: 0.75, 3018: 1.09,
    3021: 0.88, 4001: 0.79, 4002: 0.76, 4003: 0.34, 4004: 0.52, 4005: 0.75, 4006: 0.66, 4007: 0.77, 4008: 0.95,
    4009: 0.61, 4010: 0.58, 4011: 0.81, 4012: 0.47, 4013: 0.83, 4014: 1.01, 4015: 0.6, 4016: 0.71, 4017: 0.79,
    4018: 0.92, 4019: 1.1, 4101: 0.98,
}
# At which a team usually has the power that he has when he gets there. In the last levels it grows for weeks.
POWER_LEVELS = curve({1: 21, 5: 39, 10: 52, 14: 58, 18: 65, 20: 69, 23: 75, 26: 85})
levels, teams = [], []
for index in range(1, 131):
    chapter, place = (index - 1) // 5 + 1, (index - 1) % 5 + 1
    number, hero = chapter * 1000 + place, HEROES[(index - 1) % len(HEROES)]
    fields = {1: (5, 13), 2: (1, 4)}.get(chapter, (chapter % 26 + 1, chapter * 7 % 26 + 1))
    levels.append({"id": number, "fid": chapter, "index": index, "sceneId": fields[place > 2],
                   "awardList": [[EQUIP, piece, 1, 0.5] for piece in drops(chapter, place)] +
                                [[MONEY, 32, 40, 1], [MONEY, 33, 80, 1], [MONEY, 1, 800, 1]], "npcList": [number]})
    teams.append({"id": number, **{f"p{slot}": hero for slot in (1, 3, 5, 7, 9)}, "boss": 5,
                  "lv": POWER_LEVELS[chapter], "diff": round(SHARES[place - 1] * min(WORTH[hero], 1), 2)})
write_rows("config/forceElite/qn_forceEliteLevelCsv", levels)
write_rows("config/forceElite/qn_forceEliteNpcCsv", teams)
