/*
 * Cuts the list of friends to a random length and starts a heal on each one left.
 */
#include <algorithm>

#include "platform/base/Random.h"
#include "skills/HealSkill.h"

// 琴音: heals one to five friends over time.
class Skill_151 : public HealOverTimeSkill {
    void OnCastAnimaLanuch() override {
        FighterList friends = GetAllFriend();
        const auto count = static_cast<size_t>(Random::Range(1, 6));
        // Without the minimum, resize would pad a short list with null pointers.
        friends.resize(std::min(friends.size(), count));
        for (Fighter* ally : friends) HealOverTime(ally);
    }
};
static const Registered<Skill_151> skill151(151);
