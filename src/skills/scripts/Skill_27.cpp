#include "skills/BaseSkill.h"

// 胡笳十八拍: the tune goes from friend to friend, the weakest first, and heals each a little less.
class Skill_27 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        constexpr size_t hops = 3;
        FighterList friends = GetAllFriend();
        if (friends.size() >= hops) SortByCurWeaknessDown(friends);
        friends.resize(std::min(friends.size(), hops));
        Hop(m_actor, friends, Level(A, B));
    }
    // What is left to heal travels along, so a new tune doesn't disturb one that still plays.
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
