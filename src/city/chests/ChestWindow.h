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
    Glow* highlightGlow = nullptr;
};

// Arranges the prizes on an arc, one at the end of each ray.
class ChestPrizes : public Repeater<ChestPrize> {
    glm::vec2 LayOutRows(bool movesRows) const override;
};

// Opens chests. A ray of light moves around the possible prizes, slows down and stops at the one that was drawn.
class ChestWindow : public FullScreenWindow {
public:
    static constexpr int NormalChestId = 314;  // id of the normal chest; the golden and the diamond one follow

    // One of the three chests, with the numbers of chests and keys.
    struct ChestSlot {
        GameObject* chestObj = nullptr;
        Label* chestCountLb = nullptr;
        ChestKeyIcon* keyIcon = nullptr;
        Label* keyCountLb = nullptr;
    };

    ChestRoom* room = nullptr;
    std::array<ChestSlot, 3> chestSlots;  // from left to right; the selected chest is in the middle
    ChestPrizes* itemList = nullptr;
    GameObject* openBtn = nullptr;
    Glow* canOpenGlow = nullptr;
    ChestKeyIcon* chestKeyIconInBtn = nullptr;
    GameObject* clickShelter = nullptr;  // blocks taps during a draw

    void Init() override;
    void Show() override;
    void UpdateDisplay() override;
    void RequestData() override;
    void Hide() override;
    void InitUI(int chestId);

private:
    void OnOpenBtnClick();
    void OnBuyChestKeyDone(BuyChestKeyState result);
    void OnOpenChestDone(const OpenChestModel& model);
    Routine Rotate(OpenChestModel model);
    void HighlightPrize(int ray);  // highlights a ray of light; -1: none

    int curChestId = NormalChestId;
    RoutineHandle m_highlightRoutine;
};
