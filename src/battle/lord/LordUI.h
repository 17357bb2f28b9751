#pragma once
#include "platform/scene/Component.h"

class Lord;

// The panel of the player's lord.
class LordUI : public Component {
public:
    void Init(Lord* bindLord) { _lord = bindLord; }

    // By the template: where the buttons of his skills hang.
    GameObject* bigSkillUIPos = nullptr;
    GameObject* smallSkillUIPos = nullptr;

private:
    Lord* _lord = nullptr;
};
