#pragma once

#include "platform/ui/Ui.h"

class CompoundWindow;
struct BattleConfig;
struct ItemConfig;

// A battle that drops the item; a tap opens the battle's window.
class ProduceFromItem : public Component {
public:
    Label* nameLb = nullptr;
    Label* chapterLb = nullptr;
    Sprite* bg = nullptr;
    Sprite* icon = nullptr;
    Sprite* lockIcon = nullptr;

    void Show(const BattleConfig* config, Handler<> onClickAction);

private:
    void OnCreate() override;
    void OnClicked();

    const BattleConfig* m_config = nullptr;
    Handler<> m_onClick;
};

// Lists the battles that drop an item. If none of them is open, also shows the item's other sources. Part of the
// compound window or of any other:
//
//     window.produceWindow = ProduceFromWindow::Build(ui);
//     produceWindow->Init(nullptr, {this, &SoulStoneWindow::Hide}, {this, &SoulStoneWindow::JumpToBattle});
class ProduceFromWindow : public Component {
public:
    Sprite* icon = nullptr;
    Label* nameLb = nullptr;
    Label* ownedCountLb = nullptr;
    List<ProduceFromItem>* itemList = nullptr;
    Label* produceFromDesLb = nullptr;
    GameObject* btn = nullptr;

    static ProduceFromWindow* Build(Layout& ui, float width = 436, float height = 400);

    // compWindow: the compound window that contains this list, or null. onClose: action of the back button. onJump:
    // called before the player goes to a battle.
    void Init(CompoundWindow* compWindow, Handler<> onClose, Handler<> onJump);
    void Show(const ItemConfig* config);
    void Hide() { gameObject->SetActive(false); }

private:
    void OnCreate() override;
    void OnItemChange();
    void ShowOwnedCount();
    void OnBack();

    CompoundWindow* m_window = nullptr;
    const ItemConfig* m_config = nullptr;
    Handler<> onCloseAction;
    Handler<> onJumpToBattle;
};
