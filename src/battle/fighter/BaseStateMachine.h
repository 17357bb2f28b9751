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

// A state of an entity. A single object is shared by all entities, so it must not store data about any of them.
template <class T>
class BaseState {
public:
    virtual ~BaseState() = default;

    virtual void Enter(T&) {}
    virtual void Execute(T&) {}  // called every fixed step
    virtual void Exit(T&) {}
    virtual bool HandleEvent(T&, BaseEventBody&) { return false; }  // true: the event isn't passed to the global state

    const StateEnum stateFlag;
    const std::set<StateEnum> disableStateMap;  // states that can't be entered from this one; All blocks every change

protected:
    explicit BaseState(StateEnum flag = StateEnum::All, std::set<StateEnum> disabled = {})
        : stateFlag(flag), disableStateMap(std::move(disabled)) {}
};

// The state machine of an entity. A state can be changed from within the step or event handler of another state.
template <class T>
class BaseStateMachine : public Component {
public:
    // Sets the states without calling Enter.
    void Init(T* owner, BaseState<T>* currentState, BaseState<T>* globalState) {
        m_Owner = owner;
        m_CurrentState = currentState;
        m_GlobalState = globalState;
    }

    // Returns false if the state is already active or the current state blocks the change.
    bool ChangeToState(BaseState<T>* newState) {
        return newState != m_CurrentState && Enter(newState, [] {});
    }

    // Enters a state, even if it is already active. prepare is called between the exit of the old and the entry of the
    // new state.
    template <class Prepare>
    bool Enter(BaseState<T>* newState, Prepare prepare) {
        if (BaseState<T>* previousState = m_CurrentState) {
            const std::set<StateEnum>& disabled = previousState->disableStateMap;
            if (disabled.contains(StateEnum::All) || disabled.contains(newState->stateFlag)) return false;
            const int previousStateChangeCount = m_stateChangeCount;
            previousState->Exit(*m_Owner);
            if (previousStateChangeCount !=
                m_stateChangeCount) {  // the old state's Exit has entered another state, which may block this one
                return m_CurrentState != newState && Enter(newState, prepare);
            }
            m_PreState = previousState;
        }
        prepare();
        ++m_stateChangeCount;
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
    bool IsInState(StateEnum flag) const { return m_CurrentState && m_CurrentState->stateFlag == flag; }

private:
    void OnStep() override {
        if (m_GlobalState) m_GlobalState->Execute(*m_Owner);
        if (m_CurrentState) m_CurrentState->Execute(*m_Owner);
    }

    T* m_Owner = nullptr;
    BaseState<T>* m_CurrentState = nullptr;
    BaseState<T>* m_GlobalState = nullptr;
    BaseState<T>* m_PreState = nullptr;
    int m_stateChangeCount = 0;
};
