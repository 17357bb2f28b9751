"""The four sacred beasts with five stages each, and the experience that the lord needs for each level."""

from common import GOLD, MAX_LEVEL, beast, ids, lord_exp, pairs, rounded, write

STAGES = range(1, 6)
# Model, is ranged, required lord level, and the skills unlocked at stages 1 to 5: active, active with a target chosen
# by the player, passive, passive while the lord is transformed into the beast, passive.
KINDS = {
    1: ("ZhuQue", True, 1, (1002, 44, 47, 73, 123)),
    2: ("BaiHu", False, 10, (1001, 1004, 45, 84, 122)),
    3: ("QingLong", True, 20, (1003, 1000, 126, 75, 128)),
    4: ("XuanWu", False, 30, (6, 43, 46, 95, 124)),
}
FEED = [None, 100, 100, 100, 100, 0]


def row(kind, stage):
    model, ranged, level, skills = KINDS[kind]
    active, chosen, always, in_form, crown = [skill if stage > index else 0 for index, skill in enumerate(skills)]
    grow = 0.8 + 0.2 * stage
    magic = 1.2 if ranged else 0.6
    blow = 0.7 if ranged else 1.2
    locked = list(enumerate(skills, 1))[stage:]
    return {
        "typeId": beast(kind, stage), "stage": stage, "descId": 100 + beast(kind, stage), "type": kind,
        "nextStageTypeId": beast(kind, stage + 1) if stage < 5 else 0, "expToNextStage": FEED[stage], "needLv": level,
        "chooseTargetSkill": chosen, "activeSkill": active, "unlockSkill": skills[stage - 1],
        "passiveSkillList": ids(skill for skill in (always, crown) if skill) or None,
        "transformPassiveSkillList": str(in_form) if in_form else None,
        "lockActiveSkillList": pairs((skill, at) for at, skill in locked if at == 2) or None,
        "lockPassiveSkillList": pairs((skill, at) for at, skill in locked if at > 2) or None,
        "prefabName": model, "attackType": int(ranged), "initAttackInterval": 1.6, "attackRange": 14 if ranged else 3.5,
        "hp": round(30 * grow, 1), "power_physical": round(2 * blow * grow, 2), "armor_physical": round(0.6 * grow, 2),
        "power_magical": round(2 * magic * grow, 2), "armor_magical": round(0.6 * grow, 2),
        "transformGrow_Hp": round(40 * grow, 1), "transformGrow_power_physical": round(4 * blow * grow, 2),
        "transformGrow_armor_physical": round(grow, 2), "transformGrow_power_magical": round(4 * magic * grow, 2),
        "transformGrow_armor_magical": round(grow, 2),
        "upStageFormular": pairs({300 + kind: stage, GOLD: 1000 * stage ** 2}) if stage < 5 else None,
        "needItem": 300 + kind, "needItemPrice": 3,
    }


def exp_to_next_level(level):
    """The lord's experience for the next level: one battle at the first levels, a day of battles at the last ones."""
    return rounded(lord_exp(level) * (0.9 + level / 10 + max(0, level - 5) ** 1.7 / 3.3))


def make():
    write("beastConfig", "typeId", [row(kind, stage) for kind in KINDS for stage in STAGES])
    write("lordExpConfig", "level", [{"level": level, "exp_toNextLv": exp_to_next_level(level)}
                                     for level in range(1, MAX_LEVEL)])
