#pragma once

#include <array>

#include "platform/ui/Label.h"
#include "platform/ui/Mesh.h"

// The game's name, written by a brush. It can be read as any text; what is drawn are its own strokes.
class GameName : public Label {
public:
    std::array<glm::vec2, 3> places{{{-384, 0}, {0, 0}, {384, 0}}};  // of its characters
    float seconds = 0;                                               // that the writing takes; 0: it is there
    float foot = 0;  // below this height it fades into the mist, when it is set

    GameName() {
        text = "群英录";
        fontSize = 330;
    }
    void Draw(Painter& painter) override;

private:
    void OnCreate() override;

    Mesh m_mesh;
    double m_begin = 0;
};
