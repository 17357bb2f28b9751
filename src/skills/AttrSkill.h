#pragma once
#include "skills/BaseSkill.h"

// Raises one attribute of the fighter by Level(A, B) for the whole battle, and optionally shows a text for it.
template <auto attribute, BuffTextType text = BuffTextType::None>
class AttrSkill : public BaseSkill {
protected:
    void SkillInit() override {
        (*m_actor->attribute).*attribute += Level(A, B);
        ShowBuffText(m_actor, text);
    }
};

// A bond that raises one attribute by the fraction A of its value.
template <auto attribute>
class AttrBond : public BaseSkill {
    void SkillInit() override {
        Grow(attribute, A);
        ShowEffect(main, m_actor);
    }
};
