#pragma once

#include <vector>

class Painter;
class Renderer;
class Widget;

// What is seen of the loaded scenes.
struct Field {
    // As their cameras see them: the main camera first, then those that effects bring.
    static void Draw(Painter& painter);

    // What stands below a widget, such as a hero in a window, is drawn with it instead: right after it, on its middle,
    // and a metre as large as so many units.
    static constexpr float UnitsPerMeter = 60;
    struct Model {
        const Widget* widget;
        Renderer* renderer;
    };
    static std::vector<Model> Models();
    static void Draw(Painter& painter, const Model& model);
};
