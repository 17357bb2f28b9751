/*
 * Defines the packet layout of the item and stamina replies. In each struct the order of the
 * arguments to body is the order of the values in the packet, so it can't be changed freely.
 * Structs derived from StatusResponse don't list the status in Fields, because the base class
 * takes care of it.
 */
#pragma once

#include <vector>

#include "instruct_net/BaseResponse.h"
#include "instruct_net/Records.h"
#include "net/records/NetChangeItemInfo.h"
#include "net/records/NetStrengInfo.h"

// A scoped enum has int as its underlying type by default, so this declaration is enough to hold
// members of the type by value.
enum class CurrencyType;

// Currencies, items and stamina of the player, and the price of more stamina.
struct Rp_ItemInfo : PacketResponse {
    // Both lists have the same element type, but Apply treats the first as currencies and the
    // second as bag items, so they must not be swapped in Fields.
    std::vector<NetItemInfo> currencies, items;
    NetStrengInfo strength;
    int leftBuyCnt = 0;
    CurrencyType buyCurrencyType{};
    int buyCurrencyNum = 0;

    void Fields(PacketBody& body) override {
        body(currencies, items, strength, Short{leftBuyCnt}, buyCurrencyType, buyCurrencyNum);
    }
    void Apply() override;
};

struct Rp_SellItem : StatusResponse<> {
    int getGold = 0, curTotalGold = 0, sellTypeID = 0, curItemNum = 0;
    void Fields(PacketBody& body) override { body(getGold, curTotalGold, Short{sellTypeID}, curItemNum); }
};

struct Rp_CompoundItem : StatusResponse<> {
    int compundTypeID = 0, newItemNum = 0;
    std::vector<NetItemInfo> costItemList;
    void Fields(PacketBody& body) override { body(Short{compundTypeID}, newItemNum, costItemList); }
};

struct Rp_UseItemStrength : StatusResponse<> {
    NetStrengInfo strength;
    NetChangeItemInfo changeItem;
    void Fields(PacketBody& body) override { body(strength, changeItem); }
};

struct Rp_UseItemExp : StatusResponse<> {
    NetFighterExpInfo fighterExp;
    NetChangeItemInfo changeItem;
    void Fields(PacketBody& body) override { body(fighterExp, changeItem); }
};

struct Rp_GetStrengthInfo : PacketResponse {
    NetStrengInfo updateStrength;
    void Fields(PacketBody& body) override { body(updateStrength); }
};

// Has the same purchase terms as Rp_ItemInfo, but doesn't copy them to UserInfo.
struct Rp_BuyStrength : StatusResponse<> {
    NetStrengInfo updateInfo;
    int leftBuyCnt = 0;
    CurrencyType buyCurrencyType{};
    int buyCurrencyNum = 0, currencyCurNum = 0;
    void Fields(PacketBody& body) override {
        body(updateInfo, Short{leftBuyCnt}, buyCurrencyType, buyCurrencyNum, currencyCurNum);
    }
};
