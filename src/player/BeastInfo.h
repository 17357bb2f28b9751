#pragma once
#include <memory>
#include <vector>

#include "app/EventSubject.h"

struct BeastConfig;
struct SkillInfo;

// One beast of the lord. Each stage is a row of its own, so the type id changes with the stage.
class BeastInfo : public EventSubject, public std::enable_shared_from_this<BeastInfo> {
public:
    static constexpr const char* BeastUpdateAll = "all";
    static constexpr const char* BeastUpLuckyValue = "upLuckValue";
    static int LvUpBaseCost();  // gold for each level that the beast has

    explicit BeastInfo(int typeId);

    const BeastConfig* config = nullptr;
    int typeId = 0;
    int curLv = 0;      // 0 while it is locked
    int luckyRate = 0;  // fed so far within the stage
    int power = 0;
    std::vector<std::shared_ptr<SkillInfo>> activeSkillList;  // locked ones included
    std::vector<std::shared_ptr<SkillInfo>> passiveSkillList;

    bool Active() const { return curLv > 0; }

    void UpdateInfo(int lv, int lucky);
    void UpdateLv(int lv);
    void UpdateLuckyRate(int lucky);
    void UpdateStage(int newTypeId);
    void UpdatePower() { power = CalculatePower(curLv); }
    int CalculatePower(int lv) const;
    int64_t UpLvCost(int targetLv) const;  // gold, from the present level on
    bool CanUpLv() const;
    bool CanUpStage() const;

    // Growth by the server's leave. Whoever sends one has checked what the player is to be told beforehand.
    void SendUpLvReq(bool upToMax, Handler<> onEnd);
    // Feeds the beast. Now and then that brings the next stage; the old type id then differs from the present one.
    void SendUpStageReq(Handler<int /*preTypeId*/> onEnd);
    void SendBuyItemReq(int buyCnt, Handler<> onEnd);

private:
    void UpdateAllSkill();
    void UpdateSkillLv();
    void NotifyChange(const char* eventName);
};
