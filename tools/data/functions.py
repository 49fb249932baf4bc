"""When the features of the game open, and what their opening gives."""
from tables import read_rows, write_rows

LEVEL, CHAPTER = 1, 2  # EUnlockType
HOME, AT_ONCE, SILENT = 0, 1, 2  # EFunShowTime

# Function: how it opens, and how that is announced. What belongs to an announced one opens silently with it.
FUNCTIONS = {
    # Open from the start, and so never news: the campaign, levels of heroes and equipment, the tavern.
    20: (LEVEL, 0, SILENT), 51: (LEVEL, 0, SILENT), 71: (LEVEL, 0, SILENT), 91: (LEVEL, 0, SILENT),
    54: (LEVEL, 5, AT_ONCE),  # skills
    93: (LEVEL, 5, SILENT),  # chat
    95: (LEVEL, 6, HOME),  # daily tasks
    53: (LEVEL, 7, AT_ONCE),  # stars
    52: (LEVEL, 8, AT_ONCE),  # quality
    98: (LEVEL, 8, HOME), 94: (LEVEL, 9, HOME),  # rankings, friends
    69: (LEVEL, 10, HOME), 99: (LEVEL, 10, HOME),  # training ground, season
    61: (LEVEL, 14, HOME),  # formations
    109: (LEVEL, 15, SILENT), 141: (LEVEL, 15, SILENT),  # friendly fights, portrait voting
    56: (LEVEL, 16, AT_ONCE),  # fates
    82: (LEVEL, 20, SILENT), 131: (LEVEL, 20, HOME), 132: (LEVEL, 20, SILENT),  # the guild, its shop and boss
    63: (LEVEL, 20, SILENT),  # saved teams
    177: (LEVEL, 20, SILENT), 178: (LEVEL, 20, SILENT), 180: (LEVEL, 20, SILENT),  # the smithy: smelting, hero reset
    92: (LEVEL, 22, HOME),  # wishes
    55: (LEVEL, 24, AT_ONCE),  # training
    97: (LEVEL, 25, HOME), 104: (LEVEL, 25, HOME),  # battle pass, the fight to the end
    62: (LEVEL, 27, AT_ONCE),  # formation skills
    68: (LEVEL, 33, HOME),  # secret manuals
    75: (LEVEL, 35, AT_ONCE), 183: (LEVEL, 35, SILENT),  # gems
    76: (LEVEL, 38, AT_ONCE),  # inscriptions
    77: (LEVEL, 50, HOME), 74: (LEVEL, 60, AT_ONCE), 105: (LEVEL, 60, HOME),  # later releases
    78: (LEVEL, 70, AT_ONCE), 79: (LEVEL, 70, SILENT),
    # What chapters open, the texts "force.desc" announce on the map.
    31: (CHAPTER, 1, HOME), 96: (CHAPTER, 1, HOME),  # idle battle, titles
    81: (CHAPTER, 3, SILENT), 101: (CHAPTER, 3, HOME),  # the arena and its shop
    84: (CHAPTER, 5, SILENT), 102: (CHAPTER, 5, HOME),  # the tower and its shop
    111: (CHAPTER, 7, SILENT), 112: (CHAPTER, 7, HOME),  # trials, one after the other
    113: (CHAPTER, 11, HOME), 114: (CHAPTER, 12, HOME), 115: (CHAPTER, 14, HOME),
    121: (CHAPTER, 8, HOME),  # elite stages
    83: (CHAPTER, 10, SILENT), 103: (CHAPTER, 10, HOME),  # the clue hunt and its shop
    122: (CHAPTER, 13, HOME),  # the world boss
    57: (CHAPTER, 16, HOME),  # hall of souls
    116: (CHAPTER, 18, HOME),  # the bosses who drop inscriptions
    58: (CHAPTER, 20, HOME),  # awakening
    106: (CHAPTER, 22, HOME),  # the grade race
}


hero_exp = {row["lvl"]: row["exp"] for row in read_rows("config/hero/qn_heroLevelUpgradeCsv")}


def awards(level):
    """Diamonds, gold, and experience: for skills at first, then for a hero's next level."""
    experience = [1, 34, 2 * level] if level < 10 else [1, 33, hero_exp[level + 1]]
    return [[1, 2, 50 + level // 10 * 10], [1, 1, 1000 * level], experience]


write_rows("config/qn_functionUnlockCsv", [
    {"id": func, "name": f"functionUnlock.name.{func}", "functionDesc": f"functionUnlock.functionDesc.{func}",
     "unlockType": kind, "unlockVal": value, "showTime": show,
     "awardList": awards(value if kind == LEVEL else 10 + 2 * value) if show != SILENT else []}
    for func, (kind, value, show) in sorted(FUNCTIONS.items())])

write_rows("config/legion/qn_legionUnlockCsv", [
    {"id": func, "name": f"legionUnlock.name.{func}", "legionLvl": level}
    for func, level in {1: 1, 2: 1, 3: 2, 5: 3}.items()])
