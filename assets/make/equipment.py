"""The equipment: twelve stages for heroes, and the lord's four pieces with six stages each."""

from common import NEED_LEVEL, STAGES, equip, ids, levels_of_stage, lord_equip, read, rounded, write
from forging import hero_materials, lord_materials, variants

# Attributes of a piece by slot and variant, for each hero level of its stage (levels_of_stage). When the hero advances,
# the bonus of the complete suit replaces the six pieces, so the attributes of all stages add up.
GIFTS = {
    "11": {"power_physical": 4.0, "crit_physical": 1.5},
    "12": {"power_magical": 4.0, "power_physical": 2.0},
    "13": {"power_physical": 4.0, "chuantou_physical": 8},
    "14": {"power_physical": 4.0, "crit_physical": 3},
    "21": {"hp": 20, "armor_physical": 0.4, "armor_magical": 0.4},
    "22": {"hp": 17, "armor_physical": 0.2, "armor_magical": 0.6},
    "31": {"hp": 32, "armor_physical": 1.0, "armor_magical": 0.4},
    "32": {"hp": 24, "armor_physical": 0.6, "armor_magical": 0.8},
    "33": {"hp": 26, "armor_physical": 0.8, "armor_magical": 0.4, "dodge": 3},
    "41": {"hp": 18, "dodge": 7},
    "51": {"power_physical": 1.0, "crit_physical": 5},
    "52": {"power_magical": 1.0, "crit_magical": 5},
    "61": {"resistance_physical": 12, "resistance_magical": 12, "hp_stageRecovery": 12},
}
# Rarity by stage: 1 white, 2 green, 3 blue, 4 purple, 5 orange
RARE = [None, 1, 2, 2, 3, 3, 3, 4, 4, 4, 4, 4, 5]


# Attributes that are divided by the hero's level and shown as percentages.
PERCENTAGES = {"dodge"} | {f"{attribute}_{school}" for attribute in ("crit", "resistance", "chuantou")
                           for school in ("physical", "magical")}


def gifts(shares, stage):
    """The attributes of a piece, which grow with the levels of its stage. Percentages are sized for the levels before
    it, from the second stage on, so that they start low, fall little between two stages, and rise with each stage."""
    levels, levels_before = levels_of_stage(stage), levels_of_stage(stage - 1) if stage > 2 else 0
    values = {gift: round(share * (levels_before if gift in PERCENTAGES else levels)) for gift, share in shares.items()}
    return {gift: value for gift, value in values.items() if value}


def all_parts(stage, slot, variant):
    """All parts of a forged piece, including the parts of its parts; empty if enemies drop the piece."""
    parts = [part for _, part, _ in hero_materials(stage, slot, variant)]
    earlier = all_parts(stage - 1, slot, variant) if parts else []
    return parts + [part for part in earlier if part not in parts]


def pieces(sources):
    """sources: ids of the battles that drop an item, by item id"""
    texts = read("equipment.json")
    for stage in STAGES:
        for slot, variant in variants():
            kind = f"{slot}{variant}"
            name, desc = texts["pieces"][kind]
            number, parts = equip(stage, slot, variant), all_parts(stage, slot, variant)
            yield {
                "typeId": number, "name": texts["grades"][stage - 1] + name, "desc": desc,
                "price": rounded(12 * (NEED_LEVEL[stage] + 5) ** 1.4), "rare": RARE[stage],
                "requireLevel": NEED_LEVEL[stage], "canFumo": int(stage > 3), "compoundFomularID": number if parts else 0,
                "relatedItem": ids(parts) or None,
                "produceFrom": ids(sources.get(number, ())) or None,
                "produceDesc": "由前一品装备与材料锻造而成" if parts else "征战途中缴获",
                **gifts(GIFTS[kind], stage),
            }


def lord_pieces():
    texts = read("equipment.json")
    gifts = {
        1: {"power_physical": 2, "power_magical": 2}, 2: {"hp": 18, "armor_physical": 1},
        3: {"hp": 12, "armor_magical": 1}, 4: {"crit_physical": 1, "crit_magical": 1, "hp_stageRecovery": 3},
    }
    for position in range(1, 5):
        name, desc = texts["lordPieces"][str(position)]
        for stage in range(1, 7):
            number = lord_equip(position, stage)
            last = stage == 6
            parts = [part for _, part, _ in lord_materials(position, stage)]
            yield {
                "typeId": number, "name": f'{texts["lordGrades"][stage - 1]}·{name}', "desc": desc, "price": 0,
                "nextEquipTypeId": 0 if last else number + 1, "levelToNextStage": 90 if last else stage * 15,
                "compoundFomularID": number if parts else 0, "relatedItem": ids(parts) or None,
                **{gift: share * (stage + 1) // 2 for gift, share in gifts[position].items()},
                "init_Mana": int(position == 4 and stage == 6), "mana_recover_changeStage": 0.01 * (position == 4),
            }


def make():
    from battles import sources
    write("fighterEquipConfig", "typeId", pieces(sources()))
    write("lordEquipConfig", "typeId", lord_pieces())
