"""The states that fights know: how long they last, what they are worth where nobody says, and what ends them."""
from tables import write_rows

WHOLE_FIGHT = 1000

# Turns of the one who holds it.
ROUNDS = {
    # control
    1001: 1, 1002: 2, 1003: 2, 1004: 2, 1005: 3, 1006: 2, 1007: 2, 1009: 2, 1012: 2, 1013: 2, 1014: 1, 1015: 2, 1016: 2,
    1017: 2, 1018: 2,
    # immunity and shields
    3001: 1, 3002: 1, 3003: 1, 3005: 3, 4002: 10000, 4003: 2, 4004: 5, 4005: 2, 4007: 3, 4008: 3, 4009: 2, 4011: 3,
    4013: 3, 4014: 3,
    # states of single heroes
    5004: 2, 5005: WHOLE_FIGHT, 5006: 1, 5007: 2, 5008: 3, 5010: 3, 5013: 2, 5014: 3, 5016: 2, 5017: 3, 5022: 3, 5023: 3,
    5024: 5, 5025: 3, 5026: 2, 5027: 2, 5028: 3, 5029: 5, 5030: 3, 5031: 2,
    # the guild's boss
    6001: 3,
}
# Attributes: the share that a battle's own list of states gives. Skills bring values and turns of their own.
SHARES = {**{id: 0.2 for id in range(2001, 2008)}, **{id: -0.2 for id in range(2008, 2014)}, 2014: 0.2, 2015: 0.5, 2016: 100,
          **{id: 0.2 for id in range(7001, 7006)}}
# Bags of tactics, what troops bring, inscriptions: the whole fight.
TACTICS = [10000 + tens * 10 + ones for tens in range(31) for ones in (1, 2, 3)]
ONLY = {13: [1], 14: [1, 2, 3], 19: [1], 22: [1], 23: [1], 24: [1], 25: [1], 26: [1], 27: [1], 28: [1], 29: [1], 30: [1]}
TACTICS = [id for id in TACTICS if id % 10 in ONLY.get(id // 10 % 100, [1, 2])]
ARMS = [*range(20010, 20060), 20601, 20602]
INSCRIPTIONS = range(40001, 40016)
SHOWN_BY_INSCRIPTIONS = 5021
# What talismans teach, and what artifacts and their fates bring, is told in the words of troops and other attributes.
TALISMANS = {20610 + kind: 20010 + kind for kind in range(10)}
ARTIFACTS = {31101: 20020, 31201: 20022, 31202: 20021, 31301: 20023, 31302: 20024, 31303: 20025, 31304: 20026, 31401: 20027,
             31402: 20028, 31403: 20029, 31501: 20010, 31502: 20012, 31503: 20011, 50001: 7001, 50002: 7002, 50003: 7004,
             50004: 7003, 50005: 7005, 50006: 20020, 50007: 20010}


ICONS = {
    1001: "stun", 1002: "silence", 1003: "taunt", 1004: "no_healing", 1005: "command", 1006: "burn", 1007: "weak", 1009: "fear",
    1012: "lock", 1013: "chaos", 1014: "disarm", 1015: "protect", 1016: "berserk", 1017: "root", 1018: "curse",
    2001: "attack_up", 2002: "strategy_up", 2003: "damage_up", 2004: "defence_up", 2005: "resistance_up", 2006: "block_up",
    2007: "health_up", 2008: "attack_down", 2009: "strategy_down", 2010: "damage_down", 2011: "defence_down",
    2012: "resistance_down", 2013: "block_down", 2014: "health_down", 2015: "critical_up", 2016: "critical_up",
    3001: "immune", 3002: "immune", 3003: "invincible", 3005: "revive",
    4002: "shield", 4003: "shield", 4004: "shield", 4005: "shield", 4007: "shield", 4008: "shield", 4009: "shield",
    4011: "shield", 4013: "shield", 4014: "shield",
    5004: "stealth", 5005: "link", 5006: "invincible", 5007: "lifesteal", 5008: "regeneration", 5010: "stealth",
    5013: "armour_break", 5014: "dispel", 5016: "blind", 5017: "revive", 5022: "regeneration", 5023: "link", 5024: "berserk",
    5025: "revive", 5026: "block_up", 5027: "accuracy_up", 5028: "petrify", 5029: "burn", 5030: "petrify",
    5031: "armour_break", 6001: "invincible", 6002: "damage_up",
    7001: "health_up", 7002: "attack_up", 7003: "defence_up", 7004: "strategy_up", 7005: "resistance_up",
}


def icon(id):
    """Talismans teach ten things of each kind; tactics and inscriptions are told by their names."""
    if 20010 <= id < 20060:
        return ("block_up", "damage_up", "toughness_up", "critical_up", "death_mark")[id // 10 % 10 - 1]
    return ICONS.get(id, "command" if id < 40000 else "energy_gain_up")


def row(id):
    lasts = ROUNDS.get(id, WHOLE_FIGHT)
    told = (TALISMANS | ARTIFACTS).get(id, id)
    state = {"id": id, "name": f"heroBuff.name.{told}", "description": f"heroBuff.description.{told}",
             "showIcon": f"kit/buff/{icon(told)}", "round": lasts, "param1": SHARES.get(id, 0), "param2": 0,
             "bossImmune": 1 if id in (1006, 2014) else 0, "canClear": 1, "removeWhenDied": 1,
             "replaceadd": 0 if id in SHARES else 1}
    if id in ARMS:
        state |= {"param1": 1, "param2": {20601: 1007, 20602: 1001}.get(id, 0)}
    elif id in INSCRIPTIONS:
        state["param1"] = SHOWN_BY_INSCRIPTIONS
    if id in (5005, 5017, 5025) or id > 7000:
        state["removeWhenDied"] = 0
    return state


write_rows("config/hero/qn_heroBuffCsv",
           [row(id) for id in sorted([*ROUNDS, *SHARES, 6002, *TACTICS, *ARMS, *TALISMANS, *INSCRIPTIONS, *ARTIFACTS])])
