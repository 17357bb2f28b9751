#pragma once

#include "Tables.h"

namespace local_server {

// The objects of a list, or of an object whose names don't matter: a table, or what one of its cells says.
std::vector<Row> ReadRows(const std::string& json);
std::vector<std::pair<int, int>> ReadItems(const std::string& json);  // [{"itemId": 1, "count": 2}]

}  // namespace local_server
