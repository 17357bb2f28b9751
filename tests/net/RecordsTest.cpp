// What lies in the records that replies fill, and what some replies change on their way.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "city/activities/ActivityViewModel.h"
#include "modes/mine/MineInfo.h"
#include "modes/mine/MineMails.h"
#include "modes/mine/MineRecords.h"
#include "modes/mine/MineWorldInfo.h"
#include "net/ActionFactory.h"
#include "net/ActionGeneralTranslate.h"
#include "net/NetTables.h"
#include "net/Wire.h"
#include "player/EquipSlotInfo.h"
#include "player/ZhenRongInfo.h"

using testing::ElementsAre;
using testing::Field;

namespace {

const std::string Attributes = " i1 i2 i3 i4 i5 i6 i7 i8 i9 i10 i11 i12 i13 i1000 i15 ";
const std::string Lord = " i0 s1 s20 s1 " + Attributes + " i5 f1.5 f2 f3 s11 s4 ";

std::string Hero(int id, int typeId) {
    return " i" + std::to_string(id) + " s" + std::to_string(typeId) + " s20 s2 " + Attributes +
           " ( s163 s1 s3 | s162 s3 s2 | s161 s0 s2 | s160 s4 s2 ) ";
}

class RecordsTest : public testing::Test {
protected:
    // Reads a reply; it lives until the next one is read.
    const ActionResult* Read(int id, const std::string& reply) {
        action = ActionFactory::Create(id);
        NetReader reader;
        reader.SetBuffer(Wire(reply).bytes);
        return action->TryDecodePackage(reader) && action->TryApply() ? action->GetResponseData() : nullptr;
    }

    static std::vector<int> Ids(const FighterAttributeList& list) {
        std::vector<int> ids;
        for (const auto& fighter : list) ids.push_back(fighter->id);
        return ids;
    }
    static std::vector<int> Casters(const BattleStrategy& strategy) {
        std::vector<int> ids;
        for (const auto& cast : strategy.CastList()) ids.push_back(cast->FighterId);
        return ids;
    }

    NetTables tables;
    std::unique_ptr<GameAction> action;
};

}  // namespace

TEST_F(RecordsTest, BattleSetUpGivesEveryEnemyARecordOfItsOwn) {
    const std::string pool = " s1 ( " + Hero(31, 111) + " | " + Hero(32, 112) + " ) ";
    const auto* result = Read(1108, Attributes + " ( i12 | i12 ) s60 i5 i6 [ s331 i2 | s331 i3 ] " + Lord + " ( " +
                                        Hero(22, 112) + " | " + Hero(21, 111) + " ) " + pool +
                                        " s2 s7 i32 ( i31 | i31 | i99 ) ( ) s8 i0 ( i32 ) ( i31 )");
    ASSERT_TRUE(result);
    const auto battle = std::dynamic_pointer_cast<NormalModeBattleInfo>(result->Record<BattleInfo>("newBattle"));
    ASSERT_TRUE(battle);
    EXPECT_EQ(battle->battleTime, 60);
    EXPECT_EQ(battle->dropItemList[331], 5);
    EXPECT_EQ(battle->AllActiveJiBan.size(), 1u);
    EXPECT_EQ(battle->UserZhenFaAttribute->skill_cd_reduce, 13);

    // Sorted from the front to the back, with the lord's 5 metres in the middle.
    EXPECT_THAT(Ids(battle->allUserFighterList), ElementsAre(21, 0, 22));
    EXPECT_THAT(Casters(*battle->userStrategy), ElementsAre(21, 22));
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
    EXPECT_EQ(hero.normalSkillList.size(), 2u);  // a lord's skill isn't a hero's

    ASSERT_EQ(battle->stageQueue.size(), 2u);
    const NormalModeStageInfo& first = *battle->stageQueue[0];
    EXPECT_THAT(Ids(first.allEnemyList), ElementsAre(32, 31, 31));
    EXPECT_TRUE(first.allEnemyList[0]->isLord);
    EXPECT_NE(first.allEnemyList[1], first.allEnemyList[2]);
    EXPECT_TRUE(first.ambushEnemyList.empty());
    const NormalModeStageInfo& second = *battle->stageQueue[1];
    EXPECT_FALSE(second.allEnemyList[0]->isLord);
    EXPECT_THAT(Ids(second.ambushEnemyList), ElementsAre(31));
}

TEST_F(RecordsTest, PlansNameOnlyWhoIsThere) {
    const std::string fighters = Lord + " ( " + Hero(21, 111) + " | " + Hero(22, 112) + " ) ";
    const auto read = [&](const std::string& userPlan, const std::string& enemyPlan) {
        const auto* result = Read(1127, "s0 i0 s5 " + Attributes + " ( ) " + fighters + userPlan + Attributes +
                                            " ( ) " + fighters + enemyPlan);
        return result->Record<ArenaBattleInfo>("battleInfo");
    };
    // The player owns no 22 any more; nobody of the enemy is called 99.
    auto battle = read(" s1 ( s2 i22 | s1 i21 ) ", " s1 ( s2 i21 | s1 i22 | s3 i99 ) ");
    EXPECT_THAT(Casters(*battle->userStrategy), ElementsAre(21));
    EXPECT_THAT(Casters(*battle->enemyStrategy), ElementsAre(22, 21));
    battle = read(" s0 ", " s0 ");
    EXPECT_THAT(Casters(*battle->userStrategy), ElementsAre(21, 22));
    EXPECT_THAT(Casters(*battle->enemyStrategy), ElementsAre(21, 22));
}

TEST_F(RecordsTest, ALineupTravelsThroughTheParameters) {
    const auto sent = [](const ZhenRongInfo* lineup) {
        NetWriter::resetData();
        const ActionParam param = ActionGeneralTranslate::PushZhenInfoIntoParam(lineup).Int("targetUserId", 9);
        return Wire::Fields(ActionFactory::Create(1127)->Send(param));
    };
    ZhenRongInfo lineup;
    lineup.UpFighter(UserInfo::GetEnableFighter(21));
    lineup.SetInBattleBeast(3);
    EXPECT_EQ(sent(&lineup), "&targetUserId=9&fCnt=1&fId0=21&bId=3");
    EXPECT_EQ(sent(nullptr), "&targetUserId=9&fCnt=0&bId=0");
    NetWriter::resetData();
}

TEST_F(RecordsTest, SurvivorsStartWithTheHealthTheyKept) {
    const auto* result = Read(1405, Attributes + " ( ) " + Lord + " f0.2505 s3 s9 ( " + Hero(21, 111) + " f0.5 ) " +
                                        Lord + " ( " + Hero(31, 112) + " ) s1 ( s9 i21 )");
    const auto battle = result->Record<ArenaBattleInfo>("battleInfo");
    const auto lord = std::dynamic_pointer_cast<LordBattleAttribute>(battle->userFighterAtrrList[1]);
    EXPECT_EQ(lord->curHp, 250);  // a half goes to the even neighbour
    EXPECT_EQ(lord->init_Mana, 3);
    EXPECT_EQ(lord->transformCd, 9);
    EXPECT_EQ(battle->userFighterAtrrList[0]->curHp, 500);
    EXPECT_THAT(Casters(*battle->enemyStrategy), ElementsAre(31));  // whatever plan the reply carries
}

TEST_F(RecordsTest, HeroesGoStraightToThePlayer) {
    EXPECT_FALSE(Read(1111, R"([ s112 i22 s20 i300 s3 s5 [ s1 b0 s0 s5001 | s2 b1 s0 s5002 | s2 b0 s0 s5003 ]
                                 [ s163 s1 s3 ] | s999 i23 s1 i0 s1 s1 [ ] [ ] | s111 i24 s9 i0 s1 s1 [ ] [ ] ])"));
    const auto hero = UserInfo::GetEnableFighter(22);
    ASSERT_TRUE(hero);
    EXPECT_EQ(hero->configInfo->typeId, 112);
    EXPECT_EQ(hero->level, 20);
    EXPECT_EQ(hero->curExp, 300);
    EXPECT_EQ(hero->stage, FighterStage::Blue_Plus_1);
    EXPECT_TRUE(hero->curEquipMap[1]->isFull);
    EXPECT_FALSE(hero->curEquipMap[2]->isFull);  // of two for one slot the first stays
    EXPECT_EQ(hero->GetSkillLv(SkillSlotType::SpecialSkill), 3);
    EXPECT_FALSE(UserInfo::GetEnableFighter(24));  // a kind that the client doesn't know ends the list
}

TEST_F(RecordsTest, TheMineWorldIsChangedByItsReplies) {
    Read(1185, "[ s3 s12 s2 ]");
    const auto city = MineWorldInfo::Instance().cityMap[12];
    EXPECT_EQ(city->totalMinePage, 2);

    Read(1186, "s12 s1 [ i5 s1 s1 s1 tCao s20 [ s1000 i5 ] | i6 s1 s2 s0 ]");
    const auto mine = city->minePageInfo[1][5];
    EXPECT_EQ(mine->ownerNick, "Cao");
    EXPECT_THAT(mine->extraReward, ElementsAre(Field(&RewardItemInfo::rewardNum, 5)));
    Read(1186, "s12 s1 [ i5 s1 s1 s2 [ ] ]");
    EXPECT_EQ(city->minePageInfo[1][5], mine);
    EXPECT_EQ(mine->ownerNick, "我的矿产");
    EXPECT_TRUE(mine->extraReward.empty());

    Read(1194, "[ i21 i5 ] [ i21 ] s3");
    EXPECT_THAT(UserInfo::inMineFighterList, ElementsAre(Field(&MineFighterInfo::mineId, 5)));

    Read(1306, "[ i7 i1000 s2 [ t3 | t8 | tmore ] s1 [ s331 i2 | s1000 i50 ] | i8 i1000 s2 [ ] s0 ]");
    const auto mail = MineWorldInfo::Instance().awardMailMap[7];
    EXPECT_EQ(mail->relatedMineType, MineType::Gold_Big);
    EXPECT_EQ(mail->occupyHour, 8);
    ASSERT_EQ(mail->attachmentViewModel().size(), 2u);
    EXPECT_EQ(mail->attachmentViewModel()[0].typeIconName, "ore");
    EXPECT_EQ(mail->attachmentViewModel()[1].type, AwardViewType::Currency);
    EXPECT_EQ(MineWorldInfo::Instance().awardMailMap[8]->relatedMineType, MineType::Dimaond_Big);

    const auto* reports = Read(1304, "[ i1 i1000 s2 [ t3 | ta | tb ] s1 [ s331 i2 ] ]");
    const auto& report = *reports->List<std::shared_ptr<MineBattleMail>>("mailList")[0];
    EXPECT_THAT(report.dynamicContent, ElementsAre("a", "b", ""));
    EXPECT_EQ(report.lostItemList.size(), 1u);
    EXPECT_FALSE(Read(1304, "[ i1 i1000 s2 [ tthree ] s0 ]"));
}

TEST_F(RecordsTest, ActivitiesSayWhenTheyRunAndWhatCanBeTaken) {
    Clock::Set(DateTime::FromLocal({2023, 6, 1}).seconds);
    const auto* result =
        Read(1202, "i5 s5 s0 s2 s29 s23 s13 s31 s24 i2 s1");  // no 29 February, no month 13, no hour 24
    const DateParts start = result->Date("startTime").Local(), end = result->Date("endTime").Local();
    Clock::LetGo();
    EXPECT_THAT((std::vector{start.year, start.month, start.day, start.hour}), ElementsAre(2023, 2, 28, 23));
    EXPECT_THAT((std::vector{end.year, end.month, end.day, end.hour}), ElementsAre(2023, 12, 31, 23));

    using Task = ActivityViewModel::TaskInfo;
    const auto task = [](int id, int index, bool reward) {
        return testing::AllOf(Field(&Task::TaskId, id), Field(&Task::Index, index), Field(&Task::CanGetReward, reward));
    };
    EXPECT_THAT(result->List<Task>("taskRewardMap"),
                ElementsAre(task(71, 0, false), task(72, 1, false), task(73, 2, true)));
    result = Read(1202, "i5 s4 s1 i1 ( i2 s1 | i7 s0 )");
    EXPECT_THAT(result->List<Task>("taskRewardMap"), ElementsAre(task(73, 2, true), task(0, 7, false)));
    result = Read(1202, "i6 s5 s1 i1 s1");  // an activity that the tables lack
    EXPECT_TRUE(result->List<Task>("taskRewardMap").empty());
}

TEST_F(RecordsTest, AReplyThatDoesNotFitNamesItsField) {
    std::string said;
    GameAction::OnMisfit() = [&](const std::string& text) { said = text; };
    const std::pair<const char*, const char*> replies[] = {
        {"i0 i5", "missing at \"awardNum\""},
        {"i0 i5 i1 [ i1 i2 ]", "missing at \"curNum\""},
        {"i0 i5 i1 [ i1 i2 i3 i4 ]", "left over at \"awardList\""},
        {"i2 i5", "left over after \"status\""},
    };
    for (const auto& [reply, fault] : replies) {
        said.clear();
        Read(1631, reply);
        EXPECT_EQ(said, "Action 1631 doesn't fit its reply: bytes are " + std::string(fault));
    }
}

TEST_F(RecordsTest, ChatComesInTheOrderOfItsIndex) {
    const auto* result = Read(1273, "[ i1 i1 i1 ta tx i7 | i1 i1 i1 ta ty i5 | i1 i1 i1 ta tz i6 ]");
    std::string said;
    for (const ActionResult& line : result->List("chatList")) said += line.Text("content");
    EXPECT_EQ(said, "yzx");
}

TEST_F(RecordsTest, ALoginSetsTheSessionOfAllThatFollows) {
    NetWriter::SetUrl("http://127.0.0.1/");
    NetWriter::setUserID(1);
    NetWriter::setSessionID("old");
    EXPECT_FALSE(Read(1001, "tnew tnobody b0"));  // no user, no login
    EXPECT_THAT(Wire::Unescape(NetWriter::PostData()), testing::HasSubstr("&Sid=old&Uid=1&St=&sign="));
    const int counter = NetWriter::MsgId();
    ASSERT_TRUE(Read(1001, "tnew t18446744073709551615 b0"));
    EXPECT_EQ(NetWriter::MsgId(), counter + 2);
    EXPECT_THAT(Wire::Unescape(NetWriter::PostData()), testing::HasSubstr("&Sid=new&Uid=18446744073709551615&St="));
    NetWriter::setSessionID("");
    NetWriter::SetUrl("");
}
