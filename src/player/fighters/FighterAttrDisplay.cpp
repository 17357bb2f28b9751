/*
 * Turns attribute maps into text in two ways: a table with base and equipment values side by side,
 * and floating texts for gains. FighterAttrDisplay::Make creates one row per entry of
 * ShownAttributes, and ShowAttr later fills or hides those rows by the same index, so the table
 * must be built before it is filled. The floating texts come from a coroutine, so
 * AttrHudDisplay::Show can return while texts are still to come.
 */
#include "player/fighters/FighterAttrDisplay.h"

#include "app/texts/TextManger.h"
#include "battle/GameFormula.h"
#include "platform/base/Format.h"
#include "player/FighterInfo.h"

namespace {

using enum FighterAttrEnum;

// Row i of the table shows entry i, and Make takes the number of rows from this list, so an
// attribute is added or moved here alone.
constexpr FighterAttrEnum ShownAttributes[] = {Hp,
                                               Power_physical,
                                               Armor_physical,
                                               Resistance_physical,
                                               Crit_physical,
                                               Chuantou_physical,
                                               Power_magical,
                                               Armor_magical,
                                               Resistance_magical,
                                               Crit_magical,
                                               Chuantou_magical,
                                               Suck_blood,
                                               Dodge,
                                               HpRecovery_changeStage,
                                               Skill_CD_Reduce};

// An empty result means there is nothing to show; ShowAttr relies on that to hide a row.
// Skill_CD_Reduce takes the percent path even where IsNeedPercent says no.
std::string AttributeValueText(FighterAttrEnum attr, float value, int level) {
    if (!FighterInfo::IsNeedPercent(attr) && attr != Skill_CD_Reduce) {
        return value > FighterInfo::MinAttrValue ? Format("{0:0.##}", value) : "";
    }
    value = GameFormula::AttrLv_2_PercentDisplay(level, value);
    // Doubled before the threshold test and the formatting: a critical value that converts to 4 is
    // shown as "8.0%".
    if (attr == Crit_physical || attr == Crit_magical) value *= 2;
    return value > FighterInfo::MinAttrValue ? Format("{0:F1}%", value) : "";
}

}  // namespace

void FighterAttrDisplay::ShowAttr(const FighterAttrMap& attrMap, const FighterAttrMap& equipAttrMap, int curfighterLv) {
    for (size_t i = 0; i < rows.size(); ++i) {
        const FighterAttrEnum attr = ShownAttributes[i];
        const std::string baseText = AttributeValueText(attr, attrMap.Get(attr), curfighterLv);
        const std::string equipText = AttributeValueText(attr, equipAttrMap.Get(attr), curfighterLv);
        if (baseText.empty() && equipText.empty()) {
            rows[i]->Hide();
        } else {
            // The plus sign is added only to a text that exists, so a hero without an equipment
            // bonus gets no lone "+".
            rows[i]->Display({std::string(TextManger::GetAttrDesc(attr)) + "：", baseText,
                              equipText.empty() ? equipText : "+" + equipText});
        }
    }
}

FighterAttrDisplay* FighterAttrDisplay::Make(Layout& ui, float width) {
    FighterAttrDisplay* display = nullptr;
    Table* table = ui.Table(2, {.width = width, .gap = 8}, [&] {
        display = ui.Here()->Add<FighterAttrDisplay>();
        display->rows = ui.Repeat(std::ssize(ShownAttributes), [&](int) {
            // Half of the gap of 8 is taken from each column: a width of 404 gives 198 per label,
            // and 198 + 8 + 198 fills it again.
            Label* label = ui.Label(19, width / 2 - 4);
            auto* row = label->gameObject->Add<ColorTitledLabel>();
            row->label = label;
            row->colorSet = {Theme::SecondaryText, Theme::Text, Theme::Good};
            return row;
        });
    });
    display->attrTable = table;
    return display;
}

AttrHudDisplay* AttrHudDisplay::Make(Layout& ui) {
    auto* hud = ui.Add<FloatingText>();
    hud->seconds = 2;  // long enough to read several attributes above each other
    auto* display = hud->gameObject->Add<AttrHudDisplay>();
    display->hud = hud;
    return display;
}

void AttrHudDisplay::Show(const FighterAttrMap& attributes) {
    if (!attributes.empty()) StartRoutine(ShowAttributesInTurn(attributes));
}

// Takes the map by value because the coroutine goes on after Show has returned, when the caller's
// map may be gone.
Routine AttrHudDisplay::ShowAttributesInTurn(FighterAttrMap attributes) {
    for (const auto& [attr, value] : attributes) {
        // The cast cuts off fractions, so a gain of 0.9 becomes 0 and is skipped, without a pause
        // since the wait follows the text.
        const int gain = static_cast<int>(value);
        if (gain <= 0) continue;
        hud->Add(Format("{0}+{1}", TextManger::GetAttrDesc(attr), gain), textColor);
        co_await Seconds(interVal);
    }
}
