#pragma once

#include "platform/field/Renderer.h"

class Piece;

// A short animated picture for an effect, such as a hit, an aura or a wave. It only draws; the timing of the hit
// belongs to the EffectController.
class Particles : public Renderer {
public:
    enum class Look {
        Splash,    // drops of ink from the centre, for flying effects
        Pearl,     // a shining pearl, for flying effects
        Spatter,   // drops of ink from the rim of a body that is hit
        Gather,    // strokes that converge on a body
        Rings,     // rings on the ground
        Eruption,  // rings and spikes on the ground, which spread from the centre
        Sweep,     // a blade that sweeps over a sector of the ground
        Shout,     // arcs that spread to both sides of a body
        Rise,      // drops of light that rise around a body, for help
        Sink,      // drops that sink around a body, for harm
        Burst,     // rays in all directions with a flash
        Beam,      // a stroke between two bodies; its length depends on beamLengthScale
        Stream,    // leaves that drift along an arc from one body to another; its length as for Beam
        Dust,      // dust at the feet
        Flames,    // a wall of fire
        Arrow,     // an arrow that points down at a body
        Slash,     // a white crescent at the rim of a body
        Comet,     // a star that falls forward from the sky and hits the ground after `length` seconds
        Stars,     // stars circling above a head
        Ball,      // a glowing ball above a head
        Shell,     // a sphere around a body
        Bars,      // bars in front of a body
        Block,     // a block of ice around a body
        Paper,     // a paper charm on the rim of a body
    } look = Look::Splash;
    Color color = Ink::Black;
    float size = 2.4f;  // width in metres
    float startDelay = 0;
    float length = 0.6f;  // duration of one cycle in seconds
    bool isLooping = false;
    bool usesUnscaledTime = false;
    float beamLengthScale = 1;
    float sweepHalfAngle = 45;  // for Sweep: angle to each side of the forward direction, in degrees

    void Play();  // restarts the animation
    void Stop();
    void Advance(float seconds);

    // Plays or stops all particles on an object and its descendants.
    static void Play(GameObject* object);
    static void Stop(GameObject* object);

    // Effects on the ground are drawn before the bodies, those at the rim of a body directly after it, all others after
    // all bodies.
    int DrawOrder() const override;
    glm::vec3 DrawOffset() const override;
    void OnAnimate() override;
    void Paint(Painter& painter) override;
    void PaintWithCamera(Painter& painter, const Camera& camera) override;

private:
    const Piece* BodyPiece() const;  // the piece of the body at which the effect is shown, or null
    void DrawBeam(Painter& painter, const Camera& camera, float opacity);
    void DrawSweep(Painter& painter, const Camera& camera, float opacity);

    bool m_isPlaying = false;
    float m_facingSign = 1;      // 1 faces right on the screen, -1 faces left
    float m_elapsedSeconds = 0;  // seconds since the start; negative during startDelay
};

// The ink trail of a flying effect.
class InkTrail : public Renderer {
public:
    Color color = Ink::Black;
    float width = 0.35f;   // width of the trail at its front, in metres
    float seconds = 0.3f;  // seconds until a point of the trail has faded

    void OnEnable() override;
    void OnAnimate() override;
    void PaintWithCamera(Painter& painter, const Camera& camera) override;

private:
    struct Point {
        glm::vec3 position;
        float age;
    };
    std::vector<Point> m_trailPoints;  // the points of the trail, oldest first
};
