/*
 * Intercepts hurt events while the buff is active and lowers their damage in place, before the
 * remaining value is used further. Set fills the pool, and OnUnderHurt drains it until the buff
 * deactivates itself.
 */
#pragma once
#include "app/EventManager.h"
#include "battle/fighter/Fighter.h"
#include "battle/fighter/FighterView.h"
#include "battle/fighter/HurtEventBody.h"
#include "battle/ui/BuffTextType.h"
#include "skills/buffs/BuffEntity.h"

// Absorbs damage to its owner until it is used up.
class SheildBuff : public BuffEntity {
public:
    using GetNum = std::function<void(Fighter*, int)>;

    void Set(int amount, HurtType type, GetNum onAbsorbed) {
        sheildValue = amount;
        sheildHurtType = type;
        onAbsorb = std::move(onAbsorbed);
    }

private:
    void ActiveLogic() override {
        EventManager::AddEventListener(CustomEventType::Fighter_underhurt, {this, &SheildBuff::OnUnderHurt});
    }
    void OnUnderHurt(BaseEventBody& info) {
        auto* hurt = dynamic_cast<HurtEventBody*>(&info);
        if (!IsActive() || !hurt || hurt->dispather() != m_owner || sheildValue <= 0 || hurt->hurtNum <= 0) return;
        // A shield of type None absorbs every kind of damage; otherwise the types must be equal.
        if (sheildHurtType != HurtType::None && sheildHurtType != hurt->hurtType) return;
        // With 30 left and a hit of 50, 30 is absorbed, the hit drops to 20 and the shield ends.
        const int absorbed = std::min(sheildValue, hurt->hurtNum);
        sheildValue -= absorbed;
        hurt->hurtNum -= absorbed;
        if (sheildValue == 0) Deactive();
        m_owner->view->ShowBuffText(BuffTextType::AbsorbDamage);
        if (onAbsorb) onAbsorb(m_owner, absorbed);
    }

    int sheildValue = 0;  // damage that the shield can still absorb
    HurtType sheildHurtType = HurtType::None;
    GetNum onAbsorb;
};
