#include "social/friends/FriendSlaveWindow.h"

#include "app/EngineUtils.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "config/ConfigManager.h"
#include "config/social/FriendConfig.h"
#include "platform/base/Format.h"
#include "player/UserInfo.h"
#include "social/friends/FriendManager.h"
#include "social/friends/SlaveOrders.h"

static const ShowSlaveFriendInfoModel& ShownSlave() {
    return UserInfo::friendManager->slaveFriendInfoModel;
}

void FriendSlaveWindow::Open(int slaveId) {
    const auto onInfo = [slaveId] {
        const ShowSlaveFriendInfoModel& slave = ShownSlave();
        if (slave.state == StandardStatus::Failed) {
            SlaveOrders::TellWhyLeft(slaveId, SlaveOrders::NotMySlave);
        } else if (!slave.IsSlave()) {
            SlaveOrders::TellWhyLeft(slaveId, SlaveOrders::WhyLeft(slave.result), slave.output);
        } else {
            MainCityManager::Open<FriendSlaveWindow>();
        }
    };
    UserInfo::friendManager->SendSlaveFriendInfoReq(slaveId, {MainCityManager::Instance(), onInfo});
}

void FriendSlaveWindow::Init() {
    OnClick(compressBtn, {this, &FriendSlaveWindow::OnCompressBtnClick});
    OnClick(speedUpBtn, {this, &FriendSlaveWindow::OnSpeedUpBtnClick});
    for (const Deed& deed : deeds) {
        OnClick(deed.button, {this, [this, type = deed.type](GameObject*) { OnDeed(type); }});
    }
    FullScreenWindow::Init();
}

void FriendSlaveWindow::Show() {
    UserInfo::friendManager->OnSlaveLeft.Add(UntilHidden(&FriendSlaveWindow::OnSlaveLeft));
    FullScreenWindow::Show();
    UpdateDisplay();
}

void FriendSlaveWindow::OnSlaveLeft(int slaveId) {
    if (slaveId == ShownSlave().slaveId) Hide();
}

void FriendSlaveWindow::UpdateDisplay() {
    const ShowSlaveFriendInfoModel& slave = ShownSlave();
    icon->name = slave.icon;
    lvLb->text = std::to_string(slave.level);
    nickNameLb->text = slave.nickName;
    speedLb->text = Format(TextManger::FriendSlave_Speed, slave.speed);
    outputLb->text = Format(TextManger::FriendSlave_Output, slave.output);
    remainPlacateBullyTimesLb->text =
        Format(TextManger::FriendSlave_remainPlacateBullyTimes, slave.remainPlacateBullyTimes);
    const auto& records = UserInfo::friendManager->placateBullyRecords;
    ShowRows(placateBullyRecords, records, [](Label& label, const PlacateBullyRecord& record) {
        label.text = FriendManager::GetPlacateBullyRecordDesc(record);
    });
    ShowTimes();
}

void FriendSlaveWindow::OnFrame() {
    if (IsShown()) ShowTimes();
}

void FriendSlaveWindow::ShowTimes() {
    const ShowSlaveFriendInfoModel& slave = ShownSlave();
    const FriendSlaveConfig* rules = ConfigManager::friendSlaveConfig.GetConfigById(1);
    const int served = std::min(slave.slaveTime.Passed(), rules ? rules->slaveTime : 0);
    slaveTimeLb->text = Format(TextManger::FriendSlave_SlaveTime, EngineUtils::FormatTimeToHour(served));
    const auto left = [](bool mustWait, const char* text, const ToldTime& time) {
        return mustWait ? Format(text, EngineUtils::FormatTimeToMinute(time.Left())) : "";
    };
    compressCDTimesLb->text =
        left(slave.MustWait(), TextManger::FriendSlave_CompressCDTimes, slave.remainCompressCDTime);
    placateBullyCDTimesLb->text =
        left(slave.MustWaitToInteract(), TextManger::FriendSlave_PlacateBullyCDTimes, slave.remainPlacateBullyCDTime);
}

void FriendSlaveWindow::OnCompressBtnClick(GameObject*) {
    SlaveOrders::Compress(ShownSlave(), UntilHidden(&FriendSlaveWindow::UpdateDisplay));
}

void FriendSlaveWindow::OnSpeedUpBtnClick(GameObject*) {
    SlaveOrders::SpeedUp(ShownSlave(), UntilHidden(&FriendSlaveWindow::UpdateDisplay));
}

void FriendSlaveWindow::OnDeed(TextConfigType type) {
    const int id = ShownSlave().slaveId;
    const FriendSlaveConfig* rules = ConfigManager::friendSlaveConfig.GetConfigById(1);
    if (!rules) return;
    if (ShownSlave().MustWaitToInteract()) {
        SlaveOrders::Pay(TextManger::BuyCompressCDWarn, rules->clearPlacateBullyCDTimeCost, [this, id] {
            UserInfo::friendManager->SendBuyPlacateBullyCDTimeReq(id, UntilHidden(&FriendSlaveWindow::OnWaitBought));
        });
        return;
    }
    SlaveOrders::Pay(
        TextManger::BuyPlacateBullyTimesWarn, UserInfo::friendManager->GetPlacateBullyCost(), [this, id, type] {
            UserInfo::friendManager->SendPlacateBullyReq(
                id, type, {this, [this, type](const PlacateBullyModel& reply) { OnPlacateBullyDone(type, reply); }});
        });
}

void FriendSlaveWindow::OnWaitBought(BuyCDTimeState state) {
    SimpleTip::ShowTip(state == BuyCDTimeState::Success ? TextManger::BuyCompressCDSuccess : TextManger::DataError);
    UpdateDisplay();
}

void FriendSlaveWindow::OnPlacateBullyDone(TextConfigType type, const PlacateBullyModel& reply) {
    switch (reply.result) {
        case PlacateBullyState::CDTiming: SimpleTip::ShowTip(TextManger::CDTiming); return UpdateDisplay();
        case PlacateBullyState::DiamondNotEnough: return SimpleTip::ShowTip(TextManger::DiamondNotEnough);
        case PlacateBullyState::Success: break;
        default: return SimpleTip::ShowTip(TextManger::DataError);
    }
    if (reply.isCrit) {
        EventManager::QueueSimpleEvent(CustomEventType::PlacateBullyCrit, std::make_shared<PlacateBullyModel>(reply));
    }
    StartRoutine(ShowDeed(type, reply));
}

// He is seen to take it before the award is told.
Routine FriendSlaveWindow::ShowDeed(TextConfigType type, PlacateBullyModel reply) {
    co_await RealSeconds(0.6f);
    SimpleTip::ShowTip(Format(TextManger::PlacateBullySuccess, FriendManager::GetPlacateBullyToast(type),
                              TextManger::GetItemNameByItemId(reply.itemId), reply.changeCOunt));
    UpdateDisplay();
}

static const Template<FriendSlaveWindow> friendSlaveWindow("Prefabs/UI/FriendSlaveWindow", [](FriendSlaveWindow& window,
                                                                                              Layout& ui) {
    using enum TextConfigType;
    ui.Window(window, "奴隶", 1040, 640);
    const auto deed = [&](TextConfigType type, const char* text) {
        window.deeds.push_back({type, ui.Button(text, 130, 60, Style::Plain)});
    };
    ui.Row({.gap = 40, .fill = true}, [&] {
        ui.Column([&] { deed(Friend_Placate1, "端茶"), deed(Friend_Placate2, "对弈"), deed(Friend_Placate3, "疗伤"); });
        ui.Column([&] {
            window.icon = ui.Piece(150);
            window.nickNameLb = ui.Label(26, 200);
            window.lvLb = ui.Label(22, 200);
            window.speedLb = ui.Label(20, 300);
            window.slaveTimeLb = ui.Label(20, 300);
            window.outputLb = ui.Label(20, 300);
            window.remainPlacateBullyTimesLb = ui.Label(20, 300);
            window.placateBullyCDTimesLb = ui.Label(20, 300);
            ui.Row([&] {
                window.compressBtn = ui.Button("压榨");
                window.speedUpBtn = ui.Button("提速", 140, 50, Style::Plain);
            });
            window.compressCDTimesLb = ui.Label(20, 300);
            window.placateBullyRecords = ui.Repeat(4, [&](int) { return ui.Label(18, 500); });
        });
        ui.Column([&] { deed(Friend_Bully1, "劈柴"), deed(Friend_Bully2, "扛石"), deed(Friend_Bully3, "献舞"); });
    });
});
