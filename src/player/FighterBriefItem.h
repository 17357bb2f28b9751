#pragma once
#include <functional>
#include <memory>
#include <string>

#include "app/texts/IconData.h"
#include "platform/scene/Component.h"

class FighterInfo;
class Label;
class Sprite;
class StarObj;

// A hero in small. As a carved piece it needs no frame: the piece's ring has the colour of his stage.
class FighterBriefItem : public Component {
public:
    using OnClickAction = std::function<void(const std::shared_ptr<FighterInfo>&)>;

    void Init(OnClickAction onClick);
    void Show(std::shared_ptr<FighterInfo> fighter);  // hidden for none
    void UpdateDisplay();
    void Hide() { gameObject->SetActive(false); }
    const std::shared_ptr<FighterInfo>& info() const { return m_info; }

    // By the template; all but the icon may be missing
    Sprite* icon = nullptr;
    Sprite* stageBorder = nullptr;
    Sprite* RareSp = nullptr;
    StarObj* star = nullptr;
    Label* lvLb = nullptr;
    std::string borderPrefix = IconData::StageBorderPrefix;

private:
    void OnTap(GameObject*);

    std::shared_ptr<FighterInfo> m_info;
    OnClickAction onClickAction;
};
