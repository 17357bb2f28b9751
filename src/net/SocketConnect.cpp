/*
 * Passes requests from the main thread to a connection thread and brings replies back through
 * queues under one lock. Send puts a package into both the send queue and the list of waiting
 * requests; the thread sends the bytes, splits what it receives into frames and matches them to
 * that list. Replies, timeouts and lost connections all end in FinishRequest, so the main thread
 * finds each outcome with Dequeue. Messages without a waiting request go to DequeuePush.
 */
#include "net/SocketConnect.h"

#include <algorithm>
#include <cstring>

#include "net/NetPackage.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/scene/Time.h"
#include "platform/services/Device.h"
#include "platform/services/Gzip.h"

static constexpr const char* ConnectFailedText = "无法连接服务器,请检查网络";
static constexpr const char* ConnectionLostText = "与服务器的连接中断,请重试";
static constexpr const char* TimeoutText = "服务器没有响应,请稍后重试";

SocketConnect::~SocketConnect() {
    _socket.Close();
    // The thread uses this object's members, so it must end before they are destroyed.
    _thread.Stop();
}

void SocketConnect::Send(std::string data, const Package& package) {
    package->SendTime = Time::RealNow();
    std::unique_lock lock(m_mutex);
    _sendList.push_back(package);
    m_queuedRequests.push_back({std::move(data), package});
    if (m_isConnectionOpen) return;
    // OpenConnection waits for the old thread, which takes this lock at its end; keeping it here
    // could block both forever.
    lock.unlock();
    OpenConnection();
}

// Call this only between requests: fields already written to NetWriter would end up in the
// heartbeat and be lost with the reset.
void SocketConnect::ReBuildHearbeat() {
    NetWriter::writeInt32("actionId", HeartbeatActionId);
    _hearbeatPackage = NetWriter::PostData();
    NetWriter::resetData();
}

void SocketConnect::OpenConnection() {
    // The old thread clears the open flag shortly before it ends, so it may still be running here.
    _thread.Stop();
    ReBuildHearbeat();
    m_nextHeartbeatTime = Time::RealNow() + HearInterval;
    m_timedOutRequests.clear();
    m_isConnectionOpen = true;  // needs no lock: the connection's thread isn't running
    _thread = Worker([this, isNetworkReachable = Device::NetworkReachable()](const std::stop_token& stop) {
        RunIoLoop(stop, isNetworkReachable);
    });
}

void SocketConnect::Update() {
    const double now = Time::RealNow();
    std::lock_guard lock(m_mutex);
    // Ends at most one request per call; others that are due follow in the next calls.
    const auto timedOutRequest =
        std::ranges::find_if(_sendList, [&](const Package& p) { return now - p->SendTime > TimeOut; });
    if (timedOutRequest != _sendList.end()) {
        // A copy, because FinishRequest erases the list's entry while it still uses its argument.
        const Package package = *timedOutRequest;
        package->IsOverTime = true;
        // Remembered so that a late reply is dropped and not taken for a push.
        m_timedOutRequests.insert(package->Action->MsgId);
        std::erase_if(m_queuedRequests, [&](const QueuedRequest& request) { return request.package == package; });
        FinishRequest(package, TimeoutText);
    }
    if (m_isConnectionOpen && now >= m_nextHeartbeatTime) {
        // Heartbeats aren't in _sendList, so they can't time out.
        m_queuedRequests.push_back({_hearbeatPackage, nullptr});
        m_nextHeartbeatTime = now + HearInterval;
    }
}

static SocketConnect::Package PopFirst(std::deque<SocketConnect::Package>& queue) {
    if (queue.empty()) return nullptr;
    const auto package = std::move(queue.front());
    queue.pop_front();
    return package;
}

// Returns null when no request has ended since the last call.
SocketConnect::Package SocketConnect::Dequeue() {
    std::lock_guard lock(m_mutex);
    return PopFirst(_receiveQueue);
}

SocketConnect::Package SocketConnect::DequeuePush() {
    std::lock_guard lock(m_mutex);
    return PopFirst(_pushQueue);
}

// Ends a request. The caller must hold the lock.
void SocketConnect::FinishRequest(const Package& package, const std::string& error) {
    package->ErrorMsg = error;
    _receiveQueue.push_back(package);
    std::erase(_sendList, package);
}

// ---- On the connection's thread

void SocketConnect::RunIoLoop(const std::stop_token& stop, bool isNetworkReachable) {
    // Without a network the attempt is skipped, and all waiting requests fail at once.
    const bool isConnected = isNetworkReachable && _socket.Connect(_host, _port, ConnectTimeoutSeconds * 1000, stop);
    if (isConnected) {
        _socket.RunIoLoop(
            stop, [this] { return SendQueuedRequests(); },
            [this](std::string& received) { return ProcessFrames(received); });
        Log::Line("Close Socket");
    }
    _socket.Close();
    // The flag and the lists change under one lock. A concurrent Send is either failed here or
    // sees the closed connection and opens a new one, so no request is left waiting.
    std::lock_guard lock(m_mutex);
    m_isConnectionOpen = false;
    m_queuedRequests.clear();
    while (!_sendList.empty())
        FinishRequest(Package(_sendList.front()), isConnected ? ConnectionLostText : ConnectFailedText);
}

bool SocketConnect::SendQueuedRequests() {
    constexpr int maxSendMilliseconds = 5000;
    std::vector<std::string> queuedData;  // only the bytes, since packages must be destroyed on the main thread
    {
        std::lock_guard lock(m_mutex);
        for (QueuedRequest& request : m_queuedRequests) queuedData.push_back(std::move(request.data));
        // Destroys no package, since _sendList still holds those of the queued requests.
        m_queuedRequests.clear();
    }
    // Sends without the lock, so that a slow connection doesn't hold up the main thread. Stops at
    // the first failure.
    return std::ranges::all_of(queuedData,
                               [&](const std::string& data) { return _socket.Send(data, maxSendMilliseconds); });
}

// Removes all complete frames from the buffer; an incomplete one stays. Returns false if the data isn't a frame.
bool SocketConnect::ProcessFrames(std::string& received) {
    size_t start = 0;
    uint32_t length;
    // With 10 bytes buffered and a length of 4, the first 8 bytes are a complete frame; the other
    // 2 stay until more data arrives.
    while (received.size() - start >= sizeof(length)) {
        std::memcpy(&length, received.data() + start, sizeof(length));
        // Checked before waiting for the rest, or the buffer could grow up to any length the
        // prefix names.
        if (length > LargestFrame) return false;
        if (received.size() - start - sizeof(length) < length) break;
        if (!ProcessFrame(received.substr(start + sizeof(length), length))) return false;
        start += sizeof(length) + length;
    }
    received.erase(0, start);
    return true;
}

bool SocketConnect::ProcessFrame(std::string frame) {
    // The start of a gzip stream without header flags. The explicit size is needed because the
    // text contains a zero byte.
    if (frame.starts_with(std::string_view("\x1F\x8B\x08\0", 4))) {
        auto decompressed = Gzip::Decompress(frame, LargestFrame);
        if (!decompressed) return false;
        frame = std::move(*decompressed);
    }
    NetReader reader;
    // Drops only this frame and keeps the connection. A request it belonged to stays in the list
    // until it times out.
    if (!reader.pushNetStream(frame)) return true;  // malformed replies are already logged by the reader
    Log::Line(Format("Socket receive ok, revLen:{0}, actionId:{1}, msgId:{2}, error:{3} {4}, packLen:{5}", frame.size(),
                     reader.ActionId(), reader.RmId(), reader.StatusCode(), reader.Description(),
                     reader.Buffer().size()));
    std::lock_guard lock(m_mutex);
    // Erasing also forgets the number, as its reply has now come.
    if (m_timedOutRequests.erase(reader.RmId())) return true;
    const auto matchingRequest = std::ranges::find_if(
        _sendList, [&](const Package& package) { return package->Action->MsgId == reader.RmId(); });
    if (matchingRequest == _sendList.end()) {
        _pushQueue.push_back(std::make_shared<NetPackage>());
        _pushQueue.back()->Reader = std::move(reader);
        return true;
    }
    // Copied for the same reason as in Update: FinishRequest erases the entry.
    const Package package = *matchingRequest;
    package->Reader = std::move(reader);
    FinishRequest(package, {});
    return true;
}
