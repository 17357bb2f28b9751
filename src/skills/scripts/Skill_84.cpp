/*
 * The cast gives the bonus and remembers who got it, and Deactive takes it back from just those
 * friends. Whoever dies in between leaves the list, and whoever joins later isn't in it.
 */
#include "skills/SustainedSkill.h"

// 白虎战意: raises the physical power of all friends while the lord is transformed into his beast.
class Skill_84 : public SustainedSkill {
    void SkillInit() override { Listen(CustomEventType::Fighter_dead, &Skill_84::OnDeath); }
    void OnCastBegin() override {
        buffedFriends = GetAllFriend();
        std::erase_if(buffedFriends, [](const Fighter* ally) { return !IsTargetValid(ally); });
        for (Fighter* ally : buffedFriends) {
            ally->attribute->power_physical += Level(A, B);
            ShowBuffText(ally, BuffTextType::PowerIncrese);
        }
    }
    void OnDeath(Fighter* dead) { std::erase(buffedFriends, dead); }
    void Deactive() override {
        // Since the list is emptied here, a second call subtracts nothing.
        for (Fighter* ally : std::exchange(buffedFriends, {}))
            if (Exists(ally)) ally->attribute->power_physical -= Level(A, B);
    }

    FighterList buffedFriends;
};
static const Registered<Skill_84> skill84(84, CastAnimaType::SpecialAnima);
