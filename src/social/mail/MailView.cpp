/*
 * Draws the list of mails as a rack of envelopes and opens a mail when it is clicked.
 * MailView::Show listens for mail changes and then requests the list; a change merely sets a flag,
 * and OnFrame rebuilds the rack from UserInfo::mailManger. MailItemView::Show fills one place of
 * the rack, or empties it if there is no mail. A click loads the detail first, and OnDetailReady
 * then opens MailDetailView. The templates at the end build the item and the window from the sizes
 * and painters at the top.
 */
#include "social/mail/MailView.h"

#include "app/GameFactory.h"
#include "city/MainCityManager.h"
#include "config/social/MailConfig.h"
#include "platform/base/Format.h"
#include "platform/base/Text.h"
#include "platform/ui/Label.h"
#include "platform/ui/Shapes.h"
#include "player/UserInfo.h"
#include "social/mail/MailDetailView.h"
#include "social/mail/MailInfo.h"
#include "social/mail/MailManager.h"

namespace {

constexpr glm::vec2 SlotSize{156, 300}, EnvelopeSize{120, 260};
// Height of the board in front of a mail, and distance by which read mails are lowered.
constexpr float BoardHeight = 62, ReadMailOffset = 22;

// A traditional envelope with a red label for the title, sealed if the mail is unread.
void DrawEnvelope(Painter& painter, bool isNew) {
    const Color paperColor = isNew ? Color::Bytes(252, 242, 218) : Color::Bytes(186, 172, 146);
    const float topY = EnvelopeSize.y / 2;
    // With topY = 130 the label's centre is at 130 - 46 - 86 = -2, the same offset at which the
    // template places the title.
    const glm::vec2 labelSize(78, 172), labelCenter(0, topY - 46 - labelSize.y / 2);
    painter.Shadow({3, 0}, EnvelopeSize, 4, 8, Ink::Black.Faded(0.6f));
    painter.Box({0, 0}, EnvelopeSize, 4, Ink::Lightened(paperColor, 0.15f), paperColor);
    painter.Box(labelCenter, labelSize, 3, Ink::Lightened(paperColor, 0.4f));
    painter.Frame(labelCenter, labelSize, 3, 2.6f, isNew ? Color::Bytes(190, 48, 40) : Color::Bytes(150, 104, 90));
    if (!isNew) {
        painter.Line({-58, topY - 14}, {58, topY - 14}, 1.2f, 1.2f, Ink::Darkened(paperColor, 0.25f));
        return;
    }
    // Built once and shared by the envelopes. This works because its colour is the fixed one of
    // new mails rather than paperColor.
    static const Mesh flapMesh = Ink::Shape(
        Ink::Polyline{
            {-60, topY - 1}, {60, topY - 1}, {60, topY - 10}, {10, topY - 30}, {-10, topY - 30}, {-60, topY - 10}},
        Ink::Darkened(Color::Bytes(252, 242, 218), 0.09f));
    painter.Draw(flapMesh);
    for (const float side : {-1.0f, 1.0f}) {
        painter.Line({side * 60, topY - 10}, {side * 10, topY - 30}, 1.4f, 1.4f, Ink::Darkened(paperColor, 0.35f));
    }
    // The seal's centre at topY - 27 lies over the tip of the flap at topY - 30.
    painter.Ellipse({0, topY - 27}, glm::vec2(17), Color::Bytes(208, 56, 46), Color::Bytes(164, 32, 28));
    painter.Ring({0, topY - 27}, glm::vec2(13.5f), 1.2f, Color::Bytes(255, 200, 180, 130));
    painter.Text({0, topY - 27}, "封", 18, Color::Bytes(255, 230, 214));
}

void DrawSlotBackground(Painter& painter) {
    painter.Box({0, 0}, SlotSize, 0, Color::Bytes(22, 18, 16), Color::Bytes(44, 36, 32));
}

void DrawShelfBoard(Painter& painter) {
    painter.Shadow({0, BoardHeight / 2}, {SlotSize.x, 8}, 0, 7, Ink::Black.Faded(0.5f));
    painter.Box({0, 0}, {SlotSize.x, BoardHeight}, 0, Color::Bytes(120, 88, 62), Color::Bytes(82, 58, 42));
    painter.Box({0, BoardHeight / 2 - 1}, {SlotSize.x, 2.5f}, 0, Color::Bytes(178, 138, 98));
}

// Wraps a long title into two columns.
std::string WrapIntoTwoColumns(const std::string& title) {
    constexpr int maxColumnLength = 6;
    const int titleLength = Text::Length(title);
    if (titleLength <= maxColumnLength) return title;
    // The first column gets the extra character of an odd length: 7 is split into 4 and 3. Longer
    // titles get longer columns, not a third one: 20 becomes 10 and 10.
    return Text::Substring(title, 0, (titleLength + 1) / 2) + "\n" + Text::Substring(title, (titleLength + 1) / 2);
}

}  // namespace

void MailItemView::OnCreate() {
    envelope->paint = [](Painter& painter) { DrawEnvelope(painter, true); };
}

void MailItemView::Show(const std::shared_ptr<MailInfo>& info) {
    // The board stays visible in an empty place, so the envelope is hidden and both labels on the
    // board are cleared before the return for null.
    envelope->gameObject->SetActive(info != nullptr);
    fromLb->text.clear();
    dateLb->text.clear();
    gameObject->name = info ? "Mail" + std::to_string(info->id()) : "MailItem";
    if (!info) return;
    // A read mail whose attachment hasn't been claimed still counts as new and keeps its seal.
    const bool isNew = info->AnyNewNotify();
    envelope->paint = [isNew](Painter& painter) { DrawEnvelope(painter, isNew); };
    // Gives 20 - 4 = 16 for a new mail and 16 - 22 = -6 for a read one. The board covers the
    // envelope's lower end, 26 units of a new mail and 48 of a read one.
    envelope->gameObject->Parent()->localPosition.y =
        (SlotSize.y - EnvelopeSize.y) / 2 - 4 - (isNew ? 0 : ReadMailOffset);
    // Tags are removed before wrapping, since they would count towards the length and could be cut
    // in two.
    title->text = WrapIntoTwoColumns(Label::WithoutTags(info->title()));
    title->color = isNew ? Ink::Black : Color::Bytes(74, 62, 50);
    fromLb->text = info->fromName();
    const DateParts date = info->getTime().Local();
    dateLb->text = Format("{0}/{1}", date.month, date.day);
}

void MailView::Show() {
    // Registered before the request below, so that changes caused by its reply are noticed.
    Listen(CustomEventType::MailInfoChange, &MailView::OnMailChange);
    FullScreenWindow::Show();
    RequestData();
}

void MailView::RequestData() {
    UserInfo::mailManger->RefreshMailList(nullptr);  // raises an event for each mail
}

// A reload raises an event for each mail, so the view is updated once per frame.
void MailView::OnFrame() {
    // The flag is cleared before the update, so a change reported during UpdateDisplay is kept for
    // the next frame.
    if (std::exchange(m_needsDisplayUpdate, false)) UpdateDisplay();
}

// Newest mails first. Empty places fill the rack up to the edge of the screen.
void MailView::UpdateDisplay() {
    std::vector<std::shared_ptr<MailInfo>> mails;
    for (const auto& [id, mail] : UserInfo::mailManger->mailMap()) mails.push_back(mail);
    // Stable, so mails with the same time keep their order from mailMap and don't swap places
    // between updates.
    std::ranges::stable_sort(mails, std::ranges::greater(), [](const auto& mail) { return mail->getTime().seconds; });
    noMailObj->SetActive(mails.empty());
    const auto showMail = [this](MailItemView& item, const std::shared_ptr<MailInfo>& mail) {
        item.Show(mail);
        // The handler holds its own pointer to the mail, which therefore stays valid if the mail
        // is deleted before the click.
        OnClick(item.gameObject, {this, [this, mail] { ClickOnItem(mail); }});
    };
    // Rounds up to whole shelves, with at least three: 22 mails give (22 + 6) / 7 = 4 shelves with
    // 28 places, and no mails give 3 shelves with 21 places.
    const size_t shelfCount = std::max<size_t>(3, (mails.size() + MailsPerShelf - 1) / MailsPerShelf);
    itemTable->Show(mails, showMail, shelfCount * MailsPerShelf);
}

void MailView::ClickOnItem(const std::shared_ptr<MailInfo>& info) {
    // Empty places have no mail and ignore the click. If the detail is loaded already, the mail
    // opens at once.
    if (info) info->GetDetail(UntilHidden(&MailView::OnDetailReady, info));
}

void MailView::OnDetailReady(std::shared_ptr<MailInfo> info) {
    MainCityManager::Open<MailDetailView>(info);
}

MailItemView* GameFactory::CreateMailItemView() {
    return CreateUIOBJ<MailItemView>("MailItem");
}

static const Template<MailItemView> mailItem("Prefabs/UI/MailItem", [](MailItemView& item, Layout& ui) {
    ui.Size(SlotSize.x, SlotSize.y);
    ui.At(0, 0, [&] { ui.Add<Painting>(SlotSize.x, SlotSize.y)->paint = DrawSlotBackground; });
    ui.At(0, (SlotSize.y - EnvelopeSize.y) / 2, [&] {
        item.envelope = ui.Add<Painting>(EnvelopeSize.x, EnvelopeSize.y);
        item.envelope->isDark = false;
    });
    ui.InFrontOf(item.envelope->gameObject, 0, -2, [&] { item.title = ui.VerticalText(30, 156); });
    ui.At(0, (BoardHeight - SlotSize.y) / 2, [&] {
        auto* shelfBoard = ui.Add<Painting>(SlotSize.x, BoardHeight);
        shelfBoard->paint = DrawShelfBoard;
        shelfBoard->isDark = true;
    });
    ui.InFrontOf(ui.Last(), 0, 11, [&] { item.fromLb = ui.Label(21, SlotSize.x - 14, Color::Bytes(255, 240, 208)); });
    ui.At(0, (BoardHeight - SlotSize.y) / 2 - 15,
          [&] { item.dateLb = ui.Label(18, SlotSize.x - 14, Color::Bytes(212, 188, 150)); });
    item.fromLb->alignment = item.dateLb->alignment = Label::Alignment::Middle;
});

static const Template<MailView> mailView("Prefabs/UI/MailView", [](MailView& window, Layout& ui) {
    constexpr glm::vec2 rackSize{1112, 660};
    ui.FullScreen(window, [&] {
        ui.Land();
        ui.At(-572, 240, [&] { ui.VerticalText("邮件", 56); });
        ui.At(66, -18, [&] { ui.Sprite(rackSize.x, rackSize.y, Skin::Lacquer); });
        ui.At(66, -18, [&] {
            // Seven places of 156 make 1092, which leaves 10 units of the rack free on either
            // side. The height of 644 shows two shelves of 300 and the top of a third.
            ui.Scroll({.width = MailView::MailsPerShelf * SlotSize.x, .height = rackSize.y - 16}, [&] {
                // Without a gap the boards of neighbouring places join into one long shelf.
                window.itemTable = ui.List<MailItemView>("Prefabs/UI/MailItem", MailView::MailsPerShelf, {.gap = 0});
            });
        });
        window.noMailObj = ui.At(66, 40, [&] { ui.Text("还没有信", 34, Theme::TextOnDark); });
        // Hidden until UpdateDisplay has found the list empty.
        window.noMailObj->SetActive(false);
        ui.CornerButtons(window.closeBtn);
    });
});
