/*
 * Finds layout faults by building a template for real and measuring what is visible. CheckTemplate
 * creates the object under the UI root, ShowWhole makes its hidden parts and sample rows visible
 * and arranges them, and FindLayoutFaults inspects the result before the object is destroyed. The
 * inspection first checks each label and button by itself, then compares them in pairs for
 * overlaps. Faults are returned as texts, and an empty result means that none were found.
 */
#include "platform/ui/TemplateCheck.h"

#include <algorithm>
#include <glm/common.hpp>

#include "platform/base/Format.h"
#include "platform/scene/Template.h"
#include "platform/ui/Arrangement.h"
#include "platform/ui/UIRoot.h"

namespace {

// Slack in UI units for all comparisons of bounds: an overlap of 2 units is accepted, one of 3 is
// reported.
constexpr float Tolerance = 2;

// A label or button that passed to the overlap check. The pointers don't own anything and are
// valid only while the checked object exists.
struct CheckedWidget {
    const GameObject* object;
    const Label* label;  // the label to check; null if a button is checked
    // Bounds of the visible area, in the same coordinates as the screen limits, with the origin at
    // the centre of the screen.
    glm::vec2 min, max;
    std::string name;
};

// Adds the text of a label found in the object, so that a button is named by its caption as well
// as its path.
std::string DescribePath(const GameObject* object, const GameObject* top) {
    const auto* label = object->FindInSubtree<Label>();
    return Ui::PathOf(object, top) + (label && !label->text.empty() ? " \"" + label->text + "\"" : "");
}

// True for a dialog inside a window, which covers all of the window.
bool IsNestedWindow(const GameObject* object) {
    const Widget* widget = object->Get<Widget>();
    return widget && widget->arrangement && widget->arrangement->positioning == Arrangement::Positioning::FillParent &&
           widget->arrangement->IsFullScreen();
}

// True if two widgets are never visible at the same time: they are in a stack or in separate dialogs.
bool AreNeverShownTogether(const GameObject* one, const GameObject* other) {
    const GameObject* commonAncestor = one;
    // Climbs from one until an ancestor also contains other. The two must share an ancestor, which
    // holds for widgets below the same checked object. The common ancestor itself isn't tested as
    // a dialog, because two widgets of the same dialog do appear together.
    for (; !other->IsInSubtreeOf(commonAncestor); commonAncestor = commonAncestor->Parent()) {
        if (IsNestedWindow(commonAncestor)) return true;
    }
    // The same climb from the other side, for the case that only the second widget is in a dialog:
    // a button of the window and one of a dialog over it don't count as overlapping.
    for (; other != commonAncestor; other = other->Parent()) {
        if (IsNestedWindow(other)) return true;
    }
    // The children of a stack are alternatives, but this counts only if the two paths part at the
    // stack. Two widgets within the same child are still compared.
    const Widget* widget = commonAncestor->Get<Widget>();
    return widget && widget->arrangement && widget->arrangement->kind == Arrangement::Kind::Stack;
}

// The background that must contain an object; null inside a scroll view, whose contents may leave it.
const GameObject* FindBackground(const GameObject* object) {
    // Starts at the parent, since a button would otherwise be its own background. The nearest
    // match wins, and the scroll view is tested first in case the same object also has a sprite.
    for (const GameObject* ancestor = object->Parent(); ancestor; ancestor = ancestor->Parent()) {
        if (ancestor->Get<ScrollView>()) return nullptr;
        const Widget* widget = ancestor->Get<Widget>();
        // Something placed at the upper right may stick out of its parent, so it has no background
        // to stay in.
        if (widget && widget->arrangement && widget->arrangement->positioning == Arrangement::Positioning::UpperRight)
            return nullptr;
        if (ancestor->Get<Sprite>() || ancestor->Get<Button>()) return ancestor;
    }
    return nullptr;
}

}  // namespace

// The object must already be active and arranged, because hidden widgets aren't inspected.
// ShowWhole does both.
std::vector<std::string> FindLayoutFaults(GameObject* object) {
    std::vector<std::string> faults;
    const std::vector<Ui::VisibleWidget> visibleWidgets = Ui::VisibleWidgets();
    // Looks through all visible widgets, not just those below object, so a background further up
    // is found too. Returns false if the target isn't shown or has an empty area; min and max may
    // be used only after true.
    const auto findBounds = [&](const GameObject* target, glm::vec2& min, glm::vec2& max) {
        for (const Ui::VisibleWidget& visible : visibleWidgets) {
            if (visible.widget->gameObject != target) continue;
            const Ui::VisibleWidget::Area area = visible.VisibleArea();
            min = area.min;
            max = area.max;
            return !area.IsEmpty();
        }
        return false;
    };

    std::vector<CheckedWidget> checkedWidgets;
    for (const Ui::VisibleWidget& visible : visibleWidgets) {
        const GameObject* widgetObject = visible.widget->gameObject;
        if (!widgetObject->IsInSubtreeOf(object)) continue;
        const auto* verticalText = dynamic_cast<const VerticalText*>(visible.widget);
        // The limit is 14, or the font size if that is smaller: a text of size 25 may shrink to
        // 14, while one of size 12 may not shrink at all.
        if (verticalText &&
            verticalText->FittedFontSize() < std::min(14.0f, static_cast<float>(verticalText->fontSize)))
            faults.push_back("too small: " + Ui::PathOf(widgetObject, object) + " \"" + verticalText->text + "\"");
        const auto* label = dynamic_cast<const Label*>(visible.widget);
        const auto* listener = widgetObject->Get<ClickListener>();
        // Comparing with Get<Widget>() lets an object with several widgets count as one button. A
        // label that can be clicked is checked as a label.
        const bool isButton = !label && widgetObject->Get<Widget>() == visible.widget && listener && listener->isButton;
        if (!label && !isButton) continue;
        CheckedWidget checked{widgetObject, label, {}, {}, DescribePath(widgetObject, object)};
        if (label && (label->size.x <= 0 || label->size.y <= 0)) continue;  // a label without a size fits its text
        if (label && !label->TextFits()) faults.push_back("cut off: " + checked.name);
        // Whether the label is as wide as its text, so that the text can't overflow it.
        const bool isSizedByText = label && label->arrangement && label->arrangement->isSizedByText;
        // At font size 20, a label narrower than 18 units is reported. This also catches an empty
        // label that is to be filled later.
        if (label && !isSizedByText && label->size.x < static_cast<float>(label->fontSize) * 0.9f) {
            faults.push_back("no room for a text: " + checked.name);
        }
        // Comes after the text checks, so that a label with no visible area can still be reported
        // as cut off.
        if (!findBounds(widgetObject, checked.min, checked.max)) continue;
        const glm::vec2 screenLimit = Screen::HalfSize() + Tolerance;
        glm::vec2 min, max;
        // A widget that leaves the screen isn't also reported for leaving its background, so one
        // mistake gives one message here.
        if (checked.min.x < -screenLimit.x || checked.min.y < -screenLimit.y || checked.max.x > screenLimit.x ||
            checked.max.y > screenLimit.y) {
            faults.push_back("leaves the screen: " + checked.name);
        } else if (const GameObject* background = FindBackground(widgetObject);
                   background && findBounds(background, min, max)) {
            if (checked.min.x < min.x - Tolerance || checked.min.y < min.y - Tolerance ||
                checked.max.x > max.x + Tolerance || checked.max.y > max.y + Tolerance) {
                faults.push_back("leaves " + Ui::PathOf(background, object) + ": " + checked.name);
            }
        }
        // A button's text is checked together with the button.
        if (!label || !widgetObject->Parent()->Get<Button>()) checkedWidgets.push_back(std::move(checked));
    }

    for (size_t i = 0; i < checkedWidgets.size(); ++i) {
        // Starts at i + 1, so that each pair is compared once and no widget with itself.
        for (size_t k = i + 1; k < checkedWidgets.size(); ++k) {
            const CheckedWidget &one = checkedWidgets[i], &other = checkedWidgets[k];
            // The size of the shared area, negative on an axis where the two are apart. With x
            // from 0 to 100 and from 97 to 180 the overlap is 3, which counts only if the y axis
            // also exceeds the tolerance.
            const glm::vec2 overlap = glm::min(one.max, other.max) - glm::max(one.min, other.min);
            if (overlap.x <= Tolerance || overlap.y <= Tolerance) continue;
            // A widget naturally covers the one that contains it, such as a label deeper inside a
            // button.
            if (one.object->IsInSubtreeOf(other.object) || other.object->IsInSubtreeOf(one.object)) continue;
            if (AreNeverShownTogether(one.object, other.object)) continue;
            faults.push_back(one.name + " and " + other.name + " cover each other");
        }
    }
    return faults;
}

void ShowWhole(GameObject* object) {
    const std::function<void(GameObject*)> activate = [&](GameObject* descendant) {
        descendant->SetActive(true);
        // Copies the list of children, so that the loop stays valid if activating a child adds
        // others.
        const std::vector<GameObject*> children = descendant->Children();
        for (GameObject* child : children) activate(child);
    };
    activate(object);
    // Rows must exist before Arrange, which otherwise couldn't give them a place.
    for (ListBase* list : object->FindAllInSubtree<ListBase>()) list->ShowSampleRows();
    Arrangement::Arrange(object);
}

std::vector<std::string> CheckTemplate(std::string_view path) {
    // Reuses the current root if there is one. A root created here isn't destroyed at the end, so
    // later checks use it again.
    UIRoot* root = UIRoot::Current() ? UIRoot::Current() : UIRoot::Create();
    GameObject* object = Templates::Create(path, root->gameObject);
    // An unknown path is returned as a fault, so that a misspelt name doesn't pass as a template
    // without faults.
    if (!object) return {"there is no template " + std::string(path)};
    ShowWhole(object);
    const std::vector<std::string> faults = FindLayoutFaults(object);
    Destroy(object);
    return faults;
}
