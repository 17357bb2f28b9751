#pragma once
#include <vector>

class Camera;
class Fighter;

// A moment in which the battle waits for one caster. While he chooses a target, time crawls and taps reach only those
// who may be chosen; while his scene plays, time stands still and only a camera of the scene's own looks on. The skill
// buttons of his side rest for as long.
//
// Whoever takes time, camera, layers, picking or buttons takes them here: the end gives all of it back, however it
// comes. One runs at a time.
class Interlude {
public:
    Interlude() = default;
    Interlude(const Interlude&) = delete;
    ~Interlude() { End(); }

    static bool IsAnyRunning() { return running != nullptr; }
    bool IsRunning() const { return running == this; }
    bool IsChoosing() const { return m_choosing; }

    void BeginChoice(Fighter* caster, const std::vector<Fighter*>& choosable);
    void EndChoice();
    void BeginScene(int castType);  // the caster plays his clip in it
    void HoldTime();                // anew in each frame, since the end of a pause lets it run
    void End();                     // nothing for one that has ended

private:
    static inline Interlude* running = nullptr;

    Fighter* m_caster = nullptr;
    std::vector<Fighter*> m_marked;
    Camera* m_battleCamera = nullptr;  // that it switched off
    unsigned m_usualLayers = 0;
    bool m_choosing = false;
    bool m_inScene = false;
};
