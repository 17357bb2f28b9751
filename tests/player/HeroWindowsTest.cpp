/*
 * Plays through the hero windows the way a user would and checks the texts, toasts, client data
 * and requests that result. A test hands Begin a function that edits the player's Role on the
 * local server, and the windows then show the client's copy of it in UserInfo. Taps go by widget
 * name or visible text. Since replies take time, tests wait with WaitFor before they read a result
 * that depends on one. Toasts gather in one list during a test, so an exact comparison depends on
 * all steps since the last clear.
 */
#include <gmock/gmock.h>

#include "app/NotifyManager.h"
#include "app/ui/TagMenu.h"
#include "app/ui/UIDisplayFighterControl.h"
#include "city/City.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/fighters/FighterConfig.h"
#include "config/items/CompoundFomularConfig.h"
#include "game/GameManager.h"
#include "platform/ui/Input.h"
#include "player/DisplayFighter.h"
#include "player/EquipSlotInfo.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"
#include "player/fighters/FighterDetailWindow.h"
#include "player/fighters/FighterEquipDetailWindow.h"
#include "player/fighters/FighterListWindow.h"
#include "player/fighters/FighterSkillInfoWindow.h"
#include "player/fighters/FighterUpStageWindow.h"
#include "player/fighters/HeroRing.h"
#include "player/fighters/SoulStoneProgressBar.h"
#include "player/fighters/StarUpWindow.h"
#include "player/fighters/StoneProduceWin.h"
#include "player/items/SkillItems.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using local_server::Role;

// Adds shortcuts for the hero windows to the City fixture. They read the client's state, so they
// are of use only after Begin.
class HeroWindows : public City {
protected:
    // Two frames run before this returns, so the caller's next tap or check meets a window that
    // has already been updated.
    void OpenHero(const std::shared_ptr<FighterInfo>& hero, bool showSkill = true) {
        MainCityManager::Open<FighterDetailWindow>(hero, showSkill);
        Frames(2);
    }
    FighterDetailWindow& Detail() { return *Manager().Window<FighterDetailWindow>(); }
    // Picks a hero by his place in the client's list, not by type. The index isn't checked, so the
    // role needs at least index + 1 heroes.
    static std::shared_ptr<FighterInfo> Hero(size_t index = 0) { return UserInfo::enableFighterList[index]; }
    static std::string NameOf(int typeId) { return ConfigManager::fighterConfig.GetConfigByID(typeId)->name; }

    // Gives the first hero everything that his next upgrades need.
    static void PrepareUpgrades(Role& role) {
        // The role must already have a hero. One piece per slot type is put in the bag by
        // assignment, so if two slots shared a type, there would be one piece for both.
        local_server::Hero& hero = role.heroes[0];
        hero.level = 20;
        for (const auto& slot : hero.slots) role.bag[slot.typeId] = 1;
        // Item 300 is the universal soul stone. The hero's own stones aren't given here, which is
        // why a star upgrade has to ask before it uses these.
        role.bag[300] = 500;
        // Enough for the first skill upgrade, but below the 10000 gold that a later one costs.
        // SkillUpgradeCostsGoldAndASkillPoint relies on both.
        role.bag[local_server::Gold] = 5000;
    }
};

}  // namespace

TEST_F(HeroWindows, HeroListShowsSummonableHeroesBeforeOwnedHeroes) {
    Begin([](Role& role) {
        local_server::Hero& hero = role.heroes.back();
        hero.level = 9;
        hero.stage = 4;
        // Three worn pieces and one in the bag give each state of the equipment ring: slots 0, 2
        // and 5 are worn, slot 1 is ready, and slots 3 and 4 are empty.
        hero.slots[0].isWorn = hero.slots[2].isWorn = hero.slots[5].isWorn = true;
        role.bag[hero.slots[1].typeId] = 1;
        // A hero's own soul stones have the item number 4000 + type, so these belong to type 111.
        // His 25 and the 5 universal ones just reach the 30 that a summons needs.
        role.bag[4111] = 25;
        role.bag[300] = 5;
    });
    MainCityManager::Open(UIType::FighterList);
    Seconds(0.5f);
    SavePicture("hero list");
    auto* window = Manager().Window<FighterListWindow>();
    // The list has a row for each hero in allFighterMap, whether the player owns him or not.
    EXPECT_EQ(window->fighters->Count(), static_cast<int>(UserInfo::allFighterMap.size()));
    // The reference is used again after the bag has changed, so the row must keep its widget
    // through that update.
    FighterInfoItem& first = *window->fighters->Row(0);
    EXPECT_EQ(first.nameLb->text, "典韦");
    // The label's text contains formatting tags, which have to go before it can be compared.
    EXPECT_EQ(Label::WithoutTags(first.soulStoneProgressBar->numLabel->text), "点击召唤(25+5/30)");
    EXPECT_FALSE(first.notify->IsActive());  // general soul stones don't count for the red dot
    EXPECT_FALSE(window->fighters->Row(1)->info()->enable);
    const FighterInfoItem& own = *window->fighters->Row(2);
    EXPECT_EQ(own.info()->level, 9);
    using enum EquipRing::ArcState;
    EXPECT_THAT(own.equipRing->arcStates, ElementsAre(Worn, Ready, Worn, Empty, Empty, Worn));
    EXPECT_EQ(first.gameObject->name, "FighterInfoItem111");

    // The number is the new total, not an addition. With 30 stones of his own the hero no longer
    // needs universal ones, so the red dot appears.
    UserInfo::UpdateBagInfo(4111, 30);
    Frames(2);
    EXPECT_TRUE(first.notify->IsActive());
    EXPECT_TRUE(Tap("后排"));
    EXPECT_FALSE(Sees("典韦"));
    EXPECT_TRUE(Tap("全部"));
    EXPECT_TRUE(Tap(NameOf(Hero()->configInfo->typeId)));
    Seconds(0.5f);
    EXPECT_TRUE(Detail().IsShown());
}

TEST_F(HeroWindows, FullyEquippedHeroCanBeUpgradedToTheNextStage) {
    Begin(PrepareUpgrades);
    const auto hero = Hero();
    OpenHero(hero);
    Seconds(1);
    SavePicture("hero skills");
    // Taken before the first piece is put on, because the hero object is updated in place and the
    // old value would be lost.
    const int power = hero->curPower();
    // Positions count from 1 in the widget names and in curEquipMap, whereas the slots of the
    // server's hero count from 0.
    for (int position = 1; position <= 6; ++position) {
        EXPECT_TRUE(Tap("FighterEquipSlot" + std::to_string(position)));
        ASSERT_TRUE(WaitFor("装 备"));
        Seconds(0.4f);
        if (position == 1) SavePicture("equipment");
        EXPECT_TRUE(Tap("EquipDetailBtn"));
        // Waits for the hero's data instead of a text, so the next slot isn't tapped before this
        // piece has been put on.
        ASSERT_TRUE(WaitFor([&] { return (*hero->curEquipMap.Find(position))->isFull; }));
        if (position == 1) {
            Seconds(0.3f);
            SavePicture("worn");
        }
    }
    Seconds(1);
    SavePicture("circle closed");
    EXPECT_GT(hero->curPower(), power);
    // The label must have followed the last piece too, not just the hero's data.
    EXPECT_EQ(Detail().battlePowerLb->text, std::to_string(hero->curPower()));
    EXPECT_TRUE(Detail().heroStageCircle->IsComplete());

    EXPECT_TRUE(Tap("UpStageBtn"));
    ASSERT_TRUE(WaitFor("进阶成功"));
    auto& result = *Detail().upStageWindow;
    // A copy of the text is kept, as the labels go on changing while the window is open.
    const std::string hp = result.attrChangeViewList[0]->preValue->text;
    // At first the window shows the old value on both sides. The new value and the new skill
    // appear within the next three seconds, so these two checks must come before that wait.
    EXPECT_EQ(result.attrChangeViewList[0]->curValue->text, hp);
    EXPECT_FALSE(result.newSkill->IsActive());
    Seconds(3);
    SavePicture("stage-up");
    EXPECT_NE(result.attrChangeViewList[0]->curValue->text, hp);
    EXPECT_TRUE(result.newSkill->IsActive());
    // The new stage asks for new equipment, so the circle that was complete before the upgrade is
    // open again.
    EXPECT_FALSE(Detail().heroStageCircle->IsComplete());
    EXPECT_THAT(toasts, IsEmpty());
}

TEST_F(HeroWindows, EquipmentIsWornDespiteALostReply) {
    Begin(PrepareUpgrades);
    const auto slot = *Hero()->curEquipMap.Find(1);
    OpenHero(Hero());
    EXPECT_TRUE(Tap("FighterEquipSlot1"));
    // Applies to the next reply to this action, so it has to be set before the tap that sends the
    // request.
    server.BreakNextReply(ActionType::FighterPutOnEquip);
    EXPECT_TRUE(Tap("EquipDetailBtn"));
    EXPECT_TRUE(WaitFor([&] { return slot->isFull; }));
    EXPECT_TRUE(WaitFor("返 回"));
    // The bag held one piece. Zero shows that the client also learned that the piece was spent,
    // not only that the slot is full.
    EXPECT_EQ(UserInfo::GetItemNum(slot->equipTypeId), 0);
}

TEST_F(HeroWindows, UnavailableHeroUpgradesShowWhyTheyFail) {
    Begin([](Role& role) {
        // One worn piece of six leaves the set incomplete, so the stage upgrade is refused. It
        // also gives slot 1 a state that differs from slots 2 and 3.
        role.heroes[0].slots[0].isWorn = true;
        role.heroes[0].slots[1].typeId = 5911;  // equipment for level 44, which the hero can't wear yet
        role.bag[5911] = 1;
    });
    OpenHero(Hero());
    EXPECT_TRUE(Tap("UpStageBtn"));
    EXPECT_TRUE(Tap("FighterEquipSlot1"));
    EXPECT_TRUE(WaitFor("返 回"));
    // The same button acts according to the slot: for a worn piece it leads back, for a piece
    // above the hero's level it shows a toast, and for a missing piece it lists where to get it.
    EXPECT_TRUE(Tap("EquipDetailBtn"));
    EXPECT_TRUE(Tap("FighterEquipSlot2"));
    EXPECT_TRUE(WaitFor("需要武将等级:44"));
    Seconds(0.4f);
    SavePicture("equipment for later");
    EXPECT_TRUE(Tap("EquipDetailBtn"));
    // Exactly two toasts also prove that the worn piece in slot 1 caused none.
    EXPECT_THAT(toasts, ElementsAre("全套装备未穿齐,无法进阶", "武将等级不足,无法装备"));
    // The client itself turns the piece down, without asking the server.
    EXPECT_EQ(CountRequests(ActionType::FighterPutOnEquip), 0);
    // The piece disappears while its window is open. The window must notice this and offer the
    // forging formula instead.
    UserInfo::UpdateBagInfo(5911, 0);
    Frames();
    EXPECT_TRUE(Sees("合成公式"));
    EXPECT_TRUE(Tap("close"));
    EXPECT_TRUE(Tap("FighterEquipSlot3"));
    EXPECT_TRUE(WaitFor("装备后会与该武将绑定"));
    EXPECT_TRUE(Tap("EquipDetailBtn"));
    EXPECT_TRUE(WaitFor("第1章"));
    Seconds(0.5f);
    SavePicture("equipment sources");
    EXPECT_TRUE(Tap("close"));
    EXPECT_TRUE(Tap("UpStarBtn"));
    Seconds(0.5f);
    SavePicture("stone sources");
    // Without enough soul stones of either kind, the star button leads to the places where stones
    // are found.
    EXPECT_TRUE(Detail().stoneProduceWin->IsShown());
}

// The equipment window moves aside for the forging formula. Its close button must stay in reach when the equipment is
// forged but can't be worn yet.
TEST_F(HeroWindows, EquipmentWindowCanBeClosedAfterForgingAnItemAboveTheHerosLevel) {
    Begin([](Role& role) {
        role.heroes[0].slots[1].typeId = 5911;  // equipment for level 44, which the hero can't wear yet
        for (const CompoundMatInfo& part : ConfigManager::compoundFomularData.GetConfigByID(5911)->matInfoList) {
            // Puts in just what one forging uses. The formula is read from the configuration, so
            // the test doesn't depend on its parts.
            role.bag[part.matID] = part.matCount;
        }
    });
    OpenHero(Hero());
    EXPECT_TRUE(Tap("FighterEquipSlot2"));
    EXPECT_TRUE(Tap("合成公式"));
    Seconds(0.5f);
    EXPECT_TRUE(Tap("合   成"));
    // Forging is done once the client's bag has the piece. Checking earlier would still find the
    // window in its state before the forging.
    ASSERT_TRUE(WaitFor([] { return UserInfo::GetItemNum(5911) == 1; }));
    Seconds(0.5f);
    SavePicture("made for later");
    EXPECT_TRUE(Sees("需要武将等级:44"));
    EXPECT_TRUE(Tap("close"));
    EXPECT_FALSE(Manager().Window<FighterEquipDetailWindow>()->IsShown());
}

TEST_F(HeroWindows, StarUpgradeAsksBeforeUsingUniversalSoulStones) {
    Begin(PrepareUpgrades);
    const auto hero = Hero();
    OpenHero(hero);
    const int star = hero->star;
    EXPECT_TRUE(Tap("UpStarBtn"));
    EXPECT_TRUE(WaitFor("魂石不足,是否确定使用"));
    // No request may go out until the player has agreed to spend universal stones.
    EXPECT_EQ(CountRequests(ActionType::FighterUpStar), 0);
    EXPECT_TRUE(Tap("确定"));
    ASSERT_TRUE(WaitFor("升星成功"));
    EXPECT_EQ(hero->star, star + 1);
    Seconds(3);
    SavePicture("star-up");
    const auto* growth = Detail().starUpWindow->attrChangeViewList[0];
    // The values are compared as numbers, since as texts "9.5" would come after "10.5".
    EXPECT_LT(std::stof(growth->preValue->text), std::stof(growth->curValue->text));
}

TEST_F(HeroWindows, LateStarUpgradeReplyShowsTheUpgradedHero) {
    // With 999 stones of the hero's own there is no question about universal ones, so the tap
    // sends the request at once.
    Begin([](Role& role) { role.bag[4000 + role.heroes[0].typeId] = 999; });
    const auto hero = Hero(), other = Hero(1);
    OpenHero(hero);
    server.DelayNextReply(ActionType::FighterUpStar, 0.3);
    EXPECT_TRUE(Tap("UpStarBtn"));
    // The other hero is opened within the 0.3 seconds before the reply. The result must still name
    // the hero for whom the request was sent.
    OpenHero(other);
    ASSERT_TRUE(WaitFor("升星成功"));
    EXPECT_EQ(Detail().starUpWindow->curIcon->name, hero->configInfo->iconName);
    EXPECT_EQ(other->star, other->configInfo->initStar);
}

TEST_F(HeroWindows, SkillUpgradeCostsGoldAndASkillPoint) {
    Begin(PrepareUpgrades);
    const auto hero = Hero();
    OpenHero(hero);
    // The skill points aren't there at once after the login, and the checks below need the full
    // 10.
    ASSERT_TRUE(WaitFor([] { return UserInfo::skillPoint() == 10; }));
    Frames(2);
    EXPECT_FALSE(Sees("购 买"));
    EXPECT_TRUE(Sees("武将进阶至绿色后开启"));
    EXPECT_TRUE(Tap("UpSkillBtn1"));
    ASSERT_TRUE(WaitFor([&] { return hero->GetSkillLv(SkillSlotType::SpecialSkill) == 2; }));
    Frames(2);
    EXPECT_TRUE(Sees("等级 2"));
    EXPECT_TRUE(Sees("9(0"));
    Seconds(0.2f);
    SavePicture("skill raised");

    // The upgrade costs 10000 gold, which the player doesn't have. He is only told so if his hero's level allows it.
    hero->skillMap.Find(SkillSlotType::SpecialSkill)->get()->level = 20;
    // Skill and hero are both at 20, so the level limit applies before the gold is looked at. At
    // 21 the skill has room for one more level, and the missing gold is reported.
    hero->level = 20;
    Input::Tap(Detail().skillInfoWindow->items[0]->goldLb->gameObject->Position());  // the price is part of the button
    EXPECT_TRUE(WaitFor("技能等级不能超过武将等级"));
    EXPECT_FALSE(Sees("金币"));
    hero->level = 21;
    EXPECT_TRUE(Tap("UpSkillBtn1"));
    EXPECT_TRUE(WaitFor("金币"));
    EXPECT_TRUE(Tap("确定"));
    UserInfo::SetGoldNum(1000000);
    // With no points left the button for buying them appears. The gold was raised first, so a lack
    // of gold can't get in the way of the purchase.
    UserInfo::UpdateSkillPoint(0, 100, UserInfo::recordUpdateSkillTime);
    Frames(2);
    EXPECT_TRUE(Sees("购 买"));

    // Points aren't for sale while no hero has a use for them.
    for (const auto& each : UserInfo::enableFighterList) each->level = 1;
    // Earlier refusals are still in the list and would spoil the exact comparison below.
    toasts.clear();
    EXPECT_TRUE(Tap("购 买"));
    EXPECT_THAT(toasts, ElementsAre("技能等级不能超过武将等级！"));
    EXPECT_FALSE(Sees("确定"));
    // One hero whose skill is below his level, here 20 against 21, is enough to make points useful
    // again.
    hero->level = 21;
    EXPECT_TRUE(Tap("购 买"));
    EXPECT_TRUE(Sees("确定"));
}

TEST_F(HeroWindows, SkillPointsCanBeBoughtAfterTheLastOne) {
    Begin([](Role& role) {
        PrepareUpgrades(role);
        // Must follow PrepareUpgrades, which sets the gold to 5000.
        role.bag[local_server::Gold] = 1000000;
    });
    const auto hero = Hero();
    OpenHero(hero);
    ASSERT_TRUE(WaitFor([] { return UserInfo::skillPoint() == 10; }));
    // Each request waits for the point to be taken before the next one is sent. Ten upgrades lift
    // the skill from level 1 to 11, which stays below the hero's level of 20.
    for (int points = 10; points > 0; --points) {
        hero->SendUpSkillReq(SkillSlotType::SpecialSkill, nullptr);
        ASSERT_TRUE(WaitFor([&] { return UserInfo::skillPoint() == points - 1; }));
    }
    // The second tap happens only if the first one found its button.
    EXPECT_TRUE(Tap("购 买") && Tap("确定"));
    EXPECT_TRUE(WaitFor([] { return UserInfo::skillPoint() == 20; }));
    EXPECT_EQ(UserInfo::buyNextSkillPointCost, 40);
    ExpectTheServersBag();
}

// A phone may have no network when the next point is due.
TEST_F(HeroWindows, SkillPointsAreRequestedUntilAReplyArrives) {
    Begin(PrepareUpgrades);
    OpenHero(Hero());
    ASSERT_TRUE(WaitFor([] { return UserInfo::skillPoint() == 10; }));
    server.FailNextRequest(ActionType::SkillPointTimeAdd, 1, "");
    // Sets the client's points to zero with no time left to wait, so it asks the server at once
    // and the first request fails. The 10 at the end can therefore only come from a later reply.
    UserInfo::UpdateSkillPoint(0, 0, UserInfo::recordUpdateSkillTime);
    Seconds(12);
    EXPECT_EQ(UserInfo::skillPoint(), 10);
}

TEST_F(HeroWindows, HeroAtMaximumStarAndStageRefusesFurtherUpgrades) {
    Begin([](Role& role) {
        local_server::Hero& hero = role.heroes[0];
        hero.level = 99;
        hero.star = 5;
        hero.stage = 12;
        hero.exp = 1234567;
        for (auto& slot : hero.slots) slot.isWorn = true;
        hero.slots.back().isWorn = false;  // isn't mentioned, since the piece wouldn't help
        // One level below the hero, so the skills still have an upgrade left to show.
        for (auto& skill : hero.skills) skill.level = 98;
        role.level = 99;
        // Plenty of stones and gold, so that a refusal can't be due to their lack.
        role.bag[300] = 9999;
        role.bag[local_server::Gold] = 2000000000;
    });
    OpenHero(Hero());
    Seconds(1);
    SavePicture("hero at the end");
    EXPECT_TRUE(Sees("已满星"));
    // This is the largest 32-bit integer, which must not show up as a price or a limit when there
    // is no next star or stage.
    EXPECT_FALSE(Sees("2147483647"));
    EXPECT_TRUE(Tap("UpStageBtn"));
    EXPECT_TRUE(Tap("UpStarBtn"));
    EXPECT_THAT(toasts, ElementsAre("主公,这个武将已经是最高阶了!", "主公,这个武将已经是最高星级了!"));
    EXPECT_TRUE(Tap("详情"));
    Seconds(0.5f);
    SavePicture("hero details");
}

TEST_F(HeroWindows, HeroWindowPagesThroughOwnedHeroes) {
    Begin();
    // With a single hero, both buttons would lead back to him and the test would prove nothing.
    ASSERT_GT(UserInfo::enableFighterList.size(), 1u);
    OpenHero(Hero());
    // Paging wraps around: back from the first hero comes the last, and forward from the last
    // comes the first.
    EXPECT_TRUE(Tap("preFighterBtn"));
    EXPECT_EQ(Detail().curFighter(), UserInfo::enableFighterList.back());
    EXPECT_TRUE(Tap("nextFighterBtn"));
    EXPECT_EQ(Detail().curFighter(), UserInfo::enableFighterList.front());
    // Looked up after the paging, so that it is the model of the hero now shown.
    auto* model = Detail().displayFighterPosition->FindInSubtree<DisplayFighter>();
    Detail().displayFighterControl->gameObject->Get<ClickListener>()->Click();
    Frames(2);
    EXPECT_EQ(model->anima->Current(), "attack");
}

TEST_F(HeroWindows, ReturningFromABattleReopensTheEquipmentWindow) {
    Begin();
    GameManager& manager = *GameManager::m_instance;
    const auto slot = *Hero()->curEquipMap.Find(3);
    // Any battle will do, so the first one in the configuration is taken.
    const BattleConfig* battle = &ConfigManager::battleConfig.ConfigMap().begin()->second;
    // These references are used again after Enter, so the windows must outlive the return to the
    // city.
    auto& heroes = *Manager().Window<FighterListWindow>();
    const auto& heroesView = *heroes.fighters->gameObject->FindInAncestors<ScrollView>();
    MainCityManager::Open(UIType::FighterList);
    heroes.fighters->ScrollTo(12);
    const float scrollPosition = heroesView.Position();
    EXPECT_GT(scrollPosition, 0);
    MainCityManager::Open<FighterDetailWindow>(Hero(), true);
    MainCityManager::Open<FighterEquipDetailWindow>(slot);
    Manager().Window<FighterEquipDetailWindow>()->JumpToBattle();
    // No battle is fought. The test sets what the manager would hold after one, and Enter then
    // acts on it.
    manager.curBattleConfig = battle;
    manager.leaveFromPVEBattle = true;
    Enter();
    EXPECT_THAT(OpenWindows(), ElementsAre(UIType::FighterList, UIType::FighterDetail, UIType::FighterEquipDetail));
    // The mark must be used up by the return, or the next visit to the city would open the windows
    // again.
    EXPECT_FALSE(manager.JumpFromEquipDetail);
    EXPECT_FLOAT_EQ(heroesView.Position(), scrollPosition);
    heroes.tagMenu->ClickOnIndex(3);
    heroes.Hide();
    heroes.Reopen();
    EXPECT_EQ(heroes.tagMenu->CurIndex(), 3);

    // The hero's window can lead to a battle and opens again afterwards. If it is closed before the player enters a
    // battle, it doesn't open again.
    Detail().StoneJump();
    Detail().Hide();
    EXPECT_FALSE(manager.JumpFromFighterDetail);
}

TEST_F(HeroWindows, HeroRedDotCountsSoulStonesAndWearableEquipment) {
    Begin();
    const auto count = [&] {
        // The count follows a change of the bag only after an update, so two frames pass before it
        // is read.
        Frames(2);
        return NotifyManager::Instance().GetNotifyNum(NotifyType::FighterInfoNotify);
    };
    const int before = count();
    UserInfo::UpdateBagInfo(4111, 30);
    EXPECT_EQ(count(), before + 1);
    UserInfo::UpdateBagInfo(4111, 0);
    const auto slot = *Hero()->curEquipMap.Find(1);
    UserInfo::UpdateBagInfo(slot->equipTypeId, 1);
    const int withPiece = count();
    // Whether the piece adds to the count depends on the hero's state at the start, so only a drop
    // is ruled out.
    EXPECT_GE(withPiece, before);
    UserInfo::UpdateBagInfo(slot->equipTypeId, 0);
    EXPECT_EQ(count(), before);
}

TEST_F(HeroWindows, HeroRedDotCountsEquipmentUnlockedByANewStage) {
    Begin([](Role& role) {
        // A single hero remains, so no other hero can add to the count when the bag is full of
        // equipment.
        role.heroes.resize(1);
        role.heroes[0].level = 20;
        for (auto& slot : role.heroes[0].slots) slot.isWorn = true;
        for (int piece = 5211; piece < 5270; ++piece) role.bag[piece] = 1;  // equipment for the next stage
    });
    OpenHero(Hero());
    const int before = RedDotCount("fighterBtn");
    EXPECT_TRUE(Tap("UpStageBtn"));
    ASSERT_TRUE(WaitFor("进阶成功"));
    Frames(2);
    // After the upgrade all six slots are empty and a piece for each is in the bag, which adds one
    // per slot.
    EXPECT_EQ(RedDotCount("fighterBtn"), before + 6);
}
