#pragma once
#include "platform/base/Tracked.h"

enum class ShowSlaveFriendInfoState;
struct Slaver;

// Actions on slaves, for the list of slaves and for the window of one. Each shows its result to the player; onChange is
// called if the views must be updated.
namespace SlaveOrders {

void Compress(const Slaver& slave, Handler<> onChange);
void SpeedUp(const Slaver& slave, Handler<> onChange);

// Name of the action that SpeedUp runs. It is only possible once for each slave.
const char* SpeedUpCaption(const Slaver& slave);

// Runs the action if it is free, otherwise asks whether to pay the price.
void ConfirmPayment(const char* question, int diamondCost, std::function<void()> action);
// Tells the player why the slave is free, then removes him.
void NotifyAndRemoveSlave(int slaveId, const char* reason, int output = 0);
const char* GetFreedReason(ShowSlaveFriendInfoState state);

constexpr const char* NotMySlave = "该好友不是你的奴隶";

}  // namespace SlaveOrders
