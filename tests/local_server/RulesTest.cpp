/*
 * Calls shared game rules and some reply handlers directly, without HTTP, on a World and a Role
 * that belong to the fixture. The rules take their numbers from JSON tables, which the fixture and
 * the tests write into a scratch folder before the call that needs them. A refusal arrives as a
 * thrown Refusal and is compared by its text. Successful calls are checked by their result and by
 * what they changed in the role.
 */
#include "Lords.h"
#include "Records.h"
#include "net/ActionType.h"
#include "platform/ScratchFolder.h"
#include "replies/Heroes.h"
#include "replies/Lord.h"
#include "replies/Stamina.h"

using namespace local_server;

namespace {

// Rules that several replies share, tested without a server.
class LocalServerRules : public ScratchFolder {
protected:
    // Members are initialised before this body runs, so the World exists before its tables do.
    // Tests can therefore add or replace tables too, provided they do so before calling the rule
    // that needs them.
    LocalServerRules() {
        // Pairs of lord level and beast: beast 11 is active from level 1, beast 21 from level 3.
        Write("lordConfig", R"([{"typeId": 1, "initBeastActiveList": "1,11;3,21"}])");
        // Level 3 has no row of its own. It is reached after 10 + 20 = 30 points and is the
        // highest level.
        Write("lordExpConfig", R"([{"level": 1, "exp_toNextLv": 10}, {"level": 2, "exp_toNextLv": 20}])");
        Write("beastConfig", R"([{"typeId": 11, "type": 1, "stage": 1}, {"typeId": 12, "type": 1, "stage": 2},
                                 {"typeId": 21, "type": 2, "stage": 1}])");
        Write("newFighterConfig", R"([{"typeId": 121, "soulStoneID": 4121}, {"typeId": 201, "soulStoneID": -1}])");
    }

    void Write(const std::string& table, const std::string& rows) { Put("Configs/" + table + ".json", rows); }

    // Returns an empty text if nothing was refused, so a comparison with an expected refusal then
    // fails. Other exceptions pass through.
    template <class Call>
    std::string Refused(Call call) {
        try {
            call();
        } catch (const Refusal& refusal) {
            return refusal.text;
        }
        return "";
    }

    struct Case {
        ActionType action;
        Parameters parameters;
        std::string refusal;
    };
    // Expects every request to be refused with its text, and the role's bag to stay the same.
    void ExpectRefusals(const std::vector<Case>& cases) {
        // The cases share one role, so a case that changed the bag would also distort the ones
        // after it.
        const auto before = role.bag;
        for (const Case& one : cases) {
            parameters = one.parameters;
            Body body;
            const int actionId = static_cast<int>(one.action);
            EXPECT_EQ(Refused([&] { Reply::Find(actionId)->handler(request, body); }), one.refusal) << actionId;
            EXPECT_EQ(role.bag, before) << one.refusal;
        }
    }

    World world{folder};
    Role role;
    Parameters parameters;
    std::string address;
    // Declared last because members are initialised in the order of their declaration, and this
    // one uses the four above.
    Request request{.world = world, .parameters = parameters, .address = address, .role = &role};
};

TEST_F(LocalServerRules, LordLevelUpUnlocksNewBeasts) {
    AddMissingBeasts(world, role);
    ASSERT_EQ(role.beasts.size(), 2u);
    EXPECT_EQ(role.beasts[0].level, 1);
    EXPECT_EQ(role.beasts[1].level, 0);
    // Beast 12 is stage 2 of the same type as beast 11. The level-up must recognise the type and
    // not add beast 11 again.
    role.beasts[0] = {.typeId = 12, .level = 5};

    // Of the 35 points, 10 lead to level 2 and 20 to level 3. The other 5 are dropped, and the
    // result counts only the points used.
    EXPECT_EQ(GainLordExp(world, role, 35), 30);
    EXPECT_EQ(role.level, 3);  // the highest level in the test's table
    EXPECT_EQ(role.exp, 0);
    EXPECT_EQ(GainLordExp(world, role, 35), 0);
    ASSERT_EQ(role.beasts.size(), 2u);
    EXPECT_EQ(role.beasts[0].typeId, 12);
    EXPECT_EQ(role.beasts[1].level, 1);
}

TEST_F(LocalServerRules, HeroAtTheLordsLevelGainsNoMoreThanTheRestOfHisLevel) {
    Write("fighterExpConfig", R"([{"level": 1, "exp_toNextLv": 10}, {"level": 2, "exp_toNextLv": 20}])");
    role.level = 2;
    Hero hero;
    EXPECT_EQ(GainHeroExp(world, role, hero, 12), 12);
    // The first 12 points left the hero at level 2 with 2 points. He must stay one point below
    // level 3, so he can take 20 - 1 - 2 = 17.
    EXPECT_EQ(GainHeroExp(world, role, hero, 100), 17);
    EXPECT_EQ(GainHeroExp(world, role, hero, 100), 0);
    EXPECT_EQ(hero.level, 2);
    EXPECT_EQ(hero.exp, 19);
    role.level = 3;
    // Now that the lord has level 3, the one missing point lifts the hero too, and the other 99
    // are dropped.
    EXPECT_EQ(GainHeroExp(world, role, hero, 100), 1);
    EXPECT_EQ(hero.level, 3);  // the highest level
    EXPECT_EQ(GainHeroExp(world, role, hero, 100), 0);
}

TEST_F(LocalServerRules, NpcLordLevelIsClampedToTheLevelTable) {
    EXPECT_EQ(CreateNpcLord(world, 7, 1).level, 1);
    // The last row of the table is the limit here, although a player's lord can go one level
    // beyond it.
    EXPECT_EQ(CreateNpcLord(world, 7, 8).level, 2);
}

TEST_F(LocalServerRules, LineupWithMissingOrDuplicateHeroesIsRefused) {
    int id = AddHero(world, role, 121).id;
    EXPECT_EQ(Refused([&] { AddHero(world, role, 121); }), "已经拥有这个武将");
    EXPECT_EQ(Refused([&] { AddHero(world, role, 201); }), "没有这个武将");

    // Sends the hero added above as the first of the lineup. With a count of 1, the second id
    // isn't used.
    auto read = [&](const std::string& count, int second, const std::string& beast) {
        parameters.fields = {
            {"fCnt", count}, {"fId0", std::to_string(id)}, {"fId1", std::to_string(second)}, {"bId", beast}};
        return ReadLineup(request);
    };
    EXPECT_EQ(read("1", 0, "0").heroes, std::vector<int>{id});
    EXPECT_EQ(Refused([&] { read("2", id, "0"); }), "阵容中有重复的武将");
    EXPECT_EQ(Refused([&] { read("2", id + 1, "0"); }), "没有这个武将");
    // The count is refused before the heroes are looked up, since the second id would be refused
    // as well.
    EXPECT_EQ(Refused([&] { read("5", 0, "0"); }), "阵容人数错误");
    // Beast 11 is in the table, but this role was never given any beasts.
    EXPECT_EQ(Refused([&] { read("1", 0, "11"); }), "没有这个神兽");
    EXPECT_EQ(Refused([&] { read("x", 0, "0"); }), "请求参数错误fCnt");
}

TEST_F(LocalServerRules, StaminaRegeneratesOverTimeUpToItsLimit) {
    EXPECT_EQ(CurrentStamina(request), 120);
    PayStamina(request, 100);
    EXPECT_EQ(Refused([&] { PayStamina(request, 21); }), "体力不足");
    world.clockOffsetSeconds = 361;
    // One point came back on top of the 20 left, which also shows that the refused payment took
    // nothing.
    EXPECT_EQ(CurrentStamina(request), 21);
    world.clockOffsetSeconds = 86400;
    EXPECT_EQ(CurrentStamina(request), 120);
    // The limit of 120 only stops regeneration. Stamina gained in other ways may exceed it and
    // isn't cut back later.
    GainStamina(request, 30);
    world.clockOffsetSeconds = 2 * 86400;
    EXPECT_EQ(CurrentStamina(request), 150);
}

TEST_F(LocalServerRules, InvalidItemRequestsAreRefusedWithoutCosts) {
    // Two of item 1 would bring 4,000,000,000 gold, more than a signed 32-bit number can hold,
    // while the price of one still fits.
    Write("itemConfig", R"([{"typeID": 1, "price": 2000000000}, {"typeID": 2, "compoundFomularID": 2},
                            {"typeID": 3, "usetype": 3, "usevalue": 10}, {"typeID": 4, "usetype": 2}])");
    // The role has enough of item 1 but only 4 of the 9 needed of item 3. Item 1 must not be taken
    // before the second material is checked.
    Write("compoundFomularConfig", R"([{"typeID": 2, "needTypeCount": 2, "mat1Type": 2, "mat1ID": 1, "mat1Count": 1,
                                        "mat2Type": 2, "mat2ID": 3, "mat2Count": 9}])");
    Write("fighterExpConfig", R"([{"level": 1, "exp_toNextLv": 10}])");
    constexpr int RevivalPill = 312;
    // The role owns a revival pill, so the last case is refused only because nobody needs
    // reviving, and the pill must stay.
    role.bag = {{1, 5}, {3, 4}, {4, 1}, {RevivalPill, 1}};
    role.heroes = {{.id = 7, .exp = 9}};  // one experience point below the next level, which is above the lord's
    ExpectRefusals({
        {ActionType::SellItem, {{{"typeId", "3"}, {"sellNum", "1"}}}, "该物品无法出售"},
        {ActionType::SellItem, {{{"typeId", "1"}, {"sellNum", "-1"}}}, "出售数量错误"},
        {ActionType::SellItem, {{{"typeId", "1"}, {"sellNum", "2"}}}, "金币已达上限"},
        {ActionType::CompoundItem, {{{"typeId", "1"}}}, "该物品无法合成"},
        {ActionType::CompoundItem, {{{"typeId", "2"}}}, "材料不足,无法合成！"},
        {ActionType::UseExpItemToFighter,
         {{{"useTypeId", "4"}, {"useNum", "1"}, {"fighterId", "7"}}},
         "武将等级不能超过主公等级"},
        {ActionType::UseExpItemToLord, {{{"itemId", "3"}, {"itemNum", "5"}}}, "物品不足"},
        {ActionType::UseExpItemToLord, {{{"itemId", "3"}, {"itemNum", "-5"}}}, "该物品无法使用"},
        {ActionType::UseChargeCard, {{{"itemId", "3"}, {"itemNum", "1"}}}, "该物品无法使用"},
        {ActionType::SurviveBattleRevive, {}, "主公和武将都安然无恙"},
    });
}

TEST_F(LocalServerRules, InvalidBeastUpgradesAreRefusedWithoutCosts) {
    Write("GameGeneralConfig", R"([{"typeID": 32, "datanum": "100"}])");
    // Replaces the fixture's beast table for this test.
    Write("beastConfig", R"([{"typeId": 11, "nextStageTypeId": 12, "upStageFormular": "301,1;1000,700"},
                             {"typeId": 15, "nextStageTypeId": 0}, {"typeId": 21}])");
    role.level = 5;
    // Beast 21 is in the list at level 0, which means it isn't unlocked, so it is refused like one
    // the role doesn't have. Beast 15 is already at the lord's level.
    role.beasts = {{.typeId = 11, .level = 4}, {.typeId = 15, .level = 5}, {.typeId = 21}};
    role.bag = {{301, 1}, {Gold, 399}, {Diamond, 9}};
    ExpectRefusals({
        {ActionType::BeastUpStage, {{{"typeId", "21"}}}, "没有这个神兽"},
        {ActionType::BeastUpStage, {{{"typeId", "15"}}}, "已达到最高阶了,不能再进阶了!"},
        {ActionType::BeastUpStage,
         {{{"typeId", "11"}}},
         "物品不足"},  // refused although there is enough food: the gold isn't enough
        {ActionType::BeastUpLv, {{{"beastTypeId", "15"}, {"upToMaxLv", "0"}}}, "神兽等级不能超过主公等级:("},
        {ActionType::BeastUpLv, {{{"beastTypeId", "11"}, {"upToMaxLv", "1"}}}, "金币不足"},
        {ActionType::BuyBeastItem, {{{"typeId", "11"}, {"buyCnt", "-1"}}}, "购买数量错误"},
        {ActionType::BuyBeastItem, {{{"typeId", "11"}, {"buyCnt", "1"}}}, "该物品无法购买"},
    });
    // The bag comparison doesn't cover the beasts, so this checks that the refused stage upgrade
    // didn't change the luck value.
    EXPECT_EQ(role.beasts[0].lucky, 0);
}

}  // namespace
