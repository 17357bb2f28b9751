/*
 * Builds a chapter's map page and shows the player's way through it. A template creates the page
 * by chapter id, with an item for each position of its normal and its elite route. Show hides
 * these items, brings back those of the chosen sequence with states taken from the progress, and
 * places the sun and the name slip at the next battle. It also counts the wins for DrawRoute,
 * which splits the route there and moves the player's piece. A battle's index in its sequence also
 * selects its item and position, so these lists have to keep the same order.
 */
#include "modes/chapters/ChapterUI.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/geometric.hpp>
#include <span>

#include "app/GameFactory.h"
#include "config/ConfigManager.h"
#include "config/battle/BattleConfig.h"
#include "config/battle/ChapterConfig.h"
#include "modes/chapters/BattleItem.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/scene/Time.h"
#include "platform/ui/UIRoot.h"
#include "player/UserInfo.h"

namespace {

using Polyline = std::vector<glm::vec2>;

// Routes through the map, from left to right. Each chapter uses one for its normal and one for its elite battles.
const std::array<Polyline, 3> CommonBattlePositions{Polyline{{-420, 50},
                                                             {-262, -40},
                                                             {-430, -160},
                                                             {-225, -180},
                                                             {-30, -140},
                                                             {160, -180},
                                                             {372, -130},
                                                             {195, -20},
                                                             {330, 80},
                                                             {480, 142}},
                                                    Polyline{{-430, -130},
                                                             {-280, -190},
                                                             {-110, -150},
                                                             {-240, -30},
                                                             {-420, 60},
                                                             {-210, 130},
                                                             {0, 50},
                                                             {160, -110},
                                                             {370, -130},
                                                             {430, 142}},
                                                    Polyline{{-420, 70},
                                                             {-270, -40},
                                                             {-430, -160},
                                                             {-220, -190},
                                                             {-60, -90},
                                                             {-110, 124},
                                                             {90, 150},
                                                             {190, -50},
                                                             {360, -150},
                                                             {440, 142}}};
const std::array<Polyline, 2> EliteBattlePositions{
    Polyline{{-430, -60}, {-200, -150}, {-20, 50}, {220, -110}, {430, 142}},
    Polyline{{-420, 70}, {-230, -130}, {10, -60}, {190, 110}, {430, -70}}};

constexpr glm::vec2 RouteOffset{0, -34};         // offset from a battle's position to the route
constexpr glm::vec2 PlayerPieceOffset{-8, -62};  // offset from the next battle to the player's game piece
constexpr float ScreenEdgeX = Screen::MinSize.x / 2;
// Ends of the route on a 16:9 screen, which continues in the neighbouring chapters.
constexpr glm::vec2 RouteEntry{-ScreenEdgeX - 20, 2}, RouteExit{ScreenEdgeX + 20, 2};
// Subtracted at the entry and added at the exit, so the outer ends lie at y 16 and y -12 and the
// stroke falls to the right on both sides.
constexpr glm::vec2 RouteToLargestScreenEdge{(Screen::MaxSize.x - Screen::MinSize.x) / 2,
                                             -14};  // the way from there to the real edge

}  // namespace

// The sun or moon behind the next battle, with expanding rings.
class NextBattleSun : public Widget {
public:
    bool isNight = false;

    void Draw(Painter& painter) override {
        const float radius = size.x / 2, now = Time::RealIdleAnimationTime();
        const Color light = isNight ? Color::Bytes(250, 228, 178) : Color::Bytes(238, 118, 76);
        const Color low = isNight ? Color::Bytes(244, 206, 140) : Color::Bytes(248, 190, 146);
        // The glow's radius swings between 2.02 and 2.18 times that of the disc.
        Ink::DrawLight(painter, {0, 0}, glm::vec2(radius * (2.1f + 0.08f * std::sin(now * 1.5f))), light.Faded(0.5f));
        painter.Ellipse({0, 0}, glm::vec2(radius), Color::Mix(light, low, 0.25f), light);
        for (int i = 0; i < 2; ++i) {
            // The two rings run half a cycle apart. Each grows from 0.85 to 1.35 times the radius,
            // and its alpha follows a sine that is 0 at ages 0 and 1, so the jump back to the
            // start isn't seen.
            const float age = std::fmod(now * 0.45f + 0.5f * static_cast<float>(i), 1.0f);
            painter.Ring({0, -radius * 0.95f}, glm::vec2(1, 0.3f) * radius * (0.85f + 0.5f * age), 2.5f,
                         (isNight ? Ink::Light : Ink::Red).Faded(0.6f * std::sin(Pi * age)));
        }
    }
};

// The next battle's name on a red slip, below its tag if it has one. The slip is as long as the name.
class NameSlip : public Widget {
public:
    VerticalText* name = nullptr;
    Label* tag = nullptr;

    // The text has to be set before TextSize is read. Size is final when this returns, so the
    // caller can place the widget right after. With a tag and a slip 116 high, the widget is 144
    // high: the tag covers y 44 to 72 and the slip y -72 to 44.
    void Show(const BattleConfig& battle) {
        constexpr float Width = 50, Margin = 8;
        name->text = battle.name;
        tag->text = battle.tag;
        m_tagSize = {Width, battle.tag.empty() ? 0 : 28};
        m_slipSize = name->TextSize() + glm::vec2(14, 2 * Margin);
        size = {Width, m_tagSize.y + m_slipSize.y};
        tag->gameObject->Parent()->localPosition.y = (size.y - m_tagSize.y) / 2;
        // Puts the top of the name's box 8 units below the slip's upper edge, whatever the box's
        // height: at y 36 in a widget 144 high with a tag.
        name->gameObject->Parent()->localPosition.y = (size.y - name->size.y) / 2 - m_tagSize.y - Margin;
    }
    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override {
        const glm::vec2 middle(0, (m_slipSize.y - size.y) / 2);
        painter.Shadow(middle, m_slipSize, 6, 8, Ink::Black.WithAlpha(0.3f));
        painter.Box(middle, m_slipSize, 6, Ink::Red, Color::Mix(Ink::Red, Ink::Black, 0.15f));
        if (m_tagSize.y > 0) painter.Box({0, (size.y - m_tagSize.y) / 2}, m_tagSize, 8, Ink::Night);
    }

private:
    glm::vec2 m_tagSize{0}, m_slipSize{0};
};

namespace {

// Finds the place beside the next battle at which a widget of this size covers the least of the other battles.
glm::vec2 FindNameSlipPosition(const Polyline& positions, size_t next, size_t count, glm::vec2 size) {
    constexpr glm::vec2 BattleHalfSize{60, 70};        // half the size of a battle with its flag, stars and tag
    constexpr float SlipOffsetX = 112, RoofTopY = 68;  // distances from the centre of the next battle
    std::vector<glm::vec2> offsets;
    // The order is the preference: min_element returns the first of equal areas, so the place to
    // the left and 14 below the centre wins if nothing is in its way.
    for (const float y : {-14.0f, 0.0f, -28.0f, 20.0f, 40.0f, 60.0f, 80.0f})
        for (const float x : {-SlipOffsetX, SlipOffsetX, -SlipOffsetX - 14, SlipOffsetX + 14})
            offsets.emplace_back(x, y);
    // Coming last, this place is taken only if it overlaps less than all 28 places at the sides.
    // Half the height is added so that the lower edge rests at RoofTopY.
    offsets.emplace_back(-40, RoofTopY + size.y / 2);  // above the roof, beside the flag
    const auto overlapArea = [&](glm::vec2 offset) {
        float area = 0;
        // Positions from count on have no battle in this chapter, so covering them costs nothing.
        for (size_t i = 0; i < count; ++i) {
            const glm::vec2 centerDistance = glm::abs(positions[next] + offset - positions[i]);
            // Boxes overlap where their centres are closer than the sum of their half sizes. For a
            // widget of 50 by 144 these sums are 85 and 142, so a battle 65 to the side and 100
            // below gives 20 * 42 = 840. Each side is clamped to 0 before the product, as two
            // negative sides would give a positive area.
            const glm::vec2 overlapSize = glm::max(BattleHalfSize + size / 2.0f - centerDistance, glm::vec2(0));
            if (i != next) area += overlapSize.x * overlapSize.y;
        }
        return area;
    };
    return positions[next] + *std::ranges::min_element(offsets, {}, overlapArea);
}

std::vector<BattleItem*> BuildBattleItems(Layout& ui, const Polyline& positions) {
    std::vector<BattleItem*> items;
    for (const glm::vec2& position : positions) items.push_back(BattleItem::Build(ui, position));
    return items;
}

void BuildPage(ChapterUI& page, Layout& ui, int chapter) {
    ui.FullScreen();
    page.land = ui.Land(Land::Kind::Peaks);
    page.land->seed = chapter;
    // The remainder picks the routes, so chapters share them: chapter 4 gets normal route 1 and
    // elite route 0, counted from 0.
    page.commonBattlePositions = CommonBattlePositions[static_cast<size_t>(chapter) % CommonBattlePositions.size()];
    page.eliteBattlePositions = EliteBattlePositions[static_cast<size_t>(chapter) % EliteBattlePositions.size()];
    // Both paths stay empty until DrawRoute fills them.
    page.remainingRoute = ui.Path({}, 4, Ink::Black);
    page.remainingRoute->SetAlpha(0.16f);
    page.completedRoute = ui.Path({}, 11);
    page.completedRoute->outlineColor = Ink::Paper.WithAlpha(0.6f);
    page.nextBattleSunObj = ui.At(0, 0, [&] { page.nextBattleSun = ui.Add<NextBattleSun>(210, 210); });
    page.commonItemList = BuildBattleItems(ui, page.commonBattlePositions);
    page.eliteItemList = BuildBattleItems(ui, page.eliteBattlePositions);
    page.nameSlipObj = ui.At(0, 0, [&] { page.nameSlip = ui.Add<NameSlip>(); });
    NameSlip& slip = *page.nameSlip;
    ui.InFrontOf(slip.gameObject, 0, 0, [&] { slip.name = ui.VerticalText(25, 170, Theme::TextOnDark); });
    ui.InFrontOf(slip.gameObject, 0, 0, [&] { slip.tag = ui.CenteredLabel(18, 46, Theme::TextOnDark); });
    ui.At(0, 0, [&] { page.player = ui.Piece(68); });
    ui.AtEdge(Align::Start, Align::Start, -412, 300, [&] { page.titleLb = ui.Label(62, 340); });
    page.titleLb->alignment = Label::Alignment::Left;
}

// The id is parsed from the end of the path, where CreateChapterUI puts it. Text that isn't a
// number is looked up as chapter 0, and an id without a config gets an empty builder.
const TemplateFamily pages("Prefabs/UI/ChapterUI/chapter", [](std::string_view rest) -> Templates::Builder {
    const int chapter = ParseInt(rest).value_or(0);
    if (!ConfigManager::chapterInfoConfig.GetConfigByID(chapter)) return {};
    // The id is captured by value because the builder runs after this call has returned.
    return [chapter](GameObject& root) {
        auto* page = root.Add<ChapterUI>();
        Layout ui(root);
        BuildPage(*page, ui, chapter);
    };
});

// The point at a fraction of a curve's length.
glm::vec2 PointOnCurve(std::span<const glm::vec2> curve, float part) {
    // Measures the whole curve, then walks it until the wanted length is used up. For (0, 0), (10,
    // 0), (10, 30) and part 0.5, 20 of 40 remain; the first stretch takes 10, and a third of the
    // second leads to (10, 10).
    float remainingLength = 0;
    for (size_t i = 1; i < curve.size(); ++i) remainingLength += glm::distance(curve[i - 1], curve[i]);
    remainingLength *= part;
    for (size_t i = 1; i < curve.size(); ++i) {
        const float step = glm::distance(curve[i - 1], curve[i]);
        // Coinciding points give a step of 0, which must not become a divisor.
        if (step >= remainingLength) return glm::mix(curve[i - 1], curve[i], step > 0 ? remainingLength / step : 0);
        remainingLength -= step;
    }
    // Reached if rounding leaves a small rest after the last stretch. The curve needs at least one
    // point.
    return curve.back();
}

}  // namespace

ChapterUI* GameFactory::CreateChapterUI(int chapterID) {
    return CreateUIOBJ<ChapterUI>("ChapterUI/chapter" + std::to_string(chapterID));
}

int ChapterUI::chapterId() const {
    return m_config ? m_config->id : 0;
}

void ChapterUI::Show(const ChapterConfig* config, bool showElite, const BattleProgressInfo& progress) {
    m_config = config;
    titleLb->text = config->mapName;
    // The loops here and in DrawRoute use a battle's index for items and positions without further
    // checks, so a sequence longer than its list has to stop here.
    if (commonItemList.size() < config->commonBattleSequence.size() ||
        eliteItemList.size() < config->eliteBattleSequence.size()) {
        Log::Error("错误的关卡数目！章节:" + std::to_string(config->id));
        return;
    }
    // Both lists are hidden because the page may have shown the other kind of battles before. The
    // loop below brings back only the items it needs.
    for (const auto* list : {&commonItemList, &eliteItemList})
        for (BattleItem* item : *list) item->Hide();
    // Only a ready battle turns these on again, so they stay hidden when the chapter is won or not
    // reached yet.
    nextBattleSunObj->SetActive(false);
    nameSlipObj->SetActive(false);

    const std::vector<int>& sequence = showElite ? config->eliteBattleSequence : config->commonBattleSequence;
    int winCount = 0;
    for (size_t i = 0; i < sequence.size(); ++i) {
        const BattleConfig* battle = ConfigManager::battleConfig.GetConfigByID(sequence[i]);
        // The item of a battle without a config stays hidden, and the battle isn't counted as won.
        if (!battle) continue;
        bool isReady = false;
        const bool isBattled = progress.IsBattled(battle, isReady);
        winCount += isBattled;
        BattleItem* item = (showElite ? eliteItemList : commonItemList)[i];
        item->SetNight(showElite);
        item->Show(battle, isBattled, isReady);
        if (battle->tag.empty() || isBattled || isReady) {  // the next battle's tag is on the slip with its name
            item->HideTag();
        } else {
            item->ShowTag(battle->tag);
        }
        if (!isReady) continue;
        const Polyline& positions = showElite ? eliteBattlePositions : commonBattlePositions;
        nextBattleSunObj->localPosition = {positions[i] + glm::vec2(0, 36), 0};
        nextBattleSunObj->SetActive(true);
        nameSlip->Show(*battle);
        // Uses the size that nameSlip->Show has just computed for this name, so the two calls
        // can't be swapped.
        nameSlipObj->localPosition = {FindNameSlipPosition(positions, i, sequence.size(), nameSlip->size), 0};
        nameSlipObj->SetActive(true);
    }
    gameObject->SetActive(true);
    DrawRoute(winCount, showElite);
}

// Draws the player's route. If exactly one battle was won since the page was last shown, the stroke and the player's
// piece move on with an animation.
void ChapterUI::DrawRoute(int winCount, bool isElite) {
    const Polyline& positions = isElite ? eliteBattlePositions : commonBattlePositions;
    const auto& sequence = isElite ? m_config->eliteBattleSequence : m_config->commonBattleSequence;
    const int count = static_cast<int>(sequence.size());
    const bool isChapterWon = winCount >= count;
    Polyline completedPath{RouteEntry - RouteToLargestScreenEdge, RouteEntry}, remainingPath;
    // With 5 battles and 2 wins, battles 0 and 1 join the completed path and 2, 3 and 4 the
    // remaining one.
    for (int i = 0; i < count; ++i)
        (i < winCount ? completedPath : remainingPath).push_back(positions[static_cast<size_t>(i)] + RouteOffset);
    // The stroke ends at the player's piece. Points in remainingPath already include RouteOffset,
    // so it is taken off before the piece's own offset is added. An unfinished chapter has at
    // least one remaining point, so front() is valid here, but only before the path is moved away
    // below.
    completedPath.push_back(isChapterWon ? RouteExit : remainingPath.front() - RouteOffset + PlayerPieceOffset);
    if (isChapterWon) completedPath.push_back(RouteExit + RouteToLargestScreenEdge);
    completedRoute->path = completedPath;
    remainingRoute->path = std::move(remainingPath);
    completedRoute->InvalidateMesh();
    remainingRoute->InvalidateMesh();
    // With only the next battle left, the path is a single point and there is no line to draw.
    remainingRoute->gameObject->SetActive(remainingRoute->path.size() > 1);

    land->isNight = isElite;
    float wonLandMaxX = -ScreenEdgeX;
    // Routes turn back to the left in places, so the rightmost won battle counts, not the latest.
    // After wins at x -420, -262 and -430 the won land reaches -202. Without wins it stays at the
    // left edge, which gives the fraction 0.
    for (int i = 0; i < winCount; ++i) wonLandMaxX = std::max(wonLandMaxX, positions[static_cast<size_t>(i)].x + 60);
    land->wonFraction = isChapterWon ? 1 : (wonLandMaxX + ScreenEdgeX) / (2 * ScreenEdgeX);
    nextBattleSun->isNight = isElite;
    player->name = UserInfo::UserIcon;
    player->gameObject->SetActive(!isChapterWon);

    const std::vector<glm::vec2> curve = Ink::Curve(completedPath);
    // The tween calls this after DrawRoute has returned, so the curve is captured by value. Stroke
    // and piece share one fraction, which keeps the piece at the stroke's tip.
    const auto showRouteFraction = [this, curve](float part) {
        completedRoute->drawnFraction = part;
        player->gameObject->Parent()->localPosition = {PointOnCurve(curve, part), 0};
    };
    // An earlier tween still holds the old curve and would keep overwriting the fraction and the
    // piece's position.
    if (m_routeTween) Destroy(m_routeTween.Get());
    // Sets the final state, which stands unless a tween starts below.
    showRouteFraction(1);
    // Normal and elite battles each keep their own count, so switching between them doesn't look
    // like a win. A negative count doesn't animate.
    int& shownWinCount = m_shownWinCounts[isElite];
    if (shownWinCount >= 0 && winCount == shownWinCount + 1) {
        // From the entry to the piece there are winCount + 1 stretches, treated as equally long.
        // After the third win the animation starts at 3/4, roughly at the battle just won.
        const float previousFraction = static_cast<float>(winCount) / static_cast<float>(winCount + 1);
        m_routeTween = TweenValue::Begin(gameObject, previousFraction, 1, 1.1f, showRouteFraction);
        m_routeTween->ease = Tween::Ease::InOut;
    }
    // Stored through the reference even without an animation, so showing the same progress again
    // doesn't replay it.
    shownWinCount = winCount;
}
