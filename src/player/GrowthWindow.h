#pragma once
#include <array>

#include "app/ui/AttrDisplay.h"
#include "app/ui/FullScreenWindow.h"
#include "player/FighterAttrMap.h"

class SkillDescItem;
struct SkillConfig;

// An attribute before and after: an arrow runs from one to the other, and then the new value stands.
class AttrGrowthView : public AttrChangeView {
public:
    Brush* arrow = nullptr;
    TweenScale* pop = nullptr;

    static AttrGrowthView* Make(Layout& ui, float width);

    void Play(float delay, float seconds, const std::string& newValue);

private:
    Routine Run(float delay, float seconds, std::string newValue);
};

// Plays how a hero or a beast grew: as he was on the left, as he is on the right, and his five main attributes below.
class GrowthWindow : public FullScreenWindow {
public:
    static constexpr std::array Attributes{FighterAttrEnum::Hp, FighterAttrEnum::Power_physical,
                                           FighterAttrEnum::Power_magical, FighterAttrEnum::Armor_physical,
                                           FighterAttrEnum::Armor_magical};

    Carving* preIcon = nullptr;
    Carving* curIcon = nullptr;
    TweenScale* iconTween = nullptr;  // sets the new piece on the board
    Glow* iconBorderEffect = nullptr;
    Brush* iconEffect = nullptr;  // from the old piece to the new one
    std::vector<AttrGrowthView*> attrChangeViewList;
    SkillDescItem* newSkill = nullptr;  // only where one may come
    float effectStartDelay = 0.3f;
    float arrowEffectInterval = 0.2f;

    // For the templates: what each piece has below it comes from a call.
    void Build(Layout& ui, std::string_view title, float height, const std::function<void()>& belowPiece);
    void BuildNewSkill(Layout& ui);
    void Hide() override;

protected:
    struct Value {
        std::string title, pre, cur;
    };
    void Play(const std::string& icon, std::vector<Value> values, const SkillConfig* skill = nullptr);

private:
    Routine Run(std::vector<Value> values, const SkillConfig* skill);
    RoutineHandle m_run;
};
