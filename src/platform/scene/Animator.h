#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/scene/Component.h"

// One animation clip, shared by all bodies: length, looping and events.
struct Clip {
    enum Mode {
        Triggered,  // plays once after a trigger
        Held,       // plays while the parameter with its name is set, and stays at its end
        Looping,    // repeats while its parameter is set
    };
    struct Event {
        float time;
        std::string name;
        int number = 0;
    };
    std::string name;
    float length = 1;
    Mode mode = Triggered;
    std::vector<Event> events;
    float loopStartTime = -1;  // for held clips: start of the part that is repeated
};

// Plays the clips of a body and raises their events, even if nothing is drawn. Parameters are evaluated in the next
// frame. A clip can only be interrupted by one with higher priority: dead, win, stun, transform, shout, cast, attack,
// underAttack, run, idle. A trigger is dropped while a clip of higher priority runs; triggering the running clip
// restarts it.
class Animator : public Component {
public:
    float speed = 1;
    bool usesUnscaledTime = false;

    void Trigger(std::string_view name);
    void ResetTrigger(std::string_view name);
    void Set(std::string_view name, bool value);
    void SetIntParameter(std::string_view name, int value);
    bool IsParameterSet(std::string_view name) const;
    int IntParameter(std::string_view name) const;

    const std::string& Current() const { return m_clipName; }  // name of the running clip
    float ClipSeconds() const { return m_clipSeconds; }

    // Receivers of the events: the components of this object, of eventRoot (the parent object by default) and of
    // listener, which a beast sets to its lord. Each component is called once.
    GameObject* eventRoot = nullptr;
    GameObject* listener = nullptr;

    void OnAnimate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Start(std::string_view clip);
    bool IsClipParameterCleared() const;
    bool RaiseEvents(const Clip& clip, float from, float to);
    void RaiseEvent(const Clip::Event& event);

    std::map<std::string, bool, std::less<>> m_boolParameters;
    std::map<std::string, int, std::less<>> m_intParameters;
    std::vector<std::string> m_triggers;
    std::vector<std::string> m_newlySetParameters;
    std::string m_clipName = "idle";
    float m_clipSeconds = 0;
    bool m_hasRaisedStartEvents = false;  // whether the clip's events at time 0 were raised
};
