#pragma once

#include <deque>
#include <functional>
#include <limits>
#include <optional>

#include "platform/ui/Ui.h"

enum class TextConfigType;

// One toast.
class TipObj : public Component {
public:
    Label* label = nullptr;
    Sprite* ground = nullptr;       // as wide as the text
    std::vector<Tween*> tweenList;  // the second one moves it

    void ShowTip(const std::string& text, float duration, std::function<void(TipObj*)> endAction);
    void EndEarly();
    static void MakeWay(const std::deque<TipObj*>& toasts);  // they look for new places, one after the other

private:
    void OnDisplayEnd();
    float ClearHeight() const;

    std::optional<float> m_height;  // where it comes to rest, on the screen; none while it looks for a place
    std::function<void(TipObj*)> onShowEnd;
};

// A box with a title, a text and one button.
class MessageBox : public Component {
public:
    Label* Title = nullptr;
    Label* Content = nullptr;
    GameObject* Btn = nullptr;
    GameObject* JumpToCharge = nullptr;
    Panel* panel = nullptr;

    static void ShowMessage(const std::string& title, const std::string& content, bool showCharge,
                            std::function<void()> onConfirmAction);
    static void ShowTypeMessage(TextConfigType type);  // something is short: 67 to 73

    void Init();
    void Show(const std::string& title, const std::string& content, std::function<void()> onConfirmAction);
    void ShowCharge(bool show);
    void Hide() { gameObject->SetActive(false); }
    void OnBtnClick(GameObject* go);
    void OnJumpToCharge(GameObject* go);

private:
    std::function<void()> _onConfirmAction;
};

// The host of the toasts and the message box; one for the whole run.
class TipPool : public Component {
public:
    ::MessageBox* MessageBox = nullptr;
    Panel* toasts = nullptr;  // before everything else

    static TipPool* instance();
    void ShowTip(const std::string& text, float duration, float z);
    void ShowMessage(const std::string& title, const std::string& content, bool openCharge,
                     std::function<void()> onConfirmAction);
    static void MakeWay();  // something has opened below the toasts that are still to be seen
    void OnTipShowEnd(TipObj* obj);

private:
    void OnCreate() override;

    static Ref<TipPool> m_instance;
    std::deque<TipObj*> _tipQueue;  // idle ones, the longest first
    std::deque<TipObj*> m_shown;    // the oldest first
};

struct SimpleTip {
    static constexpr float Usual = 2.5f;                                   // seconds
    static constexpr float KeepPlace = std::numeric_limits<float>::max();  // as z: stays where it is

    // A short text that disappears by itself; several may show together.
    static void ShowTip(const std::string& text, float delay = Usual, float z = KeepPlace);
};

// Swallows the clicks on its object.
class ClickShelter : public Component {
    void OnStart() override { ClickListener::Of(gameObject); }
};
