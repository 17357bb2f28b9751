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
class UserAutoPlay;
struct BattleStageSlots;
struct NetBattleAward;
enum class ActionType;

enum class BattleSpeedLevel { Normal = 0, Fast = 1, VeryFast = 2, V_VeryFast = 3 };

// Leads a battle from its set-up to its result: squads, stages, the fight, the report to the server, the way home. One
// stands in each battle scene; the other battle modes derive from it and replace single operations.
class BattleManager : public BaseGameEntity {
public:
    static BattleManager* instance();  // of the loaded battle scene; null elsewhere

    // --- By the scene
    BattleSceneConfig* sceneConfig = nullptr;
    BattleUI* bUI = nullptr;

    // --- Who is on the field. The lists are the live ones: walk them by index, or a copy. Fighters stand in the lists
    // of the side on which they began.
    std::vector<Fighter*> userFighterList, enemyFighterList, allFighter;
    Lord* userLord = nullptr;
    Fighter* enemyLord = nullptr;  // a Lord only where players fight each other

    void Register(Fighter* fighter);  // who is registered already stays as he is
    const std::vector<Fighter*>& GetEnemyFighterList(BattleSide fromSide, FighterAttackType type) const;
    const std::vector<Fighter*>& GetFriendFighterList(BattleSide fromSide, FighterAttackType type) const;
    const std::vector<Fighter*>& GetAllFighterList(FighterAttackType type) const;
    Fighter* GetEnemyLord(BattleSide fromSide) const;
    Fighter* GetFriendLord(BattleSide fromSide) const;

    MagicManager* userMagicManager = nullptr;
    MagicManager* enemyMagicManager = nullptr;  // only where players fight each other
    MagicManager* GetMagicManager(BattleSide side) const {
        return side == BattleSide::User ? userMagicManager : enemyMagicManager;
    }

    // --- Places
    Camera* battleCamera();
    glm::vec3 GetTargetChoosePlaneInsert(const glm::vec2& screenPos);  // zero when it misses the ground
    glm::quat GetPositiveDirection(BattleSide side) const;
    GameObject* GetStageStartPoint(BattleSide side) const;
    const std::vector<GameObject*>& GetCurAmbushPosition() const;
    glm::vec2 WorldToUIPosition(const glm::vec3& world);
    void SetFighterScale(Fighter& fighter, bool isBoss) const;

    // --- Skill buttons
    void AddSkillUI(SkillUI* ui);
    void RemoveAllSkillUI();
    GameObject* Get_Next_SkillUI_Position();

    // --- Time. Battle time is frame time (which skills and pause scale) times the speed that the player chose.
    float GameSpeed() const { return m_GameSpeed; }
    float GetDeltaTime() const;
    float GetUnscaledDeltaTime() const;
    float GetTimeScale() const;
    void SetTimeScale(float scale);
    BattleSpeedLevel curGameSpeedLv() const { return _curGameSpeedLv; }
    void ChangeGameSpeed(BattleSpeedLevel level);
    void OnPauseGame(bool value);

    // --- Flow
    const BattleConfig* curBattleConfig = nullptr;
    BattleState curState = BattleState::NoFight;
    BattleResult curResult = BattleResult::Win;
    int curStageIndex() const { return m_stageIndex; }  // from 1; 0 before the first
    int StarResult() const { return curStarResult; }    // of a battle that has ended
    int maxStage = 0;
    std::shared_ptr<NormalModeStageInfo> curStageInfo;

    void ShowStartBattle();                               // begins once the squads stand; also again
    void MoveToNextStage();                               // when one is due: at the start, and once a stage is won
    void SendBattleResult(BattleResult result);           // ends the battle, once
    static void ProcessAwardInfo(NetBattleAward* award);  // into the player's state; none brings nothing
    void ShowBattleResult(BattleResult result);
    void LeaveBattle();
    static void OnLogOut() { OpenAuto = false; }

    static inline BattleSpeedLevel CachedBattleSpeedLevel = BattleSpeedLevel::Normal;  // for the next battle
    static inline bool OpenAuto = false;  // automatic play goes on in the next battle

protected:
    // --- What the other modes replace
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
    virtual Fighter* CreateFighter(const FighterBattleAttribute& record, BattleSide side, const glm::vec3& position,
                                   const glm::quat& rotation, int positionIndex);  // not registered yet
    virtual bool OpensWithShout() const;
    virtual void StartNewStage();
    virtual void FighterReady(Fighter* fighter);
    virtual void OnAllFighterReady();
    virtual void OnEnemyDead(Fighter*) {}
    virtual void CheckStageResult();
    virtual int GetCurStageIndex() const { return m_stageIndex; }
    virtual void OnRegisterFighter(Fighter*) {}

    // --- What they use of the base
    void InitSound();
    void InitGameSpeed() { ChangeGameSpeed(CachedBattleSpeedLevel); }
    void SaveGameSpeed() { CachedBattleSpeedLevel = _curGameSpeedLv; }
    void InitUserAutoPlay(const std::shared_ptr<BattleStrategy>& strategy);
    // Somebody who casts when he is told to. A lord's record brings a lord, on either side.
    Fighter* CreateBody(const FighterBattleAttribute& record, BattleSide side, const glm::vec3& position,
                        const glm::quat& rotation, int positionIndex);
    // The front line on the first places; who comes after the last one shares it.
    void CreateSquad(const FighterAttributeList& list, BattleSide side, const std::vector<GameObject*>& places);
    void SendToPlaces();  // where everybody goes from here
    void ClearField();    // nobody is left, the fallen neither, and no skill button
    static void AddZhenFaAndJiBanToFighterList(const std::vector<Fighter*>& fighters,
                                               const FighterBattleAttribute* zhenfaAttr,
                                               const OrderedMap<int, int>& allJiBan);
    // Everybody who stands in the lists is to arrive at his place; OnAllFighterReady follows.
    void AwaitFighters();
    void StartFight();
    void OnStageComplete();
    // Asks the server to settle the battle; what fails can be tried again. What a reply brings is stored by its
    // message, also when the scene has been left; here it is only shown.
    using OnReport = std::function<void(const ActionResult& reply)>;
    void ReportResult(ActionType action, const ActionParam& param, OnReport onReply);
    // The same where somebody else asks the server: he tells when it has answered, or that no answer came.
    using SendReport = std::function<void(const Handler<>& onSettled, const Handler<>& onFailed)>;
    void ReportResult(const SendReport& send);
    void OnBattleEnd();
    void QuitBattle();  // a loss; Component::OnQuit is the end of the application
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
    void Arrive(Fighter* fighter);
    void BindButtons();
    void OnAutoPlayBtn();
    void OnSpeedChangeBtn();
    void OnBannerEnd();
    void OnChapterResult(const ActionResult& reply);
    void OnOtherResult(const ActionResult& reply);
    Routine StartNewBattle();
    Routine Muster();
    Routine LeaveByItself();

    static inline Ref<BattleManager> m_instance;

    bool m_stageIsDue = true;
    bool m_ended = false;
    bool m_settled = true;            // no report is under way
    std::vector<Fighter*> m_awaited;  // on their way to their places

    std::array<std::vector<Fighter*>*, 9> FighterLists();

    std::vector<Fighter*> userMeleeFighter, userRangeFighter, enmeyMeleeFighter, enemyRangeFighter, allMeleeFighter,
        allRangeFighter;
    std::vector<SkillUI*> _skillUIList;
    int used_Fighter_SkillUI_Cnt = 0;
    Camera* _mainCamera = nullptr;
    float m_GameSpeed = 1;
    BattleSpeedLevel _curGameSpeedLv = BattleSpeedLevel::Normal;
};
