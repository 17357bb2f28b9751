#pragma once
#include "platform/ui/Ui.h"

class Beast;
struct BeastConfig;

// An animated beast in a window, drawn as in battle. A locked beast is a silhouette.
class BeastPainting : public Component {
public:
    float radius = 60;  // radius of the round wooden piece in front of the beast, which is about four times as large

    static BeastPainting* Make(Layout& ui, float width, float height, float radius);

    void Show(const BeastConfig* config, bool isUnlocked = true);  // clears the picture if config is null
    bool IsFlying() const;

private:
    Ref<Beast> m_beast;
    bool m_isUnlocked = true;
    std::string m_displayedModel;
};
