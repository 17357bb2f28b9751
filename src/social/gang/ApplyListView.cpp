/*
 * Shows the applications to the gang as a wall that scrolls sideways, with one gate for each
 * applicant, and builds the dialog for the join requirements. Data is read from the shared
 * gangManger: RequestData asks for the list, and UpdateDisplay redraws the gates from its model.
 * Answering an applicant redraws first and then requests the list again. JoinLimitView edits its
 * own copy of the settings and sends it when the player confirms. The painting functions work in
 * screen coordinates that the item and page templates at the end share, so wall, ground and list
 * have to keep the same constants.
 */
#include "social/gang/ApplyListView.h"

#include "app/texts/TextManger.h"
#include "app/ui/PageIndicator.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "platform/base/Numbers.h"
#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"
#include "platform/ui/Garden.h"
#include "platform/ui/Painting.h"
#include "player/UserInfo.h"
#include "social/gang/GangManager.h"
#include "social/gang/GangSceneManager.h"
#include "social/gang/GangTexts.h"

// An id of 0 marks a gate without an applicant. The buttons need their own SetActive because the
// template builds them outside applicantWidgets. They also stay hidden for a viewer who may not
// decide, while name, icon and level remain visible to him.
void ApplyItem::Show(const GangApplyer& applyer, bool canDecide) {
    const bool hasApplicant = applyer.id != 0;
    applicantWidgets->SetActive(hasApplicant);
    nickNameLb->text = applyer.nickName;
    iconSprite->name = applyer.headIcon;
    lvLb->text = std::to_string(applyer.level);
    agreeBtn->SetActive(hasApplicant && canDecide);
    refuseBtn->SetActive(hasApplicant && canDecide);
}

void ApplyListView::OnCreate() {
    OnClick(exitGangBtn, {this, &ApplyListView::OnExitGangBtnClick});
    OnClick(joinLimitBtn, {this, [this] { joinLimitView->Show(); }});
    joinLimitView->Init();
}

void ApplyListView::RequestData() {
    UserInfo::gangManger->SendApplyListRequest(UntilHidden(&ApplyListView::OnListLoaded));
}

// An expelled player also gets an empty list. In that case, reloading the gang returns him to the city.
void ApplyListView::OnListLoaded() {
    // Redraws before the check, so the page already matches the empty list when the gang is
    // reloaded.
    UpdateDisplay();
    if (UserInfo::gangManger->gangApplyListModel.ApplyerList.empty()) GangSceneManager::Instance()->ReloadGang();
}

void ApplyListView::Hide() {
    // The dialog is a window of its own with its own Hide, so it is closed together with the page
    // that opened it.
    joinLimitView->Hide();
    MenuContentView::Hide();
}

static constexpr float GateSectionWidth = 228,
                       WallLeftX = -500;  // width of the wall around one gate, and the wall's left end

// Fills the wall from the gang's model and can be called again whenever that model changes. The
// number of gates comes from the width right of the wall's left end: with a half width of 640 and
// no extra edge distance, (640 + 500 + 1) / 228 gives 5. Those five gates fill 1140 exactly, and
// the added 1 keeps a rounding error from turning that into 4.
void ApplyListView::UpdateDisplay() {
    // Minimum number of gates (one per applicant): as many as are completely visible.
    const auto gateCount =
        static_cast<size_t>((Screen::HalfSize().x + Screen::ExtraEdgeDistance().x - WallLeftX + 1) / GateSectionWidth);
    GangManager& manager = *UserInfo::gangManger;
    // The last gate may be an empty one: 3 applicants at 5 gates give index 4, while 8 applicants
    // give index 7.
    const size_t lastIndex = std::max(gateCount, manager.gangApplyListModel.ApplyerList.size()) - 1;
    const auto showApplicant = [this, lastIndex, canDecide = !manager.IsOrdinaryMember()](
                                   ApplyItem& item, const GangApplyer& applicant, int index) {
        item.Show(applicant, canDecide);
        // Set for each gate and not just for the last one, so that a gate that used to be the last
        // stops painting the extra wall when the list grows.
        item.isLastGate = index == static_cast<int>(lastIndex);
        // The handlers copy the id instead of keeping the reference to the applicant, because the
        // list may have been replaced by the time the button is tapped. Gates with id 0 get
        // handlers too, but Show has hidden their buttons.
        OnClick(item.agreeBtn, {this, [this, id = applicant.id] {
                                    UserInfo::gangManger->SendAgreeJoinAndMemberListReq(
                                        id, UntilHidden(&ApplyListView::AgreeBtnClickDone));
                                }});
        OnClick(item.refuseBtn, {this, [this, id = applicant.id] {
                                     UserInfo::gangManger->SendRefuseJoinReq(
                                         id, UntilHidden(&ApplyListView::RefuseBtnClickDone));
                                 }});
    };
    table->Show(manager.gangApplyListModel.ApplyerList, showApplicant, gateCount);
    // Looks at the list itself and not at the gates, since empty gates are shown even without
    // applicants.
    noApplicantsNote->SetActive(manager.gangApplyListModel.ApplyerList.empty());
}

// Called with the result of accepting an applicant. Also reloads the list after a refusal: if the applicant has joined
// another gang, his entry is outdated. The answered applicant leaves before the reload adds new ones, so that a double
// tap doesn't hit the next applicant.
void ApplyListView::AgreeBtnClickDone(GangAgreeApplyState result) {
    if (!ShowRefusal(result)) SimpleTip::ShowTip(TextManger::OperSucc);
    UpdateDisplay();
    RequestData();
}
// Keeps the order of AgreeBtnClickDone: first the redraw without the answered applicant, then the
// request for a new list.
void ApplyListView::RefuseBtnClickDone(GangRefuseApplyState result) {
    if (!ShowRefusal(result)) SimpleTip::ShowTip(TextManger::OperSucc);
    UpdateDisplay();
    RequestData();
}

// Reloads the members first, since the warning depends on whether others are left.
void ApplyListView::OnExitGangBtnClick() {
    UserInfo::gangManger->SendGangMemberListReq(UntilHidden(&ApplyListView::AskToExit));
}

// Runs after the member list has been requested. The callback gets no argument, so success is read
// from the model's result; without a valid list the number of members would be unreliable, and the
// question isn't asked.
void ApplyListView::AskToExit() {
    const GangManager& manager = *UserInfo::gangManger;
    if (manager.gangMemberListModel.result != GangMemberListState::Success) return HandleDataError();
    const bool isLastMember = manager.gangMemberListModel.MemberList.size() == 1;
    // The order of the cases matters: a leader who is the last member gets the warning about the
    // gang's end, not the one about a successor. Other members get no extra line before the
    // general text.
    const std::string gangWarning = isLastMember ? "帮中只剩您一人，退出后帮派就会解散。\n"
                                    : manager.IsGangLeader() ? "帮主之位将由其他成员接任。\n"
                                                             : "";
    TipOption::Ask(gangWarning + LeavingGangWarning + TextManger::ExitGangNotice, [this] {
        UserInfo::gangManger->SendExitGangReq({this, &ApplyListView::OnExitGangDone});
    });
}

// Both successful results leave the gang scene and differ just in the message: one for a gang that
// goes on, one for a gang that ended with this exit. Other results count as errors, and the player
// stays on the page.
void ApplyListView::OnExitGangDone(ExitGangState result) {
    switch (result) {
        case ExitGangState::ExitSuccess: GangSceneManager::Instance()->Leave(TextManger::ExitGangSuccess); break;
        case ExitGangState::GangDissolution: GangSceneManager::Instance()->Leave(TextManger::GangDissolution); break;
        default: HandleDataError(); break;
    }
}

// --- Join requirements

void JoinLimitView::Init() {
    // The arrows don't step through a list. Each one sets a fixed type, so tapping the same arrow
    // twice changes nothing.
    OnClick(joinLimitLeftBtn, {this, [this] { SetJoinType(JoinLimitType::UnNeedValidate); }});
    OnClick(joinLimitRightBtn, {this, [this] { SetJoinType(JoinLimitType::NeedValidate); }});
    OnClick(lvLimitLeftBtn, {this, [this] { ChangeLevel(-1); }});
    OnClick(lvLimitRightBtn, {this, [this] { ChangeLevel(1); }});
    OnClick(okBtn, {this, &JoinLimitView::OnOkBtn});
    FullScreenWindow::Init();
}

// Copies the gang's settings into the edited values at each opening, so changes that were not
// confirmed are gone the next time.
void JoinLimitView::Show() {
    const GangApplyListModel& gang = UserInfo::gangManger->gangApplyListModel;
    curJoinLimitType = gang.joinType;
    curLvLimit = gang.limitLv;
    UpdateJoinLimit();
    FullScreenWindow::Show();
}

// Writes the edited values into the widgets. The type's numeric value is the index into
// JoinLimtDescArr, so enum and texts must keep the same order. The faded arrow is the one whose
// type is already chosen. The level widgets are hidden when no approval is needed, since the level
// doesn't count then.
void JoinLimitView::UpdateJoinLimit() {
    const bool needsApproval = curJoinLimitType == JoinLimitType::NeedValidate;
    joinLimitLb->text = TextManger::JoinLimtDescArr[static_cast<int>(curJoinLimitType)];
    joinLimitLeftBtn->Get<Widget>()->SetAlpha(needsApproval ? 1 : 0.35f);
    joinLimitRightBtn->Get<Widget>()->SetAlpha(needsApproval ? 0.35f : 1);
    lvLimitDescGo->SetActive(needsApproval);
    lvInput->text = std::to_string(curLvLimit);
}

void JoinLimitView::SetJoinType(JoinLimitType type) {
    curJoinLimitType = type;
    UpdateJoinLimit();
}

// On text that isn't a number, curLvLimit keeps its old value. A valid number is clamped, but the
// text field isn't rewritten here; ChangeLevel does that through UpdateJoinLimit.
bool JoinLimitView::ReadLevelInput() {
    const std::optional<int> level = ParseInt(lvInput->text);
    if (!level) {
        SimpleTip::ShowTip(TextManger::NotInt);
        return false;
    }
    curLvLimit = std::clamp(*level, 0, UserInfo::MaxLv);
    return true;
}

// Reads the typed text first, because UpdateJoinLimit overwrites it: typing 12 and tapping the
// right arrow gives 13. The second clamp holds the result at the ends of the range, so a step down
// from 0 stays at 0.
void JoinLimitView::ChangeLevel(int step) {
    if (!ReadLevelInput()) return;
    curLvLimit = std::clamp(curLvLimit + step, 0, UserInfo::MaxLv);
    UpdateJoinLimit();
}

// The order of the branches matters. A player who isn't the leader is turned away before anything
// is read, and the window stays open. ReadLevelInput is called inside a condition for its side
// effect: it stores the level that the next branch compares, and on failure it has already shown
// its message.
void JoinLimitView::OnOkBtn() {
    GangManager& manager = *UserInfo::gangManger;
    const GangApplyListModel& gang = manager.gangApplyListModel;
    const bool needsApproval = curJoinLimitType == JoinLimitType::NeedValidate;
    if (!manager.IsGangLeader()) {
        SimpleTip::ShowTip(TextManger::NoAuthority);
    } else if (needsApproval && !ReadLevelInput()) {
        // Leaves the window open so that the player can correct the level.
        return;
    } else if (curJoinLimitType == gang.joinType && (!needsApproval || curLvLimit == gang.limitLv)) {
        // Nothing has changed, so the success path runs directly without a request. The level is
        // compared just for the type that uses it.
        OnSettingGangJoinLimitDone(SettingGangJoinLimitState::Success);
    } else {
        // Without approval the level is sent as 0, whatever value was edited before the type was
        // switched.
        manager.SendSettingGangJoinLimitReq(curJoinLimitType, needsApproval ? curLvLimit : 0,
                                            UntilHidden(&JoinLimitView::OnSettingGangJoinLimitDone));
    }
}

// Closes the window after a refusal as well; the next Show starts again from the gang's model.
void JoinLimitView::OnSettingGangJoinLimitDone(SettingGangJoinLimitState result) {
    if (!ShowRefusal(result)) SimpleTip::ShowTip(TextManger::SettingGangJoinLimitSucc);
    Hide();
}

// --- The garden wall with its gates, one for each applicant

namespace {

// Heights on the screen, not within the list item. The gate's lowest point is at 38 - 92 = -54,
// which is 12 below the ground line, so the strip of ground covers its bottom and leaves a flat
// threshold. A radius of 92 in a section 228 wide leaves 22 of wall on either side of the opening.
constexpr float WallTopY = 232, GroundY = -42, GateCenterY = 38, GateRadius = 92;
// The list reaches from -242 to 238, which leaves room for the wall's top at 232.
constexpr float RowHeight = 480, RowCenterY = -2;  // height and centre of the list on the screen
constexpr Color FarGroundColor = Color::Bytes(222, 206, 172), NearGroundColor = Color::Bytes(164, 144, 112);

// The part of the wall around one gate, with a hole through which the background is visible.
Mesh PaintWallSection() {
    // The wall is a ring of quads between the circle of the gate and the rectangle of the section.
    // Each direction adds one point on the circle and one on the rectangle.
    constexpr int Steps = 64;
    constexpr float WallBottomY = -72;
    const glm::vec2 gateCenter(0, GateCenterY);
    const auto wallColorAt = [](float y) {
        return Color::Mix(Color::Bytes(226, 212, 188), Color::Bytes(252, 247, 236),
                          std::clamp((y - WallBottomY) / (WallTopY - WallBottomY), 0.0f, 1.0f));
    };
    // Directions from the gate's centre to the points of the outline, including the corners.
    std::vector<float> angles;
    for (int i = 0; i < Steps; ++i) angles.push_back(2 * Pi * static_cast<float>(i) / Steps);
    for (const glm::vec2 corner : {glm::vec2(GateSectionWidth / 2, WallTopY),
                                   {-GateSectionWidth / 2, WallTopY},
                                   {-GateSectionWidth / 2, WallBottomY},
                                   {GateSectionWidth / 2, WallBottomY}}) {
        // The corners get directions of their own, or the quads beside them would cut them off.
        // atan2 returns negative angles for the lower corners; adding a full turn brings them into
        // the range of the regular steps, which the sorting relies on.
        const float angle = std::atan2(corner.y - GateCenterY, corner.x);
        angles.push_back(angle < 0 ? angle + 2 * Pi : angle);
    }
    std::ranges::sort(angles);
    Mesh mesh;
    for (const float angle : angles) {
        const glm::vec2 direction(std::cos(angle), std::sin(angle));
        // From the gate's centre it is 232 - 38 = 194 up to the wall's top and 38 + 72 = 110 down
        // to its bottom.
        const float verticalDistance = direction.y > 0 ? WallTopY - GateCenterY : GateCenterY - WallBottomY;
        // The ray leaves the rectangle at whichever edge it meets first, hence the smaller
        // distance: 114 straight to the side, 110 straight down. Both exceed the radius of 92, so
        // the outer points stay outside the gate. The lower limit of 1e-4 avoids a division by
        // zero for level and vertical rays.
        const float edgeDistance = std::min(GateSectionWidth / 2 / std::max(std::abs(direction.x), 1e-4f),
                                            verticalDistance / std::max(std::abs(direction.y), 1e-4f));
        const glm::vec2 innerPoint = gateCenter + direction * GateRadius,
                        outerPoint = gateCenter + direction * edgeDistance;
        mesh.Add(innerPoint, wallColorAt(innerPoint.y));
        mesh.Add(outerPoint, wallColorAt(outerPoint.y));
    }
    const int count = static_cast<int>(mesh.points.size());
    // Inner points have even indices and outer ones odd indices. The modulo closes the ring: with
    // 68 directions there are 136 points, and the last quad joins 134 and 135 to 1 and 0.
    for (int i = 0; i < count; i += 2) mesh.AddQuad(i, i + 1, (i + 3) % count, (i + 2) % count);
    Mesh gateFrame =
        Ink::PaintArc(gateCenter, GateRadius + 6, 0, 360, {.width = 15, .wetFraction = 1, .hasRoundStart = false});
    // Recolours the frame by height, as if lit from above: brightness is 0.5 beside the centre,
    // about 0.9 at the top and 0.1 at the bottom. Each point keeps the alpha that PaintArc gave
    // it.
    for (size_t i = 0; i < gateFrame.points.size(); ++i) {
        const float brightness = 0.5f + (gateFrame.points[i].y - GateCenterY) / GateRadius * 0.4f;
        gateFrame.colors[i] =
            Color::Mix(Color::Bytes(92, 96, 96), Color::Bytes(164, 164, 156), brightness).Faded(gateFrame.colors[i].a);
    }
    mesh.Add(gateFrame);
    // Added last, so it covers the lower end of the wall and frame. It overlaps the neighbouring
    // sections by 1 to leave no seam. The yard's ground changes colour between -42 and -360; at
    // -74 it is about a tenth of the way, so the mix of 0.09 lets the strip merge with it.
    mesh.Add(Ink::Gradient({{-GateSectionWidth / 2 - 1, GroundY},
                            {GateSectionWidth / 2 + 1, GroundY},
                            {GateSectionWidth / 2 + 1, WallBottomY - 2},
                            {-GateSectionWidth / 2 - 1, WallBottomY - 2}},
                           FarGroundColor, Color::Mix(FarGroundColor, NearGroundColor, 0.09f), 0));
    return mesh;
}

void DrawGate(Painter& painter) {
    static const Mesh wallSection = PaintWallSection();
    // Converts from screen heights to the item's coordinates, whose origin is at RowCenterY.
    painter.Push({0, -RowCenterY});
    const Color nearColor = Color::Bytes(240, 222, 186), farColor = Color::Bytes(250, 238, 210);
    // The path behind the gate is painted before the wall, so that the wall hides whatever lies
    // outside the opening.
    painter.Fan(std::array{glm::vec2(-7, GateCenterY - 18), glm::vec2(7, GateCenterY - 18), glm::vec2(34, GroundY),
                           glm::vec2(-34, GroundY)},
                std::array{farColor, farColor, nearColor, nearColor});
    painter.Draw(wallSection);
    painter.Pop();
}

// The applicant's shadow, which falls forward over the gate's sill.
void DrawApplicantShadow(Painter& painter) {
    // The far colour has the same tone with alpha 0, so the shadow fades without changing its hue.
    const Color nearColor = Color::Bytes(60, 44, 34, 120), farColor = nearColor.WithAlpha(0);
    painter.Fan(std::array{glm::vec2(-42, 50), glm::vec2(42, 50), glm::vec2(62, -50), glm::vec2(-62, -50)},
                std::array{nearColor, nearColor, farColor, farColor});
}

// The meadow is painted first, and the ground then covers it from GroundY down. The ground is one
// cached mesh, built at the first call.
void DrawYard(Painter& painter) {
    painter.Push({0, 16});
    Garden::DrawMeadow(painter, 4);
    painter.Pop();
    static const Mesh ground = [] {
        constexpr float HalfWidth = Screen::MaxSize.x / 2;
        Mesh mesh = Ink::FullScreenGradient({{GroundY, FarGroundColor}, {-360, NearGroundColor}});
        const Color jointColor = Color::Bytes(120, 102, 78, 110);
        for (int i = -4; i < 17; ++i) {
            // The joints run towards the viewer in perspective: the factors 0.72 at -92 and 1.415
            // at -480 make the extended lines meet near (60, 310).
            const float x = 110 * static_cast<float>(i) - 640;
            mesh.Add(Ink::Line({{x * 0.72f + 60, -92}, {x * 1.415f + 60, -480}}, 2, jointColor));
        }
        // The distances between the cross joints grow towards the viewer: 44, 64, 92 and 120.
        for (const float y : {-92.0f, -136.0f, -200.0f, -292.0f, -412.0f})
            mesh.Add(Ink::Line({{-HalfWidth, y}, {HalfWidth, y}}, 2, jointColor));
        mesh.Add(Garden::PaintPetals(80, {-490, -350}, {630, -80}, 500, 1.3f));
        return mesh;
    }();
    painter.Draw(ground);
}

void DrawEaves(Painter& painter) {
    static const Mesh eaves = [] {
        Mesh mesh = Decor::PaintEaves(-862.88f, 862, 276, 34, 0.72f);
        mesh.Add(Ink::Gradient({{-860, 288}, {860, 288}, {860, 270}, {-860, 270}}, Color::Bytes(70, 76, 76),
                               Color::Bytes(40, 44, 44)));
        return mesh;
    }();
    static const Garden::PeachTree peachBough(
        {{.path = {{-510, 350}, {-390, 310}, {-260, 326}, {-140, 300}, {0, 320}, {120, 298}},
          .startWidth = 20,
          .endWidth = 4,
          .twigCount = 9,
          .seed = 8,
          .size = 0.8f,
          .bareFraction = 0.05f},
         {.path = {{-500, 346}, {-640, 392}, {-880, 420}},
          .startWidth = 20,
          .endWidth = 26,
          .twigCount = 3,
          .seed = 9,
          .size = 0.8f},
         {.path = {{-506, 349}, {-488, 341}}, .startWidth = 8, .endWidth = 8, .twigCount = 1, .seed = 9, .size = 0.8f}},
        [](glm::vec2 position) { return position.x > 530 || position.y < 200; });
    painter.Draw(eaves);
    peachBough.Draw(painter);
    // Depends on the time, so it is painted anew at each call, unlike the cached eaves and bough.
    Garden::DrawFallingPetals(painter, 14, 21, Time::RealIdleAnimationTime());
}

void DrawLimitBoard(Painter& painter) {
    // The same size as the stack and painting in the dialog's template; change them together.
    constexpr glm::vec2 BoardSize(620, 430);
    for (const float cordX : {-220.0f, 220.0f}) Decor::DrawCord(painter, {cordX, 492}, {cordX, BoardSize.y / 2}, 5);
    painter.Shadow({6, -10}, BoardSize, 12, 18, Ink::Black.Faded(0.6f));
    Decor::DrawPlank(painter, BoardSize, Decor::Pine, 5);
    painter.Frame({0, 0}, BoardSize - 22.0f, 7, 2, Color::Bytes(150, 104, 60, 120));
}

}  // namespace

static const Template<ApplyItem> applyItem("Prefabs/UI/ApplyItem", [](ApplyItem& item, Layout& ui) {
    ui.Size(GateSectionWidth, RowHeight);
    // Takes heights on the screen and converts them to the item's, like the Push in DrawGate.
    const auto addAt = [&](float x, float y, const Layout::Build& build) { ui.At(x, y - RowCenterY, build); };
    ui.At(0, 0, [&] {
        // Captures the item and reads isLastGate while painting, so the value set by UpdateDisplay
        // takes effect without rebuilding the item.
        ui.Add<Painting>(GateSectionWidth, RowHeight)->paint = [&item](Painter& painter) {
            DrawGate(painter);
            if (!item.isLastGate) return;
            painter.Push({GateSectionWidth, 0});  // the wall goes on, up to the edge of a long phone
            DrawGate(painter);
            painter.Pop();
        };
    });
    addAt(0, -10, [&] {
        ui.Stack(GateSectionWidth, 400, [&] {
            item.applicantWidgets = ui.Here();
            ui.At(0, -90, [&] { ui.Add<Painting>(1, 1)->paint = DrawApplicantShadow; });
            ui.At(0, 188, [&] { item.nickNameLb = ui.PlayerName(28, 190); });
            ui.At(0, 0, [&] { item.iconSprite = ui.Piece(112); });
            ui.At(48, -38, [&] {
                ui.Background(Skin::Note, {.padding = 4}, [&] { item.lvLb = ui.Text("99", 20, Theme::TextOnDark); });
            });
        });
    });
    // Two buttons of 48 and the gap take 148. Centred on -166 they end at -240, just inside the
    // list's lower end at -242.
    addAt(0, -166, [&] {
        ui.Column({.gap = 52}, [&] {  // one below the other, since the next player's buttons are beside them
            item.agreeBtn = ui.Button("同意", 132, 48, Style::Jade);
            item.refuseBtn = ui.Button("拒绝", 132, 48, Style::Plain);
        });
    });
});

static const Template<JoinLimitView> joinLimitView("Prefabs/UI/JoinLimitView", [](JoinLimitView& window, Layout& ui) {
    ui.FullScreen(GangMgrWindow::DialogDepth);
    ui.Add<Painting>(Screen::Full, Screen::Full)->paint = [](Painter& painter) {
        painter.Box({0, 0}, Screen::Size(), 0, Color::Bytes(32, 24, 20, 190));
    };
    ui.At(60, -10, [&] {
        ui.Stack(620, 430, [&] {
            auto* boardPainting = ui.Add<Painting>(620, 430);
            boardPainting->paint = DrawLimitBoard;
            boardPainting->isDark = false;
            ui.At(0, 162, [&] { ui.Text("入帮条件", 42); });
            ui.At(0, 100, [&] { ui.Text("加入方式", 22, Theme::SecondaryText); });
            ui.At(0, 56, [&] { window.joinLimitLb = ui.CenteredLabel(36, 300, Theme::Bad); });
            window.joinLimitLeftBtn = PageIndicator::BuildArrow(ui, {-220, 56}, Skin::ArrowLeft, "joinLimitLeftBtn");
            window.joinLimitRightBtn = PageIndicator::BuildArrow(ui, {220, 56}, Skin::ArrowRight, "joinLimitRightBtn");
            ui.At(0, -44, [&] {
                ui.Stack(420, 110, [&] {
                    // Must refer to the stack that holds the caption, the input and both arrows,
                    // because UpdateJoinLimit hides them together through it.
                    window.lvLimitDescGo = ui.Here();
                    ui.At(0, 36, [&] { ui.Text("主公等级", 22, Theme::SecondaryText); });
                    ui.At(0, -16, [&] { window.lvInput = ui.Input("", 150, 60); });
                    window.lvInput->fontSize = 34;
                    window.lvInput->maxLength = 3;
                    window.lvLimitLeftBtn =
                        PageIndicator::BuildArrow(ui, {-150, -16}, Skin::ArrowLeft, "lvLimitLeftBtn");
                    window.lvLimitRightBtn =
                        PageIndicator::BuildArrow(ui, {150, -16}, Skin::ArrowRight, "lvLimitRightBtn");
                });
            });
            ui.At(0, -152, [&] { window.okBtn = ui.Button("确定", 260, 70); });
        });
    });
    ui.CornerButtons(window.closeBtn);
});

static const Template<ApplyListView> applyListView("Prefabs/UI/ApplyListView", [](ApplyListView& view, Layout& ui) {
    ui.FullScreen();
    ui.At(0, 0, [&] { ui.Add<Painting>(Screen::Full, Screen::Full)->paint = DrawYard; });
    const auto buildWall = [&] {
        // The gap has to be 0 so that the painted sections join into one wall.
        auto* wallScroll = ui.Scroll([&] { view.table = ui.List<ApplyItem>("Prefabs/UI/ApplyItem", 0, {.gap = 0}); });
        wallScroll->isHorizontal = true;
    };
    // Starts at WallLeftX, the same value from which UpdateDisplay computes how many gates fit.
    ui.Area({WallLeftX, RowCenterY - RowHeight / 2}, {Screen::Edge, RowCenterY + RowHeight / 2}, buildWall,
            Align::Start);
    // Outside the scroll, so the eaves stay in place while the wall moves. The painting is just an
    // anchor of size 1; DrawEaves paints far beyond it.
    ui.At(0, 0, [&] { ui.Add<Painting>(1, 1)->paint = DrawEaves; });
    view.noApplicantsNote = ui.At(70, -256, [&] { ui.Text("还没有人申请入帮", 26); });
    // Hidden until UpdateDisplay knows whether the list is empty.
    view.noApplicantsNote->SetActive(false);
    ui.AtEdge(Align::Start, Align::Middle, -390, -306,
              [&] { view.joinLimitBtn = ui.Button("入帮条件", 200, 58, Style::Plain); });
    ui.AtEdge(Align::End, Align::Middle, 530, -306,
              [&] { view.exitGangBtn = ui.Button("退出帮派", 180, 58, Style::Dark); });
    view.joinLimitView = ui.Use<JoinLimitView>("Prefabs/UI/JoinLimitView");
});
