#pragma once

#include <memory>
#include <string>

#include "net/ActionResult.h"
#include "net/ActionType.h"
#include "platform/scene/Component.h"

class GameAction;
struct DataRequest;

// The one door to the game server and the pay centre. It comes with the app root's template and survives scene changes.
class Net : public Component {
public:
    enum class Status { eStartRequest = 0, eEndRequest = 1 };
    enum class eNetError { eConnectFailed = 0, eTimeOut = 1 };

    // Sends a request. The callback gets what was read from the reply (null for the few messages that keep nothing),
    // which lives as long as the call. A refused or failed request ends in a toast instead; the failure notice, if
    // any, is told of every request that ends without its callback. What identifies a request travels with its
    // callback: {this, [this, id](ActionResult* result) { ... }}.
    static void Send(ActionType action, Handler<ActionResult*> callback, const ActionParam& params, bool showLoading,
                     Handler<> onFailed = nullptr);

    static Net* Instance() { return s_instance; }

    // The start of every request that shows loading, and the end of every request.
    HandlerList<Status> RequestNotify;
    HandlerList<eNetError, int, const std::string&> NetErrorCallback;  // kind, action id, the server's or our text

private:
    static inline Net* s_instance = nullptr;
};
