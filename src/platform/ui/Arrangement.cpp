#include "platform/ui/Arrangement.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/base/ReportBug.h"
#include "platform/ui/UIRoot.h"

namespace {

using Kind = Arrangement::Kind;
using Where = Arrangement::Where;

struct Need {
    float size = 0;
    bool grows = false;      // takes the remaining space in a row or column
    bool stretches = false;  // fills the width of a column or the height of a row
};

bool Flows(const GameObject* child, const Arrangement* arrangement) {
    return child->ActiveSelf() && arrangement && arrangement->where == Where::Flowing;
}

// Whether a widget is as wide or high as the screen, by its own size or because it covers such a parent.
bool FillsScreen(const GameObject* object, int axis) {
    const Arrangement* own = Arrangement::Of(object);
    if (!own) return false;
    return own->wanted[axis] == Screen::Full || (own->where == Where::Cover && FillsScreen(object->Parent(), axis));
}

// The coordinate of an edge at the given distance from the centre. Widths count to the right, heights upwards.
float Toward(Align edge, int axis, float distance) {
    if (edge == Align::Middle) return 0;
    return (edge == Align::Start) == (axis == 0) ? -distance : distance;
}

// Preferred width (axis 0) or height (axis 1) of a label without a size of its own.
float NeedOfText(const Label& label, int axis) {
    const float font = static_cast<float>(label.fontSize), line = font * Label::LineHeight;
    if (axis == 0) return label.arrangement->byText ? label.PrintedSize().x + 1 : font;
    return label.maxLines == 1 ? line : std::max(line, label.PrintedSize().y);
}

}  // namespace

Arrangement* Arrangement::Of(const GameObject* object) {
    const Widget* widget = object->Get<Widget>();
    return widget ? widget->arrangement.get() : nullptr;
}

// Computes the layout one axis at a time: first all widths, then all heights, since the widths determine the line
// breaks.
struct Arranger {
    static bool IsAlong(const Arrangement& arrangement, int axis) {
        return arrangement.kind == (axis == 0 ? Kind::Row : Kind::Column);
    }

    static Need NeedOf(const GameObject* object, int axis) {
        const Widget* widget = object->Get<Widget>();
        if (!widget) return {};
        const Arrangement* own = widget->arrangement.get();
        if (!own) return {widget->size[axis]};
        if (own->wanted[axis] > 0) return {own->Wanted(axis)};
        if (own->kind == Kind::Single) {
            float size = 0;
            if (const auto* label = dynamic_cast<const ::Label*>(widget)) size = NeedOfText(*label, axis);
            if (const auto* table = dynamic_cast<const ::Table*>(widget)) size = table->Lay(false)[axis];
            return {size, own->grows[axis]};
        }
        const bool along = IsAlong(*own, axis);
        Need need{0, own->flow.fill, along && own->flow.align != Align::Start};
        int count = 0;
        for (const GameObject* child : object->Children()) {
            if (!Flows(child, Arrangement::Of(child))) continue;
            const Need its = NeedOf(child, axis);
            need.size = along ? need.size + its.size : std::max(need.size, its.size);
            need.grows = need.grows || its.grows;
            ++count;
        }
        if (along && count > 1) need.size += own->flow.gap * static_cast<float>(count - 1);
        need.size += own->flow.padding * 2;
        return need;
    }

    static void SetSize(GameObject* object, int axis, float size) {
        object->Get<Widget>()->size[axis] = std::max(0.0f, size);
        Spread(object, axis);
    }

    static void SetPlace(GameObject* object, int axis, float place) {
        const Widget& widget = *object->Get<Widget>();
        Arrangement& own = *widget.arrangement;
        place += widget.pivot[axis] * widget.size[axis] / 2;
        object->localPosition[axis] = place + (own.isMoved ? object->localPosition[axis] - own.last.place[axis] : 0);
        own.last.place[axis] = place;
        own.isPlaced = true;
    }

    // Gives everything below an object its size and place along an axis.
    static void Spread(GameObject* object, int axis) {
        Widget& widget = *object->Get<Widget>();
        Arrangement* own = widget.arrangement.get();
        if (!own) return;
        own->last.size[axis] = widget.size[axis];
        if (axis == 1) own->last.content = widget.ContentKey();
        std::vector<std::pair<GameObject*, Need>> flowing;
        for (GameObject* child : object->Children()) {
            const Arrangement* its = Arrangement::Of(child);
            if (Flows(child, its)) {
                flowing.emplace_back(child, NeedOf(child, axis));
            } else if (its && its->where == Where::Apart) {
                if (!widget.As<::Table>()) SetSize(child, axis, NeedOf(child, axis).size);
            } else if (its && its->where != Where::Flowing) {
                SetAside(child, axis);
            }
        }
        if (own->kind == Kind::Single) return;

        // Rows and columns of a full-screen widget stay in the part that is visible on every screen.
        const float size = FillsScreen(object, axis) ? Screen::Smallest[axis] : widget.size[axis];
        const float room = size - own->flow.padding * 2;
        if (!IsAlong(*own, axis)) {
            for (const auto& [child, need] : flowing) {
                const bool fills = need.grows || need.stretches || own->flow.across == Align::Stretch;
                const bool isFixed =
                    Arrangement::Of(child)->wanted[axis] > 0 || (axis == 0 && Arrangement::Of(child)->byText);
                const float its = fills && !isFixed ? room : need.size;
                SetSize(child, axis, its);
                float place = 0;
                if (own->kind != Kind::Stack && its < room) {
                    if (own->flow.across == Align::Start) place = (its - room) / 2;
                    if (own->flow.across == Align::End) place = (room - its) / 2;
                }
                SetPlace(child, axis, axis == 0 ? place : -place);
            }
            return;
        }

        float left = room, gap = own->flow.gap;
        int growing = 0;
        for (const auto& [child, need] : flowing) {
            left -= need.size;
            growing += need.grows;
        }
        const float gaps = static_cast<float>(std::max<std::ptrdiff_t>(0, std::ssize(flowing) - 1));
        left -= gap * gaps;
        float at = own->flow.padding;
        if (growing == 0 && left < 0) at += left / 2;  // centres contents that are too large
        if (growing == 0 && left > 0) {
            if (own->flow.align == Align::Middle) at += left / 2;
            if (own->flow.align == Align::End) at += left;
            if (own->flow.align == Align::Between && gaps > 0) gap += left / gaps;
        }
        for (const auto& [child, need] : flowing) {
            const float its = std::max(0.0f, need.size + (need.grows ? left / static_cast<float>(growing) : 0));
            SetSize(child, axis, its);
            const float middle = at + its / 2 - size / 2;
            SetPlace(child, axis, axis == 0 ? middle : -middle);
            at += its + gap;
        }
    }

    // The length in which a parent positions a child that isn't part of its row or column.
    static float RoomFor(const Arrangement& its, const GameObject* parent, int axis) {
        if (FillsScreen(parent, axis)) {
            if (its.where == Where::Free) return Screen::Smallest[axis];
            if (its.where == Where::Pinned) return Screen::Smallest[axis] + 2 * Screen::Outward()[axis];
        }
        return parent->Get<Widget>()->size[axis];
    }

    // Positions a child that isn't part of the row or column.
    static void SetAside(GameObject* child, int axis) {
        Arrangement& its = *Arrangement::Of(child);
        const float size = RoomFor(its, child->Parent(), axis);
        if (its.where == Where::Cover) {
            SetSize(child, axis, size);
            SetPlace(child, axis, 0);
            return;
        }
        const Need need = NeedOf(child, axis);
        if (its.where == Where::Top) {
            SetSize(child, axis, axis == 0 ? size : need.size);
            SetPlace(child, axis, axis == 0 ? 0 : (size - need.size) / 2);
        } else if (its.where == Where::Content) {
            ScrollView& view = *child->Parent()->Get<ScrollView>();
            const bool isLong = view.horizontal == (axis == 0);
            const float own = isLong ? std::max(need.size, size) : size;
            SetSize(child, axis, own);
            const float moved = isLong ? std::min(view.Position(), view.Range()) : 0;
            const float place = (own - size) / 2 - moved;
            child->localPosition[axis] = (axis == 0) != view.fromRight ? place : -place;
            if (axis == 1) Views().push_back(&view);
        } else if (its.where == Where::Area) {
            const auto edge = [&](float place) {
                return std::abs(place) == Screen::Edge ? std::copysign(Screen::Half()[axis], place) : place;
            };
            const float from = edge(its.from[axis]) + (its.pin[axis] == Align::Start ? -Screen::Outward()[axis] : 0);
            const float to = edge(its.to[axis]);
            SetSize(child, axis, to - from);
            SetPlace(child, axis, (from + to) / 2);
        } else if (its.where == Where::Pinned) {
            const float there = size - its.margin * 2, own = need.grows ? there : need.size;
            SetSize(child, axis, own);
            SetPlace(child, axis, Toward(its.pin[axis], axis, (there - own) / 2));
        } else if (its.where == Where::Corner) {
            SetSize(child, axis, need.size);
            SetPlace(child, axis, size / 2 - 4);
        } else {
            // A growing child takes all the space on both sides of its position.
            float& place = child->localPosition[axis];
            const float there = size - 2 * std::abs(place - its.outward[axis]);
            SetSize(child, axis, need.grows ? std::max(need.size, there) : need.size);
            const float outward = Toward(its.pin[axis], axis, Screen::Outward()[axis]);
            place += outward - std::exchange(its.outward[axis], outward);
        }
    }

    // Adopts sizes that the code has set, and arranges the rows of tables: the sizes of their parents depend on both.
    static void Prepare(GameObject* object) {
        const Widget* widget = object->Get<Widget>();
        if (widget && widget->arrangement) AdoptSize(*widget, *widget->arrangement);
        const auto* table = object->Get<::Table>();
        if (table && !table->FollowsRows()) return;
        for (GameObject* child : object->Children()) {
            if (!table) {
                Prepare(child);
            } else if (child->ActiveSelf() && Arrangement::Of(child)) {
                Arrange(child);
            }
        }
    }

    static void LayTables(GameObject* object) {
        if (const auto* table = object->Get<::Table>()) {
            table->Lay(true);
            return;
        }
        for (GameObject* child : object->Children()) LayTables(child);
    }

    // Arranges an object and everything below it. Its position and size only change if they don't depend on its
    // neighbours.
    static void Arrange(GameObject* object) {
        const Arrangement& own = *Arrangement::Of(object);
        Prepare(object);
        for (const int axis : {0, 1}) {
            if (IsAlone(object, own)) {
                SetSize(object, axis, NeedOf(object, axis).size);
            } else if (own.where == Where::Flowing) {
                SetSize(object, axis, object->Get<Widget>()->size[axis]);
            } else {
                SetAside(object, axis);
            }
        }
        LayTables(object);
    }

    // Whether the size and position of an object don't depend on its parent.
    static bool IsAlone(const GameObject* object, const Arrangement& own) {
        const GameObject* parent = object->Parent();
        if (own.where == Where::Apart || !parent || !parent->Get<Widget>() || parent->Get<::Table>()) return true;
        return own.where == Where::Flowing && !Arrangement::Of(parent);
    }

    // If the code has set another size, that is the wanted one from now on. Returns whether the size is another one
    // than before, also because the screen has changed its shape.
    static bool AdoptSize(const Widget& widget, Arrangement& own) {
        bool isResized = false;
        for (const int axis : {0, 1}) {
            if (own.wanted[axis] == Screen::Full) {
                isResized |= widget.size[axis] != Screen::Size()[axis];
            } else if (widget.size[axis] != own.last.size[axis]) {
                own.wanted[axis] = own.last.size[axis] = widget.size[axis];
                isResized = true;
            }
        }
        return isResized;
    }

    // Whether the code has moved an object whose position belongs to the layout, which is a bug.
    static bool WasMoved(const GameObject* object, Arrangement& own) {
        const glm::vec2 place(object->localPosition);
        if (!own.isPlaced || own.isMoved || place == own.last.place) return false;
        own.last.place = place;
        ReportBug(Ui::PathOf(object) + " was moved, but its position belongs to the layout");
        return true;
    }

    // Arranges what has changed below an object. Returns whether its parent has to be arranged as well.
    static bool Update(GameObject* object) {
        if (!object->ActiveSelf()) return false;
        bool isOutdated = false;
        for (size_t i = 0; i < object->Children().size(); ++i) isOutdated |= Update(object->Children()[i]);
        const Widget* widget = object->Get<Widget>();
        if (!widget || !widget->arrangement) return false;
        Arrangement& own = *widget->arrangement;
        const bool concernsParent = AdoptSize(*widget, own) | WasMoved(object, own);
        if (!isOutdated && !concernsParent && widget->ContentKey() == own.last.content) return false;
        const bool isFixed = own.wanted.x > 0 && own.wanted.y > 0 && !concernsParent;
        if (own.where == Where::Flowing && !IsAlone(object, own) && !isFixed) return true;
        Arrange(object);
        const auto* table = object->Parent() ? object->Parent()->Get<::Table>() : nullptr;
        return table && table->FollowsRows();
    }

    // Scroll views whose contents were arranged, and whose position may have to be corrected.
    static std::vector<Ref<ScrollView>>& Views() {
        static std::vector<Ref<ScrollView>> views;
        return views;
    }
};

void Arrangement::Arrange(GameObject* object) {
    if (Exists(object) && Of(object)) Arranger::Arrange(object);
}

void Arrangement::SetPlace(GameObject* object, glm::vec2 place) {
    Arrangement* own = Of(object);
    const glm::vec2 offset = own && own->isMoved ? glm::vec2(object->localPosition) - own->last.place : glm::vec2(0);
    object->localPosition = {place + offset, object->localPosition.z};
    if (!own) return;
    own->isPlaced = true;
    own->last.place = place;
}

void Arrangement::AllowMoves(GameObject* object) {
    if (Arrangement* own = Of(object)) own->isMoved = true;
}

void Arrangement::Release(GameObject* object) {
    Arrangement* own = Of(object);
    if (!own) return;
    own->isMoved = true;
    if (own->where == Where::Flowing) own->where = Where::Apart;
}

void Arrangement::Update(const std::vector<GameObject*>& roots) {
    static bool isRunning = false;
    if (std::exchange(isRunning, true)) return;  // a row that is being filled searches the interface
    // A list creates rows when its scroll view has become larger.
    constexpr int MostPasses = 4;
    for (int pass = 0; pass < MostPasses; ++pass) {
        for (GameObject* root : roots) Arranger::Update(root);
        const std::vector<Ref<ScrollView>> views = std::exchange(Arranger::Views(), {});
        if (views.empty()) break;
        for (const Ref<ScrollView>& view : views) {
            if (view && view->IsActive()) view->KeepInRange();
        }
    }
    isRunning = false;
}
