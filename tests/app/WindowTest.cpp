#include <gmock/gmock.h>

#include "Game.h"
#include "app/ui/RewardView.h"
#include "app/ui/TipPool.h"

class WindowTest : public Game {};

TEST_F(WindowTest, First) {
    StartEmpty();
    SimpleTip::ShowTip("你好");
    Seconds(0.5f);
    EXPECT_THAT(toasts, testing::ElementsAre("你好"));
    auto* view = Templates::Create<RewardView>("Prefabs/UI/RewardView", UIRoot::Current()->gameObject);
    view->Show("章节奖励", {{AwardViewType::Gold, 2000},
                            {AwardViewType::Diamond, 30},
                            {AwardViewType::Item, 5, "4111"},
                            {AwardViewType::Item, 5, "421"}});
    Seconds(0.5f);
    SavePicture("RewardView");
}
