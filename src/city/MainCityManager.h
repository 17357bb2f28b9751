#pragma once

#include <map>
#include <utility>

#include "app/BaseGameEntity.h"
#include "app/ui/FullScreenWindow.h"
#include "app/ui/UIType.h"

struct BattleConfig;
struct Gesture;

// The controller of the main city: it keeps the city's windows, opens them for buttons, buildings and other windows,
// brings back the one that the player left for a battle, and sends the lineup into the chosen battle.
class MainCityManager : public BaseGameEntity {
public:
    static MainCityManager* Instance();              // null outside the city
    static inline UIType _recoverUI = UIType::None;  // reopened at the next entry
    static void OnLogOut() { _recoverUI = UIType::None; }

    // The panels that hold the windows.
    std::map<WindowLayer, Panel*> layers;
    Panel* topPanel() { return layers[WindowLayer::TopPanel_13]; }

    // Buttons and buildings, with the windows that they open; a way of their own where its Show has to be told more.
    struct Way {
        GameObject* object = nullptr;
        UIType type{};
        void (*open)() = nullptr;

        void Go() const { open ? open() : Open(type); }
    };
    std::vector<Way> buttons;
    std::vector<Way> areas;

    // Opens a window of the city from anywhere, with what its Show takes; outside the city nothing happens:
    //     MainCityManager::Open<FighterDetailWindow>(fighter);
    template <class W, class... Args>
    static void Open(Args&&... args) {
        W* window = Window<W>();
        if (!window) return;
        ChangeWindowToPanel(window, nullptr);
        window->Show(std::forward<Args>(args)...);
    }
    // Null outside the city.
    template <class W>
    static W* Window() {
        if (!Instance()) return nullptr;
        for (const auto& [type, window] : Instance()->m_windows) {
            if (auto* found = dynamic_cast<W*>(window.Get())) return found;
        }
        return nullptr;
    }
    // The same by its kind, for buttons, buildings and jumps; on another panel to lift it above others.
    static void Open(UIType type, Panel* targetPanel = nullptr);
    static void ChangeWindowToPanel(FullScreenWindow* window, Panel* targetPanel);
    FullScreenWindow* Window(UIType type);

    void GoToPveBattle(const BattleConfig* config);
    void OnLeaveScene();  // puts the windows away

private:
    void Init() override;
    void OnStart() override;
    void OnDisable() override {}  // stays registered as an entity

    Routine InviteToRate();
    void PrepareWindows();
    void WindowJump();
    void ReturnFromBattle();
    void HideAllUI();
    void ClickOnMain(const Gesture& tap);

    std::map<UIType, Ref<FullScreenWindow>> m_windows;
};
