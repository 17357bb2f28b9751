#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "platform/services/DataRequest.h"

// Two folders: the assets that came with the game, only read, and the one it writes to. Paths are relative to them; a
// path that leads out of its folder is refused.
namespace Files {

void SetFolders(const std::string& assets, const std::string& writable);  // first thing at start
const std::string& AssetsFolder();
const std::string& WritableFolder();

DataRequest ReadAsset(std::string_view path);

bool Exists(std::string_view path);
DataRequest Read(std::string_view path);
// Replaces the whole file atomically, making its folders: after a crash there is the old file or the new one.
bool Write(std::string_view path, std::string_view bytes, bool ownerOnly = false);
bool CreateFolder(std::string_view path);
bool Delete(std::string_view path);                      // a file, or a folder with all in it
std::vector<std::string> List(std::string_view folder);  // names of the files in it, sorted

}  // namespace Files
