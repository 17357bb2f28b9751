#include "social/friends/FriendManager.h"

#include "config/fighters/FighterConfig.h"
#include "net/Net.h"
#include "platform/base/Random.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"

void FriendManager::SendSlaverListReq(Handler<> callback, Handler<> onFailed) {
    auto onReply = [this, callback](ActionResult* result) {
        TakeSlavers(*result);
        callback();
    };
    Net::Send(ActionType::SlaverList, {this, onReply}, {}, true, onFailed);
}

void FriendManager::SendHasOtherPlayerApplyUReq(Handler<> callback, Handler<> onFailed) {
    auto onReply = [this, callback](ActionResult* result) {
        hasOtherPlayerApplyUModel = {result->Int("result")};
        callback();
    };
    Net::Send(ActionType::HasOtherPlayerApplyU, {this, onReply}, {}, true, onFailed);
}

// A friend for whom the server has no model walks as one of the heroes, each as another.
void FriendManager::TakeSlavers(const ActionResult& result) {
    std::vector<std::string> models;
    for (const auto& [typeId, fighter] : UserInfo::allFighterMap) models.push_back(fighter->configInfo->prefabName);
    const std::vector<int> order = Random::Permutation(static_cast<int>(models.size()));

    slaverListModel.slavers.clear();
    for (const ActionResult& record : result.List("Slavers")) {
        Slaver slaver;
        slaver.slaveId = record.Int("slaveId");
        slaver.nickName = record.Text("nickName");
        slaver.prefabName = record.Text("prefabName");
        const size_t index = slaverListModel.slavers.size();
        if (slaver.prefabName.empty() && index < order.size()) slaver.prefabName = models[order[index]];
        slaver.icon = record.Text("icon");
        slaver.remainCompressTimes = record.Int("remainCompressTimes");
        slaver.remainCompressCDTime = record.Int("remainCompressCDTime");
        slaver.isSpeedup = record.Bool("isSpeedup");
        slaver.level = record.Int("level");
        slaver.speed = record.Int("speed");
        slaver.compressTotalTimes = record.Int("compressTotalTimes");
        slaver.isBuyCompressCD = record.Bool("isBuyCompressCD");
        slaver.slaveTime = record.Int("slaveTime");
        slaver.output = record.Int("output");
        slaverListModel.slavers.push_back(std::move(slaver));
    }
    slaverListModel.compressTotalTimesToday = result.Int("compressTotalTimesToday");
}
