"""Heroes, enemy leaders, troops and summoned fighters. Their attributes are calculated from profession and rarity."""

from common import (HUNTER, KNIGHT, MAGIC, MAX_LEVEL, PRIEST, PROFESSIONS, ROGUE, STAGES, WARRIOR, first_enemy_suit,
                    ids, read, read_table, rounded, stone, suit, troop, write)

# By profession: factors for health (base value 700, and 95 per level), power (55 and 7), armour (12 and 1.6), magic
# power and magic armour (the same base values). Then the attack interval in seconds, the attack range, and the
# tie-breaker between fighters of equal range: the higher one stands in front.
SHARES = {
    WARRIOR: (1.10, 1.05, 1.00, 0.30, 0.80, 1.8, 3, 70),
    KNIGHT:  (1.40, 0.80, 1.50, 0.30, 1.20, 2.0, 3, 90),
    PRIEST:  (0.90, 0.65, 0.75, 0.95, 1.10, 2.1, 12, 40),
    MAGIC:   (0.85, 0.70, 0.65, 1.10, 1.10, 2.1, 12, 30),
    HUNTER:  (0.85, 1.05, 0.70, 0.35, 0.70, 1.7, 16, 20),
    ROGUE:   (0.90, 1.10, 0.75, 0.35, 0.70, 1.5, 3, 50),
}
#                 attack sound, hit effect, projectile
ARMS = {
    WARRIOR: ("sword", "blowSlash", 0), KNIGHT: ("spear", "blowPower", 0), PRIEST: ("staff", "blowLeaf", 2),
    MAGIC: ("staff", "blowDark", 2), HUNTER: ("bow", "blowArrow", 1), ROGUE: ("blade", "blowSlash", 0),
}
# By rarity, 1 is the rarest: factor for health and power, initial stars, soul stones to recruit the hero.
RARITY = {1: (1.16, 3, 80), 2: (1.03, 2, 30), 3: (0.94, 1, 10), 4: (0.85, 1, 0)}


def view_row(model, icon, profession, sex):
    sound, hit, projectile = ARMS[profession]
    return {
        "prefabName": model, "iconName": icon, "attackSound": sound, "specialSound": f"special{sex}",
        "deadSound": f"dead{sex}", "normalHitEffectName": hit,
        "projectileFlySpeed": 22 if projectile else 0, "projectileTypeID": projectile,
    }


def strength(profession, power=1.0, health=1.0):
    """The attributes of a fighter without equipment. Percentages, such as dodge, come from equipment alone: their
    values are divided by the level, so a percentage that doesn't grow would fall with each level."""
    hp, attack, armour, magic, ward, interval, reach, front = SHARES[profession]
    return {
        "initAttackInterval": interval, "attackRange": reach, "moveSpeed": 7 if reach == 3 else 6, "turnSpeed": 10,
        "attackType": 0 if reach == 3 else 1, "inFrontLineParam": front,
        "init_Hp": round(700 * hp * health), "init_power_physical": round(55 * attack * power),
        "init_armor_physical": round(12 * armour), "init_power_magical": round(55 * magic * power),
        "init_armor_magical": round(12 * ward), "hpRecovery_changeStage": round(80 * health), "healMulty": 1,
        "grow_Hp": round(95 * hp * health, 1), "grow_power_physical": round(7 * attack * power, 2),
        "grow_armor_physical": round(1.6 * armour, 2), "grow_power_magical": round(7 * magic * power, 2),
        "grow_armor_magical": round(1.6 * ward, 2),
    }


def fighter(number, name, desc, model, profession, sex, rare, country=4, special=0, normal=(), start=(), cycle=(),
            power=1.0, health=1.0, owned=False):
    measure, star, stones = RARITY[rare]
    normal = list(normal) + [0] * (3 - len(normal))
    row = {
        "typeId": number, "name": name, "desc": desc, "soulStoneID": stone(number) if owned else -1,
        "soul2Fighter": stones if owned else 0, "initStar": star, "rare": rare, "profession": profession,
        "country": country, "sex": sex, "prefabName": model, "specialSkillID": special, "ultimateSkillID": 0,
        "normalSkill1ID": normal[0], "normalSkill2ID": normal[1], "normalSkill3ID": normal[2],
        "stageStartSkillSequence": ids(start) or None, "normalSkillSequence": ids(cycle) or None,
    }
    bonds = [bond["TypeId"] for bond in read_table("JiBanConfig")
             if str(number) in str(bond.get("RequireFighterList", "")).split(",")]
    row["jiBanList"] = ids(bonds) or None
    row.update(strength(profession, measure * power, measure * health))
    row.update({f"stage{stage}_Suit": suit(profession, stage) for stage in STAGES})
    if not owned:
        row["stage1_Suit"] = first_enemy_suit(profession)
    return row, view_row(model, f"hero{number}", profession, sex)


def heroes():
    for number, hero in read("heroes.json").items():
        yield fighter(int(number), hero["name"], hero["desc"], hero["model"], hero["profession"], hero["sex"],
                      hero["rare"], hero["country"], hero["special"], hero["normal"], hero["start"], hero["cycle"],
                      owned=True)


def leaders():
    for number, leader in read("leaders.json").items():
        yield fighter(int(number), leader["name"], leader["desc"], leader["model"], leader["profession"], leader["sex"],
                      2, special=leader["special"], normal=leader["normal"], start=leader["start"],
                      cycle=leader["cycle"], power=1.1 + 0.05 * (int(number) // 10 % 10), health=2.5)


def troops():
    for number, army in read("armies.json").items():
        number = int(number)
        for profession, one in zip(PROFESSIONS, army["troops"]):
            yield fighter(troop(number, profession), one["name"], one["desc"],
                          f'{army["model"]}{profession}', profession, 1, 4, normal=one["normal"], cycle=one["cycle"],
                          power=0.8 + 0.038 * number ** 2,
                          health=(0.75 + 0.038 * number ** 2) * one.get("health", 1))


def summons():
    for number, helper in read("summons.json").items():
        yield fighter(int(number), helper["name"], f'{helper["name"]}，应召而来。', helper["model"],
                      helper["profession"], 1, 4, normal=helper.get("normal", ()), power=0.7, health=0.7)


def beasts():
    for kind, (model, projectile) in enumerate((("ZhuQue", 5), ("BaiHu", 0), ("QingLong", 5), ("XuanWu", 0)), 1):
        yield {
            "prefabName": model, "iconName": f"beast{kind}", "attackSound": "beast", "specialSound": "beastSpecial",
            "deadSound": "dead1", "normalHitEffectName": "blowFire" if kind == 1 else "blowPower",
            "projectileFlySpeed": 22 if projectile else 0, "projectileTypeID": projectile,
        }


def make():
    rows, views = zip(*heroes(), *leaders(), *troops(), *summons())
    write("newFighterConfig", "typeId", rows)
    write("fighterViewConfig", "prefabName", [*views, *beasts()])
    write("fighterExpConfig", "level", [{"level": level, "exp_toNextLv": hero_exp(level)}
                                        for level in range(1, MAX_LEVEL)])
    write("fighterStarParameter", "starlvl", [
        {"starlvl": star, "growRate": grow, "fighter2SoulStone": back, "soulStone2Fighter": call,
         "fighter2NextStar": stones}
        for star, grow, back, call, stones in (
            (1, 1.0, 7, 10, 20), (2, 1.12, 18, 30, 50), (3, 1.25, 50, 80, 100), (4, 1.4, 100, 180, 150),
            (5, 1.6, 180, 330, 0))])


def hero_exp_curve(level):
    return 40 + 20 * level + 5.5 * level ** 2


def hero_exp(level):
    """The hero's experience for the next level."""
    return rounded(hero_exp_curve(level))
