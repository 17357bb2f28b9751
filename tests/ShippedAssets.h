#pragma once
#include <string>

// The data folder that ships with the client, or the folder that replaces it.
std::string ShippedAssets();
void ReplaceShippedAssets(std::string folder);

// The path of the script that generates the long tables.
std::string TableGenerator();
