// The dialog that asks the player to rate the game. It closes when he returns from the app store.
#include "app/EventManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/FullScreenWindow.h"
#include "config/texts/TextConfig.h"
#include "platform/services/Device.h"

// Notices the player's return by polling the app's focus every frame, not by a message from the
// store, so the dialog has to stay open while he is away.
class EvaluateView : public FullScreenWindow {
public:
    GameObject* EvaluateBtn = nullptr;
    Label* TipLabel = nullptr;

    void Show() override {
        OnClick(EvaluateBtn, {this, [] { EventManager::QueueSimpleEvent(CustomEventType::StartEvaluate); }});
        TipLabel->text = TextManger::GetTextByType(TextConfigType::EvaluateTip);
        FullScreenWindow::Show();
    }
    void Hide() override { Destroy(gameObject); }

private:
    void OnFrame() override {
        // The state of the previous frame is kept for comparison: leaving gives true then false
        // and stops at the next line, coming back gives false then true and goes on.
        const bool hadFocus = std::exchange(m_appHasFocus, Device::HasFocus());
        if (hadFocus || !m_appHasFocus) return;
        EventManager::QueueSimpleEvent(CustomEventType::ApplicationBackFocus);
        Hide();
    }

    // Starts as true so that the first frame after opening isn't taken for a return.
    bool m_appHasFocus = true;
};

static const Template<EvaluateView> evaluateView("Prefabs/UI/EvaluateView", [](EvaluateView& window, Layout& ui) {
    ui.Window(window, "留下好评", 620, 310);
    ui.Column({.gap = 32, .align = Align::Middle, .crossAlign = Align::Middle, .fill = true}, [&] {
        window.TipLabel = ui.Label(24, 520);
        window.TipLabel->maxLines = 0;
        window.EvaluateBtn = ui.Button("去评价", 240, 68);
        ui.Name("EvaluateBtn");
    });
});
