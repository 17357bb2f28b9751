#pragma once
#include "app/ui/FullScreenWindow.h"
#include "app/ui/StarObj.h"

class AttrHudDisplay;
class DisplayFighter;
class EquipSlotInfo;
class FighterAttrDisplay;
class FighterEquipSlot;
class FighterInfo;
class FighterSkillInfoWindow;
class FighterUpStageWindow;
class GrowingNumber;
class Requirements;
class SoulStoneProgressBar;
class StarUpWindow;
class StoneProduceWin;
class TagMenu;
class UIDisplayFighterControl;
struct FighterStageUp;

// The window of one hero. He stands in an ink circle that gets a stroke for each equipped item; with all six, he can
// reach the next stage. Skills and details are on a side sheet.
class FighterDetailWindow : public FullScreenWindow {
public:
    using Fighter = std::shared_ptr<FighterInfo>;

    VerticalText* nameLb = nullptr;
    Sprite* jobTag = nullptr;
    InkCircle* heroStageCircle = nullptr;
    Sprite* stageBorder = nullptr;
    Glow* canUpStageEffect = nullptr;
    std::vector<FighterEquipSlot*> equipSlotList;  // the slots by position in the hero's equipment
    StarObj* starObj = nullptr;
    Glow* canUpStarObj = nullptr;
    GameObject* displayFighterPosition = nullptr;
    UIDisplayFighterControl* displayFighterControl = nullptr;
    AttrHudDisplay* equipAttrDisplay = nullptr;

    Label* battlePowerLb = nullptr;
    GrowingNumber* animatedBattlePower = nullptr;
    Label* lvLb = nullptr;
    ProgressBar* expBar = nullptr;
    Label* expLb = nullptr;
    Sprite* soulStoneIcon = nullptr;
    SoulStoneProgressBar* soulStoneProgressBar = nullptr;
    Button* addExpBtn = nullptr;
    Button* upStageBtn = nullptr;
    Button* upStarBtn = nullptr;
    GameObject* preFighterBtn = nullptr;
    GameObject* nextFighterBtn = nullptr;

    TagMenu* pages = nullptr;
    FighterSkillInfoWindow* skillInfoWindow = nullptr;
    ScrollView* detailWindow = nullptr;
    Label* descLb = nullptr;
    FighterAttrDisplay* attrDisplay = nullptr;
    Label* jibanLb = nullptr;

    FighterUpStageWindow* upStageWindow = nullptr;
    StarUpWindow* starUpWindow = nullptr;
    StoneProduceWin* stoneProduceWin = nullptr;

    using FullScreenWindow::Show;
    void Show(const Fighter& target, bool showSkill);
    void UpdateDisplay() override;
    void Init() override;
    void Hide() override;
    void OnLeaveMainCity() override;
    void ShowPutOnEquip(const EquipSlotInfo& slot);
    // Goes to a battle that drops soul stones; this window opens again when the player returns.
    void StoneJump();

    const Fighter& curFighter() const { return curFighterInfo; }

private:
    enum Page { SkillPage = 1, DetailPage = 2 };

    void OnPageChange(int page, int previousPage);
    void ChangeCurrentFighter(int step);
    void UpdateNewInfo(const Fighter& info);
    void OnChange();
    void UpdateFixedInfo();
    void UpdateLvInfo();
    void UpdateStage();
    void UpdateStar();

    Requirements StageUpRequirements() const;
    void OnAddExp();
    void OnStageBtn();
    void OnStageUp(const FighterStageUp& stageUp);
    void OnStarBtn();
    void UpStar(bool useGeneral);
    void OnStarUp(const Fighter& hero);

    Fighter curFighterInfo;
    bool m_isUpdateScheduled = false;
    Ref<DisplayFighter> curDisplayFighter;
};
