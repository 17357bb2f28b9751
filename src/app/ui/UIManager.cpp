#include "app/ui/UIManager.h"

#include "app/GameFactory.h"
#include "app/ui/FullScreenWindow.h"
#include "app/ui/TipOption.h"
#include "player/LordLvUpWindow.h"

// A new window under the interface of the current scene; null without one.
template <class T>
static T* Make(const char* name) {
    const UIRoot* root = UIRoot::Current();
    T* window = root ? GameFactory::CreateUIOBJ<T>(name) : nullptr;
    if (window) window->gameObject->SetParent(root->gameObject);
    return window;
}

TipOption* UIManager::GetTipOption() {
    auto* dialog = Make<TipOption>("TipOption");
    if (dialog) dialog->Init();
    return dialog;
}

void UIManager::ShowEvaluateView() {
    if (auto* window = Make<FullScreenWindow>("EvaluateView")) window->Show();
}

LordLvUpWindow* UIManager::GetLordLvUpWindow() {
    return Make<LordLvUpWindow>("LordLevelUpWindow");
}
