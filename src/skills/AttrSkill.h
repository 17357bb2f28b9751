#pragma once
#include "skills/BaseSkill.h"

// Raises one attribute of the fighter for the whole battle, by the values A plus B per skill level of the skill's table
// row, and optionally shows a text for it.
template <auto attribute, BuffTextType text = BuffTextType::None>
class AttrSkill : public BaseSkill {
protected:
    void SkillInit() override {
        (*m_actor->attribute).*attribute += Level(A, B);
        ShowBuffText(m_actor, text);
    }
};

// A bond between heroes that raises one attribute by the fraction A in the skill's table row.
template <auto attribute>
class AttrBond : public BaseSkill {
    void SkillInit() override {
        Grow(attribute, A);
        ShowEffect(main, m_actor);
    }
};
