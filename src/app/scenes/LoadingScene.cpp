/*
 * Covers the change from one scene to the next with a progress bar. The template at the end builds
 * the objects and fills the pointers and picture names that OnCreate and OnStart rely on.
 * LoadSceneAsync then follows the loading, lets the new scene start only when the bar is full and
 * the player's state is loaded, and finally removes the whole object, which outlives the change of
 * scenes.
 */
#include "app/scenes/Scenery.h"
#include "app/ui/UIManager.h"
#include "config/ConfigManager.h"
#include "config/texts/TextConfig.h"
#include "game/GameManager.h"
#include "game/PlayerStateLoader.h"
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
    GameObject* contentObj = nullptr;
    ProgressBar* progressBar = nullptr;
    Picture* texture = nullptr;
    GameObject* tipObj = nullptr;  // the tip with its background
    Label* tipLb = nullptr;
    std::vector<std::string> allLoadingTexture;

private:
    void OnCreate() override {
        // The object is kept across scenes, so one from an earlier loading may still be there.
        // Only the newest stays.
        for (LoadingScene* other : FindComponents<LoadingScene>())
            if (other != this) Destroy(other->gameObject);
        // Without this, the change of scene would remove the object and its routine before the
        // routine's last steps.
        gameObject->KeepAcrossScenes();
        contentObj->SetActive(false);
        texture->name = allLoadingTexture[static_cast<size_t>(Random::Range(0, std::ssize(allLoadingTexture)))];
        ShowProgress(0);
        const std::vector<int>& tipIds = ConfigManager::tipTextConfig.GetConfigByID(1);
        // Without tips, the label just stays empty.
        if (tipIds.empty()) return;
        const int id = tipIds[static_cast<size_t>(Random::Range(0, static_cast<int>(tipIds.size())))];
        tipLb->text = ConfigManager::textConfig.GetConfigByID(id);
    }

    void OnStart() override {
        contentObj->SetActive(true);
        GameManager& manager = *GameManager::m_instance;
        if (manager.currentScene.empty()) return;
        StartRoutine(ShowTipLater());
        // exchange empties addtiveScene, so that the next loading doesn't add the same scene
        // again.
        StartRoutine(LoadSceneAsync(manager.currentScene, std::exchange(manager.addtiveScene, {})));
    }

    // Reading the tip takes some seconds, so a short loading doesn't show it.
    Routine ShowTipLater() {
        co_await RealSeconds(1);
        Fade::FadeChange(contentObj);
        tipObj->SetActive(true);
    }

    // The names are taken by value because the routine goes on after the caller has returned, when
    // references could dangle.
    Routine LoadSceneAsync(std::string sceneName, std::string addtiveScene) {
        const std::shared_ptr<SceneLoading> async = Scenes::LoadInBackground(sceneName);
        float fakeProgress = 0;
        constexpr float fakeSpeed = 15;
        // Shows the real progress if it is ahead, otherwise an invented one that stops at 0.9. At
        // 60 frames a second the latter grows by 15 / 60 = 0.25 a frame: 0, 0.25, 0.5, 0.75, then
        // 0.9 until the loading catches up.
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
        // The last tenth takes about ten frames, 0.01 in each, however fast the scene was loaded.
        while (displayProgress < 1) {
            ShowProgress(displayProgress + 0.01f);
            co_await NextFrame();
        }
        // The new scene must not start before the player's state is there, so the activation below
        // waits for it.
        co_await Until([] { return !PlayerStateLoader::Instance()->IsLoadingState(); });
        ShowProgress(1);
        // Gives the full bar one frame on the screen before the new scene starts.
        co_await NextFrame();
        if (!addtiveScene.empty()) Scenes::Add(addtiveScene);
        async->isActivationAllowed = true;
        co_await Until(&async->isDone);
        // Stays while the window that the player returns to waits for its data, so that the city doesn't appear for a
        // moment before it.
        const double deadline = Time::RealNow() + 1;
        // Ends at the first of these: the reply arrives, a window opens, or one second of real
        // time is over. Other scenes than the main one don't wait here.
        while (Scenes::Current() == GameManager::MainSceneName && Net::Instance()->IsWaitingForReply() &&
               !UIManager::IsAnyWindowOpen() && Time::RealNow() < deadline)
            co_await NextFrame();
        Destroy(gameObject);
    }

    void ShowProgress(float value) {
        // Remembered so that the final steps to 1 can continue from the value shown last.
        displayProgress = value;
        progressBar->Set(value);
    }

    float displayProgress = 0;
};

static const SceneTemplate loading("Loading", [] {
    constexpr int PanelDepth = 950;  // drawing depth: in front of the next scene's windows, behind dialogs
    UIRoot::Create();                // parent of dialogs
    auto* scene = GameObject::CreateWith<LoadingScene>("LoadingScene");
    scene->allLoadingTexture = {"义", "勇", "智", "仁", "信"};
    Layout ui(*scene->gameObject);
    ui.FullScreen(PanelDepth);
    const Mesh& previousPicture = Program::GetBlurredPicture();
    // Without a picture of the scene before, as when none has been taken, scenery serves as the
    // background.
    if (previousPicture.IsEmpty()) AddScenery(3);
    ui.Stack(Screen::Full, Screen::Full, [&] {
        // This fade covers the whole screen, while the one inside contentObj is the one that
        // ShowTipLater uses when the tip appears.
        ui.Here()->Add<Fade>()->seconds = 0.3f;
        // The picture is captured by value, so that drawing doesn't depend on the program's own
        // copy.
        if (!previousPicture.IsEmpty())
            ui.Add<OpaqueBackground>(Screen::Full, Screen::Full)->paint = [previousPicture](Painter& painter) {
                painter.Draw(previousPicture);
            };
        scene->contentObj = ui.Stack(Screen::Full, Screen::Full, [&] {
            ui.Here()->Add<Fade>();
            ui.At(0, 50, [&] { scene->texture = ui.Picture(280, 360); });
            ui.At(0, -178, [&] {
                ui.Background(Skin::Note, {.width = 800, .padding = 12, .crossAlign = Align::Middle}, [&] {
                    scene->tipObj = ui.Here();
                    scene->tipLb = ui.CenteredLabel(22, 760, Theme::TextOnDark);
                });
            });
            scene->tipObj->SetActive(false);
            ui.At(0, -242,
                  [&] { ui.Background(Skin::Note, {.padding = 20}, [&] { scene->progressBar = ui.Bar(760, 14); }); });
        });
    });
});
