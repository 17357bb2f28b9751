#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "app/EventManager.h"
#include "app/EventSubject.h"
#include "platform/ui/Ui.h"

enum class TextConfigType;

// The base of every window. Show and Hide switch `viewObj`, a child of the window's object, so routines of a hidden
// window keep running. Windows of the main city are initialised once per run, before the login: read the player's data
// only in Show and UpdateDisplay.
//
// Show opens the window; its parameters say what to show and on which page. UpdateDisplay redraws the window after a
// change of the player's state, and must keep the current page, selection and scroll positions.
class FullScreenWindow : public Component {
public:
    // Set by the window's template.
    TweenAlpha* blackTween = nullptr;  // animates the dimmed background if it isn't to appear with the window
    GameObject* closeBtn = nullptr;
    GameObject* viewObj = nullptr;  // the object that Show and Hide switch; if null, the window's own
    GameObject* GeneralRuleBtn = nullptr;
    std::vector<Panel*> childPanel;  // panels inside the window; they are drawn above the window's own panel

    HandlerList<> OnCloseAction;  // raised after the close button has closed the window

    virtual void ClickOnClose(GameObject* go);
    virtual void Show();             // opens the window and calls UpdateDisplay
    virtual void UpdateDisplay() {}  // redraws the window; may be called at any time while it is open
    // Called after the player's whole state was reloaded, because a reply was lost or a new day has begun. Windows with
    // data from requests of their own override it to send these again.
    virtual void RequestData() { UpdateDisplay(); }
    virtual void Hide();
    virtual void Init() { Hide(); }
    virtual void Despose() {}
    virtual void OnLeaveMainCity() { Hide(); }

    bool IsShown() const { return IsActive() && (!viewObj || viewObj->IsActive()); }

    void StartInit();
    void StartDespose();

    void SetInitPanel(Panel* init);
    Panel* iniPanel() const { return m_initialPanel.Get(); }
    // Moves the window into another panel, for example to show it above another window. The window stays hidden until
    // the next Show.
    void ChangeToPanel(Panel* targetPanel);

    void SetRule(const std::string& ruleTitle, const std::string& ruleContent);
    void SetRule(TextConfigType type);
    void ClickOnRule(GameObject* go);

protected:
    void OnCreate() override;  // binds the close and rule buttons
    void OnDestroy() override;

    // Subscribes to an event, or to a named change of a manager, until the window is hidden. Call it in Show; repeated
    // calls have no effect.
    //     Listen(CustomEventType::Change_FighterInfo, &FighterListWindow::OnChange);
    //     Listen(*UserInfo::sighinMgr, SighInManager::NewInfo, &SighInWindow::OnSignInInfoLoaded);
    template <class W, class... Args>
    void Listen(CustomEventType type, void (W::*method)(Args...)) {
        if (AddSubscription(nullptr, std::to_string(static_cast<long long>(type)), method))
            EventManager::AddEventListener(type, UntilHidden(method));
    }
    template <class W, class... Args>
    void Listen(EventSubject& subject, const std::string& event, void (W::*method)(Args...)) {
        if (AddSubscription(&subject, event, method)) subject.AddEventListener(event, UntilHidden(method));
    }
    // A callback that is dropped once the window is hidden. The method's last parameters get the given values.
    //     Net::Send(ActionType::GoldExchangeInfo, UntilHidden(&GoldExchangeWindow::OnInfoResponse));
    //     UserInfo::gangManger->SendCancelGangApplyReq(id, UntilHidden(&GangListWindow::OnCancelGangApplyDone, id));
    template <class W, class... Parameters, class... Values>
    auto UntilHidden(void (W::*method)(Parameters...), Values... values) {
        return BindUntilDestroyed(CurrentScope(), static_cast<W*>(this), method, std::move(values)...);
    }

    void NotifyGuides();  // reports the open window to the tutorial in the next frame

private:
    // Target of all subscriptions and callbacks that end when the window is hidden.
    struct SubscriptionScope : Tracked {
        std::set<std::string> subscriptions;
    };
    SubscriptionScope* CurrentScope() {
        if (!m_subscriptionScope) m_subscriptionScope = std::make_unique<SubscriptionScope>();
        return m_subscriptionScope.get();
    }
    template <class Method>
    bool AddSubscription(const EventSubject* subject, std::string key, Method method) {
        key += std::to_string(reinterpret_cast<uintptr_t>(subject));
        key.append(reinterpret_cast<const char*>(&method), sizeof(method));
        return CurrentScope()->subscriptions.insert(std::move(key)).second;
    }
    void SetViewActive(bool value);

    std::unique_ptr<SubscriptionScope> m_subscriptionScope;
    Ref<Panel> m_initialPanel;
    Ref<Panel> m_currentPanel;
    std::string m_ruleTitle;
    std::string m_ruleContent;
    bool m_isInitialized = false;
};

// The window with the rules of another window, opened by its "?" button.
class RuleView : public FullScreenWindow {
public:
    Label* TitleLb = nullptr;
    Label* ContentLb = nullptr;

    using FullScreenWindow::Show;
    void Show(const std::string& tittle, const std::string& content);
};
