#pragma once

#include <vector>

#include "Reply.h"

namespace local_server {

// Records that several replies share, written as the client reads them.

void WriteChanges(Body& body, const std::vector<Change>& changes);
void WriteHero(Body& body, const Hero& hero);
void WriteSlots(Body& body, const Hero& hero);
void WriteLineup(Body& body, const Lineup& lineup);

// Items, each with its type id and how many there are.
template <class Items>
void WriteItems(Body& body, const Items& items) {
    body.List(items, [&](const auto& item) { body.Short(item.first).Int(item.second); });
}
// The same, after whether there are any.
void WriteItemsIfAny(Body& body, const std::vector<std::pair<int, int>>& items);

// A lineup out of a request; refuses one with heroes or a beast that the role does not have, or with somebody who
// stands in the formation.
Lineup ReadLineup(const Request& request);

}  // namespace local_server
