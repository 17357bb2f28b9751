/*
 * Builds battles between two fixed lineups from the local tables and hands them to the regular
 * battle scenes. A scene template creates a small panel and the manager component, and sets which
 * kind of battle it starts. The component first loads the tables, then fills the GameManager with
 * one arena battle or a queue of three friend battles and changes the scene. The GameManager
 * carries the battles across that change.
 */
#include "modes/sandbox/TestBattleManager.h"

#include "app/GameFactory.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/fighters/FighterConfig.h"
#include "config/lords/BeastConfig.h"
#include "config/lords/LordConfig.h"
#include "config/skills/SkillConfig.h"
#include "game/GameManager.h"
#include "modes/arena/ArenaBattleInfo.h"
#include "modes/troops/FriendBattleInfo.h"
#include "platform/scene/Scenes.h"

// MakeFighterList reads lordData and fighterConfig, so the tables must be loaded before OnStart
// builds the first lineup.
void TestBattleManager::OnCreate() {
    ConfigManager::fighterViewConfig.LoadDataFromStreamAssets();
    ConfigManager::beastConfig.LoadDataFromStreamAssets();
    ConfigManager::skillData.LoadDataFromStreamAssets();
    ConfigManager::lordData.LoadDataFromStreamAssets();
    ConfigManager::fighterConfig.LoadDataFromStreamAssets();
    ConfigManager::battleGlobalConfig.LoadDataFromStreamAssets();
}

void TestBattleManager::OnStart() {
    // An existing manager is kept. One is created only if the scene was entered without it,
    // because the battle data is stored there.
    if (!GameManager::m_instance) GameFactory::CreateGameManager();
    GameManager& manager = *GameManager::m_instance;
    if (!FriendBattle) {
        manager.arenaBattleInfo = MakeBattle();
        // MakeBattle gives both sides a default strategy. The arena battle starts without them,
        // while the friend battles below keep theirs.
        manager.arenaBattleInfo->userStrategy = manager.arenaBattleInfo->enemyStrategy = nullptr;
        manager.GoScene("ArenaBattle");
        return;
    }
    manager.CurFriendBattleInfo = std::make_shared<FriendBattleInfo>();
    for (int i = 0; i < 3; ++i) manager.CurFriendBattleInfo->BattleQueue.push_back(MakeBattle());
    manager.GoScene("FriendBattle");
}

std::shared_ptr<ArenaBattleInfo> TestBattleManager::MakeBattle() {
    auto battle = std::make_shared<ArenaBattleInfo>();
    battle->enemyNickName = "test";
    // The list has to be complete before SetAsDefault, which derives the strategy from it.
    battle->enemyFighterAttrList = MakeFighterList(rightFighterTypeList, rightLordBeastId);
    battle->enemyStrategy = std::make_shared<BattleStrategy>();
    battle->enemyStrategy->SetAsDefault(battle->enemyFighterAttrList);
    battle->userFighterAtrrList = MakeFighterList(leftFighterTypeList, leftLordBeastId);
    battle->userStrategy = std::make_shared<BattleStrategy>();
    battle->userStrategy->SetAsDefault(battle->userFighterAtrrList);
    return battle;
}

FighterAttributeList TestBattleManager::MakeFighterList(const std::vector<int>& heroes, int beastId) {
    FighterAttributeList side{
        ConfigManager::lordData.GetLocalLordAttr(lordId, allDefalutLv, beastId, initMana, initManaIncrease)};
    // The lord is already at the front of the list. A fighter id without a record is skipped, so a
    // side can be shorter than its id list.
    for (const int hero : heroes)
        if (const auto record = ConfigManager::fighterConfig.GetLocalAttribute(hero, allDefalutLv))
            side.push_back(record);
    // idSeq runs on across sides and battles. With four fighters found per side, the enemies of
    // the first battle get 1 to 5, the user's side 6 to 10, and the second battle starts at 11.
    for (const auto& record : side) record->id = ++idSeq;
    return side;
}

static const Template<Test> testOverlay("Prefabs/UI/Test", [](Test& test, Layout& ui) {
    ui.Size(420, 260);
    const auto field = [&](const char* name, const char* preset) {
        TextInput* input = nullptr;
        ui.Row([&] {
            ui.Text(name, 20);
            input = ui.Input("", 220);
        });
        // The row's content has already run here, so input points to the new field.
        input->text = preset;
        return input;
    };
    ui.Card({.width = 420, .height = 260, .padding = 16}, [&] {
        ui.Row([&] {
            ui.Text("主公：", 20);
            test.userNick = ui.Label(20, 200);
        });
        test.userLordID = field("用户主公ID:", "1");
        test.userFighterIDList = field("用户武将ID:", "4,7,6,10");
        test.stageIDList = field("小关卡ID:", "1,2,3");
        ui.Button("开始竞技场!", 180, 44);
    });
});

static void BuildTestScene(bool isFriendBattle) {
    Templates::Create("Prefabs/UI/Test", UIRoot::Create()->gameObject);
    // OnStart reads FriendBattle, so the flag has to be set before the component starts.
    GameObject::CreateWith<TestBattleManager>("TestBattleManager")->FriendBattle = isFriendBattle;
}

static const SceneTemplate testArena("TestArenaBattle", [] { BuildTestScene(false); });
static const SceneTemplate testTroops("TestFriendBattle", [] { BuildTestScene(true); });
