#pragma once
#include <array>

#include "app/ui/AttrDisplay.h"
#include "app/ui/FullScreenWindow.h"
#include "config/fighters/FighterAttrMap.h"

class SkillDescItem;
struct SkillConfig;

// An attribute before and after an upgrade: an arrow is drawn from the old to the new value.
class AttrGrowthView : public AttrChangeView {
public:
    Brush* arrow = nullptr;
    TweenScale* valueTween = nullptr;

    static AttrGrowthView* Make(Layout& ui, float width);

    // The new value is green, or grey if it is unchanged. Without one, the arrow is hidden.
    void Show(const std::string& title, const FormatValue& pre, const FormatValue& cur);
    void Play(float delay, float seconds, const std::string& newValue);

private:
    Routine PlayAnimation(float delay, float seconds, std::string newValue);
};

// Shows the growth of a hero or beast: its picture with the old values on the left and with the new ones on the right,
// and five main attributes below.
class GrowthWindow : public FullScreenWindow {
public:
    static constexpr std::array Attributes{FighterAttrEnum::Hp, FighterAttrEnum::Power_physical,
                                           FighterAttrEnum::Power_magical, FighterAttrEnum::Armor_physical,
                                           FighterAttrEnum::Armor_magical};

    PieceWidget* preIcon = nullptr;
    PieceWidget* curIcon = nullptr;
    TweenScale* iconTween = nullptr;  // animates the picture on the right, which shows the new state
    Glow* iconBorderEffect = nullptr;
    Brush* iconEffect = nullptr;  // brush stroke from the old to the new picture
    std::vector<AttrGrowthView*> attrChangeViewList;
    SkillDescItem* newSkill = nullptr;  // null in windows where no skill can be unlocked
    float effectStartDelay = 0.3f;
    float arrowEffectInterval = 0.2f;

    // Creates the widgets; called by the templates of derived windows. buildBelowPiece is called twice, to add widgets
    // below the old and the new picture.
    void Build(Layout& ui, std::string_view title, float height, const std::function<void()>& buildBelowPiece);
    void BuildNewSkill(Layout& ui);
    void Hide() override;

protected:
    struct AttributeChange {
        std::string title, pre, cur;
    };
    void Play(const std::string& icon, std::vector<AttributeChange> values, const SkillConfig* skill = nullptr);

private:
    Routine PlayAnimation(std::vector<AttributeChange> values, const SkillConfig* skill);
    RoutineHandle m_animationRoutine;
};
