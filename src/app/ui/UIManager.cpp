#include "app/ui/UIManager.h"

#include "app/GameFactory.h"
#include "app/ui/TipOption.h"

TipOption* UIManager::GetTipOption() {
    UIRoot* root = UIRoot::Current();
    TipOption* dialog = root ? GameFactory::CreateUIOBJ<TipOption>("TipOption") : nullptr;
    if (!dialog) return nullptr;
    dialog->gameObject->SetParent(root->gameObject);
    dialog->Init();
    return dialog;
}
