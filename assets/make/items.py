"""All items: those of items/*.json and a soul stone for each hero."""

from common import ids, read, read_all, stone, write

SOUL_STONE = 3


def goods():
    for number, told in read_all("items").items():
        yield {"typeID": int(number), "icon": number, **told}


def soul_stones():
    from fighters import RARITY
    for number, hero in read("heroes.json").items():
        item, needed = stone(int(number)), RARITY[hero["rare"]][2]
        yield {
            "typeID": item, "name": f'{hero["name"]}魂石', "icon": str(item), "type": SOUL_STONE, "price": 1500,
            "desc": f'集齐{needed}枚可召唤{hero["name"]}，多余的可为其升星。', "produceDesc": "精英关卡与招募",
        }


def name_of(item):
    return next(row["name"] for row in [*goods(), *soul_stones()] if row["typeID"] == item)


def make():
    from battles import sources
    battles = sources()
    write("itemConfig", "typeID", ({**row, "produceFrom": ids(battles.get(row["typeID"], ())) or None}
                                   for row in [*goods(), *soul_stones()]))
