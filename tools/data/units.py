"""Everybody who fights, as units.txt says. heroes_and_soldiers.py, figures.py and skills.py make the tables of it."""
import json
import os

from tables import ROOT

HERE = os.path.dirname(os.path.abspath(__file__))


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

# ---- Awakened heroes, in the order of their names. Those that are still to come fight as the hero does. ----
AWAKENED = [2006, 3004, 4004, 1014, 1018, 2020, 2010, 2013, 1009, 1019, 2012, 3011, 3013, 3017, 3018, 4101, 2014]
for hero in AWAKENED:
    if all(form["id"] != hero * 10 + 1 for form in forms):
        second = by_id[hero]["drawing"] + "1"
        forms.append(by_id[hero] | {"id": hero * 10 + 1,
                                    "drawing": second if second in roster else by_id[hero]["drawing"]})
forms.sort(key=lambda form: form["id"])
