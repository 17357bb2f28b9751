/*
 * Shows the player's slaves as a row of animated mills and passes clicks on their buttons to
 * SlaveOrders. The data belongs to the friend manager: opening the view requests the list, and the
 * reply, a slave's departure or an order that changes something leads to UpdateDisplay, which
 * fills all items again. Between these updates, each item counts its times on from its own copy of
 * the slave, while the view lets SlaveOrders check whether a slave's time has ended. The mills are
 * painted from the clock alone and keep no state between frames.
 */
#include "social/friends/SlaverListView.h"

#include "app/EngineUtils.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "config/social/FriendConfig.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"
#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"
#include "player/UserInfo.h"
#include "social/friends/FriendManager.h"
#include "social/friends/SlaveOrders.h"

// Listens for departures before it sends the request. Since each call adds the handler again, it
// is bound with UntilHidden and must not outlive this showing of the view.
void SlaverListView::Show() {
    MenuContentView::Show();
    UserInfo::friendManager->OnSlaveLeft.Add(UntilHidden(&SlaverListView::UpdateDisplay));
    RequestData();
}

void SlaverListView::RequestData() {
    UserInfo::friendManager->SendSlaverListReq(UntilHidden(&SlaverListView::UpdateDisplay));
}

void SlaverListView::UpdateDisplay() {
    const SlaverListModel& model = UserInfo::friendManager->slaverListModel;
    remainCompressTimesTodayLb->text = std::to_string(UserInfo::friendManager->GetRemainCompressTimesToday());
    noSlavesNote->SetActive(model.slavers.empty());
    table->Show(model.slavers, [this](SlaverItem& item, const Slaver& slaver) {
        item.Show(slaver);
        // The buttons keep the id and not a reference to the slave, because the list can change
        // before the click. The click looks the slave up again.
        OnClick(item.compressBtn, {this, [this, id = slaver.slaveId] { OnCompressBtnClick(id); }});
        OnClick(item.speedUpBtn, {this, [this, id = slaver.slaveId] { OnSpeedUpBtnClick(id); }});
    });
}

void SlaverListView::OnFrame() {
    // The loop runs over the manager's own list, so CheckServiceTime must not add or remove slaves
    // during the call.
    for (const Slaver& slaver : UserInfo::friendManager->slaverListModel.slavers) SlaveOrders::CheckServiceTime(slaver);
}

void SlaverListView::OnCompressBtnClick(int slaveId) {
    // The slave may have left since the item was filled. Then the lookup gives null and the click
    // does nothing.
    if (const Slaver* slaver = UserInfo::friendManager->GetSlaverBySlaverId(slaveId))
        SlaveOrders::Compress(*slaver, UntilHidden(&SlaverListView::UpdateDisplay));
}

void SlaverListView::OnSpeedUpBtnClick(int slaveId) {
    if (const Slaver* slaver = UserInfo::friendManager->GetSlaverBySlaverId(slaveId))
        SlaveOrders::SpeedUp(*slaver, UntilHidden(&SlaverListView::UpdateDisplay));
}

// --- The mills that the slaves turn, one for each slave

namespace {

constexpr glm::vec2 MillSize{372, 488};

// A millstone that lies flat.
void DrawMillstone(Painter& painter, glm::vec2 topCenter, glm::vec2 radii, float height, Color color) {
    constexpr int Steps = 24;
    const Color litColor = Ink::Lightened(color, 0.1f), darkColor = Ink::Darkened(color, 0.55f);
    // Steps + 1 points for the curved lower edge, and two for the upper corners.
    std::array<glm::vec2, Steps + 3> sideOutline;
    std::array<Color, Steps + 3> sideColors;
    for (int i = 0; i <= Steps; ++i) {
        // The angle runs from 180 to 360 degrees, so the points follow the front half of the
        // ellipse from left to right, lowered by the height. For the lower stone, with radii of
        // 128 and 42 and a height of 42, the lowest point is at y = -84.
        const float sideFraction = static_cast<float>(i) / Steps, angle = Pi * (1 + sideFraction);
        sideOutline[i] = topCenter + glm::vec2(std::cos(angle) * radii.x, std::sin(angle) * radii.y - height);
        sideColors[i] = Color::Mix(litColor, darkColor, sideFraction);
    }
    // Closes the outline from the right end of the top back to the left one. The colors go along,
    // lit on the left and dark on the right.
    sideOutline[Steps + 1] = topCenter + glm::vec2(radii.x, 0);
    sideOutline[Steps + 2] = topCenter - glm::vec2(radii.x, 0);
    sideColors[Steps + 1] = darkColor;
    sideColors[Steps + 2] = litColor;
    painter.Fan(sideOutline, sideColors);
    // Must come after the side, whose straight upper edge it hides.
    painter.Ellipse(topCenter, radii, Ink::Lightened(color, 0.28f), Ink::Lightened(color, 0.12f));
}

void DrawMotionLines(Painter& painter) {
    static const Mesh motionLines = [] {
        Mesh mesh;
        const auto addArc = [&](glm::vec2 radii, float y, float from, float to, float width) {
            mesh.Add(Ink::Line(Ink::EllipsePoints({0, y}, radii, 24, from, to), width, Color::Bytes(255, 255, 250, 220),
                               0.1f, 1));
        };
        // Two arcs pass in front of the upper stone, just outside its radius of 78, and the third
        // lies on the far part of its top. The mesh is static, so the lines stay in place while
        // the stone turns.
        addArc({88, 30}, 40, 240, 350, 5);
        addArc({94, 33}, 22, 262, 340, 5);
        addArc({60, 19}, 50, 60, 150, 4);
        return mesh;
    }();
    painter.Draw(motionLines);
}

void DrawMill(Painter& painter, int coinCount, bool isFast) {
    constexpr glm::vec2 MillCenter{10, 20};
    const Color stoneColor = Color::Bytes(168, 162, 150), woodColor = Color::Bytes(134, 92, 54);
    const Color goldColor = Color::Bytes(240, 196, 96), brassColor = Color::Bytes(206, 152, 56);
    const float time = Time::RealIdleAnimationTime();
    // Everything up to Pop is in the mill's coordinates, scaled by 0.92 and moved by MillCenter.
    // The order is from back to front: lower stone, gold, spout and falling coins, then the upper
    // stone, the pole and the heap.
    painter.Push(MillCenter, 0, glm::vec2(0.92f));
    painter.Ellipse({0, -44}, {180, 50}, Ink::Black.WithAlpha(0.35f), Ink::Black.WithAlpha(0));
    DrawMillstone(painter, {0, 0}, {128, 42}, 42, stoneColor);
    painter.Ellipse({0, 0}, {114, 36}, Ink::Darkened(stoneColor, 0.45f), Ink::Darkened(stoneColor, 0.35f));
    painter.Ellipse({0, -1}, {109, 33}, goldColor, brassColor);  // gold powder on the millstone
    painter.Fan(std::array{glm::vec2(66, -24), glm::vec2(104, -16), glm::vec2(118, -44), glm::vec2(84, -50)},
                std::array{stoneColor, Ink::Lightened(stoneColor, 0.1f), stoneColor, Ink::Darkened(stoneColor, 0.3f)});
    painter.Fan(std::array{glm::vec2(74, -27), glm::vec2(97, -22), glm::vec2(108, -44), glm::vec2(90, -47)},
                std::array{brassColor, goldColor, goldColor, brassColor});
    const float fallTime = time * (isFast ? 1.6f : 0.8f);
    for (int i = 0; i < 3; ++i) {
        // The fraction of the time lets each coin fall from y = -48 to -86 and start again, a
        // third of a fall apart from the next. At a fallTime of 2.5 the coins have done 0.5, 0.83
        // and 0.17 of their way and are at about -67, -80 and -54.
        const float coinTime = fallTime + static_cast<float>(i) / 3, fallProgress = coinTime - std::floor(coinTime);
        Decor::DrawCoin(painter, {99, -48 - 38 * fallProgress}, 9);
    }
    DrawMillstone(painter, {0, 50}, {78, 26}, 46, Ink::Lightened(stoneColor, 0.1f));
    for (int i = 0; i < 12; ++i) {
        // Twelve grooves, 0.5236 radians or 30 degrees apart. Subtracting the time turns them
        // clockwise, three times as fast for a slave who was sped up.
        const float angle = static_cast<float>(i) * 0.5236f - time * (isFast ? 1.2f : 0.4f);
        // The factor 0.33 is the flatness of the stone's top, 26 / 78. The grooves end at 70 and
        // so stay within its edge at every angle.
        const glm::vec2 grooveDirection(std::cos(angle), std::sin(angle) * 0.33f);
        painter.Line(glm::vec2(0, 50) + grooveDirection * 26.0f, glm::vec2(0, 50) + grooveDirection * 70.0f, 2, 2,
                     Ink::Darkened(stoneColor, 0.3f).Faded(0.7f));
    }
    painter.Ellipse({0, 50}, {16, 6}, Color::Bytes(60, 50, 44), Color::Bytes(40, 34, 30));
    if (isFast) DrawMotionLines(painter);
    painter.Line({-62, 28}, {-164, -4}, 11, 12, Ink::Darkened(woodColor, 0.45f));  // the pole that the slave pushes
    painter.Line({-62, 30}, {-164, -1}, 8, 9, Ink::Lightened(woodColor, 0.1f));
    painter.Ellipse({-142, -48}, {56, 16}, Ink::Black.WithAlpha(0.45f), Ink::Black.WithAlpha(0));
    Decor::DrawCoins(painter, {124, -92}, coinCount);
    painter.Pop();
}

}  // namespace

void SlaverItem::Show(const Slaver& info) {
    constexpr int GoldPerCoin = 600, MaxCoins = 26;
    // A copy, because OnFrame needs the slave long after this call. Its timers run on, but other
    // changes arrive only with the next Show.
    slaver = info;
    icon->name = info.icon;
    nickName->text = info.nickName;
    speed->text = Format(TextManger::FriendSlave_Speed, info.speed);
    speed->color = info.isSpeedup ? Ink::Jade : Theme::SecondaryText;
    output->text = Format(TextManger::FriendSlave_Output, info.output);
    // Rounds up, so that even 1 gold shows a coin: 600 gold give one, 601 two and 0 none. From
    // 15001 gold on, the heap stays at 26 coins.
    const int coinCount = std::min(MaxCoins, (info.output + GoldPerCoin - 1) / GoldPerCoin);
    // Runs at each painting, after this call has ended, so it captures values and no reference to
    // info.
    millPainting->paint = [coinCount, isFast = info.isSpeedup](Painter& painter) {
        DrawMill(painter, coinCount, isFast);
    };
    speedUpBtn->Get<Button>()->SetReady(!info.isSpeedup);
    speedUpLb->text = SlaveOrders::SpeedUpCaption(info);
    speedUpCost->gameObject->SetActive(!info.isSpeedup);
    speedUpCost->Show(IconData::DiamondIcon, FriendManager::SlaveRules().speedUpCost);
    // Fills in the times and the state of the compress button at once, so that a refilled item
    // doesn't show those of the previous slave until the next frame.
    OnFrame();
}

void SlaverItem::OnFrame() {
    const int totalSeconds = FriendManager::SlaveRules().slaveTime,
              servedSeconds = std::min(totalSeconds, slaver.slaveTime.ElapsedSeconds());
    slaveTimeProgressBar->Set(static_cast<float>(servedSeconds), static_cast<float>(totalSeconds));
    slaveTimeLb->text =
        EngineUtils::FormatTimeToHour(servedSeconds) + "/" + EngineUtils::FormatTimeToHour(totalSeconds);
    // False once the waiting time was bought, even if the timer still runs; then the countdown is
    // hidden.
    const bool mustWait = slaver.MustWaitToCompress();
    // Asked in each frame, because the waiting time runs out on the client without a new Show.
    compressBtn->Get<Button>()->SetReady(UserInfo::friendManager->CanCompress(slaver));
    compressCDTimeLb->text = EngineUtils::FormatTimeToMinute(slaver.remainCompressCDTime.RemainingSeconds());
    compressCDTimeLb->gameObject->SetActive(mustWait);
}

static const Template<SlaverItem> slaverItem("Prefabs/UI/SlaverItem", [](SlaverItem& item, Layout& ui) {
    ui.Size(MillSize.x, MillSize.y);
    ui.At(0, 214, [&] { item.nickName = ui.PlayerName(31, 340); });
    ui.At(0, 179, [&] { item.speed = ui.CenteredLabel(20, 340, Theme::SecondaryText); });
    ui.At(0, 30, [&] { item.millPainting = ui.Add<Painting>(370, 240); });
    // Comes after the painting, so the slave stands in front of his mill. Seen from the painting's
    // center he is at (-126, 16), and the shadow that DrawMill paints at (-142, -48) ends up at
    // about (-121, -24), at his foot. Move both together.
    ui.At(-126, 46, [&] { item.icon = ui.Piece(88); });
    ui.At(0, -80, [&] { item.output = ui.Label(27, 324); });
    ui.At(0, -112, [&] { item.slaveTimeProgressBar = ui.Bar(324, 14, Ink::Gold); });
    ui.At(0, -137, [&] { item.slaveTimeLb = ui.CenteredLabel(18, 324, Theme::SecondaryText); });
    ui.At(0, -190, [&] {
        ui.Row({.gap = 8}, [&] {
            item.compressBtn = ui.Button("", 158, 62);
            item.speedUpBtn = ui.Button("", 158, 62, Style::Plain);
        });
    });
    // The button has no caption of its own. This row lies over it, so that the countdown can
    // appear beside the word.
    ui.InFrontOf(item.compressBtn, 0, 0, [&] {
        ui.Row({.gap = 8}, [&] {
            ui.Text("压榨", 25);
            item.compressCDTimeLb = ui.Text("00:00", 20, Ink::Red);
        });
    });
    ui.InFrontOf(item.speedUpBtn, 0, 0, [&] {
        ui.Row({.gap = 8}, [&] {
            item.speedUpLb = ui.Text("提速", 25);
            item.speedUpCost = ui.Amount(24, 20);
        });
    });
});

static const Template<SlaverListView> slaverListView("Prefabs/UI/SlaverListView", [](SlaverListView& view, Layout& ui) {
    ui.FullScreen();
    auto* background = ui.Add<Painting>(Screen::Full, Screen::Full);
    background->isDark = false;
    background->paint = [](Painter& painter) {
        static const Mesh eaves = Decor::PaintEaves(-854.4f, 854.4f, 214, 12, 0.6f);
        Ink::DrawWallGradient(painter, {0, -135}, {Screen::Full, 470}, Color::Bytes(226, 208, 170),
                              Color::Bytes(198, 174, 130));
        Ink::DrawWallGradient(painter, {0, 148}, {Screen::Full, 104}, Color::Bytes(250, 246, 236),
                              Color::Bytes(240, 231, 212));
        // Covers the seam at y = 98, where the two wall areas meet, and so must be painted after
        // them.
        Ink::DrawWallGradient(painter, {0, 98}, {Screen::Full, 7}, Color::Bytes(190, 176, 148),
                              Color::Bytes(206, 188, 152));
        painter.Draw(eaves);
    };
    ui.At(80, -50, [&] {
        // Wide enough for three mills of 372 units without a gap. Further ones are reached by
        // scrolling sideways.
        auto* millScroll = ui.Scroll({.width = 3 * MillSize.x, .height = MillSize.y},
                                     [&] { view.table = ui.List<SlaverItem>("Prefabs/UI/SlaverItem", 0, {.gap = 0}); });
        millScroll->isHorizontal = true;
    });
    view.noSlavesNote = ui.At(80, 0, [&] { ui.Text("还没有奴隶，打败好友就能抓来干活", 28); });
    // Hidden until UpdateDisplay knows that the list is empty, so the note doesn't appear while
    // the reply is still on its way.
    view.noSlavesNote->SetActive(false);
    ui.At(80, -318, [&] {
        ui.Row([&] {
            ui.Text("今日剩余压榨次数", 21, Theme::SecondaryText);
            view.remainCompressTimesTodayLb = ui.Label(32, 60);
        });
    });
});
