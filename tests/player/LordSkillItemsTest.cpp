/*
 * Checks what a lord's skill button and its tooltip show for no skill, for a locked skill and for
 * an unlocked one. One button and one tooltip serve all three cases, so each step starts from the
 * state that the step before it left. Presses go straight to the button's handler, without real
 * input.
 */
#include "Game.h"
#include "app/ui/ToolTips.h"
#include "config/ConfigManager.h"
#include "config/skills/SkillConfig.h"
#include "platform/ui/Ui.h"
#include "player/items/SkillToolTip.h"
#include "player/lord/LordSkillItems.h"
#include "skills/SkillInfo.h"

class LordSkillItems : public Game {};

TEST_F(LordSkillItems, LordSkillTooltipShowsUnlockConditionOrEffect) {
    StartEmpty();
    UIRoot* root = UIRoot::Current() ? UIRoot::Current() : UIRoot::Create();
    auto* tip = Templates::Create<SkillToolTip>("Prefabs/UI/SkillToolTip", root->gameObject);
    auto* item = Templates::Create<LordActiveSkillItem>("Prefabs/UI/LordActiveSkillItem", root->gameObject);
    const auto press = [&](bool pressed) {
        ClickListener::Of(item->gameObject)->pressHandler(item->gameObject, pressed);
    };
    const auto tooltipText = [&] { return Label::WithoutTags(tip->toolTip->text->text); };

    item->DataBind(nullptr);
    press(true);
    EXPECT_EQ(tooltipText(), "");

    const auto skill = std::make_shared<LordSkillInfo>(1002, SkillInfo::SkillLockLevel, 2);
    // The skill's name is read from the config further down, so the test stops here if there is
    // none.
    ASSERT_TRUE(skill->config);
    item->DataBind(skill);
    EXPECT_FALSE(item->icon->IsActive());
    EXPECT_TRUE(item->iconLock->IsActive());
    press(true);
    EXPECT_NE(tooltipText().find("后解锁该技能"), std::string::npos);
    press(false);

    skill->level = 5;
    // The level was assigned directly to the shared skill object, so the button has to be told to
    // redraw.
    item->UpdateDisplay();
    EXPECT_TRUE(item->icon->IsActive());
    EXPECT_FALSE(item->iconLock->IsActive());
    EXPECT_EQ(item->nameLb->text, skill->config->name);
    press(true);
    EXPECT_NE(tooltipText().find("主公技能威力随主公等级提升"), std::string::npos);
}
