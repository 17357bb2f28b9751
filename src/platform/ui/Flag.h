#pragma once

#include <string>

#include "platform/ui/Ink.h"
#include "platform/ui/Widget.h"

// A flag on its pole with a sign: the torn one of a place, or a general's, three-cornered and hemmed with gold.
class Flag : public Widget {
public:
    std::string sign;
    enum class Kind { Place, General } kind = Kind::Place;

    Flag() { color = Ink::Red; }
    void Draw(Painter& painter) override;

private:
    Mesh m_mesh;
    glm::vec2 m_made{0};
    Color m_color;
    Kind m_kind = Kind::Place;
};
