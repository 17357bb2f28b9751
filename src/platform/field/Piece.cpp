#include "platform/field/Piece.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "platform/base/Numbers.h"
#include "platform/base/ReportBug.h"
#include "platform/field/Body.h"
#include "platform/scene/Time.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Widget.h"

namespace {

constexpr Color Ivory = Color::Bytes(250, 240, 216);

std::vector<Piece*>& Active() {
    static std::vector<Piece*> active;
    return active;
}

float Bump(float part) {  // rises from 0 to 1 in the first half, then falls back to 0
    return std::sin(Pi * std::clamp(part, 0.0f, 1.0f));
}

// The camera of the battle, also while a cut-in has switched it off.
const Camera* MainCamera() {
    static Ref<Camera> main;
    if (!main) main = Camera::Main();
    return main.Get();
}

}  // namespace

// The camera of the battle and the ground around a piece as it shows it.
struct Piece::Sight {
    const Camera& camera;
    glm::vec3 right, deep;    // the camera's right and forward directions on the ground
    float depth;              // foreshortening of the forward direction
    float nearest, farthest;  // depths between which pieces are visible between the buttons and the horizon

    Sight(const Camera& main, const glm::vec3& place)
        : camera(main), right(main.gameObject->Right()), deep(-right.z, 0, right.x) {
        constexpr float Lowest = -200, Highest = -45;  // allowed range of a piece's y on the screen
        const glm::vec3 way = place - main.gameObject->Position();
        depth = std::clamp(std::abs(way.y) / std::max(glm::length(way), 0.1f), 0.2f, 1.0f);
        const auto depthAt = [&](float height, float otherwise) {
            const auto ground = Collisions::IntersectPlane(main.ToRay({0, height}), glm::vec3(0), {0, 1, 0});
            return ground ? glm::dot(*ground, deep) : otherwise;
        };
        nearest = depthAt(Lowest, -1e6f);
        farthest = depthAt(Highest, 1e6f);
    }

    // Converts a distance on the ground to one in the picture, in metres, and back.
    glm::vec2 ToPicture(const glm::vec3& way) const { return {glm::dot(way, right), glm::dot(way, deep) * depth}; }
    glm::vec3 ToGround(glm::vec2 way) const { return right * way.x + deep * (way.y / depth); }
};

const std::vector<Piece*>& Piece::All() {
    return Active();
}

void Piece::OnCreate() {
    if (!animator) animator = gameObject->GetAbove<Animator>();
}

void Piece::OnEnable() {
    Renderer::OnEnable();
    Active().push_back(this);
    FindWhole();
    m_pose = {};
    m_fallHeight = m_fallSpeed = 0;
    m_clip.clear();
}

void Piece::OnDisable() {
    Renderer::OnDisable();
    std::erase(Active(), this);
}

void Piece::FindWhole() {
    m_root = nullptr;
    for (const GameObject* object = gameObject; object; object = object->Parent()) {
        if (auto* root = object->Get<BodyRoot>()) m_root = root;
    }
    m_apart = m_root ? &m_root->apart : &m_ownApart;
    m_whole = m_root ? m_root->gameObject : gameObject->Parent() ? gameObject->Parent() : gameObject;
    // A rider's object is a descendant of another body's mount point, such as a horse's.
    const Body* below = Body::Of(gameObject);
    m_rides = below && below->piece != this && gameObject->IsBelow(below->mountPoint);
    if (m_rides) below->piece->m_carries = true;
    m_inWindow = gameObject->GetAbove<Widget>() != nullptr;
}

// Returns the visible piece of the body: for a transformed lord, that of his beast.
const Piece& Piece::Seen() const {
    if (IsActive()) return *this;
    const auto seen = std::find_if(Active().begin(), Active().end(),
                                   [this](const Piece* other) { return other->m_whole == m_whole; });
    return seen == Active().end() ? *this : **seen;
}

glm::vec3 Piece::DrawOffset() const {
    return RestsAt() - gameObject->Position() + (m_root ? m_root->Lunge() : glm::vec3(0));
}

glm::vec3 Piece::RestsAt() const {
    return gameObject->Position() + glm::vec3(0, m_fallHeight, 0) + *m_apart +
           (m_root ? m_root->MovementOffset() : glm::vec3(0));
}

float Piece::JumpHeight() const {
    return std::max(Height(), m_pose.move.y + size * (0.46f + 0.45f * m_pose.scale.y));
}

void Piece::ComeFromHeight(float height) {
    m_fallHeight += height;
}

void Piece::Fall() {
    constexpr float Gravity = 44;  // metres per second squared, as in a knock-up
    if (m_fallHeight < 0) {
        m_fallHeight -= m_fallHeight * std::min(1.0f, 8 * Time::Delta());
        return;
    }
    m_fallSpeed = m_fallHeight > 0 ? m_fallSpeed + Gravity * Time::Delta() : 0;
    m_fallHeight = std::max(0.0f, m_fallHeight - m_fallSpeed * Time::Delta());
}

Piece::Circle Piece::CircleAt(const glm::vec3& place, const Camera& camera) const {
    const glm::vec3 middle = camera.ToScreen(place + glm::vec3(0, 0.46f * Width(), 0));
    return {middle, 0.45f * Width() * camera.UnitsPerMeter(middle.z), middle.z};
}

glm::vec3 Piece::WayTo(const Piece& other, const glm::vec3& place) const {
    const Camera* camera = MainCamera();
    if (!camera) return glm::vec3(0);
    const glm::vec3 from = RestsAt();
    const glm::vec3 way(place.x - from.x, std::max(place.y - from.y, 0.0f), place.z - from.z);
    const Circle start = CircleAt(from, *camera), aim = other.CircleAt(place, *camera);
    // An attacker moves at least a little, so that the attack is visible even if both pieces already touch.
    const float least = 0.6f * start.radius, distance = glm::distance(start.middle, aim.middle);
    float apart = least / std::max(distance, least), touching = 1;
    for (int i = 0; i < 8; ++i) {
        const float part = (apart + touching) / 2;
        const Circle own = CircleAt(from + way * part, *camera);
        const bool touches = glm::distance(own.middle, aim.middle) <= own.radius + aim.radius;
        (touches ? touching : apart) = part;
    }
    return way * apart;
}

glm::vec3 Piece::ToPicture(const glm::vec3& direction) const {
    const BodyRoot* opponent = m_root && m_root->opponent ? m_root->opponent.Get() : nullptr;
    if (!opponent || !opponent->IsActive()) return direction;
    const glm::vec3 way = opponent->gameObject->Position() - m_root->gameObject->Position();
    if (glm::dot(way, direction) < 0.9f * glm::length(way)) return direction;
    glm::vec3 seen = opponent->body.piece->RestsAt() - RestsAt();
    seen.y = 0;
    return glm::length(seen) > 0.1f ? glm::normalize(seen) : direction;
}

void Piece::OnAnimate() {
    UpdatePose();
    if (m_inWindow) return;
    Fall();
    const Camera* camera = MainCamera();
    if (camera) m_face = CircleAt(RestsAt(), *camera);
    if (passes) {
        const glm::vec3 goal = toward ? toward->DrawOffset() : glm::vec3(0);
        *m_apart += (goal - *m_apart) * std::min(1.0f, 8 * Time::Delta());
    } else if (camera && LeadsBody()) {
        const Sight sight(*camera, gameObject->Position());
        MoveApart(sight);
        StayInSight(sight);
    }
}

// True for the one piece of each body that computes its offset.
bool Piece::LeadsBody() const {
    return std::ranges::none_of(Active(), [this](const Piece* other) {
        return other->m_whole == m_whole && !other->m_inWindow && other->gameObject->Id() < gameObject->Id();
    });
}

// Minimum distances between two faces in the picture, relative to the widths of the pieces: side by side there must be
// room for the health bars; one behind the other, the rear face must be visible above the front one.
static constexpr glm::vec2 Room(1.05f, 1.4f);
static constexpr float BarRoom = 90;  // interface units between the centres of two health bars side by side

// How far this piece must move away from another one that it overlaps in the picture, relative to Room.
glm::vec2 Piece::PushFrom(const Piece& other, const Camera& camera) const {
    const Circle &face = m_face, &its = other.m_face;
    if (its.radius == 0 || its.distance <= 0) return glm::vec2(0);  // not drawn yet, or behind the camera
    // A horse may be covered, since its rider is visible above it.
    if (face.distance > its.distance ? m_carries : other.m_carries) return glm::vec2(0);
    const float units = camera.UnitsPerMeter(face.distance), room = 1.155f * (face.radius + its.radius) / units;
    glm::vec2 apart =
        (face.middle - its.middle) / units / glm::vec2(std::max(Room.x, BarRoom / (units * room)), Room.y);
    // separates pieces at the same position in opposite directions
    const int id = m_whole->Id(), otherId = other.m_whole->Id();
    const float start = (id < otherId ? -0.05f : 0.05f) * room;
    if (std::abs(apart.x) < 0.01f * room) apart.x = start;
    if (std::abs(apart.y) < 0.01f * room) apart.y = (id + otherId) % 2 ? start : -start;
    // Distance with rounded-square contours, since faces and bars are closer to boxes than to circles.
    const glm::vec2 square = apart * apart;
    const float distance = std::sqrt(glm::length(square));
    if (distance >= room) return glm::vec2(0);
    // Pushes overlapping pieces apart mostly sideways, where there is more room.
    const float aside = 0.6f * apart.x / std::max(std::abs(apart.x), 0.2f * room);
    return (glm::normalize(apart * square) + glm::vec2(aside, 0)) * (room - distance);
}

// Moves the body a little away from others that it overlaps in the picture, or back to its logical position.
void Piece::MoveApart(const Sight& sight) {
    glm::vec2 push{0};
    for (const Piece* own : Active()) {
        if (own->m_whole != m_whole || IsFallen()) continue;
        for (const Piece* other : Active()) {
            if (other->m_whole == m_whole || other->m_inWindow || other->passes || other->IsFallen()) continue;
            push += own->PushFrom(*other, sight.camera);
        }
    }
    // A piece that isn't pushed by others returns quickly to its logical position.
    const float pull = 0.04f + 0.26f * std::max(0.0f, 1 - glm::length(push) / 0.15f);
    const glm::vec2 back = -pull * sight.ToPicture(*m_apart) / Room;
    *m_apart += sight.ToGround((push + back) * Room * std::min(0.5f, 5 * Time::Delta()));
}

// Keeps the body completely visible, between the horizon and the buttons and between the sides of the screen, unless
// its logical position is further out.
void Piece::StayInSight(const Sight& sight) {
    const float own = glm::dot(gameObject->Position(), sight.deep), deep = own + glm::dot(*m_apart, sight.deep);
    const float kept = std::clamp(deep, std::min(sight.nearest, own), std::max(sight.farthest, own));
    *m_apart += sight.deep * (kept - deep);
    const glm::vec3 body = sight.camera.ToScreen(gameObject->Position());
    const glm::vec3 drawn = sight.camera.ToScreen(gameObject->Position() + *m_apart);
    if (drawn.z <= 0) return;  // behind the camera
    const float units = sight.camera.UnitsPerMeter(drawn.z), edge = Screen::Half().x - Width() * units / 2;
    const float visible = std::clamp(drawn.x, std::min(-edge, body.x), std::max(edge, body.x));
    *m_apart += sight.right * ((visible - drawn.x) / units);
}

// Blends from the drawn pose into that of a clip that starts, or starts over, with a different one.
void Piece::UpdatePose() {
    constexpr float Blend = 0.1f;  // seconds
    if (!animator) return;
    const Pose pose = PoseOfClip();
    const bool goesOn = m_clip == animator->Current() && m_time <= animator->Elapsed();
    if (m_clip.empty()) {
        m_blend = 0;
    } else if (!goesOn) {
        m_blend = 1;
        m_difference = m_pose.Plus(pose, -1);
    }
    m_clip = animator->Current();
    m_time = animator->Elapsed();
    m_blend = std::max(0.0f, m_blend - (animator->unscaled ? Time::UnscaledDelta() : Time::Delta()) / Blend);
    m_pose = pose.Plus(m_difference, m_blend);
}

Piece::Pose Piece::PoseOfClip() const {
    Pose pose;
    const std::string& clip = animator->Current();
    const float t = animator->Elapsed();
    if (clip == "idle") {
        pose.scale.y = 1 + 0.012f * std::sin(2 * Pi * t);
    } else if (clip == "run") {
        pose.move.y = 0.12f * size * std::abs(std::sin(2 * Pi * t));
        pose.degrees = -6 * m_facing;
    } else if (clip == "attack") {  // the piece strikes its target at 0.3 s
        const float strike = t < 0.3f ? t / 0.3f * t / 0.3f : 1 - (t - 0.3f) / 0.3f;
        const bool lunges = m_root && m_root->lunges;  // true: the whole body already moves to its target
        pose.move = {lunges ? 0 : 0.45f * size * m_facing * strike, 0.3f * size * Bump(t / 0.3f)};
        pose.degrees = -18 * m_facing * strike;
    } else if (clip == "underAttack") {
        pose.degrees = 16 * m_facing * Bump(t / 0.3f);
        pose.move.x = -0.12f * size * m_facing * Bump(t / 0.3f);
    } else if (clip == "cast") {  // rises until the skill is released at 0.5 s, then sinks back
        const float gather = std::min(t / 0.5f, 1.0f);
        pose.move.y = 0.35f * size * gather * (t < 0.5f ? 1 : std::max(0.0f, 1 - (t - 0.5f) / 0.5f));
        pose.scale = glm::vec2(1 + 0.12f * gather);
    } else if (clip == "shout" || clip == "transform") {
        pose.scale = glm::vec2(1 + 0.2f * Bump(t / (clip == "shout" ? 0.4f : 1)));
        pose.degrees = 3 * std::sin(t * 40);
    } else if (clip == "stun") {
        pose.degrees = 8 * std::sin(2 * Pi * t);
    } else if (clip == "win" || clip == "isPlacate") {
        pose.move.y = 0.3f * size * std::abs(std::sin(2 * Pi * t));
    } else if (clip == "isBully" || clip == "idleToDice") {
        pose.degrees = 10 * std::sin(4 * Pi * t);
    } else if (clip == "dead") {  // falls backwards and bounces once
        const float fall = std::min(t / 0.4f, 1.0f);
        pose.fallen = fall * fall;
        pose.move = {-0.2f * size * m_facing * fall, 0.16f * size * Bump(t / 0.4f) + 0.05f * size * Bump(t / 0.2f - 2)};
        pose.degrees = 14 * m_facing * Bump(t / 0.4f);
    } else {
        ReportBug("There is no pose for the clip " + clip);
    }
    return pose;
}

void Piece::PaintSeen(Painter& painter, const Camera& camera) {
    const float sideways = glm::dot(ToPicture(gameObject->Forward()), camera.gameObject->Right());
    if (std::abs(sideways) > 0.1f) m_facing = sideways > 0 ? 1 : -1;
    painter.Push({0, 0}, 0, glm::vec2(1), Materials().empty() ? 1 : Materials().front().color.a);
    Renderer::PaintSeen(painter, camera);
    painter.Pop();
}

void Piece::Paint(Painter& painter) {
    const Pose& pose = m_pose;
    const float radius = size / 2;
    if (!m_rides) {
        // The shadow stays on the ground when a body is thrown up.
        const float raised = gameObject->localPosition.y + m_fallHeight + (m_root ? m_root->Lunge().y : 0);
        const float lift = std::max(0.0f, raised + pose.move.y);
        const float near = 1 / (1 + lift / size);
        painter.Ellipse({pose.move.x, -raised}, glm::vec2(radius * 1.2f, radius * 0.3f) * near,
                        Ink::Black.WithAlpha(0.5f * near), Ink::Black.WithAlpha(0));
    }
    painter.Push({pose.move.x, pose.move.y + radius * (0.92f - 0.62f * pose.fallen)}, pose.degrees, pose.scale);
    if (lit) {
        const float glow = 0.8f + 0.2f * std::sin(Time::RealIdleTime() * 4);
        const Color gold = Color::Bytes(255, 214, 120);
        painter.Ellipse({0, 0}, glm::vec2(radius * 1.75f), gold.WithAlpha(0.75f * glow), gold.WithAlpha(0));
    }
    if (!country.empty() && pose.fallen == 0) PaintFlags(painter);

    const bool isDark = color.r + color.g + color.b < 1.35f;
    Ink::Disc disc{.wood = wood, .sign = wood == Ink::Wood::Lacquer && isDark ? Ivory : color};
    if (ring) disc.ring = *ring;
    // The visible side of the disc changes while the piece falls over.
    const float tipped = std::round(pose.fallen * 4) / 4;
    disc.edge = glm::mix(glm::vec2(-0.13f * m_facing, -0.05f), glm::vec2(0, -0.4f), tipped);
    const glm::vec2 face = glm::vec2(radius * 0.9f) * glm::vec2(1, 1 - 0.58f * pose.fallen);
    painter.Push({0, 0}, 0, {1, face.y / face.x});
    Ink::DrawDisc(painter, disc, face.x, text);
    painter.Pop();
    if (pose.fallen > 0) {  // colours fade after death
        const Color grey = (wood == Ink::Wood::Ivory ? Color::Bytes(120, 108, 78) : Color::Bytes(58, 54, 52))
                               .WithAlpha(0.55f * pose.fallen);
        painter.Ellipse({0, 0}, face, grey, grey);
    }

    if (!Materials().empty()) {
        const auto& colors = Materials().front().colors;
        if (auto outline = colors.find(Material::Outline); outline != colors.end()) {
            const float glow = 0.7f + 0.3f * std::sin(Time::RealIdleTime() * 6);
            painter.Ring({0, 0}, face * 1.2f, radius * 0.12f, outline->second.Faded(glow));
        }
    }
    painter.Pop();
}

// Four pennants on the back of the piece; the inner two have the country's sign.
void Piece::PaintFlags(Painter& painter) const {
    const float radius = size / 2;
    const Color gold = Color::Bytes(234, 192, 100), dark = Color::Mix(cloth, Ink::Black, 0.35f);
    for (float degrees : {52.0f, -52.0f, 14.0f, -14.0f}) {
        const float side = degrees < 0 ? 1 : -1;  // side of the pole on which the cloth hangs
        painter.Push({0, 0}, degrees, glm::vec2(radius));
        painter.Line({0, 0.5f}, {0, 2.3f}, 0.05f, 0.05f, Color::Bytes(96, 66, 40));
        const std::array<glm::vec2, 3> tip = {{{-0.07f, 2.25f}, {0, 2.62f}, {0.07f, 2.25f}}};
        painter.Fan(tip, std::array{gold, Color::Bytes(255, 236, 180), gold});
        const auto pennant = [&](float out, const Color& near, const Color& far) {
            const std::array<glm::vec2, 5> corners = {{{0, 2.2f + out},
                                                       {side * 0.62f, 1.75f + 0.6f * out},
                                                       {side * (1.2f + 1.6f * out), 1.05f - 0.3f * out},
                                                       {side * 0.6f, 0.94f - 0.9f * out},
                                                       {0, 0.86f - out}}};
            painter.Fan(corners, std::array{near, far, near, far, near});
        };
        pennant(0.06f, gold, gold);
        pennant(0, cloth, dark);
        if (std::abs(degrees) < 30) {
            painter.Push({side * 0.42f, 1.42f}, 0);
            painter.Text({0, 0}, country, 0.55f, gold);
            painter.Pop();
        }
        painter.Pop();
    }
}
