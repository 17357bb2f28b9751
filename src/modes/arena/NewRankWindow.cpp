/*
 * Celebrates a better rank: a brush stroke leaps from a low post with the old rank to a high one
 * with the new rank, where the player's piece then grows. Show fills in the numbers and puts the
 * animation back to its start, and OnFrame advances the stroke and decides when a tap may close
 * the window. The template at the end places the widgets over an evening sky, whose posts and
 * stroke are laid out from the same two rank positions, so that the scenery and the numbered posts
 * fit together.
 */
#include "modes/arena/NewRankWindow.h"

#include <cmath>

#include "modes/arena/scenery/DrillGround.h"
#include "platform/scene/Time.h"
#include "platform/ui/Fade.h"
#include "platform/ui/HarmlessArea.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Shapes.h"
#include "player/UserInfo.h"

// Sets the time of the stroke and, through the delay in the template, the moment when the piece
// starts to grow.
static constexpr float LeapSeconds = 0.7f;
// Seconds until a tap closes the window, which often opens when the player is about to leave the result.
static constexpr float MinSeconds = 1.2f;

// A smaller rank is better, so going from 12 to 7 shows a gain of 5; newRank has to be below
// oldRank for a positive number. The clock, tip, close button and stroke are reset before the
// window appears, because they still hold their values from the last time.
void NewRankWindow::Show(int newRank, int oldRank) {
    oldRankLb->text = std::to_string(oldRank);
    newrankLb->text = std::to_string(newRank);
    uprankLb->text = std::to_string(oldRank - newRank);
    piece->name = UserInfo::UserIcon;
    m_secondsSinceShow = 0;
    leaveTip->SetActive(false);
    SetClickable(closeBtn, false);
    rankUpStroke->drawnFraction = 0;
    Show();
    tweenScale->Restart();
}

void NewRankWindow::Hide() {
    tweenScale->Reset();
    FullScreenWindow::Hide();
}

void NewRankWindow::OnFrame() {
    if (!IsShown()) return;
    // Unscaled time keeps the animation and the wait independent of the game's speed.
    m_secondsSinceShow += Time::UnscaledDelta();
    leaveTip->SetActive(m_secondsSinceShow > MinSeconds);
    // Takes its state from the tip, so the tip and the tap that it announces become available in
    // the same frame.
    SetClickable(closeBtn, leaveTip->ActiveSelf());
    // Half of the stroke is drawn after 0.35 seconds; from 0.7 seconds on the fraction stays at 1.
    rankUpStroke->drawnFraction = std::min(1.0f, m_secondsSinceShow / LeapSeconds);
}

// --- Widget template and background of this window

namespace {

constexpr glm::vec2 SunPosition{250, 96}, OldRankPosition{-500, -150}, NewRankPosition{250, -40};

// The scenery behind the posts. Sky, clouds and posts are painted once into meshes, while the
// glow, sun, dusk and gold leaves are drawn anew in each frame. The order of the calls in Draw is
// the order from back to front.
class EveningSky : public OpaqueBackground {
public:
    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override {
        // An empty sky stands for all the meshes: Paint fills them together, so it must run only
        // once, or clouds and posts would be added twice.
        if (m_sky.IsEmpty()) Paint();
        const Color glow = Color::Bytes(255, 196, 118, 190);
        painter.Draw(m_sky);
        painter.Ellipse(SunPosition, {760, 560}, glow, glow.WithAlpha(0));
        painter.Ellipse(SunPosition, {420, 380}, glow, glow.WithAlpha(0));
        painter.Draw(m_clouds);
        painter.Ellipse(SunPosition, glm::vec2(196), Color::Bytes(214, 54, 38), Color::Bytes(226, 76, 48));
        painter.Draw(m_posts);
        if (Screen::HalfSize().x > Screen::MinSize.x / 2) painter.Draw(m_outerPosts);
        const Color dusk = Color::Bytes(66, 34, 38, 190);
        // Thirteen patches, 120 apart from -840 to 600 and each wider than that gap, merge into
        // one band of dusk over the lower part of the posts.
        for (int i = -2; i < 11; ++i)
            painter.Ellipse({-600 + 120.0f * static_cast<float>(i), -286}, {250, 150}, dusk, dusk.WithAlpha(0));
        DrawGoldLeaves(painter);
    }

private:
    void Paint() {
        m_sky = Ink::FullScreenGradient(
            {{360, Color::Bytes(112, 54, 50)}, {-40, Color::Bytes(226, 132, 84)}, {-360, Color::Bytes(74, 42, 44)}});
        for (int i = 0; i < 13; ++i) {
            // The first number picks a separate random series for each property and i the cloud,
            // so the sky looks the same each time it is painted.
            const glm::vec2 at(-640 + 1280 * Ink::SeededRandom(21, i), 30 + 300 * Ink::SeededRandom(22, i));
            const float reach = 200 + 260 * Ink::SeededRandom(23, i),
                        near = std::exp(-glm::distance(at, SunPosition) / 420);
            const Ink::Polyline path{at - glm::vec2(reach / 2, 0), at + glm::vec2(0, 9), at + glm::vec2(reach / 2, -4)};
            m_clouds.Add(Ink::Recolored(
                Ink::PaintStroke(Ink::Curve(path), {.width = 9 + 15 * Ink::SeededRandom(24, i),
                                                    .wetFraction = 0.55f,
                                                    .startWidthScale = 0.1f,
                                                    .hasPointedEnds = true,
                                                    .seed = i}),
                Color::Mix(Color::Bytes(96, 44, 48), Color::Bytes(255, 206, 140), near).WithAlpha(0.34f)));
        }
        // Posts that stand for the ranks between the player's old and new one, and for the ranks above.
        WoodenPost post;
        // One post serves as the pattern for all of them: the loop changes its seed, size and wood
        // before each call of Paint.
        post.band = {0, 0, 0, 0};
        post.fade = 0.3f;
        for (int i = -6; i < 22; ++i) {
            if (i == -1 || i == 0) continue;  // the place of the old rank's post
            const bool isOvertakenRank = i < 11;
            // part runs along the way from the old rank to the new one: i = 1 gives 0.15 and i =
            // 10 gives 0.93, while a negative i lies left of the old post. next counts the posts
            // beyond the new rank, from 0 to 10.
            const float part = (static_cast<float>(i) + 0.7f) / 11.5f, next = static_cast<float>(i - 11);
            post.seed = i;
            post.size = isOvertakenRank ? glm::vec2(30, 250) : glm::vec2(28, 380);
            post.woodColor = isOvertakenRank ? Color::Bytes(108, 62, 48) : Color::Bytes(122, 70, 50);
            // Overtaken posts rise with the square of part, slowly at first and then faster,
            // towards the new rank. Those beyond it climb evenly by 26 for each step of 42 to the
            // right. A little random height breaks up both rows.
            WoodenPost::Paint(i < 0 ? m_outerPosts : m_posts, post,
                              isOvertakenRank
                                  ? glm::vec2(OldRankPosition.x + (NewRankPosition.x - OldRankPosition.x) * part,
                                              -150 + 100 * part * part + 26 * Ink::SeededRandom(4, i))
                                  : glm::vec2(410 + 42 * next, 10 + 26 * next + 20 * Ink::SeededRandom(5, i)));
        }
    }
    // Flakes of gold that drift down in the wind.
    static void DrawGoldLeaves(Painter& painter) {
        // Each leaf's place is computed from the time alone, so nothing has to be stored between
        // frames.
        const float time = Time::RealIdleAnimationTime();
        const glm::vec2 screen = Screen::Size();
        for (int i = 0; i < 46; ++i) {
            const float speed = 14 + 20 * Ink::SeededRandom(45, i), size = 3 + 5 * Ink::SeededRandom(43, i);
            const float fallDistance = screen.y / 2 + 140;
            // The remainder sends a leaf back to the top once it has fallen the whole distance. On
            // a screen 720 high that distance is 500, so a leaf that has come 580 is 80 below its
            // start. Whatever the height, leaves vanish at y = -150.
            const float fallen = std::fmod(500 * Ink::SeededRandom(42, i) + speed * time, fallDistance);
            // Stretches the range with the screen's width, so that wider screens have no bare
            // sides.
            const float x = (-560 + 1160 * Ink::SeededRandom(41, i)) * screen.x / Screen::MinSize.x;
            // Adding i shifts the swaying, so the leaves don't all swing in step. Each Push needs
            // the Pop at the end of the loop, or the offsets would add up.
            painter.Push({x + 12 * std::sin(time + static_cast<float>(i)), screen.y / 2 - 10 - fallen},
                         180 * Ink::SeededRandom(44, i) + 60 * time);
            const Color gold = Color::Bytes(240, 190, 90);
            const std::array leafOutline{glm::vec2(-size, 0), glm::vec2(0, size * 0.5f), glm::vec2(size, 0),
                                         glm::vec2(0, -size * 0.5f)};
            painter.Fan(leafOutline, std::array{Color::Bytes(255, 236, 180), gold, Color::Bytes(214, 150, 60), gold});
            painter.Pop();
        }
    }

    Mesh m_sky, m_clouds, m_posts;
    Mesh m_outerPosts;  // left of the old rank, only on long phones
};

// Takes the middle of the post's upper edge, whereas At places the centre, hence the shift by half
// the height: the old post, with its top at -150 and a height of 240, is centred at -270. Returns
// the label for the number, which Show fills in.
Label* BuildRankPost(Layout& ui, glm::vec2 top, glm::vec2 size, Color wood, Color band, int font) {
    ui.At(top.x, top.y - size.y / 2, [&] {
        auto* post = ui.Add<WoodenPost>(size.x, size.y);
        post->woodColor = wood;
        post->band = band;
        post->fade = 0.5f;
    });
    Label* rank = nullptr;
    // The distance from the top depends on the width, so the number sits in proportion on both
    // posts: 58 below the top of the narrow one, 116 on the wide one.
    ui.At(top.x, top.y - size.x * 0.56f, [&] { rank = ui.Label(font, size.x, Theme::TextOnDark); });
    rank->alignment = Label::Alignment::Middle;
    return rank;
}

}  // namespace

static const Template<NewRankWindow> newRankWindow("Prefabs/UI/NewRankWindow", [](NewRankWindow& window, Layout& ui) {
    ui.FullScreen();
    window.viewObj =
        ui.Panel(60, [&] {
              ui.Here()->Add<Fade>();
              window.closeBtn = ui.Here();  // a tap anywhere closes the window
              window.closeBtn->Add<HarmlessArea>();
              ui.Add<EveningSky>(Screen::Full, Screen::Full);
              window.oldRankLb = BuildRankPost(ui, OldRankPosition, {104, 240}, Color::Bytes(96, 62, 50),
                                               Color::Bytes(40, 34, 32), 46);
              window.newrankLb =
                  BuildRankPost(ui, NewRankPosition, {208, 360}, Color::Bytes(150, 98, 62), Ink::Red, 84);
              // The stroke starts 24 above the old post, peaks near y = 200 and ends at {190, 60},
              // within the area of the piece. The piece is added later and so covers its end.
              window.rankUpStroke = ui.Path({OldRankPosition + glm::vec2(0, 24),
                                             OldRankPosition + glm::vec2(60, 190),
                                             {-200, 200},
                                             {20, 190},
                                             NewRankPosition + glm::vec2(-60, 100)},
                                            40);
              window.rankUpStroke->stroke = {
                  .width = 40, .wetFraction = 0.8f, .startWidthScale = 0.4f, .hasPointedEnds = true, .seed = 3};
              window.rankUpStroke->outlineColor = Color::Bytes(255, 236, 196, 90);
              // The piece has a radius of 119 but is centred 104 above the post's top, so it
              // overlaps the post by 15 and seems to stand on it.
              ui.At(NewRankPosition.x, NewRankPosition.y + 104, [&] { window.piece = ui.Piece(238); });
              auto* growth = window.piece->gameObject->Add<TweenScale>();
              growth->from = glm::vec3(0.2f);
              // Growth begins after 0.49 seconds, when 70 percent of the stroke is drawn, so the
              // piece appears as the stroke arrives.
              growth->delay = LeapSeconds * 0.7f;
              growth->ease = Tween::Ease::Overshoot;
              window.tweenScale = growth;
              ui.At(-200, 70, [&] { window.uprankLb = ui.OutlinedText(64, Ink::Red, 200); });
              window.uprankLb->sealText = "升";
              ui.At(-578, 214, [&] { ui.VerticalText("名次新高", 58, Theme::TextOnDark); });
              window.leaveTip = ui.AtEdge(Align::Middle, Align::End, 0, -334,
                                          [&] { ui.Text("点击屏幕离开", 20, Theme::TextOnDark); });
          })->gameObject;
});
