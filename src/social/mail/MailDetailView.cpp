#include "social/mail/MailDetailView.h"

#include "app/texts/TextManger.h"
#include "app/ui/AwardObj.h"
#include "app/ui/TipPool.h"
#include "platform/base/Text.h"
#include "platform/ui/Shapes.h"
#include "player/UserInfo.h"
#include "social/mail/MailInfo.h"
#include "social/mail/MailManager.h"

void MailDetailView::Init() {
    OnClick(getAttachmentBtn, {this, &MailDetailView::ClickOnAttachment});
    FullScreenWindow::Init();
}

void MailDetailView::Show(const std::shared_ptr<MailInfo>& info) {
    _curInfo = info;
    Listen(CustomEventType::MailInfoChange, &MailDetailView::OnMailChange);
    FullScreenWindow::Show();
    UpdateDisplay();
}

void MailDetailView::UpdateDisplay() {
    const std::string from = _curInfo->fromName();
    titleLb->text = _curInfo->title();
    contentLb->text = _curInfo->content();
    fromLb->text = from;
    fromLb->seal = Text::Substring(from, 0, 1);
    awardTable->Show(_curInfo->attachmentViewModel(),
                     [](AwardObj& award, const AwardViewModel& model) { award.Show(model); });
    attachmenObj->SetActive(_curInfo->AnyAttachment());
}

// The list is read anew all at once: whether the letter is still there is known when that is through.
void MailDetailView::OnMailChange(BaseEventBody&) {
    After(0, [this, info = _curInfo] {
        if (info && info == _curInfo && !UserInfo::mailManger->mailMap().Find(info->id())) Hide();
    });
}

void MailDetailView::ClickOnAttachment(GameObject*) {
    if (!_curInfo) return;
    _curInfo->GetAttachment({this, [this, info = _curInfo] { OnGetAttachment(info); }});
}

// An empty letter is thrown away, also when the player has closed it meanwhile.
void MailDetailView::OnGetAttachment(const std::shared_ptr<MailInfo>& info) {
    SimpleTip::ShowTip(TextManger::GetSuccess);
    info->burnAfterRead = true;
    if (IsShown() && info == _curInfo)
        ClickOnClose(closeBtn);
    else
        UserInfo::mailManger->DeleteMail(*info);
}

void MailDetailView::ClickOnClose(GameObject* go) {
    if (_curInfo && _curInfo->burnAfterRead) UserInfo::mailManger->DeleteMail(*_curInfo);
    _curInfo = nullptr;
    FullScreenWindow::ClickOnClose(go);
}

namespace {

constexpr glm::vec2 Paper{704, 600}, Page{640, 512};
constexpr float First = 88, Apart = 54;  // the columns: of the title, and of what follows

void DrawPaper(Painter& painter) {
    const Color line = Color::Bytes(196, 60, 50);
    painter.Shadow({6, -8}, Paper, 3, 16, Ink::Black.Faded(0.6f));
    painter.Box({0, 0}, Paper, 3, Color::Bytes(255, 250, 238), Color::Bytes(246, 236, 212));
    for (const float fold : {-117.0f, 117.0f}) {
        painter.Box({fold - 14, 0}, {28, Paper.y}, 0, Color::Bytes(120, 96, 60, 14));
        painter.Box({fold, 0}, {2, Paper.y}, 0, Color::Bytes(255, 255, 250, 90));
    }
    painter.Frame({0, 0}, Page + 12.0f, 0, 2.6f, line.Faded(0.85f));
    painter.Frame({0, 0}, Page, 0, 1.2f, line.Faded(0.85f));
    for (float x = Page.x / 2 - First; x > -Page.x / 2 + 20; x -= Apart) {
        painter.Line({x, Page.y / 2}, {x, -Page.y / 2}, 1.2f, 1.2f, line.Faded(0.5f));
    }
}

Mesh OpenedCloth() {
    const Color cloth = Color::Bytes(58, 72, 118);
    constexpr glm::vec2 corners[] = {{0, 200},    {70, 120},   {206, 36}, {232, 0},   {190, -44}, {84, -118}, {0, -186},
                                     {-84, -118}, {-190, -44}, {-232, 0}, {-206, 36}, {-70, 120}, {0, 200}};
    Ink::Way outline = Ink::Curve(corners);
    outline.pop_back();
    std::vector<Color> colors;
    for (const glm::vec2 point : outline) {
        const float light = std::clamp(0.5f + point.y / 360 - point.x / 700, 0.0f, 1.0f);
        colors.push_back(Color::Mix(Ink::Darker(cloth, 0.35f), Ink::Lighter(cloth, 0.16f), light));
    }
    Mesh mesh = Ink::Shape(outline, colors, 1.5f);
    const auto fold = [&](const Ink::Way& way) {
        mesh.Add(Ink::Line(Ink::Curve(way), 9, Ink::Darker(cloth, 0.5f).Faded(0.65f), 1, 0.1f));
    };
    for (const float side : {-1.0f, 1.0f}) {
        fold({{side * 214, 4}, {side * 150, 22}, {side * 96, 60}});
        fold({{side * 210, -6}, {side * 150, -34}, {side * 110, -70}});
    }
    fold({{0, 184}, {-14, 130}, {-40, 104}});
    fold({{0, -170}, {12, -126}, {40, -100}});
    Ink::Way hem;
    for (const glm::vec2 point : outline) hem.push_back(point * 0.94f);
    mesh.Add(Ink::Line(hem, 2, Ink::Gold.Faded(0.7f)));
    return mesh;
}

void DrawCloth(Painter& painter) {
    static const Mesh cloth = OpenedCloth();
    painter.Ellipse({0, -150}, {230, 40}, Ink::Black.WithAlpha(0.5f), Ink::Black.WithAlpha(0));
    painter.Draw(cloth);
}

}  // namespace

static const Template<MailDetailView> mailDetail("Prefabs/UI/MailDetailView", [](MailDetailView& window, Layout& ui) {
    ui.Screen(window, [&] {
        auto* shade = ui.Sprite(UIRoot::Width, UIRoot::Height, Skin::Black);
        shade->color = Ink::Night.WithAlpha(0.88f);
        ui.At(-206, 0, [&] {
            auto* paper = ui.Add<Painting>(Paper.x, Paper.y);
            paper->paint = DrawPaper;
            paper->isDark = false;
        });
        GameObject* paper = ui.Last();
        ui.On(paper, Page.x / 2 - First / 2, 0,
              [&] { window.titleLb = ui.UprightText(54, Page.y - 50, Color::Bytes(150, 34, 28)); });
        ui.On(paper, -(First - 54) / 2, 0, [&] {
            window.contentLb = ui.UprightText(40, Page.y - 40);
            window.contentLb->arrangement = nullptr;
            window.contentLb->size.x = Page.x - First - 54;
        });
        ui.On(paper, -Page.x / 2 + 30, -150, [&] { window.fromLb = ui.UprightText(36, 200); });
        window.attachmenObj = ui.At(393, 0, [&] {
            ui.Stack(480, 600, [&] {
                ui.At(0, 44, [&] { ui.Add<Painting>(464, 400)->paint = DrawCloth; });
                ui.At(0, 38, [&] {
                    window.awardTable = ui.List<AwardObj>("Prefabs/UI/MailAward", 3, {.width = 300, .height = 208});
                    window.awardTable->align = Align::Middle;
                });
                ui.At(0, -226, [&] { window.getAttachmentBtn = ui.Button("领取", 260, 76); });
                ui.Glow(window.getAttachmentBtn)->enabled = true;
            });
        });
        ui.Corner(window.closeBtn);
    });
});
