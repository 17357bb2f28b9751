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

int ClipPriorityOf(std::string_view name) {  // the number of clips if there is none with this name
    const auto& clips = Clips();
    const auto found = std::find_if(clips.begin(), clips.end(), [&](const Clip& clip) { return clip.name == name; });
    return static_cast<int>(found - clips.begin());
}

// Whether the clip plays while its parameter is set. The idle clip plays whenever no other one does.
bool PlaysWhileParameterSet(const Clip& clip) {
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
    if (value && !IsParameterSet(name)) m_newlySetParameters.emplace_back(name);
    m_boolParameters.insert_or_assign(std::string(name), value);
}

void Animator::SetIntParameter(std::string_view name, int value) {
    m_intParameters.insert_or_assign(std::string(name), value);
}

bool Animator::IsParameterSet(std::string_view name) const {
    const auto found = m_boolParameters.find(name);
    return found != m_boolParameters.end() && found->second;
}

int Animator::IntParameter(std::string_view name) const {
    const auto found = m_intParameters.find(name);
    return found == m_intParameters.end() ? 0 : found->second;
}

// Parameters are reset when the object is hidden.
void Animator::OnDisable() {
    m_boolParameters.clear();
    m_newlySetParameters.clear();
}

void Animator::OnEnable() {
    m_triggers.clear();  // triggers set while the body was hidden are dropped
    Start("idle");
}

// True if the running clip ends in the next frame because its parameter was cleared, for example by a handler of its
// last event. Such a clip isn't repeated.
bool Animator::IsClipParameterCleared() const {
    return PlaysWhileParameterSet(Clips()[ClipPriorityOf(m_clipName)]) && !IsParameterSet(m_clipName);
}

void Animator::Start(std::string_view clip) {
    m_clipName = clip;
    m_clipSeconds = 0;
    m_hasRaisedStartEvents = false;
}

void Animator::OnAnimate() {
    if (IsParameterSet("frozen")) return;
    const std::vector<Clip>& clips = Clips();
    const std::vector<std::string> triggers = std::exchange(m_triggers, {});
    const std::vector<std::string> newlySetParameters = std::exchange(m_newlySetParameters, {});

    // When the parameter of a running clip is cleared, the clip ends at once, and the one with the highest priority
    // among the remaining ones starts.
    const Clip& previousClip = clips[ClipPriorityOf(m_clipName)];
    if (IsClipParameterCleared() || (previousClip.mode == Clip::Triggered && m_clipSeconds >= previousClip.length))
        Start("idle");
    const int runningClipPriority = ClipPriorityOf(m_clipName);
    for (int rank = 0; rank <= runningClipPriority; ++rank) {
        const std::string& name = clips[rank].name;
        if (!PlaysWhileParameterSet(clips[rank]) || !IsParameterSet(name)) continue;
        if (rank != runningClipPriority ||
            std::find(newlySetParameters.begin(), newlySetParameters.end(), name) != newlySetParameters.end()) {
            Start(name);
            break;
        }
    }
    for (const std::string& trigger : triggers) {
        if (ClipPriorityOf(trigger) <= ClipPriorityOf(m_clipName)) Start(trigger);
    }

    const Clip& clip = clips[ClipPriorityOf(m_clipName)];
    const float startTime = m_hasRaisedStartEvents ? m_clipSeconds : -1;
    m_hasRaisedStartEvents = true;
    m_clipSeconds += (usesUnscaledTime ? Time::UnscaledDelta() : Time::Delta()) * speed;
    if (!RaiseEvents(clip, startTime, m_clipSeconds)) return;
    const float restartTime = clip.mode == Clip::Looping ? 0 : clip.loopStartTime;
    if (restartTime < 0 || m_clipSeconds < clip.length || IsClipParameterCleared()) return;
    m_clipSeconds = restartTime + std::fmod(m_clipSeconds - clip.length, clip.length - restartTime);
    RaiseEvents(clip, restartTime, m_clipSeconds);
}

// Raises the events between two points in time. Returns false if a handler has destroyed the body or changed the clip.
bool Animator::RaiseEvents(const Clip& clip, float from, float to) {
    for (const Clip::Event& event : clip.events) {
        if (event.time <= from + Tolerance || event.time > to + Tolerance) continue;
        RaiseEvent(event);
        if (!Exists(this) || !IsActive() || m_clipName != clip.name) return false;
    }
    return true;
}

void Animator::RaiseEvent(const Clip::Event& event) {
    const std::array receivers = {gameObject, eventRoot ? eventRoot : gameObject->Parent(), listener};
    for (size_t i = 0; i < receivers.size(); ++i) {
        GameObject* object = receivers[i];
        const auto before = receivers.begin() + i;
        if (!Exists(object) || std::find(receivers.begin(), before, object) != before) continue;
        const std::vector<Component*> components = object->Components();
        for (Component* component : components) {
            if (Exists(component))
                CallSafely("OnAnimationEvent", [&] { component->OnAnimationEvent(event.name, event.number); });
        }
    }
}
