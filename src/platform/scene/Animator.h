#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/scene/Component.h"

// One clip of the table that all bodies share: its length, whether it starts over, its events and when they are due.
struct Clip {
    struct Event {
        float time;
        std::string name;
        int number = 0;
    };
    std::string name;
    float length = 1;
    bool loops = false;
    std::vector<Event> events;
    float repeatFrom = -1;  // while its switch stays on, the part from here on repeats
};

// Runs the clips of a body and raises their events, also when nothing is drawn. Parameters are read at the next step.
// A clip gives way only to a stronger one: dead, win, stun, transform, shout, cast, attack, underAttack, run, idle.
// A trigger that finds a stronger clip is dropped; one fired again starts its own anew.
class Animator : public Component {
public:
    float speed = 1;
    bool unscaled = false;

    void Trigger(std::string_view name);
    void ResetTrigger(std::string_view name);
    void Set(std::string_view name, bool value);
    void SetNumber(std::string_view name, int value);
    bool IsSet(std::string_view name) const;
    int Number(std::string_view name) const;

    const std::string& Current() const { return m_clip; }  // the name of the clip that runs
    float Elapsed() const { return m_time; }

    // Who hears the events, each once: the components of its own object, of the body's root, however deep the model
    // hangs below it (the object above unless it is set), and of one more: a beast's lord.
    GameObject* root = nullptr;
    GameObject* listener = nullptr;

    void OnAnimate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Start(std::string_view clip);
    bool Pass(const Clip& clip, float from, float to);
    void Raise(const Clip::Event& event);

    std::map<std::string, bool, std::less<>> m_switches;
    std::map<std::string, int, std::less<>> m_numbers;
    std::vector<std::string> m_triggers;
    std::vector<std::string> m_turnedOn;
    std::string m_clip = "idle";
    float m_time = 0;
    bool m_begun = false;  // the events at its very beginning were raised
};
