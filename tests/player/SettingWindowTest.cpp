/*
 * Tests the settings window and what is reached from it: the sound switch, the choice of a player
 * icon and the exchange of gift codes, and also the tooltip of an item slot. Each test starts in a
 * city that is logged in to the test server, and Open taps the settings button. The tests compare
 * three places that must agree: what the window shows, what the client stores and what the server
 * holds.
 */
#include <gmock/gmock.h>

#include "city/City.h"
#include "game/GameManager.h"
#include "platform/services/Preferences.h"
#include "platform/services/Sound.h"
#include "platform/ui/Input.h"
#include "player/UserInfo.h"
#include "player/UserInfoUI.h"
#include "player/icon/UIChooseUserIconWindow.h"
#include "player/items/ItemSlots.h"
#include "player/settings/ExchangeCodeView.h"
#include "player/settings/SettingWindow.h"

using testing::ElementsAre;

namespace {

class SettingWindowTest : public City {
protected:
    void SetUp() override { Begin(); }
    void Open() {
        // A failed ASSERT leaves only this function; the calling test goes on.
        ASSERT_TRUE(Tap("SettingBtn"));
        Seconds(0.5f);
    }
};

}  // namespace

TEST_F(SettingWindowTest, SoundSettingIsSaved) {
    Open();
    SavePicture("settings");
    Manager().Window<SettingWindow>()->SoundSwitch->Set(false);
    EXPECT_TRUE(Sound::IsMusicMuted());
    EXPECT_EQ(Sound::InterfaceVolume(), 0);
    EXPECT_EQ(Preferences::Int("SoundSwitch"), 0);
    EXPECT_TRUE(Tap("close"));
    // Opening the window again shows whether the switch is read back from the saved setting.
    Open();
    EXPECT_FALSE(Manager().Window<SettingWindow>()->SoundSwitch->IsOn());
}

TEST_F(SettingWindowTest, ChosenPlayerIconIsShownAndSaved) {
    Open();
    EXPECT_TRUE(Tap("更换头像"));
    Seconds(0.5f);
    SavePicture("icons");
    auto* chooser = Manager().Window<UIChooseUserIconWindow>();
    // Tells whether the icon of that name carries the selection mark. A name that isn't in the
    // list fails the test, so a missing icon can't pass as an unmarked one.
    const auto isMarked = [&](std::string_view icon) {
        for (const auto* item : chooser->gameObject->FindAllInSubtree<UserChooseIconItem>())
            if (item->Icon->name == icon) return item->ChoosedSprite->IsActive();
        ADD_FAILURE() << "There is no icon " << icon;
        return false;
    };
    EXPECT_TRUE(isMarked("lord1"));
    EXPECT_TRUE(Tap("典韦"));
    EXPECT_TRUE(isMarked("hero111"));
    EXPECT_FALSE(isMarked("lord1"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_FALSE(chooser->IsShown());
    // The chooser closes at once, but the icon changes only when the server has replied.
    EXPECT_TRUE(WaitFor([&] { return Manager().Window<SettingWindow>()->Icon->name == "hero111"; }));
    EXPECT_EQ(FindComponent<UserInfoUI>()->portraitSp->name, "hero111");
    EXPECT_THAT(toasts, ElementsAre("设置头像成功"));
    // Used here to look at the server's role, not to change it.
    server.EditWorld("云长", [](local_server::Role& role) { EXPECT_EQ(role.icon, "hero111"); });

    EXPECT_TRUE(Tap("更换头像"));
    EXPECT_TRUE(Tap("曹仁"));
    // The failure must be arranged before the tap that sends the request.
    server.FailNextRequest(ActionType::SetUserIcon, 10000, "头像没有保存");
    EXPECT_TRUE(Tap("确定"));
    EXPECT_TRUE(WaitFor("头像没有保存"));
    // A refused icon must not replace the stored one.
    EXPECT_EQ(UserInfo::UserIcon, "hero111");

    EXPECT_TRUE(Tap("更换头像"));
    // The mark returns to the saved icon, not to the one that was refused.
    EXPECT_TRUE(isMarked("hero111"));
    Seconds(0.5f);
    EXPECT_TRUE(Tap("确定"));
    // One request succeeded and one failed. Confirming the icon that is already in use sends none.
    EXPECT_EQ(CountRequests(ActionType::SetUserIcon), 2);
}

TEST_F(SettingWindowTest, ExchangeCodeGivesItsRewardOnce) {
    Open();
    const int gold = UserInfo::goldNum(), pills = UserInfo::GetItemNum(332);
    EXPECT_TRUE(Tap("兑换码"));
    // Enters a code and returns the message that refuses it, or an empty string if the reward
    // appears. Counting the messages first keeps an older one from being taken for the answer.
    // Typing is repeated until the field accepts it.
    const auto redeem = [&](const std::string& code) {
        const size_t before = toasts.size();
        EXPECT_TRUE(WaitFor([&] { return Type("请输入兑换码", code); }));
        EXPECT_TRUE(Tap("兑 换"));
        EXPECT_TRUE(WaitFor([&] { return toasts.size() > before || Sees("兑换成功,请到背包中查询物品"); }));
        return toasts.size() > before ? toasts.back() : "";
    };
    for (const char* nothing : {"", "  "}) EXPECT_EQ(redeem(nothing), "兑换码不能为空");
    EXPECT_EQ(redeem("taoyuan2"), "兑换码不存在或已被使用");
    Seconds(0.5f);
    SavePicture("code");
    auto* view = Manager().Window<SettingWindow>()->exchangeCodeView;
    // A refused code stays in the field, where it can be corrected; an accepted one is removed.
    EXPECT_EQ(view->codeInput->text, "taoyuan2");
    EXPECT_EQ(redeem("guandu"), "兑换码已失效");
    EXPECT_EQ(redeem("taoyuan "), "");  // as typed by keyboards that add a space after a word
    Seconds(0.5f);
    SavePicture("code redeemed");
    EXPECT_EQ(view->codeInput->text, "");
    EXPECT_EQ(UserInfo::goldNum(), gold + 50000);
    EXPECT_EQ(UserInfo::GetItemNum(332), pills + 10);
    ExpectTheServersBag();
    // The reward has to be closed before another code can be entered.
    EXPECT_TRUE(Tap("收下"));
    EXPECT_EQ(redeem("jieyi"), "您已兑换过,不能再次兑换");  // only one code of each batch can be used
}

TEST_F(SettingWindowTest, ItemShowsItsTooltipWhilePressed) {
    auto* slot = Templates::Create<ItemAwardSlot>("Prefabs/UI/ItemAwardSlot", UIRoot::Current()->gameObject);
    slot->ShowAward(300, 7);
    // Presses go to whatever lies under the point, so the slot must be the one that is hit.
    ASSERT_TRUE(WaitFor([&] { return Input::HitTest({0, 0}) == slot->gameObject; }));
    Input::Press({0, 0});
    Seconds(0.5f);
    EXPECT_TRUE(Sees("万能魂石"));
    EXPECT_TRUE(Sees("可代替任意武将的魂石"));
    SavePicture("item tip");
    Input::Release({0, 0});
    Seconds(1);
    EXPECT_FALSE(Sees("万能魂石"));

    slot->ShowAward(1003, 5);  // currencies have their own seal
    EXPECT_EQ(slot->icon->name, "1003");
    Input::Press({0, 0});
    Seconds(0.5f);
    EXPECT_TRUE(Sees("英雄令"));
    // Item 0 means that there is nothing to show, so the slot hides itself.
    slot->ShowAward(0, 5);
    EXPECT_FALSE(slot->gameObject->IsActive());
}
