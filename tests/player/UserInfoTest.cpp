/*
 * Tests what the client remembers about the player: bag, currencies, stamina, chapters, lineup,
 * formation and the counts behind the red dots. The tests push values in through the update
 * methods, then compare the getters and, where a Heard collects them, the events raised in
 * between. UserInfo, NotifyManager, ConfigManager and Clock are global, so a step builds on what
 * the steps before it left there. Several tests replace config tables with LoadText and look their
 * rows up afterwards. Tests of timed state freeze the clock and move it by hand.
 */
#include <gtest/gtest.h>

#include <limits>

#include "app/NotifyManager.h"
#include "city/lottery/LotteryController.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/battle/ChapterConfig.h"
#include "config/fighters/JiBanConfig.h"
#include "config/items/CompoundFomularConfig.h"
#include "config/items/ItemConfig.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "modes/chapters/ChapterInfo.h"
#include "net/ActionResult.h"
#include "net/records/NetMailBrief.h"
#include "net/records/NetZhenRongInfo.h"
#include "platform/services/Clock.h"
#include "player/BeastInfo.h"
#include "player/ItemInfo.h"
#include "player/LordInfo.h"
#include "player/PlayerFixture.h"
#include "player/StrengthInfo.h"
#include "player/ZhenFaManager.h"
#include "player/ZhenRongInfo.h"
#include "social/mail/MailManager.h"

using enum CustomEventType;

// TEST_F takes the suite's name from the class, so this gives the shared fixture a name of its own
// here.
class PlayerState : public PlayerFixture {};

TEST_F(PlayerState, ItemAndCurrencyCountsFollowTheServer) {
    struct Case {
        int id, count, kept;
        std::vector<CustomEventType> events;
    };
    // The whole list is compared, so a step also fails if it raises the other event as well or the
    // same event twice.
    const std::vector<CustomEventType> item{User_ItemNum_Change}, currency{User_CurrencyNum_Change};
    Heard heard({User_ItemNum_Change, User_CurrencyNum_Change});
    // The order matters, because each step starts from the count that the earlier ones left. A 0
    // for item 300 is silent at first, but raises an event once the item has an entry. A currency
    // raises its event when the count changes: the second 5 for 1003 is silent.
    for (const Case& step : std::vector<Case>{
             {300, 0, 0, {}},         // a count of 0 adds no entry
             {777, 5, 0, {}},         // the tables have no item 777
             {300, 5, 5, item},       //
             {300, 5, 5, item},       // the event is raised although the count is the same
             {300, -3, 0, item},      // a negative count is stored as 0
             {300, 0, 0, item},       //
             {501, 1, 1, item},       // equipment counts as an item
             {1003, 0, 0, {}},        //
             {1003, 5, 5, currency},  //
             {1003, 5, 5, {}},        //
             {1001, -2, -2, currency},
         }) {
        // The number is the new total and not a difference: sending 5 twice leaves 5.
        UserInfo::UpdateBagInfo(step.id, step.count);
        EXPECT_EQ(UserInfo::GetItemNum(step.id), step.kept) << step.id << " " << step.count;
        EXPECT_EQ(heard.Take(), step.events) << step.id << " " << step.count;
    }
    // Id 1001 is the diamonds. Unlike an item, a currency keeps a negative count.
    EXPECT_EQ(UserInfo::diamondNum(), -2);
    EXPECT_TRUE(UserInfo::IsCostEnough({}));
    // The 5 of 1003 are there, but item 300 is down to 0, and one missing entry makes the whole
    // cost too high.
    EXPECT_FALSE(UserInfo::IsCostEnough({{1003, 5}, {300, 1}}));
}

TEST_F(PlayerState, ForgingCheckIncludesMaterialsThatCanBeForged) {
    // The cases below rest on this formula: one 501 takes two 601 and one 602, and a 601 can
    // itself be forged from three 603. With {0, 1, 6}, the six 603 become both 601; with five, the
    // second 601 is missing.
    const auto* formula = ConfigManager::compoundFomularData.GetConfigByID(501);
    struct Bag {
        int count601, count602, count603;
        bool isEnough;
    };
    for (const Bag& bag : {
             Bag{0, 0, 0, false},  //
             {2, 1, 0, true},      //
             {2, 0, 9, false},     // 602 can't be forged
             {0, 0, 6, false},     // a missing 602 counts even if 601 can be forged
             {0, 1, 6, true},      //
             {0, 1, 5, false},     //
             {1, 1, 3, true},      // one 601 is there, the other one can be forged
         }) {
        UserInfo::UpdateBagInfo(601, bag.count601);
        UserInfo::UpdateBagInfo(602, bag.count602);
        UserInfo::UpdateBagInfo(603, bag.count603);
        EXPECT_EQ(UserInfo::EnoughCompoundMat(formula, 1), bag.isEnough)
            << bag.count601 << " " << bag.count602 << " " << bag.count603;
    }
    // Two 601 for each of 2147483647 pieces are more than an int can hold. The check must still
    // answer no and not wrap around to a small need.
    EXPECT_FALSE(UserInfo::EnoughCompoundMat(formula, std::numeric_limits<int>::max()));
    EXPECT_FALSE(UserInfo::EnoughCompoundMat(nullptr, 1));

    // Here 601 is made of 601. The bag still has one from the last case and five are needed, so
    // the check looks at the formula, which leads back to itself. It has to come to an end and
    // answer no.
    ConfigManager::compoundFomularData.LoadText(
        R"([{"typeID": 601, "needTypeCount": 1, "mat1ID": 601, "mat1Count": 1}])");
    EXPECT_FALSE(UserInfo::EnoughCompoundMat(ConfigManager::compoundFomularData.GetConfigByID(601), 5));

    // Two materials that are made of the same item share what the bag has of it.
    ConfigManager::itemData.LoadText(R"([{"typeID": 603}, {"typeID": 601, "compoundFomularID": 601},
                                         {"typeID": 602, "compoundFomularID": 601}])");
    // Both materials use formula 601, at three 603 each. Five 603 would do for either material
    // alone, but the two together need six, so what the first one uses must be taken off before
    // the second is checked.
    ConfigManager::compoundFomularData.LoadText(R"([
        {"typeID": 501, "needTypeCount": 2, "mat1ID": 601, "mat1Count": 1, "mat2ID": 602, "mat2Count": 1},
        {"typeID": 601, "needTypeCount": 1, "mat1ID": 603, "mat1Count": 3}])");
    UserInfo::UpdateBagInfo(601, 0);
    UserInfo::UpdateBagInfo(602, 0);
    for (const int count603 : {5, 6}) {
        UserInfo::UpdateBagInfo(603, count603);
        EXPECT_EQ(UserInfo::EnoughCompoundMat(ConfigManager::compoundFomularData.GetConfigByID(501), 1), count603 == 6);
    }
}

TEST_F(PlayerState, LogoutClearsThePlayersState) {
    // The role is set before OnLogIn because the login decides by it whether the kept state still
    // belongs to the player.
    UserInfo::RoleId = 1;
    UserInfo::OnLogIn();
    Own(1, 7, 3);
    UserInfo::UpdateBagInfo(300, 5);
    UserInfo::SetGoldNum(10);
    UserInfo::strength->UpdateInfo(5, 10, 0);
    UserInfo::UpdateChapterInfo({.Id = 4});
    UserInfo::UpdateSkillPoint(3, 0, 0);
    NotifyManager::Instance().NotifyNumUpdate(NotifyType::DailyTaskCanFinish, 2);

    // The reference is taken before the logout and reads as false afterwards, which shows that the
    // session ended with it.
    const Ref<Tracked> session = UserInfo::Session();
    UserInfo::OnLogOut();
    EXPECT_FALSE(session);
    EXPECT_FALSE(UserInfo::GetFighterDetail(1));
    EXPECT_TRUE(UserInfo::enableFighterList.empty());
    EXPECT_EQ(UserInfo::GetItemNum(300) + UserInfo::goldNum() + UserInfo::strength->curStrength(), 0);
    EXPECT_EQ(NotifyManager::Instance().GetNotifyNum(NotifyType::DailyTaskCanFinish), 0);

    // Logout leaves no hero entries at all. Init creates them again, so that hero 1 can be looked
    // up below, though no longer as an owned one.
    UserInfo::Init();
    UserInfo::OnLogIn();  // the same role: state that is rarely fetched is kept
    EXPECT_TRUE(UserInfo::GetChapterInfo(4));
    EXPECT_EQ(UserInfo::skillPoint(), 3);
    // Chapters and skill points outlive the logout and are dropped at the login of another role.
    // Without that, role 2 would see chapter 4 and the 3 skill points of role 1.
    UserInfo::RoleId = 2;
    UserInfo::OnLogIn();
    EXPECT_FALSE(UserInfo::GetChapterInfo(4));
    EXPECT_EQ(UserInfo::skillPoint(), 0);
    EXPECT_FALSE(UserInfo::GetFighterDetail(1)->enable);
}

TEST_F(PlayerState, BattlesUnlockOneAfterTheOther) {
    ConfigManager::chapterInfoConfig.LoadText(
        R"([{"chapterID": 2, "commonBattleSequence": "21,22,23", "eliteBattleSequence": "25"}])");
    ConfigManager::battleConfig.LoadText(R"([
        {"typeID": 11, "battleType": 1, "chapterID": 1}, {"typeID": 22, "battleType": 1, "chapterID": 2},
        {"typeID": 23, "battleType": 1, "chapterID": 2}, {"typeID": 31, "battleType": 1, "chapterID": 3},
        {"typeID": 25, "battleType": 2, "chapterID": 2}, {"typeID": 40, "battleType": 4, "lvRequire": 5}])");
    // In chapter 2, index 1 of the sequence 21,22,23 is battle 22. Battles of earlier chapters
    // stay open, while 23 and chapter 3 must wait.
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(2, 1);
    const auto can = [](int id) { return UserInfo::CanGoToBattle(ConfigManager::battleConfig.GetConfigByID(id)); };
    EXPECT_TRUE(can(11));
    EXPECT_TRUE(can(22));  // the next battle in the campaign
    EXPECT_FALSE(can(23));
    EXPECT_FALSE(can(31));
    EXPECT_FALSE(can(25));  // an elite battle: the progress in elite battles isn't known yet
    EXPECT_FALSE(can(99));
    // Battle 40 depends on the lord's level and not on the campaign: it opens at level 5, the
    // lvRequire of its row.
    EXPECT_FALSE(can(40));
    UserInfo::lordInfo->level = 5;
    EXPECT_TRUE(can(40));
    // An index of -1 means that the chapter is finished, which opens battle 31 in chapter 3.
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(2, -1);
    EXPECT_TRUE(can(31));
}

TEST_F(PlayerState, StaminaCountdownStopsAtZero) {
    // Frozen time makes the seconds exact. The clock is global, so it is released again at the
    // end.
    Clock::Freeze(1000);
    StrengthInfo& strength = *UserInfo::strength;
    Heard heard({User_Strength_Change});
    strength.UpdateInfo(5, 10, 60);
    strength.UpdateInfo(5, 10, 60);
    strength.UpdateCurStrength(5);
    // Three updates with the same stamina of 5 raise two events. Which of them stays silent is
    // left open.
    EXPECT_EQ(heard.Take().size(), 2u);
    Clock::Advance(45);
    // One second is added to the remainder: 60 - 45 + 1 = 16. After 90 seconds the sum would be
    // -29, and 0 is returned instead.
    EXPECT_EQ(strength.GetLeftTime(), 16);
    Clock::Advance(45);
    EXPECT_EQ(strength.GetLeftTime(), 0);
    // The time has run out, but stamina is still 5 of 10, so the countdown is still needed.
    EXPECT_TRUE(strength.NeedCountDown());
    Clock::Unfreeze();
}

TEST_F(PlayerState, RedDotCountsFollowHeroesMailsAndFreeDraws) {
    Clock::Freeze(1000);
    const auto waits = [](NotifyType type) { return NotifyManager::Instance().GetNotifyNum(type); };
    const auto slot = std::make_shared<EquipSlotInfo>(501, 0, UserInfo::GetFighterDetail(1), false, 1);
    EXPECT_EQ(waits(NotifyType::FighterInfoNotify), 0);
    Own(1, 7, 5, 1, {{1, slot}});
    // The hero counts as soon as the bag has a 501 for its empty slot, and stops counting when the
    // slot is filled.
    UserInfo::UpdateBagInfo(501, 1);
    EXPECT_EQ(waits(NotifyType::FighterInfoNotify), 1);
    slot->PutOn();
    EXPECT_EQ(waits(NotifyType::FighterInfoNotify), 0);

    const NetMailBrief unread{.id = 1}, read{.id = 2, .curState = MailState::Read};
    // Mail 1 comes twice and counts once, and mail 2 has been read, so the count is 1.
    UserInfo::mailManger->UpdateMailListFromNet({unread, read, unread});
    EXPECT_EQ(waits(NotifyType::UnreadMail), 1);
    UserInfo::mailManger->DeleteAllMail();
    EXPECT_EQ(waits(NotifyType::UnreadMail), 0);

    UserInfo::lotteryController->UpdateLotteryInfo(1, 300, 0, 10, 100, 20, 200);
    EXPECT_EQ(waits(NotifyType::FreeLottery), 1);
    // No update arrives in between: the second free draw becomes due through the clock alone, once
    // its 300 seconds have passed.
    Clock::Advance(301);
    EXPECT_EQ(UserInfo::lotteryController->GetNotifyNum(), 2);
    Clock::Unfreeze();
}

TEST_F(PlayerState, LineupFromTheServerIgnoresUnknownAndDuplicateHeroes) {
    ZhenRongInfo& lineup = *UserInfo::pveZhenRong;
    const auto first = Own(1, 7), second = Own(2, 8);
    // Beasts 21 and 31 are there so that taking just any owned beast in place of 11 would fail.
    for (const int typeId : {21, 12, 31}) UserInfo::lordInfo->beastMap.Add(typeId, std::make_shared<BeastInfo>(typeId));
    NetZhenRongInfo net;
    net.shangzhengFigherIdList = {8, 99, 7, 98, 7};  // unknown heroes 98 and 99; 7 is listed twice
    net.inBattleBeastTypeId = 11;                    // beast 11 has become 12 since the lineup was saved
    lineup.UpdateFromNet(net);
    // The server's order is kept: hero 8 stands before hero 7.
    EXPECT_EQ(lineup.shangzhenFighterList, (ZhenRongInfo::FighterList{second, first}));
    EXPECT_EQ(lineup.CurChooseBeastTypeId, 12);
    // Nothing the player owns corresponds to 777, so the earlier choice stays.
    net.inBattleBeastTypeId = 777;
    lineup.UpdateFromNet(net);
    EXPECT_EQ(lineup.CurChooseBeastTypeId, 12);

    // Adding a hero who is already in the lineup, or null, changes nothing.
    lineup.UpFighter(first);
    lineup.UpFighter(nullptr);
    EXPECT_EQ(lineup.TranslateToNetInfo().shangzhengFigherIdList, (std::vector{8, 7}));
    // Two heroes are in, and three more would make five, but the lineup stops at four. The new
    // ones share the config of the first hero, which doesn't make them duplicates.
    for (int i = 0; i < 3; ++i) lineup.UpFighter(std::make_shared<FighterInfo>(first->configInfo));
    EXPECT_EQ(lineup.shangzhenFighterList.size(), 4u);
    lineup.DownFighter(first);
    EXPECT_FALSE(std::ranges::count(lineup.shangzhenFighterList, first));
}

TEST_F(PlayerState, BondsCountHeroesInLineupAndFormation) {
    ConfigManager::JiBanConfig.LoadText(
        R"([{"TypeId": 1, "RequireFighterList": ""}, {"TypeId": 2, "RequireFighterList": "1,2"}])");
    ZhenFaManager& formation = *UserInfo::ZhenFaManager;
    // The hero types come from two places: type 1 from the list passed in, type 2 from the
    // formation's slots. Bond 2 needs both, so it becomes active only while slot 1 is filled. The
    // result lists TypeIds of bonds, not of heroes.
    const auto active = [&] {
        const auto types = formation.GetAllInZhenFighterTypes({UserInfo::GetFighterDetail(1)});
        return formation.GetAllActiveJiBan(types, formation.GetShangZhenJiBan(types));
    };
    EXPECT_TRUE(active().empty());
    formation.UpdateSlotInfo({.Index = 1, .CurFighterId = 8, .CurFighterTypeId = 2});
    EXPECT_EQ(active(), std::vector{2});
    EXPECT_TRUE(formation.IsFighterInZhenFa(8));
    // Empty outweighs the ids, which are still filled in as before.
    formation.UpdateSlotInfo({.Index = 1, .Empty = true, .CurFighterId = 8, .CurFighterTypeId = 2});
    EXPECT_TRUE(active().empty());
    EXPECT_FALSE(formation.IsFighterInZhenFa(8));
}
