#pragma once
#include "platform/base/Format.h"
#include "platform/ui/Ui.h"

class FighterAttrMap;
class LordEquipInfo;
struct ItemConfig;

// Attributes as lines of one label: "物理攻击+12". Values of 0.01 or less are left out.
class AttrDisplay : public Component {
public:
    Label* label = nullptr;
    Color upAttrColor = Theme::Good;  // of raised values

    void ShowAttr(const ItemConfig* config);  // of a hero's equipment; other items have none
    void ShowAttrMap(const FighterAttrMap& attrDictionary);
    void ShowLordEquipAttr(const LordEquipInfo& info);
    void ShowLordEquipUpAttr(const LordEquipInfo& info, int targetLv);  // now, and at that level
};

// A value before and after a change.
class AttrChangeView : public Component {
public:
    Label* titleLb = nullptr;
    Label* preValue = nullptr;
    Label* curValue = nullptr;

    void Show(const std::string& title, const FormatValue& pre, const FormatValue& cur);
};
