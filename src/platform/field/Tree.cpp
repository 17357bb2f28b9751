#include "platform/field/Tree.h"

#include <cmath>

#include "platform/ui/Screen.h"

void Tree::Paint(Painter& painter) {
    constexpr int Parts = 5;
    const Color bark = Tinted(Color::Bytes(86, 66, 50));
    const auto bend = [&](int i) { return std::sin(seed * 2.1f + i * 1.7f); };
    const auto joint = [&](int i) {
        const float part = static_cast<float>(i) / Parts;
        return glm::vec2(height * 0.09f * bend(i) * part, height * 0.82f * part);
    };
    const auto widthAt = [&](int i) { return height * 0.07f * (1 - 0.75f * i / Parts); };

    painter.Ellipse({0, 0}, {height * 0.3f, height * 0.06f}, Ink::Black.WithAlpha(0.3f), Ink::Black.WithAlpha(0));
    for (int i = 0; i < Parts; ++i) {
        painter.Line(joint(i), joint(i + 1), widthAt(i), widthAt(i + 1), bark);
        if (i) painter.Ellipse(joint(i), glm::vec2(widthAt(i) / 2), bark, bark);
    }

    // Flat clusters of needles at the ends of the branches, lighter at the top.
    for (int i = 2; i <= Parts; ++i) {
        const float side = i == Parts ? 0 : i % 2 ? 1 : -1;
        const float reach = height * (0.34f - 0.045f * i);
        const glm::vec2 end = joint(i) + glm::vec2(side * reach, height * 0.03f);
        painter.Line(joint(i), end, widthAt(i) * 0.6f, widthAt(i) * 0.3f, bark);
        const glm::vec2 cloud(height * (0.25f - 0.02f * i), height * 0.075f);
        for (int puff = 0; puff < 3; ++puff) {
            const glm::vec2 place =
                end + glm::vec2((puff - 1) * cloud.x * 0.6f, cloud.y * (0.5f + 0.3f * bend(i + puff)));
            const glm::vec2 size = cloud * glm::vec2(0.75f, 1);
            const Color needles = Tinted(Color::Mix(color, Ink::Black, 0.12f * puff));
            painter.Ellipse(place, size, needles, needles.Faded(0.9f));
            painter.Ellipse(place + glm::vec2(0, size.y * 0.35f), size * 0.7f, Ink::Paper.WithAlpha(0.16f),
                            Ink::Paper.WithAlpha(0));
        }
    }
}

void Tree::PaintSeen(Painter& painter, const Camera& camera) {
    const glm::vec3 place = camera.ToScreen(SeenAt());
    const float reach = 0.6f * height * gameObject->Scale().x * camera.UnitsPerMeter(place.z);
    if (std::abs(place.x) - reach < Screen::Half().x) Renderer::PaintSeen(painter, camera);
}
