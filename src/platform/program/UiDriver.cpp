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

std::string TextOf(const Widget* widget) {
    if (const auto* label = dynamic_cast<const Label*>(widget)) return Label::WithoutTags(label->text);
    if (const auto* upright = dynamic_cast<const VerticalText*>(widget)) return upright->text;
    if (const auto* edged = dynamic_cast<const OutlinedText*>(widget)) return edged->text;
    return "";
}

// The topmost match, preferring a complete text over an object name over a part of a text.
GameObject* FindShown(std::string_view words) {
    const std::vector<Ui::Shown> shown = Ui::All();
    const auto uppermost = [&](auto fits) -> GameObject* {
        const auto found = std::find_if(shown.rbegin(), shown.rend(), [&](const Ui::Shown& each) {
            return each.alpha > 0.05f && each.IsInSight() && fits(each.widget);
        });
        return found == shown.rend() ? nullptr : found->widget->gameObject;
    };
    if (GameObject* found = uppermost([&](const Widget* widget) { return TextOf(widget) == words; })) return found;
    if (GameObject* found = uppermost([&](const Widget* widget) { return widget->gameObject->name == words; }))
        return found;
    return uppermost([&](const Widget* widget) { return TextOf(widget).find(words) != std::string::npos; });
}

GameObject* FindInScene(std::string_view words) {
    for (Collider* collider : FindComponents<Collider>()) {
        if (collider->pickable && collider->IsEnabled() && collider->gameObject->name == words)
            return collider->gameObject;
    }
    return nullptr;
}

}  // namespace

GameObject* UiDriver::Find(std::string_view words) {
    GameObject* found = FindShown(words);
    return found ? found : FindInScene(words);
}

bool UiDriver::Tap(std::string_view words) {
    if (GameObject* found = FindShown(words)) {
        const auto* listener = found->GetAbove<ClickListener>();
        return Input::Tap(listener ? listener->gameObject : found);
    }
    const GameObject* found = FindInScene(words);
    const Camera* camera = Camera::Main();
    if (!found || !camera) return false;
    const glm::vec3 place = camera->ToScreen(found->ToWorld(found->Get<Collider>()->center));
    const bool isFree = place.z > 0 && std::abs(place.x) < Screen::Half().x && std::abs(place.y) < Screen::Half().y &&
                        !Input::Hit({place.x, place.y});
    if (isFree) Input::Tap(glm::vec2(place.x, place.y));
    return isFree;
}

// Scrolls each list that isn't covered by other widgets until the text appears. A list without the text returns to its
// previous scroll position.
static bool ScrollTo(std::string_view words) {
    const std::vector<Ui::Shown> shown = Ui::All();
    for (auto each = shown.rbegin(); each != shown.rend(); ++each) {
        auto* view = dynamic_cast<ScrollView*>(each->widget);
        if (!view || view->Range() < 1) continue;
        const GameObject* hit = Input::Hit(each->place);
        if (!hit || !hit->IsBelow(view->gameObject)) continue;
        const float before = view->Position(), step = view->size[view->horizontal ? 0 : 1] * 0.7f;
        view->Scroll(-before);
        while (true) {
            if (FindShown(words)) return true;
            if (view->Position() >= view->Range() - 1) break;
            view->Scroll(step);
        }
        view->Scroll(before - view->Position());
    }
    return false;
}

bool UiDriver::FindAndTap(std::string_view words) {
    if (FindShown(words) || FindInScene(words) || ScrollTo(words)) return Tap(words);
    return false;
}

bool UiDriver::TapWhere(std::string_view words) {
    const GameObject* found = FindShown(words);
    if (found) Input::Tap(Ui::PlaceOf(found));
    return found != nullptr;
}

bool UiDriver::Type(std::string_view input, std::string_view text) {
    for (const Ui::Shown& each : Ui::All()) {
        auto* field = dynamic_cast<TextInput*>(each.widget);
        if (!field || (field->placeholder != input && field->gameObject->name != input)) continue;
        if (!Input::Tap(field->gameObject)) return false;
        while (!field->text.empty()) Input::Press(Input::Key::Erase);
        Input::Type(text);
        return true;
    }
    return false;
}

std::vector<std::string> UiDriver::Texts() {
    std::vector<std::string> texts;
    for (const Ui::Shown& each : Ui::All()) {
        const std::string text = TextOf(each.widget);
        if (!text.empty() && each.alpha > 0.05f && each.IsInSight()) texts.push_back(text);
    }
    return texts;
}
