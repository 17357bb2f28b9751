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

// Calls over the instruct protocol, one at a time: the others wait until its reply has been handled. Only a reply that
// came after a call and over its own connection ends it. The app root has one for the game server and one for chat.
class NetManager : public Component {
public:
    ConnectMode connectMode = ConnectMode::Short;
    bool sendHeartBeat = true;
    float heartBeatInterval = 65;  // seconds without a request
    float rpcMaxTime = 60;         // seconds; then the connection is given up

    void Init();  // nothing is sent before
    void StartConnect(const std::string& ip, int port);
    void Disconnet();
    // Connects again; once that is done, the calls that waited when it began have failed.
    void Reconnect();

    // The handler gets the reply as it was read. A failure notice, if any, is told of every call that ends without it.
    using OnReply = Handler<BaseResponse*>;
    void SendRequestInQueue(BaseRequest request, OnReply handler = nullptr, Handler<> onFailed = nullptr);
    void OnLogOut();  // ends the player's calls

    INetConnection* Connection() const { return curConnection.get(); }
    void OnNetTimeOut() { connectTimeOut = true; }  // told to the game on the next frame

private:
    struct Call {
        BaseRequest request;
        OnReply handler;
        Handler<> onFailed;
        std::optional<ResponseInstruction> answer;
        bool endsWithReconnect = false;
    };

    void OnFrame() override;
    void OnQuit() override { Disconnet(); }

    void SendRequestDirect(Call call);
    void EndCall(BaseResponse* reply);  // null: it failed
    void OnPacket(const BasePacket& packet);
    bool IsAnswer(const BasePacket& packet) const;  // to the call that waits
    void OnNetConnect();
    void OnReconnectSuccess();
    void OnReconnectTimeOut();
    void ForgetReconnect();
    void HeartBeat();

    std::unique_ptr<INetConnection> curConnection;
    std::string conIp;
    int conPort = 0;
    std::deque<Call> requestQueue;
    std::optional<Call> m_call;  // that waits for its reply
    float curRpcLeft = 0;
    bool m_beats = false;
    float curHeartBeatInterval = 0;
    bool connectTimeOut = false;
};
