#pragma once
#include "platform/ui/Ui.h"

// A row of stars, so many of them lit: item.starObj = ui.Stars<StarObj>(5).
class StarObj : public Component {
public:
    std::vector<GameObject*> enableStars;
    Table* sortTable = nullptr;

    void ShowCurStar(int curStar) {
        for (size_t k = 0; k < enableStars.size(); ++k) enableStars[k]->SetActive(static_cast<int>(k) < curStar);
        gameObject->SetActive(true);
        if (sortTable) sortTable->Reposition();
    }
    void Hide() { gameObject->SetActive(false); }
};
