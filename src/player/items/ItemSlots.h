#pragma once

#include "app/ui/ToolTips.h"
#include "platform/ui/Ui.h"

struct ItemConfig;

// An item's icon.
class BaseItemSlot : public Component {
public:
    Sprite* icon = nullptr;

    void Show(const ItemConfig* config);
    void Hide();

protected:
    const ItemConfig* m_config = nullptr;
};

// Shows a tooltip about an item while its widget is pressed. A short tap is meant for what lies behind the widget, such
// as a list row.
class ItemTipDisplay : public Component {
public:
    GameObject* tipPos = nullptr;  // anchor of the tooltip; null: the widget itself
    Color nameColor = Theme::Cost;
    Color descColor = Theme::Text;
    Color itemSourceColor = Theme::SecondaryText;

    void DataBind(int typeId);  // sets the item or currency
    void DataBindConfig(const ItemConfig* config);
    void SetName(const std::string& name);  // for rewards without a table row, such as experience
    void Clear() { SetName(""); }

private:
    void OnCreate() override;
    void OnPressed(GameObject*, bool pressed);
    void OnTapped();

    std::string tipText;
};

// An item or currency as a reward, with its amount.
class ItemAwardSlot : public Component {
public:
    Sprite* icon = nullptr;
    Label* numLb = nullptr;
    ItemTipDisplay* tipDisplay = nullptr;

    void ShowAward(int typeId, int getNum);
    void Hide();
};

// The tooltip for items. There is one for each scene, above all windows.
class ItemInfoToolTip : public Component {
public:
    Label* nameLb = nullptr;
    Label* descLb = nullptr;
    Label* priceLb = nullptr;
    Sprite* icon = nullptr;
    CustomToolTip* toolTip = nullptr;

    // Shows the tooltip beside the anchor; a null config hides it.
    static void ShowTip(const ItemConfig* config, const GameObject* anchor);

    void Show(const ItemConfig& config);
    void Hide() { toolTip->ShowToolTip(false); }
};
