#pragma once

#include "city/shops/ShopViewModel.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/OutlinedText.h"

// The background of a shop, different for each type.
class ShopScene : public OpaqueBackground {
public:
    ShopType shopType = ShopType::NormalShop;

    std::optional<bool> IsDarkAt(glm::vec2) const override { return IsDark(); }
    bool IsDark() const { return shopType == ShopType::ShenMiShop || shopType == ShopType::WeaponShop; }
    void Draw(Painter& painter) override;
};

// The sign with the shop's name; its position is the left end.
class ShopSign : public OutlinedText {
public:
    void Draw(Painter& painter) override;
};

// The wood of one part of the shelf, with an upper and a lower compartment. The height of the middle board alternates.
class ShelfFrame : public Widget {
public:
    static constexpr float Width = 194, Height = 586;

    bool hasHighMiddleBoard = false;

    // The centre of a compartment, relative to the shelf part, and the height of the board above it.
    static glm::vec2 CompartmentPosition(bool isUpper, bool hasHighMiddleBoard);
    static float CompartmentHeight(bool isUpper, bool hasHighMiddleBoard);

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;
};

// Draws the stand below an item; basePoint is the item's lower end.
void DrawPedestal(Painter& painter, glm::vec2 basePoint, float size);
