#include "app/GameManager.h"
#include "app/PlayerStateLoader.h"
#include "app/scenes/Scenery.h"
#include "config/ConfigManager.h"
#include "config/texts/TextConfig.h"
#include "platform/base/Random.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Time.h"
#include "platform/ui/Ui.h"

// Shows a progress bar while the scene that GameManager has requested loads in the background.
class LoadingScene : public Component {
public:
    ProgressBar* progressBar = nullptr;
    Picture* texture = nullptr;
    Label* tipLb = nullptr;
    std::vector<std::string> allLoadingTexture;

private:
    void OnCreate() override {
        texture->name = allLoadingTexture[static_cast<size_t>(Random::Range(0, std::ssize(allLoadingTexture)))];
        ShowProgress(0);
        const std::vector<int>& tips = ConfigManager::tipTextConfig.GetConfigByID(1);
        if (tips.empty()) return;
        const int id = tips[static_cast<size_t>(Random::Range(0, static_cast<int>(tips.size())))];
        tipLb->text = ConfigManager::textConfig.GetConfigByID(id);
    }

    void OnStart() override {
        GameManager& manager = *GameManager::m_instance;
        if (manager.currentScene.empty()) return;
        StartRoutine(LoadSceneAsync(manager.currentScene, std::exchange(manager.addtiveScene, {})));
    }

    Routine LoadSceneAsync(std::string sceneName, std::string addtiveScene) {
        const std::shared_ptr<SceneLoading> async = Scenes::LoadInBackground(sceneName);
        float fakeProgress = 0;
        constexpr float fakeSpeed = 15;
        while (async->progress < 0.9f) {
            if (async->progress > fakeProgress) {
                ShowProgress(async->progress);
            } else if (fakeProgress <= 0.9f) {
                ShowProgress(fakeProgress);
                fakeProgress += Time::UnscaledDelta() * fakeSpeed;
            } else {
                ShowProgress(0.9f);
            }
            co_await NextFrame();
        }
        ShowProgress(0.9f);
        while (displayProgress < 1) {
            ShowProgress(displayProgress + 0.01f);
            co_await NextFrame();
        }
        co_await Until([] { return !PlayerStateLoader::Instance()->IsLoadingState(); });
        ShowProgress(1);
        co_await NextFrame();
        if (!addtiveScene.empty()) Scenes::Add(addtiveScene);
        async->allowed = true;
    }

    void ShowProgress(float value) {
        displayProgress = value;
        progressBar->Set(value);
    }

    float displayProgress = 0;
};

static const SceneTemplate loading("Loading", [] {
    AddScenery(3);
    UIRoot* root = UIRoot::Create();
    auto* scene = GameObject::With<LoadingScene>("LoadingScene");
    scene->allLoadingTexture = {"义", "勇", "智", "仁", "信"};
    Layout ui(*GameObject::Create("loading", root->gameObject));
    ui.Screen();
    ui.At(0, 50, [&] { scene->texture = ui.Picture(280, 360); });
    ui.At(0, -215, [&] { scene->tipLb = ui.Label(22, 900); });
    ui.At(0, -270, [&] { scene->progressBar = ui.Bar(760, 14); });
});
