"""The formation: ten levels and eight slots for heroes, named after classical Chinese battle formations."""

from common import FORMATION_SCROLL, pairs, rounded, write

# Name and the character on the icon.
LEVELS = [("一字长蛇阵", "蛇"), ("二龙出水阵", "龙"), ("天地三才阵", "才"), ("四门斗底阵", "门"), ("五虎群羊阵", "虎"),
          ("六丁六甲阵", "甲"), ("七星北斗阵", "星"), ("八门金锁阵", "锁"), ("九字连环阵", "环"), ("十面埋伏阵", "伏")]
# Name, the attribute that the slot increases (FighterAttrEnum), the formation level that unlocks it.
SLOTS = [("天覆", 1, 1), ("地载", 3, 1), ("风扬", 12, 2), ("云垂", 8, 3),
         ("龙飞", 7, 4), ("虎翼", 2, 5), ("鸟翔", 4, 7), ("蛇蟠", 9, 9)]


def levels():
    for level, (name, icon) in enumerate(LEVELS, 1):
        growth = (level - 1) ** 1.5
        yield {"lv": level, "name": name, "icon": icon,
               "slotCnt": sum(opens <= level for _, _, opens in SLOTS),
               "expToNextLv": rounded(100 * level ** 1.5), "lvUpCost": pairs({FORMATION_SCROLL: level}),
               "isLast": int(level == len(LEVELS)),
               "hp": rounded(60 * growth), "hp_stageRecovery": 10 * (level - 1),
               "power_physical": rounded(5 * growth), "power_magical": rounded(5 * growth),
               "armor_physical": rounded(2 * growth), "armor_magical": rounded(2 * growth),
               # Only higher levels increase these attributes.
               "crit_physical": 4 * max(0, level - 4), "crit_magical": 4 * max(0, level - 4),
               "resistance_physical": 3 * max(0, level - 6), "resistance_magical": 3 * max(0, level - 6),
               "dodge": 3 * max(0, level - 7)}


def slots():
    for index, (name, attribute, opens) in enumerate(SLOTS, 1):
        yield {"Index": index, "Name": name, "AddAttrType": attribute, "RequireLv": opens}


def make():
    write("ZhenFaConfig", "lv", levels())
    write("ZhenFaSlotConfig", "Index", slots())
