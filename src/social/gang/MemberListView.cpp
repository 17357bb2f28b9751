#include "social/gang/MemberListView.h"

#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/ProgressBars.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"
#include "platform/ui/Garden.h"
#include "platform/ui/Input.h"
#include "platform/ui/Painting.h"
#include "player/UserInfo.h"
#include "social/gang/GangManager.h"
#include "social/gang/GangSceneManager.h"
#include "social/gang/GangTexts.h"

// --- One member, drawn as a bamboo slip

// Distances of the buttons and of the member's name from the centre of the back of his bamboo slip.
static constexpr float DeedsMiddle = 134, NameMiddle = 240;

std::string GangMemberItem::FormatLastLoginTime(int days) {
    return Format(TextManger::LastLoginTimeDesc[days == 0 ? 0 : days < 8 ? 1 : 2], days);
}

// The longer a member has been away, the paler his name.
void GangMemberItem::Show(const GangMember& member, bool isTurned, bool isTappedAbove) {
    constexpr Color Wet = Color::Bytes(24, 20, 18), Dry = Color::Bytes(128, 100, 68);
    front->SetActive(!isTurned);
    black->SetActive(isTurned);
    // The buttons are in the half of the slip that wasn't tapped, so that a double tap only turns it back.
    deeds->localPosition.y = isTappedAbove ? -DeedsMiddle : DeedsMiddle;
    turnedNameLb->gameObject->Parent()->localPosition.y = isTappedAbove ? NameMiddle : -NameMiddle;
    IconSprite->name = member.headIcon;
    nickNameLb->text = turnedNameLb->text = member.nickName;
    nickNameLb->color = Color::Mix(Wet, Dry, std::min(1.0f, static_cast<float>(member.lastLoginTime) / 8));
    lvLb->text = std::to_string(member.userLv);
    positionLb->text = TextManger::GangPositions[static_cast<int>(member.pos)];
    positionLb->color = member.pos == GangPosition::Mgr         ? Theme::Bad
                        : member.pos == GangPosition::DeputyMgr ? Ink::Darker(Ink::Indigo, 0.25f)
                                                                : Theme::Soft;
    lastLoginTimeLb->text = FormatLastLoginTime(member.lastLoginTime);
    contributeLb->text = std::to_string(member.donate);
    appointDeputyMgrBtn->SetActive(member.pos == GangPosition::Mass);
    cancelDeputyMgrBtn->SetActive(member.pos == GangPosition::DeputyMgr);
}

// --- List of members

void MemberListView::OnCreate() {
    OnClick(flag->gameObject, {this, &MemberListView::OnBadgeBgClick});
    OnClick(dissolveBtn, {this, &MemberListView::OnDissolveBtnClick});
    OnClick(changeNoticeBtn, {this, [](GameObject*) { SimpleTip::ShowTip("暂未开放"); }});
    changeBadgeView->onChanged = {this, &MemberListView::UpdateDisplay};
    changeBadgeView->Init();
}

void MemberListView::Show() {
    m_turned = 0;
    GangPage::Show();
}

void MemberListView::FetchAnew() {
    UserInfo::gangManger->SendGangMemberListReq(UntilHidden(&MemberListView::ShowDone));
}

void MemberListView::ShowDone() {
    if (UserInfo::gangManger->gangMemberListModel.result != GangMemberListState::Success) TellDataError();
    UpdateDisplay();
}

void MemberListView::Hide() {
    changeBadgeView->Hide();
    MenuContentView::Hide();
}

void MemberListView::UpdateDisplay() {
    const GangManager& manager = *UserInfo::gangManger;
    const GangMemberListModel& gang = manager.gangMemberListModel;
    flag->badge = gang.badgeIcon;
    flag->nameLb->text = gang.gangName;
    const auto leader = std::ranges::find(gang.MemberList, GangPosition::Mgr, &GangMember::pos);
    gangMgrLb->text = leader == gang.MemberList.end() ? gang.mgrName : leader->nickName;
    lvLb->text = std::to_string(gang.gangLv);

    const auto& levels = ConfigManager::gangConfig;
    const GangConfig* level = levels.GetConfigByLevel(gang.gangLv);
    const GangConfig* next = levels.GetConfigByLevel(levels.GetNextLevel(gang.gangLv));
    const std::string count = std::to_string(gang.MemberList.size());
    memberCount->text = level ? count + "/" + std::to_string(level->maxMember) : count;
    progressBar->gameObject->SetActive(next && next->exp > 1);
    if (next && next->exp > 1) {
        progressBar->UpdateProgress(static_cast<float>(gang.exp), static_cast<float>(next->exp - 1),
                                    std::to_string(gang.exp), std::to_string(next->exp - 1));
    }
    dissolveBtn->SetActive(!manager.IsMass());
    changeNoticeBtn->SetActive(!manager.IsMass());

    const bool leads = manager.IsMgr();
    if (!leads) m_turned = 0;
    grid->Show(gang.MemberList, [this, leads](GangMemberItem& item, const GangMember& member) {
        const int id = member.memberId;
        item.Show(member, id == m_turned, m_isTappedAbove);
        const auto bind = [&](GameObject* object, void (MemberListView::*method)(int)) {
            OnClick(object, {this, [this, method, id](GameObject*) { (this->*method)(id); }});
        };
        bind(item.appointDeputyMgrBtn, &MemberListView::OnAppointDeputyMgrBtnClickInItem);
        bind(item.transferBtn, &MemberListView::OnTransferBtnClickInItem);
        bind(item.delBtn, &MemberListView::OnDelBtnClickInItem);
        OnClick(item.cancelDeputyMgrBtn, {this, [this, id](GameObject*) {
                                              UserInfo::gangManger->SendCancelGangDeputyMgrReq(
                                                  id, UntilHidden(&MemberListView::OnCancelGangDeputyMgrDone));
                                          }});
        OnClick(item.black, {this, [this](GameObject* slip) { Turn(0, slip); }});
        const bool canTurn = leads && member.pos != GangPosition::Mgr;
        OnClick(item.front, {this, [this, id, canTurn](GameObject* slip) { Turn(canTurn ? id : 0, slip); }});
    });
}

void MemberListView::Turn(int memberId, const GameObject* slip) {
    m_turned = memberId;
    m_isTappedAbove = Input::Pointer().y > Ui::PlaceOf(slip).y;
    grid->Refresh();
}

// --- Actions of the leader

void MemberListView::OnBadgeBgClick(GameObject*) {
    if (UserInfo::gangManger->IsMass()) {
        SimpleTip::ShowTip(TextManger::NoAuthority);
    } else {
        changeBadgeView->Show();
    }
}

void MemberListView::OnDissolveBtnClick(GameObject*) {
    if (!UserInfo::gangManger->IsMgr()) {
        SimpleTip::ShowTip(TextManger::NoAuthority);
        return;
    }
    TipOption::Ask(TextManger::DissolveGangNotice, [this] {
        UserInfo::gangManger->SendDissolveGangReq({this, &MemberListView::OnDissolveGangDone});
    });
}

void MemberListView::OnTransferBtnClickInItem(int memberId) {
    TipOption::Ask(TextManger::ActiveTransferGangNotice, [this, memberId] {
        UserInfo::gangManger->SendActiveTransferGangReq(memberId,
                                                        UntilHidden(&MemberListView::OnActiveTransferGangDone));
    });
}

void MemberListView::OnDelBtnClickInItem(int memberId) {
    TipOption::Ask(TextManger::KikOutGangMemberNotice, [this, memberId] {
        UserInfo::gangManger->SendKikOutGangReq(memberId, UntilHidden(&MemberListView::OnKikOutGangDone));
    });
}

void MemberListView::OnAppointDeputyMgrBtnClickInItem(int memberId) {
    GangManager& manager = *UserInfo::gangManger;
    const GangBaseConfig* rules = ConfigManager::gangBaseConfig.GetConfigById(1);
    if (rules && manager.GetDeputyMgrCount() >= rules->deputyMgrCount) {
        SimpleTip::ShowTip(TextManger::DeputyMgrEnough);
    } else {
        manager.SendAppointGangDeputyMgrReq(memberId, UntilHidden(&MemberListView::OnAppointGangDeputyMgrDone));
    }
}

// Reloads the members after a refusal, since one of them may have left.
template <class State>
void MemberListView::Finish(State result, const char* success) {
    if (TellRefusal(result)) return FetchAnew();
    SimpleTip::ShowTip(success);
    m_turned = 0;
    UpdateDisplay();
}
void MemberListView::OnActiveTransferGangDone(ActiveTransferGangState result) {
    Finish(result, TextManger::ActiveTransferSucc);
}
void MemberListView::OnKikOutGangDone(KikOutGangState result) {
    Finish(result, TextManger::KikOutGangMemberSucc);
}
void MemberListView::OnAppointGangDeputyMgrDone(AppointGangDeputyMgrState result) {
    Finish(result, TextManger::AppointGangDeputyMgrSucc);
}
void MemberListView::OnCancelGangDeputyMgrDone(CancelGangDeputyMgrState result) {
    Finish(result, TextManger::CancelGangDeputyMgrSucc);
}

// Called with the result of dissolving the gang. On success the player returns to the city, even if he has opened
// another page in the meantime.
void MemberListView::OnDissolveGangDone(DissolveGangState result) {
    if (!TellRefusal(result)) GangSceneManager::Instance()->Leave(TextManger::GangDissolutionSucc);
}

// --- Changing the badge

void ChangeBadgeView::Init() {
    OnClick(okBtn, {this, &ChangeBadgeView::OnOkBtn});
    FullScreenWindow::Init();
}

void ChangeBadgeView::Show() {
    const GangMemberListModel& gang = UserInfo::gangManger->gangMemberListModel;
    choice->Show(std::max(1, GangFlag::BadgeIndex(gang.badgeIcon)));
    choice->ShowName(gang.gangName);
    FullScreenWindow::Show();
}

void ChangeBadgeView::OnOkBtn(GameObject*) {
    GangManager& manager = *UserInfo::gangManger;
    const std::string badge = GangFlag::BadgeName(choice->Index());
    if (badge == manager.gangMemberListModel.badgeIcon) {
        SimpleTip::ShowTip(TextManger::GangSameLogo);
    } else {
        manager.SendChangeGangLogoReq(badge, UntilHidden(&ChangeBadgeView::OnChangeGangLogoDone));
    }
}

void ChangeBadgeView::OnChangeGangLogoDone(ChangeGangLogoState result) {
    if (TellRefusal(result)) return;
    SimpleTip::ShowTip(TextManger::GangChangeLogoSucc);
    GangSceneManager::Instance()->ShowFlag();
    Hide();
    onChanged();
}

// --- The bamboo slips and the desk they lie on

namespace {

constexpr float SlipWidth = 100, SlipHeight = 530, RegisterMiddle = -35;
constexpr Color Faded = Color::Bytes(214, 190, 156);

// The part of the two binding cords that runs across one slip.
void PaintCords(Painter& painter) {
    static const Mesh cords = [] {
        Mesh mesh;
        for (const float height : {211.0f, -149.0f}) {
            for (const float turn : {0.0f, Pi}) {
                Ink::Polyline way;
                for (int i = 0; i <= 8; ++i)
                    way.emplace_back(SlipWidth * (static_cast<float>(i) / 8 - 0.5f),
                                     height + turn * 2 + 2.6f * std::sin(static_cast<float>(i) * Pi / 4 + turn));
                way.front().x -= 2;  // joins the cords of neighbours although the list changes its gaps a little
                way.back().x += 2;
                mesh.Add(Ink::Line(way, 4, Color::Bytes(132, 30, 28)));
                for (glm::vec2& point : way) point.y += 1;
                mesh.Add(Ink::Line(way, 1.4f, Color::Bytes(220, 92, 76)));
            }
        }
        return mesh;
    }();
    painter.Draw(cords);
}

// Draws a bamboo slip, shaded so that it looks slightly round.
void PaintSlip(Painter& painter, Color light, Color dark) {
    constexpr int Steps = 6;
    constexpr float Half = (SlipWidth - 4) / 2, High = SlipHeight / 2;
    for (const float side : {-Half, Half}) {
        for (int i = 0; i < Steps; ++i) {
            const float from = static_cast<float>(i) / Steps, to = static_cast<float>(i + 1) / Steps;
            const Color inner = Color::Mix(light, dark, from * from), outer = Color::Mix(light, dark, to * to);
            painter.Fan(std::array{glm::vec2(side * from, High), glm::vec2(side * to, High),
                                   glm::vec2(side * to, -High), glm::vec2(side * from, -High)},
                        std::array{inner, outer, outer, inner});
        }
    }
    PaintCords(painter);
}
void PaintFront(Painter& painter) {
    PaintSlip(painter, Color::Bytes(248, 224, 168), Color::Bytes(198, 154, 92));
}
void PaintBack(Painter& painter) {
    PaintSlip(painter, Color::Bytes(206, 170, 112), Color::Bytes(150, 112, 66));
}

// The desk in the foreground, with the garden behind it.
void PaintDesk(Painter& painter) {
    painter.Push({0, 252});
    Garden::DrawMeadow(painter, 4);
    painter.Pop();
    static const Garden::PeachTree bough(
        {{.way = {{-540, 320}, {-380, 290}, {-220, 310}, {-80, 284}, {60, 308}, {200, 290}},
          .from = 20,
          .to = 4,
          .twigs = 9,
          .seed = 8,
          .size = 0.8f,
          .first = 0.05f,
          .before = {{-880, 330}, {-690, 344}}}},
        [](glm::vec2 place) { return place.x > 400; });
    bough.Draw(painter);
    static const Mesh table = [] {
        constexpr float Top = 250, Edge = Screen::Largest.x / 2;
        Mesh mesh = Ink::Bands({{Top, Color::Bytes(112, 72, 52)}, {-360, Color::Bytes(70, 44, 34)}});
        for (int i = 0; i < 46; ++i) {
            const glm::vec2 from(900 * Ink::SeededRandom(4, i) - 500, Top - (Top + 360) * Ink::SeededRandom(3, i));
            const float length = 160 + 380 * Ink::SeededRandom(5, i);
            mesh.Add(Ink::Line({from, {from.x + length, from.y + 3 * Ink::Wave(6, static_cast<float>(i))}}, 2,
                               Color::Bytes(44, 26, 20, 70), 0.3f, 0.3f));
        }
        for (const float y : {Top - 180, Top - 372})
            mesh.Add(Ink::Line({{-Edge, y}, {Edge, y}}, 3, Color::Bytes(40, 24, 20, 170)));
        mesh.Add(Ink::Line({{-Edge, Top}, {Edge, Top}}, 4, Color::Bytes(166, 116, 84)));
        mesh.Add(Garden::Petals(60, {-490, -350}, {640, -306}, 300, 1.5f));
        // The part that only long phones and tablets show.
        mesh.Add(Garden::Petals(155, {-490, -Screen::Largest.y / 2}, {640, -366}, 310, 1.5f));
        mesh.Add(Garden::Petals(9, {-660, -350}, {-490, -306}, 320, 1.5f));
        mesh.Add(Garden::Petals(11, {640, -350}, {Edge, -306}, 330, 1.5f));
        return mesh;
    }();
    painter.Draw(table);
}

}  // namespace

static const Template<GangMemberItem> gangMemberItem("Prefabs/UI/GangMemberItem", [](GangMemberItem& item, Layout& ui) {
    ui.Size(SlipWidth, SlipHeight);
    const auto side = [&](void (*paint)(Painter&)) {
        auto* slip = ui.Add<Painting>(SlipWidth, SlipHeight);
        slip->paint = paint;
        slip->isDark = false;
        ClickListener::Of(slip->gameObject)->sound.clear();
        return slip->gameObject;
    };
    ui.At(0, 0, [&] {
        ui.Stack(SlipWidth, SlipHeight, [&] {
            item.front = side(PaintFront);
            item.black = side(PaintBack);
        });
    });
    const auto on = [&](float y, const Layout::Build& build) { ui.On(item.front, 0, y, build); };
    on(240, [&] { item.positionLb = ui.Centred(21, 88); });
    on(169, [&] { item.IconSprite = ui.Sprite(62, 62); });
    ui.On(item.front, 24, 141,
          [&] { ui.Ground(Skin::Note, {.padding = 3}, [&] { item.lvLb = ui.Text("99", 18, Theme::OnDark); }); });
    on(2, [&] { item.nickNameLb = ui.VerticalText(38, 238); });
    on(-173, [&] { item.lastLoginTimeLb = ui.Centred(20, 90, Theme::Soft); });
    on(-201, [&] { ui.Sprite(30, 30, IconData::GangDonate); });
    on(-231, [&] { item.contributeLb = ui.Centred(21, 90); });

    const auto button = [&](const char* text, Style style, const char* name) {
        GameObject* made = ui.Button(text, 86, 64, style);
        made->name = name;
        return made;
    };
    ui.On(item.black, 0, NameMiddle, [&] { item.turnedNameLb = ui.PlayerName(21, 88); });
    item.deeds = ui.On(item.black, 0, -DeedsMiddle, [&] {
        ui.Column({.gap = 16}, [&] {
            ui.Stack(86, 64, [&] {
                item.appointDeputyMgrBtn = button("任命", Style::Plain, "appointDeputyMgrBtn");
                item.cancelDeputyMgrBtn = button("撤任", Style::Plain, "cancelDeputyMgrBtn");
            });
            item.transferBtn = button("移交", Style::Plain, "transferBtn");
            item.delBtn = button("逐出", Style::Dark, "delBtn");
        });
    });
    item.black->SetActive(false);
});

static const Template<ChangeBadgeView> changeBadgeView("Prefabs/UI/ChangeBadgeView", [](ChangeBadgeView& window,
                                                                                        Layout& ui) {
    ui.Screen(GangMgrWindow::AboveTabs);
    window.choice = BadgeChoice::Make(ui, 0, -226);
    ui.At(0, -298, [&] { window.okBtn = ui.Button("更换徽章", 300, 76); });
    window.okBtn->Get<Button>()->label->fontSize = 32;
    ui.Corner(window.closeBtn);
});

static const Template<MemberListView> memberListView("Prefabs/UI/MemberListView", [](MemberListView& view, Layout& ui) {
    ui.Screen();
    ui.At(0, 0, [&] { ui.Add<Painting>(Screen::Full, Screen::Full)->paint = PaintDesk; });
    const auto slips = [&] {
        auto* list = ui.Scroll([&] {
            view.grid = ui.List<GangMemberItem>("Prefabs/UI/GangMemberItem", 0, {.gap = 0});
            view.grid->cutsLastRow = true;
        });
        list->horizontal = list->fromRight = true;
    };
    constexpr float Top = RegisterMiddle + SlipHeight / 2, ScrollBar = 12;
    ui.Area({-500, Top - SlipHeight - ScrollBar}, {408, Top}, slips, Align::Start);
    ui.At(516, 126, [&] { view.flag = GangFlag::Make(ui, {150, 300}, 46); });
    view.flag->gameObject->name = "badgeBg";
    ui.At(524, -126, [&] {
        auto* ground = ui.Add<Painting>(212, 170);
        ground->paint = [](Painter& painter) { painter.Box({0, 0}, {212, 170}, 9, Color::Bytes(30, 22, 18, 150)); };
        ground->isDark = true;
    });
    const auto line = [&](float y, const char* caption) {
        Label* value = nullptr;
        ui.At(524, y, [&] {
            ui.Row({.width = 196, .gap = 8}, [&] {
                ui.Text(caption, 21, Faded);
                value = ui.Label(21, Theme::OnDark);
            });
        });
        return value;
    };
    view.gangMgrLb = line(-62, "帮主");
    view.gangMgrLb->isName = true;
    view.lvLb = line(-94, "等级");
    ui.At(524, -137, [&] {
        ui.Column({.gap = 3, .across = Align::Middle}, [&] {
            view.progressBar = ui.Here()->Add<NormalProgressBar>();
            view.progressBar->bar = ui.Sprite(184, 13, Skin::Bar);
            view.progressBar->bar->color = Ink::Gold;
            view.progressBar->numLb = ui.Centred(18, 190, Theme::OnDark);
        });
    });
    view.memberCount = line(-184, "成员");
    ui.At(524, -250, [&] { view.changeNoticeBtn = ui.Button("公告", 212, 52, Style::Plain); });
    ui.At(524, -314, [&] { view.dissolveBtn = ui.Button("解散帮派", 212, 52, Style::Dark); });
    view.changeBadgeView = ui.Use<ChangeBadgeView>("Prefabs/UI/ChangeBadgeView");
});
