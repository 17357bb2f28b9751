// Requests over the instruct protocol, to a test server with prepared replies.

#include "instruct_net/NetManager.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>
#include <mutex>

#include "Game.h"
#include "game/GameManager.h"
#include "instruct_net/Requests.h"
#include "instruct_net/ResponseMap.h"
#include "instruct_net/replies/Battles.h"
#include "instruct_net/replies/City.h"
#include "net/Wire.h"
#include "platform/WireServer.h"
#include "platform/services/Threads.h"
#include "player/UserInfo.h"
#include "social/chat/ChatManager.h"
#include "social/friends/FriendManager.h"

namespace {

std::string Packet(int instruct, std::string_view body) {
    BasePacket packet;
    packet.instruct = static_cast<uint16_t>(instruct);
    packet.data = body.starts_with('{') ? std::string(body) : Wire(body, 2).bytes;
    std::string bytes = packet.toBytes();
    return bytes.replace(40, 4, Wire::Number(7, 4));  // sets the player's id in the header to 7
}

// A server with a full backlog: clients can't finish connecting before Accept is called.
class BusyServer {
public:
    BusyServer() {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        (void)::bind(m_listener, reinterpret_cast<sockaddr*>(&address), sizeof address);
        ::listen(m_listener, 0);
        socklen_t size = sizeof address;
        ::getsockname(m_listener, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        (void)::connect(m_first, reinterpret_cast<sockaddr*>(&address), size);
    }
    ~BusyServer() {
        for (const int socket : {m_first, m_accepted, m_listener}) ::close(socket);
    }
    int Accept() {
        ::close(::accept(m_listener, nullptr, nullptr));
        return m_accepted = ::accept(m_listener, nullptr, nullptr);
    }

    int port = 0;

private:
    const int m_listener = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const int m_first = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    int m_accepted = -1;
};

class NetManagerTest : public Game {
protected:
    NetManagerTest() { mayAnswer.Set(); }
    void Connect(ConnectMode mode, bool beats = false) {
        StartEmpty();
        Net().connectMode = mode;
        Net().sendHeartBeat = beats;
        Net().Init();
        Net().Connection()->OnDisconnected.Add({&m_ends, [this] { ++ends; }});
        Net().StartConnect("127.0.0.1", peer.port);
    }
    static NetManager& Net() { return *GameManager::m_instance->gameNetManger; }

    void Ask(BaseRequest request) {
        Net().SendRequestInQueue(std::move(request),
                                 {&m_ends, [this](BaseResponse* reply) { answers.push_back(reply->ToString()); }},
                                 {&m_ends, [this] { answers.emplace_back("failed"); }});
    }
    bool Answered(size_t count) {
        return WaitFor([&] { return answers.size() >= count; });
    }

    // Sends the prepared reply to each request, if there is one. Runs on the server's thread.
    void Serve(int socket) {
        std::string head;
        while ((head = WireServer::Hear(socket, "", BasePacket::HEAD_LEN)).size() == BasePacket::HEAD_LEN) {
            const auto number = [&](size_t at) {
                return static_cast<uint8_t>(head[at]) + 256 * static_cast<uint8_t>(head[at + 1]);
            };
            WireServer::Hear(socket, "", static_cast<size_t>(number(4)));
            std::string bytes;
            {
                const std::lock_guard lock(mutex);
                heard.push_back(number(2));
                const auto answer = says.find(heard.back());
                if (answer == says.end()) continue;
                bytes = answer->second;
            }
            mayAnswer.Wait(10000);
            WireServer::Say(socket, bytes.substr(0, 30));
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
            WireServer::Say(socket, bytes.substr(30));
            ++answered;
            if (bytes.ends_with("bye")) return;
        }
    }
    std::vector<int> Heard() {
        const std::lock_guard lock(mutex);
        return heard;
    }

    std::mutex mutex;
    std::map<int, std::string> says;
    std::vector<int> heard;
    Signal mayAnswer;
    std::atomic<int> answered = 0;
    std::vector<std::string> answers;
    int ends = 0;
    WireServer peer{[this](int socket) { Serve(socket); }};

private:
    Tracked m_ends;
};

const std::string Count = "0s 900 1001s 5s 2s 50", Lottery = "5s 60 70 1 2 3 4";

}  // namespace

TEST_F(NetManagerTest, NextRequestIsSentAfterThePreviousReply) {
    says[1640] = Packet(2640, Count);
    says[1182] = Packet(2182, Lottery);
    Connect(ConnectMode::Long);
    Ask(BuyBattleCntRequest(1001));  // sent while still connecting
    Ask(LotteryInfoRequest());
    Frames(3);
    EXPECT_LE(Heard().size(), 1u);
    ASSERT_TRUE(Answered(2));
    EXPECT_EQ(answers, (std::vector<std::string>{"BuyBattleCnt_rp", "LotteryInfo_rp"}));
    EXPECT_EQ(BasePacket::userID(), 7);
    GameManager::m_instance->ClearInfoLeave();
    EXPECT_EQ(BasePacket::userID(), BasePacket::NoUserId);
    EXPECT_EQ(ends, 1);
}

// A reply without the friend's id is applied to the friend in its own request, even if others were sent since.
TEST_F(NetManagerTest, ReplyWithoutAnIdIsAppliedToTheFriendInItsRequest) {
    says[1811] = Packet(2811, R"({"result":0, "myCurPower":60, "powerState":2})");
    Connect(ConnectMode::Long);
    auto& friends = UserInfo::friendManager->friendListModel.friendList;
    friends = {{.lordId = 7}, {.lordId = 8}};
    Ask(GivePowerRequest(7, 3));
    Ask(GivePowerRequest(8, 3));
    ASSERT_TRUE(Answered(2));
    EXPECT_EQ(friends[0].powerState, FriendPowerState::None);
    EXPECT_EQ(friends[1].powerState, FriendPowerState::None);
}

// While connecting, IsConnected is false, messages are kept until the connection is open, and a second StartConnect is
// ignored.
TEST_F(NetManagerTest, MessagesAreSentAfterTheConnectionIsOpen) {
    BusyServer busy;
    LongConnection connection;
    connection.StartConnect("127.0.0.1", busy.port);
    connection.SendMessage("hello");
    connection.StartConnect("127.0.0.1", busy.port);
    EXPECT_FALSE(connection.IsConnected());
    const int socket = busy.Accept();
    EXPECT_EQ(WireServer::Hear(socket, "hello"), "hello");
    EXPECT_TRUE(connection.IsConnected());
    connection.Disconnect();
    EXPECT_FALSE(connection.IsConnected());
}

TEST_F(NetManagerTest, ShortConnectionModeOpensAConnectionForEachRequest) {
    Tracked owner;
    int notices = 0;
    BaseResponse* notice = ResponseMap::instance().GetResponse(ResponseInstruction::GlobalNotice_rp);
    notice->OnDataUpdate.Add({&owner, [&] { ++notices; }});
    says[1640] = Packet(2211, "'1'") + Packet(2640, Count) + Packet(2211, "'2'");
    says[1182] = Packet(2182, "5s 60");  // a truncated reply can't be decoded, so the call fails
    Connect(ConnectMode::Short);
    Ask(BuyBattleCntRequest(1001));
    Ask(LotteryInfoRequest());
    ASSERT_TRUE(Answered(2));
    EXPECT_EQ(answers, (std::vector<std::string>{"BuyBattleCnt_rp", "failed"}));
    EXPECT_EQ(notices, 2);
    // A reply that arrives after the log-out is ignored.
    mayAnswer.Reset();
    Ask(BuyBattleCntRequest(1001));
    ASSERT_TRUE(WaitFor([&] { return Heard().size() == 3; }));
    GameManager::m_instance->ClearInfoLeave();
    mayAnswer.Set();
    ASSERT_TRUE(WaitFor([&] { return answered == 3; }));
    Frames(3);
    EXPECT_EQ(BasePacket::userID(), BasePacket::NoUserId);
}

// Without a reply, the connection is closed and the queue waits. Reconnect drops the requests in the queue, but not
// those sent afterwards.
TEST_F(NetManagerTest, MissingReplyPausesTheRequestQueueUntilAReconnect) {
    Connect(ConnectMode::Long);
    Ask(BuyBattleCntRequest(1001));
    Ask(LotteryInfoRequest());
    ASSERT_TRUE(WaitFor([&] { return !Heard().empty(); }));
    Seconds(61);
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(answers.empty());
    says[1182] = Packet(2182, Lottery);
    Net().Reconnect();
    Ask(LotteryInfoRequest());
    ASSERT_TRUE(Answered(3));
    EXPECT_EQ(answers, (std::vector<std::string>{"failed", "failed", "LotteryInfo_rp"}));
    EXPECT_EQ(toasts, std::vector<std::string>{"重新连接成功"});

    // The next player's first connection must not be reported as a reconnection.
    Net().Disconnet();
    Net().Reconnect();
    GameManager::m_instance->ClearInfoLeave();
    Net().StartConnect("127.0.0.1", peer.port);
    Ask(LotteryInfoRequest());
    ASSERT_TRUE(Answered(4));
    EXPECT_EQ(answers.back(), "LotteryInfo_rp");
    EXPECT_EQ(std::ranges::count(toasts, "重新连接成功"), 1);
}

TEST_F(NetManagerTest, InvalidPacketFromTheServerClosesTheConnection) {
    std::string hostile = Packet(2640, Count);
    hostile.replace(4, 4, "\xFF\xFF\xFF\x7F");
    says[1640] = hostile;
    says[1182] = Packet(2182, Lottery) + "bye";
    Connect(ConnectMode::Long);
    for (const BaseRequest& request : {BaseRequest(BuyBattleCntRequest(1)), BaseRequest(LotteryInfoRequest())}) {
        const size_t before = answers.size();
        const size_t heardBefore = Heard().size();
        Ask(request);
        ASSERT_TRUE(WaitFor([&] { return Heard().size() > heardBefore; }));
        Frames();
        ASSERT_TRUE(WaitFor([&] {
            Net().Reconnect();  // does nothing until the connection is closed
            return answers.size() > before;
        }));
    }
    EXPECT_EQ(answers, (std::vector<std::string>{"failed", "LotteryInfo_rp"}));
}

TEST_F(NetManagerTest, HeartbeatIsSentOnlyOnAnIdleConnection) {
    says[1913] = Packet(2913, "0s");
    says[1182] = Packet(2182, Lottery);
    Connect(ConnectMode::Long, true);
    ASSERT_TRUE(WaitFor([&] { return answered == 1; }));  // the first heartbeat is sent at once
    Ask(LotteryInfoRequest());
    ASSERT_TRUE(Answered(1));  // the client has read the reply to the heartbeat as well, so it can't time out
    Seconds(60);
    Ask(LotteryInfoRequest());
    ASSERT_TRUE(Answered(2));
    Seconds(60);
    EXPECT_EQ(Heard(), (std::vector<int>{1913, 1182, 1182}));
    Seconds(10);
    EXPECT_TRUE(WaitFor([&] { return Heard().size() == 4; }));
    // There are no heartbeats after a log-out: the next player's requests would have to wait for them.
    GameManager::m_instance->ClearInfoLeave();
    Seconds(70);
    Net().StartConnect("127.0.0.1", peer.port);
    Ask(LotteryInfoRequest());
    EXPECT_TRUE(Answered(3));
}

// Sent messages report whether they were delivered. Messages from other players arrive without a request.
TEST_F(NetManagerTest, ChatMessagesReportWhetherTheyWereDelivered) {
    says[1203] = Packet(2203, "1s 0") + Packet(2204, "0s 9 20s 'Cao' 'no'");
    says[1205] = Packet(2205, "0s 1");
    StartEmpty();
    NetManager& chat = *GameManager::m_instance->chatNetManger;
    chat.connectMode = ConnectMode::Long;
    chat.sendHeartBeat = false;
    chat.Init();
    chat.StartConnect("127.0.0.1", peer.port);
    ChatManager talk;
    talk.StartListen();
    std::vector<std::string> lines;
    const auto note = [&](const ChatEntity& line) {
        lines.push_back(line.content + " " + std::to_string(static_cast<int>(line.curState)));
    };
    talk.onChatSend.Add({&talk, note});
    talk.onChatReceived.Add({&talk, note});
    talk.SendChatToPerson("peace?", "Cao");
    talk.SendChatToMulti(ChatType::World, "help");
    ASSERT_TRUE(WaitFor([&] { return lines.size() == 3; }));
    std::ranges::sort(lines);
    EXPECT_EQ(lines, (std::vector<std::string>{"help 1", "no 0", "peace? 3"}));
}
