#pragma once

#include "platform/ui/Repeater.h"
#include "platform/ui/Ui.h"

class VipSeal;

// One thing that a VIP level brings.
class VipBenefitItem : public Component {
public:
    Sprite* icon = nullptr;
    Label* text = nullptr;

    void Show(const std::string& benefit);
};

// What one VIP level brings beside its seal and that of the next one, with a way to those before and after it. A page
// of the charge window.
class VipDescWindow : public Component {
public:
    GameObject* preBtn = nullptr;
    GameObject* nextBtn = nullptr;
    VipSeal* seal = nullptr;
    VipSeal* nextSeal = nullptr;
    Label* nameLb = nullptr;
    Repeater<VipBenefitItem>* benefits = nullptr;
    GameObject* ownMark = nullptr;

    static VipDescWindow* Build(Layout& ui, float width, float height);

    void Init();
    void Show(int curVipLv);
    void Hide() { gameObject->SetActive(false); }
    void UpdateDisplay();

private:
    void Turn(int step);

    int _vipLv = 1;
};
