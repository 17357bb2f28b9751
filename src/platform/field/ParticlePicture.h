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
    // The face of the piece to which the effect is attached, or of a piece of the usual size at its position. Effects
    // leave the character on the face readable.
    glm::vec2 faceCenter;
    float faceRadius;

    enum class DrawLayer {
        Behind,  // drawn behind the bodies
        AtRim,   // drawn directly after the body to which the effect is attached, so nearer bodies cover it
        Above,   // drawn in front of the bodies, at the effect's own height
        OnBody,  // drawn in front of the bodies; follows the piece to which the effect is attached, also in a jump
    };
    struct Style {
        void (ParticlePicture::*draw)() const;  // null: needs a camera and is painted by Particles itself
        DrawLayer layer = DrawLayer::Above;
    };
    static Style StyleOf(Particles::Look look);

    // Draws leaves that drift along an arc between two points on the screen.
    static void DrawStream(Painter& painter, glm::vec2 from, glm::vec2 to, float unitsPerMeter, float progress,
                           const Color& color);

private:
    Color Fading(const Color& color) const { return color.Faded(tint.a); }  // fades with the effect, like the tint

    void DrawSplash() const;
    void DrawPearl() const;
    void DrawSpatter() const;
    void DrawGatheringStrokes() const;
    void DrawGroundRings() const;
    void DrawEruption() const;
    void DrawShout() const;
    void DrawMovingDrops(int direction) const;
    void DrawRisingDrops() const { DrawMovingDrops(1); }
    void DrawSinkingDrops() const { DrawMovingDrops(-1); }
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
