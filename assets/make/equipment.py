"""The twelve stages of hero equipment and the lord's own four pieces."""

from common import NEED_LEVEL, STAGES, equip, gain, ids, lord_equip, nice, read, write
from forging import hero_materials, lord_materials, variants

# What a piece gives for each level that its stage has to last for. A rise to the next stage swallows the six pieces and
# leaves the suit's bonus in their place, so every stage adds to those before it.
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
# White, green, blue, purple, orange
RARE = [None, 1, 2, 2, 3, 3, 3, 4, 4, 4, 4, 4, 5]


def related(stage, slot, variant):
    """All that a forged piece is made of, down to what drops; nothing for one that drops itself."""
    parts = [part for _, part, _ in hero_materials(stage, slot, variant)]
    earlier = related(stage - 1, slot, variant) if parts else []
    return parts + [part for part in earlier if part not in parts]


def pieces(sources):
    """sources: item id to the battles that drop it"""
    texts = read("equipment.json")
    for stage in STAGES:
        for slot, variant in variants():
            kind = f"{slot}{variant}"
            name, desc = texts["pieces"][kind]
            number, parts = equip(stage, slot, variant), related(stage, slot, variant)
            yield {
                "typeId": number, "name": texts["grades"][stage - 1] + name, "desc": desc,
                "price": nice(12 * (NEED_LEVEL[stage] + 5) ** 1.4), "rare": RARE[stage],
                "requireLevel": NEED_LEVEL[stage], "canFumo": int(stage > 3), "compoundFomularID": number if parts else 0,
                "relatedItem": ids(parts) or None,
                "produceFrom": ids(sources.get(number, ())) or None,
                "produceDesc": "由前一品装备与材料锻造而成" if parts else "征战途中缴获",
                **{gift: round(share * gain(stage)) for gift, share in GIFTS[kind].items()},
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
