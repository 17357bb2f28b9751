"""All items: those of items/*.json and a soul stone for each hero."""

from common import ids, read, read_all, stone, write

SOUL_STONE = 3


def goods():
    for number, told in read_all("items").items():
        yield {"typeID": int(number), "icon": number, **told}


# The shops that sell the soul stones of some heroes; local_server/replies/Shops.cpp has their goods.
STONE_SHOPS = {121: "护送兑换", 126: "珍宝阁", 131: "神兵商店", 134: "竞技场的军需商店", 141: "神秘商店", 146: "帮派商店"}


def soul_stones():
    from fighters import RARITY
    for number, hero in read("heroes.json").items():
        item, needed = stone(int(number)), RARITY[hero["rare"]][2]
        shop = STONE_SHOPS.get(int(number))
        yield {
            "typeID": item, "name": f'{hero["name"]}魂石', "icon": str(item), "type": SOUL_STONE, "price": 1500,
            "desc": f'集齐{needed}枚可召唤{hero["name"]}，多余的可为其升星。',
            "produceDesc": f"精英关卡、招募与{shop}" if shop else "精英关卡与招募",
        }


def name_of(item):
    return next(row["name"] for row in [*goods(), *soul_stones()] if row["typeID"] == item)


def make():
    from battles import sources
    battles = sources()
    write("itemConfig", "typeID", ({**row, "produceFrom": ids(battles.get(row["typeID"], ())) or None}
                                   for row in [*goods(), *soul_stones()]))
