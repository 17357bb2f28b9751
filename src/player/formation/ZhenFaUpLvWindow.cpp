/*
 * Shows what the formation's next level brings and costs, and spends materials to gain experience
 * towards it. Names, attributes and costs come from the configs of the current and the next level,
 * found through the ZhenFaManager's CurLv. The button checks the materials and asks the manager
 * for the upgrade; OnUpgradeResult then closes or refreshes the window and calls the handler from
 * Init in both cases.
 */
#include "player/formation/ZhenFaUpLvWindow.h"

#include "app/EngineUtils.h"
#include "app/texts/TextManger.h"
#include "app/ui/AttrDisplay.h"
#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "config/fighters/ZhenFaConfig.h"
#include "config/texts/TextConfig.h"
#include "player/GrowthWindow.h"
#include "player/UserInfo.h"
#include "player/ZhenFaManager.h"
#include "player/items/ItemSlots.h"

// With CurLv at 3, 0 steps look up the config with id 3 and 1 step the one with id 4. Callers must
// expect null.
static const ZhenFaConfig* ConfigAfterLevels(int steps) {
    return ConfigManager::ZhenFaConfig.GetConfigByID(UserInfo::ZhenFaManager->CurLv + steps);
}

bool ZhenFaUpLvWindow::IsAtLastLevel() {
    const ZhenFaConfig* level = ConfigAfterLevels(0);
    // A level is the last if it is marked so or has no config after it. A missing current config
    // gives false, so callers check for that themselves.
    return level && (level->LastLv || !ConfigAfterLevels(1));
}

void ZhenFaUpLvWindow::Init(Handler<> onLvUp) {
    m_onLvUp = std::move(onLvUp);
    OnClick(UpLvBtn, {this, &ZhenFaUpLvWindow::OnUpLvBtn});
    FullScreenWindow::Init();
}

void ZhenFaUpLvWindow::Show() {
    if (!ConfigAfterLevels(0)) return;
    if (IsAtLastLevel()) {
        SimpleTip::ShowTip(TextManger::MaxLevel);
        return;
    }
    FullScreenWindow::Show();
}

void ZhenFaUpLvWindow::UpdateDisplay() {
    const ZhenFaConfig *cur = ConfigAfterLevels(0), *next = ConfigAfterLevels(1);
    // Both levels are needed for the comparison; without one of them the old contents stay.
    if (!cur || !next) return;
    CurNameLb->text = cur->name;
    NextNameLb->text = next->name;
    const int exp = UserInfo::ZhenFaManager->CurExp;
    ExpProgressBar->Set(static_cast<float>(exp), static_cast<float>(cur->expToNextLv));
    ExpProgressBar->label->text = Format("{0}/{1}", exp, cur->expToNextLv);

    using enum FighterAttrEnum;
    // The template makes five rows for these five attributes, so a further attribute needs a
    // further row there.
    const std::array shownAttributes{Power_physical, Armor_physical, Power_magical, Armor_magical, Hp};
    ShowRows(AttrChangeViews, shownAttributes, [&](AttrGrowthView& view, FighterAttrEnum type) {
        view.Show(TextManger::GetAttrDesc(type), cur->AttrMap.Get(type), next->AttrMap.Get(type));
    });
    for (size_t i = 0; i < CostObjs.size(); ++i) {
        // A level may need fewer materials than there are slots: with one material, the second
        // slot and its label are hidden.
        const bool hasMaterial = i < cur->upLvNeedList.size();
        LeftLbs[i]->gameObject->SetActive(hasMaterial);
        CostObjs[i]->gameObject->SetActive(hasMaterial);
        if (!hasMaterial) continue;
        const NetItemInfo& cost = cur->upLvNeedList[i];
        const int owned = UserInfo::GetItemNum(cost.typeID);
        CostObjs[i]->ShowAward(cost.typeID, owned);
        // Set after ShowAward, so that call can't replace the colour. Owning 3 of 5 gives the bad
        // colour, exactly 5 the good one.
        CostObjs[i]->numLb->color = owned < cost.num ? Theme::Bad : Theme::Good;
        LeftLbs[i]->text = "/" + std::to_string(cost.num);
    }
}

void ZhenFaUpLvWindow::OnUpLvBtn() {
    const ZhenFaConfig* level = ConfigAfterLevels(0);
    // Checked again here, because the level may have changed since Show let the window open.
    if (!level || IsAtLastLevel()) return;
    if (!UserInfo::IsCostEnough(level->upLvNeedList)) {
        MessageBox::ShowTypeMessage(TextConfigType::NotEnoughZhenFaUpLv);
        return;
    }
    UserInfo::ZhenFaManager->UpZhenFaExp({this, &ZhenFaUpLvWindow::OnUpgradeResult}, 1);
}

// Also runs after the player has closed this window, since the formation window behind it must update.
void ZhenFaUpLvWindow::OnUpgradeResult(bool isLvUp) {
    // After a level-up the window closes, and the next Show checks whether a further level exists.
    // Otherwise it stays open and is filled again with the current experience and materials.
    if (isLvUp) {
        SimpleTip::ShowTip(TextManger::ZhenFaUpLv);
        Hide();
    } else {
        UpdateDisplay();
    }
    m_onLvUp();
}

static const Template<ZhenFaUpLvWindow> zhenFaUpLvWindow("Prefabs/UI/ZhenFaUpLvWindow", [](ZhenFaUpLvWindow& window,
                                                                                           Layout& ui) {
    ui.Window(window, "研习阵法", 700, 560);
    ui.Row({.width = 600, .gap = 20}, [&] {
        window.CurNameLb = ui.Label(28, 250);
        ui.Stack(60, 30, [&] { ui.Arrow({-28, 0}, {28, 0}, 0, Ink::Gold)->stroke.width = 14; });
        window.NextNameLb = ui.Label(28, 250, Ink::Red);
        for (Label* name : {window.CurNameLb, window.NextNameLb}) name->alignment = Label::Alignment::Middle;
    });
    ui.Column({.gap = 8}, [&] {
        for (int i = 0; i < 5; ++i) window.AttrChangeViews.push_back(AttrGrowthView::Make(ui, 480));
    });
    ui.Space();
    window.ExpProgressBar = ui.Bar(480, 24);
    ui.InFrontOf(window.ExpProgressBar->gameObject, 0, 0, [&] { window.ExpProgressBar->label = ui.Label(18, 300); });
    ui.Column({.gap = 20, .crossAlign = Align::Middle}, [&] {
        ui.Row({.gap = 24}, [&] {
            // Each pass adds one slot and one label, so the same index in CostObjs and LeftLbs
            // means the same material.
            for (int i = 0; i < 2; ++i) {
                ui.Row({.gap = 2}, [&] {
                    ui.Row({.gap = 8}, [&] {
                        auto* slot = ui.Here()->Add<ItemAwardSlot>();
                        slot->icon = ui.Sprite(44, 44);
                        slot->numLb = ui.Text("", 22);
                        slot->tipDisplay = slot->gameObject->Add<ItemTipDisplay>();
                        window.CostObjs.push_back(slot);
                    });
                    window.LeftLbs.push_back(ui.Text("", 22));
                });
            }
        });
        window.UpLvBtn = ui.Button("研习", 220, 60);
    });
});
