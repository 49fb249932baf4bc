"""The tower, the trials, the trial bosses, the mirage and the world boss: what they cost, ask and give."""
from tables import curve, money, write_base, write_rows

ITEM, BOX, MOWEN = 3, 9, 10
GOLD, DIAMOND, SOLDIER, GENERAL, TOWER, HERO_EXP, SKILL, DUST = 1, 2, 13, 14, 19, 33, 34, 37


def steps(pairs):
    """How far a mode may be played from a player level on."""
    return [{"roleLvl": role_level, "lvl": level} for role_level, level in pairs]


# ---- The tower ----
write_base("config/pata/qn_pataBaseJson", {"combat": {"buyCost": 50}})
# A day's ten attempts pay for about a fifth of what a team costs at the level that opens the floor.
gold = curve({1: 500, 20: 1000, 60: 3000, 80: 7000, 110: 17000, 130: 30000, 150: 100000})
hero_exp = curve({1: 20, 20: 50, 60: 100, 80: 200, 110: 800, 130: 1200, 150: 4000})
floors = []
for floor in range(1, 151):
    tier = 1 + (floor - 1) // 15
    row = {"awardList": [money(GOLD, gold[floor]), money(HERO_EXP, hero_exp[floor]), money(TOWER, 20 + floor)]}
    if floor % 5 == 0:
        row["awardBox"] = [money(DIAMOND, 20 + 10 * (floor // 50)),
                           [BOX, 1001001 + min(4, floor // 30), 1] if floor % 10 else money(SOLDIER, 1 + floor // 50),
                           [ITEM, 4020501, tier] if floor % 25 == 0 else [ITEM, 4010401, 5 * tier]]
    floors.append(row)
write_rows("config/pata/qn_pataPassAwardCsv", floors)
write_rows("config/pata/qn_pataUnlockCsv", steps([(15, 20), (20, 30), (25, 40), (30, 50), (35, 60), (40, 70), (45, 80), (50, 90),
                                                  (55, 100), (60, 110), (65, 120), (70, 130), (75, 140), (80, 150)]))

# ---- The trials ----
write_base("config/trial/qn_trialBaseJson", {"combat": {"buyCost": 50}})
TRIALS = [money(HERO_EXP, 300), money(SKILL, 20), [ITEM, 5033001, 2], money(GOLD, 15000)]
write_rows("config/trial/qn_trialCsv", [{"id": kind, "name": f"trial.name.{kind}", "desc1": f"trial.desc1.{kind}", "award": award}
                                        for kind, award in enumerate(TRIALS, 1)])
write_rows("config/trial/qn_trialUnlockCsv", steps([(18, 5)] + [(role_level, role_level // 5 * 2) for role_level in range(20, 80, 5)] + [(80, 999)]))

# ---- Trial bosses: one hero each with his people, on two days of the week and all on Sunday ----
# Guards (404) and phantoms (406) come only when their boss calls; mirror images need the places that are left free.
BOSSES = [([405, 405, 401, 404, 404], [1, 0, 0, 1, 0, 0, 1]), ([0, 0, 402, 0, 0], [0, 1, 0, 0, 1, 0, 1]),
          ([406, 406, 403, 406, 406], [0, 0, 1, 0, 0, 1, 1])]
LAYERS = 20
write_rows("config/trialBoss/qn_trialBossCsv", [
    {"id": boss, **{f"p{place}": unit for place, unit in zip((1, 3, 5, 7, 9), team)}, "boss": 5, "bossLvl": 40, "lv": 38, "diff": 2.5,
     "openWeek": days, "desc1": f"trialBoss.desc1.{boss}", "desc2": f"trialBoss.desc2.{boss}"}
    for boss, (team, days) in enumerate(BOSSES, 1)])
write_rows("config/trialBoss/qn_trialBossLayerCsv", [{"layer": layer, "roleLvl": min(80, 36 + layer * 2 + layer // 8)}
                                                     for layer in range(1, LAYERS + 1)])


def shown(boss, tier):
    """Every piece that the chest may hold."""
    suits = [boss + 3 * step for step, tiers in enumerate(((1, 2, 3, 4), (2, 3, 4, 5), (4, 5))) if tier in tiers]
    return [[MOWEN, 4000 + suit * 10 + slot, 1] for suit in reversed(suits) for slot in range(1, 7)]


write_rows("config/trialBoss/qn_trialBossAwardCsv", [
    {"id": boss, "layer": layer, "awardList": [money(DUST, 20 + 10 * layer), money(GOLD, 3000 * layer)],
     "awardshow": shown(boss, 1 + (layer - 1) // 4), "awardRandid": 301 + boss * 10 + (layer - 1) // 4}
    for boss in (1, 2, 3) for layer in range(1, LAYERS + 1)])

# ---- The mirage ----
write_base("config/mirage/qn_mirageBaseJson", {"refreshAbilityDiamond": 20})
BOX1, BOX2, BOX3, ENEMY1, ENEMY2, BOSS = 3, 4, 5, 7, 8, 9
write_rows("config/mirage/qn_mirageEventAwardCsv", [
    {"layer": layer, "event": event, "awardList": awards}
    for layer in (1, 2, 3)
    for event, awards in ((BOX1, [money(GOLD, 50000 * layer)]), (BOX2, [money(DIAMOND, 20 * layer)]),
                          (BOX3, [[BOX, 3010002, 5 * layer]]), (ENEMY1, [money(HERO_EXP, 5000 * layer)]),
                          (ENEMY2, [money(SKILL, 500 * layer)]), (BOSS, [[BOX, 3010002, 10 * layer], money(GENERAL, layer)]))])

# ---- The world boss ----
write_base("config/worldBoss/qn_worldBossBaseJson", {"buyCost": 50, "rebornDiamond": 20})
write_rows("config/worldBoss/qn_worldBossCsv", [
    {"id": boss, "bossShow": 300 + boss, "awardShow": [[BOX, 3010002, 10], money(DIAMOND, 100), [BOX, 1009001, 5]],
     "openMinDay": first, "openMaxDay": last} for boss, (first, last) in enumerate(((1, 30), (31, 90), (91, 9999)), 1)])
HURTS = [10_000, 30_000, 100_000, 300_000, 1_000_000, 3_000_000, 10_000_000, 30_000_000, 100_000_000, 300_000_000]
write_rows("config/worldBoss/qn_worldBossHurtAwardCsv", [{"hurt": hurt, "pid": chest} for chest, hurt in enumerate(HURTS, 201)])
BANDS = [(1, 500, 40), (2, 400, 30), (3, 300, 25), (5, 250, 20), (10, 200, 15), (20, 150, 12), (50, 120, 10), (100, 100, 8),
         (200, 80, 6), (500, 60, 4), (1000, 40, 2), (5000, 20, 1)]
write_rows("config/worldBoss/qn_worldBossRankAwardCsv", [
    {"bossid": boss, "rank": rank, "awardList": [[BOX, 3010002, pieces], money(DIAMOND, diamonds), money(GOLD, 1000 * diamonds * boss)]}
    for boss in (1, 2, 3) for rank, diamonds, pieces in BANDS])
