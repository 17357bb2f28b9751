// Compares every packet of the instruct protocol, in both directions, with the expected bytes.

#include <gtest/gtest.h>

#include <limits>
#include <regex>
#include <set>

#include "battle/BattleResult.h"
#include "city/lottery/LotteryController.h"
#include "city/shops/ShopViewModel.h"
#include "city/signin/SighInManager.h"
#include "city/tasks/DailyTaskManager.h"
#include "city/tasks/MainTaskManager.h"
#include "config/city/TaskConfig.h"
#include "instruct_net/BasePacket.h"
#include "instruct_net/Requests.h"
#include "instruct_net/ResponseMap.h"
#include "instruct_net/replies/Battles.h"
#include "instruct_net/replies/Gangs.h"
#include "instruct_net/replies/Heroes.h"
#include "instruct_net/replies/Mails.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "modes/mine/MineRecords.h"
#include "modes/mine/MineWorldInfo.h"
#include "modes/survival/SurviveLogicManager.h"
#include "net/CorruptedReplies.h"
#include "net/NetTables.h"
#include "net/Wire.h"
#include "player/UserInfo.h"
#include "skills/SkillInfo.h"
#include "social/friends/FriendManager.h"
#include "social/gang/GangManager.h"
#include "social/mail/MailInfo.h"

namespace {

// In the field lists, quotes enclose text, parentheses enclose a list with | between its entries,
// and a suffix as in 5s or 1.5f selects the type of a number. A row with the right value but the
// wrong suffix gives different bytes and fails.
std::string Bytes(std::string_view text) {
    return Wire(text, 2).bytes;
}

// The server sends numbers and booleans in JSON as strings. The client must also read them without quotes.
std::string WithQuotes(const std::string& json) {
    // Matches only a value right after a colon, without a blank: {"result":1} becomes
    // {"result":"1"}. The pattern doesn't know where strings begin, so a text such as "a:5" inside
    // a value would be changed too and must not be used in the samples.
    static const std::regex bare(R"(:(-?\d+|true|false))");
    return std::regex_replace(json, bare, ":\"$1\"");
}

// JSON is sent as it is; any other text is a list of fields to encode.
std::string BodyOf(const std::string& text) {
    // The first character is enough to tell the two apart, because lists of fields use round
    // brackets.
    return text.starts_with('{') || text.starts_with('[') ? text : Bytes(text);
}

// This lineup and its bytes below describe the same data and have to be changed together: the list
// 11 and 12, then the five numbers 1 to 5.
const NetZhenRongInfo Lineup{{11, 12}, 1, 2, 3, 4, 5};
const std::string LineupBytes = " ( 11 | 12 ) 1s 2s 3s 4s 5s ";

struct Sent {
    // A row keeps only the base class with inst and data, so the body must be fully encoded by the
    // time the request has been constructed.
    BaseRequest request;
    int instruct;
    std::string body;
};

std::vector<Sent> Requests() {
    // The health of 49.5 is sent rounded, as 50. These details follow only after a win; a lost
    // fight sends nothing but the result 1s, although the same object is passed.
    SurviveBattleResult survived{80, 3, 4, {}};
    survived.figherInfoMap.Add(21, {21, 49.5f, false});
    survived.figherInfoMap.Add(22, {22, 0, true});
    // With this range the list of receivers is sent even if it is empty, as ( ). For AllPlayer
    // there is no list at all. The number after the message tells whether an attachment text
    // follows.
    const auto range = GM_EmailRequest::SendRange::PartPlayer;
    // Some rows cover edge cases: 0x10003 is sent as 3 because the bits above the lowest 16 are
    // dropped, and an empty lineup still sends an empty list and five zeros. JSON rows have to
    // match down to the blanks.
    return {
        {TotalInfoRequest(), 1601, "1b"},
        {HeartBeatRequest(), 1913, "1b"},
        {BuyArenaCntRequest(), 1137, ""},
        {LoginRequest("Liu", "pw"), 1002, "'Liu' 'pw'"},
        {SdkLoginRequest("1", "Liu", "c", "t", "p"), 1012, "'1' 'Liu' 'c' 't' 'p'"},
        {CreateRoleRequest("刘备", 3), 1107, "'刘备' 3"},
        {CreateRoleRequest("刘备", 0x10003), 1107, "'刘备' 3"},
        {BuyBattleCntRequest(1001), 1640, "1001"},
        {BattleRequest(1001, Lineup), 1108, "1001s " + LineupBytes},
        {BattleRequest(1001, {}), 1108, "1001s ( ) 0s 0s 0s 0s 0s"},
        {BattleResultRequest(BattleResult::Lose, 2), 1110, "1s 2s"},
        {PutOnEquipRequest(21, 111, 3), 1113, "21 111s 3s"},
        {LordUpEquipLvRequest(2, 7, true), 1118, "2s 7s 1s"},
        {StartMineFightRequest(MineFightType::Rob, 1, 2, 3, Lineup), 1191, "1s 1s 2s 3s " + LineupBytes},
        {ShopInfoRequest(ShopType::GangShop), 1160, "6s"},
        {ChatToPersonRequest(5, "曹操", "来战"), 1203, "5 '曹操' '来战'"},
        {ChatToMultiRequest(5, static_cast<ChatType>(1), "hi", 20, "Liu"), 1205, "5 1s 20s 'Liu' 'hi'"},
        {GM_EmailRequest("GM", GM_EmailRequest::SendRange::AllPlayer, {}, "hi"), 1307, "'GM' 1s 'hi' 0s"},
        {GM_EmailRequest("GM", range, {"a", "b"}, "hi", "1000,5"), 1307, "'GM' 2s ( 'a' | 'b' ) 'hi' 1s '1000,5'"},
        {GM_EmailRequest("GM", range, {}, "hi"), 1307, "'GM' 2s ( ) 'hi' 0s"},
        {SurviveFightResultRequest(BattleResult::Lose, survived), 1406, "1s"},
        {SurviveFightResultRequest(BattleResult::Win, survived), 1406, "0s 80 3s 4s ( 21 50 | 22 0 ) 0s"},
        {GivePowerRequest(7, 3), 1811, R"({"lordId":"7", "power":"3"})"},
        {ChangeNoticeRequest("a\"b\\\n"), 1712, R"({"content":"a\"b\\\n"})"},
        {AddFriendInfoRequest(1), 1804, R"({"type":"1"})"},
        {AddFriendInfoRequest(2, "Cao"), 1804, R"({"type":"2", "nickName":"Cao"})"},
        {AddFriendRequest({1, 2}), 1805, R"([ {"lordId":"1"}, {"lordId":"2"} ])"},
        {AddFriendRequest({}), 1805, "[  ]"},
    };
}

// These pieces are put together from top to bottom. Objects of one source file are initialized in
// the order of their definition, so a piece has to stand above those that use it, and all of them
// above the reply table. In Changes, the last number of an entry is the count that the player owns
// afterwards.
const std::string Changes = " ( 331s 1 2 | 332s 3 4 ) ", Strength = " 10 100 60 ";
const std::string Attributes = " 1 2 3 4 5 6 7 8 9 10 11 12 13 1000 15 ";
const std::string Lord = " 0 1s 20s 1s " + Attributes + " 5s 1.5f 2f 3f 0s 0s 0s 0s 11s 4s ";
const std::string Hero = " 21 111s 20s 2s " + Attributes + " ( 163s 1s 3s | 162s 3s 2s ) ";
const std::string Squads = Lord + " ( " + Hero + " ) 0s " + Lord + " ( " + Hero + " ) 0s ";
// The hero is described once, and the stages refer to it by the id 21. The first stage uses it
// both as lord and as ordinary enemy, which makes two enemies out of one description.
const std::string Stages = " ( " + Hero + " ) ( 7s 21 ( 21 ) ( 21 ) | 8s 0 ( 21 ) ( ) ) ";
const std::string Award = " 1 2 3 4 " + Changes + " 5s 6 7 ( 111s 5s 6 7 ) 1s " + Strength;
const std::string TaskReward = " 1 2 3 4 5s " + Changes + " 6s 7 8 " + Strength;
const std::string Player = " 'Cao' 20s 900 ( 111s 20s 3s 5s ) ", Rival = " 9 900 7 'Cao' 1s 20s ";
// Six slots of four numbers each, beginning with the slot's number. They aren't enclosed in a
// list, so leaving one out would shift every field that follows.
const std::string Slots = " 1s 1s 2s 111s 2s 0s 0s 0s 3s 0s 0s 0s 4s 0s 0s 0s 5s 0s 0s 0s 6s 0s 0s 0s ";
const std::string HeroBlock = " 111s 21 20s 5 3s 2s " + Slots + " ( 163s 1s 3s ) ";
const std::string Mine = " 1s 'Cao' 20s ( 1000s 5 ) 1 2 3 4 1s 331s 2 ";
const std::string Islands = " ( 1s ( 5s 1s | 6s 0s ) | 2s ( ) ) 0s 1s 6s 1s 2s 50 ";
const std::string NetLord = " 1s 20s 2s 5 1s 7s 3s 2s 8s 3s 3s 9s 3s 4s 10s 3s ";

struct Received {
    int instruct;
    std::string body;
};

// Several rows for one number cover its different forms: for 2106, a list follows the result 0s,
// while 1s stands alone. Rows with the same number are decoded into the same object one after
// another, so the empty list in the second row of 2401 also shows that the islands of the first
// aren't written again. The table feeds the corruption test too, so a new row extends both.
const Received replies[] = {
    {2002, "0s 1s"},
    {2002, "0s 0s 'Liu' 7s 2s 10"},
    {2002, "2s"},
    {2104, LineupBytes},
    {2105, "0s"},
    {2106, "0s ( 1s | 2s )"},
    {2106, "1s"},
    {2107, "1s"},
    {2108, "0s 60s" + Strength + "5s 6s ( 331s 2s ) " + Lord + " ( " + Hero + " ) 0s 1s " + Stages},
    {2108, "1s"},
    {2109, "0s 1s 2s 1s 3s"},
    {2110, "0s 0s " + Award + " 1s 1s 2s 3s 1s 1001s 3s 5s 2s 50"},
    {2110, "0s 1s"},
    {2111, " ( " + HeroBlock + " ) "},
    {2112, " ( 1000s 5 ) ( 331s 2 ) " + Strength + " 3s 1001s 50"},
    {2113, "0s 111s 2"},
    {2114, "0s 5 100 331s 2"},
    {2115, "0s 331s 2 ( 332s 1 )"},
    {2116, "0s 111s 21 3s " + Slots + " 0s 163s 3s 1s"},
    {2116, "0s 111s 21 3s " + Slots + " 1s"},
    {2117, NetLord + " ( ) ( ) ( )"},
    {2118, "0s 1s 7s 3s 100 900"},
    {2119, "0s 1s 7s 3s ( 331s 1 ) 0s 2s 0s ( 1s ) ( 2s )"},
    {2119, "0s 1s 7s 3s ( ) 1s"},
    {2120, "0s 1s 0s 3s 2s 0s 3s 3s 0s 3s 4s 0s 3s 100 900"},
    {2122, "0s " + HeroBlock + " 331s 30 2 300s 0 5"},
    {2123, "0s 111s 21 4s 331s 30 2 300s 0 5"},
    {2124, "60 5s 20"},
    {2125, "0s 111s 21 163s 1s 4s 60 5s 100 900"},
    {2126, "0s 60 5s 20 100 30"},
    {2127, "0s 60 4s " + Squads},
    {2127, "1s 60 4s"},
    {2128, "0s"},
    {2129, "1s"},
    {2130, "0s ( " + Rival + " | " + Rival + " )"},
    {2131, "0s 0s 7 6 " + Award},
    {2131, "0s 1s"},
    {2132, "0s 7 60 4s 50 3s"},
    {2133, "0s 0s"},
    {2134, "0s " + Player},
    {2135, "0s ( " + Rival + " )"},
    {2136, "0s 1s " + LineupBytes},
    {2137, "0s 60 5s 50 900 100"},
    {2138, "0s 5s 50 900"},
    {2139, "0s ( 1001s 3s 5s 2s 50 )"},
    {2140, "0s ( 1s 5 6 7 ( 331s 1 ) ( ) ) 8 20s 900 90 ( 331s 2 ) " + Strength + " 1s 1001s 3s 5s"},
    {2141, "0s ( )"},
    {2141, "2s ( 1s | 3s )"},
    {2143, "0s 0s " + Award},
    {2150, "( 101s | 201s )"},
    {2151, "0s " + TaskReward + " 0s 102s"},
    {2151, "0s " + TaskReward + " 1s"},
    {2152, "( 1011s 0s | 1031s 1s 2 )"},
    {2153, "0s " + TaskReward},
    {2154, Strength},
    {2155, "0s " + Strength + " 2s 1001s 50 900"},
    {2160, "2s 1000s 50 ( 331s 5s 1000s 100 )"},
    {2161, "0s 331s 5s 9s 1000s 100 900"},
    {2162, "0s 2s 1000s 50 900 100 ( 331s 5s 1000s 100 )"},
    {2163, "0s " + Strength + " 331s 1 2"},
    {2164, "0s 21 20s 50 60 331s 1 2"},
    {2170, "0s 60s " + Lord + " ( " + Hero + " ) 0s " + Stages},
    {2181, "0s 1s 0s 100 900 ( 0s 1s 331s 5s 9 | 1s 0s 111s 0s 1s 4111s 5s 9 )"},
    {2181, "0s 11s 4s 60 ( 0s 0s 111s 0s 0s 21 20s 5 3s 2s " + Slots + " ( 163s 1s 3s ) )"},
    {2181, "0s 12s 60 ( )"},
    {2181, "0s 13s ( )"},
    {2181, "3s 60"},
    {2181, "2s"},
    {2182, "5s 60 70 1 2 3 4"},
    {2185, "( 1s 2s 4s ) 1s 0s"},
    {2186, "2s 1s ( 5s 1s 3s 0s | 6s 1s 4s 1s 'Cao' 20s ( 1000s 5 ) | 7s 1s 5s 2s ( ) )"},
    {2187, Mine},
    {2187, "0s"},
    {2188, "0s " + Changes},
    {2189, "0s"},
    {2190, "0s " + Strength + Mine},
    {2190, "1s " + Player},
    {2190, "2s " + Mine},
    {2190, "3s"},
    {2191, "0s " + Strength + Squads},
    {2191, "2s " + Strength + Mine},
    {2192, "0s 0s 1s " + Changes},
    {2192, "0s 0s 0s"},
    {2192, "1s 0s"},
    {2193, "( 1s 2s | 1s 3s )"},
    {2194, "0s ( 21 6s ) " + LineupBytes},
    {2200, "2s"},
    {2501, "0s ( 1s 5001s 1s )"},
    {2502, "0s 60s" + Strength + "5s 6s ( ) " + Lord + " ( " + Hero + " ) 0s 2s 7s"},
    {2503, "0s 0s " + Changes},
    {2611, "4s 20s 50 9000"},
    {2612, "0s 4s 20s 50 9000 900 18000 1s 2s"},
    {2612, "0s 4s 20s 50 9000 900 18000 0s"},
    {2201, "1s"},
    {2203, "1s 5"},
    {2204, "1s 9 20s 'Cao' '来战'"},
    {2205, "0s 6"},
    {2211, "'停服'"},
    {2301, "0s ( 5 100 12s 0s | 6 101 1000s 1s )"},
    {2302, "0s 0s 12s 0s 0s"},
    {2302, "0s 0s 1000s '停服' 0s"},
    {2302, "0s 1s 12s 2s 'Cao' '5' 1s ( 1000s 5 ) ( 331s 2 )"},
    {2303, "0s " + Changes + Changes},
    {2304, "( 5 100 12s ( '2' | 'Cao' ) 1s ( 1000s 5 ) ( 331s 2 ) | 6 100 12s ( ) 0s )"},
    {2305, "0s"},
    {2306, "( 5 100 12s 0s '2' '8' ( 1000s 5 ) ( 331s 2 ) )"},
    {2307, "0s"},
    {2401, "0s " + Islands},
    {2401, "0s ( ) 1s 2s 3s 0s 4s 50"},
    {2402, "0s " + Changes + " 0s 2s 5s"},
    {2403, "0s " + Player},
    {2404, "0s " + LineupBytes + " 80 100 ( 21 50 100 | 22 0 100 )"},
    {2405, "0s " + Lord + " 80 5s 4s ( " + Hero + " 50 ) 0s " + Lord + " ( " + Hero + " ) 0s"},
    {2406, "0s 0s " + Award},
    {2406, "0s 1s"},
    {2407, "0s " + Islands + " 900"},
    {2408, "0s 0s 2s 5s 900"},
    {2601, NetLord + " ( ) ( ) ( ) 5s 60 70 1 2 3 4 ( 1s 2s 3s ) 0s 0s ( 1s | 2s ) 1s 2s 1s 3s ( 101s ) "
                     "( 5 100 12s 0s ) 1s 5s 2s"},
    {2620, "0s 1s 5s ( 331s 1 ) 12s"},
    {2620, "0s 0s 5s ( )"},
    {2621, "0s 5s 900"},
    {2622, "0s 900 331s 5"},
    {2630, "0s 1s 5s 2s"},
    {2631, "0s 5s " + Changes},
    {2632, "0s 2s " + Changes},
    {2640, "0s 900 1001s 5s 2s 50"},
    {2701, "0s 1s 5 'f' 'Wei' 3s 'Cao' 12s 900 1s"},
    {2701, "0s 0s ( 5 'f' 'Wei' 3s 'Cao' 12s 1s | 6 'g' 'Shu' 2s 'Liu' 9s 0s )"},
    {2702, "0s"},
    {2703, "2s"},
    {2704, "1s"},
    {2705, "1s 2s 3s 'Cao' 4s ( 6 | 3 | 6 )"},
    {2705, "0s 2s 3s 'Cao' 4s"},
    {2706, "0s ( 6 | 1 )"},
    {2707, "1s"},
    {2708, "0s ( 331s 1 2 )"},
    {2709, R"({"memberList":[{"lordId":7, "icon":"f", "nickName":"Cao", "lv":20, "position":2, "lastLoginTime":3, )"
           R"("contribute":50}]})"},
    {2710, R"({"result":1})"},
    {2713, R"({"applyList":[{"lordId":7, "icon":"f", "nickName":"Cao", "lv":20}]})"},
    {2716, R"({"result":0, "awardList":[{"itemId":331, "count":5}]})"},
    {2716, R"({"result":1})"},
    {2717, R"([{"state":1, "type":2, "lordId":7, "time":60, "nickName":"Cao"}, {"state":0, "type":1}])"},
    {2718, R"({"result":0, "itemList":[{"itemId":331, "curItemCount":5}], "curPower":60})"},
    {2719, R"({"result":0, "item":{"itemId":331, "curItemCount":5}, "curPower":60})"},
    {2801, R"([{"lordId":7, "nickName":"Cao", "icon":"f", "powerState":1, "interactionState":2}])"},
    {2802, R"({"result":1})"},
    {2803, R"([{"id":1, "typeId":2, "params":"Cao|5"}])"},
    {2804, R"([{"lordId":7, "icon":"f", "nickName":"C\"\\ao"}])"},
    {2808, R"({"result":0, "icon":"f", "isSpeedup":true, "nickName":"Cao", "remainCompressCDTime":1, )"
           R"("remainPlacateBullyCDTime":2, "remainPlacateBullyTimes":3, "output":4, "slaveTime":5})"},
    {2808, R"({"result":2, "output":4, "slaveTime":5})"},
    {2809, R"([{"type":2, "nickName":"Cao", "award":{"itemId":331, "count":5}}])"},
    {2810, R"({"result":0, "myCurPower":60, "powerState":2})"},
    {2811, R"({"result":1, "powerState":2})"},
    {2913, "0s"},
};

class InstructPacketsTest : public testing::Test {
protected:
    // The tables are a member and therefore constructed before this body runs, so they are in
    // place when the player's state is set up. A new fixture is made for each test, which keeps
    // one test's player state out of the next.
    InstructPacketsTest() {
        UserInfo::Make();
        UserInfo::Init();
    }
    NetTables tables;
};

}  // namespace

TEST_F(InstructPacketsTest, RequestsAreEncodedAsTheServerExpects) {
    for (const Sent& row : Requests()) {
        SCOPED_TRACE(std::to_string(row.instruct) + " " + row.body);
        EXPECT_EQ(static_cast<int>(row.request.inst), row.instruct);
        // The whole body is compared, so additional or missing fields at the end fail as well.
        EXPECT_EQ(row.request.data, BodyOf(row.body));
    }
}

// A reply that was read completely is written again with the same bytes.
TEST_F(InstructPacketsTest, DecodedRepliesEncodeToTheSameBytes) {
    for (const Received& row : replies) {
        SCOPED_TRACE(std::to_string(row.instruct) + " " + row.body);
        BaseResponse* response = ResponseMap::instance().GetResponse(static_cast<ResponseInstruction>(row.instruct));
        ASSERT_TRUE(response);
        // Only JSON comes back unchanged from BodyOf, so the comparison tells the two formats
        // apart. For JSON the loop reads the bare form and the quoted form, and both must be
        // written with quotes. For a binary body both forms are equal, and the second pass reads
        // the same bytes into an object that has already been used.
        const std::string bare = BodyOf(row.body), bytes = bare == row.body ? WithQuotes(bare) : bare;
        for (const std::string& form : {bare, bytes}) {
            response->Read(form);
            EXPECT_EQ(response->Write(), bytes);
        }
    }
}

TEST_F(InstructPacketsTest, MalformedReplyChangesNothing) {
    ResponseMap& map = ResponseMap::instance();
    // The map hands out the object that it updates itself, so this pointer shows the effect of
    // each packet below.
    auto* record = map.Get<Rp_BuyBattleCnt>(ResponseInstruction::BuyBattleCnt_rp);
    // Returns the updated reply object, or nullptr if the body couldn't be decoded.
    const auto say = [&](std::string_view body) {
        BasePacket packet;
        packet.instruct = 2640;
        packet.data = Bytes(body);
        return map.Action(packet);
    };
    EXPECT_EQ(say("0s 900 1001s 5s 2s 50"), record);
    EXPECT_TRUE(record->AnyNewData());
    // Clears the mark for new data. Without this, the check after the malformed replies couldn't
    // tell whether they had set it again.
    record->Processed();
    // The body breaks off before its last two fields. The 800 and 1002 before the break must not
    // reach the record either, which is why the old 900 is expected below.
    EXPECT_EQ(say("0s 800 1002s 5s"), nullptr);
    EXPECT_EQ(say(""), nullptr);
    EXPECT_FALSE(record->AnyNewData());
    EXPECT_EQ(record->curDiamond, 900);
    // A refused request's reply has no further fields, so the old values stay. A log-out resets them.
    EXPECT_EQ(say("1s"), record);
    EXPECT_EQ(record->curDiamond, 900);
    map.OnLogOut();
    EXPECT_EQ(record->curDiamond, 0);
}

TEST_F(InstructPacketsTest, EachRequestTypeMapsToItsReplyType) {
    const ResponseMap& map = ResponseMap::instance();
    // Both ways to log in are answered by the same reply type, while the two kinds of battle have
    // different ones. Register has no reply type, so a caller has to expect nullptr.
    EXPECT_EQ(map.GetResponseByRequest(RequestInstruction::SdkLogin), map.GetResponse(ResponseInstruction::Login_rp));
    EXPECT_NE(map.GetResponseByRequest(RequestInstruction::StartBattle),
              map.GetResponseByRequest(RequestInstruction::GuardBattle));
    EXPECT_EQ(map.GetResponseByRequest(RequestInstruction::Register), nullptr);
    EXPECT_EQ(InstructionName(ResponseInstruction::ChatToPercen_rp), "ChatToPercen_rp");
}

// The heroes in a battle's reply are completed from the tables, and each enemy of a stage is a separate object.
TEST_F(InstructPacketsTest, BattleReplyIsCompletedFromTheTables) {
    auto* battle = ResponseMap::instance().Get<Rp_Battle>(ResponseInstruction::StartBattle_rp);
    battle->Read(Bytes("0s 60s" + Strength + "5s 6s ( 331s 2s ) " + Lord + " ( " + Hero + " ) 0s 1s " + Stages));
    // The battle is kept by a pointer to its base class. The cast gives null if the reply had
    // created the battle of another mode.
    const auto info = std::dynamic_pointer_cast<NormalModeBattleInfo>(battle->newBattle);
    ASSERT_TRUE(info);
    EXPECT_EQ(info->battleTime, 60);
    // The lord counts as a fighter: one lord and one hero make 2. The enemies of a stage are
    // counted in the same way, with the lord in front.
    EXPECT_EQ(info->allUserFighterList.size(), 2u);
    EXPECT_FALSE(info->userStrategy->CastList().empty());
    ASSERT_EQ(info->stageQueue.size(), 2u);
    const auto& first = info->stageQueue[0]->allEnemyList;
    ASSERT_EQ(first.size(), 2u);
    EXPECT_TRUE(first[0]->isLord);
    EXPECT_FALSE(first[1]->isLord);
    // Both enemies come from the same description with id 21. If they shared one object, it
    // couldn't be a lord in one place and an ordinary enemy in the other.
    EXPECT_NE(first[0], first[1]);
    EXPECT_EQ(first[1]->specialSkillInfo->typeId, 163);
}

TEST_F(InstructPacketsTest, MailReplyWithoutAttachmentClearsThePreviousAttachment) {
    auto* letter = ResponseMap::instance().Get<Rp_GetMailDetail>(ResponseInstruction::GetMailDetail_rp);
    letter->Read(Bytes("0s 1s 12s 1s 'Cao' 1s ( 1000s 5 ) ( 331s 2 )"));
    EXPECT_EQ(letter->attachment.itemList.size(), 1u);
    // The same object is read again, and this body ends at the flag 0s. No list follows that could
    // overwrite the old entries, so reading has to empty both lists itself.
    letter->Read(Bytes("0s 1s 12s 1s 'Liu' 0s"));
    EXPECT_TRUE(letter->attachment.currencyList.empty() && letter->attachment.itemList.empty());
}

TEST_F(InstructPacketsTest, GangMembershipIsReadFromTheFirstByteOfItsField) {
    auto* gang = ResponseMap::instance().Get<Rp_GetMyGang>(ResponseInstruction::GetMyGang_rp);
    // 256 is 0x0100, whose lower byte comes first and is 0. Read as a full 16-bit number, it would
    // count as true, and the decoder would expect the fields of a joined gang instead of the list.
    gang->Read(Bytes("0s 256s ( 5 'f' 'Wei' 3s 'Cao' 12s 1s )"));
    EXPECT_FALSE(gang->isJoined);
    EXPECT_EQ(gang->gangCnt, 1);
}

// Reply objects reuse their lists: after a shorter reply, the old entries beyond its count remain.
TEST_F(InstructPacketsTest, ShorterListInAReplyKeepsTheOldEntriesBeyondItsEnd) {
    auto* gangs = ResponseMap::instance().Get<Rp_GetMyGang>(ResponseInstruction::GetMyGang_rp);
    gangs->Read(Bytes("0s 0s ( 5 'f' 'Wei' 3s 'Cao' 12s 1s | 6 'g' 'Shu' 2s 'Liu' 9s 0s )"));
    gangs->Read(Bytes("0s 0s ( 7 'h' 'Wu' 3s 'Sun' 12s 1s )"));
    // The first entry was overwritten by "Wu", the second is still "Shu" from the first reply.
    // Code that goes through gangList has to stop at gangCnt, not at the size of the list.
    EXPECT_EQ(gangs->gangCnt, 1);
    ASSERT_EQ(gangs->gangList.size(), 2u);
    EXPECT_EQ(gangs->gangList[0].gangName + gangs->gangList[1].gangName, "WuShu");
}

TEST_F(InstructPacketsTest, DecodedRepliesUpdateThePlayersState) {
    // A failed ASSERT in here leaves only the lambda, so the test goes on with the next statement.
    const auto say = [](int instruct, const std::string& body) {
        BasePacket packet;
        packet.instruct = static_cast<uint16_t>(instruct);
        packet.data = BodyOf(body);
        ASSERT_TRUE(ResponseMap::instance().Action(packet)) << instruct;
    };
    say(2401, "0s " + Islands);
    // Builds on the reply before it, which has filled the stage map with two stages.
    say(2408, "0s 2s 2s 5s 900");
    EXPECT_EQ(UserInfo::surviveManager->stageMap.size(), 2u);
    EXPECT_EQ(UserInfo::surviveManager->curStageId, 2);
    EXPECT_TRUE(UserInfo::surviveManager->anyExtraReward);
    // Health is sent as current and maximum value: 50 / 100 = 0.5. Of the two entries for hero 21
    // the first one counts, not the 90. Hero 22 has a maximum of 0 and must be taken as dead
    // instead of giving a division by zero.
    say(2404, "0s " + LineupBytes + " 80 100 ( 21 50 100 | 21 90 100 | 22 0 0 )");
    const SurviveZhenRongInfo& wounded = UserInfo::surviveManager->curSurviveZhenRong;
    EXPECT_FLOAT_EQ(wounded.surviveFighterMap.Find(21)->hpPercent, 0.5f);
    EXPECT_TRUE(wounded.surviveFighterMap.Find(22)->isDead);
    say(2304, "( 5 100 12s ( '2' | 'Cao' ) 0s )");
    // Mail 5 comes a second time and mail 6 is new. Mails are kept by id, so there are 2, not 3.
    say(2304, "( 5 101 12s ( ) 0s | 6 100 12s ( '?' ) 0s )");
    EXPECT_EQ(MineWorldInfo::Instance().battleMailMap.size(), 2u);
    say(2801, R"([{"lordId":7, "nickName":"Cao"}])");
    EXPECT_EQ(UserInfo::friendManager->GetFriend(7)->nickName, "Cao");
    // Empty parts between the separators are dropped, so four parts give two parameters.
    say(2803, R"([{"id":1, "typeId":2, "params":"|Cao||5"}])");
    EXPECT_EQ(UserInfo::friendManager->warReportModel.warReportList[0].paramArr,
              (std::vector<std::string>{"Cao", "5"}));
    // The second mail has no attachment and must not show that of the first one.
    MailInfo gift(5, 12, MailState::Unread, 100), news(6, 12, MailState::Unread, 100);
    // Both mails are filled from the same reply object. The checks follow after the second reply,
    // so the first mail must have taken over its attachment before that reply cleared it.
    say(2302, "0s 1s 12s 0s 1s ( 1000s 5 ) ( )");
    gift.OnGetDetail(ResponseMap::instance().GetResponse(ResponseInstruction::GetMailDetail_rp));
    say(2302, "0s 1s 12s 0s 0s");
    news.OnGetDetail(ResponseMap::instance().GetResponse(ResponseInstruction::GetMailDetail_rp));
    EXPECT_TRUE(gift.AnyAttachment());
    EXPECT_FALSE(news.AnyAttachment());
}

// Checks that each reply changes the player's state. Some replies don't contain the id of the friend, shop or task that
// they change: it comes from the request.
TEST_F(InstructPacketsTest, RepliesWithoutAnIdUpdateTheObjectOfTheirRequest) {
    // The replies 2152 and 2153 below refer to this task, which needs a row in the table.
    ConfigManager::dailyTaskConfig.LoadText(R"([{"taskId": 1011}])");
    // Returns a function instead of a number, because the count has to be read after the reply was
    // applied and not while the table is being built.
    const auto item = [](int id) { return [id] { return UserInfo::GetItemNum(id); }; };
    const auto gold = [] { return UserInfo::goldNum(); };
    const auto friends = [] { return static_cast<int>(UserInfo::friendManager->GetFriend(7)->powerState); };
    const auto feast = [] { return static_cast<int>(UserInfo::gangManger->gangPartyInfoModel.gangPartyList[0].state); };
    const auto dice = [] {  // the numbers of all dice as digits of one number
        int shown = 0;
        for (const int number : UserInfo::gangManger->gangDiceInfoModel.nums) shown = 10 * shown + number;
        return shown;
    };
    // The friend and the feast must exist beforehand: the replies below only change their state
    // and bring no data to create them.
    UserInfo::friendManager->friendListModel.friendList = {{.lordId = 7}};
    UserInfo::gangManger->gangPartyInfoModel.gangPartyList = {{.type = GangPartyType::Gold}};
    struct Change {
        int subject;  // id of the changed object if only the request has it, else 0
        int instruct;
        std::string body;
        std::function<int()> what;
        int now;
    };
    const std::string shop = "2s 1000s 50 ( 331s 5s 1000s 100 )";
    // The rows build on each other and must keep their order: the first puts item 331 on sale
    // before it is bought. The dice start as 1, 6, 2. A new throw replaces those that don't show
    // 6, so the reply 6, 3 gives 6, 6, 3, and the reply 4 then changes only the last one, which
    // gives 664. The refused throw after that isn't counted, so the number of throws stays 2.
    const Change changes[] = {
        {0, 2160, shop, [] { return UserInfo::shops[ShopType::NormalShop]->nextRefreshCost; }, 50},
        {static_cast<int>(ShopType::NormalShop), 2161, "0s 331s 5s 9s 1000s 100 900", item(331), 9},
        {static_cast<int>(ShopType::NormalShop), 2161, "0s 331s 5s 9s 1000s 100 900",
         [] { return UserInfo::shops[ShopType::NormalShop]->shopItemMap.Find(331)->itemNum; }, 0},
        {0, 2162, "0s 2s 1000s 50 800 100 ( 332s 5s 1000s 100 )", gold, 800},
        {0, 2181, "0s 1s 0s 100 700 ( 0s 1s 331s 5s 14 )", gold, 700},
        {0, 2182, "5s 60 70 1 2 3 4", [] { return UserInfo::lotteryController->FreeGoldCnt(); }, 5},
        {0, 2181, "2s", [] { return UserInfo::lotteryController->CanFreeGoldDraw() ? 1 : 0; }, 0},
        {0, 2612, "0s 4s 20s 50 9000 900 18000 1s 2s", gold, 18000},
        {0, 2152, "( 1011s 1s 2 )", [] { return UserInfo::dailyTaskManager->taskMap().size() == 1 ? 1 : 0; }, 1},
        {101, 2151, "0s " + TaskReward + " 0s 102s",
         [] { return UserInfo::mainTaskManager->taskMap().Contains(102) ? 1 : 0; }, 1},
        {1011, 2153, "0s " + TaskReward, item(331), 2},
        {0, 2631, "0s 5s ( 331s 1 21 )", item(331), 21},
        {0, 2632, "0s 2s ( 331s 1 22 )", [] { return UserInfo::sighinMgr->nextGiftBagIndex; }, 2},
        {0, 2122, "0s " + HeroBlock + " 331s 30 23 300s 0 5", item(331), 23},
        {0, 2110, "0s 0s " + Award + " 1s 1s 2s 3s 1s 1001s 3s 5s 2s 50",
         [] { return UserInfo::curCommonBattleProgressInfo->curChapterId; }, 2},
        {7, 2811, R"({"result":0, "myCurPower":60, "powerState":2})", friends, 2},
        {0, 2706, "0s ( 1 | 6 | 2 )", [] { return UserInfo::gangManger->gangDiceInfoModel.diceTimes; }, 1},
        {0, 2707, "0s ( 6 | 3 )", dice, 663},
        {0, 2707, "0s ( 4 )", dice, 664},
        {0, 2707, "1s", [] { return UserInfo::gangManger->gangDiceInfoModel.changeThrowTimes; }, 2},
        {static_cast<int>(GangPartyType::Gold), 2718, R"({"result":0})", feast,
         static_cast<int>(GangPartyState::Opened)},
    };
    for (const Change& row : changes) {
        SCOPED_TRACE(std::to_string(row.instruct) + " " + row.body);
        BasePacket packet;
        packet.instruct = static_cast<uint16_t>(row.instruct);
        packet.data = BodyOf(row.body);
        // The second argument takes the place of the id that the request would have supplied. A
        // rejected reply ends the test here, since later rows depend on earlier ones.
        ASSERT_TRUE(ResponseMap::instance().Action(packet, row.subject));
        EXPECT_EQ(row.what(), row.now);
    }
}

TEST_F(InstructPacketsTest, CorruptedRepliesCauseNoCrash) {
    std::vector<CorruptedReply> corrupted;
    // The bodies are encoded first, so the damage is done to the bytes and not to the notation of
    // the table.
    for (const Received& row : replies) corrupted.push_back({row.instruct, BodyOf(row.body)});
    CorruptReplies(corrupted, [](const CorruptedReply& reply, bool) {
        BasePacket packet;
        packet.instruct = static_cast<uint16_t>(reply.id);
        packet.data = reply.body;
        // A damaged reply may be rejected, which gives nullptr, or may still be readable. In the
        // second case its odd values are applied to the player's state as well. There is nothing
        // to compare: the test passes if all replies are survived.
        if (BaseResponse* response = ResponseMap::instance().Action(packet)) response->Processed();
    });
}

TEST(BasePacketTest, PacketIsExtractedOnceAllItsBytesHaveArrived) {
    // The header is shared by all packets. Values left by another test would appear in the 32
    // bytes and the player id compared below.
    BasePacket::ClearHeader();
    BasePacket packet;
    packet.instruct = 1601;
    packet.data = "abc";
    const std::string bytes = packet.toBytes();
    // The header takes 2 + 2 + 4 + 32 + 4 = 44 bytes: version, instruction, length of the body, an
    // empty session and the missing player id. The body stands in its own literal because a, b and
    // c are hexadecimal digits and would otherwise be read as part of the last escape.
    EXPECT_EQ(bytes, Wire::Number(100, 2) + Wire::Number(1601, 2) + Wire::Number(3, 4) + std::string(32, '\0') +
                         "\xFF\xFF\xFF\xFF" + "abc");
    // 30 bytes don't even complete the header. The call has to leave them in the buffer, as the
    // remaining bytes are appended to them.
    std::string received = bytes.substr(0, 30);
    EXPECT_FALSE(BasePacket::ExtractPacket(received));
    // The buffer now holds two packets and 4 more bytes. Each call takes one packet from the
    // front, so the incomplete remainder stays for later.
    received += bytes.substr(30) + bytes + "rest";
    EXPECT_EQ(BasePacket::ExtractPacket(received)->data, "abc");
    EXPECT_TRUE(BasePacket::ExtractPacket(received));
    EXPECT_EQ(received, "rest");
    std::string hostile = bytes;
    // The length stands at offset 4, behind the version and the instruction. With all its bits
    // set, the call must throw instead of waiting for a body that will never be complete.
    hostile.replace(4, 4, "\xFF\xFF\xFF\xFF");
    EXPECT_ANY_THROW(BasePacket::ExtractPacket(hostile));
}

TEST(BasePacketTest, LaterPacketHeadersDoNotChangeThePlayerId) {
    BasePacket::ClearHeader();
    for (const int user : {7, 9}) {
        BasePacket heard;
        // The second header carries another id, 9, but the first one received stays in force until
        // ClearHeader is called.
        heard.header = {101, std::string(32, 's'), user};
        heard.CopyToCurrentHeader();
    }
    EXPECT_EQ(BasePacket::userID(), 7);
    EXPECT_EQ(BasePacket::CurrentHeader().version, 101);
    BasePacket::ClearHeader();
    EXPECT_EQ(BasePacket::userID(), BasePacket::NoUserId);
}

TEST(PacketBodyTest, RequestsAboveTheMaximumPacketSizeAreRejected) {
    EXPECT_ANY_THROW(GlobalNoticeRequest(std::string(70000, 'x')));
    // The limit applies to the whole body, not to a single field: the two texts together have
    // 80000 characters.
    EXPECT_ANY_THROW(LoginRequest(std::string(40000, 'x'), std::string(40000, 'x')));
    EXPECT_ANY_THROW(ChangeNoticeRequest(std::string(70000, 'x')));
    // Each friend takes 14 characters, as in {"lordId":"7"}, plus 2 for the separator, so 5000 of
    // them make about 80000.
    EXPECT_ANY_THROW(AddFriendRequest(std::vector<int>(5000, 7)));
}
