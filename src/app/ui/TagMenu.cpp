/*
 * Keeps one tab of a row selected and reports changes to a single handler. Taps and selection by
 * index both end in ClickOnTag, which swaps the highlight, remembers the previous tab and calls
 * the handler, so Init has to supply one before a tab is selected.
 */
#include "app/ui/TagMenu.h"

#include <utility>

#include "platform/ui/Fade.h"

void TagItem::Init(Handler<TagItem*> onTagClick, int index, bool isMakePixelPerfect) {
    m_index = index;
    onTag = std::move(onTagClick);
    AddClick(gameObject, {this, &TagItem::OnClickTag});
    ShowSelected(false, isMakePixelPerfect);
}

void TagItem::ShowSelected(bool value, bool isMakePixelPerfect) {
    btnBG->name = value ? onSelected : notSelected;
    if (isMakePixelPerfect) btnBG->MakePixelPerfect();
}

TagMenu* TagMenu::Build(Layout& ui, const std::vector<std::string>& texts, float width, float height,
                        const char* notSelected) {
    TagMenu* menu = ui.Here()->GetOrAdd<TagMenu>();
    for (const std::string& text : texts) {
        Sprite* tab = ui.Tab(text, width, height);
        menu->tagList.push_back(tab->gameObject->Add<TagItem>());
        menu->tagList.back()->btnBG = tab;
        menu->tagList.back()->notSelected = notSelected;
    }
    return menu;
}

void TagMenu::Init(IndexDelegate OnTag) {
    OnTagClick = std::move(OnTag);
    curItem = preItem = nullptr;
    for (size_t i = 0; i < tagList.size(); ++i) {
        tagList[i]->Init({this, &TagMenu::ClickOnTag}, static_cast<int>(i) + 1, isMakePixelPerfect);
    }
}

void TagMenu::ClickOnTag(TagItem* tag) {
    if (!tag || tag == curItem) return;
    preItem = curItem;
    if (preItem) preItem->ShowSelected(false, isMakePixelPerfect);
    curItem = tag;
    curItem->ShowSelected(true, isMakePixelPerfect);
    Fade::FadeChange(gameObject);
    OnTagClick(curItem->index(), preItem ? preItem->index() : 0);
}

void TagMenu::ClickOnIndex(int index) {
    if (index >= 1 && index <= std::ssize(tagList)) ClickOnTag(tagList[static_cast<size_t>(index) - 1]);
}

void TagMenu::Show(int index) {
    // ClickOnTag ignores the current tab, so the handler is called directly here, with the same
    // index for both arguments.
    if (CurIndex() == index) {
        OnTagClick(index, index);
    } else {
        ClickOnIndex(index);
    }
}

void TagMenu::ShowPage() {
    // The first call after the menu was disabled starts at the default tab; later ones refresh the
    // selected page.
    if (std::exchange(m_isOpen, true)) return Show(CurIndex());
    ResetToBegin();
}

void TagMenu::ResetToBegin() {
    for (TagItem* tag : tagList) tag->ShowSelected(false, isMakePixelPerfect);
    // Without this, ClickOnTag would return early if the default tab was already selected. The
    // handler gets 0 as the previous tab.
    curItem = preItem = nullptr;
    ClickOnIndex(DefaultSelectIndex);
}
