#pragma once
#include "app/ui/AwardViewModel.h"
#include "platform/ui/Ui.h"

// A slot for one reward: its icon and "X" with the count. Created by the templates "AwardObj" and "MailAward":
//     item.slots = ui.Repeat(4, [&](int) { return ui.Use<AwardObj>("Prefabs/UI/AwardObj"); });
class AwardObj : public Component {
public:
    Sprite* icon = nullptr;
    Label* numLb = nullptr;

    void Show(const AwardViewModel& info);
    void Hide() { gameObject->SetActive(false); }
    // Shows the rewards in the slots, in order, and hides unused slots.
    static void ShowAwardList(const std::vector<AwardObj*>& itemList, const AwardViewModel::List& viewModels);
};
