/*
 * Looks for layout faults in a template and describes each as a text. CheckTemplate creates the
 * template below the UI root, ShowWhole activates and arranges all of it, and CheckLook measures
 * the result before the object is destroyed. CheckLook first tests each label and button alone,
 * against its text, the screen and its background, and collects them as parts; then it compares
 * the parts in pairs for overlaps.
 */
#include "platform/ui/TemplateCheck.h"

#include <algorithm>
#include <glm/common.hpp>

#include "platform/base/Format.h"
#include "platform/scene/Template.h"
#include "platform/ui/Arrangement.h"
#include "platform/ui/UIRoot.h"

namespace {

// Overlaps and overshoots up to this size aren't reported.
constexpr float Tolerance = 2;

struct Part {
    const GameObject* object;
    const Label* label;  // the label to check; null if a button is checked
    glm::vec2 min, max;
    std::string name;
};

// The path alone can be hard to recognise, so the text of a label found at or below the object is
// added.
std::string NameOf(const GameObject* object, const GameObject* top) {
    const auto* label = object->GetBelow<Label>();
    return Ui::PathOf(object, top) + (label && !label->text.empty() ? " \"" + label->text + "\"" : "");
}

// True for a dialog inside a window, which covers all of the window.
bool IsWindowWithin(const GameObject* object) {
    const Widget* widget = object->Get<Widget>();
    return widget && widget->arrangement && widget->arrangement->where == Arrangement::Where::Cover &&
           widget->arrangement->IsFullScreen();
}

// True if two widgets are never visible at the same time: they are in a stack or in separate dialogs.
bool TakeTurns(const GameObject* one, const GameObject* other) {
    // Climbs from one to the nearest ancestor that it shares with other. Both must be in the same
    // tree, or the climb would run past the root. The shared ancestor isn't tested as a window,
    // since two parts of the same dialog do appear together.
    const GameObject* around = one;
    for (; !other->IsBelow(around); around = around->Parent()) {
        if (IsWindowWithin(around)) return true;
    }
    for (; other != around; other = other->Parent()) {
        if (IsWindowWithin(other)) return true;
    }
    const Widget* widget = around->Get<Widget>();
    return widget && widget->arrangement && widget->arrangement->kind == Arrangement::Kind::Stack;
}

// The background that must contain an object; null inside a scroll view, whose contents may leave it.
const GameObject* GroundOf(const GameObject* object) {
    // The nearest sprite or button above wins. The scroll view and corner tests come first, so an
    // ancestor of that kind ends the search even if it has a sprite itself.
    for (const GameObject* above = object->Parent(); above; above = above->Parent()) {
        if (above->Get<ScrollView>()) return nullptr;
        const Widget* widget = above->Get<Widget>();
        if (widget && widget->arrangement && widget->arrangement->where == Arrangement::Where::Corner) return nullptr;
        if (above->Get<Sprite>() || above->Get<Button>()) return above;
    }
    return nullptr;
}

}  // namespace

std::vector<std::string> CheckLook(GameObject* object) {
    std::vector<std::string> faults;
    const std::vector<Ui::Shown> all = Ui::All();
    // Finds the visible area of an object's first shown widget. False if the object isn't shown or
    // nothing of it is visible; min and max are then of no use.
    const auto boxOf = [&](const GameObject* wanted, glm::vec2& min, glm::vec2& max) {
        for (const Ui::Shown& shown : all) {
            if (shown.widget->gameObject != wanted) continue;
            const Ui::Shown::Area area = shown.Visible();
            min = area.from;
            max = area.to;
            return !area.IsEmpty();
        }
        return false;
    };

    std::vector<Part> parts;
    for (const Ui::Shown& shown : all) {
        const GameObject* own = shown.widget->gameObject;
        if (!own->IsBelow(object)) continue;
        const auto* upright = dynamic_cast<const VerticalText*>(shown.widget);
        // The limit is 14, or the text's own font size if that is smaller: a size of 20 shrunk to
        // 13 is reported, a size of 12 shown at 12 isn't.
        if (upright && upright->ShownFontSize() < std::min(14.0f, static_cast<float>(upright->fontSize)))
            faults.push_back("too small: " + Ui::PathOf(own, object) + " \"" + upright->text + "\"");
        const auto* label = dynamic_cast<const Label*>(shown.widget);
        const auto* listener = own->Get<ClickListener>();
        // The comparison with the object's own widget keeps a button with several widgets from
        // being added more than once.
        const bool isButton = !label && own->Get<Widget>() == shown.widget && listener && listener->looksPressed;
        if (!label && !isButton) continue;
        Part part{own, label, {}, {}, NameOf(own, object)};
        if (label && (label->size.x <= 0 || label->size.y <= 0)) continue;  // a label without a size fits its text
        if (label && !label->Fits()) faults.push_back("cut off: " + part.name);
        // Whether the label is as wide as its text, so that the text can't overflow it.
        const bool isAsWide = label && label->arrangement && label->arrangement->byText;
        // Narrower than about one character: at font size 20 the limit is 18.
        if (label && !isAsWide && label->size.x < static_cast<float>(label->fontSize) * 0.9f) {
            faults.push_back("no room for a text: " + part.name);
        }
        // With no visible area there is nothing that could leave the screen or cover another part.
        if (!boxOf(own, part.min, part.max)) continue;
        const glm::vec2 screen = Screen::Half() + Tolerance;
        glm::vec2 min, max;
        // The origin is the centre of the screen, so one half size serves both sides. A part that
        // leaves the screen isn't tested against its background as well.
        if (part.min.x < -screen.x || part.min.y < -screen.y || part.max.x > screen.x || part.max.y > screen.y) {
            faults.push_back("leaves the screen: " + part.name);
        } else if (const GameObject* ground = GroundOf(own); ground && boxOf(ground, min, max)) {
            if (part.min.x < min.x - Tolerance || part.min.y < min.y - Tolerance || part.max.x > max.x + Tolerance ||
                part.max.y > max.y + Tolerance) {
                faults.push_back("leaves " + Ui::PathOf(ground, object) + ": " + part.name);
            }
        }
        // A button's text is checked together with the button.
        if (!label || !own->Parent()->Get<Button>()) parts.push_back(std::move(part));
    }

    for (size_t i = 0; i < parts.size(); ++i) {
        // Starting after i takes each pair once and never compares a part with itself.
        for (size_t k = i + 1; k < parts.size(); ++k) {
            const Part &one = parts[i], &other = parts[k];
            // Size of the overlap, negative where there is a gap. Parts from 0 to 100 and from 97
            // to 150 share 3, which counts only if the other axis also exceeds the tolerance.
            const glm::vec2 shared = glm::min(one.max, other.max) - glm::max(one.min, other.min);
            if (shared.x <= Tolerance || shared.y <= Tolerance) continue;
            // A part may lie on its own ancestor, such as a label deep inside a button.
            if (one.object->IsBelow(other.object) || other.object->IsBelow(one.object)) continue;
            if (TakeTurns(one.object, other.object)) continue;
            faults.push_back(one.name + " and " + other.name + " cover each other");
        }
    }
    return faults;
}

// Hidden dialogs and all layers of a stack become active together, which is why CheckLook has to
// ask TakeTurns about overlaps.
void ShowWhole(GameObject* object) {
    const std::function<void(GameObject*)> show = [&](GameObject* part) {
        part->SetActive(true);
        const std::vector<GameObject*> children = part->Children();
        for (GameObject* child : children) show(child);
    };
    show(object);
    // The samples must be there before the arrangement, so that the layout takes them into
    // account.
    for (ListBase* list : object->GetAllBelow<ListBase>()) list->ShowSamples();
    Arrangement::Arrange(object);
}

std::vector<std::string> CheckTemplate(std::string_view path) {
    UIRoot* root = UIRoot::Current() ? UIRoot::Current() : UIRoot::Create();
    GameObject* object = Templates::Create(path, root->gameObject);
    // A missing template counts as a fault; an empty list would look like a passed check.
    if (!object) return {"there is no template " + std::string(path)};
    ShowWhole(object);
    // The faults are plain strings and stay valid after the object is destroyed.
    const std::vector<std::string> faults = CheckLook(object);
    Destroy(object);
    return faults;
}
