#include "net/SocketConnect.h"

#include <algorithm>
#include <cstring>

#include "net/NetPackage.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/scene/Time.h"
#include "platform/services/Device.h"
#include "platform/services/Gzip.h"

static constexpr const char* NoConnection = "无法连接服务器,请检查网络";
static constexpr const char* Broken = "与服务器的连接中断,请重试";
static constexpr const char* NoAnswer = "服务器没有响应,请稍后重试";

SocketConnect::~SocketConnect() {
    _socket.Close();
    _thread.Stop();
}

void SocketConnect::Send(std::string data, const Package& package) {
    package->SendTime = Time::RealNow();
    std::unique_lock lock(m_mutex);
    _sendList.push_back(package);
    m_outgoing.push_back({std::move(data), package});
    if (m_open) return;
    lock.unlock();
    Open();
}

void SocketConnect::ReBuildHearbeat() {
    NetWriter::writeInt32("actionId", HeartbeatId);
    _hearbeatPackage = NetWriter::PostData();
    NetWriter::resetData();
}

void SocketConnect::Open() {
    _thread.Stop();
    ReBuildHearbeat();
    m_nextHeartbeat = Time::RealNow() + HearInterval;
    m_givenUp.clear();
    m_open = true;  // needs no lock: the connection's thread isn't running
    _thread =
        Worker([this, reachable = Device::NetworkReachable()](const std::stop_token& stop) { Work(stop, reachable); });
}

void SocketConnect::Update() {
    const double now = Time::RealNow();
    std::lock_guard lock(m_mutex);
    const auto late = std::ranges::find_if(_sendList, [&](const Package& p) { return now - p->SendTime > TimeOut; });
    if (late != _sendList.end()) {
        const Package package = *late;
        package->IsOverTime = true;
        m_givenUp.insert(package->Action->MsgId);
        std::erase_if(m_outgoing, [&](const Outgoing& outgoing) { return outgoing.package == package; });
        Finish(package, NoAnswer);
    }
    if (m_open && now >= m_nextHeartbeat) {
        m_outgoing.push_back({_hearbeatPackage, nullptr});
        m_nextHeartbeat = now + HearInterval;
    }
}

static SocketConnect::Package TakeFirst(std::deque<SocketConnect::Package>& queue) {
    if (queue.empty()) return nullptr;
    const auto package = std::move(queue.front());
    queue.pop_front();
    return package;
}

SocketConnect::Package SocketConnect::Dequeue() {
    std::lock_guard lock(m_mutex);
    return TakeFirst(_receiveQueue);
}

SocketConnect::Package SocketConnect::DequeuePush() {
    std::lock_guard lock(m_mutex);
    return TakeFirst(_pushQueue);
}

// Ends a request. The caller must hold the lock.
void SocketConnect::Finish(const Package& package, const std::string& error) {
    package->ErrorMsg = error;
    _receiveQueue.push_back(package);
    std::erase(_sendList, package);
}

// ---- On the connection's thread

void SocketConnect::Work(const std::stop_token& stop, bool reachable) {
    const bool connected = reachable && _socket.Connect(_host, _port, ConnectLimit * 1000, stop);
    if (connected) {
        _socket.Talk(
            stop, [this] { return SendAll(); }, [this](std::string& received) { return TakeFrames(received); });
        Log::Line("Close Socket");
    }
    _socket.Close();
    std::lock_guard lock(m_mutex);
    m_open = false;
    m_outgoing.clear();
    while (!_sendList.empty()) Finish(Package(_sendList.front()), connected ? Broken : NoConnection);
}

bool SocketConnect::SendAll() {
    constexpr int limit = 5000;
    std::vector<std::string> outgoing;  // only the bytes, since packages must be destroyed on the main thread
    {
        std::lock_guard lock(m_mutex);
        for (Outgoing& next : m_outgoing) outgoing.push_back(std::move(next.data));
        m_outgoing.clear();
    }
    return std::ranges::all_of(outgoing, [&](const std::string& data) { return _socket.Send(data, limit); });
}

// Removes all complete frames from the buffer; an incomplete one stays. Returns false if the data isn't a frame.
bool SocketConnect::TakeFrames(std::string& received) {
    size_t start = 0;
    uint32_t length;
    while (received.size() - start >= sizeof(length)) {
        std::memcpy(&length, received.data() + start, sizeof(length));
        if (length > LargestFrame) return false;
        if (received.size() - start - sizeof(length) < length) break;
        if (!TakeFrame(received.substr(start + sizeof(length), length))) return false;
        start += sizeof(length) + length;
    }
    received.erase(0, start);
    return true;
}

bool SocketConnect::TakeFrame(std::string frame) {
    if (frame.starts_with(std::string_view("\x1F\x8B\x08\0", 4))) {
        auto unpacked = Gzip::Decompress(frame, LargestFrame);
        if (!unpacked) return false;
        frame = std::move(*unpacked);
    }
    NetReader reader;
    if (!reader.pushNetStream(frame)) return true;  // malformed replies are already logged by the reader
    Log::Line(Format("Socket receive ok, revLen:{0}, actionId:{1}, msgId:{2}, error:{3} {4}, packLen:{5}", frame.size(),
                     reader.ActionId(), reader.RmId(), reader.StatusCode(), reader.Description(),
                     reader.Buffer().size()));
    std::lock_guard lock(m_mutex);
    if (m_givenUp.erase(reader.RmId())) return true;
    const auto asked = std::ranges::find_if(
        _sendList, [&](const Package& package) { return package->Action->MsgId == reader.RmId(); });
    if (asked == _sendList.end()) {
        _pushQueue.push_back(std::make_shared<NetPackage>());
        _pushQueue.back()->Reader = std::move(reader);
        return true;
    }
    const Package package = *asked;
    package->Reader = std::move(reader);
    Finish(package, {});
    return true;
}
