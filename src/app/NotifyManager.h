#pragma once
#include <map>
#include <vector>

#include "app/CustomEventType.h"
#include "platform/ui/Ui.h"

class BaseEventBody;

// What waits for the player somewhere; a button shows the sum of several.
enum class NotifyType {
    None = 1,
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

// A count at the corner of something.
class NotifyView : public Component {
public:
    Label* notifyNum = nullptr;  // none on a plain dot

    static NotifyView* Add(Layout& ui, GameObject* object);  // while a template is built

    void ShowNotify(int num);
    void Hide() { gameObject->SetActive(false); }
};

// Sits on a button and shows how much waits behind it.
class NotifyEntity : public Component {
public:
    NotifyView* view = nullptr;
    NotifyType concernType = NotifyType::None;
    int curNum = 0;

    // Puts one with its red dot on a button while a template is built.
    static NotifyEntity* Add(Layout& ui, GameObject* button, NotifyType concernType);

    void UpdateCurNotify(NotifyType type, int num);
    void UpdateView();

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnAnimate() override;

    std::map<NotifyType, int> notifyMap;
};

// Counts what waits, anew whenever an event reports a change, and tells the buttons.
class NotifyManager : public Tracked {
public:
    static NotifyManager& Instance();

    void Register(NotifyEntity* entity);
    void UnRegister(NotifyEntity* entity);
    void NotifyNumUpdate(NotifyType type, int newNum);
    int GetNotifyNum(NotifyType type);
    void Init();   // counts what the arrival in the city may have changed
    void Clear();  // nothing waits: the player has left
    void RecountStale();

private:
    NotifyManager();
    void Recount(NotifyType type);
    void OnChange(BaseEventBody& info);

    NotifyType m_stale = NotifyType::None;
    std::map<NotifyType, int> notifyMap;
    std::vector<NotifyEntity*> notifyEntities;
};
