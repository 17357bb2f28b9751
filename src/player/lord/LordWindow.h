#pragma once
#include "app/ui/FullScreenWindow.h"

class BeastPainting;
class DisplayLord;
class FighterAttrDisplay;
class HorseView;
class TagMenu;
class UIDisplayFighterControl;

// Base of the windows about the lord: shows him in front of one of his beasts, with name and numbers.
class LordWindow : public FullScreenWindow {
public:
    VerticalText* nameLb = nullptr;
    Label* powerLb = nullptr;
    Label* lvLb = nullptr;
    ProgressBar* expBar = nullptr;
    Label* expLb = nullptr;
    BeastPainting* beastPainting = nullptr;
    GameObject* lordDisplayPosition = nullptr;
    UIDisplayFighterControl* displayFighterControl = nullptr;
    TagMenu* pages = nullptr;
    FighterAttrDisplay* attrDisplay = nullptr;

    static constexpr glm::vec2 PictureCenter{-225, 30};  // centre of the lord's picture
    void BuildLord(Layout& ui);        // adds the lord with his beast, name, level and power; called by templates
    void BuildAttributes(Layout& ui);  // adds a page with the lord's attributes to the side sheet

protected:
    void UpdateLord(int horseId);

private:
    void UpdateFixedInfo();
    void UpdateDisplayLord(int horseId);

    Ref<DisplayLord> curDisplayLord;
    Ref<HorseView> curHorse;
};
