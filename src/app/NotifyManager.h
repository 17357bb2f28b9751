#pragma once
#include <functional>
#include <map>
#include <vector>

#include "app/CustomEventType.h"
#include "platform/ui/Ui.h"

class BaseEventBody;

// Kinds of red dots, as bits: a button can show the sum of several kinds.
enum class NotifyType {
    None = 1,  // a bit that no red dot has
    FighterInfoNotify = 2,
    MainTaskCanFinish = 4,
    BeastInfoNotify = 8,
    UnreadMail = 16,
    FreeLottery = 32,
    UnreadMineBattleMail = 64,
    UnreadMineRewardMail = 128,
    DailyTaskCanFinish = 256,
    CanSignToday = 512,
    NewChat = 1024,
    HasOtherPlayerApplyU = 2048,
    ActivityAward = 4096,
    QunXiongAward = 8192,
};
constexpr NotifyType operator|(NotifyType a, NotifyType b) {
    return static_cast<NotifyType>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr bool Contains(NotifyType mask, NotifyType type) {
    return (static_cast<int>(mask) & static_cast<int>(type)) != 0;
}

// Kinds that only tell whether there is anything new. Their red dots have no number.
constexpr NotifyType UncountedNotifications = NotifyType::ActivityAward | NotifyType::NewChat;

// A red dot, with or without a number, on the corner of a widget.
class NotifyView : public Component {
public:
    Label* notifyNum = nullptr;  // null if the dot has no number

    static NotifyView* Add(Layout& ui, GameObject* object);  // adds a red dot to the object; call it in templates

    void ShowNotify(int num);
    void Hide() { gameObject->SetActive(false); }
};

// Shows the count of one or more kinds of notifications as a red dot on a button.
class NotifyEntity : public Component {
public:
    NotifyView* view = nullptr;
    NotifyType concernType = NotifyType::None;
    int curNum = 0;

    // Adds a button's red dot; for use in templates.
    static NotifyEntity* Add(Layout& ui, GameObject* button, NotifyType concernType);

    void UpdateCurNotify(NotifyType type, int num);
    void UpdateView();

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnAnimate() override;

    std::map<NotifyType, int> notifyMap;
};

// Registers how the notifications of a kind are counted, and the events that can change their number. The registration
// is in the file of the feature:
//
//     static const RedDot unreadMails(NotifyType::UnreadMail, {CustomEventType::MailInfoChange},
//                                     [] { return UserInfo::mailManger->GetNotifyNum(); });
struct RedDot {
    RedDot(NotifyType type, std::vector<CustomEventType> events, std::function<int()> count);
    RedDot(const RedDot&) = delete;

    const NotifyType type;
    const std::vector<CustomEventType> events;
    const std::function<int()> count;
};

// Has the number of notifications of each kind, such as unread mails or rewards to claim. A reply can raise many
// events, so it counts the kinds that they concern once, before the next frame is drawn.
class NotifyManager : public Tracked {
public:
    static NotifyManager& Instance();

    void Register(NotifyEntity* entity);
    void UnRegister(NotifyEntity* entity);
    void NotifyNumUpdate(NotifyType type, int newNum);
    int GetNotifyNum(NotifyType type);
    void Init();   // marks all kinds, which are then counted before the next frame
    void Clear();  // sets the numbers of all red dots to 0 at log-out
    void RecountPendingTypes();
    void Listen();  // subscribes to the events that change the numbers; repeated calls have no effect

private:
    NotifyManager();
    void OnChange(BaseEventBody& info);

    NotifyType m_typesToRecount = NotifyType::None;
    std::map<NotifyType, int> notifyMap;
    std::vector<NotifyEntity*> notifyEntities;
};
