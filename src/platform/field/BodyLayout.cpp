#include "platform/field/BodyLayout.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "platform/field/Body.h"
#include "platform/scene/Time.h"
#include "platform/ui/Screen.h"

namespace {

// The camera of the battle, also while a cut-in has switched it off.
const Camera* BattleCamera() {
    static Ref<Camera> battleCamera;
    if (!battleCamera) battleCamera = Camera::Main();
    return battleCamera.Get();
}

struct LineBody {
    BodyRoot* root = nullptr;
    glm::vec3 logicalPosition{0};
    glm::vec2 screenPosition{0};  // of logicalPosition
    float width = 0;              // of the widest piece, in metres
    float halfWidth = 0;          // half of the room that it needs in the line, in interface units
    bool isTall = false;          // true for a mounted lord and a beast
    bool isOnScreen = true;
    bool isInLine = true;              // false for fallen bodies, those outside the screen, and those that pass others
    const LineBody* target = nullptr;  // of a melee attacker
    float targetWeight = 0;            // 0 far away from the target, 1 near it
    int index = 0;                     // in the order that is being rated
    float drawnX = 0;                  // on the screen, in interface units
};
using Line = std::vector<LineBody*>;

std::vector<LineBody> CollectBodies(const Camera& camera) {
    std::vector<LineBody> bodies;
    for (const Piece* piece : Piece::All()) {
        BodyRoot* root = piece->Root();
        if (!root || piece->IsInWindow()) continue;
        auto body = std::ranges::find(bodies, root, &LineBody::root);
        if (body == bodies.end()) {
            const glm::vec3 position = root->gameObject->Position() + root->MovementOffset();
            const glm::vec3 screenPosition = camera.ToScreen(position);
            if (screenPosition.z <= 0) continue;
            bodies.push_back({.root = root, .logicalPosition = position, .screenPosition = screenPosition});
            body = std::prev(bodies.end());
            body->isInLine = body->isOnScreen = std::abs(screenPosition.x) < Screen::HalfSize().x;
        }
        body->width = std::max(body->width, piece->Width());
        body->isTall |= piece->IsRider() || root->body.piece != piece;
        if (piece->ignoresOtherPieces || piece->IsFallen()) body->isInLine = false;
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

// Rates an order of the bodies: attackers should stand beside their targets, and all others as in the logical field.
float CostOfOrder(const Line& line) {
    constexpr float UnitsPerPlace = 90, MaxPlaces = 3, CostOfSwappedPlace = 0.2f;
    float cost = 0;
    for (size_t i = 0; i < line.size(); ++i) line[i]->index = static_cast<int>(i);
    for (size_t i = 0; i < line.size(); ++i) {
        const LineBody& body = *line[i];
        if (body.target) {
            const auto [first, last] = std::minmax(body.index, body.target->index);
            float placesBetween = 0;  // a tall body counts twice, since the attacker has to leap higher
            for (int k = first + 1; k < last; ++k) placesBetween += line[k]->isTall ? 2 : 1;
            cost += body.targetWeight * std::min(placesBetween, MaxPlaces);
        }
        for (size_t j = i + 1; j < line.size(); ++j) {
            const float wrongDistance = (body.screenPosition.x - line[j]->screenPosition.x) / UnitsPerPlace;
            cost += CostOfSwappedPlace * std::clamp(wrongDistance, 0.0f, MaxPlaces);
        }
    }
    return cost;
}

// Moves one body, another one in each frame, to the best place in the line if that is clearly better than its own.
void ImproveOrder(Line& line) {
    constexpr float MinImprovement = 0.8f;  // keeps the bodies from changing places back and forth
    if (line.size() < 2) return;
    const size_t oldIndex = static_cast<size_t>(Time::Frame()) % line.size();
    float bestCost = CostOfOrder(line) - MinImprovement;
    Line bestLine = line, changedLine = line;
    // Takes the body to the left end, and from there step by step to the right.
    std::rotate(changedLine.begin(), changedLine.begin() + oldIndex, changedLine.begin() + oldIndex + 1);
    for (size_t i = 0; i < line.size(); ++i) {
        if (i > 0) std::swap(changedLine[i - 1], changedLine[i]);
        const float cost = CostOfOrder(changedLine);
        if (cost < bestCost) bestCost = cost, bestLine = changedLine;
    }
    line = bestLine;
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
            line[i]->drawnX =
                std::clamp(group.Mean() + distances[i], minStart + offset, std::max(minStart, maxStart) + offset);
        }
    }
}

}  // namespace

void BodyLayout::Update() {
    constexpr float ApproachPerSecond = 11, MaxSpeed = 25;     // of the drawn bodies to their places; metres per second
    constexpr float RelativeWidth = 1.04f, MinHalfWidth = 40;  // room for the piece and for its health bar
    static int64_t lastFrame = -1;
    const Camera* camera = BattleCamera();
    if (std::exchange(lastFrame, Time::Frame()) == Time::Frame() || !camera || Time::Delta() == 0) return;
    const auto toGround = [&](glm::vec2 screenPosition) {
        return Collisions::IntersectPlane(camera->ToRay(screenPosition), glm::vec3(0), {0, 1, 0});
    };
    std::vector<LineBody> bodies = CollectBodies(*camera);
    FindTargets(bodies);
    Line line, newBodies;
    for (LineBody& body : bodies) {
        const float distance = camera->ToScreen(body.logicalPosition).z;
        body.halfWidth = std::max(RelativeWidth / 2 * body.width * camera->UnitsPerMeter(distance), MinHalfWidth);
        if (!body.isInLine)
            body.root->lineIndex = -1;
        else
            (body.root->lineIndex < 0 ? newBodies : line).push_back(&body);
    }
    std::ranges::sort(line, {}, [](const LineBody* body) { return body->root->lineIndex; });
    for (LineBody* body : newBodies) {
        const auto isFurtherRight = [&](const LineBody* other) {
            return other->screenPosition.x > body->screenPosition.x;
        };
        line.insert(std::ranges::find_if(line, isFurtherRight), body);
    }
    ImproveOrder(line);
    SpreadOut(line);
    const auto moveTo = [](BodyRoot& root, const glm::vec3& offset) {
        const glm::vec3 step = (offset - root.separationOffset) * std::min(0.5f, ApproachPerSecond * Time::Delta());
        root.separationOffset += step * std::min(1.0f, MaxSpeed * Time::Delta() / std::max(glm::length(step), 0.001f));
    };
    for (size_t i = 0; i < line.size(); ++i) {
        line[i]->root->lineIndex = static_cast<int>(i);
        const auto place = toGround({line[i]->drawnX, line[i]->screenPosition.y});
        if (!place) continue;
        const glm::vec3& position = line[i]->logicalPosition;
        moveTo(*line[i]->root, {place->x - position.x, 0, place->z - position.z});
    }
    for (const LineBody& body : bodies)
        if (!body.isOnScreen) moveTo(*body.root, glm::vec3(0));
}

BodyLayout::Lunge BodyLayout::ComputeLunge(const BodyRoot& attacker, const BodyRoot& target) {
    const Camera* camera = BattleCamera();
    if (!camera) return {};
    const Piece &ownPiece = attacker.body.piece->VisiblePiece(), &targetPiece = target.body.piece->VisiblePiece();
    const glm::vec3 start = ownPiece.PositionWithoutLunge(), end = targetPiece.PositionWithoutLunge();
    const Piece::FaceCircle ownFace = ownPiece.FaceCircleAt(start, *camera),
                            targetFace = targetPiece.FaceCircleAt(end, *camera);
    const float touchingDistance = (ownFace.radius + targetFace.radius) / camera->UnitsPerMeter(targetFace.distance);
    const glm::vec3 toAttacker = camera->gameObject->Right() * (ownFace.center.x < targetFace.center.x ? -1.0f : 1.0f);
    float leapHeight = 0;
    const auto [first, last] = std::minmax(attacker.lineIndex, target.lineIndex);
    for (const Piece* piece : Piece::All()) {
        const BodyRoot* root = piece->Root();
        if (first >= 0 && root && root->lineIndex > first && root->lineIndex < last)
            leapHeight = std::max(leapHeight, piece->PositionWithoutLunge().y + 1.4f * piece->Width() - start.y);
    }
    glm::vec3 offset = end - start;
    offset.y = std::max(offset.y, 0.0f);
    if (leapHeight > 0) {  // strikes from above
        offset += touchingDistance * (toAttacker * 0.5f + glm::vec3(0, 0.9f, 0));
    } else {
        offset += touchingDistance * toAttacker;
        // An attacker moves at least a little, so that the attack is visible even if both pieces already touch.
        offset -= toAttacker * std::max(0.0f, glm::dot(offset, toAttacker) + 0.25f * ownPiece.Width());
    }
    return {offset, leapHeight};
}
