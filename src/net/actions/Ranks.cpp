// Rank lists: 2101.
#include <algorithm>

#include "net/GameAction.h"
#include "player/UserInfo.h"
#include "social/rank/RankManager.h"

class Action2101 : public GameAction {
    void SendParameter() override {
        type = param->Get<RankType>("rankType");
        SendInt("rankType");
    }
    void DecodePackage() override {
        ReadDate("timeNow");
        ReadList("rankList", [&] {
            ReadInt("userId");
            ReadInt("ranking");
            ReadText("headIcon");
            ReadText("nickName");
            ReadInt("score");
            ReadInt("vipLv");
        });
        if (!ReadByteFlag("isMyRankingExist")) return;
        ReadInt("myRanking");
        ReadInt("myScore");
    }
    void Apply() override {
        RankModel& model = UserInfo::rankManager->Model(type);
        model.timeNow = actionResult->Date("timeNow");
        model.rankItemList.clear();
        for (const ActionResult& record : actionResult->List("rankList")) {
            model.rankItemList.push_back({.userId = record.Int("userId"),
                                          .ranking = record.Int("ranking"),
                                          .headIcon = record.Text("headIcon"),
                                          .nickName = record.Text("nickName"),
                                          .score = record.Int("score"),
                                          .vipLv = record.Int("vipLv")});
        }
        std::ranges::stable_sort(model.rankItemList, {}, &RankModel::RankItem::ranking);
        model.isMyRankingExist = actionResult->Bool("isMyRankingExist");
        if (!model.isMyRankingExist) return;
        model.myRanking = actionResult->Int("myRanking");
        model.myScore = actionResult->Int("myScore");
    }
    RankType type{};
};
static const Registered<Action2101> action2101(ActionType::RankInfo);
