#pragma once
#include <functional>
#include <vector>

#include "platform/field/Piece.h"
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
        glm::vec2 jointPosition{0};
        float swingDegrees = 0;  // amplitude in degrees
        float phase = 0;         // phase of the swing, 0 to 1
    };
    std::vector<Part> parts;       // sorted from back to front
    const Piece* piece = nullptr;  // represents the lord in a fight; the beast rises and falls with it
    float radius = 1.2f;           // radius of the piece in metres
    float hoverHeight = 0;         // height above the ground in metres

    // --- Shapes that the functions of BeastPicture put together
    using Points = std::vector<glm::vec2>;
    // A closed shape with round, soft edges through the points, lit from above.
    static Mesh PaintRoundedShape(const Points& outline, Color light, Color dark);
    static Mesh PaintPolygon(const Points& outline, Color light, Color dark);
    // A brush stroke through the points.
    static Mesh PaintStroke(const Points& path, Color color, float width, float startScale = 1, float endScale = 0.15f);
    static Mesh PaintDot(glm::vec2 center, glm::vec2 radii, Color color);
    void Add(Mesh mesh, glm::vec2 joint = {0, 0}, float swingDegrees = 0, float phase = 0) {
        parts.push_back({std::move(mesh), joint, swingDegrees, phase});
    }

    void Darken();  // for the enemy's beast, as his pieces are dark

    void OnEnable() override;
    glm::vec3 DrawOffset() const override;
    void PaintWithCamera(Painter& painter, const Camera& camera) override;
    void Paint(Painter& painter) override;

private:
    bool m_isDark = false;
    float m_facingSign = 1;
    double m_appearedAt = 0;  // time at which the appearance animation began
};

// Registers the picture for a beast's model name.
struct BeastPicture {
    using PaintFunction = std::function<void(Beast&)>;
    BeastPicture(const char* model, PaintFunction paint);
    static PaintFunction FindPainter(std::string_view model);  // empty if the model is unknown
};
