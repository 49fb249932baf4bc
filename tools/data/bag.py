"""What the bag holds in stacks: items, props, gems, boxes and what may be in them."""
from heroes import SR, SSR
from tables import read_rows, write_rows

MONEY, PROPS, ITEM, EQUIP, HERO, GEM, BOX, MOWEN = 1, 2, 3, 4, 5, 6, 9, 10
GOLD, DIAMOND, HERO_EXP, SKILL_POINTS = 1, 2, 33, 34


def texts(table, number):
    return {"name": f"{table}.name.{number}", "desc": f"{table}.desc.{number}"}


# ---- Items: number, picture, quality, kind, and what makes one ----
TRAINING, BREAKTHROUGH, RESET, RENAME, REVIVE, ARTIFACT_STAR, COST = 1, 2, 3, 4, 5, 6, 8
items = [
    (4010401, "pill_purple", 4, TRAINING), (4020501, "pill_gold", 5, BREAKTHROUGH), (4060401, "ore_darksteel", 4, RESET),
    (4070401, "card_rename", 4, RENAME), (4080401, "pill_red", 4, REVIVE), (4150401, "crystal_purple", 4, ARTIFACT_STAR),
    (4160401, "ore_silver", 4, COST), (4220401, "hammer", 4, COST), (4018401, "edict", 4, COST),
]
# What raises the stars of equipment, by slot, and the grades of formations.
items += [(4012401 + slot, picture, 4, COST) for slot, picture in enumerate(
    ["blueprint_weapon", "blueprint_armour", "saddle", "silk", "scroll_purple", "crystal_blue"])]
items += [(4017401 + stamp, "coin_none+kit/skill/" + sign, 4, COST) for stamp, sign in enumerate(
    ["fire", "mirror", "command", "dragon", "wall", "slash"])]
rows = [{"id": number, **texts("item", number), "icon": ("kit/skill/" if "+" in picture else "kit/item/") + picture,
         "quality": quality, "type": kind}
        for number, picture, quality, kind in items]

# Spirits of five beasts for each quality of heroes, and from blue on their cores for the first step of a colour.
SPIRITS = ["vial_white", "vial_green", "potion_red", "potion_purple", "potion_gold"]
CORES = ["coin_wei+kit/skill/dragon", "coin_shu+kit/skill/tiger", "coin_wu+kit/skill/phoenix",
         "coin_qun+kit/skill/tortoise", "coin_none+kit/skill/qilin"]
for quality in range(2, 9):
    for beast in range(1, 6):
        spirit = 5030000 + quality * 1000 + beast
        row = {"id": spirit, **texts("item", spirit), "icon": "kit/item/" + SPIRITS[beast - 1], "quality": quality,
               "type": COST, "sellMoney": GOLD, "sellPrice": 20 * 5 ** (quality - 2)}
        if quality > 2:
            row["itemCompose"] = [[spirit - 1000, 4]]
        rows.append(row)
        if quality > 2:
            core = spirit + 5
            rows.append({"id": core, **texts("item", core), "icon": "kit/skill/" + CORES[beast - 1], "quality": quality,
                         "type": COST, "itemCompose": [[spirit, 10]]})
write_rows("config/resource/qn_itemCsv", sorted(rows, key=lambda row: row["id"]))

# ---- Props: what unlocks a head frame, a style or an outfit, and what live events use ----
WORDS, FRAME, EXCHANGE, STYLE, FASHION, ARTIFACT, PICKAXE, DRILL, BOMB, ORE = range(1, 11)
props = [(1000001, "item/card_back", 4, EXCHANGE, 1), (1000002, "item/ore_gold", 4, ORE, 1),
         (1000003, "item/pickaxe", 3, PICKAXE, 1), (1000004, "item/drill", 4, DRILL, 1),
         (1000005, "item/bomb", 5, BOMB, 1), (1000006, "item/ticket_trade", 4, EXCHANGE, 1)]
props += [(2000001 + n, "skill/" + beast, 4, WORDS, 1)
          for n, beast in enumerate(["dragon", "qilin", "tiger", "phoenix", "tortoise"])]
FRAMES = ["maple", "wood", "bamboo", "bronze", "silver", "gold", "clouds", "waves", "thunder", "dragon", "plum", "lotus",
          "snow", "champion", "sun", "swords", "tiger", "fire"]
props += [(3000001 + n, "mark/frame_" + frame, min(3 + n // 3, 7), FRAME, 0) for n, frame in enumerate(FRAMES)]
props += [(4000001 + n, "item/painting_" + motif, 5 + n % 2, STYLE, 0)
          for n, motif in enumerate(["dragon", "flower", "halberd", "shield", "mooncake", "lantern"])]
props += [(5000001 + n, "item/seal_" + country, 5, ARTIFACT, 0) for n, country in enumerate(["wei", "shu", "wu", "qun"])]
props += [(6000001, "item/robe", 5, FASHION, 0), (6000002, "heroes/ganning2/face", 6, FASHION, 0),
          (6000003, "heroes/pangde2/face", 6, FASHION, 0)]
props += [(7000001 + n, "item/recipe_" + made, 4 + n // 2, EXCHANGE, 0)  # for the smithy
          for n, made in enumerate(["ore", "pill", "weapon", "armour"])]
# What wakes the other artifacts bears their name.
wakers = [{"id": row["propsId"], "name": row["name"], "desc": "props.desc.5000001", "icon": row["icon"],
           "quality": row["quality"], "type": ARTIFACT, "expire": 0} for row in read_rows("config/artifact/qn_artifactCsv")[4:]]
write_rows("config/resource/qn_propsCsv", [
    {"id": number, **texts("props", number), "icon": picture if picture.startswith("heroes/") else "kit/" + picture, "quality": quality,
     "type": kind, "expire": expire,
     **({"sellMoney": GOLD, "sellPrice": 1000} if expire else {})} for number, picture, quality, kind, expire in props] + wakers)

# ---- Gems: five shapes, twelve levels, five attributes; each costs five of the level below ----
SHAPES = ["ruby", "sapphire", "emerald", "topaz", "amethyst"]
# Ten drawings for twelve levels: two levels of one quality never share theirs.
LOOKS = [1, 2, 3, 4, 5, 6, 7, 8, 8, 9, 9, 10]
ATTACK = [5, 10, 20, 40, 80, 150, 280, 500, 900, 1500, 2500, 4000]
ATTRIBUTES = [(5, 1), (7, 1), (6, 0.5), (8, 0.5), (4, 5)]  # type, and its worth against attack


def gem(level, shape, attribute):
    return 3000000 + level * 10000 + (2 + (level - 1) // 2) * 1000 + shape * 100 + attribute


gems = []
for level in range(1, 13):
    for shape in range(1, 6):
        for attribute, (kind, worth) in enumerate(ATTRIBUTES, 1):
            number = gem(level, shape, attribute)
            gems.append({"id": number, **texts("gem", number), "icon": f"kit/gem/{SHAPES[shape - 1]}_{LOOKS[level - 1]}",
                         "quality": 2 + (level - 1) // 2, "type": level, "gemShape": shape,
                         "attr": [[kind, 1, ATTACK[level - 1] * worth]]})
write_rows("config/resource/qn_gemCsv", gems)

# ---- Boxes ----
RANDOM, CHOICE, PIECES, AWARD = 1, 2, 3, 4
GEM_RELEASES = ["v1.0"] * 5 + ["v3.0", "v3.9", "v4.0", "v4.4", "v4.8", "v5.0", "v5.6"]
boxes, groups = [], []


def box(number, kind, picture, quality, content, **more):
    """`content` lists what the box may give: kind, number, count and weight."""
    boxes.append({"id": number, **texts("box", number), "icon": "kit/item/" + picture, "quality": quality, "type": kind,
                  "box": number, "preShow": "v1.0", **more})
    groups.extend({"pid": number, "type": row[0], "id": row[1], "count": row[2],
                   "weight": row[3] if len(row) > 3 else 100, "preview": 1} for row in content)


def any_gem(level):
    return [(GEM, gem(level, shape, attribute), 1) for shape in range(1, 6) for attribute in range(1, 6)]


# The higher one of each quality is gilded. Who may choose sees into the box.
GILDED = ["_gilded", ""]
for level in range(1, 13):
    box(1001000 + level, RANDOM, "box_gem" + GILDED[level % 2], 2 + (level - 1) // 2, any_gem(level), preShow=GEM_RELEASES[level - 1])
for size, count in enumerate([1, 2, 5, 10, 20, 50], 1):
    box(1002000 + size, RANDOM, "formation_chart", 1 + size, [(ITEM, 4017401 + flag, count) for flag in range(6)])
box(1005001, RANDOM, "red_packet", 5,
    [(MONEY, DIAMOND, count, weight) for count, weight in ((10, 400), (20, 300), (50, 200), (100, 80), (500, 18), (1000, 2))])
box(1009001, RANDOM, "bag_lucky", 4, [(ITEM, 5030000 + quality * 1000 + beast, count, weight) for quality, count, weight in
                                      ((3, 5, 100), (4, 3, 60), (5, 1, 20)) for beast in range(1, 6)])
for place, quality in enumerate((4, 5, 6), 1):
    suits = range(quality * 3 - 11, quality * 3 - 8)
    box(1014000 + place, RANDOM, "box_inscription", quality,
        [(MOWEN, 4000 + suit * 10 + slot, 1) for suit in suits for slot in range(1, 7)], unfold=1)

box(2000001, CHOICE, "gift_blue", 3, [(MONEY, GOLD, 100000), (MONEY, HERO_EXP, 5000), (MONEY, SKILL_POINTS, 500)])
box(2000002, CHOICE, "gift_purple", 4, [(ITEM, 4017401 + flag, 5) for flag in range(6)])
box(2000003, CHOICE, "gift_gold", 5, [(ITEM, 4012401 + slot, 5) for slot in range(6)])
for level in range(1, 9):
    box(2001000 + level, CHOICE, "box_gem_open" + GILDED[level % 2], 2 + (level - 1) // 2, any_gem(level), preShow=GEM_RELEASES[level - 1])
box(2010001, CHOICE, "box_hero", 4, [(HERO, hero, 1) for hero in SR])
box(2010002, CHOICE, "box_hero", 5, [(HERO, hero, 1) for hero in SSR])

# As many pieces as fragments would take.
box(3010001, PIECES, "card_hero_sr", 4, [(HERO, hero, 1) for hero in SR], boxCost=20, unfold=1)
box(3010002, PIECES, "card_hero_ssr", 5, [(HERO, hero, 1) for hero in SSR], boxCost=80, unfold=1)
WEAPONS, WEAPONS_II, ARMOUR, ARMOUR_II = range(1040101, 1040121), range(1050101, 1050105), (1040201, 1040202), (1050201, 1050202)
for number, picture, pieces, content in ((3011001, "box_weapon", 20, WEAPONS), (3011002, "box_weapon", 40, WEAPONS_II),
                                         (3012001, "box_equipment", 20, ARMOUR), (3012002, "box_equipment", 40, ARMOUR_II)):
    box(number, PIECES, picture, 4 if pieces == 20 else 5, [(EQUIP, piece, 1) for piece in content], boxCost=pieces, unfold=1)

box(4004001, AWARD, "bag_coins", 3, [(MONEY, GOLD, 100000)])
box(4004002, AWARD, "bag_coins", 4, [(MONEY, GOLD, 1000000)])
for size, count in enumerate((200, 2000, 3000), 1):
    box(4007000 + size, AWARD, "book_strategy", 2 + size, [(MONEY, HERO_EXP, count)])
for size, count in enumerate((50, 200, 1000), 1):
    box(4008000 + size, AWARD, "book_secret", 2 + size, [(MONEY, SKILL_POINTS, count)])

# ---- What bosses leave: chests of the guild's boss (101 on), of the world's (201 on), of the trial bosses (311 on) ----


def chest(pid, content):
    groups.extend({"pid": pid, "type": kind, "id": number, "count": count, "weight": weight, "preview": 1}
                  for kind, number, count, weight in content)


for tier in range(1, 11):
    chest(100 + tier, [(MONEY, 17, 20 * tier, 100), (MONEY, HERO_EXP, 500 * tier, 100), (ITEM, 4010401, 5 + 5 * tier, 60),
                       (ITEM, 4060401, 1 + tier // 4, 40), (BOX, 1001001 + tier // 3, 1, 30), (MONEY, DIAMOND, 5 * tier, 10)])
    chest(200 + tier, [(MONEY, GOLD, 10000 * tier, 100), (MONEY, SKILL_POINTS, 50 * tier, 100), (ITEM, 4010401, 5 * tier, 60),
                       (BOX, 1009001, 1 + tier // 3, 40), (BOX, 3010001, tier, 30), (MONEY, DIAMOND, 5 * tier, 10)])


def inscriptions(suit, weight):
    return [(MOWEN, 4000 + suit * 10 + slot, 1, weight) for slot in range(1, 7)]


# Each trial boss has a suit of every quality; higher layers give the better ones more often.
for boss in (1, 2, 3):
    for tier, (purple, golden, red) in enumerate(((100, 0, 0), (100, 20, 0), (60, 60, 0), (20, 100, 10), (0, 60, 40)), 1):
        chest(300 + boss * 10 + tier, [row for suit, weight in ((boss, purple), (boss + 3, golden), (boss + 6, red)) if weight
                                       for row in inscriptions(suit, weight)])

box(5000101, RANDOM, "box_artifact", 5, [[2, row["propsId"], 1, {5: 30, 6: 10, 7: 3}[row["quality"]]]
                                         for row in read_rows("config/artifact/qn_artifactCsv")], preShow="v1.9")
box(5000102, RANDOM, "box_talisman", 4, [[11, troops * 100 + quality, 1, weight] for troops in range(1, 6)
                                         for quality, weight in enumerate((300, 200, 80, 25, 6, 2), 2)], preShow="v3.0")

write_rows("config/resource/qn_boxCsv", boxes)
write_rows("config/qn_randBoxCsv", groups)
