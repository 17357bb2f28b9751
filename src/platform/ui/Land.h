#pragma once

#include <vector>

#include "platform/ui/Ink.h"
#include "platform/ui/Widget.h"

// The land behind a whole screen, painted in ink.
class Land : public Widget {
public:
    enum class Kind {
        Hills,  // far ranges in mist: a calm ground for what stands before them
        Peaks   // the land that is fought for: what is won has its colours
    } kind = Kind::Hills;
    int seed = 1;
    float won = 1;         // so much of it, from the left
    bool isNight = false;  // outlined in gold

    // A mountain on its foot at (0, 0); won from 0, which is ink alone, to 1, which is all its colours.
    static Mesh PaintMountain(glm::vec2 size, int seed, float won, bool isNight);

    std::optional<bool> IsDarkAt(glm::vec2) const override { return isNight; }
    void Draw(Painter& painter) override;

private:
    void Paint();
    void PaintHills();
    void PaintPeaks();
    Mesh m_mesh;
    struct Made {
        Kind kind = Kind::Hills;
        int seed = 0;
        float won = 0;
        bool isNight = false;
        glm::vec2 size{0};
        bool operator==(const Made&) const = default;
    } m_made;
};
