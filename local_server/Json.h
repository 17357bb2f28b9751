#pragma once

#include "Tables.h"

namespace local_server {

// Reads the objects of a JSON array, or of an object whose keys are ignored. Used for tables and for cells that contain
// lists.
std::vector<Row> ReadRows(const std::string& json);
std::vector<std::pair<int, int>> ReadItems(const std::string& json);  // reads a list like [{"itemId": 1, "count": 2}]

}  // namespace local_server
