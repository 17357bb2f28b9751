/*
 * Sends real requests to a small local server whose handler picks its behaviour from the requested
 * path: a normal reply, a delay, silence, a redirect or a broken reply. Requests run in the
 * background, and the tests call Http::Poll() until isDone is set; only GetBlocking() needs no
 * polling. Timeouts are shared settings, so a test that shortens one sets it again afterwards.
 */
#include "platform/services/Http.h"

#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <thread>

#include "platform/WireServer.h"
#include "platform/base/Format.h"
#include "platform/services/Threads.h"

namespace {

// The length is separate from the body, so a reply can promise more than it sends.
constexpr auto Ok = "HTTP/1.1 200 OK\r\nContent-Length: {0}\r\n\r\n{1}";

class HttpTest : public testing::Test {
protected:
    std::string Address(const std::string& path) { return Format("http://127.0.0.1:{0}/{1}", server.port, path); }

    void WaitFor(const DataRequestPtr& request) {
        for (int i = 0; i < 5000 && !request->isDone; ++i) {
            Http::Poll();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        // A fatal failure leaves only this function, and the calling test goes on.
        ASSERT_TRUE(request->isDone);
    }

    // Declared before the server because members are destroyed in reverse order, and the server's
    // handler uses the signal.
    Signal release;  // allows the server to answer the request for "late"
    WireServer server{[this](int socket) {
        const std::string head = WireServer::Hear(socket, "\r\n\r\n");
        const auto asked = [&](const char* path) { return head.find(path) != std::string::npos; };
        // There is no return here: once released, "late" gets the same normal reply as "first".
        if (asked("/late")) release.Wait(5000);
        if (asked("/silent")) return WireServer::WaitForEnd(socket);
        if (asked("/broken")) return;
        // 17 << 20 is 17,825,792 bytes, complete and with a correct length, so only its size can
        // make the request fail.
        if (asked("/large")) return WireServer::Say(socket, Format(Ok, 17 << 20, std::string(17 << 20, 'x')));
        if (asked("/drops")) {
            WireServer::Say(socket, Format(Ok, 100, ""));
            // One byte every 20 ms keeps the connection busy for about two seconds. A limit on
            // idle time wouldn't end this, but a limit on the total time does.
            for (int i = 0; i < 100; ++i) {
                WireServer::Say(socket, "x");
                std::this_thread::sleep_for(std::chrono::milliseconds(20));
            }
            return;
        }
        // Only 18 of the promised 100 bytes are sent.
        if (asked("/cut")) return WireServer::Say(socket, Format(Ok, 100, "only the beginning"));
        if (asked("/missing"))
            return WireServer::Say(socket, "HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\nNope");
        if (asked("/moved"))
            return WireServer::Say(socket, "HTTP/1.1 302 Found\r\nLocation: /here\r\nContent-Length: 0\r\n\r\n");
        // A posted form is sent back together with its headers. The body "d=%26" is read up to "="
        // and then three characters further.
        const std::string body = asked("POST") ? head + WireServer::Hear(socket, "=", 3) : "中文";
        WireServer::Say(socket, Format(Ok, body.size(), body));
    }};
};

TEST_F(HttpTest, HttpRequestsFinishInAnyOrder) {
    const auto late = Http::Get(Address("late"));
    const auto first = Http::Get(Address("first"));
    const auto moved = Http::Get(Address("moved"));
    WaitFor(first);
    WaitFor(moved);
    // The other two replies have arrived while this one is held back, so a slow request doesn't
    // block those behind it.
    EXPECT_FALSE(late->isDone);
    release.Set();
    WaitFor(late);
    for (const auto& request : {first, moved, late}) {
        EXPECT_EQ(request->bytes, "中文");
        EXPECT_FALSE(request->Failed());
    }
}

TEST_F(HttpTest, HttpPostSendsAUrlEncodedForm) {
    const auto request = Http::Post(Address("Service.aspx"), "d=%26");
    WaitFor(request);
    EXPECT_NE(request->bytes.find("Content-Type: application/x-www-form-urlencoded\r\n"), std::string::npos);
    EXPECT_TRUE(request->bytes.ends_with("\r\n\r\nd=%26"));
}

// A server may close a kept connection after it has processed a request but before it replies. The client must not post
// the form again.
TEST(Http, PostRequestIsNotRetriedAfterALostConnection) {
    std::atomic<int> posts = 0;
    WireServer server([&](int socket) {
        // Each round reads the headers and the three characters of "d=1". When the client closes
        // the connection, too little is read and the loop ends.
        while (WireServer::Hear(socket, "\r\n\r\n", 3).size() > 4) {
            // The second form has been received in full, but the connection ends without a reply.
            if (++posts == 2) return;
            WireServer::Say(socket, Format(Ok, 4, "done"));
        }
    });
    const auto post = [&] {
        const auto request = Http::Post(Format("http://127.0.0.1:{0}/", server.port), "d=1");
        for (int i = 0; i < 5000 && !request->isDone; ++i) {
            Http::Poll();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return request;
    };
    EXPECT_EQ(post()->bytes, "done");
    EXPECT_EQ(post()->error, "与服务器的连接中断,请重试");
    // A silent retry would have raised the count to 3.
    EXPECT_EQ(posts, 2);
}

TEST_F(HttpTest, HttpReplyIsLimitedInSizeAndTime) {
    const auto large = Http::Post(Address("large"), "d=1");
    WaitFor(large);
    EXPECT_TRUE(large->Failed());
    Http::SetTotalTimeout(0.2);
    const auto slow = Http::Get(Address("drops"));
    WaitFor(slow);
    Http::SetTotalTimeout(300);
    EXPECT_EQ(slow->error, "服务器没有响应,请稍后重试");
}

TEST_F(HttpTest, HttpFailuresReportReadableErrors) {
    // The cases cover an error status, a lost connection, a truncated body, a closed port, a
    // scheme other than HTTP and an empty address.
    const struct {
        std::string address, error;
    } cases[] = {
        {Address("missing"), "服务器返回错误(404)"},   {Address("broken"), "与服务器的连接中断,请重试"},
        {Address("cut"), "与服务器的连接中断,请重试"}, {"http://127.0.0.1:1/", "无法连接服务器,请检查网络"},
        {"file:///etc/passwd", "服务器地址有误"},      {"", "服务器地址有误"},
    };
    std::vector<DataRequestPtr> requests;
    // The requests are all started before the first wait, so one failure must not disturb the
    // others.
    for (const auto& [address, error] : cases) requests.push_back(Http::Get(address));
    for (size_t i = 0; i < requests.size(); ++i) {
        WaitFor(requests[i]);
        EXPECT_EQ(requests[i]->error, cases[i].error) << cases[i].address;
        // Partial or error bodies are dropped: neither "Nope" nor the start of the cut reply may
        // reach the caller.
        EXPECT_EQ(requests[i]->bytes, "");
    }
}

TEST_F(HttpTest, HttpRequestTimesOutIfTheServerIsSilent) {
    Http::SetIdleTimeout(0.2);
    const auto request = Http::Get(Address("silent"));
    WaitFor(request);
    EXPECT_EQ(request->error, "服务器没有响应,请稍后重试");
    Http::SetIdleTimeout(20);
}

TEST_F(HttpTest, BlockingHttpRequestHasATimeout) {
    EXPECT_EQ(Http::GetBlocking(Address("first"), 5).bytes, "中文");
    // The limit is passed with the call, so the shared timeouts stay as they are.
    EXPECT_EQ(Http::GetBlocking(Address("silent"), 0.1).error, "服务器没有响应,请稍后重试");
}

}  // namespace
