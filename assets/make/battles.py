"""The chapters with their normal and elite battles, and the weapon, boss and guard battles, with stages and enemies."""

from functools import cache

from common import (FIRST_BATTLE, FORMATION_SCROLL, IRON, PROFESSIONS, SWEEP_TICKET, battle_stage, boss_battle,
                    chapters, common_battle, elite_battle, equip, guard_battle, ids, lord_exp, material, monster, pairs,
                    read, rounded, stone, troop, weapon_battle, write)
from fighters import hero_exp_curve
from forging import variants

COMMON, ELITE, WEAPON, BOSS, ARENA, GUARD = range(1, 7)
BATTLE_TIME = {COMMON: 120, ELITE: 150, WEAPON: 120, BOSS: 180, ARENA: 150, GUARD: 400}
NO_TIMER, TIMER, BOSS_BAR, WAVE_BAR = range(4)

# For each of a chapter's ten normal battles: the enemies of its three stages, one digit (profession) per enemy. If the
# battle has a boss, he replaces the first enemy of the last stage.
LINES = [
    ("11", "15", "15"), ("15", "115", "125"), ("16", "125", "1254"), ("24", "125", "214"), ("116", "254", "1254"),
    ("215", "164", "2153"), ("164", "2155", "2143"), ("2153", "1164", "2154"), ("1664", "2153", "2154"),
    ("2154", "21653", "21543"),
]
ELITE_LINES = [("215", "2143", "2153"), ("1164", "2155", "2143"), ("2153", "1664", "21543"), ("2154", "21653", "2143"),
               ("21653", "21543", "21453")]
# Numbers of the battles with an ambush: two assassins attack during the second stage.
AMBUSHES = (4, 8)


def levels(plan, share):
    low, high = plan["levels"]
    return round(low + (high - low) * share)


def stages(battle, army, lines, level, star, boss=None, ambush=False):
    """The stages of a battle with their enemies. The client only reads the dialogues; the server reads everything."""
    for index, line in enumerate(lines, 1):
        enemies = [monster(troop(army, int(profession)), level, star) for profession in line]
        if boss and index == len(lines):
            enemies[0] = monster(boss, level, min(5, star + 1))
        yield {
            "stageID": battle_stage(battle, index), "battleID": battle, "index": index, "enemyIDList": ids(enemies),
            "ambushIDList": ids([monster(troop(army, 6), level, star)] * 2) if ambush and index == 2 else None,
        }


def row(battle, kind, name, desc, level, boss, shown, drops, chapter=0, *, sceneBg, **cells):
    """boss: monster id; shown: ids of the monsters that the battle's info window shows"""
    return {
        "typeID": battle, "battleType": kind, "battleMode": 2 if kind == GUARD else 1, "specialUIType": NO_TIMER,
        "chapterID": chapter, "name": name, "icon": f"hero{boss // 1000}", "desc": desc, "tag": "", "bossID": boss,
        "fighterIDList": ids(shown), "strengthCost": 6, "dropItem": pairs(drops) or None, "canRepeat": 1,
        "dailyRepeatCnt": -1, "lvRequire": max(1, level - 5), "canSaoDang": 1, "saoDangItemCost": f"{SWEEP_TICKET},1",
        "saoDangLvRequire": max(8, level - 3), "sceneBg": sceneBg,
        # Only used by the server: level of the enemies and rewards of a victory.
        "level": level, "gold": rounded(500 + 250 * level), "lordExp": lord_exp(level),
        "heroExp": round(hero_exp_curve(level) / (1 + level / 15)),
        **cells,
    }


def shown(fights):
    """The ids of the enemies in the last stage without duplicates and without the first one, the leader."""
    return list(dict.fromkeys(fights[-1]["enemyIDList"].split(",")[1:]))


def dropping_tier(plan, number):
    """The tier of the equipment that a normal battle drops. The ten battles are divided evenly among the tiers."""
    tiers = plan["equipTiers"]
    return tiers[(number - 1) * len(tiers) // len(LINES)]


def common_drops(plan, number):
    """The drops of a normal battle. The battles of a tier together drop all of its equipment."""
    tier, tiers = dropping_tier(plan, number), len(plan["equipTiers"])
    stage, kinds = tier * 3 - 2, variants()
    count = 1 + tiers
    start = count * ((number - 1) % (len(LINES) // tiers))
    found = [kinds[(start + step) % len(kinds)] for step in range(count)]
    return [(equip(stage, slot, variant), 1) for slot, variant in found] + [
        (material(tier, (number - 1) % 3 + 1), 2), (plan["drop"], 1)]


def chapter_battles(chapter, plan):
    """The battles of a chapter with their stages.

    plan is its entry in chapters.json: "army" is a key of armies.json, "star" the stars of the troops, "firstDialogue"
    and "lastDialogue" the dialogues before the first and the last fight. Normal battles drop the item "drop" and
    equipment of the "equipTiers", from the first tier to the last. A normal battle can have its own "lines" instead of
    those in LINES: the first ones do, so that a new player wins them without casting skills."""
    army, star, place = plan["army"], plan["star"], plan["sceneBg"]
    for number, told in enumerate(plan["common"], 1):
        battle, level, boss = common_battle(chapter, number), levels(plan, (number - 1) / 9), told.get("boss")
        lines = told.get("lines", LINES[number - 1])
        fights = list(stages(battle, army, lines, level, star, boss, number in AMBUSHES))
        if number == 1:
            fights[0]["dialogueSequence"] = ids(plan["firstDialogue"]) or None
        if number == len(plan["common"]):
            fights[-1]["dialogueSequence"] = ids(plan["lastDialogue"]) or None
        leader = int(fights[-1]["enemyIDList"].split(",")[0])
        yield row(battle, COMMON, told["name"], told["desc"], level, leader, shown(fights),
                  common_drops(plan, number), chapter, sceneBg=place, tag="主将" if boss else ""), fights
    for number, told in enumerate(plan["elite"], 1):
        battle, level, boss = elite_battle(chapter, number), levels(plan, number / 5) + 2, told["boss"]
        fights = list(stages(battle, army, ELITE_LINES[number - 1], level, star + 1, boss))
        drops = [(stone(told.get("stone", boss)), 1), (material(dropping_tier(plan, number * 2), 4), 1),
                 (SWEEP_TICKET, 1)]
        yield row(battle, ELITE, told["name"], told["desc"], level, monster(boss, level, min(5, star + 2)),
                  shown(fights), drops, chapter, sceneBg=place, strengthCost=12, dailyRepeatCnt=3,
                  lordExp=2 * lord_exp(level), tag="精英"), fights


# By difficulty: required lord level, level of the troops, level and stars of their leader. Bosses are balanced so that
# a lord wins about two of three fights from the required level until five levels later. The easiest battles
# require the level at which their buildings are unlocked, so that they can be fought at once.
WEAPON_LEVELS = [(7, 7, 8, 2), (18, 19, 20, 3), (28, 32, 33, 3), (40, 47, 49, 4), (52, 58, 65, 5)]
BOSS_LEVELS = [(9, 8, 10, 3), (22, 42, 51, 4), (32, 54, 74, 5), (44, 62, 89, 5), (56, 72, 96, 5)]


def special_battles():
    """The weapon battles (drop materials for forging), boss battles (drop food for beasts) and guard battles."""
    plan = read("special_battles.json")
    for entry, told in enumerate(plan["weapon"], 1):
        for difficulty, grade in enumerate(plan["difficulties"], 1):
            battle, (level, troops, leader, star) = weapon_battle(entry, difficulty), WEAPON_LEVELS[difficulty - 1]
            fights = list(stages(battle, difficulty, ("2154", "21653"), troops, difficulty, told["boss"]))
            boss = monster(told["boss"], leader, star)
            fights[-1]["enemyIDList"] = ids([boss, *fights[-1]["enemyIDList"].split(",")[1:]])
            drops = [(material(min(4, difficulty), told["kind"]), 3), (material(min(4, difficulty), 4), 1),
                     (IRON, 3 * difficulty)]
            yield row(battle, WEAPON, f'{told["name"]}·{grade}', told["desc"], level,
                      boss, shown(fights), drops, strengthCost=10, specialUIType=TIMER, lvRequire=level, saoDangLvRequire=level + 5, sceneBg="WeaponBg"), fights
    for entry, told in enumerate(plan["boss"], 1):
        for difficulty, grade in enumerate(plan["difficulties"], 1):
            battle, (level, troops, leader, star) = boss_battle(entry, difficulty), BOSS_LEVELS[difficulty - 1]
            ahead, troops_ahead = (told.get(key, [0] * 5)[difficulty - 1] for key in ("ahead", "troopsAhead"))
            boss = monster(told["boss"], min(99, leader + ahead), star)
            fights = [{"stageID": battle_stage(battle, 1), "battleID": battle, "index": 1, "enemyLordID": boss,
                       "enemyIDList": ids(monster(troop(difficulty, profession), troops + troops_ahead, difficulty)
                                          for profession in (2, 1, 5, 4))}]
            drops = [(told["feed"], 2 + difficulty), (FORMATION_SCROLL, difficulty)]
            yield row(battle, BOSS, f'{told["name"]}·{grade}', told["desc"], level, boss,
                      fights[0]["enemyIDList"].split(","), drops, strengthCost=10, specialUIType=BOSS_BAR,
                      lvRequire=level, saoDangLvRequire=level + 5, sceneBg="BossBg"), fights
    for difficulty, told in enumerate(plan["guard"], 1):
        level, materials, tier = told["level"], told["materials"], min(4, difficulty)
        enemies = [monster(troop(told["army"], profession), level, min(5, difficulty)) for profession in PROFESSIONS]
        drops = [(FORMATION_SCROLL, told["scrolls"]), told["pill"], (material(tier, 1), materials),
                 (material(tier, 2), materials), (material(tier, 4), told["plans"])]
        yield row(guard_battle(difficulty), GUARD, told["name"], "敌军一波接一波涌来，守住城门，直到最后一波。", level, enemies[0], enemies[1:4],
                  drops, lordExp=0, heroExp=0, strengthCost=0, specialUIType=WAVE_BAR, dailyRepeatCnt=1,
                  lvRequire=level, saoDangLvRequire=level + 5, sceneBg=""), []


def first_battle():
    """The battle at Hulao Pass, which a new role fights with borrowed heroes before the first chapter."""
    fights = list(stages(FIRST_BATTLE, 2, ("2155", "211"), 12, 1, 141))
    # Lü Bu is much stronger than the other enemies, so that he outlives them.
    leader = monster(141, 26, 4)
    fights[1]["enemyIDList"] = ids([leader, *fights[1]["enemyIDList"].split(",")[1:]])
    fights[0]["dialogueSequence"], fights[1]["dialogueSequence"] = ids((1001, 1003)), ids((1004, 1005))
    yield row(FIRST_BATTLE, COMMON, "虎牢关下", "天下英雄齐聚虎牢关，先会一会人中吕布。", 12, leader, shown(fights), [],
              strengthCost=0, canRepeat=0, lvRequire=1, canSaoDang=0, saoDangItemCost=None, saoDangLvRequire=0,
              gold=0, lordExp=0, heroExp=0, sceneBg="BattleBg2"), fights


@cache
def all_battles():
    return [*(found for chapter, plan in chapters().items() for found in chapter_battles(chapter, plan)),
            *special_battles(), *first_battle()]


def sources():
    """The ids of the chapter battles that drop an item, by item id."""
    found = {}
    for battle, _ in all_battles():
        if battle["chapterID"] and battle["dropItem"]:
            for drop in battle["dropItem"].split(";"):
                found.setdefault(int(drop.split(",")[0]), []).append(battle["typeID"])
    return found


def special_entry(entry, told, battles):
    drops = zip(*(battle["dropItem"].split(";") for battle in battles))  # each kind of drop by difficulty
    items = dict.fromkeys(drop.split(",")[0] for kind in drops for drop in kind)
    return {"typeId": entry, "strengthCost": 10, "desc": told["desc"], "icon": f'hero{told["boss"]}',
            "bgTex": f'battleBg{told["boss"]}', "awardList": ids(items),
            **{f"battleConfigId{difficulty}": battle["typeID"] for difficulty, battle in enumerate(battles, 1)}}


def make():
    battles = [battle for battle, _ in all_battles()]
    by_id = {battle["typeID"]: battle for battle in battles}
    write("battleConfig", "typeID", battles)
    write("battleStageConfig", "stageID", [stage for _, fights in all_battles() for stage in fights])
    write("battleGlobalConfig", "battleType",
          [{"battleType": kind, "battleTime": time} for kind, time in BATTLE_TIME.items()])
    for table, kind, battle_of in (("weaponBattleConfig", "weapon", weapon_battle),
                                   ("bossBattleConfig", "boss", boss_battle)):
        write(table, "typeId", [
            special_entry(entry, told, [by_id[battle_of(entry, difficulty)] for difficulty in range(1, 6)])
            for entry, told in enumerate(read("special_battles.json")[kind], 1)])
    from items import name_of
    write("chapterConfig", "chapterID", [{
        "chapterID": chapter, "mapName": plan["map"],
        "commonBattleSequence": ids(common_battle(chapter, number) for number in range(1, len(plan["common"]) + 1)),
        "eliteBattleSequence": ids(elite_battle(chapter, number) for number in range(1, len(plan["elite"]) + 1)),
        "anyChapterReward": 1, "reward": pairs(plan["award"]),
        "rewardDesc": "满星奖励：" + "、".join(f"{name_of(item)}×{count}" for item, count in plan["award"]),
    } for chapter, plan in chapters().items()])
