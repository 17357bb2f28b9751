#pragma once

#include <string>
#include <vector>

#include "app/ui/UIType.h"
#include "platform/ui/Ui.h"

enum class TextConfigType;

// The base of every window. Show and Hide act on `viewObj`, which hangs below the window's own object, so a hidden
// window keeps its routines. A window that the main city keeps is initialised once in a run.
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
    virtual void Show();
    virtual void Hide();
    virtual void Init() { Hide(); }
    virtual void Despose() {}
    virtual UIType GetUIType() const { return UIType::None; }

    bool IsShown() const { return IsActive() && (!viewObj || viewObj->IsActive()); }

    void StartInit();
    void StartDespose();

    void SetInitPanel(Panel* init);
    Panel* iniPanel() const { return m_iniPanel; }
    // Lifts the window above another one by moving it under that one's panel; it is hidden until it is shown again.
    void ChangeToPanel(Panel* targetPanel);

    void SetRule(const std::string& ruleTitle, const std::string& ruleContent);
    void SetRule(TextConfigType type);
    void ClickOnRule(GameObject* go);

protected:
    void OnCreate() override;  // binds the close and the rule button
    void OnDestroy() override;

private:
    void SetView(bool value);

    Panel* m_iniPanel = nullptr;
    Panel* m_curPanel = nullptr;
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
