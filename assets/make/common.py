"""What all makers of tables share: reading the hand-written lists, writing a table, the ids and the growth curves."""

import json
import sys
from functools import cache
from pathlib import Path

HERE = Path(__file__).resolve().parent
CONFIGS = HERE.parent / "Configs"
ONLY_CHECKS = "--check" in sys.argv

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
    """A hand-written list beside the scripts."""
    return json.loads((HERE / name).read_text("utf-8"))


@cache
def chapters():
    """The chapters by their numbers."""
    return {int(number): plan for number, plan in read("chapters.json").items()}


def read_all(folder):
    """All hand-written lists of a folder as one, in the order of the file names."""
    joined = {}
    for path in sorted((HERE / folder).glob("*.json")):
        for key, value in read(path).items():
            if key in joined:
                raise ValueError(f"{folder}: {key} stands in two files")
            joined[key] = value
    return joined


def read_table(name):
    """The rows of a finished table, also one that no script makes."""
    path = CONFIGS / f"{name}.json"
    rows = json.loads(path.read_text("utf-8")) if path.exists() else []
    return list(rows.values()) if isinstance(rows, dict) else rows


outdated = []  # tables whose committed rows differ from the lists; filled by write() with --check


def write(name, key, rows):
    """Writes a table: one line a row, named by its id. Cells without a value are left out."""
    lines, seen = [], set()
    for row in rows:
        if row[key] in seen:
            raise ValueError(f"{name}: two rows are called {row[key]}")
        seen.add(row[key])
        cells = {cell: value for cell, value in row.items() if value is not None}
        lines.append(f'"{row[key]}": ' + json.dumps(cells, ensure_ascii=False))
    path, text = CONFIGS / f"{name}.json", "{\n" + ",\n".join(lines) + "\n}\n"
    if not ONLY_CHECKS:
        path.write_text(text, "utf-8")
    elif not path.exists() or path.read_text("utf-8") != text:
        outdated.append(name)


# --- packed cells ----------------------------------------------------------------------------------------------------

def ids(numbers):
    """1,2,3"""
    return ",".join(str(number) for number in numbers)


def pairs(counts):
    """id,count;id,count from a dictionary or a list of pairs"""
    return ";".join(f"{key},{count}" for key, count in (counts.items() if isinstance(counts, dict) else counts))


def nested(value):
    """A cell whose text is itself a JSON document."""
    return json.dumps(value, ensure_ascii=False)


# --- ids -------------------------------------------------------------------------------------------------------------

def stone(hero):
    return 4000 + hero


def beast(kind, stage):
    return kind * 10 + stage


def equip(stage, slot, variant):
    return 5000 + stage * 100 + slot * 10 + variant


# The variant of each of the six slots that a profession wears.
WORN = {WARRIOR: "111111", KNIGHT: "111111", PRIEST: "222121", MAGIC: "222121", HUNTER: "313111", ROGUE: "413111"}


def suit(profession, stage):
    return profession * 100 + stage


def first_enemy_suit(profession):
    """Enemies wear a finished suit from their first level on, so it is a light one."""
    return suit(profession, 0)


def suit_pieces(profession, stage):
    return [equip(stage, slot + 1, int(variant)) for slot, variant in enumerate(WORN[profession])]


def tier(stage):
    """Three stages of equipment share one kind of material."""
    return (stage + 2) // 3


def material(tier_of_stage, kind):
    """Kinds: 1 iron, 2 leather, 3 jade, 4 plan."""
    return 410 + tier_of_stage * 10 + kind


def lord_equip(position, stage):
    return 7000 + position * 10 + stage


def battle_group(chapter):
    """The thousands of a chapter's battle ids. 6 to 10 belong to the other modes and to the first battle."""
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
    """The id of a battle's stage, counted from 1."""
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

# The hero level that each stage's equipment asks for; a hero fights with a stage's suit until about the next number.
NEED_LEVEL = [None, 1, 5, 10, 15, 20, 26, 32, 38, 44, 50, 56, 62]


def gain(stage):
    """How many levels a stage of equipment has to last for, the measure of everything it gives."""
    return (NEED_LEVEL[stage + 1] if stage < 12 else 70) - NEED_LEVEL[stage]


def lord_exp(level):
    """What the lord learns from a battle, or a task, of a level."""
    return 10 + 4 * level


def nice(number):
    """The number with two leading digits, as prices and rewards are told."""
    step = 10 ** max(0, len(str(int(number))) - 2)
    return int(number / step + 0.5) * step
