"""Battle modes: waves of the guard battles, rewards of the arena and the league, mines."""

from common import (ARENA_COIN, BIG_PILL, DIAMOND, FORMATION_SCROLL, GENERAL_STONE, GOLD, IRON, MIDDLE_PILL, SMALL_PILL,
                    SWEEP_TICKET, guard_battle, ids, material, monster, pairs, read, rounded, troop, write)

# By difficulty. "lastLevel" is the level of the enemies in the last wave. If it is the same in two battles, the later
# one is still harder, since it has better troops and more waves.
GUARDS = read("special_battles.json")["guard"]
# The professions of the enemies in a wave.
PARTIES = [(1, 2, 5), (1, 6, 4), (2, 2, 5, 3), (1, 6, 5, 4)]


def guard_battles():
    for difficulty, told in enumerate(GUARDS, 1):
        yield {"typeId": difficulty, "battleConfigId": guard_battle(difficulty), "diffculty": difficulty,
               "desc": told["story"], "awardList": ids([FORMATION_SCROLL, told["pill"][0]] + [
                   material(min(4, difficulty), kind) for kind in (1, 2, 4)])}


def wave_ids(difficulty):
    return [difficulty * 100 + wave for wave in range(1, difficulty + 4)]


def guard_modes():
    for difficulty in range(1, len(GUARDS) + 1):
        yield {"modeID": difficulty, "waveIDSequence": ids(wave_ids(difficulty))}


def guard_waves():
    for difficulty, told in enumerate(GUARDS, 1):
        level, waves = told["lastLevel"], wave_ids(difficulty)
        star = min(5, 1 + difficulty // 2)
        for index, wave in enumerate(waves, 1):
            last = wave == waves[-1]
            troops = [troop(told["army"], profession) for profession in PARTIES[index % len(PARTIES)]]
            yield {"waveID": wave,
                   # The last wave, with the leader, starts when all enemies are dead, the others when one is left or
                   # after 30 seconds.
                   "enemyLeftCondition": 0 if last else 1, "timeFromLastWaveCondition": 0 if last else 30,
                   "enmeyInitPosition": int(index % 3 == 0),
                   "enemyLordID": monster(told["leader"], level, star) if last else 0,
                   "enemyIDList": ids(monster(number, level - len(waves) + index, star) for number in troops)}


def arena_awards():
    # The last rank of each reward bracket; 0: the bracket has no limit.
    worst = [*range(1, 11), 20, 50, 100, 200, 300, 500, 750, 1000, 2000, 3000, 4000, 5000, 0]
    best = 1
    for place, low in enumerate(worst):
        share = 0.87 ** place
        yield {"high": best, "low": low, "rewardItem": pairs(
            {DIAMOND: rounded(400 * share), ARENA_COIN: rounded(1000 * share), GOLD: rounded(200000 * share)})}
        best = low + 1


def league_stages():
    # Offices of the Han army, lowest first.
    offices = ["伍长", "什长", "屯长", "曲长", "军司马", "校尉", "中郎将", "偏将军", "征东将军", "车骑将军", "骠骑将军", "大将军"]
    for stage, name in enumerate(offices, 1):
        yield {"Stage": stage, "Name": name, "StarToNextStage": min(10, 3 + stage),
               "EveryDayAward": pairs({GOLD: 5000 * stage, DIAMOND: 5 + 5 * stage}),
               "EveryMonthAward": pairs({DIAMOND: 50 * stage, FORMATION_SCROLL: 5 * stage, GENERAL_STONE: stage})}


def league_ranks():
    last = 2 ** 31 - 1
    best = 1
    for place, worst in enumerate([1, 3, 10, 30, 100, 300, 1000, last]):
        share = 0.7 ** place
        title = f"第{best}名" if best == worst else f"第{best}-{worst}名" if worst != last else f"第{best}名以后"
        yield {"high": worst, "low": best, "title": title, "rewardItem": pairs(
            {DIAMOND: rounded(300 * share), IRON: rounded(100 * share), GOLD: rounded(100000 * share)})}
        best = worst + 1


def league_scores():
    for step, (score, gold) in enumerate([(12, 4000), (24, 10000), (36, 18000), (54, 28000), (72, 40000)], 1):
        yield {"RequireScore": score, "Awards": pairs({GOLD: gold, DIAMOND: 5 * step, SWEEP_TICKET: 2 * step})}


def mines():
    # Item and hourly yield: three sizes of mines each for gold, experience pills and diamonds.
    per_hour = [(GOLD, 2000), (GOLD, 4000), (GOLD, 8000), (SMALL_PILL, 4), (MIDDLE_PILL, 2), (BIG_PILL, 1),
                (DIAMOND, 2), (DIAMOND, 4), (DIAMOND, 8)]
    for kind, (item, count) in enumerate(per_hour, 1):
        yield {"typeID": kind, "miningType": kind, "itemType": item, "GDP": count}


def make():
    write("guardBattleConfig", "typeId", guard_battles())
    write("battleMode2_Config", "modeID", guard_modes())
    write("battleMode2_waveConfig", "waveID", guard_waves())
    write("offpvpRewardDaily", "high", arena_awards())
    write("QunXiongStageConfig", "Stage", league_stages())
    write("QunXiongRankReward", "high", league_ranks())
    write("QunXiongScoreDailyReward", "RequireScore", league_scores())
    write("minefieldConfig", "typeID", mines())
