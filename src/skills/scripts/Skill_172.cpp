#include "skills/BaseSkill.h"

// 振臂一呼: rallies his side, whose blows and spells are stronger for a while.
class Skill_172 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const auto physical = static_cast<float>(Level(A, B)), magical = static_cast<float>(Level(C, D));
        const float seconds = E;
        for (Fighter* each : GetAllFriend()) {
            AddAttrBuffToTarget(each, FighterAttrEnum::Power_physical, ValueChangeMethod::Increase, physical, hit1,
                                seconds, BuffTextType::PowerIncrese);
            AddAttrBuffToTarget(each, FighterAttrEnum::Power_magical, ValueChangeMethod::Increase, magical, {},
                                seconds);
        }
    }
};
static const Registered<Skill_172> skill172(172, CastAnimaType::SpecialAnima);
