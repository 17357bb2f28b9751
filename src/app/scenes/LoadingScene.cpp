#include "app/GameManager.h"
#include "app/PlayerStateLoader.h"
#include "app/scenes/Scenery.h"
#include "app/ui/UIManager.h"
#include "config/ConfigManager.h"
#include "config/texts/TextConfig.h"
#include "platform/base/Random.h"
#include "platform/program/Program.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Time.h"
#include "platform/ui/Fade.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Ui.h"

// Shows a progress bar while the scene that GameManager has requested loads in the background. It lies on a blurred
// picture of the scene before, and fades out above the next one.
class LoadingScene : public Component {
public:
    GameObject* card = nullptr;
    ProgressBar* progressBar = nullptr;
    Picture* texture = nullptr;
    Label* tipLb = nullptr;
    std::vector<std::string> allLoadingTexture;

private:
    void OnCreate() override {
        for (LoadingScene* former : FindComponents<LoadingScene>())
            if (former != this) Destroy(former->gameObject);
        gameObject->KeepAcrossScenes();
        card->SetActive(false);
        texture->name = allLoadingTexture[static_cast<size_t>(Random::Range(0, std::ssize(allLoadingTexture)))];
        ShowProgress(0);
        const std::vector<int>& tips = ConfigManager::tipTextConfig.GetConfigByID(1);
        if (tips.empty()) return;
        const int id = tips[static_cast<size_t>(Random::Range(0, static_cast<int>(tips.size())))];
        tipLb->text = ConfigManager::textConfig.GetConfigByID(id);
    }

    void OnStart() override {
        card->SetActive(true);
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
        co_await Until(&async->done);
        // Stays while the window that the player returns to waits for its data, so that the city doesn't appear for a
        // moment before it.
        const double latest = Time::RealNow() + 1;
        while (Scenes::Current() == GameManager::MainSceneName && Net::Instance()->IsWaiting() &&
               !UIManager::IsAnythingShown() && Time::RealNow() < latest)
            co_await NextFrame();
        Destroy(gameObject);
    }

    void ShowProgress(float value) {
        displayProgress = value;
        progressBar->Set(value);
    }

    float displayProgress = 0;
};

static const SceneTemplate loading("Loading", [] {
    constexpr int Depth = 950;  // drawing depth: above all windows of the next scene, below dialogs
    UIRoot::Create();           // parent of dialogs
    auto* scene = GameObject::With<LoadingScene>("LoadingScene");
    scene->allLoadingTexture = {"义", "勇", "智", "仁", "信"};
    Layout ui(*scene->gameObject);
    ui.Screen(Depth);
    const Mesh& formerScene = Program::HeldPicture();
    if (formerScene.IsEmpty()) AddScenery(3);
    ui.Stack(Screen::Full, Screen::Full, [&] {
        ui.Here()->Add<Fade>()->seconds = 0.3f;
        if (!formerScene.IsEmpty())
            ui.Add<OpaqueBackground>(Screen::Full, Screen::Full)->paint = [formerScene](Painter& painter) {
                painter.Draw(formerScene);
            };
        scene->card = ui.Stack(Screen::Full, Screen::Full, [&] {
            ui.Here()->Add<Fade>();
            ui.At(0, 50, [&] { scene->texture = ui.Picture(280, 360); });
            ui.At(0, -242, [&] {
                ui.Ground(Skin::Note, {.gap = 20, .padding = 20, .across = Align::Middle}, [&] {
                    scene->tipLb = ui.Centred(22, 900, Theme::OnDark);
                    scene->progressBar = ui.Bar(760, 14);
                });
            });
        });
    });
});
