#pragma once
#include "app/ui/StarObj.h"
#include "player/GrowthWindow.h"

class FighterInfo;

// Shows the result of a hero's new star: higher growth per level.
class StarUpWindow : public GrowthWindow {
public:
    std::vector<StarObj*> oldAndNewStarObjs;  // old and new number of stars

    using GrowthWindow::Show;
    void Show(int preStar, int curStar, const FighterInfo& info);
};
