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

// The base of every window. Show and Hide act on `viewObj`, which hangs below the window's own object, so a hidden
// window keeps its routines. A window that the main city keeps is initialised once in a run, before anybody has logged
// in: what belongs to the player is read in Show and UpdateDisplay.
//
// Show opens a window: here it is told what to show, on which page. UpdateDisplay draws it from the current state as
// often as that changes, wherever the player is in it: he stays on his page, keeps what he chose, and finds his lists
// where he moved them.
class FullScreenWindow : public Component {
public:
    // Set by the template.
    TweenAlpha* blackTween = nullptr;  // the shade over what lies behind
    GameObject* closeBtn = nullptr;
    GameObject* viewObj = nullptr;  // the window's own object when unset
    GameObject* GeneralRuleBtn = nullptr;
    std::vector<Panel*> childPanel;  // their depths follow the panel that the window is moved under

    HandlerList<> OnCloseAction;  // after the close button closed the window

    virtual void ClickOnClose(GameObject* go);
    virtual void Show();             // also draws it
    virtual void UpdateDisplay() {}  // every change and reply may call it
    // After a lost reply and at midnight the player's whole state was fetched anew. Whoever shows what he asked the
    // server for himself asks again.
    virtual void FetchAnew() { UpdateDisplay(); }
    virtual void Hide();
    virtual void Init() { Hide(); }
    virtual void Despose() {}
    virtual void OnLeaveMainCity() { Hide(); }

    bool IsShown() const { return IsActive() && (!viewObj || viewObj->IsActive()); }

    void StartInit();
    void StartDespose();

    void SetInitPanel(Panel* init);
    Panel* iniPanel() const { return m_iniPanel.Get(); }
    // Lifts the window above another one by moving it under that one's panel; it is hidden until it is shown again.
    void ChangeToPanel(Panel* targetPanel);

    void SetRule(const std::string& ruleTitle, const std::string& ruleContent);
    void SetRule(TextConfigType type);
    void ClickOnRule(GameObject* go);

protected:
    void OnCreate() override;  // binds the close and the rule button
    void OnDestroy() override;

    // Hears an event, or what a manager publishes, until the window is hidden. Asked for in Show, also again:
    //     Listen(CustomEventType::Change_FighterInfo, &FighterListWindow::OnChange);
    //     Listen(*UserInfo::sighinMgr, SighInManager::NewInfo, &SighInWindow::OnNewInfo);
    template <class W>
    void Listen(CustomEventType type, void (W::*method)(BaseEventBody&)) {
        if (IsNew(nullptr, std::to_string(static_cast<long long>(type)), method)) {
            EventManager::AddEventListener(type, UntilHidden(method));
        }
    }
    template <class W, class... Args>
    void Listen(EventSubject& subject, const std::string& event, void (W::*method)(Args...)) {
        if (IsNew(&subject, event, method)) subject.AddEventListener(event, UntilHidden(method));
    }
    // For a reply that is worth nothing once the player has left the window:
    //     Net::Send(ActionType::GoldExchangeInfo, UntilHidden(&GoldExchangeWindow::OnInfoResponse));
    template <class W, class... Args>
    Handler<Args...> UntilHidden(void (W::*method)(Args...)) {
        return {Visit(), [this, method](Args... args) {
                    if (Exists(this)) (static_cast<W*>(this)->*method)(std::forward<Args>(args)...);
                }};
    }

    void TellGuides();  // from the next frame on, this is the window that they wait for

private:
    // From the first thing that is heard until the window is hidden.
    struct Stay : Tracked {
        std::set<std::string> heard;
    };
    Stay* Visit() {
        if (!m_stay) m_stay = std::make_unique<Stay>();
        return m_stay.get();
    }
    template <class Method>
    bool IsNew(const EventSubject* subject, std::string key, Method method) {
        key += std::to_string(reinterpret_cast<uintptr_t>(subject));
        key.append(reinterpret_cast<const char*>(&method), sizeof(method));
        return Visit()->heard.insert(std::move(key)).second;
    }
    void SetView(bool value);

    std::unique_ptr<Stay> m_stay;
    Ref<Panel> m_iniPanel;
    Ref<Panel> m_curPanel;
    std::string m_ruleTittle;
    std::string m_ruleContent;
    bool m_init = false;
};

// The text that a window's rule button opens.
class RuleView : public FullScreenWindow {
public:
    Label* TitleLb = nullptr;
    Label* ContentLb = nullptr;

    using FullScreenWindow::Show;
    void Show(const std::string& tittle, const std::string& content);
};
