/*
 * Plays the step files one after the other and turns the outcome into an exit code. PlayFile reads
 * the lines, and PlayStep takes off the prefixes and then either runs a command of its own or
 * repeats TryCommand frame by frame until it succeeds or the time is up. Time is counted in the
 * seconds handed to the frames, not by the clock. A failed step stops the tour at once, while
 * faults found by SavePicture are remembered in m_hasLayoutFault and make it fail at the end.
 */
#include "platform/program/Tour.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <thread>

#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/program/Program.h"
#include "platform/program/ShapeCheck.h"
#include "platform/program/UiDriver.h"
#include "platform/scene/Scenes.h"
#include "platform/sdl/Snapshot.h"
#include "platform/services/Device.h"
#include "platform/ui/Input.h"
#include "platform/ui/UIRoot.h"

namespace fs = std::filesystem;

namespace {

constexpr float FrameTime = 1 / 60.0f;
constexpr float DefaultMaxWait = 20;   // seconds until a step fails
constexpr float SpeedFactor = 8;       // speed relative to real time; a real server must still be able to reply in time
constexpr float SettleSeconds = 0.6f;  // seconds to wait before a screenshot, so that window animations have ended

// Moves the first word out of the text: "maybe tap 跳过" returns "maybe" and leaves "tap 跳过".
// Without a space, the whole text is the word and nothing remains, so an empty text gives an empty
// word.
std::string TakeFirstWord(std::string& text) {
    const std::string word = text.substr(0, text.find(' '));
    text = Text::Trim(std::string_view(text).substr(word.size()));
    return word;
}

}  // namespace

Tour::Tour(std::string stepsFolder, std::string picturesFolder)
    : m_stepsFolder(std::move(stepsFolder)), m_picturesFolder(std::move(picturesFolder)) {}

int Tour::Play() {
    std::error_code error;
    fs::create_directories(m_picturesFolder, error);
    std::vector<std::string> files;
    // With an error code, a folder that can't be opened gives no entries instead of an exception,
    // and the tour ends with the message below.
    for (const auto& entry : fs::directory_iterator(m_stepsFolder, error))
        if (entry.path().extension() == ".txt") files.push_back(entry.path().string());
    // A folder lists its files in no particular order. The names are compared as text, so "10.txt"
    // comes before "2.txt".
    std::sort(files.begin(), files.end());
    if (files.empty()) {
        std::cout << "The tour has no steps: there is no .txt file in " << m_stepsFolder << std::endl;
        return 1;
    }
    // Old pictures are removed only once there are steps to play, so a wrong steps folder doesn't
    // cost the pictures of the last tour.
    for (const auto& entry : fs::directory_iterator(m_picturesFolder, error))
        if (entry.path().extension() == ".png") fs::remove(entry.path(), error);

    for (const std::string& file : files)
        if (!PlayFile(file)) return 1;
    // The steps can all succeed although the game has logged an exception or an assertion, so the
    // log has a say in the result too.
    for (const LogLine& line : Log::LastLines()) {
        if (line.type != LogType::Exception && line.type != LogType::Assertion) continue;
        std::cout << "The tour came through, but this went wrong on the way: " << line.text << std::endl;
        return 1;
    }
    // SavePicture has already printed what is wrong.
    if (m_hasLayoutFault) return 1;
    std::cout << "The tour came through. Its " << m_pictureCount << " pictures are in " << m_picturesFolder
              << std::endl;
    return 0;
}

bool Tour::PlayFile(const std::string& file) {
    std::ifstream stream(file);
    std::string line;
    // Empty lines and comments are counted too, so that the number in the message matches the text
    // file.
    for (int lineNumber = 1; std::getline(stream, line); ++lineNumber) {
        const std::string step(Text::Trim(line));
        if (step.empty() || step.starts_with('#')) continue;
        if (PlayStep(step)) continue;
        SavePicture("failed");
        std::cout << "The tour stopped at " << fs::path(file).filename().string() << ", line " << lineNumber << ": \""
                  << step << "\" didn't come true.\nThe scene is " << Scenes::Current() << ", and this can be read:";
        for (const std::string& text : UiDriver::Texts()) std::cout << "\n    " << text;
        std::cout << std::endl;
        return false;
    }
    return true;
}

bool Tour::PlayStep(std::string step) {
    float maxWaitSeconds = DefaultMaxWait;
    bool isRequired = true;
    std::string command = TakeFirstWord(step);
    // "within" has to come before "maybe". In "within 5 maybe tap 跳过" the first branch sets five
    // seconds and leaves "maybe" as the command, which the next condition takes off. A "maybe" at
    // the start sets one second first and then passes through the same condition.
    if (command == "within") {
        maxWaitSeconds = ParseFloat(TakeFirstWord(step)).value_or(DefaultMaxWait);
        command = TakeFirstWord(step);
    } else if (command == "maybe") {
        maxWaitSeconds = 1;
    }
    if (command == "maybe") {
        isRequired = false;
        command = TakeFirstWord(step);
    }
    // The commands from here to "picture" return directly, so "maybe" doesn't turn their failure
    // into a success. Of these, only "until" heeds the time limit.
    if (command == "seconds") {
        RunFrames(ParseFloat(step).value_or(1));
        return true;
    }
    if (command == "follow") return TapWhileVisible(step);
    if (command == "until") return TapUntilVisible(step, maxWaitSeconds);
    if (command == "picture") {
        RunFrames(SettleSeconds);
        SavePicture(step);
        return true;
    }
    // Tries before it waits, so a condition that is already true costs no waiting time. The frame
    // after a success lets the game react before the next step looks at the screen.
    for (float waited = 0; waited < maxWaitSeconds; waited += FrameTime) {
        if (TryCommand(command, step)) {
            RunFrames(FrameTime);
            return true;
        }
        RunFrames(FrameTime);
    }
    return !isRequired;
}

// Called again in each frame until it returns true. An unknown command is never true and therefore
// fails like a step that runs out of time.
bool Tour::TryCommand(const std::string& command, const std::string& target) {
    if (command == "wait") return UiDriver::IsVisible(target);
    if (command == "gone") return !UiDriver::IsVisible(target);
    if (command == "tap") return UiDriver::FindAndTap(target);
    if (command == "scene") return Scenes::Current() == target;
    if (command == "type") {
        std::string text = target;
        const std::string input = TakeFirstWord(text);
        return UiDriver::Type(input, text);
    }
    if (command == "hold") {
        const GameObject* found = UiDriver::Find(target);
        // The pointer stays down after this step, and the frames of later steps run with it
        // pressed until "release" lifts it where it is.
        if (found) Input::Press(Ui::PositionOf(found));
        return found != nullptr;
    }
    if (command == "release") {
        Input::Release(Input::PointerPosition());
        return true;
    }
    if (command == "back") {
        // The key must be held while a frame runs, or the game would never see it pressed.
        Device::SetBackKeyHeld(true);
        RunFrames(FrameTime);
        Device::SetBackKeyHeld(false);
        return true;
    }
    return false;
}

bool Tour::TapWhileVisible(const std::string& target) {
    constexpr float TapInterval = 0.3f, MissingSeconds = 4, MaxSeconds = 120;
    float secondsMissing = 0;
    for (float elapsed = 0; elapsed < MaxSeconds; elapsed += TapInterval) {
        // The object may vanish briefly between two taps, so only a longer absence ends the step.
        // Each miss adds 0.3 seconds and a hit resets the sum: 13 misses in a row make 3.9
        // seconds, the 14th exceeds the limit of 4. An object that never appears therefore
        // succeeds as well, but one that keeps appearing for 120 seconds fails.
        secondsMissing = UiDriver::TapAtPositionOf(target) ? 0 : secondsMissing + TapInterval;
        if (secondsMissing > MissingSeconds) return true;
        RunFrames(TapInterval);
    }
    return false;
}

bool Tour::TapUntilVisible(std::string names, float maxWait) {
    constexpr float TapInterval = 0.25f;
    // In "until 胜利 nextBtn skill" the goal is "胜利", and the other two are tapped in this order in
    // every round. As words are split at spaces, neither the goal nor a name can contain one.
    const std::string goalText = TakeFirstWord(names);
    for (float waited = 0; waited < maxWait; waited += TapInterval) {
        if (UiDriver::IsVisible(goalText)) return true;
        // Works on a copy, since taking the words uses it up. The results of the taps are ignored,
        // because a name may well be absent in some rounds.
        std::string remaining = names;
        while (!remaining.empty()) UiDriver::Tap(TakeFirstWord(remaining));
        RunFrames(TapInterval);
    }
    return false;
}

void Tour::RunFrames(float seconds) {
    using Clock = std::chrono::steady_clock;
    // A call with FrameTime runs exactly one frame, a call with 0 none.
    for (float elapsed = 0; elapsed < seconds; elapsed += FrameTime) {
        const auto frameEnd = Clock::now() + std::chrono::duration<float>(FrameTime / SpeedFactor);
        Program::Frame(FrameTime);
        std::this_thread::sleep_until(std::chrono::time_point_cast<Clock::duration>(frameEnd));
    }
}

void Tour::SavePicture(const std::string& name) {
    // The number is raised first, so the first picture is "01-login.png" for "picture login".
    const std::string file = Format("{0:D2}-{1}.png", ++m_pictureCount, name);
    Snapshot::Save((fs::path(m_picturesFolder) / file).string(), Program::Draw);
    // Draws the interface without the paper that Program::Draw puts below it, which would hide a
    // gap.
    if (const auto gap = Snapshot::FindTransparentPosition(Ui::Draw)) {
        std::cout << file << " has no background at (" << gap->x << ", " << gap->y << ")" << std::endl;
        m_hasLayoutFault = true;
    }
    // Comes after the screenshot, because it runs frames and changes the screen size for a while.
    const std::vector<std::string> unstableWidgets = FindUnstableLayout();
    if (unstableWidgets.empty()) return;
    m_hasLayoutFault = true;
    std::cout << file << " isn't the same after a change of the screen's shape. " << unstableWidgets.size()
              << " widgets have moved: " << unstableWidgets.front() << std::endl;
}
