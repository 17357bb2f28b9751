#include "city/guide/DialogueManager.h"

#include "city/guide/Speaker.h"
#include "config/ConfigManager.h"
#include "config/city/DialogueConfig.h"
#include "platform/ui/Fade.h"
#include "platform/ui/UIRoot.h"

void DialogueItem::Show(const DialogueConfig& line) {
    gameObject->SetActive(true);
    Speak(*speech, line.name, line.prefabName, line.dialogue);
}

void DialogueManager::OnCreate() {
    OnClick(stage, {this, [this](GameObject*) { ShowNextDialogue(); }});
    stage->SetActive(false);
}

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
        if (!item) continue;
        (item == leftItem ? rightItem : leftItem)->Hide();
        stage->SetActive(true);
        Fade::Soften(stage);
        item->Show(line);
        return;
    }
    EndDialogue();
}

void DialogueManager::EndDialogue() {
    dialogueQueue.clear();
    stage->SetActive(false);
    if (const auto end = std::exchange(endAction, nullptr)) end();
}

static DialogueItem* AddItem(Layout& ui, Speech::Side side) {
    DialogueItem* item = nullptr;
    const float right = side == Speech::Side::Left ? 1.0f : -1.0f;
    ui.Stack(Screen::Full, Screen::Full, [&] {
        item = ui.Here()->Add<DialogueItem>();
        ui.AtEdge(Align::Middle, Align::End, right * 70, -240,
                  [&] { item->speech = Speech::Make(ui, 1060, 200, 36, side); });
        ui.On(item->speech->words->gameObject, right * 442, -66, [&] { ui.Text("▼", 24, Ink::Light); });
    });
    return item;
}

static const Template<DialogueManager> dialogue("Prefabs/UI/DialogueManager", [](DialogueManager& player, Layout& ui) {
    ui.Screen(20);                                             // drawing depth: in front of the health bars
    player.stage = ui.Stack(Screen::Full, Screen::Full, [&] {  // a tap anywhere on the screen continues
        ui.Here()->Add<Fade>();
        ::Sprite* black = ui.Sprite(Screen::Full, Screen::Full, Skin::Black);
        black->color = Ink::Night.WithAlpha(0);
        player.blackTween = black->gameObject->Add<TweenAlpha>();
        player.blackTween->from = 0;
        player.blackTween->to = 0.45f;
        player.leftItem = AddItem(ui, Speech::Side::Left);
        player.rightItem = AddItem(ui, Speech::Side::Right);
    });
    player.stage->name = "dialogue";
});
