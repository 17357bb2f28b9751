/*
 * Runs the result display as a scene of its own: OnStart takes the request left in GameManager and
 * shows a draw or a summoned hero, and OnReturn goes back to the main scene.
 */
#include "city/lottery/LotteryScene.h"

#include "game/GameManager.h"
#include "platform/scene/Scenes.h"

void LotteryScene::OnStart() {
    // ShowDraw uses this delay, so it must be set before.
    firstResultDelay = 0.5f;
    Init();
    GameManager& manager = *GameManager::m_instance;
    // Reading the flag also clears it, so one request is shown once.
    if (std::exchange(manager.leaveWithLotteryDraw, false)) {
        manager.backFromLotteryDraw = true;
        ++manager.lotteryCnt;
        ShowDraw(false);
    } else if (std::exchange(manager.leaveWithSoulStoneSummon, false)) {
        manager.backFromSoulStone = true;
        ShowSoulSummon();
    }
}

void LotteryScene::OnReturn() {
    GameManager::m_instance->GoScene(GameManager::MainSceneName);
}

static const Template<LotteryScene> lotteryScene("Prefabs/UI/LotteryScene", &LotteryScene::Build);
static const SceneTemplate scene(LotteryScene::SceneName,
                                 [] { Templates::Create("Prefabs/UI/LotteryScene", UIRoot::Create()->gameObject); });
