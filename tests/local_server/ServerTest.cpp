/*
 * Runs a real Server on a scratch folder and talks to it over HTTP as the game client does. Ask
 * signs and escapes a request, and Post sends it and splits the binary reply into status, text and
 * body, which the tests compare as hex. LogIn and CreateRole store the session and user that later
 * requests carry, so they must come first wherever a role is needed. Other tests cover the
 * resource downloads and the server's means to fail, break or delay a reply. Times and dates are
 * tested by moving the server's clock.
 */
#include "Server.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <httplib.h>

#include <chrono>
#include <cstring>

#include "Digests.h"
#include "net/ActionType.h"
#include "platform/ScratchFolder.h"
#include "platform/services/Tcp.h"

using namespace local_server;
using testing::HasSubstr;

namespace {

// Reads the bytes as unsigned, since a negative char would give an index outside the digits.
std::string Hex(std::string_view bytes) {
    std::string text;
    for (unsigned char byte : bytes) {
        text += "0123456789ABCDEF"[byte >> 4];
        text += "0123456789ABCDEF"[byte & 15];
    }
    return text;
}

// Lets the expected values be written with spaces between their fields.
std::string Joined(std::string hex) {
    std::erase(hex, ' ');
    return hex;
}

// Reads a little-endian number, such as 2F000000 for 47. Past the end of the reply it gives 0
// instead of reading foreign memory.
int Int(const std::string& bytes, size_t position) {
    int value = 0;
    if (position + 4 <= bytes.size()) std::memcpy(&value, bytes.data() + position, 4);
    return value;
}

// Also escapes % itself, so a value that the caller has already escaped arrives escaped twice: %e4
// becomes %25e4. The buffer just fits a percent sign, two digits and the terminating null.
std::string Escape(std::string_view text) {
    std::string escaped;
    for (unsigned char byte : text) {
        char code[4];
        std::snprintf(code, sizeof code, std::isalnum(byte) ? "%c" : "%%%02x", byte);
        escaped += code;
    }
    return escaped;
}

struct Answer {
    // Stays -1 if no reply came, which differs from the statuses a server sends in these tests.
    int status = -1;
    std::string text;
    std::string body;
};

// A server with small tables, and a client that sends its requests as plain text.
class LocalServer : public ScratchFolder {
protected:
    LocalServer() {
        Put("settings.json", R"({"ClientPasswordKey": "LordKey1"})");
        Put("Configs/ServerConfig.json", R"([{"sid": 1, "serverName": "涿郡", "ip": "10.0.0.1", "port": "80"}])");
        Put("Configs/SignInItemConfig.json", R"({"1": {"index": 1, "awardItemId": 1001, "awardNum": "50"}})");
        Put("Configs/SignInGiftBagConfig.json",
            R"({"1": {"index": 1, "needSignCnt": 1, "awardList": "1000,500;331,2"}})");
        Put("Configs/newFighterConfig.json",
            R"([{"typeId": 121, "soulStoneID": 4121, "initStar": 2, "stage1_Suit": 101, "specialSkillID": 7}])");
        Put("Configs/suitConfig.json", R"([{"typeId": 101, "equip1Id": 5111}])");
        Put("Configs/beastConfig.json", R"([{"typeId": 11, "type": 1, "stage": 1}])");
        Put("Configs/lordConfig.json", R"([{"typeId": 2, "initBeastActiveList": "1,11"}])");
        Put("Configs/mainLineTaskConfig.json",
            R"([{"taskId": 3, "taskTypeId": 1}, {"taskId": 4, "taskTypeId": 1}, {"taskId": 9, "taskTypeId": 7}])");
        // Started after the files are written, so that it finds them. The client then asks it for
        // its port instead of assuming one.
        server = std::make_unique<Server>(folder);
        http = std::make_unique<httplib::Client>("127.0.0.1", server->Port());
    }

    // Gives an empty text for a failed connection as well as for a status other than 200. Tests
    // that need to tell them apart use the client directly.
    std::string Get(const std::string& path) {
        auto response = http->Get(path);
        return response && response->status == 200 ? response->body : "";
    }

    Answer Post(const std::string& body) {
        auto response = http->Post("/Service.aspx", body, "application/x-www-form-urlencoded");
        if (!response) return {};
        const std::string& bytes = response->body;
        // The first number is the length of the whole reply, including itself.
        EXPECT_EQ(Int(bytes, 0), static_cast<int>(bytes.size()));
        size_t textSize = Int(bytes, 12);
        // The text and the time both have variable lengths, so later positions shift with them. An
        // empty text and a time of 19 characters put the body at 24 + 0 + 19 = 43.
        size_t timeSize = Int(bytes, 20 + textSize);
        return {Int(bytes, 4), bytes.substr(16, textSize), bytes.substr(24 + textSize + timeSize)};
    }

    // The signature covers the plain text up to that point, so it is computed before the sign
    // field is added and before escaping. Values in the extra fields must already be escaped if
    // they contain separators.
    Answer Ask(ActionType action, const std::string& fields = "") {
        std::string text = "MsgId=1&Sid=" + session + "&Uid=" + std::to_string(user) +
                           "&St=&actionId=" + std::to_string(static_cast<int>(action)) + fields;
        return Post("d=" + Escape(text + "&sign=" + Md5(text)));
    }

    // The password is "secret1", encrypted with the key in settings.json.
    Answer LogIn(const std::string& name, const std::string& password =
                                              "%251D%2500%2524w%251F%2560%2590%25D0%250Bk%25E9"
                                              "%25DD%25AA%25AF%25EEC") {
        Answer answer = Ask(ActionType::Login, "&MobileType=1&Pid=" + name + "&Pwd=" + password);
        // A failed login leaves the previous session and user in place.
        if (answer.status != Success) return answer;
        // The body holds a length, 32 characters of session, the length of the user id at 36 and
        // its digits from 40.
        session = answer.body.substr(4, 32);
        user = std::stoi(answer.body.substr(40, Int(answer.body, 36)));
        return answer;
    }

    // From here on requests carry the number from this reply instead of the account's id. A failed
    // ASSERT only ends this function, not the test that called it.
    void CreateRole(const std::string& name) {
        Answer answer = Ask(ActionType::CreateRole, "&nickName=" + name + "&roleTypeId=2");
        ASSERT_EQ(answer.status, Success) << answer.text;
        user = Int(answer.body, 12);
    }

    std::unique_ptr<Server> server;
    std::unique_ptr<httplib::Client> http;
    std::string session;
    int user = 0;
};

TEST_F(LocalServer, RequestsWithAWrongSignatureAreRejected) {
    // A fixed request with a fixed signature, so that the test doesn't depend on the helpers
    // Escape and Md5 agreeing with the server.
    const std::string signedText =
        "d=MsgId%3d7%26Sid%3d%26Uid%3d0%26St%3d%26actionId%3d1006%26account%3dguan%26password%3d%25251D%252500%252524w"
        "%25251F%252560%252590%2525D0%25250Bk%2525E9%2525DD%2525AA%2525AF%2525EEC%26deviceid%3dd%26sign%3d";
    const std::string sign = "cc1ceac795ed4f75d02626090702c5d4";

    // Differs from the right signature only in its first digit.
    Answer wrong = Post(signedText + "dc1ceac795ed4f75d02626090702c5d4");
    EXPECT_EQ(wrong.status, BadRequest);
    EXPECT_EQ(wrong.text, "请求签名错误");
    // A request with a wrong signature isn't recorded.
    EXPECT_TRUE(server->ReceivedRequests().empty());

    auto response = http->Post("/Service.aspx", signedText + sign, "application/x-www-form-urlencoded");
    ASSERT_TRUE(response);
    std::string bytes = response->body;
    EXPECT_EQ(bytes.size(), 47u);
    bytes.erase(24, 19);  // removes the time, which differs in each run
    // Length 47, status 0, message id 7, no text, action 1006 (3EE), a time of 19 (13) characters,
    // which was cut out, and a body of four bytes.
    EXPECT_EQ(Hex(bytes), Joined("2F000000 00000000 07000000 00000000 EE030000 13000000 00000000"));
    ASSERT_EQ(server->ReceivedRequests().size(), 1u);
    EXPECT_EQ(server->ReceivedRequests()[0].parameters.Text("account"), "guan");

    // The same request is accepted again as correctly signed, but the account exists since the
    // first one.
    EXPECT_EQ(Post(signedText + sign).text, "该账号已被注册");
    // An empty body, an empty value, escapes that are cut off, no d field, and a text without a
    // signature.
    for (const char* broken : {"", "d=", "d=%", "d=%2", "x=1", "d=MsgId%3d1"}) {
        EXPECT_EQ(Post(broken).status, BadRequest) << broken;
    }
}

TEST_F(LocalServer, RepliesAfterLoginContainTheStateOfANewRole) {
    EXPECT_EQ(Ask(ActionType::UserTotalInfo).status, LoggedOut);
    Answer first = LogIn("guan");
    EXPECT_EQ(Hex(first.body.substr(36)), Joined("05000000 3130303031 00"));  // user id 10001, no role
    EXPECT_EQ(Ask(ActionType::UserTotalInfo).text, "请先选择角色");
    CreateRole("%e4%ba%91%e9%95%bf");

    // The reply begins with lord, beasts, sign-in, progress, lottery, welcome mail, mine cities and tasks. The
    // tutorials at its end aren't checked.
    std::string total = Ask(ActionType::UserTotalInfo).body;
    // The fields before the mail's time take 8 + 14 + 9 + 12 + 26 + 12 = 81 bytes. The time
    // differs in each run, so a fixed word replaces it.
    size_t mailTime = 81;
    total.replace(mailTime, 4, "TIME");
    const std::string beginning = Joined(
        "0200 0100 00000000"
        "01000000 0A000000 0B00 0100 0000"
        "00 00000000 01000000"
        "0100 0100 0000 0200 0100 0000"
        "0500 00000000 00000000 10270000 905F0100 18010000 140A0000"
        "01000000 10000000 14270000 54494D45 0A00 0000"
        "00000000"
        "02000000 08000000 03000000 08000000 09000000");
    // The tasks at the end are 3 and 9, the first of each type in the table. Task 4 has the same
    // type as task 3 and isn't listed yet.
    EXPECT_EQ(Hex(total).substr(0, beginning.size()), beginning);

    // One hero with six equipment slots, one of which has an item in the table, and four skills, one of them learned.
    EXPECT_EQ(Hex(Ask(ActionType::AllFighterInfo).body),
              Joined("01000000 86000000 7900 13270000 0100 00000000 0200 0100"
                     "06000000 0B000000 0100 01 0000 F713 0B000000 0200 01 0000 0000"
                     "0B000000 0300 01 0000 0000 0B000000 0400 01 0000 0000"
                     "0B000000 0500 01 0000 0000 0B000000 0600 01 0000 0000"
                     "04000000 0A000000 0700 0100 0100 0A000000 0000 0300 0000"
                     "0A000000 0000 0400 0000 0A000000 0000 0500 0000"));

    // The other requests of a login only have to succeed.
    using enum ActionType;
    for (const ActionType action :
         {HeartBeat, PveBattleZhenrongInfo, AllItemAndStrengthInfo, PveBattleRecord, GetStrengthInfo, ChapterInfoList,
          VipInfo, GetPayCenterUrl, GetLimitBagInfo, EvaluateInfo, MailInfo, SlaverList, HasOtherPlayerApplyU,
          GetUserIconInfo, GetAdDataInfo}) {
        EXPECT_EQ(Ask(action).status, Success) << static_cast<int>(action);
    }

    Answer again = LogIn("guan");
    // The byte after the user id is now 1 and is followed by one role, whose record has 38 bytes.
    EXPECT_EQ(Hex(again.body.substr(45, 9)), Joined("01 01000000 26000000"));
    EXPECT_EQ(Ask(ActionType::ChooseRole, "&roleId=10002").status, Success);
    // 10003 is in use, but as the id of the hero in the reply above, not of a role.
    EXPECT_EQ(Ask(ActionType::ChooseRole, "&roleId=10003").text, "没有这个角色");
    // The password is cut to the first 8 of its 16 encrypted bytes.
    EXPECT_EQ(LogIn("guan", "%251D%2500%2524w%251F%2560%2590%25D0").text, "账号或密码错误");
}

TEST_F(LocalServer, AppStoreLoginReturnsASessionForAValidToken) {
    // The first of the three parts contains an escaped @ of its own, which must not break the
    // login.
    std::string login = Get("/Service.aspx?login=118&extention=u%401@name@token");
    ASSERT_THAT(login, HasSubstr(R"("userID":"10001","sessionId":")"));
    // The 12 skips the nine letters of sessionId and the three characters ":" before the value.
    session = login.substr(login.find("sessionId") + 12, 32);
    user = 10001;
    EXPECT_EQ(Ask(ActionType::GetBaseLoginInfo, "&passportId=10001").body.substr(4, 32), session);
    // The session is valid, but the passport id must belong to it as well.
    EXPECT_EQ(Ask(ActionType::GetBaseLoginInfo, "&passportId=1").text, "登录失败");
    EXPECT_EQ(http->Get("/Service.aspx?login=118&extention=u@name@")->status, 403);
    // Replaces the reply to the next login check, whatever the token is.
    server->FailNextRequest(Server::LoginCheck, 200, "{}");
    EXPECT_EQ(Get("/Service.aspx?login=118&extention=u@name@token"), "{}");
}

TEST_F(LocalServer, ResourceListsContainTheHashAndSizeOfEachFile) {
    std::string all = Get("/resources/allver.ver.txt");
    std::string group = Get("/resources/androidclient.ver.txt");
    // The main list holds the hash of the group's list, so a change to one file changes both
    // lists.
    EXPECT_EQ(all, "Ver:1\nandroidclient|" + Sha1(group) + "|8\n");
    EXPECT_THAT(group, testing::StartsWith("Ver:1|FileCount:8\n"));
    EXPECT_THAT(group, HasSubstr("\nConfigs/suitConfig.json|JK1TZ8gYBc12PUvyxJPoOYAa7zQ=|35\n"));

    std::string servers = Get("/resources/androidclient/Configs/ServerConfig.json");
    // The address and port in the table are replaced by the server's own, so a client that reads
    // the list comes back to this server.
    EXPECT_EQ(servers,
              R"([{"sid":1,"serverName":"涿郡","ip":"127.0.0.1","port":)" + std::to_string(server->Port()) + "}]");

    // The list must follow the new content at once, with another hash and a size of 2.
    server->SetResource("Configs/suitConfig.json", "{}");
    EXPECT_THAT(Get("/resources/androidclient.ver.txt"),
                HasSubstr("\nConfigs/suitConfig.json|vyGp6PvFo4RvsFtPoIWeCReyIC8=|2\n"));
    EXPECT_EQ(Get("/resources/androidclient/Configs/suitConfig.json"), "{}");
    // The settings lie in the same folder but aren't offered for download.
    EXPECT_EQ(http->Get("/resources/androidclient/settings.json")->status, 404);

    // Both are queued for the same file and used up in this order, one per request. The third
    // request succeeds again.
    server->FailNextRequest("allver.ver.txt", 500, "");
    server->BreakNextReply("allver.ver.txt");
    EXPECT_EQ(http->Get("/resources/allver.ver.txt")->status, 500);
    EXPECT_FALSE(http->Get("/resources/allver.ver.txt"));
    EXPECT_TRUE(http->Get("/resources/allver.ver.txt"));
    // Counts the nine downloads above, including the refused, the failed and the broken one.
    EXPECT_EQ(server->RequestedFiles().size(), 9u);
}

TEST_F(LocalServer, SignInRewardIsGivenOncePerDay) {
    LogIn("guan");
    CreateRole("guan");
    EXPECT_EQ(Hex(Ask(ActionType::SignInInfo).body), Joined("00000000 00 00000000 01000000"));
    // The gift bag needs one sign-in, so it is refused before the first.
    EXPECT_EQ(Hex(Ask(ActionType::SighInGiftBag).body), Joined("01000000"));
    // Gives 50 of item 1001 (3E9), which makes 550 (226) with the 500 the new role had.
    EXPECT_EQ(Hex(Ask(ActionType::SighInToday).body), Joined("00000000 01000000 01000000"
                                                             "01000000 10000000 E9030000 32000000 26020000"));
    EXPECT_EQ(Hex(Ask(ActionType::SighInToday).body), Joined("01000000"));
    // Two rewards, each with its amount and the new total: 500 more of item 1000 make 20,500
    // (5014), and 2 more of item 331 make 12.
    EXPECT_EQ(Hex(Ask(ActionType::SighInGiftBag).body),
              Joined("00000000 00000000 02000000 02000000"
                     "10000000 E8030000 F4010000 14500000 10000000 4B010000 02000000 0C000000"));
    EXPECT_EQ(Hex(Ask(ActionType::SignInInfo).body), Joined("00000000 01 01000000 00000000"));
    // No month has more than 31 days, so this lands in another month, where the count of sign-ins
    // starts again at 0.
    server->EditWorld([](World& world) { world.clockOffsetSeconds = 32 * 86400; });
    EXPECT_EQ(Hex(Ask(ActionType::SignInInfo).body), Joined("00000000 00 00000000 01000000"));
}

TEST_F(LocalServer, BuyingStaminaCostsDiamondsAndIsLimitedPerDay) {
    LogIn("guan");
    CreateRole("guan");
    // Stamina rises by 120 (78) to 240 (F0), and 50 of the 500 diamonds are paid, which leaves 450
    // (1C2).
    EXPECT_EQ(Hex(Ask(ActionType::BuyStrength).body), Joined("F000 7800 00000000 0100 E903 32000000 C2010000"));
    server->EditWorld("guan", [](Role& role) { role.bag[Diamond] = 49; });
    EXPECT_EQ(Ask(ActionType::BuyStrength).text, "钻石不足");
    // Enough for two more purchases, so the refusal after the next one comes from the daily limit
    // and not from the price.
    server->EditWorld("guan", [](Role& role) { role.bag[Diamond] = 100; });
    EXPECT_EQ(Ask(ActionType::BuyStrength).status, Success);
    EXPECT_EQ(Ask(ActionType::BuyStrength).text, "今天的购买次数已经用完了");

    server->EditWorld("guan", [](Role& role) { EXPECT_EQ(role.bag[Diamond], 50); });
}

TEST_F(LocalServer, ServerRepliesWhileOtherConnectionsAreIdle) {
    // These connect but never send anything. A server that served one connection after another
    // would be stuck on them.
    std::array<TcpConnection, 16> silent;
    for (TcpConnection& connection : silent) ASSERT_TRUE(connection.Connect("127.0.0.1", server->Port(), 5000));
    http->set_read_timeout(4);  // less than the server waits for each silent connection
    // The refusal is enough here, because it proves that the server replied.
    EXPECT_EQ(Ask(ActionType::RegisterPassport).text, "请求缺少参数account");
}

TEST_F(LocalServer, LocalServerFailsBreaksAndDelaysRepliesOnDemand) {
    server->FailNextRequest(ActionType::RegisterPassport, Refused, "服务器维护中");
    server->BreakNextReply(ActionType::RegisterPassport);
    EXPECT_EQ(Ask(ActionType::RegisterPassport).text, "服务器维护中");
    // This request names no action, so it doesn't use up the break that is waiting for
    // RegisterPassport.
    EXPECT_FALSE(http->Post("/Service.aspx", "d=", "text/plain")->body.empty());
    EXPECT_EQ(Ask(ActionType::RegisterPassport).status, -1);

    const auto askAndWait = [this] {
        // The delay runs on the server's clock, which the test moves itself. The loop below waits
        // until the reply is held, because advancing the clock earlier wouldn't count towards the
        // delay.
        server->DelayNextReply(ActionType::RegisterPassport, 60);
        std::thread asking([this] { EXPECT_EQ(Ask(ActionType::RegisterPassport).text, "请求缺少参数account"); });
        while (server->DelayedReplyCount() == 0) std::this_thread::yield();
        return asking;
    };
    std::thread asking = askAndWait();
    server->AdvanceClock(59);
    EXPECT_EQ(server->DelayedReplyCount(), 1);
    // The 60th second releases the reply.
    server->AdvanceClock(1);
    // Must come before the next assignment, since assigning to a thread that is still joinable
    // ends the program.
    asking.join();
    asking = askAndWait();
    server.reset();  // the server must end without waiting for the stalled reply
    // The thread still expects its full text, so the server has to send the held reply when it
    // ends, not drop it.
    asking.join();
}

}  // namespace
