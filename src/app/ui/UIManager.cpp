#include "app/ui/UIManager.h"

#include "app/GameFactory.h"
#include "app/ui/TipOption.h"
#include "player/LordLvUpWindow.h"

template <class T>
T* UIManager::Create(const char* name) {
    UIRoot* root = UIRoot::Current();
    T* window = root ? GameFactory::CreateUIOBJ<T>(name) : nullptr;
    if (!window) return nullptr;
    window->gameObject->SetParent(root->gameObject);
    window->Init();
    return window;
}

TipOption* UIManager::GetTipOption() {
    return Create<TipOption>("TipOption");
}

LordLvUpWindow* UIManager::GetLordLvUpWindow() {
    return Create<LordLvUpWindow>("LordLevelUpWindow");
}
