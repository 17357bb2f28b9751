/*
 * Declares the recipe page and its material items. The page class is chosen through Build, so a
 * derived page shares the layout and the flow of Init and Show, and changes only the protected
 * virtual steps.
 */
#pragma once

#include "platform/ui/Ui.h"

class ActionResult;
class CompoundWindow;
struct CompoundFomularConfig;
struct CompoundMatInfo;
struct ItemConfig;

// One material with the owned and the needed number. The brush stroke to the crafted item turns green once there is
// enough of it.
class CompoundMatItem : public Component {
public:
    Sprite* icon = nullptr;
    Label* nameLb = nullptr;
    Label* numLb = nullptr;
    Brush* connectingPath = nullptr;

    void Init(CompoundWindow* window);
    void Show(const CompoundMatInfo& info);
    // Compares the numbers stored by the last Show, so it doesn't notice a changed bag until the
    // material is shown again.
    bool enoughMat() const { return m_curNum >= m_requireNum; }

private:
    void OnClicked();

    CompoundWindow* m_window = nullptr;
    const ItemConfig* m_config = nullptr;
    int m_requireNum = 0;
    int m_curNum = 0;
};

// An item's recipe, and the button that crafts it.
class FormularWindow : public Component {
public:
    std::vector<CompoundMatItem*> matItemList;
    Label* targetName = nullptr;
    Sprite* targetIcon = nullptr;
    Glow* canCompoundGlow = nullptr;
    Label* tipLb = nullptr;
    GameObject* compoundBtn = nullptr;

    // Page has to derive from FormularWindow, because the new component is kept as a pointer to
    // that class. BuildContent fills the widget fields before Build returns, so Init can already
    // use them.
    template <class Page>
    static FormularWindow* Build(Layout& ui) {
        FormularWindow* page = nullptr;
        ui.Column({.width = Width, .height = Height, .gap = 6, .crossAlign = Align::Middle}, [&] {
            page = ui.Here()->Add<Page>();
            page->BuildContent(ui);
        });
        return page;
    }

    void Init(CompoundWindow* compWind);
    void Show(const ItemConfig* config);
    void Hide() { gameObject->SetActive(false); }

protected:
    virtual bool CheckCanCompound() const;
    virtual void OnCompoundBtn();
    virtual void UpdateDisplay();

    CompoundWindow* m_window = nullptr;
    // Null until the first Show; OnItemChange relies on this.
    const ItemConfig* m_config = nullptr;
    // Null if no recipe was found for the item.
    const CompoundFomularConfig* formular = nullptr;

private:
    static constexpr float Width = 436, Height = 400;
    void BuildContent(Layout& ui);
    void OnCreate() override;
    void OnItemChange();
    void OnCompounded(ActionResult* result);
};
