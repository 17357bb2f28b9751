#pragma once
#include <functional>
#include <vector>

#include "platform/field/Renderer.h"
#include "platform/ui/Ink.h"

// A beast as it is painted behind the piece of the lord who has its form. Its parts swing around their joints. It looks
// to the right and stands around the middle of the piece, in hundredths of the piece's radius; each beast is a file:
//
//     static const BeastPicture dragon("QingLong", [](Beast& beast) { ... });
class Beast : public Renderer {
public:
    struct Part {
        Mesh mesh;  // around its joint
        glm::vec2 joint{0};
        float swing = 0;  // degrees to either side
        float phase = 0;  // of the whole swing, to 1
    };
    std::vector<Part> parts;  // the farthest first
    float radius = 1.2f;      // of the piece, in metres
    float lift = 0;           // metres that it flies above the ground

    // --- For the pictures.
    using Points = std::vector<glm::vec2>;
    // A shape with soft round edges through the points, lit from above.
    static Mesh Body(const Points& around, Color light, Color dark);
    static Mesh Pointed(const Points& corners, Color light, Color dark);
    // A stroke of the brush through the points.
    static Mesh Stroke(const Points& way, Color color, float width, float from = 1, float to = 0.15f);
    static Mesh Dot(glm::vec2 place, glm::vec2 radii, Color color);
    void Add(Mesh mesh, glm::vec2 joint = {0, 0}, float swing = 0, float phase = 0) {
        parts.push_back({std::move(mesh), joint, swing, phase});
    }

    void OnEnable() override;
    void PaintSeen(Painter& painter, const Camera& camera) override;
    void Paint(Painter& painter) override;

private:
    float m_facing = 1;
    double m_since = 0;  // that it is there: it grows out of the light
};

// The picture of the beast whose model has this name.
struct BeastPicture {
    using Paint = std::function<void(Beast&)>;
    BeastPicture(const char* model, Paint paint);
    static Paint Find(std::string_view model);  // none for an unknown one
};
