/*
 * Lists the players who want to become friends and sends the answer to each of them. The requests
 * are kept in the friend manager's applyListModel; RequestData loads them, and RefreshRequests
 * draws them and announces the change to the rest of the game. A successful answer redraws from
 * the model without loading it again, while a failed one mostly means loading it anew. The second
 * half paints the gate, whose parts share the height SillY and the centre x = 80.
 */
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
    // Hidden until the reply arrives, so that the note from an earlier visit doesn't claim that
    // there are no requests while they are still loading.
    noRequestsNote->SetActive(false);
    RequestData();
}

void FriendApplyListView::RequestData() {
    UserInfo::friendManager->SendApplyListReq(UntilHidden(&FriendApplyListView::RefreshRequests));
}

// Shows the friend requests. The event updates the red dot that counts them.
void FriendApplyListView::RefreshRequests() {
    UpdateDisplay();
    EventManager::DispatchSimpleEvent(CustomEventType::HasOtherPlayerApplyU);
}

void FriendApplyListView::UpdateDisplay() {
    const auto& applicants = UserInfo::friendManager->applyListModel.applyList;
    noRequestsNote->SetActive(applicants.empty());
    table->Show(applicants, [this](FriendApplyItem& item, const Friend& info) {
        item.Show(info);
        // Both buttons keep a copy of the id rather than a reference to info, because the list
        // changes as requests are answered.
        OnClick(item.agreeBtn, {this, [this, id = info.lordId] { OnAgreeBtnClick(id); }});
        OnClick(item.refuseBtn, {this, [this, id = info.lordId] { OnRefuseBtnClick(id); }});
    });
}

void FriendApplyListView::OnAgreeBtnClick(int lordId) {
    // The two results about a full friend list show just a tip and leave the request in place, so
    // it can be accepted later. Success refreshes without asking IsActive(), so the event for the
    // red dot is sent even if the page was left. Unexpected results load the list again, but only
    // for an open page.
    const auto onAccepted = [this](AgreeAddFriendState result) {
        switch (result) {
            case AgreeAddFriendState::ApplyerFriendsEnough: return SimpleTip::ShowTip(TextManger::ApplyerFriendsEnough);
            case AgreeAddFriendState::MyFriendsEnough: return SimpleTip::ShowTip(TextManger::MyFriendsEnough);
            case AgreeAddFriendState::Success:
                SimpleTip::ShowTip(TextManger::FriendAddSuccess);
                return RefreshRequests();
            default: SimpleTip::ShowTip(TextManger::DataError);
        }
        if (IsActive()) RequestData();
    };
    UserInfo::friendManager->SendAgreeAddFriendReq(lordId, {this, onAccepted},
                                                   UntilHidden(&FriendApplyListView::RequestData));
}

void FriendApplyListView::OnRefuseBtnClick(int lordId) {
    // After a success the red dot has to be updated even if the page is closed. A failure suggests
    // an outdated list, which is worth loading again only while the page is open.
    const auto onRefused = [this](StandardStatus result) {
        const bool isSuccess = result == StandardStatus::Success;
        SimpleTip::ShowTip(isSuccess ? TextManger::RefuseFriendSucc : TextManger::RefuseFriendFail);
        if (isSuccess)
            RefreshRequests();
        else if (IsActive())
            RequestData();
    };
    UserInfo::friendManager->SendRefuseAddFriendReq(lordId, {this, onRefused});
}

// --- The gate with the players who have sent a request

namespace {

constexpr float ApplicantWidth = 220, ApplicantHeight = 440;
// Height of the line where the gate meets the floor. The leaves, the wall, the floor and the
// sunlight are all placed by it and have to move together.
constexpr float SillY = -112;

// Draws a leaf of the gate, opened towards the viewer.
void DrawGateDoor(Painter& painter, float hingeX, float freeEdgeX) {
    // The free edge is nearer to the viewer, so it is longer by PerspectiveOffset at both ends:
    // the hinge side runs from -108 to 262, the free edge from -174 to 328.
    constexpr float DoorTopY = 262, DoorBottomY = SillY + 4, PerspectiveOffset = 66;
    const Color woodColor = Color::Bytes(146, 42, 34), darkColor = Color::Bytes(92, 28, 24);
    painter.Fan(std::array{glm::vec2(hingeX, DoorTopY), glm::vec2(freeEdgeX, DoorTopY + PerspectiveOffset),
                           glm::vec2(freeEdgeX, DoorBottomY - PerspectiveOffset), glm::vec2(hingeX, DoorBottomY)},
                std::array{Ink::Darkened(woodColor, 0.1f), woodColor, darkColor, Ink::Darkened(darkColor, 0.1f)});
    for (int row = 0; row < 7; ++row) {
        for (int i = 0; i < 3; ++i) {
            // Studs grow towards the free edge, from a radius of 8.6 in the first column to 10.4
            // in the third, which fits the perspective of the leaf.
            const float studXFraction = 0.2f + 0.3f * static_cast<float>(i), radius = 8 + 3 * studXFraction;
            const float studYFraction = 0.08f + 0.14f * static_cast<float>(row);
            // The column's lower and upper ends are found first, and the stud is placed between
            // them, so the rows converge towards the hinge. For the middle column (0.5) the ends
            // are -141 and 295, and the middle row (0.5) lies at y = 77.
            const glm::vec2 studCenter(std::lerp(hingeX, freeEdgeX, studXFraction),
                                       std::lerp(DoorBottomY - PerspectiveOffset * studXFraction,
                                                 DoorTopY + PerspectiveOffset * studXFraction, studYFraction));
            painter.Ellipse(studCenter - glm::vec2(0, 2), {radius * 0.8f, radius}, Ink::Darkened(darkColor, 0.5f),
                            Ink::Darkened(darkColor, 0.5f));
            painter.Ellipse(studCenter, {radius * 0.7f, radius * 0.9f}, Color::Bytes(250, 214, 120),
                            Color::Bytes(186, 130, 44));
        }
    }
    painter.Line({freeEdgeX, DoorTopY + PerspectiveOffset}, {freeEdgeX, DoorBottomY - PerspectiveOffset}, 5, 5,
                 Ink::Darkened(darkColor, 0.4f));
}

// The sunlight on the floor. Its edges become softer with the distance from the gate.
Mesh PaintSunlight() {
    constexpr int Rows = 24;
    Mesh mesh;
    // Each row adds four vertices from left to right: transparent, coloured, coloured,
    // transparent. The outer pairs form the soft edges, which widen from 2 * 3 units at the gate
    // to 2 * 44 at the far end.
    for (int row = 0; row <= Rows; ++row) {
        const float distance = static_cast<float>(row) / Rows;
        const float y = std::lerp(SillY, -480.0f, distance), softEdge = std::lerp(3.0f, 44.0f, distance);
        const float left = std::lerp(-356.0f, -526.0f, distance), right = std::lerp(516.0f, 686.0f, distance);
        const Color color = Color::Mix(Color::Bytes(255, 226, 160, 210), Color::Bytes(255, 214, 140, 60), distance);
        const int firstVertex = mesh.Add({left - softEdge, y}, color.WithAlpha(0));
        mesh.Add({left + softEdge, y}, color);
        mesh.Add({right - softEdge, y}, color);
        mesh.Add({right + softEdge, y}, color.WithAlpha(0));
        // Joins the row to the one before it with three quads. In row 1 firstVertex is 4, so the
        // first quad takes the vertices 0, 1, 5 and 4. Row 0 has no predecessor and adds none. The
        // offsets depend on four vertices per row.
        for (int i = firstVertex; row > 0 && i < firstVertex + 3; ++i) mesh.AddQuad(i - 4, i - 3, i + 1, i);
    }
    return mesh;
}

void DrawOpenGate(Painter& painter) {
    // Built on the first call and then reused, which works because its shape doesn't depend on the
    // screen's size.
    static const Mesh sunlight = PaintSunlight();
    Ink::DrawLight(painter, {80, 100}, {520, 300}, Color::Bytes(255, 214, 130, 200));
    painter.Ellipse({80, 122}, glm::vec2(128), Color::Bytes(255, 250, 226), Color::Bytes(255, 226, 150));
    Ink::DrawWallGradient(painter, {0, -190}, {Screen::Full, 360}, Color::Bytes(240, 218, 170, 0),
                          Color::Bytes(226, 196, 140));
    // The floor reaches from SillY down to y = -360. It has to be painted before the translucent
    // sunlight, which lies on it.
    Ink::DrawWallGradient(painter, {0, (SillY - 360) / 2}, {Screen::Full, 360 + SillY}, Color::Bytes(92, 68, 52),
                          Color::Bytes(54, 42, 36));
    painter.Draw(sunlight);
    // The wall on both sides of the gate. On a 16:9 screen the leaves cover it.
    constexpr float BeamY = 272, SkirtingHeight = 20;
    const float screenEdgeX = Screen::HalfSize().x;
    // The strips begin at -420 and 580 and run to the screen's edges. Their inner ends lie behind
    // the leaves, so the leaves must be drawn afterwards.
    for (const auto& [left, right] : {std::pair(-screenEdgeX, -420.0f), {580.0f, screenEdgeX}}) {
        const float centerX = (left + right) / 2, width = right - left;
        painter.Box({centerX, (BeamY + SillY) / 2}, {width, BeamY - SillY}, 0, Color::Bytes(222, 204, 172),
                    Color::Bytes(178, 152, 120));
        painter.Box({centerX, SillY + SkirtingHeight / 2}, {width, SkirtingHeight}, 0, Color::Bytes(112, 44, 36),
                    Color::Bytes(70, 28, 24));
    }
    // The gate's threshold, and its two open leaves.
    painter.Box({80, SillY}, {900, 18}, 0, Color::Bytes(206, 186, 152), Color::Bytes(150, 128, 100));
    // The hinges at -366 and 526 are equally far from the centre at 80, and each leaf opens
    // outwards by 116 units.
    DrawGateDoor(painter, -366, -482);
    DrawGateDoor(painter, 526, 642);
}

// The shadow of a player at the gate. It falls forward, since the sun is behind him.
void DrawVisitorShadow(Painter& painter) {
    // One mesh serves all visitors. It widens from 100 to 128 units on its way down and fades out
    // at the lower end, where its colours have an alpha of 0.
    static const Mesh shadow = Ink::Shape(Ink::Polyline{{-50, 94}, {50, 94}, {64, -94}, {-64, -94}},
                                          std::array{Color::Bytes(80, 50, 26, 130), Color::Bytes(80, 50, 26, 130),
                                                     Color::Bytes(80, 50, 26, 0), Color::Bytes(80, 50, 26, 0)},
                                          14);
    painter.Draw(shadow);
}

}  // namespace

static const Template<FriendApplyItem> friendApplyItem("Prefabs/UI/FriendApplyItem", [](FriendApplyItem& item,
                                                                                        Layout& ui) {
    ui.Size(ApplicantWidth, ApplicantHeight);
    // Added before the figure, so that the shadow lies behind it.
    ui.At(0, -40, [&] { ui.Add<Painting>(130, 188)->paint = DrawVisitorShadow; });
    ui.At(0, 166, [&] { item.nickName = ui.PlayerName(27, ApplicantWidth - 8); });
    ui.At(0, 70, [&] { item.icon = ui.Piece(126); });
    // One below the other, since the next player's buttons are beside them, and too far apart to be confused by a
    // thumb.
    ui.At(0, -94, [&] { item.agreeBtn = ui.Button("同意", 132, 52, Style::Jade); });
    ui.At(0, -188, [&] { item.refuseBtn = ui.Button("拒绝", 132, 52, Style::Plain); });
});

static const Template<FriendApplyListView> friendApplyListView(
    "Prefabs/UI/FriendApplyListView", [](FriendApplyListView& view, Layout& ui) {
        ui.FullScreen();
        auto* gate = ui.Add<Painting>(Screen::Full, Screen::Full);
        gate->paint = DrawOpenGate;
        gate->isDark = false;
        ui.At(80, -120, [&] {
            // Four applicants are 880 units wide. Around x = 80 that is -360 to 520, just inside
            // the hinges of the gate; further ones are reached by scrolling sideways.
            auto* applicantScroll = ui.Scroll({.width = 4 * ApplicantWidth, .height = ApplicantHeight}, [&] {
                view.table = ui.List<FriendApplyItem>("Prefabs/UI/FriendApplyItem", 0, {.gap = 0});
            });
            applicantScroll->isHorizontal = true;
        });
        view.noRequestsNote = ui.At(80, -60, [&] { ui.Text("门前无客", 34); });
        view.noRequestsNote->SetActive(false);
    });
