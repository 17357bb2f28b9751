#pragma once
#include <string>

// The data folder that ships with the client, or the folder that replaces it.
std::string ShippedAssets();
void ReplaceShippedAssets(std::string folder);
