#pragma once

#include <functional>

#include "platform/field/Renderer.h"

// Paints a place from far to near, in the perspective of a camera. Nothing in it ends: what stands along the way
// repeats, each time a little different, so that a march passes new things.
//
// Heights and widths in the sky are in interface units, all that stands on the ground is in metres.
class Landscape {
public:
    Landscape(Painter& painter, const Camera& camera);

    Painter& painter;
    float horizon;  // on the picture
    float time;     // seconds, for what moves

    void Sky(Color top, Color low);
    // Sun or moon, so far above the horizon. It shines around itself.
    void Light(glm::vec2 place, float radius, Color disc, Color shine);
    void Clouds(float above, Color color, int seed);  // torn strokes in three rows

    struct Ridge {
        float distance;    // the farther, the slower it passes
        float height;      // of its peaks
        float width;       // of a peak
        float rough = 1;   // 0: soft hills, 1: crags
        float valley = 0;  // how far it sinks in the middle of the picture, to 1
        int seed = 0;
    };
    void Hills(const Ridge& ridge, Color top, Color foot, Color outline = {0, 0, 0, 0});

    void Ground(Color far, Color near);
    // Strokes of a dry brush that lie on the ground: ripples, grass, ruts.
    void Strokes(Color color, float length, int seed);
    void Glitter(float x, Color color);  // what light leaves on water below it
    void Rings(Color color);             // around everybody who stands in water
    void Mist(float distance, float height, Color color);

    // Paints something at each of the endless places of a row across the view, upright and in metres.
    struct Row {
        float distance, spacing;
        float shift = 0;
        float scatter = 0;  // how irregular it is, to 1
    };
    void Along(const Row& row, const std::function<void(int index)>& paint);

    // In the air, before or behind the fight: so many at once, as they fall and as the wind takes them.
    struct Falling {
        int count;
        glm::vec2 speed;  // interface units a second
        float size;
        float sway = 0;
        bool streaks = false;  // as rain
    };
    void Fall(const Falling& what, Color color);

    // Always the same number from 0 to 1 for the same index.
    static float Chance(int index, int kind);

private:
    glm::vec3 ToScreen(float aside, float height, float distance) const;
    float Outline(const Ridge& ridge, float x) const;

    const Camera& m_camera;
    glm::vec3 m_right, m_up, m_ahead, m_flat;
    float m_height;  // of the camera
    float m_way;     // that it has marched
    float m_units;   // that a metre takes at a distance of one
};

// A place as a renderer. Each is a scene of its own, to be loaded beside one with a fight:
//
//     static const SceneTemplate ford("Ford", [] { Place::Add(PaintFord); });
class Place : public Renderer {
public:
    using Paint = void (*)(Landscape&);
    static constexpr int Layer = 10;  // its own, for cameras that show a place without those who fight in it
    static void Add(Paint behind, Paint before = nullptr);  // behind the fight, and in the air before it

    void PaintSeen(Painter& painter, const Camera& camera) override;

private:
    Paint m_paint = nullptr;
};
