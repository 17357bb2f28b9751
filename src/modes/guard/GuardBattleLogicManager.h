#pragma once

#include <memory>
#include <vector>

#include "platform/base/Tracked.h"

struct BattleConfig;
struct GuardBattleConfig;

enum class GuardBattleStatus { CanFight = 0, Complete = 1, Lock = 2 };

// A guard battle as it stands today.
class GuardBattleInfo {
public:
    GuardBattleInfo(int typeId, int battleConfigId, int status);

    const GuardBattleConfig* const config;
    const BattleConfig* const battleConfig;

    void UpdateStatus(int status) { m_status = static_cast<GuardBattleStatus>(status); }
    GuardBattleStatus curStatus() const { return m_status; }
    bool IsComplete() const { return m_status == GuardBattleStatus::Complete; }
    bool IsLock() const { return m_status == GuardBattleStatus::Lock; }

private:
    GuardBattleStatus m_status{};
};

// The guard battles of the player, and the way into them.
class GuardBattleLogicManager : public Tracked {
public:
    static constexpr int GuardPassId = 313;
    using Info = std::shared_ptr<GuardBattleInfo>;

    std::vector<Info> itemInfoList;  // the easiest first
    const GuardBattleConfig* curChoosedConfig = nullptr;
    const BattleConfig* curConfig = nullptr;

    void UpdateInfo(Handler<> onUpdate);
    void PrepareBattle(const GuardBattleInfo& info, Handler<> onPrepare);  // fetches the lineup for an open one
    // Whether it can be begun: also with the pass that it has cost when nobody heard of its beginning.
    bool HasPass(const GuardBattleInfo& info) const;
    void StartBattle(const Info& info);
    static void MinusJuan(int count);

    void TakeInfo(std::vector<Info> battles);  // what the server answers

private:
    const BattleConfig* m_unheard = nullptr;
};
