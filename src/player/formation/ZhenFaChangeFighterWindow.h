#pragma once
#include "app/ui/FullScreenWindow.h"

class FighterBriefItem;
class FighterInfo;

class ZhenFaFighterItem : public Component {
public:
    FighterBriefItem* FighterItem = nullptr;
    Label* NameLb = nullptr;

    void Show(const std::shared_ptr<FighterInfo>& fighter);
};

// Chooses the hero for a slot of the formation, or clears it.
class ZhenFaChangeFighterWindow : public FullScreenWindow {
public:
    GameObject* ClearBtn = nullptr;
    GameObject* EmptyLb = nullptr;
    List<ZhenFaFighterItem>* FighterTable = nullptr;

    using FullScreenWindow::Init;
    void Init(Handler<int /*the hero's id, 0 for nobody*/> onChoose);
    void Show() override;
    void UpdateDisplay() override;

private:
    void OnFighterTap(const FighterInfo& fighter);
    void Choose(int fighterId);
    void OnClearBtn() { Choose(0); }

    Handler<int> onChooseFighter;
};
