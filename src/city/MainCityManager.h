#pragma once

#include <map>
#include <utility>

#include "app/BaseGameEntity.h"
#include "app/ui/FullScreenWindow.h"
#include "app/ui/UIType.h"

struct BattleConfig;

// The controller of the main city. It owns the city's windows, opens them for buttons, buildings and other windows,
// reopens the one that the player left for a battle, and starts battles.
class MainCityManager : public BaseGameEntity {
public:
    static MainCityManager* Instance();              // null outside the city
    static inline UIType _recoverUI = UIType::None;  // window to reopen when the city is entered again
    static void OnLogOut() { _recoverUI = UIType::None; }

    // Panels of the windows, by depth.
    std::map<WindowLayer, Panel*> layers;
    Panel* topPanel() { return layers[WindowLayer::TopPanel_13]; }

    // A button or building, with the type of the window that it opens, or a function if the window's Show needs
    // parameters.
    struct WindowEntry {
        GameObject* object = nullptr;
        UIType type{};
        void (*customOpen)() = nullptr;

        void OpenWindow() const { customOpen ? customOpen() : Open(type); }
    };
    std::vector<WindowEntry> menuButtons;
    std::vector<WindowEntry> buildingEntries;

    // Opens a window of the city from any code, with the parameters of its Show; does nothing outside the city:
    //     MainCityManager::Open<FighterDetailWindow>(fighter, true);
    template <class W, class... Args>
    static void Open(Args&&... args) {
        W* window = Window<W>();
        if (!window) return;
        ChangeWindowToPanel(window, nullptr);
        window->Show(std::forward<Args>(args)...);
    }
    // Returns the city's window of this class; null outside the city.
    template <class W>
    static W* Window() {
        if (!Instance()) return nullptr;
        for (const auto& [type, window] : Instance()->m_windowsByType) {
            if (auto* found = dynamic_cast<W*>(window.Get())) return found;
        }
        return nullptr;
    }
    // Opens a window by its type, for buttons and buildings. A targetPanel places it above the windows of lower panels.
    static void Open(UIType type, Panel* targetPanel = nullptr);
    static void ChangeWindowToPanel(FullScreenWindow* window, Panel* targetPanel);
    FullScreenWindow* Window(UIType type);

    void GoToPveBattle(const BattleConfig* config);
    void OnLeaveScene();  // moves the windows back to the cache

private:
    void Init() override;
    void OnStart() override;
    void OnDisable() override {}  // stays registered for events while the city is hidden

    Routine RunIdleChecks();
    Routine RefreshTimedNotifications();
    void LoadWindows();
    void WindowJump();
    void RestorePreviousWindow();
    void HideAllUI();

    std::map<UIType, Ref<FullScreenWindow>> m_windowsByType;
};
