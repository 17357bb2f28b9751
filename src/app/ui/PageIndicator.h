#pragma once
#include "platform/ui/Ui.h"

// A row of dots, one for each page, with the current page highlighted. A single page has no dot. Pages count from 1.
class PageIndicator : public Component {
public:
    // Builds an arrow button that changes the page. On maps that fill the screen it belongs to an edge: on long phones
    // it moves with this side.
    static GameObject* BuildArrow(Layout& ui, glm::vec2 position, const char* arrow, const char* name,
                                  Align side = Align::Middle);

    std::string enableSpriteName = Skin::SelectedPageDot;
    std::string disableSpriteName = Skin::UnselectedPageDot;
    Table* sortTable = nullptr;
    int depth = 0;

    void Show(int cPage, int mPage);
    void NextPage();
    void PrePage();

private:
    static constexpr int minPage = 1;

    void CreateDots();
    void UpdateDisplay();

    int maxPage = 0;
    int curPage = 0;
    std::vector<Sprite*> spriteList;
};
