#pragma once
#include <functional>
#include <vector>

#include "platform/field/Renderer.h"
#include "platform/ui/Ink.h"

// An animated beast that is drawn behind its lord, who is a round wooden piece. The beast's parts swing around their
// joints. Coordinates are relative to the centre of the piece, in hundredths of its radius, and the beast faces right.
// Each beast is defined in a file of its own:
//
//     static const BeastPicture dragon("QingLong", [](Beast& beast) { ... });
class Beast : public Renderer {
public:
    struct Part {
        Mesh mesh;  // shape of the part, with its joint at the origin
        glm::vec2 joint{0};
        float swing = 0;  // amplitude in degrees
        float phase = 0;  // phase of the swing, 0 to 1
    };
    std::vector<Part> parts;  // sorted from back to front
    float radius = 1.2f;      // radius in metres of the round piece that represents the lord
    float lift = 0;           // height above the ground in metres

    // --- Shapes that the functions of BeastPicture put together
    using Points = std::vector<glm::vec2>;
    // A closed shape with round, soft edges through the points, lit from above.
    static Mesh Body(const Points& around, Color light, Color dark);
    static Mesh Pointed(const Points& corners, Color light, Color dark);
    // A brush stroke through the points.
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
    double m_since = 0;  // time at which the appearance animation began
};

// Registers the picture for a beast's model name.
struct BeastPicture {
    using Paint = std::function<void(Beast&)>;
    BeastPicture(const char* model, Paint paint);
    static Paint Find(std::string_view model);  // empty if the model is unknown
};
