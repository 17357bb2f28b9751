#pragma once
#include <memory>
#include <vector>

#include "app/EventSubject.h"

struct BeastConfig;
struct SkillInfo;

// One of the lord's beasts. Each stage has its own table row, so the type id changes with the stage.
class BeastInfo : public EventSubject, public std::enable_shared_from_this<BeastInfo> {
public:
    static constexpr const char* BeastUpdateAll = "all";
    static constexpr const char* BeastUpLuckyValue = "upLuckValue";
    static int LvUpBaseCost();  // a level-up costs this much gold times the current level

    explicit BeastInfo(int typeId);

    const BeastConfig* config = nullptr;
    int typeId = 0;
    int curLv = 0;      // 0 while the beast is locked
    int luckyRate = 0;  // feeding progress towards the next stage
    int power = 0;
    std::vector<std::shared_ptr<SkillInfo>> activeSkillList;  // includes locked skills
    std::vector<std::shared_ptr<SkillInfo>> passiveSkillList;

    bool Active() const { return curLv > 0; }

    void UpdateInfo(int lv, int lucky);
    void UpdateLv(int lv);
    void UpdateLuckyRate(int lucky);
    void UpdateStage(int newTypeId);
    void UpdatePower() { power = CalculatePower(curLv); }
    int CalculatePower(int lv) const;
    int64_t UpLvCost(int targetLv) const;  // gold from the current level to targetLv
    bool CanUpLv() const;
    bool CanUpStage() const;

    // Requests to upgrade the beast or buy its food. The caller must check level and cost first, and show a message if
    // they aren't sufficient.
    void SendUpLvReq(bool upToMax, Handler<> onEnd);
    // Feeds the beast. If it has reached its next stage, preTypeId differs from the beast's new typeId.
    void SendUpStageReq(Handler<int /*preTypeId*/> onEnd);
    void SendBuyItemReq(int buyCnt, Handler<> onEnd);

private:
    void UpdateAllSkill();
    void UpdateSkillLv();
    void NotifyChange(const char* eventName);
};
