"""The main tasks: a chain for each kind. Its ids start at kind * 100 + 1, and a completed task unlocks the next id."""

from common import (BIG_PILL, GENERAL_STONE, LOTTERY_TICKET, MIDDLE_PILL, NEED_LEVEL, SMALL_PILL, SWEEP_TICKET,
                    chapters, common_battle, elite_battle, equip, lord_exp, material, pairs, rounded, stone, tier,
                    write)
from economy import DIAMOND_CHEST, GOLD_CHEST, WOODEN_CHEST

ONE_HERO_STAGE, FOUR_HEROES_STAGE, BEAST_LEVEL, HEROES, COMMON_BATTLE, ELITE_BATTLE, LORD_LEVEL = range(1, 8)
CHESTS = [WOODEN_CHEST, GOLD_CHEST, DIAMOND_CHEST]
STAGE_NAMES = [None, "白色", "绿色", "绿色+1", "蓝色", "蓝色+1", "蓝色+2", "紫色", "紫色+1", "紫色+2", "紫色+3", "紫色+4", "橙色"]

# Rewards of the first three battle tasks: the first hero's weapon, then the rest of his suit. The tutorial needs them.
FIRST_GIFTS = {1: {equip(1, 1, 1): 1, SMALL_PILL: 10}, 2: {equip(1, 2, 1): 1, equip(1, 3, 1): 1},
               3: {equip(1, 4, 1): 1, equip(1, 5, 1): 1, equip(1, 6, 1): 1}}


def pill(level):
    return SMALL_PILL if level < 15 else MIDDLE_PILL if level < 35 else BIG_PILL


def chain(kind, icon, steps):
    """The rows of a chain. steps: required value or battle, name, description, level, additional rewards.

    The level is the lord level at which players usually complete the task. The other rewards increase with it."""
    for index, (goal, name, desc, level, items) in enumerate(steps, 1):
        yield {"taskId": kind * 100 + index, "taskTypeId": kind, "condition": goal, "name": name, "icon": icon,
               "desc": desc, "gold": rounded(600 * level ** 1.2 + 1000), "diamond": 10 + level // 10 * 5,
               "tiliValue": 10 if kind in (COMMON_BATTLE, ELITE_BATTLE) else 0, "lordExp": round(0.4 * lord_exp(level)),
               "rewardItem": pairs(items)}


def hero_stages(wanted, who):
    for stage in range(2, 13):
        yield (stage, f"{who}{STAGE_NAMES[stage]}", f"将{wanted}名武将升到{STAGE_NAMES[stage]}品阶",
               NEED_LEVEL[stage] + wanted, {material(tier(stage), 4): wanted})


def beast_levels():
    """Rewards food, in turn for each beast that the lord has by then: one at first, another one every ten levels."""
    for step, level in enumerate(range(5, 65, 5)):
        food = 301 + step % min(4, 1 + level // 10)
        yield level, f"驯兽有成·{level}级", f"将任意一只神兽培养到{level}级", level + 2, {food: 5}


def heroes():
    for count, level in zip([3, 4, 6, 8, 10, 12, 15, 18, 21, 24], [3, 6, 12, 18, 25, 32, 40, 48, 55, 60]):
        yield count, f"招贤纳士·{count}人", f"拥有{count}名武将", level, {GENERAL_STONE: 2 + count // 4}


def battles(kind, numbers, battle_of, gift):
    """Tasks to win some battles of each chapter. numbers: function from a chapter to the numbers of these battles

    In a shorter chapter, the last battle replaces those that it doesn't have."""
    step = 0
    for chapter, plan in chapters().items():
        last = len(plan[kind])
        for number in sorted({min(number, last) for number in numbers(chapter)} - {0}):
            step += 1
            name = plan[kind][number - 1]["name"]
            low, high = plan["levels"]
            level = low + (high - low) * number // last
            yield (battle_of(chapter, number), name, f"通关{plan['map']}「{name}」", level, gift(step, level))


def common_battles():
    return battles("common", lambda chapter: [1, 2, 3, 5, 8, 10] if chapter == 1 else [3, 6, 10], common_battle,
                   lambda step, level: FIRST_GIFTS.get(step, {pill(level): 5, SWEEP_TICKET: 5}))


def elite_battles():
    return battles("elite", lambda _: [2, 5], elite_battle,
                   lambda step, _: {stone(125): 2 + step, CHESTS[min(2, (step - 1) // 4)]: 1})


def lord_levels():
    for level in range(5, 100, 5):
        yield (level, f"威名远播·{level}级", f"主公等级达到{level}级", level,
               {LOTTERY_TICKET: 1} if level % 20 == 0 else {pill(level): 8})


def make():
    write("mainLineTaskConfig", "taskId", [
        *chain(ONE_HERO_STAGE, "阶", hero_stages(1, "独当一面·")),
        *chain(FOUR_HEROES_STAGE, "众", hero_stages(4, "四将齐心·")),
        *chain(BEAST_LEVEL, "兽", beast_levels()),
        *chain(HEROES, "贤", heroes()),
        *chain(COMMON_BATTLE, "战", common_battles()),
        *chain(ELITE_BATTLE, "精", elite_battles()),
        *chain(LORD_LEVEL, "威", lord_levels()),
    ])
