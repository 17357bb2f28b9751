#pragma once

#include <vector>

#include "Reply.h"

namespace local_server {

// Records that several replies share, in the client's format.

void WriteChanges(Body& body, const std::vector<Change>& changes);
void WriteHero(Body& body, const Hero& hero);
void WriteSlots(Body& body, const Hero& hero);
void WriteLineup(Body& body, const Lineup& lineup);

// Items with type id and count.
template <class Items>
void WriteItems(Body& body, const Items& items) {
    body.List(items, [&](const auto& item) { body.Short(item.first).Int(item.second); });
}
// The same, preceded by a flag whether there are any.
void WriteItemsIfAny(Body& body, const std::vector<std::pair<int, int>>& items);

// Reads a lineup from a request; refuses heroes or a beast that the role doesn't have, and heroes who are in the
// formation.
Lineup ReadLineup(const Request& request);

}  // namespace local_server
