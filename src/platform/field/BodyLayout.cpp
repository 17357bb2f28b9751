#include "platform/field/BodyLayout.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "platform/field/Body.h"
#include "platform/scene/Time.h"
#include "platform/ui/Screen.h"

namespace {

struct LineBody {
    BodyRoot* root = nullptr;
    glm::vec3 logicalPosition{0};
    glm::vec2 screenPosition{0};   // logicalPosition in the picture, in interface units
    float battleAxisPosition = 0;  // metres to the right of the world's centre
    float currentX = 0;            // x in the picture of the last frame
    float width = 0;               // width of the widest piece, in metres
    float height = 0;              // height of the health bar above logicalPosition, in metres
    float bottom = 1e6f;           // lower edge of the lowest piece, relative to logicalPosition, in metres
    float faceBottom = 1e6f;       // the same for the lowest face; a horse's face may be covered and doesn't count
    float halfWidth = 0;           // half of the room that it needs in the line, in interface units
    bool isTall = false;           // true for a mounted lord and a beast
    bool isOnScreen = true;
    bool isInLine = true;              // false for fallen bodies, those outside the screen, and charging ones
    bool isMovedFar = false;           // a skill moves the body past others, faster than fighters run
    const LineBody* target = nullptr;  // opponent of a melee attacker
    float targetWeight = 0;            // 0 far away from the target, 1 near it
    int index = 0;                     // index in the order that is being rated
    float placeX = 0;                  // x of its place in the line, in interface units
};
using Line = std::vector<LineBody*>;

// True while a body has an opponent and both are standing.
bool IsFightRunning() {
    const auto isStanding = [](const BodyRoot* body) { return !body->BodyPiece()->IsFallen(); };
    return std::ranges::any_of(BodyRoot::All(), [&](const BodyRoot* body) {
        return body->opponent && isStanding(body) && isStanding(body->opponent.Get());
    });
}

// Lets the trailing position of a body follow it at the speed of a run. Returns true if a skill has moved the body
// further than that.
bool FollowPosition(BodyRoot& root) {
    constexpr float MaxRunSpeed = 12, FarDistance = 2;  // metres per second; metres
    const glm::vec3 way = root.gameObject->Position() - root.trailingPosition;
    const float distance = glm::length(way), lead = distance - MaxRunSpeed * Time::Delta();
    root.trailingPosition += way * (lead > 0 ? 1 - std::min(lead, FarDistance) / distance : 1);
    return lead > FarDistance;
}

std::vector<LineBody> CollectBodies(const Camera& camera) {
    // Room for the piece and for its health bar, which is longer for lords.
    constexpr float RelativeWidth = 1.04f, MinHalfWidth = 40, MinTallHalfWidth = 50;
    std::vector<LineBody> bodies;
    // The last to fall keeps his room until the winners run on, so that his fall is seen.
    const bool fallenKeepRoom = !IsFightRunning() && std::ranges::none_of(BodyRoot::All(), [](const BodyRoot* root) {
        return root->body.animator->Current() == "run";
    });
    for (BodyRoot* root : BodyRoot::All()) {
        const std::vector<Piece*> pieces = root->VisiblePieces();
        const glm::vec3 position = root->gameObject->Position() + root->MovementOffset();
        const glm::vec3 screenPosition = camera.ToScreen(position);
        if (pieces.empty() || screenPosition.z <= 0) continue;
        LineBody& body =
            bodies.emplace_back(LineBody{.root = root, .logicalPosition = position, .screenPosition = screenPosition});
        body.battleAxisPosition = glm::dot(position, camera.gameObject->Right());
        const glm::vec3& offset = root->separationOffset;
        body.currentX = camera.ToScreen(position + glm::vec3(offset.x, 0, offset.z)).x;
        body.isOnScreen = std::abs(screenPosition.x) < Screen::HalfSize().x;
        body.isInLine = body.isOnScreen && !root->isCharging;
        body.isMovedFar = FollowPosition(*root);
        for (const Piece* piece : pieces) {
            const float bottom = piece->DrawnPosition().y - root->DrawOffset().y - position.y;
            body.width = std::max(body.width, piece->Width());
            body.height = std::max(body.height, bottom + piece->HealthBarHeight() * piece->gameObject->Scale().y);
            body.bottom = std::min(body.bottom, bottom);
            if (!piece->carriesRider) body.faceBottom = std::min(body.faceBottom, bottom);
            body.isTall |= piece->isRider || root->body.piece != piece;
            if (piece->FallenFraction() == 1 && !(fallenKeepRoom && root->lineIndex >= 0)) body.isInLine = false;
        }
        body.halfWidth = std::max(RelativeWidth / 2 * body.width * camera.UnitsPerMeter(screenPosition.z),
                                  body.isTall ? MinTallHalfWidth : MinHalfWidth);
    }
    return bodies;
}

void FindTargets(std::vector<LineBody>& bodies) {
    constexpr float NearDistance = 5, FarDistance = 9;  // metres
    for (LineBody& body : bodies) {
        if (!body.root->isMelee || !body.root->opponent) continue;
        const auto target = std::ranges::find(bodies, body.root->opponent.Get(), &LineBody::root);
        if (target == bodies.end() || !target->isInLine) continue;
        body.target = &*target;
        const float distance = glm::distance(body.logicalPosition, target->logicalPosition);
        body.targetWeight = std::clamp((FarDistance - distance) / (FarDistance - NearDistance), 0.0f, 1.0f);
    }
}

// Returns the bodies from left to right: in the order of the last frame, with new ones, and those that a skill has
// moved far, at the places of their logical positions.
Line FormLine(std::vector<LineBody>& bodies) {
    Line line, newBodies;
    for (LineBody& body : bodies) {
        if (body.isMovedFar || !body.isInLine) body.root->lineIndex = -1;
        if (body.isInLine) (body.root->lineIndex < 0 ? newBodies : line).push_back(&body);
    }
    std::ranges::sort(line, {}, [](const LineBody* body) { return body->root->lineIndex; });
    for (LineBody* body : newBodies) {
        const auto isFurtherRight = [&](const LineBody* other) {
            return other->battleAxisPosition > body->battleAxisPosition;
        };
        line.insert(std::ranges::find_if(line, isFurtherRight), body);
        body->root->isChangingPlace = true;
    }
    return line;
}

// Rates an order of the bodies: attackers should stand beside their targets, and all others as in the logical field.
// Positions on the screen would depend on the perspective, so that fighters who run side by side would change places.
float CostOfOrder(const Line& line) {
    constexpr float MetersPerPlace = 2.5f, MaxPlaces = 3, CostOfSwappedPlace = 0.15f;
    constexpr float TallAttackerFactor = 2;  // it would cover more on its way around others
    float cost = 0;
    for (size_t i = 0; i < line.size(); ++i) line[i]->index = static_cast<int>(i);
    for (size_t i = 0; i < line.size(); ++i) {
        const LineBody& body = *line[i];
        if (body.target) {
            const auto [first, last] = std::minmax(body.index, body.target->index);
            const float placesBetween = std::min(static_cast<float>(last - first - 1), MaxPlaces);
            cost += body.targetWeight * placesBetween * (body.isTall ? TallAttackerFactor : 1);
        }
        for (size_t j = i + 1; j < line.size(); ++j) {
            const float wrongDistance = (body.battleAxisPosition - line[j]->battleAxisPosition) / MetersPerPlace;
            cost += CostOfSwappedPlace * std::clamp(wrongDistance, 0.0f, MaxPlaces);
        }
    }
    return cost;
}

// Moves one body, another one in each frame, to the best place in the line if that is clearly better than its own.
void ImproveOrder(Line& line) {
    constexpr float MinImprovement = 1.2f;            // keeps the bodies from changing places back and forth
    constexpr float MinImprovementWithoutTarget = 4;  // rather an attacker moves than his target
    if (line.size() < 2) return;
    const size_t oldIndex = static_cast<size_t>(Time::Frame()) % line.size();
    float bestCost = CostOfOrder(line) - (line[oldIndex]->target ? MinImprovement : MinImprovementWithoutTarget);
    Line bestLine = line, changedLine = line;
    // Takes the body to the left end, and from there step by step to the right.
    std::rotate(changedLine.begin(), changedLine.begin() + oldIndex, changedLine.begin() + oldIndex + 1);
    for (size_t i = 0; i < line.size(); ++i) {
        if (i > 0) std::swap(changedLine[i - 1], changedLine[i]);
        const float cost = CostOfOrder(changedLine);
        if (cost < bestCost) bestCost = cost, bestLine = changedLine;
    }
    if (bestLine != line) line[oldIndex]->root->isChangingPlace = true;
    line = bestLine;
}

bool IsPassing(const LineBody& body) {
    return body.root->isCharging || (body.isInLine && (body.root->isChangingPlace || body.root->IsEntering()));
}

// Returns how far below the others a body must be drawn to pass in front of them without covering a face, in metres.
// Zero if it is beside them.
float PassingDrop(const LineBody& body, const Line& line, const Camera& camera) {
    constexpr float StartDistance = 1.3f, FullDropDistance = 0.7f;  // 1: the bodies are drawn side by side
    constexpr float MaxOverlapFromAbove = 0.5f;                     // metres
    const float unitsPerMeter = camera.UnitsPerMeter(camera.ToScreen(body.logicalPosition).z);
    float drop = 0;
    for (const LineBody* other : line) {
        // If two bodies pass each other, only one of them makes way.
        const bool makesWay = IsPassing(*other) && other->root->gameObject->Id() < body.root->gameObject->Id();
        if (other == &body || makesWay) continue;
        const float distance = std::abs(body.currentX - other->currentX) / (body.halfWidth + other->halfWidth);
        const float heightDifference = (other->screenPosition.y - body.screenPosition.y) / unitsPerMeter;
        // A flying beast stays above the others.
        if (body.bottom > other->height + heightDifference - MaxOverlapFromAbove) continue;
        const float neededDrop = body.height - (other->faceBottom + heightDifference);
        drop = std::max(drop, neededDrop * glm::smoothstep(-StartDistance, -FullDropDistance, -distance));
    }
    return drop;
}

// Gives each body enough room, and moves them as little as possible from their logical positions (an isotonic
// regression: bodies that would overlap form a group around the mean of their positions).
void SpreadOut(const Line& line) {
    constexpr float OpponentDistance = 1.25f;  // leaves some way for the blows of neighbours who fight each other
    struct Group {
        float sum;
        int count;
        float Mean() const { return sum / static_cast<float>(count); }
    };
    if (line.empty()) return;
    std::vector<Group> groups;
    std::vector<float> distances;  // from the first body
    for (size_t i = 0; i < line.size(); ++i) {
        float distance = 0;
        if (i > 0) {
            const bool areOpponents = line[i]->target == line[i - 1] || line[i - 1]->target == line[i];
            distance = distances.back() +
                       (line[i - 1]->halfWidth + line[i]->halfWidth) * (areOpponents ? OpponentDistance : 1);
        }
        distances.push_back(distance);
        groups.push_back({line[i]->screenPosition.x - distance, 1});
        while (groups.size() > 1 && groups[groups.size() - 2].Mean() > groups.back().Mean()) {
            const Group last = groups.back();
            groups.pop_back();
            groups.back().sum += last.sum;
            groups.back().count += last.count;
        }
    }
    const float screenWidth = 2 * Screen::HalfSize().x, margins = line.front()->halfWidth + line.back()->halfWidth,
                squeeze = std::min(1.0f, (screenWidth - margins) / std::max(distances.back(), 1.0f)),
                minStart = line.front()->halfWidth - screenWidth / 2,
                maxStart = screenWidth / 2 - line.back()->halfWidth - squeeze * distances.back();
    size_t i = 0;
    for (const Group& group : groups) {
        for (int k = 0; k < group.count; ++k, ++i) {
            const float offset = squeeze * distances[i];
            line[i]->placeX =
                std::clamp(group.Mean() + distances[i], minStart + offset, std::max(minStart, maxStart) + offset);
        }
    }
}

// Moves a body on the ground to an offset, slower while it also runs in from the side. Returns true once it has
// arrived.
bool MoveToOffset(BodyRoot& root, const glm::vec3& goal) {
    constexpr float ApproachPerSecond = 11, MaxSpeed = 25;  // metres per second
    constexpr float ArrivalDistance = 0.3f;                 // metres
    glm::vec3& offset = root.separationOffset;
    const float maxSpeed = root.IsEntering() ? MaxSpeed / 2 : MaxSpeed;
    const glm::vec3 way(goal.x - offset.x, 0, goal.z - offset.z);
    const glm::vec3 step = way * std::min(0.5f, ApproachPerSecond * Time::Delta());
    offset += step * std::min(1.0f, maxSpeed * Time::Delta() / std::max(glm::length(step), 0.001f));
    return glm::length(way) < ArrivalDistance;
}

void MoveToPlaces(const Line& line, const Camera& camera) {
    for (size_t i = 0; i < line.size(); ++i) {
        const LineBody& body = *line[i];
        body.root->lineIndex = static_cast<int>(i);
        const auto place =
            Collisions::IntersectPlane(camera.ToRay({body.placeX, body.screenPosition.y}), glm::vec3(0), {0, 1, 0});
        if (place && MoveToOffset(*body.root, *place - body.logicalPosition)) body.root->isChangingPlace = false;
    }
}

// A charging body is drawn among those around it, and one outside the screen at its logical position.
void MoveOutsideLine(const LineBody& body) {
    if (body.root->isCharging)
        MoveToOffset(*body.root, BodyRoot::GroundOffsetAt(body.logicalPosition, body.root));
    else if (!body.isOnScreen)
        MoveToOffset(*body.root, glm::vec3(0));
}

// Lowers a body while it passes others, and raises it again afterwards.
void MoveToPassingHeight(const LineBody& body, const Line& line, const Camera& camera) {
    constexpr float PassingPerSecond = 22;
    const float height = IsPassing(body) ? -PassingDrop(body, line, camera) : 0;
    float& currentHeight = body.root->separationOffset.y;
    currentHeight += (height - currentHeight) * std::min(0.7f, PassingPerSecond * Time::Delta());
}

// Returns by how many metres a body can be drawn lower until it reaches the buttons.
float RoomAboveButtons(const BodyRoot& root, const Camera& camera) {
    constexpr float TopOfButtons = -230;  // interface units
    glm::vec3 groundPosition = root.gameObject->Position() + root.DrawOffset();
    groundPosition.y = 0;
    const glm::vec3 groundOnScreen = camera.ToScreen(groundPosition);
    return std::max(0.0f, (groundOnScreen.y - TopOfButtons) / camera.UnitsPerMeter(groundOnScreen.z));
}

BodyRoot::Lunge ComputeLunge(const BodyRoot& attacker, const BodyRoot& target, const Camera& camera) {
    const Piece &ownPiece = *attacker.BodyPiece(), &targetPiece = *target.BodyPiece();
    const bool isMutualAttack = target.AttackTarget() == &attacker;
    const auto standingPosition = [](const BodyRoot& body, const Piece& piece) {
        return piece.DrawnPosition() - body.DrawOffset() + body.StandingOffset();
    };
    const glm::vec3 start = standingPosition(attacker, ownPiece),
                    end = isMutualAttack ? standingPosition(target, targetPiece) : targetPiece.DrawnPosition();
    const Piece::FaceCircle ownFace = ownPiece.FaceCircleAt(start, camera),
                            targetFace = targetPiece.FaceCircleAt(end, camera);
    const float touchingDistance = (ownFace.radius + targetFace.radius) / camera.UnitsPerMeter(targetFace.distance);
    const glm::vec3 toAttacker = camera.gameObject->Right() * (ownFace.center.x < targetFace.center.x ? -1.0f : 1.0f);
    BodyRoot::Lunge lunge{.offset = end - start};
    lunge.offset.y = std::max(lunge.offset.y, 0.0f);
    if (std::abs(attacker.lineIndex - target.lineIndex) > 1) {
        // Passes in front of the bodies between them, and strikes from there. A rider is higher, so he needs more room.
        constexpr float RelativeDrop = 1.15f, RiderDrop = 1.2f;
        lunge.offset += touchingDistance * (toAttacker * 0.5f - glm::vec3(0, 0.87f, 0));
        lunge.passingDrop = RelativeDrop * ownPiece.Width() + (ownPiece.isRider ? RiderDrop : 0);
    } else {
        lunge.offset += touchingDistance * toAttacker;
        // An attacker moves at least a little, so that the attack is visible even if both pieces already touch.
        lunge.offset -= toAttacker * std::max(0.0f, glm::dot(lunge.offset, toAttacker) + 0.25f * ownPiece.Width());
    }
    if (isMutualAttack) lunge.offset *= 1 - target.LungeFraction() / 2;  // both meet halfway
    return lunge;
}

}  // namespace

void BodyLayout::OnAnimate() {
    if (!m_camera) m_camera = Camera::Main();
    if (!m_camera || Time::Delta() == 0) return;
    const Camera& camera = *m_camera;
    std::vector<LineBody> bodies = CollectBodies(camera);
    FindTargets(bodies);
    Line line = FormLine(bodies);
    if (IsFightRunning()) ImproveOrder(line);
    SpreadOut(line);
    MoveToPlaces(line, camera);
    for (const LineBody& body : bodies) {
        MoveOutsideLine(body);
        MoveToPassingHeight(body, line, camera);
        body.root->maxDrop = RoomAboveButtons(*body.root, camera);
    }
    for (const LineBody& body : bodies) {
        const BodyRoot* target = body.root->AttackTarget();
        if (target && target->IsActive()) body.root->lunge = ComputeLunge(*body.root, *target, camera);
    }
}
