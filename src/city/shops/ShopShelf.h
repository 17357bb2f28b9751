#pragma once

#include "city/shops/ShopViewModel.h"
#include "platform/ui/Backcloth.h"
#include "platform/ui/Lettering.h"

// What lies behind the shelf: each shop has a light of its own. It covers the screen.
class ShopScene : public Backcloth {
public:
    ShopType shop = ShopType::NormalShop;

    std::optional<bool> IsDarkAt(glm::vec2) const override { return IsDark(); }
    bool IsDark() const { return shop == ShopType::ShenMiShop || shop == ShopType::WeaponShop; }
    void Draw(Painter& painter) override;
};

// The board above the door with the shop's name; its left end stands at its place.
class ShopBoard : public EdgedText {
public:
    void Draw(Painter& painter) override;
};

// The timber of one bay: posts, and boards for two places, whose heights differ from bay to bay.
class ShelfTimber : public Widget {
public:
    static constexpr float Width = 194, Height = 586;

    bool isHigh = false;

    // The middle of what stands in the upper or lower place, around its own, and the board above it from there.
    static glm::vec2 PlaceOf(bool isUpper, bool isHigh);
    static float CeilingOf(bool isUpper, bool isHigh);

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;
};

// The stand below a treasure, around its foot.
void DrawPedestal(Painter& painter, glm::vec2 foot, float size);
