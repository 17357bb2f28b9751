#include "social/friends/SlaveOrders.h"

#include "app/texts/TextManger.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "config/social/FriendConfig.h"
#include "platform/base/Format.h"
#include "player/UserInfo.h"
#include "social/friends/FriendManager.h"
#include "social/mail/MailManager.h"

namespace {

void OnWaitingTimeCleared(BuyCDTimeState state, const Handler<>& onChange) {
    if (state != BuyCDTimeState::Success) return SimpleTip::ShowTip(TextManger::DataError);
    SimpleTip::ShowTip(TextManger::BuyCompressCDSuccess);
    onChange();
}

void OnCompressed(int slaveId, const CompressModel& reply, const Handler<>& onChange) {
    using enum CompressState;
    switch (reply.result) {
        case Success:
        case SuccessByDiamond: SimpleTip::ShowTip(Format(TextManger::CompressSuccess, reply.gainGold)); break;
        case CDTiming: SimpleTip::ShowTip(TextManger::CDTiming); break;
        case DiamondNotEnough: return SimpleTip::ShowTip(TextManger::DiamondNotEnough);
        case CompressTimesEnough: return SimpleTip::ShowTip(TextManger::CompressTimesTodayEnough);
        case Saved: return SlaveOrders::NotifyAndRemoveSlave(slaveId, TextManger::Saved, reply.output);
        case SlaveTimesUp: return SlaveOrders::NotifyAndRemoveSlave(slaveId, TextManger::TimesUpFreedom, reply.output);
        case NotYourSlave:
        case NotYourFriend: return SlaveOrders::NotifyAndRemoveSlave(slaveId, SlaveOrders::NotMySlave);
        default: return SimpleTip::ShowTip(TextManger::DataError);
    }
    onChange();
}

void OnSpedUp(SpeedUpState state, const Handler<>& onChange) {
    switch (state) {
        case SpeedUpState::HaveSpeedUp: return SimpleTip::ShowTip(TextManger::AlreadySpeedup);
        case SpeedUpState::DiamondNotEnough: return SimpleTip::ShowTip(TextManger::DiamondNotEnough);
        case SpeedUpState::Success: break;
        default: return SimpleTip::ShowTip(TextManger::DataError);
    }
    SimpleTip::ShowTip(TextManger::SpeedupSuccess);
    onChange();
}

}  // namespace

void SlaveOrders::ConfirmPayment(const char* question, int diamondCost, std::function<void()> action) {
    if (diamondCost <= 0) return action();
    TipOption::Ask(Format(question, diamondCost), [diamondCost, action] {
        if (UserInfo::EnoughDiamond(diamondCost))
            action();
        else
            SimpleTip::ShowTip(TextManger::DiamondNotEnough);
    });
}

void SlaveOrders::Compress(const Slaver& slave, Handler<> onChange) {
    FriendManager* manager = UserInfo::friendManager.get();
    const FriendSlaveConfig& rules = FriendManager::SlaveRules();
    const int id = slave.slaveId;
    if (manager->GetRemainCompressTimesToday() == 0) return SimpleTip::ShowTip(TextManger::CompressTimesTodayEnough);
    if (slave.MustWaitToCompress()) {
        ConfirmPayment(TextManger::BuyCompressCDWarn, rules.clearCompressCDTimeCost, [id, onChange] {
            FriendManager* manager = UserInfo::friendManager.get();
            manager->SendBuyCompressCDTimeReq(
                id, {manager, [onChange](BuyCDTimeState state) { OnWaitingTimeCleared(state, onChange); }});
        });
        return;
    }
    ConfirmPayment(TextManger::BuyCompressTimesWarn, manager->GetCompressCost(slave), [id, onChange] {
        FriendManager* manager = UserInfo::friendManager.get();
        manager->SendCompressReq(
            id, {manager, [id, onChange](const CompressModel& reply) { OnCompressed(id, reply, onChange); }});
    });
}

void SlaveOrders::SpeedUp(const Slaver& slave, Handler<> onChange) {
    const FriendSlaveConfig& rules = FriendManager::SlaveRules();
    if (slave.isSpeedup) return SimpleTip::ShowTip(TextManger::AlreadySpeedup);
    if (!UserInfo::EnoughDiamond(rules.speedUpCost)) return SimpleTip::ShowTip(TextManger::DiamondNotEnough);
    ConfirmPayment(TextManger::FriendSpeedUpWarn, rules.speedUpCost, [id = slave.slaveId, onChange] {
        FriendManager* manager = UserInfo::friendManager.get();
        manager->SendSpeedUpReq(id, {manager, [onChange](SpeedUpState state) { OnSpedUp(state, onChange); }});
    });
}

const char* SlaveOrders::SpeedUpCaption(const Slaver& slave) {
    return slave.isSpeedup ? "已提速" : "提速";
}

void SlaveOrders::NotifyAndRemoveSlave(int slaveId, const char* reason, int output) {
    UserInfo::mailManger->RefreshMailList(nullptr, false);  // shows the red dot of the mail with his earnings
    TipOption::ShowMessage(Format(reason, output), [slaveId] { UserInfo::friendManager->RemoveSlave(slaveId); });
}

const char* SlaveOrders::GetFreedReason(ShowSlaveFriendInfoState state) {
    switch (state) {
        case ShowSlaveFriendInfoState::TimesUpFreedom: return TextManger::TimesUpFreedom;
        case ShowSlaveFriendInfoState::SaveBySelf: return TextManger::SaveBySelf;
        default: return TextManger::Saved;
    }
}
