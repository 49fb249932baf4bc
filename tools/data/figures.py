"""How units look and sound."""
import json
import os

from scenes import ART_SCENES
from tables import ROOT, write_rows
from units import forms, roster, units


def drawn(file):
    with open(os.path.join(ROOT, "res/heroes", file + ".json"), encoding="utf-8") as opened:
        return json.load(opened)


rig = drawn("rig")["heroes"]
skeletons = {figure["skeleton"]: drawn("skeletons/" + figure["skeleton"]) for figure in rig.values()}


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


# Their portraits are won by the players' vote; the others are there for everybody.
VOTED = {1006, 1010, 1017, 1020, 1023, 2005, 2011, 2015, 2016, 2017, 2019,
         3002, 3005, 3007, 3016, 3021, 4003, 4006, 4007, 4008, 4013}


def avatar_row(id, drawing, rarity):
    art = rarity == 3 and id > 1000
    # The game lifts bars by 22, so they float 10 above the head.
    return {"avatarId": id, "bone": f"animation/hero/{drawing}/{drawing}", "hudOffsetY": round(height(drawing)) - 12,
            "idleHitFrame": hit_frame(drawing), "idleRiseEffect": 0, "heroIcon": f"image/qn_icon/hero/{id}.png",
            "heroHandBook": f"image/qn_icon/herohandbook/{id}.png", "lordhead": f"image/qn_icon/headicon/{id}.png",
            "lordHeadArt": f"image/qn_icon/herobust/{id}.png" if art else "", "heroArtUnlock": 6 if art else 8,
            "heroArtExist": 1 if id in VOTED else 2 if art else 0, "heroArtSceneId": ART_SCENES + id if art else 0}


figures = [(unit["id"], unit["drawing"], unit["rarity"]) for unit in units]
figures += [(form["id"], form["drawing"], 0) for form in forms]
write_rows("config/hero/qn_heroAvatarCsv", [avatar_row(*figure) for figure in figures])

HIT_SOUNDS = {"sword": "attack_lxh_rx", "spear": "spear_hit", "heavy": "blunt_hit", "bow": "arrow_hit",
              "bare": "attack_quantou", "staff": "attack_quantou", "none": "blunt_hit"}
# Those without a weapon strike with their element, or else with what they throw: a fan, a drum and a gong are all staffs.
ELEMENT_SOUNDS = {"fire": "fire", "ice": "ice", "water": "water", "lightning": "lightning", "poison": "poison",
                  "music": "music_wave", "explosion": "bomb_2", "rocks": "blunt_hit", "arrow_volley": "arrow_hit",
                  "fireball": "fire", "wine_jar": "blunt_hit"}


def hit_sound(unit):
    arms = roster[unit["drawing"]]["arms"]
    elements = (unit.get("look"), unit.get("throws")) if arms in ("staff", "none") else ()
    return next((ELEMENT_SOUNDS[element] for element in elements if element in ELEMENT_SOUNDS), HIT_SOUNDS[arms])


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


def sound_rows(unit):
    id, drawing = unit["id"], unit["drawing"]
    hit = f"audio/sound/dw_{hit_sound(unit)}.mp3"
    machine = roster[drawing]["arms"] == "none"
    said = {"move": "move", "die": "die" if machine else voice(drawing) + "_fall",
            "behit": "shield_block" if machine else voice(drawing) + "_hurt"}
    if not machine:
        said["win"] = voice(drawing) + "_attack"
    rows = [{"avatarId": id, "sequenceName": name, "sound": f"audio/sound/dw_{sound}.mp3"} for name, sound in said.items()]
    return rows + [{"avatarId": id, "sequenceName": f"skill{slot}", "attackSound": hit} for slot in range(5)]


write_rows("config/hero/qn_heroAvatarSoundCsv", [row for unit in units + forms for row in sound_rows(unit)])
