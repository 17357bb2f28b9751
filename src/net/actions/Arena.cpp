// Messages 1127 to 1138: the arena. Messages 1220 and 1221: its cast plans (the order of automatic casting).
#include "battle/BattleResult.h"
#include "battle/flow/BattleManager.h"
#include "config/items/ItemConfig.h"
#include "game/GameManager.h"
#include "modes/arena/ArenaInfo.h"
#include "net/ActionGeneralTranslate.h"
#include "net/PlayerTexts.h"
#include "net/actions/CastPlanActions.h"
#include "net/records/NetArenaPlayerInfo.h"
#include "net/records/NetAwards.h"
#include "player/UserInfo.h"
#include "player/ZhenRongInfo.h"

using namespace ActionGeneralTranslate;

// Reads one player for both the opponents and the rank list. The order of the reads is the format.
// The name was written by another player, so it is cleaned.
static NetArenaPlayerInfo DecodeNetArenaPlayerInfo(NetReader& reader) {
    NetArenaPlayerInfo player;
    player.playerId = reader.getInt();
    player.power = reader.getInt();
    player.rank = reader.getInt();
    player.nickName = PlayerTexts::ReadName(reader);
    player.lordTypeId = reader.getWORD();
    player.lordLv = reader.getWORD();
    player.icon = reader.readString();
    return player;
}

// Base for replies with the remaining fights and the cooldown.
class ArenaCountersAction : public GameAction {
protected:
    // Works on whatever counters the reply stored. Only replies that cost diamonds contain
    // "curDiamond", hence the check. A derived class with its own Apply must call this one, or the
    // counters stay old.
    void Apply() override {
        UserInfo::arenaInfo->UpdateAttemptsAndCooldown(*actionResult);
        if (actionResult->Has("curDiamond"))
            UserInfo::UpdateCurrencyNum(CurrencyType::Diamond, actionResult->Int("curDiamond"));
    }
};

class Action1127 : public ArenaCountersAction {  // attacks another player
    void SendParameter() override {
        SendInt("targetUserId");
        // Adds the player's lineup from the parameters to the request.
        WriteZhenRongInfoInPacket(param);
    }
    void DecodePackage() override {
        // The counters follow for every status, so a refused fight still updates them through the
        // base class. Only status 0 is followed by the data of the fight, which stays in the
        // result for the code that starts it.
        const int status = ReadShort("curStatus");
        ReadInt("cdToNextBattle");
        ReadShort("leftBattleCnt");
        if (status == 0) StoreValue("battleInfo", DecodeArenaBattleInfo(*reader));
    }
};
static const Registered<Action1127> arenaBattle(ActionType::ArenaBattle, Command);

class Action1129 : public GameAction {  // saves a lineup
    void SendParameter() override {
        SendShort("zhenRongType");
        WriteZhenRongInfoInPacket(param);
    }
    // The result is only stored; the local lineup isn't changed here.
    void DecodePackage() override { ReadShort("result"); }
};
static const Registered<Action1129> arenaSaveZhenRong(ActionType::ArenaSaveZhenRong);

class Action1130 : public GameAction {  // gets new opponents
    void SendParameter() override { SendShort("targetNum"); }
    // Replaces the whole list of opponents in Apply, not just single entries.
    void DecodePackage() override { StoreValue("targetList", reader->RecordList(DecodeNetArenaPlayerInfo)); }
    void Apply() override {
        UserInfo::arenaInfo->targetPlayerList = actionResult->List<NetArenaPlayerInfo>("targetList");
    }
};
static const Registered<Action1130> arenaRefreshTarget(ActionType::ArenaRefreshTarget);

class Action1131 : public GameAction {  // reports the result of a fight
    void SendParameter() override { SendShort("battleResult"); }
    void DecodePackage() override {
        // Ranks and awards follow only after a win. For other results the reading ends here, and
        // Apply must cope with their absence.
        if (ReadShortAs<BattleResult>("battleResult") != BattleResult::Win) return;
        ReadInt("curRank");
        ReadInt("maxRank");
        StoreRecord("awardInfo", DecodeBattleAwardInfo(*reader));
    }
    void Apply() override {
        // Set after a win and after a defeat alike.
        GameManager::m_instance->leaveFromArena = true;
        // Without a win the old rank stays.
        if (actionResult->Has("curRank")) UserInfo::arenaInfo->curRank = actionResult->Int("curRank");
        UserInfo::arenaInfo->targetPlayerList.clear();  // the server offers new opponents after each fight
        // No award was stored unless the fight was won.
        BattleManager::ProcessAwardInfo(actionResult->Record<NetBattleAward>("awardInfo").get());
    }
};
static const Registered<Action1131> arenaBattleResult(ActionType::ArenaBattleResult, Command);

class Action1132 : public ArenaCountersAction {  // gets the player's rank, remaining fights and cooldown
    void DecodePackage() override {
        ReadInt("curRank");
        ReadInt("cdToNextBattle");
        ReadShort("leftBattleCnt");
        ReadInt("buyCntDiamondCost");
        ReadShort("todayCanBuyCnt");
    }
    void Apply() override {
        // The base class takes over the cooldown and the remaining fights; only the rank is left
        // to do here.
        ArenaCountersAction::Apply();
        // Needs no check, unlike in message 1131, because this reply always contains the rank.
        UserInfo::arenaInfo->curRank = actionResult->Int("curRank");
        // Set last, when all values have been taken over.
        UserInfo::arenaInfo->isLoaded = true;
    }
};
static const Registered<Action1132> arenaInfo(ActionType::ArenaInfo);

class Action1134 : public GameAction {  // gets another player's lineup
    void SendParameter() override { SendInt("targetId"); }
    // The lineup stays in the result for whoever asked for it; it isn't kept in the player's own
    // data.
    void DecodePackage() override { StoreRecord("playerZhenRong", DecodeNetPlayerZhenInfo(*reader)); }
};
static const Registered<Action1134> arenaTargetZhenRong(ActionType::ArenaTargetZhenRong);

class Action1135 : public GameAction {  // gets the rank list, whose entries aren't preceded by their size
    void SendParameter() override {
        SendShort("startRank");
        SendShort("endRank");
    }
    void DecodePackage() override {
        std::vector<NetArenaPlayerInfo> players = reader->ItemList(DecodeNetArenaPlayerInfo);
        // An empty range stores nothing, so "playerList" is missing and not empty. Code that uses
        // the result has to check for it.
        if (!players.empty()) StoreValue("playerList", std::move(players));
    }
};
static const Registered<Action1135> arenaRankList(ActionType::ArenaRankList);

class Action1136 : public GameAction {  // gets a saved lineup
    void SendParameter() override { SendShort("zhenRongType"); }
    void DecodePackage() override {
        ReadShort("zhenRongType");
        StoreRecord("fighterZhenRong", DecodeNetZhenRongInfo(*reader));
    }
    void Apply() override {
        // Uses the type that the reply repeats, not the one from the request, so the lineup goes
        // where the server says it belongs.
        const auto type = static_cast<ArenaZhenRongType>(actionResult->Short("zhenRongType"));
        const auto lineup = actionResult->Record<NetZhenRongInfo>("fighterZhenRong");
        // Changes the existing lineup in place, so other holders of it see the update.
        UserInfo::arenaInfo->ZhenRongOf(type)->UpdateFromNet(*lineup);
    }
};
static const Registered<Action1136> arenaZhenRong(ActionType::ArenaZhenRong);

// Needs no Apply of its own: the base class takes over the counters and the diamonds that remain.
class Action1137 : public ArenaCountersAction {  // buys more fights for today
    void DecodePackage() override {
        ReadInt("cdToNextBattle");
        ReadShort("leftBattleCnt");
        ReadInt("buyCntDiamondCost");
        ReadShort("todayCanBuyCnt");
        ReadInt("curDiamond");
    }
};
static const Registered<Action1137> arenaBuyBattleCnt(ActionType::ArenaBuyBattleCnt, Command);

class Action1138 : public ArenaCountersAction {  // skips the cooldown
    void DecodePackage() override {
        // This reply has no "cdToNextBattle", so the base class gets no new cooldown from it.
        ReadShort("leftBattleCnt");
        ReadInt("curDiamond");
    }
    void Apply() override {
        ArenaCountersAction::Apply();
        // Sets the cooldown to zero explicitly, after the base class has updated the counters.
        UserInfo::arenaInfo->SetRemainingCooldown(0);
    }
};
static const Registered<Action1138> arenaResetCd(ActionType::ArenaResetCd, Command);

// Gets the cast plan for attack or defence; the base class supplies the "strategy" record.
class Action1220 : public GetStrategyAction {
    void SendParameter() override { SendShort("sType"); }
    void Apply() override {
        ArenaInfo& arena = *UserInfo::arenaInfo;
        // Taken from the request's parameters. Every type other than ArenaDefence is stored as the
        // attack plan, so a new type would need its own case here.
        const auto type = static_cast<StrategyTypes>(param.Short("sType"));
        (type == StrategyTypes::ArenaDefence ? arena.DefenceStrategy : arena.AttackStrategy) =
            actionResult->Record<BattleStrategy>("strategy");
    }
};
static const Registered<Action1220> getArenaStrategy(ActionType::GetArenaStrategy);

// Saves one of the two cast plans. The type is written first, then the base class adds the plan.
class Action1221 : public SaveStrategyAction {
    void SendParameter() override {
        SendShort("sType");
        SendStrategy();
    }
};
static const Registered<Action1221> saveArenaStrategy(ActionType::SaveArenaStrategy);
