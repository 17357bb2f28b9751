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

void ApplyItem::Show(const GangApplyer& applyer, bool canDecide) {
    const bool isThere = applyer.id != 0;
    guest->SetActive(isThere);
    nickNameLb->text = applyer.nickName;
    iconSprite->name = applyer.headIcon;
    lvLb->text = std::to_string(applyer.level);
    agreeBtn->SetActive(isThere && canDecide);
    refuseBtn->SetActive(isThere && canDecide);
}

void ApplyListView::OnCreate() {
    OnClick(exitGangBtn, {this, &ApplyListView::OnExitGangBtnClick});
    OnClick(joinLimitBtn, {this, [this](GameObject*) { joinLimitView->Show(); }});
    joinLimitView->Init();
}

void ApplyListView::FetchAnew() {
    UserInfo::gangManger->SendApplyListRequest(UntilHidden(&ApplyListView::UpdateDisplay));
}

void ApplyListView::Hide() {
    joinLimitView->Hide();
    MenuContentView::Hide();
}

static constexpr float Bay = 228, WallStart = -500;  // width of the wall around one gate, and the wall's left end

void ApplyListView::UpdateDisplay() {
    // Minimum number of gates (one per applicant): as many as are completely visible.
    const auto gates = static_cast<size_t>((Screen::Half().x + Screen::Outward().x - WallStart + 1) / Bay);
    GangManager& manager = *UserInfo::gangManger;
    const size_t last = std::max(gates, manager.gangApplyListModel.ApplyerList.size()) - 1;
    const auto show = [this, last, canDecide = !manager.IsMass()](ApplyItem& item, const GangApplyer& guest,
                                                                  int index) {
        item.Show(guest, canDecide);
        item.isLast = index == static_cast<int>(last);
        OnClick(item.agreeBtn, {this, [this, id = guest.id](GameObject*) {
                                    UserInfo::gangManger->SendAgreeJoinAndMemberListReq(
                                        id, UntilHidden(&ApplyListView::AgreeBtnClickDone));
                                }});
        OnClick(item.refuseBtn, {this, [this, id = guest.id](GameObject*) {
                                     UserInfo::gangManger->SendRefuseJoinReq(
                                         id, UntilHidden(&ApplyListView::RefuseBtnClickDone));
                                 }});
    };
    table->Show(manager.gangApplyListModel.ApplyerList, show, gates);
}

// Called with the result of accepting an applicant. Also reloads the list after a refusal: if the applicant has joined
// another gang, his entry is outdated.
void ApplyListView::AgreeBtnClickDone(GangAgreeApplyState result) {
    if (!TellRefusal(result)) SimpleTip::ShowTip(TextManger::OperSucc);
    FetchAnew();
}
void ApplyListView::RefuseBtnClickDone(GangRefuseApplyState result) {
    if (!TellRefusal(result)) SimpleTip::ShowTip(TextManger::OperSucc);
    FetchAnew();
}

void ApplyListView::OnExitGangBtnClick(GameObject*) {
    const bool isAlone = UserInfo::gangManger->gangMemberListModel.MemberList.size() == 1;
    const std::string warning = isAlone ? "帮中只剩您一人，退出后帮派就会解散。\n" : "";
    TipOption::Ask(warning + TextManger::ExitGangNotice, [this] {
        UserInfo::gangManger->SendExitGangReq({this, &ApplyListView::OnExitGangDone});
    });
}

void ApplyListView::OnExitGangDone(ExitGangState result) {
    switch (result) {
        case ExitGangState::ExitSuccess: GangSceneManager::Instance()->Leave(TextManger::ExitGangSuccess); break;
        case ExitGangState::GangDissolution: GangSceneManager::Instance()->Leave(TextManger::GangDissolution); break;
        case ExitGangState::DataError: TellDataError(); break;
    }
}

// --- Join requirements

void JoinLimitView::Init() {
    OnClick(joinLimitLeftBtn, {this, [this](GameObject*) { ChangeType(JoinLimitType::UnNeedValidate); }});
    OnClick(joinLimitRightBtn, {this, [this](GameObject*) { ChangeType(JoinLimitType::NeedValidate); }});
    OnClick(lvLimitLeftBtn, {this, [this](GameObject*) { ChangeLevel(-1); }});
    OnClick(lvLimitRightBtn, {this, [this](GameObject*) { ChangeLevel(1); }});
    OnClick(okBtn, {this, &JoinLimitView::OnOkBtn});
    FullScreenWindow::Init();
}

void JoinLimitView::Show() {
    const GangApplyListModel& gang = UserInfo::gangManger->gangApplyListModel;
    curJoinLimitType = gang.joinType;
    curLvLimit = gang.limitLv;
    ShowChoice();
    FullScreenWindow::Show();
}

void JoinLimitView::ShowChoice() {
    const bool validates = curJoinLimitType == JoinLimitType::NeedValidate;
    joinLimitLb->text = TextManger::JoinLimtDescArr[static_cast<int>(curJoinLimitType)];
    joinLimitLeftBtn->Get<Widget>()->SetAlpha(validates ? 1 : 0.35f);
    joinLimitRightBtn->Get<Widget>()->SetAlpha(validates ? 0.35f : 1);
    lvLimitDescGo->SetActive(validates);
    lvInput->text = std::to_string(curLvLimit);
}

void JoinLimitView::ChangeType(JoinLimitType type) {
    curJoinLimitType = type;
    ShowChoice();
}

bool JoinLimitView::TakeLevel() {
    const std::optional<int> level = ParseInt(lvInput->text);
    if (!level || *level < 0 || *level > UserInfo::MaxLv) {
        SimpleTip::ShowTip(TextManger::NotInt);
        return false;
    }
    curLvLimit = *level;
    return true;
}

void JoinLimitView::ChangeLevel(int step) {
    if (!TakeLevel()) return;
    curLvLimit = std::clamp(curLvLimit + step, 0, UserInfo::MaxLv);
    ShowChoice();
}

void JoinLimitView::OnOkBtn(GameObject*) {
    GangManager& manager = *UserInfo::gangManger;
    const GangApplyListModel& gang = manager.gangApplyListModel;
    const bool validates = curJoinLimitType == JoinLimitType::NeedValidate;
    if (!manager.IsMgr()) {
        SimpleTip::ShowTip(TextManger::NoAuthority);
    } else if (validates && !TakeLevel()) {
        return;
    } else if (curJoinLimitType == gang.joinType && (!validates || curLvLimit == gang.limitLv)) {
        OnSettingGangJoinLimitDone(SettingGangJoinLimitState::Success);
    } else {
        manager.SendSettingGangJoinLimitReq(curJoinLimitType, validates ? curLvLimit : 0,
                                            UntilHidden(&JoinLimitView::OnSettingGangJoinLimitDone));
    }
}

void JoinLimitView::OnSettingGangJoinLimitDone(SettingGangJoinLimitState result) {
    if (TellRefusal(result)) return;
    SimpleTip::ShowTip(TextManger::SettingGangJoinLimitSucc);
    Hide();
}

// --- The garden wall with its gates, one for each applicant

namespace {

constexpr float WallTop = 232, GroundLine = -42, GateMiddle = 38, GateRadius = 92;
constexpr float RowHeight = 480, RowMiddle = -2;  // height and centre of the list on the screen
constexpr Color GroundFar = Color::Bytes(222, 206, 172), GroundNear = Color::Bytes(164, 144, 112);

// The part of the wall around one gate, with a hole through which the background is visible.
Mesh Wall() {
    constexpr int Steps = 64;
    constexpr float Bottom = -72;
    const glm::vec2 middle(0, GateMiddle);
    const auto shade = [](float y) {
        return Color::Mix(Color::Bytes(226, 212, 188), Color::Bytes(252, 247, 236),
                          std::clamp((y - Bottom) / (WallTop - Bottom), 0.0f, 1.0f));
    };
    // Directions from the gate's centre to the points of the outline, including the corners.
    std::vector<float> angles;
    for (int i = 0; i < Steps; ++i) angles.push_back(2 * Pi * static_cast<float>(i) / Steps);
    for (const glm::vec2 corner :
         {glm::vec2(Bay / 2, WallTop), {-Bay / 2, WallTop}, {-Bay / 2, Bottom}, {Bay / 2, Bottom}}) {
        const float angle = std::atan2(corner.y - GateMiddle, corner.x);
        angles.push_back(angle < 0 ? angle + 2 * Pi : angle);
    }
    std::ranges::sort(angles);
    Mesh mesh;
    for (const float angle : angles) {
        const glm::vec2 way(std::cos(angle), std::sin(angle));
        const float up = way.y > 0 ? WallTop - GateMiddle : GateMiddle - Bottom;
        const float reach = std::min(Bay / 2 / std::max(std::abs(way.x), 1e-4f), up / std::max(std::abs(way.y), 1e-4f));
        const glm::vec2 inner = middle + way * GateRadius, outer = middle + way * reach;
        mesh.Add(inner, shade(inner.y));
        mesh.Add(outer, shade(outer.y));
    }
    const int count = static_cast<int>(mesh.points.size());
    for (int i = 0; i < count; i += 2) mesh.Quad(i, i + 1, (i + 3) % count, (i + 2) % count);
    Mesh frame = Ink::PaintArc(middle, GateRadius + 6, 0, 360, {.width = 15, .wet = 1, .isRound = false});
    for (size_t i = 0; i < frame.points.size(); ++i) {
        const float light = 0.5f + (frame.points[i].y - GateMiddle) / GateRadius * 0.4f;
        frame.colors[i] =
            Color::Mix(Color::Bytes(92, 96, 96), Color::Bytes(164, 164, 156), light).Faded(frame.colors[i].a);
    }
    mesh.Add(frame);
    mesh.Add(Ink::Gradient(
        {{-Bay / 2 - 1, GroundLine}, {Bay / 2 + 1, GroundLine}, {Bay / 2 + 1, Bottom - 2}, {-Bay / 2 - 1, Bottom - 2}},
        GroundFar, Color::Mix(GroundFar, GroundNear, 0.09f), 0));
    return mesh;
}

void PaintGate(Painter& painter) {
    static const Mesh wall = Wall();
    painter.Push({0, -RowMiddle});
    const Color near = Color::Bytes(240, 222, 186), far = Color::Bytes(250, 238, 210);
    painter.Fan(std::array{glm::vec2(-7, GateMiddle - 18), glm::vec2(7, GateMiddle - 18), glm::vec2(34, GroundLine),
                           glm::vec2(-34, GroundLine)},
                std::array{far, far, near, near});
    painter.Draw(wall);
    painter.Pop();
}

// The applicant's shadow, which falls forward over the gate's sill.
void PaintShadow(Painter& painter) {
    const Color near = Color::Bytes(60, 44, 34, 120), far = near.WithAlpha(0);
    painter.Fan(std::array{glm::vec2(-42, 50), glm::vec2(42, 50), glm::vec2(62, -50), glm::vec2(-62, -50)},
                std::array{near, near, far, far});
}

void PaintYard(Painter& painter) {
    painter.Push({0, 16});
    Garden::DrawMeadow(painter, 4);
    painter.Pop();
    static const Mesh ground = [] {
        constexpr float Edge = Screen::Largest.x / 2;
        Mesh mesh = Ink::Bands({{GroundLine, GroundFar}, {-360, GroundNear}});
        const Color joint = Color::Bytes(120, 102, 78, 110);
        for (int i = -4; i < 17; ++i) {
            const float x = 110 * static_cast<float>(i) - 640;
            mesh.Add(Ink::Line({{x * 0.72f + 60, -92}, {x * 1.415f + 60, -480}}, 2, joint));
        }
        for (const float y : {-92.0f, -136.0f, -200.0f, -292.0f, -412.0f})
            mesh.Add(Ink::Line({{-Edge, y}, {Edge, y}}, 2, joint));
        mesh.Add(Garden::Petals(80, {-490, -350}, {630, -80}, 500, 1.3f));
        return mesh;
    }();
    painter.Draw(ground);
}

void PaintEaves(Painter& painter) {
    static const Mesh eaves = [] {
        Mesh mesh = Decor::Eaves(-862.88f, 862, 276, 34, 0.72f);
        mesh.Add(Ink::Gradient({{-860, 288}, {860, 288}, {860, 270}, {-860, 270}}, Color::Bytes(70, 76, 76),
                               Color::Bytes(40, 44, 44)));
        return mesh;
    }();
    static const Garden::PeachTree bough(
        {{.way = {{-510, 350}, {-390, 310}, {-260, 326}, {-140, 300}, {0, 320}, {120, 298}},
          .from = 20,
          .to = 4,
          .twigs = 9,
          .seed = 8,
          .size = 0.8f,
          .first = 0.05f},
         {.way = {{-500, 346}, {-640, 392}, {-880, 420}}, .from = 20, .to = 26, .twigs = 3, .seed = 9, .size = 0.8f},
         {.way = {{-506, 349}, {-488, 341}}, .from = 8, .to = 8, .twigs = 1, .seed = 9, .size = 0.8f}},
        [](glm::vec2 place) { return place.x > 530 || place.y < 200; });
    painter.Draw(eaves);
    bough.Draw(painter);
    Garden::DrawFallingPetals(painter, 14, 21, Time::RealIdleTime());
}

void PaintLimitBoard(Painter& painter) {
    constexpr glm::vec2 Size(620, 430);
    for (const float side : {-220.0f, 220.0f}) Decor::DrawCord(painter, {side, 492}, {side, Size.y / 2}, 5);
    painter.Shadow({6, -10}, Size, 12, 18, Ink::Black.Faded(0.6f));
    Decor::DrawPlank(painter, Size, Decor::Pine, 5);
    painter.Frame({0, 0}, Size - 22.0f, 7, 2, Color::Bytes(150, 104, 60, 120));
}

}  // namespace

static const Template<ApplyItem> applyItem("Prefabs/UI/ApplyItem", [](ApplyItem& item, Layout& ui) {
    ui.Size(Bay, RowHeight);
    const auto at = [&](float x, float y, const Layout::Build& build) { ui.At(x, y - RowMiddle, build); };
    ui.At(0, 0, [&] {
        ui.Add<Painting>(Bay, RowHeight)->paint = [&item](Painter& painter) {
            PaintGate(painter);
            if (!item.isLast) return;
            painter.Push({Bay, 0});  // the wall goes on, up to the edge of a long phone
            PaintGate(painter);
            painter.Pop();
        };
    });
    at(0, -10, [&] {
        ui.Stack(Bay, 400, [&] {
            item.guest = ui.Here();
            ui.At(0, -90, [&] { ui.Add<Painting>(1, 1)->paint = PaintShadow; });
            ui.At(0, 188, [&] { item.nickNameLb = ui.PlayerName(28, 190); });
            ui.At(0, 0, [&] { item.iconSprite = ui.Piece(112); });
            ui.At(48, -38, [&] {
                ui.Ground(Skin::Note, {.padding = 4}, [&] { item.lvLb = ui.Text("99", 20, Theme::OnDark); });
            });
        });
    });
    at(0, -178, [&] {
        ui.Column({.gap = 18}, [&] {  // one below the other, since the next player's buttons are beside them
            item.agreeBtn = ui.Button("同意", 132, 48, Style::Jade);
            item.refuseBtn = ui.Button("拒绝", 132, 48, Style::Plain);
        });
    });
});

static const Template<JoinLimitView> joinLimitView("Prefabs/UI/JoinLimitView", [](JoinLimitView& window, Layout& ui) {
    ui.Screen(GangMgrWindow::AboveTabs);
    ui.Add<Painting>(Screen::Full, Screen::Full)->paint = [](Painter& painter) {
        painter.Box({0, 0}, Screen::Size(), 0, Color::Bytes(32, 24, 20, 190));
    };
    ui.At(60, -10, [&] {
        ui.Stack(620, 430, [&] {
            auto* board = ui.Add<Painting>(620, 430);
            board->paint = PaintLimitBoard;
            board->isDark = false;
            ui.At(0, 162, [&] { ui.Text("入帮条件", 42); });
            ui.At(0, 100, [&] { ui.Text("加入方式", 22, Theme::Soft); });
            ui.At(0, 56, [&] { window.joinLimitLb = ui.Centred(36, 300, Theme::Bad); });
            window.joinLimitLeftBtn = PageIndicator::BuildArrow(ui, {-220, 56}, Skin::ArrowLeft, "joinLimitLeftBtn");
            window.joinLimitRightBtn = PageIndicator::BuildArrow(ui, {220, 56}, Skin::ArrowRight, "joinLimitRightBtn");
            ui.At(0, -44, [&] {
                ui.Stack(420, 110, [&] {
                    window.lvLimitDescGo = ui.Here();
                    ui.At(0, 36, [&] { ui.Text("主公等级", 22, Theme::Soft); });
                    ui.At(0, -16, [&] { window.lvInput = ui.Input("", 150, 60); });
                    window.lvInput->fontSize = 34;
                    window.lvInput->limit = 3;
                    window.lvLimitLeftBtn =
                        PageIndicator::BuildArrow(ui, {-150, -16}, Skin::ArrowLeft, "lvLimitLeftBtn");
                    window.lvLimitRightBtn =
                        PageIndicator::BuildArrow(ui, {150, -16}, Skin::ArrowRight, "lvLimitRightBtn");
                });
            });
            ui.At(0, -152, [&] { window.okBtn = ui.Button("确定", 260, 70); });
        });
    });
    ui.Corner(window.closeBtn);
});

static const Template<ApplyListView> applyListView("Prefabs/UI/ApplyListView", [](ApplyListView& view, Layout& ui) {
    ui.Screen();
    ui.At(0, 0, [&] { ui.Add<Painting>(Screen::Full, Screen::Full)->paint = PaintYard; });
    const auto wall = [&] {
        auto* list = ui.Scroll([&] { view.table = ui.List<ApplyItem>("Prefabs/UI/ApplyItem", 0, {.gap = 0}); });
        list->horizontal = true;
    };
    ui.Area({WallStart, RowMiddle - RowHeight / 2}, {Screen::Edge, RowMiddle + RowHeight / 2}, wall, Align::Start);
    ui.At(0, 0, [&] { ui.Add<Painting>(1, 1)->paint = PaintEaves; });
    ui.AtEdge(Align::Start, Align::Middle, -390, -306,
              [&] { view.joinLimitBtn = ui.Button("入帮条件", 200, 58, Style::Plain); });
    ui.AtEdge(Align::End, Align::Middle, 530, -306,
              [&] { view.exitGangBtn = ui.Button("退出帮派", 180, 58, Style::Dark); });
    view.joinLimitView = ui.Use<JoinLimitView>("Prefabs/UI/JoinLimitView");
});
