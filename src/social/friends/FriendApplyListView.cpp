#include "social/friends/FriendApplyListView.h"

#include "app/EventManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "platform/ui/Painting.h"
#include "platform/ui/Shapes.h"
#include "player/UserInfo.h"
#include "social/friends/FriendManager.h"

void FriendApplyItem::Show(const Friend& info) {
    icon->name = info.icon;
    nickName->text = info.nickName;
}

void FriendApplyListView::Show() {
    MenuContentView::Show();
    nobody->SetActive(false);
    FetchAnew();
}

void FriendApplyListView::FetchAnew() {
    UserInfo::friendManager->SendApplyListReq(UntilHidden(&FriendApplyListView::OnReply));
}

// Sets the red dot to the number of players in the list.
void FriendApplyListView::OnReply() {
    UpdateDisplay();
    EventManager::DispatchSimpleEvent(CustomEventType::HasOtherPlayerApplyU);
}

void FriendApplyListView::UpdateDisplay() {
    const auto& applicants = UserInfo::friendManager->applyListModel.applyList;
    nobody->SetActive(applicants.empty());
    table->Show(applicants, [this](FriendApplyItem& item, const Friend& info) {
        item.Show(info);
        OnClick(item.agreeBtn, {this, [this, id = info.lordId](GameObject*) { OnAgreeBtnClick(id); }});
        OnClick(item.refuseBtn, {this, [this, id = info.lordId](GameObject*) { OnRefuseBtnClick(id); }});
    });
}

void FriendApplyListView::OnAgreeBtnClick(int lordId) {
    const auto onDone = [this](AgreeAddFriendState result) {
        if (result == AgreeAddFriendState::ApplyerFriendsEnough)
            return SimpleTip::ShowTip(TextManger::ApplyerFriendsEnough);
        if (result == AgreeAddFriendState::MyFriendsEnough) return SimpleTip::ShowTip(TextManger::MyFriendsEnough);
        SimpleTip::ShowTip(TextManger::FriendAddSuccess);
        OnReply();
    };
    UserInfo::friendManager->SendAgreeAddFriendReq(lordId, {this, onDone});
}

void FriendApplyListView::OnRefuseBtnClick(int lordId) {
    const auto onDone = [this](StandardStatus result) {
        const bool isDone = result == StandardStatus::Success;
        SimpleTip::ShowTip(isDone ? TextManger::RefuseFriendSucc : TextManger::RefuseFriendFail);
        if (isDone) OnReply();
    };
    UserInfo::friendManager->SendRefuseAddFriendReq(lordId, {this, onDone});
}

// --- The gate with the players who have sent a request

namespace {

constexpr float Width = 220, Height = 440;  // of a player in the list
constexpr float Sill = -172;

// Draws a leaf of the gate, opened towards the viewer. hinge and free are the x of its hinge and of its free edge.
void DrawLeaf(Painter& painter, float hinge, float free) {
    constexpr float Top = 262, Low = Sill + 4, Out = 66;
    const Color wood = Color::Bytes(146, 42, 34), deep = Color::Bytes(92, 28, 24);
    painter.Fan(std::array{glm::vec2(hinge, Top), glm::vec2(free, Top + Out), glm::vec2(free, Low - Out),
                           glm::vec2(hinge, Low)},
                std::array{Ink::Darker(wood, 0.1f), wood, deep, Ink::Darker(deep, 0.1f)});
    for (int row = 0; row < 7; ++row) {
        for (int i = 0; i < 3; ++i) {
            const float part = 0.2f + 0.3f * static_cast<float>(i), radius = 8 + 3 * part;
            const float high = 0.08f + 0.14f * static_cast<float>(row);
            const glm::vec2 stud(std::lerp(hinge, free, part), std::lerp(Low - Out * part, Top + Out * part, high));
            painter.Ellipse(stud - glm::vec2(0, 2), {radius * 0.8f, radius}, Ink::Darker(deep, 0.5f),
                            Ink::Darker(deep, 0.5f));
            painter.Ellipse(stud, {radius * 0.7f, radius * 0.9f}, Color::Bytes(250, 214, 120),
                            Color::Bytes(186, 130, 44));
        }
    }
    painter.Line({free, Top + Out}, {free, Low - Out}, 5, 5, Ink::Darker(deep, 0.4f));
}

void DrawOpenedGate(Painter& painter) {
    static const Mesh light = Ink::Shape(Ink::Polyline{{-356, Sill}, {516, Sill}, {686, -480}, {-526, -480}},
                                         std::array{Color::Bytes(255, 226, 160, 210), Color::Bytes(255, 226, 160, 210),
                                                    Color::Bytes(255, 214, 140, 60), Color::Bytes(255, 214, 140, 60)},
                                         16);
    Ink::DrawLight(painter, {80, 100}, {520, 300}, Color::Bytes(255, 214, 130, 200));
    painter.Ellipse({80, 122}, glm::vec2(128), Color::Bytes(255, 250, 226), Color::Bytes(255, 226, 150));
    Ink::DrawWall(painter, {0, -190}, {Screen::Full, 360}, Color::Bytes(240, 218, 170, 0), Color::Bytes(226, 196, 140));
    Ink::DrawWall(painter, {0, (Sill - 360) / 2}, {Screen::Full, 360 + Sill}, Color::Bytes(92, 68, 52),
                  Color::Bytes(54, 42, 36));
    painter.Draw(light);
    // The wall on both sides of the gate. On a 16:9 screen the leaves cover it.
    constexpr float Beam = 272, Skirting = 20;
    const float end = Screen::Half().x;
    for (const auto& [left, right] : {std::pair(-end, -420.0f), {580.0f, end}}) {
        const float middle = (left + right) / 2, width = right - left;
        painter.Box({middle, (Beam + Sill) / 2}, {width, Beam - Sill}, 0, Color::Bytes(222, 204, 172),
                    Color::Bytes(178, 152, 120));
        painter.Box({middle, Sill + Skirting / 2}, {width, Skirting}, 0, Color::Bytes(112, 44, 36),
                    Color::Bytes(70, 28, 24));
    }
    // The gate's threshold, and its two open leaves.
    painter.Box({80, Sill}, {900, 18}, 0, Color::Bytes(206, 186, 152), Color::Bytes(150, 128, 100));
    DrawLeaf(painter, -366, -482);
    DrawLeaf(painter, 526, 642);
}

// The shadow of a player at the gate. It falls forward, since the sun is behind him.
void DrawLongShadow(Painter& painter) {
    static const Mesh shade = Ink::Shape(Ink::Polyline{{-50, 94}, {50, 94}, {64, -94}, {-64, -94}},
                                         std::array{Color::Bytes(80, 50, 26, 130), Color::Bytes(80, 50, 26, 130),
                                                    Color::Bytes(80, 50, 26, 0), Color::Bytes(80, 50, 26, 0)},
                                         14);
    painter.Draw(shade);
}

}  // namespace

static const Template<FriendApplyItem> friendApplyItem("Prefabs/UI/FriendApplyItem", [](FriendApplyItem& item,
                                                                                        Layout& ui) {
    ui.Size(Width, Height);
    ui.At(0, -40, [&] { ui.Add<Painting>(130, 188)->paint = DrawLongShadow; });
    ui.At(0, 166, [&] { item.nickName = ui.PlayerName(27, Width - 8); });
    ui.At(0, 70, [&] { item.icon = ui.Piece(126); });
    ui.At(0, -146, [&] {
        ui.Column({.gap = 18}, [&] {  // one below the other, since the next player's buttons are beside them
            item.agreeBtn = ui.Button("同意", 132, 52, Style::Jade);
            item.refuseBtn = ui.Button("拒绝", 132, 52, Style::Plain);
        });
    });
});

static const Template<FriendApplyListView> friendApplyListView(
    "Prefabs/UI/FriendApplyListView", [](FriendApplyListView& view, Layout& ui) {
        ui.Screen();
        auto* gate = ui.Add<Painting>(Screen::Full, Screen::Full);
        gate->paint = DrawOpenedGate;
        gate->isDark = false;
        ui.At(80, -120, [&] {
            auto* guests = ui.Scroll({.width = 4 * Width, .height = Height}, [&] {
                view.table = ui.List<FriendApplyItem>("Prefabs/UI/FriendApplyItem", 0, {.gap = 0});
            });
            guests->horizontal = true;
        });
        view.nobody = ui.At(80, -60, [&] { ui.Text("门前无客", 34); });
        view.nobody->SetActive(false);
    });
