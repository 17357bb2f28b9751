#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "net/ActionResult.h"
#include "net/ActionType.h"
#include "platform/scene/Component.h"
#include "platform/services/Clock.h"

class GameAction;
class NetReader;
class SocketConnect;
struct DataRequest;
struct NetPackage;

// The client of the game server and the pay centre. It is a component of the root object and survives scene changes.
class Net : public Component {
public:
    enum class Status { eStartRequest = 0, eEndRequest = 1 };
    enum class eNetError { eConnectFailed = 0, eTimeOut = 1 };

    // Sends a request. The callback gets the decoded reply (null for messages without fields), which is only valid
    // during the call. If the request fails or is refused, the player sees a toast and onFailed is called instead.
    // Capture ids that the callback needs: {this, [this, id](ActionResult* result) { ... }}.
    //
    // A Command that is already in flight isn't sent again: the player gets a message and onFailed is called. The
    // player's state is updated by the message's Apply, not by the callback. If the reply to a Command is lost, the
    // whole state is reloaded.
    //
    // After a log-out the replies to earlier requests are ignored. If the player may close a window before the reply
    // arrives, pass UntilHidden(&Window::OnReply).
    static void Send(ActionType action, Handler<ActionResult*> callback = nullptr, const ActionParam& actionParam = {},
                     bool bShowLoading = true, Handler<> onFailed = nullptr);
    static void Send(ActionType action, Handler<ActionResult*> callback, const ActionParam& actionParam,
                     Handler<> onFailed) {
        Send(action, std::move(callback), actionParam, true, std::move(onFailed));
    }
    // Adapts a callback that only needs one value of the reply, such as the result code or a record.
    template <class Value>
    static Handler<ActionResult*> Then(Handler<Value> callback, const char* key = "result") {
        return {Session(),
                [callback, key](ActionResult* result) { callback(result->Get<std::remove_cvref_t<Value>>(key)); }};
    }

    static Net* Instance() { return s_instance.Get(); }

    // The server's date and time as of its last reply, plus the time since then. The phone's clock may be wrong.
    static DateTime ServerTime();

    void ReBuildHearbeat();          // restarts the heartbeat of the TCP connection after the session has changed
    bool IsWaitingForReply() const;  // true for up to 10 s while an HTTP request that shows the loading mask is pending

    // Raised at the start of each HTTP request that shows the loading mask, and at the end of every HTTP request.
    HandlerList<Status> RequestNotify;
    HandlerList<eNetError, int, const std::string&>
        NetErrorCallback;          // arguments: kind of error, action id, message for the player
    HandlerList<> StateOutOfSync;  // a reply was lost or arrived out of order: the player's state must be reloaded
    HandlerList<> CommandApplied;  // a Command has succeeded and its changes have been applied
    HandlerList<> LoggedOut;       // the server doesn't accept the session any more
    // Can inspect each reply before it is decoded; returns false to reject it.
    std::function<bool(NetReader&)> CommonCallback;

    Net();
    ~Net() override;

private:
    using Package = std::shared_ptr<NetPackage>;

    static Tracked* Session();  // target for callbacks that must not run after a log-out

    void OnCreate() override;
    void OnFrame() override;
    void OnQuit() override;

    Routine HttpGetRequest(Package package, std::shared_ptr<DataRequest> request);
    void OnHttpRespond(NetPackage& package, const DataRequest& request);
    void SocketRequest(const Package& package, std::string body);
    void OnSocketRespond(NetPackage& package);
    void OnPushCallback(NetPackage& package);
    void OnRespond(NetPackage& package);
    void ReadServerTime(const std::string& text);
    void OnUndecodableReply(NetPackage& package);  // handles a reply that is lost or can't be decoded
    void OnRequestRefused(NetPackage& package);
    void OnRequestFailed(NetPackage& package, eNetError type, const std::string& text);
    void MarkOutOfSync();
    bool IsPending(const GameAction& command) const;
    void OnNetError(eNetError type, int actionId, const std::string& msg);

    static inline Ref<Net> s_instance;
    std::unique_ptr<SocketConnect> mSocket;
    std::vector<Package> m_pendingRequests;
    int m_oldestValidMessageCounter = 0;  // replies to requests with a lower counter are outdated
    int64_t m_serverTimeOffset = 0;       // seconds by which the server's clock is ahead of the phone's
};
