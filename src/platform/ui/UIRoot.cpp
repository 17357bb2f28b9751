/*
 * Turns the tree of active objects into a flat list of widgets from back to front, and draws it.
 * Panels and roots register while they are enabled. From each outermost panel, CollectWidgets
 * walks down the tree and passes position, scale, rotation, opacity, clip and depth on to the
 * children; the layers it fills are then sorted by depth. Draw arranges the objects, stores the
 * list for LastDrawnWidgets, leaves out what an opaque background hides and paints the rest.
 * VisibleWidget's methods test points and clips against the same values.
 */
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

// In order of enabling: the last one is current, and when it goes, the one before it is current
// again.
std::vector<UIRoot*> s_activeRoots;

std::vector<Panel*> s_activePanels;

// Panels that aren't inside another panel, in order of creation.
std::vector<GameObject*> TopPanels() {
    std::vector<GameObject*> topPanels;
    for (const Panel* panel : s_activePanels) {
        const GameObject* parent = panel->gameObject->Parent();
        // Inner panels are reached by the walk from their outer one; listed here, they would be
        // drawn twice.
        if (!parent || !parent->FindInAncestors<Panel>()) topPanels.push_back(panel->gameObject);
    }
    // The list is in order of enabling, which changes when a panel is hidden and shown again.
    // Sorting by id keeps panels of equal depth from swapping places.
    std::sort(topPanels.begin(), topPanels.end(), [](auto* one, auto* other) { return one->Id() < other->Id(); });
    return topPanels;
}

// Widgets of the same depth; higher depths are drawn later.
struct Layer {
    int depth = 0;
    std::vector<Ui::VisibleWidget> widgets;
};

// Layers are addressed by index, because a panel met during the walk appends to the vector and may
// move its elements. The inherited values are passed by copy, so an object's changes reach its
// descendants but not its siblings.
struct WidgetCollector {
    std::vector<Layer> layers;

    void CollectWidgets(GameObject* object, Ui::VisibleWidget inherited, size_t layer, bool isRow = false);
};

constexpr float OverdrawMargin = 40;  // shadows, frames and marks extend up to this far beyond a widget's size

glm::vec2 Rotated(glm::vec2 offset, float degrees) {
    if (degrees == 0) return offset;
    const float angle = glm::radians(degrees), sine = std::sin(angle), cosine = std::cos(angle);
    return {offset.x * cosine - offset.y * sine, offset.x * sine + offset.y * cosine};
}

// Applies an object's transform. A rotation away from the screen makes it narrower.
void ApplyTransform(const GameObject& object, Ui::VisibleWidget& inherited) {
    // The offset is measured in the parent's space, so it is scaled and turned before the object's
    // own scale and rotation are added. Under a parent at (100, 0) with scale 2 and 90 degrees, a
    // child at (10, 0) lands at (100, 20).
    inherited.position += Rotated(glm::vec2(object.localPosition) * inherited.scale, inherited.degrees);
    inherited.scale *= glm::vec2(object.localScale);
    if (object.localRotation == glm::quat(1, 0, 0, 0)) return;
    // The turned axes are flattened onto the screen. The length of the right axis gives the width,
    // its direction the angle, and the part of the up axis across it the height. Turning by 60
    // degrees around y gives width 0.5, height 1 and no angle; turning by 180 degrees around x
    // gives height -1, a mirrored picture.
    const glm::vec2 right(object.localRotation * glm::vec3(1, 0, 0)), up(object.localRotation * glm::vec3(0, 1, 0));
    const float width = glm::length(right);
    // Seen edge-on, the right axis has no direction, and dividing by its length would fail.
    const glm::vec2 direction = width > 1e-4f ? right / width : glm::vec2(1, 0);
    inherited.scale *= glm::vec2(width, up.y * direction.x - up.x * direction.y);
    inherited.degrees += glm::degrees(std::atan2(direction.y, direction.x));
}

// Everything that reacts to a tap shrinks a little while it is pressed: wide rows by the same width as buttons. Those
// that fill the width or height of the screen don't, since gaps would appear at its edges.
float PressedScale(const ClickListener& listener) {
    constexpr float ButtonScale = 0.95f, MaxShrinkage = 14;
    const bool reactsToTaps = listener.isButton || listener.clickHandler || !listener.addedClickHandlers.Empty();
    const auto* widget = listener.gameObject->Get<Widget>();
    if (!reactsToTaps || !widget) return 1;
    if (widget->size.x >= Screen::MinSize.x || widget->size.y >= Screen::MinSize.y) return 1;
    // The longer side decides: 200 units shrink to 95 %, while 560 units shrink by 14, to 97.5 %.
    // The 1 avoids a division by zero for widgets without a size.
    return std::max(ButtonScale, 1 - MaxShrinkage / std::max({widget->size.x, widget->size.y, 1.0f}));
}

void WidgetCollector::CollectWidgets(GameObject* object, Ui::VisibleWidget inherited, size_t layer, bool isRow) {
    if (!object->ActiveSelf()) return;
    ApplyTransform(*object, inherited);
    Widget* firstWidget = nullptr;
    if (Input::IsPointerDown()) {
        const auto* listener = object->Get<ClickListener>();
        // Applied before the widgets and children are collected, so the contents shrink along with
        // the object.
        if (listener && listener->IsPressed()) inherited.scale *= PressedScale(*listener);
    }
    for (Component* component : object->Components()) {
        auto* widget = component->As<Widget>();
        if (!widget) continue;
        // Opacity, depth and clip are taken from the object's first widget, once; further widgets
        // on the same object share them.
        if (!firstWidget) {
            firstWidget = widget;
            inherited.alpha *= widget->Alpha();
            const auto* panel = widget->As<Panel>();
            if (panel && panel->depth != 0) {
                // An inner panel can't sink below the one around it: depth 5 inside depth 10
                // counts as 10, and its layer, added later, stays in front.
                inherited.depth = std::max(panel->depth, inherited.depth);
                layers.push_back({inherited.depth, {}});
                layer = layers.size() - 1;
            }
            if (panel && panel->clipsContents) {
                const glm::vec2 halfSize = panel->size * glm::abs(inherited.scale) * 0.5f;
                // Intersected with the clip from outside, so nested panels can narrow it but not
                // widen it.
                inherited.clipMin = glm::max(inherited.clipMin, inherited.position - halfSize);
                inherited.clipMax = glm::min(inherited.clipMax, inherited.position + halfSize);
            }
        }
        inherited.widget = widget;
        // A row that is out of sight is skipped with all its contents.
        if (isRow && widget == firstWidget && !inherited.IsInClip(OverdrawMargin)) return;
        layers[layer].widgets.push_back(inherited);
        if (widget->pivot != glm::vec2(0)) {
            // Moves just the copy in the list, from the object's place to the widget's middle;
            // children still start from the object's place. With pivot x = -1 and a width of 100,
            // the middle goes 50 to the right, which puts the left edge at the object.
            glm::vec2& position = layers[layer].widgets.back().position;
            position -= Rotated(widget->pivot * widget->size * inherited.scale * 0.5f, inherited.degrees);
        }
    }

    const std::vector<GameObject*>& children = object->Children();
    const bool isTable = firstWidget && firstWidget->As<Table>();
    // Orders siblings among themselves, each with its whole subtree. Panels count as 0 here, since
    // their depth already gives them a layer of their own.
    const auto siblingDepth = [](const GameObject* child) {
        auto* widget = child->Get<Widget>();
        return widget && widget->depth != 0 && !widget->As<Panel>() ? widget->depth : 0;
    };
    const bool isSorted = children.size() < 2 || std::ranges::all_of(children, [&](const GameObject* child) {
                              return siblingDepth(child) == 0;
                          });
    if (isSorted) {
        for (GameObject* child : children) CollectWidgets(child, inherited, layer, isTable);
        return;
    }
    // A copy is sorted, so the tree keeps its order; siblings of equal depth stay in that order.
    std::vector<GameObject*> sorted = children;
    std::stable_sort(sorted.begin(), sorted.end(),
                     [&](GameObject* one, GameObject* other) { return siblingDepth(one) < siblingDepth(other); });
    for (GameObject* child : sorted) CollectWidgets(child, inherited, layer, isTable);
}

}  // namespace

void Panel::OnEnable() {
    s_activePanels.push_back(this);
}

void Panel::OnDisable() {
    std::erase(s_activePanels, this);
}

UIRoot* UIRoot::Create() {
    auto* root = GameObject::CreateWith<UIRoot>("UI Root");
    root->gameObject->Add<FullScreenUIAdapter>();
    return root;
}

UIRoot* UIRoot::Current() {
    return s_activeRoots.empty() ? nullptr : s_activeRoots.back();
}

void UIRoot::OnEnable() {
    // This override replaces the panel's, so it has to be called for the root to be found by
    // TopPanels.
    Panel::OnEnable();
    s_activeRoots.push_back(this);
    Fade::FadeWholeScreen();  // a new scene
}

void UIRoot::OnDisable() {
    Panel::OnDisable();
    std::erase(s_activeRoots, this);
}

namespace Ui {

namespace {
std::vector<VisibleWidget> s_drawnWidgets;

std::vector<VisibleWidget> CollectAllWidgets() {
    WidgetCollector collector;
    for (GameObject* topPanel : TopPanels()) {
        VisibleWidget inherited;
        // A parent outside all panels isn't walked, so its position and scale are fetched here.
        if (const GameObject* parent = topPanel->Parent()) {
            inherited.position = PositionOf(parent);
            inherited.scale = glm::vec2(parent->Scale());
        }
        // The starting layer has depth 0; a panel with a depth of its own opens another.
        collector.layers.push_back({});
        collector.CollectWidgets(topPanel, inherited, collector.layers.size() - 1);
    }
    // Must be stable: at equal depth, the order of the walk decides what is in front.
    std::stable_sort(collector.layers.begin(), collector.layers.end(),
                     [](const Layer& one, const Layer& other) { return one.depth < other.depth; });
    std::vector<VisibleWidget> visibleWidgets;
    for (const Layer& layer : collector.layers)
        visibleWidgets.insert(visibleWidgets.end(), layer.widgets.begin(), layer.widgets.end());
    return visibleWidgets;
}

}  // namespace

const std::vector<VisibleWidget>& LastDrawnWidgets() {
    return s_drawnWidgets;
}

void Arrange() {
    Arrangement::Update(TopPanels());
}

std::vector<VisibleWidget> VisibleWidgets() {
    // Comes first, or the list would hold the places from before the arrangement.
    Arrange();
    return CollectAllWidgets();
}

bool IsOpaqueBackground(const VisibleWidget& visible) {
    // One unit inside the corner, since ContainsPoint doesn't count a widget's very edge, and a
    // background exactly as large as the screen would fail.
    const glm::vec2 upperRightCorner = Screen::HalfSize() - 1.0f;
    if (!visible.widget->enabled || visible.alpha <= 0.996f || !visible.ContainsPoint(upperRightCorner) ||
        !visible.ContainsPoint(-upperRightCorner))
        return false;
    return visible.widget->As<Land>() || visible.widget->As<OpaqueBackground>();
}

std::vector<VisibleWidget> WidgetsInFrontOfBackground() {
    std::vector<VisibleWidget> visibleWidgets = VisibleWidgets();
    // The base of a reverse iterator lies one behind the element found, so the background goes
    // too. If there is none, it equals begin and nothing is erased.
    visibleWidgets.erase(visibleWidgets.begin(),
                         std::find_if(visibleWidgets.rbegin(), visibleWidgets.rend(), IsOpaqueBackground).base());
    return visibleWidgets;
}

// Finds the last widget that hides everything behind it. A background that fades in doesn't hide it yet.
static std::vector<VisibleWidget>::const_reverse_iterator FindBackground(
    const std::vector<VisibleWidget>& visibleWidgets, const CrossFade* fade) {
    // Remembered from frame to frame. When a fade with a new id starts, the background of the
    // previous frame is noted as the old one; during the fade, a different one within its depths
    // is passed over, so the search goes on to what lies behind and that is still drawn. The
    // pointers are compared but not followed, so they may outlive their widgets.
    static int lastFadeId = 0;
    static const Widget *lastBackground = nullptr, *backgroundBeforeFade = nullptr;
    if (fade && std::exchange(lastFadeId, fade->id) != fade->id) backgroundBeforeFade = lastBackground;
    const auto found = std::find_if(visibleWidgets.rbegin(), visibleWidgets.rend(), [&](const VisibleWidget& visible) {
        const bool isNewBackground = fade && fade->minDepth != CrossFade::MinDepth && fade->Includes(visible.depth) &&
                                     visible.widget != backgroundBeforeFade;
        return !isNewBackground && IsOpaqueBackground(visible);
    });
    lastBackground = found == visibleWidgets.rend() ? nullptr : found->widget;
    return found;
}

void Draw(Painter& painter) {
    const std::vector<VisibleWidget>& visibleWidgets = s_drawnWidgets = VisibleWidgets();
    const auto background = FindBackground(visibleWidgets, painter.CurrentFade());
    if (background == visibleWidgets.rend()) Field::Draw(painter);
    int depth = CrossFade::MinDepth;
    bool isClipping = false;
    glm::vec2 clipMin{0}, clipMax{0};
    const std::vector<Field::Model> models = Field::Models();
    for (const VisibleWidget& visible :
         std::span(background == visibleWidgets.rend() ? visibleWidgets.begin() : background.base() - 1,
                   visibleWidgets.end())) {
        if (!Exists(visible.widget) || !visible.widget->enabled || visible.alpha < 0.004f) continue;
        if (visible.scale.x == 0 || visible.scale.y == 0) continue;
        const bool hasClip = visible.clipMin.x > -1e5f;
        if (!visible.IsInClip(OverdrawMargin)) continue;
        if (depth != visible.depth) painter.BeginLayer(depth = visible.depth);
        // The painter holds one clip at a time, already intersected with the outer ones, so the
        // old one is popped before the next is pushed. Neighbours with the same clip share it.
        if (isClipping != hasClip || (hasClip && (clipMin != visible.clipMin || clipMax != visible.clipMax))) {
            if (isClipping) painter.PopClip();
            isClipping = hasClip;
            clipMin = visible.clipMin;
            clipMax = visible.clipMax;
            if (isClipping) painter.PushClip((clipMin + clipMax) * 0.5f, clipMax - clipMin);
        }
        painter.Push(visible.position, visible.degrees, visible.scale, visible.alpha);
        painter.DrawCached(visible.widget, [&] {
            visible.widget->Draw(painter);
            for (const Field::Model& model : models)
                if (model.widget == visible.widget) Field::Draw(painter, model);
        });
        painter.Pop();
    }
    if (isClipping) painter.PopClip();
}

VisibleWidget::Area VisibleWidget::VisibleArea() const {
    // Leaves rotation out of account. For a widget wholly outside its clip, the minimum exceeds
    // the maximum.
    const glm::vec2 halfSize = widget->size * glm::abs(scale) * 0.5f;
    return {glm::max(position - halfSize, clipMin), glm::min(position + halfSize, clipMax)};
}

bool VisibleWidget::ContainsPoint(glm::vec2 point) const {
    if (point.x < clipMin.x || point.y < clipMin.y || point.x > clipMax.x || point.y > clipMax.y) return false;
    if (scale.x == 0 || scale.y == 0) return false;
    // Takes the point back into the widget's own space. With width 100 and scale 2, a point 90 to
    // the right becomes 45, doubled 90, and is inside.
    const glm::vec2 localOffset = Rotated(point - position, -degrees);
    const glm::vec2 doubledOffset = glm::abs(localOffset / scale) * 2.0f;
    return doubledOffset.x < widget->size.x &&
           doubledOffset.y < widget->size.y;  // widgets without a size don't cover anything
}

bool VisibleWidget::IsInClip(float margin) const {
    // A value this low stands for no clip at all.
    if (clipMin.x < -1e5f) return true;
    if (clipMin.x >= clipMax.x || clipMin.y >= clipMax.y) return false;
    if (widget->size == glm::vec2(0)) return true;  // a widget without a size always counts as visible
    glm::vec2 halfSize = widget->size * glm::abs(scale) * 0.5f;
    // A turned widget is given half its diagonal in both directions, which suffices for any angle:
    // half sides of 30 and 40 become 50.
    if (degrees != 0) halfSize = glm::vec2(glm::length(halfSize));
    halfSize += margin;
    return position.x + halfSize.x > clipMin.x && position.x - halfSize.x < clipMax.x &&
           position.y + halfSize.y > clipMin.y && position.y - halfSize.y < clipMax.y;
}

glm::vec2 PositionOf(const GameObject* object) {
    return glm::vec2(object->Position());
}

std::string PathOf(const GameObject* object, const GameObject* topmost) {
    std::string path = object->name;
    // The topmost object's name is included. If it is null or not an ancestor, the path goes up to
    // the root.
    while (object != topmost && object->Parent()) {
        object = object->Parent();
        path = object->name + "/" + path;
    }
    return path;
}

}  // namespace Ui
