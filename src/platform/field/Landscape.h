#pragma once

#include <functional>

#include "platform/field/Renderer.h"

// Paints a battlefield's scenery from back to front, in the perspective of a camera. Rows of objects repeat endlessly
// with variations, so that the squad passes new objects when it moves on.
//
// Heights and widths in the sky are in interface units; everything on the ground is in metres.
class Landscape {
public:
    Landscape(Painter& painter, const Camera& camera);

    Painter& painter;
    float horizon;  // y of the horizon on the screen
    float time;     // seconds, for animations

    void Sky(Color top, Color low);
    // Sun or moon at a position relative to the horizon, with a glow.
    void Light(glm::vec2 place, float radius, Color disc, Color shine);
    void Clouds(float above, Color color, int seed);  // three rows of irregular strokes

    struct Ridge {
        float distance;    // metres from the camera; more distant ranges move more slowly
        float height;      // height of the peaks
        float width;       // width of a peak
        float rough = 1;   // 0: soft hills, 1: crags
        float valley = 0;  // how much lower the peaks are in the middle of the screen, 0 to 1
        int seed = 0;
    };
    void Hills(const Ridge& ridge, Color top, Color foot, Color outline = {0, 0, 0, 0});

    void Ground(Color far, Color near);
    // Dry brush strokes on the ground: ripples, grass, tracks.
    void Strokes(Color color, float length, int seed);
    void Glitter(float x, Color color);  // reflection of a light on the water
    void Rings(Color color);             // rings in the water around fighters
    void Mist(float distance, float height, Color color);

    // An endless row of similar objects, such as trees, at a constant distance from the camera. Along calls `paint` for
    // each visible one, with the origin at its foot and metres as units.
    struct Row {
        float distance, spacing;
        float shift = 0;
        float scatter = 0;  // randomness of the positions, 0 to 1
    };
    void Along(const Row& row, const std::function<void(int index)>& paint);

    // Falling particles in front of or behind the fight, such as petals, snow or rain.
    struct Falling {
        int count;
        glm::vec2 speed;  // interface units per second
        float size;
        float sway = 0;
        bool streaks = false;  // drawn as lines, like rain
    };
    void Fall(const Falling& what, Color color);

private:
    glm::vec3 ToScreen(float aside, float height, float distance) const;
    float Outline(const Ridge& ridge, float x) const;

    const Camera& m_camera;
    glm::vec3 m_right, m_up, m_ahead, m_flat;
    glm::vec2 m_corner;  // upper right corner of the screen
    float m_height;      // height of the camera
    float m_way;         // distance that the camera has moved along the battlefield
    float m_units;       // interface units per metre, 1 m from the camera
};

// The scenery as a renderer. Each one is a scene that is loaded in addition to a battle scene:
//
//     static const SceneTemplate ford("Ford", [] { Place::Add(PaintFord); });
class Place : public Renderer {
public:
    using Paint = void (*)(Landscape&);
    static constexpr int Layer = 10;  // own layer, for cameras that show the scenery without the fighters
    static void Add(Paint behind, Paint before = nullptr);  // paints scenery behind and in front of the fight

    void PaintSeen(Painter& painter, const Camera& camera) override;

private:
    Paint m_paint = nullptr;
};
