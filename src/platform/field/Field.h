#pragma once

#include <vector>

class Painter;
class Renderer;
class Widget;

// Draws the loaded scenes.
struct Field {
    // Draws the view of each enabled camera: first cameras that draw all layers, then close-ups of single layers.
    static void Draw(Painter& painter);

    // Renderers that are descendants of a widget, such as a hero in a window, aren't drawn by cameras but with the
    // interface: right after the widget, centred on it, at this scale.
    static constexpr float UnitsPerMeter = 60;
    struct Model {
        const Widget* widget;
        Renderer* renderer;
    };
    static std::vector<Model> Models();
    static void Draw(Painter& painter, const Model& model);
};
