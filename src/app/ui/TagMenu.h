#pragma once
#include <memory>

#include "platform/ui/Ui.h"

// One tab of a strip.
class TagItem : public Component {
public:
    std::string onSelected = Skin::TabOn;
    std::string notSelected = Skin::TabOff;
    Sprite* btnBG = nullptr;

    int index() const { return m_index; }  // within the strip, from 1
    void Init(Handler<TagItem*> onTagClick, int index, bool isMakePixelPerfect);
    void ShowSelected(bool value, bool isMakePixelPerfect);

private:
    void OnClickTag(GameObject*) { onTag(this); }

    Handler<TagItem*> onTag;
    int m_index = 0;
};

// A strip of tabs, numbered from 1, of which one is chosen.
//
//     ui.Column({.gap = 14}, [&] { window.tagMenu = TagMenu::Build(ui, {"全部", "前排", "中排", "后排"}); });
//     tagMenu->Init({this, &BagWindow::OnTag});
//     tagMenu->ShowPage();  // in UpdateDisplay
class TagMenu : public Component {
public:
    using IndexDelegate = Handler<int, int>;  // the chosen tab and the one before it, or 0

    std::vector<TagItem*> tagList;
    bool isMakePixelPerfect = true;
    int DefaultSelectIndex = 1;

    // Puts the tabs into what is being built.
    static TagMenu* Build(Layout& ui, const std::vector<std::string>& texts, float width = 94, float height = 48,
                          const char* notSelected = Skin::TabOff);

    void Init(IndexDelegate OnTag);
    void ClickOnTag(TagItem* tag);  // does nothing for the chosen one
    void ClickOnIndex(int index);
    void Show(int index);  // tells it also of the chosen one, whose page is to be filled anew
    void ResetToBegin();   // nothing is chosen, then the default tab
    void ShowPage();       // that of the chosen tab anew; of the default one when the strip has just appeared
    int CurIndex() const { return curItem ? curItem->index() : 0; }

private:
    void OnDisable() override { m_isOpen = false; }

    bool m_isOpen = false;
    IndexDelegate OnTagClick;
    TagItem* curItem = nullptr;
    TagItem* preItem = nullptr;
};

// A page that a strip of tabs or a menu shows and hides. As with a window, Show opens it, and UpdateDisplay draws it
// wherever the player is in it.
class MenuContentView : public Component {
public:
    virtual void Show() {
        gameObject->SetActive(true);
        UpdateDisplay();
    }
    virtual void UpdateDisplay() {}
    virtual void FetchAnew() { UpdateDisplay(); }
    virtual void Hide() { gameObject->SetActive(false); }

protected:
    // For a reply that is worth nothing once the player has left the page.
    template <class V, class... Args>
    Handler<Args...> UntilHidden(void (V::*method)(Args...)) {
        if (!m_visit) m_visit = std::make_unique<Tracked>();
        return {m_visit.get(),
                [this, method](Args... args) { (static_cast<V*>(this)->*method)(std::forward<Args>(args)...); }};
    }
    void OnDisable() override { m_visit = nullptr; }

private:
    std::unique_ptr<Tracked> m_visit;
};
