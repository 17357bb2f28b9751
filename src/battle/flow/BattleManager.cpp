/*
 * Runs a battle from set-up to the return to the city. Init builds the player's squad, mana and
 * clock, then starts the first stage. In each stage enemies are created, everyone runs to his
 * position, and a banner and perhaps a dialogue lead to the fight. Deaths shrink the fighter
 * lists, and the check after them loses the battle, offers the next stage or wins. Whatever ends
 * the battle goes through SendBattleResult, which accepts only the first result; the server's
 * reply then opens the result screen. The fighter lists and both lord pointers are shared state
 * and must change together.
 */
#include "battle/flow/BattleManager.h"

#include <algorithm>

#include "app/EngineUtils.h"
#include "app/GameFactory.h"
#include "app/fx/EffectPool.h"
#include "app/sound/BGMManager.h"
#include "app/sound/SoundManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/casting/SimpleFighterSKillAI.h"
#include "battle/casting/StrategyExcutor.h"
#include "battle/casting/UserAutoPlay.h"
#include "battle/fighter/Fighter.h"
#include "battle/fighter/FighterPool.h"
#include "battle/fighter/Projectile.h"
#include "battle/flow/BattleSceneConfig.h"
#include "battle/flow/BattleTimeManager.h"
#include "battle/loot/BaseLootManager.h"
#include "battle/lord/Lord.h"
#include "battle/lord/LordUI.h"
#include "battle/lord/MagicManager.h"
#include "battle/ui/BattleUI.h"
#include "battle/ui/SkillUI.h"
#include "battle/ui/SpecialUI.h"
#include "city/features/NewFeatureOpenManager.h"
#include "city/guide/DialogueManager.h"
#include "city/guide/GuideManager.h"
#include "config/ConfigManager.h"
#include "game/GameManager.h"
#include "login/payment/ChargeMgr.h"
#include "net/Net.h"
#include "net/records/NetAwards.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/base/StableSort.h"
#include "platform/scene/Collisions.h"
#include "platform/scene/Time.h"
#include "platform/ui/Button.h"
#include "platform/ui/Clicks.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Tween.h"
#include "player/FighterInfo.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "skills/BaseSkill.h"

static constexpr int MinVipForSuperSpeed = 2;  // VIP level that unlocks the two highest speeds
static constexpr float AutoLeaveSeconds = 30;  // seconds until the scene is left automatically
static constexpr float QuitResultDelay = 0.2f;
// Indexed by BattleSpeedLevel, so the order must match that enum.
static constexpr float GameSpeeds[] = {BattleManager::GameSpeed, 1.5f, 1.8f, 2.2f};  // battle time per real time

static GameObject* GameObjectOf(const Component* component) {
    return component ? component->gameObject : nullptr;
}

BattleManager* BattleManager::instance() {
    // Searches the scene if no manager has set itself in Init yet. The result can be null.
    if (!m_instance) m_instance = FindComponent<BattleManager>();
    return m_instance.Get();
}

// --- Set-up and clean-up: sound, pause menu, mana, time limit, automatic play

void BattleManager::Init() {
    m_instance = this;
    InitGameSpeed();
    InitSound();
    EventManager::AddEventListener(CustomEventType::Fighter_dead, {this, &BattleManager::OnFighterDie});
    EventManager::AddEventListener(CustomEventType::Fighter_Ready, {this, &BattleManager::OnFighterReady});
    BindButtonHandlers();
    curBattleConfig = GameManager::m_instance->curBattleConfig;
    if (curBattleConfig && curBattleConfig->specialUIType == SpecialUI::Wave)
        SpecialWaveUI::Create(bUI->specialUIPos)->Init(bUI);
    if (!FindComponent<BaseLootManager>()) {  // no loot in this mode
        for (const auto& loot : bUI->loot) loot.counter->Parent()->Parent()->SetActive(false);
    }
    InitPauseMenu();
    // Must come before the next two steps: it creates the squad and with it userLord, which the
    // mana needs, and sets m_info, which holds the time limit.
    InitMode();
    InitMagicManager();
    InitBattleTime();
    ShowStartBattle();
}

void BattleManager::Despose() {
    // A newer manager that has already set itself as the instance must not be cleared by the old
    // one.
    if (m_instance == this) m_instance = nullptr;
    EffectPool::Depose();
    ProjectilePool::Depose();
    FighterPool::Depose();
    // Pause and speed are global, so without these two lines the next scene would inherit them.
    Time::Resume();
    Time::SetSpeed(1);
    DesposeMode();
}

void BattleManager::InitSound() {
    if (BGMManager::Instance()) BGMManager::Instance()->Stop();
    SoundManager::Mute = GameManager::m_instance->Mute;
    SoundManager::SceneSoundGroup = sceneConfig->battleAudioGroupName;
}

void BattleManager::InitPauseMenu() {
    bUI->InitPauseAction(
        true, [this] { QuitBattle(); }, [this] { OnResume(); }, [this] { OnRestart(); });
}

void BattleManager::InitMode() {
    LoadBattleBG();
    // The cast gives null for a missing set-up and for one of another type. The stage queue then
    // stays empty, and StartNewStage returns to the city.
    m_info = std::dynamic_pointer_cast<NormalModeBattleInfo>(GameManager::m_instance->curBattleInfo);
    if (!m_info) {
        Log::Error("a battle without a set-up");
        return;
    }
    // Stages are popped from this copy, while m_info keeps the full queue.
    curStageQueue = m_info->stageQueue;
    maxStage = static_cast<int>(curStageQueue.size());
    bUI->ShowStageProgress(1, maxStage);
    // Fills userFighterList, which the bonuses, the star record and the plan executor below read.
    CreateUserSquad(m_info->allUserFighterList);
    AddZhenFaAndJiBanToFighterList(userFighterList, m_info->UserZhenFaAttribute.get(), m_info->AllActiveJiBan);
    starRecorder.emplace().StartRecord(userFighterList);
    InitUserAutoPlay(m_info->userStrategy);
    TakeOverAutoPlay();
}

void BattleManager::InitMagicManager() {
    // The lord is the one who casts with mana, so a squad without him gets no magic manager.
    if (!userLord) return;
    if (!userMagicManager) userMagicManager = GameFactory::CreateMagicManager(bUI->magicManagerPostion, true);
    userMagicManager->Init(userLord, BattleConfig::DefaultMaxManaCount);
}

int BattleManager::battleTime() const {
    return m_info ? m_info->battleTime : 0;
}

void BattleManager::InitBattleTime() {
    BattleTimeManager* clock = sceneConfig->battleTimeManager;
    if (!clock) return;
    if (curBattleConfig && curBattleConfig->specialUIType == SpecialUI::Time)
        SpecialTimeUI::Create(bUI->specialUIPos)->Init(clock);
    // When the time is up the battle is lost, unless a result already stands.
    clock->Init(battleTime(), bUI, [this] { SendBattleResult(BattleResult::Lose); });
}

// The executor gets a copy of the cast plan, since it removes dead fighters from it, and the original may be used
// again.
StrategyExcutor* BattleManager::CreatePlanExecutor(BattleSide side, const BattleStrategy& plan) {
    auto* executor = GameObject::CreateWith<StrategyExcutor>("strategy", gameObject);
    // The enemy lord may be an ordinary Fighter with the rank of lord; the cast then passes null.
    executor->Init(side, plan.Clone(), GetFriendFighterList(side, FighterAttackType::None),
                   dynamic_cast<Lord*>(GetFriendLord(side)), BothSidesFollowPlans());
    return executor;
}

void BattleManager::InitUserAutoPlay(const std::shared_ptr<BattleStrategy>& strategy) {
    if (!strategy || userAutoPlay) return;
    StrategyExcutor* executor = CreatePlanExecutor(BattleSide::User, *strategy);
    userAutoPlay = GameObject::CreateWith<UserAutoPlay>("UserAutoPlay", gameObject);
    // Bound before any switching, so that the display also hears of the switch made a few lines
    // below.
    userAutoPlay->BindSwitchChange({bUI, &BattleUI::ShowAutoPlay});
    userAutoPlay->Init(executor);
    // The exchange uses up the wish of OnRestart, so it affects one battle only.
    if (std::exchange(m_restartsWithAutoPlay, false)) userAutoPlay->AutoPlaySwitch();
}

void BattleManager::TakeOverAutoPlay() {
    // AutoPlaySwitch toggles. Without the isAuto check, this would turn off the automatic play
    // that InitUserAutoPlay has just turned on after a restart.
    if (OpenAuto && userAutoPlay && !userAutoPlay->isAuto()) userAutoPlay->AutoPlaySwitch();
}

void BattleManager::SaveAutoPlay() {
    if (userAutoPlay) OpenAuto = userAutoPlay->isAuto();
}

void BattleManager::AddZhenFaAndJiBanToFighterList(const std::vector<Fighter*>& fighters,
                                                   const FighterBattleAttribute* zhenfaAttr,
                                                   const OrderedMap<int, int>& allJiBan) {
    for (Fighter* fighter : fighters) {
        fighter->AddZhenFaAttr(zhenfaAttr);
        fighter->ActiveJiBan(allJiBan);
    }
}

// --- Creation of the squads

// Fighters beyond the number of positions share the last one.
static const GameObject& SlotAt(const std::vector<GameObject*>& slots, int index) {
    // With three positions, indices 0 to 2 get their own and index 5 gets the last, number 2. The
    // list must hold at least one position.
    return *slots[std::min(static_cast<size_t>(index), slots.size() - 1)];
}

void BattleManager::CreateSquad(const FighterAttributeList& list, BattleSide side,
                                const std::vector<GameObject*>& slots) {
    // Sorts a copy, so the order in the stage's record stays as it is.
    FighterAttributeList sortedRecords = list;
    StableSort(sortedRecords,
               [](const auto& a, const auto& b) { return FighterBattleAttribute::PositionSort(*a, *b) < 0; });
    int index = 0;
    for (const auto& record : sortedRecords) {
        const GameObject& slot = SlotAt(slots, index);
        // The index is stored in the fighter as postionIndex and later selects his battle position
        // too, so the sort order decides both places.
        Register(CreateFighter(*record, side, slot.Position(), slot.Rotation(), index++));
    }
}

void BattleManager::CreateUserSquad(FighterAttributeList list) {
    const BattleStageSlots* slots = sceneConfig->GetCurStageSlot(1);
    // With too few positions nobody is created, because SlotAt would otherwise put the surplus
    // fighters on top of each other at the last one.
    if (!slots || slots->leftInitSlots.size() < list.size())
        EngineUtils::LogError("玩家武将数量超过限制");
    else
        CreateSquad(list, BattleSide::User, slots->leftInitSlots);
}

Fighter* BattleManager::CreateFighter(const FighterBattleAttribute& record, BattleSide side, const glm::vec3& position,
                                      const glm::quat& rotation, int positionIndex) {
    Fighter* fighter = CreateFighterWithoutAI(record, side, position, rotation, positionIndex);
    // Only enemies get this component; the skills of the user's side are cast through buttons or
    // automatic play.
    if (side == BattleSide::Enemy && fighter->specialSkill)
        fighter->gameObject->Add<SimpleFighterSKillAI>()->Init(fighter, fighter->specialSkill);
    return fighter;
}

Fighter* BattleManager::CreateFighterWithoutAI(const FighterBattleAttribute& record, BattleSide side,
                                               const glm::vec3& position, const glm::quat& rotation,
                                               int positionIndex) {
    const bool isUserSide = side == BattleSide::User;
    Fighter* fighter = nullptr;
    // The class of the record decides here, not its isLord flag. A record with isLord but of
    // another class becomes an ordinary Fighter without a skill button, and on the enemy side he
    // gets the size of a boss.
    if (const auto* lordRecord = dynamic_cast<const LordBattleAttribute*>(&record)) {
        LordUI* lordPanel = isUserSide ? bUI->userLordUI : nullptr;
        Lord* lord = GameFactory::CreateLord(record.typeID, record.curStage, lordRecord->curHorseId);
        // The fighter gets his own copy of the record, so the battle doesn't change the set-up's
        // values. Only the user's lord has a panel; an enemy lord gets null for all three places.
        lord->Init(record.Clone(), side, position, rotation, lordPanel ? lordPanel->bigSkillUIPos : nullptr,
                   lordPanel ? lordPanel->smallSkillUIPos : nullptr, lordPanel ? bUI->user_Lord_ui_Position : nullptr);
        if (lordPanel) lordPanel->Init(lord);
        fighter = lord;
    } else {
        fighter = GameFactory::CreateFighter(record.prefabName);
        // Each call uses up a button slot, so it is made only for fighters who need one.
        GameObject* buttonParent = isUserSide && !record.isLord ? Get_Next_SkillUI_Position() : nullptr;
        fighter->Init(record.Clone(), side, position, rotation, buttonParent, false);
    }
    fighter->postionIndex = positionIndex;
    SetFighterScale(*fighter, !isUserSide && record.isLord && !fighter->IsUserLord());
    return fighter;
}

void BattleManager::SetFighterScale(Fighter& fighter, bool isBoss) const {
    const glm::vec3 normalScale = isBoss ? sceneConfig->bossNormalScale : sceneConfig->fighterNormalScale;
    fighter.gameObject->localScale = normalScale;
    // The tween must start from the new normal scale, or the growth during a skill would begin and
    // end at a wrong size.
    if (auto* scaleTween = fighter.Get<TweenScale>()) {
        scaleTween->from = normalScale;
        scaleTween->to = isBoss ? sceneConfig->bossSkillScale : sceneConfig->fighterSkillScale;
    }
}

// --- Fighter lists

void BattleManager::Register(Fighter* fighter) {
    // The flag keeps a fighter from being listed twice, for example when he is registered at
    // creation and touches the field's trigger later.
    if (std::exchange(fighter->registered, true)) return;
    const bool isUserSide = fighter->curSide == BattleSide::User;
    // Any type other than Melee counts as ranged. A melee fighter of the user enters
    // userFighterList, userMeleeFighter, allFighter and allMeleeFighter.
    const bool isMelee = fighter->attribute->attackType == FighterAttackType::Melee;
    (isUserSide ? userFighterList : enemyFighterList).push_back(fighter);
    (isUserSide ? (isMelee ? userMeleeFighter : userRangeFighter) : (isMelee ? enmeyMeleeFighter : enemyRangeFighter))
        .push_back(fighter);
    allFighter.push_back(fighter);
    (isMelee ? allMeleeFighter : allRangeFighter).push_back(fighter);
    if (fighter->IsLord()) {
        if (isUserSide)
            userLord = dynamic_cast<Lord*>(fighter);
        else
            enemyLord = fighter;
    }
    // Comes last, so that it finds the lists and lords up to date.
    OnRegisterFighter(fighter);
}

std::array<std::vector<Fighter*>*, 9> BattleManager::AllFighterLists() {
    // A new list must be added here too; otherwise it would keep pointers to fighters who have
    // died or been destroyed.
    return {&userFighterList,   &userMeleeFighter, &userRangeFighter, &enemyFighterList, &enmeyMeleeFighter,
            &enemyRangeFighter, &allFighter,       &allMeleeFighter,  &allRangeFighter};
}

void BattleManager::OnFighterDie(BaseEventBody& info) {
    auto* fighter = dynamic_cast<Fighter*>(info.dispather());
    // Ignores fighters who never joined and repeated reports of the same death. With the flag
    // cleared, a revived fighter can be registered again.
    if (!fighter || !std::exchange(fighter->registered, false)) return;
    // Searches all lists instead of working out the right ones, so it doesn't depend on the
    // fighter's current side.
    for (auto* list : AllFighterLists()) std::erase(*list, fighter);
    if (userLord == fighter) userLord = nullptr;
    if (enemyLord == fighter) enemyLord = nullptr;
    // The original side counts: an enemy who has changed sides is still a dead enemy here.
    if (fighter->initSide == BattleSide::Enemy) OnEnemyDead(fighter);
    EventManager::DispatchEvent(BaseEventBody(CustomEventType::Fighter_WipeOut, fighter));
    // A dead fighter must not hold up the others. If he was the last one on the way, this already
    // shows the stage banner.
    MarkInPosition(fighter);
    // Deaths before the fight are left to StartFight, which checks the lists itself.
    if (curState == BattleState::Fighting) CheckStageResult();
}

void BattleManager::RemoveAllFighters() {
    StopRoutines("WaitForPositions");
    // Cleared directly, not through MarkInPosition, which would announce that everyone is ready.
    m_fightersOnTheWay.clear();
    for (auto* list : AllFighterLists()) list->clear();
    userLord = nullptr;
    enemyLord = nullptr;
    // The search through the scene also finds fighters who aren't on any list.
    for (Fighter* fighter : FindComponents<Fighter>()) Destroy(fighter->gameObject);
    RemoveAllSkillUI();
}

const std::vector<Fighter*>& BattleManager::GetEnemyFighterList(BattleSide fromSide, FighterAttackType type) const {
    return GetFriendFighterList(Opposite(fromSide), type);
}

const std::vector<Fighter*>& BattleManager::GetFriendFighterList(BattleSide fromSide, FighterAttackType type) const {
    // The result is a reference to the live list. A caller whose loop can kill or register
    // fighters must iterate over a copy, since both change the list.
    const bool isUserSide = fromSide == BattleSide::User;
    switch (type) {
        case FighterAttackType::Melee: return isUserSide ? userMeleeFighter : enmeyMeleeFighter;
        case FighterAttackType::Range: return isUserSide ? userRangeFighter : enemyRangeFighter;
        default: return isUserSide ? userFighterList : enemyFighterList;
    }
}

const std::vector<Fighter*>& BattleManager::GetAllFighterList(FighterAttackType type) const {
    switch (type) {
        case FighterAttackType::Melee: return allMeleeFighter;
        case FighterAttackType::Range: return allRangeFighter;
        default: return allFighter;
    }
}

Fighter* BattleManager::GetEnemyLord(BattleSide fromSide) const {
    return GetFriendLord(Opposite(fromSide));
}

Fighter* BattleManager::GetFriendLord(BattleSide fromSide) const {
    return fromSide == BattleSide::User ? userLord : enemyLord;
}

// --- Camera and positions

Camera* BattleManager::battleCamera() {
    // The cached camera is looked up again once it has been destroyed.
    if (!Exists(_mainCamera)) _mainCamera = Camera::Main();
    return _mainCamera;
}

glm::vec3 BattleManager::GetTargetChoosePlaneInsert(const glm::vec2& screenPos) {
    const GameObject* ground = sceneConfig->chooseTargetTrans;
    // A ray that misses the ground plane gives the origin of the world.
    return Collisions::IntersectPlane(battleCamera()->ToRay(screenPos), ground->Position(), ground->Up())
        .value_or(glm::vec3(0));
}

glm::quat BattleManager::GetPositiveDirection(BattleSide side) const {
    return (side == BattleSide::User ? sceneConfig->battlePostiveDirection : sceneConfig->battleNegativeDirection)
        ->Rotation();
}

GameObject* BattleManager::GetStageStartPoint(BattleSide side) const {
    if (!curStageSlots) return nullptr;
    return side == BattleSide::User ? curStageSlots->leftEffectStartSlot : curStageSlots->rightEffectStartSlot;
}

const std::vector<GameObject*>& BattleManager::GetCurAmbushPosition() const {
    // The function returns a reference, so the empty list for the time before the first stage has
    // to outlive the call.
    static const std::vector<GameObject*> noPositions;
    return curStageSlots ? curStageSlots->rightAmbushSlots : noPositions;
}

glm::vec2 BattleManager::WorldToUIPosition(const glm::vec3& world) {
    const glm::vec2 screen = Screen::Size();
    return EngineUtils::WorldToUI_PostionMapping(*battleCamera(), world, screen.x, screen.y);
}

// --- Skill buttons

void BattleManager::AddSkillUI(SkillUI* ui) {
    if (std::find(_skillUIList.begin(), _skillUIList.end(), ui) == _skillUIList.end()) _skillUIList.push_back(ui);
}

void BattleManager::RemoveAllSkillUI() {
    for (const SkillUI* ui : _skillUIList)
        if (Exists(ui)) Destroy(ui->gameObject);
    _skillUIList.clear();
    // Makes the button slots available again from the first one on.
    used_Fighter_SkillUI_Cnt = 0;
}

GameObject* BattleManager::Get_Next_SkillUI_Position() {
    const auto& buttonSlots = bUI->user_Fighter_SkillUI_Position;
    const auto slotIndex = static_cast<size_t>(used_Fighter_SkillUI_Cnt);
    // With five slots, the sixth request gets null and the counter stays at five.
    if (slotIndex >= buttonSlots.size()) return nullptr;
    ++used_Fighter_SkillUI_Cnt;
    return buttonSlots[slotIndex];
}

// --- Time, game speed and pause

float BattleManager::GetDeltaTime() const {
    return Time::Delta() * GameSpeed;
}

float BattleManager::GetUnscaledDeltaTime() const {
    return Time::UnscaledDelta() * GameSpeed;
}

float BattleManager::GetTimeScale() const {
    return Time::Scale();
}

void BattleManager::SetTimeScale(float scale) {
    Time::SetScale(scale);
}

void BattleManager::ChangeGameSpeed(BattleSpeedLevel level) {
    _curGameSpeedLv = level;
    // Before the first fight the choice is only stored and shown, and StartFight applies it. After
    // the result, the speed must stay at 1.
    if (m_hasFightStarted && !m_hasEnded) ApplyChosenSpeed();
    if (bUI) bUI->ShowCurGameSpeed(level);
}

void BattleManager::ApplyChosenSpeed() const {
    // GetDeltaTime multiplies by GameSpeed again. For the level with 1.5, the engine runs at 1.5 /
    // GameSpeed, and the battle advances 1.5 seconds per real second.
    Time::SetSpeed(GameSpeeds[static_cast<int>(_curGameSpeedLv)] / GameSpeed);
}

void BattleManager::OnPauseGame(bool value) {
    isInPause = value;
    if (value)
        Time::Pause();
    else
        Time::Resume();
    bUI->ShowPauseGame(value);
}

// --- Button handlers

void BattleManager::BindButtonHandlers() {
    OnClick(GameObjectOf(bUI->autoPlayBtn), {this, [this] { OnAutoPlayBtn(); }});
    OnClick(GameObjectOf(bUI->addSpeedBtn), {this, [this] { OnSpeedChangeBtn(); }});
    const auto pause = [this] {
        // Pausing is possible from the start of the first stage, or the lord's shout before it,
        // until a result stands.
        if (canPauseGame) OnPauseGame(!isInPause);
    };
    OnClick(GameObjectOf(bUI->pauseBtn), {this, pause});
    if (!bUI->changeStageBtn) return;
    OnClick(bUI->changeStageBtn->gameObject, {this, [this] { MoveToNextStage(); }});
    // Hidden until OnStageComplete offers the next stage.
    bUI->changeStageBtn->gameObject->SetActive(false);
}

void BattleManager::OnAutoPlayBtn() {
    if (!NewFeatureOpenManager::CheckFeatureOpen(FeatureType::AutoBattle) || !userAutoPlay) return;
    userAutoPlay->AutoPlaySwitch();
    // Automatic play also starts the next stage, if the button for it is visible.
    const Widget* nextStageButton = bUI->changeStageBtn;
    if (userAutoPlay->isAuto() && nextStageButton && nextStageButton->gameObject->IsActive()) MoveToNextStage();
}

void BattleManager::OnSpeedChangeBtn() {
    // Each press goes one level up and after the highest back to Normal. Below VIP level 2 the
    // cycle is just Normal, Fast, Normal, with a hint on the way back.
    switch (_curGameSpeedLv) {
        case BattleSpeedLevel::Normal: ChangeGameSpeed(BattleSpeedLevel::Fast); break;
        case BattleSpeedLevel::Fast:
            if (UserInfo::chargeMgr->VipLv >= MinVipForSuperSpeed) {
                ChangeGameSpeed(BattleSpeedLevel::VeryFast);
            } else {
                SimpleTip::ShowTip(Format(TextManger::SuperSpeedVipLvNotEnough, MinVipForSuperSpeed));
                ChangeGameSpeed(BattleSpeedLevel::Normal);
            }
            break;
        case BattleSpeedLevel::VeryFast: ChangeGameSpeed(BattleSpeedLevel::V_VeryFast); break;
        default: ChangeGameSpeed(BattleSpeedLevel::Normal);
    }
    SaveGameSpeed();
}

// --- Course of a stage

void BattleManager::ShowStartBattle() {
    // MoveToNextStage needs this flag and uses it up.
    m_isNextStageDue = true;
    StartRoutine(StartNewBattle());
}

Routine BattleManager::StartNewBattle() {
    // Lets Init return before the first stage starts and its event goes out.
    co_await NextFrame();
    curState = BattleState::NoFight;
    if (BGMManager::Instance()) BGMManager::Instance()->PlayBGM("battleBGM");
    if (userLord && StartsWithShout())
        userLord->ActShout([this] { MoveToNextStage(); });
    else
        MoveToNextStage();
    canPauseGame = true;
}

bool BattleManager::StartsWithShout() const {
    // Without a configuration the battle counts as a common one, so the lord shouts.
    const BattleType type = curBattleConfig ? curBattleConfig->battleType : BattleType::CommonBattle;
    return type != BattleType::BossBattle && type != BattleType::GuardBattle;
}

void BattleManager::MoveToNextStage() {
    // The shout, the button and automatic play can all end up here. The first call takes the flag,
    // so a double tap can't skip a stage.
    if (m_hasEnded || !std::exchange(m_isNextStageDue, false)) return;
    StartNewStage();
}

void BattleManager::StartNewStage() {
    if (bUI->changeStageBtn) bUI->changeStageBtn->gameObject->SetActive(false);
    if (curStageQueue.empty()) {  // a battle without stages: return to the city
        LeaveBattle();
        return;
    }
    ++m_stageIndex;
    // A stage without positions of its own keeps those of the stage before: if only stages 1 and 2
    // have some, stage 3 uses those of stage 2.
    if (const BattleStageSlots* slots = sceneConfig->GetCurStageSlot(m_stageIndex)) curStageSlots = slots;
    curStageInfo = curStageQueue.front();
    curStageQueue.pop_front();

    // Registers the enemies, and the following steps depend on it: the positions need the enemy
    // list, the boss display needs enemyLord.
    CreateSquad(curStageInfo->allEnemyList, BattleSide::Enemy, curStageSlots->rightInitSlots);
    SendFightersToPositions();
    if (enemyLord && curBattleConfig && curBattleConfig->specialUIType == SpecialUI::Boss)
        SpecialBossUI::Create(bUI->specialUIPos)->Init(enemyLord);
    bUI->ShowStageProgress(m_stageIndex, maxStage);
    StartWaitingForFighters();
    // Sent last, because listeners read the finished set-up; the ambush, for instance, counts the
    // enemies.
    EventManager::DispatchEvent(BaseEventBody(CustomEventType::Stage_Start, this, nullptr, {}, curStageInfo));
}

void BattleManager::SendFightersToPositions() {
    // Summoned fighters take the places behind the full squad, even if some of its members are
    // dead: with a squad of five, they get indices 5, 6 and so on.
    int nextSummonSlot = m_info ? static_cast<int>(m_info->allUserFighterList.size()) : 0;
    for (Fighter* fighter : userFighterList) {
        const int slotIndex = fighter->IsSummon ? nextSummonSlot++ : fighter->postionIndex;
        fighter->nextStagePosition = SlotAt(curStageSlots->leftBattleSlots, slotIndex).Position();
    }
    for (Fighter* fighter : enemyFighterList)
        fighter->nextStagePosition = SlotAt(curStageSlots->rightBattleSlots, fighter->postionIndex).Position();
}

void BattleManager::StartWaitingForFighters() {
    // A copy of the current fighters. Those who join later, such as ambushers, don't delay the
    // start.
    m_fightersOnTheWay = allFighter;
    // A routine left from the previous stage would otherwise run beside the new one and give the
    // same orders.
    StopRoutines("WaitForPositions");
    StartRoutine(WaitForPositions(), "WaitForPositions");
}

// Waits until all fighters have reached their positions. Fighters who were knocked off their path are sent on again,
// and after 15 seconds the rest are moved to their positions at once.
Routine BattleManager::WaitForPositions() {
    constexpr float MaxWaitSeconds = 15;
    float waitedSeconds = 0;
    while (!m_fightersOnTheWay.empty()) {
        co_await NextFrame();
        waitedSeconds += GetDeltaTime();
        // MarkInPosition erases from the original list, so the loop needs a copy.
        const std::vector<Fighter*> remainingFighters = m_fightersOnTheWay;
        for (Fighter* fighter : remainingFighters) {
            if (!Exists(fighter) || !fighter->IsSelfValid()) {  // the fighter is dead or just being revived
                // A destroyed fighter is dropped at once. One who is only invalid for now may
                // recover, so he is dropped only after the time limit.
                if (!Exists(fighter) || waitedSeconds > MaxWaitSeconds) MarkInPosition(fighter);
                continue;
            }
            const StateEnum state = fighter->stateMachine->CurrentState()->stateFlag;
            // A new state would cut these effects short, so the fighter is looked at again in the
            // next frame.
            if (state == StateEnum::Stun || state == StateEnum::Frozen || state == StateEnum::BeatBack) continue;
            if (state != StateEnum::RunToNextStage) fighter->stateMachine->ChangeToState(FighterRunToNextStage());
            // Moving him doesn't take him off the list; that still happens when he reports
            // Fighter_Ready.
            if (waitedSeconds > MaxWaitSeconds) fighter->gameObject->SetPosition(fighter->nextStagePosition);
        }
    }
}

void BattleManager::OnFighterReady(BaseEventBody& info) {
    if (auto* fighter = dynamic_cast<Fighter*>(info.dispather())) FighterReady(fighter);
}

void BattleManager::FighterReady(Fighter* fighter) {
    MarkInPosition(fighter);
}

void BattleManager::MarkInPosition(Fighter* fighter) {
    // Testing the erase count as well makes the banner appear once per wait: a repeated report, or
    // a death in the middle of the fight, finds nothing to erase.
    if (std::erase(m_fightersOnTheWay, fighter) > 0 && m_fightersOnTheWay.empty()) OnAllFighterReady();
}

void BattleManager::OnAllFighterReady() {
    bUI->ShowChangeStage(m_stageIndex, maxStage, [this] { OnBannerEnd(); });
}

void BattleManager::OnBannerEnd() {
    // Time may have run out, or the player may have quit, while the banner was showing.
    if (m_hasEnded) return;
    static const std::vector<int> noDialogue;
    const std::vector<int>& dialogue = curStageInfo ? curStageInfo->GetStageDialogue() : noDialogue;
    if (dialogue.empty() || !bUI->dialogueManager)
        StartFight();
    else
        bUI->dialogueManager->StartDialogue(dialogue, [this] { StartFight(); });
}

void BattleManager::StartFight() {
    // The battle can also end during the dialogue, so this is tested again.
    if (m_hasEnded) return;
    // The state isn't Fighting yet, so deaths caused by listeners are not judged in OnFighterDie
    // but at the end of this method.
    EventManager::DispatchEvent(BaseEventBody(CustomEventType::Start_Fight, this));
    curState = BattleState::Fighting;
    m_hasFightStarted = true;
    ApplyChosenSpeed();
    // One side may have died before the fight started.
    if (userFighterList.empty() || enemyFighterList.empty()) CheckStageResult();
}

void BattleManager::CheckStageResult() {
    // Tested first: if both sides are wiped out, the player loses.
    if (userFighterList.empty()) {
        SendBattleResult(BattleResult::Lose);
        return;
    }
    const bool mustKillLord = curStageInfo && curStageInfo->stageWinCondition == VictoryCondition::Kill_EnemyLord;
    // If the lord must be killed, his death completes the stage even while other enemies live.
    // Otherwise all enemies have to die.
    if (mustKillLord ? !enemyLord : enemyFighterList.empty()) OnStageComplete();
}

void BattleManager::OnStageComplete() {
    // Keeps later deaths from completing the same stage again.
    curState = BattleState::NoFight;
    if (curStageQueue.empty()) {
        SendBattleResult(BattleResult::Win);
        return;
    }
    m_isNextStageDue = true;
    if (bUI->changeStageBtn) bUI->changeStageBtn->gameObject->SetActive(true);
    EventManager::DispatchEvent(BaseEventBody(CustomEventType::Stage_Completed, this));
}

// --- Result: report to the server, rewards

void BattleManager::SendBattleResult(BattleResult result) {
    // The first result stands. A clock that runs out after a victory, for example, changes
    // nothing.
    if (std::exchange(m_hasEnded, true)) return;
    Time::SetSpeed(1);  // the player reads the result
    curResult = result;
    curState = BattleState::NoFight;
    canPauseGame = false;
    // Ends the waiting routine without showing the banner.
    m_fightersOnTheWay.clear();
    bUI->ShowPauseGame(false);
    // Must come before the report, which sends the stars.
    if (starRecorder) curStarResult = starRecorder->EndRecordAndGetStar(userFighterList);
    EventManager::DispatchEvent(
        BaseEventBody(result == BattleResult::Win ? CustomEventType::Battle_Win : CustomEventType::Battle_Lose, this));
    SendResultToServer(result);
    OnForceQuit();
}

void BattleManager::ReportResult(ActionType action, const ActionParam& param, ReplyHandler onReply) {
    // The request is wrapped in a function with copies of its arguments, so that it can be sent
    // again long after this call has returned.
    ReportResult([=, this](const Handler<>& onSettled, const Handler<>& onFailed) {
        const auto onResult = [onSettled, onReply](ActionResult* reply) {
            // Confirms the result before the reply is handled, so the timer for leaving no longer
            // waits for the server.
            onSettled();
            onReply(*reply);
        };
        Net::Send(action, {this, onResult}, param, onFailed);
    });
}

void BattleManager::ReportResult(const ReportFunction& send) {
    m_isResultConfirmed = false;
    // Holds its own copy of the send function. Each retry passes it on, so the player can try as
    // often as he likes; declining leaves without a result screen.
    const auto onFailed = [send, this] {
        TipOption::Ask(
            "战斗结果没有送达服务器，要再试一次吗？取消将直接离开战斗。", [send, this] { ReportResult(send); },
            [this] { LeaveBattle(); });
    };
    send({this, [this] { m_isResultConfirmed = true; }}, {this, onFailed});
}

void BattleManager::SendResultToServer(BattleResult result) {
    const BattleType type = curBattleConfig ? curBattleConfig->battleType : BattleType{};
    ActionParam param;
    param.Short("battleResult", static_cast<int>(result));
    // Stars are sent only for these two types. Types in neither branch report nothing, so
    // m_isResultConfirmed stays as it was.
    if (type == BattleType::CommonBattle || type == BattleType::EliteBattle) {
        param.Short("getStar", curStarResult);
        ReportResult(ActionType::PveBattleResult, param, [this](const ActionResult& reply) { OnChapterResult(reply); });
    } else if (type == BattleType::WeaponBattle || type == BattleType::BossBattle) {
        ReportResult(ActionType::BossBattleResult, param,
                     [this](const ActionResult& reply) { OnBossBattleResult(reply); });
    }
}

void BattleManager::OnChapterResult(const ActionResult& reply) {
    OnBattleEnd();
    ShowBattleResult(curResult);  // chapter battles are decided by the client
    const bool won = curResult == BattleResult::Win;
    // A defeat brings no award, and its result screen gets the fixed star value 1.
    const auto award = won ? reply.Record<NetBattleAward>("awardInfo") : nullptr;
    if (won && !curBattleConfig->canRepeat)
        bUI->ShowNoStarResult(
            curResult, [this] { LeaveBattle(); }, award);
    else
        bUI->ShowResult(
            won, [this] { LeaveBattle(); }, award, won ? curStarResult : 1);
}

void BattleManager::OnBossBattleResult(const ActionResult& reply) {
    OnBattleEnd();
    const auto serverResult =
        reply.Get<BattleResult>("battleResult");  // weapon and boss battles are decided by the server
    // Sound and screen follow the server's result here, not curResult.
    ShowBattleResult(serverResult);
    bUI->ShowNoStarResult(
        serverResult, [this] { LeaveBattle(); }, reply.Record<NetBattleAward>("awardInfo"));
}

// Applies the gained experience to a hero or lord. Stores his old values in the award, since the result screen animates
// from them.
template <class LordOrHero>
static void ApplyExperience(LordOrHero& who, FighterAwardInfo& award) {
    award.levelBeforeBattle = who.level;
    award.expBeforeBattle = who.curExp;
    who.UpdateLevel(award.curLV);
    who.ChangeExp(award.curExp);
}

void BattleManager::ProcessAwardInfo(NetBattleAward* award) {
    if (!award) return;
    UserInfo::UpdateItemFromBattleAward(*award);
    if (award->lordAward) ApplyExperience(*UserInfo::lordInfo, *award->lordAward);
    // The entry is taken by reference, since ApplyExperience writes the old values into the award
    // itself. Heroes the player doesn't have are skipped.
    for (auto& [typeId, heroAward] : award->fighterAwardMap)
        if (const auto hero = UserInfo::GetFighterDetail(typeId)) ApplyExperience(*hero, heroAward);
}

void BattleManager::OnBattleEnd() {
    SaveAutoPlay();
    GameManager::m_instance->leaveFromPVEBattle = true;
    GameManager::m_instance->curBattleResult = curResult;
    // If a tutorial of the city still runs, the player has gone on without it, and its steps would lead him back.
    if (curResult == BattleResult::Win) GuideManager::instance().EndGuide();
}

void BattleManager::ShowBattleResult(BattleResult result) {
    const char* sound = result == BattleResult::Win ? "battleWin" : "battleLose";
    SoundManager::AddSound(sound);
    SoundManager::PlaySound(sound);
}

// --- Leaving the battle

void BattleManager::OnForceQuit() {
    // If a tutorial is waiting for this event, the scene isn't left automatically.
    if (!GuideManager::instance().IsListening(CustomEventType::SuccessFromPVE)) StartRoutine(LeaveBattleAfterDelay());
}

Routine BattleManager::LeaveBattleAfterDelay() {
    // Scaled time stands still if the player has quit from the pause menu.
    const auto leaveDelay = Time::IsPaused() ? RealSeconds(AutoLeaveSeconds) : Seconds(AutoLeaveSeconds);
    // A reply after 10 seconds means leaving after 30. A reply after 40 seconds starts a second
    // full delay, so the scene is left after 70 and the player has time to read the result.
    co_await leaveDelay;
    if (!m_isResultConfirmed) {  // the server hasn't confirmed the result yet, so the player hasn't seen it
        co_await Until(&m_isResultConfirmed);
        co_await leaveDelay;
    }
    LeaveBattle();
}

void BattleManager::LeaveBattle() {
    GameManager::m_instance->GoScene(GameManager::MainSceneName);
}

void BattleManager::QuitBattle() {
    // Set before the result is sent, because the reply opens the result screen. Quitting counts as
    // a defeat and is reported like one.
    bUI->SetResultDelay(QuitResultDelay);
    SendBattleResult(BattleResult::Lose);
}

void BattleManager::OnRestart() {
    // Read by InitUserAutoPlay in the restarted battle. The current one ends without a result or
    // report.
    m_restartsWithAutoPlay = userAutoPlay && userAutoPlay->isAuto();
    if (m_info) OpenAuto = m_restartsWithAutoPlay;  // only the modes that use this set-up take over OpenAuto
    GameManager::m_instance->GoToBattle(curBattleConfig);
}
