#include <cmath>
#include <utility>

#include "app/GameFactory.h"
#include "app/GameManager.h"
#include "app/scenes/GameName.h"
#include "app/scenes/Heroes.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Time.h"
#include "platform/services/Device.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Painting.h"
#include "platform/ui/Ui.h"

// The first scene: creates the app root, shows the logo and opens the login. A tap skips the animation.
class LogoScene : public Component {
public:
    Tween* tween = nullptr;
    Tween* tween2 = nullptr;

    void Leave() {
        if (!std::exchange(m_isLeft, true)) GameManager::m_instance->GoScene(GameManager::LoginSceneName);
    }

private:
    void OnCreate() override {
        Device::SetFrameRate(60);
        Device::SetNeverSleep(true);
        if (!GameManager::m_instance) GameFactory::CreateGameManager();
    }

    void OnStart() override {
        tween->onFinished.Add({this, &LogoScene::Leave});
        tween->Forward();
        tween2->Forward();
    }

    bool m_isLeft = false;
};

// The logo: the game's title as a mountain range, with heroes of three countries in front of it.
namespace {

using namespace Countries;

constexpr auto Rgb = [](int r, int g, int b, int a = 255) { return Color::Bytes(r, g, b, a); };
constexpr float Middle = 90;  // height of the title's centre

float FarRidge(float x) {
    return -48 + 46 * std::sin(x * 0.0058f + 1.2f) + 24 * std::sin(x * 0.0125f + 0.4f) + 6 * Ink::Wave(3, x * 0.02f);
}
float NearRidge(float x) {
    return -236 + 30 * std::cos(x * 0.0052f) + 9 * std::sin(x * 0.011f + 0.8f) + 5 * Ink::Wave(5, x * 0.018f) +
           2 * Ink::Wave(6, x * 0.07f);
}

void PaintDawn(Painter& painter) {
    static const Mesh sky = Ink::Bands(
        {{360, Rgb(248, 242, 228)}, {90, Rgb(248, 236, 214)}, {-120, Rgb(246, 216, 184)}, {-360, Rgb(224, 190, 150)}});
    painter.Draw(sky);
    const glm::vec2 sun(172, 4);
    Ink::DrawLight(painter, sun, glm::vec2(430), Rgb(240, 128, 74, 130));
    painter.Ellipse(sun, glm::vec2(196), Rgb(240, 128, 82), Rgb(226, 92, 58));
    static const Mesh hills = [] {
        constexpr float Depth = 190;
        constexpr Color Foot = Rgb(240, 226, 202);
        Mesh mesh = Ink::Range(FarRidge, Depth, Rgb(104, 128, 126), Foot);
        // Beyond the left edge of a 16:9 screen, the hills end above the near ridge.
        mesh.Add(Ink::Range([](float x) { return x < -700 ? FarRidge(x) - Depth + 2 : -300; }, 60, Foot, Foot));
        Ink::AddMist(mesh, {0, -250}, {1000, 130}, Foot);
        Ink::AddMist(mesh, {-300, -150}, {560, 74}, Rgb(251, 240, 222, 220));
        Ink::AddMist(mesh, {240, -156}, {640, 84}, Rgb(251, 238, 218, 235));
        return mesh;
    }();
    painter.Draw(hills);
}

// A hero's place on the ridge. Those beyond 640 are only visible on long screens.
struct Place {
    float x, radius, below;
    GatheredHero hero;
};
constexpr Place Behind[] = {
    {-574, 20, 17, {"庞", Ink::Indigo, Shu}}, {-456, 22, 18, {"魏", Ink::Indigo, Shu}},
    {-338, 24, 19, {"黄", Ink::Gold, Shu}},   {-204, 25, 20, {"马", Ink::Gold, Shu}},
    {196, 25, 20, {"夏", Ink::Indigo, Wei}},  {330, 24, 19, {"许", Ink::Gold, Wei}},
    {448, 22, 18, {"太", Ink::Gold, Wu}},     {568, 20, 17, {"甘", Ink::Indigo, Wu}},
    {-680, 18, 16, {"姜", Ink::Indigo, Shu}}, {-796, 17, 15, {"廖", Ink::Jade, Shu}},
    {680, 18, 16, {"吕", Ink::Gold, Wu}},     {796, 17, 15, {"陆", Ink::Red, Wu}},
};
constexpr Place Before[] = {
    {-516, 28, 13, {"诸", Ink::Red, Shu}},  {-398, 30, 12, {"赵", Ink::Red, Shu}},
    {-272, 33, 11, {"张", Ink::Gold, Shu}}, {-124, 37, 10, {"关", Ink::Gold, Shu}},
    {118, 37, 10, {"曹", Ink::Red, Wei}},   {264, 33, 11, {"典", Ink::Gold, Wei}},
    {390, 30, 12, {"孙", Ink::Red, Wu}},    {508, 28, 13, {"周", Ink::Jade, Wu}},
    {-738, 24, 14, {"严", Ink::Jade, Shu}}, {738, 24, 14, {"黄", Ink::Gold, Wu}},
};

// The heroes appear one after the other, from the middle outwards.
void DrawRow(Painter& painter, std::span<const Place> row, double since, float shade, bool hasShadow) {
    for (const Place& place : row) {
        const auto gone = static_cast<float>(since) * 2.4f - 0.3f - std::abs(place.x) * 0.0022f;
        const float up = std::clamp(gone, 0.0f, 1.0f), low = (1 - up * (2 - up)) * (place.radius * 2.6f + 40);
        const float time = Time::RealIdleTime();
        DrawHero(painter, {place.x, NearRidge(place.x) - place.below - low}, place.radius, place.hero, time, shade,
                 hasShadow && up == 1);
    }
}

void PaintRidge(Painter& painter, double since) {
    static const Mesh mist = [] {
        Mesh mesh;
        Ink::AddMist(mesh, {-380, -172}, {420, 54}, Rgb(251, 241, 224, 225));
        Ink::AddMist(mesh, {60, -178}, {520, 50}, Rgb(251, 240, 222, 215));
        Ink::AddMist(mesh, {470, -170}, {400, 54}, Rgb(251, 240, 222, 225));
        return mesh;
    }();
    static const Mesh ridge = Ink::Range(NearRidge, 170, Rgb(50, 60, 56), Rgb(22, 24, 24));
    painter.Draw(mist);
    DrawRow(painter, Behind, since, 0.14f, false);
    painter.Draw(ridge);
    DrawRow(painter, Before, since, 0, true);
}

}  // namespace

static const SceneTemplate logo("Logo", [] {
    GameObject::With<Camera>("Main Camera");
    UIRoot* root = UIRoot::Create();
    auto* scene = GameObject::With<LogoScene>("LogoScene");
    Layout ui(*GameObject::Create("logo", root->gameObject));
    ui.Screen();
    ui.At(0, 0, [&] { ui.Add<OpaqueBackground>(Screen::Full, Screen::Full)->paint = PaintDawn; });
    ui.At(0, Middle, [&] {
        auto* name = ui.Add<GameName>(1100, 330);
        name->seconds = 1.5f;
        name->foot = -160 - Middle;
        name->places = {{{-412, 0}, {-28, 0}, {356, 0}}};
        scene->tween = name->gameObject->Add<TweenAlpha>();
        scene->tween->seconds = 2.0f;
    });
    ui.At(0, 0, [&] {
        const double begin = Time::RealNow();
        ui.Add<Painting>(Screen::Full, Screen::Full)->paint = [begin](Painter& painter) {
            PaintRidge(painter, Time::RealNow() - begin);
        };
    });
    ui.At(0, -320, [&] {
        Label* line = ui.Text("乱世起 · 群英聚", 34, Color::Bytes(246, 232, 202));
        auto* fade = line->gameObject->Add<TweenAlpha>();
        fade->from = 0;
        fade->seconds = 1.2f;
        fade->delay = 0.4f;
        scene->tween2 = fade;
    });
    ui.At(0, 0, [&] {
        GameObject* all = ui.Stack(Screen::Full, Screen::Full, [] {});
        OnClick(all, {scene, [scene](GameObject*) { scene->Leave(); }});
    });
});
