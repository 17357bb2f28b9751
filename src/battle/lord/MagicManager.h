#pragma once
#include <memory>
#include <vector>

#include "app/BaseGameEntity.h"
#include "app/EventManager.h"
#include "battle/flow/BattleSide.h"

class Lord;
class ManaDrop;
struct LordBattleAttribute;

// The mana of one side. It regenerates in battle time, is refilled between stages, grows with each killed enemy, and is
// lost when the lord dies.
class MagicManager : public BaseGameEntity {
public:
    void Init(Lord* owner, int maxManaCount);
    void Recovery(float num);                   // adds mana, also while its regeneration is frozen
    void FrozenMagicInDuration(float duraion);  // stops the regeneration; extends a freeze that is already active
    int curMana() const;
    bool IsManaEnough(int cost) const { return curMana() >= cost; }
    void CostMana(int cost);

    // Set by the widget template; null for a side whose mana isn't displayed.
    std::vector<ManaDrop*> manaList;  // one drop per unit of mana
    GameObject* frozenSp = nullptr;

private:
    void Init() override;
    void OnFrame() override;

    void OnFightStart();
    void OnFightEnd();
    void OnWipeOut(BaseEventBody& info);
    void OnFighterDead(BaseEventBody& info);
    void ChangeMana(float units);
    void OnCurManaChange();
    void ShowCharge();
    void SetManaFrozen(bool value);
    Routine RunManaFreeze();

    Lord* m_owner = nullptr;  // null after his death
    std::shared_ptr<LordBattleAttribute> m_config;
    std::vector<const BaseGameEntity*> m_countedDeadEnemies;  // enemies whose death was already counted
    BattleSide initSide = BattleSide::User;
    int m_maxManaCount = 0;
    int preMana = 0;  // last displayed value
    float mana = 0;   // units of mana; the fraction is the progress towards the next one
    float frozenTime = 0;
    bool startCharge = false;
    bool frozen = false;
};
