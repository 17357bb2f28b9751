#pragma once
#include "app/ui/StarObj.h"
#include "player/GrowthWindow.h"

class FighterInfo;

// What another star brought: how much more the hero gains with each level.
class StarUpWindow : public GrowthWindow {
public:
    std::vector<StarObj*> starObjs;  // before and after

    using GrowthWindow::Show;
    void Show(int preStar, int curStar, const FighterInfo& info);
};
