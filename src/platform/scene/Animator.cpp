#include "platform/scene/Animator.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "platform/scene/Time.h"

namespace {

// Sorted by priority, highest first: a clip can only be interrupted by one further up.
const std::vector<Clip>& Clips() {
    static const std::vector<Clip> clips = {
        {"dead", 0.6f, Clip::Held, {{0, "PlayDeadSound"}}},
        {"win", 1.0f, Clip::Looping, {}},
        {"stun", 1.0f, Clip::Looping, {}},
        {"transform", 1.0f, Clip::Triggered, {}},
        {"shout", 0.4f, Clip::Triggered, {{0.1f, "OnShoutSound"}, {0.4f, "OnShoutEnd"}}},
        {"cast",
         1.0f,
         Clip::Held,
         {{0, "OnActCastAnimaStart"},
          {0, "CastAnimaStart"},
          {0, "PlaySpecialSound"},
          {0.5f, "OnLanuchSkill"},
          {0.6f, "OnComboHit", 0},
          {0.6f, "LanuchMissile"},
          {0.7f, "OnComboHit", 1},
          {0.7f, "LanuchMissile"},
          {0.8f, "OnComboHit", 2},
          {0.8f, "LanuchMissile"},
          {1.0f, "OnCastEnd"},
          {1.0f, "OnActCastAnimaEnd"}},
         0.55f},
        {"attack",
         0.6f,
         Clip::Triggered,
         {{0, "OnAttackStart"}, {0.2f, "PlayAttackSound"}, {0.3f, "OnHitTarget"}, {0.6f, "OnAttackEnd"}}},
        {"underAttack", 0.3f, Clip::Triggered, {}},
        {"idleToDice", 1.5f, Clip::Held, {{1.5f, "OnDiceAniComplete"}}},
        {"isPlacate", 1.5f, Clip::Held, {{1.5f, "OnPlacateAnimatorComplete"}}},
        {"isBully", 1.5f, Clip::Held, {{1.5f, "OnBullyAnimatorComplete"}}},
        {"run", 0.5f, Clip::Looping, {}},
        {"idle", 1.0f, Clip::Looping, {}},
    };
    return clips;
}

// Added frame times can be slightly below the time of an event.
constexpr float Tolerance = 1e-5f;

int RankOf(std::string_view name) {  // the number of clips if there is none with this name
    const auto& clips = Clips();
    const auto found = std::find_if(clips.begin(), clips.end(), [&](const Clip& clip) { return clip.name == name; });
    return static_cast<int>(found - clips.begin());
}

// Whether the clip plays while its parameter is set. The idle clip plays whenever no other one does.
bool IsSwitch(const Clip& clip) {
    return clip.mode != Clip::Triggered && clip.name != "idle";
}

}  // namespace

void Animator::Trigger(std::string_view name) {
    m_triggers.emplace_back(name);
}
void Animator::ResetTrigger(std::string_view name) {
    std::erase(m_triggers, name);
}

void Animator::Set(std::string_view name, bool value) {
    if (value && !IsSet(name)) m_turnedOn.emplace_back(name);
    m_switches.insert_or_assign(std::string(name), value);
}

void Animator::SetNumber(std::string_view name, int value) {
    m_numbers.insert_or_assign(std::string(name), value);
}

bool Animator::IsSet(std::string_view name) const {
    const auto found = m_switches.find(name);
    return found != m_switches.end() && found->second;
}

int Animator::Number(std::string_view name) const {
    const auto found = m_numbers.find(name);
    return found == m_numbers.end() ? 0 : found->second;
}

// Parameters are reset when the object is hidden.
void Animator::OnDisable() {
    m_switches.clear();
    m_turnedOn.clear();
}

void Animator::OnEnable() {
    m_triggers.clear();  // triggers set while the body was hidden are dropped
    Start("idle");
}

// True if the running clip ends in the next frame because its parameter was cleared, for example by a handler of its
// last event. Such a clip isn't repeated.
bool Animator::IsSwitchedOff() const {
    return IsSwitch(Clips()[RankOf(m_clip)]) && !IsSet(m_clip);
}

void Animator::Start(std::string_view clip) {
    m_clip = clip;
    m_time = 0;
    m_begun = false;
}

void Animator::OnAnimate() {
    if (IsSet("frozen")) return;
    const std::vector<Clip>& clips = Clips();
    const std::vector<std::string> triggers = std::exchange(m_triggers, {});
    const std::vector<std::string> turnedOn = std::exchange(m_turnedOn, {});

    // When the parameter of a running clip is cleared, the clip ends at once, and the one with the highest priority
    // among the remaining ones starts.
    const Clip& last = clips[RankOf(m_clip)];
    if (IsSwitchedOff() || (last.mode == Clip::Triggered && m_time >= last.length)) Start("idle");
    const int running = RankOf(m_clip);
    for (int rank = 0; rank <= running; ++rank) {
        const std::string& name = clips[rank].name;
        if (!IsSwitch(clips[rank]) || !IsSet(name)) continue;
        if (rank != running || std::find(turnedOn.begin(), turnedOn.end(), name) != turnedOn.end()) {
            Start(name);
            break;
        }
    }
    for (const std::string& trigger : triggers) {
        if (RankOf(trigger) <= RankOf(m_clip)) Start(trigger);
    }

    const Clip& clip = clips[RankOf(m_clip)];
    const float from = m_begun ? m_time : -1;
    m_begun = true;
    m_time += (unscaled ? Time::UnscaledDelta() : Time::Delta()) * speed;
    if (!Pass(clip, from, m_time)) return;
    const float again = clip.mode == Clip::Looping ? 0 : clip.repeatFrom;
    if (again < 0 || m_time < clip.length || IsSwitchedOff()) return;
    m_time = again + std::fmod(m_time - clip.length, clip.length - again);
    Pass(clip, again, m_time);
}

// Raises the events between two points in time. Returns false if a handler has destroyed the body or changed the clip.
bool Animator::Pass(const Clip& clip, float from, float to) {
    for (const Clip::Event& event : clip.events) {
        if (event.time <= from + Tolerance || event.time > to + Tolerance) continue;
        Raise(event);
        if (!Exists(this) || !IsActive() || m_clip != clip.name) return false;
    }
    return true;
}

void Animator::Raise(const Clip::Event& event) {
    const std::array hearers = {gameObject, root ? root : gameObject->Parent(), listener};
    for (size_t i = 0; i < hearers.size(); ++i) {
        GameObject* object = hearers[i];
        const auto before = hearers.begin() + i;
        if (!Exists(object) || std::find(hearers.begin(), before, object) != before) continue;
        const std::vector<Component*> components = object->Components();
        for (Component* component : components) {
            if (Exists(component))
                Guarded("OnAnimationEvent", [&] { component->OnAnimationEvent(event.name, event.number); });
        }
    }
}
