#pragma once
#include "app/ui/FullScreenWindow.h"
#include "app/util/DoubleTapGuard.h"

class AttrDisplay;
class FormationPicture;
class FormationSlotRing;
class ZhenFaChangeFighterWindow;
class ZhenFaUpLvWindow;
struct ZhenFaSlotConfig;
struct ZhenFaSlotInfo;

// One slot of the formation: occupied, free or locked.
class ZhenFaSlotItem : public Component {
public:
    PieceWidget* FighterIcon = nullptr;
    FormationSlotRing* slotRing = nullptr;
    GameObject* EmptyIcon = nullptr;
    Sprite* nameBackground = nullptr;
    Label* NameLb = nullptr;

    void Init(const ZhenFaSlotConfig* config);
    void Show(const ZhenFaSlotInfo* info, bool isChosen);  // info is null while the slot is locked
};

// The window of the formation. Heroes in its slots strengthen the lineup.
class ZhenFaWindow : public FullScreenWindow {
public:
    FormationPicture* ZhenFaIcon = nullptr;
    Label* ZhenFaNameLb = nullptr;
    Label* SlotCntLb = nullptr;
    std::vector<AttrDisplay*> ZhenFaAttrDisplay;  // the formation's bonuses, in two columns
    std::vector<ZhenFaSlotItem*> SlotItems;       // index 0 is slot 1

    Label* ChooseSlotNameLb = nullptr;
    PieceWidget* ChooseSlotFighterIcon = nullptr;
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
    void OnFormationLoaded();
    void ShowLevel();
    void ShowChosenSlot();
    void OnChooseItem(int slotIndex);
    void OnUpLvBtn();
    void OnChangeFighterBtn();
    void OnChangeFighter(int fighterId);
    void OnRefreshSlot();
    void RefreshSlotForDiamonds();
    void SendSlotRefresh();
    void OnSlotChange(const ZhenFaSlotInfo&) { UpdateDisplay(); }
    void OnSlotRefreshed(const ZhenFaSlotInfo&);

    int curChooseSlot = 0;  // slot index, 0 for none; not a pointer, since replies replace the slots
    DoubleTapGuard m_refreshGuard;
};
