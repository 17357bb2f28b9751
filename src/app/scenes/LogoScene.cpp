/*
 * Opens the game with an animated picture of its title and goes on to the login when the title's
 * tween ends or the player taps, whichever comes first. The template at the end stacks the layers
 * from back to front: dawn sky with far hills, title, near ridge with the heroes, slogan, and an
 * empty area for taps. Still parts of the landscape are static meshes, built when first drawn,
 * while the heroes are placed anew in each frame.
 */
#include <cmath>
#include <utility>

#include "app/GameFactory.h"
#include "app/scenes/GameName.h"
#include "app/scenes/Heroes.h"
#include "game/GameManager.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Time.h"
#include "platform/services/Device.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Painting.h"
#include "platform/ui/Ui.h"

// The first scene: creates the root object, shows the logo and opens the login. A tap skips the animation.
class LogoScene : public Component {
public:
    Tween* tween = nullptr;
    Tween* tween2 = nullptr;

    void GoToLogin() {
        // Both the tween and a tap end up here. exchange sets the flag and returns its old value,
        // so only the first call changes the scene.
        if (!std::exchange(m_hasLeftScene, true)) GameManager::m_instance->GoScene(GameManager::LoginSceneName);
    }

private:
    void OnCreate() override {
        Device::SetFrameRate(60);
        Device::SetKeepScreenOn(true);
        // The game manager may exist already when this scene is opened. GoToLogin needs it, so it
        // must be there before the tween or a tap can call that.
        if (!GameManager::m_instance) GameFactory::CreateGameManager();
    }

    void OnStart() override {
        // Added before the tween starts, so that its end can't be missed.
        tween->onFinished.Add({this, &LogoScene::GoToLogin});
        tween->PlayForward();
        tween2->PlayForward();
    }

    bool m_hasLeftScene = false;
};

// The logo: the game's title as a mountain range, with heroes of three countries in front of it.
namespace {

using namespace Countries;

constexpr auto Rgb = [](int r, int g, int b, int a = 255) { return Color::Bytes(r, g, b, a); };
constexpr float TitleY = 90;  // height of the title's centre

// Two sines with periods of about 1080 and 500 units give a skyline that doesn't visibly repeat.
// They keep it between -118 and 22, apart from the small wave.
float FarRidgeHeight(float x) {
    return -48 + 46 * std::sin(x * 0.0058f + 1.2f) + 24 * std::sin(x * 0.0125f + 0.4f) + 6 * Ink::Wave(3, x * 0.02f);
}
// Gives the shape of the ridge and also the ground under the heroes in DrawHeroRow, so a change
// here moves both together.
float NearRidgeHeight(float x) {
    return -236 + 30 * std::cos(x * 0.0052f) + 9 * std::sin(x * 0.011f + 0.8f) + 5 * Ink::Wave(5, x * 0.018f) +
           2 * Ink::Wave(6, x * 0.07f);
}

void DrawDawn(Painter& painter) {
    static const Mesh sky = Ink::FullScreenGradient(
        {{360, Rgb(248, 242, 228)}, {90, Rgb(248, 236, 214)}, {-120, Rgb(246, 216, 184)}, {-360, Rgb(224, 190, 150)}});
    painter.Draw(sky);
    const glm::vec2 sunPosition(172, 4);
    // The glow lies behind the sun, and the hills are drawn after both. At x = 172 the far ridge
    // is about as high as the sun's centre, so roughly the lower half of the sun is hidden.
    Ink::DrawLight(painter, sunPosition, glm::vec2(430), Rgb(240, 128, 74, 130));
    painter.Ellipse(sunPosition, glm::vec2(196), Rgb(240, 128, 82), Rgb(226, 92, 58));
    static const Mesh hills = [] {
        constexpr float RidgeDepth = 190;
        constexpr Color RidgeFootColor = Rgb(240, 226, 202);
        Mesh mesh = Ink::PaintHillRange(FarRidgeHeight, RidgeDepth, Rgb(104, 128, 126), RidgeFootColor);
        // Beyond the left edge of a 16:9 screen, the hills end above the near ridge.
        mesh.Add(Ink::PaintHillRange([](float x) { return x < -700 ? FarRidgeHeight(x) - RidgeDepth + 2 : -300; }, 60,
                                     RidgeFootColor, RidgeFootColor));
        // The mist is added after the hills, so that it covers their feet.
        Ink::AddMist(mesh, {0, -250}, {1000, 130}, RidgeFootColor);
        Ink::AddMist(mesh, {-300, -150}, {560, 74}, Rgb(251, 240, 222, 220));
        Ink::AddMist(mesh, {240, -156}, {640, 84}, Rgb(251, 238, 218, 235));
        return mesh;
    }();
    painter.Draw(hills);
}

// A hero's place on the ridge. Those beyond 640 are only visible on long screens.
struct RidgeHero {
    // depthBelowRidge lowers the base of the piece below the skyline at x.
    float x, radius, depthBelowRidge;
    GatheredHero hero;
};
// Pieces shrink from a radius of 25 near the middle to 17 at the far ends. Their depth shrinks
// too, from 20 to 15.
constexpr RidgeHero BackRow[] = {
    {-574, 20, 17, {"庞", Ink::Indigo, ShuColor}}, {-456, 22, 18, {"魏", Ink::Indigo, ShuColor}},
    {-338, 24, 19, {"黄", Ink::Gold, ShuColor}},   {-204, 25, 20, {"马", Ink::Gold, ShuColor}},
    {196, 25, 20, {"夏", Ink::Indigo, WeiColor}},  {330, 24, 19, {"许", Ink::Gold, WeiColor}},
    {448, 22, 18, {"太", Ink::Gold, WuColor}},     {568, 20, 17, {"甘", Ink::Indigo, WuColor}},
    {-680, 18, 16, {"姜", Ink::Indigo, ShuColor}}, {-796, 17, 15, {"廖", Ink::Jade, ShuColor}},
    {680, 18, 16, {"吕", Ink::Gold, WuColor}},     {796, 17, 15, {"陆", Ink::Red, WuColor}},
};
// Here the radius falls from 37 to 24 towards the ends, but the depth grows from 10 to 14.
constexpr RidgeHero FrontRow[] = {
    {-516, 28, 13, {"诸", Ink::Red, ShuColor}},  {-398, 30, 12, {"赵", Ink::Red, ShuColor}},
    {-272, 33, 11, {"张", Ink::Gold, ShuColor}}, {-124, 37, 10, {"关", Ink::Gold, ShuColor}},
    {118, 37, 10, {"曹", Ink::Red, WeiColor}},   {264, 33, 11, {"典", Ink::Gold, WeiColor}},
    {390, 30, 12, {"孙", Ink::Red, WuColor}},    {508, 28, 13, {"周", Ink::Jade, WuColor}},
    {-738, 24, 14, {"严", Ink::Jade, ShuColor}}, {738, 24, 14, {"黄", Ink::Gold, WuColor}},
};

// The heroes appear one after the other, from the middle outwards.
void DrawHeroRow(Painter& painter, std::span<const RidgeHero> row, double elapsedSeconds, float shade, bool hasShadow) {
    for (const RidgeHero& ridgeHero : row) {
        // The distance from the middle sets the delay. A hero at x = 124 starts after about 0.24
        // seconds and arrives at 0.65; one at 796 starts at 0.85 and arrives at 1.27.
        const auto riseProgress = static_cast<float>(elapsedSeconds) * 2.4f - 0.3f - std::abs(ridgeHero.x) * 0.0022f;
        // The rise starts fast and slows down. A radius of 37 begins 136 units below its place;
        // halfway through the time, only a quarter of that, 34, is left.
        const float riseFraction = std::clamp(riseProgress, 0.0f, 1.0f),
                    hiddenHeight = (1 - riseFraction * (2 - riseFraction)) * (ridgeHero.radius * 2.6f + 40);
        const float time = Time::RealIdleAnimationTime();
        // The shadow belongs on the ground, so it waits until the hero has arrived. clamp returns
        // exactly 1 then, which makes the comparison reliable.
        DrawHero(painter, {ridgeHero.x, NearRidgeHeight(ridgeHero.x) - ridgeHero.depthBelowRidge - hiddenHeight},
                 ridgeHero.radius, ridgeHero.hero, time, shade, hasShadow && riseFraction == 1);
    }
}

// The order gives the depth: the ridge is painted over the feet of the back row, and the front row
// stands before it. So the back row gets a light shade but no shadow.
void DrawRidge(Painter& painter, double elapsedSeconds) {
    static const Mesh mist = [] {
        Mesh mesh;
        Ink::AddMist(mesh, {-380, -172}, {420, 54}, Rgb(251, 241, 224, 225));
        Ink::AddMist(mesh, {60, -178}, {520, 50}, Rgb(251, 240, 222, 215));
        Ink::AddMist(mesh, {470, -170}, {400, 54}, Rgb(251, 240, 222, 225));
        return mesh;
    }();
    static const Mesh ridge = Ink::PaintHillRange(NearRidgeHeight, 170, Rgb(50, 60, 56), Rgb(22, 24, 24));
    painter.Draw(mist);
    DrawHeroRow(painter, BackRow, elapsedSeconds, 0.14f, false);
    painter.Draw(ridge);
    DrawHeroRow(painter, FrontRow, elapsedSeconds, 0, true);
}

}  // namespace

static const SceneTemplate logo("Logo", [] {
    GameObject::CreateWith<Camera>("Main Camera");
    UIRoot* root = UIRoot::Create();
    auto* scene = GameObject::CreateWith<LogoScene>("LogoScene");
    Layout ui(*GameObject::Create("logo", root->gameObject));
    ui.FullScreen();
    ui.At(0, 0, [&] { ui.Add<OpaqueBackground>(Screen::Full, Screen::Full)->paint = DrawDawn; });
    ui.At(0, TitleY, [&] {
        auto* title = ui.Add<GameName>(1100, 330);
        title->writingSeconds = 1.5f;
        // Measured from the title's centre, as the mesh is: -160 on the screen becomes -250 here,
        // and the ink is full again from -100, which is -10 on the screen.
        title->mistTop = -160 - TitleY;
        // The default spacing of 384, shifted 28 units to the left.
        title->characterPositions = {{{-412, 0}, {-28, 0}, {356, 0}}};
        scene->tween = title->gameObject->Add<TweenAlpha>();
        // The end of this tween opens the login. The writing takes 1.5 seconds, so the finished
        // title stays for another half second.
        scene->tween->seconds = 2.0f;
    });
    ui.At(0, 0, [&] {
        // Captured by value, so the heroes' rise counts from the building of the scene and not
        // from the first drawing.
        const double startTime = Time::RealNow();
        ui.Add<Painting>(Screen::Full, Screen::Full)->paint = [startTime](Painter& painter) {
            DrawRidge(painter, Time::RealNow() - startTime);
        };
    });
    ui.At(0, -320, [&] {
        Label* slogan = ui.Text("乱世起 · 群英聚", 34, Color::Bytes(246, 232, 202));
        auto* fade = slogan->gameObject->Add<TweenAlpha>();
        fade->from = 0;
        fade->seconds = 1.2f;
        // The slogan is fully visible after 0.4 + 1.2 = 1.6 seconds, before the title's tween ends
        // the scene.
        fade->delay = 0.4f;
        scene->tween2 = fade;
    });
    ui.At(0, 0, [&] {
        // Added last and as large as the screen, so that a tap anywhere skips the animation.
        GameObject* tapArea = ui.Stack(Screen::Full, Screen::Full, [] {});
        OnClick(tapArea, {scene, [scene] { scene->GoToLogin(); }});
    });
});
