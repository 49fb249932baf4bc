"""The heroes whom players can own, as heroes_and_soldiers.py made them."""
import json
import os

from tables import ROOT

with open(os.path.join(ROOT, "config/resource/qn_heroCsv.json"), encoding="utf-8") as file:
    HEROES = {hero["id"]: hero for hero in json.load(file) if "." in hero["preShow"]}


def of_rarity(rarity):
    return [number for number, hero in HEROES.items() if hero["rarity"] == rarity]


R, SR, SSR = (of_rarity(rarity) for rarity in (1, 2, 3))
