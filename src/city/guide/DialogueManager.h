#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "app/ui/Speech.h"

struct DialogueConfig;

// One side of a dialogue: who stands there, and what he says.
class DialogueItem : public Component {
public:
    Speech* speech = nullptr;

    void Show(const DialogueConfig& line);
    void Hide() { gameObject->SetActive(false); }
};

// Plays a sequence of spoken lines over a battle; a tap brings the next one.
class DialogueManager : public Component {
public:
    DialogueItem* leftItem = nullptr;
    DialogueItem* rightItem = nullptr;
    GameObject* stage = nullptr;  // takes the taps for both, so that quick ones lead on from speaker to speaker
    TweenAlpha* blackTween = nullptr;

    // Calls back once after the last line, at once when there is none.
    void StartDialogue(const std::vector<int>& sequence, std::function<void()> onDialogueEnd);
    void ShowNextDialogue();
    void EndDialogue();

private:
    void OnCreate() override;

    std::deque<const DialogueConfig*> dialogueQueue;
    std::function<void()> endAction;
};
