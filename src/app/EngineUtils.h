#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/OrderedMap.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Routine.h"
#include "platform/services/Clock.h"
#include "platform/ui/Color.h"

class GameObject;
class Renderer;

using TimeEndHandler = std::function<void()>;
using TimeTickHandler = std::function<void(int time)>;

// Utilities for the whole game. The timers are routines: start them from a component, with which they end.
//
//     StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(0.2f, [this] { view->Show(); }));
struct EngineUtils {
    // Waits in unscaled seconds; for 0 or less, onDelayEnd is called immediately.
    static Routine DelayExcuteIgnoreTimeScale(float time, TimeEndHandler onDelayEnd);
    // Waits in scaled seconds, at least until the next frame.
    static Routine TimeCountDown(float time, TimeEndHandler endHandle);
    // Counts down in scaled seconds and calls secHandle with each count, endHandle at 0. It continues while the phone
    // sleeps, so use it for waiting times of the server, not for battles.
    static Routine TimeTickCountDown(int time, TimeTickHandler secHandle, TimeEndHandler endHandle);
    // Counts up in scaled seconds and calls secHandle with each count.
    static Routine TimeTickAdd(int time, TimeTickHandler secHandle);
    static Routine UntilNextFrameDo(TimeEndHandler doAction);

    static int GetTimeNow();  // Unix time
    // Seconds that are left of a time that the server reported at RequestTime. Never ends before the server's own
    // count.
    static int GetLeftTime(int CDTime, int RequestTime);
    // Complete seconds since a time of GetTimeNow. The clocks of client and server don't tick at the same moment, so
    // the first second doesn't count: it may only just have begun.
    static int GetCompleteSeconds(int64_t startTime);
    static DateTime GetDateTime(int sec);

    static std::string FormatTimeToMinute(int time);
    static std::string FormatTimeToHour(int time);
    static std::string FormatTimeToCHN(int time);
    static std::string ColorToHex(const Color& color);
    static std::string ColorSurrondText(const Color& color, std::string_view text);
    static std::string GetVipLvStr(int vipLv);

    static bool ProbabilityHappen(int probability);    // probability in percent, 0 to 100
    static bool ProbabilityHappen(float probability);  // probability as a fraction, 0 to 1
    static std::string GetRandomAccount();             // drawn by the system, since Random can be predicted

    // nullopt for an empty text and for "null"; parts that aren't numbers read as 0.
    static std::optional<std::vector<int>> String_To_IntArray(std::string_view text, char split);
    // Parses "key,value;key,value"; for duplicate keys the first value is kept.
    static void StringToIntMap(std::string_view str, OrderedMap<int, int>& map);

    static bool TryParseInt(std::string_view inputStr, int& result);  // only digits with an optional "-" are accepted
    static bool IntToBool(int num) { return num != 0; }
    static int16_t BoolToShort(bool value) { return value ? 1 : 0; }

    static std::string ReadFile(const std::string& filename);  // the file name is relative to the writable folder
    static std::string GetSteamAssetPath();                    // path of the built-in assets, with a trailing "/"

    static void Log(std::string_view text);
    static void LogWarning(std::string_view text);
    static void LogError(std::string_view text);

    static void ResetTransform(GameObject* target);
    static void ChangeLayerRecursive(GameObject* target, int layer);
    // Appends all renderers on go and its descendants to target.
    static void SearchAllRenderer(GameObject* go, std::vector<Renderer*>& target);
    // Returns the nearest object under a point on the screen whose layer is in the mask. Uses the main camera by
    // default.
    static GameObject* GetPickeGameObjectInCamera(glm::vec2 screenPos, const Camera* cam = nullptr);
    static GameObject* GetPickeGameObjectInCamera(glm::vec2 screenPos, unsigned mask, const Camera* cam = nullptr);
    // Projects a world position to interface coordinates with the origin in the centre.
    static glm::vec2 WorldToUI_PostionMapping(const Camera& mainCam, const glm::vec3& worldPos, float uiScreenWidth,
                                              float uiScreenHeight);
};
