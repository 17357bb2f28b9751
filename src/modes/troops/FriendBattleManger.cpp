/*
 * Runs several fights between troops as one battle. The set-up comes from GameManager;
 * PrepareNextFight takes one fight after the other from its queue, and OnStageEnd counts the
 * victories. While the battle is open, the interim score is shown, and its end calls
 * StartNextBattle. Once it is decided, the result goes to the server through the call that fits
 * the battle type, and the final result appears only after the answer. The line below it travels
 * in _resultNote, which is set before OnSeverCallBack shows it.
 */
#include "modes/troops/FriendBattleManger.h"

#include "app/texts/TextManger.h"
#include "battle/flow/BattleScene.h"
#include "battle/flow/BattleSceneConfig.h"
#include "battle/flow/BattleTimeManager.h"
#include "battle/ui/BattleUI.h"
#include "game/GameManager.h"
#include "modes/league/QunXiongManager.h"
#include "modes/troops/FriendBattleUI.h"
#include "platform/base/Log.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Template.h"
#include "player/UserInfo.h"
#include "social/friends/FriendManager.h"

static constexpr int VictoriesToWin = 2;

void FriendBattleManger::Init() {
    // Takes the set-up away from GameManager, so that a later battle can't start with it again.
    // This comes before the base Init, so that the set-up is in place for whatever that starts.
    CurBattleInfo = std::exchange(GameManager::m_instance->CurFriendBattleInfo, nullptr);
    ArenaBattleManager::Init();
}

void FriendBattleManger::InitMode() {
    if (!CurBattleInfo || CurBattleInfo->BattleQueue.empty()) {
        Log::Error("a battle of troops without a set-up");
        return;
    }
    const bool isLeague = CurBattleInfo->CurBattleType == FriendBattleInfo::BattleTypes::QunXiongFight;
    GameManager::m_instance->LoadAdditiveScene(isLeague ? "LeagueBattleBg" : "FriendBattleBg");
    PrepareNextFight();
}

void FriendBattleManger::PrepareNextFight() {
    // A copy of the shared pointer, which keeps the fight alive after pop_front has removed it
    // from the queue.
    const auto next = CurBattleInfo->BattleQueue.front();
    CurBattleInfo->BattleQueue.pop_front();
    PrepareFight(next);
    // The fights already counted plus this one. With three fights and a score of 1 : 0, one is
    // left in the queue, so this is stage 2 of 3.
    m_stageIndex = _userScore + _targetScore + 1;
    maxStage = m_stageIndex + static_cast<int>(CurBattleInfo->BattleQueue.size());
}

// A fight that isn't decided in time loses the whole battle. The score alone wouldn't explain that.
void FriendBattleManger::InitBattleTime() {
    sceneConfig->battleTimeManager->Init(battleTime(), bUI, [this] {
        _resultNote = "时间用尽，整场判负";
        SendBattleResult(BattleResult::Lose);
    });
}

// FriendBattleUI calls this when its overlay is fully black, so the change of troops can't be
// seen.
void FriendBattleManger::StartNextBattle() {
    PrepareNextFight();
    InitBattleTime();  // resets the displayed countdown to the time limit of a fight
    InitMagicManager();
    ShowStartBattle();
}

std::string FriendBattleManger::QuitQuestion() const {
    return maxStage > 1 ? "现在收兵就是整场认输，赢下的阵也不作数。\n确定收兵吗？" : "";
}

// If no troops are left, the side with more victories wins; a draw is a defeat.
void FriendBattleManger::OnStageEnd(BattleResult result) {
    curState = BattleState::NoFight;
    canPauseGame = false;
    EventManager::DispatchEvent(BaseEventBody(CustomEventType::Stage_Completed, this));
    // Everything but a win counts for the opponent, including a draw.
    ++(result == BattleResult::Win ? _userScore : _targetScore);
    const bool wasLastFight = CurBattleInfo->BattleQueue.empty();
    // The defeat is tested first. 2 : 0 wins although a fight is left, and 1 : 1 goes on to a
    // third fight but loses if there is none. A battle of a single fight is won at 1 : 0, without
    // reaching VictoriesToWin.
    if (_targetScore >= VictoriesToWin || (wasLastFight && _userScore <= _targetScore))
        SendBattleResult(BattleResult::Lose);
    else if (_userScore >= VictoriesToWin || wasLastFight)
        SendBattleResult(BattleResult::Win);
    else
        CurFriendBattleUi->ShowStageResult(result, _userScore, _targetScore, [this] { StartNextBattle(); });
}

// Tells what a victory has brought. If the server refuses it as DataError, the friend was caught or freed meanwhile.
static std::string NoteOnVictory(FriendBattleInfo::BattleTypes type, SlaveFightEndState state) {
    using enum FriendBattleInfo::BattleTypes;
    struct Texts {
        const char *success, *refusal, *tooLate;
    };
    static const std::map<FriendBattleInfo::BattleTypes, Texts> textsByType{
        {Slave, {TextManger::ArrestSuc, TextManger::ArrestFail, "，您晚了一步"}},
        {Rescue, {TextManger::RescueSuc, TextManger::SaveFriendFail, "，您晚了一步"}},
        {FightBack, {TextManger::FightSuc, TextManger::FightFriendFail, "，您已不是对方的奴隶"}},
        {QunXiongFight, {"", "这一战没有计入群英会，积分不变", ""}}};
    // Throws if the type has no entry, so a new battle type needs its texts here as well as a case
    // in SendResultByBattleType.
    const Texts& texts = textsByType.at(type);
    if (state == SlaveFightEndState::Success) return texts.success;
    return std::string(texts.refusal) + (state == SlaveFightEndState::DataError ? texts.tooLate : "");
}

void FriendBattleManger::SendResultToServer(BattleResult result) {
    CurFriendBattleUi->Stop();  // hides the interim result, if the player leaves between two fights
    ReportResult([=, this](const Handler<>& onSettled, const Handler<>& onFailed) {
        // Holds onSettled by value, since the answer can arrive after this method has returned.
        const auto onEnd = [this, onSettled](SlaveFightEndState state) {
            onSettled();
            // Only a victory replaces the note. After a defeat, the explanation that
            // InitBattleTime set when the time ran out is kept.
            if (curResult == BattleResult::Win) _resultNote = NoteOnVictory(CurBattleInfo->CurBattleType, state);
            OnSeverCallBack();
        };
        SendResultByBattleType(static_cast<int>(result), {this, onEnd}, onFailed);
    });
}

void FriendBattleManger::SendResultByBattleType(int result, const Handler<SlaveFightEndState>& onEnd,
                                                const Handler<>& onFailed) {
    using enum FriendBattleInfo::BattleTypes;
    FriendManager& friends = *UserInfo::friendManager;
    const int target = CurBattleInfo->TargetUserId;
    switch (CurBattleInfo->CurBattleType) {
        case Slave: friends.ArrestCallback(target, CurBattleInfo->TargetName, result, onEnd, onFailed); break;
        case Rescue: friends.SaveFriendCallback(target, result, onEnd, onFailed); break;
        case FightBack: friends.FightFriendCallback(target, result, onEnd, onFailed); break;
        case QunXiongFight: {
            // The league answers with another status type. Everything but success becomes Failed,
            // so a league battle never gets the text for DataError.
            const auto onStatus = [onEnd](StandardStatus status) {
                onEnd(status == StandardStatus::Success ? SlaveFightEndState::Success : SlaveFightEndState::Failed);
            };
            UserInfo::QunXiongManager->SendBattleResult(result, {this, onStatus}, onFailed);
            break;
        }
    }
}

void FriendBattleManger::OnSeverCallBack() {
    ShowBattleResult(curResult);
    bUI->CallAfterResultDelay([this] {
        // LeaveBattle is passed on as the action for closing the display, so the scene stays until
        // the player clicks.
        CurFriendBattleUi->ShowFinialResult(curResult, _userScore, _targetScore, [this] { LeaveBattle(); });
        if (!_resultNote.empty()) CurFriendBattleUi->ShowNote(_resultNote);
    });
}

static const SceneTemplate friendBattle("FriendBattle", [] {
    auto* manager = BattleScene{.stages = 1}.Build<FriendBattleManger>();
    // Has to be set before the first fight ends: OnStageEnd and SendResultToServer use it
    // unchecked.
    manager->CurFriendBattleUi =
        Templates::Create<FriendBattleUI>("Prefabs/UI/FriendBattleUI", manager->bUI->gameObject);
    manager->CurFriendBattleUi->ScoreDelaySeconds = manager->bUI->resultUIDelay;
});
