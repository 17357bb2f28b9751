/*
 * Forges items in the compound window, where a missing material can be opened and forged as a
 * further stage. Open() logs in, creates the window on a panel of its own and shows one item; the
 * tests then tap materials and follow curStage(), which is 0 for the first item and grows with
 * each material opened. The window reports leaving and jumping to a battle through two callbacks,
 * which are merely counted.
 */
#include <gmock/gmock.h>

#include "city/City.h"
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "player/UserInfo.h"
#include "player/items/CompoundWindow.h"

using testing::ElementsAre;

namespace {

// 百炼长刀 is made of 精制长刀, 4 x 凡品铁料 and 凡品图谱, and 精制长刀 of 粗制长刀 and 2 x 凡品铁料.
constexpr int Blade = 5311, FineSword = 5211, RoughSword = 5111, Iron = 421, Pattern = 424;

class CompoundTest : public City {
protected:
    // Must run before window is used. Init() comes before Show(), and in between the forge button
    // may not be visible yet.
    void Open(const std::map<int, int>& bag, int item = Blade) {
        Begin([&](local_server::Role& role) { role.bag = bag; });
        auto* panel = GameObject::CreateWith<Panel>("panel", UIRoot::Current()->gameObject);
        panel->size = Screen::MinSize;
        panel->depth = 60;
        window = Templates::Create<CompoundWindow>("Prefabs/UI/CompoundWindow", panel->gameObject);
        window->Init({window, [this] { ++closed; }}, {window, [this] { ++jumped; }});
        Seconds(0.3f);
        EXPECT_FALSE(Sees("合   成"));
        window->Show(ConfigManager::itemData.GetConfigByID(item));
        Seconds(0.5f);
    }
    CompoundWindow* window = nullptr;
    int closed = 0, jumped = 0;
};

}  // namespace

TEST_F(CompoundTest, MissingMaterialsCanBeForgedBeforeTheItem) {
    // Exactly enough iron for both steps: 2 pieces for 精制长刀 and 4 for 百炼长刀.
    Open({{RoughSword, 1}, {Iron, 6}, {Pattern, 1}});
    EXPECT_TRUE(Sees("0/1"));  // one 精制长刀 is needed, and the player has none
    EXPECT_TRUE(Sees("6/4"));
    UserInfo::UpdateBagInfo(Iron, 7);  // the open window follows changes of the bag
    EXPECT_TRUE(Sees("7/4"));
    // Takes the change back, as it touched the client's bag only and the server still counts 6
    // pieces.
    UserInfo::UpdateBagInfo(Iron, 6);
    SavePicture("compound short");
    EXPECT_TRUE(Tap("合   成"));
    EXPECT_THAT(toasts, ElementsAre("材料不足,无法合成！"));

    EXPECT_TRUE(Tap("精制长刀"));
    EXPECT_EQ(window->curStage(), 1);
    EXPECT_TRUE(Sees("6/2"));
    SavePicture("compound ready");
    EXPECT_TRUE(Tap("合   成"));
    EXPECT_TRUE(WaitFor([&] { return window->curStage() == 0; }));
    // 6 - 2 = 4 pieces of iron are left, just what the last step needs.
    EXPECT_TRUE(Sees("4/4"));
    EXPECT_EQ(UserInfo::GetItemNum(FineSword), 1);
    EXPECT_EQ(UserInfo::GetItemNum(RoughSword), 0);

    EXPECT_TRUE(Tap("合   成"));
    EXPECT_TRUE(WaitFor([&] { return UserInfo::GetItemNum(Blade) == 1; }));
    EXPECT_TRUE(WaitFor("0/4"));
    EXPECT_EQ(window->curStage(), 0);
    EXPECT_EQ(UserInfo::GetItemNum(Pattern), 0);
    // Checks that the client's bag still agrees with the server's after both steps.
    ExpectTheServersBag();
}

TEST_F(CompoundTest, ForgingWindowListsBattlesThatDropMissingMaterials) {
    Open({{Iron, 2147483647}});
    EXPECT_TRUE(Tap("精制长刀"));
    EXPECT_TRUE(Tap("粗制长刀"));
    EXPECT_TRUE(Sees("拥有:0"));
    EXPECT_TRUE(Sees("涿郡募兵"));
    SavePicture("sources");
    UserInfo::UpdateBagInfo(RoughSword, 2);  // as if the player had swept the battle that drops the sword
    EXPECT_TRUE(Sees("拥有:2"));
    EXPECT_TRUE(Tap("返 回"));
    // Going back leaves just the sources of 粗制长刀; the stage of 精制长刀 stays open.
    EXPECT_EQ(window->curStage(), 1);
    // Returns to the first item, whose materials include 凡品图谱.
    window->ClickOnStageItem(window->stageItemList[0]->showConfig, 0);
    EXPECT_TRUE(Tap("凡品图谱"));
    EXPECT_EQ(window->curStage(), 1);
    EXPECT_FALSE(Sees("涿郡募兵"));
    SavePicture("locked sources");
    auto* battles = window->produceFromWindow->itemList;
    ASSERT_GT(battles->Count(), 1);
    EXPECT_TRUE(Tap(battles->Row(1)->nameLb->text));
    EXPECT_THAT(toasts, ElementsAre("关卡未解锁，无法进入！"));
    // The locked battle gives a toast, and the callback for jumping isn't called.
    EXPECT_EQ(jumped, 0);
    window->Show(ConfigManager::itemData.GetConfigByID(300));  // an item that no battle drops
    EXPECT_TRUE(Sees("章节奖励、任务与商店"));
    // Nothing was opened above this item, so going back leaves the window and calls the other
    // callback.
    EXPECT_TRUE(Tap("返 回"));
    EXPECT_EQ(closed, 1);
}
