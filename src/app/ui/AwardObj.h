#pragma once
#include "app/ui/AwardViewModel.h"
#include "platform/ui/Ui.h"

// A place for one reward: its picture and "X" with the count. The templates "AwardObj" and "MailAward" make one:
//     item.slots = ui.Repeat(4, [&](int) { return ui.Use<AwardObj>("Prefabs/UI/AwardObj"); });
class AwardObj : public Component {
public:
    Sprite* icon = nullptr;
    Label* numLb = nullptr;

    void Show(const AwardViewModel& info);
    void Hide() { gameObject->SetActive(false); }
    // Slot k shows reward k; slots beyond the last reward are hidden.
    static void ShowAwardList(const std::vector<AwardObj*>& itemList, const AwardViewModel::List& viewModels);
};
