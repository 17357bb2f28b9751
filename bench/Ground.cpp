/*
 * Pairs engine features with bare C++: events with direct calls, coroutines with callbacks,
 * components with a loop over points, and widgets with a replay of their draw calls. The first
 * time of a pair divided by the second shows what the engine adds. FrameWithHiddenWindows has no
 * such partner and is compared with itself at two sizes. Benchmarks that create game objects
 * destroy them again, since World::Frame would otherwise go on updating them in the next
 * benchmark.
 */
#include <benchmark/benchmark.h>

#include <functional>
#include <vector>

#include "CountingCanvas.h"
#include "ShippedAssets.h"
#include "app/EventManager.h"
#include "platform/scene/World.h"
#include "platform/sdl/SdlPainter.h"
#include "platform/services/Files.h"
#include "platform/ui/Ui.h"

// Each benchmark of the engine layer is followed by a plain loop that does the same work, for comparison.
// docs/architecture.md lists the expected ratios.

namespace {

constexpr CustomEventType TestEvent = CustomEventType::Change_FighterInfo;

struct Listener : Tracked {
    int eventCount = 0;
    // DoNotOptimize forces each increment to happen; otherwise the compiler could merge the ten
    // direct calls or drop them.
    virtual void OnEvent(BaseEventBody&) { benchmark::DoNotOptimize(++eventCount); }
};

void EventWithTenHandlers(benchmark::State& state) {
    // Created at full size, because the handlers keep pointers to the elements and a growing
    // vector would move them.
    std::vector<Listener> listeners(10);
    for (Listener& listener : listeners) EventManager::AddEventListener(TestEvent, {&listener, &Listener::OnEvent});
    for (auto _ : state) EventManager::DispatchSimpleEvent(TestEvent);
    // Removes the handlers while their listeners still exist, and leaves none behind for later
    // benchmarks.
    EventManager::ClearAllListener();
}
BENCHMARK(EventWithTenHandlers);

void TenDirectCalls(benchmark::State& state) {
    std::vector<Listener> listeners(10);
    for (auto _ : state) {
        // One new body for each round, shared by the ten calls.
        BaseEventBody body(TestEvent);
        for (Listener& listener : listeners) listener.OnEvent(body);
    }
}
BENCHMARK(TenDirectCalls);

constexpr int StepCount = 10;

struct Worker : Component {
    int stepCount = 0;
    // Suspends after every step, also after the tenth, so a routine must be resumed once more
    // after its last count before it ends.
    Routine CountSteps() {
        for (int i = 0; i < StepCount; ++i) {
            benchmark::DoNotOptimize(++stepCount);
            co_await NextFrame();
        }
    }
};

void ThousandRoutines(benchmark::State& state) {
    auto* worker = GameObject::CreateWith<Worker>("worker");
    for (auto _ : state) {
        for (int i = 0; i < 1000; ++i) worker->StartRoutine(worker->CountSteps());
        // As many frames as each routine has suspensions. One iteration thus covers 1000 routines
        // with 10 steps each, 10,000 steps in all.
        for (int i = 0; i < StepCount; ++i) World::Frame(0.01f);
    }
    Destroy(worker->gameObject);
}
BENCHMARK(ThousandRoutines);

void ThousandCallbacks(benchmark::State& state) {
    // Holds by hand what a coroutine keeps in its own frame: the position in the loop and the code
    // to continue with.
    struct CallbackState {
        int step = 0;
        std::function<bool(int&)> advance;
    };
    int stepCount = 0;
    for (auto _ : state) {
        std::vector<CallbackState> callbackStates;
        for (int i = 0; i < 1000; ++i)
            callbackStates.push_back({0, [&stepCount](int& step) {
                                          benchmark::DoNotOptimize(++stepCount);
                                          // Returns whether steps remain: true for steps 1 to 9,
                                          // false at step 10.
                                          return ++step < StepCount;
                                      }});
        // Each pass plays the part of a frame and advances every callback by one step. They all
        // began together, so the tenth pass erases all 1000 and ends the loop.
        while (!callbackStates.empty())
            std::erase_if(callbackStates,
                          [](CallbackState& callbackState) { return !callbackState.advance(callbackState.step); });
    }
}
BENCHMARK(ThousandCallbacks);

// Does as little as possible in OnFrame, so that the time is mostly that of the engine's walk over
// the objects.
struct Mover : Component {
    void OnFrame() override { gameObject->localPosition.x += 0.01f; }
};

void FrameOfTwoThousandObjects(benchmark::State& state) {
    // A common parent, so that destroying it at the end removes all 2000 objects.
    GameObject* root = GameObject::Create("root");
    for (int i = 0; i < 2000; ++i) GameObject::CreateWith<Mover>("mover", root);
    for (auto _ : state) World::Frame(0.01f);
    Destroy(root);
}
BENCHMARK(FrameOfTwoThousandObjects);

void MoveTwoThousandPoints(benchmark::State& state) {
    // Each point is allocated separately, so the loop follows one pointer per point, as it would
    // with objects, instead of running through contiguous memory.
    std::vector<std::unique_ptr<glm::vec3>> points;
    for (int i = 0; i < 2000; ++i) points.push_back(std::make_unique<glm::vec3>(0));
    for (auto _ : state) {
        for (const auto& point : points) {
            point->x += 0.01f;
            benchmark::DoNotOptimize(point->x);
        }
    }
}
BENCHMARK(MoveTwoThousandPoints);

// A frame with 100 moving objects and a projectile that is created and destroyed, while the objects of hidden windows
// exist (none or 12,000): hidden objects must cost nothing.
void FrameWithHiddenWindows(benchmark::State& state) {
    GameObject* windows = GameObject::Create("windows");
    for (int i = 0; i < state.range(0); ++i) GameObject::CreateWith<Mover>("part", windows);
    // Runs while the windows are still active, so that their parts have been through a frame
    // before they are hidden, like those of a window that was open earlier.
    World::Frame(0.01f);
    windows->SetActive(false);
    GameObject* field = GameObject::Create("field");
    for (int i = 0; i < 100; ++i) GameObject::CreateWith<Mover>("fighter", field);
    for (auto _ : state) {
        // Created and destroyed inside the timed loop, so that a cost of changing the set of
        // objects shows up too if it grows with the number of hidden ones.
        auto* projectile = GameObject::CreateWith<Mover>("missile", field);
        World::Frame(0.01f);
        Destroy(projectile->gameObject);
    }
    Destroy(field);
    Destroy(windows);
}
// The run with 0 hidden objects is the yardstick: the one with 12,000 should take about as long.
BENCHMARK(FrameWithHiddenWindows)->Arg(0)->Arg(12000);

// Records all draw calls, so that they can be repeated without the widgets.
class DrawCallRecorder : public Painter {
public:
    // Kept in the order of the calls, which a replay must follow: Push, Pop and the clip calls
    // affect the shapes between them.
    std::vector<std::function<void(Painter&)>> calls;

    void Push(glm::vec2 offset, float degrees, glm::vec2 scale, float alpha) override {
        // Captures by value, since the arguments no longer exist when the call is repeated.
        calls.emplace_back([=](Painter& to) { to.Push(offset, degrees, scale, alpha); });
    }
    void Pop() override {
        calls.emplace_back([](Painter& to) { to.Pop(); });
    }
    void PushClip(glm::vec2 center, glm::vec2 size) override {
        calls.emplace_back([=](Painter& to) { to.PushClip(center, size); });
    }
    void PopClip() override {
        calls.emplace_back([](Painter& to) { to.PopClip(); });
    }
    void Box(glm::vec2 center, glm::vec2 size, float radius, Color top, Color bottom) override {
        calls.emplace_back([=](Painter& to) { to.Box(center, size, radius, top, bottom); });
    }
    void Frame(glm::vec2 center, glm::vec2 size, float radius, float width, Color color) override {
        calls.emplace_back([=](Painter& to) { to.Frame(center, size, radius, width, color); });
    }
    void Shadow(glm::vec2 center, glm::vec2 size, float radius, float blur, Color color) override {
        calls.emplace_back([=](Painter& to) { to.Shadow(center, size, radius, blur, color); });
    }
    void Ellipse(glm::vec2 center, glm::vec2 radii, Color inner, Color outer) override {
        calls.emplace_back([=](Painter& to) { to.Ellipse(center, radii, inner, outer); });
    }
    void Ring(glm::vec2 center, glm::vec2 radii, float width, Color color) override {
        calls.emplace_back([=](Painter& to) { to.Ring(center, radii, width, color); });
    }
    void Line(glm::vec2 from, glm::vec2 to, float fromWidth, float toWidth, Color color) override {
        // The parameter is called painter here, because to is already the end of the line.
        calls.emplace_back([=](Painter& painter) { painter.Line(from, to, fromWidth, toWidth, color); });
    }
    void Fan(std::span<const glm::vec2> points, std::span<const Color> colors) override {
        // The spans only refer to the caller's memory, so the points and colors are copied into
        // vectors that the call owns.
        calls.emplace_back(
            [points = std::vector(points.begin(), points.end()),
             colors = std::vector(colors.begin(), colors.end())](Painter& to) { to.Fan(points, colors); });
    }
    void Draw(const Mesh& mesh, Color tint, float drawnFraction) override {
        calls.emplace_back([=](Painter& to) { to.Draw(mesh, tint, drawnFraction); });
    }
    // Answered at once and not recorded, since it draws nothing. Widgets that ask are therefore
    // recorded for a scale of one unit per pixel.
    float UnitsPerPixel() const override { return 1; }
    void Text(glm::vec2 position, std::string_view text, float size, Color color, glm::vec2 anchor) override {
        // Copies the characters, because a string_view doesn't keep them alive until the replay.
        calls.emplace_back(
            [=, text = std::string(text)](Painter& to) { to.Text(position, text, size, color, anchor); });
    }
};

// Creates a window of sixteen cards, each with an icon, texts, a bar and a button.
GameObject* CreateFullWindow() {
    UIRoot* root = UIRoot::Create();
    Layout ui(*GameObject::Create("window", root->gameObject));
    ui.WindowFrame("武将", 1100, 640);
    ui.Table(4, {}, [&] {
        for (int i = 0; i < 16; ++i) {
            ui.Card({.width = 190, .padding = 8}, [&] {
                ui.Row([&] {
                    ui.Sprite(48, 48, "hero" + std::to_string(i));
                    ui.Column([&] {
                        ui.Text("关羽", 20);
                        ui.Text("LV 30", 14, Theme::SecondaryText);
                    });
                });
                ui.Bar(160, 10)->Set(0.7f);
                ui.Button("升级", 100, 30);
            });
        }
    });
    // Returns the root rather than the window inside it, so that the caller's Destroy removes
    // both.
    return root->gameObject;
}

void DrawFullWindow(benchmark::State& state) {
    // Set before the window is created, because this benchmark doesn't call Program::Start, which
    // receives the folders elsewhere.
    Files::SetFolders(ShippedAssets(), "/tmp");
    GameObject* window = CreateFullWindow();
    CountingCanvas canvas;
    for (auto _ : state) {
        // A new painter for each frame and no PictureCache, so every iteration prepares all shapes
        // again.
        SdlPainter painter(canvas, {0, 0, 1280, 720});
        Ui::Draw(painter);
    }
    Destroy(window);
}
BENCHMARK(DrawFullWindow);

void ReplayDrawCalls(benchmark::State& state) {
    Files::SetFolders(ShippedAssets(), "/tmp");
    GameObject* window = CreateFullWindow();
    DrawCallRecorder recorder;
    Ui::Draw(recorder);
    // The recorder has its own copies of the arguments, so the widgets can go before the timing
    // starts. The loop then measures the painter without them.
    Destroy(window);
    CountingCanvas canvas;
    for (auto _ : state) {
        SdlPainter painter(canvas, {0, 0, 1280, 720});
        for (const auto& call : recorder.calls) call(painter);
    }
    // Counts all recorded calls, so Push, Pop and the clip calls are included along with the
    // visible shapes.
    state.counters["shapes"] = static_cast<double>(recorder.calls.size());
}
BENCHMARK(ReplayDrawCalls);

}  // namespace
