// After a role is chosen the client knows nothing of it but its ids: one request after the other fetches the rest.
#include "app/EngineUtils.h"
#include "app/GameManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipOption.h"
#include "city/evaluate/EvaluateLogic.h"
#include "city/lottery/LotteryController.h"
#include "city/signin/SighInManager.h"
#include "city/tasks/MainTaskManager.h"
#include "login/ads/AdInfo.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "net/records/NetBattleRecord.h"
#include "net/records/NetMailBrief.h"
#include "platform/scene/Scenes.h"
#include "player/BeastInfo.h"
#include "player/LordInfo.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenFaManager.h"
#include "social/friends/FriendManager.h"
#include "social/mail/MailManager.h"

namespace {

void TakeItems(const ActionResult& result) {
    for (const ActionResult& item : result.List("Children_1")) {
        UserInfo::UpdateBagInfo(item.Short("typeId"), item.Int("curNum"));
    }
    UserInfo::strength->UpdateFromResult(result);
    UserInfo::strength->UpdateBuyInfo(result);
}

void TakeLord(const ActionResult& result) {
    LordInfo::BeastMap beasts;
    for (const ActionResult& record : result.List("Children_1")) {
        const auto beast = std::make_shared<BeastInfo>(record.Short("beastTypeId"));
        beast->UpdateInfo(record.Short("beastLv"), record.Short("beastLucky"));
        beasts.Add(beast->typeId, beast);
    }
    UserInfo::lordInfo->UpdateInfo(result.Short("lordTypeId"), result.Short("lordLv"), result.Int("lordExp"),
                                   std::move(beasts));
}

void TakeTotalInfo(const ActionResult& result) {
    TakeLord(result);
    UserInfo::sighinMgr->InitInfo(result.Byte("isTodaySighed") == 1, result.Int("monthSighTotal"),
                                  result.Int("nextGiftBagIndex"));
    const auto common = result.Get<NetBattleProgress>("commonBattleProgress");
    UserInfo::curCommonBattleProgressInfo->UpdateProgress(common.curChpaterId, common.curBattleIndex);
    const auto elite = result.Get<NetBattleProgress>("eliteBattleProgress");
    UserInfo::curEliteBattleProgressInfo->UpdateProgress(elite.curChpaterId, elite.curBattleIndex);
    UserInfo::lotteryController->UpdateLotteryInfo(result);
    UserInfo::mailManger->UpdateMailListFromNet(result.List<NetMailBrief>("mailList"));
    UserInfo::mainTaskManager->Init(result.Get<std::vector<int>>("mainTask"));
}

void TakePayCenter(const ActionResult& result) {
    UserInfo::PayCenterUrl = result.Text("payCenterUrl");
}

struct FillStep {
    bool nextFrame;  // not in the frame of the reply before it
    void (*ask)(const Handler<>& onEnd, const Handler<>& onFailed);
};

// Some replies have been taken over by the time that they are decoded, and leave nothing to take here.
template <ActionType Action, void (*Take)(const ActionResult&) = nullptr>
void Ask(const Handler<>& onEnd, const Handler<>& onFailed) {
    auto onReply = [onEnd]([[maybe_unused]] ActionResult* result) {
        if constexpr (Take != nullptr) Take(*result);
        onEnd();
    };
    Net::Send(Action, {UserInfo::Session(), onReply}, {}, true, onFailed);
}

using Next = const Handler<>&;
constexpr FillStep FillSteps[] = {
    {true, Ask<ActionType::AllFighterInfo>},
    {true, Ask<ActionType::AllItemAndStrengthInfo, TakeItems>},
    {true, Ask<ActionType::PveBattleRecord>},
    {true, Ask<ActionType::UserTotalInfo, TakeTotalInfo>},
    {true, [](Next end, Next failed) { UserInfo::friendManager->SendSlaverListReq(end, failed); }},
    {true, [](Next end, Next failed) { UserInfo::friendManager->SendHasOtherPlayerApplyUReq(end, failed); }},
    {false, [](Next end, Next failed) { UserInfo::InitChapterInfo(end, failed); }},
    {false, Ask<ActionType::GetPayCenterUrl, TakePayCenter>},
    {true, [](Next end, Next failed) { UserInfo::EvaluateLogic->UpdateInfo(end, failed); }},
    {true, [](Next end, Next failed) { UserInfo::AdData->UpdateInfo(end, failed); }},
    {true, [](Next end, Next failed) { UserInfo::UpdateUserIconFromNet(end, failed); }},
    {false, [](Next end, Next failed) { UserInfo::ZhenFaManager->UpdateAllInfo(end, failed); }},
};

}  // namespace

void GameManager::UpdateUserInfo(std::function<void()> onUpdateEnd, std::function<void()> onFailed) {
    updateUserInfoEnd = std::move(onUpdateEnd);
    updateUserInfoFailed = std::move(onFailed);
    BeginEntering();
    FillFrom(0);
}

// The handlers belong to the player: whoever logs out ends the chain.
void GameManager::FillFrom(size_t step) {
    if (step == std::size(FillSteps)) {
        EndEntering();
        const auto onEnd = updateUserInfoEnd;
        if (onEnd) onEnd();
        return;
    }
    const Handler<> ask{UserInfo::Session(), [this, step] {
                            FillSteps[step].ask({UserInfo::Session(), [this, step] { FillFrom(step + 1); }},
                                                {UserInfo::Session(), [this] { OnFillFailed(); }});
                        }};
    if (FillSteps[step].nextFrame)
        StartRoutine(EngineUtils::UntilNextFrameDo(ask));
    else
        ask();
}

// In "Login" the player can simply start again; elsewhere there is no way on without the rest, unless the caller knows
// one.
void GameManager::OnFillFailed() {
    EndEntering();
    if (const auto onFailed = updateUserInfoFailed) {
        onFailed();
        return;
    }
    if (Scenes::Current() == LoginSceneName) return;
    TipOption::Tell(TextManger::DisconectFromGame, [this] { UpdateUserInfo(updateUserInfoEnd); });
}
