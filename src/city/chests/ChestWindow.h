#pragma once

#include <array>

#include "app/ui/FullScreenWindow.h"
#include "platform/ui/Repeater.h"

class ChestKeyIcon;
class ChestRoom;
class ItemAwardSlot;
enum class BuyChestKeyState;
struct OpenChestModel;

// An item that may be in a chest, at the end of a ray.
class ChestPrize : public Component {
public:
    ItemAwardSlot* slot = nullptr;
    Glow* selector = nullptr;
};

// The prizes lie on the arc that the rays reach.
class ChestPrizes : public Repeater<ChestPrize> {
    glm::vec2 Lay(bool moves) const override;
};

// Opens chests: a beam of light goes round what may be in one, ever slower, and stays on what is.
class ChestWindow : public FullScreenWindow {
public:
    static constexpr int NormalChest = 314;  // golden and diamond ones follow

    // A place where one of the three stands, and how many there are of it and of its keys.
    struct Place {
        GameObject* chest = nullptr;
        Label* countLb = nullptr;
        ChestKeyIcon* key = nullptr;
        Label* keyCountLb = nullptr;
    };

    ChestRoom* room = nullptr;
    std::array<Place, 3> places;  // from the left; the chosen one stands in the middle
    ChestPrizes* itemList = nullptr;
    GameObject* openBtn = nullptr;
    Glow* canOpen = nullptr;
    ChestKeyIcon* chestKeyIconInBtn = nullptr;
    GameObject* shelter = nullptr;  // keeps taps away while the beam goes round

    void Init() override;
    void Show() override;
    void UpdateDisplay() override;
    void FetchAnew() override;
    void Hide() override;
    void InitUI(int chestId);

private:
    void OnOpenBtnClick(GameObject*);
    void OnBuyChestKeyDone(BuyChestKeyState result);
    void OnOpenChestDone(const OpenChestModel& model);
    Routine Rotate(OpenChestModel model);
    void Light(int ray);  // none: -1
    void OnCountChange(BaseEventBody&) { UpdateDisplay(); }

    int curChestId = NormalChest;
    RoutineHandle m_wheel;
};
