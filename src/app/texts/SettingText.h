/*
 * Gives one message for each outcome of redeeming a code: empty, unknown or used, expired, batch
 * already redeemed, or success.
 */
#pragma once

// Texts for exchange codes.
namespace SettingText {
constexpr const char* ExchangeCodeEmpty = "兑换码不能为空";
constexpr const char* ExchangeCodeNotExist = "兑换码不存在或已被使用";
constexpr const char* ExchangeCodeIsOverDue = "兑换码已失效";
constexpr const char* HasExchangedInSameBatch = "您已兑换过,不能再次兑换";
constexpr const char* ExchangedSuccess = "兑换成功,请到背包中查询物品";
}  // namespace SettingText
