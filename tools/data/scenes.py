"""The painted scenes by their numbers, and the battlefields that each mode draws from."""
from tables import write_rows
from units import heroes

# What battles are fought on; numbered from 1. Some come twice, so that neighbouring stages differ.
BATTLEFIELDS = ["plain", "forest", "river", "pass", "snow_camp", "fire_ships", "desert", "bamboo", "palace", "city_wall",
                "harbour", "swamp", "cave", "arena", "tower", "mine", "guild_hall", "boss_altar", "steppe", "jungle",
                "burning_city", "maple", "village", "ruins", "cloud_peak", "lotus_garden"]
OTHERS = {44: "forest", 47: "city_wall", 48: "burning_city", 49: "ruins", 50: "village", 51: "boss_altar", 54: "plain"}
# What stands behind windows.
PAGES = {101: "page/hero_wei", 102: "page/hero_shu", 103: "page/hero_wu", 104: "page/hero_qun",
         111: "battle/steppe", 112: "battle/pass", 113: "battle/river", 114: "battle/cloud_peak", 115: "battle/bamboo",
         116: "battle/desert", 122: "battle/boss_altar", 123: "page/guild", 125: "page/login", 126: "battle/cloud_peak",
         127: "battle/lotus_garden", 128: "page/tavern", 129: "page/tavern", 130: "page/tavern",
         131: "page/hero_wei", 132: "page/hero_shu", 133: "page/hero_wu", 134: "page/hero_qun", 135: "page/smithy",
         136: "page/smithy", 137: "battle/arena", 138: "page/lantern_night", 139: "battle/arena", 140: "page/lantern_night",
         141: "battle/fire_ships"}
# The greatest heroes have a scene of their own, in one of their country's landscapes.
ART_SCENES = 80000
LANDS = {1: ["palace", "snow_camp", "city_wall", "maple"],
         2: ["bamboo", "cloud_peak", "pass", "plain"],
         3: ["fire_ships", "lotus_garden", "river", "harbour"],
         4: ["steppe", "burning_city", "desert", "ruins"]}


def scene(battlefield):
    return BATTLEFIELDS.index(battlefield) + 1


if __name__ == "__main__":
    battlefields = dict(enumerate(BATTLEFIELDS, 1)) | OTHERS
    write_rows("config/qn_scene", [{"id": number, "bg": background} for number, background in sorted(
        ({number: "battle/" + name for number, name in battlefields.items()} | PAGES).items())] + [
        {"id": ART_SCENES + id, "bg": "battle/" + LANDS[id // 1000][id % 4], "avatarId": id}
        for id in (hero["id"] for hero in heroes if hero["rarity"] == 3)])
    # By the kind of battle.
    modes = {1: ["plain", "steppe", "forest"], 2: ["arena"], 3: ["cloud_peak", "lotus_garden", "bamboo"], 7: ["tower"],
             12: ["pass"], 13: ["river"], 14: ["lotus_garden"], 15: ["mine"], 17: ["village", "maple"], 18: ["boss_altar"],
             40: ["arena"], 41: ["arena"], 42: ["arena"], 50: ["ruins", "burning_city"], 51: ["swamp", "cave", "lotus_garden"],
             52: ["palace"], 53: ["boss_altar"], 54: ["city_wall"]}
    write_rows("config/qn_randomSceneCsv", [{"type": mode, "scenelist": [scene(name) for name in names]}
                                            for mode, names in modes.items()])
