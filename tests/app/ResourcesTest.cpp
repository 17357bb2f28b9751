/*
 * Runs the resource downloader against local servers and a scratch folder, one simulated start of
 * the client after another. A start fetches the version and file lists, compares them with the
 * cache and the app's built-in files, and downloads what differs; Read then shows which copy the
 * game would get. The downloader is a singleton whose state lasts from one start to the next, as
 * do the files in "vercache". Tests damage, remove or block those files, or fail single requests,
 * and count the downloads of the next start.
 */
#include <gmock/gmock.h>

#include <regex>
#include <thread>

#include "Server.h"
#include "ShippedAssets.h"
#include "app/resources/ResManager.h"
#include "platform/ScratchFolder.h"
#include "platform/services/Digests.h"
#include "platform/services/Http.h"
#include "platform/services/MainThreadQueue.h"

namespace {

const std::string Group = "androidclient";
const std::string Table = "Configs/TextConfig.json";

class ResourcesTest : public ScratchFolder {
protected:
    template <class Done>
    static void PumpUntil(Done done) {
        // Requests and callbacks advance only while this loop polls them. It gives up after 20000
        // rounds of at least 100 microseconds, so after 2 seconds or more.
        for (int i = 0; i < 20000 && !done(); ++i) {
            Http::Poll();
            MainThreadQueue::Poll();
            engine.Update();
            std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
        // A failed assertion leaves only this helper; the function that called it goes on.
        ASSERT_TRUE(done());
    }

    // Simulates one start of the client: the check for updates, then the downloads. Returns the number of downloaded
    // files, or -1 if the check fails.
    int Start(const std::string& address) {
        // Tells "not called back yet" (no value) from "succeeded" (an empty text).
        std::optional<std::string> error;
        engine.BeginInit(
            address, [&](const std::string& text) { error = text; }, {Group}, 1, true);
        PumpUntil([&] { return error.has_value(); });
        lastError = error.value_or("");
        if (!lastError.empty()) return -1;
        const std::vector<ResInfo> needed = engine.GetNeedDownloadRes({Group});
        bool finished = false;
        int good = 0;
        for (const ResInfo& info : needed) {
            // Counts downloads that end without an error. A result of 0 can therefore mean that
            // nothing was needed or that every download failed.
            engine.Download(
                info, [&](const ResInfo&, const std::string& downError) { good += downError.empty(); }, true);
        }
        // Asked for after all downloads are queued. The callbacks refer to local variables, so
        // Start must not return before they have run.
        engine.WaitForTaskFinish([&] { finished = true; });
        PumpUntil([&] { return finished; });
        // Read names no group, so the current one is set here. A start whose check fails returns
        // earlier and leaves it as it was.
        ResManager::Instance().SetCurGroupName(Group);
        return good;
    }

    // Installs another version of the app, in which these tables have changed or are new.
    void UpdateApp(int version, const std::vector<std::string>& tables, const std::string& text) {
        // Copies the whole app first, so that it differs from the shipped one in the given tables
        // alone.
        std::filesystem::copy(ShippedAssets(), folder / "app", std::filesystem::copy_options::recursive);
        std::string list = Files::ReadAsset(Group + ".ver.txt").Text();
        for (const std::string& name : tables) {
            Put("app/" + name, text);
            // A changed table is now listed twice, with its old and its new hash. The later line
            // has to win, or the table would seem equal to the server's.
            list += name + "|" + Digests::Sha1Base64(text) + "|" + std::to_string(text.size()) + "\n";
        }
        Put("app/" + Group + ".ver.txt", list);
        // Holds the hash of the complete list, so it must be written after the last line has been
        // added.
        Put("app/allver.ver.txt",
            "Ver:" + std::to_string(version) + "\n" + Group + "|" + Digests::Sha1Base64(list) + "|1\n");
        Files::SetFolders((folder / "app").string(), folder.string());
    }

    static std::string Read(const std::string& name) {
        std::string text;
        // The text is returned right after this call, so the callback has to run before
        // BeginLoadString returns.
        ResManager::Instance().BeginLoadString(name, [&](const std::string& read, const std::string&) { text = read; });
        return text;
    }

    // A reference to the singleton, not a copy: assigning to it replaces the state that ResManager
    // and later starts work with.
    static inline ResmgrNative& engine = ResmgrNative::Instance();
    local_server::Server server{ShippedAssets()};
    std::string lastError;
};

}  // namespace

TEST_F(ResourcesTest, ChangedFilesAreDownloadedOnce) {
    // Fetches what already differs from the app, so that the later counts concern the changed
    // table alone.
    Start(server.ResourceAddress());
    server.SetResource(Table, R"([{"typeId":1,"textContent":"新"}])");
    EXPECT_EQ(Start(server.ResourceAddress()), 1);
    EXPECT_EQ(Read(Table), R"([{"typeId":1,"textContent":"新"}])");
    EXPECT_EQ(Start(server.ResourceAddress()), 0);
    EXPECT_EQ(Read(Table), R"([{"typeId":1,"textContent":"新"}])");
    // A table that no list names reads as an empty object.
    EXPECT_EQ(Read("Configs/Unlisted.json"), "{}");
}

TEST_F(ResourcesTest, FailedDownloadIsRetriedAtTheNextStart) {
    Start(server.ResourceAddress());
    server.SetResource(Table, "[1]");
    // The list fails after the version file has announced it. The new version must not be noted as
    // finished, or the next start would miss the table.
    server.FailNextRequest(Group + ".ver.txt", 503, "");
    EXPECT_EQ(Start(server.ResourceAddress()), 0);
    EXPECT_EQ(Start(server.ResourceAddress()), 1);

    server.SetResource(Table, "[2]");
    server.FailNextRequest(Group + "/" + Table, 503, "");
    EXPECT_EQ(Start(server.ResourceAddress()), 0);
    // A failed download leaves the older copy readable.
    EXPECT_EQ(Read(Table), "[1]");
    EXPECT_EQ(Start(server.ResourceAddress()), 1);
    EXPECT_EQ(Read(Table), "[2]");
}

TEST_F(ResourcesTest, InterruptedUpdateContinuesWithTheMissingFiles) {
    Start(server.ResourceAddress());
    const std::vector<std::string> tables = {Table, "Configs/MallConfig.json", "Configs/ChestConfig.json"};
    for (const std::string& name : tables) server.SetResource(name, "[11]");
    bool isChecked = false;
    engine.BeginInit(
        server.ResourceAddress(), [&](const std::string&) { isChecked = true; }, {Group}, 1, true);
    PumpUntil([&] { return isChecked; });
    size_t downloads = 0;
    for (const ResInfo& info : engine.GetNeedDownloadRes({Group}))
        engine.Download(
            info, [&](const ResInfo&, const std::string&) { ++downloads; }, true);
    // Stops in the middle: three downloads were started, and the third hasn't reported back.
    PumpUntil([&] { return downloads == 2; });
    // Forgets everything in memory, while the files in the cache stay. The next start must find
    // the two finished tables there and fetch just the third.
    engine = {};  // the player ends the game
    EXPECT_EQ(Start(server.ResourceAddress()), 1);
    for (const std::string& name : tables) EXPECT_EQ(Read(name), "[11]") << name;
}

TEST_F(ResourcesTest, MissingOrDamagedFilesInTheCacheAreDownloadedAgain) {
    const std::string cached = "vercache/" + Group + "/" + Table;
    const std::string builtIn = Files::ReadAsset(Table).Text();
    Start(server.ResourceAddress());
    server.SetResource(Table, "[3]");
    EXPECT_EQ(Start(server.ResourceAddress()), 1);
    // An empty file, a cut one, and one with the right length but other content: "[4]" is as long
    // as "[3]", so only its hash gives it away.
    for (const char* damaged : {"", "[", "[4]"}) {
        SCOPED_TRACE(damaged);
        Put(cached, damaged);
        // With the repair failing too, the built-in table must be read, not the damaged copy.
        server.FailNextRequest(Group + "/" + Table, 503, "");
        EXPECT_EQ(Start(server.ResourceAddress()), 0);
        EXPECT_EQ(Read(Table), builtIn);
        EXPECT_EQ(Start(server.ResourceAddress()), 1);
        EXPECT_EQ(Read(Table), "[3]");
    }
    std::filesystem::remove(folder / cached);
    EXPECT_EQ(Start(server.ResourceAddress()), 1);
    EXPECT_EQ(Read(Table), "[3]");
}

// One damaged character in the list could hide a table, or request one that doesn't exist.
TEST_F(ResourcesTest, DamagedFileListInTheCacheIsDownloadedAgain) {
    const std::string list = "vercache/" + Group + ".ver.txt";
    Start(server.ResourceAddress());
    server.SetResource(Table, "[6]");
    EXPECT_EQ(Start(server.ResourceAddress()), 1);
    // The name is followed by a separator, so an offset of the name's length + 3 hits the third
    // character of the hash.
    for (const size_t place : {size_t{0}, Table.size() + 3}) {  // damages the table's name, then its hash
        std::string text = Files::Read(list).bytes;
        char& letter = text[text.find(Table) + place];
        // Makes sure that the character really changes, even if it was an x before.
        letter = letter == 'x' ? 'y' : 'x';
        Put(list, text);
        // The number of downloads doesn't matter here, just that the right table is read
        // afterwards.
        Start(server.ResourceAddress());
        EXPECT_EQ(Read(Table), "[6]") << place;
    }
}

TEST_F(ResourcesTest, CachedFileListsKeepTheirFormat) {
    Start(server.ResourceAddress());
    server.SetResource(Table, "[7]");
    EXPECT_EQ(Start(server.ResourceAddress()), 1);
    // A SHA-1 hash has 20 bytes, which makes 27 Base64 characters and one "=". The whole file must
    // match, so additional lines would fail as well.
    const std::regex versions("Ver:\\d+\n" + Group + R"(\|[\w+/]{27}=\|\d+\n)");
    EXPECT_TRUE(std::regex_match(Files::Read("vercache/vercache.ver.txt").bytes, versions));
    // The 3 is the length of "[7]". The entry must stand on a line of its own, hence the line
    // breaks at both ends.
    EXPECT_THAT(Files::Read("vercache/" + Group + ".ver.txt").bytes,
                testing::HasSubstr("\n" + Table + "|" + Digests::Sha1Base64("[7]") + "|3|2\n"));
    // A list without a checksum file is accepted: another version of the client may have written it.
    std::filesystem::remove(folder / "vercache" / (Group + ".sum.txt"));
    EXPECT_EQ(Start(server.ResourceAddress()), 0);
    EXPECT_EQ(Read(Table), "[7]");
}

TEST_F(ResourcesTest, DownloadThatCannotBeSavedIsUsedUntilTheGameEnds) {
    // A file with the folder's name keeps the group's downloads from being saved.
    Put("vercache/" + Group, "a file in the folder's place");
    server.SetResource(Table, "[5]");
    // A download that can't be saved counts as failed, although its content is read from memory
    // below.
    EXPECT_EQ(Start(server.ResourceAddress()), 0);
    EXPECT_EQ(Read(Table), "[5]");
    std::filesystem::remove(folder / "vercache" / Group);
    // Nothing was saved, so both files are needed again as soon as the folder can be created.
    EXPECT_EQ(Start(server.ResourceAddress()), 2);  // downloads the table and the list of servers
    EXPECT_EQ(Read(Table), "[5]");
}

// Anybody in the same network can answer instead of the resource server. The next check must repair what he has done.
TEST_F(ResourcesTest, FilesOfAForgedListAreNotRequestedFromTheRealServer) {
    server.SetResource(Table, "[8]");
    EXPECT_EQ(Start(server.ResourceAddress()), 2);  // downloads the table and the list of servers
    local_server::Server forger{ShippedAssets()};
    forger.SetResource(Table, "[9]");
    for (const char* name : {"Configs/Forged1.json", "Configs/Forged2.json"}) {
        forger.SetResource(name, "[]");
        // The forged list names these files, but they can't be fetched, so they remain as open
        // downloads: two forged files and the table make the 3 below.
        forger.FailNextRequest(Group + "/" + name, 404, "");
    }
    forger.FailNextRequest(Group + "/" + Table, 404, "");
    Start(forger.ResourceAddress());
    EXPECT_EQ(engine.GetNeedDownloadRes({Group}).size(), 3u);
    // The open downloads must be judged by this server's list. The forged names aren't in it and
    // have to be dropped, not requested.
    Start(server.ResourceAddress());
    EXPECT_THAT(server.RequestedFiles(), testing::Not(testing::Contains(testing::HasSubstr("Forged"))));
    EXPECT_TRUE(engine.GetNeedDownloadRes({Group}).empty());
    EXPECT_EQ(Read(Table), "[8]");
}

// The server's list names a new version of a file, which can't be downloaded, and later doesn't name the file at all.
TEST_F(ResourcesTest, FileThatLeavesTheListBeforeItsUpdateKeepsItsCopy) {
    const std::string name = "Configs/Event.json";
    // The three servers stand for three states of one server's list: with the file, with its new
    // version, and without it.
    local_server::Server updated{ShippedAssets()}, withoutFile{ShippedAssets()};
    server.SetResource(name, "[1]");
    updated.SetResource(name, "[2]");
    withoutFile.SetResource(Table, "[3]");
    EXPECT_EQ(Start(server.ResourceAddress()), 2);  // downloads the file and the list of servers
    updated.FailNextRequest(Group + "/" + name, 404, "");
    // The list now asks for "[2]", while the cache still holds "[1]".
    Start(updated.ResourceAddress());
    // Repeated because each start may write the lists again, and the copy must survive all of
    // them.
    for (int start = 0; start < 3; ++start) {
        Start(withoutFile.ResourceAddress());
        EXPECT_EQ(Read(name), "[1]");
    }
    EXPECT_THAT(withoutFile.RequestedFiles(), testing::Not(testing::Contains(testing::HasSubstr(name))));
    // The 404 was for one request, so the new version can be fetched now that the list names the
    // file again.
    Start(updated.ResourceAddress());
    EXPECT_EQ(Read(name), "[2]");
}

// The new app brings other tables than the server has: one has changed, one is new.
TEST_F(ResourcesTest, TablesOfAnUpdatedAppAreComparedWithTheServer) {
    const std::string changed = "Configs/ChestConfig.json", added = "Configs/Added.json";
    const std::string serverText = Files::ReadAsset(changed).Text();
    server.SetResource(Table, "[1]");
    EXPECT_EQ(Start(server.ResourceAddress()), 2);  // downloads the table and the list of servers
    UpdateApp(1, {changed, added}, "[2]");
    // While the server's version can't be fetched, the app's own new table is read.
    server.FailNextRequest(Group + "/" + changed, 503, "");
    EXPECT_EQ(Start(server.ResourceAddress()), 0);
    EXPECT_EQ(Read(changed), "[2]");
    EXPECT_EQ(Start(server.ResourceAddress()), 1);
    EXPECT_EQ(Read(changed), serverText);
    // The server doesn't know this table, so the app's copy stays in use. The table downloaded
    // before the app's update keeps its cached copy as well.
    EXPECT_EQ(Read(added), "[2]");
    EXPECT_EQ(Read(Table), "[1]");
}

TEST_F(ResourcesTest, FilesAreDownloadedOnceAlthoughTheAppsVersionIsHigherThanTheServers) {
    // The app's version 9 must neither keep the server's table from being fetched nor cause the
    // same download at each start.
    UpdateApp(9, {Table}, "[2]");
    EXPECT_EQ(Start(server.ResourceAddress()), 2);  // downloads the table and the list of servers
    EXPECT_EQ(Start(server.ResourceAddress()), 0);
}

TEST_F(ResourcesTest, UpdateCheckWithoutServerReportsAnError) {
    // Expects nothing to answer on this port, so the check itself fails and Start returns -1.
    EXPECT_EQ(Start("http://127.0.0.1:9/"), -1);
    EXPECT_FALSE(lastError.empty());
}

TEST(VersionsTest, InvalidVersionAndFileListsAreRejected) {
    // A byte order mark, Windows line ends, an empty line and additional fields are all accepted.
    const auto list = VersionList::Read("\xEF\xBB\xBFVer:3\r\n\r\ngroup|hash=|2|more\r\n");
    ASSERT_TRUE(list);
    EXPECT_EQ(list->ver, 3);
    EXPECT_EQ(list->groups.Find("group")->filecount, 2);
    // The file count is missing in this line, and a single bad line rejects the whole list.
    EXPECT_FALSE(VersionList::Read("Ver:3\ngroup|hash"));
    EXPECT_FALSE(VersionList::Read("Ver:x"));

    // Both separators are accepted. The third line is left out because its name leads out of the
    // folder, without rejecting the others, so two files remain.
    const auto files = GroupList::Read("Ver:3|FileCount:2\na.json@h@10\nb/c.json|h|5\n../d.json|h|1\n", false);
    ASSERT_TRUE(files);
    EXPECT_EQ(files->files.size(), 2u);
    // With true, a line needs "|" as its separator and a fourth field with the flags. This one has
    // the wrong separator, the next one lacks the flags.
    EXPECT_FALSE(GroupList::Read("Ver:3|FileCount:1\na.json@h@10@1\n", true));
    EXPECT_FALSE(GroupList::Read("Ver:3|FileCount:1\na.json|h|10\n", true));
    EXPECT_EQ(GroupList::Read("Ver:3|FileCount:1\na.json|h|10|17\n", true)->files[0].flags, 17);
}

TEST(VersionsTest, FileNamesThatLeaveTheirFolderAreRejected) {
    // Two dots within a name are harmless; they are rejected just as a whole path element.
    for (const char* name : {"a.json", "Configs/a.json", "a..b"}) EXPECT_TRUE(IsSafeName(name)) << name;
    // Backslash and colon count as well, since they have a meaning in Windows paths. "a//b" and
    // "./a" stay in the folder but would be second spellings of one file.
    for (const char* name : {"", "..", "../a", "a/../b", "/a", "a\\b", "C:a", "a//b", "./a"}) {
        EXPECT_FALSE(IsSafeName(name)) << name;
    }
}
