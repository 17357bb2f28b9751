// Messages 1104, 1139, 1210, 1211 and 1640: chapters and the lineup for their battles.
#include "modes/chapters/BattleRecordInfo.h"
#include "modes/chapters/ChapterInfo.h"
#include "net/ActionGeneralTranslate.h"
#include "net/actions/SharedReplies.h"
#include "net/records/NetBattleRecord.h"
#include "net/records/NetChangeItemInfo.h"
#include "player/ZhenRongInfo.h"

using namespace ActionGeneralTranslate;

// Gets the saved lineup. Only the latest reply is applied: a late one could overwrite a lineup that the player is
// already editing.
class Action1104 : public GameAction {
    void SendParameter() override { latestRequestId = MsgId; }
    void DecodePackage() override {
        ReadList("Children_1", [&] { ReadInt("fighterId"); });
        ReadShort("beastTypeId");
    }
    void Apply() override {
        if (MsgId == latestRequestId) UserInfo::pveZhenRong->UpdateFromNet(*ParseNetZhenRongInfo(&*actionResult));
    }
    static inline int latestRequestId = 0;
};
static const Registered<Action1104> pveBattleZhenrongInfo(ActionType::PveBattleZhenrongInfo);

class Action1139 : public GameAction {  // gets the stars and the remaining attempts of each battle
    void DecodePackage() override {
        actionResult.reset();
        records = reader->RecordList(DecodeBattleRecord);
    }
    void Apply() override {
        for (const NetBattleRecord& record : records) UserInfo::UpdateBattleRecord(record);
    }
    std::vector<NetBattleRecord> records;
};
static const Registered<Action1139> pveBattleRecord(ActionType::PveBattleRecord);

class Action1210 : public GameAction {  // gets the state of the chapter rewards
    void DecodePackage() override { StoreValue("chapterList", reader->RecordList(DecodeChapterInfo)); }
    void Apply() override {
        for (const ChapterInfo& chapter : actionResult->List<ChapterInfo>("chapterList"))
            UserInfo::UpdateChapterInfo(chapter);
    }
};
static const Registered<Action1210> chapterInfoList(ActionType::ChapterInfoList);

class Action1211 : public GameAction {  // claims the reward of a chapter
    void SendParameter() override { SendInt("cId"); }
    void DecodePackage() override { StoreValue("awardList", DecodeNetChangeItemInfos(*reader)); }
    void Apply() override {
        UserInfo::ProcessNetChangeItems(actionResult->List<NetChangeItemInfo>("awardList"));
        if (const auto chapter = UserInfo::GetChapterInfo(param.Int("cId"))) chapter->AnyReward = false;
    }
};
static const Registered<Action1211> chapterAward(ActionType::ChapterAward, Command);

class Action1640 : public GameAction {  // buys more attempts for a battle
    void SendParameter() override { SendShort("battleConfigId"); }
    void DecodePackage() override {
        ReadInt("curDiamond");
        StoreValue("battleRecord", DecodeBattleRecord(*reader));
    }
    void Apply() override {
        UserInfo::SetDiamondNum(actionResult->Int("curDiamond"));
        auto record = actionResult->Get<NetBattleRecord>("battleRecord");
        // Keeps the known stars: buying attempts doesn't change them, and the server may omit them in this reply.
        if (const auto knownRecord = UserInfo::GetBattleRecordInfo(record.typeId)) record.star = knownRecord->curStar;
        UserInfo::UpdateBattleRecord(record);
    }
};
static const Registered<Action1640> pveBattleBuyCnt(ActionType::PveBattleBuyCnt, Command);
