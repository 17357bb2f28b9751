#pragma once

#include <map>

#include "platform/base/Tracked.h"

enum class BuyChestKeyState { Success = 0, DataError = 1, DiamondNotEnough = 2 };
enum class OpenChestState { Success = 0, DataError = 1, TheChestNotInBag = 2, ChestKeyNotEnough = 3 };

// What came out of a chest.
struct OpenChestModel {
    OpenChestState result = OpenChestState::DataError;
    int chestId = 0;
    int awardItemId = 0;
    int awardItemCount = 0;
};

// Opens chests and buys their keys. How many there are of them is told by the bag; each reply brings it up to date.
class ChestManager : public Tracked {
public:
    std::map<int, int> buyKeyTimesToday;  // by key

    void SendChestInfoReq(Handler<> callback, bool showLoading = true);
    void SendBuyChestKeyReq(int chestKeyId, Handler<BuyChestKeyState> callback);
    void SendOpenChestReq(int chestId, Handler<const OpenChestModel&> callback);

    static int GetChestKeyIdByChestId(int chestId);
    int GetDiamondCostByChestKeyId(int chestKeyId) const;  // of the next one today
    // The place of a prize among those of the chest's row; -1 when it has none such.
    static int GetAwardItemIdx(int chestId, int awardItemId, int awardNum);
};
