"""Shared by all modules: reading the JSON lists, writing tables, the ids and the growth curves."""

import json
from functools import cache
from pathlib import Path

HERE = Path(__file__).resolve().parent
CONFIGS = HERE.parent / "Configs"

PROFESSIONS = range(1, 7)
WARRIOR, KNIGHT, PRIEST, MAGIC, HUNTER, ROGUE = PROFESSIONS
STAGES = range(1, 13)
MAX_LEVEL = 99

GOLD, DIAMOND, SURVIVE_COIN, ARENA_COIN = 1000, 1001, 1002, 1003
GENERAL_STONE, SWEEP_TICKET, REVIVAL, GUARD_PASS, IRON, LOTTERY_TICKET = 300, 311, 312, 313, 322, 400
FORMATION_SCROLL, GANG_COIN = 320, 2001
SMALL_PILL, MIDDLE_PILL, BIG_PILL = 331, 332, 333


# --- files -----------------------------------------------------------------------------------------------------------

def read(name):
    """Reads a JSON list of this folder."""
    return json.loads((HERE / name).read_text("utf-8"))


@cache
def chapters():
    """The entries of chapters.json by chapter number."""
    return {int(number): plan for number, plan in read("chapters.json").items()}


def read_all(folder):
    """Merges all JSON lists of a folder, in the order of the file names. A duplicate key is an error."""
    joined = {}
    for path in sorted((HERE / folder).glob("*.json")):
        for key, value in read(path).items():
            if key in joined:
                raise ValueError(f"{folder}: {key} stands in two files")
            joined[key] = value
    return joined


generated = {}  # the new text of each table by name; make.py writes the files once all tables are complete


def table_text(name):
    """The text of a table's file in assets/Configs; empty if there is none."""
    path = CONFIGS / f"{name}.json"
    return path.read_text("utf-8") if path.exists() else ""


def read_table(name):
    """The rows of a table, as generated in this run or as stored in assets/Configs; empty if there is none."""
    rows = json.loads(generated.get(name) or table_text(name) or "[]")
    return list(rows.values()) if isinstance(rows, dict) else rows


def write(name, key, rows):
    """Generates a table with one row per line, by its key column. Cells with None are omitted."""
    lines, seen = [], set()
    for row in rows:
        if row[key] in seen:
            raise ValueError(f"{name}: two rows are called {row[key]}")
        seen.add(row[key])
        cells = {cell: value for cell, value in row.items() if value is not None}
        lines.append(f'"{row[key]}": ' + json.dumps(cells, ensure_ascii=False))
    generated[name] = "{\n" + ",\n".join(lines) + "\n}\n"


# --- lists in a cell -------------------------------------------------------------------------------------------------

def ids(numbers):
    """Formats a list of ids: 1,2,3"""
    return ",".join(str(number) for number in numbers)


def pairs(counts):
    """Formats a dictionary or a list of pairs: id,count;id,count"""
    return ";".join(f"{key},{count}" for key, count in (counts.items() if isinstance(counts, dict) else counts))


def nested(value):
    """Formats a value as JSON inside a text cell."""
    return json.dumps(value, ensure_ascii=False)


# --- ids -------------------------------------------------------------------------------------------------------------

def stone(hero):
    return 4000 + hero


def beast(kind, stage):
    return kind * 10 + stage


def equip(stage, slot, variant):
    return 5000 + stage * 100 + slot * 10 + variant


# The equipment variant of each profession in each of the six slots.
WORN = {WARRIOR: "111111", KNIGHT: "111111", PRIEST: "222121", MAGIC: "222121", HUNTER: "313111", ROGUE: "413111"}


def suit(profession, stage):
    return profession * 100 + stage


def first_enemy_suit(profession):
    """The suit of enemies at stage 1. It is weak, since even enemies of level 1 have the bonus of a complete suit."""
    return suit(profession, 0)


def suit_pieces(profession, stage):
    return [equip(stage, slot + 1, int(variant)) for slot, variant in enumerate(WORN[profession])]


def tier(stage):
    """The tier of the materials for a stage of equipment. A tier has three stages."""
    return (stage + 2) // 3


def material(tier_of_stage, kind):
    """kind: 1 iron, 2 leather, 3 jade, 4 plan"""
    return 410 + tier_of_stage * 10 + kind


def lord_equip(position, stage):
    return 7000 + position * 10 + stage


def battle_group(chapter):
    """The thousands of a chapter's battle ids. 6 to 10 are reserved for the other modes and the first battle."""
    return chapter if chapter < 6 else chapter + 5


def common_battle(chapter, number):
    return battle_group(chapter) * 1000 + number


def elite_battle(chapter, number):
    return battle_group(chapter) * 1000 + 100 + number


def weapon_battle(entry, difficulty):
    return 6000 + entry * 10 + difficulty


def boss_battle(entry, difficulty):
    return 7000 + entry * 10 + difficulty


def guard_battle(difficulty):
    return 8000 + difficulty


FIRST_BATTLE = 10001


def battle_stage(battle, index):
    """The id of a battle's stage. index: from 1"""
    if battle == FIRST_BATTLE:
        return 10010 + index
    group, rest = divmod(battle, 1000)
    if 6 <= group <= 8:
        entry, difficulty = divmod(rest, 10)
        return group * 1000 + entry * 100 + difficulty * 10 + index
    return group * 1000 + (500 + (rest - 100) * 10 if rest > 100 else rest * 10) + index


def troop(army, profession):
    return 200 + (army - 1) * 10 + profession


def monster(fighter, level, star):
    return fighter * 1000 + level * 10 + star


# --- curves ----------------------------------------------------------------------------------------------------------

# The hero level that the equipment of each stage requires. A hero uses it until about the level of the next stage.
NEED_LEVEL = [None, 1, 5, 10, 15, 20, 26, 32, 38, 44, 50, 56, 62]


def levels_of_stage(stage):
    """The number of hero levels for which equipment of a stage is used. Its attributes are proportional to it."""
    return (NEED_LEVEL[stage + 1] if stage < 12 else 70) - NEED_LEVEL[stage]


def lord_exp(level):
    """The lord's experience for winning a normal battle of this level. Other rewards are multiples of it."""
    return 10 + 4 * level


def rounded(number):
    """Rounds to two significant digits, for prices and rewards."""
    step = 10 ** max(0, len(str(int(number))) - 2)
    return int(number / step + 0.5) * step
