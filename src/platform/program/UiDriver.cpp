/*
 * Finds widgets and scene objects by text or name and passes taps and keys to Input, as a player
 * would cause them. A search looks through the visible widgets first and falls back on the
 * colliders of the scene. Nothing is remembered between calls: each one searches anew, since the
 * interface can change with every frame. FindAndTap scrolls lists if the plain search fails and
 * then leaves the tap to Tap, which searches again at the new scroll position.
 */
#include "platform/program/UiDriver.h"

#include <algorithm>

#include "platform/scene/Camera.h"
#include "platform/ui/Clicks.h"
#include "platform/ui/Input.h"
#include "platform/ui/Label.h"
#include "platform/ui/OutlinedText.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/TextInput.h"
#include "platform/ui/UIRoot.h"
#include "platform/ui/VerticalText.h"

namespace {

// Tags are removed from labels, so that a search compares what can be read on the screen. Widgets
// of other kinds give an empty text, which Texts leaves out.
std::string TextOf(const Widget* widget) {
    if (const auto* label = dynamic_cast<const Label*>(widget)) return Label::WithoutTags(label->text);
    if (const auto* verticalText = dynamic_cast<const VerticalText*>(widget)) return verticalText->text;
    if (const auto* outlinedText = dynamic_cast<const OutlinedText*>(widget)) return outlinedText->text;
    return "";
}

// The topmost match, preferring a complete text over an object name over a part of a text.
GameObject* FindVisibleWidget(std::string_view textOrName) {
    const std::vector<Ui::VisibleWidget> visibleWidgets = Ui::VisibleWidgets();
    const auto findTopmost = [&](auto matches) -> GameObject* {
        const auto found =
            std::find_if(visibleWidgets.rbegin(), visibleWidgets.rend(), [&](const Ui::VisibleWidget& visible) {
                return visible.alpha > 0.05f && visible.IsInClip() && matches(visible.widget);
            });
        return found == visibleWidgets.rend() ? nullptr : found->widget->gameObject;
    };
    // Each pass goes through the whole list before the next one starts. A button "登录" is thus
    // found even if a message "登录失败" lies in front of it.
    if (GameObject* found = findTopmost([&](const Widget* widget) { return TextOf(widget) == textOrName; }))
        return found;
    if (GameObject* found = findTopmost([&](const Widget* widget) { return widget->gameObject->name == textOrName; }))
        return found;
    return findTopmost([&](const Widget* widget) { return TextOf(widget).find(textOrName) != std::string::npos; });
}

// Scene objects have no text, so only their full name counts, and only if their collider can be
// picked at present.
GameObject* FindInScene(std::string_view textOrName) {
    for (Collider* collider : FindComponents<Collider>()) {
        if (collider->isPickable && collider->IsEnabled() && collider->gameObject->name == textOrName)
            return collider->gameObject;
    }
    return nullptr;
}

}  // namespace

GameObject* UiDriver::Find(std::string_view textOrName) {
    GameObject* found = FindVisibleWidget(textOrName);
    return found ? found : FindInScene(textOrName);
}

bool UiDriver::Tap(std::string_view textOrName) {
    if (GameObject* found = FindVisibleWidget(textOrName)) {
        // A text is often just a part of a button, so the tap goes to the object that listens for
        // clicks, or to the widget itself if there is none.
        const auto* listener = found->FindInAncestors<ClickListener>();
        return Input::Tap(listener ? listener->gameObject : found);
    }
    const GameObject* found = FindInScene(textOrName);
    const Camera* camera = Camera::Main();
    if (!found || !camera) return false;
    // FindInScene returns only objects with a collider, so Get can be used without a check. Its
    // center is relative to the object and has to be converted to the world first.
    const glm::vec3 screenPosition = camera->ToScreen(found->ToWorld(found->Get<Collider>()->center));
    // The point must be in front of the camera and on the screen, whose origin is its middle. It
    // must not be covered by a widget either, since the tap is made by position and would reach
    // that widget instead.
    const bool canTap = screenPosition.z > 0 && std::abs(screenPosition.x) < Screen::HalfSize().x &&
                        std::abs(screenPosition.y) < Screen::HalfSize().y &&
                        !Input::HitTest({screenPosition.x, screenPosition.y});
    if (canTap) Input::Tap(glm::vec2(screenPosition.x, screenPosition.y));
    return canTap;
}

// Scrolls each list that isn't covered by other widgets until the text appears. A list without the text returns to its
// previous scroll position.
static bool ScrollTo(std::string_view textOrName) {
    const std::vector<Ui::VisibleWidget> visibleWidgets = Ui::VisibleWidgets();
    for (auto visible = visibleWidgets.rbegin(); visible != visibleWidgets.rend(); ++visible) {
        auto* view = dynamic_cast<ScrollView*>(visible->widget);
        if (!view || view->Range() < 1) continue;
        // If the hit object isn't part of the list, something else covers it, such as a window in
        // front, and a player couldn't scroll it.
        const GameObject* hit = Input::HitTest(visible->position);
        if (!hit || !hit->IsInSubtreeOf(view->gameObject)) continue;
        // A step is shorter than the visible part, so that an item cut off at the edge shows up
        // again: a list 500 high moves by 350, and 150 remain in view.
        const float startPosition = view->Position(), step = view->size[view->isHorizontal ? 0 : 1] * 0.7f;
        view->ScrollTo(0);
        while (true) {
            if (FindVisibleWidget(textOrName)) return true;
            // Checked after the search, so that the end of the list is searched too. The margin of
            // 1 allows for a position that stops slightly short of the range.
            if (view->Position() >= view->Range() - 1) break;
            view->Scroll(step);
        }
        view->ScrollTo(startPosition);
    }
    return false;
}

bool UiDriver::FindAndTap(std::string_view textOrName) {
    // The order matters: lists are scrolled only if the target can't be found without it.
    if (FindVisibleWidget(textOrName) || FindInScene(textOrName) || ScrollTo(textOrName)) return Tap(textOrName);
    return false;
}

bool UiDriver::TapAtPositionOf(std::string_view textOrName) {
    const GameObject* found = FindVisibleWidget(textOrName);
    // Taps a position rather than an object, so whatever lies in front there receives it. Objects
    // of the scene aren't considered.
    if (found) Input::Tap(Ui::PositionOf(found));
    return found != nullptr;
}

bool UiDriver::Type(std::string_view input, std::string_view text) {
    for (const Ui::VisibleWidget& visible : Ui::VisibleWidgets()) {
        auto* field = dynamic_cast<TextInput*>(visible.widget);
        if (!field || (field->placeholder != input && field->gameObject->name != input)) continue;
        // The tap gives the field the focus, which the key presses below depend on. The old text
        // is then erased key by key, so that the new one replaces it instead of being appended.
        if (!Input::Tap(field->gameObject)) return false;
        while (!field->text.empty()) Input::Press(Input::Key::Erase);
        Input::Type(text);
        return true;
    }
    return false;
}

std::vector<std::string> UiDriver::Texts() {
    std::vector<std::string> texts;
    for (const Ui::VisibleWidget& visible : Ui::VisibleWidgets()) {
        const std::string text = TextOf(visible.widget);
        if (!text.empty() && visible.alpha > 0.05f && visible.IsInClip()) texts.push_back(text);
    }
    return texts;
}
