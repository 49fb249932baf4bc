"""Equipment: its templates, and what levels, stars, holes and suits cost and bring."""
from tables import curve, write_rows

STR, INT, VIT = 1, 2, 3
HP, P_ATTACK, P_DEFENCE, M_ATTACK, M_DEFENCE, SPEED = 4, 5, 6, 7, 8, 15
WEAPON, ARMOUR, MOUNT, CLOAK, BOOK, MAGIC = range(1, 7)

# The attack of a weapon by quality: at level 1, and more with each level. Everything else is measured against it.
POWER = {2: (20, 6), 3: (60, 8), 4: (150, 14), 5: (400, 20), 6: (900, 32)}


def attributes(slot, quality, hero_type):
    attack = M_ATTACK if hero_type == INT else P_ATTACK
    parts = {WEAPON: [(attack, 1)], ARMOUR: [(HP, 5), (P_DEFENCE, 0.25), (M_DEFENCE, 0.25)], MOUNT: [(HP, 3), (SPEED, 0.02)],
             CLOAK: [(P_DEFENCE, 0.3), (M_DEFENCE, 0.3)], BOOK: [(attack, 0.5)], MAGIC: [(HP, 1), (attack, 0.3)]}
    if hero_type == VIT:  # who stands in front for the others
        parts |= {MOUNT: [(HP, 4), (SPEED, 0.02)], BOOK: [(HP, 4), (P_DEFENCE, 0.1), (M_DEFENCE, 0.1)], MAGIC: [(HP, 4)]}
    base, growth = POWER[quality]
    return [[kind, 1, round(base * share, 1), round(growth * share, 2)] for kind, share in parts[slot]]


rows = []


def template(number, slot, quality, picture, hero_types, fate=(), suit=0):
    row = {"id": number, "name": f"equip.name.{number}", "desc": f"equip.desc.{number}", "icon": "kit/" + picture,
           "type": slot, "quality": quality, "heroType": hero_types,
           "mainAttr": attributes(slot, quality, hero_types[0]), "preShow": "v1.4" if quality == 6 else "v1.0"}
    if fate:
        row["fateHero"] = fate
    if suit:
        row["suitId"] = suit
    rows.append(row)


# ---- Weapons and armour. From purple on a weapon belongs to a hero's fate. ----
for quality in (2, 3):
    for place, (types, weapon, armour) in enumerate((([STR, VIT], "sword", "armour"), ([INT], "fan", "helmet")), 1):
        template(1000000 + quality * 10000 + 100 + place, WEAPON, quality, f"equip/{weapon}_{quality}", types)
        template(1000000 + quality * 10000 + 200 + place, ARMOUR, quality, f"equip/{armour}_{quality}", types)
FATES = [("halberd", 2002), ("spear", 2004), ("sword", 2001), ("fan", 2009), ("sword", 1001), ("halberd", 1002),
         ("halberd", 1007), ("spear", 1011), ("bow", 1006), ("sword", 3002), ("fan", 3008), ("bow", 3014),
         ("halberd", 3007), ("fan", 3015), ("halberd", 4001), ("fan", 4009), ("fan", 4003), ("spear", 2014), ("bow", 2011),
         ("fan", 3001)]
for place, (weapon, hero) in enumerate(FATES, 1):
    types = [INT] if weapon == "fan" else [STR, VIT]
    template(1040100 + place, WEAPON, 4, f"equip/{weapon}_4", types, [hero])
    if place <= 4:
        template(1050100 + place, WEAPON, 5, f"equip/{weapon}_5", types, [hero])
for quality in (4, 5, 6):
    for place, (types, weapon, armour) in enumerate((([STR, VIT], "sword", "armour"), ([INT], "fan", "helmet")), 1):
        template(1000000 + quality * 10000 + 200 + place, ARMOUR, quality, f"equip/{armour}_{quality}", types)
        if quality == 6:
            template(1060100 + place, WEAPON, quality, f"equip/{weapon}_{quality}", types)

# ---- Suits of four for each kind of hero ----
BOOKS = {STR: "item/book_attack", INT: "item/book_strategy", VIT: "item/book_defence"}
for quality in range(2, 7):
    for kind in (STR, INT, VIT):
        suit = (1100 if quality == 2 else 1000 + quality * 100) + kind
        for slot, picture in ((MOUNT, f"equip/mount_{quality}"), (CLOAK, f"equip/belt_{quality}"), (BOOK, BOOKS[kind]),
                              (MAGIC, f"equip/ring_{quality}")):
            template(2000000 + quality * 10000 + slot * 100 + kind, slot, quality, picture, [kind], suit=suit)
write_rows("config/resource/qn_equipCsv", sorted(rows, key=lambda row: row["id"]))

SUITS = {11: (225, 75, 75, 225, 150, 750, 225), 13: (681, 227, 227, 682, 454, 2275, 681),
         14: (1037, 346, 346, 1038, 692, 3460, 1037), 15: (4384, 1461, 1461, 4385, 2923, 14610, 4384),
         16: (10839, 3613, 3613, 10840, 7226, 36135, 10839)}
SUITS[17] = SUITS[18] = SUITS[11]
rows = []
for group, (two, attack, defence, four, int_defence, hp, vit_four) in sorted(SUITS.items()):
    for kind, three, fourth in ((STR, [[P_ATTACK, 1, attack], [M_DEFENCE, 1, defence]], [P_ATTACK, 1, four]),
                                (INT, [[M_DEFENCE, 1, int_defence]], [M_ATTACK, 1, four]),
                                (VIT, [[M_DEFENCE, 1, defence], [HP, 1, hp]], [P_ATTACK, 1, vit_four])):
        rows.append({"id": group * 100 + kind, "effect2": [[P_DEFENCE, 1, two]], "effect3": three, "effect4": [fourth]})
write_rows("config/equip/qn_equipSuitCsv", rows)

# ---- What raising costs ----
points = {level: 10 for level in range(1, 15)} | {
    15: 20, 16: 30, 17: 50, 18: 60, 19: 80, 20: 100, 25: 400, 30: 1000, 35: 2500, 40: 4100, 45: 8700, 50: 12800, 55: 21300,
    60: 30000, 65: 60000, 70: 150000, 75: 500100, 80: 1038600, 83: 1615500, 84: 1607200, 85: 1821500, 100: 3750000}
for levels, price in (((87, 89), 2142900), ((90, 93), 2000100), ((94, 95), 3000000), ((96, 99), 2812500)):
    points |= {level: price for level in range(levels[0], levels[1] + 1)}
gold = curve(points, digits=3)
write_rows("config/equip/qn_equipLevelUpgradeCsv", [{"lvl": level, "cost": gold[level]} for level in range(1, 101)])

rows = []
for star in range(1, 21):
    row = {"lvl": star, "addRate": 0.05 * star, "equipLvl": 40 + (star - 1) // 5 * 10, "rate": max(5, 90 - 10 * star),
           "luckyValue": 100}
    for slot in range(1, 7):
        row[f"costList{slot}"] = [[3, 4012400 + slot, 1 + (star - 1) // 5], [1, 12, 10 * star]]
    rows.append(row)
write_rows("config/equip/qn_equipStarUpgradeCsv", rows)
