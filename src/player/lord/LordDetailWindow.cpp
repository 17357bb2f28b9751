/*
 * Shows the lord with his equipment around him, next to a page of attributes and a page of skills.
 * All of it is drawn from UserInfo::lordInfo: UpdateDisplay redraws the window on
 * opening-independent events such as equipment upgrades, while the skills are filled in when their
 * page is shown. Equipment positions, stages and pages count from 1 and the lists of widgets from
 * 0, so the code converts between them.
 */
#include "player/lord/LordDetailWindow.h"

#include "app/texts/TextManger.h"
#include "app/ui/SideSheet.h"
#include "app/ui/TagMenu.h"
#include "config/items/FighterEquipConfig.h"
#include "config/lords/LordConfig.h"
#include "config/lords/LordEquipConfig.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "player/fighters/FighterAttrDisplay.h"
#include "player/lord/LordSkillItems.h"
#include "skills/SkillInfo.h"

void LordEquipslot::Show(const LordEquipInfo* info) {
    // Equipment without a config is shown as an empty slot too.
    icon->name = info && info->config ? info->config->icon : Skin::Slot;
}

void LordStageLine::Show(int curStage) {
    // Index 0 stands for stage 1: at stage 3, entries 0 to 2 are lit and the others are switched
    // off. Stage 0 lights none.
    for (size_t i = 0; i < enableObjects.size(); ++i) enableObjects[i]->SetActive(static_cast<int>(i) < curStage);
}

void LordSkillWindow::Show(const LordInfo& lord) {
    gameObject->SetActive(true);
    stageObj->Show(lord.stage);
    // Passive skills fill the rows in the order of the map, and those beyond the last row are left
    // out.
    size_t passiveSkillIndex = 0;
    for (const auto& [typeId, skill] : lord.allPassiveSkillMap) {
        if (passiveSkillIndex < passiveSkillItemList.size()) passiveSkillItemList[passiveSkillIndex++]->DataBind(skill);
    }
    for (const auto& [typeId, skill] : lord.allActiveSkillMap) {
        const int stage = skill->relatedLordStage;
        // Active skills go to the row of their stage, so stage 2 uses index 1. Without this check,
        // stage 0 would turn into a huge index after the cast to size_t.
        if (stage < 1 || stage > std::ssize(activeSkillItemList)) continue;
        activeSkillItemList[static_cast<size_t>(stage) - 1]->DataBind(skill);
    }
}

void LordDetailWindow::Init() {
    pages->Init({this, &LordDetailWindow::OnPageChange});
    LordWindow::Init();
}

void LordDetailWindow::Show() {
    LordWindow::Show();
    // These events can affect the stage or the equipment, so they all redraw the whole window.
    for (const CustomEventType type :
         {CustomEventType::Lord_Equip_UpLevel, CustomEventType::Lord_Equip_UpStage, CustomEventType::Lord_Stage_Up}) {
        Listen(type, &LordDetailWindow::UpdateDisplay);
    }
}

void LordDetailWindow::OnPageChange(int page, int) {
    attrDisplay->gameObject->SetActive(page == AttrPage);
    if (page == SkillPage) {
        // The skills are read anew whenever the page is shown, so they needn't be updated while it
        // is hidden.
        skillWindow->Show(*UserInfo::lordInfo);
    } else {
        skillWindow->Hide();
    }
}

void LordDetailWindow::UpdateDisplay() {
    UpdateLord(UserInfo::lordInfo->curHorseId);
    UpdateEquip();
    pages->ShowPage();
}

void LordDetailWindow::UpdateEquip() {
    for (size_t i = 0; i < equipList.size(); ++i) {
        // Entry 0 of the list shows position 1. A position that the map doesn't contain gets null
        // and so an empty slot.
        const auto* equip = UserInfo::lordInfo->curEquipMap.Find(static_cast<int>(i) + 1);
        equipList[i]->Show(equip ? equip->get() : nullptr);
    }
}

LordSkillWindow* LordSkillWindow::Make(Layout& ui) {
    constexpr float RowHeight = 86, StageSunSize = 62;
    LordSkillWindow* page = nullptr;
    ui.Column({.width = SideSheet::Width, .height = SideSheet::Height, .gap = 6}, [&] {
        page = ui.Here()->Add<LordSkillWindow>();
        page->stageObj = ui.Here()->Add<LordStageLine>();
        // Each pass adds one entry to each of the three lists, so index 0 is the row of stage 1 in
        // all of them. LordStageLine and LordSkillWindow::Show rely on this.
        for (int stage = 1; stage <= LordConfig::LordMaxStage; ++stage) {
            ui.Row({.width = SideSheet::Width, .height = RowHeight, .gap = 12}, [&] {
                ui.Stack(StageSunSize, RowHeight, [&] {
                    ui.Sprite(StageSunSize, StageSunSize, Skin::Slot);
                    // Lies over an empty slot of the same size, which remains visible when the sun
                    // is switched off.
                    page->stageObj->enableObjects.push_back(
                        ui.Sprite(StageSunSize, StageSunSize, Skin::Sun)->gameObject);
                    Label* name = ui.Paragraph(19, 42, 48);  // so narrow that the name wraps after two characters
                    name->text = TextManger::GetLordStageName(stage);
                });
                page->activeSkillItemList.push_back(ui.Use<LordActiveSkillItem>("Prefabs/UI/LordActiveSkillItem"));
                page->passiveSkillItemList.push_back(ui.Use<LordSkillDisplayItem>("Prefabs/UI/LordSkillDisplayItem"));
            });
        }
    });
    return page;
}

static const Template<LordDetailWindow> lordDetailWindow("Prefabs/UI/LordDetailWindow", [](LordDetailWindow& window,
                                                                                           Layout& ui) {
    constexpr float SlotSize = 84;
    window.BuildLord(ui);
    // The order of the offsets decides which position each slot shows, since UpdateEquip goes by
    // index: (-250, 130) is position 1, (250, 130) is 2, (-250, -60) is 3 and (250, -60) is 4.
    for (const glm::vec2 offset : {glm::vec2(-250, 130), {250, 130}, {-250, -60}, {250, -60}}) {
        ui.At(LordWindow::PictureCenter.x + offset.x, LordWindow::PictureCenter.y + offset.y, [&] {
            window.equipList.push_back(ui.Add<LordEquipslot>(SlotSize, SlotSize));
            ui.InFrontOf(window.equipList.back()->gameObject, 0, 0,
                         [&] { window.equipList.back()->icon = ui.Sprite(SlotSize, SlotSize, Skin::Slot); });
        });
    }
    // The order of the titles must match the Page enum: attributes are page 1, skills page 2.
    window.pages = SideSheet::Build(ui, window, {"属性", "技能"}, [&] {
        window.BuildAttributes(ui);
        window.skillWindow = LordSkillWindow::Make(ui);
    });
});
