#pragma once
#include "platform/ui/Ui.h"

class BeastInfo;
class BeastPainting;

// One beast in a list, with a red dot if it can grow.
class BeastItem : public Component {
public:
    BeastPainting* painting = nullptr;
    Label* nameLb = nullptr;
    Label* lvLb = nullptr;  // the beast's level, or its unlock condition
    Label* powerLb = nullptr;
    GameObject* Notify = nullptr;

    static std::string LockText(const BeastInfo& info);  // text of the unlock condition
    static void ShowLockReason(const BeastInfo& info);

    void Show(const BeastInfo& info);
};
