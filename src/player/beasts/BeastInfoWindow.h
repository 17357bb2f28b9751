/*
 * Declares the window of one beast with its two pages and the dialog for a new stage. The widgets
 * are public so that the template can fill them in, while the shown beast and the values noted
 * from it stay private.
 */
#pragma once
#include "app/ui/FullScreenWindow.h"

class AttrHudDisplay;
class BaseSkillItem;
class BeastEvolveWindow;
class BeastInfo;
class BeastLvUpWindow;
class BeastPainting;
class BeastStageUpWindow;
class DisplayFighter;
class GrowingNumber;
class TagMenu;
class UIDisplayFighterControl;

// The window of one beast, with buttons for its level, stage and skills.
class BeastInfoWindow : public FullScreenWindow {
public:
    VerticalText* nameLb = nullptr;
    BeastPainting* painting = nullptr;
    GameObject* pieceParent = nullptr;
    UIDisplayFighterControl* displayControl = nullptr;
    AttrHudDisplay* attributeGainDisplay = nullptr;
    std::vector<BaseSkillItem*> activeSkillItemList;
    std::vector<BaseSkillItem*> passiveSkillitemList;
    GrowingNumber* powerLb = nullptr;
    Label* lvLb = nullptr;
    std::vector<Label*> attrLbList;

    TagMenu* pages = nullptr;
    GameObject* LvNotifyObj = nullptr;
    GameObject* StageNotifyObj = nullptr;
    BeastLvUpWindow* lvUpWindow = nullptr;
    BeastStageUpWindow* stageUpWindow = nullptr;
    BeastEvolveWindow* beastEvolveWindow = nullptr;

    using FullScreenWindow::Show;
    void Init() override;
    void Show(const std::shared_ptr<BeastInfo>& beast);
    void UpdateDisplay() override;
    void Hide() override;

private:
    // Counts from 1 in the order of the page titles, while tagList of the TagMenu counts from 0.
    enum Page { LvPage = 1, StagePage = 2 };

    void OnPageChange(int page, int previousPage);
    void OnBeastGrown();
    void OnBeastFed();
    void UpdateNotify();

    // Null while the window is hidden.
    std::shared_ptr<BeastInfo> info;
    Ref<DisplayFighter> m_beastPiece;
    // Level and stage at the last update, from which OnBeastGrown works out what is new.
    int m_displayedLevel = 0, m_displayedStage = 0;
};
