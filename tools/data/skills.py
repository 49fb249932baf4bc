"""The skills of all units, and the effects that they and the battle play."""
from tables import write_rows
from units import forms, roster, units

# ---- Effects ----
# id: drawing, where it starts, and what else is special about it.
BODY, FEET, HEAD = "fxdummy_behit", "root", "head"
BRIEFLY = {"sequenceName": "enter", "timeScale": 1.6}  # what comes, stays and goes
FLYING = {"sequenceName": "loop", "isLoop": True, "attackEffectPosX": 90, "attackEffectPosY": 140}
WHOLE_SIDE = {"scale": 2}
SMALL = {"scale": 0.6}  # what comes with every hit must leave its target to be seen
MISSILES = ("arrow", "boulder", "fan_blade", "feather", "fireball", "flying_sword", "spirit", "wine_jar")
ARRIVAL = 10  # added to the id of a missile: how it lands


def heard(sound):
    return {"sound": f"audio/sound/dw_{sound}.mp3"}


EFFECTS = {
    1001: ("weak", HEAD, BRIEFLY), 1002: ("curse", HEAD, BRIEFLY),
    1003: ("hit", BODY, {}), 1004: ("critical", BODY, {"scale": 0.8}),
    1011: ("slash_sword", BODY, {}), 1012: ("thrust", BODY, {}), 1013: ("slash_axe", BODY, {}),
    1014: ("arrive_arrow", BODY, {}), 1015: ("slash_mace", BODY, {}), 1016: ("arrive_spirit", BODY, SMALL),
    # how a spell lands, by its nature
    1021: ("arrive_fireball", BODY, {"scale": 0.75}), 1022: ("lightning", FEET, SMALL), 1023: ("wind", BODY, SMALL),
    1024: ("music", BODY, SMALL), 1025: ("ice", FEET, SMALL), 1026: ("water", FEET, SMALL), 1027: ("poison", FEET, SMALL),
    1028: ("go_stone", BODY, {"sequenceName": "enter_hei"}), 1029: ("arrive_feather", BODY, {"scale": 0.8}),
    2001: ("heal", FEET, {"parentNode": True, "sound": "audio/sound/dw_cure.mp3"}),
    2002: ("revive", FEET, {}),
    3001: ("level_up", FEET, {}),
    3002: ("command", FEET, {"isLoop": True, "parentNode": True, "attackEffectPosX": 60, "attackEffectPosY": 80}),
    3003: ("slash_glaive", BODY, {}),
    4001: ("death", FEET, {}), 4002: ("shield_break", BODY, {}),
    # what heroes' great skills look like
    5001: ("arrow_volley", FEET, heard("arrow_rain")), 5002: ("chain", BODY, BRIEFLY | heard("shield_block")),
    5003: ("chaos", HEAD, BRIEFLY | heard("stun")), 5004: ("command", FEET, heard("buff_up")),
    5005: ("cure", FEET, heard("heal_big")), 5006: ("explosion", BODY, heard("explosion_large")),
    5007: ("fire", FEET, heard("fire")), 5008: ("ice", FEET, heard("ice")), 5009: ("lightning", FEET, heard("lightning")),
    5010: ("music", BODY, heard("music_wave")), 5011: ("poison", FEET, heard("poison")), 5012: ("rocks", FEET, heard("rocks")),
    5013: ("summon", FEET, heard("rise")), 5014: ("water", FEET, heard("water")), 5015: ("wind", BODY, heard("wind")),
    5021: ("buff_up", BODY, {}), 5022: ("shield_up", BODY, heard("shield_up")), 5023: ("energy_gain", BODY, {}),
    # what they throw
    **{6001 + index: (f"missile_{name}", BODY, FLYING | heard("bow_shot" if name == "arrow" else "whoosh_light"))
       for index, name in enumerate(MISSILES)},
    **{6001 + ARRIVAL + index: (f"arrive_{name}", BODY, SMALL if name == "spirit" else {}) for index, name in enumerate(MISSILES)},
    # states and blows of bosses
    4010051: ("summon", FEET, {}), 4010052: ("chain", BODY, {"sequenceName": "loop", "isLoop": True, "parentNode": True}),
    4010053: ("revive", FEET, {}), 4030013: ("command", FEET, {}),
    4030033: ("burning", FEET, {"sequenceName": "loop", "parentNode": True}), 4030050: ("fire", FEET, {}),
    301710021: ("slash_glaive", BODY, {}), 301710023: ("command", FEET, {}),  # Xusheng takes up a stance
    40070010: ("shield_break", BODY, {}), 20020030: ("command", FEET, {}),
    # formations, by their number
    7010100: ("command", FEET, WHOLE_SIDE), 7010102: ("slash_glaive", BODY, {}), 7010103: ("arrow_volley", FEET, WHOLE_SIDE),
    7010200: ("command", FEET, WHOLE_SIDE), 7010201: ("shield_up", BODY, {}), 7010300: ("command", FEET, WHOLE_SIDE),
    7010301: ("cure", FEET, {}), 7010400: ("command", FEET, WHOLE_SIDE), 7010401: ("fire", FEET, WHOLE_SIDE),
    7010402: ("explosion", BODY, {}), 7010403: ("lightning", FEET, WHOLE_SIDE), 7010500: ("command", FEET, WHOLE_SIDE),
    7010501: ("water", FEET, {}), 7010600: ("command", FEET, WHOLE_SIDE), 7010601: ("thrust", BODY, {}),
}
EFFECTS |= {150000: EFFECTS[6002], 150010: EFFECTS[5021], 150011: EFFECTS[6002], 150012: EFFECTS[5012]}


def effect_row(id, drawing, bone, more):
    return {"id": id, "effectPath": f"kit/fx/{drawing}", "sequenceName": "animation", "isLoop": False, "timeScale": 1,
            "scale": 1, "parentNode": False, "rotateY": True, "heroBehide": False, "dummy": bone, **more}


write_rows("config/hero/qn_heroEffectCsv", [effect_row(id, *effect) for id, effect in sorted(EFFECTS.items())])


def effect_of(drawing, first, last):
    return next(id for id in range(first, last) if id in EFFECTS and EFFECTS[id][0] == drawing)


# ---- Skills ----
# The states of units.txt: the rows that buffs.py makes.
STATES = {
    # control
    "stun": 1001, "silence": 1002, "taunt": 1003, "maim": 1004, "inspire": 1005, "burn": 1006, "weak": 1007,
    "tremble": 1009, "lock": 1012, "chaos": 1013, "disarm": 1014, "destiny": 1015, "fury": 1016, "seal": 1017,
    "curse": 1018,
    # attributes
    "force": 2001, "magic": 2002, "damage": 2003, "pguarded": 2004, "guarded": 2006, "hp+": 2007, "less": 2010,
    "hp-": 2014, "crit": 2016,
    # immunity and shields
    "pimmune": 3001, "mimmune": 3002, "immune": 3003, "shield": 4002, "guard": 4003, "diamond": 4004, "windstill": 4005,
    "jade": 4007, "dragonheart": 4008, "grace": 4009, "tiger": 4011, "virtue": 4013, "melody": 4014,
    # states of single heroes
    "void": 5004, "spirit": 5005, "saint": 5006, "conqueror": 5007, "zither": 5008, "ambush": 5010, "flame": 5013,
    "clear": 5014, "dark": 5016, "soul": 5017, "ghost": 5022, "loyal": 5023, "rage": 5024, "undying": 5025,
    "entrench": 5026, "see": 5027, "veil": 5029, "broken": 5031,
}
HIT_MARKS = {"sword": 1011, "spear": 1012, "heavy": 1013, "bow": 1014, "bare": 1015, "staff": 1003, "none": 1003}
THROWN = {"arrow": 6001, "boulder": 6002, "glaive": 6003, "dagger": 6006, "feather": 6004, "fireball": 6005, "sword": 6006,
          "spear": 6006, "spirit": 6007, "wine_jar": 6008}
FLUNG = {"bow": 6001, "staff": 6007, "none": 6002}  # by those who fight from afar and name no missile
# What those with a staff throw and how it lands: by their look, unless the hero or the skill has a nature of its own.
SPELLS = {"fire": (6005, 1021), "explosion": (6005, 1021), "lightning": (6006, 1022), "wind": (6003, 1023),
          "music": (6004, 1024), "ice": (6006, 1025), "water": (6003, 1026), "poison": (6007, 1027),
          "stones": (6002, 1028), "cure": (6004, 1029), "chaos": (6007, 1016), "summon": (6007, 1016)}
HERO_NATURES = {1020: "stones", 2009: "wind", 2105: "music"}
SKILL_NATURES = {20092: "fire", 40023: "fire", 40030: "ice", 40173: "wind"}
HELPS = {"h": 5005, "s": 5022, "r": 5021}  # what shows on those whom a skill helps
# Great skills that play nothing at their targets show their look with the hit.
LOOK_ON_HIT = {10031, 10041, 10051, 10071, 10081, 10091, 20061, 20151, 20191, 202011,
               30041, 300411, 30051, 30061, 30071, 30151, 301711, 30181, 30211, 40111, 40131, 40171, 40181, 41011, 410111,
               41021, 41031, 41051, 161, 191, 201, 3011, 3021, 3031, 4021}
# Skills that use their effects in ways of their own.
OWN_EFFECTS = {
    150: {"flyEffectId": 150000}, 151: {"riseEffectId": 150010, "flyEffectId": 150011, "targetEffectId": 150012},
    10033: {"riseEffectId": 2002},
    # on the hero himself
    10040: {"targetEffectId": 5023}, 10041: {"targetEffectId": 5013}, 10231: {"targetEffectId": 5021},
    10203: {"hitEffectId": 5005}, 20201: {"hitEffectId": 1011}, 202012: {"targetEffectId": 2001},
    # shields that heal as well
    10092: {"targetEffectId": 5022}, 100911: {"targetEffectId": 5022}, 100912: {"targetEffectId": 5022},
    # fire or wind, and the stun of his slayer
    20090: {"riseEffectId": 5021, "targetEffectId": 5007, "riseAttackEffectId": 5023, "flyEffectId": 5015},
    20094: {"targetEffectId": 5003},
    # a second effect, mostly on the hero himself
    30050: {"riseAttackEffectId": 5023}, 30161: {"riseAttackEffectId": 5012}, 301711: {"riseAttackEffectId": 5021},
    301712: {"riseAttackEffectId": 5022}, 40031: {"riseAttackEffectId": 5013}, 40202: {"riseAttackEffectId": 5004},
    4031: {"riseAttackEffectId": 5015}, 40071: {"riseAttackEffectId": 1002, "targetEffectId": 5013},
    410111: {"riseAttackEffectId": 5021, "targetEffectId": 5023}, 30144: {"targetEffectId": 5007},
    # strikes that heal, heals that strike or show as a hit
    30131: {"riseAttackEffectId": 2001}, 301311: {"targetEffectId": 2001}, 300414: {"hitEffectId": 1011},
    40033: {"hitEffectId": 1016, "targetEffectId": 5013}, 40101: {"hitEffectId": 2001}, 40151: {"hitEffectId": 2001},
    # spells of those who carry no staff, and what bursts over a whole side
    180: {"targetEffectId": 5009}, 31040: {"targetEffectId": 1029}, 301314: {"targetEffectId": 1026},
    40140: {"targetEffectId": 1023},
    3014: {"targetEffectId": 5008}, 3034: {"targetEffectId": 5012}, 40061: {"riseEffectId": 5011},
    # on the tyrant's victims, and on him who is mirrored
    4013: {"hitEffectId": 5007}, 4014: {"hitEffectId": 5007}, 4024: {"targetEffectId": 5013},
}


# What their icons show: the weapon, what the great skill looks like, what the others bring.
WEAPONS = {"sword": ("slash", "cross_slash"), "spear": ("thrust", "pierce"), "heavy": ("axe", "halberd"),
           "bow": ("arrow", "volley"), "bare": ("fist", "palm"), "staff": ("fan", "plan"), "none": ("catapult", "bomb")}
LOOKS = {"arrow_volley": "arrow_rain", "chain": "chain", "chaos": "dice", "command": "command", "cure": "heal_all",
         "explosion": "bomb", "fire": "fire_sea", "ice": "ice", "lightning": "thunder", "music": "flute",
         "poison": "poison_cloud", "rocks": "quake", "summon": "ghost", "water": "wave", "wind": "tornado"}
BRINGS = {"stun": "stun", "silence": "seal", "taunt": "taunt", "maim": "spikes", "inspire": "drum", "burn": "fire_arrow",
          "weak": "poison", "tremble": "bell", "lock": "chain", "chaos": "dice", "disarm": "armour_break", "destiny": "sun",
          "fury": "blood", "seal": "seal", "curse": "curse", "force": "tiger", "magic": "moon", "damage": "horn",
          "guarded": "tortoise", "pguarded": "tortoise", "hp+": "elephant", "less": "snake", "crit": "eye", "immune": "lamp",
          "shield": "shield", "guard": "wall", "diamond": "wall", "windstill": "wall", "jade": "mirror", "grace": "lotus",
          "dragonheart": "dragon", "tiger": "tiger", "virtue": "book", "melody": "flute", "void": "clones", "spirit": "ghost",
          "saint": "sun", "conqueror": "tiger", "zither": "flute", "ambush": "ambush", "flame": "dragon", "clear": "lamp",
          "dark": "moon", "soul": "phoenix", "ghost": "wolf", "loyal": "wine", "rage": "roar", "undying": "rebirth",
          "entrench": "wall", "see": "eye", "veil": "dragon", "broken": "armour_break"}
KINDS = {"h": "heal", "s": "shield", "r": "energy", "": "whirl"}


def motif(slot, skill, unit):
    weapon = WEAPONS[roster[unit["drawing"]]["arms"]]
    if slot == 0:
        return "heal" if skill.kind == "h" else weapon[0]
    if slot == 1:
        return LOOKS[unit["look"]]
    shown = [BRINGS[state] for state in reversed(skill.states) if state in BRINGS]
    return shown[0] if shown else weapon[1] if skill.kind == "" else KINDS[skill.kind]


def icon(coin, ring, motif):
    return f"kit/skill/coin_{coin}+kit/skill/ring_{ring}+kit/skill/{motif}"


def skill_row(id, skill, unit, worth):
    slot = id % 10
    grows = skill.ratio and skill.ratio < 1000  # more is a chance out of a thousand
    row = {"id": id, "name": f"heroSkill.name.{id}", "descBase": f"heroSkill.descBase.{id}",
           "descLevel": f"heroSkill.descLevel.{id}" if grows else "",
           "icon": icon(roster[unit["drawing"]]["country"], slot + 1, motif(slot, skill, unit)),
           "baseRatio": skill.ratio or 0}
    if grows:
        growth = 10 if id in (150, 161) else 25  # machines live by their engineers
        row |= {"baseVar": max(1, skill.ratio // 5), "growthVar": max(1, round(skill.ratio / growth))}
    row |= {"fvBase": worth * 10, "fvGrowth": worth}
    strikes = skill.kind == "" and skill.ratio
    if slot == 1 and strikes:
        row["riseEffectId"] = 5021
    elif slot and not strikes:
        row["riseEffectId"] = {"s": 5022, "h": 5023}.get(skill.kind, 5021)
    if strikes:
        row["hitEffectId"] = HIT_MARKS[roster[unit["drawing"]]["arms"]]
        row["flyEffectId"] = THROWN.get(unit["throws"]) or FLUNG.get(roster[unit["drawing"]]["arms"], 6003)
        if unit["throws"] in THROWN and roster[unit["drawing"]]["arms"] in FLUNG:
            row["hitEffectId"] = row["flyEffectId"] + ARRIVAL
        nature = SKILL_NATURES.get(id) or HERO_NATURES.get(unit["id"]) or unit["look"]
        if roster[unit["drawing"]]["arms"] == "staff" and unit["throws"] in ("-", "spirit"):
            row["flyEffectId"], row["hitEffectId"] = SPELLS.get(nature, (6003, 1003))
    look = effect_of(unit["look"], 5001, 5021)
    if skill.kind in HELPS and (slot, skill.kind) != (1, "r"):
        row["targetEffectId"] = HELPS[skill.kind]
    elif slot in (1, 2) or roster[unit["drawing"]]["arms"] == "staff":
        row["targetEffectId"] = look
    if id in LOOK_ON_HIT:
        row["hitEffectId"] = look
    row |= OWN_EFFECTS.get(id, {})
    if skill.states:
        row["buffList"] = [STATES[state] for state in skill.states]
    return row


skills = [{"id": 1, "name": "heroSkill.name.1", "descBase": "heroSkill.descBase.1", "descLevel": "heroSkill.descLevel.1",
           "icon": icon("none", 1, "heal"), "baseRatio": 10, "baseVar": 2, "growthVar": 1, "buffList": [2007]},
          {"id": 9991, "name": "heroSkill.name.9991", "descBase": "heroSkill.descBase.9991", "descLevel": "",
           "icon": icon("none", 1, "eye"), "baseRatio": 100}]
for unit in [*(unit for unit in units if "skills" in unit), *forms]:
    worth = 20 + 5 * (len(unit["skills"]) - 3)
    skills += [skill_row(unit["id"] * 10 + slot, skill, unit, worth) for slot, skill in enumerate(unit["skills"])]
write_rows("config/hero/qn_heroSkillCsv", sorted(skills, key=lambda row: row["id"]))
