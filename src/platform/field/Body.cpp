#include "platform/field/Body.h"

#include <algorithm>
#include <cmath>

#include "platform/scene/StepFraction.h"
#include "platform/scene/Time.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Widget.h"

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

static std::vector<BodyRoot*> s_activeBodies;

const std::vector<BodyRoot*>& BodyRoot::All() {
    return s_activeBodies;
}

bool BodyRoot::IsPartOfAnother() const {
    const GameObject* parent = gameObject->Parent();
    return parent && parent->FindInAncestors<BodyRoot>();
}

void BodyRoot::UpdateList() {
    std::erase(s_activeBodies, this);
    if (IsActive() && !IsPartOfAnother() && !gameObject->FindInAncestors<Widget>()) s_activeBodies.push_back(this);
}

void BodyRoot::OnDisable() {
    std::erase(s_activeBodies, this);
}

std::vector<Piece*> BodyRoot::VisiblePieces() const {
    std::vector<Piece*> pieces = Piece::All();
    std::erase_if(pieces, [this](const Piece* piece) { return !piece->gameObject->IsInSubtreeOf(gameObject); });
    return pieces;
}

const Piece* BodyRoot::BodyPiece() const {
    if (body.piece->IsActive()) return body.piece;
    const std::vector<Piece*> pieces = VisiblePieces();
    return pieces.empty() ? body.piece : pieces.front();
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

void BodyRoot::AppearInSight() {
    m_remainingEntranceFraction = 0;
    separationOffset = GroundOffsetAt(gameObject->Position(), this);
}

glm::vec3 BodyRoot::MovementOffset() const {
    return m_lastStepMovement * (FixedStepFraction() - 1) + m_entranceOffset * m_remainingEntranceFraction;
}

void BodyRoot::OnFrame() {
    if (m_positionBeforeStep) m_lastStepMovement = gameObject->Position() - *std::exchange(m_positionBeforeStep, {});
}

constexpr float ApproachSeconds = 0.3f, ContactSeconds = 0.05f;  // to reach the target of an attack, and touch it

// Moves a melee attacker to its target and back.
void BodyRoot::UpdateLunge() {
    const Animator* animator = BodyPiece()->animator.Get();
    const bool hasTarget = m_attackTarget && m_attackTarget->IsActive();
    // The animator advances later in this frame, and raises the event of the hit.
    const float attackSeconds = animator && animator->Current() == "attack"
                                    ? animator->ClipSeconds() + Time::Delta() * animator->speed
                                    : ApproachSeconds + ContactSeconds;
    const bool isApproaching =
        isMelee && hasTarget && attackSeconds < ApproachSeconds + ContactSeconds && animator->speed > 0;
    if (std::exchange(m_isApproaching, isApproaching) != isApproaching) m_lungeMovementProgress = 0;
    const float returnProgress = ReturnProgressPerFrame(animator ? animator->speed : 1);
    if (isApproaching)
        ApproachTarget(attackSeconds / ApproachSeconds, 3 * returnProgress);
    else
        ReturnFromTarget(returnProgress);
}

// Returns the part of the whole way back that the body covers in this frame.
float BodyRoot::ReturnProgressPerFrame(float animationSpeed) const {
    constexpr float ReturnSeconds = 0.2f, ReturnAroundOthersSeconds = 0.3f;
    return Time::Delta() * std::max(animationSpeed, 1.0f) /
           (m_passingDrop > 0 ? ReturnAroundOthersSeconds : ReturnSeconds);
}

// maxStep limits the movement of this frame, as a part of the whole way. It is only reached if the goal itself jumps.
void BodyRoot::ApproachTarget(float elapsedFraction, float maxStep) {
    const float coveredFraction = AdvanceLunge(std::pow(elapsedFraction, m_passingDrop > 0 ? 2.0f : 3.0f));
    m_passingDrop += (lunge.passingDrop - m_passingDrop) * (m_lungeFraction < 0.01f ? 1 : coveredFraction);
    m_lungeFraction += (1 - m_lungeFraction) * coveredFraction;
    const glm::vec3 step = (lunge.offset - m_lungeOffset) * coveredFraction;
    const float maxStepLength = maxStep * std::max(glm::length(lunge.offset), glm::length(m_lungeOffset));
    m_lungeOffset += step * std::min(1.0f, maxStepLength / std::max(glm::length(step), 0.001f));
}

void BodyRoot::ReturnFromTarget(float progressPerFrame) {
    const float coveredFraction = AdvanceLunge(m_lungeMovementProgress + progressPerFrame);
    m_lungeFraction -= m_lungeFraction * coveredFraction;
    m_lungeOffset -= m_lungeOffset * coveredFraction;
}

// Advances the movement to the target, or back, to this progress from 0 to 1. Returns the part of the remaining way
// that this frame covers: if the goal changes during the movement, the body continues from where it is drawn.
float BodyRoot::AdvanceLunge(float progress) {
    if (progress < m_lungeMovementProgress) m_lungeMovementProgress = 0;  // the next attack has begun
    const float coveredFraction =
        progress < 1 ? (progress - m_lungeMovementProgress) / (1 - m_lungeMovementProgress) : 1;
    m_lungeMovementProgress = std::min(progress, 1.0f);
    return coveredFraction;
}

glm::vec3 BodyRoot::LungeOffset() const {
    if (m_passingDrop == 0) return m_lungeOffset;
    // The body first moves in front of the others, then past them to its target.
    constexpr float FullDropFraction = 0.4f;
    const float dropFraction = std::min(m_lungeFraction / FullDropFraction, 1.0f),
                targetFraction = m_lungeFraction * m_lungeFraction * m_lungeFraction;
    const float drop = m_passingDrop * dropFraction * (2 - dropFraction);
    return {m_lungeOffset.x, std::lerp(-drop, m_lungeOffset.y, targetFraction), m_lungeOffset.z};
}

glm::vec3 BodyRoot::StandingOffset() const {
    return separationOffset + MovementOffset();
}

glm::vec3 BodyRoot::DrawOffset() const {
    const glm::vec3 standingOffset = StandingOffset(), lungeOffset = LungeOffset();
    glm::vec3 offset = standingOffset + lungeOffset;
    // A body that changes its place while it strikes a target behind others needn't pass below them twice.
    if (lungeOffset.y < 0) offset.y = std::min(standingOffset.y, lungeOffset.y);
    offset.y = std::max(offset.y, -maxDrop);
    return offset;
}

glm::vec3 BodyRoot::GroundOffsetAt(const glm::vec3& position, const BodyRoot* ignored) {
    constexpr float MinSquaredDistance = 0.01f;
    glm::vec3 weightedSum{0};
    float sumOfWeights = 0;
    for (const BodyRoot* body : All()) {
        if (body == ignored || body->IsEntering() || body->isCharging) continue;
        const glm::vec3 way = body->gameObject->Position() - position;
        const float weight = 1 / (way.x * way.x + way.z * way.z + MinSquaredDistance);
        weightedSum += weight * glm::vec3(body->separationOffset.x, 0, body->separationOffset.z);
        sumOfWeights += weight;
    }
    return sumOfWeights > 0 ? weightedSum / sumOfWeights : glm::vec3(0);
}

glm::vec3 BodyRoot::ToDrawnDirection(const glm::vec3& direction) const {
    if (!opponent || !opponent->IsActive()) return direction;
    const glm::vec3 directionToOpponent = opponent->gameObject->Position() - gameObject->Position();
    if (glm::dot(directionToOpponent, direction) < 0.9f * glm::length(directionToOpponent)) return direction;
    glm::vec3 drawnDirection = directionToOpponent + opponent->StandingOffset() - StandingOffset();
    drawnDirection.y = 0;
    return glm::length(drawnDirection) > 0.1f ? glm::normalize(drawnDirection) : direction;
}

// Tells the pieces what their drawing depends on, since they have no access to their body.
void BodyRoot::UpdatePieces() {
    constexpr float MinDrop = 0.3f;
    for (Piece* piece : VisiblePieces()) {
        // A rider's object is a descendant of another body's mount point, such as a horse's.
        const Body& carrierBody = *Body::Of(piece->gameObject);
        piece->isRider = carrierBody.piece != piece && piece->gameObject->IsInSubtreeOf(carrierBody.mountPoint);
        if (piece->isRider) carrierBody.piece->carriesRider = true;
        piece->isMovedToTarget = isMelee;
        piece->isInFrontOfOthers = DrawOffset().y < -MinDrop;
    }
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
    if (!IsPartOfAnother()) UpdatePieces();
    // The picking collider follows the drawn position.
    const glm::vec3 pieceCenter(0, body.piece->size / 2 * body.piece->gameObject->Scale().y, 0);
    body.picking->center = gameObject->ToLocal(body.piece->DrawnPosition() + pieceCenter);
    UpdateBarAndTextPoints();
}

void BodyRoot::UpdateBarAndTextPoints() {
    // The bar and the numbers are above the highest visible piece: a rider's are above his horse's, and a transformed
    // lord's above his beast's.
    const std::vector<Piece*> pieces = VisiblePieces();
    const auto highest =
        std::ranges::max_element(pieces, {}, [](const Piece* piece) { return piece->DrawnPosition().y; });
    if (highest == pieces.end()) return;
    const Piece& piece = **highest;
    const float scale = piece.gameObject->Scale().y;
    body.floatingTextPoint->SetPosition(piece.DrawnPosition() - DrawOffset() + StandingOffset() +
                                        glm::vec3(0, piece.HealthBarHeight() * scale, 0));
    body.healthBarPoint->SetPosition(piece.DrawnPosition() + glm::vec3(0, piece.HealthBarHeightInJump() * scale, 0));
    // A rider's hit point is on the rider, not on the horse.
    if (!body.piece->isRider) return;
    const float riderHeight = gameObject->ToLocal(body.piece->gameObject->Position()).y;
    body.hitPoint->localPosition.y = riderHeight + 0.5f * body.piece->size;
    body.projectileStartPoint->localPosition.y = riderHeight + 0.6f * body.piece->size;
}
