#pragma once
#include "app/ui/FullScreenWindow.h"

class CompoundWindow;
class LordEquipInfo;
class LordUpLvWindow;
class TagMenu;

// One of the lord's pieces of equipment, to be chosen.
class LordEquipInfoItem : public Component {
public:
    Sprite* bg = nullptr;
    Sprite* icon = nullptr;
    Label* name_lb = nullptr;
    Label* lv_lb = nullptr;
    std::string selectIcon = Skin::TabOn;
    std::string unselectIcon = Skin::TabOff;

    void Show(const LordEquipInfo* info);  // hidden for none
    void ShowSelected(bool value) { bg->name = value ? selectIcon : unselectIcon; }
};

// What the lord wears, and how a piece grows: by gold up to his own level, and out of materials to its next stage.
// Nothing opens it yet, and no reply brings any equipment.
class LordEquipDetailWindow : public FullScreenWindow {
public:
    using Equip = std::shared_ptr<LordEquipInfo>;

    std::vector<LordEquipInfoItem*> itemList;  // by position
    TagMenu* pages = nullptr;
    LordUpLvWindow* upLvWindow = nullptr;
    CompoundWindow* upStageWindow = nullptr;

    using FullScreenWindow::Show;
    void Init() override;
    void Show(const Equip& selectedInfo);
    void UpdateDisplay() override;
    void Hide() override;

    void ShowUpStageCurEquip(int typeId, int curLv);  // the chosen piece has reached another stage

    const Equip& curInfo() const { return curSelecedinfo; }

private:
    enum Page { LvPage = 1, StagePage = 2 };

    void ClickOnInfoItem(const Equip& info);
    void OnPage(int page, int before);
    void OnUpLv(BaseEventBody&) { UpdateDisplay(); }

    Equip curSelecedinfo;
};
