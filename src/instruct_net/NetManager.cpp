/*
 * Keeps at most one call waiting for a reply and queues the others behind it. SendRequestInQueue
 * sends at once if nothing is pending, OnPacket matches the reply with m_pendingCall and finishes
 * it, and OnFrame then sends the next queued call. OnFrame also delivers the connection's events
 * and runs the reply time limit and the heartbeats. After a disconnect, calls stay where they are
 * until a successful Reconnect fails them or OnLogOut drops them.
 */
#include "instruct_net/NetManager.h"

#include <utility>

#include "app/EventManager.h"
#include "app/ui/TipPool.h"
#include "instruct_net/Requests.h"
#include "instruct_net/ResponseMap.h"
#include "platform/scene/Time.h"

void NetManager::Init() {
    // A second Init keeps the connection and doesn't add the handlers twice. Changing connectMode
    // afterwards has no effect.
    if (curConnection) return;
    if (connectMode == ConnectMode::Long) {
        curConnection = std::make_unique<LongConnection>();
    } else {
        curConnection = std::make_unique<ShortConnection>();
    }
    connectTimeOut = false;
    curConnection->OnConnected.Add({this, &NetManager::OnNetConnect});
    curConnection->OnPacket.Add({this, &NetManager::OnPacket});
}

void NetManager::StartConnect(const std::string& ip, int port) {
    if (!curConnection) return;
    conIp = ip;
    conPort = port;
    curConnection->StartConnect(ip, port);
}

void NetManager::Disconnet() {
    if (!curConnection) return;
    // Otherwise the reconnect handlers would remain and fire on a later, ordinary connect.
    CancelReconnect();
    curConnection->Disconnect();
}

void NetManager::SendRequestInQueue(BaseRequest request, ReplyHandler handler, Handler<> onFailed) {
    if (!curConnection) return onFailed();
    // Every request restarts the countdown, heartbeats included, so they are only sent after a
    // quiet interval.
    curHeartBeatInterval = heartBeatInterval;
    Call call{std::move(request), std::move(handler), std::move(onFailed), {}};
    // FinishCall clears m_pendingCall before it runs the handler, so a request made in a reply
    // handler goes out ahead of those already queued.
    if (m_pendingCall) {
        requestQueue.push_back(std::move(call));
    } else {
        SendRequestDirect(std::move(call));
    }
}

void NetManager::SendRequestDirect(Call call) {
    const BasePacket packet = call.request.MakePacket();
    curRpcLeft = rpcMaxTime;
    // A request without an entry in the map expects no reply: it never becomes pending, and
    // neither of its handlers is called.
    if (const auto* reply = ResponseMap::instance().GetResponseByRequest(call.request.inst))
        call.expectedResponse = reply->inst;
    const auto expectedResponse = call.expectedResponse;
    // Stored before sending, because SendRequest can run disconnect handlers, which should find
    // the call pending.
    if (expectedResponse) m_pendingCall = std::move(call);  // a request without a reply is finished once it is sent
    curConnection->SendRequest(packet, expectedResponse);
}

void NetManager::OnPacket(const BasePacket& packet) {
    packet.CopyToCurrentHeader();
    // Other packets, such as those the server sends unasked, are handled with subject 0.
    BaseResponse* reply =
        ResponseMap::instance().Action(packet, IsExpectedResponse(packet) ? m_pendingCall->request.subject : 0);
    if (IsExpectedResponse(packet))
        FinishCall(reply);  // check again: handling the packet may have logged the player out
}

bool NetManager::IsExpectedResponse(const BasePacket& packet) const {
    return m_pendingCall && static_cast<uint16_t>(*m_pendingCall->expectedResponse) == packet.instruct;
}

// Resets m_pendingCall first: the handler may start the next call.
void NetManager::FinishCall(BaseResponse* reply) {
    const Call call = std::move(*std::exchange(m_pendingCall, std::nullopt));
    if (!reply) return call.onFailed();
    CallSafely("instruct reply", [&] { call.handler(reply); });
    reply->Processed();
}

void NetManager::OnLogOut() {
    // The calls are dropped without onFailed, and before Disconnet, so its handlers find no call
    // left.
    requestQueue.clear();
    m_pendingCall.reset();
    m_sendsHeartbeats = false;  // no heartbeats until the next connection
    Disconnet();
}

void NetManager::OnFrame() {
    if (!curConnection) return;
    // Comes first, so a reply that has already arrived ends its call before the time limit is
    // checked, and the next call can leave in the same frame.
    curConnection->Update();
    if (m_pendingCall) {
        curRpcLeft -= Time::Delta();
        if (curRpcLeft <= 0) {
            // The call stays pending after the disconnect, so the limit starts again; otherwise
            // Disconnet would run in every frame.
            curRpcLeft = rpcMaxTime;
            Disconnet();
        }
    } else if (!requestQueue.empty()) {
        Call nextCall = std::move(requestQueue.front());
        requestQueue.pop_front();
        SendRequestDirect(std::move(nextCall));
    }
    if (m_sendsHeartbeats) HeartBeat();
    if (std::exchange(connectTimeOut, false)) EventManager::DispatchSimpleEvent(CustomEventType::NetTimeOut);
}

void NetManager::OnNetConnect() {
    m_sendsHeartbeats = sendHeartBeat;
}

void NetManager::HeartBeat() {
    curHeartBeatInterval -= Time::UnscaledDelta();
    if (curHeartBeatInterval <= 0) SendRequestInQueue(HeartBeatRequest());
}

void NetManager::Reconnect() {
    if (!curConnection) return;
    // Marks only the calls that exist now. Calls queued while reconnecting stay unmarked and are
    // sent afterwards.
    if (m_pendingCall) m_pendingCall->isCancelledByReconnect = true;
    for (Call& call : requestQueue) call.isCancelledByReconnect = true;
    // Removes handlers left by an earlier attempt, so that repeated calls don't add them twice.
    CancelReconnect();
    // Both handlers must be in place before StartConnect, because ShortConnection calls
    // OnConnected from inside it.
    curConnection->OnTimeOut.Add({this, &NetManager::OnReconnectTimeOut});
    curConnection->OnConnected.Add({this, &NetManager::OnReconnectSuccess});
    curConnection->StartConnect(conIp, conPort);
}

void NetManager::CancelReconnect() {
    curConnection->OnTimeOut.Remove({this, &NetManager::OnReconnectTimeOut});
    curConnection->OnConnected.Remove({this, &NetManager::OnReconnectSuccess});
}

void NetManager::OnReconnectSuccess() {
    CancelReconnect();
    SimpleTip::ShowTip("重新连接成功");
    connectTimeOut = false;
    std::vector<Call> cancelledCalls;
    if (m_pendingCall && m_pendingCall->isCancelledByReconnect)
        cancelledCalls.push_back(std::move(*std::exchange(m_pendingCall, std::nullopt)));
    // New calls join at the back, so the marked ones are all at the front and the loop can stop at
    // the first unmarked one.
    while (!requestQueue.empty() && requestQueue.front().isCancelledByReconnect) {
        cancelledCalls.push_back(std::move(requestQueue.front()));
        requestQueue.pop_front();
    }
    // Runs after the queue is cleaned up, since onFailed may send new requests.
    for (const Call& call : cancelledCalls) call.onFailed();
}

void NetManager::OnReconnectTimeOut() {
    // The marked calls are kept and fail once a later Reconnect succeeds.
    Disconnet();
}
