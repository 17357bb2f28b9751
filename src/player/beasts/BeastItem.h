#pragma once
#include "platform/ui/Ui.h"

class BeastInfo;
class BeastPainting;

// One of the lord's beasts, with a red dot when it can grow.
class BeastItem : public Component {
public:
    BeastPainting* painting = nullptr;
    Label* nameLb = nullptr;
    Label* lvLb = nullptr;  // or what unlocks it
    Label* powerLb = nullptr;
    GameObject* Notify = nullptr;

    static std::string LockText(const BeastInfo& info);  // what unlocks it
    static void TellWhyLocked(const BeastInfo& info);

    void Show(const BeastInfo& info);
};
