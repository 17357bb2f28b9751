#pragma once

#include <array>

#include "platform/ui/Label.h"
#include "platform/ui/Mesh.h"

// The game's title in brush strokes. Tests and the UI driver can still find it as a text.
class GameName : public Label {
public:
    std::array<glm::vec2, 3> characterPositions{{{-384, 0}, {0, 0}, {384, 0}}};
    float writingSeconds = 0;  // duration of the writing animation; 0: the title appears at once
    float mistTop = 0;         // if set, the title fades into mist below this height

    GameName() {
        text = "群英录";
        fontSize = 330;
    }
    void Draw(Painter& painter) override;

private:
    void OnCreate() override;

    Mesh m_mesh;
    double m_startTime = 0;
};
