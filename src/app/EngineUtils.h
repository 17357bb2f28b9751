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

// The utilities that the whole game uses. Timers are routines: a component starts one and it ends with that component.
//
//     StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(0.2f, [this] { view->Show(); }));
struct EngineUtils {
    // After so many unscaled seconds; at once, inside the starting call, for 0 or less.
    static Routine DelayExcuteIgnoreTimeScale(float time, TimeEndHandler onDelayEnd);
    // After so many scaled seconds, a frame later at the earliest.
    static Routine TimeCountDown(float time, TimeEndHandler endHandle);
    // After every scaled second the count, which then falls by one; at 0 the end. While the phone sleeps, the wall
    // clock counts: this is for what the server allows again, and not for battles.
    static Routine TimeTickCountDown(int time, TimeTickHandler secHandle, TimeEndHandler endHandle);
    // After every scaled second the count, which then rises by one.
    static Routine TimeTickAdd(int time, TimeTickHandler secHandle);
    static Routine UntilNextFrameDo(TimeEndHandler doAction);

    static int GetTimeNow();  // seconds since 1970 UTC
    static int GetLeftTime(int CDTime, int RequestTime);
    static DateTime GetDateTime(int sec);

    static std::string FormatTimeToMinute(int time);
    static std::string FormatTimeToHour(int time);
    static std::string FormatTimeToCHN(int time);
    static std::string ColorToHex(const Color& color);
    static std::string ColorSurrondText(const Color& color, std::string_view text);
    static std::string GetVipLvStr(int vipLv);

    static bool ProbabilityHappen(int probability);    // in 99
    static bool ProbabilityHappen(float probability);  // 0 to 1
    static std::string GetRandomAccount();

    // None for an empty text and for "null"; a part that is no number counts as 0.
    static std::optional<std::vector<int>> String_To_IntArray(std::string_view text, char split);
    // "key,value;key,value"; the first value of a key stays.
    static void StringToIntMap(std::string_view str, OrderedMap<int, int>& map);

    static bool TryParseInt(std::string_view inputStr, int& result);  // digits after at most one "-", nothing else
    static bool IntToBool(int num) { return num != 0; }
    static int16_t BoolToShort(bool value) { return value ? 1 : 0; }

    static std::string ReadFile(const std::string& filename);  // of the writable folder
    static std::string GetSteamAssetPath();                    // of what came with the game, with a "/" behind it

    static void Log(std::string_view text);
    static void LogWarning(std::string_view text);
    static void LogError(std::string_view text);

    static void ResetTransform(GameObject* target);
    static void ChangeLayerRecursive(GameObject* target, int layer);
    static void SearchAllRenderer(GameObject* go, std::vector<Renderer*>& target);  // adds its own and all below it
    // What lies nearest under a point of the screen, on the layers of the mask; the main camera looks unless one is
    // given.
    static GameObject* GetPickeGameObjectInCamera(glm::vec2 screenPos, const Camera* cam = nullptr);
    static GameObject* GetPickeGameObjectInCamera(glm::vec2 screenPos, unsigned mask, const Camera* cam = nullptr);
    // Where a point of the world appears in an interface of that size, the origin in the middle.
    static glm::vec2 WorldToUI_PostionMapping(const Camera& mainCam, const glm::vec3& worldPos, float uiScreenWidth,
                                              float uiScreenHeight);
};
