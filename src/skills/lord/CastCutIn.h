#pragma once
#include <vector>

class Camera;
class Fighter;

// Interrupts the battle for an ultimate. While its target is chosen, the game runs in slow motion and only possible
// targets can be tapped; during the cut-in the game is paused and a separate camera shows the caster. The skill buttons
// of the caster's side are disabled until the cut-in ends.
//
// Skills must change time scale, cameras, layers, picking and buttons only through this class: End() restores all of
// them, whatever ended the cast. Only one instance is active at a time.
class CastCutIn {
public:
    CastCutIn() = default;
    CastCutIn(const CastCutIn&) = delete;
    ~CastCutIn() { End(); }

    static bool IsAnyRunning() { return runningCutIn != nullptr; }
    static bool IsRunningFor(const Fighter* caster) { return runningCutIn && runningCutIn->m_caster == caster; }
    bool IsRunning() const { return runningCutIn == this; }
    bool IsChoosingTarget() const { return m_isChoosingTarget; }

    void BeginTargetChoice(Fighter* caster, const std::vector<Fighter*>& possibleTargets);
    void EndTargetChoice();
    void BeginCutIn(int castType);  // pauses the game and plays the caster's animation
    void ApplyTimeScale();          // sets the time scale; called every frame, since resuming a paused game resets it
    void End();                     // does nothing if already ended

private:
    static inline CastCutIn* runningCutIn = nullptr;

    Fighter* m_caster = nullptr;
    std::vector<Fighter*> m_highlightedFighters;
    Camera* m_battleCamera = nullptr;  // disabled during the cut-in
    unsigned m_previousPickLayers = 0;
    bool m_isChoosingTarget = false;
    bool m_isCutInVisible = false;
};
