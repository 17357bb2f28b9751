#pragma once
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <stop_token>
#include <string>
#include <string_view>

// A TCP connection (IPv4). All functions are thread-safe; Close interrupts calls that are blocked in other threads.
class TcpConnection {
public:
    enum class ReadResult { Bytes, NoData, Ended, Failed };

    TcpConnection() = default;
    ~TcpConnection();
    TcpConnection(const TcpConnection&) = delete;
    TcpConnection& operator=(const TcpConnection&) = delete;

    // Resolves the host and connects on a separate thread, which then calls onConnected. Closes an existing
    // connection first.
    void StartConnect(const std::string& host, int port, std::function<void(bool connected)> onConnected);
    // Like StartConnect, but blocks until the connection is established, the timeout ends or `stop` is requested.
    bool Connect(const std::string& host, int port, int milliseconds, const std::stop_token& stop = {});

    // Sends all bytes; returns false after a timeout or an error, after which the connection can't be used any more.
    bool Send(std::string_view bytes, int milliseconds);
    // Waits for data and stores it in `bytes`.
    ReadResult Receive(std::string& bytes, int maxBytes, int milliseconds);
    // Alternately sends and receives until `stop` is requested or the connection ends. handleReceived removes complete
    // messages from the received data. If one of the functions returns false, the loop ends.
    void RunIoLoop(const std::stop_token& stop, const std::function<bool()>& sendPending,
                   const std::function<bool(std::string& received)>& handleReceived);
    // Blocks until exactly `count` bytes have arrived; returns false if the connection ends before.
    bool ReceiveExactly(std::string& bytes, size_t count);

    void Close();
    bool IsConnected() const;
    std::string Error() const;  // reason of the last failure

    // The host's first IPv4 address. Blocks, so don't call it on the main thread.
    static std::optional<std::string> ResolveHost(const std::string& host);

private:
    struct Socket;
    std::shared_ptr<Socket> CurrentSocket() const;
    bool Fail(const std::string& error);  // stores the error; always returns false

    mutable std::mutex m_mutex;
    std::shared_ptr<Socket> m_socket;
    std::string m_error;
};
