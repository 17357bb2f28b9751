/*
 * Shows the gang's members as bamboo slips beside the gang's flag and figures, and lets the leader
 * manage them. Data flows one way: a request refreshes the shared gangMemberListModel, and
 * UpdateDisplay redraws from it, binding the taps of each slip anew. A tap by the leader stores
 * which slip is turned and which half was hit, then refreshes the grid so that the buttons on the
 * back appear. Their actions end in ShowActionResult, which reports the outcome and redraws. The
 * badge dialog works on the same model and reports a change through a callback. The templates at
 * the end build the slips, the dialog and the page.
 */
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
static constexpr float ActionButtonsY = 134, BackNameY = 240;

std::string GangMemberItem::FormatLastLoginTime(int days) {
    // 0 days takes the first text, 1 to 7 the second and 8 or more the third. The number is passed
    // to all three formats.
    return Format(TextManger::LastLoginTimeDesc[days == 0 ? 0 : days < 8 ? 1 : 2], days);
}

// The longer a member has been away, the paler his name.
void GangMemberItem::Show(const GangMember& member, bool isShowingBack, bool wasUpperHalfTapped) {
    constexpr Color FreshInkColor = Color::Bytes(24, 20, 18), FadedInkColor = Color::Bytes(128, 100, 68);
    front->SetActive(!isShowingBack);
    // The sides are complementary, so exactly one of them is visible and can be tapped.
    black->SetActive(isShowingBack);
    // A tap turns the member's slip over. The buttons on its back are in the half that wasn't tapped, so that a second
    // tap at the same place turns the slip back instead of hitting a button.
    actionButtons->localPosition.y = wasUpperHalfTapped ? -ActionButtonsY : ActionButtonsY;
    // The name goes to the half without buttons: after a tap in the upper half the buttons are
    // centred at -134 and the name at 240. Its parent is moved because that is the element the
    // layout placed.
    nameOnBackLb->gameObject->Parent()->localPosition.y = wasUpperHalfTapped ? BackNameY : -BackNameY;
    IconSprite->name = member.headIcon;
    nickNameLb->text = nameOnBackLb->text = member.nickName;
    // The mix is 0 on the day of a login, 0.5 after four days and stays at 1 from eight days on,
    // the same limit at which the login text changes.
    nickNameLb->color =
        Color::Mix(FreshInkColor, FadedInkColor, std::min(1.0f, static_cast<float>(member.lastLoginTime) / 8));
    lvLb->text = std::to_string(member.userLv);
    positionLb->text = TextManger::GangPositions[static_cast<int>(member.pos)];
    positionLb->color = member.pos == GangPosition::Mgr         ? Theme::Bad
                        : member.pos == GangPosition::DeputyMgr ? Ink::Darkened(Ink::Indigo, 0.25f)
                                                                : Theme::SecondaryText;
    lastLoginTimeLb->text = FormatLastLoginTime(member.lastLoginTime);
    contributeLb->text = std::to_string(member.donate);
    // Both buttons lie at the same place, so their conditions must exclude each other. A leader's
    // slip would show neither.
    appointDeputyMgrBtn->SetActive(member.pos == GangPosition::Mass);
    cancelDeputyMgrBtn->SetActive(member.pos == GangPosition::DeputyMgr);
}

// --- List of members

void MemberListView::OnCreate() {
    OnClick(flag->gameObject, {this, &MemberListView::OnBadgeBgClick});
    OnClick(dissolveBtn, {this, &MemberListView::OnDissolveBtnClick});
    OnClick(changeNoticeBtn, {this, [] { SimpleTip::ShowTip("暂未开放"); }});
    // The dialog updates the garden's flag itself, but this page has a flag of its own that needs
    // redrawing after a change.
    changeBadgeView->onBadgeChanged = {this, &MemberListView::UpdateDisplay};
    changeBadgeView->Init();
}

void MemberListView::Show() {
    // 0 stands for no turned slip. Resetting it here keeps a slip from still being turned when the
    // page is opened again.
    m_flippedSlipMemberId = 0;
    GangPage::Show();
}

void MemberListView::RequestData() {
    // UntilHidden ties the reply to the open page, so a late one doesn't redraw a page the player
    // has left.
    UserInfo::gangManger->SendGangMemberListReq(UntilHidden(&MemberListView::ShowDone));
}

void MemberListView::ShowDone() {
    if (UserInfo::gangManger->gangMemberListModel.result != GangMemberListState::Success) HandleDataError();
    // The page is redrawn after a failure too, with whatever the model holds; HandleDataError
    // takes care of the reload or the return to the city.
    UpdateDisplay();
}

void MemberListView::Hide() {
    // The dialog is a separate window and would otherwise outlast the page it belongs to.
    changeBadgeView->Hide();
    MenuContentView::Hide();
}

void MemberListView::UpdateDisplay() {
    const GangManager& manager = *UserInfo::gangManger;
    const GangMemberListModel& gang = manager.gangMemberListModel;
    flag->badge = gang.badgeIcon;
    flag->nameLb->text = gang.gangName;
    // The list is preferred as the source of the leader's name; the separate mgrName serves if no
    // entry has that position.
    const auto leader = std::ranges::find(gang.MemberList, GangPosition::Mgr, &GangMember::pos);
    gangMgrLb->text = leader == gang.MemberList.end() ? gang.mgrName : leader->nickName;
    lvLb->text = std::to_string(gang.gangLv);

    const auto& levelConfigs = ConfigManager::gangConfig;
    // Either configuration can be null. Without one for the current level the member count appears
    // without its maximum, for example "12" instead of "12/30".
    const GangConfig* levelConfig = levelConfigs.GetConfigByLevel(gang.gangLv);
    const GangConfig* nextLevelConfig = levelConfigs.GetConfigByLevel(levelConfigs.GetNextLevel(gang.gangLv));
    const std::string memberCountText = std::to_string(gang.MemberList.size());
    memberCount->text = levelConfig ? memberCountText + "/" + std::to_string(levelConfig->maxMember) : memberCountText;
    progressBar->gameObject->SetActive(nextLevelConfig);
    if (nextLevelConfig) {
        progressBar->UpdateProgress(static_cast<float>(gang.exp), static_cast<float>(nextLevelConfig->exp));
        // Equal pointers mean that GetNextLevel has returned the current level, so there is
        // nothing left to reach. The text is set after UpdateProgress so that it has the last word
        // on the label.
        if (nextLevelConfig == levelConfig) progressBar->numLb->text = "已满级";
    }
    // Visibility is wider than the right to act: whoever isn't an ordinary member sees the button,
    // but its handler lets only the leader continue.
    dissolveBtn->SetActive(!manager.IsOrdinaryMember());
    changeNoticeBtn->SetActive(!manager.IsOrdinaryMember());

    const bool isLeader = manager.IsGangLeader();
    // A reload may reveal that the player has lost the leadership. A slip turned before that must
    // not keep offering its buttons.
    if (!isLeader) m_flippedSlipMemberId = 0;
    grid->Show(gang.MemberList, [this, isLeader](GangMemberItem& item, const GangMember& member) {
        // The handlers below keep the id rather than a reference to the member, because the list
        // may have been replaced by the time of a tap.
        const int id = member.memberId;
        item.Show(member, id == m_flippedSlipMemberId, m_wasSlipTappedInUpperHalf);
        const auto bindButton = [&](GameObject* object, void (MemberListView::*method)(int)) {
            // The method pointer and id are copied, since the click comes long after bindButton
            // and its local variables are gone.
            OnClick(object, {this, [this, method, id] { (this->*method)(id); }});
        };
        bindButton(item.appointDeputyMgrBtn, &MemberListView::OnAppointDeputyMgrBtnClickInItem);
        bindButton(item.transferBtn, &MemberListView::OnTransferBtnClickInItem);
        bindButton(item.delBtn, &MemberListView::OnDelBtnClickInItem);
        // Removing a deputy is sent at once, like appointing one; only transfer and expulsion ask
        // first.
        OnClick(item.cancelDeputyMgrBtn, {this, [this, id] {
                                              UserInfo::gangManger->SendCancelGangDeputyMgrReq(
                                                  id, UntilHidden(&MemberListView::OnCancelGangDeputyMgrDone));
                                          }});
        OnClick(item.black, {this, [this](GameObject* slip) { FlipSlip(0, slip); }});
        // A slip may have been bound earlier while the player was leader. The old handler is
        // therefore cleared before the check, and bound again only for a leader.
        OnClick(item.front, nullptr);
        if (!isLeader) return;
        // The leader's own slip passes 0: a tap on it turns back any other slip but never shows
        // buttons for acting on himself.
        const int flippedId = member.pos == GangPosition::Mgr ? 0 : id;
        OnClick(item.front, {this, [this, flippedId](GameObject* slip) { FlipSlip(flippedId, slip); }});
    });
}

void MemberListView::FlipSlip(int memberId, const GameObject* slip) {
    // A single id is stored, so turning one slip turns the previous one back.
    m_flippedSlipMemberId = memberId;
    // The half is judged against the slip's position on the screen at the time of the tap, and
    // must be stored before the refresh that places the buttons.
    m_wasSlipTappedInUpperHalf = Input::PointerPosition().y > Ui::PositionOf(slip).y;
    grid->Refresh();
}

// --- Actions of the leader

void MemberListView::OnBadgeBgClick() {
    // Deputies may change the badge too, unlike dissolving the gang, which is reserved for the
    // leader.
    if (UserInfo::gangManger->IsOrdinaryMember()) {
        SimpleTip::ShowTip(TextManger::NoAuthority);
    } else {
        changeBadgeView->Show();
    }
}

void MemberListView::OnDissolveBtnClick() {
    if (!UserInfo::gangManger->IsGangLeader()) {
        SimpleTip::ShowTip(TextManger::NoAuthority);
        return;
    }
    // The warning about the consequences comes before the question, and nothing is sent until the
    // player confirms.
    TipOption::Ask(std::string(LeavingGangWarning) + TextManger::DissolveGangNotice, [this] {
        UserInfo::gangManger->SendDissolveGangReq({this, &MemberListView::OnDissolveGangDone});
    });
}

void MemberListView::OnTransferBtnClickInItem(int memberId) {
    // The id is captured by value because the answer to the question comes after this method has
    // returned.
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
    // The check spares a request that would be refused: with a limit of 2 and two deputies the tip
    // appears at once. If the rules are missing, the request is sent and the reply decides.
    if (rules && manager.GetDeputyMgrCount() >= rules->deputyMgrCount) {
        SimpleTip::ShowTip(TextManger::DeputyMgrEnough);
    } else {
        manager.SendAppointGangDeputyMgrReq(memberId, UntilHidden(&MemberListView::OnAppointGangDeputyMgrDone));
    }
}

template <class State>
void MemberListView::ShowActionResult(State result, const char* success) {
    // After a refusal the slip stays turned, and ShowRefusal decides whether the gang has to be
    // reloaded.
    if (ShowRefusal(result)) return;
    SimpleTip::ShowTip(success);
    // The slip is turned back before the redraw, as its buttons may no longer fit the member.
    // UpdateDisplay reads the model and sends no request of its own.
    m_flippedSlipMemberId = 0;
    UpdateDisplay();
}
void MemberListView::OnActiveTransferGangDone(ActiveTransferGangState result) {
    ShowActionResult(result, TextManger::ActiveTransferSucc);
}
void MemberListView::OnKikOutGangDone(KikOutGangState result) {
    ShowActionResult(result, TextManger::KikOutGangMemberSucc);
}
void MemberListView::OnAppointGangDeputyMgrDone(AppointGangDeputyMgrState result) {
    ShowActionResult(result, TextManger::AppointGangDeputyMgrSucc);
}
void MemberListView::OnCancelGangDeputyMgrDone(CancelGangDeputyMgrState result) {
    ShowActionResult(result, TextManger::CancelGangDeputyMgrSucc);
}

// Called with the result of dissolving the gang. On success the player returns to the city, even if he has opened
// another page in the meantime.
void MemberListView::OnDissolveGangDone(DissolveGangState result) {
    if (!ShowRefusal(result)) GangSceneManager::Instance()->Leave(TextManger::GangDissolutionSucc);
}

// --- Changing the badge

void ChangeBadgeView::Init() {
    OnClick(okBtn, {this, &ChangeBadgeView::OnOkBtn});
    FullScreenWindow::Init();
}

void ChangeBadgeView::Show() {
    const GangMemberListModel& gang = UserInfo::gangManger->gangMemberListModel;
    // The choice starts at badge 1 if the index of the current badge is lower than that, so there
    // is always a selected badge to confirm.
    badgeChoice->Show(std::max(1, GangFlag::BadgeIndex(gang.badgeIcon)));
    badgeChoice->ShowGangName(gang.gangName);
    FullScreenWindow::Show();
}

void ChangeBadgeView::OnOkBtn() {
    GangManager& manager = *UserInfo::gangManger;
    const std::string badge = GangFlag::BadgeName(badgeChoice->Index());
    // An unchanged badge is caught here and the dialog stays open for another choice.
    if (badge == manager.gangMemberListModel.badgeIcon) {
        SimpleTip::ShowTip(TextManger::GangSameLogo);
    } else {
        manager.SendChangeGangLogoReq(badge, UntilHidden(&ChangeBadgeView::OnChangeGangLogoDone));
    }
}

void ChangeBadgeView::OnChangeGangLogoDone(ChangeGangLogoState result) {
    // The dialog closes for success and refusal alike, before a tip or a reload takes over.
    Hide();
    if (ShowRefusal(result)) return;
    SimpleTip::ShowTip(TextManger::GangChangeLogoSucc);
    // Two flags show the badge: this call updates the one in the garden, and the callback after it
    // the one on the member page.
    GangSceneManager::Instance()->ShowFlag();
    onBadgeChanged();
}

// --- The bamboo slips and the desk they lie on

namespace {

// The slip size is shared by the drawings, the item template and the list area, so the page
// follows a change of it.
constexpr float SlipWidth = 100, SlipHeight = 530, ListCenterY = -35;
constexpr Color CaptionColor = Color::Bytes(214, 190, 156);

// The part of the two binding cords that runs across one slip.
void DrawBindingCords(Painter& painter) {
    // The mesh is built on the first draw and then shared by both sides of every slip. That works
    // because its points are relative to the slip's centre.
    static const Mesh cords = [] {
        Mesh mesh;
        for (const float cordY : {211.0f, -149.0f}) {
            // The second strand runs Pi * 2, about 6.3, higher with the opposite wave. The
            // distance between the two thus swings from about 1.1 to 11.5, which looks twisted
            // without a crossing.
            for (const float phase : {0.0f, Pi}) {
                Ink::Polyline cordPath;
                // Eight steps of Pi / 4 make one full wave, from x -50 to 50. Both ends have the
                // same height, so the cord continues smoothly on the neighbouring slip.
                for (int i = 0; i <= 8; ++i)
                    cordPath.emplace_back(SlipWidth * (static_cast<float>(i) / 8 - 0.5f),
                                          cordY + phase * 2 + 2.6f * std::sin(static_cast<float>(i) * Pi / 4 + phase));
                cordPath.front().x -= 2;  // joins the cords of neighbours although the list changes its gaps a little
                cordPath.back().x += 2;
                mesh.Add(Ink::Line(cordPath, 4, Color::Bytes(132, 30, 28)));
                // The same path, moved up by 1, carries a thinner and lighter line as a highlight
                // on the dark cord.
                for (glm::vec2& point : cordPath) point.y += 1;
                mesh.Add(Ink::Line(cordPath, 1.4f, Color::Bytes(220, 92, 76)));
            }
        }
        return mesh;
    }();
    painter.Draw(cords);
}

// Draws a bamboo slip, shaded so that it looks slightly round.
void DrawBambooSlip(Painter& painter, Color middleColor, Color edgeColor) {
    constexpr int Steps = 6;
    // The half width is 48 of 50, which leaves a gap of 4 between neighbouring slips although the
    // list itself has none.
    constexpr float HalfWidth = (SlipWidth - 4) / 2, HalfHeight = SlipHeight / 2;
    // The loop value is the signed half width, not just a sign: the strips run from the middle to
    // -48, then to 48.
    for (const float horizontalSign : {-HalfWidth, HalfWidth}) {
        for (int i = 0; i < Steps; ++i) {
            // Squaring the fraction keeps the middle flat and darkens the edges faster. Strip 2
            // reaches from 1/3 to 1/2 of the half width, with mixes of about 0.11 and 0.25.
            const float from = static_cast<float>(i) / Steps, to = static_cast<float>(i + 1) / Steps;
            const Color innerColor = Color::Mix(middleColor, edgeColor, from * from),
                        outerColor = Color::Mix(middleColor, edgeColor, to * to);
            // Colours follow the order of the corners, inner, outer, outer, inner. Adjacent strips
            // share the colour at their border, so no steps show.
            painter.Fan(
                std::array{glm::vec2(horizontalSign * from, HalfHeight), glm::vec2(horizontalSign * to, HalfHeight),
                           glm::vec2(horizontalSign * to, -HalfHeight), glm::vec2(horizontalSign * from, -HalfHeight)},
                std::array{innerColor, outerColor, outerColor, innerColor});
        }
    }
    // The cords come last, since they lie over the bamboo and bridge the gaps to the neighbours.
    DrawBindingCords(painter);
}
void DrawSlipFront(Painter& painter) {
    DrawBambooSlip(painter, Color::Bytes(248, 224, 168), Color::Bytes(198, 154, 92));
}
void DrawSlipBack(Painter& painter) {
    DrawBambooSlip(painter, Color::Bytes(206, 170, 112), Color::Bytes(150, 112, 66));
}

// The desk in the foreground, with the garden behind it.
void DrawDesk(Painter& painter) {
    // The shift applies to the meadow alone and puts it behind the desk's edge at 250; Pop must
    // come before the tree, whose path is given in unshifted coordinates.
    painter.Push({0, 252});
    Garden::DrawMeadow(painter, 4);
    painter.Pop();
    static const Garden::PeachTree peachBough(
        {{.path = {{-540, 320}, {-380, 290}, {-220, 310}, {-80, 284}, {60, 308}, {200, 290}},
          .startWidth = 20,
          .endWidth = 4,
          .twigCount = 9,
          .seed = 8,
          .size = 0.8f,
          .bareFraction = 0.05f,
          .extension = {{-880, 330}, {-690, 344}}}},
        [](glm::vec2 position) { return position.x > 400; });
    peachBough.Draw(painter);
    // The desk is computed once, and the seeded numbers give the same grain and petals each time.
    static const Mesh deskMesh = [] {
        constexpr float DeskTopY = 250, HalfDeskWidth = Screen::MaxSize.x / 2;
        Mesh mesh = Ink::FullScreenGradient({{DeskTopY, Color::Bytes(112, 72, 52)}, {-360, Color::Bytes(70, 44, 34)}});
        for (int i = 0; i < 46; ++i) {
            // Random value 0.5 in both places puts a line's start at x -50 and y -55. The three
            // series 3, 4 and 5 keep height, start and length of a line independent of each other.
            const glm::vec2 grainStart(900 * Ink::SeededRandom(4, i) - 500,
                                       DeskTopY - (DeskTopY + 360) * Ink::SeededRandom(3, i));
            const float grainLength = 160 + 380 * Ink::SeededRandom(5, i);
            mesh.Add(Ink::Line(
                {grainStart, {grainStart.x + grainLength, grainStart.y + 3 * Ink::Wave(6, static_cast<float>(i))}}, 2,
                Color::Bytes(44, 26, 20, 70), 0.3f, 0.3f));
        }
        // The two dark joints between the boards lie at 70 and -122.
        for (const float y : {DeskTopY - 180, DeskTopY - 372})
            mesh.Add(Ink::Line({{-HalfDeskWidth, y}, {HalfDeskWidth, y}}, 3, Color::Bytes(40, 24, 20, 170)));
        // The light front line is added after the gradient and grain, so it covers their upper
        // ends at the desk's edge.
        mesh.Add(Ink::Line({{-HalfDeskWidth, DeskTopY}, {HalfDeskWidth, DeskTopY}}, 4, Color::Bytes(166, 116, 84)));
        mesh.Add(Garden::PaintPetals(60, {-490, -350}, {640, -306}, 300, 1.5f));
        // The part that only long phones and tablets show.
        mesh.Add(Garden::PaintPetals(155, {-490, -Screen::MaxSize.y / 2}, {640, -366}, 310, 1.5f));
        mesh.Add(Garden::PaintPetals(9, {-660, -350}, {-490, -306}, 320, 1.5f));
        mesh.Add(Garden::PaintPetals(11, {640, -350}, {HalfDeskWidth, -306}, 330, 1.5f));
        return mesh;
    }();
    painter.Draw(deskMesh);
}

}  // namespace

// Builds one slip with both sides on top of each other. What belongs to a side is attached to it,
// so GangMemberItem::Show can switch whole sides by activating one object.
static const Template<GangMemberItem> gangMemberItem("Prefabs/UI/GangMemberItem", [](GangMemberItem& item, Layout& ui) {
    ui.Size(SlipWidth, SlipHeight);
    const auto addSide = [&](void (*drawFunction)(Painter&)) {
        auto* slipPainting = ui.Add<Painting>(SlipWidth, SlipHeight);
        slipPainting->paint = drawFunction;
        slipPainting->isDark = false;
        // The listener is created here without a handler; UpdateDisplay binds the taps once the
        // member is known.
        ClickListener::Of(slipPainting->gameObject);
        return slipPainting->gameObject;
    };
    ui.At(0, 0, [&] {
        ui.Stack(SlipWidth, SlipHeight, [&] {
            item.front = addSide(DrawSlipFront);
            item.black = addSide(DrawSlipBack);
        });
    });
    // The heights are measured from the centre of the slip, which reaches from -265 to 265.
    const auto addOnFront = [&](float y, const Layout::Build& build) { ui.InFrontOf(item.front, 0, y, build); };
    addOnFront(240, [&] { item.positionLb = ui.CenteredLabel(21, 88); });
    addOnFront(169, [&] { item.IconSprite = ui.Sprite(62, 62); });
    ui.InFrontOf(item.front, 24, 141, [&] {
        ui.Background(Skin::Note, {.padding = 3}, [&] { item.lvLb = ui.Text("99", 18, Theme::TextOnDark); });
    });
    addOnFront(2, [&] { item.nickNameLb = ui.VerticalText(38, 238); });
    addOnFront(-173, [&] { item.lastLoginTimeLb = ui.CenteredLabel(20, 90, Theme::SecondaryText); });
    addOnFront(-201, [&] { ui.Sprite(30, 30, IconData::GangDonate); });
    addOnFront(-231, [&] { item.contributeLb = ui.CenteredLabel(21, 90); });

    const auto addButton = [&](const char* text, Style style, const char* name) {
        GameObject* newButton = ui.Button(text, 86, 64, style);
        newButton->name = name;
        return newButton;
    };
    // Name and buttons start as after a tap in the upper half; Show sets both heights again for
    // each member.
    ui.InFrontOf(item.black, 0, BackNameY, [&] { item.nameOnBackLb = ui.PlayerName(21, 88); });
    item.actionButtons = ui.InFrontOf(item.black, 0, -ActionButtonsY, [&] {
        // Three rows of 64 with two gaps of 16 make 224. Centred at 134 from the middle they span
        // 22 to 246, so they stay within one half of the slip.
        ui.Column({.gap = 16}, [&] {
            // Appointing and removing share one place in the column, which keeps the other buttons
            // where they are whichever of the two is active.
            ui.Stack(86, 64, [&] {
                item.appointDeputyMgrBtn = addButton("任命", Style::Plain, "appointDeputyMgrBtn");
                item.cancelDeputyMgrBtn = addButton("撤任", Style::Plain, "cancelDeputyMgrBtn");
            });
            item.transferBtn = addButton("移交", Style::Plain, "transferBtn");
            item.delBtn = addButton("逐出", Style::Dark, "delBtn");
        });
    });
    item.black->SetActive(false);
});

static const Template<ChangeBadgeView> changeBadgeView("Prefabs/UI/ChangeBadgeView", [](ChangeBadgeView& window,
                                                                                        Layout& ui) {
    // The dialog is given its own depth, because it opens over the page that contains it.
    ui.FullScreen(GangMgrWindow::DialogDepth);
    window.badgeChoice = BadgeChoice::Make(ui, 0, -226);
    ui.At(0, -298, [&] { window.okBtn = ui.Button("更换徽章", 300, 76); });
    window.okBtn->Get<Button>()->label->fontSize = 32;
    ui.CornerButtons(window.closeBtn);
});

static const Template<MemberListView> memberListView("Prefabs/UI/MemberListView", [](MemberListView& view, Layout& ui) {
    ui.FullScreen();
    ui.At(0, 0, [&] { ui.Add<Painting>(Screen::Full, Screen::Full)->paint = DrawDesk; });
    const auto buildSlips = [&] {
        auto* slipScroll = ui.Scroll([&] {
            view.grid = ui.List<GangMemberItem>("Prefabs/UI/GangMemberItem", 0, {.gap = 0});
            view.grid->cutsLastVisibleRow = true;
        });
        // The slips run from right to left like an old bamboo book, so the list scrolls sideways
        // and begins at its right end.
        slipScroll->isHorizontal = slipScroll->startsAtRight = true;
    };
    constexpr float ListTopY = ListCenterY + SlipHeight / 2, ScrollBarHeight = 12;
    // With the centre at -35 the list reaches from 230 down to -300, and 12 more for the scroll
    // bar make -312.
    ui.Area({-500, ListTopY - SlipHeight - ScrollBarHeight}, {408, ListTopY}, buildSlips, Align::Start);
    ui.At(516, 126, [&] { view.flag = GangFlag::Make(ui, {150, 300}, 46); });
    view.flag->gameObject->name = "badgeBg";
    // The dark box spans -41 to -211, so the rows at -62, -94 and -184 and the progress bar
    // between them lie on it. Moving a row may require a larger box.
    ui.At(524, -126, [&] {
        auto* background = ui.Add<Painting>(212, 170);
        background->paint = [](Painter& painter) { painter.Box({0, 0}, {212, 170}, 9, Color::Bytes(30, 22, 18, 150)); };
        background->isDark = true;
    });
    // The label is assigned inside the nested build functions and returned afterwards, which works
    // because the layout runs them at once.
    const auto addRow = [&](float y, const char* caption) {
        Label* valueLb = nullptr;
        ui.At(524, y, [&] {
            ui.Row({.width = 196, .gap = 8}, [&] {
                ui.Text(caption, 21, CaptionColor);
                valueLb = ui.Label(21, Theme::TextOnDark);
            });
        });
        return valueLb;
    };
    view.gangMgrLb = addRow(-62, "帮主");
    view.gangMgrLb->isName = true;
    view.lvLb = addRow(-94, "等级");
    ui.At(524, -137, [&] {
        ui.Column({.gap = 3, .crossAlign = Align::Middle}, [&] {
            view.progressBar = ui.Here()->Add<NormalProgressBar>();
            view.progressBar->bar = ui.Sprite(184, 13, Skin::Bar);
            view.progressBar->bar->color = Ink::Gold;
            view.progressBar->numLb = ui.CenteredLabel(18, 190, Theme::TextOnDark);
        });
    });
    view.memberCount = addRow(-184, "成员");
    ui.At(524, -250, [&] { view.changeNoticeBtn = ui.Button("公告", 212, 52, Style::Plain); });
    ui.At(524, -314, [&] { view.dissolveBtn = ui.Button("解散帮派", 212, 52, Style::Dark); });
    // The dialog is created with the page, so OnCreate can bind its callback and Hide can close it
    // without checking whether it was ever opened.
    view.changeBadgeView = ui.Use<ChangeBadgeView>("Prefabs/UI/ChangeBadgeView");
});
