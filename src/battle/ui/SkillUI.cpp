/*
 * Builds the skill buttons of a battle and switches them between their states. CreateSkillUI
 * instantiates one of the two templates at the end, which fill the widget pointers; Init must
 * follow, as it supplies the icon, the cost and the action. ShowCanCast, ShowIsInCD and ShowCDLeft
 * then change separate parts of the look, and ShowFighterDead combines them into a final state.
 * Taps go through OnTap, which depends on disableClick and on the stored action.
 */
#include "battle/ui/SkillUI.h"

#include "app/GameFactory.h"
#include "battle/ui/HPBar.h"
#include "battle/ui/Medal.h"
#include "platform/ui/HarmlessArea.h"
#include "platform/ui/Layout.h"

void SkillUI::Init(const std::string& iconName, int manaNum, OnClickAction clickHandle, bool isLord, int stage) {
    // Reset before ShowCanCast is called below, since that method reads the flag.
    disableClick = false;
    icon->name = deadIcon->name = iconName;
    icon->gameObject->SetActive(true);
    deadIcon->gameObject->SetActive(false);
    // The stage number is appended to the prefix to get the sprite name, so stage 3 gives the
    // prefix followed by "3". The lord template creates no border.
    if (!isLord && border) border->name = borderPrefix + std::to_string(stage);
    OnBtnClick = std::move(clickHandle);
    for (int i = 0; i < manaNum; ++i)
        GameFactory::InitWithParentTransform(GameFactory::CreateCostMana(), manaTable->gameObject);
    // The parent is the note behind the mana icons. Hiding just the table would leave an empty
    // note on a skill without a cost.
    manaTable->gameObject->Parent()->SetActive(manaNum > 0);
    ShowIsInCD(false);
    ShowCanCast(false);
    OnClick(gameObject, {this, &SkillUI::OnTap});
}

void SkillUI::OnTap() {
    // The action is empty after the fighter's death. The bool that it returns is ignored here.
    if (!disableClick && OnBtnClick) OnBtnClick();
}

void SkillUI::ShowCanCast(bool value) {
    // A disabled button doesn't look ready, even if the skill could be cast. DiableClick only
    // stores the flag, so the look follows at the next call of this method.
    const bool isReady = value && !disableClick;
    canCastObj->SetActive(isReady);
    // With the default scales, the button goes to 1 when ready and to 0.86 otherwise.
    TweenScale::Begin(gameObject, 0.12f, glm::vec3(isReady ? canCastScale : noCastScale));
}

void SkillUI::ShowIsInCD(bool value) {
    cdMask->gameObject->SetActive(value);
}

void SkillUI::ShowCDLeft(float remainingSeconds, float total) {
    // The shade covers the part of the cooldown that is still to come: 3 of 12 seconds left fill
    // 0.25 of it. A total of 0 gives an empty shade instead of a division by zero.
    cdMask->fillFraction = total > 0 ? remainingSeconds / total : 0;
}

void SkillUI::ShowFighterDead() {
    // Dropping the action blocks taps whatever DiableClick sets later. The cooldown of 1 out of 1
    // below fills the shade completely.
    OnBtnClick = nullptr;
    ShowIsInCD(true);
    ShowCDLeft(1, 1);
    ShowCanCast(false);
    icon->gameObject->SetActive(false);
    manaTable->gameObject->Parent()->SetActive(false);
    deadIcon->gameObject->SetActive(true);
}

SkillUI* GameFactory::CreateSkillUI(GameObject* parent, bool isLord, const std::string& profix) {
    auto* button = CreateUIOBJ<SkillUI>(isLord ? "LordSkillUI" : "SkillUI");
    button->gameObject->name += profix;
    button->gameObject->Add<HarmlessArea>();  // players hammer at it until it is ready
    InitWithParentTransform(button->gameObject, parent);
    return button;
}

namespace {

// Widgets on top of the icon: the cooldown shade, the cost, and the stroke through a dead fighter's skill.
void AddOverlays(SkillUI& skill, Layout& ui, float buttonSize) {
    // The caller must have created cdMask and deadIcon; manaTable is created here. The vertical
    // direction makes the fraction from ShowCDLeft change the height of the shade.
    skill.cdMask->fillDirection = Sprite::FillDirection::Vertical;
    skill.cdMask->gameObject->SetActive(false);
    skill.deadIcon->gameObject->SetActive(false);
    skill.deadIcon->color = Color::Bytes(120, 116, 112);
    ui.InFrontOf(skill.deadIcon->gameObject, 0, 0, [&] {
        // The points scale with the button. For a size of 104 the stroke runs from (-41.6, 31.2)
        // to about (43.7, -29.1). It goes with the dead icon, so ShowFighterDead needn't switch it
        // on separately.
        ui.Path({{-0.4f * buttonSize, 0.3f * buttonSize},
                 {0, 0.02f * buttonSize},
                 {0.42f * buttonSize, -0.28f * buttonSize}},
                buttonSize * 0.17f, Ink::Black)
            ->stroke.wetFraction = 0.5f;
    });
    ui.At(0, -0.4f * buttonSize, [&] {
        ui.Background(Skin::Note, {.padding = 5}, [&] { skill.manaTable = ui.Table(0, {.gap = 2}, [] {}); });
    });
}

const Template<SkillUI> hero("Prefabs/UI/SkillUI", [](SkillUI& skill, Layout& ui) {
    constexpr float ButtonSize = 104;
    ui.Size(ButtonSize, ButtonSize);
    ui.Stack(ButtonSize, ButtonSize, [&] {
        Glow* glow = ui.Glow(ui.Here());
        glow->enabled = true;
        skill.canCastObj = glow->gameObject;
        skill.icon = ui.Sprite(ButtonSize - 6, ButtonSize - 6);
        skill.cdMask = ui.Sprite(ButtonSize - 6, ButtonSize - 6, Skin::Black);
        skill.deadIcon = ui.Sprite(ButtonSize - 6, ButtonSize - 6);
        skill.cdMask->color = Ink::Night.WithAlpha(0.6f);
        skill.border = ui.Sprite(ButtonSize, ButtonSize);
    });
    skill.borderPrefix = Skin::StageBorder;
    AddOverlays(skill, ui, ButtonSize);
    // The health bar is centred 12 below the button's lower edge, at -52 - 12 = -64.
    ui.At(0, -ButtonSize / 2 - 12, [&] {
        ui.Stack(ButtonSize, 14, [&] {
            ui.Sprite(ButtonSize, 14, Skin::Note);
            skill.hpBar = ui.Here()->Add<HPBar>();
            skill.hpBar->bar = ui.Bar(ButtonSize - 6, 8, Color::Bytes(66, 158, 128));
        });
    });
});

// Leaves border and hpBar null and borderPrefix empty, so code that handles both kinds of buttons
// has to check these pointers.
const Template<SkillUI> lord("Prefabs/UI/LordSkillUI", [](SkillUI& skill, Layout& ui) {
    constexpr float ButtonSize = 104;
    ui.Size(ButtonSize, ButtonSize);
    ui.Stack(ButtonSize, ButtonSize, [&] {
        Glow* glow = ui.Glow(ui.Here(), true);
        glow->enabled = true;
        skill.canCastObj = glow->gameObject;
        skill.icon = ui.Add<Medal>(ButtonSize, ButtonSize);
        skill.cdMask = ui.Add<MedalShade>(ButtonSize, ButtonSize);
        skill.deadIcon = ui.Add<Medal>(ButtonSize, ButtonSize);
    });
    AddOverlays(skill, ui, ButtonSize);
});

}  // namespace
