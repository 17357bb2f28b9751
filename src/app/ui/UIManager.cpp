#include "app/ui/UIManager.h"

#include <algorithm>

#include "app/GameFactory.h"
#include "app/ui/FullScreenWindow.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "player/lord/LordLvUpWindow.h"

static constexpr int PopupDepth = 900, DialogDepth = 1000;

template <class T>
static T* Make(const char* name, GameObject* parent) {
    T* window = parent ? GameFactory::CreateUIOBJ<T>(name) : nullptr;
    if (window) window->gameObject->SetParent(parent);
    return window;
}

static GameObject* Root() {
    const UIRoot* root = UIRoot::Current();
    return root ? root->gameObject : nullptr;
}

static GameObject* PopupLayer() {
    GameObject* root = Root();
    if (!root) return nullptr;
    if (GameObject* layer = root->Child("Popups")) return layer;
    auto* panel = GameObject::With<Panel>("Popups", root);
    panel->size = Screen::Smallest;
    panel->depth = PopupDepth;
    return panel->gameObject;
}

TipOption* UIManager::GetTipOption() {
    auto* dialog = Make<TipOption>("TipOption", Root());
    if (dialog) dialog->Init();
    return dialog;
}

void UIManager::ShowEvaluateView() {
    if (auto* window = Make<FullScreenWindow>("EvaluateView", PopupLayer())) window->Show();
}

bool UIManager::IsAnythingShown() {
    return std::ranges::any_of(FindComponents<FullScreenWindow>(), &FullScreenWindow::IsShown) ||
           std::ranges::any_of(FindComponents<TipOption>(), &TipOption::IsShown);
}

LordLvUpWindow* UIManager::GetLordLvUpWindow() {
    return Make<LordLvUpWindow>("LordLevelUpWindow", PopupLayer());
}

void UIManager::BringToFront(Panel* dialog) {
    static std::vector<Ref<Panel>> opened;
    std::erase_if(opened, [&](const Ref<Panel>& other) { return !other || other == dialog; });
    dialog->depth = DialogDepth;
    for (const Ref<Panel>& other : opened) {
        const bool isOpen = std::ranges::any_of(other->gameObject->Children(), &GameObject::IsActive);
        if (isOpen) dialog->depth = std::max(dialog->depth, other->depth + 1);
    }
    opened.push_back(dialog);
    TipPool::MakeWay();
}
