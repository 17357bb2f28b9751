#pragma once
#include "skills/BaseSkill.h"

// Raises one attribute of its fighter by Level(A, B), for the whole battle, and shows the word for it, if any.
template <auto attribute, BuffTextType text = BuffTextType::None>
class AttrSkill : public BaseSkill {
protected:
    void SkillInit() override {
        (*m_actor->attribute).*attribute += Level(A, B);
        ShowBuffText(m_actor, text);
    }
};

// A bond that raises one attribute by the share A of what he has.
template <auto attribute>
class AttrBond : public BaseSkill {
    void SkillInit() override {
        Grow(attribute, A);
        ShowEffect(main, m_actor);
    }
};
