#pragma once
#include <memory>

#include "platform/ui/Ui.h"

// One tab of a TagMenu.
class TagItem : public Component {
public:
    std::string onSelected = Skin::SelectedTab;
    std::string notSelected = Skin::UnselectedTab;
    Sprite* btnBG = nullptr;

    int index() const { return m_index; }  // position in the row of tabs, from 1
    void Init(Handler<TagItem*> onTagClick, int index, bool isMakePixelPerfect);
    void ShowSelected(bool value, bool isMakePixelPerfect);

private:
    void OnClickTag() { onTag(this); }

    Handler<TagItem*> onTag;
    int m_index = 0;
};

// A row of tabs, numbered from 1, one of which is selected.
//
//     ui.Column({.gap = 14}, [&] { window.tagMenu = TagMenu::Build(ui, {"全部", "前排", "中排", "后排"}); });
//     tagMenu->Init({this, &BagWindow::OnTag});
//     tagMenu->ShowPage();  // in UpdateDisplay
class TagMenu : public Component {
public:
    using IndexDelegate = Handler<int, int>;  // arguments: the selected tab, and the previous one (0 if none)

    std::vector<TagItem*> tagList;
    bool isMakePixelPerfect = true;
    int DefaultSelectIndex = 1;

    // Builds a row of tabs at the current position of the layout `ui`.
    static TagMenu* Build(Layout& ui, const std::vector<std::string>& texts, float width = 94, float height = 48,
                          const char* notSelected = Skin::UnselectedTab);

    void Init(IndexDelegate OnTag);
    void ClickOnTag(TagItem* tag);  // does nothing if the tab is already selected
    void ClickOnIndex(int index);
    void Show(int index);  // selects a tab; calls the handler even if it is selected already
    void ResetToBegin();   // clears the selection, then selects the default tab
    void ShowPage();       // updates the selected page; selects the default tab if none is selected yet
    int CurIndex() const { return curItem ? curItem->index() : 0; }

private:
    void OnDisable() override { m_isOpen = false; }

    bool m_isOpen = false;
    IndexDelegate OnTagClick;
    TagItem* curItem = nullptr;
    TagItem* preItem = nullptr;
};

// A page that is shown and hidden by tabs or a menu. Show opens the page; UpdateDisplay redraws it after a change and
// must keep its selection and scroll positions.
class MenuContentView : public Component {
public:
    virtual void Show() {
        gameObject->SetActive(true);
        UpdateDisplay();
    }
    virtual void UpdateDisplay() {}
    virtual void RequestData() { UpdateDisplay(); }
    virtual void Hide() { gameObject->SetActive(false); }

protected:
    // Wraps a callback so that it is dropped once the page is hidden.
    template <class V, class... Parameters, class... Values>
    auto UntilHidden(void (V::*method)(Parameters...), Values... values) {
        if (!m_callbackScope) m_callbackScope = std::make_unique<Tracked>();
        return BindUntilDestroyed(m_callbackScope.get(), static_cast<V*>(this), method, std::move(values)...);
    }
    void OnDisable() override { m_callbackScope = nullptr; }

private:
    std::unique_ptr<Tracked> m_callbackScope;
};
