/*
 * Sizes and positions a tree of widgets by measuring contents from the bottom up and handing out
 * space from the top down. Update looks for changed widgets, children first, and passes a change
 * upwards until it reaches an object that can be arranged without its parent. Arrange then adopts
 * sizes set by code, sets widths and heights in turn, and lays out the tables last. The values in
 * "last" record what the layout itself wrote, so that a difference reveals a change by other code.
 * Scroll views whose contents were arranged are collected and corrected after each pass.
 */
#include "platform/ui/Arrangement.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/base/ReportBug.h"
#include "platform/ui/UIRoot.h"

namespace {

using Kind = Arrangement::Kind;
using Positioning = Arrangement::Positioning;

struct DesiredSize {
    float size = 0;
    bool grows = false;      // takes the remaining space in a row or column
    bool stretches = false;  // fills the width of a column or the height of a row
};

// Inactive children don't count as part of the flow, so they take up neither space nor a gap.
bool IsInFlow(const GameObject* child, const Arrangement* arrangement) {
    return child->ActiveSelf() && arrangement && arrangement->positioning == Positioning::InFlow;
}

// Whether a widget is as wide or high as the screen, by its own size or because it covers such a parent.
bool FillsScreen(const GameObject* object, int axis) {
    const Arrangement* arrangement = Arrangement::Of(object);
    if (!arrangement) return false;
    return arrangement->requestedSize[axis] == Screen::Full ||
           (arrangement->positioning == Positioning::FillParent && FillsScreen(object->Parent(), axis));
}

// The coordinate of an edge at the given distance from the centre. Widths count to the right, heights upwards.
float EdgeCoordinate(Align edge, int axis, float distance) {
    if (edge == Align::Middle) return 0;
    // For a distance of 100, Start gives -100 on the horizontal axis (left) but +100 on the
    // vertical one (top), and End the reverse.
    return (edge == Align::Start) == (axis == 0) ? -distance : distance;
}

// Preferred width (axis 0) or height (axis 1) of a label without a size of its own.
float MeasureText(const Label& label, int axis) {
    const float font = static_cast<float>(label.fontSize), lineHeight = font * Label::LineHeight;
    // A label that isn't sized by its text asks for just one font size of width, and its text then
    // wraps in whatever width it gets.
    if (axis == 0) return label.arrangement->isSizedByText ? label.TextSize().x + 1 : font;
    // An empty label still keeps the height of one line.
    return label.maxLines == 1 ? lineHeight : std::max(lineHeight, label.TextSize().y);
}

}  // namespace

Arrangement* Arrangement::Of(const GameObject* object) {
    const Widget* widget = object->Get<Widget>();
    return widget ? widget->arrangement.get() : nullptr;
}

// Computes the layout one axis at a time: first all widths, then all heights, since the widths determine the line
// breaks.
struct Arranger {
    // False on both axes for a stack, so its children are placed over each other instead of one
    // after another.
    static bool IsMainAxis(const Arrangement& arrangement, int axis) {
        return arrangement.kind == (axis == 0 ? Kind::Row : Kind::Column);
    }

    // Works recursively and changes no sizes. A widget without an arrangement reports its current
    // size, a requested size comes before any contents, and containers combine the sizes of their
    // children in the flow.
    static DesiredSize MeasureObject(const GameObject* object, int axis) {
        const Widget* widget = object->Get<Widget>();
        if (!widget) return {};
        const Arrangement* arrangement = widget->arrangement.get();
        if (!arrangement) return {widget->size[axis]};
        // The result doesn't grow, even if the widget or one of its children would.
        if (arrangement->requestedSize[axis] > 0) return {arrangement->RequestedSize(axis)};
        if (arrangement->kind == Kind::Single) {
            float size = 0;
            if (const auto* label = dynamic_cast<const ::Label*>(widget)) size = MeasureText(*label, axis);
            if (const auto* table = dynamic_cast<const ::Table*>(widget)) size = table->LayOutRows(false)[axis];
            return {size, arrangement->grows[axis]};
        }
        const bool isMainAxis = IsMainAxis(*arrangement, axis);
        // A row that isn't aligned to the start needs the full width of the column around it,
        // since otherwise there would be no spare space in which to shift its children.
        DesiredSize desiredSize{0, arrangement->flow.fill, isMainAxis && arrangement->flow.align != Align::Start};
        int count = 0;
        for (const GameObject* child : object->Children()) {
            if (!IsInFlow(child, Arrangement::Of(child))) continue;
            const DesiredSize desiredChildSize = MeasureObject(child, axis);
            desiredSize.size = isMainAxis ? desiredSize.size + desiredChildSize.size
                                          : std::max(desiredSize.size, desiredChildSize.size);
            // A growing child makes its container grow too, so that the space reaches it through
            // all levels.
            desiredSize.grows = desiredSize.grows || desiredChildSize.grows;
            ++count;
        }
        // Three children of 100 with a gap of 10 and a padding of 20 need 300 + 20 + 40 = 360
        // along the main axis.
        if (isMainAxis && count > 1) desiredSize.size += arrangement->flow.gap * static_cast<float>(count - 1);
        desiredSize.size += arrangement->flow.padding * 2;
        return desiredSize;
    }

    // Also arranges the children along this axis, as their space depends on the new size. A
    // negative size becomes 0.
    static void SetSize(GameObject* object, int axis, float size) {
        object->Get<Widget>()->size[axis] = std::max(0.0f, size);
        ArrangeChildren(object, axis);
    }

    // Takes the position of the widget's centre and stores that of its pivot. With a pivot of 1
    // and a width of 200, a centre at 50 becomes 150. The size must therefore be set first.
    static void SetPosition(GameObject* object, int axis, float position) {
        const Widget& widget = *object->Get<Widget>();
        Arrangement& arrangement = *widget.arrangement;
        position += widget.pivot[axis] * widget.size[axis] / 2;
        // Keeps the distance by which code has moved the object: if the layout last chose 100,
        // code moved it to 130 and the layout now chooses 200, it ends up at 230. This needs the
        // old last position, which is overwritten afterwards.
        object->localPosition[axis] =
            position +
            (arrangement.mayBeMovedByCode ? object->localPosition[axis] - arrangement.last.position[axis] : 0);
        arrangement.last.position[axis] = position;
        arrangement.isPositionedByLayout = true;
    }

    // Gives all descendants of an object their size and position along an axis.
    static void ArrangeChildren(GameObject* object, int axis) {
        Widget& widget = *object->Get<Widget>();
        Arrangement* arrangement = widget.arrangement.get();
        if (!arrangement) return;
        // AdoptWidgetSize compares against this value, so a size assigned by the layout isn't
        // mistaken for one that code has requested.
        arrangement->last.size[axis] = widget.size[axis];
        // Recorded in the height pass, when the width is already set. Update skips the widget as
        // long as the hash stays the same and nothing else has changed.
        if (axis == 1) arrangement->last.contentHash = widget.ContentHash();
        std::vector<std::pair<GameObject*, DesiredSize>> flowChildren;
        for (GameObject* child : object->Children()) {
            const Arrangement* childArrangement = Arrangement::Of(child);
            if (IsInFlow(child, childArrangement)) {
                // All children are measured before the first one gets its size, because the
                // remaining space depends on their sum.
                flowChildren.emplace_back(child, MeasureObject(child, axis));
            } else if (childArrangement && childArrangement->positioning == Positioning::Manual) {
                // Manual children get their measured size here, but their position is left alone.
                if (!widget.As<::Table>()) SetSize(child, axis, MeasureObject(child, axis).size);
            } else if (childArrangement && childArrangement->positioning != Positioning::InFlow) {
                ArrangeOutsideFlow(child, axis);
            }
        }
        if (arrangement->kind == Kind::Single) return;

        // Rows and columns of a full-screen widget stay in the part that is visible on every screen.
        const float size = FillsScreen(object, axis) ? Screen::MinSize[axis] : widget.size[axis];
        const float availableLength = size - arrangement->flow.padding * 2;
        if (!IsMainAxis(*arrangement, axis)) {
            for (const auto& [child, desiredSize] : flowChildren) {
                const bool isStretched =
                    desiredSize.grows || desiredSize.stretches || arrangement->flow.crossAlign == Align::Stretch;
                // A requested size, or the width of a label sized by its text, takes precedence
                // over stretching.
                const bool hasFixedSize = Arrangement::Of(child)->requestedSize[axis] > 0 ||
                                          (axis == 0 && Arrangement::Of(child)->isSizedByText);
                const float childLength = isStretched && !hasFixedSize ? availableLength : desiredSize.size;
                SetSize(child, axis, childLength);
                float offset = 0;
                // Children of a stack, and those too large for the space, stay centred.
                if (arrangement->kind != Kind::Stack && childLength < availableLength) {
                    // Offsets count from the centre. A child of 100 in a space of 300 gets (100 -
                    // 300) / 2 = -100 at the start, which the sign change below turns into +100
                    // for heights, as these count upwards.
                    if (arrangement->flow.crossAlign == Align::Start) offset = (childLength - availableLength) / 2;
                    if (arrangement->flow.crossAlign == Align::End) offset = (availableLength - childLength) / 2;
                }
                SetPosition(child, axis, axis == 0 ? offset : -offset);
            }
            return;
        }

        float remaining = availableLength, gap = arrangement->flow.gap;
        int growingCount = 0;
        for (const auto& [child, desiredSize] : flowChildren) {
            remaining -= desiredSize.size;
            growingCount += desiredSize.grows;
        }
        // The signed size matters for an empty list, where the count would be -1 and is raised to
        // 0.
        const float gapCount = static_cast<float>(std::max<std::ptrdiff_t>(0, std::ssize(flowChildren) - 1));
        remaining -= gap * gapCount;
        float start = arrangement->flow.padding;
        if (growingCount == 0 && remaining < 0) start += remaining / 2;  // centres contents that are too large
        if (growingCount == 0 && remaining > 0) {
            if (arrangement->flow.align == Align::Middle) start += remaining / 2;
            if (arrangement->flow.align == Align::End) start += remaining;
            // Three children of 100 in a space of 400 with a gap of 10 leave 80, so both gaps
            // become 10 + 80 / 2 = 50. A single child has no gap to widen and stays at the start.
            if (arrangement->flow.align == Align::Between && gapCount > 0) gap += remaining / gapCount;
        }
        // Growing children share what remains equally, on top of their own size. If the space is
        // too small, the share is negative and shrinks them, at most to 0. With 500 available, a
        // gap of 10, a fixed child of 200 and a growing one of 50, 240 remain and the growing
        // child gets 290.
        for (const auto& [child, need] : flowChildren) {
            const float childLength =
                std::max(0.0f, need.size + (need.grows ? remaining / static_cast<float>(growingCount) : 0));
            SetSize(child, axis, childLength);
            // Converts a distance from the left or upper edge into a coordinate from the centre.
            // In a size of 400, a child of 100 that starts at 10 has its centre at 10 + 50 - 200 =
            // -140, or +140 in a column.
            const float center = start + childLength / 2 - size / 2;
            SetPosition(child, axis, axis == 0 ? center : -center);
            start += childLength + gap;
        }
    }

    // The length in which a parent positions a child that isn't part of its row or column.
    static float AvailableLength(const Arrangement& childArrangement, const GameObject* parent, int axis) {
        // Free children of a full-screen parent stay in the area that every screen shows, while
        // pinned ones follow the real edges, which are further out by the extra distance on both
        // sides.
        if (FillsScreen(parent, axis)) {
            if (childArrangement.positioning == Positioning::Free) return Screen::MinSize[axis];
            if (childArrangement.positioning == Positioning::Pinned)
                return Screen::MinSize[axis] + 2 * Screen::ExtraEdgeDistance()[axis];
        }
        return parent->Get<Widget>()->size[axis];
    }

    // Positions a child that isn't part of the row or column.
    static void ArrangeOutsideFlow(GameObject* child, int axis) {
        Arrangement& childArrangement = *Arrangement::Of(child);
        const float size = AvailableLength(childArrangement, child->Parent(), axis);
        if (childArrangement.positioning == Positioning::FillParent) {
            SetSize(child, axis, size);
            SetPosition(child, axis, 0);
            return;
        }
        const DesiredSize desiredSize = MeasureObject(child, axis);
        // Takes the full width at its own height. In a parent of 600, a child of 100 is centred at
        // +250, so that the upper edges meet.
        if (childArrangement.positioning == Positioning::Top) {
            SetSize(child, axis, axis == 0 ? size : desiredSize.size);
            SetPosition(child, axis, axis == 0 ? 0 : (size - desiredSize.size) / 2);
        } else if (childArrangement.positioning == Positioning::ScrollContent) {
            // The parent of scroll content must have a ScrollView.
            ScrollView& view = *child->Parent()->Get<ScrollView>();
            const bool isScrollAxis = view.isHorizontal == (axis == 0);
            // Contents shorter than the view are extended to its length, so they begin at its edge
            // instead of being centred.
            const float contentLength = isScrollAxis ? std::max(desiredSize.size, size) : size;
            SetSize(child, axis, contentLength);
            const float scrollOffset = isScrollAxis ? std::min(view.Position(), view.Range()) : 0;
            // Contents of 1000 in a view of 400 start at (1000 - 400) / 2 = 300 from the centre,
            // where the leading edges meet, and scrolling by 100 reduces this to 200.
            const float position = (contentLength - size) / 2 - scrollOffset;
            child->localPosition[axis] = (axis == 0) != view.startsAtRight ? position : -position;
            // Added in the second pass, when both axes are done, and so once per arrangement.
            if (axis == 1) arrangedScrollViews.push_back(&view);
        } else if (childArrangement.positioning == Positioning::Area) {
            // Screen::Edge is a marker whose sign tells the side. It is replaced by half the
            // current screen size, while other coordinates are used as they are.
            const auto resolveEdge = [&](float coordinate) {
                return std::abs(coordinate) == Screen::Edge ? std::copysign(Screen::HalfSize()[axis], coordinate)
                                                            : coordinate;
            };
            const float from = resolveEdge(childArrangement.areaMin[axis]) +
                               (childArrangement.anchor[axis] == Align::Start ? -Screen::ExtraEdgeDistance()[axis] : 0);
            const float to = resolveEdge(childArrangement.areaMax[axis]);
            SetSize(child, axis, to - from);
            SetPosition(child, axis, (from + to) / 2);
        } else if (childArrangement.positioning == Positioning::Pinned) {
            // With a size of 1000, a margin of 20 and a length of 200, the centre is (960 - 200) /
            // 2 = 380 from the middle, which leaves 20 to the edge. A growing child fills the 960
            // and is centred.
            const float available = size - childArrangement.margin * 2,
                        length = desiredSize.grows ? available : desiredSize.size;
            SetSize(child, axis, length);
            SetPosition(child, axis, EdgeCoordinate(childArrangement.anchor[axis], axis, (available - length) / 2));
        } else if (childArrangement.positioning == Positioning::UpperRight) {
            SetSize(child, axis, desiredSize.size);
            // The centre lies 4 units inside the corner on both axes, so a child larger than 8
            // sticks out of its parent.
            SetPosition(child, axis, size / 2 - 4);
        } else {
            // A growing child takes all the space on both sides of its position.
            float& position = child->localPosition[axis];
            // The edge offset is subtracted to get the position that code has chosen. In a size of
            // 1000, a growing child at 100 gets 1000 - 200 = 800 and reaches from -300 to 500.
            const float available = size - 2 * std::abs(position - childArrangement.edgeOffset[axis]);
            SetSize(child, axis, desiredSize.grows ? std::max(desiredSize.size, available) : desiredSize.size);
            const float edgeOffset =
                EdgeCoordinate(childArrangement.anchor[axis], axis, Screen::ExtraEdgeDistance()[axis]);
            // Adds just the difference from the offset that the position already contains, so that
            // repeated layouts don't add up: a change from 40 to 60 moves the child by 20.
            position += edgeOffset - std::exchange(childArrangement.edgeOffset[axis], edgeOffset);
        }
    }

    // Adopts sizes that the code has set, and arranges the rows of tables: the sizes of their parents depend on both.
    static void AdoptWidgetSizes(GameObject* object) {
        const Widget* widget = object->Get<Widget>();
        if (widget && widget->arrangement) AdoptWidgetSize(*widget, *widget->arrangement);
        const auto* table = object->Get<::Table>();
        // The size of such a table doesn't depend on its rows, so they needn't be arranged before
        // it is measured.
        if (table && !table->GrowsWithRows()) return;
        for (GameObject* child : object->Children()) {
            if (!table) {
                AdoptWidgetSizes(child);
            } else if (child->ActiveSelf() && Arrangement::Of(child)) {
                Arrange(child);
            }
        }
    }

    // Runs after both axes, when the tables have their final sizes. It doesn't descend into rows,
    // since arranging a row lays out the tables inside it.
    static void LayOutTables(GameObject* object) {
        if (const auto* table = object->Get<::Table>()) {
            table->LayOutRows(true);
            return;
        }
        for (GameObject* child : object->Children()) LayOutTables(child);
    }

    // Arranges an object and its descendants. Its position and size only change if they don't depend on its
    // neighbours.
    static void Arrange(GameObject* object) {
        const Arrangement& arrangement = *Arrangement::Of(object);
        AdoptWidgetSizes(object);
        for (const int axis : {0, 1}) {
            if (IsIndependentOfParent(object, arrangement)) {
                SetSize(object, axis, MeasureObject(object, axis).size);
            } else if (arrangement.positioning == Positioning::InFlow) {
                // The size that the parent has assigned is kept, and just the contents are
                // arranged anew.
                SetSize(object, axis, object->Get<Widget>()->size[axis]);
            } else {
                ArrangeOutsideFlow(object, axis);
            }
        }
        LayOutTables(object);
    }

    // Whether the size and position of an object don't depend on its parent.
    static bool IsIndependentOfParent(const GameObject* object, const Arrangement& arrangement) {
        // Rows of a table count as independent, so each can be arranged by itself.
        const GameObject* parent = object->Parent();
        if (arrangement.positioning == Positioning::Manual || !parent || !parent->Get<Widget>() ||
            parent->Get<::Table>())
            return true;
        // Without an arrangement, the parent has no flow that could place the child.
        return arrangement.positioning == Positioning::InFlow && !Arrangement::Of(parent);
    }

    // If the code has set another size, that is the wanted one from now on. Returns whether the size is another one
    // than before, also because the screen has changed its shape.
    static bool AdoptWidgetSize(const Widget& widget, Arrangement& arrangement) {
        bool isResized = false;
        for (const int axis : {0, 1}) {
            // A full-screen size stays requested even if the widget's size differs, so that it
            // follows the screen.
            if (arrangement.requestedSize[axis] == Screen::Full) {
                isResized |= widget.size[axis] != Screen::Size()[axis];
            } else if (widget.size[axis] != arrangement.last.size[axis]) {
                // If the layout gave a width of 200 and code sets 300, the widget keeps 300 and no
                // longer grows or stretches on this axis. Setting 0 makes it measured by its
                // contents again.
                arrangement.requestedSize[axis] = arrangement.last.size[axis] = widget.size[axis];
                isResized = true;
            }
        }
        return isResized;
    }

    // Whether the code has moved an object whose position belongs to the layout, which is a bug.
    static bool WasMoved(const GameObject* object, Arrangement& arrangement) {
        const glm::vec2 position(object->localPosition);
        if (!arrangement.isPositionedByLayout || arrangement.mayBeMovedByCode || position == arrangement.last.position)
            return false;
        // Remembering the new position avoids reporting the same move again at the next update.
        arrangement.last.position = position;
        ReportBug(Ui::PathOf(object) + " was moved, but its position belongs to the layout");
        return true;
    }

    // Arranges the changed descendants of an object. Returns whether its parent has to be arranged as well.
    static bool Update(GameObject* object) {
        if (!object->ActiveSelf()) return false;
        bool isOutdated = false;
        // The index and the repeated size check keep the loop valid if children are added
        // meanwhile. All children are visited, even after one has reported a change.
        for (size_t i = 0; i < object->Children().size(); ++i) isOutdated |= Update(object->Children()[i]);
        const Widget* widget = object->Get<Widget>();
        if (!widget || !widget->arrangement) return false;
        Arrangement& arrangement = *widget->arrangement;
        const bool hasNewSize = AdoptWidgetSize(*widget, arrangement);
        // WasMoved comes first because it also reports and records the move, which would be
        // skipped if a new size already decided the result.
        const bool affectsParent = WasMoved(object, arrangement) || hasNewSize;
        if (!isOutdated && !affectsParent && widget->ContentHash() == arrangement.last.contentHash) return false;
        // If both sizes are requested and unchanged, the parent would assign the same space again,
        // so the change can be handled here.
        const bool hasFixedSize = arrangement.requestedSize.x > 0 && arrangement.requestedSize.y > 0 && !affectsParent;
        // Otherwise the object's new size may shift its neighbours, so arranging is left to the
        // parent.
        if (arrangement.positioning == Positioning::InFlow && !IsIndependentOfParent(object, arrangement) &&
            !hasFixedSize)
            return true;
        Arrange(object);
        // The row has been arranged, but a table that grows with its rows may need another size
        // itself.
        const auto* table = object->Parent() ? object->Parent()->Get<::Table>() : nullptr;
        return table && table->GrowsWithRows();
    }

    // Scroll views whose contents were arranged, and whose position may have to be corrected.
    static inline std::vector<Ref<ScrollView>> arrangedScrollViews;
};

void Arrangement::Arrange(GameObject* object) {
    if (Exists(object) && Of(object)) Arranger::Arrange(object);
}

// Places an object on behalf of the layout, keeping any offset by code and the depth. Recording
// the position prevents WasMoved from reporting it as a move by code.
void Arrangement::SetPosition(GameObject* object, glm::vec2 position) {
    Arrangement* arrangement = Of(object);
    const glm::vec2 offset = arrangement && arrangement->mayBeMovedByCode
                                 ? glm::vec2(object->localPosition) - arrangement->last.position
                                 : glm::vec2(0);
    object->localPosition = {position + offset, object->localPosition.z};
    if (!arrangement) return;
    arrangement->isPositionedByLayout = true;
    arrangement->last.position = position;
}

void Arrangement::AllowMovesByCode(GameObject* object) {
    if (Arrangement* arrangement = Of(object)) arrangement->mayBeMovedByCode = true;
}

// Takes the object out of its row or column, so that its neighbours are arranged without it from
// the next layout on. Other kinds of positioning remain, but moves by code are then kept as an
// offset.
void Arrangement::IgnoreLayout(GameObject* object) {
    Arrangement* arrangement = Of(object);
    if (!arrangement) return;
    arrangement->mayBeMovedByCode = true;
    if (arrangement->positioning == Positioning::InFlow) arrangement->positioning = Positioning::Manual;
}

void Arrangement::Update(const std::vector<GameObject*>& roots) {
    static bool isRunning = false;
    if (std::exchange(isRunning, true))
        return;  // called again by a list row that searches the interface while it is filled
    // A list creates rows when its scroll view has become larger.
    constexpr int MaxPasses = 4;
    // The limit ends the loop even if correcting the scroll views changes their contents every
    // time.
    for (int pass = 0; pass < MaxPasses; ++pass) {
        for (GameObject* root : roots) Arranger::Update(root);
        // The list is emptied before the views are corrected, so the next pass collects just those
        // that were arranged again. Without any, the layout is settled.
        const std::vector<Ref<ScrollView>> views = std::exchange(Arranger::arrangedScrollViews, {});
        if (views.empty()) break;
        for (const Ref<ScrollView>& view : views) {
            // The view may have been destroyed or hidden since it was added to the list.
            if (view && view->IsActive()) view->KeepInRange();
        }
    }
    isRunning = false;
}
