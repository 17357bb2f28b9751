// Messages 1401 to 1408: survival, a series of fights without healing in between.
#include "battle/BattleResult.h"
#include "battle/flow/BattleManager.h"
#include "config/items/ItemConfig.h"
#include "modes/survival/SurviveLogicManager.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"
#include "player/UserInfo.h"
#include "social/mail/MailManager.h"

using namespace ActionGeneralTranslate;

// Writes the state of the lord and the heroes after a won fight, and nothing at all if result is
// null. Each hero takes three parameters whose names end in a running number: with two heroes
// these are fighterId0, fighterHp0, fighterDead0 and fighterId1, fighterHp1, fighterDead1. The
// names and their order are the format of the request.
static void WriteSurviveBattleResultInPacket(const SurviveBattleResult* result) {
    if (!result) return;
    NetWriter::writeInt32("lordCurHpPercent", result->lordCurHpPercent);
    NetWriter::writeWord("curMana", result->curMana);
    NetWriter::writeWord("curTransformCd", result->lordTransformCd);
    NetWriter::writeInt32("fighterCnt", static_cast<int>(result->figherInfoMap.size()));
    // Counts the position in the map, not the hero id, so the numbers run from 0 to fighterCnt - 1
    // without gaps.
    int i = 0;
    for (const auto& [id, fighter] : result->figherInfoMap) {
        NetWriter::writeInt32(Format("fighterId{0}", i), fighter.id);
        NetWriter::writeInt32(Format("fighterHp{0}", i), RoundHalfEven(fighter.hpPercent));
        NetWriter::writeWord(Format("fighterDead{0}", i), fighter.isDead ? 1 : 0);
        ++i;
    }
}

// Shares the decoding and applying of the run's progress between messages 1401, 1402, 1407 and
// 1408. The Read methods store values by name and the Apply methods fetch them by the same names,
// so each Apply method needs its counterpart to have run in DecodePackage.
class SurviveAction : public GameAction {
protected:
    // Reads a list of islands, each with a nested list of levels. The reply holds no positions, so
    // both indexes are counted here from 0: two islands with three levels each get island indexes
    // 0 and 1, and level indexes 0 to 2 within each island.
    void ReadIslands() {
        std::vector<SurviveStageInfo> islands;
        reader->Records([&] {
            const int id = reader->getWORD();
            std::vector<SurviveLevelInfo> levels;
            reader->Records([&] {
                SurviveLevelInfo level;
                // The size before push_back is the position that this level is about to take.
                level.index = static_cast<int>(levels.size());
                level.typeId = reader->getWORD();
                level.anyTreasure = reader->getWORD() == 1;
                levels.push_back(level);
            });
            // The size is evaluated before the new element is added, so the first island gets
            // index 0. Moving levels is fine because the vector belongs to this one record.
            islands.emplace_back(id, std::move(levels), static_cast<int>(islands.size()));
        });
        StoreValue("StageList", std::move(islands));
        // The progress sits in the middle of the reply, between the islands and the reset data, so
        // this call can't move to the end.
        ReadProgress();
        ReadShort("CanGetExtraItem");
        ReadShort("TodayResetCnt");
        ReadInt("ResetDiamondCost");
    }
    void ReadProgress() {
        ReadShort("status");
        ReadShort("CurIslandIndex");
        ReadShort("CurLevelIndex");
    }
    // Needs everything that ReadIslands stores. The stages are handed over before the progress,
    // whose island and level indexes refer to them.
    void ApplyIslands() {
        CurrentRun().UpdateResetInfo(actionResult->Short("TodayResetCnt"), actionResult->Int("ResetDiamondCost"));
        CurrentRun().InitStageInfo(actionResult->List<SurviveStageInfo>("StageList"));
        ApplyProgress(actionResult->Short("CanGetExtraItem") == 1);
    }
    // The reward flag is a parameter because only the replies read by ReadIslands contain it.
    // Action1402 passes false and Action1408 passes the flag it already has.
    void ApplyProgress(bool hasReward) {
        CurrentRun().UpdateProgress(static_cast<SurviveLogicManager::Status>(actionResult->Short("status")),
                                    actionResult->Short("CurIslandIndex"), actionResult->Short("CurLevelIndex"),
                                    hasReward);
    }
    // Dereferences the shared manager directly, so it has to exist before one of these replies is
    // applied.
    static SurviveLogicManager& CurrentRun() { return *UserInfo::surviveManager; }
};

class Action1401 : public SurviveAction {
    void DecodePackage() override { ReadIslands(); }
    void Apply() override { ApplyIslands(); }
};
static const Registered<Action1401> surviveBattleInfo(ActionType::SurviveBattleInfo);

class Action1402 : public SurviveAction {  // claims the extra reward of a survival level
    void DecodePackage() override {
        StoreValue("AwardList", DecodeNetChangeItemInfos(*reader));
        ReadProgress();
    }
    void Apply() override {
        UserInfo::ProcessNetChangeItems(actionResult->List<NetChangeItemInfo>("AwardList"));
        // The reward has just been claimed and the reply has no flag for it, so the flag is
        // cleared here.
        ApplyProgress(false);
    }
};
static const Registered<Action1402> surviveBattleGetReward(ActionType::SurviveBattleGetReward, Command);

class Action1403 : public GameAction {  // gets the enemies of a survival level
    void DecodePackage() override { StoreRecord("playerZhenRong", DecodeNetPlayerZhenInfo(*reader)); }
};
static const Registered<Action1403> surviveBattleTargetInfo(ActionType::SurviveBattleTargetInfo);

class Action1404 : public GameAction {  // gets the player's lineup, with the health left after the last fight
    void DecodePackage() override {
        StoreRecord("zhenRong", DecodeNetZhenRongInfo(*reader));
        // The reply has only the health of the lord; the other fields of this record keep their
        // defaults.
        SurviveFighterInfo lord;
        lord.hpPercent = reader->getFloat();
        StoreRecord("lordInfo", lord);
        OrderedMap<int, SurviveFighterInfo> fighters;
        reader->Records([&] {
            SurviveFighterInfo fighter;
            fighter.id = reader->getInt();
            fighter.hpPercent = reader->getFloat();
            fighter.isDead = reader->getWORD() == 1;
            // The key is the id of the individual hero, so two heroes of the same type stay
            // separate.
            fighters.Add(fighter.id, fighter);
        });
        StoreValue("fighterMap", std::move(fighters));
    }
    void Apply() override {
        UserInfo::surviveManager->curSurviveZhenRong.InitFromNet(
            *actionResult->Record<NetZhenRongInfo>("zhenRong"), *actionResult->Record<SurviveFighterInfo>("lordInfo"),
            actionResult->Get<OrderedMap<int, SurviveFighterInfo>>("fighterMap"));
    }
};
static const Registered<Action1404> surviveBattleZhenAndHp(ActionType::SurviveBattleZhenAndHp);

class Action1405 : public GameAction {  // starts a fight; the heroes keep their health and mana from the last one
    void SendParameter() override { WriteZhenRongInfoInPacket(param); }
    // Builds both sides of the fight in the order of the reply. Only the player's fighters carry a
    // health value after their attributes, and only the lord has mana and a transformation
    // cooldown behind it. The lord goes into the list before the heroes.
    void DecodePackage() override {
        const auto battle = std::make_shared<ArenaBattleInfo>();
        battle->UserZhenFaAttribute = DecodeZhenFaAttribute(*reader);
        battle->UserAllActiveJiBan = DecodeAllActiveJiBan(*reader);
        // The cast isn't checked at run time. It relies on DecodeFighterAttr creating a
        // LordBattleAttribute when it is called with true.
        const auto lord = std::static_pointer_cast<LordBattleAttribute>(ReadWoundedFighter(true));
        lord->init_Mana = reader->getShort();
        lord->transformCd = reader->getShort();
        battle->userFighterAtrrList.push_back(lord);
        reader->Items([&] { battle->userFighterAtrrList.push_back(ReadWoundedFighter(false)); });
        // The default plan is made from the fighter list, so it has to wait until the lord and all
        // heroes are in it.
        battle->userStrategy = CreateDefaultPlan(battle->userFighterAtrrList);
        battle->enemyFighterAttrList = DecodeUserFighterList(*reader);
        DecodeUserBattleStrategy(*reader);  // skips the enemies' cast plan: they use the default one
        battle->enemyStrategy = CreateDefaultPlan(battle->enemyFighterAttrList);
        StoreValue("battleInfo", battle);
    }
    // Reads the attributes first and then the remaining health, which arrives as a share of maxHp:
    // 0.25 with a maxHp of 400 gives a curHp of 100.
    std::shared_ptr<FighterBattleAttribute> ReadWoundedFighter(bool isLord) {
        auto fighter = DecodeFighterAttr(*reader, isLord);
        fighter->curHp = RoundHalfEven(reader->getFloat() * static_cast<float>(fighter->maxHp));
        return fighter;
    }
    static std::shared_ptr<BattleStrategy> CreateDefaultPlan(FighterAttributeList& fighters) {
        auto strategy = std::make_shared<BattleStrategy>();
        strategy->SetAsDefault(fighters);
        return strategy;
    }
};
static const Registered<Action1405> surviveBattleStart(ActionType::SurviveBattleStart, Command);

// Reports the result of a fight. Only a win adds the health of the heroes to the request, and only
// a win has an award in the reply.
class Action1406 : public GameAction {
    void SendParameter() override {
        SendShort("battleResult");
        if (static_cast<BattleResult>(param.Short("battleResult")) == BattleResult::Win)
            WriteSurviveBattleResultInPacket(param.Record<SurviveBattleResult>("surviveResult").get());
    }
    void DecodePackage() override {
        // Any other result ends the reply here, so reading an award would run past its data.
        if (ReadShortAs<BattleResult>("battleResult") != BattleResult::Win) return;
        StoreRecord("awardInfo", DecodeBattleAwardInfo(*reader));
    }
    void Apply() override { BattleManager::ProcessAwardInfo(actionResult->Record<NetBattleAward>("awardInfo").get()); }
};
static const Registered<Action1406> surviveBattleResult(ActionType::SurviveBattleResult, Command);

class Action1407 : public SurviveAction {  // restarts today's survival run
    void DecodePackage() override {
        ReadIslands();
        ReadInt("CurDiamond");
    }
    void Apply() override {
        // Has to come before ApplyIslands, which hands the manager the flag of the new run;
        // afterwards the unclaimed reward of the old run couldn't be recognised.
        if (CurrentRun().anyExtraReward) UserInfo::mailManger->RefreshMailList(nullptr);  // the reward arrives by mail
        ApplyIslands();
        UserInfo::UpdateCurrencyNum(CurrencyType::Diamond, actionResult->Int("CurDiamond"));
    }
};
static const Registered<Action1407> surviveBattleResetProgress(ActionType::SurviveBattleResetProgress, Command);

class Action1408 : public SurviveAction {  // revives all heroes
    void DecodePackage() override {
        ReadProgress();
        ReadInt("curDiamond");
    }
    void Apply() override {
        constexpr int item = SurviveLogicManager::RevivalItemId;
        // With no such item in the bag, nothing is subtracted. The diamonds are set from the reply
        // in both cases.
        if (UserInfo::GetItemNum(item) > 0)
            UserInfo::ChangeItemNum(item, -1);  // subtracts the used item, since the reply doesn't mention it
        UserInfo::UpdateCurrencyNum(CurrencyType::Diamond, actionResult->Int("curDiamond"));
        // The reply says nothing about the extra reward, so the current flag is passed back in and
        // survives the update.
        ApplyProgress(CurrentRun().anyExtraReward);
    }
};
static const Registered<Action1408> surviveBattleRevive(ActionType::SurviveBattleRevive, Command);
