#include "app/GameFactory.h"
#include "app/GameManager.h"
#include "app/scenes/Scenery.h"
#include "platform/scene/Scenes.h"
#include "platform/services/Device.h"
#include "platform/ui/Ui.h"

// The first scene: it makes the app root, shows the logo and leads to the login.
class LogoScene : public Component {
public:
    Tween* tween = nullptr;
    Tween* tween2 = nullptr;

private:
    void OnCreate() override {
        Device::SetFrameRate(60);
        Device::SetNeverSleep(true);
        if (!GameManager::m_instance) GameFactory::CreateGameManager();
    }

    void OnStart() override {
        if (tween) tween->onFinished.Add({this, &LogoScene::OnShown});
        if (tween) tween->Forward();
        if (tween2) tween2->Forward();
    }

    void OnShown() { GameManager::m_instance->GoScene(GameManager::LoginSceneName); }
};

static const SceneTemplate logo("Logo", [] {
    AddScenery(1);
    UIRoot* root = UIRoot::Create();
    auto* scene = GameObject::With<LogoScene>("LogoScene");
    Layout ui(*GameObject::Create("logo", root->gameObject));
    ui.Screen();
    ui.At(0, -40, [&] {
        Label* name = ui.Text("群英录", 128);
        ui.Space(10);
        Label* line = ui.Text("乱世起 · 群英聚", 28, Theme::Soft);
        for (Label* label : {name, line}) {
            auto* fade = label->gameObject->Add<TweenAlpha>();
            fade->from = 0;
            fade->seconds = 1.2f;
            (label == name ? scene->tween : scene->tween2) = fade;
        }
    });
    scene->tween2->delay = 0.4f;
    scene->tween->seconds = 2.0f;
});
