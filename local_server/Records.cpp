/*
 * Writes the hero, item and lineup records that replies contain, and reads a lineup from request
 * parameters. The writers append fields in a fixed order and width, so a changed order would
 * misalign everything the client reads afterwards. ReadLineup checks what it reads and leaves
 * through Refuse at the first broken rule.
 */
#include "Records.h"

#include <algorithm>

#include "replies/Formation.h"

namespace local_server {

void WriteItemChanges(Body& body, const std::vector<ItemChange>& changes) {
    body.List(changes,
              [&](const ItemChange& change) { body.Short(change.typeId).Int(change.difference).Int(change.count); });
}

void WriteEquipSlots(Body& body, const Hero& hero) {
    int position = 0;
    body.List(hero.slots, [&](const EquipSlot& slot) {
        // Positions count from 1 in list order, and the flag is inverted: 0 for a worn slot, 1 for
        // an unworn one.
        body.Short(++position).Byte(!slot.isWorn).Short(slot.level).Short(slot.typeId);
    });
}

void WriteHero(Body& body, const Hero& hero) {
    body.Short(hero.typeId).Int(hero.id).Short(hero.level).Int(hero.exp).Short(hero.star).Short(hero.stage);
    WriteEquipSlots(body, hero);
    body.List(hero.skills, [&](const Skill& skill) { body.Short(skill.typeId).Short(skill.slot).Short(skill.level); });
}

void WriteLineup(Body& body, const Lineup& lineup) {
    body.List(lineup.heroes, [&](int id) { body.Int(id); });
    body.Short(lineup.beast);
}

void WriteOptionalItems(Body& body, const std::vector<std::pair<int, int>>& items) {
    body.Short(!items.empty());
    if (!items.empty()) WriteItems(body, items);
}

Lineup ReadLineup(const Request& request) {
    Lineup lineup;
    int count = request.Int("fCnt");
    if (count < 0 || count > MaxLineupHeroes) Refuse("阵容人数错误");
    for (int i = 0; i < count; ++i) {
        // With fCnt = 2 this reads fId0 and fId1. GetHero refuses ids that the role doesn't own.
        int id = request.role->GetHero(request.Int("fId" + std::to_string(i))).id;
        if (std::count(lineup.heroes.begin(), lineup.heroes.end(), id)) Refuse("阵容中有重复的武将");
        if (IsInFormation(request, id)) Refuse("武将在站阵中，无法参与战斗");
        lineup.heroes.push_back(id);
    }
    lineup.beast = request.Int("bId");
    const auto& beasts = request.role->beasts;
    bool ownsBeast = std::any_of(beasts.begin(), beasts.end(),
                                 [&](const Beast& beast) { return beast.typeId == lineup.beast && beast.level > 0; });
    // Beast 0 stands for no beast. One that is still at level 0 counts as not owned.
    if (lineup.beast != 0 && !ownsBeast) Refuse("没有这个神兽");
    return lineup;
}

}  // namespace local_server
