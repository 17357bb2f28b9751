#pragma once
#include "app/ui/FullScreenWindow.h"

class BeastPainting;
class DisplayLord;
class FighterAttrDisplay;
class HorseView;
class TagMenu;
class UIDisplayFighterControl;

// What the windows about the lord share: he rides before one of his beasts, with his name and his numbers beside him.
class LordWindow : public FullScreenWindow {
public:
    UprightText* nameLb = nullptr;
    Label* powerLb = nullptr;
    Label* lvLb = nullptr;
    ProgressBar* expBar = nullptr;
    Label* expLb = nullptr;
    BeastPainting* beast = nullptr;
    GameObject* lordDisplayPosition = nullptr;
    UIDisplayFighterControl* displayFighterControl = nullptr;
    TagMenu* pages = nullptr;
    FighterAttrDisplay* attrDisplay = nullptr;

    static constexpr glm::vec2 Middle{-225, 30};  // of the place where he stands
    void BuildLord(Layout& ui);                   // for the templates
    void BuildAttributes(Layout& ui);             // as a page of the sheet

protected:
    void UpdateLord(int horseId);

private:
    void UpdateFixedInfo();
    void UpdateDisplayLord(int horseId);

    Ref<DisplayLord> curDisplayLord;
    Ref<HorseView> curHorse;
};
