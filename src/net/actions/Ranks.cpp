// Message 2101: rank lists.
#include <algorithm>

#include "net/GameAction.h"
#include "net/PlayerTexts.h"
#include "player/UserInfo.h"
#include "social/rank/RankManager.h"

// Loads a rank list and caches it by rank type. DecodePackage fills the action's own model from
// the reply, using DecodeRankItem for each entry, and Apply then copies that model over the one
// RankManager holds for the requested "rankType". Fields must be read in the order in which they
// were sent.
static RankModel::RankItem DecodeRankItem(NetReader& reader) {
    RankModel::RankItem item;
    item.userId = reader.getInt();
    item.ranking = reader.getInt();
    item.headIcon = reader.readString();
    item.nickName = PlayerTexts::ReadName(reader);
    item.score = reader.getInt();
    item.vipLv = reader.getInt();
    return item;
}

class Action2101 : public GameAction {
    void SendParameter() override { SendInt("rankType"); }
    void DecodePackage() override {
        model.timeNow = reader->getDateTime();
        model.rankItemList = reader->RecordList(DecodeRankItem);
        // Sorts by ascending ranking. Entries that share a ranking keep the order of the reply.
        std::ranges::stable_sort(model.rankItemList, {}, &RankModel::RankItem::ranking);
        model.isMyRankingExist = reader->getByte() != 0;
        // The player's rank and score follow only if the flag is set.
        if (!model.isMyRankingExist) return;
        model.myRanking = reader->getInt();
        model.myScore = reader->getInt();
    }
    void Apply() override {
        // Must stay a reference, so that the assignment at the end replaces the cached model
        // itself.
        RankModel& cachedModel = UserInfo::rankManager->GetRankModel(param.Get<RankType>("rankType"));
        if (!model.isMyRankingExist) {  // keeps the previous rank if the reply has none
            model.myRanking = cachedModel.myRanking;
            model.myScore = cachedModel.myScore;
        }
        cachedModel = model;
    }
    RankModel model;
};
static const Registered<Action2101> rankInfo(ActionType::RankInfo);
