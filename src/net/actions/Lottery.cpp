// Messages 1181 and 1182: the lottery.
#include "city/lottery/LotteryAward.h"
#include "city/lottery/LotteryController.h"
#include "config/items/ItemConfig.h"
#include "net/ActionGeneralTranslate.h"
#include "net/actions/SharedReplies.h"

using namespace ActionGeneralTranslate;

// Reads the replies to lottery draws and passes them to UserInfo::lotteryController. Which fields
// a draw's reply has depends first on its status and then on the draw type, so the decoder
// branches on both and collects the values in the member draw, which Apply hands over. The request
// for prices and free draws takes its reading and applying from LotteryInfoAction.
static LotteryAward DecodeLotteryAward(NetReader& reader) {
    LotteryAward award;
    award.positionIndex = reader.getWORD();
    award.type = static_cast<AwardType>(reader.getWORD());
    if (award.type == AwardType::Fighter) {
        award.fighterTypeId = reader.getWORD();
        reader.getWORD();  // skips a field that the client doesn't use
        award.repeatFighter = reader.getWORD() == 1;
        if (!award.repeatFighter) award.awardFighterInfo = DecodeNetFighterInfo(reader);
    }
    // A repeated fighter is replaced by an item: with type Fighter and a repeat word of 1, the
    // fighter's info is skipped and these item fields are read. With any other repeat word, the
    // info is read and these fields aren't.
    if (award.type == AwardType::Item || award.repeatFighter) {
        award.awardItemInfo.typeId = reader.getWORD();
        award.awardItemInfo.changeNum = reader.getWORD();
        award.awardItemInfo.curNum = reader.getInt();
    }
    return award;
}

class Action1181 : public GameAction {  // draws once or ten times in the lottery
    void SendParameter() override { SendShort("lotteryType"); }
    void DecodePackage() override {
        draw.status = ReadShortAs<DrawResultStatus>("status");
        switch (draw.status) {
            case DrawResultStatus::Success: ReadDraw(); break;
            // A free draw that is still cooling down brings only the time left, so no awardList is
            // stored.
            case DrawResultStatus::GoldFreeInCd:
            case DrawResultStatus::DiamondFreeInCd: draw.leftCdTime = ReadInt("cdTimeLeft"); break;
            default: break;
        }
    }
    void ReadDraw() {
        draw.drawType = ReadShortAs<LotteryDrawType>("lotteryType");
        switch (draw.drawType) {
            case LotteryDrawType::GoldFree:
                draw.leftGoldFreeTimes = ReadShort("leftGoldFreeTimes");
                draw.leftCdTime = ReadInt("cdTimeLeft");
                break;
            case LotteryDrawType::DiamondFree: draw.leftCdTime = ReadInt("cdTimeLeft"); break;
            // Every type other than the two free ones is read as a paid draw with its price.
            default:
                draw.costCurrencyType = ReadShort("costCurrencyType") == 0 ? CurrencyType::Gold : CurrencyType::Diamond;
                draw.costCurrency = ReadInt("costCurrency");
                draw.curCurrency = ReadInt("curCurrency");
        }
        // The awards come after the fields that depend on the type, so this read has to stay below
        // the switch.
        draw.awardList = StoreValue("awardList", reader->ItemList(DecodeLotteryAward));
    }
    void Apply() override { UserInfo::lotteryController->ApplyLotteryDraw(draw); }
    LotteryDraw draw;
};
static const Registered<Action1181> lotteryStart(ActionType::LotteryStart, Command);

class Action1182 : public LotteryInfoAction {  // gets the prices and free draws
    void DecodePackage() override { ReadLotteryInfo(); }
    void Apply() override { ApplyLotteryInfo(); }
};
static const Registered<Action1182> lotteryInfo(ActionType::LotteryInfo);
