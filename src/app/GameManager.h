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

// What one scene leaves for the next; ClearInfoLeave puts it all back.
struct SceneHandover {
    const BattleConfig* curBattleConfig = nullptr;
    std::shared_ptr<BattleInfo> curBattleInfo;
    BattleResult curBattleResult{1};  // lost
    bool leaveFromPVEBattle = false;
    bool JumpFromEquipDetail = false;
    std::shared_ptr<EquipSlotInfo> CurChooseEquipSlotInfo;
    bool JumpFromFighterDetail = false;
    std::shared_ptr<FighterInfo> CurChooseFighter;
    bool JumpFromSoulStone = false;
    const FighterConfig* CurChooseSoulFighterConfig = nullptr;
    std::shared_ptr<ArenaBattleInfo> arenaBattleInfo;
    std::shared_ptr<FriendBattleInfo> CurFriendBattleInfo;
    bool leaveFromArena = false;
    bool leaveWithSoulStoneSummon = false;
    bool leaveWithLotteryDraw = false;
    bool backFromLotteryDraw = false;
    bool backFromSoulStone = false;
    int lotteryCnt = 0;
    int curSummonFighterTypeId = -1;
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

    // --- Scenes. Every change goes through "Loading".
    std::string prevScene, currentScene;
    std::string addtiveScene;  // for the pending load
    void GoScene(std::string scene, std::string additiveBG = {});
    void GoBackScene();
    bool GoToBattle(const BattleConfig* config);  // the scene that its kind is fought in; false when it has none
    void LoadAdditiveScene(const std::string& scene);

    // --- Login and log-out
    // Loads all of the player's state: PlayerStateLoader::Load.
    void UpdateUserInfo(std::function<void()> onUpdateEnd, std::function<void()> onFailed = nullptr);
    void ClearInfoLeave();  // forgets the player and goes to "Login"
    // The way into the game leads over many requests: from the tap that logs in, picks or creates a role until a scene
    // loads or something fails. The loading shelter stays closed between them too, and no second way begins meanwhile.
    bool BeginEntering();  // false while one is under way
    void EndEntering() { m_entering = false; }
    bool IsEntering() const { return m_entering; }

    bool IsLogOut = false;       // the channel logged out, so its service needs no new start
    bool SwitchAccount = false;  // the account was switched
    std::shared_ptr<U8LoginResult> CurLoginInfo;
    bool needGuide = false;
    bool firstIntoGame = false;  // the account had no role

    // --- Sound.
    bool Mute = false;
    void SoundSwith(bool value);
    void InitSound();

    // --- Requests of the action client.
    void InitGameNet();
    void OnDravikRequest(Net::Status status);

    // --- The instruct protocol. No server speaks it yet, so neither connection is ever opened.
    NetManager* gameNetManger = nullptr;
    NetManager* chatNetManger = nullptr;
    void ConnectGameNet(const std::string&, int) {}
    void SendGameRequest(const BaseRequest&, const Handler<BaseResponse*>& = nullptr) {}  // drops what it gets
    void SendChatRequest(const BaseRequest& request, const Handler<BaseResponse*>& onReply);
    void OnGameDisconnect();  // asks whether to connect again

    void exit();  // asks whether to leave the game

    // --- The last fight for a mine; a log-out leaves it.
    MineFightType mineFightType{};
    BattleResult mineFightResult{};
    std::vector<NetChangeItemInfo> mineRobItem;

    GameManager();
    ~GameManager() override;

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnQuit() override;

    void HearBackKey();
    void OnLogOut(BaseEventBody&);
    void OnLoggedOut();
    void OnVipLvUp(BaseEventBody&);
    void OnLoginSuccess(BaseEventBody& info);
    void OnSwitchAccount(BaseEventBody&);
    void OnAntiAddictionInit(int code, const std::string& msg);

    bool m_entering = false;
    bool isLoading = false;
    bool sendLoadingMessage = false;
    bool sendLoadEndMessage = false;
    float _curDelay = 0;  // of the back key
    bool m_backKeyHeld = false;
    Ref<class TipOption> m_exitDialog;
};
