/*
 * Runs each TCP connection on its own thread and passes work across through two queues guarded by
 * one mutex. Send fills m_unsentData, which the I/O loop writes to the socket; received bytes are
 * cut into packets and return as events that PopEvent hands out in order. LongConnection keeps one
 * such connection, ShortConnection opens one per request, and both deliver the events from Update,
 * so packet handlers run on the thread that calls it.
 */
#include "instruct_net/GameSocket.h"

#include <algorithm>
#include <chrono>

#include "platform/base/Log.h"

PacketConnection::PacketConnection(std::string host, int port) {
    StartThread(std::move(host), port);
}

PacketConnection::PacketConnection(std::string host, int port, std::string request,
                                   std::optional<ResponseInstruction> answer)
    : m_isForSingleRequest(true), m_expectedResponse(answer) {
    // Needs no lock, because the thread doesn't exist yet. It must come before StartThread so that
    // the first SendQueued finds the request.
    m_unsentData.push_back(std::move(request));
    StartThread(std::move(host), port);
}

void PacketConnection::StartThread(std::string host, int port) {
    m_thread =
        Worker([this, host = std::move(host), port](const std::stop_token& stop) { RunIoLoop(stop, host, port); });
}

PacketConnection::~PacketConnection() {
    m_socket.Close();
    m_thread.Stop();
}

void PacketConnection::Send(std::string bytes) {
    std::lock_guard lock(m_mutex);
    m_unsentData.push_back(std::move(bytes));
}

bool PacketConnection::PopEvent(Event& event) {
    std::lock_guard lock(m_mutex);
    if (m_undeliveredEvents.empty()) return false;
    event = std::move(m_undeliveredEvents.front());
    m_undeliveredEvents.pop_front();
    return true;
}

// Turns true as soon as the final event is queued, so there may still be events to pop.
bool PacketConnection::IsClosed() const {
    std::lock_guard lock(m_mutex);
    return m_isClosed;
}

void PacketConnection::Dispatch(Event event) {
    std::lock_guard lock(m_mutex);
    // The flag and the event change under one lock: whoever sees IsClosed return true will find
    // the final event already queued.
    m_isClosed = event.kind == Event::TimeOut || event.kind == Event::Closed;
    m_undeliveredEvents.push_back(std::move(event));
}

// --- On the connection's thread

void PacketConnection::RunIoLoop(const std::stop_token& stop, const std::string& host, int port) {
    const bool isConnected = m_socket.Connect(host, port, TimeoutMilliseconds, stop);
    Log::Line(std::string("timeOut ") + (isConnected ? "True" : "False"));
    Dispatch({isConnected ? Event::Connected : Event::TimeOut, {}});
    if (!isConnected) return;
    using Clock = std::chrono::steady_clock;
    constexpr auto ResponseTimeout = std::chrono::seconds(60);
    // Counted from the successful connect, so a single request can take up to 5 seconds to connect
    // and then 60 more for its reply.
    const auto deadline = Clock::now() + ResponseTimeout;
    m_socket.RunIoLoop(
        stop, [&] { return SendQueued() && !(m_isForSingleRequest && Clock::now() > deadline); },
        [this](std::string& received) { return SplitPackets(received); });
    m_socket.Close();
    if (m_isForSingleRequest) Log::Warning("OnShortClose");
    // Queued after all Received events, so a reply is popped before the close. A failed connect
    // ends with TimeOut instead and never gets here.
    Dispatch({Event::Closed, {}});
}

bool PacketConnection::SendQueued() {
    std::deque<std::string> queuedData;
    {
        // Takes the whole queue at once and releases the lock before sending. A slow socket then
        // can't block callers of Send or PopEvent.
        std::lock_guard lock(m_mutex);
        queuedData.swap(m_unsentData);
    }
    // Sends in order and stops at the first failure; the messages behind it are dropped. An empty
    // queue counts as success.
    return std::ranges::all_of(queuedData, [&](const std::string& bytes) {
        if (m_socket.Send(bytes, TimeoutMilliseconds)) return true;
        Log::Error("void sendMessage error: " + m_socket.Error());
        return false;
    });
}

bool PacketConnection::SplitPackets(std::string& received) {
    // Stays false unless the lambda reaches its end, so an exception while extracting a packet
    // ends the connection.
    bool isOpen = false;
    CallSafely("void ReceiveCallback error", [&] {
        bool hasResponse = false;
        while (auto packet = BasePacket::ExtractPacket(received)) {
            // A connection waiting for Login_rp (2002) also passes on other packets, but only 2002
            // counts as its reply. Packets behind the reply in the same buffer are still
            // dispatched.
            hasResponse |= !m_expectedResponse || static_cast<uint16_t>(*m_expectedResponse) == packet->instruct;
            Dispatch({Event::Received, std::move(*packet)});
        }
        isOpen = !(m_isForSingleRequest && hasResponse);
    });
    return isOpen;
}

void INetConnection::Dispatch(const PacketConnection::Event& event) {
    switch (event.kind) {
        case PacketConnection::Event::Connected: OnConnected.Call(); break;
        case PacketConnection::Event::TimeOut: OnTimeOut.Call(); break;
        case PacketConnection::Event::Received:
            // Comes before OnPacket: a packet handler may send the next request, and its
            // OnLoading(true) must be the last word.
            OnLoading.Call(false);
            OnPacket.Call(event.packet);
            break;
        case PacketConnection::Event::Closed: break;
    }
}

void LongConnection::StartConnect(const std::string& ip, int port) {
    // An open or connecting connection is kept even if the new address differs; call Disconnect
    // first to change servers.
    if (HasConnection()) return;
    Update();  // deliver events of the previous connection first
    m_connection = std::make_unique<PacketConnection>(ip, port);
}

void LongConnection::Disconnect() {
    // Drops undelivered events too. The pointer is cleared before the handlers run, so one of them
    // may call StartConnect.
    m_connection.reset();
    OnDisconnected.Call();
}

void LongConnection::SendRequest(const BasePacket& packet, std::optional<ResponseInstruction>) {
    SendMessage(packet.toBytes());
}

void LongConnection::SendMessage(const std::string& text) {
    // Without a live connection the text is dropped and the handlers of OnDisconnected are told.
    if (!HasConnection()) return Disconnect();
    OnLoading.Call(true);
    m_connection->Send(text);
}

// Checks m_connection for each event, since a handler may close the connection.
void LongConnection::Update() {
    PacketConnection::Event event;
    while (m_connection && m_connection->PopEvent(event)) Dispatch(event);
}

// Close old connections: their late replies would be matched with the next requests.
void ShortConnection::StartConnect(const std::string& ip, int port) {
    m_pendingConnections.clear();
    m_serverIp = ip;
    m_serverPort = port;
    OnConnected.Call();
}

void ShortConnection::Disconnect() {
    m_pendingConnections.clear();
    OnDisconnected.Call();
}

void ShortConnection::SendRequest(const BasePacket& packet, std::optional<ResponseInstruction> expectedResponse) {
    OnLoading.Call(true);
    m_pendingConnections.push_back(
        std::make_shared<PacketConnection>(m_serverIp, m_serverPort, packet.toBytes(), expectedResponse));
}

// Iterates over a copy of the list, since a handler may close all connections or open new ones.
void ShortConnection::Update() {
    for (const auto& connection : std::list(m_pendingConnections)) {
        // Read before the events are popped. If it were read afterwards, a reply queued between
        // the last PopEvent and the check would be lost with the connection; this way, removal at
        // worst waits for the next Update.
        const bool isClosed = connection->IsClosed();
        PacketConnection::Event event;
        // Searches the real list before each event. The copy keeps the connection alive, but
        // events of one that a handler has removed must not be delivered.
        while (std::ranges::find(m_pendingConnections, connection) != m_pendingConnections.end() &&
               connection->PopEvent(event))
            Dispatch(event);
        if (isClosed) m_pendingConnections.remove(connection);
    }
}
