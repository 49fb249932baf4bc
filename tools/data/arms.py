"""Troops, and what heroes are worth in fights that no server sends."""
from tables import read_rows, write_rows

LEVELS = [("C", 0), ("B", 0), ("B+", 500), ("A", 200), ("A+", 100), ("S", 50), ("S+", 10)]
write_rows("config/arms/qn_armsLevelCsv", [{"level": level, "name": name, "suppress": 0.05 * level, "weight": weight}
                                           for level, (name, weight) in enumerate(LEVELS, 1)])
# Archers beat magic, riders archers, spears riders, shields spears, magic shields.
write_rows("config/arms/qn_armsRelationCsv", [
    {"type": type, **{f"matrix{target}": int(target == (type + 3) % 5 + 1) for target in range(1, 6)}}
    for type in range(1, 6)])

quality = [row for row in read_rows("config/hero/qn_heroQualityCsv") if row["id"] == 1]
stars = {row["star"]: row["mainAttrRate"] for row in read_rows("config/hero/qn_heroStarUpgradeCsv")}
TYPICAL = {1: (95, 55, 80), 2: (50, 95, 75), 3: (88, 55, 100)}  # strength, intelligence, stamina by type of hero


def quality_at(level):
    """The step that heroes of a level have mostly reached."""
    return max([row for row in quality if row["heroLvl"] <= level] or quality[:1], key=lambda row: row["lvl"])


def attr_row(type, level):
    """As the server counts them: practice/hero_attributes.cpp."""
    rate = quality_at(level)["mainAttrRate"] * stars[min(6, 2 + level // 20)]
    force, wits, stamina = (value + value / 10 * (level - 1) * rate for value in TYPICAL[type])
    values = [force, wits, stamina, 15 * stamina, 2 * force, 0.5 * stamina + 0.3 * force, 2 * wits,
              0.5 * stamina + 0.3 * wits, 30 * level, (20 if type == 3 else 10) * level, 15 * level, 25 * level, 10 * level,
              10 * level, 100 + level + sum(TYPICAL[type][:2]) / 4]
    return {f"a{index}": round(value) for index, value in enumerate(values, 1)}


for type in TYPICAL:
    write_rows(f"config/npc/qn_npcAttr{type}Csv", [attr_row(type, level) for level in range(1, 101)])
write_rows("config/npc/qn_npcShowCsv", [
    {"id": level, "qualityLvl": quality_at(level)["lvl"], **{f"diff{colour}": 0.7 + 0.1 * colour for colour in range(2, 9)}}
    for level in range(1, 101)])
