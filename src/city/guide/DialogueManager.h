#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "app/ui/Speech.h"

struct DialogueConfig;

// One side of a dialogue: the speaker and his text.
class DialogueItem : public Component {
public:
    Speech* speech = nullptr;

    void Show(const DialogueConfig& line);
    void Hide() { gameObject->SetActive(false); }
};

// Plays a sequence of dialogue lines during a battle; a tap shows the next one.
class DialogueManager : public Component {
public:
    DialogueItem* leftItem = nullptr;
    DialogueItem* rightItem = nullptr;
    GameObject* dialogueArea =
        nullptr;  // a common tap area for both speakers, so that quick taps continue the dialogue
    TweenAlpha* blackTween = nullptr;

    // Calls onDialogueEnd once after the last line, or immediately if the sequence is empty.
    void StartDialogue(const std::vector<int>& sequence, std::function<void()> onDialogueEnd);
    void ShowNextDialogue();
    void EndDialogue();

private:
    void OnCreate() override;

    std::deque<const DialogueConfig*> dialogueQueue;
    std::function<void()> endAction;
};
