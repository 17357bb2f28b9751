/*
 * Runs TcpConnection against a scripted local server, and a PeriodicTimer against its own
 * callback. The server's function decides when bytes arrive or the connection stalls, while the
 * test checks results and timeouts on the client's side. Signals tell one thread that another has
 * got to a certain point.
 */
#include "platform/services/Tcp.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "platform/WireServer.h"
#include "platform/services/Threads.h"

using namespace std::chrono_literals;

TEST(Tcp, TcpReadReturnsExactlyTheRequestedNumberOfBytes) {
    WireServer server([](int socket) {
        const std::string heard = WireServer::Hear(socket, "!");
        WireServer::Say(socket, heard.substr(0, 3));
        std::this_thread::sleep_for(20ms);
        // The second part is "lo!rest", so the client receives more than the six bytes it asks for
        // first. The surplus must be kept for the next read.
        WireServer::Say(socket, heard.substr(3) + "rest");
    });
    TcpConnection connection;
    ASSERT_TRUE(connection.Connect("localhost", server.port, 5000));
    EXPECT_TRUE(connection.Send("hello!", 1000));
    std::string bytes;
    EXPECT_TRUE(connection.ReceiveExactly(bytes, 6));
    EXPECT_EQ(bytes, "hello!");
    EXPECT_EQ(connection.Receive(bytes, 4096, 1000), TcpConnection::ReadResult::Bytes);
    EXPECT_EQ(bytes, "rest");
    EXPECT_FALSE(connection.ReceiveExactly(bytes, 1));
    EXPECT_FALSE(connection.IsConnected());
}

TEST(Tcp, ClosingATcpConnectionEndsAReadOnAnotherThread) {
    WireServer server(&WireServer::WaitForEnd);
    TcpConnection connection;
    ASSERT_TRUE(connection.Connect("127.0.0.1", server.port, 5000));
    std::string bytes;
    EXPECT_EQ(connection.Receive(bytes, 10, 10), TcpConnection::ReadResult::NoData);
    Signal ended;
    // Declared after `connection` and `ended`, so it is destroyed before the objects that its
    // thread uses.
    Worker reader([&](std::stop_token) {
        std::string unread;
        EXPECT_FALSE(connection.ReceiveExactly(unread, 4));
        ended.Set();
    });
    // Gives the reader time to block in its read before the connection is closed.
    std::this_thread::sleep_for(20ms);
    connection.Close();
    EXPECT_TRUE(ended.Wait(5000));
    EXPECT_FALSE(connection.Send("late", 100));
}

TEST(Tcp, TcpConnectAndSendDoNotBlockOnAnUnresponsiveServer) {
    TcpConnection connection;
    EXPECT_FALSE(connection.Connect("127.0.0.1", 1, 5000));
    EXPECT_FALSE(connection.Connect("127.0.0.1", 70000, 5000));
    EXPECT_FALSE(connection.IsConnected());

    Signal end;
    WireServer server([&](int) { end.Wait(5000); });
    ASSERT_TRUE(connection.Connect("127.0.0.1", server.port, 5000));
    // 64 MiB are more than the socket buffers take while the server reads nothing, so Send has to
    // give up after 100 ms.
    EXPECT_FALSE(connection.Send(std::string(64 << 20, 'x'), 100));
    end.Set();
}

TEST(Threads, PeriodicTimerCanBeStoppedInItsOwnCallback) {
    Signal ended;
    int calls = 0;
    std::mutex making;
    PeriodicTimer timer;
    {
        // The first callback may come before the assignment is done. The lock makes it wait, so
        // that it doesn't stop a timer that is still being assigned.
        std::lock_guard lock(making);
        timer = PeriodicTimer(1, 1, [&] {
            std::lock_guard wait(making);
            if (++calls < 3) return;
            timer.Stop();
            ended.Set();
        });
    }
    ASSERT_TRUE(ended.Wait(5000));
    std::this_thread::sleep_for(20ms);
    std::lock_guard lock(making);
    EXPECT_EQ(calls, 3);
}
