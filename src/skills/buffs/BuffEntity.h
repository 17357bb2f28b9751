#pragma once
#include <functional>
#include <string>

#include "platform/scene/Component.h"

class EffectController;
class Fighter;

// A temporary state of a fighter. Its changes are reverted exactly once, whether it ends by time, by the fighter's
// death or by the skill that keeps it. It only depends on its owner, so it may outlive its caster.
class BuffEntity : public Component {
public:
    using GetFighter = std::function<void(Fighter*)>;

    void Init(Fighter* owner, std::string effectName, float seconds, GetFighter onStart, GetFighter onStop);
    void Active();
    void Deactive();  // does nothing if the buff has ended
    void AddDuration(float seconds);
    bool IsActive() const { return m_isActive; }

protected:
    // Subclasses override these to apply and revert their changes; the callbacks passed to Init are called as well.
    virtual void ActiveLogic() {}
    virtual void DeactiveLogic() {}

    Fighter* m_owner = nullptr;

private:
    Routine EndWhenExpired();

    GetFighter onActive, onDeactive;
    float duration = 0;  // remaining seconds; 0 or less means no time limit
    std::string buffEffectName;
    EffectController* buffEffect = nullptr;
    bool m_isActive = false;
    int inFighterIndex = 0;
};
