#include <benchmark/benchmark.h>

#include <functional>
#include <vector>

#include "NoCanvas.h"
#include "ShippedAssets.h"
#include "app/EventManager.h"
#include "platform/scene/World.h"
#include "platform/sdl/SdlPainter.h"
#include "platform/services/Files.h"
#include "platform/ui/Ui.h"

// Each benchmark of the engine layer is followed by a plain loop that does the same work, for comparison.
// docs/architecture.md lists the expected ratios.

namespace {

constexpr CustomEventType Event = CustomEventType::Change_FighterInfo;

struct Listener : Tracked {
    int heard = 0;
    virtual void Hear(BaseEventBody&) { benchmark::DoNotOptimize(++heard); }
};

void EventWithTenHandlers(benchmark::State& state) {
    std::vector<Listener> listeners(10);
    for (Listener& listener : listeners) EventManager::AddEventListener(Event, {&listener, &Listener::Hear});
    for (auto _ : state) EventManager::DispatchSimpleEvent(Event);
    EventManager::ClearAllListener();
}
BENCHMARK(EventWithTenHandlers);

void TenCalls(benchmark::State& state) {
    std::vector<Listener> listeners(10);
    for (auto _ : state) {
        BaseEventBody body(Event);
        for (Listener& listener : listeners) listener.Hear(body);
    }
}
BENCHMARK(TenCalls);

constexpr int Steps = 10;

struct Worker : Component {
    int done = 0;
    Routine Work() {
        for (int i = 0; i < Steps; ++i) {
            benchmark::DoNotOptimize(++done);
            co_await NextFrame();
        }
    }
};

void ThousandRoutines(benchmark::State& state) {
    auto* worker = GameObject::With<Worker>("worker");
    for (auto _ : state) {
        for (int i = 0; i < 1000; ++i) worker->StartRoutine(worker->Work());
        for (int i = 0; i < Steps; ++i) World::Frame(0.01f);
    }
    Destroy(worker->gameObject);
}
BENCHMARK(ThousandRoutines);

void ThousandCounters(benchmark::State& state) {
    struct Work {
        int step = 0;
        std::function<bool(int&)> next;
    };
    int done = 0;
    for (auto _ : state) {
        std::vector<Work> works;
        for (int i = 0; i < 1000; ++i)
            works.push_back({0, [&done](int& step) {
                                 benchmark::DoNotOptimize(++done);
                                 return ++step < Steps;
                             }});
        while (!works.empty()) std::erase_if(works, [](Work& work) { return !work.next(work.step); });
    }
}
BENCHMARK(ThousandCounters);

struct Mover : Component {
    void OnFrame() override { gameObject->localPosition.x += 0.01f; }
};

void FrameOfTwoThousandObjects(benchmark::State& state) {
    GameObject* root = GameObject::Create("root");
    for (int i = 0; i < 2000; ++i) GameObject::With<Mover>("mover", root);
    for (auto _ : state) World::Frame(0.01f);
    Destroy(root);
}
BENCHMARK(FrameOfTwoThousandObjects);

void TwoThousandMoves(benchmark::State& state) {
    std::vector<std::unique_ptr<glm::vec3>> places;
    for (int i = 0; i < 2000; ++i) places.push_back(std::make_unique<glm::vec3>(0));
    for (auto _ : state) {
        for (const auto& place : places) {
            place->x += 0.01f;
            benchmark::DoNotOptimize(place->x);
        }
    }
}
BENCHMARK(TwoThousandMoves);

// A frame with 100 moving objects and a projectile that is created and destroyed, while the objects of hidden windows
// exist (none or 12,000): hidden objects must cost nothing.
void FrameBesideHiddenWindows(benchmark::State& state) {
    GameObject* windows = GameObject::Create("windows");
    for (int i = 0; i < state.range(0); ++i) GameObject::With<Mover>("part", windows);
    World::Frame(0.01f);
    windows->SetActive(false);
    GameObject* field = GameObject::Create("field");
    for (int i = 0; i < 100; ++i) GameObject::With<Mover>("fighter", field);
    for (auto _ : state) {
        auto* missile = GameObject::With<Mover>("missile", field);
        World::Frame(0.01f);
        Destroy(missile->gameObject);
    }
    Destroy(field);
    Destroy(windows);
}
BENCHMARK(FrameBesideHiddenWindows)->Arg(0)->Arg(12000);

// Records all draw calls, so that they can be repeated without the widgets.
class Recorder : public Painter {
public:
    std::vector<std::function<void(Painter&)>> calls;

    void Push(glm::vec2 move, float degrees, glm::vec2 scale, float alpha) override {
        calls.emplace_back([=](Painter& to) { to.Push(move, degrees, scale, alpha); });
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
        calls.emplace_back([=](Painter& painter) { painter.Line(from, to, fromWidth, toWidth, color); });
    }
    void Fan(std::span<const glm::vec2> points, std::span<const Color> colors) override {
        calls.emplace_back(
            [points = std::vector(points.begin(), points.end()),
             colors = std::vector(colors.begin(), colors.end())](Painter& to) { to.Fan(points, colors); });
    }
    void Draw(const Mesh& mesh, Color tint, float part) override {
        calls.emplace_back([=](Painter& to) { to.Draw(mesh, tint, part); });
    }
    float Pixel() const override { return 1; }
    void Text(glm::vec2 place, std::string_view text, float size, Color color, glm::vec2 anchor) override {
        calls.emplace_back([=, text = std::string(text)](Painter& to) { to.Text(place, text, size, color, anchor); });
    }
};

// Creates a window of sixteen cards, each with an icon, texts, a bar and a button.
GameObject* FullWindow() {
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
                        ui.Text("LV 30", 14, Theme::Soft);
                    });
                });
                ui.Bar(160, 10)->Set(0.7f);
                ui.Button("升级", 100, 30);
            });
        }
    });
    return root->gameObject;
}

void DrawAFullWindow(benchmark::State& state) {
    Files::SetFolders(ShippedAssets(), "/tmp");
    GameObject* window = FullWindow();
    NoCanvas canvas;
    for (auto _ : state) {
        SdlPainter painter(canvas, {0, 0, 1280, 720});
        Ui::Draw(painter);
    }
    Destroy(window);
}
BENCHMARK(DrawAFullWindow);

void DrawTheSameShapes(benchmark::State& state) {
    Files::SetFolders(ShippedAssets(), "/tmp");
    GameObject* window = FullWindow();
    Recorder recorder;
    Ui::Draw(recorder);
    Destroy(window);
    NoCanvas canvas;
    for (auto _ : state) {
        SdlPainter painter(canvas, {0, 0, 1280, 720});
        for (const auto& call : recorder.calls) call(painter);
    }
    state.counters["shapes"] = static_cast<double>(recorder.calls.size());
}
BENCHMARK(DrawTheSameShapes);

}  // namespace
