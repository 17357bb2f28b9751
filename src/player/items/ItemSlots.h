#pragma once

#include "app/ui/ToolTips.h"
#include "platform/ui/Ui.h"

struct ItemConfig;

// An item's picture.
class BaseItemSlot : public Component {
public:
    Sprite* icon = nullptr;

    void Show(const ItemConfig* config);
    void Hide();

protected:
    const ItemConfig* m_config = nullptr;
};

// Tells what an item is while its widget is pressed.
class ItemTipDisplay : public Component {
public:
    GameObject* tipPos = nullptr;  // where the tip appears; the widget itself when unset
    Color nameColor = Theme::Cost;
    Color descColor = Theme::Text;
    Color produceColor = Theme::Soft;

    void DataBind(int typeId);  // nothing for a currency
    void DataBindConfig(const ItemConfig* config);
    void Clear() { DataBindConfig(nullptr); }

private:
    void OnCreate() override;
    void OnPressed(GameObject*, bool pressed);

    const ItemConfig* data = nullptr;
    std::string tip;
};

// So many of an item or a currency, as a reward.
class ItemAwardSlot : public Component {
public:
    Sprite* icon = nullptr;
    Label* numLb = nullptr;
    ItemTipDisplay* tipDisplay = nullptr;

    void ShowAward(int typeId, int getNum);
    void Hide();
};

// An item in a panel of its own that fades in and out. A scene has one, before every window.
class ItemInfoToolTip : public Component {
public:
    Label* nameLb = nullptr;
    Label* descLb = nullptr;
    Label* priceLb = nullptr;
    Sprite* icon = nullptr;
    CustomToolTip* toolTip = nullptr;

    static void Tell(const ItemConfig* config, const GameObject* place);  // beside what is pressed; null ends it

    void Show(const ItemConfig& config);
    void Hide() { toolTip->ShowToolTip(false); }
};
