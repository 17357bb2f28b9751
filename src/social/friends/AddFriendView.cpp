/*
 * Fills a street scene with players to befriend, who were either suggested or found by name. The
 * list lives in the friend manager's addFriendInfoModel, and UpdateDisplay rebuilds the table from
 * it after a reply. m_searchedName decides what RequestData asks for, so Search sets it before the
 * request and OnChangeGroupBtnClick clears it. A tap on one player and the button for all of them
 * both end in SendFriendRequests.
 */
#include "social/friends/AddFriendView.h"

#include <cmath>

#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "platform/base/Text.h"
#include "platform/field/Building.h"
#include "platform/ui/Painting.h"
#include "platform/ui/Shapes.h"
#include "player/UserInfo.h"
#include "social/friends/FriendManager.h"

void AddFriendItem::Show(const Friend& info) {
    iconSprite->name = info.icon;
    nickNameLb->text = info.nickName;
}

void AddFriendView::OnCreate() {
    OnClick(changeGroupBtn, {this, &AddFriendView::OnChangeGroupBtnClick});
    OnClick(oneKeyAddFriendBtn, {this, &AddFriendView::OnOneKeyAddFriendBtnClick});
    OnClick(searchBtn, {this, &AddFriendView::OnSearchBtnClick});
    searchInput->onSubmit.Add({this, &AddFriendView::Search});
}

void AddFriendView::Show() {
    MenuContentView::Show();
    // A list that was loaded earlier is kept, so coming back to the page doesn't by itself replace
    // the players in it.
    if (!UserInfo::friendManager->addFriendInfoModel) OnChangeGroupBtnClick();
}

void AddFriendView::RequestData() {
    if (m_searchedName.empty()) return OnChangeGroupBtnClick();
    UserInfo::friendManager->SendAddFriendInfoReq(m_searchedName, UntilHidden(&AddFriendView::OnPlayersLoaded));
}

void AddFriendView::UpdateDisplay() {
    const auto& suggestions = UserInfo::friendManager->addFriendInfoModel;
    // A missing list and an empty one differ: without a list the label stays hidden, since there
    // is no result yet to explain.
    emptyListLb->gameObject->SetActive(suggestions && suggestions->addFriendList.empty());
    if (!suggestions) return table->Clear();
    table->Show(suggestions->addFriendList, [this](AddFriendItem& item, const Friend& info) {
        item.Show(info);
        // The id is copied, since info belongs to a list that a later reply may replace while the
        // item is still on the screen.
        OnClick(item.gameObject, {this, [this, id = info.lordId] { SendFriendRequests({id}); }});
    });
}

// Called when players were searched or suggested.
void AddFriendView::OnPlayersLoaded() {
    // Replaces the text that an earlier friend request may have left in the label.
    emptyListLb->text = "没有找到玩家";
    UpdateDisplay();
}

void AddFriendView::OnChangeGroupBtnClick() {
    // Otherwise a later RequestData would repeat the old search instead of asking for suggestions.
    m_searchedName.clear();
    UserInfo::friendManager->SendAddFriendInfoReq(UntilHidden(&AddFriendView::OnPlayersLoaded));
}

void AddFriendView::Search() {
    const std::string name(Text::Trim(searchInput->text));  // keyboards add a space after a suggested word
    // The field's text can be the placeholder itself, which must not be searched for as a name.
    if (name.empty() || name == TextManger::AddFriendplaceHold) return SimpleTip::ShowTip(TextManger::shouldInput);
    m_searchedName = name;
    RequestData();
}

void AddFriendView::OnOneKeyAddFriendBtnClick() {
    std::vector<int> playerIds;
    if (const auto& suggestions = UserInfo::friendManager->addFriendInfoModel) {
        for (const Friend& player : suggestions->addFriendList) playerIds.push_back(player.lordId);
    }
    if (!playerIds.empty()) SendFriendRequests(playerIds);
}

void AddFriendView::SendFriendRequests(const std::vector<int>& lordIds) {
    // Success and HaveAdded set the text for an empty list before the redraw, because the last
    // player may just have left the list. The other results leave the display as it is. The tip
    // appears even if the player has left the page meanwhile.
    const auto onRequestsSent = [this](AddFriendState result) {
        switch (result) {
            case AddFriendState::Enough: return SimpleTip::ShowTip(TextManger::FriendFull);
            case AddFriendState::HaveAdded:
                SimpleTip::ShowTip("已是好友，或已发出过申请");
                emptyListLb->text = "点「换一批」认识更多玩家";
                break;
            case AddFriendState::Success:
                SimpleTip::ShowTip(TextManger::ApplyFriendSuccess);
                emptyListLb->text = "好友申请都已发出，点「换一批」还能认识更多玩家";
                break;
            default: return SimpleTip::ShowTip(TextManger::DataError);
        }
        if (IsActive()) UpdateDisplay();
    };
    UserInfo::friendManager->SendAddFriendReq(lordIds, {this, onRequestsSent});
}

// --- The street with the suggested players

static constexpr glm::vec2 SuggestedPlayerSize{218, 164};

static void DrawStreet(Painter& painter) {
    struct Shop {
        glm::vec2 basePoint, size;
        const char* signText;
        Color color;
    };
    static constexpr Shop shops[] = {
        {{-384, 84}, {232, 168}, "酒肆", Ink::Red}, {{-154, 92}, {206, 150}, "茶楼", Ink::Jade},
        {{70, 88}, {222, 160}, "客栈", Ink::Gold},  {{296, 92}, {206, 150}, "书坊", Ink::Indigo},
        {{526, 84}, {232, 168}, "药铺", Ink::Red},  {{-628, 90}, {230, 154}, "", Ink::Gold},
        {{850, 90}, {190, 154}, "", Ink::Gold},     {{718, 86}, {156, 148}, "布庄", Ink::Jade}};
    constexpr float UnitsPerMeter = 60;
    for (const Shop& shop : shops) {
        Building house;
        // A sign that would reach past the screen's edge is left out entirely. The shop at 526
        // with a width of 232 needs 526 + 0.32 * 232 = 600.24 units, so it keeps its sign if half
        // the screen is 640 units wide.
        const bool isSignCutOff = std::abs(shop.basePoint.x) + 0.32f * shop.size.x > Screen::HalfSize().x;
        house.text = isSignCutOff ? "" : shop.signText;
        house.color = shop.color;
        // The painter's scale multiplies this again: a width of 232 becomes about 3.87 here and is
        // drawn 232 units wide.
        house.size = shop.size / UnitsPerMeter;
        painter.Push(shop.basePoint, 0, glm::vec2(UnitsPerMeter));
        house.Paint(painter);
        painter.Pop();
    }
    // The misty street behind the suggested players.
    Ink::DrawWallGradient(painter, {0, 180}, {Screen::Full, 200}, Color::Bytes(246, 238, 221, 90),
                          Color::Bytes(236, 222, 190, 150));
    // Reaches from y = 88 down to -360, so it overlaps the lower end of the haze at y = 80 and
    // leaves no gap.
    Ink::DrawWallGradient(painter, {0, -136}, {Screen::Full, 448}, Color::Bytes(232, 214, 176),
                          Color::Bytes(204, 182, 138));
}

// A jade plus: a friend request can be sent to this player.
static void DrawPlusSign(Painter& painter) {
    // With its rim the disc is 2 * 21.5 = 43 units wide, which just fits the 44 units of its
    // Painting.
    constexpr float Radius = 19;
    painter.Ellipse({0, 0}, glm::vec2(Radius + 2.5f), Theme::Card, Theme::Card);
    painter.Ellipse({0, 0}, glm::vec2(Radius), Ink::Lightened(Ink::Jade, 0.1f), Ink::Jade);
    painter.Box({0, 0}, {18, 4}, 1, Theme::TextOnDark);
    painter.Box({0, 0}, {4, 18}, 1, Theme::TextOnDark);
}

static const Template<AddFriendItem> addFriendItem("Prefabs/UI/AddFriendItem", [](AddFriendItem& item, Layout& ui) {
    ui.Size(SuggestedPlayerSize.x, SuggestedPlayerSize.y);
    ui.At(0, 22, [&] { item.iconSprite = ui.Piece(108); });
    ui.At(52, -14, [&] { ui.Add<Painting>(44, 44)->paint = DrawPlusSign; });
    ui.At(0, -60, [&] { item.nickNameLb = ui.PlayerName(25, 190); });
});

static const Template<AddFriendView> addFriendView("Prefabs/UI/AddFriendView", [](AddFriendView& view, Layout& ui) {
    ui.FullScreen();
    auto* street = ui.Add<Painting>(Screen::Full, Screen::Full);
    street->paint = DrawStreet;
    street->isDark = false;
    ui.At(78, -76, [&] {
        // Room for five columns and two rows, 1090 by 328 units; more players are reached by
        // scrolling. The label shares the stack, so it appears where the list would be.
        ui.Stack(5 * SuggestedPlayerSize.x, 2 * SuggestedPlayerSize.y, [&] {
            ui.Scroll({.width = 5 * SuggestedPlayerSize.x, .height = 2 * SuggestedPlayerSize.y},
                      [&] { view.table = ui.List<AddFriendItem>("Prefabs/UI/AddFriendItem", 5, {.gap = 0}); });
            view.emptyListLb = ui.Text("", 28);
        });
    });
    view.emptyListLb->gameObject->SetActive(false);
    ui.At(-200, -302, [&] {
        ui.Row({.gap = 12}, [&] {
            view.searchInput = ui.Input(TextManger::shouldInput, 300, 58);
            view.searchBtn = ui.Button("搜索", 116, 58, Style::Dark);
        });
    });
    ui.At(420, -302, [&] {
        ui.Row({.gap = 18}, [&] {
            view.changeGroupBtn = ui.Button("换一批", 170, 58, Style::Plain);
            view.oneKeyAddFriendBtn = ui.Button("全部添加", 220, 58);
        });
    });
});
