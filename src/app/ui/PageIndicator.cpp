/*
 * Shows the position in a series of pages as dots. Show sets the page and the page count, adds
 * missing dots and redraws; the two step methods only move the page and redraw. Dots are kept for
 * reuse, so there can be more of them than pages.
 */
#include "app/ui/PageIndicator.h"

#include "app/GameFactory.h"

GameObject* PageIndicator::BuildArrow(Layout& ui, glm::vec2 position, const char* arrow, const char* name, Align side) {
    GameObject* button = nullptr;
    ui.AtEdge(side, Align::Middle, position.x, position.y, [&] {
        ui.Stack(64, 64, [&] {
            button = ui.Here();
            button->name = name;
            // The button gets no click handler here; it is returned so that the caller can add
            // one.
            ClickListener::Of(button)->isButton = true;
            ui.Piece(64)->text = " ";
            ui.Sprite(38, 38, arrow);
        });
    });
    return button;
}

void PageIndicator::Show(int cPage, int mPage) {
    maxPage = mPage;
    curPage = cPage;
    CreateDots();
    UpdateDisplay();
}

void PageIndicator::NextPage() {
    // Stops at the last page instead of wrapping to the first.
    if (curPage >= maxPage) return;
    ++curPage;
    UpdateDisplay();
}

void PageIndicator::PrePage() {
    if (curPage <= minPage) return;
    --curPage;
    UpdateDisplay();
}

void PageIndicator::CreateDots() {
    // Going from 5 pages to 3 creates nothing and leaves two dots to be hidden by UpdateDisplay;
    // going on to 7 adds two.
    while (std::ssize(spriteList) < maxPage) {
        Sprite* dot = GameFactory::CreateUISprite();
        dot->gameObject->SetParent(sortTable ? sortTable->gameObject : gameObject);
        dot->gameObject->layer = gameObject->layer;
        dot->depth = depth;
        dot->size = {14, 14};
        spriteList.push_back(dot);
    }
}

void PageIndicator::UpdateDisplay() {
    for (int k = 0; k < std::ssize(spriteList); ++k) {
        Sprite* dot = spriteList[static_cast<size_t>(k)];
        // Pages count from 1 but dots from 0, so page 3 highlights the dot at index 2.
        dot->name = k == curPage - 1 ? enableSpriteName : disableSpriteName;
        dot->gameObject->SetActive(k < maxPage && maxPage > 1);
    }
    if (!sortTable) return;
    sortTable->columns = static_cast<int>(spriteList.size());
}
