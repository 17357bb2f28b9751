#pragma once
#include <vector>

class Camera;
class Fighter;

// Interrupts the battle for an ultimate. While the player chooses its target, the game runs in slow motion and only
// possible targets can be tapped; an automatic cast waits for the same game time at full speed. During the cut-in the
// game is paused and a separate camera shows the caster. The skill buttons of the caster's side are disabled until the
// cut-in ends.
//
// Skills must change time scale, cameras, layers, picking and buttons only through this class: End() restores all of
// them, whatever ended the cast. Only one instance is active at a time.
class CastCutIn {
public:
    static constexpr float ChoiceTimeScale = 0.3f;  // speed of the slow motion

    CastCutIn() = default;
    CastCutIn(const CastCutIn&) = delete;
    ~CastCutIn() { End(); }

    static bool IsAnyRunning() { return runningCutIn != nullptr; }
    static bool IsRunningFor(const Fighter* caster) { return runningCutIn && runningCutIn->m_caster == caster; }
    bool IsRunning() const { return runningCutIn == this; }
    bool IsChoosingTarget() const { return m_isChoosingTarget; }
    bool IsPlayersChoice() const { return m_isPlayersChoice; }

    static bool IsChoosingTargetFor(const Fighter* caster) {
        return IsRunningFor(caster) && runningCutIn->m_isChoosingTarget;
    }

    void BeginTargetChoice(Fighter* caster, const std::vector<Fighter*>& possibleTargets, bool isPlayersChoice);
    void MarkTarget(Fighter* target);  // marks the only target of an automatic cast; null: none
    void EndTargetChoice();
    void BeginCutIn(int castType);  // pauses the game and plays the caster's animation
    void ApplyTimeScale();          // sets the time scale; called every frame, since resuming a paused game resets it
    void End();                     // does nothing if already ended

private:
    static inline CastCutIn* runningCutIn = nullptr;

    Fighter* m_caster = nullptr;
    std::vector<Fighter*> m_highlightedFighters;
    Fighter* m_markedTarget = nullptr;
    bool m_isPlayersChoice = false;
    Camera* m_battleCamera = nullptr;  // disabled during the cut-in
    unsigned m_previousPickLayers = 0;
    bool m_isChoosingTarget = false;
    bool m_isCutInVisible = false;
};
