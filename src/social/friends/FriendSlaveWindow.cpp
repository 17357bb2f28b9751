/*
 * Shows one slave and lets the player squeeze gold out of him, speed him up, release him or treat
 * him kindly or harshly. All state comes from FriendManager's slaveFriendInfoModel, which holds
 * the slave loaded last; a click sends an order, the reply changes that model, and UpdateDisplay
 * then redraws from it. Countdowns and the end of the service time depend on the clock, so they
 * are checked in every frame while the window is shown. The template at the end builds the widgets
 * over a background split into day and night.
 */
#include "social/friends/FriendSlaveWindow.h"

#include "app/EngineUtils.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "config/social/FriendConfig.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"
#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"
#include "platform/ui/OpaqueBackground.h"
#include "player/UserInfo.h"
#include "social/friends/FriendManager.h"
#include "social/friends/SlaveOrders.h"
#include "social/friends/SlaveTreatment.h"

static const ShowSlaveFriendInfoModel& GetShownSlave() {
    return UserInfo::friendManager->slaveFriendInfoModel;
}

// The window has no slave id of its own: it reads the shared model, so the reply must have filled
// that model before the window opens. MainCityManager receives the reply because there may be no
// window yet.
void FriendSlaveWindow::Open(int slaveId) {
    const auto onSlaveLoaded = [] {
        if (SlaveOrders::CheckStillSlave()) MainCityManager::Open<FriendSlaveWindow>();
    };
    UserInfo::friendManager->SendSlaveFriendInfoReq(slaveId, {MainCityManager::Instance(), onSlaveLoaded});
}

void FriendSlaveWindow::Init() {
    OnClick(compressBtn, {this, &FriendSlaveWindow::OnCompressBtnClick});
    OnClick(speedUpBtn, {this, &FriendSlaveWindow::OnSpeedUpBtnClick});
    OnClick(releaseBtn, {this, &FriendSlaveWindow::OnReleaseBtnClick});
    // The type is copied into each handler, since the loop's reference is gone by the time of a
    // click.
    for (const TreatmentButton& treatment : treatmentButtons) {
        OnClick(treatment.button, {this, [this, type = treatment.type] { OnTreatmentClick(type); }});
    }
    FullScreenWindow::Init();
}

void FriendSlaveWindow::Show() {
    // The handler is registered for one showing, so each Show has to add it again.
    UserInfo::friendManager->OnSlaveLeft.Add(UntilHidden(&FriendSlaveWindow::OnSlaveLeft));
    // An animation that was cut short would leave its button somewhere on the way to the slave, so
    // each showing starts from the stored places.
    for (const TreatmentButton& treatment : treatmentButtons) treatment.button->localPosition = treatment.position;
    FullScreenWindow::Show();
}

// Loads the same slave again, as the id comes from the model that the reply will fill.
void FriendSlaveWindow::RequestData() {
    UserInfo::friendManager->SendSlaveFriendInfoReq(GetShownSlave().slaveId,
                                                    UntilHidden(&FriendSlaveWindow::OnSlaveLoaded));
}

void FriendSlaveWindow::OnSlaveLoaded() {
    if (SlaveOrders::CheckStillSlave()) UpdateDisplay();
}

// Loads the slave's details, which name the reason for his release, unless the player knows it already.
void FriendSlaveWindow::OnSlaveLeft(int slaveId) {
    // The signal is sent for whichever slave has left, and the others don't concern this window.
    if (slaveId != GetShownSlave().slaveId) return;
    if (GetShownSlave().isEndHandled)
        Hide();
    else
        RequestData();
}

// Redraws everything from the shared model without asking the server, so it belongs after a reply
// has been stored. It ends with the timers, so that they fit the new state at once and not a frame
// later.
void FriendSlaveWindow::UpdateDisplay() {
    const ShowSlaveFriendInfoModel& slave = GetShownSlave();
    icon->name = slave.icon;
    lvLb->text = std::to_string(slave.level);
    nickNameLb->text = slave.nickName;
    speedLb->text = Format(TextManger::FriendSlave_Speed, slave.speed);
    outputLb->text = Format(TextManger::FriendSlave_Output, slave.output);
    auto* speedUpButton = speedUpBtn->Get<Button>();
    speedUpButton->SetText(SlaveOrders::SpeedUpCaption(slave));
    speedUpButton->SetReady(!slave.isSpeedup);
    remainPlacateBullyTimesLb->text =
        "安抚欺负" + Format(TextManger::FriendSlave_remainPlacateBullyTimes, slave.remainPlacateBullyTimes);
    // These records cover all slaves, not just the one shown, and the card disappears while there
    // are none.
    const auto& records = UserInfo::friendManager->placateBullyRecords;
    treatmentRecordsCard->SetActive(!records.empty());
    ShowRows(placateBullyRecords, records, [](Label& label, const PlacateBullyRecord& record) {
        label.text = FriendManager::GetPlacateBullyRecordDesc(record);
    });
    UpdateTimers();
}

// The clock alone can end a waiting time or the service, without a reply that would call
// UpdateDisplay. That is why the timers and the service time are checked here.
void FriendSlaveWindow::OnFrame() {
    if (!IsShown()) return;
    UpdateTimers();
    SlaveOrders::CheckServiceTime(GetShownSlave());
}

void FriendSlaveWindow::UpdateTimers() {
    const ShowSlaveFriendInfoModel& slave = GetShownSlave();
    // The served time stops at the limit while the end is being settled with the server. If the
    // limit were 3600 seconds and 3605 had passed, the label would still show 3600.
    const int servedSeconds = std::min(slave.slaveTime.ElapsedSeconds(), FriendManager::SlaveRules().slaveTime);
    // Set here and not in UpdateDisplay, because the button becomes ready when its waiting time
    // runs out, which no reply announces.
    compressBtn->Get<Button>()->SetReady(UserInfo::friendManager->CanCompress(slave));
    slaveTimeLb->text = Format(TextManger::FriendSlave_SlaveTime, EngineUtils::FormatTimeToHour(servedSeconds));
    // Gives an empty text when there is nothing to wait for. The dark strip behind the countdown
    // is painted only for a text that isn't empty, so both vanish together.
    const auto countdownText = [](bool mustWait, const char* format, const ServerTimer& timer) {
        return mustWait ? Format(format, EngineUtils::FormatTimeToMinute(timer.RemainingSeconds())) : "";
    };
    compressCDTimesLb->text =
        countdownText(slave.MustWaitToCompress(), TextManger::FriendSlave_CompressCDTimes, slave.remainCompressCDTime);
    placateBullyCDTimesLb->text = countdownText(slave.MustWaitToInteract(), TextManger::FriendSlave_PlacateBullyCDTimes,
                                                slave.remainPlacateBullyCDTime);
}

void FriendSlaveWindow::OnCompressBtnClick() {
    SlaveOrders::Compress(GetShownSlave(), UntilHidden(&FriendSlaveWindow::UpdateDisplay));
}

void FriendSlaveWindow::OnSpeedUpBtnClick() {
    SlaveOrders::SpeedUp(GetShownSlave(), UntilHidden(&FriendSlaveWindow::UpdateDisplay));
}

void FriendSlaveWindow::OnReleaseBtnClick() {
    // The id is copied at the click. The shared model can change while the question is open, and
    // the release must still go to the slave the player was asked about.
    TipOption::Ask(TextManger::RelaseFriendWarn, [this, id = GetShownSlave().slaveId] {
        UserInfo::friendManager->SendReleaseFriendReq(
            id, {this, [this, id](const ReleaseFriendModel& reply) { OnReleaseFriendDone(id, reply); }});
    });
}

// After a success the slave has left, which has closed the window.
void FriendSlaveWindow::OnReleaseFriendDone(int slaveId, const ReleaseFriendModel& reply) {
    if (reply.result == ReleaseFriendState::Success)
        SimpleTip::ShowTip(Format(TextManger::RelaseFriendSuccess, reply.output));
    else
        SlaveOrders::OnRefused(slaveId, UntilHidden(&FriendSlaveWindow::UpdateDisplay));
}

// Describes the treatment as an order and leaves the waiting time, the questions and the payment
// to SlaveOrders::Give. The request itself is sent by treat, which Give runs once nothing stands
// in its way; it holds copies of the id and the type because that can be much later.
void FriendSlaveWindow::OnTreatmentClick(TextConfigType type) {
    const ShowSlaveFriendInfoModel& slave = GetShownSlave();
    const auto treat = [this, id = slave.slaveId, type] {
        UserInfo::friendManager->SendPlacateBullyReq(id, type, {this, [this, id, type](const PlacateBullyModel& reply) {
                                                                    OnPlacateBullyDone(id, type, reply);
                                                                }});
    };
    SlaveOrders::Give({.slaveId = slave.slaveId,
                       .mustWait = slave.MustWaitToInteract(),
                       .waitPrice = FriendManager::SlaveRules().clearPlacateBullyCDTimeCost,
                       .attemptPrice = UserInfo::friendManager->GetPlacateBullyCost(),
                       .attemptQuestion = TextManger::BuyPlacateBullyTimesWarn,
                       .endWait = &FriendManager::SendBuyPlacateBullyCDTimeReq,
                       .give = treat},
                      UntilHidden(&FriendSlaveWindow::UpdateDisplay));
}

// Each refusal ends differently: an unfinished wait redraws the countdown, too few diamonds change
// nothing on the screen, and an unexpected state loads the slave again to find out whether he is
// still there. Only a success reaches the animation.
void FriendSlaveWindow::OnPlacateBullyDone(int slaveId, TextConfigType type, const PlacateBullyModel& reply) {
    switch (reply.result) {
        case PlacateBullyState::CDTiming: SimpleTip::ShowTip(TextManger::CDTiming); return UpdateDisplay();
        case PlacateBullyState::DiamondNotEnough: return SimpleTip::ShowTip(TextManger::DiamondNotEnough);
        case PlacateBullyState::Success: break;
        default: return SlaveOrders::OnRefused(slaveId, UntilHidden(&FriendSlaveWindow::UpdateDisplay));
    }
    if (reply.isCrit) {
        // The event gets its own copy of the reply, since it is queued and the reference may be
        // gone when it is handled.
        EventManager::QueueSimpleEvent(CustomEventType::PlacateBullyCrit, std::make_shared<PlacateBullyModel>(reply));
    }
    // The search can't fail, because the type came from one of these same buttons in Init. The
    // routine takes the button and the reply by value, as it goes on for many frames after this
    // method has returned.
    StartRoutine(AnimateTreatment(*std::ranges::find(treatmentButtons, type, &TreatmentButton::type), reply));
}

// Moves the treatment's button to the slave and back, then shows the player's reward.
Routine FriendSlaveWindow::AnimateTreatment(TreatmentButton treatment, PlacateBullyModel reply) {
    // Duration of the animation in seconds, and the part of the way to the slave that the button moves.
    constexpr float AnimationSeconds = 0.7f, MovedDistanceFraction = 0.7f;
    // With a button at x -272 and the slave at x 0, the button moves at most 272 * 0.7 = 190.4 to
    // the right, so it stops short of his picture.
    const glm::vec3 offset = (icon->gameObject->Parent()->localPosition - treatment.position) * MovedDistanceFraction;
    // Half a sine wave gives the way there and back: the factor is 0 at the start, 1 after 0.35
    // seconds and close to 0 again after 0.7. Unscaled time keeps the duration independent of the
    // game's time scale.
    for (float elapsed = 0; elapsed < AnimationSeconds; elapsed += Time::UnscaledDelta()) {
        treatment.button->localPosition = treatment.position + offset * std::sin(Pi * elapsed / AnimationSeconds);
        co_await NextFrame();
    }
    // The last frame of the loop is usually a little before the end of the wave, so the button is
    // put exactly on its place.
    treatment.button->localPosition = treatment.position;
    SimpleTip::ShowTip(Format(TextManger::PlacateBullySuccess, FriendManager::GetPlacateBullyToast(treatment.type),
                              TextManger::GetItemNameByItemId(reply.itemId), reply.changeCOunt));
    // Drawn last, so the new numbers appear together with the reward and not while the button is
    // still moving.
    UpdateDisplay();
}

// --- The window's background and widgets

// Kind treatments are on the left, by day, and harsh ones on the right, by night, with the slave in the middle.
static void DrawDayAndNight(Painter& painter) {
    constexpr glm::vec2 ScreenSize = Screen::MaxSize, MoonPosition{392, 238};
    static Land dayLandscape, nightLandscape;
    // The curve swings between x -30 and 16, and its width of 84 covers the straight edge at x 0
    // where day and night meet. It is painted once and kept.
    static const Mesh dividingStroke = Ink::PaintStroke(
        Ink::Curve(std::array{glm::vec2(-30, 500), glm::vec2(-14, 380), glm::vec2(16, 200), glm::vec2(-18, 0),
                              glm::vec2(12, -200), glm::vec2(-6, -380), glm::vec2(-30, -500)}),
        {.width = 84, .wetFraction = 1, .hasRoundStart = false, .seed = 5});
    // With the same seed, the two landscapes differ only in the time of day.
    dayLandscape.seed = nightLandscape.seed = 8;
    nightLandscape.isNight = true;
    // Night fills the whole screen first, then day is drawn over the left half. With a width of
    // 1600, the clip would be centred on x -400 and 800 wide, reaching from -800 to 0.
    nightLandscape.Draw(painter);
    Ink::DrawLight(painter, MoonPosition, glm::vec2(190), Color::Bytes(190, 206, 240, 150));
    painter.Ellipse(MoonPosition, glm::vec2(62), Color::Bytes(250, 250, 240), Color::Bytes(222, 226, 226));
    painter.PushClip({-ScreenSize.x / 4, 0}, {ScreenSize.x / 2, ScreenSize.y});
    dayLandscape.Draw(painter);
    // The sun mirrors the moon: the same height, at x -392 instead of 392.
    Ink::DrawLight(painter, {-MoonPosition.x, MoonPosition.y}, glm::vec2(240), Color::Bytes(255, 190, 110, 190));
    painter.Ellipse({-MoonPosition.x, MoonPosition.y}, glm::vec2(62), Color::Bytes(236, 110, 70),
                    Color::Bytes(208, 66, 46));
    painter.PopClip();
    // Drawn after the clip is removed, because the stroke lies on both halves and would lose its
    // right part.
    painter.Draw(dividingStroke, Ink::Night);
    painter.Ellipse({0, 24}, {150, 40}, Ink::Black.WithAlpha(0.6f), Ink::Black.WithAlpha(0));
    Decor::DrawHangingBoard(painter, {0, 308}, {300, 52});
}

static const Template<FriendSlaveWindow> friendSlaveWindow("Prefabs/UI/FriendSlaveWindow", [](FriendSlaveWindow& window,
                                                                                              Layout& ui) {
    using enum TextConfigType;
    struct TreatmentPosition {
        TextConfigType treatment;
        glm::vec2 position;
    };
    // Kind treatments have a negative x and harsh ones the mirrored positive x, to match the day
    // and night halves of the background. The caption colours depend on this too.
    static constexpr TreatmentPosition treatmentPositions[] = {
        {Friend_Placate1, {-272, 92}}, {Friend_Placate2, {-452, 24}}, {Friend_Placate3, {-272, -104}},
        {Friend_Bully1, {272, 92}},    {Friend_Bully2, {452, 24}},    {Friend_Bully3, {272, -104}}};
    // A countdown on a dark strip, so that it is readable on both the day and the night half of the background.
    const auto addCountdown = [&](float y) {
        Painting* darkStrip = nullptr;
        Label* label = nullptr;
        ui.At(0, y, [&] { darkStrip = ui.Add<Painting>(232, 25); });
        ui.At(0, y, [&] { label = ui.CenteredLabel(18, 232, Ink::Light); });
        darkStrip->isDark = true;
        // Set after the label exists, because the painter keeps a copy of the pointer. It reads
        // the text at each drawing, so the strip follows the countdown.
        darkStrip->paint = [label](Painter& painter) {
            if (!label->text.empty()) painter.Box({0, 0}, {232, 25}, 12, Ink::Black.Faded(0.85f));
        };
        return label;
    };
    ui.FullScreen(window, [&] {
        auto* background = ui.Add<OpaqueBackground>(Screen::Full, Screen::Full);
        background->paint = DrawDayAndNight;
        // Marks the night half and its board as dark backgrounds, so that labels get light colours.
        ui.At(Screen::MaxSize.x / 4, 0,
              [&] { ui.Add<Painting>(Screen::MaxSize.x / 2, Screen::MaxSize.y)->isDark = true; });
        ui.At(0, 290, [&] { ui.Add<Painting>(300, 90)->isDark = true; });
        ui.At(-574, 230, [&] { ui.VerticalText("安抚", 62); });
        ui.At(574, 180, [&] { ui.VerticalText("欺负", 62, Theme::TextOnDark); });
        for (const TreatmentPosition& treatmentPosition : treatmentPositions) {
            ui.At(treatmentPosition.position.x, treatmentPosition.position.y - 18, [&] {
                // Remembers where the layout has put the button. Show and AnimateTreatment return
                // it to this place.
                window.treatmentButtons.push_back({treatmentPosition.treatment, ui.Here(), ui.Here()->localPosition});
                ui.Add<Painting>(140, 140)->paint = [treatment = treatmentPosition.treatment](Painter& painter) {
                    SlaveTreatment::Draw(painter, treatment);
                };
                const Color color =
                    SlaveTreatment::IsKindTreatment(treatmentPosition.treatment) ? Theme::Text : Theme::TextOnDark;
                ui.Text(SlaveTreatment::GetTreatmentName(treatmentPosition.treatment), 27, color);
            });
        }
        ui.At(0, 124, [&] { window.icon = ui.Piece(212); });
        ui.At(78, 54, [&] {
            ui.Background(Skin::Note, {.height = 34, .padding = 5, .crossAlign = Align::Middle},
                          [&] { window.lvLb = ui.Text("30", 26, Theme::TextOnDark); });
        });
        ui.At(0, -50, [&] {
            ui.Stack(280, 158, [&] {
                auto* boardPainting = ui.Add<Painting>(280, 158);
                // The board is 280 wide around x 0, so its right half lies on the area marked as
                // dark above. This marks it as light again, for dark text on pale wood.
                boardPainting->isDark = false;
                boardPainting->paint = [](Painter& painter) {
                    painter.Shadow({5, -8}, {280, 158}, 10, 10, Ink::Black.Faded(0.4f));
                    Decor::DrawPlank(painter, {280, 158}, Decor::Pine, 5);
                };
                ui.Column({.width = 260, .gap = 2, .crossAlign = Align::Middle}, [&] {
                    window.nickNameLb = ui.PlayerName(29, 250);
                    window.nickNameLb->size.y = 52;
                    window.speedLb = ui.CenteredLabel(21, 260);
                    window.slaveTimeLb = ui.CenteredLabel(21, 260);
                    window.outputLb = ui.CenteredLabel(21, 260);
                });
            });
        });
        ui.At(0, -166, [&] {
            ui.Row([&] {
                window.compressBtn = ui.Button("压榨", 135, 54);
                window.speedUpBtn = ui.Button("提速", 135, 54, Style::Plain);
            });
        });
        ui.At(-531, -306, [&] { window.releaseBtn = ui.Button("释放", 142, 58, Style::Dark); });
        window.treatmentRecordsCard = ui.At(0, -291, [&] {
            ui.Card({.width = 640, .height = 106, .gap = 0, .padding = 8}, [&] {
                // The records come newest first, so the first row, in the main text colour, is the
                // latest treatment.
                window.placateBullyRecords =
                    ui.Repeat(4, [&](int i) { return ui.Label(18, 620, i ? Theme::SecondaryText : Theme::Text); });
            });
        });
        // Lies on the hanging board that DrawDayAndNight paints at the same place, so the two have
        // to be moved together.
        ui.At(0, 308, [&] { window.remainPlacateBullyTimesLb = ui.CenteredLabel(23, 280, Ink::Light); });
        // The board's lower edge is at 308 - 26 = 282 and the strip's upper edge at 262 + 12.5 =
        // 274.5, which leaves a narrow gap. The other strip sits below the buttons in the same
        // way.
        window.placateBullyCDTimesLb = addCountdown(262);
        window.compressCDTimesLb = addCountdown(-216);
        ui.CornerButtons(window.closeBtn);
    });
});
