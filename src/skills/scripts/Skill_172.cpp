#include "skills/BaseSkill.h"

// 振臂一呼: raises the physical and magical power of all friends for a while.
class Skill_172 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float seconds = E;
        const auto magical = static_cast<float>(Level(C, D));
        for (Fighter* ally : GetAllFriend()) {
            Strengthen(ally, FighterAttrEnum::Power_physical, Level(A, B), seconds, hit1);
            AddAttrBuffToTarget(ally, FighterAttrEnum::Power_magical, ValueChangeMethod::Increase, magical, {},
                                seconds);
        }
    }
};
static const Registered<Skill_172> skill172(172, CastAnimaType::SpecialAnima);
