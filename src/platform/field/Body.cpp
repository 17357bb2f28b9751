#include "platform/field/Body.h"

#include <algorithm>

#include "platform/scene/StepFraction.h"
#include "platform/scene/Time.h"
#include "platform/ui/Screen.h"

Body Body::Build(GameObject& root, std::string text, Color color, float size) {
    auto* rooted = root.Add<BodyRoot>();
    Body body;
    body.model = GameObject::Create("model", &root);
    body.animator = body.model->Add<Animator>();
    body.animator->root = &root;
    body.piece = body.model->Add<Piece>();
    body.piece->text = std::move(text);
    body.piece->color = color;
    body.piece->size = size;

    const auto point = [&](const char* name, glm::vec3 place) {
        GameObject* object = GameObject::Create(name, &root);
        object->localPosition = place * size;
        return object;
    };
    body.hitPoint = point("hitPoint", {0, 0.5f, 0});
    body.launchPoint = point("launchPoint", {0, 0.6f, 0.3f});
    body.mountPoint = point("mountPoint", {0, 0.62f, 0});
    body.headPoint = point("headPoint", {0, 1, 0});
    body.textPoint = point("textPoint", {0, 1, 0});

    const auto collider = [&] {
        auto* sphere = root.Add<Collider>();
        sphere->center = {0, size / 2, 0};
        sphere->radius = size / 2;
        return sphere;
    };
    body.picking = collider();
    body.picking->overlaps = false;
    body.picking->SetEnabled(false);
    body.movement = collider();
    body.movement->pickable = false;

    body.scale = root.Add<TweenScale>();
    body.scale->to = glm::vec3(1.25f);
    body.scale->unscaled = false;  // stops while the fight is paused
    body.fly = body.model->Add<TweenPosition>();
    body.fly->seconds = 0.6f;
    body.fly->ease = Tween::Ease::Arc;
    rooted->body = body;
    return body;
}

const Body* Body::Of(const GameObject* object) {
    const auto* rooted = Exists(object) ? object->GetAbove<BodyRoot>() : nullptr;
    return rooted ? &rooted->body : nullptr;
}

void Body::ApplyDrawOffset(const GameObject* effect, const GameObject* with, const GameObject* toward) {
    const Body *from = Of(with), *to = Of(toward);
    for (Renderer* renderer : effect->GetAllBelow<Renderer>(true)) {
        renderer->with = from ? from->piece : nullptr;
        renderer->toward = to ? to->piece : nullptr;
    }
}

glm::vec3 BodyRoot::WayOutside() const {
    const Camera* camera = Camera::Main();
    if (!camera) return {};
    const glm::vec3 place = camera->ToScreen(gameObject->Position());
    const float units = camera->UnitsPerMeter(place.z), edge = Screen::Half().x;
    // Bodies that are outside of a 16:9 screen keep their formation on a wider one.
    const float way =
        std::max(edge + 0.7f * body.piece->Width() * units - std::abs(place.x), edge - Screen::Smallest.x / 2);
    return camera->gameObject->Right() * std::copysign(way / units, place.x);
}

void BodyRoot::WaitOutside() {
    m_away = 1;
    m_outside = WayOutside();
    PlacePoints();  // else the health bar would be drawn at the logical position in the first frame
}

void BodyRoot::ComeIn(float seconds) {
    if (m_away < 1 || m_coming > 0) return;
    m_coming = seconds;
    m_outside = WayOutside();
}

glm::vec3 BodyRoot::MovementOffset() const {
    return m_step * (StepFraction() - 1) + m_outside * m_away;
}

void BodyRoot::OnFrame() {
    if (m_from) m_step = gameObject->Position() - *std::exchange(m_from, {});
}

// Each frame covers its share of what is left of the way from the drawn position to the goal. So the body goes on from
// where it is drawn if the goal changes during the movement.
void BodyRoot::UpdateLunge() {
    constexpr float Blow = 0.3f, Contact = 0.05f, Return = 0.2f;  // seconds to reach the target, touch it and return
    const Piece& own = body.piece->Seen();
    const Animator* animator = own.animator.Get();
    const BodyRoot* target = m_target && m_target->IsActive() ? m_target.Get() : nullptr;
    // The animator advances later in this frame, and raises the event of the hit.
    const float elapsed = animator && animator->Current() == "attack"
                              ? animator->Elapsed() + Time::Delta() * animator->speed
                              : Blow + Contact;
    const bool approaches = lunges && target && elapsed < Blow + Contact && animator->speed > 0;

    const float most = Time::Delta() * std::max(animator ? animator->speed : 1, 1.0f) / Return;
    const float part = elapsed / Blow;
    const float done = std::min(approaches ? part * part * part : (m_approaches ? 0 : m_done) + most, 1.0f);
    if (std::exchange(m_approaches, approaches) != approaches || done < m_done) m_done = 0;
    const float share = done < 1 ? (done - m_done) / (1 - m_done) : 1;
    m_done = done;

    if (!approaches) {
        m_reached -= m_reached * share;
        m_lunge -= m_lunge * share;
        return;
    }
    const Piece& other = target->body.piece->Seen();
    const bool isMutual = target->m_target == this;
    glm::vec3 goal = own.WayTo(other, isMutual ? other.RestsAt() : other.SeenAt());
    if (isMutual) goal *= 1 - target->m_reached / 2;  // two fighters who attack each other meet halfway
    m_reached += (1 - m_reached) * share;
    // The limit is only reached if the goal itself jumps.
    const glm::vec3 step = (goal - m_lunge) * share;
    const float limit = 3 * most * std::max(glm::length(goal), glm::length(m_lunge));
    m_lunge += step * std::min(1.0f, limit / std::max(glm::length(step), 0.001f));
}

void BodyRoot::OnAnimate() {
    if (m_coming > 0) {
        m_away = std::max(0.0f, m_away - Time::Delta() * std::max(body.animator->speed, 1.0f) / m_coming);
    } else if (m_away > 0) {
        m_outside = WayOutside();  // follows the camera and the screen's size
    }
    UpdateLunge();
    // The picking collider follows the drawn position.
    const glm::vec3 middle(0, body.piece->size / 2 * body.piece->gameObject->Scale().y, 0);
    body.picking->center = gameObject->ToLocal(body.piece->SeenAt() + middle);
    PlacePoints();
}

void BodyRoot::PlacePoints() {
    // The bar and the numbers are above the highest visible piece: a rider's are above his horse's, and a transformed
    // lord's above his beast's.
    const Piece* highest = nullptr;
    for (const Piece* piece : Piece::All()) {
        if (!piece->gameObject->IsBelow(gameObject)) continue;
        if (!highest || piece->RestsAt().y > highest->RestsAt().y) highest = piece;
    }
    if (!highest) return;
    const float scale = highest->gameObject->Scale().y;
    body.textPoint->SetPosition(highest->RestsAt() + glm::vec3(0, highest->Height() * scale, 0));
    body.headPoint->SetPosition(highest->SeenAt() + glm::vec3(0, highest->JumpHeight() * scale, 0));
    // A rider's hit point is on the rider, not on the horse.
    if (!body.piece->Rides()) return;
    const float raised = gameObject->ToLocal(body.piece->gameObject->Position()).y;
    body.hitPoint->localPosition.y = raised + 0.5f * body.piece->size;
    body.launchPoint->localPosition.y = raised + 0.6f * body.piece->size;
}
