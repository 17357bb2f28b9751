// Tests the contents of the records in replies, and the state that some replies change while they are read.

#include <gmock/gmock.h>
#include <gtest/gtest-spi.h>
#include <gtest/gtest.h>

#include <limits>

#include "city/activities/ActivityViewModel.h"
#include "modes/chapters/BattleRecordInfo.h"
#include "modes/mine/MineInfo.h"
#include "modes/mine/MineMails.h"
#include "modes/mine/MineRecords.h"
#include "modes/mine/MineWorldInfo.h"
#include "net/ActionFactory.h"
#include "net/ActionGeneralTranslate.h"
#include "net/NetTables.h"
#include "net/Wire.h"
#include "platform/base/Format.h"
#include "player/EquipSlotInfo.h"
#include "player/StrengthInfo.h"
#include "player/ZhenRongInfo.h"
#include "social/chat/ChatLogic.h"
#include "social/friends/FriendManager.h"
#include "social/gang/GangManager.h"

using testing::_;
using testing::ElementsAre;
using testing::Field;
using testing::FieldsAre;
using testing::Property;

namespace {

// Fifteen values shared by lords, heroes and formations. The tests rely on two of them: the 13 is
// read as skill_cd_reduce and the 1000 as health. The spaces at both ends let the texts be joined
// freely.
const std::string Attributes = " 1 2 3 4 5 6 7 8 9 10 11 12 13 1000 15 ";
// Attributes must be defined above this line, because constants of one file are initialised in
// their order. The id is 0 and the type 1, as in NetTables; behind the attributes come the mana
// values (5, 1.5, 2 and 3) and the horse 11.
const std::string Lord = " 0 1s 20s 1s " + Attributes + " 5 1.5f 2f 3f 11s 4s ";

// The number behind each skill's id and type is its level. Skill 163 is the special skill of type
// 111 in NetTables.
std::string Hero(int id, int typeId) {
    return " " + std::to_string(id) + " " + std::to_string(typeId) + "s 20s 2s " + Attributes +
           " ( 163s 1s 3s | 162s 3s 2s | 161s 0s 2s | 160s 4s 2s ) ";
}

// Runs replies through decoding and applying without a connection. The tables are a member, so
// they are loaded anew for each test before its body runs; what replies change in UserInfo and the
// other managers is shared state.
class RecordsTest : public testing::Test {
protected:
    // Reads a reply to a request with these fields. The result is valid until the next call; null if there is none.
    const ActionResult* Read(int id, const std::string& reply, const ActionParam& request = {}) {
        // The action owns the result, so it is kept in a member. The next call replaces it, which
        // is what ends the life of the previous result.
        action = ActionFactory::Create(id);
        action->param = request;
        NetReader reader;
        reader.SetBuffer(Wire(reply).bytes);
        // Apply runs only if the whole reply could be decoded, so a reply that doesn't fit gives
        // null before it is applied. Null also comes from actions that have no result to hand out.
        return action->TryDecodePackage(reader) && action->TryApply() ? action->GetResponseData() : nullptr;
    }

    static std::vector<int> Ids(const FighterAttributeList& list) {
        std::vector<int> ids;
        for (const auto& fighter : list) ids.push_back(fighter->id);
        return ids;
    }
    // Lists the fighters in the order in which they cast; a fighter with several casts appears
    // several times.
    static std::vector<int> Casters(const BattleStrategy& strategy) {
        std::vector<int> ids;
        for (const auto& cast : strategy.CastList()) ids.push_back(cast->FighterId);
        return ids;
    }

    NetTables tables;
    std::unique_ptr<GameAction> action;
};

}  // namespace

TEST_F(RecordsTest, BattleReplyCreatesASeparateRecordForEachEnemy) {
    // The pool describes each enemy once, and the stages below refer to it by id. That is why one
    // description can serve several enemies.
    const std::string pool = " 1s ( " + Hero(31, 111) + " | " + Hero(32, 112) + " ) ";
    // The end of the reply holds two stages. The first has the lord 32, the enemies 31, 31 and 99,
    // and no ambush; the second has no lord (0), the enemy 32 and the ambusher 31.
    const auto* result =
        Read(1108, Attributes + " ( 12 | 12 ) 60s 5 6 [ 331s 2 | 331s 3 ] " + Lord + " ( " + Hero(22, 112) + " | " +
                       Hero(21, 111) + " ) " + pool + " 2s 7s 32 ( 31 | 31 | 99 ) ( ) 8s 0 ( 32 ) ( 31 )");
    ASSERT_TRUE(result);
    const auto battle = std::dynamic_pointer_cast<NormalModeBattleInfo>(result->Record<BattleInfo>("newBattle"));
    ASSERT_TRUE(battle);
    EXPECT_EQ(battle->battleTime, 60);
    // The reply lists item 331 twice, with 2 and 3, and the amounts are added up.
    EXPECT_EQ(battle->dropItemList[331], 5);
    // The id 12 is sent twice too, but it counts once.
    EXPECT_EQ(battle->AllActiveJiBan.size(), 1u);
    EXPECT_EQ(battle->UserZhenFaAttribute->skill_cd_reduce, 13);

    // Fighters are sorted by attack range: the lord's 5 metres are between the ranges of the two heroes.
    EXPECT_THAT(Ids(battle->allUserFighterList), ElementsAre(21, 0, 22));
    EXPECT_THAT(Casters(*battle->userStrategy), ElementsAre(21, 22));
    // The priority equals the hero's place in the sorted list, where the lord takes the second
    // place although he isn't in the cast list.
    EXPECT_EQ(battle->userStrategy->CastList()[1]->Priority, 3);
    const auto lord = std::dynamic_pointer_cast<LordBattleAttribute>(battle->allUserFighterList[1]);
    ASSERT_TRUE(lord);
    EXPECT_EQ(lord->name, "主公");
    EXPECT_EQ(lord->curHp, 1000);
    EXPECT_EQ(lord->init_Mana, 5);
    EXPECT_EQ(lord->mana_Increase, 1.5f);
    EXPECT_EQ(lord->mana_kill_recovery, 3);
    EXPECT_EQ(lord->curHorseId, 11);
    const FighterBattleAttribute& hero = *battle->allUserFighterList[0];
    EXPECT_EQ(hero.name, "典韦");
    EXPECT_EQ(hero.specialSkillInfo->level, 3);
    EXPECT_EQ(hero.normalSkillList.size(), 2u);  // of the four skills, one is special, and the lord skill is dropped

    ASSERT_EQ(battle->stageQueue.size(), 2u);
    const NormalModeStageInfo& first = *battle->stageQueue[0];
    // The lord comes first, and the id 99 is left out because the pool doesn't have it.
    EXPECT_THAT(Ids(first.allEnemyList), ElementsAre(32, 31, 31));
    EXPECT_TRUE(first.allEnemyList[0]->isLord);
    // Two enemies with the same id must be separate objects; otherwise damage to one would also
    // hit the other.
    EXPECT_NE(first.allEnemyList[1], first.allEnemyList[2]);
    EXPECT_TRUE(first.ambushEnemyList.empty());
    const NormalModeStageInfo& second = *battle->stageQueue[1];
    // Enemy 32 was the lord of the first stage but is an ordinary enemy here, so the flag belongs
    // to the stage's own copy and not to the pool.
    EXPECT_FALSE(second.allEnemyList[0]->isLord);
    EXPECT_THAT(Ids(second.ambushEnemyList), ElementsAre(31));
}

TEST_F(RecordsTest, UnknownFightersAreDroppedFromTheCastOrderOfAReply) {
    const std::string fighters = Lord + " ( " + Hero(21, 111) + " | " + Hero(22, 112) + " ) ";
    // Both sides have the same two heroes, so the tests differ in the cast plans alone. The record
    // is returned and not the result, because the result is lost with the next Read.
    const auto read = [&](const std::string& userPlan, const std::string& enemyPlan) {
        const auto* result = Read(1127, "0s 0 5s " + Attributes + " ( ) " + fighters + userPlan + Attributes + " ( ) " +
                                            fighters + enemyPlan);
        return result->Record<ArenaBattleInfo>("battleInfo");
    };
    // Casts of unknown fighters are dropped: no enemy has the id 99.
    auto battle = read(" 0s ", " 1s ( 2s 21 | 1s 22 | 3s 99 ) ");
    // An entry is a priority followed by a fighter's id. Hero 22 has priority 1 and hero 21
    // priority 2, so sorting reverses the order in which they were sent.
    EXPECT_THAT(Casters(*battle->enemyStrategy), ElementsAre(22, 21));
    // A fighter who isn't in the plan would never cast: he takes the first free place.
    battle = read(" 0s ", " 1s ( 1s 22 | 2s 99 | 3s 22 ) ");
    // Hero 22 holds the places 1 and 3. Place 2 becomes free when 99 is dropped, and hero 21, who
    // is missing from the plan, gets it.
    EXPECT_THAT(Casters(*battle->enemyStrategy), ElementsAre(22, 21, 22));
    // The reply has no cast plan, or one without any of the fighters: the default plan is used.
    for (const std::string plan : {" 0s ", " 1s ( 2s 99 ) "}) {
        // The same plan is sent for both sides, since the user's side and the enemy's must both
        // fall back to the default.
        battle = read(plan, plan);
        EXPECT_THAT(Casters(*battle->userStrategy), ElementsAre(21, 22));
        EXPECT_THAT(Casters(*battle->enemyStrategy), ElementsAre(21, 22));
    }
}

TEST_F(RecordsTest, LineupIsSentAsHeroAndBeastIds) {
    // The writer collects fields until it is reset, so each call starts with an empty one.
    const auto sent = [](const ZhenRongInfo* lineup) {
        NetWriter::resetData();
        const ActionParam param = ActionGeneralTranslate::PushZhenInfoIntoParam(lineup).Int("targetUserId", 9);
        return Wire::Fields(ActionFactory::Create(1127)->Send(param));
    };
    ZhenRongInfo lineup;
    lineup.UpFighter(UserInfo::GetEnableFighter(21));
    lineup.SetInBattleBeast(3);
    EXPECT_EQ(sent(&lineup), "&targetUserId=9&fCnt=1&fId0=21&bId=3");
    // A null lineup is allowed: it is sent as zero heroes and beast 0, without any fId field.
    EXPECT_EQ(sent(nullptr), "&targetUserId=9&fCnt=0&bId=0");
    NetWriter::resetData();
}

TEST_F(RecordsTest, SurvivalBattleReplyRestoresTheRemainingHealth) {
    // The share of health left follows each of the user's fighters: 0.2505 for the lord, together
    // with his mana 3 and cooldown 9, and 0.5 for the hero, which makes 500 of 1000.
    const auto* result = Read(1405, Attributes + " ( ) " + Lord + " 0.2505f 3s 9s ( " + Hero(21, 111) + " 0.5f ) " +
                                        Lord + " ( " + Hero(31, 112) + " ) 1s ( 9s 21 )");
    const auto battle = result->Record<ArenaBattleInfo>("battleInfo");
    // The lord has index 1, because hero 21 has the shorter range and is sorted before him.
    const auto lord = std::dynamic_pointer_cast<LordBattleAttribute>(battle->userFighterAtrrList[1]);
    EXPECT_EQ(lord->curHp, 250);  // 0.2505 of 1000 is 250.5, which is rounded to the even number
    EXPECT_EQ(lord->init_Mana, 3);
    EXPECT_EQ(lord->transformCd, 9);
    EXPECT_EQ(battle->userFighterAtrrList[0]->curHp, 500);
    // The reply's plan names 21, who isn't among the enemies.
    EXPECT_THAT(Casters(*battle->enemyStrategy), ElementsAre(31));  // the default cast order, not that of the reply
}

TEST_F(RecordsTest, HeroListReplyUpdatesThePlayersHeroes) {
    // The unknown type 999 comes first on purpose: hero 22 can be read correctly only if that
    // entry is skipped to its exact end. The reply updates the player and has no result, hence the
    // null.
    EXPECT_FALSE(Read(1111, R"([ 999s 23 1s 0 1s 1s [ ] [ ]
                                 | 112s 22 20s 300 3s 5s [ 1s 0b 0s 5001s | 2s 1b 0s 5002s | 2s 0b 0s 5003s ]
                                 [ 163s 1s 3s ] ])"));
    EXPECT_FALSE(UserInfo::GetEnableFighter(23));  // unknown hero type 999
    const auto hero = UserInfo::GetEnableFighter(22);
    ASSERT_TRUE(hero);
    EXPECT_EQ(hero->configInfo->typeId, 112);
    EXPECT_EQ(hero->level, 20);
    EXPECT_EQ(hero->curExp, 300);
    EXPECT_EQ(hero->stage, FighterStage::Blue_Plus_1);
    // In an entry the flag 0 stands for a filled slot. Slot 1 has 0 and is full; the first entry
    // of slot 2 has 1.
    EXPECT_TRUE(hero->curEquipMap[1]->isFull);
    EXPECT_FALSE(hero->curEquipMap[2]->isFull);  // the reply has two entries for this slot: the first one counts
    EXPECT_EQ(hero->GetSkillLv(SkillSlotType::SpecialSkill), 3);
}

TEST_F(RecordsTest, MineRepliesUpdateCitiesMinesAndMails) {
    Read(1185, "[ 3s 12s 2s ]");
    const auto city = MineWorldInfo::Instance().cityMap[12];
    EXPECT_EQ(city->totalMinePage, 2);

    // The page belongs to city 12, which the reply before has created. The third short of a mine
    // decides what follows: 1 is another player's mine with name and rewards, 2 is the player's
    // own without a name, and 0 has nothing more.
    Read(1186, "12s 1s [ 5 1s 1s 1s 'Cao' 20s [ 1000s 5 ] | 6 1s 2s 0s ]");
    const auto mine = city->minePageInfo[1][5];
    EXPECT_EQ(mine->ownerNick, "Cao");
    EXPECT_THAT(mine->extraReward, ElementsAre(Field(&RewardItemInfo::rewardNum, 5)));
    Read(1186, "12s 1s [ 5 1s 1s 2s [ ] ]");
    // A second reply for the page updates the existing mine object, so pointers held elsewhere
    // stay valid and see the change. Here the owner's name is replaced and the old reward is
    // removed.
    EXPECT_EQ(city->minePageInfo[1][5], mine);
    EXPECT_EQ(mine->ownerNick, "我的矿产");
    EXPECT_TRUE(mine->extraReward.empty());
    mine->occupyTime = std::numeric_limits<int>::max();  // the largest value that the server can send must not overflow
    EXPECT_EQ(mine->SecondsOccupied(), mine->occupyTime);

    // Hero 21 appears in both lists of the reply, yet the player's list must end up with a single
    // entry.
    Read(1194, "[ 21 5 ] [ 21 ] 3s", ActionParam().Int("mId", 5));
    EXPECT_THAT(UserInfo::inMineFighterList, ElementsAre(Field(&MineFighterInfo::mineId, 5)));

    // The words of a mail are texts: the first is the mine's type and the second the hours, and
    // further words are ignored. Mail 8 has no words and gets the default type.
    Read(1306, "[ 7 1000 2s [ '3' | '8' | 'more' ] 1s [ 331s 2 | 1000s 50 ] | 8 1000 2s [ ] 0s ]");
    const auto mail = MineWorldInfo::Instance().awardMailMap[7];
    EXPECT_EQ(mail->relatedMineType, MineType::Gold_Big);
    EXPECT_EQ(mail->occupyHour, 8);
    ASSERT_EQ(mail->attachmentViewModel().size(), 2u);
    EXPECT_EQ(mail->attachmentViewModel()[0].typeIconName, "ore");
    // The id 1000 isn't in the item table of these tests; it is shown as a currency.
    EXPECT_EQ(mail->attachmentViewModel()[1].type, AwardViewType::Currency);
    EXPECT_EQ(MineWorldInfo::Instance().awardMailMap[8]->relatedMineType, MineType::Dimaond_Big);
    Read(1306, "[ 7 1000 2s [ '3' | '5' ] 1s [ 331s 2 ] ]");  // the other yield was robbed
    // The new list replaces the old one, so mail 8 is gone. Mail 7 is still the same object, which
    // is why the pointer from above sees the new hours.
    EXPECT_EQ(MineWorldInfo::Instance().awardMailMap.size(), 1u);
    EXPECT_EQ(mail->occupyHour, 5);

    const auto* reports = Read(1304, "[ 1 1000 2s [ '3' | 'a' | 'b' ] 1s [ 331s 2 ] ]");
    const auto& report = *reports->List<std::shared_ptr<MineBattleMail>>("mailList")[0];
    // The first word is used up as the type, and the rest is filled with empty texts to three
    // entries.
    EXPECT_THAT(report.dynamicContent, ElementsAre("a", "b", ""));
    EXPECT_EQ(report.lostItemList.size(), 1u);
    // A mail whose words have an unexpected format is still read.
    const auto* odd = Read(1304, "[ 1 1000 2s [ 'three' ] 0s | 2 1000 2s 0 0s ]");
    for (const auto& mail : odd->List<std::shared_ptr<MineBattleMail>>("mailList")) {
        EXPECT_EQ(mail->relatedMineType, MineType::Dimaond_Big);
    }
}

TEST_F(RecordsTest, ActivityReplyCorrectsInvalidDatesAndListsRewards) {
    // The reply has month, day and hour but no year, which comes from the clock. Freezing it in
    // 2023, which isn't a leap year, makes 29 February invalid.
    Clock::Freeze(DateTime::FromLocal({2023, 6, 1}).seconds);
    const auto* result =
        Read(1202, "5 5s 0s 2s 29s 23s 13s 31s 24s 2 1s");  // 29 February, month 13 and hour 24 are corrected
    const DateParts start = result->Date("startTime").Local(), end = result->Date("endTime").Local();
    // The clock is shared with other tests, so it is released as soon as both dates have been
    // read.
    Clock::Unfreeze();
    EXPECT_THAT((std::vector{start.year, start.month, start.day, start.hour}), ElementsAre(2023, 2, 28, 23));
    EXPECT_THAT((std::vector{end.year, end.month, end.day, end.hour}), ElementsAre(2023, 12, 31, 23));

    using Task = ActivityViewModel::TaskInfo;
    const auto task = [](int id, int index, bool reward) {
        return testing::AllOf(Field(&Task::TaskId, id), Field(&Task::Index, index), Field(&Task::CanGetReward, reward));
    };
    // The ids come from the activity's table and not from the reply, which just marks index 2 as
    // rewarded. All three tasks are listed, and 73 is the one at index 2.
    EXPECT_THAT(result->List<Task>("taskRewardMap"),
                ElementsAre(task(71, 0, false), task(72, 1, false), task(73, 2, true)));
    result = Read(1202, "5 4s 1s 1 ( 2 1s | 7 0s )");
    // This kind of activity lists only what the reply contains. Index 2 leads to task 73, whereas
    // index 7 is beyond the three tasks and keeps the id 0.
    EXPECT_THAT(result->List<Task>("taskRewardMap"), ElementsAre(task(73, 2, true), task(0, 7, false)));
    result = Read(1202, "6 5s 1s 1 1s");  // an activity that isn't in the tables
    EXPECT_TRUE(result->List<Task>("taskRewardMap").empty());
}

TEST_F(RecordsTest, DecodeErrorNamesTheMismatchedFieldOfAReply) {
    std::string said;
    // Replaces the handler that would otherwise report the misfit, so the message can be compared.
    GameAction::OnDecodeError() = [&](const std::string& text) { said = text; };
    struct Case {
        int id;
        const char* reply;
        std::string fault;
    };
    // A list item of 1631 has three numbers: with two, curNum is missing, and with four, one is
    // left over. With status 2 that reply ends after the status, so the 5 is too much. Where no
    // field name is known, the message counts the values that were read: five in the last case.
    const Case cases[] = {
        {1631, "0 5", "missing in \"awardNum\""},
        {1631, "0 5 1 [ 1 2 ]", "missing in \"curNum\""},
        {1631, "0 5 1 [ 1 2 3 4 ]", "left over in \"awardList\""},
        {1631, "2 5", "left over in what follows \"status\""},
        {1817, "0 1 2", "missing in \"result\" after value 3"},
        {1808, "0 0 3 4 'a'", "missing in the reply after value 5"},
    };
    for (const Case& each : cases) {
        // Without this, the message of the previous case could hide that no error was reported.
        said.clear();
        Read(each.id, each.reply, ActionParam().Int("friendId", 1).Int("lordId", 1));
        EXPECT_EQ(said, Format("Action {0} doesn't fit its reply: bytes are {1}", each.id, each.fault));
    }
}

TEST_F(RecordsTest, BugInReplyCodeFailsTheTest) {
    // The index 3 is outside the empty vector, so Apply throws. TryApply must return false and
    // report it as a test failure, which is caught here and expected.
    struct Broken : GameAction {
        void Apply() override { (void)std::vector<int>().at(3); }
    } broken;
    EXPECT_NONFATAL_FAILURE(EXPECT_FALSE(broken.TryApply()), "apply error:");
    // The empty result has no field "nothing", so reading it throws inside the callback. The plus
    // turns the lambda into a plain function pointer.
    broken.Callback.emplace_back(+[](ActionResult*) { ActionResult().Int("nothing"); });
    EXPECT_NONFATAL_FAILURE(broken.OnCallback(nullptr), "\"nothing\" is missing");
}

TEST_F(RecordsTest, ChatMessagesAreSortedByTheirIndex) {
    // The last number of a message is its index. The indexes 7, 5 and 6 belong to x, y and z, so
    // the sorted queue reads y, z, x.
    Read(1273, "[ 1 2 3 'a' 'x' 7 | 1 2 3 'a' 'y' 5 | 1 2 3 'a' 'z' 6 ]");
    std::string said;
    for (const ChatEntity& line : ChatLogic::ChatQueue()) said += line.content;
    EXPECT_EQ(said, "yzx");
    const ChatEntity& last = ChatLogic::ChatQueue().back();
    EXPECT_EQ(std::tie(last.fromUserId, last.fromUserLv, last.FromUserVipLv, last.fromName, last.Index),
              std::tuple(1, 2, 3, "a", 7));
}

TEST_F(RecordsTest, FriendRepliesUpdateFriendsApplicationsAndSlaves) {
    const FriendManager& manager = *UserInfo::friendManager;
    using enum FriendInteractionState;
    // The number of values depends on the state: with state 1 (Rescue) a sixth value follows, the
    // 6. With state 2 (Fight) the entry ends and the field must be 0.
    Read(1801, "[ 1 'a' 'b' 1 1 6 | 2 'c' 'd' 0 2 ]");
    EXPECT_THAT(manager.friendListModel.friendList,
                ElementsAre(FieldsAre(1, "a", "b", FriendPowerState::Heart, Rescue, 6),
                            FieldsAre(2, "c", "d", FriendPowerState::Bread, Fight, 0)));
    // The list of words is itself a JSON text inside the reply and is parsed into separate
    // strings.
    Read(1803, R"([ 1 2 '["x","y"]' 'a' 5 ])");
    EXPECT_THAT(manager.warReportModel.warReportList, ElementsAre(FieldsAre(1, 2, ElementsAre("x", "y"), "a", 5)));
    Read(1804, "[ 1 'a' 'b' ]");
    EXPECT_THAT(manager.addFriendInfoModel->addFriendList, ElementsAre(FieldsAre(1, "a", "b", _, _, 0)));
    Read(1806, "[ 1 2 'a' 'b' ]");
    // The second number is the player's id here, and the two texts are stored the other way round
    // than in the friend list.
    EXPECT_THAT(manager.applyListModel.applyList, ElementsAre(FieldsAre(2, "b", "a", _, _, 0)));
    EXPECT_EQ(manager.hasOtherPlayerApplyUModel->result, 1);

    const auto secondsLeft = [](int seconds) { return Property(&ServerTimer::RemainingSeconds, seconds); };
    // The timers count down with the clock. While it is frozen, their remaining seconds are
    // exactly those of the reply, however long the test takes.
    Clock::Freeze(Clock::Now());
    Read(1823, "[ 1 'a' 'b' 'c' 40 50 1b 6 7 8 0b 90 10 ] 11");
    EXPECT_THAT(manager.slaverListModel.slavers, ElementsAre(FieldsAre(1, "a", "b", "c", 40, secondsLeft(50), true, 6,
                                                                       7, 8, false, secondsLeft(90), 10, false)));
    EXPECT_EQ(manager.slaverListModel.compressTotalTimesToday, 11);
    // The reply doesn't say whose details it has: the id 16 comes from the request. The 30 and the
    // 80 become the two timers checked below.
    Read(1808, "0 0 30 4 'a' 'b' 7 80 1b 10 110 12 13 14 15 1b 0b", ActionParam().Int("lordId", 16));
    const ShowSlaveFriendInfoModel& slave = manager.slaveFriendInfoModel;
    // FieldsAre needs a type whose fields are all in one class, so the inherited part is compared
    // as a Slaver and the fields added by the derived model separately.
    EXPECT_THAT(static_cast<const Slaver&>(slave),
                FieldsAre(16, "b", "", "a", 7, secondsLeft(80), true, 12, 13, 14, true, secondsLeft(30), 4, false));
    EXPECT_EQ(std::tuple(slave.remainPlacateBullyTimes, slave.remainPlacateBullyCDTime.RemainingSeconds(),
                         slave.placateBullyTotalTimes, slave.isBuyPlacateBullyCD),
              std::tuple(10, 110, 15, false));
    Clock::Unfreeze();
}

TEST_F(RecordsTest, GangRepliesUpdateMembersDiceAndFeasts) {
    const GangManager& manager = *UserInfo::gangManger;
    Read(1702, "[ 1 'a' 'b' 4 'c' 6 7 1 ]");
    EXPECT_THAT(manager.gangListModel.GangList, ElementsAre(FieldsAre(1, "a", "b", 4, "c", 6, 7, ApplyState::Applyed)));
    Read(1708, "0 'a' 'b' 4 'c' 'd' 7 8 1 [ 10 'e' 'f' 13 1 15 16 ]");
    EXPECT_THAT(manager.gangMemberListModel,
                FieldsAre(_, "a", "b", 4, "c", "d", 7, 8, GangPosition::DeputyMgr,
                          ElementsAre(FieldsAre(10, "e", "f", 13, GangPosition::DeputyMgr, 15, 16))));
    Read(1709, "1 2 [ 3 4 'a' 'b' 7 ]");
    EXPECT_THAT(manager.gangApplyListModel,
                FieldsAre(JoinLimitType::NeedValidate, 2, ElementsAre(FieldsAre(3, 4, "a", "b", 7))));
    Read(1722, R"(1 1b 'a' 4 5 6 7 '["1","2"]' [ 9 10 ])");
    // The state and one count are the only values that vary, so the matcher also checks that all
    // other fields survive the two shorter replies. The dice are kept twice, as numbers and as the
    // original text.
    const auto dice = [](GangDiceInfoState state, int times) {
        return FieldsAre(state, true, "a", 4, times, 6, 7, ElementsAre(1, 2), R"(["1","2"])",
                         ElementsAre(FieldsAre(9, 10)));
    };
    EXPECT_THAT(manager.gangDiceInfoModel, dice(GangDiceInfoState::Throwing, 5));
    Read(1722, "2 1b 'a' 4 8 6 7");  // reply without dice: the last ones stay visible
    EXPECT_THAT(manager.gangDiceInfoModel, dice(GangDiceInfoState::DiceTimesEnough, 8));
    // A reply with nothing but a state changes the state alone; the count of 8 from the reply
    // before remains.
    Read(1722, "4");
    EXPECT_THAT(manager.gangDiceInfoModel, dice(GangDiceInfoState::DataError, 8));
    // An open party has four more values before its type, a closed one has just the type. The
    // missing ones must become 0 or empty.
    Read(1726, "0 [ 1 3 4 'a' 6 1 | 0 2 ]");
    EXPECT_THAT(manager.gangPartyInfoModel.gangPartyList,
                ElementsAre(FieldsAre(GangPartyState::Opened, 3, 4, _, "a", GangPartyType::Power, 6),
                            FieldsAre(GangPartyState::Closed, 0, 0, _, "", GangPartyType::Gold, 0)));
}

// Invalid levels and counts from the server must not cause an overflow.
TEST_F(RecordsTest, ExtremeNumbersInRepliesCauseNoOverflow) {
    UserInfo::strength->UpdateInfo(60, 100, 0);
    // A reply with the largest int must leave the maximum at that limit; a plain addition would
    // wrap round to a negative number.
    Read(1166, "1 2 3 2147483647", ActionParam().Int("itemId", 332));
    EXPECT_EQ(UserInfo::strength->maxStrength(), std::numeric_limits<int>::max());
    ConfigManager::gangConfig.LoadText(R"([{"level": 7, "diceTimes": 3, "diceChangeTimes": 2}])");
    // The two counts are the smallest int. Subtracting them from the limits 3 and 2 would
    // overflow, so they must count as no use at all, which leaves the full 3 and 2.
    Read(1722, "0 1b 'a' 4 -2147483648 -2147483648 7");
    EXPECT_EQ(UserInfo::gangManger->GetRemainDiceTimes(), 3);
    EXPECT_EQ(UserInfo::gangManger->GetRemainChangeThrowTimes(), 2);
}

TEST_F(RecordsTest, BuyingBattleAttemptsKeepsTheStars) {
    Read(1139, "[ 1001s 3s 0s 2s 50 ]");
    // The second reply has 0 where the first had the 3 stars. It must replace the attempts, the
    // purchases left and the price (5, 1 and 100), but not the stars.
    Read(1640, "900 1001s 0s 5s 1s 100");
    const BattleRecordInfo& record = *UserInfo::GetBattleRecordInfo(1001);
    EXPECT_THAT(std::tuple(record.curStar, record.leftCnt, record.leftBuyCnt, record.buyCostDiamond),
                FieldsAre(3, 5, 1, 100));
}

TEST_F(RecordsTest, LoginReplySetsSessionAndUserIdOfLaterRequests) {
    NetWriter::SetUrl("http://127.0.0.1/");
    NetWriter::setUserID(1);
    NetWriter::setSessionID("old");
    // A refused login must leave no trace: the next request still has the old session and user id,
    // although the reply contained a new session.
    EXPECT_FALSE(Read(1001, "'new' 'nobody' 0b"));  // not a login: the user id isn't a number
    EXPECT_THAT(Wire::Unescape(NetWriter::PostData()), testing::HasSubstr("&Sid=old&Uid=1&St=&sign="));
    const int counter = NetWriter::MsgId();
    // This is the largest unsigned 64-bit number. A signed type couldn't hold it, so it must reach
    // the next request with all its digits.
    ASSERT_TRUE(Read(1001, "'new' '18446744073709551615' 0b"));
    // No request is built between the two readings, so the login itself moves the counter on by
    // two.
    EXPECT_EQ(NetWriter::MsgId(), counter + 2);
    EXPECT_THAT(Wire::Unescape(NetWriter::PostData()), testing::HasSubstr("&Sid=new&Uid=18446744073709551615&St="));
    // Later tests share the writer and must not inherit this session or address.
    NetWriter::setSessionID("");
    NetWriter::SetUrl("");
}
