#pragma once
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <stop_token>
#include <string>
#include <string_view>

// One TCP connection (IPv4). Every call may come from any thread; Close ends at once what others are waiting for.
class TcpConnection {
public:
    enum class Read { Bytes, Nothing, Ended, Failed };

    TcpConnection() = default;
    ~TcpConnection();
    TcpConnection(const TcpConnection&) = delete;
    TcpConnection& operator=(const TcpConnection&) = delete;

    // Looks the host up and connects on a thread of its own, which then calls `done` with the outcome. Closes an
    // earlier connection first.
    void StartConnect(const std::string& host, int port, std::function<void(bool connected)> done);
    // The same, waiting for the outcome at most that long and until it is stopped.
    bool Connect(const std::string& host, int port, int milliseconds, const std::stop_token& stop = {});

    // Sends all bytes within the time, or says false; the connection is then of no more use.
    bool Send(std::string_view bytes, int milliseconds);
    // Waits for the next bytes, at most `most` of them, and puts them into `bytes`.
    Read Receive(std::string& bytes, int most, int milliseconds);
    // Sends and receives by turns until it is stopped or the connection ends. `send` sends what is waiting; `take`
    // takes what it can use off the front of what has arrived. Either ends the talk by saying false.
    void Talk(const std::stop_token& stop, const std::function<bool()>& send,
              const std::function<bool(std::string& received)>& take);
    // Reads exactly `count` bytes, however long they take; false when the connection ended before.
    bool ReceiveExactly(std::string& bytes, size_t count);

    void Close();
    bool IsConnected() const;
    std::string Error() const;  // why the last call failed

    // The host's first IPv4 address; asks the network, so not from the main thread.
    static std::optional<std::string> Lookup(const std::string& host);

private:
    struct Link;
    std::shared_ptr<Link> Current() const;
    bool Fail(const std::string& error);  // always false

    mutable std::mutex m_mutex;
    std::shared_ptr<Link> m_link;
    std::string m_error;
};
