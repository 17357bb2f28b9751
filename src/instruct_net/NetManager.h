#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <string>

#include "instruct_net/BaseRequest.h"
#include "instruct_net/GameSocket.h"
#include "platform/scene/Component.h"

class BaseResponse;

enum class ConnectMode { Short = 0, Long = 1 };

// Sends requests of the instruct protocol one at a time: the next one waits until the reply has been handled. A call is
// only ended by a reply that arrives on the same connection after the request was sent. The root object has one manager
// for the game server and one for the chat server.
class NetManager : public Component {
public:
    ConnectMode connectMode = ConnectMode::Short;
    bool sendHeartBeat = true;
    float heartBeatInterval = 65;  // seconds without a request until the next heartbeat
    float rpcMaxTime = 60;         // seconds to wait for a reply before disconnecting

    void Init();  // must be called before the first request
    void StartConnect(const std::string& ip, int port);
    void Disconnet();
    // Reconnects. Calls that were pending or queued at that time fail once the connection is back.
    void Reconnect();

    // The handler gets the decoded reply; onFailed is called if the call ends without one.
    using ReplyHandler = Handler<BaseResponse*>;
    void SendRequestInQueue(BaseRequest request, ReplyHandler handler = nullptr, Handler<> onFailed = nullptr);
    void OnLogOut();  // drops all pending calls

    INetConnection* Connection() const { return curConnection.get(); }
    void OnNetTimeOut() { connectTimeOut = true; }  // raises the time-out event in the next frame

private:
    struct Call {
        BaseRequest request;
        ReplyHandler handler;
        Handler<> onFailed;
        std::optional<ResponseInstruction> expectedResponse;
        bool isCancelledByReconnect = false;
    };

    void OnFrame() override;
    void OnQuit() override { Disconnet(); }

    void SendRequestDirect(Call call);
    void FinishCall(BaseResponse* reply);  // reply: null if the call failed
    void OnPacket(const BasePacket& packet);
    bool IsExpectedResponse(const BasePacket& packet) const;  // true if it is the reply to the pending call
    void OnNetConnect();
    void OnReconnectSuccess();
    void OnReconnectTimeOut();
    void CancelReconnect();
    void HeartBeat();

    std::unique_ptr<INetConnection> curConnection;
    std::string conIp;
    int conPort = 0;
    std::deque<Call> requestQueue;
    std::optional<Call> m_pendingCall;
    float curRpcLeft = 0;
    bool m_sendsHeartbeats = false;
    float curHeartBeatInterval = 0;
    bool connectTimeOut = false;
};
