"""The goals of the activities and their rewards. The goal ids of an activity start at activity * 100 + 1.

The activities' titles and texts are in ActivityViewConfig.json; the server counts the progress."""

from common import (DIAMOND, FORMATION_SCROLL, GENERAL_STONE, GOLD, IRON, LOTTERY_TICKET, MIDDLE_PILL, REVIVAL,
                    SMALL_PILL, SWEEP_TICKET, ids, pairs, stone, write)
from economy import DIAMOND_CHEST, FOOD, FUND_LEVEL, GOLD_CHEST, WOODEN_CHEST

FUND, SEVEN_DAYS, FAMOUS_HEROES, LOYALTY, RISE = 1, 2, 3, 4, 5
CHARGE_TOTAL, CHARGE_TODAY, DRILL, CHARGE_DAYS, DUEL, SPEND_TODAY, SPEND_TOTAL = 6, 7, 8, 9, 11, 15, 16

# The goals of each activity in order: required value, description, rewards.
GOALS = {
    FUND: [(level, f"主公等级达到{level}级", {DIAMOND: 100 + 10 * level}) for level in range(10, 65, 5)],
    SEVEN_DAYS: [
        (5, "第一日：通关5场战役", {GOLD: 20000, SMALL_PILL: 10}),
        (3, "第二日：升级3次武将技能", {GOLD: 20000, MIDDLE_PILL: 5}),
        (1, "第三日：招募1次武将", {DIAMOND: 50, FORMATION_SCROLL: 5}),
        (10, "第四日：通关10场战役", {GOLD: 40000, SWEEP_TICKET: 10}),
        (3, "第五日：在「神兵」获胜3次", {IRON: 30, MIDDLE_PILL: 8}),
        (3, "第六日：挑战3次竞技场", {DIAMOND: 80, REVIVAL: 1}),
        (15, "第七日：通关15场战役", {LOTTERY_TICKET: 1, stone(126): 10}),
    ],
    FAMOUS_HEROES: [(count, f"拥有{count}名武将", {stone(124): stones, GOLD: 5000 * count})
                    for count, stones in [(4, 5), (6, 5), (8, 10), (12, 10), (16, 20), (20, 30)]],
    LOYALTY: [(day, f"累计登录{day}天", {DIAMOND: 10 * day, MIDDLE_PILL: 2 * day}) for day in range(1, 8)],
    RISE: [(level, f"主公等级达到{level}级", {GOLD: 2000 * level, FORMATION_SCROLL: level // 2})
           for level in (8, 12, 16, 20, 25, 30, 35, 40)],
    CHARGE_TOTAL: [(yuan, f"累计充值{yuan}元", {GENERAL_STONE: 2 + yuan // 20, GOLD: 1000 * yuan})
                   for yuan in (30, 98, 198, 328, 648, 1000, 2000)],
    CHARGE_TODAY: [(1, "今日充值任意金额", {SWEEP_TICKET: 10, MIDDLE_PILL: 10, FOOD: 1})],
    DRILL: [(count, f"今日通关{count}场战役", {GOLD: 2000 * count, chest: 1})
            for count, chest in ((3, WOODEN_CHEST), (6, WOODEN_CHEST), (10, GOLD_CHEST), (15, DIAMOND_CHEST))],
    CHARGE_DAYS: [(day, f"活动期间累计{day}天有充值", {DIAMOND: 30 * day, IRON: 20 * day}) for day in range(1, 6)],
    DUEL: [(1, "今日在竞技场获胜1次", {DIAMOND: 10, GOLD: 10000})],
    SPEND_TODAY: [(diamonds, f"今日消费{diamonds}钻石", {GOLD: 100 * diamonds, FORMATION_SCROLL: diamonds // 20})
                  for diamonds in (100, 300, 800)],
    SPEND_TOTAL: [(diamonds, f"累计消费{diamonds}钻石", {GENERAL_STONE: diamonds // 100, IRON: diamonds // 20})
                  for diamonds in (500, 1500, 3000, 6000, 12000)],
}


def goal_ids(activity):
    return [activity * 100 + index for index in range(1, len(GOALS[activity]) + 1)]


def goals():
    for activity, steps in GOALS.items():
        for id, (value, desc, rewards) in zip(goal_ids(activity), steps):
            yield {"Id": id, "RequireValue": value, "RewardItemList": pairs(rewards), "Desc": desc}


def chains(cell, activities):
    return [{"Id": activity, cell: ids(goal_ids(activity))} for activity in activities]


def make():
    write("ActivityTaskConfig", "Id", goals())
    write("ActivityFoundation", "Id", [{
        "Id": FUND, "RequireVipLv": FUND_LEVEL, "CostItemInfo": pairs({DIAMOND: 1000}), "BackTargetList": ids(goal_ids(FUND)),
        "Desc": f"一次投入1000钻石，随主公升级分{len(GOALS[FUND])}次返还，"
                f"共{sum(rewards[DIAMOND] for _, _, rewards in GOALS[FUND])}钻石！"}])
    write("ActivityDailyChangeTarget", "Id", chains("DaiylTargetQueue", [SEVEN_DAYS]))
    write("ActivityDailyContinueTarget", "Id", chains("DailyTargetList", [LOYALTY, CHARGE_DAYS]))
    write("ActivityChainTarget", "Id", chains("TaskQueue", [FAMOUS_HEROES, RISE, CHARGE_TOTAL, SPEND_TOTAL]))
    write("ActivityDailyResetTarget", "Id", [{"Id": activity, "DailyTaskId": goal_ids(activity)[0]}
                                             for activity in (CHARGE_TODAY, DUEL)])
    write("ActivityDailyResetChain", "Id", chains("TaskQueue", [DRILL, SPEND_TODAY]))
