// Messages 1108 and 1110: chapter battles. Messages 1142 and 1143: weapon battles (for forging materials) and boss
// battles.
#include "battle/BattleResult.h"
#include "battle/flow/BattleManager.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "modes/chapters/ChapterInfo.h"
#include "net/ActionGeneralTranslate.h"
#include "net/actions/SharedReplies.h"
#include "net/records/NetBattleRecord.h"

using namespace ActionGeneralTranslate;

// Exchanges the messages that start and finish chapter, weapon and boss battles. A start message
// sends the battle's identifiers followed by the lineup, and stores the decoded battle under
// "newBattle" for whoever reads the result. A finish message sends the outcome, and its reply
// carries awards only when it confirms a win. DecodePackage must read the fields in the order in
// which they arrive, and Apply later fetches them by the same keys and passes them to
// BattleManager, BattleProgressInfo and UserInfo.
class Action1108 : public GameAction {  // starts a chapter battle
    void SendParameter() override {
        SendShort("battleTypeId");
        WriteZhenRongInfoInPacket(param);
    }
    void DecodePackage() override { StoreValue("newBattle", DecodeNewBattle(*reader)); }
};
static const Registered<Action1108> pveBattle(ActionType::PveBattle, Command);

class Action1110 : public GameAction {  // reports the result of a chapter battle
    void SendParameter() override {
        SendShort("battleResult");
        SendShort("getStar");
    }
    void DecodePackage() override {
        // The outcome in the reply decides, not the one that was sent. Anything but a win ends the
        // decoding here, so none of the keys below exist and Apply has to repeat this test before
        // it asks for them.
        if (ReadShortAs<BattleResult>("battleResult") != BattleResult::Win) return;
        StoreRecord("awardInfo", DecodeBattleAwardInfo(*reader));
        // The flag is read even when no progress follows, because the next flag comes right after
        // it.
        if (ReadShortFlag("isUpdateProgress")) StoreValue("updateProgress", DecodeBattleProgress(*reader));
        // One flag covers both the battle record and the chapter info: they arrive together or not
        // at all.
        if (!ReadShortFlag("isUpdateRecord")) return;
        StoreValue("updateRecord", DecodeBattleRecord(*reader));
        StoreRecord("chapterInfo", DecodeChapterInfo(*reader));
    }
    void Apply() override {
        const ActionResult& reply = *actionResult;
        if (reply.Get<BattleResult>("battleResult") != BattleResult::Win) return;
        BattleManager::ProcessAwardInfo(reply.Record<NetBattleAward>("awardInfo").get());
        // The conditions mirror those of DecodePackage, since "updateProgress" is stored only when
        // its flag was set.
        if (reply.Bool("isUpdateProgress"))
            BattleProgressInfo::StoreProgress(reply.Get<NetBattleProgress>("updateProgress"));
        if (!reply.Bool("isUpdateRecord")) return;
        UserInfo::UpdateBattleRecord(reply.Get<NetBattleRecord>("updateRecord"));
        UserInfo::UpdateChapterInfo(*reply.Record<ChapterInfo>("chapterInfo"));
    }
};
static const Registered<Action1110> pveBattleResult(ActionType::PveBattleResult, Command);

class Action1142 : public GameAction {  // starts a weapon battle (for forging materials) or boss battle
    void SendParameter() override {
        SendShort("battleType");
        SendShort("battleConfigId");
        WriteZhenRongInfoInPacket(param);
    }
    // There is no Apply: the battle only waits in the result under "newBattle".
    void DecodePackage() override { StoreValue("newBattle", DecodeNewBattle(*reader)); }
};
static const Registered<Action1142> bossBattle(ActionType::BossBattle, Command);

class Action1143 : public GameAction {  // reports the result of a weapon battle (for forging materials) or boss battle
    void SendParameter() override { SendShort("battleResult"); }
    void DecodePackage() override {
        if (ReadShortAs<BattleResult>("battleResult") != BattleResult::Win) return;
        StoreRecord("awardInfo", DecodeBattleAwardInfo(*reader));
    }
    void Apply() override { BattleManager::ProcessAwardInfo(actionResult->Record<NetBattleAward>("awardInfo").get()); }
};
static const Registered<Action1143> bossBattleResult(ActionType::BossBattleResult, Command);
