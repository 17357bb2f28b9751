#pragma once
#include <gtest/gtest.h>

#include <algorithm>
#include <vector>

#include "app/EventManager.h"
#include "player/EquipSlotInfo.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"

// Records events of the given types, in their order.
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

// Fixture for the player's state without a server: a player who owns nothing, and small tables.
class PlayerFixture : public testing::Test {
protected:
    PlayerFixture();
    ~PlayerFixture() override { UserInfo::OnLogOut(); }

    // Adds a hero to the player's own ones; by default without equipment or skills.
    static std::shared_ptr<FighterInfo> Own(int typeId, int id, int level = 1, int stage = 1, EquipSlotMap slots = {},
                                            SkillMap skills = {}) {
        const auto fighter = UserInfo::GetFighterDetail(typeId);
        fighter->SetInfo(id, level, 1, stage, 0, std::move(slots), std::move(skills));
        UserInfo::AddEnableFighter(fighter);
        return fighter;
    }
};
