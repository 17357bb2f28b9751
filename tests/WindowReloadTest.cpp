#include <algorithm>
#include <set>

#include "app/ui/TagMenu.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "city/City.h"
#include "game/GameManager.h"
#include "game/PlayerStateLoader.h"
#include "net/Net.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Clicks.h"
#include "platform/ui/Input.h"
#include "platform/ui/UIRoot.h"
#include "platform/ui/VerticalText.h"

// After a lost reply and at midnight, the client reloads the player's state while windows are open. This test opens
// every window, turns to its last page, scrolls its lists and then taps up to five of its buttons. After each step, a
// reload must leave all texts where they are.
class WindowReloadTest : public City {
protected:
    static std::vector<FullScreenWindow*> ShownWindows() {
        std::vector<FullScreenWindow*> windows = FindComponents<FullScreenWindow>();
        std::erase_if(windows, [](const FullScreenWindow* window) { return !window->IsShown(); });
        return windows;
    }

    // The texts in the open windows with their positions, except times, which change by themselves.
    static std::set<std::string> ReadTexts() {
        const auto windows = ShownWindows();
        std::set<std::string> read;
        for (const Ui::VisibleWidget& each : Ui::VisibleWidgets()) {
            const GameObject* object = each.widget->gameObject;
            const bool isInWindow =
                std::ranges::any_of(windows, [&](auto* window) { return object->IsInSubtreeOf(window->gameObject); });
            if (!isInWindow || each.alpha < 0.05f || !each.IsInClip() || object->FindInAncestors<TipObj>()) continue;
            std::string text;
            if (const auto* label = dynamic_cast<const Label*>(each.widget)) text = label->text;
            if (const auto* upright = dynamic_cast<const VerticalText*>(each.widget)) text = upright->text;
            if (text.empty() || text.find(':') != std::string::npos) continue;
            read.insert(text + " at " + std::to_string(std::lround(each.position.x / 8)) + "," +
                        std::to_string(std::lround(each.position.y / 8)));
        }
        return read;
    }

    bool WaitForReplies() {
        return WaitFor([] { return !Net::Instance()->IsWaitingForReply(); });
    }

    void ExpectUnchangedByReload(const std::string& place) {
        for (TipOption* question : FindComponents<TipOption>()) question->Hide();
        Seconds(0.7f);  // until animations have ended
        const auto before = ReadTexts();
        PlayerStateLoader::Instance()->MarkStale();
        ASSERT_TRUE(WaitFor([] { return PlayerStateLoader::Instance()->IsReloading(); })) << place;
        ASSERT_TRUE(WaitFor([] { return !PlayerStateLoader::Instance()->IsReloading(); })) << place;
        ASSERT_TRUE(WaitForReplies());
        Seconds(0.7f);
        EXPECT_EQ(ReadTexts(), before) << place;
    }

    // Taps the next button of the window that wasn't tapped yet; false if there is none. Buttons whose names and texts
    // differ only in digits count as one.
    bool TapNext(const FullScreenWindow& window, std::set<std::string>& tapped) {
        for (const Ui::VisibleWidget& each : Ui::VisibleWidgets()) {
            const GameObject* object = each.widget->gameObject;
            const auto* listener = object->Get<ClickListener>();
            if (!listener || !listener->clickHandler || !object->IsInSubtreeOf(window.gameObject)) continue;
            if (object == window.closeBtn || Input::HitTest(each.position) != object) continue;
            const std::string text = TextOf(object);
            std::string name = object->name + " " + text;
            std::erase_if(name, [](char sign) { return sign >= '0' && sign <= '9'; });
            if (text == "退出登录" || !tapped.insert(name).second) continue;
            Input::Tap(each.position);
            return true;
        }
        return false;
    }

    // Windows that need to be told what to show, so they can't be opened by their type. The test opens them by taps in
    // other windows.
    static constexpr UIType WindowsWithParameters[] = {UIType::MailDetailView,
                                                       UIType::FighterDetail,
                                                       UIType::FighterEquipDetail,
                                                       UIType::UseExpWindow,
                                                       UIType::BattleInfo,
                                                       UIType::SoulStoneWindow,
                                                       UIType::ZhenRong,
                                                       UIType::FriendZhenRongView,
                                                       UIType::SwipeResult,
                                                       UIType::FriendTroopsWindow,
                                                       UIType::FriendBattleWindow,
                                                       UIType::GetReward,
                                                       UIType::RuleView,
                                                       UIType::JiBanView,
                                                       UIType::FriendSlaveWindow,
                                                       UIType::DiffcultyChooseWindow,
                                                       UIType::LotteryDisplayWindow};
};

TEST_F(WindowReloadTest, ReloadingThePlayersStateKeepsOpenWindowsUnchanged) {
    BeginAsConqueror();
    for (const WindowDefinition& row : WindowDefinitions()) {
        if (std::ranges::count(WindowsWithParameters, row.type) > 0) continue;
        std::set<std::string> tapped;
        for (int step = 0; step < 6; ++step) {
            MainCityManager::Open(row.type);
            ASSERT_TRUE(WaitForReplies());
            const auto windows = ShownWindows();
            if (windows.empty()) break;
            const std::string place = std::string(row.Name()) + ", step " + std::to_string(step);
            if (step == 0) {
                for (TagMenu* pages : FindComponents<TagMenu>())
                    pages->ClickOnIndex(static_cast<int>(pages->tagList.size()));
                ASSERT_TRUE(WaitForReplies());
                for (ScrollView* view : FindComponents<ScrollView>()) view->Scroll(view->Range() / 2);
            } else if (!TapNext(*Manager().Window(row.type), tapped) || !WaitForReplies()) {
                break;
            }
            if (Scenes::Current() == GameManager::MainSceneName) {
                ExpectUnchangedByReload(place);
                for (FullScreenWindow* window : ShownWindows()) window->Hide();
            } else {
                Enter();
            }
            if (HasFatalFailure()) return;
        }
    }
}
