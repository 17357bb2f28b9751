// The lottery: 1181, 1182.
#include "city/lottery/LotteryAward.h"
#include "city/lottery/LotteryController.h"
#include "net/ActionGeneralTranslate.h"
#include "net/actions/SharedReplies.h"

using namespace ActionGeneralTranslate;

static LotteryAward DecodeLotteryAward(NetReader& reader) {
    LotteryAward award;
    award.positionIndex = reader.getWORD();
    award.type = static_cast<AwardType>(reader.getWORD());
    if (award.type == AwardType::Fighter) {
        award.fighterTypeId = reader.getWORD();
        reader.getWORD();  // not kept
        award.repeatFighter = reader.getWORD() == 1;
        if (!award.repeatFighter) award.awardFighterInfo = DecodeNetFighterInfo(reader);
    }
    if (award.type == AwardType::Item || award.repeatFighter) {
        award.awardItemInfo.typeId = reader.getWORD();
        award.awardItemInfo.changeNum = reader.getWORD();
        award.awardItemInfo.curNum = reader.getInt();
    }
    return award;
}

class Action1181 : public GameAction {  // draws
    void SendParameter() override { SendShort("lotteryType"); }
    void DecodePackage() override {
        switch (ReadShortAs<DrawResultStatus>("status")) {
            case DrawResultStatus::Success: Draw(); break;
            case DrawResultStatus::GoldFreeInCd:
            case DrawResultStatus::DiamondFreeInCd: ReadInt("cdTimeLeft"); break;
            default: break;
        }
    }
    void Draw() {
        switch (ReadShortAs<LotteryDrawType>("lotteryType")) {
            case LotteryDrawType::GoldFree:
                ReadShort("leftGoldFreeTimes");
                ReadInt("cdTimeLeft");
                break;
            case LotteryDrawType::DiamondFree: ReadInt("cdTimeLeft"); break;
            default:
                ReadShort("costCurrencyType");
                ReadInt("costCurrency");
                ReadInt("curCurrency");
        }
        Keep("awardList", reader->ItemList(DecodeLotteryAward));
    }
    void Apply() override { UserInfo::lotteryController->TakeDraw(*actionResult); }
};
static const Registered<Action1181> action1181(ActionType::LotteryStart, Deed);

class Action1182 : public LotteryInfoAction {  // prices and free draws
    void DecodePackage() override { LotteryInfo(); }
    void Apply() override { TakeLotteryInfo(); }
};
static const Registered<Action1182> action1182(ActionType::LotteryInfo);
