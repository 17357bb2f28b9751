/*
 * Keeps a beast's level, feeding progress, skills and power in step, and sends the requests that
 * change them. The Update methods store new values, recompute what depends on them and then notify
 * the listeners; the Send methods change no fields themselves. Both the skill lists and the power
 * come from the table row in config, so a new stage rebuilds the lists, while a new level only
 * adjusts the skills in them.
 */
#include "player/BeastInfo.h"

#include <algorithm>

#include "app/EventManager.h"
#include "config/ConfigManager.h"
#include "config/lords/BeastConfig.h"
#include "config/parameters/GameConfig.h"
#include "net/Net.h"
#include "platform/base/Numbers.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "skills/SkillInfo.h"

int BeastInfo::LvUpBaseCost() {
    return ConfigManager::gameConfig.GetIntByType(GameParamType::BeastLvUpCostBase);
}

BeastInfo::BeastInfo(int typeId) : config(ConfigManager::beastConfig.GetConfigByID(typeId)), typeId(typeId) {
    UpdateAllSkill();
}

void BeastInfo::UpdateInfo(int lv, int lucky) {
    UpdateLv(lv);
    UpdateLuckyRate(lucky);
    DispatchEvent(BeastUpdateAll);
}

void BeastInfo::UpdateLv(int lv) {
    curLv = lv;
    UpdateSkillLv();
    UpdatePower();
    NotifyChange(BeastUpdateAll);
}

void BeastInfo::UpdateLuckyRate(int lucky) {
    luckyRate = lucky;
    NotifyChange(BeastUpLuckyValue);
}

// The row must be replaced before the skills and the power are computed from it. Level and feeding
// progress stay as they are.
void BeastInfo::UpdateStage(int newTypeId) {
    typeId = newTypeId;
    config = ConfigManager::beastConfig.GetConfigByID(newTypeId);
    UpdateAllSkill();
    UpdatePower();
    NotifyChange(BeastUpdateAll);
}

void BeastInfo::NotifyChange(const char* eventName) {
    DispatchEvent(eventName);
    EventManager::DispatchSimpleEvent(CustomEventType::Change_LordInfo);
}

int BeastInfo::CalculatePower(int lv) const {
    if (!config) return 0;
    // Stage 1 has the factor 1, and each further stage adds 0.2: level 10 at stage 3 gives 350 *
    // 1.4 = 490.
    return RoundHalfEven(static_cast<float>(lv * 35) * (static_cast<float>(config->stage) * 0.2f + 0.8f));
}

int64_t BeastInfo::UpLvCost(int targetLv) const {
    // Sums the levels that are left behind: from 5 to 8 these are 5 + 6 + 7 = 18, computed as 5 *
    // 3 + 3 * 2 / 2. A target at or below the current level costs nothing.
    const int64_t levels = std::max(0, targetLv - curLv);
    return LvUpBaseCost() * (curLv * levels + levels * (levels - 1) / 2);
}

bool BeastInfo::CanUpLv() const {
    return Active() && curLv < UserInfo::lordInfo->level && UserInfo::goldNum() >= UpLvCost(curLv + 1);
}

bool BeastInfo::CanUpStage() const {
    if (!Active() || !config || config->IsMaxStage()) return false;
    // A stage that needs no items passes as well, since all_of is true for an empty map.
    return std::all_of(config->upStageNeedMap.begin(), config->upStageNeedMap.end(),
                       [](const auto& need) { return UserInfo::EnoughItemNum(need.first, need.second); });
}

void BeastInfo::UpdateAllSkill() {
    activeSkillList.clear();
    passiveSkillList.clear();
    if (!config) return;
    const auto addSkill = [](auto& list, int id, int level) {
        list.push_back(std::make_shared<SkillInfo>(id, SkillSlotType::LordSkill, level));
    };
    if (config->activeSkill != 0) addSkill(activeSkillList, config->activeSkill, 1);
    if (config->chooseTargetSkill != 0) addSkill(activeSkillList, config->chooseTargetSkill, 1);
    for (const auto& [id, stage] : config->lockActiveSkillMap) addSkill(activeSkillList, id, SkillInfo::SkillLockLevel);
    for (const int id : config->transformPassiveSkillList) addSkill(passiveSkillList, id, 1);
    for (const int id : config->passiveSkillList) addSkill(passiveSkillList, id, 1);
    for (const auto& [id, stage] : config->lockPassiveSkillMap)
        addSkill(passiveSkillList, id, SkillInfo::SkillLockLevel);
    UpdateSkillLv();
}

// Unlocked skills share the beast's level. Locked ones keep SkillLockLevel, and those of a locked
// beast keep the level they were created with.
void BeastInfo::UpdateSkillLv() {
    if (curLv == 0) return;
    for (const auto* list : {&activeSkillList, &passiveSkillList}) {
        for (const auto& skill : *list) {
            if (!skill->IsLock() && skill->IsAvailable()) skill->level = curLv;
        }
    }
}

void BeastInfo::SendUpLvReq(bool upToMax, Handler<> onEnd) {
    Net::Send(ActionType::BeastUpLv, onEnd,
              ActionParam().Short("beastTypeId", typeId).Short("upToMaxLv", upToMax ? 1 : 0));
}

void BeastInfo::SendUpStageReq(Handler<int> onEnd) {
    // The type id is copied when the request is sent, because the member may already hold the new
    // stage's id when the reply arrives.
    const auto onReply = [onEnd, preTypeId = typeId] { onEnd(preTypeId); };
    Net::Send(ActionType::BeastUpStage, {this, onReply}, ActionParam().Short("typeId", typeId));
}

void BeastInfo::SendBuyItemReq(int buyCnt, Handler<> onEnd) {
    Net::Send(ActionType::BuyBeastItem, onEnd, ActionParam().Short("typeId", typeId).Short("buyCnt", buyCnt));
}
