#pragma once
#include <gtest/gtest.h>
#include <stdlib.h>

#include <filesystem>
#include <fstream>
#include <string>

#include "ShippedAssets.h"
#include "platform/services/Files.h"
#include "platform/services/TextStore.h"

// An empty writable folder for each test, removed afterwards.
class ScratchFolder : public testing::Test {
protected:
    ScratchFolder() {
        std::string name = (std::filesystem::temp_directory_path() / "game-test-XXXXXX").string();
        folder = ::mkdtemp(name.data());
        Files::SetFolders(ShippedAssets(), folder.string());
    }
    ~ScratchFolder() override { std::filesystem::remove_all(folder); }

    // What was read before is read anew, as after a new start.
    void Restart() {
        TextStore::Finish();
        Files::SetFolders(ShippedAssets(), Files::WritableFolder() + "/.");
    }

    // Around the game's own writing, as a crash or another hand would.
    void Put(const std::string& path, const std::string& bytes) {
        std::filesystem::create_directories((folder / path).parent_path());
        std::ofstream(folder / path, std::ios::binary) << bytes;
    }

    std::filesystem::path folder;
};
