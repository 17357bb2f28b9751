#pragma once

#include "platform/field/Particles.h"

// One moment of an effect, painted around its position in metres. Each look of Particles has a function of its own.
struct ParticlePicture {
    Painter& painter;
    Color tint;
    float size;        // width of the effect
    float radius;      // half of it
    float progress;    // elapsed part of the cycle, 0 to 1
    float opacity;     // opacity, which decreases towards the end unless the effect loops
    float facingSign;  // 1 faces right, -1 faces left
    bool isLooping;

    enum class DrawLayer {
        OnGround,  // drawn behind the bodies
        Above,     // drawn in front of the bodies, at the effect's own height
        OnBody,    // drawn in front of the bodies, at the height of the piece to which the effect is attached
    };
    struct Style {
        void (ParticlePicture::*draw)() const;  // null: needs a camera and is painted by Particles itself
        DrawLayer layer = DrawLayer::Above;
    };
    static Style StyleOf(Particles::Look look);

private:
    void DrawSplash() const;
    void DrawGroundRings() const;
    void DrawRisingSparks() const;
    void DrawBurst() const;
    void DrawDust() const;
    void DrawFlames() const;
    void DrawArrow() const;
    void DrawSlash() const;
    void DrawComet() const;
    void DrawCirclingStars() const;
    void DrawGlowingBall() const;
    void DrawSphere() const;
    void DrawBars() const;
    void DrawIceBlock() const;
    void DrawPaperCharm() const;
};
