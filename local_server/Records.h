#pragma once

#include <vector>

#include "Reply.h"

namespace local_server {

// Records that several replies share, written as the client reads them.

void WriteChanges(Body& body, const std::vector<Change>& changes);
void WriteHero(Body& body, const Hero& hero);
void WriteSlots(Body& body, const Hero& hero);
void WriteLineup(Body& body, const Lineup& lineup);

// A lineup out of a request; refuses one with heroes or a beast that the role does not have.
Lineup ReadLineup(const Request& request);

}  // namespace local_server
