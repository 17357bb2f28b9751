#pragma once
#include "platform/base/Tracked.h"

enum class ShowSlaveFriendInfoState;
struct Slaver;

// What a master does with a slave, from the list of them all or from the window of one. Whatever the server answers,
// the player reads it; `onChange` follows when there is something new to be shown.
namespace SlaveOrders {

void Compress(const Slaver& slave, Handler<> onChange);
void SpeedUp(const Slaver& slave, Handler<> onChange);

// Does it at once when it is free, else asks whether it is worth so many diamonds.
void Pay(const char* question, int diamonds, std::function<void()> action);
// He works for the player no longer, and goes once the player has read why.
void TellWhyLeft(int slaveId, const char* reason, int output = 0);
const char* WhyLeft(ShowSlaveFriendInfoState state);

constexpr const char* NotMySlave = "该好友不是你的奴隶";

}  // namespace SlaveOrders
