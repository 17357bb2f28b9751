#include "app/NotifyManager.h"

#include <algorithm>
#include <optional>

#include "app/EventManager.h"
#include "city/MainCityManager.h"
#include "city/activities/ActivityManager.h"
#include "city/features/NewFeatureOpenManager.h"
#include "city/lottery/LotteryController.h"
#include "city/signin/SighInManager.h"
#include "city/tasks/DailyTaskManager.h"
#include "city/tasks/MainTaskManager.h"
#include "modes/league/QunXiongManager.h"
#include "modes/mine/MineWorldInfo.h"
#include "player/FighterInfo.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "social/chat/ChatView.h"
#include "social/friends/FriendManager.h"
#include "social/mail/MailManager.h"

namespace {

// One kind of red dot. `count` returns its number, or nullopt while that is unknown, and is called again after each of
// the events. The number is 0 until the feature is unlocked.
struct Kind {
    NotifyType type;
    std::optional<int> (*count)();
    std::vector<CustomEventType> events;
    FeatureType feature = FeatureType::None;

    std::optional<int> Count() const { return NewFeatureOpenManager::IsFeatureOpen(feature) ? count() : 0; }
};

std::optional<int> CountFighters() {
    int count = 0;
    for (const auto& [typeId, fighter] : UserInfo::allFighterMap) count += fighter->GetNotifyNum();
    return count;
}

std::optional<int> CountApplications() {
    const auto& applications = UserInfo::friendManager->hasOtherPlayerApplyUModel;
    return applications ? std::optional(applications->result) : std::nullopt;
}

std::optional<int> CountChat() {
    const auto* window = MainCityManager::Window<ChatView>();
    return window ? std::optional(window->GetNotifyNum()) : std::nullopt;
}

template <auto& Manager>
std::optional<int> Ask() {
    return Manager->GetNotifyNum();
}

std::optional<int> CountMineReports() {
    return MineWorldInfo::Instance().GetUnReadBattleMailCnt();
}

std::optional<int> CountMineRewards() {
    return MineWorldInfo::Instance().GetAwardMailCnt();
}

const std::vector<Kind>& Kinds() {
    using enum CustomEventType;
    static const std::vector<Kind> kinds = {
        {NotifyType::FighterInfoNotify,
         CountFighters,
         {AddNewFighter, BuyAllFighterSuccess, EquipSlotState_Change, User_ItemNum_Change, Fighter_Stage_Up}},
        {NotifyType::BeastInfoNotify,
         Ask<UserInfo::lordInfo>,
         {Change_LordInfo, User_CurrencyNum_Change, User_ItemNum_Change}},
        {NotifyType::UnreadMail, Ask<UserInfo::mailManger>, {MailInfoChange}},
        {NotifyType::UnreadMineBattleMail, CountMineReports, {MineBattleMailChange}, FeatureType::MineWorld},
        {NotifyType::UnreadMineRewardMail, CountMineRewards, {MineRewardMailChange}, FeatureType::MineWorld},
        {NotifyType::MainTaskCanFinish, Ask<UserInfo::mainTaskManager>, {MainTask_Finish, MainTask_CompleteProgress}},
        {NotifyType::DailyTaskCanFinish,
         Ask<UserInfo::dailyTaskManager>,
         {DailyTask_InfoChange, DailyTask_Finish, DailyTask_ProgressComplete}},
        {NotifyType::FreeLottery, Ask<UserInfo::lotteryController>, {LotteryInfoChange}},
        {NotifyType::CanSignToday, Ask<UserInfo::sighinMgr>, {SighNotifyNumChange}},
        {NotifyType::ActivityAward, Ask<UserInfo::ActivityManager>, {ActivityNotifyChange}},
        {NotifyType::QunXiongAward, Ask<UserInfo::QunXiongManager>, {QunXiongNotifyChange}, FeatureType::QunXiong},
        {NotifyType::NewChat, CountChat, {NewChatComing}},
        {NotifyType::HasOtherPlayerApplyU,
         CountApplications,
         {CustomEventType::HasOtherPlayerApplyU},
         FeatureType::Friend},
    };
    return kinds;
}

}  // namespace

NotifyView* NotifyView::Add(Layout& ui, GameObject* object) {
    Label* number = ui.Badge(object);
    auto* view = number->gameObject->Add<NotifyView>();
    view->notifyNum = number;
    return view;
}

void NotifyView::ShowNotify(int num) {
    if (num <= 0) {
        Hide();
        return;
    }
    if (notifyNum) {
        notifyNum->text = std::to_string(num);
        if (auto* ground = notifyNum->gameObject->Get<Sprite>())
            ground->size.x = static_cast<float>(std::max(30, 10 + 11 * static_cast<int>(notifyNum->text.size())));
    }
    gameObject->SetActive(true);
}

NotifyEntity* NotifyEntity::Add(Layout& ui, GameObject* button, NotifyType concernType) {
    auto* entity = button->Add<NotifyEntity>();
    entity->view = NotifyView::Add(ui, button);
    entity->concernType = concernType;
    return entity;
}

void NotifyEntity::OnCreate() {
    if (view) view->ShowNotify(0);
    NotifyManager::Instance().Register(this);
}

void NotifyEntity::OnDestroy() {
    NotifyManager::Instance().UnRegister(this);
}

void NotifyEntity::OnAnimate() {
    NotifyManager::Instance().RecountStale();
}

void NotifyEntity::UpdateCurNotify(NotifyType type, int num) {
    if (Contains(concernType, type)) notifyMap[type] = num;
    UpdateView();
}

void NotifyEntity::UpdateView() {
    curNum = 0;
    for (const auto& [type, num] : notifyMap) curNum += num;
    if (view) view->ShowNotify(curNum);
}

NotifyManager& NotifyManager::Instance() {
    static NotifyManager instance;
    return instance;
}

NotifyManager::NotifyManager() {
    Listen();
}

void NotifyManager::Listen() {
    for (const Kind& kind : Kinds()) {
        for (const CustomEventType event : kind.events) {
            EventManager::RemoveEventListener(event, {this, &NotifyManager::OnChange});
            EventManager::AddEventListener(event, {this, &NotifyManager::OnChange});
        }
    }
}

void NotifyManager::OnChange(BaseEventBody& info) {
    // A single reply can change many items: these events are handled once before the next frame is drawn.
    using enum CustomEventType;
    const bool isOneOfMany =
        info.type == User_ItemNum_Change || info.type == User_CurrencyNum_Change || info.type == EquipSlotState_Change;
    for (const Kind& kind : Kinds()) {
        if (std::ranges::count(kind.events, info.type) == 0) continue;
        if (isOneOfMany) {
            m_stale = m_stale | kind.type;
        } else {
            Recount(kind.type);
        }
    }
}

void NotifyManager::RecountStale() {
    if (m_stale == NotifyType::None) return;
    const NotifyType stale = std::exchange(m_stale, NotifyType::None);
    for (const Kind& kind : Kinds()) {
        if (Contains(stale, kind.type)) Recount(kind.type);
    }
}

void NotifyManager::Recount(NotifyType type) {
    const auto kind = std::ranges::find(Kinds(), type, &Kind::type);
    if (const auto count = kind->Count()) NotifyNumUpdate(type, *count);
}

void NotifyManager::Init() {
    for (const Kind& kind : Kinds()) Recount(kind.type);
}

void NotifyManager::Clear() {
    m_stale = NotifyType::None;
    const auto counts = notifyMap;
    for (const auto& [type, num] : counts) NotifyNumUpdate(type, 0);
}

void NotifyManager::Register(NotifyEntity* entity) {
    if (std::ranges::count(notifyEntities, entity) == 0) notifyEntities.push_back(entity);
}

void NotifyManager::UnRegister(NotifyEntity* entity) {
    std::erase(notifyEntities, entity);
}

void NotifyManager::NotifyNumUpdate(NotifyType type, int newNum) {
    notifyMap[type] = newNum;
    const auto entities = notifyEntities;
    for (NotifyEntity* entity : entities) {
        if (Exists(entity)) entity->UpdateCurNotify(type, newNum);
    }
}

int NotifyManager::GetNotifyNum(NotifyType type) {
    RecountStale();
    const auto found = notifyMap.find(type);
    return found == notifyMap.end() ? 0 : found->second;
}
