#include "skills/BaseSkill.h"

// 鼓舞弓手: raises the physical power of ranged friends for a while.
class Skill_16 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float factor = 1 + ToPercent(LevelFraction(A, B)), seconds = E;
        const auto bonus = static_cast<float>(Level(C, D));
        const auto applyBonus = [=](Fighter* archer) {
            int& power = archer->attribute->power_physical;
            ShowBuffText(archer, BuffTextType::PowerIncrese);
            power = RoundHalfEven(factor * static_cast<float>(power) + bonus);
        };
        // Reverts the bonus. Power that other skills have added in the meantime is divided by the factor, too.
        const auto revertBonus = [=](Fighter* archer) {
            int& power = archer->attribute->power_physical;
            power = RoundHalfEven((static_cast<float>(power) - bonus) / factor);
        };
        for (Fighter* archer : GetAllFriend(FighterAttackType::Range)) {
            ShowEffect(main, archer);
            AddBaseBuffToTarget(archer, {}, seconds, applyBonus, revertBonus);
        }
    }
};
static const Registered<Skill_16> skill16(16);
