#pragma once

#include "platform/ui/Ui.h"

// Parts of a sample window that looks like those of the game: a list of cards with stars, beside its tabs.
struct SampleStars : Component {
    std::vector<GameObject*> enableStars;
    Table* sortTable = nullptr;
};

struct SampleCard : Component {
    Sprite* icon = nullptr;
    Label* nameLb = nullptr;
    Label* lvLb = nullptr;
    SampleStars* stars = nullptr;
    ProgressBar* bar = nullptr;
    Sprite* edge = nullptr;
    std::vector<Sprite*> equips;
};

struct SampleWindow : Component {
    GameObject* viewObj = nullptr;
    GameObject* closeBtn = nullptr;
    Label* title = nullptr;
    std::vector<Sprite*> tabs;
    Table* table = nullptr;
    ScrollView* scroll = nullptr;
};
