/*
 * Provides messages for opening chests and buying keys.
 */
#pragma once

namespace ChestText {
constexpr const char* ChestNoExist = "宝箱不存在, 不能开启";
// {0} is the price in diamonds, {1} what is bought.
constexpr const char* BuyChestKeyNotice = "是否要花费{0}钻石购买{1}?";
constexpr const char* BuyChestKeySucc = "购买成功";
constexpr const char* TheChestNotInBag = "背包中没有这种宝箱";
constexpr const char* ChestKeyNotEnough = "没有开启这种宝箱的钥匙";
}  // namespace ChestText
