#include "skills/BaseSkill.h"

// 护心: gives the weakest friend a shield.
class Skill_28 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float seconds = C;
        AddSheildToTarget(GetWeakestFriend(), main, seconds, Level(A, B));
    }
};
static const Registered<Skill_28> skill28(28);
