/*
 * Tests the lord's health, power, level events and beasts against the small tables that
 * PlayerFixture loads. Fill replaces the lord's data with a given level and three beasts, and the
 * tests then change that record directly, without a server. Some changes raise events at once,
 * while the level-up event waits in a queue until EventManager::Update runs.
 */
#include <gtest/gtest.h>

#include "config/lords/LordEquipConfig.h"
#include "player/BeastInfo.h"
#include "player/LordInfo.h"
#include "player/PlayerFixture.h"
#include "skills/SkillInfo.h"

using enum CustomEventType;

class LordRecord : public PlayerFixture {
protected:
    static void Fill(int level) {
        LordInfo::BeastMap beasts;
        for (const int typeId : {11, 21, 31}) beasts.Add(typeId, std::make_shared<BeastInfo>(typeId));
        Lord().UpdateInfo(1, level, 0, std::move(beasts));
    }
    static LordInfo& Lord() { return *UserInfo::lordInfo; }
    static BeastInfo& Beast(int typeId) { return **Lord().beastMap.Find(typeId); }
};

TEST_F(LordRecord, LordHealthGrowsWithHisLevelAndSurvivesAReload) {
    for (int i = 0; i < 2; ++i) {
        Fill(3);
        // Health is 220 at level 1 and grows by 2.5 a level: 220 + 2 * 2.5 = 225. Loading the same
        // level again must not add the growth twice.
        EXPECT_EQ(Lord().GetCurAttr(FighterAttrEnum::Hp), 225);
    }
    Fill(1);
    Lord().UpdateLevel(2);
    Lord().UpdateLevel(3);
    EXPECT_EQ(Lord().GetCurAttr(FighterAttrEnum::Hp), 225);
    EXPECT_EQ(Lord().maxExp, std::numeric_limits<int>::max());  // level 2 is the last one in the table
}

TEST_F(LordRecord, LordPowerIsComputedFromAttributesAndLevel) {
    Fill(1);
    EXPECT_EQ(Lord().curPower(), 68);  // health 10, attack 10, armour 18.5, level 30: 68.5 is rounded to even
}

TEST_F(LordRecord, PowerFollowsLevelAndEquipment) {
    Fill(3);
    const int atLevelThree = Lord().curPower();
    Fill(1);
    Lord().UpdateLevel(2);
    Lord().UpdateLevel(3);
    EXPECT_EQ(Lord().curPower(), atLevelThree);

    LordEquipConfig sword;
    sword.growAttrValueMap = {{FighterAttrEnum::Power_physical, 7}};
    const auto equip = std::make_shared<LordEquipInfo>();
    equip->config = &sword;
    Lord().curEquipMap.Add(1, equip);
    equip->UpdateLv(2);
    // The sword gives 7 for each of its own levels, so level 2 adds 2 * 7 = 14 to the power.
    EXPECT_EQ(Lord().curPower(), atLevelThree + 14);
    // The sword's config lives on this test's stack, so the equipment must leave the lord before
    // the test returns; the fixture logs the user out only after that.
    Lord().curEquipMap.Clear();
}

TEST_F(LordRecord, GainingSeveralLevelsUnlocksTheBeastsOfEachLevel) {
    Fill(9);
    Heard heard({Change_LordInfo, Lord_Level_Up});
    // Passes level 10, which unlocks beast 21, and level 11, which unlocks beast 31.
    Lord().UpdateLevel(11);
    EXPECT_TRUE(Beast(31).Active());
    EXPECT_TRUE(Beast(21).Active());
    EXPECT_EQ(heard.Take(), std::vector(3, Change_LordInfo));  // one event for each of the two beasts, one for the lord
    EventManager::Update(0);
    EXPECT_EQ(heard.Take(), std::vector{Lord_Level_Up});
    Lord().UpdateLevel(9);
    EventManager::Update(0);
    // Losing levels reports a change but announces no level-up.
    EXPECT_EQ(heard.Take(), std::vector{Change_LordInfo});
    Lord().UpdateLevel(9);
    Lord().ChangeExp(0);
    EXPECT_TRUE(heard.Take().empty());
    Lord().UpdateLevel(std::numeric_limits<int>::max());  // an invalid level from the server must not cause an overflow
    EXPECT_EQ(Lord().maxExp, std::numeric_limits<int>::max());
}

TEST_F(LordRecord, BeastUpgradesNeedGoldFoodAndAHigherLordLevel) {
    Fill(8);
    BeastInfo& beast = Beast(11);
    UserInfo::SetGoldNum(500);
    EXPECT_EQ(Lord().GetNotifyNum(), 0);  // the beast is still locked
    beast.UpdateInfo(5, 3);
    EXPECT_EQ(beast.power, 175);
    EXPECT_EQ(beast.activeSkillList[0]->level, 5);
    EXPECT_TRUE(beast.activeSkillList[1]->IsLock());
    EXPECT_TRUE(beast.CanUpLv());
    // Raising the beast from level 5 costs 500, so 499 is just too little.
    UserInfo::SetGoldNum(499);
    EXPECT_FALSE(beast.CanUpLv());
    UserInfo::SetGoldNum(std::numeric_limits<int>::max());
    beast.UpdateLv(8);
    // Gold is plentiful now, but the beast has reached the lord's level, 8, and can't pass it.
    EXPECT_FALSE(beast.CanUpLv());

    EXPECT_FALSE(beast.CanUpStage());
    // The recipe of beast 11 asks for 2 of item 603, the only part that was still missing.
    UserInfo::UpdateBagInfo(603, 2);
    EXPECT_TRUE(beast.CanUpStage());
    EXPECT_EQ(Lord().GetNotifyNum(), 1);
    // The map is keyed by beast type, so evolving has to change the key as well as the beast,
    // which stays the same object.
    Lord().BeastUpStage(11, 12);
    beast.UpdateStage(12);
    EXPECT_EQ(&Beast(12), &beast);
    EXPECT_FALSE(Lord().beastMap.Contains(11));
    EXPECT_EQ(Lord().beastMap.begin()->first, 12);  // the evolved beast keeps its position in the list
    EXPECT_EQ(beast.power, 336);
    // Beast 12 names no next stage in the table.
    EXPECT_FALSE(beast.CanUpStage());
}
