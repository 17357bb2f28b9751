#pragma once

#include "platform/field/Particles.h"

// One moment of an effect, painted around its position in metres. Each look of Particles has a function of its own.
struct ParticlePicture {
    Painter& painter;
    Color ink;
    float size;    // width of the effect
    float radius;  // half of it
    float part;    // elapsed part of the cycle, 0 to 1
    float fade;    // opacity, which decreases towards the end unless the effect loops
    float facing;  // 1 faces right, -1 faces left
    bool loops;

    enum class Place {
        OnGround,  // drawn below the bodies
        Above,     // drawn above the bodies, at the effect's own height
        OnBody,    // drawn above the bodies, at the height of the piece to which the effect is attached
    };
    struct Style {
        void (ParticlePicture::*paint)() const;  // null: needs a camera and is painted by Particles itself
        Place place = Place::Above;
    };
    static Style StyleOf(Particles::Look look);

private:
    void PaintSplash() const;
    void PaintRings() const;
    void PaintRise() const;
    void PaintBurst() const;
    void PaintDust() const;
    void PaintFlames() const;
    void PaintArrow() const;
    void PaintSlash() const;
    void PaintComet() const;
    void PaintStars() const;
    void PaintBall() const;
    void PaintShell() const;
    void PaintBars() const;
    void PaintBlock() const;
    void PaintPaper() const;
};
