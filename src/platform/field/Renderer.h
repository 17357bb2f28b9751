#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/scene/Camera.h"
#include "platform/ui/Painter.h"

// Material of a surface. Only the main colour and the colour "outline" affect the drawing.
struct Material {
    static constexpr const char* OutlineColorKey = "outline";

    std::string name;
    Color color;
    int renderQueue = 0;
    glm::vec2 textureOffset{0};
    std::map<std::string, float> numbers;
    std::map<std::string, Color> colorsByName;
};

// Distance fog for all scenes, until it is changed.
struct Fog {
    bool enabled = false;
    Color color = Ink::Paper;
    float start = 0, end = 100;  // distances from the camera in metres at which the fog begins and is complete

    static Fog& Current();
};

class DrawnPlace;

// Base of everything visible in a scene. Renderers that are descendants of a widget are drawn with the
// interface, all others by the cameras.
class Renderer : public Component {
public:
    bool enabled = true;
    int drawOrder = 0;
    virtual int DrawOrder() const { return drawOrder; }  // higher values are drawn later, regardless of distance

    // Own copies of the materials, whose names get the suffix " (Instance)".
    std::vector<Material>& Materials() { return m_materials; }
    void SetMaterials(std::vector<Material> materials);

    // Paints the object in a vertical plane around its position, in metres.
    virtual void Paint(Painter&) {}
    // Paints the object as seen by a camera. The default sets up position and scale for Paint; override it for objects
    // that extend through the scene.
    virtual void PaintWithCamera(Painter& painter, const Camera& camera);

    virtual glm::vec3 DrawOffset() const;
    glm::vec3 DrawnPosition() const { return gameObject->Position() + DrawOffset(); }

    static const std::vector<Renderer*>& All();  // all active renderers

    void OnEnable() override;
    void OnDisable() override;
    void OnParentChange() override;

protected:
    Color Tinted(Color color) const;  // applies the colour of the first material and the fog
    const DrawnPlace* Place() const { return m_place; }

private:
    const DrawnPlace* m_place = nullptr;  // the outermost one above this renderer, or null
    std::vector<Material> m_materials{Material{.name = "ink (Instance)"}};
    float m_fogStrength = 0;  // strength of the fog, 0 to 1
};
