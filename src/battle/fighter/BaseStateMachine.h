#pragma once
#include <set>

#include "app/BaseEventBody.h"

enum class StateEnum {
    All = 0,
    None = 1,
    Idle = 2,
    NormalAttack = 3,
    RunToNextStage = 4,
    RunToTarget = 5,
    SearchTarget = 6,
    Stun = 7,
    Frozen = 8,
    Dead = 9,
    CastSkill = 10,
    BeatBack = 11,
};

// What an entity does for now. One object serves all entities, so it keeps nothing of any of them.
template <class T>
class BaseState {
public:
    virtual ~BaseState() = default;

    virtual void Enter(T&) {}
    virtual void Execute(T&) {}  // each fixed step
    virtual void Exit(T&) {}
    virtual bool HandleEvent(T&, BaseEventBody&) { return false; }  // true: nobody else needs to see it

    const StateEnum stateFlag;
    const std::set<StateEnum> disableStateMap;  // may not be entered from here; All refuses every change

protected:
    explicit BaseState(StateEnum flag = StateEnum::All, std::set<StateEnum> disabled = {})
        : stateFlag(flag), disableStateMap(std::move(disabled)) {}
};

// Moves an entity from state to state. A change may happen within a step or an event of another state.
template <class T>
class BaseStateMachine : public Component {
public:
    // Enters nothing.
    void Init(T* owner, BaseState<T>* currentState, BaseState<T>* globalState) {
        m_Owner = owner;
        m_CurrentState = currentState;
        m_GlobalState = globalState;
    }

    // False when the present state refuses the new one, or is the new one.
    bool ChangeToState(BaseState<T>* newState) {
        return newState != m_CurrentState && Enter(newState, [] {});
    }

    // Enters a state anew even when it is the present one. What it needs is prepared when the old one has been left.
    template <class Prepare>
    bool Enter(BaseState<T>* newState, Prepare prepare) {
        if (BaseState<T>* left = m_CurrentState) {
            const std::set<StateEnum>& disabled = left->disableStateMap;
            if (disabled.contains(StateEnum::All) || disabled.contains(newState->stateFlag)) return false;
            const int changes = m_changes;
            left->Exit(*m_Owner);
            if (changes != m_changes) {  // what ended with it has led elsewhere, which may refuse in its turn
                return m_CurrentState != newState && Enter(newState, prepare);
            }
            m_PreState = left;
        }
        prepare();
        ++m_changes;
        m_CurrentState = newState;
        newState->Enter(*m_Owner);
        return true;
    }

    bool HandleEvent(BaseEventBody& info) {
        return (m_CurrentState && m_CurrentState->HandleEvent(*m_Owner, info)) ||
               (m_GlobalState && m_GlobalState->HandleEvent(*m_Owner, info));
    }

    BaseState<T>* CurrentState() const { return m_CurrentState; }
    BaseState<T>* GlobalState() const { return m_GlobalState; }
    BaseState<T>* PreState() const { return m_PreState; }
    bool IsIn(StateEnum flag) const { return m_CurrentState && m_CurrentState->stateFlag == flag; }

private:
    void OnStep() override {
        if (m_GlobalState) m_GlobalState->Execute(*m_Owner);
        if (m_CurrentState) m_CurrentState->Execute(*m_Owner);
    }

    T* m_Owner = nullptr;
    BaseState<T>* m_CurrentState = nullptr;
    BaseState<T>* m_GlobalState = nullptr;
    BaseState<T>* m_PreState = nullptr;
    int m_changes = 0;
};
