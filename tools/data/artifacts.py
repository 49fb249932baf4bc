"""Artifacts and their fates."""
from tables import write_rows

ITEMS = [(5032 + set) * 1000 + one for set in range(6) for one in range(1, 6)]
PICTURES = """
    seal_wei seal_shu seal_wu seal_qun saddle robe_pink wine_cup wine_bottle tea robe_signs artifact_spirit_lamp
    blueprint_weapon artifact_phoenix_banner lantern rope artifact_dragon_pearl talisman_jade_ring silk
    talisman_spirit_gourd book_healing pill_box brush stone letter wine_jar artifact_cauldron bamboo_slips flag_qun
    artifact_sceptre scroll_red doll drum arrows artifact_zither artifact_censer hay flag_wu iron_bars
    artifact_bronze_bell leather flute camel_bell blueprint_armour horn feather artifact_pagoda
    artifact_star_compass artifact_spirit_lamp hay artifact_cauldron treasure_map hat robe edict compass lock kite
    peach lotus chrysanthemum herb bamboo_slips plum mirror_sun talisman_jade_ring crystal_blue bag_lucky wine_jar
    hammer artifact_dragon_pearl feather talisman_life_lock ingot fish wine_bottle artifact_censer gourd pill_gold
    mirror_jade apple fishing_rod doll drum artifact_umbrella lantern firecrackers mask artifact_heirloom_seal
    artifact_cauldron treasure_map""".split()


def icon(artifact):
    return "kit/item/" + PICTURES[artifact - 1]


# Damage; physical and magic damage; against a country, against a type of hero; protection.
BUFFS = [31101, 31201, 31202, 31301, 31302, 31303, 31304, 31401, 31402, 31403, 31501, 31502, 31503]


def artifact_row(id):
    quality = 5 if id <= 36 else 6 if id <= 63 else 7
    props = 5000000 + id if id <= 4 or id > 11 else ITEMS[id - 1]
    return {"id": id, "name": f"artifact.name.{id}", "icon": icon(id), "quality": quality, "propsId": props,
            "buffId": BUFFS[(id - 1) % len(BUFFS)], "phaseBase": 0.001 * (quality - 1), "phaseGrowth": 0.001 * (quality - 1),
            "fvBase": 0.001, "fvGrowth": 0.001}


write_rows("config/artifact/qn_artifactCsv", [artifact_row(id) for id in range(1, 91)])

PHASES = {4: 0.004, 8: 0.002, 12: 0.008, 16: 0.004, 19: 0.012, 22: 0.006, 25: 0.02, 28: 0.01, 29: 0.04, 30: 0.02}
write_rows("config/artifact/qn_artifactFateCsv", [
    {"id": id, "name": f"artifactFate.name.{id}", "icon": icon(3 * id - 2), "setList": [3 * id - 2, 3 * id - 1, 3 * id],
     "buffId": 50001 + (id - 1) % 7, "phaseBase": phase, "phaseGrowth": phase, "fvBase": 600, "fvGrowth": 600}
    for id in range(1, 31) for phase in [next(phase for last, phase in PHASES.items() if id <= last)]])

write_rows("config/artifact/qn_artifactQualityCsv", [
    {"quality": quality, "atk": atk, "def": atk // 2, "hp": atk * 5, "atkGrowth": 10, "defGrowth": 10, "hpGrowth": 10}
    for quality, atk in enumerate((50, 60, 80, 100, 120, 140, 160), 1)])
write_rows("config/artifact/qn_artifactStarCsv", [
    {"star": star, "attrRate": 1 + star / 10, "unlockLvl": 10 * star} for star in range(9)])


def level_row(level):
    player = 57 if level < 10 else min(100, 55 + 5 * (level // 10))
    return {"lvl": level, "costSelf": 1 if level == 1 else 0 if level % 10 else level // 10 + 1,
            "costList": [] if level == 1 else [[3, 4160401, 1 + level // 20 if level > 20 else 1]], "phase": level // 20 + 1,
            "playerLV": player}


write_rows("config/artifact/qn_artifactUpgradeCsv", [level_row(level) for level in range(1, 101)])
