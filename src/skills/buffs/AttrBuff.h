#pragma once
#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/Fighter.h"
#include "skills/buffs/BuffEntity.h"

// Changes one attribute for a while.
class AttrBuff : public BuffEntity {
public:
    void Set(FighterAttrEnum attribute, ValueChangeMethod method, float value) {
        changeAttr = attribute;
        changeMethod = method;
        changeValue = value;
    }

private:
    void ActiveLogic() override {
        const float interval = m_owner->attribute->curAttackInterval;
        Change(changeMethod);
        // The attack interval has a minimum: remember the actual change, so that the buff's end reverts exactly that.
        if (changeAttr == FighterAttrEnum::AttackInterval && changeMethod == ValueChangeMethod::Decrease)
            changeValue = interval - m_owner->attribute->curAttackInterval;
    }
    void DeactiveLogic() override {
        Change(changeMethod == ValueChangeMethod::Increase ? ValueChangeMethod::Decrease : ValueChangeMethod::Increase);
    }
    void Change(ValueChangeMethod method) { m_owner->attribute->ChangeAttrByType(changeAttr, method, changeValue); }

    FighterAttrEnum changeAttr{};
    ValueChangeMethod changeMethod{};
    float changeValue = 0;
};
