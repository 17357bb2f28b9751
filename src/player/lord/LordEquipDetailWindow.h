#pragma once
#include "app/ui/FullScreenWindow.h"

class CompoundWindow;
class LordEquipInfo;
class LordUpLvWindow;
class TagMenu;

// One piece of the lord's equipment in the list.
class LordEquipInfoItem : public Component {
public:
    Sprite* bg = nullptr;
    Sprite* icon = nullptr;
    Label* name_lb = nullptr;
    Label* lv_lb = nullptr;
    std::string selectIcon = Skin::SelectedTab;
    std::string unselectIcon = Skin::UnselectedTab;

    void Show(const LordEquipInfo* info);  // hides the item if info is null
    void ShowSelected(bool value) { bg->name = value ? selectIcon : unselectIcon; }
};

// Upgrades the lord's equipment: levels for gold, up to the lord's level, and stages for materials. Nothing opens it
// yet, since the server doesn't send any equipment.
class LordEquipDetailWindow : public FullScreenWindow {
public:
    using Equip = std::shared_ptr<LordEquipInfo>;

    std::vector<LordEquipInfoItem*> itemList;  // the lord's equipment by position
    TagMenu* pages = nullptr;
    LordUpLvWindow* upLvWindow = nullptr;
    CompoundWindow* upStageWindow = nullptr;

    using FullScreenWindow::Show;
    void Init() override;
    void Show(const Equip& selectedInfo);
    void UpdateDisplay() override;
    void Hide() override;

    void ShowUpStageCurEquip(int typeId, int curLv);  // shows the new stage of the selected equipment

    const Equip& curInfo() const { return curSelecedinfo; }

private:
    enum Page { LvPage = 1, StagePage = 2 };

    void ClickOnInfoItem(const Equip& info);
    void OnPageChange(int page, int previousPage);
    void OnUpLv() { UpdateDisplay(); }

    Equip curSelecedinfo;
};
