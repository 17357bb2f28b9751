/*
 * Exercises file access, preferences and secrets against a real scratch folder, with Restart()
 * standing for a new start of the client. Preferences and secrets change in memory first and reach
 * the disk later through TextStore, so the tests either restart, finish the store or keep calling
 * SaveChanges() before they look at files. Failures are provoked on disk: a folder placed where a
 * ".new" file has to go makes the write fail.
 */
#include "platform/services/Files.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include <chrono>
#include <thread>

#include "platform/ScratchFolder.h"
#include "platform/base/Log.h"
#include "platform/services/Clock.h"
#include "platform/services/Preferences.h"
#include "platform/services/Secrets.h"
#include "platform/services/TextStore.h"

using namespace std::chrono_literals;

namespace {

using FilesTest = ScratchFolder;
using PreferencesTest = ScratchFolder;
using SecretsTest = ScratchFolder;

TEST_F(FilesTest, FailedFileWriteKeepsTheOldFile) {
    EXPECT_TRUE(Files::Write("vercache/a/list.txt", "old"));
    // The stream is opened before the file is replaced but reads only afterwards. It still finds
    // "old" if Write() puts a new file in place, whereas writing into the existing file would
    // change what it reads.
    std::ifstream reader(folder / "vercache/a/list.txt");
    // A leftover from an interrupted write must neither block the next write nor end up in its
    // content.
    Put("vercache/a/list.txt.new", "half of what a crash le");
    EXPECT_TRUE(Files::Write("vercache/a/list.txt", "new and longer"));
    EXPECT_EQ(Files::Read("vercache/a/list.txt").bytes, "new and longer");
    std::string oldContent;
    reader >> oldContent;
    EXPECT_EQ(oldContent, "old") << "the old file was written over";
    EXPECT_EQ(Files::List("vercache/a"), std::vector<std::string>{"list.txt"});

    // A folder that isn't empty can't be replaced by a file, so the new content can't be prepared
    // and the target must stay untouched.
    std::filesystem::create_directories(folder / "vercache/a/list.txt.new/in the way");
    EXPECT_FALSE(Files::Write("vercache/a/list.txt", "lost"));
    EXPECT_EQ(Files::Read("vercache/a/list.txt").bytes, "new and longer");
    EXPECT_TRUE(Files::Delete("vercache"));
    EXPECT_FALSE(Files::Exists("vercache/a/list.txt"));
}

TEST_F(FilesTest, FileAccessOutsideTheDataFoldersIsRefused) {
    // The name begins with the whole path of the data folder: for "/tmp/x" it is "/tmp/x-beside".
    // Comparing only the start of the path would wrongly accept it.
    Put("../" + folder.filename().string() + "-beside", "not ours");
    const std::string beside = "../" + folder.filename().string() + "-beside";
    // The same file is reached by a relative path, by one that first enters a subfolder, and by an
    // absolute path.
    for (const std::string& path : {beside, "a/../" + beside, folder.string() + "-beside"}) {
        EXPECT_FALSE(Files::Exists(path));
        EXPECT_TRUE(Files::Read(path).Failed());
        EXPECT_FALSE(Files::Write(path, "changed"));
        EXPECT_FALSE(Files::Delete(path));
    }
    // remove() returns true only if the file was still there, so this also shows that no Delete()
    // got through.
    EXPECT_TRUE(std::filesystem::remove(folder.string() + "-beside"));
}

TEST_F(FilesTest, MissingAssetReportsAnError) {
    EXPECT_FALSE(Files::ReadAsset("settings.json").bytes.empty());
    EXPECT_EQ(Files::ReadAsset("no such file").error, "找不到文件:no such file");
}

TEST_F(PreferencesTest, EmptyPreferenceValuesAreKeptAcrossRestarts) {
    Preferences::Set("userName", "玩家\"1\"");
    Preferences::Set("password", "");
    Preferences::Set("serverId", 3);
    Preferences::Set("ip", "gone");
    Preferences::Delete("ip");
    Restart();
    EXPECT_EQ(Preferences::Text("userName"), "玩家\"1\"");
    EXPECT_EQ(Preferences::Text("password"), "");
    EXPECT_EQ(Preferences::Int("serverId"), 3);
    // Text that isn't a number gives no value instead of 0.
    EXPECT_EQ(Preferences::Int("userName"), std::nullopt);
    EXPECT_FALSE(Preferences::Has("ip"));
}

TEST_F(PreferencesTest, DamagedPreferencesFileLoadsAsEmpty) {
    // An empty file, a truncated one, a wrong outer type, a wrong value type and invalid bytes
    // must each load as no preferences.
    for (const char* damaged : {"", "{\"a\":\"b\"", "[1]", "{\"a\":{}}", "\xFF\x00garbage"}) {
        Put("preferences.json", damaged);
        Restart();
        EXPECT_FALSE(Preferences::Has("a")) << damaged;
    }
    EXPECT_TRUE(Log::Contains("preferences.json"));
    // After the damage, a new value can still be saved and loaded.
    Preferences::Set("a", "c");
    Restart();
    EXPECT_EQ(Preferences::Text("a"), "c");
}

TEST_F(PreferencesTest, SavingPreferencesKeepsChangesByAnotherClient) {
    Preferences::Set("userName", "guan");
    Preferences::Set("serverId", 1);
    Restart();
    EXPECT_TRUE(Preferences::Has("userName"));
    Put("preferences.json",
        R"({"userName":"zhang","serverId":"2"})");  // written by another client that uses the same folder
    // Only "ip" changed in this client, so only that key is merged into the other client's file.
    // Writing the whole memory back would restore "guan".
    Preferences::Set("ip", "here");
    TextStore::Finish();
    // Values already in memory don't follow the file until the restart.
    EXPECT_EQ(Preferences::Text("userName"), "guan");
    Restart();
    EXPECT_EQ(Preferences::Text("userName"), "zhang");
    EXPECT_EQ(Preferences::Text("ip"), "here");

    Put("preferences.json", R"({"userName":"guan"})");
    Preferences::Set("userName", "zhang");  // no change for this client, but another one has changed the file
    Restart();
    EXPECT_EQ(Preferences::Text("userName"), "zhang");
}

TEST_F(PreferencesTest, PreferencesAreSavedInTheNextFrame) {
    Preferences::Set("a", "b");
    Preferences::Set("c", "d");
    // Set() by itself writes nothing, so several changes share one write.
    EXPECT_FALSE(Files::Exists("preferences.json"));
    TextStore::SaveChanges();
    // The file appears some time after SaveChanges() returns, so wait for up to about a second.
    for (int i = 0; i < 1000 && !Files::Exists("preferences.json"); ++i) std::this_thread::sleep_for(1ms);
    EXPECT_EQ(Files::Read("preferences.json").bytes, R"({"a":"b","c":"d"})");
    TextStore::Finish();
}

// Neither the account's name nor its password may be saved alone.
TEST_F(SecretsTest, AccountIsSavedOnceTheDiskHasSpace) {
    // With a frozen clock, time for another attempt passes only where the test advances it.
    Clock::Freeze(1000);
    // SaveChanges() is called repeatedly because the result of a write becomes known only in a
    // later call. isDone runs once more for the return value, so it has to bear repeated calls.
    const auto saveUntil = [](const auto& isDone) {
        for (int i = 0; i < 5000 && !isDone(); ++i) {
            TextStore::SaveChanges();
            std::this_thread::sleep_for(1ms);
        }
        return isDone();
    };
    int warnings = 0;
    Secrets::Set("password", "secret1");
    Preferences::Set("userName", "guan");
    TextStore::CallIfNotSaved([&] { ++warnings; });
    std::filesystem::create_directories(folder / "preferences.json.new/in the way");  // fails like a full disk
    ASSERT_TRUE(saveUntil([&] { return warnings == 1; }));
    // While the name can't be saved, the password and its key must stay off the disk too, though
    // the password remains readable from memory.
    EXPECT_FALSE(Files::Exists("secrets.json"));
    EXPECT_FALSE(Files::Exists("keys/secrets.key"));
    EXPECT_EQ(Secrets::Text("password"), "secret1");

    Clock::Advance(10);
    TextStore::SaveChanges();  // fails again
    std::filesystem::remove_all(folder / "preferences.json.new");
    const auto isSaved = [] {
        // Each check moves the clock on, so the retry becomes due without real waiting.
        Clock::Advance(10);
        return Files::Exists("preferences.json");
    };
    ASSERT_TRUE(saveUntil(isSaved));
    Restart();
    EXPECT_EQ(Preferences::Text("userName"), "guan");
    EXPECT_EQ(Secrets::Text("password"), "secret1");
    // The second failed attempt must not call the warning again.
    EXPECT_EQ(warnings, 1);
}

TEST_F(SecretsTest, SecretsAreReadableOnlyWithTheirKey) {
    Secrets::Set("password", "hunter2密码");
    Secrets::Set("empty", "");
    Restart();
    EXPECT_EQ(Secrets::Text("password"), "hunter2密码");
    EXPECT_EQ(Secrets::Text("empty"), "");
    EXPECT_EQ(Secrets::Text("other"), std::nullopt);

    struct stat key {};
    ASSERT_EQ(::stat((folder / "keys/secrets.key").c_str(), &key), 0);
    // The mask removes the file type bits. 0600 lets the owner read and write and gives others
    // nothing.
    EXPECT_EQ(key.st_mode & 0777, 0600u);
    const std::string stored = Files::Read("secrets.json").bytes;
    EXPECT_EQ(stored.find("hunter2"), std::string::npos);

    // A stored value is tied to its name, so moving it to another name of the same length must
    // make it unreadable.
    std::string renamed = stored;
    renamed.replace(renamed.find("password"), 8, "passw0rd");
    Put("secrets.json", renamed);
    Restart();
    EXPECT_EQ(Secrets::Text("passw0rd"), std::nullopt);

    std::string damaged = stored;
    char& character = damaged[damaged.find(":\"") + 50];
    // Choosing between two letters guarantees that the character really changes.
    character = character == 'A' ? 'B' : 'A';
    Put("secrets.json", damaged);
    Restart();
    EXPECT_EQ(Secrets::Text("password"), std::nullopt);

    // The stored secrets are intact again, but the key has the right length and the wrong content.
    Put("secrets.json", stored);
    Put("keys/secrets.key", std::string(32, 'k'));
    Restart();
    EXPECT_EQ(Secrets::Text("password"), std::nullopt);
    // A key that is too short gives no value either, yet it must not stop a new password from
    // being set.
    Put("keys/secrets.key", "short");
    EXPECT_EQ(Secrets::Text("password"), std::nullopt);
    Secrets::Set("password", "new");
    EXPECT_EQ(Secrets::Text("password"), "new");
}

}  // namespace
