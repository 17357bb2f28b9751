#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "net/ActionResult.h"
#include "net/ActionType.h"
#include "platform/scene/Component.h"

class GameAction;
class NetReader;
class SocketConnect;
struct DataRequest;
struct NetPackage;

// The one door to the game server and the pay centre. It comes with the app root's template and survives scene changes.
class Net : public Component {
public:
    enum class Status { eStartRequest = 0, eEndRequest = 1 };
    enum class eNetError { eConnectFailed = 0, eTimeOut = 1 };

    // Sends a request. The callback gets what was read from the reply (null for the few messages that keep nothing),
    // which lives as long as the call. A refused or failed request ends in a toast instead; the failure notice, if
    // any, is told of every request that ends without its callback. What identifies a request travels with its
    // callback: {this, [this, id](ActionResult* result) { ... }}.
    //
    // A deed that is under way isn't sent a second time: the player is told so, and the second one has failed. What a
    // reply changes is done by its message's Apply; after a deed whose reply was lost, all of the state is fetched
    // anew.
    //
    // A request ends with the player who sent it: after a log-out its reply changes nothing and nobody hears of it. One
    // whose reply is for a window that the player may have left by then takes UntilHidden(&Window::OnReply).
    static void Send(ActionType action, Handler<ActionResult*> callback = nullptr, const ActionParam& actionParam = {},
                     bool bShowLoading = true, Handler<> onFailed = nullptr);
    // For a callback that needs nothing of the reply, or one value alone: mostly the code that says how it went, or a
    // record of all.
    static Handler<ActionResult*> Then(Handler<> callback);
    template <class Value>
    static Handler<ActionResult*> Then(Handler<Value> callback, const char* key = "result") {
        return {Session(),
                [callback, key](ActionResult* result) { callback(result->Get<std::remove_cvref_t<Value>>(key)); }};
    }

    static Net* Instance() { return s_instance.Get(); }

    void ReBuildHearbeat();  // of a lasting connection, after the session has changed
    bool IsWaiting() const;  // for a reply to the player over HTTP that shows loading, unless it takes too long

    // The start of every request over HTTP that shows loading, and the end of every one.
    HandlerList<Status> RequestNotify;
    HandlerList<eNetError, int, const std::string&> NetErrorCallback;  // kind, action id, what to tell the player
    HandlerList<> StateOutOfSync;  // a deed's reply was lost, or has overtaken one that changes the state
    HandlerList<> LoggedOut;       // the server doesn't know the player (any more)
    // May look at every reply first; one that it turns down isn't decoded.
    std::function<bool(NetReader&)> CommonCallback;

    Net();
    ~Net() override;

private:
    using Package = std::shared_ptr<NetPackage>;

    static Tracked* Session();  // what ends with the player

    void OnCreate() override;
    void OnFrame() override;
    void OnQuit() override;

    Routine HttpGetRequest(Package package, std::shared_ptr<DataRequest> request);
    void OnHttpRespond(NetPackage& package, const DataRequest& request);
    void SocketRequest(const Package& package, std::string body);
    void OnSocketRespond(NetPackage& package);
    void OnPushCallback(NetPackage& package);
    void OnRespond(NetPackage& package);
    void OnUnread(NetPackage& package);  // there is a reply, but nobody can say what it means
    void OnRefused(NetPackage& package);
    void OnFailed(NetPackage& package, eNetError type, const std::string& text);
    void MarkOutOfSync();
    bool IsUnderWay(const GameAction& deed) const;
    void OnNetError(eNetError type, int actionId, const std::string& msg);

    static inline Ref<Net> s_instance;
    std::unique_ptr<SocketConnect> mSocket;
    std::vector<Package> m_underWay;
    int m_knownFrom = 0;  // the answers to requests before this one tell of an older state
};
