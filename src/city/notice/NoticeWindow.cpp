#include "city/notice/NoticeWindow.h"

#include "app/EventManager.h"
#include "config/ConfigManager.h"
#include "config/texts/TextConfig.h"
#include "platform/services/Device.h"
#include "platform/services/Settings.h"
#include "platform/ui/Painting.h"
#include "platform/ui/Plum.h"

namespace {

constexpr int titleId = 10000;
constexpr int contentId = 10001;

QQGroup OfficialGroup() {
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
    _qqConfig = OfficialGroup();
    qqNumLabel->text = "官方群号:" + _qqConfig.GroupNum;
    noticeTitleLb->text = ConfigManager::textConfig.GetConfigByID(titleId);
    contentLb->text = ConfigManager::textConfig.GetConfigByID(contentId);
    contentLb->seal = "群英";
    FullScreenWindow::Show();
}

void NoticeWindow::Hide() {
    if (IsShown()) EventManager::QueueSimpleEvent(CustomEventType::CloseNoticeWindow);
    FullScreenWindow::Hide();
}

void NoticeWindow::ClickOnJoin(GameObject*) {
    if (!_qqConfig.AndroidUrl.empty()) Device::OpenAddress(_qqConfig.AndroidUrl);
}

// --- Widget template of this window: a letter with its envelope and a plum twig

static constexpr glm::vec2 Letter(720, 580), Page(648, 490), Envelope(196, 440);

static void DrawLetter(Painter& painter) {
    constexpr Color Line = Color::Bytes(196, 60, 50);
    constexpr float Column = 54;
    painter.Shadow({6, -8}, Letter, 3, 18, Ink::Black.Faded(0.7f));
    painter.Box({0, 0}, Letter, 3, Color::Bytes(255, 250, 238), Color::Bytes(246, 236, 212));
    for (const float x : {-120.0f, 120.0f}) {  // folds in the paper
        painter.Box({x - 14, 0}, {28, Letter.y}, 0, Color::Bytes(120, 96, 60, 16));
        painter.Box({x, 0}, {2, Letter.y}, 0, Color::Bytes(255, 255, 250, 110));
    }
    painter.Frame({0, 0}, Page + 24.0f, 0, 2.6f, Line.Faded(0.85f));
    painter.Frame({0, 0}, Page + 12.0f, 0, 1.2f, Line.Faded(0.85f));
    for (int i = 1; i < 12; ++i) {
        const float x = Page.x / 2 - Column * static_cast<float>(i);
        painter.Line({x, Page.y / 2 + 6}, {x, -Page.y / 2 - 6}, 1.2f, 1.2f, Line.Faded(0.5f));
    }
}

static Mesh PaintFlap() {
    Mesh mesh = Ink::Gradient({{-98, 219}, {98, 219}, {98, 196}, {16, 168}, {-16, 168}, {-98, 196}},
                              Color::Bytes(226, 200, 154), Color::Bytes(206, 176, 128));
    mesh.Add(Ink::Line({{-98, 196}, {-16, 168}, {16, 168}, {98, 196}}, 2, Color::Bytes(150, 118, 76)));
    Mesh twig = Plum::Twig({{150, -232}, {104, -214}, {62, -190}, {8, -186}, {-46, -204}, {-92, -192}}, 10, 3, 3);
    twig.Add(Plum::Twig({{64, -190}, {40, -160}, {6, -142}, {-20, -146}}, 6, 2, 4));
    twig.Add(Plum::Twig({{-20, -190}, {-44, -170}, {-74, -158}}, 5, 2, 5));
    constexpr glm::vec2 Blossoms[] = {{18, -146},  {-22, -148}, {-78, -158}, {-96, -192},
                                      {-40, -200}, {32, -184},  {88, -200}};
    for (int i = 0; i < 7; ++i) {
        twig.Add(Plum::Blossom(Blossoms[i], i % 3 == 0 ? 23.0f : 17.0f, Plum::Red, 40.0f * static_cast<float>(i)));
    }
    for (const glm::vec2 bud :
         {glm::vec2(-56, -180), glm::vec2(112, -218), glm::vec2(54, -166), glm::vec2(-112, -188)}) {
        twig.Add(Plum::Bud(bud, 6));
    }
    mesh.Add(Ink::Moved(twig, {6, -26}));
    return mesh;
}

static void DrawEnvelope(Painter& painter) {
    static const Mesh flap = PaintFlap();
    painter.Shadow({5, -8}, Envelope, 4, 16, Ink::Black.Faded(0.7f));
    painter.Box({0, 0}, Envelope, 4, Color::Bytes(236, 214, 172), Color::Bytes(214, 186, 140));
    painter.Box({0, -10}, {112, 336}, 3, Color::Bytes(255, 246, 226));
    painter.Frame({0, -10}, {112, 336}, 3, 4, Ink::Red);
    painter.Draw(flap);
    painter.Ellipse({0, 172}, glm::vec2(24), Color::Bytes(214, 62, 50), Color::Bytes(160, 30, 26));
    painter.Ring({0, 172}, glm::vec2(19), 1.4f, Color::Bytes(255, 200, 180, 140));
    painter.Text({0, 172}, "封", 23, Color::Bytes(255, 230, 214));
}

static const Template<NoticeWindow> notice("Prefabs/UI/NoticeWindow", [](NoticeWindow& window, Layout& ui) {
    ui.Screen(window, [&] {
        auto* shade = ui.Sprite(Screen::Full, Screen::Full, Skin::Black);
        shade->color = Color::Bytes(30, 22, 18, 176);
        ui.At(-136, 6, [&] {
            ui.Stack(Letter.x, Letter.y, [&] {
                auto* paper = ui.Add<Painting>(Letter.x, Letter.y);
                paper->paint = DrawLetter;
                paper->isDark = false;
                ui.At(-4, 0, [&] { window.contentLb = ui.Apart(ui.VerticalText(40, Page.y)); });
                window.contentLb->size.x = Page.x;
            });
        });
        ui.At(392, 76, [&] {
            ui.Stack(Envelope.x, Envelope.y, [&] {
                auto* envelope = ui.Add<Painting>(Envelope.x, Envelope.y);
                envelope->paint = DrawEnvelope;
                envelope->isDark = false;
                ui.At(0, -14, [&] { window.noticeTitleLb = ui.VerticalText(56, 310); });
            });
        });
        ui.At(402, -194, [&] {
            ui.Ground(Skin::Note, {.padding = 8}, [&] { window.qqNumLabel = ui.Centred(21, 236, Theme::OnDark); });
        });
        ui.At(402, -256, [&] { window.joinQQGroupBtn = ui.Button("加入群聊", 230, 64, Style::Jade); });
        ui.Corner(window.closeBtn);
    });
});
