#include "platform/sdl/PictureCache.h"

#include "platform/sdl/Snapshot.h"
#include "platform/ui/Ink.h"

namespace {

constexpr size_t Plenty = 32 << 20;

// The largest difference between two pictures of the same size in any colour channel.
int Difference(const Snapshot& one, const Snapshot& other) {
    int maxDifference = 0;
    for (size_t i = 0; i < one.Bytes().size(); ++i)
        maxDifference = std::max(maxDifference, std::abs(one.Bytes()[i] - other.Bytes()[i]));
    return maxDifference;
}

// Content with all kinds of soft and transparent edges. One part of it can move or change.
struct Scene {
    std::string text = "关羽";
    glm::vec2 position{20.5f, 11.25f};
    float moving = 0;
    bool isInList = false;

    void Draw(Painter& painter) {
        painter.Box({0, 0}, {1280, 720}, 0, Ink::Paper, Ink::Wash);
        if (isInList) painter.PushClip({0, 0}, {1000, 500});
        painter.Push(position);
        painter.DrawCached(this, [&] {
            painter.Shadow({0, -4}, {300, 200}, 20, 16, Ink::Black.Faded(0.4f));
            painter.Box({0, 0}, {300, 200}, 20, Ink::Jade.Faded(0.7f), Ink::Red.Faded(0.3f));
            Ink::DrawLight(painter, {40, 0}, {160, 120}, Ink::Light);
            Ink::DrawDisc(painter, {}, 60, text);
            painter.Push({0, moving}, moving);
            painter.Box({0, 0}, {30, 12}, 4, Ink::Gold);
            painter.Pop();
            Ink::DrawOutlined(painter, {0, -80}, text, 28, Ink::Red, Ink::Paper);
            painter.Ring({90, 40}, {30, 22}, 3, Ink::Indigo.Faded(0.5f));
        });
        painter.Pop();
        if (isInList) painter.PopClip();
    }
};

class PictureCacheTest : public testing::TestWithParam<int> {
protected:
    // After each frame, the picture with cached content must look like one that is drawn without a cache.
    void Frames(int count) {
        for (int i = 0; i < count; ++i) {
            if (moves) scene.moving += 3;
            kept.Paint([&](Painter& painter) { scene.Draw(painter); });
            Snapshot anew(kept.Width(), kept.Height());
            anew.Paint([&](Painter& painter) { scene.Draw(painter); });
            ASSERT_LE(Difference(kept, anew), 3) << "frame " << i;
        }
    }

    Scene scene;
    bool moves = false;
    Snapshot kept{640 * GetParam(), 360 * GetParam()};
    PictureCache& cache = kept.EnablePictureCache(Plenty * GetParam());
};

TEST_P(PictureCacheTest, CachedContentLooksLikeUncachedContent) {
    Frames(36);
    EXPECT_EQ(cache.PictureCount(), 1);
    scene.text = "张飞";
    Frames(8);
    size_t pictures = cache.PictureCount();
    EXPECT_GT(pictures, 1);
    scene.position += glm::vec2(30, -8);
    Frames(5);
    EXPECT_EQ(cache.PictureCount(), pictures);  // the cached pictures are reused when all content moves together
    moves = true;
    Frames(8);
    EXPECT_GT(cache.PictureCount(), pictures);  // the parts drawn before and after the moving one are cached separately
}

TEST_P(PictureCacheTest, ListRowsAreCachedWhileTheyScroll) {
    scene.isInList = true;
    scene.position.y = -320;
    for (int i = 0; i < 12; ++i) {
        scene.position.y += 10;
        Frames(1);
    }
    EXPECT_GT(cache.PictureCount(), 0);
    // The list comes to rest between two pixels.
    scene.position.y += 0.7f;
    for (int i = 0; i < 4; ++i) kept.Paint([&](Painter& painter) { scene.Draw(painter); });
    Frames(8);
}

INSTANTIATE_TEST_SUITE_P(Densities, PictureCacheTest, testing::Values(1, 2));

TEST(PictureCacheMemoryTest, PictureCacheStaysBelowItsMemoryLimitAndFreesUnusedPictures) {
    constexpr size_t Limit = 256 << 10;
    Snapshot snapshot(320, 180);
    PictureCache& cache = snapshot.EnablePictureCache(Limit);
    std::array<Scene, 40> scenes;
    const auto paint = [&](int first) {
        snapshot.Paint([&](Painter& painter) {
            for (int i = first; i < first + 8; ++i) {
                scenes[i].text = std::to_string(i);
                scenes[i].Draw(painter);
            }
        });
        ASSERT_LE(cache.Bytes(), Limit);
    };
    for (int first = 0; first <= 32; first += 8) {
        for (int i = 0; i < 12; ++i) paint(first);
        EXPECT_GE(cache.PictureCount(), 8);
    }
    for (int i = 0; i < 700; ++i) snapshot.Paint([](Painter&) {});
    EXPECT_EQ(cache.Bytes(), 0);
}

// Flags with a few phases between game pieces: each one changes every six frames, but not all in the same one.
TEST(PictureCacheMemoryTest, PictureCacheSkipsPartsThatChangeEveryFewFrames) {
    Snapshot snapshot(640, 360);
    PictureCache& cache = snapshot.EnablePictureCache(Plenty);
    int frame = 0;
    const auto paint = [&](Painter& painter) {
        for (int i = 0; i < 6; ++i) {
            painter.Push({200 * i - 500, 0});
            Ink::DrawDisc(painter, {}, 60, "将");
            painter.Ellipse({0, 120}, {80, 10 + (frame + i) / 6}, Ink::Red, Ink::Red);
            painter.Pop();
        }
    };
    const auto frames = [&](int count) {
        for (int i = 0; i < count; ++i, ++frame)
            snapshot.Paint([&](Painter& painter) { painter.DrawCached(&frame, [&] { paint(painter); }); });
    };
    frames(60);
    const size_t pictures = cache.PictureCount();
    EXPECT_GT(pictures, 0);
    frames(60);
    EXPECT_EQ(cache.PictureCount(), pictures);
}

}  // namespace
