#pragma once
#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <list>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

// A TCP server on a free local port. It runs `serve` for each connection on a thread of its own, so a test controls
// every byte that is sent, and when the server stalls or disconnects.
class WireServer {
public:
    explicit WireServer(std::function<void(int socket)> serve) : m_serve(std::move(serve)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        (void)::bind(m_listener, reinterpret_cast<sockaddr*>(&address), sizeof address);
        ::listen(m_listener, 16);
        socklen_t size = sizeof address;
        ::getsockname(m_listener, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        m_accepting = std::thread([this] { Accept(); });
    }

    ~WireServer() {
        ::shutdown(m_listener, SHUT_RDWR);
        m_accepting.join();
        for (const int socket : m_sockets) ::shutdown(socket, SHUT_RDWR);
        for (std::thread& thread : m_serving) thread.join();
        for (const int socket : m_sockets) ::close(socket);
        ::close(m_listener);
    }

    static void Say(int socket, std::string_view bytes) { ::send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL); }

    // Reads up to and including `end`, and `more` bytes after it.
    static std::string Hear(int socket, std::string_view end, size_t more = 0) {
        std::string heard;
        char byte;
        while (!heard.ends_with(end) && ::recv(socket, &byte, 1, 0) == 1) heard += byte;
        while (more-- > 0 && ::recv(socket, &byte, 1, 0) == 1) heard += byte;
        return heard;
    }

    static void WaitForEnd(int socket) { Hear(socket, "no text ends like this"); }

    int port = 0;

private:
    void Accept() {
        int socket;
        while ((socket = ::accept(m_listener, nullptr, nullptr)) >= 0) {
            m_sockets.push_back(socket);
            m_serving.emplace_back([this, socket] {
                m_serve(socket);
                ::shutdown(socket, SHUT_RDWR);
            });
        }
    }

    std::function<void(int)> m_serve;
    const int m_listener = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    std::thread m_accepting;
    std::vector<int> m_sockets;
    std::list<std::thread> m_serving;
};
