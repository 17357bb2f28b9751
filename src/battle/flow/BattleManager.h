#pragma once
#include <array>
#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "app/BaseGameEntity.h"
#include "app/EventManager.h"
#include "battle/BattleInfo.h"
#include "battle/BattleResult.h"
#include "battle/flow/BattleSide.h"
#include "battle/flow/StarRecordManager.h"
#include "net/ActionResult.h"
#include "platform/scene/Camera.h"

class BattleSceneConfig;
class BattleUI;
class Fighter;
class Lord;
class MagicManager;
class SkillUI;
class StrategyExcutor;
class UserAutoPlay;
struct BattleStageSlots;
struct NetBattleAward;
enum class ActionType;

enum class BattleSpeedLevel { Normal = 0, Fast = 1, VeryFast = 2, V_VeryFast = 3 };

// Controls a battle from its set-up to its result: squads, stages, the fight, the report to the server and the return
// to the city. Each battle scene has one; other battle modes derive from it and override single steps.
class BattleManager : public BaseGameEntity {
public:
    static BattleManager* instance();  // null outside battle scenes

    // --- Set by the scene
    BattleSceneConfig* sceneConfig = nullptr;
    BattleUI* bUI = nullptr;

    // --- Fighter lists. They change during the battle: iterate by index or over a copy. A fighter is in the lists of
    // his initial side.
    std::vector<Fighter*> userFighterList, enemyFighterList, allFighter;
    Lord* userLord = nullptr;
    Fighter* enemyLord = nullptr;  // is a Lord only in battles against other players

    void Register(Fighter* fighter);  // does nothing if the fighter is already registered
    const std::vector<Fighter*>& GetEnemyFighterList(BattleSide fromSide, FighterAttackType type) const;
    const std::vector<Fighter*>& GetFriendFighterList(BattleSide fromSide, FighterAttackType type) const;
    const std::vector<Fighter*>& GetAllFighterList(FighterAttackType type) const;
    Fighter* GetEnemyLord(BattleSide fromSide) const;
    Fighter* GetFriendLord(BattleSide fromSide) const;

    MagicManager* userMagicManager = nullptr;
    MagicManager* enemyMagicManager = nullptr;  // null except in battles against other players
    MagicManager* GetMagicManager(BattleSide side) const {
        return side == BattleSide::User ? userMagicManager : enemyMagicManager;
    }

    // --- Camera and positions
    Camera* battleCamera();
    glm::vec3 GetTargetChoosePlaneInsert(const glm::vec2& screenPos);  // zero if the ray misses the ground
    glm::quat GetPositiveDirection(BattleSide side) const;
    GameObject* GetStageStartPoint(BattleSide side) const;
    const std::vector<GameObject*>& GetCurAmbushPosition() const;
    glm::vec2 WorldToUIPosition(const glm::vec3& world);
    void SetFighterScale(Fighter& fighter, bool isBoss) const;

    // --- Skill buttons
    void AddSkillUI(SkillUI* ui);
    void RemoveAllSkillUI();
    GameObject* Get_Next_SkillUI_Position();

    // --- Time. Battle time is game time multiplied by GameSpeed. The speed that the player chooses is that of game
    // time itself, so that he sees the same fight sooner. It applies from the first fight on: before it, some steps
    // take real time, so another speed would let the automatic casts begin at another moment.
    static constexpr float GameSpeed = 1.1f;
    float GetDeltaTime() const;
    float GetUnscaledDeltaTime() const;
    float GetTimeScale() const;
    void SetTimeScale(float scale);
    BattleSpeedLevel curGameSpeedLv() const { return _curGameSpeedLv; }
    void ChangeGameSpeed(BattleSpeedLevel level);
    void OnPauseGame(bool value);

    // --- Course of the battle
    const BattleConfig* curBattleConfig = nullptr;
    BattleState curState = BattleState::NoFight;
    BattleResult curResult = BattleResult::Win;
    int curStageIndex() const { return m_stageIndex; }  // starts at 1; 0 before the first stage
    int StarResult() const { return curStarResult; }    // 1 to 3 stars; valid after the end of the battle
    int maxStage = 0;
    std::shared_ptr<NormalModeStageInfo> curStageInfo;

    void ShowStartBattle();  // starts the next stage when both squads are in position; can be called repeatedly
    void MoveToNextStage();  // only has an effect at the start and after a completed stage
    void SendBattleResult(BattleResult result);           // ends the battle; only the first call counts
    static void ProcessAwardInfo(NetBattleAward* award);  // applies an award to the player's state; ignores null
    void ShowBattleResult(BattleResult result);
    bool IsReportingResult() const { return !m_isResultConfirmed; }  // while the server hasn't confirmed the result
    bool WouldBeLost() const { return !m_hasEnded || IsReportingResult(); }  // if the game ended now
    void LeaveBattle();
    static void OnLogOut() {
        OpenAuto = m_restartsWithAutoPlay = false;
        CachedBattleSpeedLevel = BattleSpeedLevel::Normal;  // the next player may not have the VIP level for it
    }

    static inline BattleSpeedLevel CachedBattleSpeedLevel = BattleSpeedLevel::Normal;  // kept for the next battle
    static inline bool OpenAuto = false;  // whether automatic play is on; kept for the next battle

protected:
    // --- Overridden by the managers of other battle modes
    void Init() override;
    void Despose() override;
    virtual int battleTime() const;
    virtual void OnForceQuit();
    virtual void SendResultToServer(BattleResult result);
    virtual void InitPauseMenu();
    virtual void InitMode();
    virtual void DesposeMode() {}
    virtual void LoadBattleBG() {}
    virtual void InitBattleTime();
    virtual void InitMagicManager();
    virtual void CreateUserSquad(FighterAttributeList list);
    // Returns a fighter who isn't registered yet.
    virtual Fighter* CreateFighter(const FighterBattleAttribute& record, BattleSide side, const glm::vec3& position,
                                   const glm::quat& rotation, int positionIndex);
    virtual bool StartsWithShout() const;
    // True if the enemies cast by a plan as well. The turns of dead heroes then pass unused: otherwise the last
    // survivor could shield or heal himself so often that the battle never ends.
    virtual bool BothSidesFollowPlans() const { return false; }
    virtual void StartNewStage();
    virtual void FighterReady(Fighter* fighter);
    virtual void OnAllFighterReady();
    virtual void OnEnemyDead(Fighter*) {}
    virtual void CheckStageResult();
    virtual int GetCurStageIndex() const { return m_stageIndex; }
    virtual void OnRegisterFighter(Fighter*) {}

    // --- Used by the managers of other battle modes
    void InitSound();
    void InitGameSpeed() { ChangeGameSpeed(CachedBattleSpeedLevel); }
    // Called when the player changes the speed, not at the end of a battle: a log-out may have reset it by then.
    void SaveGameSpeed() { CachedBattleSpeedLevel = _curGameSpeedLv; }
    StrategyExcutor* CreatePlanExecutor(BattleSide side, const BattleStrategy& plan);
    void InitUserAutoPlay(const std::shared_ptr<BattleStrategy>& strategy);
    void TakeOverAutoPlay();  // switches automatic play on if it was on at the end of the last battle
    void SaveAutoPlay();      // for the next battle that takes it over
    // Creates a fighter who only casts on command. A lord's attributes create a Lord, on either side.
    Fighter* CreateFighterWithoutAI(const FighterBattleAttribute& record, BattleSide side, const glm::vec3& position,
                                    const glm::quat& rotation, int positionIndex);
    // Places the squad from the front to the back; fighters beyond the number of positions share the last one.
    void CreateSquad(const FighterAttributeList& list, BattleSide side, const std::vector<GameObject*>& slots);
    void SendFightersToPositions();  // sends each fighter to his position for the current stage
    void RemoveAllFighters();        // removes all fighters, including dead ones, and all skill buttons
    static void AddZhenFaAndJiBanToFighterList(const std::vector<Fighter*>& fighters,
                                               const FighterBattleAttribute* zhenfaAttr,
                                               const OrderedMap<int, int>& allJiBan);
    // Waits for all registered fighters to reach their positions, then calls OnAllFighterReady.
    void StartWaitingForFighters();
    void StartFight();
    void OnStageComplete();
    // Reports the result to the server, and offers to try again if that fails. The reply's message updates the player's
    // state, even if the scene was left; onReply only shows the result.
    using ReplyHandler = std::function<void(const ActionResult& reply)>;
    void ReportResult(ActionType action, const ActionParam& param, ReplyHandler onReply);
    // Reports the result through the given function, which must call onSettled after the reply or onFailed. Offers to
    // try again after a failure.
    using ReportFunction = std::function<void(const Handler<>& onSettled, const Handler<>& onFailed)>;
    void ReportResult(const ReportFunction& send);
    void OnBattleEnd();
    void QuitBattle();  // counts as a defeat; not to be confused with Component::OnQuit, the end of the application
    void OnRestart();
    void OnResume() { OnPauseGame(false); }
    void OnFighterDie(BaseEventBody& info);

    std::shared_ptr<NormalModeBattleInfo> m_info;
    std::deque<std::shared_ptr<NormalModeStageInfo>> curStageQueue;
    const BattleStageSlots* curStageSlots = nullptr;
    int m_stageIndex = 0;
    int curStarResult = 0;
    std::optional<StarRecordManager> starRecorder;
    UserAutoPlay* userAutoPlay = nullptr;
    bool canPauseGame = false;
    bool isInPause = false;

private:
    void OnFighterReady(BaseEventBody& info);
    void MarkInPosition(Fighter* fighter);
    void BindButtonHandlers();
    void OnAutoPlayBtn();
    void OnSpeedChangeBtn();
    void ApplyChosenSpeed() const;
    void OnBannerEnd();
    void OnChapterResult(const ActionResult& reply);
    void OnBossBattleResult(const ActionResult& reply);
    Routine StartNewBattle();
    Routine WaitForPositions();
    Routine LeaveBattleAfterDelay();

    static inline Ref<BattleManager> m_instance;
    static inline bool m_restartsWithAutoPlay = false;  // also for modes that don't take over OpenAuto

    bool m_isNextStageDue = true;
    bool m_hasFightStarted = false;  // true from the first fight on, also between two stages
    bool m_hasEnded = false;
    bool m_isResultConfirmed = true;           // false while the result is being reported to the server
    std::vector<Fighter*> m_fightersOnTheWay;  // fighters who are still running to their positions

    std::array<std::vector<Fighter*>*, 9> AllFighterLists();

    std::vector<Fighter*> userMeleeFighter, userRangeFighter, enmeyMeleeFighter, enemyRangeFighter, allMeleeFighter,
        allRangeFighter;
    std::vector<SkillUI*> _skillUIList;
    int used_Fighter_SkillUI_Cnt = 0;
    Camera* _mainCamera = nullptr;
    BattleSpeedLevel _curGameSpeedLv = BattleSpeedLevel::Normal;
};
