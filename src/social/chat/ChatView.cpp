#include "social/chat/ChatView.h"

#include <algorithm>

#include "app/EngineUtils.h"
#include "app/texts/TextManger.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/ui/Decor.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Painting.h"

namespace {

constexpr glm::vec2 Saying{904, 112};
constexpr float Radius = 35, LongestLine = 610;
constexpr int Longest = 60;  // maximum length of a message

}  // namespace

// The older a message, the paler its ink.
void ChatItemView::Show(const ChatEntity& info, int age) {
    const bool isOwn = info.isSelfSend(), isWet = age == 0;
    const float side = isOwn ? 1.0f : -1.0f, font = static_cast<float>(contentLb->fontSize);
    const float whole = Painter::Measure(info.content, font).x;
    const bool isLong = whole > LongestLine;
    const float width = isLong ? LongestLine : whole + 4, height = isLong ? 78 : 58;
    const float head = side * (Saying.x / 2 - Radius - 12), words = head - side * (Radius + 16 + width / 2);
    const float length = std::min((width + Radius + 40) / 0.74f, Saying.x - Radius - 12), middle = -12;

    piece->text = Text::Substring(info.fromName, 0, 1);
    piece->name = info.fromName;
    piece->facesLeft = isOwn;
    piece->gameObject->localPosition = {head, middle, 0};
    nameLb->text = "Lv:" + std::to_string(info.fromUserLv) + "   " + info.fromName;
    if (info.FromUserVipLv > 0) nameLb->text += "(VIP_" + std::to_string(info.FromUserVipLv) + ")";
    nameLb->alignment = contentLb->alignment = isOwn ? Label::Alignment::Right : Label::Alignment::Left;
    nameLb->gameObject->localPosition = {head - side * (Radius + 16 + nameLb->size.x / 2), middle + height / 2 + 13, 0};
    contentLb->text = info.content;
    contentLb->size = {width, isLong ? font * 2.6f : font * 1.3f};
    contentLb->gameObject->localPosition = {words, middle, 0};
    stroke->size = {length, height};
    stroke->mirrored = isOwn;
    constexpr Color wall = Color::Bytes(243, 236, 221), dry = Color::Bytes(92, 80, 66);
    // Opacity of the brush stroke behind the message.
    const float left = std::max(0.07f, 0.24f - 0.025f * static_cast<float>(age));
    stroke->color = isOwn ? Ink::Red : isWet ? Ink::Night : Color::Mix(wall, dry, left);
    stroke->Invalidate();
    stroke->gameObject->localPosition = {head - side * length / 2, middle, 0};
}

void ChatView::Init() {
    contentInput->onSubmit.Add({this, &ChatView::OnContentInputSubmint});
    OnClick(keyBoardBtn, {this, &ChatView::ClickOnKeyBoard});
    EventManager::AddEventListener(CustomEventType::NewChat, {this, &ChatView::OnNewChat});
    FullScreenWindow::Init();
}

int ChatView::GetNotifyNum() const {
    return std::ranges::any_of(ChatLogic::ChatQueue(), [](const ChatEntity& line) { return !line.isRead; });
}

void ChatView::OnNewChat(BaseEventBody&) {
    Log::Line("刷新聊天界面");
    if (IsShown())
        UpdateDisplay();
    else
        EventManager::DispatchSimpleEvent(CustomEventType::NewChatComing);
}

// Shows all messages and marks them as read.
void ChatView::UpdateDisplay() {
    auto& lines = ChatLogic::ChatQueue();
    for (ChatEntity& line : lines) line.isRead = true;
    itemTable->Show(std::vector<ChatEntity>(lines.rbegin(), lines.rend()), &ChatItemView::Show);
    EventManager::DispatchSimpleEvent(CustomEventType::NewChatComing);
}

void ChatView::ClickOnKeyBoard(GameObject*) {
    if (Text::IsBlank(contentInput->text))
        contentInput->SetFocus(true);
    else
        OnContentInputSubmint();
}

// A refused text stays in the input, so that it can be corrected.
void ChatView::OnContentInputSubmint() {
    if (ChatLogic::SendChat(contentInput->text)) contentInput->text.clear();
}

namespace {

void DrawWall(Painter& painter) {
    static const Mesh eaves = Decor::Eaves(-874.2f, 874.2f, 360, 30, 0.85f);
    Ink::DrawWall(painter, {0, 0}, {Screen::Full, 720}, Color::Bytes(252, 248, 239), Color::Bytes(232, 220, 196));
    painter.Draw(eaves);
    Ink::DrawWall(painter, {0, 308}, {Screen::Full, 26}, Ink::Black.WithAlpha(0.22f), Ink::Black.WithAlpha(0));
}

// The plum tree in front of the wall.
Mesh Plum() {
    Mesh tree;
    const auto branch = [&](const Ink::Polyline& way, float width, float to) {
        tree.Add(Ink::Line(Ink::Curve(way), width, Color::Bytes(58, 46, 42), 1, to));
    };
    branch({{60, -380}, {34, -250}, {52, -120}, {8, 10}, {-8, 110}, {-70, 190}}, 44, 0.16f);
    branch({{40, -140}, {-20, -70}, {-70, -50}, {-116, 6}}, 18, 0.12f);
    branch({{6, 20}, {80, 90}, {110, 170}}, 16, 0.15f);
    branch({{-24, 128}, {-90, 118}, {-150, 142}}, 12, 0.12f);
    branch({{-8, 100}, {30, 170}, {10, 240}}, 10, 0.15f);
    constexpr glm::vec2 places[] = {{-116, 10}, {-80, -34}, {-58, -52}, {-154, 146}, {-126, 122}, {-92, 120},
                                    {-70, 192}, {-44, 168}, {10, 238},  {20, 190},   {108, 166},  {88, 108},
                                    {60, 74},   {-30, -66}, {-96, 40},  {-14, 128},  {-172, 160}, {-58, 178}};
    int number = 0;
    for (const glm::vec2 place : places) {
        const float radius = 9 + 5 * Ink::SeededRandom(2, number);
        const Color petal =
            Color::Mix(Color::Bytes(206, 62, 60), Color::Bytes(240, 150, 140), Ink::SeededRandom(3, number++));
        const auto lobes = Ink::Oval(place, glm::vec2(radius * 0.62f), 5, static_cast<float>(number) * 57,
                                     static_cast<float>(number) * 57 + 360);
        for (const glm::vec2 lobe : lobes) tree.Add(Ink::Shape(Ink::Oval(lobe, glm::vec2(radius * 0.52f), 10), petal));
        tree.Add(Ink::Shape(Ink::Oval(place, glm::vec2(radius * 0.24f), 8), Color::Bytes(250, 214, 120)));
    }
    return tree;
}

// The inkstone with a brush on it.
void DrawInkstone(Painter& painter) {
    const Color slate = Color::Bytes(62, 60, 62), bamboo = Color::Bytes(196, 150, 84), hair = Color::Bytes(24, 22, 22);
    static const Mesh tip =
        Ink::Shape(Ink::Polyline{{-24, 8}, {-38, 10}, {-56, 5}, {-72, -3}, {-56, -6}, {-38, -8}, {-24, -7}}, hair);
    painter.Ellipse({4, -24}, {84, 14}, Ink::Black.WithAlpha(0.4f), Ink::Black.WithAlpha(0));
    painter.Box({0, -8}, {132, 42}, 12, Ink::Darker(slate, 0.5f));
    painter.Box({0, 0}, {132, 42}, 12, Ink::Lighter(slate, 0.2f), slate);
    painter.Ellipse({-12, 0}, {44, 14}, Color::Bytes(18, 16, 16), Color::Bytes(28, 26, 26));
    painter.Push({26, 16}, 24);
    painter.Box({62, -3}, {150, 10}, 5, Ink::Darker(bamboo, 0.5f));
    painter.Box({62, 0}, {150, 10}, 5, Ink::Lighter(bamboo, 0.3f), Ink::Darker(bamboo, 0.15f));
    for (const float x : {22.0f, 74.0f, 118.0f}) painter.Box({x, 0}, {3, 10}, 1, Ink::Darker(bamboo, 0.35f));
    painter.Box({-18, 0}, {14, 13}, 3, Ink::Red, Ink::Darker(Ink::Red, 0.3f));
    painter.Draw(tip);
    painter.Pop();
}

}  // namespace

static const Template<ChatItemView> chatItem("Prefabs/UI/ChatItemView", [](ChatItemView& item, Layout& ui) {
    ui.Size(Saying.x, Saying.y);
    // These widgets are positioned by ChatItemView::Show.
    item.stroke = ui.Apart(ui.Add<Brush>(400, 60));
    item.stroke->stroke = {.wet = 0.76f, .isSharp = true, .seed = 3};
    item.contentLb = ui.Apart(ui.Paragraph(25, LongestLine, 78));
    item.contentLb->maxLines = 2;
    item.nameLb = ui.Apart(ui.Label(18, 420, Theme::Soft));
    item.nameLb->gameObject->localPosition.y = 52;
    item.piece = ui.Apart(ui.Piece(2 * Radius));
});

static const Template<ChatView> chatWindow("Prefabs/UI/ChatWindow", [](ChatView& window, Layout& ui) {
    ui.Screen(window, [&] {
        auto* wall = ui.Add<OpaqueBackground>(Screen::Full, Screen::Full);
        wall->paint = DrawWall;
        wall->isDark = false;
        ui.AtEdge(Align::End, Align::End, 592, -40, [&] {
            ui.Add<Painting>(2, 2)->paint = [](Painter& painter) {
                static const Mesh plum = Plum();
                painter.Draw(plum);
            };
        });
        ui.At(-572, 240, [&] { ui.VerticalText("聊天", 56); });
        ui.At(-90, 225, [&] {
            window.contentInput = ui.Input(TextManger::AddFriendplaceHold, 780, 62);
            window.contentInput->fontSize = 24;
            window.contentInput->limit = Longest;
        });
        window.keyBoardBtn = ui.At(390, 226, [&] { ui.Add<Painting>(190, 90)->paint = DrawInkstone; });
        window.keyBoardBtn->name = "keyBoardBtn";
        const float half = Saying.x / 2 + 10;
        ui.Area({-68 - half, -Screen::Edge}, {-68 + half, 173}, [&] {
            ui.Scroll([&] { window.itemTable = ui.List<ChatItemView>("Prefabs/UI/ChatItemView", 1, {.gap = 4}); });
        });
        ui.Corner(window.closeBtn);
    });
});
