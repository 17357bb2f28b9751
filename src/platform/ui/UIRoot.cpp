#include "platform/ui/UIRoot.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>
#include <span>

#include "platform/field/Field.h"
#include "platform/ui/Arrangement.h"
#include "platform/ui/Clicks.h"
#include "platform/ui/Fade.h"
#include "platform/ui/FullScreenUIAdapter.h"
#include "platform/ui/Input.h"
#include "platform/ui/Land.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Painter.h"
#include "platform/ui/Table.h"

namespace {

std::vector<UIRoot*>& Roots() {
    static std::vector<UIRoot*> roots;
    return roots;
}

std::vector<Panel*>& Panels() {
    static std::vector<Panel*> panels;
    return panels;
}

// Panels that aren't inside another panel, in order of creation.
std::vector<GameObject*> TopPanels() {
    std::vector<GameObject*> tops;
    for (const Panel* panel : Panels()) {
        const GameObject* above = panel->gameObject->Parent();
        if (!above || !above->GetAbove<Panel>()) tops.push_back(panel->gameObject);
    }
    std::sort(tops.begin(), tops.end(), [](auto* one, auto* other) { return one->Id() < other->Id(); });
    return tops;
}

// Widgets of the same depth; higher depths are drawn later.
struct Layer {
    int depth = 0;
    std::vector<Ui::Shown> shown;
};

struct Gathering {
    std::vector<Layer> layers;

    void Take(GameObject* object, Ui::Shown at, size_t layer, bool isRow = false);
};

constexpr float Slack = 40;  // shadows, frames and marks extend up to this far beyond a widget's size

glm::vec2 Turned(glm::vec2 way, float degrees) {
    if (degrees == 0) return way;
    const float angle = glm::radians(degrees), sine = std::sin(angle), cosine = std::cos(angle);
    return {way.x * cosine - way.y * sine, way.x * sine + way.y * cosine};
}

// Applies an object's transform. A rotation away from the screen makes it narrower.
void Place(const GameObject& object, Ui::Shown& at) {
    at.place += Turned(glm::vec2(object.localPosition) * at.scale, at.degrees);
    at.scale *= glm::vec2(object.localScale);
    if (object.localRotation == glm::quat(1, 0, 0, 0)) return;
    const glm::vec2 right(object.localRotation * glm::vec3(1, 0, 0)), up(object.localRotation * glm::vec3(0, 1, 0));
    const float width = glm::length(right);
    const glm::vec2 along = width > 1e-4f ? right / width : glm::vec2(1, 0);
    at.scale *= glm::vec2(width, up.y * along.x - up.x * along.y);
    at.degrees += glm::degrees(std::atan2(along.y, along.x));
}

void Gathering::Take(GameObject* object, Ui::Shown at, size_t layer, bool isRow) {
    if (!object->ActiveSelf()) return;
    Place(*object, at);
    Widget* first = nullptr;
    if (Input::IsDown()) {
        const auto* listener = object->Get<ClickListener>();
        if (listener && listener->looksPressed && listener->IsPressed()) at.scale *= 0.95f;
    }
    for (Component* component : object->Components()) {
        auto* widget = component->As<Widget>();
        if (!widget) continue;
        if (!first) {
            first = widget;
            at.alpha *= widget->Alpha();
            const auto* panel = widget->As<Panel>();
            if (panel && panel->depth != 0) {
                at.depth = std::max(panel->depth, at.depth);
                layers.push_back({at.depth, {}});
                layer = layers.size() - 1;
            }
            if (panel && panel->clips) {
                const glm::vec2 half = panel->size * glm::abs(at.scale) * 0.5f;
                at.clipMin = glm::max(at.clipMin, at.place - half);
                at.clipMax = glm::min(at.clipMax, at.place + half);
            }
        }
        at.widget = widget;
        // A row that is out of sight is skipped with all its contents.
        if (isRow && widget == first && !at.IsInSight(Slack)) return;
        layers[layer].shown.push_back(at);
        if (widget->pivot != glm::vec2(0)) {
            glm::vec2& place = layers[layer].shown.back().place;
            place -= Turned(widget->pivot * widget->size * at.scale * 0.5f, at.degrees);
        }
    }

    const std::vector<GameObject*>& children = object->Children();
    const bool holdsRows = first && first->As<Table>();
    const auto depthOf = [](const GameObject* child) {
        auto* widget = child->Get<Widget>();
        return widget && widget->depth != 0 && !widget->As<Panel>() ? widget->depth : 0;
    };
    const bool isInOrder = children.size() < 2 ||
                           std::ranges::all_of(children, [&](const GameObject* child) { return depthOf(child) == 0; });
    if (isInOrder) {
        for (GameObject* child : children) Take(child, at, layer, holdsRows);
        return;
    }
    std::vector<GameObject*> sorted = children;
    std::stable_sort(sorted.begin(), sorted.end(),
                     [&](GameObject* one, GameObject* other) { return depthOf(one) < depthOf(other); });
    for (GameObject* child : sorted) Take(child, at, layer, holdsRows);
}

}  // namespace

void Panel::OnEnable() {
    Panels().push_back(this);
}

void Panel::OnDisable() {
    std::erase(Panels(), this);
}

UIRoot* UIRoot::Create() {
    auto* root = GameObject::With<UIRoot>("UI Root");
    root->gameObject->Add<FullScreenUIAdapter>();
    return root;
}

UIRoot* UIRoot::Current() {
    return Roots().empty() ? nullptr : Roots().back();
}

void UIRoot::OnEnable() {
    Panel::OnEnable();
    Roots().push_back(this);
    Fade::SoftenAll();  // a new scene
}

void UIRoot::OnDisable() {
    Panel::OnDisable();
    std::erase(Roots(), this);
}

namespace Ui {

namespace {
std::vector<Shown> s_drawn;

std::vector<Shown> Gather() {
    Gathering gathering;
    for (GameObject* top : TopPanels()) {
        Shown at;
        if (const GameObject* above = top->Parent()) {
            at.place = PlaceOf(above);
            at.scale = glm::vec2(above->Scale());
        }
        gathering.layers.push_back({});
        gathering.Take(top, at, gathering.layers.size() - 1);
    }
    std::stable_sort(gathering.layers.begin(), gathering.layers.end(),
                     [](const Layer& one, const Layer& other) { return one.depth < other.depth; });
    std::vector<Shown> all;
    for (const Layer& layer : gathering.layers) all.insert(all.end(), layer.shown.begin(), layer.shown.end());
    return all;
}

}  // namespace

const std::vector<Shown>& Drawn() {
    return s_drawn;
}

void Arrange() {
    Arrangement::Update(TopPanels());
}

std::vector<Shown> All() {
    Arrange();
    return Gather();
}

bool IsOpaqueBackground(const Shown& shown) {
    const glm::vec2 corner = Screen::Half() - 1.0f;
    if (!shown.widget->enabled || shown.alpha <= 0.996f || !shown.Covers(corner) || !shown.Covers(-corner))
        return false;
    return shown.widget->As<Land>() || shown.widget->As<OpaqueBackground>();
}

std::vector<Shown> InFrontOfBackground() {
    std::vector<Shown> all = All();
    all.erase(all.begin(), std::find_if(all.rbegin(), all.rend(), IsOpaqueBackground).base());
    return all;
}

// Finds the last widget that hides everything behind it. A background that fades in doesn't hide it yet.
static std::vector<Shown>::const_reverse_iterator FindBackground(const std::vector<Shown>& all, const CrossFade* fade) {
    static int fadeNumber = 0;
    static const Widget *last = nullptr, *beforeFade = nullptr;
    if (fade && std::exchange(fadeNumber, fade->number) != fade->number) beforeFade = last;
    const auto found = std::find_if(all.rbegin(), all.rend(), [&](const Shown& shown) {
        const bool isNew =
            fade && fade->from != CrossFade::Lowest && fade->Includes(shown.depth) && shown.widget != beforeFade;
        return !isNew && IsOpaqueBackground(shown);
    });
    last = found == all.rend() ? nullptr : found->widget;
    return found;
}

void Draw(Painter& painter) {
    s_drawn = All();
    const std::vector<Shown>& all = s_drawn;
    const auto ground = FindBackground(all, painter.Fading());
    if (ground == all.rend()) Field::Draw(painter);
    int depth = CrossFade::Lowest;
    bool clipped = false;
    glm::vec2 clipMin{0}, clipMax{0};
    const std::vector<Field::Model> models = Field::Models();
    for (const Shown& shown : std::span(ground == all.rend() ? all.begin() : ground.base() - 1, all.end())) {
        if (!Exists(shown.widget) || !shown.widget->enabled || shown.alpha < 0.004f) continue;
        if (shown.scale.x == 0 || shown.scale.y == 0) continue;
        const bool wantsClip = shown.clipMin.x > -1e5f;
        if (!shown.IsInSight(Slack)) continue;
        if (depth != shown.depth) painter.BeginLayer(depth = shown.depth);
        if (clipped != wantsClip || (wantsClip && (clipMin != shown.clipMin || clipMax != shown.clipMax))) {
            if (clipped) painter.PopClip();
            clipped = wantsClip;
            clipMin = shown.clipMin;
            clipMax = shown.clipMax;
            if (clipped) painter.PushClip((clipMin + clipMax) * 0.5f, clipMax - clipMin);
        }
        painter.Push(shown.place, shown.degrees, shown.scale, shown.alpha);
        painter.Keep(shown.widget, [&] {
            shown.widget->Draw(painter);
            for (const Field::Model& model : models)
                if (model.widget == shown.widget) Field::Draw(painter, model);
        });
        painter.Pop();
    }
    if (clipped) painter.PopClip();
}

Shown::Area Shown::Visible() const {
    const glm::vec2 half = widget->size * glm::abs(scale) * 0.5f;
    return {glm::max(place - half, clipMin), glm::min(place + half, clipMax)};
}

bool Shown::Covers(glm::vec2 point) const {
    if (point.x < clipMin.x || point.y < clipMin.y || point.x > clipMax.x || point.y > clipMax.y) return false;
    if (scale.x == 0 || scale.y == 0) return false;
    const glm::vec2 turned = Turned(point - place, -degrees);
    const glm::vec2 own = glm::abs(turned / scale) * 2.0f;
    return own.x < widget->size.x && own.y < widget->size.y;  // widgets without a size don't cover anything
}

bool Shown::IsInSight(float slack) const {
    if (clipMin.x < -1e5f) return true;
    if (clipMin.x >= clipMax.x || clipMin.y >= clipMax.y) return false;
    if (widget->size == glm::vec2(0)) return true;  // a widget without a size always counts as visible
    glm::vec2 half = widget->size * glm::abs(scale) * 0.5f;
    if (degrees != 0) half = glm::vec2(glm::length(half));
    half += slack;
    return place.x + half.x > clipMin.x && place.x - half.x < clipMax.x && place.y + half.y > clipMin.y &&
           place.y - half.y < clipMax.y;
}

glm::vec2 PlaceOf(const GameObject* object) {
    return glm::vec2(object->Position());
}

std::string PathOf(const GameObject* object, const GameObject* top) {
    std::string path = object->name;
    while (object != top && object->Parent()) {
        object = object->Parent();
        path = object->name + "/" + path;
    }
    return path;
}

}  // namespace Ui
