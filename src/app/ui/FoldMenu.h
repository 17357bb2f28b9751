#pragma once
#include "platform/ui/Ui.h"

// A button that slides its menu out or back in.
class FoldMenu : public Component {
public:
    Sprite* arrow = nullptr;
    std::string enableArrow = Skin::ArrowUp;
    std::string disableArrow = Skin::ArrowDown;
    std::vector<GameObject*> menuObjList;
    std::vector<TweenPosition*> menuTweenList;

    bool IsUnfolded() const { return target; }

private:
    void OnStart() override;
    void OnClickFold();
    void OnTweenEnd();

    bool target = false;
};
