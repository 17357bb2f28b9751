#pragma once

#include <deque>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <vector>

#include "platform/services/Tcp.h"
#include "platform/services/Threads.h"

struct NetPackage;

// The action protocol over a lasting TCP connection, which the first request opens. After a disconnect the next request
// opens it again. A separate thread connects, sends and receives; all public functions are called on the main thread.
// Replies are matched to requests by the message counter; those without a match are pushes. Requests that time out are
// removed, and their replies are dropped.
class SocketConnect {
public:
    static constexpr int HeartbeatActionId = 1;
    static constexpr int TimeOut = 30;                        // seconds to wait for a reply
    static constexpr int ConnectTimeoutSeconds = 10;          // seconds to wait for the connection
    static constexpr int HearInterval = 10;                   // seconds between heartbeats
    static constexpr size_t LargestFrame = size_t{16} << 20;  // maximum bytes of a frame, also after decompression

    using Package = std::shared_ptr<NetPackage>;

    SocketConnect(std::string host, int port) : _host(std::move(host)), _port(port) {}
    ~SocketConnect();

    void Send(std::string data, const Package& package);
    void ReBuildHearbeat();  // lets the heartbeats use the current session from now on
    void Update();           // called every frame: sends heartbeats and ends requests that have timed out
    Package Dequeue();
    Package DequeuePush();

private:
    void OpenConnection();
    void RunIoLoop(const std::stop_token& stop, bool isNetworkReachable);
    bool SendQueuedRequests();
    bool ProcessFrames(std::string& received);
    bool ProcessFrame(std::string frame);
    void FinishRequest(const Package& package, const std::string& error);

    const std::string _host;
    const int _port;
    std::string _hearbeatPackage;
    double m_nextHeartbeatTime = 0;

    std::mutex m_mutex;  // guards the members declared after it, except the connection
    bool m_isConnectionOpen = false;
    struct QueuedRequest {
        std::string data;
        Package package;  // null for a heartbeat
    };
    std::deque<QueuedRequest> m_queuedRequests;
    std::vector<Package> _sendList;    // requests that wait for their reply
    std::set<int> m_timedOutRequests;  // message counters of requests that have timed out on this connection
    std::deque<Package> _receiveQueue;
    std::deque<Package> _pushQueue;

    TcpConnection _socket;
    Worker _thread;
};
