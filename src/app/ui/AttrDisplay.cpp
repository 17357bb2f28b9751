/*
 * Turns attribute maps into the text of one label and shows a titled pair of values for a change.
 * The label methods differ in the map they take and in the function they hand to AttributeLines,
 * which filters, names and joins the lines. ShowAttr goes through ShowAttrMap, then reads the
 * label's text back to decide whether a note follows.
 */
#include "app/ui/AttrDisplay.h"

#include "app/EngineUtils.h"
#include "app/texts/TextManger.h"
#include "config/ConfigManager.h"
#include "config/items/FighterEquipConfig.h"
#include "config/lords/LordEquipConfig.h"
#include "platform/base/Numbers.h"
#include "player/LordInfo.h"

namespace {

constexpr float MinShownValue = 0.01f;

// One line for each attribute above the minimum; toValueText formats the part after its name.
template <class Value>
std::string AttributeLines(const FighterAttrMap& attributes, Value toValueText) {
    std::string lines;
    for (const auto& [type, number] : attributes) {
        // Tests the value as stored, before toValueText scales it: a growth of 0.5 at level 10 is
        // tested as 0.5, not 5. Negative values are dropped too.
        if (number > MinShownValue)
            lines += std::string(TextManger::GetAttrDesc(type)) + "+" + toValueText(number) + "\n";
    }
    return lines;
}

}  // namespace

void AttrDisplay::ShowAttr(const ItemConfig* config) {
    const bool isEquip = config && config->type == ItemType::Equip;
    const FighterEquipConfig* equip = isEquip ? ConfigManager::fighterEquipData.GetConfigByID(config->typeID) : nullptr;
    ShowAttrMap(equip ? equip->attrValueMap : FighterAttrMap());
    // Without this, equipment of a later stage that has the same values as the earlier one seems to be useless.
    if (label->text.empty()) return;
    const bool isOfLastStage = equip->rare >= FighterEquipConfig::LastStageRarity;
    label->text +=
        EngineUtils::ColorSurrondText(Theme::SecondaryText, isOfLastStage ? "各品累加" : "进阶后永久保留，各品累加");
}

void AttrDisplay::ShowAttrMap(const FighterAttrMap& attrDictionary) {
    label->text = AttributeLines(attrDictionary, [](float number) { return ToText(number); });
}

void AttrDisplay::ShowLordEquipAttr(const LordEquipInfo& info) {
    label->text = AttributeLines(info.config->growAttrValueMap,
                                 [&](float number) { return ToText(number * static_cast<float>(info.curLv)); });
}

void AttrDisplay::ShowLordEquipUpAttr(const LordEquipInfo& info, int targetLv) {
    // Scales alpha from 0–1 to 0–255 for two hex digits: 0.5 gives 127.5, rounded to 128 and
    // written as 80.
    const int alpha = RoundHalfEven(upAttrColor.a * 255);
    const std::string colorTag = Format("[{0}{1:X2}]", EngineUtils::ColorToHex(upAttrColor), alpha);
    // A growth of 3 at level 2 with target 5 gives "+6", then "→+15" in colour.
    label->text = AttributeLines(info.config->growAttrValueMap, [&](float number) {
        return ToText(number * static_cast<float>(info.curLv)) + colorTag + "→+" +
               ToText(number * static_cast<float>(targetLv)) + "[-]";
    });
}

void AttrChangeView::Show(const std::string& title, const FormatValue& pre, const FormatValue& cur) {
    titleLb->text = title;
    preValue->text = pre.Text("");
    curValue->text = cur.Text("");
}
