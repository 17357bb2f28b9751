#pragma once
#include "app/ui/ColorTitledLabel.h"
#include "config/fighters/FighterAttrMap.h"

// Lists the attributes of a hero or lord: "物理攻击：642+30", the second number from equipment. Attributes of 0 are
// left out.
class FighterAttrDisplay : public Component {
public:
    std::vector<ColorTitledLabel*> rows;
    Table* attrTable = nullptr;

    static FighterAttrDisplay* Make(Layout& ui, float width);

    void ShowAttr(const FighterAttrMap& attrMap, const FighterAttrMap& equipAttrMap, int curfighterLv);
};

// Shows gained attributes as floating texts, one after the other: "生命上限+30".
class AttrHudDisplay : public Component {
public:
    FloatingText* hud = nullptr;
    Color textColor = Theme::Good;
    float interVal = 0.25f;

    static AttrHudDisplay* Make(Layout& ui);

    void Show(const FighterAttrMap& attributes);

private:
    Routine ShowAttributesInTurn(FighterAttrMap attributes);
};
