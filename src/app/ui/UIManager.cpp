/*
 * Creates popups and dialogs from templates and decides which of them is in front. Popups share
 * one panel of fixed depth that is created on first use in a scene, while dialogs hang directly on
 * the root and get their depth when they are brought to the front.
 */
#include "app/ui/UIManager.h"

#include <algorithm>

#include "app/GameFactory.h"
#include "app/ui/FullScreenWindow.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "player/lord/LordLvUpWindow.h"

static constexpr int PopupDepth = 900, DialogDepth = 1000;

template <class T>
static T* CreateWindow(const char* name, GameObject* parent) {
    // Without a parent nothing is created, so callers can pass the result of a failed root search
    // straight on.
    T* window = parent ? GameFactory::CreateUIOBJ<T>(name) : nullptr;
    if (window) window->gameObject->SetParent(parent);
    return window;
}

static GameObject* FindRootObject() {
    const UIRoot* root = UIRoot::Current();
    return root ? root->gameObject : nullptr;
}

static GameObject* PopupLayer() {
    GameObject* root = FindRootObject();
    if (!root) return nullptr;
    if (GameObject* layer = root->Child("Popups")) return layer;
    auto* panel = GameObject::CreateWith<Panel>("Popups", root);
    panel->size = Screen::MinSize;
    panel->depth = PopupDepth;
    return panel->gameObject;
}

TipOption* UIManager::GetTipOption() {
    auto* dialog = CreateWindow<TipOption>("TipOption", FindRootObject());
    if (dialog) dialog->Init();
    return dialog;
}

void UIManager::ShowEvaluateView() {
    if (auto* window = CreateWindow<FullScreenWindow>("EvaluateView", PopupLayer())) window->Show();
}

bool UIManager::IsAnyWindowOpen() {
    return std::ranges::any_of(FindComponents<FullScreenWindow>(), &FullScreenWindow::IsShown) ||
           std::ranges::any_of(FindComponents<TipOption>(), &TipOption::IsShown);
}

LordLvUpWindow* UIManager::GetLordLvUpWindow() {
    return CreateWindow<LordLvUpWindow>("LordLevelUpWindow", PopupLayer());
}

void UIManager::BringToFront(Panel* dialog) {
    static std::vector<Ref<Panel>> openedDialogs;
    // Drops panels that no longer exist, and the dialog itself, so that its own earlier depth
    // doesn't push it higher each time it is shown.
    std::erase_if(openedDialogs, [&](const Ref<Panel>& other) { return !other || other == dialog; });
    dialog->depth = DialogDepth;
    for (const Ref<Panel>& other : openedDialogs) {
        // A panel counts as open while at least one direct child is active; hidden ones stay
        // listed but don't raise the depth.
        const bool isOpen = std::ranges::any_of(other->gameObject->Children(), &GameObject::IsActive);
        // With open dialogs at 1000 and 1001 the new one gets 1002; with none open it gets 1000.
        if (isOpen) dialog->depth = std::max(dialog->depth, other->depth + 1);
    }
    openedDialogs.push_back(dialog);
    TipPool::MoveToastsOffContent();
}
