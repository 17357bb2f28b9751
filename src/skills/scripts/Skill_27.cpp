#include "skills/BaseSkill.h"

// 胡笳十八拍: heals up to three friends one after the other, the weakest first, each by 10% less than the one before.
class Skill_27 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        constexpr size_t hops = 3;
        FighterList friends = GetAllFriend();
        if (friends.size() >= hops) SortByCurWeaknessDown(friends);
        friends.resize(std::min(friends.size(), hops));
        Hop(m_actor, friends, Level(A, B));
    }
    // The remaining friends and the amount are parameters, not members, so that overlapping casts don't affect each
    // other.
    void Hop(Fighter* from, FighterList left, int heal) {
        if (left.empty()) return;
        Fighter* next = left.front();
        left.erase(left.begin());
        ShowBeam(main, from->hitPoint(), next->hitPoint(), [=, this] {
            const float percent = C;
            SkillHealTarget(next, percent, heal, hit1);
            Hop(next, left, RoundHalfEven(0.9f * static_cast<float>(heal)));
        });
    }
};
static const Registered<Skill_27> skill27(27, CastAnimaType::SpecialAnima);
