/*
 * Springs a stage's ambush and shows the player a warning about it. When a stage starts, its
 * record is kept and the trigger chosen; the handlers for wounds and deaths then wait for their
 * condition and call the spawning step, which closes the trigger at once. Each ambusher is created
 * by the callback of his appearance effect and joins the battle through BattleManager. Shortly
 * afterwards an event tells the warning panel to slide in, and a tap or a timer sends it out
 * again.
 */
#include "battle/flow/AmbushManager.h"

#include "app/EngineUtils.h"
#include "app/GameFactory.h"
#include "app/fx/EffectController.h"
#include "app/fx/EffectPool.h"
#include "battle/BattleInfo.h"
#include "battle/fighter/Fighter.h"
#include "battle/fighter/FighterView.h"
#include "battle/flow/BattleManager.h"
#include "battle/lord/Lord.h"
#include "platform/base/Random.h"
#include "platform/ui/Layout.h"
#include "platform/ui/Screen.h"
#include "skills/HaloSkill.h"

static constexpr const char* appearEffect = "AmbushSummon";

void AmbushManager::Init() {
    EventManager::AddEventListener(CustomEventType::Stage_Start, {this, &AmbushManager::OnStageStart});
    EventManager::AddEventListener(CustomEventType::Fighter_dead, {this, &AmbushManager::OnDeath});
    EventManager::AddEventListener(CustomEventType::Fighter_curHp_minus, {this, &AmbushManager::OnHurt});
    // Each of these events clears curStageInfo, which also cancels spawns and warnings that are
    // still pending.
    for (const CustomEventType end : FightEndEvents)
        EventManager::AddEventListener(end, {this, &AmbushManager::OnStageEnd});
}

void AmbushManager::OnStageStart(BaseEventBody& info) {
    curStageInfo = info.eventData().Record<NormalModeStageInfo>();
    // A stage without ambushers counts as already ambushed, so the handlers for wounds and deaths
    // return at once.
    isAmbushed = !curStageInfo || curStageInfo->ambushEnemyList.empty();
    // BattleManager sends Stage_Start after creating the enemy squad, so this count is complete. A
    // lone enemy needs the health trigger, because his death would leave the enemy list empty and
    // could complete the stage.
    useTriggerHp =
        BattleManager::instance()->GetEnemyFighterList(BattleSide::User, FighterAttackType::None).size() <= 1;
    if (!isAmbushed && useTriggerHp) triggerHp = Random::Fraction(0.5f, 0.9f);
}

void AmbushManager::OnHurt(BaseEventBody& info) {
    const auto* fighter = dynamic_cast<Fighter*>(info.dispather());
    if (isAmbushed || !useTriggerHp || !fighter || fighter->IsOnUserSide()) return;
    const FighterBattleAttribute& record = *fighter->attribute;
    // With triggerHp 0.6 and maxHp 1000, the first hit that leaves 600 or less springs the ambush.
    if (static_cast<float>(record.curHp) <= triggerHp * static_cast<float>(record.maxHp)) AppearAmbush();
}

void AmbushManager::OnDeath(BaseEventBody& info) {
    const auto* fighter = dynamic_cast<Fighter*>(info.dispather());
    if (!isAmbushed && !useTriggerHp && fighter && !fighter->IsOnUserSide()) AppearAmbush();
}

void AmbushManager::AppearAmbush() {
    if (!curStageInfo) return;
    // Set before anything spawns, so that further hits or deaths can't spring it twice.
    isAmbushed = true;
    const std::vector<GameObject*>& spawnPoints = BattleManager::instance()->GetCurAmbushPosition();
    const FighterAttributeList& ambushers = curStageInfo->ambushEnemyList;
    // The smallest limit wins: six ambushers and five spawn points still give four fighters.
    for (size_t i = 0; i < ambushers.size() && i < maxAmbushPerStage && i < spawnPoints.size(); ++i) {
        // Ambushers who haven't appeared yet are cancelled at the end of the stage.
        const auto spawnAmbusher = [this, i, stage = curStageInfo, spawnPoint = spawnPoints[i]] {
            // The lambda shares ownership of the stage record, so comparing the pointers stays
            // valid after the stage has ended. Indices 0 and 1 go for the lord.
            if (curStageInfo == stage) CreateAmbushFighter(*stage->ambushEnemyList[i], *spawnPoint, i < attackLordCnt);
        };
        EffectPool::GetEffect(appearEffect)->ShowAt(spawnPoints[i], {}, spawnAmbusher);
    }
    const auto showWarning = [this, stage = curStageInfo] {
        if (curStageInfo == stage) EventManager::DispatchSimpleEvent(CustomEventType::Ambush_Coming);
    };
    // Game time: the tutorial that the warning starts must not open over the pause menu.
    StartRoutine(EngineUtils::TimeCountDown(0.2f, showWarning));
}

void AmbushManager::CreateAmbushFighter(const FighterBattleAttribute& record, const GameObject& spawnPoint,
                                        bool attacksLord) {
    BattleManager& battle = *BattleManager::instance();
    Fighter* fighter = GameFactory::CreateFighter(record.prefabName);
    fighter->Init(record.Clone(), BattleSide::Enemy, spawnPoint.Position(), spawnPoint.Rotation(), nullptr, false);
    fighter->view->AppearInRing();
    // Needs the attributes set by Init, and puts the ambusher on the enemy lists, so he counts
    // towards clearing the stage.
    battle.Register(fighter);
    battle.SetFighterScale(*fighter, false);
    // userLord is null if the lord is dead or absent; then the ambusher looks for a target
    // himself.
    if (attacksLord && battle.userLord) {
        fighter->target = battle.userLord;
        fighter->stateMachine->ChangeToState(FighterNormalAttack());
    } else {
        fighter->stateMachine->ChangeToState(FighterSearchTarget());
    }
    for (HaloSkill* aura : FindComponents<HaloSkill>()) aura->OnAmbusherJoined(fighter);
}

// --- Warning about an ambush

void AmbushGuide::Init() {
    EventManager::AddEventListener(CustomEventType::Ambush_Coming, {this, &AmbushGuide::OnAmbush});
    OnClick(viewObj, {this, [this] { Hide(); }});
    tween->onFinished.Add({this, &AmbushGuide::OnMoveFinished});
    viewObj->SetActive(false);
}

void AmbushGuide::OnAmbush() {
    // A second event while the panel is visible neither restarts the movement nor extends the
    // timer.
    if (std::exchange(isShow, true)) return;
    viewObj->SetActive(true);
    tween->Restart();
    StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(duration, [this] { Hide(); }), "Hide");
}

void AmbushGuide::Hide() {
    if (!std::exchange(isShow, false)) return;
    // Otherwise, after an early tap, the old timer could close the next warning too soon.
    StopRoutines("Hide");
    tween->PlayBackward();
}

void AmbushGuide::OnMoveFinished() {
    // After the slide out, isShow is false and the panel is switched off. If a new warning has set
    // it again meanwhile, the panel stays.
    if (!isShow) viewObj->SetActive(false);
}

static const Template<AmbushGuide> ambushGuide("Prefabs/UI/AmbushGuide", [](AmbushGuide& guide, Layout& ui) {
    constexpr float Width = 380, Height = 76;  // between the names of cast skills
    ui.Size(Width, Height);
    guide.viewObj = ui.Background(
        Skin::Note, {.width = Width, .height = Height, .align = Align::Middle, .crossAlign = Align::Middle},
        [&] { ui.Text("小心！敌军伏兵杀出！", 34, Theme::Bad); });
    guide.tween = guide.viewObj->Add<TweenPosition>();
    // Half the screen plus half the panel: for a width of 1280, x is 830 and the panel's left edge
    // is at 640, just outside.
    guide.tween->from = {(Screen::MaxSize.x + Width) / 2, 0, 0};
});
