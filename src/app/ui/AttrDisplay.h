#pragma once
#include "platform/base/Format.h"
#include "platform/ui/Ui.h"

class FighterAttrMap;
class LordEquipInfo;
struct ItemConfig;

// Lists attributes in a single label: "物理攻击+12". Values of 0.01 or less are left out.
class AttrDisplay : public Component {
public:
    Label* label = nullptr;
    Color upAttrColor = Theme::Good;  // text colour of increased values

    void ShowAttr(const ItemConfig* config);  // only hero equipment has attributes; other items clear the label
    void ShowAttrMap(const FighterAttrMap& attrDictionary);
    void ShowLordEquipAttr(const LordEquipInfo& info);
    void ShowLordEquipUpAttr(const LordEquipInfo& info,
                             int targetLv);  // shows the attributes now and at targetLv
};

// Shows an attribute before and after a change.
class AttrChangeView : public Component {
public:
    Label* titleLb = nullptr;
    Label* preValue = nullptr;
    Label* curValue = nullptr;

    void Show(const std::string& title, const FormatValue& pre, const FormatValue& cur);
};
