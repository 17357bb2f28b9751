/*
 * Draws the chat window and its rows and passes typed text to ChatLogic. NewChat leads to
 * OnNewChatMessage, which either lets the red dot know or refills the list through UpdateDisplay
 * and moves the rows. UpdateDisplay marks the messages as read, so it belongs to a window that the
 * player can see. Text goes from the input to ChatLogic::SendChat and isn't added to the list
 * here: it appears when a poll brings it back. The scenery is painted by free functions, with
 * fixed meshes kept in static variables to build them once.
 */
#include "social/chat/ChatView.h"

#include <algorithm>

#include "app/EngineUtils.h"
#include "app/NotifyManager.h"
#include "app/texts/TextManger.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/ui/Decor.h"
#include "platform/ui/Fade.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Painting.h"
#include "platform/ui/Tween.h"
#include "player/UserInfo.h"

namespace {

constexpr glm::vec2 MessageSize{904, 112};
// With the row height this makes a step of 112 + 4 = 116, by which the list scrolls and rows
// slide.
constexpr float MessageGap = 4;
constexpr float PieceRadius = 35, MaxLineWidth = 610;

}  // namespace

// The older a message, the paler its ink.
void ChatItemView::Show(const ChatEntity& message, int age) {
    const bool isOwn = message.isSelfSend(), isNewest = age == 0;
    // Places are worked out for the right side; the sign mirrors them for other players' messages
    // on the left.
    const float horizontalSign = isOwn ? 1.0f : -1.0f, fontSize = static_cast<float>(contentLb->fontSize);
    const float textWidth = Painter::Measure(message.content, fontSize).x;
    const bool isWrapped = textWidth > MaxLineWidth;
    const float width = isWrapped ? MaxLineWidth : textWidth + 4, height = isWrapped ? 78 : 58;
    // For an own message the icon is at 452 - 35 - 12 = 405. A text 200 wide gets width 204 and
    // its centre at 405 - (51 + 102) = 252, which leaves 16 between icon and text.
    const float senderIconX = horizontalSign * (MessageSize.x / 2 - PieceRadius - 12),
                textX = senderIconX - horizontalSign * (PieceRadius + 16 + width / 2);
    // The limit is 904 - 35 - 12 = 857. A stroke of that length begins at the icon's centre, 405,
    // and ends at -452, the far edge of the row.
    const float brushStrokeLength = std::min((width + PieceRadius + 40) / 0.74f, MessageSize.x - PieceRadius - 12),
                centerY = -12;

    senderIcon->text = Text::Substring(message.fromName, 0, 1);
    senderIcon->name = message.fromName;
    senderIcon->facesLeft = isOwn;
    senderIcon->gameObject->localPosition = {senderIconX, centerY, 0};
    nameLb->text = "Lv:" + std::to_string(message.fromUserLv) + "   " + message.fromName;
    if (message.FromUserVipLv > 0) nameLb->text += "(VIP_" + std::to_string(message.FromUserVipLv) + ")";
    nameLb->alignment = contentLb->alignment = isOwn ? Label::Alignment::Right : Label::Alignment::Left;
    nameLb->gameObject->localPosition = {senderIconX - horizontalSign * (PieceRadius + 16 + nameLb->size.x / 2),
                                         centerY + height / 2 + 13, 0};
    contentLb->text = message.content;
    contentLb->size = {width, isWrapped ? fontSize * 2.6f : fontSize * 1.3f};
    contentLb->gameObject->localPosition = {textX, centerY, 0};
    messageBrushStroke->size = {brushStrokeLength, height};
    messageBrushStroke->isMirrored = isOwn;
    constexpr Color wallColor = Color::Bytes(243, 236, 221), inkColor = Color::Bytes(92, 80, 66);
    // Opacity of the brush stroke behind the message.
    const float inkOpacity = std::max(0.07f, 0.24f - 0.025f * static_cast<float>(age));
    // The opacity is used as the share of ink mixed into the wall colour: 0.215 at age 1, and from
    // age 7 the floor of 0.07, so old strokes don't vanish. Own messages stay red at every age.
    messageBrushStroke->color = isOwn ? Ink::Red : isNewest ? Ink::Night : Color::Mix(wallColor, inkColor, inkOpacity);
    messageBrushStroke->InvalidateMesh();
    messageBrushStroke->gameObject->localPosition = {senderIconX - horizontalSign * brushStrokeLength / 2, centerY, 0};
}

void ChatItemView::MoveDownFrom(int rows) {
    constexpr float Seconds = 0.25f;
    // Two rows start 232 too high and slide to 0. The row itself stays put, so the list's layout
    // isn't disturbed.
    contents->localPosition.y = static_cast<float>(rows) * (MessageSize.y + MessageGap);
    TweenPosition::Begin(contents, Seconds, glm::vec3(0));
}

void ChatView::Init() {
    contentInput->onSubmit.Add({this, &ChatView::OnContentInputSubmint});
    OnClick(keyBoardBtn, {this, &ChatView::ClickOnKeyBoard});
    EventManager::AddEventListener(CustomEventType::NewChat, {this, &ChatView::OnNewChatMessage});
    FullScreenWindow::Init();
}

// Depends on NewChatComing rather than NewChat, because the window sends it after it has dealt
// with the messages, when their unread state is settled.
static const RedDot newChatMessages(NotifyType::NewChat, {CustomEventType::NewChatComing}, ChatView::GetNotifyNum);

int ChatView::GetNotifyNum() {
    return std::ranges::any_of(ChatLogic::ChatQueue(), [](const ChatEntity& message) { return !message.isRead; });
}

// New messages push the others down. If the player has scrolled down to older ones, these stay in place, unless he has
// just sent a message himself.
void ChatView::OnNewChatMessage() {
    Log::Line("刷新聊天界面");
    // A hidden window leaves the messages unread and m_newestShownIndex as it is; only the dot is
    // refreshed.
    if (!IsShown()) {
        EventManager::DispatchSimpleEvent(CustomEventType::NewChatComing);
        return;
    }
    // Has to be evaluated before UpdateDisplay, which raises m_newestShownIndex. If 20 was shown
    // and the queue ends at 23, three messages are new.
    const auto isNew = [this](const ChatEntity& message) { return message.Index > m_newestShownIndex; };
    const auto newMessageCount = static_cast<int>(std::ranges::count_if(ChatLogic::ChatQueue(), isNew));
    const bool hasSentMessage = std::ranges::any_of(
        ChatLogic::ChatQueue(), [&](const ChatEntity& message) { return isNew(message) && message.isSelfSend(); });
    auto* view = itemTable->gameObject->FindInAncestors<ScrollView>();
    const bool readsOlderMessages = view->Position() > MessageSize.y / 2;
    Fade::ChangeWithoutFade([this] { UpdateDisplay(); });
    // Three new rows on top shift the old ones by 348, and scrolling as far keeps them in view.
    if (readsOlderMessages && !hasSentMessage)
        return view->Scroll(static_cast<float>(newMessageCount) * (MessageSize.y + MessageGap));
    view->ResetPosition();
    // Every existing row starts higher by the height of the new ones, so the whole list appears to
    // be pushed down.
    for (int i = 0; i < itemTable->Count(); ++i)
        if (ChatItemView* row = itemTable->Row(i)) row->MoveDownFrom(newMessageCount);
}

// Shows all messages and marks them as read.
void ChatView::UpdateDisplay() {
    // Must precede the event below, at which the dot looks for unread messages.
    ChatLogic::MarkChatAsRead();
    const auto& messages = ChatLogic::ChatQueue();
    m_newestShownIndex = messages.empty() ? 0 : messages.back().Index;
    // Reversed, so the newest message is row 0 and a row's number is the age that Show expects.
    itemTable->Show(std::vector<ChatEntity>(messages.rbegin(), messages.rend()), &ChatItemView::Show);
    EventManager::DispatchSimpleEvent(CustomEventType::NewChatComing);
}

void ChatView::ClickOnKeyBoard() {
    if (Text::IsBlank(contentInput->text))
        contentInput->SetFocus(true);
    else
        OnContentInputSubmint();
}

// A refused text stays in the input, so that it can be corrected. If sending fails later, the text returns there unless
// the player is typing another one.
void ChatView::OnContentInputSubmint() {
    // The text is copied because the input is cleared below. The session is checked so that a late
    // failure doesn't put the text into the input of another login.
    const auto restoreText = [this, text = contentInput->text, session = Ref<Tracked>(UserInfo::Session())] {
        if (session && contentInput->text.empty()) contentInput->text = text;
    };
    if (ChatLogic::SendChat(contentInput->text, {this, restoreText})) contentInput->text.clear();
}

namespace {

void DrawWall(Painter& painter) {
    static const Mesh eaves = Decor::PaintEaves(-874.2f, 874.2f, 360, 30, 0.85f);
    Ink::DrawWallGradient(painter, {0, 0}, {Screen::Full, 720}, Color::Bytes(252, 248, 239),
                          Color::Bytes(232, 220, 196));
    painter.Draw(eaves);
    Ink::DrawWallGradient(painter, {0, 308}, {Screen::Full, 26}, Ink::Black.WithAlpha(0.22f), Ink::Black.WithAlpha(0));
}

// The plum tree in front of the wall.
Mesh PaintPlumTree() {
    Mesh tree;
    const auto addBranch = [&](const Ink::Polyline& branchPath, float width, float endWidth) {
        tree.Add(Ink::Line(Ink::Curve(branchPath), width, Color::Bytes(58, 46, 42), 1, endWidth));
    };
    // The trunk. The other branches start on or near its path, so moving it means moving them too.
    addBranch({{60, -380}, {34, -250}, {52, -120}, {8, 10}, {-8, 110}, {-70, 190}}, 44, 0.16f);
    addBranch({{40, -140}, {-20, -70}, {-70, -50}, {-116, 6}}, 18, 0.12f);
    addBranch({{6, 20}, {80, 90}, {110, 170}}, 16, 0.15f);
    addBranch({{-24, 128}, {-90, 118}, {-150, 142}}, 12, 0.12f);
    addBranch({{-8, 100}, {30, 170}, {10, 240}}, 10, 0.15f);
    constexpr glm::vec2 blossomPositions[] = {{-116, 10}, {-80, -34}, {-58, -52}, {-154, 146}, {-126, 122}, {-92, 120},
                                              {-70, 192}, {-44, 168}, {10, 238},  {20, 190},   {108, 166},  {88, 108},
                                              {60, 74},   {-30, -66}, {-96, 40},  {-14, 128},  {-172, 160}, {-58, 178}};
    int blossomIndex = 0;
    for (const glm::vec2 blossomPosition : blossomPositions) {
        // The random values are seeded with the blossom's index, so the tree looks the same each
        // time it is built.
        const float radius = 9 + 5 * Ink::SeededRandom(2, blossomIndex);
        // The index goes up here, so the angles below start at 57 for the first blossom and at 114
        // for the second.
        const Color petalColor =
            Color::Mix(Color::Bytes(206, 62, 60), Color::Bytes(240, 150, 140), Ink::SeededRandom(3, blossomIndex++));
        const auto petalCenters =
            Ink::EllipsePoints(blossomPosition, glm::vec2(radius * 0.62f), 5, static_cast<float>(blossomIndex) * 57,
                               static_cast<float>(blossomIndex) * 57 + 360);
        for (const glm::vec2 petalCenter : petalCenters)
            tree.Add(Ink::Shape(Ink::EllipsePoints(petalCenter, glm::vec2(radius * 0.52f), 10), petalColor));
        // Petals reach from 0.10 to 1.14 of the radius; this centre of 0.24 covers the hole and is
        // added last to lie on top.
        tree.Add(
            Ink::Shape(Ink::EllipsePoints(blossomPosition, glm::vec2(radius * 0.24f), 8), Color::Bytes(250, 214, 120)));
    }
    return tree;
}

// The inkstone with a brush on it.
void DrawInkstone(Painter& painter) {
    const Color slateColor = Color::Bytes(62, 60, 62), bambooColor = Color::Bytes(196, 150, 84),
                bristleColor = Color::Bytes(24, 22, 22);
    static const Mesh brushTip = Ink::Shape(
        Ink::Polyline{{-24, 8}, {-38, 10}, {-56, 5}, {-72, -3}, {-56, -6}, {-38, -8}, {-24, -7}}, bristleColor);
    painter.Ellipse({4, -24}, {84, 14}, Ink::Black.WithAlpha(0.4f), Ink::Black.WithAlpha(0));
    // A darker copy 8 lower shows below the top face as the stone's side. The handle uses the same
    // means with 3.
    painter.Box({0, -8}, {132, 42}, 12, Ink::Darkened(slateColor, 0.5f));
    painter.Box({0, 0}, {132, 42}, 12, Ink::Lightened(slateColor, 0.2f), slateColor);
    painter.Ellipse({-12, 0}, {44, 14}, Color::Bytes(18, 16, 16), Color::Bytes(28, 26, 26));
    painter.Push({26, 16}, 24);
    painter.Box({62, -3}, {150, 10}, 5, Ink::Darkened(bambooColor, 0.5f));
    painter.Box({62, 0}, {150, 10}, 5, Ink::Lightened(bambooColor, 0.3f), Ink::Darkened(bambooColor, 0.15f));
    for (const float x : {22.0f, 74.0f, 118.0f}) painter.Box({x, 0}, {3, 10}, 1, Ink::Darkened(bambooColor, 0.35f));
    // Spans -25 to -11 and so covers both joints: the handle ends at -13 and the bristles begin at
    // -24.
    painter.Box({-18, 0}, {14, 13}, 3, Ink::Red, Ink::Darkened(Ink::Red, 0.3f));
    painter.Draw(brushTip);
    painter.Pop();
}

}  // namespace

static const Template<ChatItemView> chatItem("Prefabs/UI/ChatItemView", [](ChatItemView& item, Layout& ui) {
    ui.Size(MessageSize.x, MessageSize.y);
    item.contents = ui.Stack(MessageSize.x, MessageSize.y, [&] {
        // These widgets are positioned by ChatItemView::Show.
        item.messageBrushStroke = ui.IgnoreLayout(ui.Add<Brush>(400, 60));
        item.messageBrushStroke->stroke = {.wetFraction = 0.76f, .hasPointedEnds = true, .seed = 3};
        item.contentLb = ui.IgnoreLayout(ui.Paragraph(25, MaxLineWidth, 78));
        item.contentLb->maxLines = 2;
        item.nameLb = ui.IgnoreLayout(ui.Label(18, 760, Theme::SecondaryText));
        item.nameLb->gameObject->localPosition.y = 52;
        item.senderIcon = ui.IgnoreLayout(ui.Piece(2 * PieceRadius));
    });
    item.contents->Add<TweenPosition>();  // allows the contents to be moved from the start
});

static const Template<ChatView> chatWindow("Prefabs/UI/ChatWindow", [](ChatView& window, Layout& ui) {
    ui.FullScreen(window, [&] {
        auto* wall = ui.Add<OpaqueBackground>(Screen::Full, Screen::Full);
        wall->paint = DrawWall;
        wall->isDark = false;
        // The size of 2 by 2 only gives the tree an anchor; its branches reach far beyond it.
        ui.AtEdge(Align::End, Align::End, 592, -40, [&] {
            ui.Add<Painting>(2, 2)->paint = [](Painter& painter) {
                static const Mesh plumTree = PaintPlumTree();
                painter.Draw(plumTree);
            };
        });
        ui.At(-572, 240, [&] { ui.VerticalText("聊天", 56); });
        ui.At(-90, 225, [&] {
            window.contentInput = ui.Input(TextManger::AddFriendplaceHold, 780, 62);
            window.contentInput->fontSize = 24;
            window.contentInput->maxLength = ChatLogic::MaxMessageLength;
        });
        window.keyBoardBtn = ui.At(390, 226, [&] { ui.Add<Painting>(190, 90)->paint = DrawInkstone; });
        window.keyBoardBtn->name = "keyBoardBtn";
        const float halfWidth = MessageSize.x / 2 + 10;
        ui.Area({-68 - halfWidth, -Screen::Edge}, {-68 + halfWidth, 173}, [&] {
            // The gap has to be MessageGap, as OnNewChatMessage and MoveDownFrom reckon with it.
            ui.Scroll(
                [&] { window.itemTable = ui.List<ChatItemView>("Prefabs/UI/ChatItemView", 1, {.gap = MessageGap}); });
        });
        ui.CornerButtons(window.closeBtn);
    });
});
