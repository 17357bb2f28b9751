#pragma once

#include "platform/ui/Repeater.h"
#include "platform/ui/Ui.h"

class VipSeal;

class VipBenefitItem : public Component {
public:
    Sprite* icon = nullptr;
    Label* text = nullptr;

    void Show(const std::string& benefit);
};

// The benefits of one VIP level, between the seals of this and the next level, with buttons to the previous and next
// one. A page of the payment window.
class VipDescWindow : public Component {
public:
    GameObject* preBtn = nullptr;
    GameObject* nextBtn = nullptr;
    VipSeal* shownLevelSeal = nullptr;
    VipSeal* nextLevelSeal = nullptr;
    Label* nameLb = nullptr;
    Repeater<VipBenefitItem>* benefits = nullptr;
    GameObject* currentLevelMark = nullptr;

    static VipDescWindow* Build(Layout& ui, float width, float height);

    void Init();
    void Show(int curVipLv);
    void Hide() { gameObject->SetActive(false); }
    void UpdateDisplay();

private:
    void TurnPage(int step);

    int _vipLv = 1;
};
