#include "instruct_net/NetManager.h"

#include <utility>

#include "app/EventManager.h"
#include "app/ui/TipPool.h"
#include "instruct_net/Requests.h"
#include "instruct_net/ResponseMap.h"
#include "platform/scene/Time.h"

void NetManager::Init() {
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
    ForgetReconnect();
    curConnection->Disconnect();
}

void NetManager::SendRequestInQueue(BaseRequest request, OnReply handler, Handler<> onFailed) {
    if (!curConnection) return onFailed();
    curHeartBeatInterval = heartBeatInterval;
    Call call{std::move(request), std::move(handler), std::move(onFailed), {}};
    if (m_call) {
        requestQueue.push_back(std::move(call));
    } else {
        SendRequestDirect(std::move(call));
    }
}

void NetManager::SendRequestDirect(Call call) {
    const BasePacket packet = call.request.Make();
    curRpcLeft = rpcMaxTime;
    if (const auto* reply = ResponseMap::instance().GetResponseByRequest(call.request.inst)) call.answer = reply->inst;
    const auto answer = call.answer;
    if (answer) m_call = std::move(call);  // a request without a reply is finished once it is sent
    curConnection->SendRequest(packet, answer);
}

void NetManager::OnPacket(const BasePacket& packet) {
    packet.TakeHead();
    BaseResponse* reply = ResponseMap::instance().Action(packet, IsAnswer(packet) ? m_call->request.subject : 0);
    if (IsAnswer(packet)) EndCall(reply);  // check again: handling the packet may have logged the player out
}

bool NetManager::IsAnswer(const BasePacket& packet) const {
    return m_call && static_cast<uint16_t>(*m_call->answer) == packet.instruct;
}

// Reset m_call first: the handler may start the next call.
void NetManager::EndCall(BaseResponse* reply) {
    const Call call = std::move(*std::exchange(m_call, std::nullopt));
    if (!reply) return call.onFailed();
    Guarded("instruct reply", [&] { call.handler(reply); });
    reply->Processed();
}

void NetManager::OnLogOut() {
    requestQueue.clear();
    m_call.reset();
    m_beats = false;  // no heartbeats until the next connection
    Disconnet();
}

void NetManager::OnFrame() {
    if (!curConnection) return;
    curConnection->Update();
    if (m_call) {
        curRpcLeft -= Time::Delta();
        if (curRpcLeft <= 0) {
            curRpcLeft = rpcMaxTime;
            Disconnet();
        }
    } else if (!requestQueue.empty()) {
        Call next = std::move(requestQueue.front());
        requestQueue.pop_front();
        SendRequestDirect(std::move(next));
    }
    if (m_beats) HeartBeat();
    if (std::exchange(connectTimeOut, false)) EventManager::DispatchSimpleEvent(CustomEventType::NetTimeOut);
}

void NetManager::OnNetConnect() {
    m_beats = sendHeartBeat;
}

void NetManager::HeartBeat() {
    curHeartBeatInterval -= Time::UnscaledDelta();
    if (curHeartBeatInterval <= 0) SendRequestInQueue(HeartBeatRequest());
}

void NetManager::Reconnect() {
    if (!curConnection) return;
    if (m_call) m_call->endsWithReconnect = true;
    for (Call& call : requestQueue) call.endsWithReconnect = true;
    ForgetReconnect();
    curConnection->OnTimeOut.Add({this, &NetManager::OnReconnectTimeOut});
    curConnection->OnConnected.Add({this, &NetManager::OnReconnectSuccess});
    curConnection->StartConnect(conIp, conPort);
}

void NetManager::ForgetReconnect() {
    curConnection->OnTimeOut.Remove({this, &NetManager::OnReconnectTimeOut});
    curConnection->OnConnected.Remove({this, &NetManager::OnReconnectSuccess});
}

void NetManager::OnReconnectSuccess() {
    ForgetReconnect();
    SimpleTip::ShowTip("重新连接成功");
    connectTimeOut = false;
    std::vector<Call> ended;
    if (m_call && m_call->endsWithReconnect) ended.push_back(std::move(*std::exchange(m_call, std::nullopt)));
    while (!requestQueue.empty() && requestQueue.front().endsWithReconnect) {
        ended.push_back(std::move(requestQueue.front()));
        requestQueue.pop_front();
    }
    for (const Call& call : ended) call.onFailed();
}

void NetManager::OnReconnectTimeOut() {
    Disconnet();
}
