/*
 * Plays a queue of dialogue lines over the screen, with one speaker shown at a time, left or
 * right. StartDialogue fills the queue and shows the first line; each tap on the shared area calls
 * ShowNextDialogue, which ends the dialogue when the queue runs out. The template at the end
 * builds the parts that these methods work with.
 */
#include "city/guide/DialogueManager.h"

#include "city/guide/ShowSpeech.h"
#include "config/ConfigManager.h"
#include "config/city/DialogueConfig.h"
#include "platform/ui/Fade.h"
#include "platform/ui/HarmlessArea.h"
#include "platform/ui/UIRoot.h"

void DialogueItem::Show(const DialogueConfig& line) {
    gameObject->SetActive(true);
    ShowSpeech(*speech, line.name, line.prefabName, line.dialogue);
}

void DialogueManager::OnCreate() {
    OnClick(dialogueArea, {this, [this] { ShowNextDialogue(); }});
    dialogueArea->SetActive(false);
}

// Replaces a dialogue that is still running: its remaining lines and its end action are dropped,
// and that action isn't called. Ids without a config entry are left out.
void DialogueManager::StartDialogue(const std::vector<int>& sequence, std::function<void()> onDialogueEnd) {
    endAction = std::move(onDialogueEnd);
    dialogueQueue.clear();
    for (const int id : sequence) {
        if (const DialogueConfig* line = ConfigManager::dialogueData.GetConfigByID(id)) dialogueQueue.push_back(line);
    }
    blackTween->Restart();
    ShowNextDialogue();
}

void DialogueManager::ShowNextDialogue() {
    while (!dialogueQueue.empty()) {
        const DialogueConfig& line = *dialogueQueue.front();
        dialogueQueue.pop_front();
        DialogueItem* item = line.type == DialogueType::LeftBase    ? leftItem
                             : line.type == DialogueType::RightBase ? rightItem
                                                                    : nullptr;
        // A line of another type is passed over and the loop goes on, so each call either shows a
        // line or ends the dialogue.
        if (!item) continue;
        (item == leftItem ? rightItem : leftItem)->Hide();
        dialogueArea->SetActive(true);
        Fade::FadeChange(dialogueArea);
        item->Show(line);
        return;
    }
    EndDialogue();
}

void DialogueManager::EndDialogue() {
    dialogueQueue.clear();
    dialogueArea->SetActive(false);
    // endAction is emptied before the call, so the callback can start another dialogue without
    // losing the new end action, and a second EndDialogue doesn't call the old one again.
    if (const auto onEnd = std::exchange(endAction, nullptr)) onEnd();
}

static DialogueItem* BuildDialogueItem(Layout& ui, Speech::Side side) {
    DialogueItem* item = nullptr;
    const float towardsCenter = side == Speech::Side::Left ? 1.0f : -1.0f;
    ui.Stack(Screen::Full, Screen::Full, [&] {
        item = ui.Here()->Add<DialogueItem>();
        ui.AtEdge(Align::Middle, Align::End, towardsCenter * 70, -240,
                  [&] { item->speech = Speech::Make(ui, 1060, 200, 36, side); });
    });
    return item;
}

static const Template<DialogueManager> dialogue("Prefabs/UI/DialogueManager", [](DialogueManager& manager, Layout& ui) {
    ui.FullScreen(20);                                                 // drawing depth: in front of the health bars
    manager.dialogueArea = ui.Stack(Screen::Full, Screen::Full, [&] {  // a tap anywhere on the screen continues
        ui.Here()->Add<Fade>();
        ::Sprite* blackOverlay = ui.Sprite(Screen::Full, Screen::Full, Skin::Black);
        blackOverlay->color = Ink::Night.WithAlpha(0);
        manager.blackTween = blackOverlay->gameObject->Add<TweenAlpha>();
        manager.blackTween->from = 0;
        manager.blackTween->to = 0.45f;
        manager.leftItem = BuildDialogueItem(ui, Speech::Side::Left);
        manager.rightItem = BuildDialogueItem(ui, Speech::Side::Right);
    });
    manager.dialogueArea->name = "dialogue";
    manager.dialogueArea->Add<HarmlessArea>();
});
