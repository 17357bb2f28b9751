#pragma once
#include "platform/ui/Ui.h"

// A dot for each page, the present one marked. Pages count from 1.
class PageIndicator : public Component {
public:
    // A piece at the edge of the screen that turns the page.
    static GameObject* BuildArrow(Layout& ui, glm::vec2 place, const char* arrow, const char* name);

    std::string enableSpriteName = Skin::DotOn;
    std::string disableSpriteName = Skin::DotOff;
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
