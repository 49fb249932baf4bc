"""The formations."""
from tables import write_rows

ATTRIBUTES = {1: 1, 2: 3, 3: 2, 4: 4, 5: 5, 6: 6}
GRADE_ITEMS = {1: 4017403, 2: 4017402, 3: 4017404, 4: 4017401, 5: 4017405, 6: 4017406}
write_rows("config/formation/qn_formationCsv", [
    {"id": id, "name": f"formation.name.{id}", "desc": f"formation.desc.{id}", "descShort": f"formation.descShort.{id}",
     "icon": f"image/qn_tech/tech_{id}.png", "path": f"effect/spine/ui_shenbing_{id}/ui_shenbing_{id}",
     "actSkill": id * 100 + 1, "pasSkill": [id * 100 + index for index in range(2, 10)], "attrId": attributes,
     "active": id == 1} for id, attributes in ATTRIBUTES.items()])


def skill_row(id):
    index, active = id % 100, id % 100 == 1
    return {"id": id, "type": 1 if active else 2, "name": f"formationSkill.name.{id}", "desc": f"formationSkill.desc.{id}",
            "icon": f"ui/image/qn_icon/techskill/{id}.png", "base1": 15 if active else 0, "lvlFactor": 2.5 if active else 0,
            "unlock": 0 if active else 10 * (index - 1), "fvBase": 150 if active else 140}


write_rows("config/formation/qn_formationSkillCsv",
           [skill_row(id * 100 + index) for id in range(1, 7) for index in range(1, 10)])

COUNTS = [1, 5, 10, 15, 20, 25, 30, 35, 40, 50]
write_rows("config/formation/qn_formationGradeCsv", [
    {"id": id, "grade": grade, "lvl": 10 * (grade + 1) if grade else 0, "costList": [[3, item, count]]}
    for id, item in GRADE_ITEMS.items() for grade, count in enumerate(COUNTS)])

BANDS = {4: 50, 9: 100, 14: 200, 19: 300, 29: 400, 40: 500, 50: 1000, 60: 2000, 65: 3000, 70: 5000, 75: 10000, 80: 30000,
         85: 50000, 90: 100000, 95: 150000, 100: 200000}
write_rows("config/formation/qn_formationUpgradeCsv", [
    {"lvl": level, "exp": next(exp for last, exp in BANDS.items() if level <= last)} for level in range(1, 101)])

TRIES = [(0, 0.5, 1, 100, 1), (0, 1, 10, 100, 1), (0, 0.7, 10, 70, 1.39), (0, 0.5, 20, 50, 1.66), (0, 0.4, 20, 40, 1.98),
         (50, 0.3, 50, 30, 2.36), (50, 0.2, 50, 20, 2.82), (60, 0.1, 100, 10, 3.36), (60, 0.05, 100, 5, 4.02),
         (70, 0.04, 200, 4, 4.8), (70, 0.03, 200, 3, 5.73), (80, 0.02, 300, 2, 6.66), (80, 0.01, 500, 1, 7.59)]
write_rows("config/formation/qn_formationActSkillUpgradeCsv", [
    {"lvl": level, "formationLvl": needs, "rate": rate, "costList": [[3, 4018401, count]], "bless": bless, "fvFactor": factor}
    for level, (needs, rate, count, bless, factor) in enumerate(TRIES)])

# By the id of the attributes: HP, attack and defence against the first formation's.
SHAPES = {1: (1, 1, 1), 2: (1.3, 0.9, 1.1), 3: (1.5, 0.6, 1.6), 4: (0.9, 1.1, 0.9), 5: (1.4, 0.9, 1.2), 6: (1.1, 1.2, 0.8)}


def attr_row(id, level):
    health = round(level * 350 / 150 + 0.001) * 50
    hp, attack, defence = (round(health * part * share) for part, share in zip((1, 0.2, 0.1), SHAPES[id]))
    return {"id": id, "lvl": level, "at4": hp, "at5": attack, "at6": defence, "at7": attack, "at8": defence}


write_rows("config/formation/qn_formationAttrCsv", [attr_row(id, level) for id in range(1, 7) for level in range(1, 101)])
