/*
 * Creates the three displays of special battles and connects them to their data. For each of them
 * Create instantiates a template under the parent, and Init must follow to attach the source. The
 * boss display listens to health events and reads the fighter's attributes, while the clock and
 * the waves are pushed in through callbacks. The templates at the end fill the widget pointers
 * that Init and the callbacks use.
 */
#include "battle/ui/SpecialUI.h"

#include "app/GameFactory.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/Fighter.h"
#include "battle/flow/BattleTimeManager.h"
#include "battle/ui/BattleUI.h"
#include "battle/ui/MotionProgressBar.h"
#include "platform/ui/Layout.h"

template <class T>
static T* CreateOverlay(GameObject* parent, const char* name) {
    T* overlay = GameFactory::CreateUIOBJ<T>(name);
    GameFactory::InitWithParentTransform(overlay->gameObject, parent);
    return overlay;
}

// Replaces the display of the previous stage's boss.
SpecialBossUI* SpecialBossUI::Create(GameObject* parent) {
    // Has to run before the new display is created; otherwise the search would find that one too
    // and destroy it.
    for (const SpecialBossUI* previousBossUI : parent->FindAllInSubtree<SpecialBossUI>(true))
        Destroy(previousBossUI->gameObject);
    return CreateOverlay<SpecialBossUI>(parent, "SpecialBossUI");
}

void SpecialBossUI::Init(Fighter* boss) {
    m_boss = boss;
    nameLb->text = boss->attribute->name;
    icon->name = boss->attribute->iconName;
    // Fills the bar at once, as the events below report only later changes.
    ShowHp();
    using enum CustomEventType;
    // Gain, loss and death share one handler, because it reads the resulting health and doesn't
    // care which event came.
    for (const CustomEventType eventType : {Fighter_AddHp, Fighter_curHp_minus, Fighter_dead})
        EventManager::AddEventListener(eventType, {this, &SpecialBossUI::OnHpChange});
}

void SpecialBossUI::OnHpChange(BaseEventBody& info) {
    // The events aren't bound to one fighter, so those from other senders are dropped here.
    if (info.dispather() == m_boss) ShowHp();
}

void SpecialBossUI::ShowHp() {
    // Reads the current values instead of adding up changes, so repeated events can't make the bar
    // drift.
    hpBar->UpdateProgress(static_cast<float>(m_boss->attribute->curHp), static_cast<float>(m_boss->attribute->maxHp));
}

SpecialTimeUI* SpecialTimeUI::Create(GameObject* parent) {
    return CreateOverlay<SpecialTimeUI>(parent, "SpecialTimeUI");
}

void SpecialTimeUI::Init(BattleTimeManager* clock) {
    // The callback holds a plain pointer to this display, which therefore has to live as long as
    // the clock may call it. The time appears in seconds alone: 90 is shown as "90".
    clock->BindTimeChangeAction([this](int seconds) { timeLb->text = std::to_string(seconds); });
}

SpecialWaveUI* SpecialWaveUI::Create(GameObject* parent) {
    return CreateOverlay<SpecialWaveUI>(parent, "SpecialWaveUI");
}

void SpecialWaveUI::Init(BattleUI* ui) {
    // The callback is held by the BattleUI, so it can still reach this display while its object is
    // inactive and switch it on. Later calls only move the bar.
    gameObject->SetActive(false);
    ui->BindProgressShow([this](int cur, int max) {
        gameObject->SetActive(true);
        waveBar->Set(static_cast<float>(cur), static_cast<float>(max));
    });
}

static const Template<SpecialBossUI> bossUI("Prefabs/UI/SpecialBossUI", [](SpecialBossUI& overlay, Layout& ui) {
    ui.Size(356, 64);
    // The piece of 52 and the padding of 6 on two sides add up to the height of 64. In the row, 52
    // + 10 + 262 = 324 fits into the 344 left between the paddings.
    ui.Background(Skin::Note, {.width = 356, .height = 64, .padding = 6}, [&] {
        ui.Row({.gap = 10}, [&] {
            PieceWidget* piece = ui.Piece(52);
            piece->discMaterial = Ink::DiscMaterial::Lacquer;
            overlay.icon = piece;
            ui.Column({.gap = 5}, [&] {
                overlay.nameLb = ui.Label(20, 262, Theme::TextOnDark);
                overlay.hpBar = ui.Add<MotionProgressBar>(262.0f, 16.0f);
                overlay.hpBar->color = Color::Bytes(206, 62, 52);
                overlay.hpBar->isLord = true;
            });
        });
    });
});

static const Template<SpecialTimeUI> timeUI("Prefabs/UI/SpecialTimeUI", [](SpecialTimeUI& overlay, Layout& ui) {
    ui.Size(164, 52);
    ui.Background(Skin::Note, {.width = 164, .height = 52, .padding = 6}, [&] {
        ui.Row({.gap = 10, .padding = 12}, [&] {
            ui.Text("限时", 20, Color::Bytes(238, 196, 110));
            overlay.timeLb = ui.Label(34, 70, Theme::TextOnDark);
        });
    });
});

static const Template<SpecialWaveUI> waveUI("Prefabs/UI/SpecialWaveUI", [](SpecialWaveUI& overlay, Layout& ui) {
    ui.Size(178, 52);  // the wave display is as wide as the clock above it
    ui.At(0, 20, [&] { overlay.waveBar = ui.Bar(178, 12, Theme::Cost); });
});
