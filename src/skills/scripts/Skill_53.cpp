#include "app/EngineUtils.h"
#include "skills/BaseSkill.h"

// 瞬身斩: teleports the caster to the enemy with the highest magical power and strikes him.
class Skill_53 : public BaseSkill {
    void OnCastBegin() override {}  // the cast effect is shown later, at the place from which the caster teleports
    void OnCastAnimaLanuch() override {
        curTarget = GetAttrSortTarget(GetAllEnemy(), FighterAttrEnum::Power_magical, SortType::Max);
        ShowEffect(cast, m_actor->gameObject->Position());
        if (!BlinkToTarget(curTarget)) return;  // without a target, only the cast animation is shown
        isInCast = true;
        CastAnima(CastAnimaType::SpecialAnima);
        ShowEffect(main, m_actor);
        strikeRoutine = StartRoutine(EngineUtils::TimeCountDown(0.8f, [this] { Strike(); }));
    }
    void Strike() {
        isInCast = false;
        LookAtTarget(curTarget);
        PhysicalSkillHurtTarget(curTarget, Level(A, B), hit1);
        m_actor->target = curTarget;
        StopCastAnima();
    }
    void OnCastAnimaEnd() override {
        if (!isInCast) StopCastAnima();
    }
    void Deactive() override {
        isInCast = false;
        strikeRoutine.Stop();
    }

    bool isInCast = false;  // true between the teleport and the hit
    Fighter* curTarget = nullptr;
    RoutineHandle strikeRoutine;
};
static const Registered<Skill_53> skill53(53);
