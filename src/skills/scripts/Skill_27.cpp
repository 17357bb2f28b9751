#include "skills/BaseSkill.h"

// 胡笳十八拍: heals up to three friends one after the other, the weakest first, each by 10% less than the one before.
class Skill_27 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        constexpr size_t maxTargets = 3;
        FighterList friends = GetAllFriend();
        if (friends.size() >= maxTargets) SortByCurWeaknessDown(friends);
        friends.resize(std::min(friends.size(), maxTargets));
        HealNextFriend(m_actor, friends, Level(A, B));
    }
    // The remaining friends and the amount are parameters, not members, so that overlapping casts don't affect each
    // other.
    void HealNextFriend(Fighter* previousFriend, FighterList remainingFriends, int heal) {
        if (remainingFriends.empty()) return;
        Fighter* nextFriend = remainingFriends.front();
        remainingFriends.erase(remainingFriends.begin());
        ShowBeam(main, previousFriend->hitPoint(), nextFriend->hitPoint(), [=, this] {
            const float percent = C;
            SkillHealTarget(nextFriend, percent, heal, hit1);
            HealNextFriend(nextFriend, remainingFriends, RoundHalfEven(0.9f * static_cast<float>(heal)));
        });
    }
};
static const Registered<Skill_27> skill27(27, CastAnimaType::SpecialAnima);
