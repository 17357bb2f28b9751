/*
 * Carries out the player's orders to slaves: asks whether to pay, sends the request, and turns
 * each reply into a message and an update. Give is the common path for orders with a waiting time,
 * while speeding up needs just the payment question. The caller's onChange runs when there is
 * something new to draw. If a slave turns out to be free, the player is told why and the slave is
 * removed, with isEndHandled keeping this from being started twice.
 */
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

FriendManager& Manager() {
    return *UserInfo::friendManager;
}

// Runs the action if it is free, otherwise asks whether to pay the price.
void ConfirmPayment(const char* question, int diamondCost, const std::function<void()>& action) {
    if (diamondCost <= 0) return action();
    TipOption::Ask(Format(question, diamondCost), [diamondCost, action] {
        // The balance is checked when the player agrees, not when the question appears, as it may
        // change in between.
        if (UserInfo::EnoughDiamond(diamondCost))
            action();
        else
            SimpleTip::ShowTip(TextManger::DiamondNotEnough);
    });
}

void MarkEndAsHandled(int slaveId) {
    Manager().UpdateSlave(slaveId, [](Slaver& slave) { slave.isEndHandled = true; });
}

// Tells the player why the slave is free, then removes him.
void NotifyAndRemoveSlave(int slaveId, const char* reason, int output = 0) {
    // Marked before the message, since he stays in the list until the message is answered. Without
    // the mark, the check in every frame could ask the server about him again in the meantime.
    MarkEndAsHandled(slaveId);
    UserInfo::mailManger->RefreshMailList(nullptr, false);  // shows the red dot of the mail with his earnings
    TipOption::ShowMessage(Format(reason, output), [slaveId] { Manager().RemoveSlave(slaveId); });
}

constexpr const char* WaitAndAttemptQuestion = "冷却时间未到,次数也已用完,是否花费{0}钻石清除冷却时间并购买一次";
constexpr const char* NotMySlave = "该好友不是你的奴隶";

const char* GetFreedReason(const ShowSlaveFriendInfoModel& slave) {
    // Checked before the result: if the request failed, the answer is the same whatever the result
    // says.
    if (slave.state == StandardStatus::Failed) return NotMySlave;
    switch (slave.result) {
        case ShowSlaveFriendInfoState::TimesUpFreedom: return TextManger::TimesUpFreedom;
        case ShowSlaveFriendInfoState::SaveBySelf: return TextManger::SaveBySelf;
        default: return TextManger::Saved;
    }
}

// Cases that break go on to onChange at the end. Those that return either changed nothing, load
// the data again first, or remove the slave, so redrawing at once would be useless or too early.
void OnCompressed(int slaveId, const CompressModel& reply, const Handler<>& onChange) {
    using enum CompressState;
    switch (reply.result) {
        case Success:
        case SuccessByDiamond: SimpleTip::ShowTip(Format(TextManger::CompressSuccess, reply.gainGold)); break;
        case CDTiming: SimpleTip::ShowTip(TextManger::CDTiming); break;
        case DiamondNotEnough: return SimpleTip::ShowTip(TextManger::DiamondNotEnough);
        case CompressTimesEnough:
            SimpleTip::ShowTip(TextManger::CompressTimesTodayEnough);
            return Manager().SendSlaverListReq(onChange);
        case Saved: return NotifyAndRemoveSlave(slaveId, TextManger::Saved, reply.output);
        case SlaveTimesUp: return NotifyAndRemoveSlave(slaveId, TextManger::TimesUpFreedom, reply.output);
        case NotYourSlave:
        case NotYourFriend: return NotifyAndRemoveSlave(slaveId, NotMySlave);
        default: return SlaveOrders::OnRefused(slaveId, onChange);
    }
    onChange();
}

void OnSpedUp(int slaveId, SpeedUpState state, const Handler<>& onChange) {
    switch (state) {
        case SpeedUpState::Success: SimpleTip::ShowTip(TextManger::SpeedupSuccess); return onChange();
        case SpeedUpState::DiamondNotEnough: return SimpleTip::ShowTip(TextManger::DiamondNotEnough);
        // The player's data was out of date, or the order wouldn't have been sent. The list is
        // loaded again before onChange redraws.
        case SpeedUpState::HaveSpeedUp:
            SimpleTip::ShowTip(TextManger::AlreadySpeedup);
            return Manager().SendSlaverListReq(onChange);
        default: return SlaveOrders::OnRefused(slaveId, onChange);
    }
}

}  // namespace

// Without a wait, the player pays for the attempt alone, if it costs anything. During a wait, one
// question covers both prices: with 10 for the wait and 20 for the attempt it asks for 30, and the
// order follows at once. If the attempt is free, it asks for 10 and just ends the wait, so the
// player has to give the order again.
void SlaveOrders::Give(const Order& order, Handler<> onChange) {
    if (!order.mustWait) return ConfirmPayment(order.attemptQuestion, order.attemptPrice, order.give);
    const bool isAttemptFree = order.attemptPrice <= 0;
    const auto onWaitEnded = [order, isAttemptFree, onChange](BuyCDTimeState state) {
        switch (state) {
            case BuyCDTimeState::Success:
                if (!isAttemptFree) return order.give();
                SimpleTip::ShowTip(TextManger::BuyCompressCDSuccess);
                return onChange();
            case BuyCDTimeState::CDTimePass: return order.give();  // it had ended already, so nothing was paid
            case BuyCDTimeState::DiamondNotEnough: return SimpleTip::ShowTip(TextManger::DiamondNotEnough);
            default: return OnRefused(order.slaveId, onChange);
        }
    };
    ConfirmPayment(isAttemptFree ? TextManger::BuyCompressCDWarn : WaitAndAttemptQuestion,
                   order.waitPrice + order.attemptPrice, [order, onWaitEnded] {
                       (Manager().*order.endWait)(order.slaveId, {&Manager(), onWaitEnded});
                   });
}

void SlaveOrders::Compress(const Slaver& slave, Handler<> onChange) {
    // Comes before Give, so that nobody is asked to pay for ending a wait when no attempts are
    // left today.
    if (Manager().GetRemainCompressTimesToday() == 0) return SimpleTip::ShowTip(TextManger::CompressTimesTodayEnough);
    const auto onReply = [id = slave.slaveId, onChange](const CompressModel& reply) {
        OnCompressed(id, reply, onChange);
    };
    Give({.slaveId = slave.slaveId,
          .mustWait = slave.MustWaitToCompress(),
          .waitPrice = FriendManager::SlaveRules().clearCompressCDTimeCost,
          .attemptPrice = Manager().GetCompressCost(slave),
          .attemptQuestion = TextManger::BuyCompressTimesWarn,
          .endWait = &FriendManager::SendBuyCompressCDTimeReq,
          .give =
              [id = slave.slaveId, onReply] {
                  Manager().SendCompressReq(id, {&Manager(), onReply});
              }},
         onChange);
}

void SlaveOrders::SpeedUp(const Slaver& slave, Handler<> onChange) {
    const FriendSlaveConfig& rules = FriendManager::SlaveRules();
    if (slave.isSpeedup) return SimpleTip::ShowTip(TextManger::AlreadySpeedup);
    // Tested before the question, so a player with too few diamonds isn't asked at all.
    // ConfirmPayment tests again after the answer.
    if (!UserInfo::EnoughDiamond(rules.speedUpCost)) return SimpleTip::ShowTip(TextManger::DiamondNotEnough);
    const auto onReply = [id = slave.slaveId, onChange](SpeedUpState state) { OnSpedUp(id, state, onChange); };
    ConfirmPayment(TextManger::FriendSpeedUpWarn, rules.speedUpCost, [id = slave.slaveId, onReply] {
        Manager().SendSpeedUpReq(id, {&Manager(), onReply});
    });
}

const char* SlaveOrders::SpeedUpCaption(const Slaver& slave) {
    return slave.isSpeedup ? "已提速" : "提速";
}

// Judges the slave loaded last, so call it once the reply to SendSlaveFriendInfoReq is stored. It
// is more than a test: for a free slave it shows the reason and starts his removal.
bool SlaveOrders::CheckStillSlave() {
    const ShowSlaveFriendInfoModel& slave = Manager().slaveFriendInfoModel;
    if (slave.IsPlayersSlave()) return true;
    NotifyAndRemoveSlave(slave.slaveId, GetFreedReason(slave), slave.output);
    return false;
}

// Finds out why an order failed by loading the slave again. If he is free, CheckStillSlave
// explains it; otherwise the player sees a general error, and the list is loaded before onChange
// runs.
void SlaveOrders::OnRefused(int slaveId, Handler<> onChange) {
    const auto onLoaded = [onChange] {
        if (!CheckStillSlave()) return;
        SimpleTip::ShowTip(TextManger::DataError);
        Manager().SendSlaverListReq(onChange);
    };
    Manager().SendSlaveFriendInfoReq(slaveId, {&Manager(), onLoaded});
}

void SlaveOrders::CheckServiceTime(const Slaver& slave) {
    constexpr int DelaySeconds = 2;  // the server's clock may be slightly behind
    // With a service time of 3600 seconds, the server is asked from second 3602 on.
    if (slave.isEndHandled || slave.slaveTime.ElapsedSeconds() < FriendManager::SlaveRules().slaveTime + DelaySeconds)
        return;
    // Copied because the slave may be the shared record itself, which the reply overwrites.
    const int id = slave.slaveId;
    // Set before the request, so that the following frames don't send it again while the reply is
    // on its way.
    MarkEndAsHandled(id);
    const auto onLoaded = [id] {
        // If he still serves, the mark must be set again, or the next frame would start another
        // request.
        if (CheckStillSlave()) MarkEndAsHandled(id);  // the reply has replaced the record
    };
    Manager().SendSlaveFriendInfoReq(id, {&Manager(), onLoaded}, false);
}
