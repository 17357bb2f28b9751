"""The suits of equipment, and the formulas for forging it. A formula has the id of its product."""

from common import (IRON, PROFESSIONS, STAGES, WORN, equip, first_enemy_suit, lord_equip, material, read_table, suit,
                    suit_pieces, tier, write)

HERO_EQUIP, ITEM, LORD_EQUIP = 1, 2, 3
IRON_ORE, LEATHER, JADE, PLAN = 1, 2, 3, 4
# The material for each of the six slots.
MADE_OF = [IRON_ORE, LEATHER, LEATHER, LEATHER, JADE, JADE]
ATTRIBUTES = ["hp", "hp_stageRecovery", "suck_blood", "dodge", "cd_reduce"] + [
    f"{kind}_{school}" for school in ("physical", "magical")
    for kind in ("power", "armor", "crit", "resistance", "chuantou")]


def formula(product, materials):
    row = {"typeID": product, "needTypeCount": len(materials)}
    for index, (kind, id, count) in enumerate(materials, 1):
        row |= {f"mat{index}Type": kind, f"mat{index}ID": id, f"mat{index}Count": count}
    return row


def variants():
    """All pairs of slot and variant that are used by a profession."""
    return sorted({(slot, int(worn)) for outfit in WORN.values() for slot, worn in enumerate(outfit, 1)})


def hero_materials(stage, slot, variant):
    """The materials of a piece; empty for the first stage of a tier, which isn't forged but dropped by enemies."""
    step = (stage - 1) % 3
    if step == 0:
        return []
    materials = [(HERO_EQUIP, equip(stage - 1, slot, variant), 1),
                 (ITEM, material(tier(stage), MADE_OF[slot - 1]), 2 * step)]
    return materials + [(ITEM, material(tier(stage), PLAN), 1)] if step == 2 else materials


def lord_materials(position, stage):
    if stage == 1:
        return []
    return [(LORD_EQUIP, lord_equip(position, stage - 1), 1), (ITEM, IRON, 5 * (stage - 1)),
            (ITEM, material(min(4, stage - 1), PLAN), 2 * (stage - 1))]


def hero_formulas():
    for stage in STAGES:
        for slot, variant in variants():
            if materials := hero_materials(stage, slot, variant):
                yield formula(equip(stage, slot, variant), materials)


def lord_formulas():
    for position in range(1, 5):
        for stage in range(2, 7):
            yield formula(lord_equip(position, stage), lord_materials(position, stage))


def suits():
    """The bonus of a complete suit, which replaces its six pieces: the sum of their attributes and 10 % more."""
    pieces = {row["typeId"]: row for row in read_table("fighterEquipConfig")}
    for profession in PROFESSIONS:
        for stage in STAGES:
            worn = suit_pieces(profession, stage)
            row = {"typeId": suit(profession, stage)} | {f"equip{slot}Id": id for slot, id in enumerate(worn, 1)}
            for attribute in ATTRIBUTES:
                total = sum(int(pieces.get(id, {}).get(attribute, 0)) for id in worn)
                if total:
                    row[attribute] = total * 11 // 10
            yield row
        yield {"typeId": first_enemy_suit(profession), **{f"equip{slot}Id": id for slot, id in
                                                          enumerate(suit_pieces(profession, 1), 1)},
               "hp": 150, "power_physical": 12, "power_magical": 12, "armor_physical": 3, "armor_magical": 3}


def make():
    write("compoundFomularConfig", "typeID", [*hero_formulas(), *lord_formulas()])
    write("suitConfig", "typeId", suits())
