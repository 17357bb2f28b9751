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

// One connection to the server with the thread that serves it: it connects, sends, and cuts what arrives into packets.
// What happened is told on the main thread, when it is asked for.
class PacketLine {
public:
    static constexpr int TimeLimit = 5000;  // milliseconds, to connect as to send

    struct Event {
        enum Kind { Connected, TimeOut, Received, Closed } kind{};
        BasePacket packet;
    };

    PacketLine(std::string host, int port);
    // For a single request: ends with its answer (for one without, with whatever comes), or when none has come for as
    // long as a call may take.
    PacketLine(std::string host, int port, std::string request, std::optional<ResponseInstruction> answer);
    ~PacketLine();

    void Send(std::string bytes);
    bool Next(Event& event);  // the oldest that wasn't asked for yet
    bool IsOver() const;      // not connected any more, or never
    bool IsConnected() const { return m_socket.IsConnected(); }

private:
    void Begin(std::string host, int port);
    void Work(const std::stop_token& stop, const std::string& host, int port);
    bool SendAll();
    bool TakePackets(std::string& received);
    void Tell(Event event);

    const bool m_isShort = false;
    const std::optional<ResponseInstruction> m_answer;
    mutable std::mutex m_mutex;
    std::deque<std::string> m_outgoing;
    std::deque<Event> m_events;
    bool m_isOver = false;

    TcpConnection m_socket;
    Worker m_thread;
};

// How a manager talks to its server: over one lasting connection, or over one for each request.
class INetConnection {
public:
    virtual ~INetConnection() = default;
    virtual void StartConnect(const std::string& ip, int port) = 0;
    virtual void Disconnect() = 0;
    virtual void SendRequest(const BasePacket& packet, std::optional<ResponseInstruction> answer) = 0;
    virtual void Update() = 0;  // each frame: tells what has happened

    HandlerList<> OnConnected, OnTimeOut, OnDisconnected;
    HandlerList<bool> OnLoading;  // true when something is sent, false when something has come
    HandlerList<const BasePacket&> OnPacket;

protected:
    void Tell(const PacketLine::Event& event);
};

class LongConnection : public INetConnection {
public:
    void StartConnect(const std::string& ip, int port) override;  // does nothing if it is connected or connecting
    void Disconnect() override;
    void SendRequest(const BasePacket& packet, std::optional<ResponseInstruction> answer) override;
    void Update() override;

    void SendMessage(const std::string& text);  // without a packet around it; waits for the end of connecting
    bool IsConnected() const { return m_line && m_line->IsConnected(); }
    void ConnectTimeOut() { OnTimeOut.Call(); }

private:
    bool HasLine() const { return m_line && !m_line->IsOver(); }  // connected or connecting

    std::unique_ptr<PacketLine> m_line;
};

class ShortConnection : public INetConnection {
public:
    void StartConnect(const std::string& ip, int port) override;  // remembers where to; says so at once
    void Disconnect() override;
    void SendRequest(const BasePacket& packet, std::optional<ResponseInstruction> answer) override;
    void Update() override;

private:
    std::string m_ip;
    int m_port = 0;
    std::list<std::shared_ptr<PacketLine>> m_lines;  // whose answers are still waited for
};
