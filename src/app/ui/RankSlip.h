#pragma once
#include <string_view>

#include "platform/ui/Ui.h"

class Bamboo;

// An entry of a rank list on a bamboo slip. Build sets the given fields; call it in the template of the entry.
struct RankSlip {
    Bamboo*& bamboo;
    Label*& rank;
    VerticalText*& name;
    Label*& detail;  // such as the player's level
    std::string_view caption;
    Label*& value;  // below the caption

    void Build(Layout& ui) const;
};
