// Messages 1231 to 1242: the league.
#include "battle/BattleResult.h"
#include "modes/league/QunXiongManager.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "net/PlayerTexts.h"
#include "net/records/StandardStatus.h"
#include "player/UserInfo.h"

using namespace ActionGeneralTranslate;

// Turns the league's requests and replies into bytes and back: SendParameter writes the request
// fields, DecodePackage reads the reply, and Apply passes the result to UserInfo::QunXiongManager.
// Decoded values travel to Apply in actionResult under string keys, so a key that is renamed in a
// decoder has to change in its readers too. The ranking and the opponent's lineups have no Apply
// and are only kept in the result. The battle record decoder serves both the history in the full
// info and the reply to a finished battle, so a change to its fields affects both messages.
static QunXiongBattleRecord DecodeQunXiongBattleRecord(NetReader& reader) {
    QunXiongBattleRecord record;
    record.TargetNickName = PlayerTexts::ReadName(reader);
    record.TargetQunXiongStage = reader.getInt();
    record.TargetUserId = reader.getInt();
    record.Win = reader.getWORD() != 0;
    record.GetScore = reader.getWORD();
    return record;
}

// The reads have to follow the reply in order and width. If curStar were read as an int instead of
// a short, the fields after it would be read from the wrong place.
class Action1231 : public GameAction {
    void DecodePackage() override {
        ReadInt("curScore");
        ReadInt("dailyScore");
        ReadInt("todayRank");
        ReadInt("curStage");
        ReadShort("curStar");
        ReadShortFlag("haveGetFenglu");
        ReadInt("todayLeftCnt");
        ReadInt("nextBuyCost");
        ReadInt("todayCanBuyCnt");
        StoreValue("recordList", reader->RecordList(DecodeQunXiongBattleRecord));
        ReadClaimedRewards("scoreRewardMap");
        ReadClaimedRewards("stageRewardMap");
    }
    void Apply() override { UserInfo::QunXiongManager->ApplyAllInfo(*actionResult); }
    // Turns records of a threshold and a flag into a map, where a flag other than 0 means claimed:
    // the records (100, 1) and (200, 0) become 100: true and 200: false. An empty list still
    // stores an empty map.
    void ReadClaimedRewards(std::string_view key) {
        OrderedMap<int, bool> isClaimedByThreshold;
        reader->Records([&] {
            // Read in a statement of its own, because C++ doesn't fix the order in which arguments
            // are evaluated. With both reads inside the Add call, the flag could be read before
            // the threshold.
            const int reward = reader->getInt();
            isClaimedByThreshold.Add(reward, reader->getWORD() != 0);
        });
        StoreValue(key, std::move(isClaimedByThreshold));
    }
};
static const Registered<Action1231> qunXiongUpdateAllInfo(ActionType::QunXiongUpdateAllInfo);

class Action1232 : public GameAction {  // gets new opponents
    void DecodePackage() override {
        std::vector<QunXiongTargetInfo> targets;
        reader->Records([&] {
            // The reference stays valid while the fields are filled, since the vector doesn't grow
            // again before the next record.
            QunXiongTargetInfo& target = targets.emplace_back();
            target.TargetNickName = PlayerTexts::ReadName(*reader);
            target.TargetQunXiongStage = reader->getInt();
            target.TargetUserId = reader->getInt();
            target.CanGetScore = reader->getWORD();
            target.IconName = reader->readString();
        });
        StoreValue("targetList", std::move(targets));
    }
    void Apply() override {
        UserInfo::QunXiongManager->ApplyTargets(actionResult->List<QunXiongTargetInfo>("targetList"));
    }
};
static const Registered<Action1232> qunXiongRefreshTarget(ActionType::QunXiongRefreshTarget);

// Base for the three reward claims. The reward list is read only after a success; otherwise the
// result holds just the status. The derived classes pass on the whole result, so the manager can
// tell the two cases apart.
class LeagueRewardAction : public GameAction {
    void DecodePackage() override {
        if (ReadShortAs<StandardStatus>("status") != StandardStatus::Success) return;
        StoreValue("rewardList", DecodeNetChangeItemInfos(*reader));
    }
};

class Action1233 : public LeagueRewardAction {  // claims the daily salary for the player's office in the league
    void Apply() override { UserInfo::QunXiongManager->ApplyFenglu(*actionResult); }
};
static const Registered<Action1233> qunXiongGetFenglu(ActionType::QunXiongGetFenglu, Command);

class Action1234 : public GameAction {
    void SendParameter() override { SendInt("rankCnt"); }
    void DecodePackage() override {
        std::vector<QunXiongRankInfo> ranks;
        reader->Records([&] {
            QunXiongRankInfo& rank = ranks.emplace_back();
            rank.UserId = reader->getInt();
            rank.NickName = PlayerTexts::ReadName(*reader);
            rank.CurRank = reader->getInt();
            rank.CurScore = reader->getInt();
            rank.QunXiongStage = reader->getInt();
        });
        StoreValue("rankList", std::move(ranks));
    }
};
static const Registered<Action1234> qunXiongCheckRank(ActionType::QunXiongCheckRank);

class Action1235 : public LeagueRewardAction {  // claims the daily reward for a league score
    void SendParameter() override { SendInt("targetScore"); }
    // The reply doesn't say which reward it is for, so the score is taken from the request's own
    // parameters. The stage reward below does the same with its stage.
    void Apply() override { UserInfo::QunXiongManager->ApplyDailyScoreReward(param.Int("targetScore"), *actionResult); }
};
static const Registered<Action1235> qunXiongGetDailyScoreReward(ActionType::QunXiongGetDailyScoreReward, Command);

class Action1236 : public LeagueRewardAction {  // claims the season reward for reaching an office in the league
    void SendParameter() override { SendInt("requireStage"); }
    void Apply() override { UserInfo::QunXiongManager->ApplyStageReward(param.Int("requireStage"), *actionResult); }
};
static const Registered<Action1236> qunXiongGetStageReward(ActionType::QunXiongGetStageReward, Command);

class Action1237 : public GameAction {
    void SendParameter() override {
        SendText("nick");
        SendInt("stage");
        SendInt("tUId");
        SendShort("getScore");
        WriteFriendZhenRongInPacket(param.Record<FriendBattleZhenRong>("myAttackZhenRong").get());
    }
    void DecodePackage() override {
        ReadInt("leftBattleCnt");
        FriendBattleInfo battle;
        // The type isn't among the fields read here, so it is set by hand.
        battle.CurBattleType = FriendBattleInfo::BattleTypes::QunXiongFight;
        battle.TargetUserId = reader->getInt();
        // Continues right after the target's id and fills the same battle, so it has to run before
        // the battle is moved into the result.
        DecodeFriendBattleQueue(*reader, battle);
        StoreRecord("newBattle", std::move(battle));
    }
    void Apply() override { UserInfo::QunXiongManager->ApplyBattleStart(*actionResult); }
};
static const Registered<Action1237> qunXiongStartBattle(ActionType::QunXiongStartBattle, Command);

class Action1238 : public GameAction {
    void SendParameter() override { SendInt("result"); }
    void DecodePackage() override {
        // After a failure no record and no scores are stored. The status is an int here, while the
        // reward replies have a short.
        if (ReadIntAs<StandardStatus>("status") != StandardStatus::Success) return;
        StoreRecord("record", DecodeQunXiongBattleRecord(*reader));
        ReadInt("curScore");
        ReadInt("curStage");
        // An int here, but a short in the full info of message 1231, so the two reads can't be
        // swapped or shared as they are.
        ReadInt("curStar");
        ReadInt("dailyScore");
    }
    void Apply() override { UserInfo::QunXiongManager->ApplyBattleResult(*actionResult); }
};
static const Registered<Action1238> qunXiongBattleResult(ActionType::QunXiongBattleResult, Command);

class Action1239 : public GameAction {  // gets the player's three troops (lineups)
    void DecodePackage() override { StoreRecord("NetZhenRong", DecodeFriendBattleZhenRong(*reader)); }
    void Apply() override {
        UserInfo::QunXiongManager->troops.ApplyZhenRong(actionResult->Record<FriendBattleZhenRong>("NetZhenRong"));
    }
};
static const Registered<Action1239> qunXiongGetZhenRong(ActionType::QunXiongGetZhenRong);

class Action1240 : public GameAction {
    void SendParameter() override { WriteFriendZhenRongInPacket(param.Record<FriendBattleZhenRong>("zhenRong").get()); }
    void DecodePackage() override { ReadIntAs<StandardStatus>("status"); }
    void Apply() override {
        // Only the status is passed on. The reply doesn't repeat the lineup that was sent, so
        // nothing here copies it into the troops.
        UserInfo::QunXiongManager->troops.ApplySaveStatus(actionResult->Get<StandardStatus>("status"));
    }
};
static const Registered<Action1240> qunXiongSaveZhenRong(ActionType::QunXiongSaveZhenRong);

class Action1241 : public GameAction {  // gets an opponent's three troops (lineups)
    void SendParameter() override { SendInt("tUId"); }
    void DecodePackage() override { StoreRecord("targetFriendBattleZhenRong", DecodeFriendTargetZhenRong(*reader)); }
};
static const Registered<Action1241> qunXiongCheckTargetInfo(ActionType::QunXiongCheckTargetInfo);

class Action1242 : public GameAction {  // buys more fights for today
    void SendParameter() override { SendInt("buyCnt"); }
    void DecodePackage() override {
        ReadInt("curDiamondCnt");
        ReadInt("curBattleCnt");
        ReadInt("nextBuyCost");
        ReadInt("todayCanBuyCnt");
    }
    void Apply() override { UserInfo::QunXiongManager->ApplyBoughtFights(*actionResult); }
};
static const Registered<Action1242> qunXiongBuyCnt(ActionType::QunXiongBuyCnt, Command);
