#include "social/rank/AllRankWindow.h"

#include "modes/arena/EnemyZhenRongWindow.h"
#include "net/Net.h"
#include "net/records/NetZhenRongInfo.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Shapes.h"
#include "player/UserInfo.h"

namespace {

struct Roll {
    const char* tab;
    const char* title;
    const char* score;  // label of the score; null if the list has only ranks
};
constexpr std::array<Roll, RankManager::Lists> Rolls = {{{"等级", "等级榜", "等级"},
                                                         {"竞技场", "竞技榜", nullptr},
                                                         {"群英会", "群英榜", "积分"},
                                                         {"战力", "战力榜", "战力"},
                                                         {"洗劫", "洗劫榜", "洗劫"},
                                                         {"地主", "地主榜", "抓捕"}}};

constexpr glm::vec2 Place{92, 496}, Silk{1000, 560};
constexpr Color Brown = Color::Bytes(110, 70, 30), Title = Color::Bytes(150, 34, 28);
constexpr int Medals = 3;

}  // namespace

void RankItemView::Show(const RankModel::RankItem& rankData, bool hasScore) {
    static constexpr const char* names[] = {"rank1", "rank2", "rank3"};
    gameObject->name = "RankItem" + std::to_string(rankData.ranking);
    const bool isTop = rankData.ranking >= 1 && rankData.ranking <= Medals;
    medal->gameObject->SetActive(isTop);
    rankingLb->gameObject->SetActive(!isTop);
    if (isTop) medal->name = names[rankData.ranking - 1];
    rankingLb->text = std::to_string(rankData.ranking);
    headIconLb->name = rankData.headIcon;
    nickNameLb->text = rankData.nickName;
    nickNameLb->fontSize = isTop ? 44 : 36;
    scoreLb->text = hasScore ? std::to_string(rankData.score) : "";
    scoreLb->color = isTop ? Title : Brown;
    ring->gameObject->SetActive(rankData.userId == UserInfo::RoleId);
}

void AllRankWindow::Init() {
    selectMenu->Init({this, &AllRankWindow::OnTagMenu});
    FullScreenWindow::Init();
}

void AllRankWindow::UpdateDisplay() {
    selectMenu->ShowPage();
}

void AllRankWindow::Hide() {
    TargetZhenRongWindow->Hide();
    FullScreenWindow::Hide();
}

void AllRankWindow::OnTagMenu(int curIndex, int preIndex) {
    const auto type = static_cast<RankType>(curIndex - 1);
    titleLb->text = Rolls[static_cast<size_t>(type)].title;
    if (curIndex != preIndex) {
        table->Clear();  // scrolls back to the first entry
        myRankBg->SetActive(false);
    }
    if (!UserInfo::rankManager->IsNeedRefreshRank(type)) return ShowDone(type);
    const Handler<RankType> onDone = UntilHidden(&AllRankWindow::ShowDone);
    UserInfo::rankManager->SendRankReqByRankType(type, {this, [onDone, type] { onDone(type); }});
}

// Called when a list was loaded. Does nothing if the player has chosen another list meanwhile; the loaded one is
// cached.
void AllRankWindow::ShowDone(RankType type) {
    if (selectMenu->CurIndex() != static_cast<int>(type) + 1) return;
    const Roll& roll = Rolls[static_cast<size_t>(type)];
    const RankModel& model = UserInfo::rankManager->Model(type);
    myRankBg->SetActive(model.isMyRankingExist);
    myPiece->name = UserInfo::UserIcon;
    myRankLb->text = std::to_string(model.myRanking);
    myScoreBg->SetActive(roll.score != nullptr);
    if (roll.score) myScoreTitle->text = roll.score;
    myScoreLb->text = std::to_string(model.myScore);
    table->Show(model.rankItemList, [this, hasScore = roll.score != nullptr](RankItemView& row, const auto& item) {
        row.Show(item, hasScore);
        OnClick(row.gameObject, {this, [this, id = item.userId](GameObject*) { ShowTargetZhenRong(id); }});
    });
}

void AllRankWindow::ShowTargetZhenRong(int userId) {
    Net::Send(ActionType::ArenaTargetZhenRong, UntilHidden(&AllRankWindow::OnZhenRong),
              ActionParam().Int("targetId", userId));
}

void AllRankWindow::OnZhenRong(ActionResult* result) {
    TargetZhenRongWindow->Show(result->Record<NetPlayerZhenInfo>("playerZhenRong"));
}

namespace {

Mesh Bricks() {
    constexpr float High = 34, Wide = 92;
    Mesh wall;
    for (int row = -4; row < 25; ++row) {
        for (int i = -4; i < 16; ++i) {
            const float x = -500 + Wide * static_cast<float>(i) - (row % 2 ? Wide / 2 : 0);
            const float y = 350 - High * static_cast<float>(row);
            const Color brick = Color::Mix(Color::Bytes(118, 124, 122), Color::Bytes(146, 148, 140),
                                           Ink::SeededRandom(3, std::abs(row * 40 + i)));
            wall.Add(Ink::Gradient({{x, y}, {x + Wide - 3, y}, {x + Wide - 3, y - High + 3}, {x, y - High + 3}},
                                   Ink::Lighter(brick, 0.08f), Ink::Darker(brick, 0.08f)));
        }
    }
    return wall;
}

void DrawCityWall(Painter& painter) {
    static const Mesh bricks = Bricks();
    Ink::DrawWall(painter, {0, 0}, {Screen::Full, 720}, Color::Bytes(98, 102, 100), Color::Bytes(84, 84, 80));
    painter.Draw(bricks);
    Ink::DrawWall(painter, {0, 0}, {Screen::Full, 720}, Color::Bytes(255, 236, 190, 40), Color::Bytes(40, 34, 30, 70));
}

// The plaster behind the tabs, up to the left edge of the screen.
void DrawPlaster(Painter& painter) {
    Ink::DrawWall(painter, {-40, 0}, {212, 720}, Color::Bytes(246, 238, 221), Color::Bytes(226, 212, 182));
}

// The rod at the end of the silk scroll.
void DrawRod(Painter& painter, float x, float width) {
    const Color silk = Color::Bytes(240, 204, 118);
    painter.Shadow({x + 6, -6}, {width, Silk.y}, 4, 10, Ink::Black.Faded(0.4f));
    for (const float side : {-1.0f, 1.0f}) {
        const float edge = x + side * width / 2, half = Silk.y / 2;
        const Color light = Ink::Lighter(silk, 0.25f), dark = Ink::Darker(silk, 0.38f);
        painter.Fan(std::array{glm::vec2(x, half), glm::vec2(edge, half), glm::vec2(edge, -half), glm::vec2(x, -half)},
                    std::array{light, dark, dark, light});
        painter.Box({x, side * (half + 12)}, {width * 0.5f, 26}, 4, Color::Bytes(120, 44, 36),
                    Color::Bytes(70, 28, 24));
        painter.Ellipse({x, side * (half + 26)}, {width * 0.36f, 8}, Color::Bytes(240, 196, 104),
                        Color::Bytes(176, 124, 44));
    }
}

void DrawSilk(Painter& painter) {
    painter.Shadow({4, -10}, Silk, 2, 14, Ink::Black.Faded(0.5f));
    painter.Box({0, 0}, Silk, 0, Color::Bytes(250, 222, 148), Color::Bytes(228, 186, 100));
    for (const float side : {-1.0f, 1.0f}) {  // brocade borders of the scroll
        painter.Box({0, side * (Silk.y / 2 - 15)}, {Silk.x, 30}, 0, Color::Bytes(150, 40, 34),
                    Color::Bytes(120, 32, 28));
        for (float x = 20 - Silk.x / 2; x < Silk.x / 2; x += 36) {
            painter.Push({x, side * (Silk.y / 2 - 15)}, 45);
            painter.Frame({0, 0}, {13, 13}, 2, 1.6f, Color::Bytes(232, 186, 96, 190));
            painter.Pop();
        }
    }
}

// The dry brush stroke around the player's own name.
Mesh Ring() {
    constexpr int Steps = 160, Dry = 140;
    const auto bent = [](float part, float power) { return std::copysign(std::pow(std::abs(part), power), part); };
    Ink::Polyline way;
    for (int i = 0; i <= Steps; ++i) {
        const float part = static_cast<float>(i) / Steps, angle = 2 + part * 6.72f, out = 1 + 0.05f * part;
        way.emplace_back(bent(std::cos(angle), 0.62f) * 42 * out, bent(std::sin(angle), 0.5f) * 230 * out);
    }
    Mesh ring = Ink::Paint(std::span(way).first(Dry), {.width = 9, .wet = 1, .from = 1, .to = 0.8f, .seed = 4});
    ring.Add(Ink::Paint(std::span(way).subspan(Dry - 3), {.width = 7, .wet = 0.2f, .isRound = false, .seed = 4}));
    return Ink::Tinted(ring, Color::Bytes(196, 40, 34));
}

}  // namespace

static const Template<RankItemView> rankItemView("Prefabs/UI/RankItemView", [](RankItemView& item, Layout& ui) {
    ui.Size(Place.x, Place.y);
    ui.At(0, 0, [&] {
        ui.Add<Painting>(Place.x, Place.y)->paint = [](Painter& painter) {
            painter.Line({-Place.x / 2, 236}, {-Place.x / 2, -236}, 1.2f, 1.2f, Color::Bytes(150, 60, 40, 90));
        };
    });
    ui.At(0, 206, [&] { item.medal = ui.Sprite(58, 58); });
    ui.At(0, 206, [&] { item.rankingLb = ui.Label(34, Place.x - 10, Brown); });
    ui.At(0, 140, [&] { item.headIconLb = ui.Sprite(60, 60); });
    ui.At(0, -40, [&] { item.nickNameLb = ui.VerticalText(36, 280); });
    ui.At(0, -212, [&] { item.scoreLb = ui.Label(26, Place.x - 8, Brown); });
    item.rankingLb->alignment = item.scoreLb->alignment = Label::Alignment::Middle;
    ui.At(0, 0, [&] {
        item.ring = ui.Add<Painting>(Place.x, Place.y);
        item.ring->paint = [](Painter& painter) {
            static const Mesh ring = Ring();
            painter.Draw(ring);
        };
    });
});

static const Template<AllRankWindow> allRankWindow("Prefabs/UI/AllRankWindow", [](AllRankWindow& window, Layout& ui) {
    ui.Screen(window, [&] {
        auto* wall = ui.Add<OpaqueBackground>(Screen::Full, Screen::Full);
        wall->paint = DrawCityWall;
        wall->isDark = true;
        ui.AtEdge(Align::Start, Align::Middle, -574, 0, [&] {
            auto* plaster = ui.Add<Painting>(132, Screen::Full);
            plaster->paint = DrawPlaster;
            plaster->isDark = false;
        });
        ui.AtEdge(Align::Start, Align::Middle, -574, 254, [&] { ui.VerticalText("排行", 56); });
        ui.AtEdge(Align::Start, Align::Middle, -574, -30, [&] {
            ui.Column({.gap = 10}, [&] {
                std::vector<std::string> tabs;
                for (const Roll& roll : Rolls) tabs.emplace_back(roll.tab);
                window.selectMenu = TagMenu::Build(ui, tabs, 108, 60);
            });
        });
        ui.At(48, 26, [&] {
            auto* silk = ui.Add<Painting>(Silk.x, Silk.y);
            silk->paint = DrawSilk;
            silk->isDark = false;
        });
        ui.At(488, 100, [&] { window.titleLb = ui.VerticalText(62, 300, Title); });
        ui.At(-6, 26, [&] {
            auto* roll = ui.Scroll({.width = 884, .height = Place.y}, [&] {
                window.table = ui.List<RankItemView>("Prefabs/UI/RankItemView", 0, {.gap = 0});
            });
            roll->horizontal = roll->fromRight = true;
        });
        ui.At(48, 26, [&] {
            ui.Add<Painting>(2, 2)->paint = [](Painter& painter) {
                DrawRod(painter, -Silk.x / 2, 56);
                DrawRod(painter, Silk.x / 2 + 6, 26);
            };
        });
        window.myRankBg = ui.At(-130, -318, [&] {
            ui.Brush({.width = 560, .height = 58, .padding = 6}, [&] {
                ui.Row({.width = 420, .height = 46, .gap = 12}, [&] {
                    ui.Space(56);
                    ui.Text("我的名次", 26, Theme::OnDark);
                    window.myRankLb = ui.Label(30, 90, Ink::Light);
                    ui.Row({.gap = 12}, [&] {
                        window.myScoreBg = ui.Here();
                        window.myScoreTitle = ui.Label(26, 56, Theme::OnDark);
                        window.myScoreLb = ui.Label(28, 110, Theme::OnDark);
                    });
                });
            });
            ui.At(-280, 0, [&] { window.myPiece = ui.Piece(76); });
        });
        ui.At(520, -318, [&] { ui.Text("点选玩家查看阵容", 21, Theme::OnDark); });
        ui.Corner(window.closeBtn);
        window.TargetZhenRongWindow = ui.Use<EnemyZhenRongWindow>("Prefabs/UI/EnemyZhenRongWindow");
    });
});
