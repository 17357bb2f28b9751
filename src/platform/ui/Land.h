#pragma once

#include <vector>

#include "platform/ui/Ink.h"
#include "platform/ui/Widget.h"

// A full-screen landscape in ink as background, painted for the largest screen around the widget's centre.
class Land : public Widget {
public:
    enum class Kind {
        Hills,  // distant hills in mist
        Peaks   // mountains, coloured up to wonFraction
    } kind = Kind::Hills;
    int seed = 1;
    float wonFraction = 1;  // fraction of the mountains, from the left, that is coloured; the rest is ink only
    bool isNight = false;   // night colours with golden outlines

    // A mountain with the centre of its lower edge at the origin. wonFraction: 0 is ink only, 1 fully coloured.
    static Mesh PaintMountain(glm::vec2 size, int seed, float wonFraction, bool isNight);
    // The silhouette of a mountain in the colours of the background behind its peak and its foot. Drawn before the
    // mountain itself, it hides the farther mountains, which would shine through the translucent slopes.
    static Mesh PaintSilhouette(const Mesh& mountain, glm::vec2 size, Color peakBackground, Color footBackground);
    // A mountain with its silhouette.
    static Mesh PaintOpaqueMountain(glm::vec2 size, int seed, float wonFraction, bool isNight, Color peakBackground,
                                    Color footBackground);

    std::optional<bool> IsDarkAt(glm::vec2) const override { return isNight; }
    void Draw(Painter& painter) override;

private:
    void Paint();
    void PaintHills();
    void PaintPeaks();
    Mesh m_mesh;
    struct MeshKey {
        Kind kind = Kind::Hills;
        int seed = 0;
        float wonFraction = 0;
        bool isNight = false;
        bool operator==(const MeshKey&) const = default;
    } m_meshKey;
};
