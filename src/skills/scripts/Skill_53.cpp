#include "app/EngineUtils.h"
#include "skills/BaseSkill.h"

// 瞬身斩: appears beside the enemy with the strongest magic and cuts him down.
class Skill_53 : public BaseSkill {
    void OnCastBegin() override {}  // his trace shows where he vanishes
    void OnCastAnimaLanuch() override {
        curTarget = GetAttrSortTarget(GetAllEnemy(), FighterAttrEnum::Power_magical, SortType::Max);
        ShowEffect(cast, m_actor->gameObject->Position());
        if (!BlinkToTarget(curTarget)) return;  // the cast ends with its clip
        isInCast = true;
        CastAnima(CastAnimaType::SpecialAnima);
        ShowEffect(main, m_actor);
        striking = StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(0.8f, [this] { Strike(); }));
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
        striking.Stop();
    }

    bool isInCast = false;  // between the blink and the cut
    Fighter* curTarget = nullptr;
    RoutineHandle striking;
};
static const Registered<Skill_53> skill53(53);
