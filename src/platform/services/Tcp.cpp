#include "platform/services/Tcp.h"

#include <arpa/inet.h>
#include <netdb.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <chrono>
#include <cstring>
#include <thread>

#include "platform/services/Threads.h"

namespace {

using SteadyClock = std::chrono::steady_clock;

constexpr int Forever = -1;
constexpr size_t ReadAtOnce = 64 << 10;

int Left(SteadyClock::time_point end) {
    const auto left = std::chrono::duration_cast<std::chrono::milliseconds>(end - SteadyClock::now()).count();
    return static_cast<int>(std::max<int64_t>(left, 0));
}

}  // namespace

// The socket, shared by all threads that use the connection. Closing shuts it down, but its handle is only released
// with the last reference, so that no thread can read from a reused handle.
struct TcpConnection::Link {
    const int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    std::atomic<bool> connected = false;
    std::atomic<bool> closed = false;
    std::timed_mutex sending;

    ~Link() {
        if (socket >= 0) ::close(socket);
    }

    void Close() {
        closed = true;
        connected = false;
        ::shutdown(socket, SHUT_RDWR);
    }

    // Waits until the socket is readable or writable; returns false after a timeout.
    bool Await(short event, int milliseconds) const {
        pollfd entry{socket, event, 0};
        int ready;
        do {
            ready = ::poll(&entry, 1, milliseconds);
        } while (ready < 0 && errno == EINTR);
        return ready > 0;
    }

    // Returns false if the connection fails.
    bool Open(const std::string& address, int port) {
        if (closed) return false;
        sockaddr_in target{};
        target.sin_family = AF_INET;
        target.sin_port = htons(static_cast<uint16_t>(port));
        ::inet_pton(AF_INET, address.c_str(), &target.sin_addr);
        if (::connect(socket, reinterpret_cast<sockaddr*>(&target), sizeof target) != 0) {
            if (errno != EINPROGRESS) return false;
            while (!closed && !Await(POLLOUT, 100)) {
            }
            int error = 0;
            socklen_t size = sizeof error;
            ::getsockopt(socket, SOL_SOCKET, SO_ERROR, &error, &size);
            if (error != 0) return false;
        }
        connected = true;
        if (closed) connected = false;
        return !closed;
    }
};

TcpConnection::~TcpConnection() {
    Close();
}

std::shared_ptr<TcpConnection::Link> TcpConnection::Current() const {
    std::lock_guard lock(m_mutex);
    return m_link;
}

bool TcpConnection::Fail(const std::string& error) {
    std::lock_guard lock(m_mutex);
    m_error = error;
    return false;
}

void TcpConnection::StartConnect(const std::string& host, int port, std::function<void(bool)> done) {
    Close();
    auto link = std::make_shared<Link>();
    {
        std::lock_guard lock(m_mutex);
        m_link = link;
        m_error.clear();
    }
    // A DNS lookup can't be cancelled, so the thread is detached; it only keeps the connection's socket alive.
    std::thread([link, host, port, done = std::move(done)] {
        const auto address = port > 0 && port <= 0xFFFF ? Lookup(host) : std::nullopt;
        done(address && link->Open(*address, port));
    }).detach();
}

bool TcpConnection::Connect(const std::string& host, int port, int milliseconds, const std::stop_token& stop) {
    Signal finished;
    const auto connected = std::make_shared<std::atomic<bool>>(false);
    StartConnect(host, port, [=](bool value) mutable {
        *connected = value;
        finished.Set();
    });
    constexpr int pause = 50;
    for (int left = milliseconds; left > 0 && !stop.stop_requested(); left -= pause) {
        if (!finished.Wait(std::min(left, pause))) continue;
        if (*connected) return true;
        break;
    }
    Close();
    return Fail("no connection to " + host);
}

void TcpConnection::Talk(const std::stop_token& stop, const std::function<bool()>& send,
                         const std::function<bool(std::string&)>& take) {
    constexpr int readAtOnce = 64 << 10, pause = 10;
    std::string received, part;
    while (!stop.stop_requested() && send()) {
        const Read read = Receive(part, readAtOnce, pause);
        if (read == Read::Ended || read == Read::Failed) return;
        received += part;
        if (!take(received)) return;
    }
}

bool TcpConnection::Send(std::string_view bytes, int milliseconds) {
    const auto link = Current();
    if (!link || !link->connected) return Fail("not connected");
    const auto end = SteadyClock::now() + std::chrono::milliseconds(milliseconds);
    // One sender at a time, so that messages aren't mixed.
    std::unique_lock turn(link->sending, end);
    if (!turn) return Fail("the time to send is over");
    while (!bytes.empty()) {
        const ssize_t sent = ::send(link->socket, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (sent > 0)
            bytes.remove_prefix(static_cast<size_t>(sent));
        else if (errno != EAGAIN && errno != EINTR)
            return Fail(std::strerror(errno));
        else if (!link->Await(POLLOUT, Left(end)))
            return Fail("the time to send is over");
    }
    return true;
}

TcpConnection::Read TcpConnection::Receive(std::string& bytes, int most, int milliseconds) {
    bytes.clear();
    const auto link = Current();
    if (!link || !link->connected) return Read::Ended;
    if (!link->Await(POLLIN, milliseconds)) return Read::Nothing;
    bytes.resize(static_cast<size_t>(std::max(most, 0)));
    const ssize_t count = ::recv(link->socket, bytes.data(), bytes.size(), 0);
    const int error = errno;
    bytes.resize(static_cast<size_t>(std::max<ssize_t>(count, 0)));
    if (count > 0) return Read::Bytes;
    if (count < 0 && (error == EAGAIN || error == EINTR)) return Read::Nothing;
    link->connected = false;
    if (count == 0 || link->closed) return Read::Ended;
    Fail(std::strerror(error));
    return Read::Failed;
}

bool TcpConnection::ReceiveExactly(std::string& bytes, size_t count) {
    bytes.clear();
    std::string part;
    while (bytes.size() < count) {
        const Read read = Receive(part, static_cast<int>(std::min(count - bytes.size(), ReadAtOnce)), Forever);
        if (read == Read::Ended || read == Read::Failed) return false;
        bytes += part;
    }
    return true;
}

void TcpConnection::Close() {
    std::shared_ptr<Link> link;
    {
        std::lock_guard lock(m_mutex);
        link.swap(m_link);
    }
    if (link) link->Close();
}

bool TcpConnection::IsConnected() const {
    const auto link = Current();
    return link && link->connected;
}

std::string TcpConnection::Error() const {
    std::lock_guard lock(m_mutex);
    return m_error;
}

std::optional<std::string> TcpConnection::Lookup(const std::string& host) {
    addrinfo wanted{};
    wanted.ai_family = AF_INET;
    wanted.ai_socktype = SOCK_STREAM;
    addrinfo* found = nullptr;
    if (::getaddrinfo(host.c_str(), nullptr, &wanted, &found) != 0 || !found) return {};
    char text[INET_ADDRSTRLEN] = "";
    ::inet_ntop(AF_INET, &reinterpret_cast<sockaddr_in*>(found->ai_addr)->sin_addr, text, sizeof text);
    ::freeaddrinfo(found);
    return text;
}
