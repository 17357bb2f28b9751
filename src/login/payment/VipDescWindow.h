#pragma once

#include "platform/ui/Ui.h"

// What one VIP level brings, with a way to those before and after it. A page of the charge window.
class VipDescWindow : public Component {
public:
    GameObject* preBtn = nullptr;
    GameObject* nextBtn = nullptr;
    Sprite* vipIcon = nullptr;
    Label* nameLb = nullptr;
    Label* descLb = nullptr;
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
