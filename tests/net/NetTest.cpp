// Tests how requests are sent and answered: over HTTP with the local server, and over a TCP connection.

#include "net/Net.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <chrono>
#include <cstring>
#include <thread>

#include "Server.h"
#include "ShippedAssets.h"
#include "app/EventManager.h"
#include "modes/mine/MineWorldInfo.h"
#include "net/HeartBeater.h"
#include "net/NetWriter.h"
#include "net/Wire.h"
#include "platform/WireServer.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/services/Device.h"
#include "platform/services/Gzip.h"
#include "platform/services/Http.h"
#include "platform/services/Threads.h"
#include "player/UserInfo.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

// Sends requests and records their events in `notes`.
class NetTest : public testing::Test, public Tracked {
protected:
    // Both callbacks write to `notes`, which already exists here, because members are initialised
    // before the constructor's body runs.
    NetTest() {
        Device::SetNetworkReachable(true);
        net->RequestNotify.Add({this, &NetTest::OnNotify});
        net->NetErrorCallback.Add({this, &NetTest::OnError});
    }
    // Listeners and the server address outlive the fixture, so they are cleared here; otherwise
    // the next test would start with those of this one.
    ~NetTest() override {
        World::Quit();
        EventManager::ClearAllListener();
        NetWriter::SetUrl("");
    }

    // A request ends in OnReply or in OnFailed. Over HTTP, `loading` decides whether "start" is
    // recorded; "end" comes in both cases. Over TCP the tests see neither of the two.
    void Send(ActionType action, const ActionParam& param, bool loading = true) {
        Net::Send(action, {this, &NetTest::OnReply}, param, loading, {this, &NetTest::OnFailed});
    }

    // Runs frames until so many events are recorded.
    void WaitFor(size_t count) {
        // The loop gives up after 5000 passes, which is at least five real seconds but just five
        // seconds of game time. That is too little to reach the 30-second limits, so tests that
        // need those move the clock themselves with World::Frame. Too few events fail the
        // expectation but don't end the test.
        for (int i = 0; i < 5000 && notes.size() < count; ++i) {
            Http::Poll();
            World::Frame(0.001f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_EQ(notes.size(), count);
    }

    void OnNotify(Net::Status status) { notes.push_back(status == Net::Status::eStartRequest ? "start" : "end"); }
    void OnError(Net::eNetError, int id, const std::string& text) { notes.push_back(Format("{0} {1}", id, text)); }
    void OnReply(ActionResult* result) { notes.push_back("reply " + (result ? Wire::Show(*result) : "null")); }
    void OnFailed() { notes.push_back("failed"); }

    Net* net = GameObject::CreateWith<Net>("Net");
    std::vector<std::string> notes;
};

class HttpNetTest : public NetTest {
protected:
    // The server is a member, so it is already running when its address is asked for here.
    HttpNetTest() { NetWriter::SetUrl(server.ActionAddress()); }

    // The characters & and = would split the field if the writer didn't escape them; the server
    // must get the text back unchanged.
    const ActionParam player = ActionParam().Text("extention", "a&b=c 刘");
    local_server::Server server{ShippedAssets()};
};

}  // namespace

TEST_F(HttpNetTest, EachReplyIsDeliveredToTheCallbackOfItsRequest) {
    Send(ActionType::KuaifaLogin, player);
    WaitFor(3);
    EXPECT_THAT(notes, ElementsAre("start", "end", "reply loginRp=record"));
    ASSERT_EQ(server.ReceivedRequests().size(), 1u);
    EXPECT_EQ(server.ReceivedRequests()[0].parameters.Text("extention"), "a&b=c 刘");

    // Several requests can be pending at once, each with its own fields, in the session that the login has opened. A
    // reply isn't delivered if its target was destroyed meanwhile.
    notes.clear();
    // The callback fails the test if it is ever called. Its target is destroyed while the request
    // is pending, so that request may leave an "end" but no reply.
    auto gone = std::make_unique<Tracked>();
    Net::Send(ActionType::KuaifaLogin, {gone.get(), [](ActionResult*) { FAIL(); }},
              ActionParam().Text("extention", "another"), false);
    gone = nullptr;
    Send(ActionType::CreateRole, ActionParam().Text("nickName", "刘备").Int("roleTypeId", 1), false);
    WaitFor(3);
    // Two requests give two "end" notes but one reply. Which request finishes first isn't fixed,
    // so the order is left open.
    EXPECT_THAT(notes, testing::UnorderedElementsAre("end", "end", HasSubstr("reply vipLv=")));
}

TEST_F(HttpNetTest, FailedRequestReportsAnErrorAndCallsOnFailed) {
    server.FailNextRequest(ActionType::KuaifaLogin, 1, "服务器维护中");
    Send(ActionType::KuaifaLogin, player);
    WaitFor(4);
    // The note consists of the action's id and the error text, which is empty here.
    EXPECT_THAT(notes, ElementsAre("start", "end", "1005 ", "failed"));  // a message box shows the reason

    notes.clear();
    server.BreakNextReply(ActionType::KuaifaLogin);
    Send(ActionType::KuaifaLogin, player, false);
    WaitFor(3);
    EXPECT_THAT(notes, ElementsAre("end", HasSubstr("1005 "), "failed"));

    notes.clear();
    // The delay of 1 is longer than the idle timeout of 0.2, so the client gives up first. The
    // timeout is shared by later requests and is therefore set back to 20.
    server.DelayNextReply(ActionType::KuaifaLogin, 1);
    Http::SetIdleTimeout(0.2);
    Send(ActionType::KuaifaLogin, player, false);
    WaitFor(3);
    Http::SetIdleTimeout(20);
    EXPECT_THAT(notes, ElementsAre("end", HasSubstr("没有响应"), "failed"));

    // These requests fail without being sent: a field is missing or has another type, or the message doesn't exist.
    notes.clear();
    Send(ActionType::ChooseRole, {});
    Send(ActionType::KuaifaLogin, ActionParam().Int("extention", 1));
    // An unknown message throws to the caller and calls OnFailed as well, which is why three calls
    // leave three "failed" notes. None of them gets as far as "start".
    EXPECT_THROW(Send(ActionType::GuideInfo, {}), std::invalid_argument);
    EXPECT_THAT(notes, ElementsAre("failed", "failed", "failed"));

    // The session id must not get into the log, not even with the failed requests above.
    for (const LogLine& line : Log::LastLines()) EXPECT_THAT(line.text, Not(HasSubstr("Sid=")));
}

TEST_F(HttpNetTest, LogoutDropsTheCallbacksOfPendingRequests) {
    NetWriter::setSessionID("next");
    Send(ActionType::KuaifaLogin, player);
    UserInfo::OnLogOut();
    WaitFor(2);
    // WaitFor returns as soon as "end" is there. A few more frames give a reply that was wrongly
    // kept the chance to show up.
    for (int i = 0; i < 3; ++i) World::Frame(0.1f);
    EXPECT_THAT(notes, ElementsAre("start", "end"));
    // The session id set at the start is still in use, so neither the logout nor the reply to the
    // dropped login has replaced it.
    EXPECT_THAT(Wire::Unescape(NetWriter::PostData()), HasSubstr("&Sid=next&"));
}

TEST_F(HttpNetTest, HeartbeatIsSentAfterThirtySecondsWithoutRequests) {
    GameObject::CreateWith<HeartBeater>("HeartBeater")->Interval = 30;
    // The event after 29 seconds restarts the interval, so the next 29.5 seconds stay below 30
    // although 58.5 have passed in all. One more second makes 30.5 and the heartbeat goes out.
    // Frames of length 0 run the objects once more without moving the clock.
    World::Frame(29);
    EventManager::DispatchSimpleEvent(CustomEventType::Net_Loading);  // a request restarts the heartbeat's interval
    World::Frame(29);
    World::Frame(0.5f);
    World::Frame(0);
    EXPECT_THAT(server.ReceivedRequests(), testing::IsEmpty());
    World::Frame(1);
    World::Frame(0);
    WaitFor(2);
    EXPECT_THAT(server.ReceivedRequests(), testing::SizeIs(1));
    EXPECT_THAT(notes, ElementsAre("end", HasSubstr("999")));  // heartbeat (999) refused: no player is logged in
}

namespace {

// Fixture with a TCP server that reads whole requests and sends the replies that the test gives.
class SocketNetTest : public NetTest {
protected:
    // Reads the four bytes of the length and then as many bytes as they say. A connection that
    // ends early gives an empty string. The text is unescaped once, which is enough to find names
    // such as MsgId= in it.
    static std::string HearRequest(int socket) {
        const std::string length = WireServer::Hear(socket, "", 4);
        if (length.size() < 4) return {};
        uint32_t size;
        std::memcpy(&size, length.data(), 4);
        return Wire::Unescape(WireServer::Hear(socket, "", size));
    }
    // The 6 skips "MsgId=", and stoi stops at the & behind the number. The request must contain
    // that text.
    static int MsgId(const std::string& request) { return std::stoi(request.substr(request.find("MsgId=") + 6)); }
    // The length in front doesn't count its own four bytes.
    static std::string Frame(const std::string& reply) {
        return Wire::Number(static_cast<int64_t>(reply.size()), 4) + reply;
    }
    // Builds a reply to CheckExchangeCode (1902) with a count as its body. The tests use the count
    // to tell replies apart or to carry a result from the server's thread; a status other than 0
    // makes it a refusal.
    static std::string Count(int msgId, int count, int status = 0, const std::string& text = "") {
        return Wire::Reply(status, msgId, text, 1902, Wire::Number(count, 4));
    }
};

}  // namespace

TEST_F(SocketNetTest, TcpRepliesInAnyOrderReachTheirRequests) {
    WireServer server([](int socket) {
        // All three requests are read before anything is answered, so they are pending together
        // and the message id alone can tell whose reply it is.
        const int first = MsgId(HearRequest(socket)), second = MsgId(HearRequest(socket));
        const int third = MsgId(HearRequest(socket));
        WireServer::Say(socket, Frame(Wire::Reply(0, 999999, "", 1, "")));  // the reply to a heartbeat
        // A reply without a request: the cities of the mine world.
        WireServer::Say(socket, Frame(Wire::Reply(0, 999999, "", 1185, Wire("[ 3s 12s 2s ]").bytes)));
        // This reply is compressed and the others aren't, so the client has to handle both on one
        // connection.
        const std::string late = Frame(Gzip::Compress(Count(second, 2)));
        WireServer::Say(socket, late.substr(0, 2));  // the first half of the frame's length; the rest follows later
        std::this_thread::sleep_for(std::chrono::milliseconds(30));
        // The rest of one frame and two whole frames arrive in one write, so the client must cut
        // them apart by their lengths.
        WireServer::Say(socket, late.substr(2) + Frame(Count(first, 1)) + Frame(Count(third, 3, 5, "拒绝")));
        WireServer::WaitForEnd(socket);
    });
    NetWriter::SetUrl(Format("127.0.0.1:{0}", server.port));
    for (int i = 0; i < 3; ++i) Send(ActionType::CheckExchangeCode, {});
    WaitFor(4);
    // Three requests give four notes, because the refusal with status 5 records its error and then
    // "failed".
    EXPECT_THAT(notes, ElementsAre("reply count=2", "reply count=1", "1902 拒绝", "failed"));
    EXPECT_TRUE(MineWorldInfo::Instance().cityMap.Contains(12));
}

TEST_F(SocketNetTest, IdleTcpConnectionSendsHeartbeats) {
    WireServer server([](int socket) {
        const int id = MsgId(HearRequest(socket));
        const std::string beat = HearRequest(socket);
        // The comparison becomes the count: 1 if the second request was a heartbeat (action 1),
        // otherwise 0. The server answers the first request after hearing the second, so without a
        // heartbeat no reply would come.
        WireServer::Say(socket, Frame(Count(id, beat.find("&actionId=1&sign=") != std::string::npos)));
        WireServer::WaitForEnd(socket);
    });
    NetWriter::SetUrl(Format("127.0.0.1:{0}", server.port));
    Send(ActionType::CheckExchangeCode, {});
    World::Frame(11);
    WaitFor(1);
    EXPECT_THAT(notes, ElementsAre("reply count=1"));
}

TEST_F(SocketNetTest, InvalidTcpFrameFailsTheRequestAndReconnects) {
    int connections = 0;
    WireServer server([&](int socket) {
        const int id = MsgId(HearRequest(socket));
        // The first connection gets a bad length and the handler returns. The second one answers
        // with the number of connections, so "count=2" proves that the client has connected again.
        if (++connections == 1)
            return WireServer::Say(socket, Wire::Number(0x7FFFFFFF, 4));  // a frame length above the limit
        WireServer::Say(socket, Frame(Count(id, connections)));
        WireServer::WaitForEnd(socket);
    });
    NetWriter::SetUrl(Format("127.0.0.1:{0}", server.port));
    Send(ActionType::CheckExchangeCode, {});
    WaitFor(2);
    EXPECT_THAT(notes, ElementsAre(HasSubstr("连接中断"), "failed"));
    notes.clear();
    Send(ActionType::CheckExchangeCode, {});
    WaitFor(1);
    EXPECT_THAT(notes, ElementsAre("reply count=2"));
}

TEST_F(SocketNetTest, TcpRequestTimesOutWithoutAReply) {
    WireServer server([](int socket) { WireServer::WaitForEnd(socket); });
    NetWriter::SetUrl(Format("127.0.0.1:{0}", server.port));
    Send(ActionType::CheckExchangeCode, {});
    // After 29 seconds the request must still be pending; after 31 it must have failed. No reply
    // is involved, so the notes are checked without WaitFor.
    World::Frame(29);
    EXPECT_TRUE(notes.empty());
    World::Frame(2);
    EXPECT_THAT(notes, ElementsAre(HasSubstr("没有响应"), "failed"));
}

TEST_F(SocketNetTest, ReplyToATimedOutRequestIsDropped) {
    Signal isHeard;
    WireServer server([&](int socket) {
        const int late = MsgId(HearRequest(socket));
        isHeard.Set();
        std::string request;
        do request = HearRequest(socket);
        while (request.find("&actionId=1902&") == std::string::npos);  // skips heartbeats
        // The late reply is written before the valid one on the same connection. When "count=1"
        // has arrived, the late one has been read too, so the missing city 13 at the end really
        // means that it was dropped.
        WireServer::Say(socket, Frame(Wire::Reply(0, late, "", 1185, Wire("[ 3s 13s 2s ]").bytes)));
        WireServer::Say(socket, Frame(Count(MsgId(request), 1)));
        WireServer::WaitForEnd(socket);
    });
    NetWriter::SetUrl(Format("127.0.0.1:{0}", server.port));
    Send(ActionType::MineCityInfo, {});
    // The clock may jump only after the server has the request; otherwise it could time out before
    // its id was heard.
    ASSERT_TRUE(isHeard.Wait(10000));
    World::Frame(31);
    WaitFor(2);
    notes.clear();
    Send(ActionType::CheckExchangeCode, {});
    WaitFor(1);
    EXPECT_THAT(notes, ElementsAre("reply count=1"));
    EXPECT_FALSE(MineWorldInfo::Instance().cityMap.Contains(13));
}

TEST_F(NetTest, RequestFailsIfTheServerAddressIsInvalid) {
    // None of these begins with "http", so they are taken as TCP addresses: empty, without a port,
    // with a port that isn't a number, and with too many parts. The failure is reported within
    // Send, hence no WaitFor.
    for (const char* address : {"", "10.0.0.1", "10.0.0.1:port", "a:b:c"}) {
        notes.clear();
        NetWriter::SetUrl(address);
        Send(ActionType::CheckExchangeCode, {});
        EXPECT_THAT(notes, ElementsAre("failed")) << address;
    }
}
