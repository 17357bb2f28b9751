#pragma once
#include <gtest/gtest.h>

#include <algorithm>
#include <vector>

#include "app/EventManager.h"
#include "player/EquipSlotInfo.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"

// The events that were raised while it exists, in their order.
class Heard : public Tracked {
public:
    explicit Heard(std::vector<CustomEventType> types) {
        for (const CustomEventType type : types) EventManager::AddEventListener(type, {this, &Heard::OnEvent});
    }
    std::vector<CustomEventType> Take() { return std::exchange(m_heard, {}); }

private:
    void OnEvent(BaseEventBody& info) { m_heard.push_back(info.type); }
    std::vector<CustomEventType> m_heard;
};

// A player without anything, in a world of the tables that a test gives.
class PlayerFixture : public testing::Test {
protected:
    PlayerFixture();
    ~PlayerFixture() override { UserInfo::OnLogOut(); }

    // One of the player's own heroes, without equipment or skills.
    static std::shared_ptr<FighterInfo> Own(int typeId, int id, int level = 1, int stage = 1, EquipSlotMap slots = {},
                                            SkillMap skills = {}) {
        const auto fighter = UserInfo::GetFighterDetail(typeId);
        fighter->SetInfo(id, level, 1, stage, 0, std::move(slots), std::move(skills));
        UserInfo::AddEnableFighter(fighter);
        return fighter;
    }
};
