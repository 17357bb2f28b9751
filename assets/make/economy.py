"""Prices and rewards: VIP levels, purchases of diamonds, sign-in, chests, exchange codes, dice, gangs."""

from common import (BIG_PILL, DIAMOND, FORMATION_SCROLL, GANG_COIN, GENERAL_STONE, GOLD, GUARD_PASS, IRON,
                    LOTTERY_TICKET, MIDDLE_PILL, SMALL_PILL, SWEEP_TICKET, material, nested, pairs, rounded, stone,
                    write)

WOODEN_CHEST, GOLD_CHEST, DIAMOND_CHEST = 314, 315, 316
KEY = {WOODEN_CHEST: 317, GOLD_CHEST: 318, DIAMOND_CHEST: 319}
FOOD = 342
MONTHLY_HERO = 126
DICE_HERO = 122

# The total payments in yuan that each VIP level requires. Players start at level 1.
VIP_YUAN = [0, 6, 30, 68, 128, 328, 648, 1200, 2000, 3500, 5500, 8000, 12000, 18000, 26000, 36000]
VIP_EXP_PER_YUAN = 10
SPEED_LEVEL, FUND_LEVEL, SECOND_ESCORT_LEVEL = 2, 3, 3


def vip_levels():
    steps = [after - before for before, after in zip(VIP_YUAN, VIP_YUAN[1:])]
    for level, step in enumerate(steps + steps[-1:], 1):
        yield {"VipID": level, "needChargeToNextLv": step * VIP_EXP_PER_YUAN, "descId": 2000 + level,
               "formineTimes": 2 + level // 3, "resetEliteCnt": 1 + level // 2, "slaveFriendNum": 2 + level // 4}


def vip_texts():
    """The description of each VIP level with its text id (descId)."""
    for row, yuan in zip(vip_levels(), VIP_YUAN):
        escort_resets = 2 if row["VipID"] >= SECOND_ESCORT_LEVEL else 1
        doubled_days = sum(0 < day["specialVipLv"] <= row["VipID"] for day in sign_in_days())
        lines = [f"累计充值{yuan}元" if yuan else "人人皆可享有",
                 f"每天可购买{row['VipID'] + 1}次体力",
                 f"精英每关每天可重置{row['resetEliteCnt']}次，护送{escort_resets}次",
                 f"可占领{row['formineTimes']}座矿产，拥有{row['slaveFriendNum']}名奴隶"]
        if doubled_days:
            lines.append(f"每月有{doubled_days}天签到奖励翻倍")
        if row["VipID"] >= SPEED_LEVEL:
            lines.append("可用超级加速" + ("，可购开服基金" if row["VipID"] >= FUND_LEVEL else ""))
        yield str(row["descId"]), "\n".join(lines)


def charge_packs():
    # Price in yuan and diamonds: ten per yuan, and up to 8 % more in larger packs.
    packs = [(6, 60), (30, 300), (98, 1000), (198, 2050), (328, 3450), (648, 7000)]
    for id, (yuan, diamonds) in enumerate(packs, 1):
        yield {"typeId": id, "price": yuan, "priceTypeTextId": 2020, "diamondGet": diamonds}


def sign_in_days():
    # One reward for each day of the week. The count increases from week to week.
    gifts = [(GOLD, lambda week: 10000 * week), (MIDDLE_PILL, lambda week: 4 * week),
             (SWEEP_TICKET, lambda week: 5 * week), (DIAMOND, lambda week: 20 + 10 * week),
             (FORMATION_SCROLL, lambda week: 3 * week), (FOOD, lambda week: week),
             (stone(MONTHLY_HERO), lambda week: 2 + week)]
    for day in range(1, 32):
        week, weekday = (day + 6) // 7, (day - 1) % 7
        item, count = gifts[weekday]
        doubled = day % 3 == 0
        yield {"index": day, "awardItemId": item, "awardNum": count(week),
               "specialVipLv": 2 + day // 8 if doubled else 0, "specialAwardTimes": 2 if doubled else 1}


def sign_in_bags():
    bags = {
        2: {GOLD: 20000, SWEEP_TICKET: 5, SMALL_PILL: 10, GUARD_PASS: 1},
        5: {DIAMOND: 50, MIDDLE_PILL: 5, WOODEN_CHEST: 1, KEY[WOODEN_CHEST]: 1},
        10: {DIAMOND: 80, FORMATION_SCROLL: 10, GOLD_CHEST: 1, KEY[GOLD_CHEST]: 1},
        17: {DIAMOND: 120, BIG_PILL: 5, stone(MONTHLY_HERO): 10},
        25: {LOTTERY_TICKET: 1, DIAMOND_CHEST: 1, KEY[DIAMOND_CHEST]: 1, stone(MONTHLY_HERO): 20},
    }
    for index, (days, awards) in enumerate(bags.items(), 1):
        yield {"index": index, "needSignCnt": days, "awardList": pairs(awards)}


def chests():
    # Item, count, and probability in per mille.
    contents = {
        WOODEN_CHEST: [(GOLD, 8000, 240), (SMALL_PILL, 10, 200), (material(1, 1), 4, 170), (material(1, 2), 4, 140),
                       (material(1, 3), 4, 110), (SWEEP_TICKET, 5, 80), (material(1, 4), 1, 40), (DIAMOND, 100, 20)],
        GOLD_CHEST: [(GOLD, 30000, 240), (MIDDLE_PILL, 8, 200), (material(2, 1), 5, 170), (material(2, 2), 5, 140),
                     (material(2, 3), 5, 110), (IRON, 10, 80), (material(2, 4), 2, 40), (stone(141), 5, 20)],
        DIAMOND_CHEST: [(GOLD, 100000, 240), (BIG_PILL, 6, 200), (material(3, 1), 6, 170), (material(3, 2), 6, 140),
                        (material(3, 3), 6, 110), (GENERAL_STONE, 5, 80), (material(3, 4), 3, 40), (stone(114), 15, 20)],
    }
    for chest, items in contents.items():
        yield {"chestId": chest, "chestKeyId": KEY[chest],
               "items": nested([{"itemId": item, "count": count, "ratio": ratio}
                                for item, count, ratio in items])}


def chest_keys():
    # The price increases with each key bought on the same day, by half of the first price, up to the sixth key.
    first_price = {WOODEN_CHEST: 5, GOLD_CHEST: 10, DIAMOND_CHEST: 30}
    for chest, price in first_price.items():
        yield {"chestKeyId": KEY[chest], "chestId": chest,
               "diamondCost": nested({str(bought): {"Cost": price * (bought + 1) // 2} for bought in range(1, 7)})}


def awards(items):
    return nested([{"itemId": item, "count": count} for item, count in items.items()])


def exchange_types():
    types = {
        "1": {GOLD: 50000, DIAMOND: 100, MIDDLE_PILL: 10},
        "2": {GOLD: 88888, DIAMOND: 188, LOTTERY_TICKET: 1},
        "3": {FOOD: 2, FORMATION_SCROLL: 20, GOLD_CHEST: 1, KEY[GOLD_CHEST]: 1},
        "4": {DIAMOND: 200, SWEEP_TICKET: 20},
    }
    for type, items in types.items():
        yield {"typeId": type, "items": awards(items)}


def dice_awards():
    for sixes in range(7):
        stones = {stone(DICE_HERO): sixes} if sixes else {}
        yield {"sixCount": sixes, "awards": awards({GANG_COIN: 10 + 10 * sixes, GOLD: 2000 + 2000 * sixes} | stones)}


def dice_throws():
    for times in range(1, 13):
        yield {"times": times, "diamondCost": min(50, 5 * times)}


def gang_levels():
    for level in range(1, 11):
        yield {"level": level, "exp": rounded(600 * (level - 1) ** 1.8), "maxMember": 15 + 5 * level,
               "diceTimes": 2 + level // 4, "diceChangeTimes": 1 + level // 2}


def gang_donations():
    tiers = [(GOLD, 10000, {GANG_COIN: 10, SMALL_PILL: 2}),
             (DIAMOND, 50, {GANG_COIN: 60, MIDDLE_PILL: 2}),
             (DIAMOND, 200, {GANG_COIN: 260, BIG_PILL: 2})]
    for tier, (currency, count, items) in enumerate(tiers, 1):
        yield {"level": tier, "consumeType": currency, "consumeCount": count, "awards": awards(items)}


def make():
    write("VipInfoConfig", "VipID", vip_levels())
    write("ChargeConfig", "typeId", charge_packs())
    write("SignInItemConfig", "index", sign_in_days())
    write("SignInGiftBagConfig", "index", sign_in_bags())
    write("ChestConfig", "chestId", chests())
    write("ChestKeyConfig", "chestKeyId", chest_keys())
    write("ExchangeTypeConfig", "typeId", exchange_types())
    write("DiceAwardConfig", "sixCount", dice_awards())
    write("DiceChangeThrowConfig", "times", dice_throws())
    write("GangConfig", "level", gang_levels())
    write("GangDonateConfig", "level", gang_donations())
