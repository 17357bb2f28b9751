#include <benchmark/benchmark.h>
#include <spawn.h>
#include <sys/wait.h>

#include <chrono>
#include <string>
#include <thread>

#include "CountingCanvas.h"
#include "EmptyGame.h"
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

constexpr float FrameSeconds = 1 / 60.0f;

std::string AddressOf(const local_server::Server& server) {
    return "127.0.0.1:" + std::to_string(server.Port());
}

template <class Condition>
bool RunFramesUntil(Condition condition, int pauseMilliseconds = 0) {
    const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(30);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > deadline) return false;
        Program::Frame(FrameSeconds);
        std::this_thread::sleep_for(std::chrono::milliseconds(pauseMilliseconds));
    }
    return true;
}

}  // namespace

// The child process of the benchmark FromProcessStartToLogin: starts the game and exits with 0 when the login is shown.
int RunUntilLogin(const std::string& server, const std::string& writableFolder) {
    Program::SetServer(server);
    Program::Start(ShippedAssets(), writableFolder);
    RunFramesUntil([] { return UiDriver::IsVisible(Program::Title); });
    Program::Frame(10);  // skips the fade-in of the logo
    const bool hasReachedLogin = RunFramesUntil([] { return UiDriver::IsVisible("加入群聊"); });
    std::_Exit(hasReachedLogin ? 0 : 1);
}

static void FromProcessStartToLogin(benchmark::State& state) {
    const local_server::Server server(ShippedAssets());
    const TemporaryFolder temporaryFolder;
    std::string argumentTexts[] = {"benchmarks", "start", AddressOf(server), temporaryFolder.path};
    char* arguments[] = {argumentTexts[0].data(), argumentTexts[1].data(), argumentTexts[2].data(),
                         argumentTexts[3].data(), nullptr};
    const auto startProcess = [&] {
        pid_t process = 0;
        int status = 1;
        posix_spawn(&process, "/proc/self/exe", nullptr, nullptr, arguments, environ);
        waitpid(process, &status, 0);
        if (status != 0) state.SkipWithError("the login didn't appear");
    };
    startProcess();  // warm-up, so that the files are in the system's cache
    for (auto _ : state) startProcess();
}
BENCHMARK(FromProcessStartToLogin)->Unit(benchmark::kMillisecond)->UseRealTime();

// Measures drawing the current scene: microseconds, triangle corners and draw calls per frame.
static void MeasureDrawCalls(benchmark::State& state, const std::string& name) {
    constexpr int FrameCount = 200;
    CountingCanvas canvas;
    PictureCache cache(canvas, 32 << 20);
    double seconds = 0;
    const auto drawFrame = [&] {
        Program::Frame(FrameSeconds);
        const auto startTime = std::chrono::steady_clock::now();
        cache.BeginFrame();
        {
            SdlPainter painter(canvas, {0, 0, 1280, 720}, &cache);
            Program::Draw(painter);
        }
        seconds += std::chrono::duration<double>(std::chrono::steady_clock::now() - startTime).count();
    };
    for (int i = 0; i < 150; ++i) drawFrame();
    seconds = 0;
    canvas.vertexCount = canvas.drawCallCount = 0;
    for (int i = 0; i < FrameCount; ++i) drawFrame();
    state.counters[name] = seconds * 1e6 / FrameCount;
    state.counters[name + " corners"] = static_cast<double>(canvas.vertexCount) / FrameCount;
    state.counters[name + " calls"] = static_cast<double>(canvas.drawCallCount) / FrameCount;
}

// Returns the time to draw a frame into an image in memory, in microseconds.
static double MeasureDrawTime(const std::function<void(Painter&)>& drawScene) {
    constexpr int FrameCount = 100;
    Snapshot screen;
    screen.EnablePictureCache(32 << 20);
    for (int i = 0; i < FrameCount; ++i) screen.Paint(drawScene);
    const auto startTime = std::chrono::steady_clock::now();
    for (int i = 0; i < FrameCount; ++i) screen.Paint(drawScene);
    return std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - startTime).count() / FrameCount;
}

static void DrawFullScreenBoxes(Painter& painter) {
    painter.DrawCached(&painter, [&] {
        for (int i = 0; i < 60; ++i) painter.Box({0, 0}, {1280, 720}, 0, Ink::Paper);  // as many shapes as a scene has
    });
}

// Benchmarks run in the alphabetical order of their files. This one must run before those that load the tables without
// a server: tables are only loaded once, and would then contain the address of another server.
static void FrameOfTheCity(benchmark::State& state) {
    const local_server::Server server(ShippedAssets());
    const TemporaryFolder temporaryFolder;
    Program::SetServer(AddressOf(server));
    Program::Start(ShippedAssets(), temporaryFolder.path);
    const auto runOneSecond = [] {
        for (int i = 0; i < 60; ++i) Program::Frame(FrameSeconds);
    };
    for (const char* button : {"close", "开始游戏", "确定", "进入乱世", "离开战场"}) {
        RunFramesUntil([&] { return UiDriver::IsVisible(button); }, 1);
        runOneSecond();
        if (std::string_view(button) == "开始游戏") MeasureDrawCalls(state, "login");
        if (std::string_view(button) == "进入乱世") MeasureDrawCalls(state, "role");
        if (!RunFramesUntil([&] { return UiDriver::Tap(button); }, 1)) state.SkipWithError(button);
    }
    if (!RunFramesUntil([] { return Scenes::Current() == "MainCity"; }, 1))
        state.SkipWithError("the city didn't appear");
    runOneSecond();
    for (auto _ : state) Program::Frame(FrameSeconds);
    MeasureDrawCalls(state, "city");
    state.counters["city drawn, times a full picture"] =
        MeasureDrawTime(Program::Draw) / MeasureDrawTime(DrawFullScreenBoxes);
    MainCityManager::Open(UIType::SighInWindow);
    MeasureDrawCalls(state, "sign-in");
    MainCityManager::Instance()->Window(UIType::SighInWindow)->Hide();
    MainCityManager::Open(UIType::MainTask);
    MeasureDrawCalls(state, "tasks");
    Program::End();
}
// A fixed number of iterations, since the game can only be started once in a process.
BENCHMARK(FrameOfTheCity)->Unit(benchmark::kMicrosecond)->Iterations(5000);
