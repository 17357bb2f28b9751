#pragma once
#include "platform/ui/Ui.h"

class Beast;
struct BeastConfig;

// A beast in a window, as it moves behind the lord in battle. One that is locked is only a shadow.
class BeastPainting : public Component {
public:
    float radius = 60;  // of the piece that it is painted around; the beast reaches about four times as far

    static BeastPainting* Make(Layout& ui, float width, float height, float radius);

    void Show(const BeastConfig* config, bool isActive = true);  // nothing for none
    bool Flies() const;

private:
    Ref<Beast> m_beast;
    std::string m_shown;
};
