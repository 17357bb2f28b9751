/*
 * Connects on a detached thread and moves bytes through a non-blocking socket, where poll does the
 * waiting. Send and Receive take their own reference to the Socket under m_mutex and then work
 * without that lock, so Close can run while they wait. Close swaps the socket out and shuts it
 * down, which wakes them; isConnected and isClosed tell them what happened. Connect, Send and
 * Receive leave the reason of a failure for Error, and StartConnect clears it.
 */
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

constexpr int NoTimeout = -1;
constexpr size_t MaxReadBytes = 64 << 10;

// Never negative, since poll takes a negative time as waiting without end. After the deadline it
// is 0, a check without waiting.
int RemainingMilliseconds(SteadyClock::time_point deadline) {
    const auto remaining = std::chrono::duration_cast<std::chrono::milliseconds>(deadline - SteadyClock::now()).count();
    return static_cast<int>(std::max<int64_t>(remaining, 0));
}

}  // namespace

// The socket, shared by all threads that use the connection. Closing shuts it down, but its handle is only released
// with the last reference, so that no thread can read from a reused handle.
struct TcpConnection::Socket {
    // If no socket can be created, this is negative, and ConnectTo returns false because connect
    // rejects it.
    const int handle = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    std::atomic<bool> isConnected = false;
    std::atomic<bool> isClosed = false;
    std::timed_mutex sendMutex;

    ~Socket() {
        if (handle >= 0) ::close(handle);
    }

    void Close() {
        isClosed = true;
        isConnected = false;
        ::shutdown(handle, SHUT_RDWR);
    }

    // Waits until the socket is readable or writable; returns false after a timeout.
    bool WaitForEvent(short event, int milliseconds) const {
        pollfd pollEntry{handle, event, 0};
        int ready;
        do {
            ready = ::poll(&pollEntry, 1, milliseconds);
        } while (ready < 0 && errno == EINTR);
        // poll reports errors and hang-ups as well, so true only means that the next call on the
        // socket has something to tell: data, free space or an error.
        return ready > 0;
    }

    // Returns false if the connection fails.
    bool ConnectTo(const std::string& address, int port) {
        if (isClosed) return false;
        sockaddr_in target{};
        target.sin_family = AF_INET;
        target.sin_port = htons(static_cast<uint16_t>(port));
        ::inet_pton(AF_INET, address.c_str(), &target.sin_addr);
        if (::connect(handle, reinterpret_cast<sockaddr*>(&target), sizeof target) != 0) {
            if (errno != EINPROGRESS) return false;
            // Waits in steps of 100 ms to notice a Close in between. A writable socket only means
            // that the attempt is over; SO_ERROR tells whether it succeeded.
            while (!isClosed && !WaitForEvent(POLLOUT, 100)) {
            }
            int error = 0;
            socklen_t size = sizeof error;
            ::getsockopt(handle, SOL_SOCKET, SO_ERROR, &error, &size);
            if (error != 0) return false;
        }
        // Close sets isClosed and then clears isConnected; here isConnected is set and then
        // isClosed checked. So however the two threads overlap, a closed socket doesn't stay
        // marked as connected.
        isConnected = true;
        if (isClosed) isConnected = false;
        return !isClosed;
    }
};

TcpConnection::~TcpConnection() {
    Close();
}

std::shared_ptr<TcpConnection::Socket> TcpConnection::CurrentSocket() const {
    std::lock_guard lock(m_mutex);
    return m_socket;
}

bool TcpConnection::Fail(const std::string& error) {
    std::lock_guard lock(m_mutex);
    m_error = error;
    return false;
}

// onConnected runs on the detached thread, with false for a port outside 1 to 65535 or a failed
// lookup. It can run after this object is destroyed, so it mustn't depend on it.
void TcpConnection::StartConnect(const std::string& host, int port, std::function<void(bool)> onConnected) {
    Close();
    auto socket = std::make_shared<Socket>();
    {
        std::lock_guard lock(m_mutex);
        m_socket = socket;
        m_error.clear();
    }
    // A DNS lookup can't be cancelled, so the thread is detached; it only keeps the connection's socket alive.
    std::thread([socket, host, port, done = std::move(onConnected)] {
        const auto address = port > 0 && port <= 0xFFFF ? ResolveHost(host) : std::nullopt;
        done(address && socket->ConnectTo(*address, port));
    }).detach();
}

bool TcpConnection::Connect(const std::string& host, int port, int milliseconds, const std::stop_token& stop) {
    Signal finished;
    const auto connected = std::make_shared<std::atomic<bool>>(false);
    // The callback holds copies, since it may run after this function has given up and returned.
    StartConnect(host, port, [=](bool value) mutable {
        *connected = value;
        finished.Set();
    });
    constexpr int waitMilliseconds = 50;
    // A timeout of 120 ms is split into waits of 50, 50 and 20 ms, so that a stop request is
    // noticed between them.
    for (int remaining = milliseconds; remaining > 0 && !stop.stop_requested(); remaining -= waitMilliseconds) {
        if (!finished.Wait(std::min(remaining, waitMilliseconds))) continue;
        if (*connected) return true;
        break;
    }
    // This also ends the attempt of the detached thread, as ConnectTo checks isClosed.
    Close();
    return Fail("no connection to " + host);
}

void TcpConnection::RunIoLoop(const std::stop_token& stop, const std::function<bool()>& sendPending,
                              const std::function<bool(std::string&)>& handleReceived) {
    constexpr int maxReadBytes = 64 << 10, waitMilliseconds = 10;
    std::string received, chunk;
    while (!stop.stop_requested() && sendPending()) {
        const ReadResult read = Receive(chunk, maxReadBytes, waitMilliseconds);
        if (read == ReadResult::Ended || read == ReadResult::Failed) return;
        // What handleReceived leaves in `received`, such as half a message, is continued by the
        // next chunk. After NoData the chunk is empty, but the handler is still called.
        received += chunk;
        if (!handleReceived(received)) return;
    }
}

bool TcpConnection::Send(std::string_view bytes, int milliseconds) {
    const auto socket = CurrentSocket();
    if (!socket || !socket->isConnected) return Fail("not connected");
    // One deadline covers both the wait for other senders and the sending itself.
    const auto deadline = SteadyClock::now() + std::chrono::milliseconds(milliseconds);
    // One sender at a time, so that messages aren't mixed.
    std::unique_lock sendLock(socket->sendMutex, deadline);
    if (!sendLock) return Fail("the time to send is over");
    while (!bytes.empty()) {
        // May take only a part of the bytes; the loop sends the rest. With MSG_NOSIGNAL, a
        // connection closed by the other side gives an error instead of the SIGPIPE signal, which
        // ends the process by default.
        const ssize_t sent = ::send(socket->handle, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (sent > 0)
            bytes.remove_prefix(static_cast<size_t>(sent));
        else if (errno != EAGAIN && errno != EINTR)
            return Fail(std::strerror(errno));
        else if (!socket->WaitForEvent(POLLOUT, RemainingMilliseconds(deadline)))
            return Fail("the time to send is over");
    }
    return true;
}

TcpConnection::ReadResult TcpConnection::Receive(std::string& bytes, int maxBytes, int milliseconds) {
    bytes.clear();
    const auto socket = CurrentSocket();
    if (!socket || !socket->isConnected) return ReadResult::Ended;
    if (!socket->WaitForEvent(POLLIN, milliseconds)) return ReadResult::NoData;
    bytes.resize(static_cast<size_t>(std::max(maxBytes, 0)));
    const ssize_t count = ::recv(socket->handle, bytes.data(), bytes.size(), 0);
    // Kept at once, since resizing the string could change errno.
    const int error = errno;
    bytes.resize(static_cast<size_t>(std::max<ssize_t>(count, 0)));
    if (count > 0) return ReadResult::Bytes;
    if (count < 0 && (error == EAGAIN || error == EINTR)) return ReadResult::NoData;
    socket->isConnected = false;
    // An error after our own Close counts as a normal end and stores no reason.
    if (count == 0 || socket->isClosed) return ReadResult::Ended;
    Fail(std::strerror(error));
    return ReadResult::Failed;
}

bool TcpConnection::ReceiveExactly(std::string& bytes, size_t count) {
    bytes.clear();
    std::string chunk;
    while (bytes.size() < count) {
        // 150000 bytes take at least three reads, of 65536, 65536 and 18928 bytes. Shorter reads
        // only add rounds, and NoData adds an empty chunk.
        const ReadResult read =
            Receive(chunk, static_cast<int>(std::min(count - bytes.size(), MaxReadBytes)), NoTimeout);
        if (read == ReadResult::Ended || read == ReadResult::Failed) return false;
        bytes += chunk;
    }
    return true;
}

void TcpConnection::Close() {
    std::shared_ptr<Socket> socket;
    {
        std::lock_guard lock(m_mutex);
        // Only the swap needs the lock. Calls in other threads keep the handle open through their
        // own references.
        socket.swap(m_socket);
    }
    if (socket) socket->Close();
}

bool TcpConnection::IsConnected() const {
    const auto socket = CurrentSocket();
    return socket && socket->isConnected;
}

std::string TcpConnection::Error() const {
    std::lock_guard lock(m_mutex);
    return m_error;
}

std::optional<std::string> TcpConnection::ResolveHost(const std::string& host) {
    addrinfo hints{};
    hints.ai_family = AF_INET;
    hints.ai_socktype = SOCK_STREAM;
    addrinfo* found = nullptr;
    if (::getaddrinfo(host.c_str(), nullptr, &hints, &found) != 0 || !found) return {};
    char text[INET_ADDRSTRLEN] = "";
    ::inet_ntop(AF_INET, &reinterpret_cast<sockaddr_in*>(found->ai_addr)->sin_addr, text, sizeof text);
    ::freeaddrinfo(found);
    return text;
}
