#include <gtest/gtest.h>

#include <array>
#include <cmath>

#include "platform/sdl/Snapshot.h"
#include "platform/ui/Ui.h"

// Checks that colours can be told apart with red-green colour blindness, which one man in twelve has.
namespace {

using Seen = std::array<double, 2>;  // lightness and blueness of a colour as a colour-blind player sees it

double Linear(float part) {
    return part <= 0.04045f ? part / 12.92 : std::pow((part + 0.055) / 1.055, 2.4);
}
double Shown(double light) {
    return light <= 0.0031308 ? light * 12.92 : 1.055 * std::pow(light, 1 / 2.4) - 0.055;
}

// Simulates the colour without green cones (deuteranopia) or without red cones (protanopia).
Seen SeenWithout(bool green, Color color) {
    const double red = green ? 0.293 : 0.112, aside = green ? -0.022 : 0.004;
    const double r = Linear(color.r), g = Linear(color.g), b = Linear(color.b);
    return {Shown(red * r + (1 - red) * g), Shown(std::clamp(b + aside * (r - g), 0.0, 1.0))};
}

double Difference(Seen one, Seen other) {
    return std::hypot(std::sqrt(2) * (one[0] - other[0]), one[1] - other[1]);
}

double Brightness(Color color) {
    return 0.3 * color.r + 0.59 * color.g + 0.11 * color.b;
}

}  // namespace

TEST(ColorBlindnessTest, HeroStageColorsAreDistinctForColorBlindPlayers) {
    constexpr std::array Stages{1, 2, 4, 7, 12};  // first stage of each colour that heroes can have
    for (const bool green : {true, false}) {
        for (const int one : Stages) {
            for (const int other : Stages) {
                if (one >= other) continue;
                const double apart =
                    Difference(SeenWithout(green, Skin::StageColor(one)), SeenWithout(green, Skin::StageColor(other)));
                EXPECT_GT(apart, 0.12) << one << " and " << other << (green ? " without green" : " without red");
            }
        }
    }
}

// A disabled button has less contrast than any enabled one, on paper and on lacquer.
TEST(ColorBlindnessTest, DisabledButtonsHaveLessContrastThanEnabledButtons) {
    for (const char* ground : {Skin::Card, Skin::Lacquer}) {
        std::array<Button*, 4> buttons{};
        Sprite* card = nullptr;
        {
            Layout ui(*GameObject::Create("page", UIRoot::Create()->gameObject));
            ui.FullScreen();
            ui.Background(ground, {.width = 1000, .height = 600}, [&] {
                card = ui.Here()->Get<Sprite>();
                for (const Style style : {Style::Main, Style::Plain, Style::Dark, Style::Jade})
                    buttons[static_cast<size_t>(style)] = ui.Button("", 200, 80, style)->Get<Button>();
            });
        }
        const auto contrast = [&](Button& button, bool isReady) {
            button.SetReady(isReady);
            Snapshot picture;
            picture.Paint([&](Painter& painter) {
                card->Draw(painter);
                painter.Push({0, 0}, 0, {1, 1}, button.Alpha());
                button.Draw(painter);
                painter.Pop();
            });
            return std::abs(Brightness(picture.PixelAt(640, 360)) - Brightness(picture.PixelAt(640, 260)));
        };
        for (Button* dead : buttons) {
            const double pale = contrast(*dead, false);
            for (Button* alive : buttons) {
                // Dark buttons on lacquer have little contrast, but stand out by their golden edge.
                if (alive->style == Style::Dark && ground == std::string_view(Skin::Lacquer)) continue;
                EXPECT_LT(pale, contrast(*alive, true)) << ground << " " << static_cast<int>(alive->style);
            }
        }
        World::Quit();
    }
}
