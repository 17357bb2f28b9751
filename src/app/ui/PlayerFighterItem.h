#pragma once
#include <optional>

#include "app/texts/IconData.h"
#include "app/ui/StarObj.h"
#include "net/records/NetFighterInfo.h"

// A small picture of another player's hero: icon, stage frame, stars and level.
class PlayerFighterItem : public Component {
public:
    Sprite* icon = nullptr;
    Sprite* stageBorder = nullptr;
    StarObj* star = nullptr;
    Label* lvLb = nullptr;
    std::string borderPrefix = IconData::StageBorderPrefix;

    void Show(const NetFighterBriefInfo* briefInfo);  // hides the picture if briefInfo is null
    void UpdateDisplay();
    void Hide() { gameObject->SetActive(false); }

private:
    std::optional<NetFighterBriefInfo> _info;
};
