#pragma once
#include "player/lord/LordWindow.h"

class LordActiveSkillItem;
class LordEquipInfo;
class LordInfo;
class LordSkillDisplayItem;

// A piece of the lord's equipment.
class LordEquipslot : public Component {
public:
    Sprite* icon = nullptr;

    void Show(const LordEquipInfo* info);  // shows an empty slot if info is null
};

// The lord's progress: one light for each stage that he has reached.
class LordStageLine : public Component {
public:
    std::vector<GameObject*> enableObjects;

    void Show(int curStage);
};

// The page of the lord's skills, each beside the stage that unlocks it.
class LordSkillWindow : public Component {
public:
    LordStageLine* stageObj = nullptr;
    std::vector<LordSkillDisplayItem*> passiveSkillItemList;
    std::vector<LordActiveSkillItem*> activeSkillItemList;

    static LordSkillWindow* Make(Layout& ui);

    void Show(const LordInfo& lord);
    void Hide() { gameObject->SetActive(false); }
};

// The lord's equipment, attributes and skills.
class LordDetailWindow : public LordWindow {
public:
    std::vector<LordEquipslot*> equipList;  // the lord's equipment by position
    LordSkillWindow* skillWindow = nullptr;

    void Init() override;
    void Show() override;
    void UpdateDisplay() override;

private:
    enum Page { AttrPage = 1, SkillPage = 2 };

    void OnPageChange(int page, int previousPage);
    void UpdateEquip();
};
