/*
 * Shows the announcement as a letter beside an envelope that bears its title. The template at the
 * end creates the widgets and stores them in the window's fields, which OnCreate and Show then use
 * without null checks. Show fills in the texts each time, and Hide reports the closing through an
 * event. The letter and the envelope are painted by functions that the template assigns to
 * Painting widgets.
 */
#include "city/notice/NoticeWindow.h"

#include "app/EventManager.h"
#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "config/texts/TextConfig.h"
#include "platform/services/Device.h"
#include "platform/services/Settings.h"
#include "platform/ui/Painting.h"
#include "platform/ui/Plum.h"

namespace {

constexpr int titleId = 10000;
constexpr int contentId = 10001;

QQGroup OfficialChatGroup() {
    return {"官方1群", "官方1群", Settings::Text("communityGroupNumber"), Settings::Text("communityGroupAndroidUrl"),
            Settings::Text("communityGroupIOSUrl")};
}

}  // namespace

void NoticeWindow::OnCreate() {
    viewObj->SetActive(false);
    OnClick(joinQQGroupBtn, {this, &NoticeWindow::ClickOnJoin});
    FullScreenWindow::OnCreate();
}

void NoticeWindow::Show() {
    // Kept in the window, because ClickOnJoin needs the address later.
    _qqConfig = OfficialChatGroup();
    qqNumLabel->text = "官方群号:" + _qqConfig.GroupNum;
    noticeTitleLb->text = ConfigManager::textConfig.GetConfigByID(titleId);
    contentLb->text = ConfigManager::textConfig.GetConfigByID(contentId);
    contentLb->sealText = "群英";
    FullScreenWindow::Show();
}

void NoticeWindow::Hide() {
    // Tested before the base class hides the window. A call on a window that isn't shown queues no
    // event, so the closing isn't reported for a letter that nobody saw.
    if (IsShown()) EventManager::QueueSimpleEvent(CustomEventType::CloseNoticeWindow);
    FullScreenWindow::Hide();
}

void NoticeWindow::ClickOnJoin() {
    // If the address can't be opened, the player is told to search for the group number, which the
    // window displays.
    if (!Device::OpenAddress(_qqConfig.AndroidUrl)) SimpleTip::ShowTip("网页打不开，请在QQ中搜索群号加入");
}

// --- Widget template of this window: a letter with its envelope and a plum twig

static constexpr glm::vec2 LetterSize(720, 580), PageSize(648, 490), EnvelopeSize(196, 440);

static void DrawLetter(Painter& painter) {
    constexpr Color LineColor = Color::Bytes(196, 60, 50);
    constexpr float ColumnWidth = 54;
    painter.Shadow({6, -8}, LetterSize, 3, 18, Ink::Black.Faded(0.7f));
    painter.Box({0, 0}, LetterSize, 3, Color::Bytes(255, 250, 238), Color::Bytes(246, 236, 212));
    // At a third and two thirds of the width of 720. The shade lies to the left of each bright
    // line, which makes the fold look raised.
    for (const float x : {-120.0f, 120.0f}) {  // folds in the paper
        painter.Box({x - 14, 0}, {28, LetterSize.y}, 0, Color::Bytes(120, 96, 60, 16));
        painter.Box({x, 0}, {2, LetterSize.y}, 0, Color::Bytes(255, 255, 250, 110));
    }
    painter.Frame({0, 0}, PageSize + 24.0f, 0, 2.6f, LineColor.Faded(0.85f));
    painter.Frame({0, 0}, PageSize + 12.0f, 0, 1.2f, LineColor.Faded(0.85f));
    // The page width of 648 makes 12 columns of 54, so 11 lines separate them, from x = 270 to x =
    // -270. They extend 6 beyond the page at both ends to meet the inner frame.
    for (int i = 1; i < 12; ++i) {
        const float x = PageSize.x / 2 - ColumnWidth * static_cast<float>(i);
        painter.Line({x, PageSize.y / 2 + 6}, {x, -PageSize.y / 2 - 6}, 1.2f, 1.2f, LineColor.Faded(0.5f));
    }
}

static Mesh PaintFlap() {
    // These points fit an envelope of 196 by 440 around the origin: the sides are at 98 and the
    // top edge is just below 220. They have to change together with EnvelopeSize.
    Mesh mesh = Ink::Gradient({{-98, 219}, {98, 219}, {98, 196}, {16, 168}, {-16, 168}, {-98, 196}},
                              Color::Bytes(226, 200, 154), Color::Bytes(206, 176, 128));
    mesh.Add(Ink::Line({{-98, 196}, {-16, 168}, {16, 168}, {98, 196}}, 2, Color::Bytes(150, 118, 76)));
    Mesh twigMesh =
        Plum::PaintTwig({{150, -232}, {104, -214}, {62, -190}, {8, -186}, {-46, -204}, {-92, -192}}, 10, 3, 3);
    twigMesh.Add(Plum::PaintTwig({{64, -190}, {40, -160}, {6, -142}, {-20, -146}}, 6, 2, 4));
    twigMesh.Add(Plum::PaintTwig({{-20, -190}, {-44, -170}, {-74, -158}}, 5, 2, 5));
    constexpr glm::vec2 BlossomPositions[] = {{18, -146},  {-22, -148}, {-78, -158}, {-96, -192},
                                              {-40, -200}, {32, -184},  {88, -200}};
    // The bound is the number of entries in BlossomPositions. Blossoms 0, 3 and 6 are larger than
    // the others.
    for (int i = 0; i < 7; ++i) {
        twigMesh.Add(Plum::PaintBlossom(BlossomPositions[i], i % 3 == 0 ? 23.0f : 17.0f, Plum::Red,
                                        40.0f * static_cast<float>(i)));
    }
    for (const glm::vec2 budPosition :
         {glm::vec2(-56, -180), glm::vec2(112, -218), glm::vec2(54, -166), glm::vec2(-112, -188)}) {
        twigMesh.Add(Plum::PaintBud(budPosition, 6));
    }
    // The shift moves the whole twig with its blossoms and buds. Its thick end then lies at (156,
    // -258), beyond the lower right corner of the envelope at (98, -220).
    mesh.Add(Ink::Translated(twigMesh, {6, -26}));
    return mesh;
}

static void DrawEnvelope(Painter& painter) {
    static const Mesh flapMesh = PaintFlap();
    painter.Shadow({5, -8}, EnvelopeSize, 4, 16, Ink::Black.Faded(0.7f));
    painter.Box({0, 0}, EnvelopeSize, 4, Color::Bytes(236, 214, 172), Color::Bytes(214, 186, 140));
    painter.Box({0, -10}, {112, 336}, 3, Color::Bytes(255, 246, 226));
    painter.Frame({0, -10}, {112, 336}, 3, 4, Ink::Red);
    // Comes after the label, so that the twig lies across it, and before the seal, which covers
    // the lower edge of the flap at y = 168.
    painter.Draw(flapMesh);
    painter.Ellipse({0, 172}, glm::vec2(24), Color::Bytes(214, 62, 50), Color::Bytes(160, 30, 26));
    painter.Ring({0, 172}, glm::vec2(19), 1.4f, Color::Bytes(255, 200, 180, 140));
    painter.Text({0, 172}, "封", 23, Color::Bytes(255, 230, 214));
}

static const Template<NoticeWindow> notice("Prefabs/UI/NoticeWindow", [](NoticeWindow& window, Layout& ui) {
    ui.FullScreen(window, [&] {
        auto* darkOverlay = ui.Sprite(Screen::Full, Screen::Full, Skin::Black);
        darkOverlay->color = Color::Bytes(30, 22, 18, 176);
        ui.At(-136, 6, [&] {
            ui.Stack(LetterSize.x, LetterSize.y, [&] {
                auto* letterPaper = ui.Add<Painting>(LetterSize.x, LetterSize.y);
                letterPaper->paint = DrawLetter;
                letterPaper->isDark = false;
                ui.At(-4, 0, [&] { window.contentLb = ui.IgnoreLayout(ui.VerticalText(40, PageSize.y)); });
                // The text was created with a height only; this gives it the full width of the
                // ruled page.
                window.contentLb->size.x = PageSize.x;
            });
        });
        ui.At(392, 76, [&] {
            ui.Stack(EnvelopeSize.x, EnvelopeSize.y, [&] {
                auto* envelope = ui.Add<Painting>(EnvelopeSize.x, EnvelopeSize.y);
                envelope->paint = DrawEnvelope;
                envelope->isDark = false;
                // The title spans y = 141 to -169. This keeps it inside the red frame, which spans
                // 158 to -178, and below the seal, which ends at 148.
                ui.At(0, -14, [&] { window.noticeTitleLb = ui.VerticalText(56, 310); });
            });
        });
        ui.At(402, -194, [&] {
            ui.Background(Skin::Note, {.padding = 8},
                          [&] { window.qqNumLabel = ui.CenteredLabel(21, 236, Theme::TextOnDark); });
        });
        ui.At(402, -256, [&] { window.joinQQGroupBtn = ui.Button("加入群聊", 230, 64, Style::Jade); });
        ui.CornerButtons(window.closeBtn);
    });
});
