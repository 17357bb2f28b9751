#pragma once

#include "platform/field/Renderer.h"

// A short painting in motion: what a hit splashes, what an aura raises, what spreads over the ground. It is only seen;
// when something happens is told by the effect that it belongs to.
class Particles : public Renderer {
public:
    enum class Look {
        Splash,  // drops of ink that burst from the middle
        Rings,   // rings that spread over the ground
        Sweep,   // a fan of the ground, from the middle to the front
        Rise,    // sparks that rise around a body
        Burst,   // strokes in all directions, and a flash
        Beam,    // one stroke forward along the ground, as long as lengthScale says
        Dust,    // clouds at the feet
        Flames,  // a wall of fire
        Arrow,   // points down at a body
        Slash,   // the white arc of a blade
        Comet,   // a star that falls out of the sky, forward, and lands as its time is over
        Stars,   // circle above a head
        Ball,    // glows above a head
        Shell,   // closes around a body
        Bars,    // stand before a body
        Block,   // of ice, with a body in it
        Paper,   // a written charm that sticks to a body
    } look = Look::Splash;
    Color color = Ink::Black;
    float size = 2.4f;  // across, in metres
    float startDelay = 0;
    float length = 0.6f;  // of one run
    bool loops = false;
    bool unscaled = false;
    float lengthScale = 1;
    float halfAngle = 45;  // of a fan, in degrees

    void Play();  // from the start
    void Stop();
    void Advance(float seconds);

    // The same for all on an object and below it.
    static void Play(GameObject* object);
    static void Stop(GameObject* object);

    // What spreads over the ground lies under the bodies, all else is seen before them.
    int Order() const override { return order + (look == Look::Rings || look == Look::Sweep ? -1 : 1); }
    glm::vec3 Aside() const override;
    void OnAnimate() override;
    void Paint(Painter& painter) override;
    void PaintSeen(Painter& painter, const Camera& camera) override;

private:
    void PaintBeam(Painter& painter, const Camera& camera, float fade);
    void PaintSweep(Painter& painter, const Camera& camera, float fade);

    bool m_playing = false;
    float m_facing = 1;  // to the right of who looks, or to the left
    float m_time = 0;    // below 0 while the start is delayed
};

// The ink that something leaves behind while it flies.
class InkTrail : public Renderer {
public:
    Color color = Ink::Black;
    float width = 0.35f;   // at its head, in metres
    float seconds = 0.3f;  // that a place of the way is seen

    void OnEnable() override;
    void OnAnimate() override;
    void PaintSeen(Painter& painter, const Camera& camera) override;

private:
    struct Point {
        glm::vec3 place;
        float age;
    };
    std::vector<Point> m_way;  // oldest first
};
