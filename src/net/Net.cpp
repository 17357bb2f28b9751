/*
 * Sends requests over HTTP or TCP and brings each reply to its action and callbacks. Send encodes
 * the request and puts its package in m_pendingRequests; the HTTP coroutine or OnFrame takes it
 * out once the reply or an error is there. Both transports then meet in OnRespond,
 * OnRequestRefused or OnRequestFailed. OnRespond decodes the reply, applies it and then calls
 * back, in this order. It compares the request's counter with m_oldestValidMessageCounter to
 * detect replies that may be older than the player's state.
 */
#include "net/Net.h"

#include <algorithm>
#include <cstdio>
#include <stdexcept>

#include "app/ui/NetLoadingMask.h"
#include "app/ui/TipPool.h"
#include "net/ActionFactory.h"
#include "net/NetPackage.h"
#include "net/SocketConnect.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/scene/Time.h"
#include "platform/services/Http.h"
#include "player/UserInfo.h"

Net::Net() = default;
Net::~Net() = default;

void Net::OnCreate() {
    // A second Net destroys its own object and registers nothing, so the first one keeps its
    // pending requests and its socket.
    if (s_instance) {
        Destroy(gameObject);
        return;
    }
    s_instance = this;
    gameObject->KeepAcrossScenes();
    NetErrorCallback.Add({this, &Net::OnNetError});
}

void Net::Send(ActionType action, Handler<ActionResult*> callback, const ActionParam& actionParam, bool bShowLoading,
               Handler<> onFailed) {
    const int id = static_cast<int>(action);
    const auto package = std::make_shared<NetPackage>();
    package->onFailed = std::move(onFailed);
    package->Player = UserInfo::Session();
    package->Action = ActionFactory::Create(id);
    // Unlike the failures further down, an unknown id also throws, after onFailed has run.
    if (!package->Action) {
        package->onFailed();
        throw std::invalid_argument(Format("Not found {0} of GameAction object.", id));
    }
    package->Action->Callback.push_back(std::move(callback));

    // Read the address now: the payment code changes it for a single call only.
    const std::string url = NetWriter::GetUrl();
    const bool isSocket = NetWriter::IsSocket();
    std::string body;
    try {
        body = package->Action->Send(actionParam);
    } catch (const std::exception& error) {
        Log::Error(Format("Action {0} can't be sent:{1}", id, error.what()));
    }
    // Also reached after an exception, with an empty body, so the writer is reset on both paths
    // before the next request.
    NetWriter::resetData();
    Net* const net = Instance();
    if (!net) Log::Error(Format("Action {0} can't be sent: there is no action client", id));
    if (!net || body.empty()) return package->onFailed();
    // This check needs Action->Send to have run, since IsPending compares the encoded Fields. It
    // must also come before the push_back below, or the command would find itself.
    if (package->Action->Kind == Command && net->IsPending(*package->Action)) {
        SimpleTip::ShowTip("刚才的操作还在进行，请稍候");
        return package->onFailed();
    }
    package->SendTime = Time::RealNow();
    net->m_pendingRequests.push_back(package);
    // TCP requests leave here with ShowsLoadingMask still false, so they raise no eStartRequest
    // and don't count in IsWaitingForReply.
    if (isSocket) return net->SocketRequest(package, std::move(body));
    auto request = Http::Post(url, std::move(body));
    package->ShowsLoadingMask = bShowLoading;
    if (bShowLoading) net->RequestNotify.Call(Status::eStartRequest);
    net->StartRoutine(net->HttpGetRequest(package, std::move(request)));
}

Tracked* Net::Session() {
    return UserInfo::Session();
}

DateTime Net::ServerTime() {
    return {Clock::Now() + (Instance() ? Instance()->m_serverTimeOffset : 0)};
}

// Reads the time in a reply's header. Text in another format is ignored.
void Net::ReadServerTime(const std::string& text) {
    DateParts time;
    const int parsedNumberCount = std::sscanf(text.c_str(), "%d-%d-%d %d:%d:%d", &time.year, &time.month, &time.day,
                                              &time.hour, &time.minute, &time.second);
    // If the header's time comes to 1000 seconds while the phone's clock is at 940, the offset is
    // 60. ServerTime then returns 1000 and counts on with the phone's clock.
    if (parsedNumberCount == 6) m_serverTimeOffset = DateTime::FromLocal(time).seconds - Clock::Now();
}

bool Net::IsPending(const GameAction& command) const {
    // Fields starts with the action id, so the same action with other values doesn't match.
    // Requests from before a log-out have no Player left and don't block a new session.
    return std::ranges::any_of(
        m_pendingRequests, [&](const Package& each) { return each->Player && each->Action->Fields == command.Fields; });
}

Routine Net::HttpGetRequest(Package package, std::shared_ptr<DataRequest> request) {
    // The parameters are taken by value so that the coroutine shares ownership of the package and
    // the request while it waits.
    co_await Until(&request->isDone);
    // Removed before the reply is handled, so that a callback can send the same command again.
    std::erase(m_pendingRequests, package);
    OnHttpRespond(*package, *request);
}

bool Net::IsWaitingForReply() const {
    return std::ranges::any_of(m_pendingRequests, [](const Package& each) {
        return each->ShowsLoadingMask && each->Player && Time::RealNow() - each->SendTime < NetLoadingMask::MaxSeconds;
    });
}

void Net::OnHttpRespond(NetPackage& package, const DataRequest& request) {
    // Raised before the Player check, so the end is reported even if the player has logged out in
    // the meantime.
    RequestNotify.Call(Status::eEndRequest);
    if (!package.Player) return;
    if (request.Failed())
        OnRequestFailed(package, eNetError::eConnectFailed, request.error);
    else if (!package.Reader.pushNetStream(request.bytes))
        OnUndecodableReply(package);
    else if (package.Reader.Success())
        OnRespond(package);
    else
        OnRequestRefused(package);
}

// Sends a request again, with its callbacks.
static void Repeat(NetPackage& package) {
    GameAction& action = *package.Action;
    // Send makes a new package with a new message counter. The callbacks can be moved because the
    // old package isn't used again.
    Net::Send(static_cast<ActionType>(action.ActionId), std::move(action.Callback.front()), action.param,
              package.ShowsLoadingMask, std::move(package.onFailed));
}

void Net::OnRespond(NetPackage& package) {
    GameAction& action = *package.Action;
    ReadServerTime(package.Reader.StrTime());
    // If m_oldestValidMessageCounter is 9, the reply to request 8 may be stale and the reply to
    // request 9 isn't. A stale reply to a repeatable query is dropped and requested again; others
    // are still applied, followed by a reload unless Apply accepts them.
    const bool mayBeStale = action.MsgId < m_oldestValidMessageCounter;
    if (mayBeStale && action.IsRepeatable()) return Repeat(package);
    const int nextMessageCounter = NetWriter::MsgId();  // read before Apply, whose requests get up-to-date replies
    const bool isAccepted = !CommonCallback || CommonCallback(package.Reader);
    // The steps stop at the first failure. For a Command this leads to a reload, because the
    // server has already reported success while its changes are missing here.
    if (!isAccepted || !action.TryDecodePackage(package.Reader) || !action.TryApply()) {
        Log::Line("Decode package fail.");
        return OnUndecodableReply(package);
    }
    // A late reply may have overwritten newer state, so the state must be reloaded.
    if (mayBeStale && !action.AcceptsStaleReply()) MarkOutOfSync();
    // The maximum keeps a higher limit if MarkOutOfSync has run since nextMessageCounter was read.
    if (action.Kind == Command) {
        // The server may have answered the other pending requests before this one.
        m_oldestValidMessageCounter = std::max(m_oldestValidMessageCounter, nextMessageCounter);
        CommandApplied.Call();
    }
    // Comes last, so that the callback sees the updated state. The result belongs to the action
    // and goes with it.
    action.OnCallback(action.GetResponseData());
}

void Net::OnUndecodableReply(NetPackage& package) {
    // A lost Query has changed nothing on the server, so only a Command needs the reload.
    if (package.Action->Kind == Command) MarkOutOfSync();
    package.onFailed();
}

void Net::OnRequestRefused(NetPackage& package) {
    const bool isLoggedOut = package.Reader.StatusCode() == NetReader::NetLoggedOut;
    const std::string reason = package.Reader.Description();
    // The message box survives the change to the login scene, unlike a toast.
    const bool showsMessageBox = isLoggedOut || package.Action->Kind == LoginQuery;
    // With an empty text, OnNetError logs the error but shows no toast, so the reason doesn't
    // appear twice.
    NetErrorCallback.Call(eNetError::eConnectFailed, package.Action->ActionId, showsMessageBox ? "" : reason);
    if (isLoggedOut) LoggedOut.Call();
    if (showsMessageBox) MessageBox::ShowMessage("提示", reason, false, nullptr);
    // Checked again because the handlers above may have ended the session, and onFailed must not
    // run after that.
    if (package.Player) package.onFailed();
}

void Net::OnRequestFailed(NetPackage& package, eNetError type, const std::string& text) {
    NetErrorCallback.Call(type, package.Action->ActionId, text);
    // A lost connection doesn't tell whether the server has carried out the request, so it is
    // treated like an unreadable reply.
    OnUndecodableReply(package);
}

// Replies to requests sent before this point are outdated from now on.
void Net::MarkOutOfSync() {
    // Set before the handlers run, so that the requests they send to reload the state aren't
    // outdated themselves.
    m_oldestValidMessageCounter = NetWriter::MsgId();
    StateOutOfSync.Call();
}

void Net::OnNetError(eNetError, int actionId, const std::string& msg) {
    Log::Error(Format("Net error:{0}-{1}", actionId, msg));
    if (!msg.empty()) SimpleTip::ShowTip(msg);
}

// ---- TCP transport, for addresses without "http"

void Net::SocketRequest(const Package& package, std::string body) {
    if (!mSocket) {
        const std::vector<std::string> parts = Text::Split(NetWriter::GetUrl(), ":");
        // The address must have exactly two parts, host and port, as in "host:9001".
        const auto port = parts.size() == 2 ? ParseInt(parts[1]) : std::nullopt;
        if (!port) {
            Log::Error("Url is error:" + NetWriter::GetUrl());
            // Without this, the package would stay pending and block the same command from then
            // on.
            std::erase(m_pendingRequests, package);
            return package->onFailed();
        }
        mSocket = std::make_unique<SocketConnect>(parts[0], *port);
    }
    mSocket->Send(std::move(body), package);
}

void Net::ReBuildHearbeat() {
    if (mSocket) mSocket->ReBuildHearbeat();
}

void Net::OnFrame() {
    if (!mSocket) return;
    mSocket->Update();
    // Each frame handles at most one reply and one push. As with HTTP, the package leaves the list
    // before its callbacks run.
    if (const Package package = mSocket->Dequeue()) {
        std::erase(m_pendingRequests, package);
        OnSocketRespond(*package);
    }
    if (const Package package = mSocket->DequeuePush()) OnPushCallback(*package);
}

void Net::OnSocketRespond(NetPackage& package) {
    if (!package.Player) return;
    if (!package.ErrorMsg.empty())
        OnRequestFailed(package, package.IsOverTime ? eNetError::eTimeOut : eNetError::eConnectFailed,
                        package.ErrorMsg);
    else if (package.Reader.Success())
        OnRespond(package);
    else
        OnRequestRefused(package);
}

// Handles a message that the server pushes without a request. Only its Apply runs, since no caller has set a callback.
void Net::OnPushCallback(NetPackage& package) {
    const int id = package.Reader.ActionId();
    if (id == SocketConnect::HeartbeatActionId) return;
    package.Action = ActionFactory::Create(id);
    if (!package.Action) return Log::Error(Format("Not found {0} of GameAction object.", id));
    package.Action->Kind = Query;  // a push counts as a Query: if it is damaged, the player's state isn't reloaded
    package.Action->MsgId = m_oldestValidMessageCounter;
    // The counter set above equals the limit, so a push never counts as stale. Repeat would need a
    // callback, and a push has none.
    OnRespond(package);
}

void Net::OnQuit() {
    mSocket.reset();
}
