#include "skills/SustainedSkill.h"

// 白虎战意: raises the physical power of all friends while the lord is transformed into his beast.
class Skill_84 : public SustainedSkill {
    void SkillInit() override { Listen(CustomEventType::Fighter_dead, &Skill_84::OnDeath); }
    void OnCastBegin() override {
        inspired = GetAllFriend();
        std::erase_if(inspired, [](const Fighter* ally) { return !IsTargetValid(ally); });
        for (Fighter* ally : inspired) {
            ally->attribute->power_physical += Level(A, B);
            ShowBuffText(ally, BuffTextType::PowerIncrese);
        }
    }
    void OnDeath(Fighter* dead) { std::erase(inspired, dead); }
    void Deactive() override {
        for (Fighter* ally : std::exchange(inspired, {}))
            if (Exists(ally)) ally->attribute->power_physical -= Level(A, B);
    }

    FighterList inspired;
};
static const Registered<Skill_84> skill84(84, CastAnimaType::SpecialAnima);
