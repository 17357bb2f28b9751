#pragma once

#include <memory>
#include <utility>

#include "platform/base/Tracked.h"

// Where one of the player's mines lies.
struct UserMineBrief {
    int locateCityId = 0;
    int locateCityPage = 0;
};

// A hero of the player who defends a mine.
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

// The latest request of its kind: the next one silences the callback of the one before, answered or not.
class LatestRequest {
public:
    template <class... Args>
    Handler<Args...> Latest(Handler<Args...> callback) {
        m_current = std::make_shared<Tracked>();
        return {m_current.get(), std::move(callback)};
    }

private:
    std::shared_ptr<Tracked> m_current;
};
