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

// The action protocol over one lasting TCP connection, opened by the first request and again by the next one after it
// broke. A thread of its own connects, sends and receives; everything here is called from the main thread. Replies find
// their requests by the message counter; what matches none was said by the server of its own accord. What was given up
// is not sent any more, and its reply is dropped.
class SocketConnect {
public:
    static constexpr int HeartbeatId = 1;
    static constexpr int TimeOut = 30;                        // seconds that a reply may take
    static constexpr int ConnectLimit = 10;                   // seconds
    static constexpr int HearInterval = 10;                   // seconds between heartbeats
    static constexpr size_t LargestFrame = size_t{16} << 20;  // bytes, packed or not

    using Package = std::shared_ptr<NetPackage>;

    SocketConnect(std::string host, int port) : _host(std::move(host)), _port(port) {}
    ~SocketConnect();

    void Send(std::string data, const Package& package);
    void ReBuildHearbeat();  // for the session as it is now
    void Update();           // each frame: heartbeats, and requests that have waited too long
    Package Dequeue();
    Package DequeuePush();

private:
    void Open();
    void Work(const std::stop_token& stop, bool reachable);
    bool SendAll();
    bool TakeFrames(std::string& received);
    bool TakeFrame(std::string frame);
    void Finish(const Package& package, const std::string& error);

    const std::string _host;
    const int _port;
    std::string _hearbeatPackage;
    double m_nextHeartbeat = 0;

    std::mutex m_mutex;  // guards all that follows but the connection
    bool m_open = false;
    struct Outgoing {
        std::string data;
        Package package;  // none of a heartbeat
    };
    std::deque<Outgoing> m_outgoing;
    std::vector<Package> _sendList;  // those that wait for their reply
    std::set<int> m_givenUp;         // message counters of this connection's
    std::deque<Package> _receiveQueue;
    std::deque<Package> _pushQueue;

    TcpConnection _socket;
    Worker _thread;
};
