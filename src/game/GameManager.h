#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "app/BaseEventBody.h"
#include "net/Net.h"
#include "net/records/NetChangeItemInfo.h"

class BaseResponse;
class BattleInfo;
class MineCityInfo;
class MineInfo;
class NetManager;
struct ArenaBattleInfo;
struct BaseRequest;
struct BattleConfig;
struct EquipSlotInfo;
class FighterInfo;
struct FighterConfig;
struct FriendBattleInfo;
struct U8LoginResult;
enum class BattleResult;
enum class MineFightType;

// Data that one scene passes to the next. A log-out resets all of it.
struct SceneHandover {
    // The battle: set by the city and the lineup editor for the battle's scene, which sets the result for the city.
    const BattleConfig* curBattleConfig = nullptr;
    std::shared_ptr<BattleInfo> curBattleInfo;
    BattleResult curBattleResult{1};  // BattleResult::Lose (this header only declares the enum)
    int chapterBeforeBattle = 0;      // chapter with the next battle to win, before curBattleConfig was fought
    bool leaveFromPVEBattle = false;

    // The window from which the player went to a battle. It sets its fields, and the city opens it again afterwards.
    bool JumpFromEquipDetail = false;
    std::shared_ptr<EquipSlotInfo> CurChooseEquipSlotInfo;
    bool JumpFromFighterDetail = false;
    std::shared_ptr<FighterInfo> CurChooseFighter;
    bool JumpFromSoulStone = false;
    const FighterConfig* CurChooseSoulFighterConfig = nullptr;

    // Battles between lords: set by the window of their mode for the battle's scene.
    std::shared_ptr<ArenaBattleInfo> arenaBattleInfo;
    std::shared_ptr<FriendBattleInfo> CurFriendBattleInfo;
    bool leaveFromArena = false;  // set by the arena's result for the arena's window

    // LotteryScene, which only the second protocol opens: the "leave" fields tell it what to show, and it sets the
    // "back" fields for the city.
    bool leaveWithSoulStoneSummon = false;
    bool leaveWithLotteryDraw = false;
    bool backFromLotteryDraw = false;
    bool backFromSoulStone = false;
    int lotteryCnt = 0;
    int curSummonFighterTypeId = -1;

    // The mines: set by their windows and the battle for a mine, so that the player returns to the same page.
    std::shared_ptr<MineCityInfo> choosedCity;
    int curChoosedPage = -1;
    bool backFromMineBattle = false;
    std::shared_ptr<MineInfo> mineBattleMine;
};

// The root of the running application. It is created once and survives scene changes. It switches scenes and holds the
// data that the main city and the battles pass to each other.
class GameManager : public Component, public SceneHandover {
public:
    static constexpr const char* LoginSceneName = "Login";
    static constexpr const char* MainSceneName = "MainCity";

    static GameManager* m_instance;

    // --- Scenes. Every change of the scene goes through the scene "Loading".
    std::string prevScene, currentScene;
    std::string addtiveScene;  // loaded in addition to currentScene, such as a battle's scenery; empty: none
    void GoScene(std::string scene, std::string additiveBG = {});
    void GoBackScene();
    bool GoToBattle(const BattleConfig* config);  // loads the battle's scene; false if its type has no scene
    void LoadAdditiveScene(const std::string& scene);

    // --- Login and log-out
    // Loads all of the player's state with PlayerStateLoader::Load.
    void UpdateUserInfo(std::function<void()> onUpdateEnd, std::function<void()> onFailed = nullptr);
    void ClearInfoLeave();  // deletes the player's data and opens the scene "Login"
    // Entering the game takes several requests. It begins with the tap that logs in, picks a role or creates one, and
    // ends when a scene loads or a request fails. Until then taps stay blocked, so that no second attempt can start.
    bool BeginEnteringGame();  // false if the game is already being entered
    void FinishEnteringGame() { m_isEnteringGame = false; }
    bool IsEnteringGame() const { return m_isEnteringGame; }

    bool IsLogOut = false;       // the app store's SDK has logged the player out; the SDK stays initialised
    bool SwitchAccount = false;  // the app store's SDK has switched accounts; the new one is logged in without a tap
    std::shared_ptr<U8LoginResult> CurLoginInfo;
    bool needGuide = false;
    bool firstIntoGame = false;  // true if the account had no role before this login

    bool Mute = false;
    void SoundSwith(bool value);
    void InitSound();

    // --- Net, the client that sends the game's requests.
    void InitGameNet();
    void OnDravikRequest(Net::Status status);  // blocks taps from the start of a request until its reply

    // --- The second protocol (instruct_net). No server supports it yet, so its connections are never opened.
    NetManager* gameNetManger = nullptr;
    NetManager* chatNetManger = nullptr;
    void ConnectGameNet(const std::string&, int) {}
    void SendGameRequest(const BaseRequest&, const Handler<BaseResponse*>& = nullptr) {}  // does nothing: no server yet
    void SendChatRequest(const BaseRequest& request, const Handler<BaseResponse*>& onReply);
    void OnGameDisconnect();  // shows a message, then reconnects

    void exit();  // asks the player whether to quit the game

    // --- Result of the last fight for a mine. A log-out doesn't reset it.
    MineFightType mineFightType{};
    BattleResult mineFightResult{};
    std::vector<NetChangeItemInfo> mineRobItem;

    GameManager();
    ~GameManager() override;

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnQuit() override;

    void HandleBackKey();
    bool HasAccount() const;
    void OnLogOut();
    void OnCommandApplied();
    void OnSessionInvalid();
    void OnVipLvUp();
    void OnLoginSuccess(BaseEventBody& info);
    void OnSwitchAccount();
    void OnAntiAddictionInit(int code, const std::string& msg);

    bool m_isEnteringGame = false;
    bool isLoading = false;
    bool sendLoadingMessage = false;
    bool sendLoadEndMessage = false;
    float _curDelay = 0;  // seconds until the back key works again
    bool m_wasBackKeyHeld = false;
    Ref<class TipOption> m_exitDialog;
    Ref<class TipOption> m_minorDialog;  // tells a minor that he can't play now
};
