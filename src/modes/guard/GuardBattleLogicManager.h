#pragma once

#include <memory>
#include <vector>

#include "platform/base/Tracked.h"

struct BattleConfig;
struct GuardBattleConfig;

enum class GuardBattleStatus { CanFight = 0, Complete = 1, Lock = 2 };

// The state of one guard battle today.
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

// Manages the guard battles and starts them.
class GuardBattleLogicManager : public Tracked {
public:
    static constexpr int GuardPassItemId = 313;
    using Info = std::shared_ptr<GuardBattleInfo>;

    std::vector<Info> itemInfoList;  // guard battles, easiest first
    const GuardBattleConfig* curChoosedConfig = nullptr;
    const BattleConfig* curConfig = nullptr;

    void UpdateInfo(Handler<> onUpdate);
    void PrepareBattle(const GuardBattleInfo& info, Handler<> onPrepare);  // loads the lineup, then calls onPrepare
    // Returns true if the player has the item that a guard battle costs, or if an earlier request has already consumed
    // it for this battle but the reply was lost.
    bool HasGuardPass(const GuardBattleInfo& info) const;
    void StartBattle(const Info& info);
    static void MinusJuan(int count);

    void ApplyBattles(std::vector<Info> battles);  // stores the battles of a reply

private:
    const BattleConfig* m_battleWithoutReply = nullptr;
};
