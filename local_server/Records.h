#pragma once

#include <vector>

#include "Reply.h"

namespace local_server {

// Records that several replies share, in the client's format.

void WriteItemChanges(Body& body, const std::vector<ItemChange>& changes);
void WriteHero(Body& body, const Hero& hero);
void WriteEquipSlots(Body& body, const Hero& hero);
void WriteLineup(Body& body, const Lineup& lineup);

// Writes items with type id and count.
template <class Items>
void WriteItems(Body& body, const Items& items) {
    body.List(items, [&](const auto& item) { body.Short(item.first).Int(item.second); });
}
// Writes a flag whether there are any items, and then the items.
void WriteOptionalItems(Body& body, const std::vector<std::pair<int, int>>& items);

constexpr int MaxLineupHeroes = 4;
// Reads a lineup from a request. Refuses the request if the role lacks one of the heroes or the beast, or if a hero is
// in the formation.
Lineup ReadLineup(const Request& request);

}  // namespace local_server
