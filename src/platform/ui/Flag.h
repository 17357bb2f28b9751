#pragma once

#include <string>

#include "platform/ui/Ink.h"
#include "platform/ui/Widget.h"

// A flag with a written character: torn for places on a map, or triangular with a golden border for generals.
class Flag : public Widget {
public:
    static constexpr float PoleToCenter =
        0.35f;  // distance from the pole to the widget's centre, relative to its height

    std::string text;
    enum class Kind { Place, General } kind = Kind::Place;

    Flag() { color = Ink::Red; }
    void Draw(Painter& painter) override;

private:
    Mesh m_mesh;
    glm::vec2 m_meshSize{0};
    Color m_meshColor;
    Kind m_meshKind = Kind::Place;
};
