#include "skills/BaseSkill.h"

// 八卦护身: raises the magical armour of all friends for a while.
class Skill_183 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float seconds = C;
        for (Fighter* ally : GetAllFriend()) Strengthen(ally, FighterAttrEnum::Armor_magical, Level(A, B), seconds);
    }
};
static const Registered<Skill_183> skill183(183, CastAnimaType::NormalAnima2);
