#pragma once

#include <memory>
#include <utility>

#include "platform/base/Tracked.h"

// The position of one of the player's mines.
struct UserMineBrief {
    int locateCityId = 0;
    int locateCityPage = 0;
};

// A hero who defends one of the player's mines.
struct MineFighterInfo {
    int fighterId = 0;
    int mineId = 0;
};

enum class MineFightType { Occupy = 0, Rob = 1 };
enum class PrepareMineFightResult { DirectSuccess = 0, NeedFight = 1, Fail = 2, MineFull = 3 };
enum class MineFightStatus {
    Start = 0,
    NotEnoughStrength = 1,
    OnProtect = 2,
    Busy = 3,
    IsEmptyDirectOccupy = 4,
    IsEmptyCantRob = 5,
};

// Wraps the callbacks of repeated requests: only the callback of the latest request is called.
class LatestRequest {
public:
    template <class... Args>
    Handler<Args...> CancelPrevious(Handler<Args...> callback) {
        m_latestRequest = std::make_shared<Tracked>();
        return {m_latestRequest.get(), std::move(callback)};
    }

private:
    std::shared_ptr<Tracked> m_latestRequest;
};
