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

void SlaverListView::Show() {
    MenuContentView::Show();
    UserInfo::friendManager->OnSlaveLeft.Add(UntilHidden(&SlaverListView::OnSlaveLeft));
    FetchAnew();
}

void SlaverListView::FetchAnew() {
    UserInfo::friendManager->SendSlaverListReq(UntilHidden(&SlaverListView::UpdateDisplay));
}

void SlaverListView::UpdateDisplay() {
    const SlaverListModel& model = UserInfo::friendManager->slaverListModel;
    remainCompressTimesTodayLb->text = std::to_string(UserInfo::friendManager->GetRemainCompressTimesToday());
    nobody->SetActive(model.slavers.empty());
    table->Show(model.slavers, [this](SlaverItem& item, const Slaver& slaver) {
        item.Show(slaver);
        OnClick(item.compressBtn, {this, [this, id = slaver.slaveId](GameObject*) { OnCompressBtnClick(id); }});
        OnClick(item.speedUpBtn, {this, [this, id = slaver.slaveId](GameObject*) { OnSpeedUpBtnClick(id); }});
    });
}

void SlaverListView::OnCompressBtnClick(int slaveId) {
    FriendManager& manager = *UserInfo::friendManager;
    if (manager.GetRemainCompressTimesToday() == 0) return SimpleTip::ShowTip(TextManger::CompressTimesTodayEnough);
    if (const Slaver* slaver = manager.GetSlaverBySlaverId(slaveId))
        SlaveOrders::Compress(*slaver, UntilHidden(&SlaverListView::UpdateDisplay));
}

void SlaverListView::OnSpeedUpBtnClick(int slaveId) {
    if (const Slaver* slaver = UserInfo::friendManager->GetSlaverBySlaverId(slaveId))
        SlaveOrders::SpeedUp(*slaver, UntilHidden(&SlaverListView::UpdateDisplay));
}

// --- The mills that the slaves turn, one for each slave

namespace {

constexpr glm::vec2 MillSize{372, 488};

// A millstone that lies flat; place is the centre of its upper side.
void DrawStone(Painter& painter, glm::vec2 place, glm::vec2 radii, float height, Color color) {
    constexpr int Steps = 24;
    const Color lit = Ink::Lighter(color, 0.1f), dark = Ink::Darker(color, 0.55f);
    std::array<glm::vec2, Steps + 3> side;
    std::array<Color, Steps + 3> shades;
    for (int i = 0; i <= Steps; ++i) {
        const float part = static_cast<float>(i) / Steps, angle = Pi * (1 + part);
        side[i] = place + glm::vec2(std::cos(angle) * radii.x, std::sin(angle) * radii.y - height);
        shades[i] = Color::Mix(lit, dark, part);
    }
    side[Steps + 1] = place + glm::vec2(radii.x, 0);
    side[Steps + 2] = place - glm::vec2(radii.x, 0);
    shades[Steps + 1] = dark;
    shades[Steps + 2] = lit;
    painter.Fan(side, shades);
    painter.Ellipse(place, radii, Ink::Lighter(color, 0.28f), Ink::Lighter(color, 0.12f));
}

void DrawWhirl(Painter& painter) {
    static const Mesh whirl = [] {
        Mesh mesh;
        const auto arc = [&](glm::vec2 radii, float y, float from, float to, float width) {
            mesh.Add(
                Ink::Line(Ink::Oval({0, y}, radii, 24, from, to), width, Color::Bytes(255, 255, 250, 220), 0.1f, 1));
        };
        arc({88, 30}, 40, 240, 350, 5);
        arc({94, 33}, 22, 262, 340, 5);
        arc({60, 19}, 50, 60, 150, 4);
        return mesh;
    }();
    painter.Draw(whirl);
}

void DrawMill(Painter& painter, int coins, bool isFast) {
    constexpr glm::vec2 Middle{10, 20};
    const Color stone = Color::Bytes(168, 162, 150), wood = Color::Bytes(134, 92, 54);
    const Color gold = Color::Bytes(240, 196, 96), brass = Color::Bytes(206, 152, 56);
    const float time = Time::RealIdleTime();
    painter.Push(Middle, 0, glm::vec2(0.92f));
    painter.Ellipse({0, -44}, {180, 50}, Ink::Black.WithAlpha(0.35f), Ink::Black.WithAlpha(0));
    DrawStone(painter, {0, 0}, {128, 42}, 42, stone);
    painter.Ellipse({0, 0}, {114, 36}, Ink::Darker(stone, 0.45f), Ink::Darker(stone, 0.35f));
    painter.Ellipse({0, -1}, {109, 33}, gold, brass);  // gold powder on the millstone
    painter.Fan(std::array{glm::vec2(66, -24), glm::vec2(104, -16), glm::vec2(118, -44), glm::vec2(84, -50)},
                std::array{stone, Ink::Lighter(stone, 0.1f), stone, Ink::Darker(stone, 0.3f)});
    painter.Fan(std::array{glm::vec2(74, -27), glm::vec2(97, -22), glm::vec2(108, -44), glm::vec2(90, -47)},
                std::array{brass, gold, gold, brass});
    const float fall = time * (isFast ? 1.6f : 0.8f);
    for (int i = 0; i < 3; ++i) {
        const float way = fall + static_cast<float>(i) / 3, part = way - std::floor(way);
        Decor::DrawCoin(painter, {99, -48 - 38 * part}, 9);
    }
    DrawStone(painter, {0, 50}, {78, 26}, 46, Ink::Lighter(stone, 0.1f));
    for (int i = 0; i < 12; ++i) {
        const float angle = static_cast<float>(i) * 0.5236f - time * (isFast ? 1.2f : 0.4f);
        const glm::vec2 spoke(std::cos(angle), std::sin(angle) * 0.33f);
        painter.Line(glm::vec2(0, 50) + spoke * 26.0f, glm::vec2(0, 50) + spoke * 70.0f, 2, 2,
                     Ink::Darker(stone, 0.3f).Faded(0.7f));
    }
    painter.Ellipse({0, 50}, {16, 6}, Color::Bytes(60, 50, 44), Color::Bytes(40, 34, 30));
    if (isFast) DrawWhirl(painter);
    painter.Line({-62, 28}, {-164, -4}, 11, 12, Ink::Darker(wood, 0.45f));  // the pole that the slave pushes
    painter.Line({-62, 30}, {-164, -1}, 8, 9, Ink::Lighter(wood, 0.1f));
    painter.Ellipse({-142, -48}, {56, 16}, Ink::Black.WithAlpha(0.45f), Ink::Black.WithAlpha(0));
    Decor::DrawCoins(painter, {124, -92}, coins);
    painter.Pop();
}

}  // namespace

void SlaverItem::Show(const Slaver& info) {
    constexpr int GoldOfCoin = 600, MaxCoins = 26;
    slaver = info;
    icon->name = info.icon;
    nickName->text = info.nickName;
    speed->text = Format(TextManger::FriendSlave_Speed, info.speed);
    speed->color = info.isSpeedup ? Ink::Jade : Theme::Soft;
    output->text = Format(TextManger::FriendSlave_Output, info.output);
    const int coins = std::min(MaxCoins, (info.output + GoldOfCoin - 1) / GoldOfCoin);
    mill->paint = [coins, isFast = info.isSpeedup](Painter& painter) { DrawMill(painter, coins, isFast); };
    speedUpBtn->Get<Button>()->SetReady(!info.isSpeedup);
    speedUpLb->text = SlaveOrders::SpeedUpCaption(info);
    speedUpCost->gameObject->SetActive(!info.isSpeedup);
    speedUpCost->Show(IconData::DiamondIcon, FriendManager::Rules().speedUpCost);
    OnFrame();
}

void SlaverItem::OnFrame() {
    const int whole = FriendManager::Rules().slaveTime, served = std::min(whole, slaver.slaveTime.Passed());
    slaveTimeProgressBar->Set(static_cast<float>(served), static_cast<float>(whole));
    slaveTimeLb->text = EngineUtils::FormatTimeToHour(served) + "/" + EngineUtils::FormatTimeToHour(whole);
    const bool mustWait = slaver.MustWait();
    compressBtn->Get<Button>()->SetReady(UserInfo::friendManager->CanCompress(slaver));
    compressCDTimeLb->text = EngineUtils::FormatTimeToMinute(slaver.remainCompressCDTime.Left());
    compressCDTimeLb->gameObject->SetActive(mustWait);
}

static const Template<SlaverItem> slaverItem("Prefabs/UI/SlaverItem", [](SlaverItem& item, Layout& ui) {
    ui.Size(MillSize.x, MillSize.y);
    ui.At(0, 214, [&] { item.nickName = ui.PlayerName(31, 340); });
    ui.At(0, 179, [&] { item.speed = ui.Centred(20, 340, Theme::Soft); });
    ui.At(0, 30, [&] { item.mill = ui.Add<Painting>(370, 240); });
    ui.At(-126, 46, [&] { item.icon = ui.Piece(88); });
    ui.At(0, -80, [&] { item.output = ui.Label(27, 324); });
    ui.At(0, -112, [&] { item.slaveTimeProgressBar = ui.Bar(324, 14, Ink::Gold); });
    ui.At(0, -137, [&] { item.slaveTimeLb = ui.Centred(18, 324, Theme::Soft); });
    ui.At(0, -190, [&] {
        ui.Row({.gap = 8}, [&] {
            item.compressBtn = ui.Button("", 158, 62);
            item.speedUpBtn = ui.Button("", 158, 62, Style::Plain);
        });
    });
    ui.On(item.compressBtn, 0, 0, [&] {
        ui.Row({.gap = 8}, [&] {
            ui.Text("压榨", 25);
            item.compressCDTimeLb = ui.Text("00:00", 20, Ink::Red);
        });
    });
    ui.On(item.speedUpBtn, 0, 0, [&] {
        ui.Row({.gap = 8}, [&] {
            item.speedUpLb = ui.Text("提速", 25);
            item.speedUpCost = ui.Amount(24, 20);
        });
    });
});

static const Template<SlaverListView> slaverListView("Prefabs/UI/SlaverListView", [](SlaverListView& view, Layout& ui) {
    ui.Screen();
    auto* yard = ui.Add<Painting>(Screen::Full, Screen::Full);
    yard->isDark = false;
    yard->paint = [](Painter& painter) {
        static const Mesh eaves = Decor::Eaves(-854.4f, 854.4f, 214, 12, 0.6f);
        Ink::DrawWall(painter, {0, -135}, {Screen::Full, 470}, Color::Bytes(226, 208, 170),
                      Color::Bytes(198, 174, 130));
        Ink::DrawWall(painter, {0, 148}, {Screen::Full, 104}, Color::Bytes(250, 246, 236), Color::Bytes(240, 231, 212));
        Ink::DrawWall(painter, {0, 98}, {Screen::Full, 7}, Color::Bytes(190, 176, 148), Color::Bytes(206, 188, 152));
        painter.Draw(eaves);
    };
    ui.At(80, -50, [&] {
        auto* mills = ui.Scroll({.width = 3 * MillSize.x, .height = MillSize.y},
                                [&] { view.table = ui.List<SlaverItem>("Prefabs/UI/SlaverItem", 0, {.gap = 0}); });
        mills->horizontal = true;
    });
    view.nobody = ui.At(80, 0, [&] { ui.Text("还没有奴隶，打败好友就能抓来干活", 28); });
    view.nobody->SetActive(false);
    ui.At(80, -318, [&] {
        ui.Row([&] {
            ui.Text("今日剩余压榨次数", 21, Theme::Soft);
            view.remainCompressTimesTodayLb = ui.Label(32, 60);
        });
    });
});
