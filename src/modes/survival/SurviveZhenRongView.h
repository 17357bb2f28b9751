#pragma once
#include "modes/survival/SurviveLogicManager.h"
#include "player/lineup/ZhenRongView.h"

class HPBar;

// A hero in the camp, with the health that he has left.
class FighterSurviveZhenRongSlot : public FighterZhenrongSlot {
public:
    HPBar* fighterHp = nullptr;
    GameObject* isDeadObj = nullptr;

    void ShowState(const SurviveFighterInfo& state);
};

// The same over a place on the field.
class SurviveShangZhenSlot : public Component {
public:
    ShangZhenSlot* place = nullptr;
    HPBar* hpBar = nullptr;

private:
    void OnFrame() override;
};

// The camp between two fights. The fallen stay behind.
class SurviveZhenRongView : public ZhenRongView {
public:
    HPBar* lordHpBar = nullptr;

    using ZhenRongView::Show;
    void Show(Handler<> onConfirm);  // the run's lineup, which its fight takes along
    void OnChooseFighter(const Slot& slot) override;
    void MarkInBox(FighterZhenrongSlot& row, const FighterSlotInfo& slot) override;

    static const SurviveFighterInfo& StateOf(const FighterSlotInfo& slot);

private:
    void ProcessZhenRongInfo(const Lineup& lineup) override;
};
