#pragma once
#include "platform/base/Tracked.h"

enum class BuyCDTimeState;
class FriendManager;
struct Slaver;

// Actions on slaves, for the list of slaves and for the window of one. Each shows its result to the player; onChange is
// called if the views must be updated.
namespace SlaveOrders {

// An order that costs diamonds during its waiting time, after the free attempts of the day, or for both reasons.
struct Order {
    int slaveId = 0;
    bool mustWait = false;
    int waitPrice = 0;     // diamonds that end the waiting time
    int attemptPrice = 0;  // diamonds for the next attempt; 0 if it is free
    const char* attemptQuestion = "";
    void (FriendManager::*endWait)(int slaveId, Handler<BuyCDTimeState> callback) = nullptr;
    std::function<void()> give;  // sends the order, which pays for the attempt
};

// Gives an order, after the player has agreed to its price. If he must pay for both the waiting time and the attempt,
// one question names the sum, and the order follows at once. If he pays for the waiting time alone, he can then give
// the order for free.
void Give(const Order& order, Handler<> onChange);

void Compress(const Slaver& slave, Handler<> onChange);
void SpeedUp(const Slaver& slave, Handler<> onChange);

// Name of the action that SpeedUp runs. It is only possible once for each slave.
const char* SpeedUpCaption(const Slaver& slave);

// Returns false if the slave whose details were loaded last is free by now. Then the player is told why, and the slave
// leaves all views.
bool CheckStillSlave();
// Call it after an order was refused for an unknown reason: loads the slave, who may be free by now.
void OnRefused(int slaveId, Handler<> onChange);
// Call it in each frame for a slave on show. When his time ends, asks the server about him once.
void CheckServiceTime(const Slaver& slave);

}  // namespace SlaveOrders
