/*
 * Shows the lord with his name, power, level, experience and attributes, and as a mounted figure
 * in front of a beast. BuildLord and BuildAttributes must both have run before UpdateLord, which
 * writes to their elements without null checks. The numbers are read from UserInfo at each update,
 * while the figure and horse are kept and rebuilt only when they no longer match.
 */
#include "player/lord/LordWindow.h"

#include "app/GameFactory.h"
#include "app/ui/SideSheet.h"
#include "app/ui/UIDisplayFighterControl.h"
#include "battle/lord/HorseView.h"
#include "config/ConfigManager.h"
#include "config/lords/BeastConfig.h"
#include "player/ExpBar.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "player/beasts/BeastPainting.h"
#include "player/fighters/FighterAttrDisplay.h"
#include "player/lord/DisplayLord.h"

void LordWindow::UpdateLord(int horseId) {
    UpdateFixedInfo();
    const LordInfo& lord = *UserInfo::lordInfo;
    attrDisplay->ShowAttr(lord.curAttrMap, lord.curEquipAttrMap, lord.level);
    UpdateDisplayLord(horseId);
}

void LordWindow::UpdateFixedInfo() {
    const LordInfo& lord = *UserInfo::lordInfo;
    nameLb->text = UserInfo::nickname;
    powerLb->text = "战斗力：" + std::to_string(lord.curPower());
    lvLb->text = "等级：" + std::to_string(lord.level);
    ShowExp(*expBar, *expLb, lord.curExp, lord.maxExp, "经验：");
}

void LordWindow::UpdateDisplayLord(int horseId) {
    const LordInfo& lord = *UserInfo::lordInfo;
    // The horse's id is also the id of its beast config, so one number selects both the painting
    // and the mount. The painting is set at each call, even if the figure is kept.
    beastPainting->Show(ConfigManager::beastConfig.GetConfigByID(horseId));
    // The figure is rebuilt on the first call, when either object is gone, and when the horse or
    // the lord's type or stage differs. A new stage alone is enough, since the figure is created
    // for a certain stage.
    if (!curDisplayLord || !curHorse || curHorse->horseTypeId != horseId ||
        !curDisplayLord->IsTheSameLord(lord.TypeId, lord.stage)) {
        if (curDisplayLord) Destroy(curDisplayLord->gameObject);  // also destroys the lord's horse
        curHorse = GameFactory::CreateHorse(horseId);
        curHorse->HideAllEffect();
        curDisplayLord = GameFactory::CreateUiDisplayLord(lord.TypeId, lord.stage);
        // The lord is placed under lordDisplayPosition and so takes on its offset and scale, which
        // is why neither is set on a new figure.
        GameFactory::InitWithParentTransform(curDisplayLord->gameObject, lordDisplayPosition);
        curDisplayLord->Mount(*curHorse);
    }
    // This stands outside the condition, so the control gets the current figure whether it was
    // rebuilt or kept.
    displayFighterControl->SetCurDisplayFighter(curDisplayLord.Get());
}

void LordWindow::BuildAttributes(Layout& ui) {
    ui.Column({.width = SideSheet::Width, .height = SideSheet::Height},
              [&] { attrDisplay = FighterAttrDisplay::Make(ui, SideSheet::Width - 8); });
}

void LordWindow::BuildLord(Layout& ui) {
    ui.FullScreen();
    ui.Land();
    ui.At(-566, 190, [&] { nameLb = ui.VerticalText(74, 290); });
    // With PictureCenter at y 30, the painting is centred at y 100, which is 70 above the centre
    // of the lord's area.
    ui.At(PictureCenter.x, PictureCenter.y + 70, [&] { beastPainting = BeastPainting::Make(ui, 600, 400, 66); });
    ui.At(PictureCenter.x, PictureCenter.y, [&] {
        ui.Stack(260, 360, [&] {
            displayFighterControl = ui.Here()->Add<UIDisplayFighterControl>();
            lordDisplayPosition = GameObject::Create("lord", ui.Here());
            lordDisplayPosition->localPosition = {0, -2.9f, 0};  // in metres
            lordDisplayPosition->localScale = glm::vec3(1.3f);
            // The target is the parent object and not the figure, so it stays valid when
            // UpdateDisplayLord destroys the figure and creates another.
            displayFighterControl->targetTrans = lordDisplayPosition;
        });
    });
    ui.At(PictureCenter.x, -275, [&] {
        ui.Column({.width = 640, .gap = 10, .crossAlign = Align::Middle}, [&] {
            powerLb = ui.Label(36, 400);
            ui.Row({.width = 560, .gap = 16, .align = Align::Middle}, [&] {
                // The level and experience texts start empty and are filled by UpdateFixedInfo.
                lvLb = ui.Text("", 24);
                expBar = ui.Bar(140);
                expLb = ui.Text("", 20, Theme::SecondaryText);
            });
        });
    });
}
