#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "platform/services/DataRequest.h"

// Access to two folders: the read-only assets, and the writable folder. Paths are relative to them; a path that leads
// out of its folder is refused.
namespace Files {

void SetFolders(const std::string& assets, const std::string& writable);  // must be the first call to Files
const std::string& AssetsFolder();
const std::string& WritableFolder();

DataRequest ReadAsset(std::string_view path);

bool Exists(std::string_view path);
DataRequest Read(std::string_view path);
// Replaces a file atomically and creates missing folders: after a crash, the file has either the old or the new
// contents.
bool Write(std::string_view path, std::string_view bytes, bool ownerOnly = false);

struct NewFile {
    std::string path;
    std::string bytes;
    bool ownerOnly = false;
};
// Replaces several files, in this order. If one can't be written, such as on a full disk, none is replaced.
bool Write(const std::vector<NewFile>& files);

bool CreateFolder(std::string_view path);
bool Delete(std::string_view path);                      // deletes a file, or a folder with its contents
std::vector<std::string> List(std::string_view folder);  // sorted file names

}  // namespace Files
