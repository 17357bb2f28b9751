/*
 * Sends upgrade requests to the test server and compares the player's state before and after each
 * reply. StartLoggedIn edits the role before login, giving it just the levels and items that the
 * test needs. The callback of a request sets the shared flag ended, and Await runs the game until
 * it is set and then clears it. Requests therefore go out one at a time, each followed by its own
 * Await. The steps of a test build on each other: a hero's stage can rise only after all its
 * equipment is on.
 */
#include "Game.h"
#include "config/ConfigManager.h"
#include "config/items/FighterEquipConfig.h"
#include "config/lords/BeastConfig.h"
#include "player/BeastInfo.h"
#include "player/EquipSlotInfo.h"
#include "player/FighterInfo.h"
#include "player/LordInfo.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenFaManager.h"

// Tests the requests that upgrade heroes, beasts and the formation, and how their replies change the player's state.
class UpgradeTest : public Game {
protected:
    // Waits for the reply to the last request.
    void Await() {
        // If no reply comes, the last message on the screen is added to the failure, as it often
        // tells why the server refused.
        ASSERT_TRUE(WaitFor([&] { return ended; })) << (toasts.empty() ? "" : toasts.back());
        // Without this the next Await would return before its reply has come.
        ended = false;
    }
    // A handler for requests whose result doesn't matter. A test that needs the result passes its
    // own callback, which must set ended as well.
    Handler<> End() {
        return {&target, [this] { ended = true; }};
    }
    Tracked target;
    bool ended = false;
};

TEST_F(UpgradeTest, HeroUpgradesChangeEquipmentStageStarAndSkills) {
    StartLoggedIn([](local_server::Role& role) {
        role.heroes[0].level = 20;
        // One piece for each of the six slots, so every slot has something to put on and the hero
        // shows 6 notifications.
        for (int i = 0; i < 6; ++i) role.bag[role.heroes[0].slots[i].typeId] = 1;
        role.bag[300] = 100;
    });
    const auto hero = UserInfo::enableFighterList[0];
    EXPECT_EQ(hero->GetNotifyNum(), 6);
    const int power = hero->curPower();
    // Positions count from 1 here, while the server's slots above count from 0.
    for (int position = 1; position <= FighterInfo::MaxEquipNum; ++position) {
        (*hero->curEquipMap.Find(position))->SendPutOnReq(End());
        Await();
    }
    EXPECT_TRUE(hero->EquipFull());
    EXPECT_GT(hero->curPower(), power);
    // The only piece in the bag has moved to the hero.
    EXPECT_EQ(UserInfo::GetItemNum((*hero->curEquipMap.Find(1))->equipTypeId), 0);

    FighterStageUp stageUp;
    hero->SendUpStageReq({&target, [&](const FighterStageUp& result) {
                              stageUp = result;
                              ended = true;
                          }});
    Await();
    EXPECT_EQ(hero->stage, FighterStage::Green);
    // Rising a stage uses up the equipment, so the slots are open again.
    EXPECT_FALSE(hero->EquipFull());
    EXPECT_GT(stageUp.curInfo.attrMap.Get(FighterAttrEnum::Hp), stageUp.preInfo.attrMap.Get(FighterAttrEnum::Hp));
    ASSERT_TRUE(stageUp.newSkill);
    EXPECT_EQ(hero->GetSkillLv(SkillSlotType::NormalSkill_1), 1);

    const int star = hero->star;
    hero->SendUpStarReq(true, End());
    Await();
    EXPECT_EQ(hero->star, star + 1);
    // The general stones from the bag have paid for the star.
    EXPECT_LT(UserInfo::GetGeneralStoneNum(), 100);

    UserInfo::SendSkillPointReq(End());
    Await();
    EXPECT_EQ(UserInfo::skillPoint(), 10);
    hero->SendUpSkillReq(SkillSlotType::SpecialSkill, End());
    Await();
    EXPECT_EQ(hero->GetSkillLv(SkillSlotType::SpecialSkill), 2);
    EXPECT_EQ(UserInfo::goldNum(), 19500);
    EXPECT_EQ(UserInfo::skillPoint(), 9);
    // The spent point starts a wait of 300 seconds for the next one. The tolerance covers the time
    // that the test itself takes.
    EXPECT_NEAR(UserInfo::GetSkillPointLeftCD(), 300, 2);
}

TEST_F(UpgradeTest, BeastUpgradesUseGoldAndFoodAndRaiseLevelAndStage) {
    StartLoggedIn([](local_server::Role& role) {
        role.level = 4;
        role.bag[301] = 9;
        role.beasts[0].lucky = 90;
    });
    const auto beast = UserInfo::lordInfo->beastMap.begin()->second;
    // Kept as a copy, because evolving changes the type of the same beast object.
    const int typeId = beast->typeId;
    ASSERT_TRUE(beast->CanUpLv());
    beast->SendUpLvReq(true, End());
    Await();
    // One request raises the beast as far as the lord's level allows, which is 4.
    EXPECT_EQ(beast->curLv, 4);
    EXPECT_EQ(UserInfo::goldNum(), 20000 - 600);

    beast->SendBuyItemReq(1, End());
    Await();
    EXPECT_EQ(UserInfo::GetItemNum(301), 10);
    int preTypeId = 0;
    // An attempt may leave the beast at its stage, so the request is repeated until the type
    // changes.
    while (beast->typeId == typeId) {
        beast->SendUpStageReq({&target, [&](int pre) {
                                   preTypeId = pre;
                                   ended = true;
                               }});
        Await();
    }
    EXPECT_EQ(preTypeId, typeId);
    EXPECT_EQ(beast->config->stage, 2);
    EXPECT_TRUE(UserInfo::lordInfo->beastMap.Contains(beast->typeId));
    // The 9 that the role had and the one just bought are all gone.
    EXPECT_EQ(UserInfo::GetItemNum(301), 0);
}

TEST_F(UpgradeTest, LordLevelUpIsAnnouncedInAWindow) {
    StartLoggedIn([](local_server::Role& role) { role.level = 9; });
    UserInfo::lordInfo->UpdateLevel(10);
    ASSERT_TRUE(WaitFor("主公升级"));
    EXPECT_TRUE(Sees("10"));
    EXPECT_TRUE(Sees("白虎"));
    // The window needs a moment before it accepts a tap that closes it.
    Seconds(1);
    SavePicture("lord_level_up");
    EXPECT_TRUE(Tap("close"));
    EXPECT_FALSE(Sees("主公升级"));
}

TEST_F(UpgradeTest, FormationRequestsUpdateHeroesBonusesAndLevel) {
    StartLoggedIn([](local_server::Role& role) { role.bag[320] = 7; });
    ZhenFaManager& formation = *UserInfo::ZhenFaManager;
    const int hero = UserInfo::enableFighterList[0]->id;
    formation.UpdateAllInfo(End());
    Await();
    EXPECT_EQ(formation.CurZhenFa.size(), 2u);
    // Shared by the slot requests; the tests read the new state from the formation instead of the
    // reply.
    const Handler<const ZhenFaSlotInfo&> slotEnd{&target, [this](const ZhenFaSlotInfo&) { ended = true; }};
    formation.ChangeSlotFighter(slotEnd, 1, false, hero);
    Await();
    EXPECT_TRUE(formation.IsFighterInZhenFa(hero));
    formation.RefreshSlot(slotEnd, 1);
    Await();
    // Refreshing a slot costs 2 of item 320, 7 - 2 = 5, and must keep the hero who stands in it.
    EXPECT_EQ(UserInfo::GetItemNum(320), 5);
    EXPECT_TRUE(formation.IsFighterInZhenFa(hero));
    // Adds experience in the smallest steps until the level changes; the new level opens a third
    // slot.
    while (formation.CurLv == 1) {
        formation.UpZhenFaExp({&target, [this](bool) { ended = true; }}, 1);
        Await();
    }
    EXPECT_EQ(formation.CurZhenFa.size(), 3u);
    // This time the request empties the slot, so no hero is named.
    formation.ChangeSlotFighter(slotEnd, 1, true, 0);
    Await();
    EXPECT_FALSE(formation.IsFighterInZhenFa(hero));
}

TEST_F(UpgradeTest, StaminaCanBeBoughtWithDiamonds) {
    StartLoggedIn();
    StrengthInfo& strength = *UserInfo::strength;
    EXPECT_EQ(strength.leftBuyCnt, 2);
    strength.SendBuyReq();
    // This request takes no callback, so the test waits for the new value itself.
    ASSERT_TRUE(WaitFor([&] { return strength.curStrength() == 240; }));
    EXPECT_EQ(strength.leftBuyCnt, 1);
    EXPECT_EQ(UserInfo::diamondNum(), 450);
    UserInfo::UpdatePVEZhenRong(End());
    Await();
}
