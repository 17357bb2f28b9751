/*
 * Shows the rank lists, one per tab, with the player's own rank below. A chosen tab reaches
 * OnTagMenu, which shows the cached list or requests a new one; both ways end in ShowDone, which
 * fills the table and the bar with the player's rank. A click on an entry requests that player's
 * data and opens TargetZhenRongWindow with the reply. Tabs, titles and score captions come from
 * one table indexed by RankType, while the menu counts its tabs from 1. The painters draw a silk
 * scroll on a brick wall, and the templates at the end put the window together.
 */
#include "social/rank/AllRankWindow.h"

#include "modes/arena/EnemyZhenRongWindow.h"
#include "net/Net.h"
#include "net/records/NetZhenRongInfo.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Shapes.h"
#include "player/UserInfo.h"

namespace {

struct RankListTexts {
    const char* tabText;
    const char* listTitle;
    const char* scoreCaption;  // label of the score; null if the list has only ranks
};
// Indexed by the value of RankType, so the rows must stay in the order of that enum. The tabs are
// built from the same rows.
constexpr std::array<RankListTexts, RankManager::RankListCount> AllRankListTexts = {{{"等级", "等级榜", "等级"},
                                                                                     {"竞技场", "竞技榜", nullptr},
                                                                                     {"群英会", "群英榜", "积分"},
                                                                                     {"战力", "战力榜", "战力"},
                                                                                     {"洗劫", "洗劫榜", "洗劫"},
                                                                                     {"地主", "地主榜", "抓捕"}}};

constexpr glm::vec2 EntrySize{92, 496}, SilkSize{1000, 560};
constexpr Color BrownTextColor = Color::Bytes(110, 70, 30), TitleColor = Color::Bytes(150, 34, 28);
constexpr int MedalCount = 3;

}  // namespace

void RankItemView::Show(const RankModel::RankItem& rankData, bool hasScore) {
    static constexpr const char* medalNames[] = {"rank1", "rank2", "rank3"};
    gameObject->name = "RankItem" + std::to_string(rankData.ranking);
    // The lower bound matters as well: a ranking of 0 would otherwise read medalNames[-1]. Such an
    // entry shows its number instead of a medal.
    const bool isTopThree = rankData.ranking >= 1 && rankData.ranking <= MedalCount;
    medal->gameObject->SetActive(isTopThree);
    rankingLb->gameObject->SetActive(!isTopThree);
    if (isTopThree) medal->name = medalNames[rankData.ranking - 1];
    rankingLb->text = std::to_string(rankData.ranking);
    headIconLb->name = rankData.headIcon;
    nickNameLb->text = rankData.nickName;
    nickNameLb->fontSize = isTopThree ? 44 : 36;
    scoreLb->text = hasScore ? std::to_string(rankData.score) : "";
    scoreLb->color = isTopThree ? TitleColor : BrownTextColor;
    ownEntryRing->gameObject->SetActive(rankData.userId == UserInfo::RoleId);
}

void AllRankWindow::Init() {
    selectMenu->Init({this, &AllRankWindow::OnTagMenu});
    FullScreenWindow::Init();
}

void AllRankWindow::UpdateDisplay() {
    selectMenu->ShowPage();
}

void AllRankWindow::Hide() {
    // TargetZhenRongWindow has its own Show and Hide, so it is closed explicitly and isn't left
    // open for the next time the ranks are shown.
    TargetZhenRongWindow->Hide();
    FullScreenWindow::Hide();
}

void AllRankWindow::OnTagMenu(int curIndex, int preIndex) {
    // The menu counts from 1 and RankType from 0, so tab 3 shows the list with the value 2. An
    // index below 1 would read outside the table of texts.
    const auto type = static_cast<RankType>(curIndex - 1);
    titleLb->text = AllRankListTexts[static_cast<size_t>(type)].listTitle;
    // Choosing another tab removes the old entries and the old rank at once, so that they don't
    // stand under the new title while the list loads. Choosing the same tab again keeps them and
    // the scroll position.
    if (curIndex != preIndex) {
        table->Clear();  // scrolls back to the first entry
        myRankBg->SetActive(false);
    }
    if (!UserInfo::rankManager->IsNeedRefreshRank(type)) return ShowDone(type);
    // The type is bound to the handler, so that ShowDone can tell which list has arrived.
    UserInfo::rankManager->SendRankReqByRankType(type, UntilHidden(&AllRankWindow::ShowDone, type));
}

// Called when a list was loaded. Does nothing if the player has chosen another list meanwhile; the loaded one is
// cached.
void AllRankWindow::ShowDone(RankType type) {
    // If the list with the value 1 arrives while tab 3 is open, 3 differs from 1 + 1 and the table
    // is left alone.
    if (selectMenu->CurIndex() != static_cast<int>(type) + 1) return;
    const RankListTexts& texts = AllRankListTexts[static_cast<size_t>(type)];
    const RankModel& model = UserInfo::rankManager->GetRankModel(type);
    // The bar is hidden if the player isn't in this list. Its labels are filled regardless, which
    // has no visible effect then.
    myRankBg->SetActive(model.isMyRankingExist);
    ownPortrait->name = UserInfo::UserIcon;
    myRankLb->text = std::to_string(model.myRanking);
    myScoreBg->SetActive(texts.scoreCaption != nullptr);
    // The caption is null for a list without scores, and a null pointer must not be assigned to a
    // string. The label keeps its old text, hidden together with myScoreBg.
    if (texts.scoreCaption) myScoreTitle->text = texts.scoreCaption;
    myScoreLb->text = std::to_string(model.myScore);
    table->Show(model.rankItemList,
                [this, hasScore = texts.scoreCaption != nullptr](RankItemView& row, const auto& item) {
                    row.Show(item, hasScore);
                    // The handler copies the user's id instead of referring to the entry, since
                    // the list may be replaced before the click.
                    OnClick(row.gameObject, {this, [this, id = item.userId] { ShowTargetZhenRong(id); }});
                });
}

void AllRankWindow::ShowTargetZhenRong(int userId) {
    Net::Send(ActionType::ArenaTargetZhenRong, UntilHidden(&AllRankWindow::OnZhenRongLoaded),
              ActionParam().Int("targetId", userId));
}

void AllRankWindow::OnZhenRongLoaded(ActionResult* result) {
    TargetZhenRongWindow->Show(result->Record<NetPlayerZhenInfo>("playerZhenRong"));
}

namespace {

Mesh PaintBricks() {
    constexpr float BrickHeight = 34, BrickWidth = 92;
    Mesh wallMesh;
    // The bricks reach well beyond the 720 units of height: row -4 starts at 350 + 136 = 486, and
    // row 24 at 350 - 816 = -466.
    for (int row = -4; row < 25; ++row) {
        for (int i = -4; i < 16; ++i) {
            // Odd rows are shifted left by half a brick, 46 units. For negative odd rows row % 2
            // is -1, which also counts as true, so the pattern continues above row 0.
            const float x = -500 + BrickWidth * static_cast<float>(i) - (row % 2 ? BrickWidth / 2 : 0);
            const float y = 350 - BrickHeight * static_cast<float>(row);
            // The shade depends on the brick's row and column alone. std::abs keeps the number
            // from being negative: row -4 with i = -4 gives 164.
            const Color brickColor = Color::Mix(Color::Bytes(118, 124, 122), Color::Bytes(146, 148, 140),
                                                Ink::SeededRandom(3, std::abs(row * 40 + i)));
            // Three units are left free to the right of a brick and below it, where the wall drawn
            // earlier shows through as the joint.
            wallMesh.Add(Ink::Gradient(
                {{x, y}, {x + BrickWidth - 3, y}, {x + BrickWidth - 3, y - BrickHeight + 3}, {x, y - BrickHeight + 3}},
                Ink::Lightened(brickColor, 0.08f), Ink::Darkened(brickColor, 0.08f)));
        }
    }
    return wallMesh;
}

void DrawCityWall(Painter& painter) {
    // The wall has 29 * 20 = 580 bricks, so the mesh is built on the first call and reused.
    static const Mesh bricks = PaintBricks();
    Ink::DrawWallGradient(painter, {0, 0}, {Screen::Full, 720}, Color::Bytes(98, 102, 100), Color::Bytes(84, 84, 80));
    painter.Draw(bricks);
    // Drawn after the bricks with partly transparent colours, so that the light falls across
    // bricks and joints alike.
    Ink::DrawWallGradient(painter, {0, 0}, {Screen::Full, 720}, Color::Bytes(255, 236, 190, 40),
                          Color::Bytes(40, 34, 30, 70));
}

// The plaster behind the tabs, up to the left edge of the screen.
void DrawTabBackground(Painter& painter) {
    // Spans x from -146 to 66. The right edge matches that of the painting, which is 132 wide, and
    // the left one extends 80 units past it.
    Ink::DrawWallGradient(painter, {-40, 0}, {212, 720}, Color::Bytes(246, 238, 221), Color::Bytes(226, 212, 182));
}

// The rod at the end of the silk scroll.
void DrawScrollRod(Painter& painter, float x, float width) {
    const Color silkColor = Color::Bytes(240, 204, 118);
    painter.Shadow({x + 6, -6}, {width, SilkSize.y}, 4, 10, Ink::Black.Faded(0.4f));
    // Draws the rod as two halves, light in the middle and dark at the edge, which makes it look
    // round. The same loop adds the knobs, using side for the top and bottom ends.
    for (const float side : {-1.0f, 1.0f}) {
        const float edgeX = x + side * width / 2, halfHeight = SilkSize.y / 2;
        const Color lightColor = Ink::Lightened(silkColor, 0.25f), darkColor = Ink::Darkened(silkColor, 0.38f);
        painter.Fan(std::array{glm::vec2(x, halfHeight), glm::vec2(edgeX, halfHeight), glm::vec2(edgeX, -halfHeight),
                               glm::vec2(x, -halfHeight)},
                    std::array{lightColor, darkColor, darkColor, lightColor});
        painter.Box({x, side * (halfHeight + 12)}, {width * 0.5f, 26}, 4, Color::Bytes(120, 44, 36),
                    Color::Bytes(70, 28, 24));
        painter.Ellipse({x, side * (halfHeight + 26)}, {width * 0.36f, 8}, Color::Bytes(240, 196, 104),
                        Color::Bytes(176, 124, 44));
    }
}

void DrawSilkScroll(Painter& painter) {
    painter.Shadow({4, -10}, SilkSize, 2, 14, Ink::Black.Faded(0.5f));
    painter.Box({0, 0}, SilkSize, 0, Color::Bytes(250, 222, 148), Color::Bytes(228, 186, 100));
    for (const float side : {-1.0f, 1.0f}) {  // brocade borders of the scroll
        painter.Box({0, side * (SilkSize.y / 2 - 15)}, {SilkSize.x, 30}, 0, Color::Bytes(150, 40, 34),
                    Color::Bytes(120, 32, 28));
        // Runs from -480 to 492 in steps of 36, which makes 28 ornaments per border. Turned by 45
        // degrees, the square frames become diamonds.
        for (float x = 20 - SilkSize.x / 2; x < SilkSize.x / 2; x += 36) {
            painter.Push({x, side * (SilkSize.y / 2 - 15)}, 45);
            painter.Frame({0, 0}, {13, 13}, 2, 1.6f, Color::Bytes(232, 186, 96, 190));
            painter.Pop();
        }
    }
}

// The dry brush stroke around the player's own name.
Mesh PaintRing() {
    constexpr int Steps = 160, FirstDryStep = 140;
    // std::pow gives NaN for a negative base with a fractional exponent, so the power is taken of
    // the absolute value and the sign is put back: -0.25 with power 0.5 gives -0.5.
    const auto signedPower = [](float fraction, float power) {
        return std::copysign(std::pow(std::abs(fraction), power), fraction);
    };
    Ink::Polyline path;
    for (int i = 0; i <= Steps; ++i) {
        // The angle runs from 2 to 8.72, about 0.44 more than a full turn, so the stroke's end
        // passes its beginning. The radius grows by 5% on the way, which keeps the end outside the
        // beginning.
        const float fraction = static_cast<float>(i) / Steps, angle = 2 + fraction * 6.72f,
                    radiusFactor = 1 + 0.05f * fraction;
        // Powers below 1 push the points outwards between the axes, which turns the ellipse into a
        // rounded rectangle that fits the tall entry.
        path.emplace_back(signedPower(std::cos(angle), 0.62f) * 42 * radiusFactor,
                          signedPower(std::sin(angle), 0.5f) * 230 * radiusFactor);
    }
    Mesh ringMesh =
        Ink::PaintStroke(std::span(path).first(FirstDryStep),
                         {.width = 9, .wetFraction = 1, .startWidthScale = 1, .endWidthScale = 0.8f, .seed = 4});
    // Starts three points before the wet part ends, at point 137 of the path, so that no gap opens
    // between the two strokes.
    ringMesh.Add(Ink::PaintStroke(std::span(path).subspan(FirstDryStep - 3),
                                  {.width = 7, .wetFraction = 0.2f, .hasRoundStart = false, .seed = 4}));
    return Ink::Recolored(ringMesh, Color::Bytes(196, 40, 34));
}

}  // namespace

static const Template<RankItemView> rankItemView("Prefabs/UI/RankItemView", [](RankItemView& item, Layout& ui) {
    ui.Size(EntrySize.x, EntrySize.y);
    ui.At(0, 0, [&] {
        ui.Add<Painting>(EntrySize.x, EntrySize.y)->paint = [](Painter& painter) {
            painter.Line({-EntrySize.x / 2, 236}, {-EntrySize.x / 2, -236}, 1.2f, 1.2f, Color::Bytes(150, 60, 40, 90));
        };
    });
    ui.At(0, 206, [&] { item.medal = ui.Sprite(58, 58); });
    // Shares its place with the medal; RankItemView::Show makes one of the two visible.
    ui.At(0, 206, [&] { item.rankingLb = ui.Label(34, EntrySize.x - 10, BrownTextColor); });
    ui.At(0, 140, [&] { item.headIconLb = ui.Sprite(60, 60); });
    ui.At(0, -40, [&] { item.nickNameLb = ui.VerticalText(36, 280); });
    ui.At(0, -212, [&] { item.scoreLb = ui.Label(26, EntrySize.x - 8, BrownTextColor); });
    item.rankingLb->alignment = item.scoreLb->alignment = Label::Alignment::Middle;
    ui.At(0, 0, [&] {
        item.ownEntryRing = ui.Add<Painting>(EntrySize.x, EntrySize.y);
        item.ownEntryRing->paint = [](Painter& painter) {
            // The ring is the same for any entry, so one mesh serves them all.
            static const Mesh ringMesh = PaintRing();
            painter.Draw(ringMesh);
        };
    });
});

static const Template<AllRankWindow> allRankWindow("Prefabs/UI/AllRankWindow", [](AllRankWindow& window, Layout& ui) {
    ui.FullScreen(window, [&] {
        auto* wall = ui.Add<OpaqueBackground>(Screen::Full, Screen::Full);
        wall->paint = DrawCityWall;
        wall->isDark = true;
        ui.AtEdge(Align::Start, Align::Middle, -574, 0, [&] {
            auto* tabBackground = ui.Add<Painting>(132, Screen::Full);
            tabBackground->paint = DrawTabBackground;
            tabBackground->isDark = false;
        });
        ui.AtEdge(Align::Start, Align::Middle, -574, 254, [&] { ui.VerticalText("排行", 56); });
        ui.AtEdge(Align::Start, Align::Middle, -574, -30, [&] {
            ui.Column({.gap = 10}, [&] {
                std::vector<std::string> tabs;
                // Keeps the order of the table, on which the conversion between tab index and
                // RankType in OnTagMenu and ShowDone relies.
                for (const RankListTexts& texts : AllRankListTexts) tabs.emplace_back(texts.tabText);
                window.selectMenu = TagMenu::Build(ui, tabs, 108, 60);
            });
        });
        ui.At(48, 26, [&] {
            auto* silkScroll = ui.Add<Painting>(SilkSize.x, SilkSize.y);
            silkScroll->paint = DrawSilkScroll;
            silkScroll->isDark = false;
        });
        ui.At(488, 100, [&] { window.titleLb = ui.VerticalText(62, 300, TitleColor); });
        ui.At(-6, 26, [&] {
            // An entry is 92 wide, so 884 shows nine entries and part of a tenth, a hint that the
            // list goes on. The list starts at the right, where the title stands.
            auto* entryScroll = ui.Scroll({.width = 884, .height = EntrySize.y}, [&] {
                window.table = ui.List<RankItemView>("Prefabs/UI/RankItemView", 0, {.gap = 0});
            });
            entryScroll->isHorizontal = entryScroll->startsAtRight = true;
        });
        // Added after the entries, so that the left rod covers the place where they scroll out of
        // view. It has the same centre as the silk, so the rods can use SilkSize for their
        // positions. They are painted far outside the painting's own size of 2 by 2.
        ui.At(48, 26, [&] {
            ui.Add<Painting>(2, 2)->paint = [](Painter& painter) {
                DrawScrollRod(painter, -SilkSize.x / 2, 56);
                DrawScrollRod(painter, SilkSize.x / 2 + 6, 26);
            };
        });
        // Contains the portrait as well, so ShowDone and OnTagMenu hide the whole bar with one
        // call.
        window.myRankBg = ui.At(-130, -318, [&] {
            ui.Brush({.width = 560, .height = 58, .padding = 6}, [&] {
                ui.Row({.width = 420, .height = 46, .gap = 12}, [&] {
                    ui.Space(56);
                    ui.Text("我的名次", 26, Theme::TextOnDark);
                    window.myRankLb = ui.Label(30, 90, Ink::Light);
                    ui.Row({.gap = 12}, [&] {
                        // The inner row with caption and score, which ShowDone hides for lists
                        // without scores while the rank beside it stays.
                        window.myScoreBg = ui.Here();
                        window.myScoreTitle = ui.Label(26, 56, Theme::TextOnDark);
                        window.myScoreLb = ui.Label(28, 110, Theme::TextOnDark);
                    });
                });
            });
            ui.At(-280, 0, [&] { window.ownPortrait = ui.Piece(76); });
        });
        ui.At(520, -318, [&] { ui.Text("点选玩家查看阵容", 21, Theme::TextOnDark); });
        ui.CornerButtons(window.closeBtn);
        window.TargetZhenRongWindow = ui.Use<EnemyZhenRongWindow>("Prefabs/UI/EnemyZhenRongWindow");
    });
});
