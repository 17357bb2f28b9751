#pragma once

#include <array>

#include "app/ui/FullScreenWindow.h"
#include "platform/ui/Repeater.h"

class ChestKeyIcon;
class ChestRoom;
class ItemAwardSlot;
enum class BuyChestKeyState;
struct OpenChestModel;

// A possible prize of a chest, at the end of a ray of light.
class ChestPrize : public Component {
public:
    ItemAwardSlot* slot = nullptr;
    Glow* selector = nullptr;
};

// Arranges the prizes on an arc, one at the end of each ray.
class ChestPrizes : public Repeater<ChestPrize> {
    glm::vec2 Lay(bool moves) const override;
};

// Opens chests. A ray of light moves around the possible prizes, slows down and stops at the one that was drawn.
class ChestWindow : public FullScreenWindow {
public:
    static constexpr int NormalChest = 314;  // id of the normal chest; the golden and the diamond one follow

    // One of the three chests, with the numbers of chests and keys.
    struct Place {
        GameObject* chest = nullptr;
        Label* countLb = nullptr;
        ChestKeyIcon* key = nullptr;
        Label* keyCountLb = nullptr;
    };

    ChestRoom* room = nullptr;
    std::array<Place, 3> places;  // from left to right; the selected chest is in the middle
    ChestPrizes* itemList = nullptr;
    GameObject* openBtn = nullptr;
    Glow* canOpen = nullptr;
    ChestKeyIcon* chestKeyIconInBtn = nullptr;
    GameObject* shelter = nullptr;  // blocks taps during a draw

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
    void Light(int ray);  // highlights a ray of light; -1: none
    void OnCountChange(BaseEventBody&) { UpdateDisplay(); }

    int curChestId = NormalChest;
    RoutineHandle m_wheel;
};
