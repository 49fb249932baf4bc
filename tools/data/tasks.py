"""Tasks of all kinds: days, titles, seasons, secret manuals, and the first two weeks of a new player.

What a player has reached at a level (`Reached`) sets the goals of titles and newcomers."""
from tables import money, read_rows, write_rows

PROPS, ITEM, HERO_FRAG, BOX = 2, 3, 7, 9
GOLD, DIAMOND, STAMINA, SOLDIER, GENERAL, VISITING_CARD, SWEEP_ORDER, HERO_EXP, SKILL, JADE = 1, 2, 4, 13, 14, 22, 23, 33, 34, 38

# ---- Kinds: where a task is done, and the function that must be open ----
KINDS = {
    101: ("", ""), 102: ("bar", "Bar"), 103: ("bar", "Bar"), 104: ("shop", "Shop1"), 105: ("friend", "Friends"),
    106: ("vip", ""), 107: ("vip", ""), 108: ("exchangeGold", ""), 109: ("exchangeTili", ""), 110: ("force", ""),
    111: ("hero_levelup", ""), 112: ("shop", "Shop1"), 202: ("idle", "Idle"), 203: ("force", ""), 204: ("pata", "Pata"),
    206: ("mirage", "Mirage"), 207: ("mirage", "Mirage"), 208: ("trial", "Trial"), 209: ("trial", "Trial"),
    210: ("arena", "Arena"), 211: ("arena", "Arena"), 221: ("legion_donate", "Legion"), 222: ("legion", "Legion"),
    223: ("legion_rolling", "Legion"), 224: ("legion_rolling", "Legion"), 225: ("legion_dinner", "Legion"),
    226: ("legion_dinner", "Legion"), 227: ("legion_boss", "Legion"), 228: ("worldboss", "WorldBoss"),
    229: ("worldboss", "WorldBoss"), 230: ("friend", "Friends"), 231: ("friend", "Friends"),
    232: ("forceelite", "ForceElite"), 301: ("force", ""), 302: ("pata", "Pata"), 303: ("peerage", "Peerage"),
    304: ("force", ""), 305: ("hero_levelup", ""), 306: ("vip", ""), 307: ("idle", "Idle"), 311: ("bar", "Bar"),
    312: ("hero_levelup", ""), 313: ("hero_qualityup", "HeroQuality"), 314: ("hero_starup", "HeroStar"),
    315: ("hero_skill", "HeroSkill"), 316: ("hero_xiulian", "HeroXiulian"), 317: ("hero_fate", "HeroFate"),
    321: ("equip_levelup", ""), 322: ("equip_qualityup", "EquipStar"), 323: ("hero_equip", ""), 324: ("hero_equip", ""),
    325: ("hero_equip", "EquipGem"), 326: ("hero_equip", "Mowen"), 331: ("tech", "Formation"), 341: ("arena", "Arena"),
    342: ("grade", "CrossGradeRace"), 343: ("forceelite", "ForceElite"), 344: ("trial", "Trial"),
    345: ("trialboss", "TrialBoss"), 351: ("bar", "Bar"), 352: ("legion", "Legion"), 353: ("hero_starup", "HeroStar"),
    451: ("bag", ""),
}
write_rows("config/task/qn_taskTypeCsv", [{"type": kind, "name": f"taskType.name.{kind}", "desc": f"taskType.desc.{kind}",
                                           "link": link, "funcType": function}
                                          for kind, (link, function) in KINDS.items()])

hero_exp = {row["lvl"]: row["exp"] for row in read_rows("config/hero/qn_heroLevelUpgradeCsv")}

# ---- Every day: kind, goal, activity up to player level 20 and above, award ----
DAILY = [
    (101, 1, 10, 5, money(HERO_EXP, 100)), (203, 5, 15, 10, money(HERO_EXP, 200)), (102, 1, 15, 10, money(GOLD, 10000)),
    (110, 60, 15, 10, money(SKILL, 50)), (108, 1, 10, 5, money(HERO_EXP, 100)), (232, 3, 15, 10, money(GOLD, 10000)),
    (230, 5, 10, 5, money(15, 20)), (202, 1, 10, 5, money(GOLD, 10000)), (210, 3, 10, 10, money(16, 50)),
    (104, 1, 10, 5, money(GOLD, 20000)), (204, 1, 10, 10, money(HERO_EXP, 500)), (208, 1, 10, 10, money(SKILL, 100)),
    (221, 1, 10, 10, money(17, 50)), (227, 1, 10, 5, money(17, 50)), (228, 1, 10, 10, money(GOLD, 30000)),
]
write_rows("config/task/qn_dailyTaskCsv", [{"type": kind, "index": index, "awardList": [award], "targetN": goal, "targetM": 0,
                                            "active1": early, "active2": late}
                                           for index, (kind, goal, early, late, award) in enumerate(DAILY, 1)])
write_rows("config/task/qn_dailyTaskTargetCsv", [
    {"active": 30, "awardList": [money(DIAMOND, 20), money(SWEEP_ORDER, 5)]}, {"active": 60, "awardList": [money(SOLDIER, 1)]},
    {"active": 80, "awardList": [money(STAMINA, 30)]}, {"active": 100, "awardList": [money(DIAMOND, 50), money(GENERAL, 1)]}])

# ---- A season's month ----
MONTH = {101: (5, 10, 15, 20, 25), 102: (10, 30, 60, 100, 200), 110: (1000, 2500, 5000, 8000, 12000), 203: (30, 80, 150, 250),
         210: (20, 50, 90, 130), 204: (10, 25, 45, 65), 208: (20, 45, 70, 100), 221: (10, 18, 26), 228: (10, 25, 45, 65),
         112: (500, 2000, 5000, 10000, 20000)}
write_rows("config/task/qn_monthTaskCsv", [{"type": kind, "id": step, "targetN": goal, "targetM": 0, "active": 10 + 5 * (step - 1)}
                                           for kind, goals in MONTH.items() for step, goal in enumerate(goals, 1)])
chests = [(50, money(DIAMOND, 50)), (150, money(VISITING_CARD, 5)), (300, money(GENERAL, 3)), (450, money(JADE, 20)),
          (600, money(54, 10)), (700, [BOX, 2010002, 1])]
other = {300: money(54, 3), 450: [ITEM, 4020501, 10]}
write_rows("config/task/qn_monthTaskTargetCsv", [{"active": active, "awardList1": [award], "awardList2": [other.get(active, award)]}
                                                 for active, award in chests])

# ---- Secret manuals: one step after the other; the later ones bring fragments of the best heroes too ----
MANUALS = {315: [(10, 20), (15, 30), (20, 40), (20, 50), (20, 60), (20, 70)], 316: [(2, 5), (3, 5), (5, 10), (5, 15), (5, 20)],
           317: [(3, 0), (6, 0), (10, 0), (15, 0), (20, 0)], 331: [(2, 10), (2, 20), (2, 30), (3, 40), (3, 50)],
           302: [(20, 0), (40, 0), (60, 0), (80, 0), (100, 0)], 344: [(5, 0), (10, 0), (15, 0), (20, 0)],
           325: [(3, 2), (6, 3), (12, 3), (12, 4), (24, 5)], 326: [(3, 3), (6, 6), (12, 12), (20, 15)],
           343: [(5, 0), (10, 0), (15, 0), (20, 0), (26, 0)]}
write_rows("config/task/qn_mijiTaskCsv", [{"type": kind, "id": step, "preShow": "v1.0", "icon": 0,
                                           "awardList": [[BOX, 4008001 + (step > 1), 1 + step],
                                                         [BOX, 3010002, 2 * step] if step > 3 else money(DIAMOND, 20 * step)],
                                           "targetN": n, "targetM": m}
                                          for kind, steps in MANUALS.items() for step, (n, m) in enumerate(steps, 1)])

# ---- What a player has reached ----
chapters = read_rows("config/force/qn_forceCsv")
quality_levels = [(row["heroLvl"], row["lvl"]) for row in read_rows("config/hero/qn_heroQualityCsv") if row["id"] == 1]


class Reached:
    def __init__(self, level):
        self.level = level
        self.chapter = max([row["id"] for row in chapters if row["roleLvl"] <= level - 2] or [1])
        self.heroes = max(5, level - level % 5 - 5)
        self.quality = max([1] + [step for needed, step in quality_levels if needed <= level - 4])
        self.stars = 2 + sum(level >= needed for needed in (15, 35, 55, 72))

    def goal(self, kind):
        level = self.level
        return {301: (self.chapter, 6 if self.chapter % 2 else 9), 304: (level, 0), 312: (5, self.heroes), 313: (5, self.quality),
                314: (3, self.stars), 315: (10, max(5, level - 10)), 321: (10, self.heroes), 302: (max(5, (level - 12) * 2), 0),
                343: (max(1, self.chapter - 10), 0), 325: (min(30, max(3, (level - 32) * 2)), 1 + max(1, (level - 30) // 10)),
                311: (8 + level // 2, 0), 307: (max(1, level // 3 - 4), 5), 316: (3, max(5, (level - 15) // 10 * 5))}[kind]


# ---- Titles ----
RANKS = [1, 2, 4, 7, 11, 16, 21, 26, 31, 36]  # the first title of each rank; its frame comes with it
BADGES = [1, 2, 3, 5, 6, 8, 9, 11, 13, 16]
TITLES = 36


def badge(title, rank):
    last = (RANKS + [TITLES + 1])[rank] - 1
    step = f"+kit/mark/step_{title - RANKS[rank - 1] + 1}" if last > RANKS[rank - 1] else ""
    return f"kit/mark/peer_{BADGES[rank - 1]:02}{step}"


titles, tasks = [], []
for title in range(1, TITLES + 1):
    rank = sum(first <= title for first in RANKS)
    award = [money(DIAMOND, 20 + 10 * title), money(SOLDIER, 1 + title // 6)]
    if title in RANKS[1:]:
        award.insert(0, [PROPS, 3000000 + rank, 1])
    elif title % 5 == 0:
        award.insert(0, [HERO_FRAG, 3008, 10 * (title // 5)])
    titles.append({"id": title, "name": f"peerage.name.{title}", "colorQuality": min(rank, 8),
                   "icon": badge(title, rank), "taskIcon": min(rank, 8),
                   "upgradeAwardList": award if title > 1 else []})
    if title == TITLES:
        break
    reached = Reached(7 + round(73 * (title - 1) / 34))
    reached.chapter = min(reached.chapter, title + 1)  # the first titles come quickly
    kinds = [kind for kind, opens in ((312, 1), (321, 10), (314, 7), (315, 12), (313, 12), (302, 17), (311, 10), (343, 30),
                                      (316, 28), (325, 38), (307, 15)) if reached.level >= opens]
    chosen = [301] + [kinds[(title * 3 + shift) % len(kinds)] for shift in range(3)]
    for place, kind in enumerate(dict.fromkeys(chosen), 1):
        n, m = reached.goal(kind)
        tasks.append({"id": title * 10 + place, "peerageId": title, "type": kind, "targetN": n, "targetM": m,
                      "awardList": [[money(DIAMOND, 10 + 5 * (title // 5)), money(GOLD, 5000 * title), money(HERO_EXP, 2 * hero_exp[reached.level]),
                                     money(SKILL, 10 * title)][(title + place) % 4]]})
write_rows("config/peerage/qn_peerageCsv", titles)
write_rows("config/peerage/qn_peerageUpgradeTaskCsv", tasks)

# ---- The first week: two groups a day; what counts all week goes on beside the day's own theme ----
WEEK = [
    ({301: [(3, 6), (4, 9), (5, 6), (6, 9)], 304: [(10, 0), (12, 0), (14, 0)]}, {102: [(5, 0), (10, 0), (20, 0)]}),
    ({312: [(5, 10), (5, 12), (5, 15)], 321: [(6, 5), (12, 10), (20, 10)]}, {110: [(100, 0), (200, 0), (400, 0)]}),
    ({314: [(2, 3), (4, 3), (5, 3)], 311: [(10, 0), (15, 0), (20, 0)]}, {108: [(2, 0), (5, 0), (10, 0)]}),
    ({307: [(1, 3), (1, 5), (2, 3)], 315: [(5, 10), (10, 10), (10, 15)]}, {203: [(10, 0), (20, 0), (40, 0)]}),
    ({210: [(5, 0), (10, 0), (20, 0)], 341: [(4000, 0), (3000, 0), (2000, 0)]}, {104: [(2, 0), (5, 0), (10, 0)]}),
    ({232: [(5, 0), (10, 0), (20, 0)], 313: [(5, 6), (5, 8), (5, 10)]}, {230: [(10, 0), (20, 0), (30, 0)]}),
    ({301: [(7, 6), (8, 9), (9, 6)], 302: [(5, 0), (10, 0), (15, 0)]}, {112: [(500, 0), (1000, 0), (3000, 0)]}),
]
SECOND_WEEK = [
    {304: [(22, 0), (25, 0), (28, 0)], 301: [(11, 6), (12, 9)]}, {312: [(5, 20), (5, 25)], 321: [(20, 20), (30, 20)]},
    {208: [(5, 0), (10, 0)], 302: [(20, 0), (30, 0)]}, {314: [(5, 4), (3, 5)], 313: [(5, 10), (5, 12)]},
    {210: [(20, 0), (40, 0)], 341: [(1500, 0), (800, 0)]}, {316: [(3, 5), (5, 5)], 343: [(2, 0), (4, 0)]},
    {228: [(3, 0), (6, 0)], 102: [(50, 0), (100, 0)]},
]


def novice(week, name, score, experience):
    """`experience` is what a task of the first day gives heroes; the others give more."""
    rows = []
    for day, groups in enumerate(week, 1):
        for group, kinds in enumerate(groups, 1):
            for kind, steps in kinds.items():
                for step, (n, m) in enumerate(steps, 1):
                    gift = [money(GOLD, 10000 * day), money(HERO_EXP, experience * day), money(DIAMOND, 10 * step), money(SOLDIER, 1),
                            money(SKILL, max(10, experience // 10) * day)][(day + step + kind) % 5]
                    rows.append({"id": len(rows) + 1, "day": day, "showtype": group, "type": kind, "targetN": n, "targetM": m,
                                 "score": score, "awardList": [gift]})
    write_rows(f"config/task/{name}Csv", rows)
    return len(rows) * score


# Beside them each chest holds a part of the 80 fragments that bring the hero of that week.
PRIZES = [([money(SOLDIER, 5)], 10), ([money(GENERAL, 3)], 10), ([[BOX, 3010001, 20]], 10), ([[BOX, 3011001, 20]], 10), ([], 40)]
for week, name, hero, experience in ((WEEK, "qn_noviceTask7", 4009, 50),
                                     ([(day,) for day in SECOND_WEEK], "qn_noviceTask14", 4010, 500)):
    total = novice(week, name, 10, experience)
    write_rows(f"config/task/{name}TargetCsv", [
        {"score": int(total * share) // 10 * 10, "awardList": [[HERO_FRAG, hero, fragments], *prize]}
        for share, (prize, fragments) in zip((.15, .3, .5, .7, .9), PRIZES)])
GOODS = [[BOX, 4007002, 1], [ITEM, 4010401, 50], [BOX, 3010001, 20], money(GENERAL, 2), [BOX, 3011001, 20], [BOX, 1001003, 2],
         [BOX, 3010002, 40]]
write_rows("config/task/qn_noviceDiscount7Csv", [{"id": day, "awardList": [award], "showDiamond": price * 3, "saleDiamond": price}
                                                 for day, (award, price) in enumerate(zip(GOODS, (30, 50, 100, 180, 200, 100, 400)), 1)])
