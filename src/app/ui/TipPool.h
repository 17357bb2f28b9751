#pragma once

#include <deque>
#include <functional>
#include <limits>
#include <optional>
#include <string>
#include <vector>

#include "platform/ui/Ui.h"

enum class TextConfigType;

// A toast: a short text that disappears by itself.
class TipObj : public Component {
public:
    Label* label = nullptr;
    Sprite* background = nullptr;   // background, as wide as the text
    std::vector<Tween*> tweenList;  // animations of the toast; the second one moves it

    void ShowTip(const std::string& text, float duration, std::function<void(TipObj*)> endAction);
    void CloseEarly();
    static void MoveToastsOffContent(
        const std::deque<TipObj*>& toasts);  // moves each toast to where it hides the least content

private:
    void OnDisplayEnd();
    float FindFreeHeight() const;

    std::optional<float> m_finalHeight;  // final height on the screen; empty while it is being determined
    std::function<void(TipObj*)> onShowEnd;
};

// A message box with a title, a text, a confirm button and an optional button that opens the payment window. A new
// message replaces the one before, but lasting messages return until the player has confirmed them.
class MessageBox : public Component {
public:
    Label* Title = nullptr;
    Label* Content = nullptr;
    GameObject* Btn = nullptr;
    GameObject* JumpToCharge = nullptr;
    Panel* panel = nullptr;

    static void ShowMessage(const std::string& title, const std::string& content, bool showCharge,
                            std::function<void()> onConfirmAction);
    static void ShowTypeMessage(TextConfigType type);  // type must be one of NotEnough…; throws for all others
    // Shows a message that the player must not miss. Other messages only cover it, and a log-out doesn't close it.
    static void ShowLastingMessage(const std::string& title, const std::string& content,
                                   std::function<void()> onConfirm = nullptr);

    void Init();
    void Show(const std::string& title, const std::string& content, std::function<void()> onConfirmAction);
    void ShowCharge(bool show);
    void Hide();
    void OnBtnClick();
    void OnJumpToCharge();

private:
    struct Message {
        std::string title, content;
        std::function<void()> onConfirm;
    };
    void AddLastingMessage(Message message);
    void ShowNewestLastingMessage();
    void ConfirmNewestLastingMessage();

    std::function<void()> _onConfirmAction;
    std::vector<Message> m_lastingMessages;  // those that the player hasn't confirmed yet, the newest last
    bool m_isLastingShown = false;           // whether the box shows the newest of them, or last did so
};

// Shows the toasts and the message box. The same instance is used for the whole run.
class TipPool : public Component {
public:
    ::MessageBox* MessageBox = nullptr;
    Panel* toasts = nullptr;  // panel of the toasts, in front of everything else

    static TipPool* instance();
    void ShowTip(const std::string& text, float duration, float z);
    void ShowMessage(const std::string& title, const std::string& content, bool openCharge,
                     std::function<void()> onConfirmAction);
    static void MoveToastsOffContent();  // moves the visible toasts after a window has opened behind them
    void OnTipShowEnd(TipObj* obj);

private:
    void OnCreate() override;

    static Ref<TipPool> m_instance;
    std::deque<TipObj*> _tipQueue;        // unused toasts, the one unused for longest first
    std::deque<TipObj*> m_visibleToasts;  // visible toasts, the oldest first
};

struct SimpleTip {
    static constexpr float DefaultSeconds = 2.5f;                          // time for which a short toast is visible
    static constexpr float KeepDepth = std::numeric_limits<float>::max();  // pass as z to keep the toast's z position

    // Shows a toast: a short text that disappears by itself. A long one stays until it can be read. Several toasts can
    // be visible at once.
    static void ShowTip(const std::string& text, float delay = DefaultSeconds, float z = KeepDepth);
};

// Blocks taps on everything behind its object.
class ClickShelter : public Component {
    void OnStart() override { ClickListener::Of(gameObject); }
};
