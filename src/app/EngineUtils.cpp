/*
 * Stateless helpers for timers, Unix time, text, random draws, files, logging and scene objects.
 * The timers are coroutines that suspend and then call a handler; the ticking countdown corrects
 * itself against the clock through GetLeftTime, which rests on GetCompleteSeconds. The time
 * formatters treat negative input as 0. StringToIntMap builds on String_To_IntArray, so unreadable
 * numbers become 0 there too.
 */
#include "app/EngineUtils.h"

#include <algorithm>
#include <random>

#include "app/texts/TextManger.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/base/Random.h"
#include "platform/base/Text.h"
#include "platform/field/Renderer.h"
#include "platform/scene/GameObject.h"
#include "platform/scene/Time.h"
#include "platform/services/Files.h"
#include "platform/ui/Screen.h"

// onDelayEnd is called without a check, so unlike the handlers of the other timers it must not be
// empty.
Routine EngineUtils::DelayExcuteIgnoreTimeScale(float time, TimeEndHandler onDelayEnd) {
    while (time > 0) {
        time -= Time::UnscaledDelta();
        co_await NextFrame();
    }
    onDelayEnd();
}

Routine EngineUtils::TimeCountDown(float time, TimeEndHandler endHandle) {
    if (time > 0) {
        co_await Seconds(time);
    } else {
        // Suspends even for 0, so that endHandle never runs inside the call that starts the
        // routine.
        co_await NextFrame();
    }
    if (endHandle) endHandle();
}

Routine EngineUtils::TimeTickCountDown(int time, TimeTickHandler secHandle, TimeEndHandler endHandle) {
    const int totalSeconds = time, startTime = GetTimeNow();
    while (time > 0) {
        co_await Seconds(1);
        // The count falls by at least one per tick, and by more if the clock has moved on. Started
        // with 10 at second 1000, it shows 9 after the first tick; if the phone then sleeps until
        // 1007, six complete seconds have passed and min(8, 4) gives 4.
        time = std::min(time - 1, GetLeftTime(totalSeconds, startTime));
        // The final 0 is not reported here, since endHandle stands for it.
        if (time > 0 && secHandle) secHandle(time);
    }
    if (endHandle) endHandle();
}

Routine EngineUtils::TimeTickAdd(int time, TimeTickHandler secHandle) {
    // A start of 0 or less ends at once. Otherwise the starting value is reported first: 5 gives 5
    // after one second, then 6.
    for (; time > 0; ++time) {
        co_await Seconds(1);
        if (secHandle) secHandle(time);
    }
}

Routine EngineUtils::UntilNextFrameDo(TimeEndHandler doAction) {
    co_await NextFrame();
    if (doAction) doAction();
}

int EngineUtils::GetTimeNow() {
    return static_cast<int>(Clock::Now());
}

int EngineUtils::GetLeftTime(int CDTime, int RequestTime) {
    if (RequestTime == 0) return 0;  // no server time received yet
    // With a CDTime of 60 reported at 1000, the result at 1010 is 51, because GetCompleteSeconds
    // counts 9.
    const int elapsedSeconds = GetCompleteSeconds(RequestTime);
    return CDTime > elapsedSeconds ? CDTime - elapsedSeconds : 0;
}

// Unix time exceeds an int in 2038 and wraps around; differences stay correct.
int EngineUtils::GetCompleteSeconds(int64_t startTime) {
    // The lower bound of 1 also covers a start in the future: differences of -3, 0 and 1 all give
    // 0, and 2 gives 1.
    return std::max(static_cast<int>(Clock::Now() - startTime), 1) - 1;
}

DateTime EngineUtils::GetDateTime(int sec) {
    return {sec};
}

std::string EngineUtils::FormatTimeToMinute(int time) {
    time = std::max(time, 0);
    // Minutes run on past the hour: 3725 gives "62:05".
    return Format("{0:D2}:{1:D2}", time / 60, time % 60);
}

std::string EngineUtils::FormatTimeToHour(int time) {
    time = std::max(time, 0);
    // Hours run on past the day: 90061 gives "25:01:01".
    return Format("{0:D2}:{1:D2}:{2:D2}", time / 3600, time % 3600 / 60, time % 60);
}

std::string EngineUtils::FormatTimeToCHN(int time) {
    time = std::max(time, 0);
    // Passes days, hours and minutes in this order and drops the seconds: 93784 gives 1, 2 and 3.
    return Format(TextManger::CHNTime, time / 86400, time % 86400 / 3600, time % 3600 / 60);
}

std::string EngineUtils::ColorToHex(const Color& color) {
    // Clamping keeps each channel at two hex digits even for values outside 0 to 1. 0.5 becomes
    // 127.5, rounds to 128 and is written as 80.
    const auto toByte = [](float channel) { return std::clamp(RoundHalfEven(channel * 255), 0, 255); };
    return Format("{0:X2}{1:X2}{2:X2}", toByte(color.r), toByte(color.g), toByte(color.b));
}

std::string EngineUtils::ColorSurrondText(const Color& color, std::string_view text) {
    return "[" + ColorToHex(color) + "]" + std::string(text) + "[-]";
}

std::string EngineUtils::GetVipLvStr(int vipLv) {
    // Levels above 10 are counted anew: 10 is "VIP 10", 11 is "SVIP 1".
    return vipLv > 10 ? "SVIP " + std::to_string(vipLv - 10) : "VIP " + std::to_string(vipLv);
}

bool EngineUtils::ProbabilityHappen(int probability) {
    // The draw starts at 1, so 0 percent never succeeds and 100 percent always does.
    return probability >= Random::Range(1, 100);
}

// The type of the argument picks the overload: 1 means one percent, 1.0f means certain.
bool EngineUtils::ProbabilityHappen(float probability) {
    return Random::Fraction() <= std::clamp(probability, 0.0f, 1.0f);
}

std::string EngineUtils::GetRandomAccount() {
    std::random_device system;
    std::uniform_int_distribution letter(0, 24);
    std::string account;
    for (int i = 0; i < 5; ++i) account += static_cast<char>('a' + letter(system));
    // Five letters and an unsigned 32-bit number make at most 15 characters.
    return account + std::to_string(static_cast<uint32_t>(system()));
}

std::optional<std::vector<int>> EngineUtils::String_To_IntArray(std::string_view text, char split) {
    if (text.empty() || text == "null") return {};
    std::vector<int> numbers;
    for (const std::string& part : Text::Split(text, std::string_view(&split, 1))) {
        // An unreadable part keeps its place as 0, so later numbers don't shift: "3,x,5" gives 3,
        // 0, 5.
        numbers.push_back(ParseInt(part).value_or(0));
    }
    return numbers;
}

void EngineUtils::StringToIntMap(std::string_view str, OrderedMap<int, int>& map) {
    for (const std::string& part : Text::Split(str, ";")) {
        const auto numbers = String_To_IntArray(part, ',');
        // Parts with fewer than two numbers are skipped and further numbers ignored:
        // "1,10;2;3,30,9" gives 1 to 10 and 3 to 30.
        if (numbers && numbers->size() >= 2) map.Add((*numbers)[0], (*numbers)[1]);
    }
}

bool EngineUtils::TryParseInt(std::string_view inputStr, int& result) {
    // Set before the check, so that result is 0 rather than stale when the text is rejected.
    result = 0;
    const std::string_view digits = inputStr.starts_with('-') ? inputStr.substr(1) : inputStr;
    // The empty text needs its own test, since it contains no wrong character either.
    if (inputStr.empty() || digits.find_first_not_of("0123456789") != std::string_view::npos) return false;
    result = ParseInt(inputStr).value_or(0);
    return true;
}

std::string EngineUtils::ReadFile(const std::string& filename) {
    return Files::Read(filename).Text();
}

std::string EngineUtils::GetSteamAssetPath() {
    return Files::AssetsFolder() + "/";
}

void EngineUtils::Log(std::string_view text) {
    ::Log::Line(text);
}

void EngineUtils::LogWarning(std::string_view text) {
    ::Log::Warning(text);
}

void EngineUtils::LogError(std::string_view text) {
    ::Log::Error(text);
}

void EngineUtils::ResetTransform(GameObject* target) {
    target->localPosition = glm::vec3(0);
    // The first argument of glm::quat is w, so this is the identity rotation.
    target->localRotation = glm::quat(1, 0, 0, 0);
    target->localScale = glm::vec3(1);
}

void EngineUtils::ChangeLayerRecursive(GameObject* target, int layer) {
    target->SetLayerRecursively(layer);
}

void EngineUtils::SearchAllRenderer(GameObject* go, std::vector<Renderer*>& target) {
    const std::vector<Renderer*> found = go->FindAllInSubtree<Renderer>(true);
    target.insert(target.end(), found.begin(), found.end());
}

GameObject* EngineUtils::GetPickeGameObjectInCamera(glm::vec2 screenPos, const Camera* cam) {
    return GetPickeGameObjectInCamera(screenPos, Collisions::AllLayers, cam);
}

GameObject* EngineUtils::GetPickeGameObjectInCamera(glm::vec2 screenPos, unsigned mask, const Camera* cam) {
    if (!cam) cam = Camera::Main();
    // Without a given or a main camera nothing can be picked, and the result is null.
    return cam ? Collisions::PickObject(cam->ToRay(screenPos), mask) : nullptr;
}

glm::vec2 EngineUtils::WorldToUI_PostionMapping(const Camera& mainCam, const glm::vec3& worldPos, float uiScreenWidth,
                                                float uiScreenHeight) {
    // Turns the screen position into a share of the screen and scales that: x 480 of 1920 is a
    // quarter, or 320 on an interface 1280 wide.
    return glm::vec2(mainCam.ToScreen(worldPos)) / Screen::Size() * glm::vec2(uiScreenWidth, uiScreenHeight);
}
