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
constexpr float Patience = 20;    // seconds until a step fails
constexpr float Haste = 8;        // speed relative to real time; a real server must still be able to reply in time
constexpr float Settling = 0.6f;  // seconds to wait before a screenshot, so that window animations have ended

std::string TakeWord(std::string& text) {
    const std::string word = text.substr(0, text.find(' '));
    text = Text::Trim(std::string_view(text).substr(word.size()));
    return word;
}

}  // namespace

Tour::Tour(std::string steps, std::string pictures) : m_steps(std::move(steps)), m_pictures(std::move(pictures)) {}

int Tour::Play() {
    std::error_code error;
    fs::create_directories(m_pictures, error);
    std::vector<std::string> files;
    for (const auto& entry : fs::directory_iterator(m_steps, error))
        if (entry.path().extension() == ".txt") files.push_back(entry.path().string());
    std::sort(files.begin(), files.end());
    if (files.empty()) {
        std::cout << "The tour has no steps: there is no .txt file in " << m_steps << std::endl;
        return 1;
    }
    for (const auto& entry : fs::directory_iterator(m_pictures, error))
        if (entry.path().extension() == ".png") fs::remove(entry.path(), error);

    for (const std::string& file : files)
        if (!PlayFile(file)) return 1;
    for (const LogLine& line : Log::LastLines()) {
        if (line.type != LogType::Exception && line.type != LogType::Assertion) continue;
        std::cout << "The tour came through, but this went wrong on the way: " << line.text << std::endl;
        return 1;
    }
    if (m_isFaulty) return 1;
    std::cout << "The tour came through. Its " << m_count << " pictures are in " << m_pictures << std::endl;
    return 0;
}

bool Tour::PlayFile(const std::string& file) {
    std::ifstream in(file);
    std::string line;
    for (int number = 1; std::getline(in, line); ++number) {
        const std::string step(Text::Trim(line));
        if (step.empty() || step.starts_with('#')) continue;
        if (PlayStep(step)) continue;
        SavePicture("failed");
        std::cout << "The tour stopped at " << fs::path(file).filename().string() << ", line " << number << ": \""
                  << step << "\" didn't come true.\nThe scene is " << Scenes::Current() << ", and this can be read:";
        for (const std::string& text : UiDriver::Texts()) std::cout << "\n    " << text;
        std::cout << std::endl;
        return false;
    }
    return true;
}

bool Tour::PlayStep(std::string step) {
    float patience = Patience;
    bool must = true;
    std::string what = TakeWord(step);
    if (what == "within") {
        patience = ParseFloat(TakeWord(step)).value_or(Patience);
        what = TakeWord(step);
    } else if (what == "maybe") {
        patience = 1;
    }
    if (what == "maybe") {
        must = false;
        what = TakeWord(step);
    }
    if (what == "seconds") {
        Run(ParseFloat(step).value_or(1));
        return true;
    }
    if (what == "follow") return Follow(step);
    if (what == "until") return Until(step, patience);
    if (what == "picture") {
        Run(Settling);
        SavePicture(step);
        return true;
    }
    for (float waited = 0; waited < patience; waited += FrameTime) {
        if (Try(what, step)) {
            Run(FrameTime);
            return true;
        }
        Run(FrameTime);
    }
    return !must;
}

bool Tour::Try(const std::string& what, const std::string& words) {
    if (what == "wait") return UiDriver::Sees(words);
    if (what == "gone") return !UiDriver::Sees(words);
    if (what == "tap") return UiDriver::FindAndTap(words);
    if (what == "scene") return Scenes::Current() == words;
    if (what == "type") {
        std::string text = words;
        const std::string input = TakeWord(text);
        return UiDriver::Type(input, text);
    }
    if (what == "hold") {
        const GameObject* found = UiDriver::Find(words);
        if (found) Input::Press(Ui::PlaceOf(found));
        return found != nullptr;
    }
    if (what == "release") {
        Input::Release(Input::Pointer());
        return true;
    }
    if (what == "back") {
        Device::SetBackKeyHeld(true);
        Run(FrameTime);
        Device::SetBackKeyHeld(false);
        return true;
    }
    return false;
}

bool Tour::Follow(const std::string& words) {
    constexpr float BetweenTaps = 0.3f, Gone = 4, TooLong = 120;
    float missed = 0;
    for (float followed = 0; followed < TooLong; followed += BetweenTaps) {
        missed = UiDriver::TapWhere(words) ? 0 : missed + BetweenTaps;
        if (missed > Gone) return true;
        Run(BetweenTaps);
    }
    return false;
}

bool Tour::Until(std::string names, float patience) {
    constexpr float BetweenTaps = 0.25f;
    const std::string goal = TakeWord(names);
    for (float waited = 0; waited < patience; waited += BetweenTaps) {
        if (UiDriver::Sees(goal)) return true;
        std::string left = names;
        while (!left.empty()) UiDriver::Tap(TakeWord(left));
        Run(BetweenTaps);
    }
    return false;
}

void Tour::Run(float seconds) {
    using Clock = std::chrono::steady_clock;
    for (float run = 0; run < seconds; run += FrameTime) {
        const auto due = Clock::now() + std::chrono::duration<float>(FrameTime / Haste);
        Program::Frame(FrameTime);
        std::this_thread::sleep_until(std::chrono::time_point_cast<Clock::duration>(due));
    }
}

void Tour::SavePicture(const std::string& name) {
    const std::string file = Format("{0:D2}-{1}.png", ++m_count, name);
    Snapshot::Save((fs::path(m_pictures) / file).string(), Program::Draw);
    if (const auto gap = Snapshot::FindGap(Ui::Draw)) {
        std::cout << file << " has no background at (" << gap->x << ", " << gap->y << ")" << std::endl;
        m_isFaulty = true;
    }
    const std::vector<std::string> unstable = FindUnstableLayout();
    if (unstable.empty()) return;
    m_isFaulty = true;
    std::cout << file << " isn't the same after a change of the screen's shape. " << unstable.size()
              << " widgets have moved: " << unstable.front() << std::endl;
}
