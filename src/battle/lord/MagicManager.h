#pragma once
#include <memory>
#include <vector>

#include "app/BaseGameEntity.h"
#include "app/EventManager.h"
#include "battle/flow/BattleSide.h"

class Lord;
class Sprite;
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
    Sprite* bar = nullptr;
    Sprite* frozenSp = nullptr;
    std::vector<GameObject*> manaList;

private:
    void Init() override;
    void Despose() override;
    void OnFrame() override;

    Lord* m_owner = nullptr;
    std::shared_ptr<LordBattleAttribute> m_config;
    BattleSide initSide = BattleSide::User;
    int m_maxManaCount = 0;
    int preMana = 0;
    float perChargeTime = 0;
    float totalChargeTime = 0;
    float elapsedTime = 0;
    float frozenTime = 0;
    bool startCharge = false;
    bool frozen = false;
};
