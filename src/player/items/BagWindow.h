#pragma once

#include <memory>

#include "app/ui/FullScreenWindow.h"

class ItemDetailWindow;
class TagMenu;
struct ItemInfo;
enum class ItemType;

// An item and its count.
class BagItem : public Component {
public:
    Sprite* icon = nullptr;
    Label* nameLb = nullptr;
    Label* numLb = nullptr;
    Glow* selectionGlow = nullptr;
    Handler<const std::shared_ptr<ItemInfo>&> onClickItem;

    void Show(const std::shared_ptr<ItemInfo>& info);

private:
    void OnCreate() override;
    void OnClicked() { onClickItem(m_info); }

    std::shared_ptr<ItemInfo> m_info;
};

// The bag. The details of the selected item are shown beside the grid, with buttons to use or sell it.
class BagWindow : public FullScreenWindow {
public:
    TagMenu* tagMenu = nullptr;
    List<BagItem>* itemList = nullptr;
    Label* emptyBagLb = nullptr;
    Amount* gold = nullptr;
    Amount* diamonds = nullptr;
    GameObject* hint = nullptr;
    ItemDetailWindow* detailWindow = nullptr;

    void Init() override;
    void Show() override;
    void UpdateDisplay() override;
    void Hide() override;

private:
    void OnTabChange(int index, int preIndex);
    void OnChooseItem(const std::shared_ptr<ItemInfo>& info);
    void ShowMoney();
    void ShowItems();
    void ShowDetail();

    ItemType curDisplayType{};
    std::shared_ptr<ItemInfo> m_selectedItem;
};
