#pragma once
#include <string>
#include <vector>

namespace Files {

struct NewFile {
    std::string path;
    std::string bytes;
    bool ownerOnly = false;
};

// Replaces several files of the writable folder, in this order. If one can't be written, such as on a full disk, none
// is replaced.
bool Write(const std::vector<NewFile>& files);

}  // namespace Files
