#pragma once

#include <functional>

#include "platform/scene/Component.h"
#include "platform/services/Clock.h"

// Loads the player's state from the server: after each login, and again whenever the client's copy may be out of date.
// It is a component of the app root and survives scene changes.
//
// - One load runs at a time. A new one replaces it, and the replaced one's callbacks are never called.
// - A copy that is marked as stale while a load runs is loaded once more afterwards, since some of the replies may be
//   older than the change.
// - A load is over before its callback runs, so the callback may change the scene or begin the next load.
class PlayerStateLoader : public Component {
public:
    using Callback = std::function<void()>;

    static PlayerStateLoader* Instance() { return s_instance.Get(); }  // null without the app root

    // Sends one request after the other and calls onLoaded after the last reply. If one fails, onFailed is called;
    // without it the player is asked to try again, except in "Login", where he can start again.
    void Load(Callback onLoaded, Callback onFailed = nullptr);
    // The client's copy may be out of date: the reply to a change was lost, or a new day has begun. It is reloaded
    // below the loading shelter, where the player is, as soon as no battle runs and no question is open.
    void MarkStale();
    void OnLogOut();

    bool IsLoadingState() const { return m_state == State::Loading || m_state == State::Reloading; }
    bool IsReloading() const { return m_state == State::Reloading; }

    // Fetches what other players, battles or the time may have changed and the red dots count.
    static void RefreshNotifications();

private:
    enum class State {
        Idle,       // the copy is up to date, or nobody is logged in
        Stale,      // to be reloaded at the next opportunity
        Loading,    // on the way into the game; a scene that loads meanwhile waits for the end
        Reloading,  // for a player who stays where he is
    };

    void OnCreate() override;
    void OnFrame() override;

    void Begin(State state, Callback onLoaded, Callback onFailed);
    Routine SendRequests(Callback onLoaded, Callback onFailed);
    void ResyncState();
    void OnReloaded();
    Routine WatchDayChange();

    static inline Ref<PlayerStateLoader> s_instance;
    State m_state = State::Idle;
    State m_stateAfterLoad = State::Idle;  // Stale if the copy was marked while the load runs
    DateTime m_loadedOn;                   // start of the last load
    RoutineHandle m_requests;
};
