"""Inscriptions and talismans."""
from tables import curve, write_base, write_rows

HP, P_ATTACK, P_DEFENCE, M_ATTACK, M_DEFENCE, SPEED = 4, 5, 6, 7, 8, 15

# ---- Inscriptions: nine suits of six pieces. Three suits each are purple, gold and red. ----
SIGNS = ["thunder", "cloud", "leaf", "sun", "moon", "star", "hail", "flame", "eclipse"]
SHAPES = ["round", "square", "hexagon", "tall", "lozenge", "shield"]
MAIN = [(P_ATTACK, 1), (HP, 5), (P_DEFENCE, 0.5), (M_ATTACK, 1), (M_DEFENCE, 0.5), (SPEED, 0.02)]
WORTH = {4: 200, 5: 450, 6: 1000}
# What two pieces bring is a plain bonus, what four bring changes how a hero fights.
PAIRS = [40001, 40003, 40009, 40011, 40013, 40014, 40001, 40009, 40011]
FOURS = [40002, 40005, 40007, 40004, 40006, 40008, 40010, 40012, 40015]
mowen, suits = [], []
for suit in range(1, 10):
    quality = 4 + (suit - 1) // 3
    suits.append({"id": suit, "name": f"mowenSuit.name.{suit}", "icon_big": f"kit/gem/inscription_round_{SIGNS[suit - 1]}",
                  "buff2": PAIRS[suit - 1], "buff4": FOURS[suit - 1], "sort": suit})
    for slot, (shape, (attribute, share)) in enumerate(zip(SHAPES, MAIN), 1):
        number = 4000 + suit * 10 + slot
        mowen.append({"id": number, "name": f"mowen.name.{number}", "icon": f"kit/gem/inscription_{shape}_{SIGNS[suit - 1]}",
                      "quality": quality, "type": slot, "suitId": suit, "upId": quality,
                      "mainAttr": [attribute, 1, WORTH[quality] * share]})
write_rows("config/resource/qn_mowenCsv", mowen)
write_rows("config/mowen/qn_mowenSuitCsv", suits)

levels = []
for quality, first, last in ((4, 50, 2000), (5, 100, 5000), (6, 200, 12000)):
    exp = {1: 0} | curve({2: first, 16: last})
    spent = 0
    for level in range(1, 17):
        spent += exp[level]
        levels.append({"id": quality, "lvl": level, "exp": exp[level], "deExp": first // 2 + int(spent * 0.8)})
write_rows("config/mowen/qn_mowenLevelUpgradeCsv", levels)

# ---- Talismans: one for each kind of troops and quality ----
PICTURES = ["talisman_tiger_charm", "talisman_bell", "talisman_peach_sword", "talisman_eight_mirror", "talisman_paper_charm"]
write_rows("config/resource/qn_talismanCsv", [
    {"id": kind * 100 + quality, "name": f"talisman.name.{kind * 100 + quality}", "icon": "kit/item/" + PICTURES[kind - 1],
     "type": kind, "quality": quality} for kind in range(1, 6) for quality in range(1, 8)])
write_rows("config/talisman/qn_talismanQualityCsv", [
    {"quality": quality, "exp": 100 * 2 ** (quality - 1), "lvlMax": 10 + 10 * quality, "armsLevel": quality}
    for quality in range(1, 8)])
exp = {1: 0} | curve({2: 100, 20: 1000, 50: 10000, 80: 60000})
write_rows("config/talisman/qn_talismanUpgradeCsv", [
    {"lvl": level, "exp": exp[level], "abilityNum": min(1 + level // 20, 5)} for level in range(1, 81)])
write_base("config/talisman/qn_talismanBaseJson", {"expRate": 0.8})

# Ten kinds of protection in three grades: against everything, and twice as much against one kind of attackers.
ABILITIES = ["shield", "strategy_up", "defence_up", "command", "link", "root", "chaos", "block_up", "resistance_up", "toughness_up"]
write_rows("config/talisman/qn_talismanAbilityCsv", [
    {"id": 101 + kind * 3 + grade, "name": f"talismanAbility.name.{101 + kind * 3 + grade}",
     "desc": f"talismanAbility.desc.{101 + kind * 3 + grade}", "icon": "kit/buff/" + picture, "buffId": 20610 + kind,
     "param": (10 if kind else 5) * (grade + 1) / 100, "showbuff": 20010 + kind} for kind, picture in enumerate(ABILITIES) for grade in range(3)])
