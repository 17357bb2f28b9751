#pragma once
#include <memory>
#include <vector>

#include "app/BaseGameEntity.h"
#include "app/EventManager.h"
#include "battle/flow/BattleSide.h"

class Lord;
class ManaDrop;
struct LordBattleAttribute;

// The mana of a side's lord: whole units that charge in battle time, come back between the stages and with each fallen
// enemy, and are gone with the lord.
class MagicManager : public BaseGameEntity {
public:
    void Init(Lord* owner, int maxManaCount);
    void Recovery(float num);                   // also while frozen
    void FrozenMagicInDuration(float duraion);  // adds to a freeze that runs
    int curMana() const;
    bool IsManaEnough(int cost) const { return curMana() >= cost; }
    void CostMana(int cost);

    // By the template; an invisible one has none.
    std::vector<ManaDrop*> manaList;  // one for each unit
    GameObject* frozenSp = nullptr;

private:
    void Init() override;
    void OnFrame() override;

    void OnFightStart(BaseEventBody&);
    void OnFightEnd(BaseEventBody&);
    void OnWipeOut(BaseEventBody& info);
    void OnFighterDead(BaseEventBody& info);
    void Change(float units);
    void OnCurManaChange();
    void ShowCharge();
    void SetFrozen(bool value);
    Routine Frozen();

    Lord* m_owner = nullptr;  // none once he has fallen
    std::shared_ptr<LordBattleAttribute> m_config;
    std::vector<const BaseGameEntity*> m_counted;  // whose death is still being told
    BattleSide initSide = BattleSide::User;
    int m_maxManaCount = 0;
    int preMana = 0;  // as shown last
    float mana = 0;   // in units, with what has charged of the next one
    float frozenTime = 0;
    bool startCharge = false;
    bool frozen = false;
};
