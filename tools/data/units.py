"""Heroes and everybody else who fights: units.txt as the tables of heroes, figures, sounds, skills and effects."""
import json
import os

from tables import ROOT, write_rows

HERE = os.path.dirname(os.path.abspath(__file__))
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
CONTROL = {"stun", "silence", "taunt", "maim", "chaos", "disarm", "seal", "lock", "tremble"}

# ---- What units.txt says ----


class Skill:
    def __init__(self, text):
        words = text.split()
        digits = words[0].rstrip("hsr")
        self.kind = words[0][len(digits):] if digits != "-" else "r"
        self.ratio = None if digits == "-" else int(digits)
        self.states = words[1:]


def read_units():
    units, forms = [], []
    for line in open(os.path.join(HERE, "units.txt"), encoding="utf-8"):
        if not line.strip() or line.startswith("#"):
            continue
        head, skills = line.split("|")
        words = head.split()
        unit = {"id": int(words[0]), "drawing": words[1], "throws": words[-2], "look": words[-1],
                "skills": [Skill(text) for text in skills.split(";")]}
        if len(words) == 4:
            forms.append(unit)
            continue
        unit |= {"rarity": int(words[2]), "type": "siv".index(words[3]) + 1, "attack": "pm".index(words[4]) + 1,
                 "arms": int(words[5]), "str": int(words[6]), "int": int(words[7]), "vit": int(words[8]),
                 "turns": [int(skill) for skill in words[9]]}
        units.append(unit)
    return units, forms


units, forms = read_units()
by_id = {unit["id"]: unit for unit in units}
roster = {row["unit"]: row for row in json.load(open(os.path.join(ROOT, "res/heroes/roster.json"), encoding="utf-8"))}
heroes = [unit for unit in units if unit["id"] > 1000]

# A stranger who only watches.
units.append({"id": 999, "drawing": "special", "rarity": 3, "type": 1, "attack": 1, "arms": 4, "str": 100, "int": 100,
              "vit": 100, "turns": [], "skill_ids": [0, 9991]})
units.sort(key=lambda unit: unit["id"])

# ---- Heroes ----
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

# ---- Awakened forms, in the order of their names ----
AWAKENED = [2006, 3004, 4004, 1014, 1018, 2020, 2010, 2013, 1009, 1019, 2012, 3011, 3013, 3017, 3018, 4101, 2014]
RELEASES = {2006: "v1.1", 3004: "v1.1", 4004: "v1.1", 1014: "v1.11", 1018: "v1.5", 2020: "v1.2", 2010: "v1.8",
            2013: "v1.4", 1009: "v1.3", 1019: "v1.3", 3013: "v1.4", 3017: "v1.5", 4101: "v1.5"}
fashions = []
for hero in AWAKENED:
    if all(form["id"] != hero * 10 + 1 for form in forms):
        second = by_id[hero]["drawing"] + "1"
        forms.append(by_id[hero] | {"id": hero * 10 + 1,
                                    "drawing": second if second in roster else by_id[hero]["drawing"]})
forms.sort(key=lambda form: form["id"])
for number, hero in enumerate(AWAKENED, 1):
    avatar = hero * 10 + 1
    fashions.append({"id": number, "heroTid": hero, "avatarId": avatar, "name": f"heroFashion.name.{number}",
                     "preShow": RELEASES.get(hero, "v3.0"), "sceneId": 0,
                     **{f"skillId{slot}": avatar * 10 + slot for slot in range(5)}, "costList": [[2, 6000001, 1]]})
write_rows("config/hero/qn_heroFashionCsv", fashions)

# ---- Introductions ----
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
    support = sum(1 for skill in skills if skill.kind in ("r", "s") and skill.states)
    return [max(0, min(3, strikes - (kind == 3))), 3 if kind == 3 else min(2, heals + (kind == 1)),
            3 if helper else min(2, heals), min(3, (control + 1) // 2), min(3, support + helper)]


serials = [1, 2, *range(18, 25), *(tens * 10 + ones for tens in range(11, 40) for ones in range(5))]
write_rows("config/hero/qn_heroIntroCsv", [
    {"id": unit["id"], "desc0": f"heroIntro.desc0.{serial}",
     **{field: f"heroIntro.{field}.{unit['id']}" for field in ("txtintroduce", "txtwin", "txtlose", "txtclick")},
     "heroTag": {1001: [3, 2, 2, 1, 1], 1003: [1, 0, 3, 2, 3]}.get(unit["id"]) or tags(unit),
     "recommend_team": [team for team in TEAMS if unit["id"] in team]}
    for unit, serial in zip(heroes, serials)])

# ---- Figures and their sounds ----
rig = json.load(open(os.path.join(ROOT, "res/heroes/rig.json"), encoding="utf-8"))["heroes"]
skeletons = json.load(open(os.path.join(ROOT, "res/heroes/skeletons.json"), encoding="utf-8"))


def height(drawing):
    figure, at = rig[drawing], {None: 0}
    for bone in skeletons[figure["skeleton"]]["bones"]:
        at[bone["name"]] = at[bone.get("parent")] + bone.get("y", 0)
    return max(-at[slot["bone"]] - slot["y"] for slot in figure["slots"])


def hit_frame(drawing):
    figure = rig[drawing]
    skeleton = skeletons[figure["skeleton"]]
    sequences = skeleton["sequences"] | skeleton.get("weapons", {}).get(figure.get("weapon"), {})
    hits = [time for time, name in sequences["phyattack"].get("events", []) if name == "hit"]
    return round(hits[0] * 30) if hits else 9


def avatar_row(id, drawing, rarity):
    art = rarity == 3 and id > 1000
    return {"avatarId": id, "bone": f"animation/hero/{drawing}/{drawing}", "hudOffsetY": round(height(drawing)) - 12,
            "idleHitFrame": hit_frame(drawing), "idleRiseEffect": 0, "heroIcon": f"image/qn_icon/hero/{id}.png",
            "heroHandBook": f"image/qn_icon/herohandbook/{id}.png", "lordhead": f"image/qn_icon/headicon/{id}.png",
            "lordHeadArt": f"image/qn_icon/herohandbook/{id}.png" if art else "", "heroArtUnlock": 6 if art else 8,
            "heroArtExist": 2 if art else 0, "heroArtSceneId": 8000 + id // 1000 if art else 0}


figures = [(unit["id"], unit["drawing"], unit["rarity"]) for unit in units]
figures += [(form["id"], form["drawing"], 0) for form in forms]
write_rows("config/hero/qn_heroAvatarCsv", [avatar_row(*figure) for figure in figures])

HIT_SOUNDS = {"sword": "attack_lxh_rx", "spear": "spear_hit", "heavy": "blunt_hit", "bow": "arrow_hit",
              "bare": "attack_quantou", "staff": "fire", "none": "blunt_hit"}


def voice(drawing):
    figure = roster[drawing]
    if figure["female"]:
        return "girl" if drawing in GIRLS else "woman"
    if drawing in ELDERS:
        return "old"
    return "strong" if "big" in figure["body"] or figure["arms"] == "heavy" else "young"


GIRLS = {"sunshangxiang", "zhangxingcai", "guanfeng", "dongbai", "lvqiling", "huaman", "xiaoqiao"}
ELDERS = {"chengyu", "chengyu1", "huanggai", "huangzhong", "huatuo", "zuoci", "yuji", "shuijing", "zhangzhao",
          "zhangzhao1", "dongzhuo", "simayi", "jiaxu", "liubiao", "shixie", "liaohua", "liaohua2"}


def sound_rows(id, drawing):
    hit = f"audio/sound/dw_{HIT_SOUNDS[roster[drawing]['arms']]}.mp3"
    machine = roster[drawing]["arms"] == "none"
    said = {"move": "move", "die": "die" if machine else voice(drawing) + "_fall",
            "behit": "shield_block" if machine else voice(drawing) + "_hurt"}
    if not machine:
        said["win"] = voice(drawing) + "_attack"
    rows = [{"avatarId": id, "sequenceName": name, "sound": f"audio/sound/dw_{sound}.mp3"} for name, sound in said.items()]
    return rows + [{"avatarId": id, "sequenceName": f"skill{slot}", "attackSound": hit} for slot in range(5)]


write_rows("config/hero/qn_heroAvatarSoundCsv", [row for id, drawing, _ in figures for row in sound_rows(id, drawing)])

# ---- Effects ----
# id: drawing, where it starts, and what else is special about it.
BODY, FEET, HEAD = "fxdummy_behit", "root", "head"
EFFECTS = {
    1001: ("weak", HEAD, {"sequenceName": "enter"}), 1002: ("curse", HEAD, {"sequenceName": "enter"}),
    1003: ("hit", BODY, {}), 1011: ("slash_sword", BODY, {}), 1012: ("thrust", BODY, {}), 1013: ("slash_axe", BODY, {}),
    1014: ("arrive_arrow", BODY, {}), 1015: ("slash_mace", BODY, {}), 1016: ("explosion", BODY, {}),
    2001: ("heal", FEET, {"parentNode": True, "sound": "audio/sound/dw_cure.mp3"}),
    3001: ("level_up", FEET, {}),
    3002: ("command", FEET, {"isLoop": True, "parentNode": True, "attackEffectPosX": 60, "attackEffectPosY": 80}),
    3003: ("slash_glaive", BODY, {}),
    4001: ("death", FEET, {}), 4002: ("shield_break", BODY, {}),
    # what heroes' great skills look like
    **{5001 + index: (name, FEET, {}) for index, name in enumerate((
        "arrow_volley", "chain", "chaos", "command", "cure", "explosion", "fire", "ice", "lightning", "music", "poison",
        "rocks", "summon", "water", "wind"))},
    5021: ("buff_up", BODY, {}), 5022: ("shield_up", BODY, {}), 5023: ("energy_gain", BODY, {}),
    # what they throw
    **{6001 + index: (f"missile_{name}", BODY, {"sequenceName": "loop", "isLoop": True}) for index, name in enumerate((
        "arrow", "boulder", "fan_blade", "feather", "fireball", "flying_sword", "spirit", "wine_jar"))},
    # states and blows of bosses
    4010051: ("summon", FEET, {}), 4010052: ("chain", BODY, {"sequenceName": "loop", "isLoop": True, "parentNode": True}),
    4010053: ("revive", FEET, {}), 4030013: ("command", FEET, {}),
    4030033: ("burning", FEET, {"sequenceName": "loop", "isLoop": True, "parentNode": True}), 4030050: ("fire", FEET, {}),
    40070010: ("shield_break", BODY, {}), 20020030: ("command", FEET, {}),
    # formations, by their number
    7010100: ("command", FEET, {}), 7010102: ("slash_glaive", BODY, {}), 7010103: ("arrow_volley", FEET, {}),
    7010200: ("command", FEET, {}), 7010201: ("shield_up", BODY, {}), 7010300: ("command", FEET, {}),
    7010301: ("cure", FEET, {}), 7010400: ("command", FEET, {}), 7010401: ("fire", FEET, {}),
    7010402: ("explosion", BODY, {}), 7010403: ("lightning", FEET, {}), 7010500: ("command", FEET, {}),
    7010501: ("water", FEET, {}), 7010600: ("command", FEET, {}), 7010601: ("thrust", BODY, {}),
}
EFFECTS |= {150000: EFFECTS[6002], 150010: EFFECTS[5021], 150011: EFFECTS[6002], 150012: EFFECTS[5012]}


def effect_row(id, drawing, bone, more):
    return {"id": id, "effectPath": f"kit/fx/{drawing}", "sequenceName": "animation", "isLoop": False, "timeScale": 1,
            "scale": 0.65, "parentNode": False, "rotateY": True, "heroBehide": False, "dummy": bone, **more}


write_rows("config/hero/qn_heroEffectCsv", [effect_row(id, *effect) for id, effect in sorted(EFFECTS.items())])


def effect_of(drawing, first, last):
    return next(id for id in range(first, last) if id in EFFECTS and EFFECTS[id][0] == drawing)


# ---- Skills ----
HIT_MARKS = {"sword": 1011, "spear": 1012, "heavy": 1013, "bow": 1014, "bare": 1015, "staff": 1016, "none": 1003}
THROWN = {"arrow": 6001, "boulder": 6002, "glaive": 6003, "dagger": 6006, "feather": 6004, "fireball": 6005, "sword": 6006,
          "spear": 6006, "spirit": 6007, "wine_jar": 6008}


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
        if unit["throws"] in THROWN:
            row["flyEffectId"] = THROWN[unit["throws"]]
    if slot in (1, 2) or roster[unit["drawing"]]["arms"] == "staff":
        row["targetEffectId"] = effect_of(unit["look"], 5001, 5021)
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
for row in skills:
    if row["id"] in (150, 151, 152):  # the catapult's stones are its own
        row |= {150: {"flyEffectId": 150000}, 152: {},
                151: {"riseEffectId": 150010, "flyEffectId": 150011, "targetEffectId": 150012}}[row["id"]]
write_rows("config/hero/qn_heroSkillCsv", sorted(skills, key=lambda row: row["id"]))
