#pragma once
#include <functional>
#include <string>

#include "platform/scene/Component.h"

class EffectController;
class Fighter;

// A state that a skill puts on a fighter for a while. What it changed is given back once, however it ends: by its time,
// by the fighter's death, or by the skill that keeps it. It needs nobody but its owner, so its caster may be long gone.
class BuffEntity : public Component {
public:
    using GetFighter = std::function<void(Fighter*)>;

    void Init(Fighter* owner, std::string effectName, float seconds, GetFighter onStart, GetFighter onStop);
    void Active();
    void Deactive();  // nothing for one that has ended
    void AddDuration(float seconds);
    bool IsActive() const { return m_isActive; }

protected:
    // What the buff is beside its handlers; a subclass says its own part only.
    virtual void ActiveLogic() {}
    virtual void DeactiveLogic() {}

    Fighter* m_owner = nullptr;

private:
    Routine CheckEnd();

    GetFighter onActive, onDeactive;
    float duration = 0;  // seconds left; 0 or less: no end of its own
    std::string buffEffectName;
    EffectController* buffEffect = nullptr;
    bool m_isActive = false;
    int inFighterIndex = 0;
};
