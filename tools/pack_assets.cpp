// Copies the assets to the folder of a release, and writes the version lists of their resource group.
//
//     pack_assets FROM TO
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <map>

#include "platform/services/Digests.h"

namespace fs = std::filesystem;

namespace {

const std::string Group = "androidclient";
const int Version = 1;  // increase it for each release with changed tables

void Write(const fs::path& path, const std::string& text) {
    // Does nothing for a folder that exists already, so files can share one.
    fs::create_directories(path.parent_path());
    // Binary mode keeps line ends as they are, so the bytes on the disk match the digests and
    // sizes in the lists.
    std::ofstream(path, std::ios::binary) << text;
}

}  // namespace

int main(int argc, char** argv) {
    if (argc != 3) {
        std::cerr << "usage: pack_assets FROM TO\n";
        return 2;
    }
    const fs::path from = argv[1], to = argv[2];
    // Drops assets that no longer exist in FROM. TO must not be FROM or a folder above it, as this
    // runs before anything is read.
    fs::remove_all(to);
    // Sorted by name, so the list doesn't depend on the unspecified order in which the folders are
    // read.
    std::map<std::string, std::string> tables;
    for (const auto& entry : fs::recursive_directory_iterator(from)) {
        // Uses forward slashes on every platform, which the prefix checks below rely on.
        const std::string name = entry.path().lexically_relative(from).generic_string();
        if (entry.path().extension() != ".json" || name.starts_with("make/")) continue;
        std::ifstream stream(entry.path(), std::ios::binary);
        const std::string text(std::istreambuf_iterator<char>(stream), {});
        Write(to / name, text);
        if (name.starts_with("Configs/")) tables[name] = text;
    }
    const std::string head = "Ver:" + std::to_string(Version);
    const std::string count = std::to_string(tables.size());
    std::string list = head + "|FileCount:" + count + "\n";
    for (const auto& [name, text] : tables) {
        list += name + "|" + Digests::Sha1Base64(text) + "|" + std::to_string(text.size()) + "\n";
    }
    Write(to / (Group + ".ver.txt"), list);
    // Holds the digest of the finished list, so it has to come last.
    Write(to / "allver.ver.txt", head + "\n" + Group + "|" + Digests::Sha1Base64(list) + "|" + count + "\n");
    return 0;
}
