#pragma once

#include <functional>

#include "app/util/RetryPause.h"
#include "platform/scene/Component.h"
#include "platform/services/Clock.h"

// Loads the player's state from the server: after each login, and again whenever the client's copy may be out of date.
// It is a component of the root object and survives scene changes.
//
// - Only one load runs at a time. A new load replaces the current one, whose callbacks are then never called.
// - If the copy is marked as stale during a load, it is loaded again afterwards, since some replies may be older than
//   the change.
// - The load has ended before its callback runs, so the callback may change the scene or start another load.
class PlayerStateLoader : public Component {
public:
    using Callback = std::function<void()>;

    static PlayerStateLoader* Instance() { return s_instance.Get(); }  // null if there is no root object

    // Sends the requests one after the other and calls onLoaded after the last reply. If one fails, it calls onFailed.
    // Without onFailed, a message offers the player to try again, except in the scene "Login", where he can log in
    // again.
    void Load(Callback onLoaded, Callback onFailed = nullptr);
    // Call this if the client's copy of the player's state may be out of date, for example if the reply to a change was
    // lost. The copy is reloaded in the current scene, while taps are blocked, as soon as no battle runs and no dialog
    // is open. This also happens when a new day begins.
    void MarkStale();
    void OnLogOut();

    bool IsLoadingState() const { return m_state == State::Loading || m_state == State::Reloading; }
    bool IsReloading() const { return m_state == State::Reloading; }

    // Fetches the counts of the red dots that can change without an action of the player: through other players,
    // battles or time.
    void RefreshNotifications();
    // Does so once after each full hour, and again until the daily tasks have arrived. Call it regularly.
    void RefreshNotificationsOnTheHour();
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
    void ReloadIfStale();
    void ReloadStateIfPossible(Callback onFailed);
    void OnReloaded();
    // The server's time, late by up to a minute. The delay differs between clients: what changes on the hour or at
    // midnight is fetched by this time, so that they don't all ask at the same moment.
    DateTime StaggeredTime() const;
    void CheckForNewDay();
    void OnPress();

    static inline Ref<PlayerStateLoader> s_instance;
    State m_state = State::Idle;
    State m_stateAfterLoad = State::Idle;  // state to enter when the load ends: Stale if MarkStale was called meanwhile
    int m_staggerSeconds = 0;
    DateTime m_loadTime;          // start of the last complete load; unset until the login has loaded the state
    DateTime m_notificationTime;  // time of the last RefreshNotifications
    RetryPause m_reloadRetry, m_notificationRetry, m_resetTimeRetry;
    RoutineHandle m_loadRoutine;
};
