/*
 * Takes a window through initialisation, opening, redrawing and closing. Show activates the view
 * and then redraws it through UpdateDisplay. Hide ends the callbacks that were bound while the
 * window was open, so each opening has to subscribe again. The close button and a move to another
 * panel both go through Hide.
 */
#include "app/ui/FullScreenWindow.h"

#include "app/EngineUtils.h"
#include "app/GameFactory.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "config/texts/TextConfig.h"
#include "game/GameManager.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Fade.h"
#include "platform/ui/FullScreenUIAdapter.h"
#include "platform/ui/ImpatientTaps.h"

void FullScreenWindow::OnCreate() {
    if (auto* adapter = Get<FullScreenUIAdapter>()) {
        adapter->onResize = [this] {
            for (FullScreenWindow* window : gameObject->FindAllInSubtree<FullScreenWindow>()) {
                // A nested window with an adapter of its own is skipped, since its OnCreate has
                // set a handler that redraws it. Nested windows without one depend on this
                // handler.
                const bool isPage = !window->Get<FullScreenUIAdapter>();
                if ((window == this || isPage) && window->IsShown()) window->UpdateDisplay();
            }
        };
    }
    GameObject* view = viewObj ? viewObj : gameObject;
    ClickListener::Of(view);  // blocks taps on the window behind
    view->GetOrAdd<Fade>();
    OnClick(closeBtn, {this, &FullScreenWindow::ClickOnClose});
    OnClick(GeneralRuleBtn, {this, &FullScreenWindow::ClickOnRule});
}

void FullScreenWindow::OnDestroy() {
    OnCloseAction.Clear();
    m_subscriptionScope.reset();
}

void FullScreenWindow::ClickOnClose(GameObject*) {
    // Hide comes first, so a handler that opens this window again isn't undone by it.
    Hide();
    OnCloseAction.Call();
}

void FullScreenWindow::SetViewActive(bool value) {
    if (!Exists(gameObject)) return;
    if (!viewObj) viewObj = gameObject;
    viewObj->SetActive(value);
}

void FullScreenWindow::Show() {
    // Read before the view is activated: calling Show on an open window refreshes it but doesn't
    // count as a new opening.
    const bool wasShown = IsShown();
    SetViewActive(true);
    if (!wasShown) ImpatientTaps::OnWindowOpened();
    if (blackTween) blackTween->PlayForward();
    TipPool::MoveToastsOffContent();
    UpdateDisplay();
}

void FullScreenWindow::Hide() {
    // Destroying the scope drops everything bound by Listen and UntilHidden. CurrentScope creates
    // a new one at the next use.
    m_subscriptionScope.reset();
    SetViewActive(false);
    if (blackTween) blackTween->Reset();
}

void FullScreenWindow::StartInit() {
    if (m_isInitialized) return;
    Init();
    gameObject->KeepAcrossScenes();
    m_isInitialized = true;
}

void FullScreenWindow::StartDespose() {
    // Despose runs only after a StartInit. Clearing the flag lets StartInit run Init again.
    if (m_isInitialized) Despose();
    m_isInitialized = false;
}

void FullScreenWindow::SetInitPanel(Panel* init) {
    m_initialPanel = init;
    m_currentPanel = init;
}

void FullScreenWindow::ChangeToPanel(Panel* targetPanel) {
    if (!targetPanel || m_currentPanel == targetPanel) return;
    for (Panel* panel : childPanel) {
        // Child panels must stay above the window's own content after the move: in a target of
        // depth 10, they all get depth 11.
        if (panel) panel->depth = targetPanel->depth + 1;
    }
    gameObject->SetParent(targetPanel->gameObject);
    m_currentPanel = targetPanel;
    Hide();
}

void FullScreenWindow::NotifyGuides() {
    StartRoutine(EngineUtils::UntilNextFrameDo([] { EventManager::DispatchSimpleEvent(CustomEventType::NextUIOpen); }));
}

void FullScreenWindow::SetRule(const std::string& ruleTitle, const std::string& ruleContent) {
    m_ruleTitle = ruleTitle;
    m_ruleContent = ruleContent;
}

void FullScreenWindow::SetRule(TextConfigType type) {
    SetRule(TextManger::CommonRule, TextManger::GetTextByType(type));
}

void FullScreenWindow::ClickOnRule(GameObject*) {
    // Without both a title and a text, or outside the main scene, the tap does nothing.
    if (m_ruleTitle.empty() || m_ruleContent.empty() || Scenes::Current() != GameManager::MainSceneName) return;
    MainCityManager::Open<RuleView>(m_ruleTitle, m_ruleContent);
}

void RuleView::Show(const std::string& tittle, const std::string& content) {
    TitleLb->text = tittle;
    ContentLb->text = content;
    Show();
    // The scroll position of the rules shown before could otherwise remain for the new text.
    if (auto* view = ContentLb->gameObject->FindInAncestors<ScrollView>()) view->ResetPosition();
}

static const Template<RuleView> ruleView("Prefabs/UI/RuleView", [](RuleView& window, Layout& ui) {
    window.TitleLb = ui.Window(window, TextManger::CommonRule, 720, 480);
    ui.Scroll([&] { window.ContentLb = ui.Paragraph(20); });
});
