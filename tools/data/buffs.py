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
# Bags of tactics, what talismans teach, inscriptions: the whole fight.
TACTICS = [10000 + tens * 10 + ones for tens in range(31) for ones in (1, 2, 3)]
ONLY = {13: [1], 14: [1, 2, 3], 19: [1], 22: [1], 23: [1], 24: [1], 25: [1], 26: [1], 27: [1], 28: [1], 29: [1], 30: [1]}
TACTICS = [id for id in TACTICS if id % 10 in ONLY.get(id // 10 % 100, [1, 2])]
ARMS = [*range(20010, 20060), 20601, 20602]
INSCRIPTIONS = range(40001, 40016)
SHOWN_BY_INSCRIPTIONS = 5021
# What artifacts and their fates bring is told in the words of talismans and of other attributes.
ARTIFACTS = {31101: 20020, 31201: 20022, 31202: 20021, 31301: 20023, 31302: 20024, 31303: 20025, 31304: 20026, 31401: 20027,
             31402: 20028, 31403: 20029, 31501: 20010, 31502: 20012, 31503: 20011, 50001: 7001, 50002: 7002, 50003: 7004,
             50004: 7003, 50005: 7005, 50006: 20020, 50007: 20010}


def row(id):
    lasts = ROUNDS.get(id, WHOLE_FIGHT)
    told = ARTIFACTS.get(id, id)
    state = {"id": id, "name": f"heroBuff.name.{told}", "description": f"heroBuff.description.{told}",
             "showIcon": f"image/qn_icon/herobuffB/{told}.jpg", "round": lasts, "param1": SHARES.get(id, 0), "param2": 0,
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
           [row(id) for id in sorted([*ROUNDS, *SHARES, 6002, *TACTICS, *ARMS, *INSCRIPTIONS, *ARTIFACTS])])
