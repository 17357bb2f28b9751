#include "player/fighters/FighterUpStageWindow.h"

#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "config/skills/SkillConfig.h"

void FighterUpStageWindow::Show(const FighterStageUp& stageUp) {
    Show();
    const std::array stages{&stageUp.preInfo, &stageUp.curInfo};
    for (size_t i = 0; i < stages.size(); ++i) {
        const int stage = static_cast<int>(stages[i]->stage);
        (i == 0 ? preIcon : curIcon)->stage = stage;
        stageIcons[i]->name = IconData::GetStageIcon(stage);
    }
    const SkillConfig* skill = stageUp.newSkill ? stageUp.newSkill->config : nullptr;
    m_anyNewSkill = skill != nullptr;
    skillObj->SetActive(false);
    if (skill) {
        skillIcon->name = skill->iconName;
        skillName->text = skill->name;
        skillDesc->text = skill->desc;
    }
    std::vector<Value> values;
    for (const FighterAttrEnum attr : Attributes) {
        const auto whole = [&](const FighterStageInfo& info) {
            return std::to_string(static_cast<int>(info.attrMap.Get(attr)));
        };
        values.push_back({TextManger::GetAttrDesc(attr), whole(stageUp.preInfo), whole(stageUp.curInfo)});
    }
    Play(stageUp.curInfo.iconName, std::move(values));
}

static const Template<FighterUpStageWindow> window("Prefabs/UI/FighterUpStageWindow", [](FighterUpStageWindow& window,
                                                                                         Layout& ui) {
    window.Build(ui, "进阶成功", 540, [&] { window.stageIcons.push_back(ui.Sprite(96, 40)); });
    // Hangs over the lower edge of the sheet.
    ui.At(0, -274, [&] {
        window.skillObj = ui.Lacquer({.width = 580, .height = 104, .padding = 12}, [&] {
            ui.Row({.gap = 16}, [&] {
                window.skillIcon = ui.Sprite(80, 80);
                ui.Column({.gap = 2}, [&] {
                    ui.Row({.gap = 12}, [&] {
                        ui.Text("新技能", 18, Ink::Gold);
                        window.skillName = ui.Label(26, 300);
                    });
                    window.skillDesc = ui.Paragraph(18, 440, 48);
                });
            });
        });
    });
});
