#pragma once
#include "app/ui/FullScreenWindow.h"

class AttrDisplay;
class FormationPlan;
class FormationSpot;
class ZhenFaChangeFighterWindow;
class ZhenFaUpLvWindow;
struct ZhenFaSlotConfig;
struct ZhenFaSlotInfo;

// A place of the formation: a piece stands there, or it is free, or still locked.
class ZhenFaSlotItem : public Component {
public:
    Carving* FighterIcon = nullptr;
    FormationSpot* spot = nullptr;
    GameObject* EmptyIcon = nullptr;
    Sprite* board = nullptr;
    Label* NameLb = nullptr;

    void Init(const ZhenFaSlotConfig* config);
    void Show(const ZhenFaSlotInfo* info, bool isChosen);  // none while it is locked
};

// The formation: its heroes stand around its sign and strengthen those who fight.
class ZhenFaWindow : public FullScreenWindow {
public:
    FormationPlan* ZhenFaIcon = nullptr;
    Label* ZhenFaNameLb = nullptr;
    Label* SlotCntLb = nullptr;
    std::vector<AttrDisplay*> ZhenFaAttrDisplay;  // side by side
    std::vector<ZhenFaSlotItem*> SlotItems;       // the first is that of slot 1

    Label* ChooseSlotNameLb = nullptr;
    Carving* ChooseSlotFighterIcon = nullptr;
    Label* ChooseSlotAddAttrLb = nullptr;
    Label* ChooseSlotRequireFighterLb = nullptr;
    Amount* RefreshCostItem = nullptr;

    GameObject* UpLvBtn = nullptr;
    GameObject* RefreshBtn = nullptr;
    GameObject* ChangeFighterBtn = nullptr;
    ZhenFaUpLvWindow* UpLvWindow = nullptr;
    ZhenFaChangeFighterWindow* ChangeFighterWindow = nullptr;

    void Show() override;
    void UpdateDisplay() override;
    void Hide() override;
    void Init() override;

private:
    void OnInfo();
    void ShowLevel();
    void ShowChosenSlot();
    void OnChooseItem(int slotIndex);
    void OnUpLvBtn(GameObject*);
    void OnChangeFighterBtn(GameObject*);
    void OnChangeFighter(int fighterId);
    void OnRefreshSlot(GameObject*);
    void RefreshForDiamonds();
    void SendRefresh();
    void OnSlotChange(const ZhenFaSlotInfo&) { UpdateDisplay(); }

    int curChooseSlot = 0;  // its index, since replies replace the slots; 0: none
};
