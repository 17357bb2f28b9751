// The chapters, their battles and the lineup for them: 1104, 1108, 1110, 1139, 1140, 1170, 1210, 1211, 1640.
#include "battle/BattleResult.h"
#include "battle/flow/BattleManager.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "modes/chapters/ChapterInfo.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"
#include "player/UserInfo.h"

using namespace ActionGeneralTranslate;

static NetBattleRecord DecodeBattleRecord(NetReader& reader) {
    NetBattleRecord record;
    record.typeId = reader.getWORD();
    record.star = reader.getWORD();
    record.leftCnt = reader.getWORD();
    record.TodayLeftBuyCnt = reader.getWORD();
    record.TodayNextBuyDiamondCnt = reader.getInt();
    return record;
}

static void UpdateRecord(const NetBattleRecord& record) {
    UserInfo::UpdateBattleRecord(record.typeId, record.star, record.leftCnt);
    UserInfo::UpdateBattlBuyInfo(record.typeId, record.TodayLeftBuyCnt, record.TodayNextBuyDiamondCnt);
}

static ChapterInfo DecodeChapterInfo(NetReader& reader) {
    ChapterInfo chapter;
    chapter.Id = reader.getShort();
    chapter.CurTotalStar = reader.getShort();
    chapter.MaxStar = reader.getShort();
    chapter.AnyReward = reader.getShort() != 0;
    return chapter;
}

class Action1104 : public GameAction {  // the saved lineup
    void DecodePackage() override {
        ReadList("Children_1", [&] { ReadInt("fighterId"); });
        ReadShort("beastTypeId");
    }
};
static const Registered<Action1104> action1104(ActionType::PveBattleZhenrongInfo);

class Action1108 : public GameAction {  // starts a battle of a chapter
    void SendParameter() override {
        SendShort("battleTypeId");
        WriteZhenRongInfoInPacket(*param);
    }
    void DecodePackage() override { Keep("newBattle", DecodeNewBattle(*reader)); }
};
static const Registered<Action1108> action1108(ActionType::PveBattle);

class Action1110 : public GameAction {  // ends it
    void SendParameter() override {
        SendShort("battleResult");
        SendShort("getStar");
    }
    void DecodePackage() override {
        if (ReadShortAs<BattleResult>("battleResult") != BattleResult::Win) return;
        KeepRecord("awardInfo", DecodeBattleAwardInfo(*reader));
        if (ReadShortFlag("isUpdateProgress")) Keep("updateProgress", DecodeBattleProgress(*reader));
        if (!ReadShortFlag("isUpdateRecord")) return;
        Keep("updateRecord", DecodeBattleRecord(*reader));
        KeepRecord("chapterInfo", DecodeChapterInfo(*reader));
    }
    void Apply() override {
        const ActionResult& reply = *actionResult;
        if (reply.Get<BattleResult>("battleResult") != BattleResult::Win) return;
        BattleManager::ProcessAwardInfo(reply.Record<NetBattleAward>("awardInfo").get());
        if (reply.Bool("isUpdateProgress")) {
            const auto& progress = reply.Get<NetBattleProgress>("updateProgress");
            (progress.type == BattleType::CommonBattle ? UserInfo::curCommonBattleProgressInfo
                                                       : UserInfo::curEliteBattleProgressInfo)
                ->UpdateProgress(progress.curChpaterId, progress.curBattleIndex);
        }
        if (!reply.Bool("isUpdateRecord")) return;
        UpdateRecord(reply.Get<NetBattleRecord>("updateRecord"));
        UserInfo::UpdateChapterInfo(*reply.Record<ChapterInfo>("chapterInfo"));
    }
};
static const Registered<Action1110> action1110(ActionType::PveBattleResult);

class Action1139 : public GameAction {  // what the player has done in each battle
    void DecodePackage() override {
        actionResult.reset();
        records = reader->RecordList(DecodeBattleRecord);
    }
    void Apply() override {
        for (const NetBattleRecord& record : records) UpdateRecord(record);
    }
    std::vector<NetBattleRecord> records;
};
static const Registered<Action1139> action1139(ActionType::PveBattleRecord);

class Action1140 : public GameAction {  // battles won without fighting
    void SendParameter() override {
        SendShort("battleConfigId");
        SendShort("swipeCnt");
    }
    void DecodePackage() override {
        KeepRecord("swipeAward", DecodeBattleAwardInfo(*reader));
        if (ReadShortFlag("IsUpdateBattleRecord")) Keep("newBattleRecord", DecodeBattleRecord(*reader));
    }
};
static const Registered<Action1140> action1140(ActionType::PveBattleSwipe);

class Action1170 : public GameAction {  // the first battle of a new role: no formation, no bonds, no drops
    void DecodePackage() override {
        const int battleTime = reader->getWORD();
        Keep("newBattle", DecodeBattleSides(*reader))->battleTime = battleTime;
    }
};
static const Registered<Action1170> action1170(ActionType::DemoBattle);

class Action1210 : public GameAction {  // the stars of all chapters
    void DecodePackage() override { Keep("chapterList", reader->RecordList(DecodeChapterInfo)); }
};
static const Registered<Action1210> action1210(ActionType::ChapterInfoList);

class Action1211 : public GameAction {  // the award of one
    void SendParameter() override { SendInt("cId"); }
    void DecodePackage() override { Keep("awardList", DecodeNetChangeItemInfos(*reader)); }
};
static const Registered<Action1211> action1211(ActionType::ChapterAward);

class Action1640 : public GameAction {  // more attempts at a battle
    void SendParameter() override { SendShort("battleConfigId"); }
    void DecodePackage() override {
        ReadInt("curDiamond");
        Keep("battleRecord", DecodeBattleRecord(*reader));
    }
};
static const Registered<Action1640> action1640(ActionType::PveBattleBuyCnt);
