"""What raising heroes costs and brings."""
from tables import curve, read_rows, write_base, write_rows

write_base("config/hero/qn_heroBaseJson", {
    "fateHeroGrowth": [0.05, 0.07, 0.1, 0.13, 0.15, 0.17, 0.19, 0.2],
    "fashionAwake": {"attrFactor": 0.01, "unlockStar": 5, "resetCost": [1, 2, 500]}})


# ---- Levels ----
def skill_cap(level):
    return -(-level // 5) * 5 if level <= 75 else level


exp = curve({1: 10, 8: 10, 21: 100, 23: 100, 40: 1000, 43: 1000, 70: 31900, 76: 159400, 80: 318800, 90: 1031300, 91: 1031300,
             98: 1406300, 99: 1406300, 100: 2250000}, total=21782130)
write_rows("config/hero/qn_heroLevelUpgradeCsv",
           [{"lvl": level, "exp": exp[level], "skillLvl": skill_cap(level)} for level in range(1, 101)])

# ---- Quality: five steps for green and blue, ten for every colour above. Each type of hero has its own materials. ----
FIRST_STEPS = [(8, 1, 1), (8, 1.03, 1), (8, 1.07, 1), (8, 1.1, 2), (8, 1.13, 2), (8, 1.16, 2), (13, 1.2, 2), (16, 1.23, 4),
               (19, 1.27, 6), (22, 1.3, 8), (25, 1.34, 9), (26, 1.38, 10), (27, 1.42, 15), (28, 1.47, 20), (29, 1.51, 25)]
COLOURS = {2: (1, 50), 3: (6, 500), 4: (11, 5000), 5: (21, 20000), 6: (31, 50000), 7: (41, 100000), 8: (51, 200000)}

BEASTS = {1: [1], 2: [2, 4], 3: [3, 5]}  # whose spirits a type of hero takes, in turns


def quality_row(table, level):
    colour = max(colour for colour, (first, _) in COLOURS.items() if first <= level)
    first, gold = COLOURS[colour]
    if level <= 15:
        hero_level, rate, count = FIRST_STEPS[level - 1]
    else:  # purple ends at hero level 34, gold at 44, red at 59, orange at 74, the last colour at 99
        hero_level = {4: 14 + level, 5: 14 + level}.get(colour) or {6: 44, 7: 59, 8: 74}[colour] + round(
            {6: 1.5, 7: 1.5, 8: 2.5}[colour] * (level - first + 1))
        rate = 1.51 * 1.03 ** (level - 15)
        count = 25 if colour == 4 else 5 + 2 * (level - first)
    beasts = BEASTS[table]
    costs = [[3, 5030000 + colour * 1000 + beasts[(level - 1) // 3 % len(beasts)], count], [1, 1, gold]]
    if level == first and colour > 2:
        costs[1:1] = [[3, 5030005 + colour * 1000 + beast, -(-min(colour - 2, 5) // len(beasts))] for beast in beasts]
    return {"id": table, "lvl": level, "quality": colour, "heroLvl": hero_level, "mainAttrRate": round(rate, 2),
            "costList": costs}


write_rows("config/hero/qn_heroQualityCsv", [quality_row(table, level) for table in (1, 2, 3) for level in range(1, 61)])

# ---- Rarity and stars ----
write_rows("config/hero/qn_heroRarityCsv", [
    {"rarity": 1, "qualityLvl": 1, "qualityMax": 40, "rate": 1, "soul": 2, "star": 1, "starMax": 5},
    {"rarity": 2, "qualityLvl": 1, "qualityMax": 60, "rate": 1.1, "soul": 5, "star": 2, "starMax": 8},
    {"rarity": 3, "qualityLvl": 1, "qualityMax": 60, "rate": 1.21, "soul": 10, "star": 3, "starMax": 8},
    {"rarity": 4, "qualityLvl": 1, "qualityMax": 60, "rate": 1.33, "soul": 20, "star": 3, "starMax": 8},
])
# The rate of a star, what reaching it costs, what each of its seven steps costs, what they add.
STARS = [(1, (5, 0), [(1, 5)] * 3 + [(2, 5)] * 3 + [(3, 5)], 10), (1.08, (3, 10), [(5, 10)] * 4 + [(10, 10)] * 3, 50),
         (1.16, (10, 10), [(10, 50)] * 7, 100), (1.34, (10, 50), [(20, 100)] * 7, 150),
         (1.57, (20, 100), [(30, 300)] * 7, 200), (1.8, (30, 300), [(50, 500)] * 7, 300),
         (2.1, (50, 500), [(80, 1000)] * 7, 400), (2.4, (80, 1000), [], 0)]
write_rows("config/hero/qn_heroStarUpgradeCsv", [
    {"star": star, "starLvl": step, "costFrag": frag, "costSoul": soul, "mainAttrRate": rate,
     "attr": [8 + step, value if step else 0]}
    for star, (rate, first, steps, value) in enumerate(STARS, 1) for step, (frag, soul) in enumerate([first, *steps])])


# ---- Skills and training ----
def skill_points(level):
    bands = {20: 1, 25: 2, 30: 3, 35: 4, 40: 5, 45: 10, 50: 30, 55: 50, 60: 100, 65: 300, 70: 500, 75: 1000, 76: 1500}
    for last, points in bands.items():
        if level <= last:
            return points
    return (level - 75) * 1000 if level <= 95 else 20000 + (level - 95) * 5000


write_rows("config/hero/qn_heroSkillUpgradeCsv",
           [{"lvl": level, "skillPoint": skill_points(level)} for level in range(1, 101)])

TRAINING = [(1, 20), (2, 30), (3, 40), (4, 50), (5, 55), (10, 60), (15, 65), (20, 70), (25, 75), (30, 80)]  # five each
write_rows("config/hero/qn_heroXiulianUpgradeCsv", [
    {"rarity": rarity, "lvl": level, "attrMax": (15 + 5 * rarity) * level, "cost": TRAINING[(level - 1) // 5][0],
     "heroLvl": TRAINING[(level - 1) // 5][1]} for rarity in range(1, 5) for level in range(1, 51)])

# ---- Souls: a level every player level from 15 on, with stars and fragments asked for later ----
HALLS = [[1001, 1002, 1004, 1006, 1007, 1010, 1011, 1017, 1023, 1005, 1003, 1020],
         [2001, 2002, 2004, 2005, 2019, 2009, 2011, 2014, 2017, 2007, 2015, 2016],
         [3001, 3002, 3003, 3016, 3007, 3008, 3009, 3014, 3015, 3021, 3005, 3006],
         [4001, 4002, 4003, 4013, 4007, 4009, 4010, 4011, 4020, 4012, 4008, 4006]]
write_rows("config/hero/qn_heroSoulCsv", [{"id": hero, "country": country, "index": index}
                                          for country, hall in enumerate(HALLS, 1) for index, hero in enumerate(hall, 1)])


def soul_row(level):
    band = (level - 1) // 5
    return {"lvl": level, "hp": 50 * level, "atk": 10 * level, "def": 5 * level, "roleLvl": min(15 + 5 * band, 100),
            "heroStar": max(1, min(8, band - 1)), "costFrag": 0 if band < 4 else 2 * (band - 3),
            "costList": [[1, 38, max(1, band - 1)]]}


write_rows("config/hero/qn_heroSoulUpgradeCsv", [soul_row(level) for level in range(1, 61)])

# ---- Fates: pairs whose stories belong together. Each hero of a pair has the other as his fate. ----
FATES = [(1101, 1103), (2101, 2103), (1008, 1012), (3004, 3010), (3102, 3105), (4102, 4103), (4104, 4105), (1104, 1102),
         (2104, 2105), (1009, 1014), (2010, 2013), (2012, 2020), (3011, 3013), (3012, 3018), (4014, 4015), (4016, 4019),
         (1018, 1016), (2006, 2003), (3101, 3103), (4017, 4018), (4004, 4101), (1105, 1019), (2102, 2106), (3104, 3017),
         (4005, 4009), (1001, 1010), (1002, 1007), (1003, 1017), (1004, 1023), (1005, 1006), (1011, 1020), (2001, 2008),
         (2002, 2019), (2004, 2017), (2005, 2009), (2007, 2014), (2011, 2015), (2016, 2001), (3001, 3014), (3002, 3003),
         (3005, 3006), (3007, 3016), (3008, 3015), (3009, 3003), (3021, 3001), (4001, 4008), (4002, 4011), (4003, 4007),
         (4006, 4011), (4010, 4012), (4013, 4020)]
magic = {hero["id"] for hero in read_rows("config/resource/qn_heroCsv") if hero["attackType"] == 2}
pairs = [*FATES, *((second, first) for first, second in FATES)]
write_rows("config/hero/qn_heroFateCsv", [{"id": id, "hid": hero, "tid": partner, "attrType": 7 if hero in magic else 5}
                                          for id, (hero, partner) in enumerate(pairs, 1)])

write_rows("config/hero/qn_heroFashionUnlockCsv",
           [{"lvl": level, "num": number} for number, level in enumerate((40, 60, 70, 80, 90), 1)])
