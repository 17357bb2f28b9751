/*
 * Draws frames of one-character layers through a CrossFadeCanvas onto a fake screen and compares
 * the text that results, so draw order and blending can be read from a string. A plain character
 * was filled directly on the screen, while "(new+old)" is a shown picture with an older one mixed
 * into it. The canvas remembers earlier frames, so the order of the Frame() calls within a test
 * matters.
 */
#include "platform/sdl/CrossFadeCanvas.h"

#include <gtest/gtest.h>

#include <map>
#include <string>

namespace {

// Writes down what is drawn on the screen. Layers are recognised by their colours.
struct FakeScreen : Canvas {
    void Fill(const SDL_Rect&, SDL_Color color) override { *target += static_cast<char>(color.r); }
    void Draw(std::span<const SDL_Vertex>, std::span<const int>, const SDL_Rect&) override {}
    // On failure the target stays as it was, so later fills still land on the screen.
    bool BeginPicture(int id, SDL_Point) override {
        if (!canDraw) return false;
        target = &pictures[id];
        target->clear();
        return true;
    }
    void EndPicture() override { target = &screen; }
    // at() throws for an id that was never begun or is already freed, which fails the test.
    void ShowPicture(int id, const SDL_Rect&, const SDL_Rect&) override { *target += "(" + pictures.at(id) + ")"; }
    void MixPictures(int id, int other, float) override { pictures.at(id) += "+" + pictures.at(other); }
    void FreePicture(int id) override { pictures.erase(id); }

    std::string screen;
    std::string* target = &screen;
    std::map<int, std::string> pictures;
    bool canDraw = true;
};

class CrossFadeCanvasTest : public testing::Test {
protected:
    // Draws a frame whose layers are 0 to 9, and returns what the screen shows.
    std::string Frame(std::string_view layers, const CrossFade* fade) {
        screen.screen.clear();
        canvas.BeginFrame(fade);
        for (const char layer : layers) {
            canvas.BeginLayer(layer - '0');
            canvas.Fill({}, {static_cast<Uint8>(layer), 0, 0, 255});
        }
        canvas.EndFrame();
        return screen.screen;
    }

    FakeScreen screen;
    CrossFadeCanvas canvas{screen, {8, 8}};
};

}  // namespace

TEST_F(CrossFadeCanvasTest, CrossFadeBlendsOnlyLayersThatHaveChanged) {
    const CrossFade fade{.id = 1, .minDepth = 3, .maxDepth = 5, .previousOpacity = 0.5f};
    EXPECT_EQ(Frame("02349", nullptr), "02349");
    // Layers 3 and 4 of the last frame lie within depths 3 to 5 and make up the old picture "34";
    // layer 5 is the new one.
    EXPECT_EQ(Frame("0259", &fade), "02(5+34)9");
    EXPECT_EQ(Frame("029", &fade), "02(+34)9");
    // No layer follows the faded range here, so EndFrame() is the last chance to show the old
    // picture.
    EXPECT_EQ(Frame("02", &fade), "02(+34)");
    EXPECT_EQ(Frame("029", nullptr), "029");
    EXPECT_TRUE(screen.pictures.empty());
}

TEST_F(CrossFadeCanvasTest, SecondCrossFadeStartsFromTheBlendedPictureOfTheFirst) {
    const CrossFade first{.id = 1, .minDepth = 3, .maxDepth = 3, .previousOpacity = 0.5f};
    const CrossFade second{.id = 2, .minDepth = 3, .maxDepth = 6, .previousOpacity = 0.9f};
    Frame("0346", nullptr);
    EXPECT_EQ(Frame("046", &first), "0(+3)46");
    // The old picture is what the first fade left on the screen, "(+3)", followed by 4 and 6,
    // which the wider range now includes.
    EXPECT_EQ(Frame("03", &second), "0(3+(+3)46)");
}

TEST_F(CrossFadeCanvasTest, CrossFadeIsSkippedIfThePreviousPictureIsUnavailable) {
    const CrossFade first{.id = 1, .minDepth = 3, .previousOpacity = 0.5f},
        second{.id = 2, .minDepth = 3, .previousOpacity = 0.5f};
    EXPECT_EQ(Frame("03", &first), "03") << "there is no last frame";
    EXPECT_EQ(Frame("0", &second), "0(+3)");
    canvas.CancelFade();
    EXPECT_TRUE(screen.pictures.empty());
    // The cancelled fade must not start again when its id is passed once more.
    EXPECT_EQ(Frame("0", &second), "0");
    screen.canDraw = false;
    EXPECT_EQ(Frame("03", &first), "03");
}
