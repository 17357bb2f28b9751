#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "app/EventManager.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleManager.h"
#include "battle/ui/BuffTextType.h"
#include "config/skills/SkillConfig.h"
#include "platform/base/Registered.h"
#include "skills/SkillInfo.h"

class BuffEntity;
class EffectController;
class SkillUI;

enum class CastAnimaType { NormalAnima = 0, SpecialAnima = 1, NormalAnima2 = 2 };
enum class SortType { Max = 0, Min = 1 };

// A skill that a fighter, a lord or a bond brings into a battle: a component of its fighter. The base knows the row,
// the button and the road of a cast; a script says its rule and nothing else.
//
// A cast begins when the fighter enters its cast state and ends when he leaves it, whatever the reason; between the two
// the clip tells its moments.
class BaseSkill : public Component {
public:
    // Puts the class of an id on a fighter's object; an id without one gives a skill that only plays its clip.
    static BaseSkill* AddSkillToTarget(GameObject* object, int skillID);
    template <class T>
    static void Register(int skillID, CastAnimaType animaType = CastAnimaType::NormalAnima) {
        Scripts()[skillID] = {[](GameObject* object) -> BaseSkill* { return object->Add<T>(); }, animaType};
    }

    virtual void Init(Fighter* actor, std::shared_ptr<SkillInfo> data, SkillUI* ui);
    virtual void Despose();  // final

    // --- The road of a cast
    virtual bool StartAct();  // false when it may not
    virtual bool CheckCanCast();
    void CastBegin() { OnCastBegin(); }  // the cast state was entered
    void StopAct();                      // and left

    // Moments of the clip
    virtual void OnCastAnimaStart() {}
    virtual void OnCastAnimaLanuch() {}
    virtual void OnCastAnimaEnd();  // ends the cast
    virtual void LanuchMissile() {}
    virtual void OnComboHit(int /*number*/) {}
    virtual void OnShowSpecial(bool /*shown*/) {}

    CastAnimaType animaType() const { return m_animaType; }
    const SkillConfig* config() const { return m_skillInfo ? m_skillInfo->config : nullptr; }
    int SkillId() const { return m_skillInfo ? m_skillInfo->typeId : 0; }

protected:
    virtual void SkillInit() {}     // the script's own set-up: most have none
    virtual void SkillDespose() {}  // and what it leaves beyond subscriptions, buffs and kept effects
    virtual void Active();          // queues the cast
    virtual void OnCastBegin() {}
    virtual void Deactive() {}  // what a cast switched on ends here

    Fighter* m_actor = nullptr;
    std::shared_ptr<SkillInfo> m_skillInfo;
    SkillUI* m_ui = nullptr;
    CastAnimaType m_animaType = CastAnimaType::NormalAnima;
    bool isPassive = false;
    bool blockUserInput = false;
    bool desposed = false;

private:
    struct Script {
        BaseSkill* (*add)(GameObject*);
        CastAnimaType animaType;
    };
    static std::map<int, Script>& Scripts();

    void OnDestroy() override;
};
