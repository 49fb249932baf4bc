"""The records of all units, the awakened forms of heroes and how heroes introduce themselves."""
from tables import write_rows
from units import AWAKENED, heroes, roster, units

COUNTRIES = {15: 1, 18: 1, 16: 2, 17: 2, 19: 2, 20: 2}


def places(unit):
    """Stamina stands in front, archers and advisers at the back."""
    if unit["type"] == 3:
        return [1, 3, 5, 7, 9]
    return [7, 9, 5, 3, 1] if unit["arms"] in (1, 5) else [5, 1, 3, 7, 9]


def hero_row(unit, index):
    id, hero = unit["id"], unit["id"] > 1000
    ids = unit.get("skill_ids") or [id * 10 + slot for slot in range(len(unit["skills"]))]
    opens = [1, 1, 6, 11, 21] if len(ids) == 5 else [1, 1, 6]
    arms_level = [1] * 5
    arms_level[unit["arms"] - 1] = unit["rarity"] + 1
    row = {"id": id, "name": f"hero.name.{id}", "introId": id if hero else 0, "index": index, "rarity": unit["rarity"],
           "qualityId": unit["type"], "heroType": unit["type"], "attackType": unit["attack"],
           "country": id // 1000 if hero else COUNTRIES.get(id, 4), "sex": 0 if roster[unit["drawing"]]["female"] else 1,
           "armsType": unit["arms"], "armsLevel": arms_level, "avatarId": id, "preShow": "v1.0" if hero else "",
           "position": places(unit), "star": unit["rarity"], "heroBookShow": 1 if hero else 0}
    for name in ("str", "int", "vit"):
        row |= {name: unit[name], name + "Growth": unit[name] / 10}
    for slot, skill in enumerate(ids):
        row |= {f"skillId{slot}": skill, f"skillLvl{slot}": opens[slot]}
    return row | {"skillSequence": unit["turns"]}


write_rows("config/resource/qn_heroCsv", [hero_row(unit, index + 1) for index, unit in enumerate(units)])

# ---- Awakened forms ----
RELEASES = {2006: "v1.1", 3004: "v1.1", 4004: "v1.1", 1014: "v1.11", 1018: "v1.5", 2020: "v1.2", 2010: "v1.8",
            2013: "v1.4", 1009: "v1.3", 1019: "v1.3", 3013: "v1.4", 3017: "v1.5", 4101: "v1.5"}
fashions = []
for number, hero in enumerate(AWAKENED, 1):
    avatar = hero * 10 + 1
    fashions.append({"id": number, "heroTid": hero, "avatarId": avatar, "name": f"heroFashion.name.{number}",
                     "preShow": RELEASES.get(hero, "v3.0"), "sceneId": 0,
                     **{f"skillId{slot}": avatar * 10 + slot for slot in range(5)}, "costList": [[2, 6000001, 1]]})
write_rows("config/hero/qn_heroFashionCsv", fashions)

# ---- Introductions ----
CONTROL = {"stun", "silence", "taunt", "maim", "chaos", "disarm", "seal", "lock", "tremble"}
HARM = CONTROL | {"weak", "curse", "burn"}
TEAMS = [
    [1001, 1011, 1007, 1010, 1004], [1002, 1005, 1006, 1017, 1020], [1001, 1016, 1012, 1019, 1018],
    [2001, 2002, 2004, 2014, 2009], [2017, 2007, 2011, 2005, 2015], [2016, 2019, 2013, 2006, 2003],
    [3001, 3003, 3008, 3015, 3016], [3002, 3014, 3007, 3009, 3006], [3005, 3004, 3010, 3013, 3017],
    [4001, 4009, 4011, 4002, 4010], [4020, 4008, 4013, 4003, 4012], [4004, 4018, 4016, 4017, 4015],
    [1001, 2014, 3016, 4001, 4010], [2002, 3008, 4020, 1010, 1011], [2103, 2105, 4104, 1101, 3104],
]


def tags(unit):
    """How well a hero does damage, survives, heals, controls and supports, 0 to 3 each."""
    skills, kind = unit["skills"], unit["type"]
    strikes = sum(1 for skill in skills[:3] if skill.kind == "" and skill.ratio)
    heals = sum(1 for skill in skills if skill.kind == "h")
    helper = unit["turns"][:1] == [2]
    control = len({state for skill in skills for state in skill.states} & CONTROL)
    support = sum(1 for skill in skills if skill.kind in ("r", "s") and set(skill.states) - HARM)
    return [max(0, min(3, strikes - (kind == 3))), 3 if kind == 3 else min(2, heals + (kind == 1)),
            3 if helper else min(2, heals), min(3, (control + 1) // 2), min(3, support + helper)]


serials = [1, 2, *range(18, 25), *(tens * 10 + ones for tens in range(11, 40) for ones in range(5))]
write_rows("config/hero/qn_heroIntroCsv", [
    {"id": unit["id"], "desc0": f"heroIntro.desc0.{serial}",
     **{field: f"heroIntro.{field}.{unit['id']}" for field in ("txtintroduce", "txtwin", "txtlose", "txtclick")},
     "heroTag": {1001: [3, 2, 2, 1, 1], 1003: [1, 0, 3, 2, 3], 1005: [1, 3, 1, 2, 1]}.get(unit["id"])
     or tags(unit),
     "recommend_team": [team for team in TEAMS if unit["id"] in team]}
    for unit, serial in zip(heroes, serials)])
