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
struct RedDotKind {
    NotifyType type;
    std::optional<int> (*count)();
    std::vector<CustomEventType> events;
    FeatureType feature = FeatureType::None;

    std::optional<int> Count() const { return NewFeatureOpenManager::IsFeatureOpen(feature) ? count() : 0; }
};

std::optional<int> CountHeroNotifications() {
    int count = 0;
    for (const auto& [typeId, fighter] : UserInfo::allFighterMap) count += fighter->GetNotifyNum();
    return count;
}

std::optional<int> CountFriendApplications() {
    const auto& applications = UserInfo::friendManager->hasOtherPlayerApplyUModel;
    return applications ? std::optional(applications->result) : std::nullopt;
}

std::optional<int> CountNewChatMessages() {
    const auto* window = MainCityManager::Window<ChatView>();
    return window ? std::optional(window->GetNotifyNum()) : std::nullopt;
}

template <auto& Manager>
std::optional<int> CountManagerNotifications() {
    return Manager->GetNotifyNum();
}

std::optional<int> CountMineReports() {
    return MineWorldInfo::Instance().GetUnReadBattleMailCnt();
}

std::optional<int> CountMineRewards() {
    return MineWorldInfo::Instance().GetAwardMailCnt();
}

const std::vector<RedDotKind>& RedDotKinds() {
    using enum CustomEventType;
    static const std::vector<RedDotKind> kinds = {
        {NotifyType::FighterInfoNotify,
         CountHeroNotifications,
         {AddNewFighter, BuyAllFighterSuccess, EquipSlotState_Change, User_ItemNum_Change, Fighter_Stage_Up}},
        {NotifyType::BeastInfoNotify,
         CountManagerNotifications<UserInfo::lordInfo>,
         {Change_LordInfo, User_CurrencyNum_Change, User_ItemNum_Change}},
        {NotifyType::UnreadMail, CountManagerNotifications<UserInfo::mailManger>, {MailInfoChange}},
        {NotifyType::UnreadMineBattleMail, CountMineReports, {MineBattleMailChange}, FeatureType::MineWorld},
        {NotifyType::UnreadMineRewardMail, CountMineRewards, {MineRewardMailChange}, FeatureType::MineWorld},
        {NotifyType::MainTaskCanFinish,
         CountManagerNotifications<UserInfo::mainTaskManager>,
         {MainTask_Finish, MainTask_CompleteProgress}},
        {NotifyType::DailyTaskCanFinish,
         CountManagerNotifications<UserInfo::dailyTaskManager>,
         {DailyTask_InfoChange, DailyTask_Finish, DailyTask_ProgressComplete}},
        {NotifyType::FreeLottery, CountManagerNotifications<UserInfo::lotteryController>, {LotteryInfoChange}},
        {NotifyType::CanSignToday, CountManagerNotifications<UserInfo::sighinMgr>, {SighNotifyNumChange}},
        {NotifyType::ActivityAward, CountManagerNotifications<UserInfo::ActivityManager>, {ActivityNotifyChange}},
        {NotifyType::QunXiongAward,
         CountManagerNotifications<UserInfo::QunXiongManager>,
         {QunXiongNotifyChange},
         FeatureType::QunXiong},
        {NotifyType::NewChat, CountNewChatMessages, {NewChatComing}},
        {NotifyType::HasOtherPlayerApplyU,
         CountFriendApplications,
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
        if (auto* background = notifyNum->gameObject->Get<Sprite>())
            background->size.x = static_cast<float>(std::max(30, 10 + 11 * static_cast<int>(notifyNum->text.size())));
    }
    gameObject->SetActive(true);
}

NotifyEntity* NotifyEntity::Add(Layout& ui, GameObject* button, NotifyType concernType) {
    auto* entity = button->Add<NotifyEntity>();
    entity->view = Contains(UncountedNotifications, concernType) ? ui.RedDot(button)->Add<NotifyView>()
                                                                 : NotifyView::Add(ui, button);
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
    NotifyManager::Instance().RecountPendingTypes();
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
    for (const RedDotKind& kind : RedDotKinds()) {
        for (const CustomEventType event : kind.events) {
            EventManager::RemoveEventListener(event, {this, &NotifyManager::OnChange});
            EventManager::AddEventListener(event, {this, &NotifyManager::OnChange});
        }
    }
}

void NotifyManager::OnChange(BaseEventBody& info) {
    // A single reply can change many items: these events are handled once before the next frame is drawn.
    using enum CustomEventType;
    const bool mayComeInBulk =
        info.type == User_ItemNum_Change || info.type == User_CurrencyNum_Change || info.type == EquipSlotState_Change;
    for (const RedDotKind& kind : RedDotKinds()) {
        if (std::ranges::count(kind.events, info.type) == 0) continue;
        if (mayComeInBulk) {
            m_typesToRecount = m_typesToRecount | kind.type;
        } else {
            RecountNotifications(kind.type);
        }
    }
}

void NotifyManager::RecountPendingTypes() {
    if (m_typesToRecount == NotifyType::None) return;
    const NotifyType typesToRecount = std::exchange(m_typesToRecount, NotifyType::None);
    for (const RedDotKind& kind : RedDotKinds()) {
        if (Contains(typesToRecount, kind.type)) RecountNotifications(kind.type);
    }
}

void NotifyManager::RecountNotifications(NotifyType type) {
    const auto kind = std::ranges::find(RedDotKinds(), type, &RedDotKind::type);
    if (const auto count = kind->Count()) NotifyNumUpdate(type, *count);
}

void NotifyManager::Init() {
    for (const RedDotKind& kind : RedDotKinds()) RecountNotifications(kind.type);
}

void NotifyManager::Clear() {
    m_typesToRecount = NotifyType::None;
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
    RecountPendingTypes();
    const auto found = notifyMap.find(type);
    return found == notifyMap.end() ? 0 : found->second;
}
