#pragma once
#include "skills/BaseSkill.h"

// Raises one attribute of the fighter for the whole battle by A, plus B per skill level (values of the skill's table
// row). Shows a text about it at the fighter if one is given.
template <auto attribute, BuffTextType text = BuffTextType::None>
class AttrSkill : public BaseSkill {
protected:
    void SkillInit() override {
        (*m_actor->attribute).*attribute += Level(A, B);
        ShowBuffText(m_actor, text);
    }
};

// A bond between heroes that raises one attribute of the fighter by the fraction A, a value of the skill's table row.
template <auto attribute>
class AttrBond : public BaseSkill {
    void SkillInit() override {
        IncreaseAttribute(attribute, A);
        ShowMainOnceFighting();
    }
};
