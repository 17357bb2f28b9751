#include "instruct_net/GameSocket.h"

#include <algorithm>
#include <chrono>

#include "platform/base/Log.h"

PacketLine::PacketLine(std::string host, int port) {
    Begin(std::move(host), port);
}

PacketLine::PacketLine(std::string host, int port, std::string request, std::optional<ResponseInstruction> answer)
    : m_isShort(true), m_answer(answer) {
    m_outgoing.push_back(std::move(request));
    Begin(std::move(host), port);
}

void PacketLine::Begin(std::string host, int port) {
    m_thread = Worker([this, host = std::move(host), port](const std::stop_token& stop) { Work(stop, host, port); });
}

PacketLine::~PacketLine() {
    m_socket.Close();
    m_thread.Stop();
}

void PacketLine::Send(std::string bytes) {
    std::lock_guard lock(m_mutex);
    m_outgoing.push_back(std::move(bytes));
}

bool PacketLine::Next(Event& event) {
    std::lock_guard lock(m_mutex);
    if (m_events.empty()) return false;
    event = std::move(m_events.front());
    m_events.pop_front();
    return true;
}

bool PacketLine::IsOver() const {
    std::lock_guard lock(m_mutex);
    return m_isOver;
}

void PacketLine::Tell(Event event) {
    std::lock_guard lock(m_mutex);
    m_isOver = event.kind == Event::TimeOut || event.kind == Event::Closed;
    m_events.push_back(std::move(event));
}

// --- On the connection's thread

void PacketLine::Work(const std::stop_token& stop, const std::string& host, int port) {
    const bool connected = m_socket.Connect(host, port, TimeLimit, stop);
    Log::Line(std::string("timeOut ") + (connected ? "True" : "False"));
    Tell({connected ? Event::Connected : Event::TimeOut, {}});
    if (!connected) return;
    using Clock = std::chrono::steady_clock;
    constexpr auto AnswerLimit = std::chrono::seconds(60);
    const auto end = Clock::now() + AnswerLimit;
    m_socket.Talk(
        stop, [&] { return SendAll() && !(m_isShort && Clock::now() > end); },
        [this](std::string& received) { return TakePackets(received); });
    m_socket.Close();
    if (m_isShort) Log::Warning("OnShortClose");
    Tell({Event::Closed, {}});
}

bool PacketLine::SendAll() {
    std::deque<std::string> outgoing;
    {
        std::lock_guard lock(m_mutex);
        outgoing.swap(m_outgoing);
    }
    return std::ranges::all_of(outgoing, [&](const std::string& bytes) {
        if (m_socket.Send(bytes, TimeLimit)) return true;
        Log::Error("void sendMessage error: " + m_socket.Error());
        return false;
    });
}

bool PacketLine::TakePackets(std::string& received) {
    bool goesOn = false;
    Guarded("void ReceiveCallback error", [&] {
        bool isAnswered = false;
        while (auto packet = BasePacket::Cut(received)) {
            isAnswered |= !m_answer || static_cast<uint16_t>(*m_answer) == packet->instruct;
            Tell({Event::Received, std::move(*packet)});
        }
        goesOn = !(m_isShort && isAnswered);
    });
    return goesOn;
}

void INetConnection::Tell(const PacketLine::Event& event) {
    switch (event.kind) {
        case PacketLine::Event::Connected: OnConnected.Call(); break;
        case PacketLine::Event::TimeOut: OnTimeOut.Call(); break;
        case PacketLine::Event::Received:
            OnLoading.Call(false);
            OnPacket.Call(event.packet);
            break;
        case PacketLine::Event::Closed: break;
    }
}

void LongConnection::StartConnect(const std::string& ip, int port) {
    if (HasLine()) return;
    Update();  // deliver events of the previous connection first
    m_line = std::make_unique<PacketLine>(ip, port);
}

void LongConnection::Disconnect() {
    m_line.reset();
    OnDisconnected.Call();
}

void LongConnection::SendRequest(const BasePacket& packet, std::optional<ResponseInstruction>) {
    SendMessage(packet.toBytes());
}

void LongConnection::SendMessage(const std::string& text) {
    if (!HasLine()) return Disconnect();
    OnLoading.Call(true);
    m_line->Send(text);
}

// Checks m_line for each event, since a handler may close the connection.
void LongConnection::Update() {
    PacketLine::Event event;
    while (m_line && m_line->Next(event)) Tell(event);
}

// Close old connections: their late replies would be matched with the next requests.
void ShortConnection::StartConnect(const std::string& ip, int port) {
    m_lines.clear();
    m_ip = ip;
    m_port = port;
    OnConnected.Call();
}

void ShortConnection::Disconnect() {
    m_lines.clear();
    OnDisconnected.Call();
}

void ShortConnection::SendRequest(const BasePacket& packet, std::optional<ResponseInstruction> answer) {
    OnLoading.Call(true);
    m_lines.push_back(std::make_shared<PacketLine>(m_ip, m_port, packet.toBytes(), answer));
}

// Iterates over a copy of the list, since a handler may close all connections or open new ones.
void ShortConnection::Update() {
    for (const auto& line : std::list(m_lines)) {
        const bool isOver = line->IsOver();
        PacketLine::Event event;
        while (std::ranges::find(m_lines, line) != m_lines.end() && line->Next(event)) Tell(event);
        if (isOver) m_lines.remove(line);
    }
}
