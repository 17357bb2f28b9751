/*
 * Shows a rating by switching filled stars on or off by position, optionally on top of a row of
 * empty ones.
 */
#pragma once
#include "platform/ui/Ui.h"

// A row of stars: item.starObj = ui.Stars<StarObj>(5). To show missing stars as well, use item.starObj =
// StarObj::BuildRow(ui, 3, 18).
class StarObj : public Component {
public:
    std::vector<GameObject*> enableStars;
    Table* sortTable = nullptr;

    void ShowCurStar(int curStar) {
        // With curStar 2 and three stars, positions 0 and 1 are on; 0 turns all of them off.
        for (size_t k = 0; k < enableStars.size(); ++k) enableStars[k]->SetActive(static_cast<int>(k) < curStar);
        gameObject->SetActive(true);
    }
    void Hide() { gameObject->SetActive(false); }

    static StarObj* BuildRow(Layout& ui, int count, float size, const char* star = Skin::Star) {
        StarObj* row = nullptr;
        ui.Row({.gap = 1}, [&] {
            row = ui.Here()->Add<StarObj>();
            for (int i = 0; i < count; ++i) {
                ui.Stack(size, size, [&] {
                    ui.Sprite(size, size, Skin::EmptyStar);
                    // Only the filled star is listed, so the empty one stays visible when it is
                    // off.
                    row->enableStars.push_back(ui.Sprite(size, size, star)->gameObject);
                });
            }
        });
        return row;
    }
};
