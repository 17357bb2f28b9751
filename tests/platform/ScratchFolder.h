#pragma once
#include <gtest/gtest.h>
#include <stdlib.h>

#include <filesystem>
#include <fstream>
#include <string>

#include "ShippedAssets.h"
#include "platform/services/Files.h"
#include "platform/services/TextStore.h"

// Fixture with an empty writable folder, which is removed after the test.
class ScratchFolder : public testing::Test {
protected:
    ScratchFolder() {
        std::string name = (std::filesystem::temp_directory_path() / "game-test-XXXXXX").string();
        folder = ::mkdtemp(name.data());
        Files::SetFolders(ShippedAssets(), folder.string());
    }
    ~ScratchFolder() override { std::filesystem::remove_all(folder); }

    // Saves pending changes, then makes the program read its stored files again as after a start.
    void Restart() {
        TextStore::Finish();
        Files::SetFolders(ShippedAssets(), Files::WritableFolder() + "/.");
    }

    // Writes a file directly, as another program or a crash would leave it.
    void Put(const std::string& path, const std::string& bytes) {
        std::filesystem::create_directories((folder / path).parent_path());
        std::ofstream(folder / path, std::ios::binary) << bytes;
    }

    std::filesystem::path folder;
};
