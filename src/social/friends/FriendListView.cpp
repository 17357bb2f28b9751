/*
 * Shows the player's friends as hanging name boards and handles what can be done with each:
 * exchange stamina, fight or delete. The friend manager owns the list; UpdateDisplay draws it, and
 * ShowFriend fills a board and binds its buttons. Replies either redraw from the manager's data
 * or, if the server refused, load the list again. A battle goes through PrepareFight, the battle
 * window and OnFightStart, which changes the scene. Replies can arrive after the player has left
 * the page, hence the IsActive() checks before a redraw or a new window.
 */
#include "social/friends/FriendListView.h"

#include <algorithm>

#include "app/texts/TextManger.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "config/ConfigManager.h"
#include "config/economy/VipConfig.h"
#include "game/GameManager.h"
#include "login/payment/ChargeMgr.h"
#include "modes/troops/FriendBattleWindow.h"
#include "modes/troops/FriendTroopsWindow.h"
#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"
#include "platform/ui/Input.h"
#include "player/UserInfo.h"
#include "social/friends/FriendManager.h"
#include "social/friends/WarReportView.h"

void FriendListView::OnCreate() {
    OnClick(myLineupBtn, {this, &FriendListView::OnMyLineupBtnClick});
    OnClick(reportBtn, {this, &FriendListView::OnReportBtnClick});
    OnClick(refreshBtn, {this, &FriendListView::OnRefreshBtnClick});
    OnClick(fightBtn, {this, &FriendListView::OnFightBtnClick});
}

void FriendListView::Show() {
    // Reset before anything is drawn, so that the page opens with all boards showing their front.
    m_flippedBoardFriendId = 0;
    MenuContentView::Show();
    RequestData();
}

void FriendListView::Hide() {
    // The report has a visibility of its own and is closed too, so that it isn't still open when
    // the page is shown again.
    warReportView->Hide();
    MenuContentView::Hide();
}

void FriendListView::OnRefreshBtnClick() {
    UserInfo::friendManager->SendFriendListRequest(UntilHidden(&FriendListView::UpdateDisplay));
}

void FriendListView::UpdateDisplay() {
    const FriendManager& manager = *UserInfo::friendManager;
    table->Show(manager.friendListModel.friendList,
                [this](FriendItem& item, const Friend& info) { ShowFriend(item, info); });
    // An empty list alone isn't enough for the note: without amICarriedModel it stays hidden, so
    // the list's initial empty state isn't taken for a result.
    noFriendsNote->SetActive(manager.amICarriedModel && manager.friendListModel.friendList.empty());
    fightBtn->SetActive(manager.GetMyLandlord() != nullptr);
}

void FriendListView::ShowFriend(FriendItem& item, const Friend& info) {
    item.Show(info, info.lordId == m_flippedBoardFriendId, m_wasBoardTappedInUpperHalf);
    // The handlers hold a copy of the friend, including his states at the time of drawing. After a
    // state has changed, the board must be drawn again, or its buttons would still act on the old
    // one.
    const auto bindButton = [this, info](GameObject* button, void (FriendListView::*action)(const Friend&)) {
        OnClick(button, {this, [this, info, action] { (this->*action)(info); }});
    };
    // The picture's parent is the whole button with its caption, so a tap on either counts.
    for (const Painting* picture : {item.receivedGift, item.power})
        bindButton(picture->gameObject->Parent(), &FriendListView::OnStaminaGiftClick);
    bindButton(item.interaction->gameObject->Parent(), &FriendListView::OnInteractionClick);
    bindButton(item.delBtn, &FriendListView::OnDelBtnClick);
    OnClick(item.nameBoard->gameObject, {this, [this, id = info.lordId](GameObject* board) {
                                             // A single id allows one turned board at a time. If 7
                                             // is turned, tapping 7 gives 0 and turns it back,
                                             // while tapping 9 turns 9 and closes 7. This relies
                                             // on 0 not being a friend's id.
                                             m_flippedBoardFriendId = m_flippedBoardFriendId == id ? 0 : id;
                                             m_wasBoardTappedInUpperHalf =
                                                 Input::PointerPosition().y > Ui::PositionOf(board).y;
                                             // Comes last, because ShowFriend reads both fields to
                                             // draw the boards.
                                             table->Refresh();
                                         }});
}

void FriendListView::OnStaminaGiftClick(const Friend& info) {
    constexpr int GiftStamina = 2;
    // Kept for the reply, because the friend's state may be different by then. Heart sends a gift,
    // Bread accepts one, and None does nothing.
    const bool isSending = info.powerState == FriendPowerState::Heart;
    const Handler<StandardStatus> onGiftDone{
        this, [this, id = info.lordId, isSending](StandardStatus result) { OnStaminaGiftDone(id, isSending, result); }};
    if (isSending)
        UserInfo::friendManager->SendGivePowerReq(info.lordId, GiftStamina, onGiftDone);
    else if (info.powerState == FriendPowerState::Bread)
        UserInfo::friendManager->SendReceivePowerReq(info.lordId, onGiftDone);
}

void FriendListView::OnStaminaGiftDone(int friendId, bool isSending, StandardStatus result) {
    // The tip for a success appears even if the page was left, whereas the list is redrawn only on
    // an open page.
    if (result != StandardStatus::Success) return ReloadAfterRefusal(friendId, isSending);
    SimpleTip::ShowTip(isSending ? TextManger::GivePowerSuc : TextManger::ReceivePowerSuc);
    if (IsActive()) UpdateDisplay();
}

// A refusal means that the list is outdated. Loads it again and tells the player what has changed: the friend has ended
// the friendship, or today's last gift was sent, after which no friend has a button for gifts.
void FriendListView::ReloadAfterRefusal(int friendId, bool isSendingGift) {
    const auto onReloaded = [this, friendId, isSendingGift] {
        FriendManager& manager = *UserInfo::friendManager;
        // Looks at the reloaded list, not at the state before the refusal. If a gift was refused,
        // the friend is still listed and nobody has the state Heart, the tip says that no gifts
        // are left. If another friend still has Heart, that can't be the reason, and the general
        // error is shown. A missing friend takes precedence over both.
        const bool canSendGifts =
            std::ranges::count(manager.friendListModel.friendList, FriendPowerState::Heart, &Friend::powerState) > 0;
        SimpleTip::ShowTip(!manager.GetFriend(friendId)     ? "对方已经不是您的好友了"
                           : isSendingGift && !canSendGifts ? TextManger::NoGiftsLeft
                                                            : TextManger::DataError);
        if (IsActive()) UpdateDisplay();
    };
    UserInfo::friendManager->SendFriendListRequest({this, onReloaded});
}

void FriendListView::OnInteractionClick(const Friend& info) {
    // The button on the master's board does the same as the separate fight button. Of the other
    // states only Arrest leads to a battle; Rescue and Interaction end here.
    if (info.interactionState == FriendInteractionState::Fight) return OnFightBtnClick();
    if (info.interactionState != FriendInteractionState::Arrest) return;
    // Loads the slaves before counting them, since some may be free by now.
    const auto onSlavesLoaded = [this, id = info.lordId, name = info.nickName] {
        const VipConfig* vipConfig = ConfigManager::vipConfig.GetConfigByID(UserInfo::chargeMgr->VipLv);
        // Reaching the limit already blocks the battle: with SlaveCnt at 3, the third slave is the
        // last. Without a config for the VIP level no limit is checked here.
        if (vipConfig && UserInfo::friendManager->CountSlaves() >= vipConfig->SlaveCnt)
            SimpleTip::ShowTip(TextManger::SlaverEnough);
        else
            PrepareFight(BattleTypes::Slave, id, name);
    };
    UserInfo::friendManager->SendSlaverListReq({this, onSlavesLoaded});
}

void FriendListView::OnFightBtnClick() {
    // Looked up at the time of the tap, since the player may have become free since the button was
    // shown.
    const Friend* master = UserInfo::friendManager->GetMyLandlord();
    if (!master) return SimpleTip::ShowTip(TextManger::DataError);
    PrepareFight(BattleTypes::FightBack, master->lordId, master->nickName);
}

void FriendListView::OnDelBtnClick(const Friend& info) {
    // A friend who is a slave can't be deleted, which gets a tip of its own. Other failures go to
    // ReloadAfterRefusal without its argument for gifts, so the tip there is either that the
    // friend is gone or the general error.
    const auto onFriendDeleted = [this, id = info.lordId](DelFriendState result) {
        switch (result) {
            case DelFriendState::Success: SimpleTip::ShowTip(TextManger::FriendDelSuccess); break;
            case DelFriendState::FriendIsMySlaver: SimpleTip::ShowTip(TextManger::FriendIsMySlaver); break;
            default: return ReloadAfterRefusal(id);
        }
        if (IsActive()) UpdateDisplay();
    };
    // Nothing is sent until the player confirms. The id is copied, because the list may change
    // while the question is open.
    TipOption::Ask("您确定要删除好友" + info.nickName + "吗?", [this, id = info.lordId, onFriendDeleted] {
        UserInfo::friendManager->DelFriendReq(id, {this, onFriendDeleted}, UntilHidden(&FriendListView::RequestData));
    });
}

void FriendListView::OnReportBtnClick() {
    UserInfo::friendManager->SendWarReportReq(UntilHidden(&FriendListView::OnWarReportDone));
}

void FriendListView::OnWarReportDone() {
    warReportView->Show();
}

// --- Battles

// Loads the opponent's troops, then the player's own, and opens the window for the battle. If the player leaves the
// page in between, nothing opens.
void FriendListView::PrepareFight(BattleTypes type, int targetId, const std::string& targetName) {
    // Each step copies the id and the name for the next one, since targetName may refer to a
    // friend in a list that is replaced in the meantime. A refusal is handled before the check for
    // an open page, so its tip is shown in either case.
    const auto onTargetLoaded = [this, type, targetId, targetName](
                                    StandardStatus status, const std::shared_ptr<FriendTargetZhenRong>& target) {
        if (status != StandardStatus::Success) return OnFightRefused(status);
        if (!IsActive()) return;
        // Holding target here keeps the opponent's troops alive until the player's own have
        // arrived, as the window needs both.
        const auto onOwnLineupLoaded = [this, type, targetId, targetName, target](const Lineup& ownLineup) {
            if (!IsActive()) return;
            const auto onStartTapped = [this, type, targetId, targetName](const Lineup& lineup) {
                OnFightStart(type, targetId, targetName, lineup);
            };
            MainCityManager::Open<FriendBattleWindow>(ownLineup, target,
                                                      FriendBattleWindow::StartBattle{this, onStartTapped});
        };
        UserInfo::friendManager->troops.GetZhenRong({this, onOwnLineupLoaded});
    };
    UserInfo::friendManager->PrepareFriendFight(type, targetId, {this, onTargetLoaded},
                                                UntilHidden(&FriendListView::ReturnToReloadedList));
}

void FriendListView::OnFightRefused(StandardStatus status) {
    // The list is still right in this case, so it isn't loaded again and the battle window, if
    // there is one, stays open for another try.
    if (status == StandardStatus::Failed) return SimpleTip::ShowTip(TextManger::ArenaIsBusy);  // for the moment
    SimpleTip::ShowTip(TextManger::DataError);
    if (IsActive()) ReturnToReloadedList();
}

// Called after a refused battle: the list is outdated, since the friend was caught or freed, or isn't one any more.
void FriendListView::ReturnToReloadedList() {
    // A refusal can come before the window was opened or after the player tapped start in it, so
    // the window may be missing.
    if (auto* battleWindow = MainCityManager::Window<FriendBattleWindow>()) battleWindow->Hide();
    RequestData();
}

void FriendListView::OnFightStart(BattleTypes type, int targetId, const std::string& targetName, const Lineup& lineup) {
    const auto onBattleCreated = [this, targetName](StandardStatus status,
                                                    const std::shared_ptr<FriendBattleInfo>& battle) {
        if (status != StandardStatus::Success) return OnFightRefused(status);
        // The battle has to be complete and stored in the GameManager before the scene changes,
        // because the page's own data isn't passed on. _recoverUI is set here too, so that the
        // friends' window is noted as the one to return to.
        battle->TargetName = targetName;
        GameManager::m_instance->CurFriendBattleInfo = battle;
        MainCityManager::_recoverUI = UIType::FriendWindow;
        GameManager::m_instance->GoScene("FriendBattle");
    };
    UserInfo::friendManager->StartFriendBattle(type, targetId, lineup, {MainCityManager::Instance(), onBattleCreated},
                                               UntilHidden(&FriendListView::ReturnToReloadedList));
}

void FriendListView::OnMyLineupBtnClick() {
    OwnTroops& troops = UserInfo::friendManager->troops;
    // The lineup and the strategy are loaded one after the other, and the window opens when both
    // are there. The loaded lineup isn't passed along, since the window gets the troops object
    // itself. A single check at the end is enough, as nothing is shown before.
    const auto onStrategyLoaded = [this, &troops] {
        if (IsActive()) MainCityManager::Open<FriendTroopsWindow>(troops);
    };
    const auto onLineupLoaded = [&troops, openTroopsWindow = Handler<>{this, onStrategyLoaded}](const Lineup&) {
        troops.GetZhenRongStrategy(openTroopsWindow);
    };
    troops.GetZhenRong({this, onLineupLoaded});
}

// --- The friends' name boards, which hang from a beam

namespace {

// The top edge of an item is the beam. From there down come 30 units of cord, the board with 292,
// and the buttons, whose centres are 392 units below the beam. The remaining 72 of the 464 units
// hold their lower halves and the captions.
constexpr glm::vec2 FriendItemSize{157, 464}, NameBoardSize{128, 292};
constexpr float BeamToBoardDistance = 30;  // distance from the beam to the upper edge of a friend's name board
constexpr float BeamToButtonsDistance =
    BeamToBoardDistance + NameBoardSize.y + 58;  // distance from the beam to the buttons below the board
// Buttons 70 units wide then touch in the middle without overlapping, and the pair takes up 140 of
// the item's 157 units.
constexpr float ButtonOffsetX = 35;  // distance of each button from the board's centre line if there are two

void DrawNameBoard(Painter& painter, bool isMaster, int seed) {
    const glm::vec2 hookPosition(0, NameBoardSize.y / 2);
    // The cords start 4 units above the beam's line, at 18 units to each side, and meet at the
    // middle of the board's upper edge.
    for (const float cordX : {-18.0f, 18.0f})
        Decor::DrawCord(painter, hookPosition + glm::vec2(cordX, BeamToBoardDistance + 4), hookPosition);
    painter.Shadow({8, -9}, NameBoardSize, 10, 10, Ink::Black.Faded(0.26f));
    // The seed is the friend's id, so a board keeps its look whenever it is drawn: id 12 takes
    // variant 12 % 5 = 2.
    Decor::DrawPlank(painter, NameBoardSize, isMaster ? Decor::Lacquer : Decor::Pine, seed % 5, true);
    painter.Frame({0, 0}, NameBoardSize - 12.0f, 6, 1.3f,
                  isMaster ? Ink::Gold.Faded(0.65f) : Color::Bytes(150, 104, 60, 120));
    painter.Ellipse(hookPosition - glm::vec2(0, 9), glm::vec2(4.5f), Ink::Black.Faded(0.7f), Ink::Black.Faded(0.7f));
}

void DrawReceivedGift(Painter& painter) {
    Ink::DrawGlow(painter, {64, 58}, 29, 24, Color::Bytes(255, 196, 70));
    for (const float cordX : {-34.0f, 34.0f}) Decor::DrawCord(painter, {0, 58}, {cordX, -10}, 1.8f);
    // The steamer is given the current time, so this picture moves while the other buttons'
    // pictures stand still.
    Decor::DrawSteamer(painter, {0, 0}, 33, Time::RealIdleAnimationTime());
}

// The picture of the button that sends a gift.
void DrawNewGift(Painter& painter) {
    Decor::DrawCord(painter, {0, 58}, {0, 20}, 2);
    Decor::DrawPeach(painter, {0, 0}, 30);
}

void DrawRope(Painter& painter) {
    constexpr float Radius = 26;
    const Color ropeColor = Color::Bytes(196, 158, 104);
    Decor::DrawCord(painter, {0, 58}, {0, 22}, 2);
    // Goes from the outer ring to the inner one, with radii of 23.4, 18.98 and 14.56. Each is
    // drawn twice, first dark and thicker, then in the rope's colour, which leaves a dark outline
    // between the coils.
    for (int i = 2; i >= 0; --i) {
        const float ringRadius = Radius * (0.56f + 0.17f * static_cast<float>(i));
        painter.Ring({0, 0}, {ringRadius, ringRadius * 0.92f}, Radius * 0.16f, Ink::Darkened(ropeColor, 0.5f));
        painter.Ring({0, 0}, {ringRadius - 0.8f, ringRadius * 0.92f - 0.8f}, Radius * 0.12f, ropeColor);
    }
    painter.Line({Radius * 0.2f, -Radius * 0.8f}, {Radius * 0.75f, -Radius * 1.1f}, 4, 3, ropeColor);
}

// The button's picture for a friend who is the player's master: a seal on a chain.
void DrawMasterSeal(Painter& painter) {
    for (int i = 0; i < 4; ++i) {
        const glm::vec2 linkCenter(0, 26 + 9 * static_cast<float>(i));
        // Chain links alternate between front and side view: the rings are seen from the front,
        // the narrow boxes edge-on.
        if (i % 2)
            painter.Box(linkCenter, {3, 12}, 1.5f, Color::Bytes(70, 66, 64));
        else
            painter.Ring(linkCenter, {4.5f, 6.5f}, 2.4f, Color::Bytes(54, 50, 48));
    }
    // Drawn last, so that the disc covers the lower part of the first link and seems to hang from
    // the chain.
    Ink::DrawDisc(painter, {}, 30, "我");
}

}  // namespace

// Sets the state of both sides on each call, so nothing is left over from the friend or the side
// that was shown before.
void FriendItem::Show(const Friend& info, bool isShowingBack, bool wasUpperHalfTapped) {
    const bool isMaster = info.interactionState == FriendInteractionState::Fight;
    const bool canArrest = info.interactionState == FriendInteractionState::Arrest;
    const bool hasGift = info.powerState != FriendPowerState::None;
    nameBoard->paint = [isMaster, seed = info.lordId](Painter& painter) { DrawNameBoard(painter, isMaster, seed); };
    // The master's board is lacquered and dark, which the text on it has to take into account.
    nameBoard->isDark = isMaster;
    icon->gameObject->SetActive(!isShowingBack);
    icon->name = info.icon;
    nickNameLb->text = isShowingBack ? "" : info.nickName;
    delBtn->SetActive(isShowingBack);
    // The buttons are in the half that wasn't tapped, so that a double tap only turns the board back.
    delBtn->Parent()->localPosition.y = wasUpperHalfTapped ? -78 : 78;

    // Decides whether the visible buttons stand side by side. With Bread and Arrest the gift moves
    // to -35 and the rope to 35; with Bread and Rescue the gift is alone and stays at 0. A turned
    // board shows none of them.
    const bool hasTwoButtons = hasGift && (canArrest || isMaster) && !isShowingBack;
    const auto showButton = [&](Painting* picture, Label* label, bool isVisible, float horizontalSign,
                                const char* caption) {
        GameObject* buttonObj = picture->gameObject->Parent();
        buttonObj->SetActive(isVisible && !isShowingBack);
        buttonObj->localPosition.x = hasTwoButtons ? horizontalSign * ButtonOffsetX : 0;
        label->text = caption;
    };
    // The buttons for receiving and sending share the left place. They can't collide, since
    // powerState has one value at a time.
    showButton(receivedGift, receivedGiftLb, info.powerState == FriendPowerState::Bread, -1,
               TextManger::PowerStateDesc[0]);
    showButton(power, powerLb, info.powerState == FriendPowerState::Heart, -1, TextManger::PowerStateDesc[1]);
    // The master's button has no caption; its seal already bears a character.
    showButton(interaction, interactionLb, canArrest || isMaster, 1,
               canArrest ? TextManger::InteractionStateDesc[0] : "");
    interaction->paint = isMaster ? DrawMasterSeal : DrawRope;
}

static const Template<FriendItem> friendItem("Prefabs/UI/FriendItem", [](FriendItem& item, Layout& ui) {
    ui.Size(FriendItemSize.x, FriendItemSize.y);
    // Positions count from the item's centre, so the beam is at y = 232. The board's centre comes
    // to 232 - 30 - 146 = 56, and that of the buttons to 232 - 380 - 12 = -160.
    const float topY = FriendItemSize.y / 2;
    ui.At(0, topY - BeamToBoardDistance - NameBoardSize.y / 2,
          [&] { item.nameBoard = ui.Add<Painting>(NameBoardSize.x, NameBoardSize.y); });
    GameObject* nameBoard = item.nameBoard->gameObject;
    ui.InFrontOf(nameBoard, 0, 90, [&] { item.icon = ui.Sprite(70, 70); });
    ui.InFrontOf(nameBoard, 0, -48, [&] { item.nickNameLb = ui.VerticalText(38, 178); });
    ui.InFrontOf(nameBoard, 0, 0, [&] { item.delBtn = ui.Button("删除", 96, 66, Style::Dark); });
    // Fills the two pointers it is given. The picture and its label get a common parent, which
    // FriendItem::Show hides and moves; the sign given here is just the starting place.
    const auto addButton = [&](Painting*& picture, Label*& label, float horizontalSign) {
        ui.At(horizontalSign * ButtonOffsetX, topY - BeamToButtonsDistance - 12, [&] {
            picture = ui.Add<Painting>(70, 72);
            label = ui.CenteredLabel(18, 70);
        });
    };
    ui.At(0, 0, [&] {
        ui.Stack(FriendItemSize.x, FriendItemSize.y, [&] {
            addButton(item.receivedGift, item.receivedGiftLb, -1);
            addButton(item.power, item.powerLb, -1);
        });
    });
    item.receivedGift->paint = DrawReceivedGift;
    item.power->paint = DrawNewGift;
    // Gets no picture here, because that depends on the friend and is chosen in FriendItem::Show.
    addButton(item.interaction, item.interactionLb, 1);
});

static void DrawRailing(Painter& painter) {
    const Color railColor = Color::Bytes(128, 40, 32);
    // The range is wide enough for broad screens, from x = -734 to 890, and posts beyond the edge
    // are skipped.
    for (int i = -5; i < 24; ++i) {
        const float x = -444 + 58 * static_cast<float>(i);
        if (std::abs(x) > Screen::HalfSize().x) continue;
        // Each third post is thick: i = 0 at x = -444, i = 3 at -270. The posts reach from -250 to
        // -214, where the rails painted afterwards cover their ends.
        painter.Box({x, -232}, {(i + 6) % 3 ? 4.0f : 10.0f, 36}, 0, railColor, Ink::Darkened(railColor, 0.3f));
    }
    Ink::DrawWallGradient(painter, {0, -214}, {Screen::Full, 10}, Ink::Lightened(railColor, 0.1f),
                          Ink::Darkened(railColor, 0.15f));
    Ink::DrawWallGradient(painter, {0, -209}, {Screen::Full, 2}, Ink::Gold.Faded(0.6f), Ink::Gold.Faded(0.6f));
    Ink::DrawWallGradient(painter, {0, -250}, {Screen::Full, 7}, railColor, Ink::Darkened(railColor, 0.3f));
}

static const Template<FriendListView> friendListView("Prefabs/UI/FriendListView", [](FriendListView& view, Layout& ui) {
    ui.FullScreen();
    ui.Add<Painting>(Screen::Full, Screen::Full)->paint = DrawRailing;
    const auto buildNameBoards = [&] {
        auto* scroll = ui.Scroll([&] { view.table = ui.List<FriendItem>("Prefabs/UI/FriendItem", 0, {.gap = 0}); });
        scroll->isHorizontal = true;
        view.noFriendsNote = ui.Text("还没有好友，去「添加」看看", 28)->gameObject;
    };
    // The area is exactly as high as an item, from y = -192 to 272, so the boards' cords begin at
    // 272. To the right it extends to the screen's edge, and wider screens show more friends.
    ui.Area({-479, 272 - FriendItemSize.y}, {Screen::Edge, 272}, buildNameBoards, Align::Start);
    // Hidden until UpdateDisplay has found out whether there are friends.
    view.noFriendsNote->SetActive(false);
    ui.AtEdge(Align::Start, Align::Middle, -186, -308, [&] {
        ui.Row({.gap = 18}, [&] {
            view.myLineupBtn = ui.Button("我的阵容", 172, 58, Style::Plain);
            view.reportBtn = ui.Button("战报", 172, 58, Style::Plain);
            view.refreshBtn = ui.Button("刷新", 172, 58, Style::Plain);
        });
    });
    // Placed from the right edge, while the other buttons are placed from the left. UpdateDisplay
    // hides it if the player has no master.
    ui.AtEdge(Align::End, Align::Middle, 530, -308, [&] { view.fightBtn = ui.Button("斗地主", 180, 58); });
});
