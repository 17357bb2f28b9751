#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/scene/Camera.h"
#include "platform/ui/Painter.h"

// How a surface looks. Kept for the eye; only the colour and "outline" among the colours are drawn.
struct Material {
    static constexpr const char* Outline = "outline";

    std::string name;
    Color color;
    int renderQueue = 0;
    glm::vec2 textureOffset{0};
    std::map<std::string, float> numbers;
    std::map<std::string, Color> colors;
};

// What is far away loses itself in the air. It lies over all scenes until it is changed.
struct Fog {
    bool enabled = false;
    Color color = Ink::Paper;
    float start = 0, end = 100;  // from the camera, in metres

    static Fog& Now();
};

// Something that is seen in a scene. What stands below a widget is drawn with it, all else as the cameras see it.
class Renderer : public Component {
public:
    bool enabled = true;
    int order = 0;
    virtual int Order() const { return order; }  // drawn before all of a greater one, however near it is

    // A renderer holds copies of its own, whose names end in " (Instance)".
    std::vector<Material>& Materials() { return m_materials; }
    void SetMaterials(std::vector<Material> materials);

    // Paints the thing upright around the place of its object, in metres.
    virtual void Paint(Painter&) {}
    // Paints it as a camera sees it: at its place and as large as it appears there, unless it reaches through the
    // scene.
    virtual void PaintSeen(Painter& painter, const Camera& camera);

    // Drawn as far from its place as these are from theirs; on its way from one to the other it changes over.
    Ref<Renderer> with, toward;
    virtual glm::vec3 Aside() const;
    glm::vec3 SeenAt() const { return gameObject->Position() + Aside(); }

    static const std::vector<Renderer*>& All();  // that are active

    void OnEnable() override;
    void OnDisable() override;

protected:
    Color Tinted(Color color) const;  // by the first material, and by the fog

private:
    std::vector<Material> m_materials{Material{.name = "ink (Instance)"}};
    float m_mist = 0;  // how much the fog has of it
};
