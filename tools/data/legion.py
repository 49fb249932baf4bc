"""The legions: what founding, donating, dining and playing cost and give, who may do what, and their boss."""
from tables import money, read_rows, write_base, write_rows

ITEM, BOX = 3, 9
GOLD, DIAMOND, SOLDIER, GENERAL, GUILD, HERO_EXP = 1, 2, 13, 14, 17, 33

write_base("config/legion/qn_legionBaseJson", {
    "icon": {"iconList": list(range(1001, 1021))}, "createDiamond": 500, "nameChangeDiamond": 200, "iconChangeDiamond": 50,
    "dailyKickLimit": 5, "quitCDHour": 24, "clearCDDiamond": 50,
    "donate": {"dailyCount": 3, "gold": {"cost": 20000, "exp": 10, "award": [money(GUILD, 20)]},
               "diamond": {"cost": 50, "exp": 50, "award": [money(GUILD, 100)]}},
    "dinner": {"diamondCost": 20},
    "rolling": {"freeNum": {"member": 1, "adviser": 2, "leader": 3}, "costDiamond": [10, 20, 30, 50],
                "rollingAward": [{"headCount": sevens, "awardList": awards} for sevens, awards in enumerate((
                    [money(GOLD, 10000)], [money(GOLD, 20000), money(GUILD, 20)], [money(GUILD, 50), money(HERO_EXP, 1000)],
                    [money(GUILD, 100), [ITEM, 4010401, 20]], [money(DIAMOND, 100), money(GUILD, 200)],
                    [money(DIAMOND, 500), [BOX, 3010002, 20], money(GENERAL, 2)]))]},
    "boss": {"combatBuff": [{"buffId": 6001, "costDiamond": 20}, {"buffId": 6002, "costDiamond": 20}], "dailyBuyNum": 3,
             "buyDiamond": 50}})
write_rows("config/legion/qn_legionAuthorityCsv", [
    {"id": right, "desc": f"legionAuthority.desc.{right}", "member": member, "adviser": adviser, "leader": 1}
    for right, member, adviser in ((1, 1, 1), (2, 1, 1), (3, 0, 1), (4, 0, 1), (5, 0, 0), (7, 0, 0))])
write_rows("config/legion/qn_legionLevelCsv", [
    {"level": level, "exp": 0 if level == 1 else 500 * (level - 1) ** 2, "member": 28 + 2 * level, "donateMax": 1500 + 500 * level,
     "tili": 38 + 2 * level, "rollingNum": 2 + level // 2} for level in range(1, 16)])
GUARDS = [301, 302, 303] + [4018, 4016, 4011, 1016, 2010, 4001, 4017]
write_rows("config/legion/qn_legionBossCsv", [
    {"bossid": boss, "tid": unit, "awardList": [money(DIAMOND, 30 + 10 * boss), money(GUILD, 100 * boss), [BOX, 3010001, 2 + boss]],
     "awardShow": [money(GUILD, 100 * boss), [ITEM, 4060401, 1], [BOX, 1001001 + boss // 3, 1]],
     "passHurt0": hurt // 10 ** 8, "passHurt1": hurt % 10 ** 8}
    for boss, (unit, hurt) in enumerate(zip(GUARDS, (10 ** 6, 3 * 10 ** 6, 10 ** 7, 3 * 10 ** 7, 10 ** 8, 3 * 10 ** 8, 10 ** 9,
                                                     3 * 10 ** 9, 10 ** 10, 3 * 10 ** 10)), 1)])
# Damage earns a chest in the same steps as at the world boss.
write_rows("config/legion/qn_legionBossHurtAwardCsv", [
    {**step, "pid": chest} for chest, step in enumerate(read_rows("config/worldBoss/qn_worldBossHurtAwardCsv"), 101)])
write_rows("config/legion/qn_legionDonateTargetCsv", [
    {"target": target, "awardList": awards} for target, awards in (
        (1000, [money(DIAMOND, 50)]), (2500, [money(SOLDIER, 3)]), (4000, [money(GENERAL, 2)]), (5500, [[BOX, 3010002, 10]]))])
