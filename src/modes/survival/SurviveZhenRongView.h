#pragma once
#include "modes/survival/SurviveLogicManager.h"
#include "player/lineup/ZhenRongView.h"

class HPBar;

// A hero in the hero list of the lineup editor, with his remaining health.
class FighterSurviveZhenRongSlot : public FighterZhenrongSlot {
public:
    HPBar* fighterHp = nullptr;
    GameObject* isDeadObj = nullptr;

    void ShowState(const SurviveFighterInfo& state);
};

// Shows a hero's remaining health above his place in the lineup.
class SurviveShangZhenSlot : public Component {
public:
    ShangZhenSlot* lineupSlot = nullptr;
    HPBar* hpBar = nullptr;

private:
    void OnFrame() override;
};

// The lineup editor of survival mode. Dead heroes can't be chosen.
class SurviveZhenRongView : public ZhenRongView {
public:
    HPBar* lordHpBar = nullptr;

    using ZhenRongView::Show;
    void Show(Handler<> onConfirm);  // edits the lineup of the current run
    void OnChooseFighter(const Slot& slot) override;
    void AddHeroMarks(FighterZhenrongSlot& row, const FighterSlotInfo& slot) override;

    static const SurviveFighterInfo& GetFighterHealth(const FighterSlotInfo& slot);

private:
    void ProcessZhenRongInfo(const Lineup& lineup) override;
};
