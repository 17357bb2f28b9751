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
    float horizonY;
    float time;  // seconds, for animations

    void DrawSky(Color topColor, Color bottomColor);
    // Sun or moon at a position relative to the horizon, with a glow.
    void DrawSunOrMoon(glm::vec2 position, float radius, Color discColor, Color glowColor);
    void DrawClouds(float heightAboveHorizon, Color color, int seed);  // three rows of irregular strokes

    struct HillRange {
        float distance;         // metres from the camera; more distant ranges move more slowly
        float height;           // height of the peaks
        float width;            // width of a peak
        float roughness = 1;    // 0: soft hills, 1: crags
        float valleyDepth = 0;  // how much lower the peaks are in the middle of the screen, 0 to 1
        int seed = 0;
    };
    void DrawHills(const HillRange& ridge, Color topColor, Color baseColor, Color outlineColor = {0, 0, 0, 0});

    void DrawGround(Color farColor, Color nearColor);
    // Dry brush strokes on the ground: ripples, grass, tracks.
    void DrawGroundStrokes(Color color, float length, int seed);
    void DrawLightReflection(float x, Color color);
    void DrawRippleRings(Color color);  // rings in the water around fighters
    void DrawMist(float distance, float height, Color color);

    // An endless row of similar objects, such as trees, at a constant distance from the camera. drawObject is called
    // for each visible one, with the origin at its lower end and metres as units.
    struct ObjectRow {
        float distance, spacing;
        float offset = 0;
        float positionRandomness = 0;  // randomness of the positions, 0 to 1
    };
    void DrawObjectRow(const ObjectRow& row, const std::function<void(int index)>& drawObject);

    // Falling particles in front of or behind the fight, such as petals, snow or rain.
    struct FallingParticles {
        int count;
        glm::vec2 speed;  // interface units per second
        float size;
        float swayWidth = 0;
        bool areDrawnAsStreaks = false;  // drawn as lines, like rain
    };
    void DrawFallingParticles(const FallingParticles& particles, Color color);

private:
    glm::vec3 ToScreen(float sideOffset, float height, float distance) const;
    float RelativeHillHeight(const HillRange& ridge, float x) const;

    const Camera& m_camera;
    glm::vec3 m_right, m_up, m_forward, m_groundForward;
    glm::vec2 m_halfScreenSize;  // upper right corner of the screen
    float m_cameraHeight;
    float m_cameraTravelDistance;  // distance that the camera has moved along the battlefield
    float m_unitsPerMeter;         // interface units per metre, 1 m from the camera
};

// The scenery as a renderer. Each one is a scene that is loaded in addition to a battle scene:
//
//     static const SceneTemplate ford("Ford", [] { BattleScenery::Add(PaintFord); });
class BattleScenery : public Renderer {
public:
    using DrawFunction = void (*)(Landscape&);
    static constexpr int Layer = 10;  // own layer, for cameras that show the scenery without the fighters
    static void Add(DrawFunction behind,
                    DrawFunction inFront = nullptr);  // paints scenery behind and in front of the fight

    void PaintWithCamera(Painter& painter, const Camera& camera) override;

private:
    DrawFunction m_drawScenery = nullptr;
};
