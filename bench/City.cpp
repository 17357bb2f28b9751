#include <benchmark/benchmark.h>
#include <spawn.h>
#include <sys/wait.h>

#include <chrono>
#include <string>
#include <thread>

#include "EmptyGame.h"
#include "NoCanvas.h"
#include "Server.h"
#include "ShippedAssets.h"
#include "app/ui/FullScreenWindow.h"
#include "city/MainCityManager.h"
#include "platform/program/Program.h"
#include "platform/program/UiDriver.h"
#include "platform/scene/Scenes.h"
#include "platform/sdl/Snapshot.h"

// Goals, both without drawing: at most half a second from the start of the process to the login, and at most a tenth of
// the frame time for a frame of the city.

namespace {

constexpr float FrameTime = 1 / 60.0f;

std::string AddressOf(const local_server::Server& server) {
    return "127.0.0.1:" + std::to_string(server.Port());
}

template <class Condition>
bool PlayUntil(Condition condition, int pause = 0) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) return false;
        Program::Frame(FrameTime);
        std::this_thread::sleep_for(std::chrono::milliseconds(pause));
    }
    return true;
}

}  // namespace

// The child process of the benchmark FromProcessStartToLogin: starts the game and exits with 0 when the login is shown.
int ReachLogin(const std::string& server, const std::string& writable) {
    Program::SetServer(server);
    Program::Start(ShippedAssets(), writable);
    PlayUntil([] { return UiDriver::Sees(Program::Title); });
    Program::Frame(10);  // skips the fade-in of the logo
    const bool reached = PlayUntil([] { return UiDriver::Sees("加入群聊"); });
    std::_Exit(reached ? 0 : 1);
}

static void FromProcessStartToLogin(benchmark::State& state) {
    const local_server::Server server(ShippedAssets());
    const Writable writable;
    std::string words[] = {"benchmarks", "start", AddressOf(server), writable.path};
    char* arguments[] = {words[0].data(), words[1].data(), words[2].data(), words[3].data(), nullptr};
    const auto start = [&] {
        pid_t process = 0;
        int status = 1;
        posix_spawn(&process, "/proc/self/exe", nullptr, nullptr, arguments, environ);
        waitpid(process, &status, 0);
        if (status != 0) state.SkipWithError("the login didn't appear");
    };
    start();  // warm-up, so that the files are in the system's cache
    for (auto _ : state) start();
}
BENCHMARK(FromProcessStartToLogin)->Unit(benchmark::kMillisecond)->UseRealTime();

// Measures drawing the current scene: microseconds, triangle corners and draw calls per frame.
static void Prepare(benchmark::State& state, const std::string& name) {
    constexpr int Frames = 200;
    NoCanvas canvas;
    PictureCache cache(canvas, 32 << 20);
    double seconds = 0;
    const auto draw = [&] {
        Program::Frame(FrameTime);
        const auto start = std::chrono::steady_clock::now();
        cache.BeginFrame();
        {
            SdlPainter painter(canvas, {0, 0, 1280, 720}, &cache);
            Program::Draw(painter);
        }
        seconds += std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    };
    for (int i = 0; i < 150; ++i) draw();
    seconds = 0;
    canvas.corners = canvas.calls = 0;
    for (int i = 0; i < Frames; ++i) draw();
    state.counters[name] = seconds * 1e6 / Frames;
    state.counters[name + " corners"] = static_cast<double>(canvas.corners) / Frames;
    state.counters[name + " calls"] = static_cast<double>(canvas.calls) / Frames;
}

// Returns the time to draw a frame into an image in memory, in microseconds.
static double Draw(const std::function<void(Painter&)>& draw) {
    constexpr int Frames = 100;
    Snapshot screen;
    screen.KeepPictures(32 << 20);
    for (int i = 0; i < Frames; ++i) screen.Paint(draw);
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < Frames; ++i) screen.Paint(draw);
    return std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - start).count() / Frames;
}

static void FillTheScreen(Painter& painter) {
    painter.Keep(&painter, [&] {
        for (int i = 0; i < 60; ++i) painter.Box({0, 0}, {1280, 720}, 0, Ink::Paper);  // as many shapes as a scene has
    });
}

// Benchmarks run in the alphabetical order of their files. This one must run before those that load the tables without
// a server: tables are only loaded once, and would then contain the address of another server.
static void FrameOfTheCity(benchmark::State& state) {
    const local_server::Server server(ShippedAssets());
    const Writable writable;
    Program::SetServer(AddressOf(server));
    Program::Start(ShippedAssets(), writable.path);
    const auto second = [] {
        for (int i = 0; i < 60; ++i) Program::Frame(FrameTime);
    };
    for (const char* button : {"close", "开始游戏", "确定", "进入乱世", "离开战场"}) {
        PlayUntil([&] { return UiDriver::Sees(button); }, 1);
        second();
        if (std::string_view(button) == "开始游戏") Prepare(state, "login");
        if (std::string_view(button) == "进入乱世") Prepare(state, "role");
        if (!PlayUntil([&] { return UiDriver::Tap(button); }, 1)) state.SkipWithError(button);
    }
    if (!PlayUntil([] { return Scenes::Current() == "MainCity"; }, 1)) state.SkipWithError("the city didn't appear");
    second();
    for (auto _ : state) Program::Frame(FrameTime);
    Prepare(state, "city");
    state.counters["city drawn, times a full picture"] = Draw(Program::Draw) / Draw(FillTheScreen);
    MainCityManager::Open(UIType::SighInWindow);
    Prepare(state, "sign-in");
    MainCityManager::Instance()->Window(UIType::SighInWindow)->Hide();
    MainCityManager::Open(UIType::MainTask);
    Prepare(state, "tasks");
    Program::End();
}
// A fixed number of iterations, since the game can only be started once in a process.
BENCHMARK(FrameOfTheCity)->Unit(benchmark::kMicrosecond)->Iterations(5000);
