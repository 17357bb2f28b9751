#include "platform/field/Body.h"
#include "platform/field/BodyLayout.h"

#include <algorithm>
#include <cmath>

#include "platform/scene/StepFraction.h"
#include "platform/scene/Time.h"
#include "platform/ui/Screen.h"

Body Body::Build(GameObject& root, std::string text, Color color, float size) {
    auto* bodyRoot = root.Add<BodyRoot>();
    Body body;
    body.model = GameObject::Create("model", &root);
    body.animator = body.model->Add<Animator>();
    body.animator->eventRoot = &root;
    body.piece = body.model->Add<Piece>();
    body.piece->text = std::move(text);
    body.piece->color = color;
    body.piece->size = size;

    const auto addPoint = [&](const char* name, glm::vec3 relativePosition) {
        GameObject* object = GameObject::Create(name, &root);
        object->localPosition = relativePosition * size;
        return object;
    };
    body.hitPoint = addPoint("hitPoint", {0, 0.5f, 0});
    body.projectileStartPoint = addPoint("launchPoint", {0, 0.6f, 0.3f});
    body.mountPoint = addPoint("mountPoint", {0, 0.62f, 0});
    body.healthBarPoint = addPoint("healthBarPoint", {0, 1, 0});
    body.floatingTextPoint = addPoint("textPoint", {0, 1, 0});

    const auto addCollider = [&] {
        auto* sphereCollider = root.Add<Collider>();
        sphereCollider->center = {0, size / 2, 0};
        sphereCollider->radius = size / 2;
        return sphereCollider;
    };
    body.picking = addCollider();
    body.picking->isDetectable = false;
    body.picking->SetEnabled(false);
    body.movement = addCollider();
    body.movement->isPickable = false;

    body.scale = root.Add<TweenScale>();
    body.scale->to = glm::vec3(1.25f);
    body.scale->usesUnscaledTime = false;  // stops while the fight is paused
    body.fly = body.model->Add<TweenPosition>();
    body.fly->seconds = 0.6f;
    body.fly->ease = Tween::Ease::Arc;
    body.fly->usesUnscaledTime = false;
    bodyRoot->body = body;
    return body;
}

const Body* Body::Of(const GameObject* object) {
    const auto* bodyRoot = Exists(object) ? object->FindInAncestors<BodyRoot>() : nullptr;
    return bodyRoot ? &bodyRoot->body : nullptr;
}

void Body::ApplyDrawOffset(const GameObject* effect, const GameObject* source, const GameObject* target) {
    const Body *startBody = Of(source), *endBody = Of(target);
    for (Renderer* renderer : effect->FindAllInSubtree<Renderer>(true)) {
        renderer->startOffsetSource = startBody ? startBody->piece : nullptr;
        renderer->endOffsetSource = endBody ? endBody->piece : nullptr;
    }
}

glm::vec3 BodyRoot::OffsetToScreenSide() const {
    const Camera* camera = Camera::Main();
    if (!camera) return {};
    const glm::vec3 screenPosition = camera->ToScreen(gameObject->Position());
    const float unitsPerMeter = camera->UnitsPerMeter(screenPosition.z), screenHalfWidth = Screen::HalfSize().x;
    // Bodies that start outside of a 16:9 screen keep the distances between them on a wider one.
    const float screenDistance =
        std::max(screenHalfWidth + 0.7f * body.piece->Width() * unitsPerMeter - std::abs(screenPosition.x),
                 screenHalfWidth - Screen::MinSize.x / 2);
    return camera->gameObject->Right() * std::copysign(screenDistance / unitsPerMeter, screenPosition.x);
}

void BodyRoot::HideOutsideScreen() {
    m_remainingEntranceFraction = 1;
    m_entranceOffset = OffsetToScreenSide();
    UpdateBarAndTextPoints();  // else the health bar would be drawn at the logical position in the first frame
}

void BodyRoot::MoveIntoScreen(float seconds) {
    if (m_remainingEntranceFraction < 1 || m_entranceSeconds > 0) return;
    m_entranceSeconds = seconds;
    m_entranceOffset = OffsetToScreenSide();
}

glm::vec3 BodyRoot::MovementOffset() const {
    return m_lastStepMovement * (FixedStepFraction() - 1) + m_entranceOffset * m_remainingEntranceFraction;
}

void BodyRoot::OnFrame() {
    if (m_positionBeforeStep) m_lastStepMovement = gameObject->Position() - *std::exchange(m_positionBeforeStep, {});
}

// Each frame covers its share of what is left of the way from the drawn position to the goal. So the body goes on from
// where it is drawn if the goal changes during the movement.
void BodyRoot::UpdateLunge() {
    constexpr float ApproachSeconds = 0.3f, ContactSeconds = 0.05f;  // to reach the target and touch it
    constexpr float ReturnSeconds = 0.2f, ReturnAroundOthersSeconds = 0.3f;
    const Piece& ownPiece = body.piece->VisiblePiece();
    const Animator* animator = ownPiece.animator.Get();
    const BodyRoot* target = m_attackTarget && m_attackTarget->IsActive() ? m_attackTarget.Get() : nullptr;
    // The animator advances later in this frame, and raises the event of the hit.
    const float attackElapsed = animator && animator->Current() == "attack"
                                    ? animator->ClipSeconds() + Time::Delta() * animator->speed
                                    : ApproachSeconds + ContactSeconds;
    const bool isApproaching =
        isMelee && target && attackElapsed < ApproachSeconds + ContactSeconds && animator->speed > 0;

    const bool passesOthers = m_passingDepth > 0;
    const float maxProgressPerFrame = Time::Delta() * std::max(animator ? animator->speed : 1, 1.0f) /
                                      (passesOthers ? ReturnAroundOthersSeconds : ReturnSeconds);
    const float approachFraction = attackElapsed / ApproachSeconds;
    const float progress =
        std::min(isApproaching ? std::pow(approachFraction, passesOthers ? 2.0f : 3.0f)
                               : (m_isApproaching ? 0 : m_lungeMovementProgress) + maxProgressPerFrame,
                 1.0f);
    if (std::exchange(m_isApproaching, isApproaching) != isApproaching || progress < m_lungeMovementProgress)
        m_lungeMovementProgress = 0;
    const float coveredFraction =
        progress < 1 ? (progress - m_lungeMovementProgress) / (1 - m_lungeMovementProgress) : 1;
    m_lungeMovementProgress = progress;

    if (!isApproaching) {
        m_lungeFraction -= m_lungeFraction * coveredFraction;
        m_lungeOffset -= m_lungeOffset * coveredFraction;
        return;
    }
    const BodyLayout::Lunge lunge = BodyLayout::ComputeLunge(*this, *target);
    m_passingDepth += (lunge.passingDepth - m_passingDepth) * (m_lungeFraction < 0.01f ? 1 : coveredFraction);
    m_lungeFraction += (1 - m_lungeFraction) * coveredFraction;
    // The limit is only reached if the goal itself jumps.
    const glm::vec3 lungeStep = (lunge.offset - m_lungeOffset) * coveredFraction;
    const float maxLungeStep =
        3 * maxProgressPerFrame * std::max(glm::length(lunge.offset), glm::length(m_lungeOffset));
    m_lungeOffset += lungeStep * std::min(1.0f, maxLungeStep / std::max(glm::length(lungeStep), 0.001f));
}

glm::vec3 BodyRoot::LungeOffset() const {
    if (m_passingDepth == 0) return m_lungeOffset;
    // The body first moves in front of the others, then past them to its target.
    constexpr float FullDepthFraction = 0.4f;
    const float depthFraction = std::min(m_lungeFraction / FullDepthFraction, 1.0f),
                targetFraction = m_lungeFraction * m_lungeFraction * m_lungeFraction;
    const float depth = m_passingDepth * depthFraction * (2 - depthFraction);
    return {m_lungeOffset.x, std::lerp(-depth, m_lungeOffset.y, targetFraction), m_lungeOffset.z};
}

bool BodyRoot::IsInFrontOfOthers() const {
    constexpr float MinDepth = 0.3f;
    return separationOffset.y + LungeOffset().y < -MinDepth;
}

void BodyRoot::OnAnimate() {
    if (m_entranceSeconds > 0) {
        m_remainingEntranceFraction =
            std::max(0.0f, m_remainingEntranceFraction -
                               Time::Delta() * std::max(body.animator->speed, 1.0f) / m_entranceSeconds);
    } else if (m_remainingEntranceFraction > 0) {
        m_entranceOffset = OffsetToScreenSide();  // follows the camera and the screen's size
    }
    UpdateLunge();
    // The picking collider follows the drawn position.
    const glm::vec3 pieceCenter(0, body.piece->size / 2 * body.piece->gameObject->Scale().y, 0);
    body.picking->center = gameObject->ToLocal(body.piece->DrawnPosition() + pieceCenter);
    UpdateBarAndTextPoints();
}

void BodyRoot::UpdateBarAndTextPoints() {
    // The bar and the numbers are above the highest visible piece: a rider's are above his horse's, and a transformed
    // lord's above his beast's.
    const Piece* highest = nullptr;
    for (const Piece* piece : Piece::All()) {
        if (!piece->gameObject->IsInSubtreeOf(gameObject)) continue;
        if (!highest || piece->PositionWithoutLunge().y > highest->PositionWithoutLunge().y) highest = piece;
    }
    if (!highest) return;
    const float scale = highest->gameObject->Scale().y;
    body.floatingTextPoint->SetPosition(highest->PositionWithoutLunge() +
                                        glm::vec3(0, highest->HealthBarHeight() * scale, 0));
    body.healthBarPoint->SetPosition(highest->DrawnPosition() +
                                     glm::vec3(0, highest->HealthBarHeightInJump() * scale, 0));
    // A rider's hit point is on the rider, not on the horse.
    if (!body.piece->IsRider()) return;
    const float riderHeight = gameObject->ToLocal(body.piece->gameObject->Position()).y;
    body.hitPoint->localPosition.y = riderHeight + 0.5f * body.piece->size;
    body.projectileStartPoint->localPosition.y = riderHeight + 0.6f * body.piece->size;
}
