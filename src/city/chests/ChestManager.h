#pragma once

#include <map>

#include "platform/base/Tracked.h"

enum class BuyChestKeyState { Success = 0, DataError = 1, DiamondNotEnough = 2 };
enum class OpenChestState { Success = 0, DataError = 1, TheChestNotInBag = 2, ChestKeyNotEnough = 3 };

// The result of opening a chest, with the prize that was drawn.
struct OpenChestModel {
    OpenChestState result = OpenChestState::DataError;
    int chestId = 0;
    int awardItemId = 0;
    int awardItemCount = 0;
};

// Opens chests and buys keys. The numbers of chests and keys are in the bag, which replies update.
class ChestManager : public Tracked {
public:
    std::map<int, int> buyKeyTimesToday;  // number of keys bought today, by key id

    void SendChestInfoReq(Handler<> callback, bool showLoading = true);
    void SendBuyChestKeyReq(int chestKeyId, Handler<BuyChestKeyState> callback);
    void SendOpenChestReq(int chestId, Handler<const OpenChestModel&> callback);

    static int GetChestKeyIdByChestId(int chestId);
    int GetDiamondCostByChestKeyId(int chestKeyId) const;  // price of the next key today
    // The index of a prize in the chest's table row; -1 if the row doesn't have it.
    static int GetAwardItemIdx(int chestId, int awardItemId, int awardNum);
};
