#pragma once
#include <string>

// The data folder that ships with the client.
std::string ShippedAssets();
