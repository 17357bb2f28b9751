#pragma once

#include <functional>

#include "platform/scene/Component.h"
#include "platform/services/Clock.h"

// Loads the player's state from the server: after each login, and again whenever the client's copy may be out of date.
// It is a component of the app root and survives scene changes.
//
// - Only one load runs at a time. A new load replaces the current one, whose callbacks are then never called.
// - If the copy is marked as stale during a load, it is loaded again afterwards, since some replies may be older than
//   the change.
// - The load has ended before its callback runs, so the callback may change the scene or start another load.
class PlayerStateLoader : public Component {
public:
    using Callback = std::function<void()>;

    static PlayerStateLoader* Instance() { return s_instance.Get(); }  // null if there is no app root

    // Sends the requests one after the other and calls onLoaded after the last reply. If one fails, it calls onFailed.
    // Without onFailed, a message offers the player to try again, except in the scene "Login", where he can log in
    // again.
    void Load(Callback onLoaded, Callback onFailed = nullptr);
    // Call this if the client's copy of the player's state may be out of date: the reply to a change was lost, or a new
    // day has begun. The copy is reloaded in the current scene, while taps are blocked, as soon as no battle runs and
    // no dialog is open.
    void MarkStale();
    void OnLogOut();

    bool IsLoadingState() const { return m_state == State::Loading || m_state == State::Reloading; }
    bool IsReloading() const { return m_state == State::Reloading; }

    // Fetches the counts of the red dots that can change without an action of the player: through other players,
    // battles or time.
    static void RefreshNotifications();
    static void RefreshNews();  // only what other players cause: mails, reports of mines, and the slaves

private:
    enum class State {
        Idle,       // nothing to load
        Stale,      // the player's state is out of date and will be reloaded as soon as possible
        Loading,    // Load is running, for example after a login
        Reloading,  // a reload after MarkStale is running in the current scene
    };

    void OnCreate() override;
    void OnFrame() override;

    void StartLoad(State state, Callback onLoaded, Callback onFailed);
    Routine SendRequests(Callback onLoaded, Callback onFailed);
    void ReloadStateIfPossible();
    void OnReloaded();
    Routine WatchDayChange();

    static inline Ref<PlayerStateLoader> s_instance;
    State m_state = State::Idle;
    State m_stateAfterLoad = State::Idle;  // state to enter when the load ends: Stale if MarkStale was called meanwhile
    DateTime m_lastLoadTime;
    RoutineHandle m_loadRoutine;
};
