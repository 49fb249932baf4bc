"""What raising heroes costs and brings."""
from tables import curve, write_rows


def skill_cap(level):
    return -(-level // 5) * 5 if level <= 75 else level


exp = curve({1: 10, 8: 10, 21: 100, 23: 100, 40: 1000, 43: 1000, 70: 31900, 80: 318800, 90: 1031300, 91: 1031300,
             98: 1406300, 99: 1406300, 100: 2250000}, total=21782130)
write_rows("config/hero/qn_heroLevelUpgradeCsv",
           [{"lvl": level, "exp": exp[level], "skillLvl": skill_cap(level)} for level in range(1, 101)])

write_rows("config/hero/qn_heroRarityCsv", [
    {"rarity": 1, "qualityLvl": 1, "qualityMax": 40, "rate": 1, "soul": 2, "star": 1, "starMax": 5},
    {"rarity": 2, "qualityLvl": 1, "qualityMax": 60, "rate": 1.1, "soul": 5, "star": 2, "starMax": 8},
    {"rarity": 3, "qualityLvl": 1, "qualityMax": 60, "rate": 1.21, "soul": 10, "star": 3, "starMax": 8},
    {"rarity": 4, "qualityLvl": 1, "qualityMax": 60, "rate": 1.33, "soul": 20, "star": 3, "starMax": 8},
])
