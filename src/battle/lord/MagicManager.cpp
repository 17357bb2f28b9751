/*
 * Holds one side's mana as a fraction-carrying number and reports it in whole units through
 * Lord_Mana_Change. OnFrame adds battle time while a fight runs and nothing freezes it; refills,
 * kills and costs go through ChangeMana, which clamps and reports. The Init with an owner must
 * come before Start_Fight, since OnFightStart freezes the mana if there is no lord configuration.
 */
#include "battle/lord/MagicManager.h"

#include <algorithm>
#include <cmath>

#include "app/GameFactory.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/flow/BattleManager.h"
#include "battle/lord/Lord.h"
#include "battle/ui/ManaDrop.h"
#include "config/battle/BattleConfig.h"
#include "platform/ui/Layout.h"

static constexpr float MinSecondsPerMana =
    0.01f;  // mana only regenerates if mana_Increase (seconds per unit) is above this

void MagicManager::Init() {
    using enum CustomEventType;
    EventManager::AddEventListener(Start_Fight, {this, &MagicManager::OnFightStart});
    for (const CustomEventType end : {Stage_Completed, Battle_Lose, Battle_Win})
        EventManager::AddEventListener(end, {this, &MagicManager::OnFightEnd});
    EventManager::AddEventListener(Fighter_WipeOut, {this, &MagicManager::OnWipeOut});
    EventManager::AddEventListener(Fighter_dead, {this, &MagicManager::OnFighterDead});
}

void MagicManager::Init(Lord* owner, int maxManaCount) {
    m_owner = owner;
    // Copied from the owner because OnFighterDead still needs the side after his death, when
    // m_owner is null.
    initSide = owner->initSide;
    m_config = std::dynamic_pointer_cast<LordBattleAttribute>(owner->attribute);
    m_maxManaCount = maxManaCount;
    mana = static_cast<float>(std::clamp(m_config ? m_config->init_Mana : 0, 0, maxManaCount));
    SetManaFrozen(false);
    OnCurManaChange();
}

// The tolerance corrects the rounding error of the added time steps.
int MagicManager::curMana() const {
    // A sum of 2.9996 counts as 3, while 2.99 remains 2.
    return std::min(m_maxManaCount, static_cast<int>(std::floor(mana + 0.001f)));
}

void MagicManager::OnFrame() {
    if (!startCharge || frozen || mana >= static_cast<float>(m_maxManaCount)) return;
    // startCharge is set only with a configuration whose mana_Increase is above MinSecondsPerMana,
    // so neither the pointer nor the divisor needs a check here. With mana_Increase 2, a step of
    // 0.1 seconds adds 0.05, or one unit in 20 frames.
    mana += BattleManager::instance()->GetDeltaTime() / m_config->mana_Increase;
    // Listeners hear only of whole units, whereas the drops fill a little each frame.
    if (curMana() != preMana) OnCurManaChange();
    ShowCharge();
}

void MagicManager::ChangeMana(float units) {
    mana = std::clamp(mana + units, 0.0f, static_cast<float>(m_maxManaCount));
    OnCurManaChange();
}

void MagicManager::Recovery(float num) {
    ChangeMana(num);
}

void MagicManager::CostMana(int cost) {
    // The tolerance of curMana also applies here: 2.9995 pays a cost of 3, and the clamp in
    // ChangeMana turns the remaining -0.0005 into 0.
    if (IsManaEnough(cost)) ChangeMana(-static_cast<float>(cost));
}

void MagicManager::OnCurManaChange() {
    // Stored before the event goes out, as it is both the reported value and the one OnFrame
    // compares with.
    preMana = curMana();
    ShowCharge();
    EventManager::DispatchEvent(BaseEventBody(CustomEventType::Lord_Mana_Change, this, nullptr, {}, preMana));
}

void MagicManager::ShowCharge() {
    // Each drop shows its own unit: at 2.4 the first two are full, the third is about 0.4 full and
    // the rest are empty.
    for (size_t i = 0; i < manaList.size(); ++i)
        manaList[i]->fill = std::clamp(mana + 0.001f - static_cast<float>(i), 0.0f, 1.0f);
}

// --- Regeneration

void MagicManager::OnFightStart() {
    if (m_config && m_config->mana_Increase > MinSecondsPerMana)
        startCharge = true;
    else
        SetManaFrozen(true);
}

void MagicManager::OnFightEnd() {
    if (m_config && m_config->mana_recover_changeStage > 0) Recovery(m_config->mana_recover_changeStage);
    startCharge = false;
}

// Counts a killed enemy. This event comes before the battle checks whether the stage is over, so that the last kill
// counts. Enemies who die before they have reached their positions only raise Fighter_dead.
void MagicManager::OnWipeOut(BaseEventBody& info) {
    // Has to run before the enemy is recorded, or OnFighterDead would find the entry and skip the
    // kill.
    OnFighterDead(info);
    m_countedDeadEnemies.push_back(info.dispather());
}

void MagicManager::OnFighterDead(BaseEventBody& info) {
    const auto* fighter = dynamic_cast<const Fighter*>(info.dispather());
    // A recorded enemy was already counted by OnWipeOut. Its entry is used up by the Fighter_dead
    // that follows.
    if (!fighter || std::erase(m_countedDeadEnemies, info.dispather()) > 0) return;
    if (fighter == m_owner) {
        // A null owner also keeps RunManaFreeze from lifting the freeze once its time is over.
        m_owner = nullptr;
        SetManaFrozen(true);
        ChangeMana(-mana);
    } else if (fighter->curSide != initSide && m_config && m_config->mana_kill_recovery > 0) {
        Recovery(m_config->mana_kill_recovery);
    }
}

void MagicManager::SetManaFrozen(bool value) {
    frozen = value;
    for (ManaDrop* drop : manaList) drop->frozen = value;
    if (frozenSp) frozenSp->SetActive(value);
}

// Adds to the time left, so 2 more seconds on a remaining 1 make 3, and the running routine picks
// them up. The max drops the small negative rest of an earlier freeze. A second routine would
// count the time down twice as fast.
void MagicManager::FrozenMagicInDuration(float duraion) {
    const bool isAlreadyFrozen = frozenTime > 0;
    frozenTime = std::max(frozenTime, 0.0f) + duraion;
    if (!isAlreadyFrozen && frozenTime > 0) StartRoutine(RunManaFreeze());
}

Routine MagicManager::RunManaFreeze() {
    SetManaFrozen(true);
    OnCurManaChange();
    while (frozenTime > 0) {
        frozenTime -= BattleManager::instance()->GetDeltaTime();
        co_await NextFrame();
    }
    if (!Exists(m_owner) || !m_owner->IsSelfValid()) co_return;
    SetManaFrozen(false);
    OnCurManaChange();
}

// --- Widget template of the mana display

MagicManager* GameFactory::CreateMagicManager(GameObject* parent, bool isVisible) {
    // Both templates create the same component. The invisible one leaves manaList empty and
    // frozenSp null, so the mana works the same with nothing to draw.
    auto* manager = CreateUIOBJ<MagicManager>(isVisible ? "MagicManager" : "InvisibleMagicManager");
    InitWithParentTransform(manager->gameObject, parent);
    return manager;
}

static const Template<MagicManager> visible("Prefabs/UI/MagicManager", [](MagicManager& manager, Layout& ui) {
    ui.Size(240, 34);
    ui.Row({.gap = 2}, [&] {
        manager.manaList =
            ui.Repeat(BattleConfig::DefaultMaxManaCount, [&](int) { return ui.Add<ManaDrop>(26.0f, 32.0f); });
    });
    manager.frozenSp = ui.At(0, 0, [&] {
        ui.Background(Skin::Note, {.padding = 6}, [&] { ui.Text("封", 20, Color::Bytes(176, 214, 240)); });
    });
    manager.frozenSp->SetActive(false);
});

static const Template<MagicManager> invisible("Prefabs/UI/InvisibleMagicManager", [](MagicManager&) {});
