#include "skills/BaseSkill.h"

// 拖刀三斩: three hits on the current target; the last one knocks him back and lowers his physical armour.
class Skill_52 : public BaseSkill {
    bool CheckCanCast() override { return BaseSkill::CheckCanCast() && IsActorTargetInReach(); }
    void OnCastAnimaLanuch() override { ShowEffect(main, m_actor); }
    void OnComboHit(int number) override {
        Fighter* target = m_actor->target;
        const bool isLast = number == 2;
        PhysicalSkillHurtTarget(target, isLast ? Level(C, D) : Level(A, B));
        if (!isLast) return;
        const float seconds = G;
        BeatBackTarget(target, 3);
        Weaken(target, FighterAttrEnum::Armor_physical, Level(E, F), seconds, hit1);
    }
    void OnCastAnimaEnd() override { SearchNewTarget(); }
};
static const Registered<Skill_52> skill52(52);
