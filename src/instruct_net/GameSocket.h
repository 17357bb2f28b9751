#pragma once

#include <deque>
#include <list>
#include <memory>
#include <mutex>
#include <optional>
#include <string>

#include "instruct_net/BasePacket.h"
#include "instruct_net/Instructions.h"
#include "platform/base/Tracked.h"
#include "platform/services/Tcp.h"
#include "platform/services/Threads.h"

// One connection to the server and its thread, which connects, sends, and splits received data into packets. Events are
// queued and polled on the main thread.
class PacketConnection {
public:
    static constexpr int TimeoutMilliseconds = 5000;  // in milliseconds, for connecting and for sending

    struct Event {
        enum Kind { Connected, TimeOut, Received, Closed } kind{};
        BasePacket packet;
    };

    PacketConnection(std::string host, int port);
    // Opens a connection for a single request. It closes after the reply (after any packet if expectedResponse is
    // empty), or when the request has timed out.
    PacketConnection(std::string host, int port, std::string request,
                     std::optional<ResponseInstruction> expectedResponse);
    ~PacketConnection();

    void Send(std::string bytes);
    bool PopEvent(Event& event);  // removes the oldest queued event; false if there is none
    bool IsClosed() const;        // true if the connection was closed or never succeeded
    bool IsConnected() const { return m_socket.IsConnected(); }

private:
    void StartThread(std::string host, int port);
    void RunIoLoop(const std::stop_token& stop, const std::string& host, int port);
    bool SendQueued();
    bool SplitPackets(std::string& received);
    void Dispatch(Event event);

    const bool m_isForSingleRequest = false;
    const std::optional<ResponseInstruction> m_expectedResponse;
    mutable std::mutex m_mutex;
    std::deque<std::string> m_unsentData;
    std::deque<Event> m_undeliveredEvents;
    bool m_isClosed = false;

    TcpConnection m_socket;
    Worker m_thread;
};

// How a NetManager reaches its server: over one lasting connection, or with a new one for each request.
class INetConnection {
public:
    virtual ~INetConnection() = default;
    virtual void StartConnect(const std::string& ip, int port) = 0;
    virtual void Disconnect() = 0;
    virtual void SendRequest(const BasePacket& packet, std::optional<ResponseInstruction> expectedResponse) = 0;
    virtual void Update() = 0;  // once a frame: delivers queued events

    HandlerList<> OnConnected, OnTimeOut, OnDisconnected;
    HandlerList<bool> OnLoading;  // called with true after sending, with false after receiving
    HandlerList<const BasePacket&> OnPacket;

protected:
    void Dispatch(const PacketConnection::Event& event);
};

class LongConnection : public INetConnection {
public:
    void StartConnect(const std::string& ip, int port) override;  // does nothing if already connected or connecting
    void Disconnect() override;
    void SendRequest(const BasePacket& packet, std::optional<ResponseInstruction> expectedResponse) override;
    void Update() override;

    void SendMessage(const std::string& text);  // sends text without a packet header; queued until connected
    bool IsConnected() const { return m_connection && m_connection->IsConnected(); }
    void ConnectTimeOut() { OnTimeOut.Call(); }

private:
    bool HasConnection() const {
        return m_connection && !m_connection->IsClosed();
    }  // true while connected or connecting

    std::unique_ptr<PacketConnection> m_connection;
};

class ShortConnection : public INetConnection {
public:
    // Stores the address and reports success at once: each request opens its own connection.
    void StartConnect(const std::string& ip, int port) override;
    void Disconnect() override;
    void SendRequest(const BasePacket& packet, std::optional<ResponseInstruction> expectedResponse) override;
    void Update() override;

private:
    std::string m_serverIp;
    int m_serverPort = 0;
    std::list<std::shared_ptr<PacketConnection>> m_pendingConnections;  // connections whose reply is still pending
};
