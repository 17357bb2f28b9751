#pragma once

#include <array>
#include <map>

#include "app/BaseGameEntity.h"
#include "app/ui/FullScreenWindow.h"

class NoticeWindow;
class RewardView;
class SettingWindow;
class SighInWindow;
class UIChooseUserIconWindow;
struct BattleConfig;
struct Gesture;

// The controller of the main city: it keeps the city's windows, opens them for buttons, buildings and other windows,
// brings back the one that the player left for a battle, and sends the lineup into the chosen battle.
class MainCityManager : public BaseGameEntity {
public:
    static MainCityManager* Instance();              // null outside the city
    static inline UIType _recoverUI = UIType::None;  // reopened at the next entry
    static void OnLogOut() { _recoverUI = UIType::None; }

    // The layers that hold the windows, from the back to the front.
    enum Layer {
        BasePanel_4,
        MiddlePanel_9_12,
        TopPanel_13,
        Level_15,
        Level_21_25_Panel,
        Level_26_30_Panel,
        Level_31_40_Panel,
        Level_41_50_Panel,
        Level_51_60_Panel,
        LayerCount
    };
    std::array<Panel*, LayerCount> layers{};
    Panel* basePanel() const { return layers[BasePanel_4]; }
    Panel* middlePanel() const { return layers[MiddlePanel_9_12]; }
    Panel* topPanel() const { return layers[TopPanel_13]; }

    // Buttons and buildings, with the windows that they open.
    std::vector<std::pair<GameObject*, UIType>> buttons;
    std::vector<std::pair<GameObject*, UIType>> areas;

    // A window, made or fetched when it is needed; null while the game has none of this kind.
    FullScreenWindow* Window(UIType type);
    template <class T>
    T* Window(UIType type) {
        return dynamic_cast<T*>(Window(type));
    }
    SighInWindow* sighInWindow();
    SettingWindow* settingWindow();
    RewardView* rewardView();
    RuleView* RuleWindow();
    NoticeWindow* AnnounceWindow();
    UIChooseUserIconWindow* ChooseUserIconWindow();

    // Shows a window on a panel, or on the one it belongs to. A kind that the game doesn't have yet says so.
    void Open(UIType type, Panel* targetPanel = nullptr);
    void ChangeWindowToPanel(FullScreenWindow* window, Panel* targetPanel);

    void GoToPveBattle(const BattleConfig* config);
    void OnLeaveScene();  // puts the windows away

private:
    void Init() override;
    void OnStart() override;
    void OnDisable() override {}  // stays registered as an entity

    void PrepareWindows();
    void WindowJump();
    void ReturnFromBattle();
    void HideAllUI();
    void ClickOnMain(const Gesture& tap);

    std::map<UIType, Ref<FullScreenWindow>> m_windows;
};
