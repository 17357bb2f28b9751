#include "battle/Battle.h"
#include "battle/ui/SkillUI.h"
#include "game/GameManager.h"
#include "platform/base/Random.h"
#include "platform/ui/Clicks.h"
#include "replies/Heroes.h"

namespace {

// The first five battles of a new player, before automatic play is unlocked.
class FirstBattlesTest : public Battle {
protected:
    // Returns the sum of the health that the player's fighters have left, each from 0 to 1. It is 0 after a defeat.
    float Fight(bool castsSkills) {
        for (int i = 0; i < 800 && !result; ++i) {
            for (const SkillUI* button : FindComponents<SkillUI>())
                if (castsSkills && button->canCastObj->IsActive()) ClickListener::Of(button->gameObject)->Click();
            FightToTheEnd(0.5f);
        }
        EXPECT_TRUE(WaitFor("result"));
        float health = 0;
        for (const Fighter* fighter : Manager().userFighterList)
            health += static_cast<float>(fighter->attribute->curHp) / static_cast<float>(fighter->attribute->maxHp);
        return health;
    }
};

}  // namespace

TEST_F(FirstBattlesTest, NewPlayersWinTheFirstFiveBattlesWithoutCastingSkills) {
    constexpr int ZhaoYun = 126;
    for (const uint32_t seed : {1, 2, 3, 4}) {
        const std::string name = "新人" + std::to_string(seed);
        LogIn(name);
        Random::Seed(seed);
        float health = 0;
        for (int battle = 1001; battle <= 1005; ++battle) {
            SCOPED_TRACE(std::to_string(battle) + " with seed " + std::to_string(seed));
            // The tutorials after the second and the third battle: a fourth hero joins, and the first one gets a
            // weapon.
            if (battle == 1003) {
                server.EditWorld([&](local_server::World& world) {
                    local_server::Role& role = *world.FindRole(name);
                    role.lineup.heroes.push_back(AddHero(world, role, ZhaoYun).id);
                });
                LogIn(name);
            }
            if (battle == 1004)
                server.EditWorld(name,
                                 [](local_server::Role& role) { role.heroes.front().slots.front().isWorn = true; });
            ASSERT_TRUE(Begin(battle));
            health = Fight(false);
            ASSERT_EQ(result, BattleResult::Win);
        }
        Enter(GameManager::m_instance->curBattleInfo, 1005);  // the fifth once more, with the same heroes
        EXPECT_GT(Fight(true), health + 1);
        EXPECT_EQ(result, BattleResult::Win);
    }
}
