/*
 * Shows one mail as a vertical letter with its attachment beside it, and deletes the mail once the
 * attachment is claimed. Show stores the mail in _curInfo, from which UpdateDisplay fills the
 * view. Claiming sets burnAfterRead, and closing deletes a mail marked that way. Replies and
 * events can arrive after the player has moved on, so the callbacks hold their own pointer to the
 * mail and compare it with _curInfo.
 */
#include "social/mail/MailDetailView.h"

#include <cmath>

#include "app/texts/TextManger.h"
#include "app/ui/AwardObj.h"
#include "app/ui/TipPool.h"
#include "platform/base/Text.h"
#include "platform/ui/Decor.h"
#include "player/UserInfo.h"
#include "social/mail/MailInfo.h"
#include "social/mail/MailManager.h"

void MailDetailView::Init() {
    OnClick(getAttachmentBtn, {this, &MailDetailView::ClickOnAttachment});
    FullScreenWindow::Init();
}

void MailDetailView::Show(const std::shared_ptr<MailInfo>& info) {
    // Set before the base class shows the window, because UpdateDisplay reads _curInfo without a
    // null check. info must therefore not be null.
    _curInfo = info;
    Listen(CustomEventType::MailInfoChange, &MailDetailView::OnMailChange);
    FullScreenWindow::Show();
}

void MailDetailView::UpdateDisplay() {
    const std::string senderName = _curInfo->fromName();
    titleLb->text = _curInfo->title();
    contentLb->text = _curInfo->content();
    fromLb->text = senderName;
    // The seal carries the first character of the name. Tags are removed first, or it could show
    // the start of a tag instead.
    fromLb->sealText = Text::Substring(Label::WithoutTags(senderName), 0, 1);
    ShowAwards(_curInfo->attachmentViewModel());
    attachmenObj->SetActive(_curInfo->AnyAttachment());
}

static constexpr glm::vec2 RewardAreaSize{438, 396};  // space for rewards above the button

// A few rewards lie on a cloth, more of them in a box as large as necessary. They become smaller if it would outgrow
// the space above the button.
void MailDetailView::ShowAwards(const AwardViewModel::List& awards) {
    constexpr size_t MaxRewardsOnCloth = 6, RewardsPerRow = 5;
    const bool fitsOnCloth = awards.size() <= MaxRewardsOnCloth;
    // The cast avoids integer division, which would drop a partly filled row: 7 rewards make 1.4,
    // so 2 rows and a height of 200. 20 rewards would need 400 and are limited to 396.
    const float rowCount = std::ceil(static_cast<float>(awards.size()) / RewardsPerRow);
    awardTable->SetAvailableSize(fitsOnCloth ? glm::vec2(268, 200)
                                             : glm::vec2(RewardAreaSize.x, std::min(100 * rowCount, RewardAreaSize.y)));
    fewRewardsCloth->SetActive(fitsOnCloth);
    manyRewardsBox->gameObject->SetActive(!fitsOnCloth);
    manyRewardsBox->size = awardTable->size + 30.0f;
    awardTable->Show(awards, &AwardObj::Show);
}

// Closes the view if its mail was deleted. A reload raises this event once per mail, so the check waits for the next
// frame.
void MailDetailView::OnMailChange() {
    After(0, [this, info = _curInfo] {
        // By the next frame the view may be closed or show another mail; then it must stay as it
        // is. The lookup goes by id, so a mail that was reloaded as a new object still counts as
        // present.
        if (info && info == _curInfo && !UserInfo::mailManger->mailMap().Find(info->id())) Hide();
    });
}

void MailDetailView::ClickOnAttachment() {
    if (!_curInfo) return;
    // The callback keeps its own pointer, so the reply is credited to the mail that was clicked,
    // even if _curInfo has changed by then.
    _curInfo->GetAttachment({this, [this, info = _curInfo] { OnGetAttachment(info); }});
}

// Deletes the mail after its attachment was claimed, even if the player has closed it.
void MailDetailView::OnGetAttachment(const std::shared_ptr<MailInfo>& info) {
    SimpleTip::ShowTip(TextManger::GetSuccess);
    // Has to be set before ClickOnClose, which deletes the mail just if it finds this mark. The
    // other branch deletes it directly, so a single deletion happens either way.
    info->burnAfterRead = true;
    if (IsShown() && info == _curInfo)
        ClickOnClose(closeBtn);
    else
        UserInfo::mailManger->DeleteMail(*info);
}

void MailDetailView::ClickOnClose(GameObject* go) {
    if (_curInfo && _curInfo->burnAfterRead) UserInfo::mailManger->DeleteMail(*_curInfo);
    // Clearing this also stops a check still pending from OnMailChange, which compares its mail
    // with _curInfo, from hiding the window again.
    _curInfo = nullptr;
    FullScreenWindow::ClickOnClose(go);
}

namespace {

constexpr glm::vec2 PaperSize{704, 600}, PageSize{640, 512};
constexpr float TitleColumnWidth = 88, ColumnSpacing = 54;  // x of the title's column, and the distance between columns

void DrawPaper(Painter& painter) {
    const Color lineColor = Color::Bytes(196, 60, 50);
    Ink::DrawLight(painter, {0, 0}, PaperSize * 1.1f, Ink::Light.WithAlpha(0.5f));
    painter.Shadow({6, -8}, PaperSize, 3, 16, Ink::Black.Faded(0.6f));
    painter.Box({0, 0}, PaperSize, 3, Color::Bytes(255, 250, 238), Color::Bytes(246, 236, 212));
    for (const float foldX : {-117.0f, 117.0f}) {
        painter.Box({foldX - 14, 0}, {28, PaperSize.y}, 0, Color::Bytes(120, 96, 60, 14));
        painter.Box({foldX, 0}, {2, PaperSize.y}, 0, Color::Bytes(255, 255, 250, 90));
    }
    painter.Frame({0, 0}, PageSize + 12.0f, 0, 2.6f, lineColor.Faded(0.85f));
    painter.Frame({0, 0}, PageSize, 0, 1.2f, lineColor.Faded(0.85f));
    // The lines run from x 232, the edge of the title's column, in steps of 54 down to -254. The
    // next, -308, would fall too close to the frame at -320.
    for (float x = PageSize.x / 2 - TitleColumnWidth; x > -PageSize.x / 2 + 20; x -= ColumnSpacing) {
        painter.Line({x, PageSize.y / 2}, {x, -PageSize.y / 2}, 1.2f, 1.2f, lineColor.Faded(0.5f));
    }
}

}  // namespace

static const Template<MailDetailView> mailDetail("Prefabs/UI/MailDetailView", [](MailDetailView& window, Layout& ui) {
    ui.FullScreen(window, [&] {
        auto* darkOverlay = ui.Sprite(Screen::Full, Screen::Full, Skin::Black);
        darkOverlay->color = Ink::Night;
        ui.At(-206, 0, [&] {
            auto* paperPainting = ui.Add<Painting>(PaperSize.x, PaperSize.y);
            paperPainting->paint = DrawPaper;
            paperPainting->isDark = false;
        });
        GameObject* paperObj = ui.Last();
        ui.InFrontOf(paperObj, PageSize.x / 2 - TitleColumnWidth / 2, 0,
                     [&] { window.titleLb = ui.VerticalText(54, PageSize.y - 50, Color::Bytes(150, 34, 28)); });
        // The content is 640 - 88 - 54 = 498 wide around x -17, so it spans -266 to 232: it ends
        // at the title's column on the right and leaves 54 on the left for the sender.
        ui.InFrontOf(paperObj, -(TitleColumnWidth - 54) / 2, 0, [&] {
            window.contentLb = ui.IgnoreLayout(ui.VerticalText(40, PageSize.y - 40));
            window.contentLb->size.x = PageSize.x - TitleColumnWidth - 54;
        });
        ui.InFrontOf(paperObj, -PageSize.x / 2 + 30, -150, [&] { window.fromLb = ui.VerticalText(36, 200); });
        // Parent of both the rewards and the button, so UpdateDisplay hides them together for a
        // mail without an attachment.
        window.attachmenObj = ui.At(393, 0, [&] {
            ui.Stack(480, 600, [&] {
                ui.At(0, 50, [&] {
                    ui.Stack(RewardAreaSize.x, RewardAreaSize.y, [&] {
                        window.fewRewardsCloth = ui.Add<Painting>(464, 386)->gameObject;
                        window.fewRewardsCloth->Get<Painting>()->paint = [](Painter& painter) {
                            Decor::DrawCloth(painter, {464, 386});
                        };
                        window.manyRewardsBox = ui.Sprite(RewardAreaSize.x, RewardAreaSize.y, Skin::Lacquer);
                        window.awardTable = Repeater<AwardObj>::Make(
                            ui, "Prefabs/UI/MailAward",
                            {.width = RewardAreaSize.x, .height = RewardAreaSize.y, .gap = 4, .align = Align::Middle});
                    });
                });
                ui.At(0, -226, [&] { window.getAttachmentBtn = ui.Button("领取", 260, 76); });
                ui.Glow(window.getAttachmentBtn)->enabled = true;
            });
        });
        ui.CornerButtons(window.closeBtn);
    });
});
