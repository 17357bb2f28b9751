#include <algorithm>

#include "platform/base/Random.h"
#include "skills/BaseSkill.h"

// 琴音: his music heals one to five friends for a while.
class Skill_151 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        FighterList friends = GetAllFriend();
        const auto count = static_cast<size_t>(Random::Range(1, 6));
        friends.resize(std::min(friends.size(), count));
        for (Fighter* ally : friends) PointEffectAtTarget(main, ally, [this](Fighter* target) { Play(target); });
    }
    void Play(Fighter* target) {
        const float seconds = C;
        AddIntervalBuffToTarget(target, 1, hit1, seconds, [this](Fighter* listener) {
            const float percent = D;
            SkillHealTarget(listener, percent, Level(A, B));
        });
    }
};
static const Registered<Skill_151> skill151(151);
