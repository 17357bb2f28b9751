#pragma once
#include "app/ui/ColorTitledLabel.h"
#include "player/FighterAttrMap.h"

// All attributes of a hero or a lord: "物理攻击：642+30", the second part from what is worn. What there is none of is
// left out.
class FighterAttrDisplay : public Component {
public:
    std::vector<ColorTitledLabel*> rows;
    Table* attrTable = nullptr;

    static FighterAttrDisplay* Make(Layout& ui, float width);

    void ShowAttr(const FighterAttrMap& attrMap, const FighterAttrMap& equipAttrMap, int curfighterLv);
};

// Lets what was gained rise one after the other: "生命上限+30".
class AttrHudDisplay : public Component {
public:
    FloatingText* hud = nullptr;
    Color textColor = Theme::Good;
    float interVal = 0.25f;

    void Show(const FighterAttrMap& attributes);

private:
    Routine Rise(FighterAttrMap attributes);
};
