/*
 * Checks that a red dot adds up the counts of the kinds it watches and hides if the sum isn't
 * positive.
 */
#include "Game.h"
#include "app/NotifyManager.h"

class NotifyTest : public Game {};

TEST_F(NotifyTest, RedDotShowsTheSumOfItsNotificationCounts) {
    StartEmpty();
    GameObject* object = GameObject::Create("buttons", UIRoot::Current()->gameObject);
    NotifyEntity* entity = nullptr;
    {
        Layout ui(*object);
        ui.Size(400, 100);
        GameObject* button = ui.Button("任务");
        entity = NotifyEntity::Add(ui, button, NotifyType::UnreadMail | NotifyType::UnreadMineRewardMail);
    }
    NotifyManager& manager = NotifyManager::Instance();
    const auto shown = [&] { return entity->view->IsActive() ? entity->view->notifyNum->text : ""; };
    EXPECT_EQ(shown(), "");
    manager.NotifyNumUpdate(NotifyType::UnreadMail, 2);
    manager.NotifyNumUpdate(NotifyType::UnreadMineRewardMail, 1);
    // Not among the kinds of this button, so the sum stays 2 + 1 = 3.
    manager.NotifyNumUpdate(NotifyType::FreeLottery, 7);
    EXPECT_EQ(shown(), "3");
    manager.NotifyNumUpdate(NotifyType::UnreadMail, -1);  // one count may be negative, the shown sum can't
    EXPECT_EQ(shown(), "");
    // Replaces the -1 instead of adding to it: 1 + 1 = 2.
    manager.NotifyNumUpdate(NotifyType::UnreadMail, 1);
    EXPECT_EQ(shown(), "2");
    manager.Clear();
    EXPECT_EQ(shown(), "");
    Destroy(object);
    // The manager must have let go of the destroyed entity, or this update would reach it.
    manager.NotifyNumUpdate(NotifyType::UnreadMineRewardMail, 1);
}
