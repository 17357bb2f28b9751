#pragma once
#include "app/ui/FullScreenWindow.h"

class ActionResult;
class BaseResponse;
class ProduceFromWindow;
class SkillDescItem;
class TagMenu;
struct FighterConfig;
struct ItemConfig;

// A hero that the player doesn't own, with the soul stones that are needed to summon him.
class SoulStoneWindow : public FullScreenWindow {
public:
    VerticalText* nameLb = nullptr;
    InkCircle* progressCircle = nullptr;
    PieceWidget* icon = nullptr;
    Glow* canRecruitGlow = nullptr;
    Label* numLb = nullptr;
    Label* fighterDescLb = nullptr;
    Button* recruitBtn = nullptr;
    TagMenu* pageTabs = nullptr;
    ProduceFromWindow* produceWindow = nullptr;
    GameObject* skillPageObj = nullptr;
    std::vector<SkillDescItem*> skillItemList;
    ScrollView* JiBanScroll = nullptr;
    Label* JiBanLb = nullptr;
    Color curNumColor = Theme::Good;  // for a number of stones that suffices, with the universal ones
    Color jiBanNameColor = Ink::Red;
    Color jiBanDescColor = Theme::Text;

    void Init() override;
    using FullScreenWindow::Show;
    void Show(const ItemConfig* soulItem, const FighterConfig* fighterInfo);
    void Show(const FighterConfig* fighterInfo);  // fighterInfo is the hero to summon
    void UpdateDisplay() override;
    void Hide() override;
    void OnLeaveMainCity() override;  // keeps the shown hero, so that the city can reopen this window after a battle

    void OnSummonResult(BaseResponse* response);  // reply of the second protocol, which no server supports yet

private:
    enum Page { StonePage = 1, SkillPage = 2, JiBanPage = 3 };

    void OnPageChange(int page, int previousPage);
    void ShowStoneCount();
    void OnRecruit();
    void SoulStoneSummon(bool useGeneral);
    void On_Summon_Success(ActionResult* result);
    void JumpToBattle();

    const ItemConfig* _soulItemConfig = nullptr;
    const FighterConfig* _fighterConfig = nullptr;
};
