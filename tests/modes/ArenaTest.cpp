#include "app/GameManager.h"
#include "battle/Battle.h"
#include "battle/flow/BattleScene.h"
#include "battle/lord/Lord.h"
#include "battle/lord/MagicManager.h"
#include "config/ConfigManager.h"
#include "config/lords/LordConfig.h"
#include "modes/arena/ArenaBattleManager.h"
#include "platform/scene/Scenes.h"

// Fights of two lords in their real scene.
class TwoLordsTest : public Battle {
protected:
    static FighterAttributeList Squad(const std::vector<int>& heroes, int level, int beast, int firstId) {
        FighterAttributeList squad;
        squad.push_back(ConfigManager::lordData.GetLocalLordAttr(1, level, beast, 3, 8));
        for (const int hero : heroes) squad.push_back(Monster(hero, level));
        for (const auto& record : squad) record->id = firstId++;
        return squad;
    }
    static std::shared_ptr<ArenaBattleInfo> Fight(int level, int enemyLevel) {
        auto info = std::make_shared<ArenaBattleInfo>();
        info->userFighterAtrrList = Squad({121, 122, 123, 125}, level, 11, 1);
        info->enemyFighterAttrList = Squad({111, 112, 113, 116}, enemyLevel, 21, 1);
        info->userStrategy = std::make_shared<BattleStrategy>();
        info->userStrategy->SetAsDefault(info->userFighterAtrrList);
        info->enemyStrategy = std::make_shared<BattleStrategy>();
        info->enemyStrategy->SetAsDefault(info->enemyFighterAttrList);
        return info;
    }
    void EnterArena(const std::shared_ptr<ArenaBattleInfo>& info, const std::string& scene = "ArenaBattle") {
        result.reset();
        GameManager::m_instance->arenaBattleInfo = info;
        GameManager::m_instance->GoScene(scene);
        Frames();
        ASSERT_TRUE(WaitForScene(scene));
    }
};

TEST_F(TwoLordsTest, BothSidesFightByTheirPlans) {
    EnterArena(Fight(40, 40));
    auto* enemyLord = dynamic_cast<Lord*>(Manager().enemyLord);
    ASSERT_TRUE(enemyLord);
    ASSERT_TRUE(WaitForFight());
    Seconds(1);
    SavePicture("arena fight");
    bool ours = false, theirs = false;
    std::set<BattleSide> casting;
    Tracked here;
    EventManager::AddEventListener(CustomEventType::Fighter_start_cast,
                                   {&here, [&](BaseEventBody& info) {
                                        const auto* caster = dynamic_cast<Fighter*>(info.dispather());
                                        if (caster && !caster->IsLord()) casting.insert(caster->initSide);
                                    }});
    for (int i = 0; i < 60 && !result; ++i) {
        Player::Tap("SkillUIGuanYu");  // locked
        ours |= Manager().userLord && Manager().userLord->isInTransform();
        theirs |= Manager().enemyLord == enemyLord && enemyLord->isInTransform();
        Seconds(0.5f);
        if (i == 12) SavePicture("arena beasts");
    }
    EXPECT_TRUE(ours);
    EXPECT_TRUE(theirs);
    EXPECT_EQ(casting.size(), 2u);
    EXPECT_TRUE(FightToTheEnd());
}

// Fights until somebody has won twice, always on the same field.
class Rematch : public ArenaBattleManager {
    void OnDecided(BattleResult result) override {
        if (++fights == 3) {
            SendBattleResult(result);
            return;
        }
        curState = BattleState::NoFight;
        EventManager::DispatchEvent(BaseEventBody(CustomEventType::Stage_Completed, this));
        StartRoutine(Again());
    }
    Routine Again() {
        co_await Seconds(0.5f);
        PrepareFight(_info);
        InitMagicManager();
        ShowStartBattle();
    }
    int fights = 0;
};
static const SceneTemplate rematch("Rematch", [] { BattleScene{.stages = 1}.Build<Rematch>(); });

TEST_F(TwoLordsTest, FightAfterFightOnOneField) {
    EnterArena(Fight(40, 10), "Rematch");
    for (int fight = 1; fight <= 3; ++fight) {
        ASSERT_TRUE(WaitForFight()) << fight;
        EXPECT_EQ(FindComponents<Fighter>().size(), 10u) << fight;
        EXPECT_EQ(Manager().allFighter.size(), 10u);
        EXPECT_EQ(Manager().userMagicManager->curMana(), 3);
        for (const Fighter* fighter : Manager().userFighterList)
            EXPECT_EQ(fighter->attribute->curHp, fighter->attribute->maxHp);
        if (fight == 2) SavePicture("second fight");
        ASSERT_TRUE(WaitFor([&] { return result || Manager().curState != BattleState::Fighting; }, 200)) << fight;
    }
    EXPECT_EQ(result, BattleResult::Win);
}

TEST_F(TwoLordsTest, AWoundedLordStaysWounded) {
    const auto info = Fight(40, 40);
    for (const auto& record : info->userFighterAtrrList) record->curHp /= 4;
    EnterArena(info);
    const FighterBattleAttribute& lord = *Manager().userLord->attribute;
    EXPECT_NEAR(static_cast<float>(lord.curHp) / static_cast<float>(lord.maxHp), 0.25f, 0.01f);
}
